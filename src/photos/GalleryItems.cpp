/*
 * Parses a service reply into the photos and recommended sets of a viewer, and keeps the reply on
 * the phone as compact JSON, so that a cached set goes through the same parser as a fresh one.
 */
#include "GalleryItems.h"

#include <QJsonDocument>
#include <core/files/FileManagement.h>
#include <core/records/Records.h>
#include <kit/storage/Files.h>

namespace {

constexpr qsizetype mostPhotos = 1000; // that a reader would page through

} // namespace

GalleryItems GalleryItems::from(const QJsonValue &reply)
{
    // A missing key or index gives an undefined value here, so a misshapen reply does not fail at
    // this step.
    const QJsonValue set = reply[u"Data"][0];
    return {recordList<Photo>(set[u"PhotosList"], mostPhotos),
            recordList<News>(set[u"NewsList"], News::pageSize)};
}

GalleryItems GalleryItems::cached(const QString &newsId)
{
    const GalleryItems set =
        from(QJsonDocument::fromJson(Files::read(FileManagement::photoSetCacheFile(newsId))).object());
    return set.photos.isEmpty() ? GalleryItems() : set; // former versions also kept one without photos
}

void GalleryItems::cache(const QString &newsId, const QJsonValue &reply)
{
    Files::replace(FileManagement::photoSetCacheFile(newsId),
                   QJsonDocument(reply.toObject()).toJson(QJsonDocument::Compact));
}
