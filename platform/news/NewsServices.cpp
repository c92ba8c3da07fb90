/*
 * Serves the lists of news: the columns, pages of a column, items changed since the last visit,
 * and search. Content supplies columns and items, and the record functions turn them into JSON.
 * firstPage and nextPage share page and differ in how the column is chosen and in what Data holds.
 */
#include "platform/news/Records.h"

#include <QJsonArray>

#include <algorithm>

namespace platform {

namespace {

QJsonArray columnsBelow(const World &world, const QString &parentId)
{
    QJsonArray columns;
    for (const Column *column : world.the<Content>().below(parentId)) columns << columnRecord(world, *column);
    return columns;
}

// Columns have no news of their own while they have columns below them.
QJsonObject page(const Call &call, const QString &columnId)
{
    const Column *column = call.the<Content>().shown(columnId);
    if (!column) return refused("栏目不存在");
    QJsonObject reply = columnPage(call.world, *column, int(call.number("count", 20)), call.text("datetime"));
    // Data lists the columns below the one asked for, even where the news come from its first
    // inner column.
    reply["Data"] = columnsBelow(call.world, columnId);
    return reply;
}

// Without a column the first one is meant.
QJsonObject firstPage(const Call &call)
{
    const QString parentId = call.text("parentId");
    return page(call, parentId.isEmpty() ? call.the<Content>().below(Content::root).first()->id : parentId);
}

// Columns that were renamed, moved or removed since the reader's last visit: here they never are.
QJsonObject nextPage(const Call &call)
{
    // partId goes before parentId when both are sent.
    QJsonObject reply = page(call, call.text(call.has("partId") ? "partId" : "parentId"));
    reply["Data"] = QJsonArray();
    return reply;
}

QJsonObject changedItems(const Call &call)
{
    const Column *column = call.the<Content>().shown(call.text("partId"));
    if (!column) return refused("栏目不存在");
    const qint64 oldest = dateNumber(call.text("createTime")), since = dateNumber(call.text("modifyTime"));
    QJsonArray changed;
    for (const int place : column->items) {
        const Item &item = call.the<Content>().at(place);
        // An item counts when it was touched after its creation and after the reader's last
        // change, and is no older than the reader's oldest. Created at 10:00 and touched at 12:00,
        // it is sent for a modifyTime of 11:00 but not of 12:30.
        if (item.modified > item.created && item.modified.toMSecsSinceEpoch() > since &&
            item.created.toMSecsSinceEpoch() >= oldest && changed.size() < call.number("fetchCount", 20))
            changed << newsRecord(call.world, item);
    }
    return done({{"NewsInfoDTOs", changed}});
}

bool tells(const Item &item, const QString &word)
{
    const QString text = item.title() + item.facts["summary"].toString() + item.facts["tags"].toString();
    // Any text contains the empty word, so without this test an empty search would find all items.
    return !word.isEmpty() && text.contains(word, Qt::CaseInsensitive);
}

QJsonObject found(const Call &call)
{
    const QString word = call.text("keyWord").trimmed();
    // Raised to at least 1, so that page 0 means the first page and the offset below never turns
    // negative.
    const qint64 size = qMax<qint64>(call.number("pageSize", 20), 1),
                 page = qMax<qint64>(call.number("pageIndex", 1), 1);
    QList<const Item *> hits;
    for (const Item *item : call.the<Content>().items())
        if (tells(*item, word)) hits << item;
    std::sort(hits.begin(), hits.end(),
              [](const Item *one, const Item *other) { return one->created > other->created; });
    QJsonArray news;
    // With 45 hits and a size of 20, page 3 starts at 40 and holds 5. NewsCount still tells all
    // 45.
    for (const Item *item : hits.mid((page - 1) * size, size)) news << newsRecord(call.world, *item);
    return done({{"NewsInfoDTOs", news}, {"NewsCount", hits.size()}});
}

const Registration newsServices("news", [](Theme &theme) {
    theme.on("QueryFirstPartsAllV1",
             [](const Call &call) { return data(columnsBelow(call.world, Content::root)); });
    theme.on("QueryFirstPage", firstPage);
    theme.on("QueryFirstCarPage", firstPage);
    theme.on("QueryParts", nextPage);
    theme.on("QueryPartsCar", nextPage);
    theme.on("GetSyncData", changedItems);
    theme.on("SearchNewsInfos", found);
});

} // namespace

} // namespace platform
