/*
 * Lists the stored advertisement conversations of one scene, with the reader's red packets unless
 * the list is the agent's. A rebuild first moves the guest's conversations to the reader, then
 * reads the unread counts, builds the rows, passes the top row's text to the assistant's record
 * and shows the result. Choosing a row drops its count and opens a conversation or, for a red
 * packet, the wallet. Deleting removes both count and record and leaves the rest to the base
 * class.
 */
#include "AdlistViewController.h"

#include <chat/services/ConversationSettings.h>
#include <chat/services/ZVContactsUtil.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatNames.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/state/DefaultsKeys.h>
#include <kit/storage/UserDefaults.h>

namespace {

ChatListRow advertisementRow(const SMEncAdv &advertisement, const QVariantMap &unread)
{
    ChatListRow row{.recordId = advertisement.id,
                    .name = advertisement.userName,
                    .picture = u"adNewicon"_s,
                    .lastMessage = advertisement.chatLastContent,
                    .time = ChatTime::rowText(advertisement.chatTime),
                    .frames = {.nameY = 8, .previewWidth = 100}};
    // A red packet keeps the fixed icon from above; the other rows get a picture from the sender's
    // photo and name.
    if (advertisement.chatSceneType != ChatScenes::redPacket)
        row.cellSetPhotoImageWith(advertisement.userPhoto, advertisement.userName);
    if (const auto count = unread.find(advertisement.unreadKey()); count != unread.end())
        row.badge = ChatBadge::onPhoto(UnreadCounters::countOf(*count), ChatBadge::Cap::None);
    return row;
}

void openWalletFor(const SMEncAdv &redPacket)
{
    // The same string serves as key and value. The list's viewDidDisappear() removes it again.
    const QString mark = DefaultsKeys::loginFromAdvertisement;
    UserDefaults::standard().keepInMemory(mark); // it ends with the app
    UserDefaults::standard().set(mark, mark);
    AdvertisingDoors::open().wallet(redPacket.userId, ZVContactsUtil::shareInstance().getSkinColor());
}

} // namespace

AdlistViewController::AdlistViewController(const QString &sceneType, qint64 cusTomUser)
    : ConversationListScreen(ChatMarkers::advertisementList, {Notifications::newAdForAdList}),
      m_sceneType(sceneType), m_cusTomUser(cusTomUser)
{
    setTitle(isAgentsList() ? u"红包助手"_s : u"红包"_s);
}

bool AdlistViewController::isAgentsList() const { return m_sceneType == ChatScenes::standard; }

// A wallet lies over this list. Once the reader has gone on, a login no longer comes from one.
void AdlistViewController::viewDidDisappear()
{
    UserDefaults::standard().remove(DefaultsKeys::loginFromAdvertisement);
    ConversationListScreen::viewDidDisappear();
}

void AdlistViewController::getNewMessage()
{
    // This has to come before the counts are read: it moves counters from the guest's keys to the
    // reader's, and a map read earlier would still hold them under the old keys.
    takeOverGuestConversations();
    const QVariantMap unread = UnreadCounters::advertisements().all();
    QList<ChatListRow> shown;
    for (const SMEncAdv &advertisement : listed()) {
        // Prepending turns the store's order round, so the last record found becomes the top row,
        // which is the one that summarise() uses.
        shown.prepend(advertisementRow(advertisement, unread));
        // The rows are new objects, so the open delete button has to be marked again; otherwise a
        // rebuild would close it.
        shown.first().swiped = advertisement.id == swipedRecord();
    }
    summarise(m_cusTomUser, shown);
    showRows(shown, u"还没有广告消息哦亲"_s);
}

QList<SMEncAdv> AdlistViewController::listed() const
{
    return chatStore().all<SMEncAdv>([this, owner = ChatOwner::userId()](const SMEncAdv &one) {
        if (!one.isListed()) return false;
        // A red packet is listed only under the reader's own id. One that belongs to the guest is
        // therefore not taken over either, since takeOverGuestConversations() goes through this
        // same filter.
        if (one.chatSceneType == ChatScenes::redPacket) return one.chatUserId == owner && !isAgentsList();
        return one.chatSceneType == m_sceneType &&
               (one.chatUserId == owner || one.chatUserId == ChatOwner::guest);
    });
}

void AdlistViewController::takeOverGuestConversations() const
{
    // As long as advertisements belong to the guest, there is no reader to hand them to.
    if (ChatOwner::ofAdvertisements() == ChatOwner::guest) return;
    // The loop runs over a list of its own, so the changes that LoginUserMsg() makes to the store
    // do not disturb it.
    for (const SMEncAdv &advertisement : listed())
        if (advertisement.chatUserId == ChatOwner::guest) LoginUserMsg(advertisement);
}

void AdlistViewController::LoginUserMsg(const SMEncAdv &guests)
{
    const QString owner = ChatOwner::userId();
    // The search must run before the guest's record changes its owner: afterwards that record
    // would match too and could be taken for the reader's own.
    const std::optional<SMEncAdv> own = chatStore().first<SMEncAdv>([&](const SMEncAdv &one) {
        return one.userId == guests.userId && one.chatSceneType == guests.chatSceneType &&
               one.chatUserId == owner;
    });
    SMEncAdv adopted = guests;
    adopted.chatUserId = owner;
    // Both ways on from here need the count under the reader's key. The key comes from a copy with
    // the new owner, because the stored record may keep the guest as its owner.
    UnreadCounters::advertisements().move(guests.unreadKey(), adopted.unreadKey());
    if (!own) {
        chatStore().change<SMEncAdv>(guests.id, [&](SMEncAdv &one) { one.chatUserId = owner; });
        return;
    }
    chatStore().moveAdMessages(guests.id, own->id);
    // The messages now belong to the other record. Without a time this one leaves the list, so the
    // next rebuild does not take it over again.
    chatStore().change<SMEncAdv>(guests.id, [](SMEncAdv &one) { one.chatTime = {}; });
    if (own->isListed()) return;
    // One that the reader had cleared comes back: else no list would lead to these messages.
    chatStore().change<SMEncAdv>(own->id, [&](SMEncAdv &one) {
        one.chatTime = guests.chatTime;
        one.chatLastContent = guests.chatLastContent;
    });
}

void AdlistViewController::choose(const ChatListRow &row)
{
    const std::optional<SMEncAdv> chosen = chatStore().find<SMEncAdv>(row.recordId);
    if (!chosen) return;
    // Done before the kinds part, so that a red packet, which opens no conversation, loses its
    // count as well.
    UnreadCounters::advertisements().remove(chosen->unreadKey());
    ChatMarkers::chatAdUserId.set(chosen->marker());
    if (chosen->chatSceneType == ChatScenes::redPacket) return openWalletFor(*chosen);
    open(conversationScreen(ConversationSettings::of(*chosen, isAgentsList())));
}

void AdlistViewController::deleteContactsWith(qint64 recordId)
{
    const std::optional<SMEncAdv> advertisement = chatStore().find<SMEncAdv>(recordId);
    if (!advertisement) return;
    // The key is derived from the record, so the count goes while the record is still at hand.
    UnreadCounters::advertisements().remove(advertisement->unreadKey());
    chatStore().remove(recordId);
    finishDeletion(m_cusTomUser);
}
