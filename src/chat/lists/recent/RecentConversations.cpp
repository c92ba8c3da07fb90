#include "RecentConversations.h"

#include <algorithm>
#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/store/ChatNames.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <core/state/UserControl.h>

namespace RecentConversations {

namespace {

bool isFor(const SMEncUser &record, const Reader &reader)
{
    const bool isOwn = record.chatUserId == reader.userId;
    const bool isGuests = record.chatUserId == ChatOwner::guest && !reader.isOfficial;
    if (record.userId == ChatKinds::redPacketAssistant) return isGuests || (isOwn && reader.isOfficial);
    if (!isOwn || !reader.isAgent)
        return (isOwn || isGuests) && record.userType != ChatKinds::serviceAssistant;
    return record.userType == ChatKinds::service || record.sceneType == ChatScenes::standard ||
           record.sceneType == ChatScenes::advertisement;
}

void clearOne(const SMEncUser &conversation)
{
    UnreadCounters::conversations().remove(conversation.unreadKey());
    Conversations::clear(conversation.id);
}

void clearServiceConversations()
{
    const auto isServed = [owner = ChatOwner::userId()](const SMEncUser &user) {
        return user.isListed() && user.chatUserId == owner && chatModel().isCustomMsg(user.sceneType);
    };
    for (const SMEncUser &conversation : chatStore().all<SMEncUser>(isServed)) clearOne(conversation);
}

void clearAdvertisements(const QString &scene)
{
    const auto isInScene = [&scene, owner = ChatOwner::userId()](const SMEncAdv &one) {
        return one.isListed() && one.chatSceneType == scene &&
               (one.chatUserId == owner || one.chatUserId == ChatOwner::guest);
    };
    UnreadCounters::advertisements().replaceAll({});
    for (const SMEncAdv &advertisement : chatStore().all<SMEncAdv>(isInScene)) {
        chatStore().change<SMEncAdv>(advertisement.id, [](SMEncAdv &one) { one.chatTime = {}; });
        chatStore().removeMessages(advertisement.id);
    }
}

} // namespace

Reader Reader::present()
{
    return {ChatOwner::userId(), UserControl::hasCerUserLogin(), chatModel().isCustom()};
}

QList<SMEncUser> listed(const QList<SMEncUser> &records, const Reader &reader)
{
    QList<SMEncUser> taken;
    bool containAd = false, containAdCustom = false;
    for (const SMEncUser &record : records) {
        if (!record.isListed() || !isFor(record, reader)) continue;
        if (record.userId == ChatKinds::redPacketAssistant && std::exchange(containAd, true)) continue;
        if (record.userId == ChatKinds::redPacketServiceAssistant && std::exchange(containAdCustom, true))
            continue;
        taken.prepend(record);
    }
    std::stable_sort(taken.begin(), taken.end(), std::mem_fn(&SMEncUser::ranksAbove));
    return taken;
}

void clear(const SMEncUser &conversation)
{
    if (conversation.userId == ChatKinds::serviceAssistant) clearServiceConversations();
    if (conversation.userId == ChatKinds::redPacketAssistant) clearAdvertisements(ChatScenes::advertisement);
    if (conversation.userId == ChatKinds::redPacketServiceAssistant)
        clearAdvertisements(ChatScenes::standard);
    clearOne(conversation);
}

void repairCounters(const QList<SMEncUser> &listed)
{
    const QVariantMap counts = UnreadCounters::conversations().all();
    const auto hasUnread = [&](const SMEncUser &one) {
        return UnreadCounters::countOf(counts[one.unreadKey()]) != 0;
    };
    if (std::ranges::any_of(listed, hasUnread)) return;
    const QString own = ChatOwner::ofAdvertisements() + ChatScenes::standard;
    QVariantMap repaired = counts;
    for (auto count = repaired.begin(); count != repaired.end(); ++count)
        if (count.key().contains(own)) *count = u"0"_s;
    if (repaired != counts) UnreadCounters::conversations().replaceAll(repaired);
}

} // namespace RecentConversations
