#pragma once

#include <kit/NotificationCenter.h>
#include <profile/table/GroupedTable.h>

namespace Notifications {

// 我的, when it has cleared the caches.
inline constexpr NotificationName clearCacheSuccess{"clearCacheSuccess"};

} // namespace Notifications

// Removing what the app can fetch again, and the row of a table that offers it.
namespace CacheClearing {

// Asks the reader, and on "yes" clears stored articles, pictures and videos.
void ask(QObject *context, const std::function<void()> &cleared);

// "12.3M"
QString sizeText(float megabytes);
// For a section of this table. The size follows a moment later.
TableRow rowOf(GroupedTable *table, const TableRow::Action &action);
void showCleared(GroupedTable *table);

} // namespace CacheClearing
