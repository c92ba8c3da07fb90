/*
 * Gives out either the media library's camera or one that a picture file plays; the choice holds
 * for the whole process.
 */
#include "Camera.h"

#include <kit/look/Photos.h>
#include <kit/plugins/MediaLibrary.h>
#include <optional>

namespace {

Access cameraAccess = Access::Authorized;
// Unset leaves the camera to the media library, an empty path means no camera at all, and other
// text is the file to show.
std::optional<QString> cameraFile;

class FileCamera : public Camera
{
public:
    explicit FileCamera(const QString &path)
    {
        Photos::load(path, {}, this, [this](const QImage &picture) {
            // Kept before the signal, so that whoever answers it finds the new picture in
            // picture().
            m_picture = picture;
            if (picture.isNull())
                Q_EMIT failed(u"its file is no picture"_s);
            else
                Q_EMIT pictureChanged();
        });
    }

    QImage picture() const override { return m_picture; }

private:
    QImage m_picture;
};

} // namespace

bool Camera::isAvailable()
{
    return cameraFile ? !cameraFile->isEmpty() : MediaLibrary::instance().hasCamera();
}

std::unique_ptr<Camera> Camera::open()
{
    if (!isAvailable()) return nullptr;
    return cameraFile ? std::make_unique<FileCamera>(*cameraFile) : MediaLibrary::instance().openCamera();
}

Access Camera::access() { return cameraAccess; }

void Camera::setAccess(Access access) { cameraAccess = access; }

void Camera::playFile(const QString &path) { cameraFile = path; }
