/*
 * Builds columns from the service's JSON and merges further pages into them. Lists are cut to
 * fixed limits, and pinned items are treated apart throughout: they do not count towards a page
 * and stay ahead of the others when pages are joined.
 */
#include "Part.h"

#include "Records.h"

#include <kit/text/Values.h>

using Values::int32;
using Values::text;

namespace {

constexpr qsizetype mostColumns = 100, mostHeadlines = 10; // that a reader would look through

// What is pinned comes with every page, beside the items that were asked for.
QList<News> itemsIn(const QJsonValue &array)
{
    // Reads up to 40 items, so that pinned ones do not push out the 20 asked for.
    QList<News> items = recordList<News>(array, 2 * News::pageSize);
    int others = 0;
    // Only unpinned items reach the counter. With 3 pinned and 25 others, 28 are read and the last
    // 5 others go, which leaves 23.
    items.removeIf([&](const News &item) { return item.onTop == 0 && ++others > News::pageSize; });
    return items;
}

} // namespace

Part::Part(const QJsonObject &reply)
{
    arrHotSpot = recordList<HotSpot>(reply[u"HotSpot"], mostHeadlines);
    arrDefaultNews = itemsIn(reply[u"DefaultNews"]);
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

std::optional<QList<Part>> Part::listFrom(const QJsonValue &array)
{
    QList<Part> columns = recordList<Part>(array, mostColumns);
    const auto isNone = [](const Part &column) {
        return column.partId.isEmpty() || column.partName.isEmpty();
    };
    // Noted before the removal, to tell a list that came empty from one that lost all its columns.
    const bool hadAny = !columns.isEmpty();
    columns.removeIf(isNone);
    // An empty list is a valid answer; nullopt means there were columns but none was usable.
    return hadAny && columns.isEmpty() ? std::nullopt : std::optional(columns);
}

void Part::updatePartNewsWithDictionay(const QJsonObject &page, bool replaceOld)
{
    // The headlines are replaced by those of the page in both cases, also when the items are only
    // continued.
    arrHotSpot = recordList<HotSpot>(page[u"HotSpot"], mostHeadlines);
    const QList<News> items = itemsIn(page[u"NewsInfoDTOs"]);
    if (replaceOld) {
        arrDefaultNews = items;
        return;
    }
    // Each page brings the pinned items again, so the old ones go first or they would appear
    // twice.
    arrDefaultNews.removeIf([](const News &item) { return item.onTop != 0; });
    qsizetype pinned = 0;
    // Pinned items fill places 0, 1 and so on in the page's order; the rest go to the end. With a
    // and b left, a page of P1, P2, c gives P1, P2, a, b, c.
    for (const News &item : items) arrDefaultNews.insert(item.onTop ? pinned++ : arrDefaultNews.size(), item);
}
