#pragma once

#include "Access.h"

#include <QImage>
#include <QObject>
#include <memory>

// The phone's camera while it runs: the desktop's default camera, or a file that plays it. It stops when it
// is deleted. Screens take their photos through CameraScreen.
class Camera : public QObject
{
    Q_OBJECT
public:
    // Asking loads the media library, unless a file plays the camera.
    static bool isAvailable();
    // None where there is no camera. What it has to tell comes later, never from within this call.
    static std::unique_ptr<Camera> open();

    static Access access();
    static void setAccess(Access access);
    // From now on the camera always sees this picture. Without a path, the phone has no camera.
    static void playFile(const QString &path);

    // What it sees now, upright and in full size; null until it has woken.
    virtual QImage picture() const = 0;

Q_SIGNALS:
    void pictureChanged();
    void failed(const QString &reason);
};
