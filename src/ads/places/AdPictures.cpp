/*
 * Turns the picture address of an offer into a local file that is known to decode. The image store
 * fetches the bytes, a background step reads the stored file and perhaps copies it into the ad
 * cache, and the caller gets a path or an empty text. The three public functions differ only in
 * whether they keep the picture and whether they look into the cache first.
 */
#include "AdPictures.h"

#include <QFile>
#include <ads/service/ZVADVFileUtil.h>
#include <kit/Background.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>

namespace {

void fetchPicture(const AdNews &offer, bool keeps, QObject *context, const AdPictures::Done &done)
{
    ImageStore::instance().fetch(offer.imageUrl, context, [=](const QByteArray &bytes) {
        if (bytes.isEmpty()) return done({});
        const auto examine = [=, file = ImageStore::instance().path(offer.imageUrl)] {
            // Bytes alone prove nothing, since a server can answer with an error page; a file that
            // does not decode is removed and answered as an empty text, before anything is kept.
            if (Photos::read(file, Photos::screenSize()).isNull()) {
                QFile::remove(file);
                return QString();
            }
            if (keeps) ZVADVFileUtil::saveZVADInfo(offer.ADId, offer.imageUrl, bytes);
            return file;
        };
        inBackground(examine, context, done);
    });
}

} // namespace

namespace AdPictures {

void download(const AdNews &offer, QObject *context, Done done) { fetchPicture(offer, false, context, done); }

void downloadAndKeep(const AdNews &offer, QObject *context, Done done)
{
    fetchPicture(offer, true, context, done);
}

void cachedOrDownloaded(const AdNews &offer, QObject *context, Done done)
{
    if (!ZVADVFileUtil::isHasCacheZVAD(offer.ADId)) return downloadAndKeep(offer, context, std::move(done));
    // The index was asked just above, so false spares a second reading of it.
    done(ZVADVFileUtil::getCacheZVADImageFile(offer.ADId, false));
}

} // namespace AdPictures
