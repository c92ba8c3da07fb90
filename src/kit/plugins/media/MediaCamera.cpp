/*
 * Leads the default camera through a capture session into a sink, from which picture() takes the
 * latest frame. The camera runs from construction on.
 */
#include "MediaCamera.h"

#include <QCameraDevice>
#include <QMediaDevices>
#include <QVideoFrame>

MediaCamera::MediaCamera() : m_camera(QMediaDevices::defaultVideoInput())
{
    // Queued, like the errors below, so that a failure during start() still reaches whoever
    // connects after construction.
    connect(&m_sink, &QVideoSink::videoFrameChanged, this, &Camera::pictureChanged, Qt::QueuedConnection);
    connect(
        &m_camera, &QCamera::errorOccurred, this,
        [this](auto, const QString &reason) { Q_EMIT failed(reason); }, Qt::QueuedConnection);
    m_session.setCamera(&m_camera);
    m_session.setVideoSink(&m_sink);
    m_camera.start();
}

bool MediaCamera::exists() { return !QMediaDevices::videoInputs().isEmpty(); }

// A copy, for the frame's own memory goes back to the device.
QImage MediaCamera::picture() const { return m_sink.videoFrame().toImage().copy(); }
