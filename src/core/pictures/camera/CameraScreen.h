#pragma once

#include <kit/device/Camera.h>
#include <kit/screens/ViewController.h>

// What came of asking for a photo.
struct CameraShot
{
    enum class Outcome {
        Taken,
        Cancelled,
        Unavailable, // there is no camera, or it does not work
        Denied,
        Restricted,
    };

    Outcome outcome;
    QImage picture; // upright and in full size
};

// The camera over the whole window: what it sees, the shutter, and a way back.
class CameraScreen : public ViewController
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Screens are made in C++")
    Q_PROPERTY(bool ready READ isReady NOTIFY pictureChanged)
public:
    using Done = std::function<void(const CameraShot &)>;

    // Answers once, and at once when the camera cannot be opened; saying why is the caller's. When the
    // context goes first, the camera closes without an answer.
    static void takePhoto(QObject *context, Done done);
    // The alert for a reader who may not use the camera.
    static void tellDenial();

    bool isReady() const { return m_ready; }
    QImage picture() const { return m_camera ? m_camera->picture() : QImage(); }

    Q_INVOKABLE void shoot();
    Q_INVOKABLE void cancel() { end({CameraShot::Outcome::Cancelled}); }

Q_SIGNALS:
    void pictureChanged();

private:
    CameraScreen(std::unique_ptr<Camera> camera, QObject *context, Done done);
    void end(const CameraShot &shot);

    std::unique_ptr<Camera> m_camera;
    QPointer<QObject> m_context;
    Done m_done;
    bool m_ready = false;
};
