#pragma once

#include "platform/news/Content.h"
#include "platform/server/Theme.h"

namespace platform {

// The comments on an item, newest first, each with its replies, oldest first: those of the content files and
// those that readers wrote.
QJsonArray commentsOn(const World &world, const Item &item);
// Comments and replies together.
int commentCount(const World &world, const Item &item);
// When a comment or a reply was written, in milliseconds.
qint64 timeOf(const QJsonObject &entry);
// The id of the comment below which this entry stands, or its own; "" when the item has no such entry.
QString threadOf(const World &world, const Item &item, const QString &commentId);
// What a user wrote below the item, newest first: their comments with all replies, and their replies to the
// comments of others with the answers to these.
QList<QJsonObject> commentsBy(const World &world, const Item &item, const QString &userId);
// A comment takes its replies with it.
void deleteComment(World &world, const Item &item, const QString &commentId);
// The name under which somebody wrote below the item; "" when they did not.
QString commenterName(const World &world, const Item &item, const QString &userId);
// Adds what a reader wrote and gives it back as a record.
QJsonObject addComment(World &world, const Item &item, const QJsonObject &written);

} // namespace platform
