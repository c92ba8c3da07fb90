#pragma once

#include <QCamera>
#include <QMediaCaptureSession>
#include <QVideoSink>
#include <kit/device/Camera.h>

// The desktop's default camera.
class MediaCamera : public Camera
{
public:
    MediaCamera();

    static bool exists();
    QImage picture() const override;

private:
    QVideoSink m_sink;
    QMediaCaptureSession m_session;
    QCamera m_camera; // stops first, so that no frame comes for a sink that is gone
};
