/*
 * Checks access, opens the camera and lays a screen that owns it over the window. Shutter, cancel,
 * camera failure and the context's end all lead to end(), which gives up the camera, removes the
 * screen and answers. The camera pointer doubles as the mark that no answer has been given yet.
 */
#include "CameraScreen.h"

#include <kit/Log.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/PhoneWindow.h>

void CameraScreen::takePhoto(QObject *context, Done done)
{
    if (Camera::access() == Access::Denied) return done({CameraShot::Outcome::Denied});
    if (Camera::access() == Access::Restricted) return done({CameraShot::Outcome::Restricted});
    // Without a window there is nowhere to lay the screen, so the camera is not even opened.
    std::unique_ptr<Camera> camera = PhoneWindow::key() ? Camera::open() : nullptr;
    if (!camera) return done({CameraShot::Outcome::Unavailable});
    PhoneWindow::key()->lay(new CameraScreen(std::move(camera), context, std::move(done)),
                            ScreenList::Slide::FromRight);
}

void CameraScreen::tellDenial()
{
    Alert::show(u"无法访问相机"_s, u"请在“设置-隐私-相机”选项中允许访问你的相机"_s, {u"确定"_s});
}

CameraScreen::CameraScreen(std::unique_ptr<Camera> camera, QObject *context, Done done)
    : ViewController(u"News/Core/CameraView.qml"_s), m_camera(std::move(camera)), m_context(context),
      m_done(std::move(done))
{
    connect(m_camera.get(), &Camera::pictureChanged, this, [this] {
        m_ready = true;
        Q_EMIT pictureChanged();
    });
    connect(m_camera.get(), &Camera::failed, this, [this](const QString &reason) {
        qCWarning(moduleLog, "the camera failed: %s", qPrintable(reason));
        end({CameraShot::Outcome::Unavailable});
    });
    connect(context, &QObject::destroyed, this, &CameraScreen::cancel, Qt::QueuedConnection);
}

void CameraScreen::shoot()
{
    // Before the first picture a press does nothing. The image is taken before end() lets go of
    // the camera.
    if (const QImage seen = picture(); !seen.isNull()) end({CameraShot::Outcome::Taken, seen});
}

void CameraScreen::end(const CameraShot &shot)
{
    if (!m_camera) return;
    m_camera->disconnect(this);
    // release() empties the pointer, so a later call stops at the check above.
    m_camera.release()->deleteLater(); // it may be the one that speaks
    if (PhoneWindow::key()) PhoneWindow::key()->remove(this, ScreenList::Slide::FromRight);
    // Null once the context is destroyed, so that cancel closes silently.
    if (m_context) m_done(shot);
}
