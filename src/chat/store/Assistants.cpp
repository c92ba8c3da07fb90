/*
 * Finds or makes the three assistant records, each known by its kind and its owner. The
 * advertisements belong to ChatOwner::ofAdvertisements(), the other two to the present user.
 * prepare() first hands the guest's advertisement row to a real owner and then makes what is still
 * missing; nothing here saves the store.
 */
#include "Assistants.h"

#include "Conversations.h"
#include "SMCoreDataUtile.h"
#include "UnreadCounters.h"

namespace {

std::optional<SMEncUser> storedAssistant(QLatin1StringView kind, const QString &owner)
{
    return chatStore().first<SMEncUser>(
        [&](const SMEncUser &user) { return user.is(kind) && user.chatUserId == owner; });
}

SMEncUser assistant(QLatin1StringView kind, const QString &name, const QString &owner)
{
    // A stored record is returned untouched, so `name` matters only for a new one.
    if (const std::optional<SMEncUser> stored = storedAssistant(kind, owner)) return *stored;
    return chatStore().insert(SMEncUser{.userId = kind,
                                        .chatUserId = owner,
                                        .sceneType = ChatScenes::standard,
                                        .userType = kind,
                                        .userName = name});
}

void adoptGuestAssistant(const QString &owner)
{
    const std::optional<SMEncUser> guests = storedAssistant(ChatKinds::redPacketAssistant, ChatOwner::guest);
    if (!guests || !guests->isListed() || guests->isPinned()) return;
    // The unread count moves in both cases below, since its key depends on the owner.
    UnreadCounters::conversations().move(guests->unreadKey(), guests->unreadKeyOf(owner));
    // An owner with a row of his own keeps it and takes over the guest row's time, while the guest
    // row loses its time. Without one, the guest row itself changes owner, which avoids a second
    // record.
    if (const std::optional<SMEncUser> own = storedAssistant(ChatKinds::redPacketAssistant, owner)) {
        chatStore().change<SMEncUser>(own->id, [&](SMEncUser &user) { user.chatTime = guests->chatTime; });
        chatStore().change<SMEncUser>(guests->id, [](SMEncUser &user) { user.chatTime = {}; });
    } else {
        chatStore().change<SMEncUser>(guests->id, [&](SMEncUser &user) { user.chatUserId = owner; });
    }
}

} // namespace

SMEncUser Assistants::redPacket()
{
    return assistant(ChatKinds::redPacketAssistant, u"红包"_s, ChatOwner::ofAdvertisements());
}

SMEncUser Assistants::service()
{
    return assistant(ChatKinds::serviceAssistant, u"客服助手"_s, ChatOwner::userId());
}

SMEncUser Assistants::redPacketService()
{
    return assistant(ChatKinds::redPacketServiceAssistant, u"红包助手"_s, ChatOwner::userId());
}

void Assistants::prepare()
{
    // Must come before redPacket(), which would make a row for the owner, so that the guest's row
    // could no longer simply change hands.
    if (const QString owner = ChatOwner::ofAdvertisements(); owner != ChatOwner::guest)
        adoptGuestAssistant(owner);
    // The results are dropped; the calls matter because they insert missing records.
    redPacket();
    service();
    redPacketService();
}
