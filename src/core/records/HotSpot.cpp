/*
 * Builds a banner headline either from the service's JSON, where the PaidContent base reads groups
 * and prices from the same object, or from an advertisement.
 */
#include "HotSpot.h"

#include "AdNews.h"

#include <kit/text/Values.h>

using Values::text;

HotSpot::HotSpot(const QJsonObject &reply) : PaidContent(reply)
{
    imageUrl = text(reply[u"ImageUrl"]);
    newsId = text(reply[u"NewsId"]);
    newsUrl = text(reply[u"NewsUrl"]);
    aDId = text(reply[u"ADId"]);
    content = text(reply[u"Content"]);
    newsTitle = text(reply[u"NewsTitle"]);
    hotSpotPhoto = text(reply[u"HotSpotPhoto"]);
    URL = text(reply[u"URL"]);
    picMinMore = text(reply[u"PicMinMore"]);
}

// The advertisement's id, content and picture take the places of a headline's id, title and banner
// picture. The base stays empty, so isPaid() is false.
HotSpot::HotSpot(const AdNews &advertisement)
    : newsId(advertisement.ADId), newsTitle(advertisement.content), hotSpotPhoto(advertisement.imageUrl),
      URL(advertisement.URL), isAds(true), IsPublicAd(advertisement.IsPublicAd)
{
}
