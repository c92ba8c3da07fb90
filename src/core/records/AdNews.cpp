/*
 * Copies the service's advertisement JSON into an AdNews, key by key; only IsPublicAd is read with
 * "0" as a second argument.
 */
#include "AdNews.h"

#include <kit/text/Values.h>

using Values::text;

AdNews::AdNews(const QJsonObject &reply)
{
    imageUrl = text(reply[u"ImageUrl"]);
    URL = text(reply[u"URL"]);
    ADId = text(reply[u"ADId"]);
    content = text(reply[u"Content"]);
    IsPublicAd = text(reply[u"IsPublicAd"], u"0"_s);
    Name = text(reply[u"Name"]);
}
