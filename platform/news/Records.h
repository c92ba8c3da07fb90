#pragma once

#include "platform/accounts/People.h"
#include "platform/news/Content.h"
#include "platform/server/Theme.h"

namespace platform {

// The records of the news service as its replies carry them.
QJsonObject newsRecord(const World &world, const Item &item);
QJsonObject headlineRecord(const World &world, const Item &item);
QJsonObject columnRecord(const World &world, const Column &column);

// The headlines and the first or next page of a column: pinned items come with every page, the others follow
// the cursor, which is the date of the last item that the reader has.
QJsonObject columnPage(const World &world, const Column &column, int count, const QString &cursor);

// The items that follow in the same column, the first ones after the last.
QJsonArray neighbours(const World &world, const Item &item, int count);
int praiseCount(const World &world, const Item &item);
int stepCount(const World &world, const Item &item);
int pictureCount(const Item &item);
const Person &writerOf(const Item &item);

} // namespace platform
