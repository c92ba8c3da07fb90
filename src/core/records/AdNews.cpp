#include "AdNews.h"

#include <kit/Values.h>

using Values::text;

AdNews::AdNews(const QJsonObject &reply)
{
    imageUrl = text(reply[u"ImageUrl"]);
    URL = text(reply[u"URL"]);
    ADId = text(reply[u"ADId"]);
    content = text(reply[u"Content"]);
    IsPublicAd = text(reply[u"IsPublicAd"], QStringLiteral("0"));
    Name = text(reply[u"Name"]);
}
