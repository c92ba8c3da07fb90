/*
 * Compares the newest change among a column's items with the time stored for that column, asks the
 * service what has changed since, and drops the kept article and photo set of each item it names.
 * The stored time moves on after a successful answer, so a failed request covers the same span
 * next time.
 */
#include "ChangedItems.h"

#include <QFile>
#include <core/database/DatabaseOperation.h>
#include <core/files/FileManagement.h>
#include <core/formats/DotNetDateFormat.h>
#include <core/records/Records.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>

namespace {

constexpr int fetchCount = 100;

QString later(const QString &one, const QString &other)
{
    // An unreadable first time gives way to the other one; equal times keep the first.
    const auto first = DotNetDateFormat::instant(one), second = DotNetDateFormat::instant(other);
    return !first || (second && *second > *first) ? other : one;
}

QString latestChange(const QList<News> &items, QString latest = {})
{
    for (const News &item : items) latest = later(latest, item.modifiedOn);
    return latest;
}

void forget(const News &item)
{
    DatabaseOperation::deleteNewsDetailWithNewsId(item.newsId);
    ChangedItems::removeGalleryCachWithNewsId(item.newsId);
}

} // namespace

namespace ChangedItems {

void synchronise(const Part &column)
{
    const QString partId = column.partId, latest = latestChange(column.arrDefaultNews);
    const QString since = UserControl::partModifiedtime(partId);
    if (latest.isEmpty()) return;
    // With no stored time there is no span to ask about, so the newest change becomes the starting
    // point.
    if (since.isEmpty()) return UserControl::updatePartModifiedTime(latest, partId);
    auto *client = NetEngine::sharedInstance();
    client->getSyncData(partId, {}, since, fetchCount, client, [=](const BSAPIResponse &response) {
        if (response.retCode != BSAPIResponse::Success) return; // the next refresh asks again
        const QList<News> changed = recordList<News>(response.jsonResponse[u"NewsInfoDTOs"], fetchCount);
        for (const News &item : changed) forget(item);
        // The stored time must not go back: with 10:00 stored, 10:05 in the column and 10:03 among
        // the changes, 10:05 is kept.
        UserControl::updatePartModifiedTime(latestChange(changed, later(since, latest)), partId);
    });
}

void removeGalleryCachWithNewsId(const QString &newsId)
{
    QFile::remove(FileManagement::photoSetCacheFile(newsId));
}

} // namespace ChangedItems
