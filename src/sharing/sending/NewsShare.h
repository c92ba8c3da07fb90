#pragma once

#include <core/sharing/ShareIcon.h>

#include <QVariantMap>
#include <core/doors/SharingDoors.h>
#include <optional>

// What an article or a photo set gives to the square and to each target.
struct NewsShare
{
    struct Parcel
    {
        AppShareObject record;
        std::optional<ShareIcon> icon = {}; // still to be put into the record
    };

    QVariantMap squareEntries() const;
    // Nothing for QQ and Qzone while their key is not configured.
    std::optional<Parcel> parcelFor(ShareType type) const;

    News news;
    SharedKind kind = SharedKind::Article;
};
