#pragma once

#include "platform/server/World.h"

#include <QList>

namespace platform {

// What readers have shared, as the square got it. A post has the members of its request ("KQSInfoId",
// "Title", "Content", "ShareUrl", "PhotoUrl", "Source", "UserId", "UserName" …), its "Time" in milliseconds,
// and its "Number" in the order of arrival.
class SharedPosts
{
public:
    explicit SharedPosts(World &world) : m_store(world.store) {}

    // One whose "KQSInfoId" is known changes nothing.
    void add(QJsonObject post);
    // The oldest first.
    QList<QJsonObject> all() const;

private:
    Store &m_store;
};

} // namespace platform
