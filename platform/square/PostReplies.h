#pragma once

#include "platform/square/Posts.h"

#include <QJsonArray>

// Posts, comments and praises as the services send them. Names and photos are those that people have now.
namespace platform {

inline constexpr int pictureTextSource = 9;

// With its last five comments, as every list has it.
QJsonArray listedPosts(World &world, const QList<Post> &posts);
QJsonObject wholePost(World &world, const Post &post);
QJsonObject commentReply(World &world, const Post &post, const Response &comment);
QJsonObject praiseReply(World &world, const Post &post, const Response &praise);

// The tags between two "#" in a text, each with both its signs.
QStringList topicsIn(const QString &text);

} // namespace platform
