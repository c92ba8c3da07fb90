/*
 * Asks before it clears the caches, and looks after the table row that shows their size. That row
 * is found by its title, so clearingTitle() must give the same text wherever it is used.
 */
#include "CacheClearing.h"

#include <QDir>
#include <core/database/DatabaseOperation.h>
#include <core/files/CacheSize.h>
#include <kit/dialogs/Alert.h>
#include <kit/look/ImageStore.h>
#include <kit/storage/Files.h>
#include <kit/storage/Wastebasket.h>
#include <kit/web/WebProfile.h>

namespace {

QString clearingTitle() { return u"清除缓存"_s; }

void clearCaches()
{
    DatabaseOperation::clearCacheData();
    ImageStore::instance().clear();
    WebProfile::discardStores();
    const QString videos = Files::caches() + u"/Video"_s;
    Wastebasket::discard(videos);
    // The folder goes with its videos, so an empty one is put in its place.
    QDir().mkpath(videos);
}

} // namespace

void CacheClearing::ask(QObject *context, const std::function<void()> &cleared)
{
    Alert::show(clearingTitle(), u"保留缓存可以节省手机流量，确认清除缓存吗？"_s, {u"取消"_s, u"确定"_s},
                context, [cleared](int button) {
                    if (button == 0) return;
                    clearCaches();
                    cleared();
                });
}

QString CacheClearing::sizeText(float megabytes)
{
    // 12.34 gives "12.3M", while 0.1 and less give "0M".
    return megabytes > 0.1f ? QString::number(megabytes, 'f', 1) + u'M' : u"0M"_s;
}

TableRow CacheClearing::rowOf(GroupedTable *table, const TableRow::Action &action)
{
    CacheSize::checkTmpSize(table, [table](float megabytes) {
        // The row starts without a detail. A text found here came from showCleared() while the
        // size was being measured, and the outdated result must not replace it.
        const bool wasClearedMeanwhile = !table->detail(clearingTitle()).isEmpty();
        if (!wasClearedMeanwhile) table->setDetail(clearingTitle(), sizeText(megabytes));
    });
    return {clearingTitle(), action};
}

void CacheClearing::showCleared(GroupedTable *table) { table->setDetail(clearingTitle(), sizeText(0)); }
