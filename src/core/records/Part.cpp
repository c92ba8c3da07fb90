#include "Part.h"

#include "Records.h"

#include <kit/text/Values.h>

using Values::int32;
using Values::text;

Part::Part(const QJsonObject &reply)
{
    arrHotSpot = recordList<HotSpot>(reply[u"HotSpot"]);
    arrDefaultNews = recordList<News>(reply[u"DefaultNews"]);
    partId = text(reply[u"PartId"]);
    partName = text(reply[u"PartName"]);
    partOrder = int32(reply[u"Order"]);
    orderStatus = int32(reply[u"OrderStatus"]);
    parentId = text(reply[u"ParentId"], firstLevel());
    icon = text(reply[u"Icon"]);
    bgColor = text(reply[u"BgColor"]);
    partStyle = int32(reply[u"PartStyle"]);
    wordColor = text(reply[u"WordColor"]);
    image = text(reply[u"Image"]);
    isContributor = int32(reply[u"IsContributor"]);
    linkUrl = text(reply[u"LinkUrl"]);
}

void Part::updatePartNewsWithDictionay(const QJsonObject &page, bool replaceOld)
{
    arrHotSpot = recordList<HotSpot>(page[u"HotSpot"]);
    const QList<News> items = recordList<News>(page[u"NewsInfoDTOs"]);
    if (replaceOld) {
        arrDefaultNews = items;
        return;
    }
    arrDefaultNews.removeIf([](const News &item) { return item.onTop != 0; });
    qsizetype pinned = 0;
    for (const News &item : items) arrDefaultNews.insert(item.onTop ? pinned++ : arrDefaultNews.size(), item);
}
