#pragma once

#include "platform/news/Content.h"
#include "platform/server/Theme.h"

namespace platform {

// The comments on an item, newest first, each with its replies, oldest first: those of the content files and
// those that readers wrote.
QJsonArray commentsOn(const World &world, const Item &item);
// Comments and replies together.
int commentCount(const World &world, const Item &item);
// Whether this is a comment on the item, and not a reply.
bool hasComment(const World &world, const Item &item, const QString &commentId);
// The name under which somebody wrote below the item; "" when they did not.
QString commenterName(const World &world, const Item &item, const QString &userId);
// Adds what a reader wrote and gives it back as a record.
QJsonObject addComment(World &world, const Item &item, const QJsonObject &written);

} // namespace platform
