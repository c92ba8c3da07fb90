/*
 * Works out the list of recent conversations and clears what stands behind its rows. listed()
 * filters the records by owner and kind, gives the service assistant the newest text behind it,
 * drops surplus red-packet assistants and sorts the rest. isServed() draws the line between an
 * agent's conversations and a customer's for the listing, the clearing and the unread checks
 * alike. Two further functions tidy the counters: one removes those of assistants with nothing
 * unread behind them, the other sets leftover counts to 0. No state is kept here between calls.
 */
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
    // The two cases exclude each other, because isGuests is false for an official reader: that
    // reader gets the assistant under the own id, others get the guest's.
    if (record.is(ChatKinds::redPacketAssistant)) return isGuests || (isOwn && reader.isOfficial);
    // Only an agent's own records pass on to the next line. The rest are judged as a customer's,
    // and a customer gets no row for the service assistant.
    if (!isOwn || !reader.isAgent) return (isOwn || isGuests) && !record.is(ChatKinds::serviceAssistant);
    return record.is(ChatKinds::service) || !isServed(record);
}

// A question can come without being noted in the assistant: it may be for another app's desk.
SMEncUser withNewest(SMEncUser assistant, const QList<SMEncUser> &records)
{
    for (const SMEncUser &one : records) {
        // The time compared grows with each match. With the assistant at 10:00 and served
        // conversations at 9:50, 10:05 and 10:02, only the second is taken. On equal times the
        // text found first stays.
        if (one.chatUserId != assistant.chatUserId || one.chatTime <= assistant.chatTime || !isServed(one))
            continue;
        assistant.chatTime = one.chatTime;
        assistant.lastChatContent = one.lastChatContent;
    }
    return assistant;
}

void clearOne(const SMEncUser &conversation)
{
    UnreadCounters::conversations().remove(conversation.unreadKey());
    Conversations::clear(conversation.id);
}

void clearServiceConversations()
{
    const auto isOwn = [owner = ChatOwner::userId()](const SMEncUser &user) {
        return user.isListed() && user.chatUserId == owner && isServed(user);
    };
    for (const SMEncUser &conversation : chatStore().all<SMEncUser>(isOwn)) clearOne(conversation);
}

void clearAdvertisements(const QString &scene)
{
    const auto isInScene = [&scene, owner = ChatOwner::userId()](const SMEncAdv &one) {
        return one.isListed() && one.chatSceneType == scene &&
               (one.chatUserId == owner || one.chatUserId == ChatOwner::guest);
    };
    UnreadCounters::advertisements().replaceAll({});
    for (const SMEncAdv &advertisement : chatStore().all<SMEncAdv>(isInScene)) {
        // The record itself stays in the store; losing its time takes it off the lists, and its
        // messages are removed separately.
        chatStore().change<SMEncAdv>(advertisement.id, [](SMEncAdv &one) { one.chatTime = {}; });
        chatStore().removeMessages(advertisement.id);
    }
}

template <typename Record>
bool isUnread(const Record &one, const QVariantMap &counts)
{
    return one.isListed() && UnreadCounters::countOf(counts.value(one.unreadKey())) > 0;
}

bool hasUnreadCustomers()
{
    // The counters are read once, when the lambda is made, and not again for each record that the
    // search visits.
    const auto isUnreadCustomer = [owner = ChatOwner::userId(),
                                   counts = UnreadCounters::conversations().all()](const SMEncUser &one) {
        return one.chatUserId == owner && isServed(one) && isUnread(one, counts);
    };
    return chatStore().first<SMEncUser>(isUnreadCustomer).has_value();
}

bool hasUnreadAdvertisements(bool ofAgent)
{
    const auto isUnreadOne = [ofAgent, owner = ChatOwner::userId(),
                              counts = UnreadCounters::advertisements().all()](const SMEncAdv &one) {
        const bool isReaders = one.chatUserId == owner || one.chatUserId == ChatOwner::guest;
        // With ofAgent true only the standard scene fits; with false every other scene does, red
        // packets included.
        return isReaders && (one.chatSceneType == ChatScenes::standard) == ofAgent && isUnread(one, counts);
    };
    return chatStore().first<SMEncAdv>(isUnreadOne).has_value();
}

bool isReadAssistant(const SMEncUser &one)
{
    if (one.is(ChatKinds::serviceAssistant)) return !hasUnreadCustomers();
    // The kind of assistant also selects the advertisements to check. A record that is no
    // assistant gives false, so forgetReadAssistants() leaves its count alone.
    const bool isOfAgent = one.is(ChatKinds::redPacketServiceAssistant);
    return (isOfAgent || one.is(ChatKinds::redPacketAssistant)) && !hasUnreadAdvertisements(isOfAgent);
}

} // namespace

Reader Reader::present()
{
    return {ChatOwner::userId(), UserControl::hasCerUserLogin(), chatModel().isCustom()};
}

bool isServed(const SMEncUser &conversation)
{
    if (!conversation.isAtServiceDesk()) return false;
    // At the desk of the reader's own app any kind counts as served. At another app's desk a
    // record of kind service never does, and the others do only if the chat model recognises their
    // scene.
    return ChatOwner::appOf(conversation.userAppId) == ChatOwner::appId() ||
           (!conversation.is(ChatKinds::service) && chatModel().isCustomMsg(conversation.sceneType));
}

QList<SMEncUser> listed(const QList<SMEncUser> &records, const Reader &reader)
{
    QList<SMEncUser> taken;
    bool containAd = false, containAdCustom = false;
    for (SMEncUser record : records) {
        if (!isFor(record, reader)) continue;
        // This comes before the check of isListed(): an assistant that was left without a time
        // takes that of the newest conversation behind it and can so return to the list. Only the
        // loop's copy changes, not the stored record.
        if (record.is(ChatKinds::serviceAssistant)) record = withNewest(record, records);
        if (!record.isListed()) continue;
        // The flag is set only by an assistant that passed the checks above, so one that is not
        // shown cannot take the place of one that is.
        if (record.is(ChatKinds::redPacketAssistant) && std::exchange(containAd, true)) continue;
        if (record.is(ChatKinds::redPacketServiceAssistant) && std::exchange(containAdCustom, true)) continue;
        // Prepending reverses the incoming order, and the stable sort keeps that order among
        // equals: of two records that rank the same, the later one in the input stands higher.
        taken.prepend(record);
    }
    std::stable_sort(taken.begin(), taken.end(), std::mem_fn(&SMEncUser::ranksAbove));
    return taken;
}

void clear(const SMEncUser &conversation)
{
    if (conversation.is(ChatKinds::serviceAssistant)) clearServiceConversations();
    if (conversation.is(ChatKinds::redPacketAssistant)) clearAdvertisements(ChatScenes::advertisement);
    if (conversation.is(ChatKinds::redPacketServiceAssistant)) clearAdvertisements(ChatScenes::standard);
    clearOne(conversation);
}

void forgetReadAssistants()
{
    const UnreadCounters counters = UnreadCounters::conversations();
    // Only records that have a counter are looked at, as isReadAssistant() searches the store once
    // more for each assistant.
    const auto isCounting = [owner = ChatOwner::userId(), counts = counters.all()](const SMEncUser &one) {
        return (one.chatUserId == owner || one.chatUserId == ChatOwner::guest) &&
               counts.contains(one.unreadKey());
    };
    for (const SMEncUser &one : chatStore().all<SMEncUser>(isCounting))
        if (isReadAssistant(one)) counters.remove(one.unreadKey());
}

void repairCounters(const QList<SMEncUser> &listed)
{
    const QVariantMap counts = UnreadCounters::conversations().all();
    const auto hasUnread = [&](const SMEncUser &one) {
        return UnreadCounters::countOf(counts[one.unreadKey()]) != 0;
    };
    // One unread row is enough to leave all counters as they are.
    if (std::ranges::any_of(listed, hasUnread)) return;
    const QString own = ChatOwner::ofAdvertisements() + ChatScenes::standard;
    QVariantMap repaired = counts;
    // The keys stay and only their values change. If matching counts are 3 and 0, both end as 0
    // and the map is written; on the next call nothing differs and the write is skipped.
    for (auto count = repaired.begin(); count != repaired.end(); ++count)
        if (count.key().contains(own)) *count = u"0"_s;
    if (repaired != counts) UnreadCounters::conversations().replaceAll(repaired);
}

} // namespace RecentConversations
