/*
 * Builds the path of a media file from user id, kind and name, and writes, reads and deletes
 * pictures at such paths.
 */
#include "HDCacheManager.h"

#include <QDir>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>

const HDCacheManager &HDCacheManager::sharedInstance()
{
    static const HDCacheManager manager;
    return manager;
}

QString HDCacheManager::getUserPathWithUserid(const QString &userId, FileType type) const
{
    // Indexed by FileType, so the order must stay that of the enum: Image, Audio, Video.
    constexpr QStringView kinds[] = {u"image", u"audio", u"video"};
    const QString folder = u"%1/Files/%2/%3"_s.arg(Files::documents(), Files::safeName(userId), kinds[type]);
    QDir().mkpath(folder);
    return folder;
}

QString HDCacheManager::imagePath(const QString &imageName, const QString &userId) const
{
    return getUserPathWithUserid(userId, Image) + u'/' + Files::safeName(imageName);
}

QString HDCacheManager::saveImage(const QImage &image, const QString &imageName, const QString &userId) const
{
    const QByteArray bytes = Photos::jpeg(image, jpegQuality);
    const QString path = imagePath(imageName, userId);
    // A picture that gives no JPEG bytes is never written, so an existing file of that name is not
    // replaced by an empty one.
    return !bytes.isEmpty() && Files::replace(path, bytes) ? path : QString();
}

void HDCacheManager::deletePhotoByPath(const QString &path) const { QFile::remove(path); }

QImage HDCacheManager::getImageWithPath(const QString &path) const { return Photos::read(path); }
