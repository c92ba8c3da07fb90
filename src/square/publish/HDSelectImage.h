#pragma once

#include <QImage>
#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <functional>

// A photo that was chosen for a new post. All of its texts are paths of files.
struct HDSelectImage
{
    Q_GADGET
    QML_VALUE_TYPE(chosenPhoto)
    Q_PROPERTY(QString image MEMBER image)
public:
    bool operator==(const HDSelectImage &) const = default;

    static HDSelectImage fromAlbum(const QString &url) { return {url, url}; }

    QString image;          // what shows it
    QString url = {};       // in the album; empty for a photo of the camera
    QString localPath = {}; // the small copy that is uploaded; empty until it is stored
};

using ChosenPhotos = QList<HDSelectImage>;

// Makes the copies in the user's file cache, off the main thread. Both answer later, unless the context is
// gone.
namespace PhotoCopies {

// For each photo that has none, of the screen's size at most. A photo that cannot be read drops out; one
// whose copy cannot be written stays without.
void store(const ChosenPhotos &photos, QObject *context,
           const std::function<void(const ChosenPhotos &)> &done);
// In full size; the file that shows it goes into the folder. Without an image when that cannot be written.
void storeShot(const QImage &shot, const QString &folder, QObject *context,
               const std::function<void(const HDSelectImage &)> &done);

} // namespace PhotoCopies
