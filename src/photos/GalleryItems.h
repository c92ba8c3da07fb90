#pragma once

#include <core/records/News.h>
#include <core/records/Photo.h>

// What a viewer pages through: the photos of one set, and the sets that it recommends behind them.
struct GalleryItems
{
    // From the whole reply of the service.
    static GalleryItems from(const QJsonValue &reply);
    // As it was when the reader last saw it; empty when the phone has no photos of it that can be read.
    static GalleryItems cached(const QString &newsId);
    static void cache(const QString &newsId, const QJsonValue &reply);

    bool isEmpty() const { return photos.isEmpty() && recommended.isEmpty(); }

    QList<Photo> photos;
    QList<News> recommended;
};
