/*
 * Reads pictures and writes their JPEG copies into the user's image folder, under fresh names from
 * GUID(). The work runs in the background and the result goes to the callback.
 */
#include "HDSelectImage.h"

#include "HDCacheManager.h"

#include <kit/Background.h>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDUserDefault.h>

namespace {

QString storedCopyOf(const QImage &picture, const QString &userId)
{
    return HDCacheManager::sharedInstance().saveImage(picture, HDCommonCore::GUID(), userId);
}

} // namespace

namespace PhotoCopies {

void store(const ChosenPhotos &photos, QObject *context,
           const std::function<void(const ChosenPhotos &)> &done)
{
    // User id and screen size are taken here, before the work leaves the calling thread.
    const auto work = [photos, userId = HDUserDefault::userId(), screen = Photos::screenSize()] {
        ChosenPhotos kept;
        for (HDSelectImage photo : photos) {
            // A photo that has its copy passes through untouched, so storing a grown list again
            // works only on the new ones.
            if (photo.localPath.isEmpty()) {
                const QImage picture = Photos::read(photo.image, photo.url.isEmpty() ? QSize() : screen);
                if (picture.isNull()) continue;
                photo.localPath = storedCopyOf(picture, userId);
            }
            kept += photo;
        }
        return kept;
    };
    inBackground(work, context, done);
}

void storeShot(const QImage &shot, const QString &folder, QObject *context,
               const std::function<void(const HDSelectImage &)> &done)
{
    constexpr double shownQuality = 0.5;
    const auto work = [shot, folder, userId = HDUserDefault::userId()] {
        const QString path = u"%1/%2.jpg"_s.arg(folder, HDCommonCore::GUID());
        const QByteArray jpeg = Photos::jpeg(shot, shownQuality);
        // With an empty folder the path would be "/<name>.jpg", at the root of the file system, so
        // nothing may be written then.
        if (folder.isEmpty() || !Files::replace(path, jpeg)) return HDSelectImage{};
        // The small copy is made from the JPEG just encoded, and saveImage encodes it again at its
        // own lower quality.
        return HDSelectImage{.image = path, .localPath = storedCopyOf(QImage::fromData(jpeg), userId)};
    };
    inBackground(work, context, done);
}

} // namespace PhotoCopies
