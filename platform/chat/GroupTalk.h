#pragma once

#include "platform/push/PushWire.h"
#include "platform/server/World.h"

namespace platform {

// What was said in each group. The topic groups and the app's own begin with the talk of the content file;
// what follows is kept in the data folder.
class GroupTalk
{
public:
    explicit GroupTalk(World &world) : m_world(world) {}

    // {Msg, MsgDate, MsgId} of each message, the oldest first.
    QJsonArray history(const QString &groupId) const;
    // A message that is on its way to the members.
    void keep(const QString &groupId, const Packet &message);
    // Keeps a writer's document and sends it; answers to how many members.
    int say(const QString &groupId, QJsonObject document);

private:
    World &m_world;
};

} // namespace platform
