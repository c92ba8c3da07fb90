/*
 * Stores messages of persons and of the system. Both entry points refuse a message without a
 * sender, end early on one that is already stored, raise the unread count, add a row, save, and
 * only then announce. `person` also decides whether the message belongs in the service assistant's
 * summary and whether a conversation may be opened for its sender. `system` gathers everything in
 * one conversation per reader and turns arrival notices into greetings.
 */
#include "PersonSavers.h"

#include "Reception.h"
#include "ZVMessageCenterModel.h"

#include <algorithm>
#include <chat/store/Assistants.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>

namespace {

// Anything shorter counts as the standard scene: "12" or an absent text becomes
// `ChatScenes::standard`, "123" is kept.
constexpr qsizetype shortestSceneId = 3;

PeerKey senderOf(const ZVMessageEntity &message, const ChatDocument &document)
{
    return {document.fromid, ChatOwner::appOf(message.fromAppid),
            document.sceneType.size() < shortestSceneId ? ChatScenes::standard : document.sceneType, true};
}

// The push service vouches for `fromuid`; the document says whatever its writer likes.
bool isSignedByAnother(const ZVMessageEntity &message, const ChatDocument &document)
{
    // An empty `fromuid` or "0" names nobody and so contradicts nothing: "0" passes beside any
    // `fromid`, while "41" beside "42" does not.
    return message.hasUnreadableSender ||
           (!message.fromuid.isEmpty() && message.fromuid != u"0" && message.fromuid != document.fromid);
}

// Another agent serves the reader at this desk, who has never talked with this one. Agents hear anybody.
bool isFromForeignAgent(const PeerKey &sender, const ChatDocument &document)
{
    // A customer's message to an agent is exempt, and so is every message when the reader is an
    // agent.
    if (document.source == 1 || chatModel().isCustom()) return false;
    const auto isOwnDesk = [&, owner = ChatOwner::userId()](const SMEncUser &user) {
        return user.is(ChatKinds::service) && user.chatUserId == owner && user.sceneType == sender.sceneType;
    };
    return chatStore().first<SMEncUser>(isOwnDesk).has_value();
}

bool holdsTradeCard(const SMEncUser &peer, const ChatDocument &card)
{
    // Compares message, address and picture as one joined text; the message id plays no part,
    // since a card sent again has a new one.
    return std::ranges::any_of(chatStore().tradeCards(peer.id), [&](const SMEncChat &row) {
        return row.msgContent + row.tradeUrl + row.tradeImage == card.message + card.url + card.imageUrl;
    });
}

void noteInServiceAssistant(const ChatDocument &document, bool isInFront)
{
    const SMEncUser assistant = Assistants::service();
    if (document.kind == MessageKind::Picture || document.kind == MessageKind::Voice)
        Conversations::setPreview(assistant.id, document.preview());
    // Pictures and voices have set the preview above whatever their source; time and count below
    // change for customers' messages only.
    if (document.source != 1) return;
    Conversations::stamp(assistant.id);
    // The list of customers counts as in front too: whoever looks at it needs no count on the
    // assistant.
    if (!isInFront && !ChatMarkers::nrtIsStoreMsg.is(ChatMarkers::customerList)) Reception::count(assistant);
}

// Answers the conversation when the message has become a row of it.
std::optional<SMEncUser> addToConversation(const ZVMessageEntity &message, const ChatDocument &document,
                                           const PeerKey &sender)
{
    const bool isCard = document.kind == MessageKind::TradeCard,
               isGoods = document.kind == MessageKind::Goods;
    // The changes are made whatever becomes of the message, so a repeated card or an unknown type
    // still moves the conversation's time. A card leaves the last preview in place.
    const SMEncUser peer = Conversations::peer(sender, [&](SMEncUser &user, bool isNew) {
        if (isNew) std::tie(user.userName, user.userPhoto) = std::tie(document.userName, document.iconPath);
        user.chatTime = ChatTime::nowInSeconds();
        if (document.isPlain() || isGoods) user.lastChatContent = document.preview();
    });
    // Nothing is returned for a repeated card, which keeps `person` from announcing it.
    if (isCard && holdsTradeCard(peer, document)) return std::nullopt;
    if (!document.isPlain() && !isGoods && !isCard) {
        Reception::drop(message, "its type is unknown");
        return std::nullopt;
    }
    // Goods are sorted by the time in their document, everything else by its arrival.
    SMEncChat row =
        document.row(peer.id, isGoods ? ChatTime::ofSending(document.date) : ChatTime::now(), message.msgid);
    if (document.sceneType != ChatScenes::standard) row.groupPhotoIcon = document.iconPath;
    chatStore().append(row);
    return peer;
}

SMEncUser systemConversation(const ChatDocument &document)
{
    const QString owner = ChatOwner::userId();
    const QList<SMEncUser> stored = chatStore().all<SMEncUser>([&](const SMEncUser &user) {
        return user.userType == ChatKinds::system && user.chatUserId == owner;
    });
    // Should several be stored, the last is used. The icon of a message counts only when the
    // conversation is first made.
    if (!stored.isEmpty()) return stored.last();
    return chatStore().insert(SMEncUser{.userId = ChatKinds::system,
                                        .chatUserId = owner,
                                        .sceneType = ChatScenes::standard,
                                        .userType = ChatKinds::system,
                                        .userName = u"系统消息"_s,
                                        .userPhoto = document.iconPath});
}

// The notice becomes a greeting, and its sender a person to write to. Somebody else's notice gives nobody
// whom the reader knows another name or face.
ChatDocument welcomeArrival(ChatDocument notice, bool isOwnNotice)
{
    Conversations::peer({notice.fromid}, [&](SMEncUser &user, bool isNew) {
        if (!isNew && !isOwnNotice) return;
        // Tests for null and not for empty: a name that the notice gives as empty replaces the old
        // one, an absent name does not.
        if (!notice.userName.isNull()) user.userName = notice.userName;
        if (!notice.iconPath.isNull()) user.userPhoto = notice.iconPath;
    });
    // With the name "Ann" the text becomes "你好,Ann上线啦!".
    notice.message = u"你好,%1上线啦!"_s.arg(notice.userName);
    return notice;
}

void addSystemRow(const SMEncUser &conversation, const ChatDocument &written, const ZVMessageEntity &message)
{
    // `tellsOfArrival` looks at the text alone, so the kind has to be tested as well.
    const bool isArrival = written.kind == MessageKind::Text && written.tellsOfArrival();
    const ChatDocument document =
        isArrival ? welcomeArrival(written, !isSignedByAnother(message, written)) : written;
    SMEncChat row = document.row(conversation.id, ChatTime::nowInSeconds(), message.msgid);
    // `storedType` would mark the row as goods; in this conversation it is an ordinary received
    // one, though it keeps the goods' picture and address.
    if (document.kind == MessageKind::Goods) row.msgType = MessageMarks::received;
    chatStore().append(row);
    Conversations::setPreview(conversation.id, document.preview());
}

} // namespace

// The order matters: the duplicate test comes before any counter is raised, or a message that
// comes again would count twice, and the save comes before the announcement.
void ChatSavers::person(const ZVMessageEntity &message, const ChatDocument &document, bool isOwnDesk)
{
    if (document.fromid.isEmpty()) return Reception::drop(message, "it names no sender");
    const PeerKey sender = senderOf(message, document);
    // Tests the scene of the key and not of the document, so that an id too short to be a scene is
    // checked as well.
    if (sender.sceneType == ChatScenes::standard && isSignedByAnother(message, document))
        return Reception::drop(message, "it is not from whom it names");
    const std::optional<SMEncUser> known = Conversations::findPeer(sender);
    if (known && chatStore().message<SMEncChat>(known->id, message.msgid)) return Reception::save();

    // Stands in for a sender without a record. It is not stored, and serves only to work out the
    // unread key and whether the conversation is in front.
    const SMEncUser counted = known.value_or(SMEncUser{.userId = sender.userId,
                                                       .chatUserId = ChatOwner::userId(),
                                                       .sceneType = sender.sceneType,
                                                       .userAppId = *sender.userAppId});
    const bool isInFront = Reception::isInFront(counted);
    // The list of desks may lack one of this app's. At another app's desk the reader is the customer.
    const bool isFromThisApp = ChatOwner::appOf(counted.userAppId) == ChatOwner::appId();
    const bool isFromCustomer =
        document.source == 1 && (isOwnDesk || (isFromThisApp && counted.isAtServiceDesk()));
    if (isOwnDesk || isFromCustomer) noteInServiceAssistant(document, isInFront);
    // Raised under the conversation's own scene, unlike `Reception::count`, which always uses the
    // standard one. It happens before it is known whether a row will follow.
    if (!isInFront) UnreadCounters::conversations().raise(counted.unreadKey());
    // Only a sender without a conversation is tested; one that exists goes on receiving.
    const std::optional<SMEncUser> peer = !known && isFromForeignAgent(sender, document)
                                              ? std::nullopt
                                              : addToConversation(message, document, sender);
    // This gives the assistant its preview for texts too, which `noteInServiceAssistant` does not
    // set.
    if (peer && isFromCustomer) Conversations::setPreview(Assistants::service().id, peer->lastChatContent);
    Reception::save();
    if (!peer) return;
    const bool isOpen = isInFront || ChatMarkers::chatUserId.is(peer->userId);
    Reception::announce(isOpen ? Notifications::newMessageForConversation
                               : Notifications::newMessageForLists);
}

void ChatSavers::system(const ZVMessageEntity &message, const ChatDocument &document)
{
    if (document.fromid.isEmpty()) return Reception::drop(message, "it names no sender");
    const SMEncUser conversation = systemConversation(document);
    // `systemConversation` may just have inserted the record, so there is always an id to search
    // by.
    if (chatStore().message<SMEncChat>(conversation.id, message.msgid)) return Reception::save();

    Reception::count(conversation);
    Conversations::stamp(conversation.id);
    const bool hasRow = document.isPlain() || document.kind == MessageKind::Goods;
    if (hasRow) addSystemRow(conversation, document, message);
    Reception::save();
    if (!hasRow) return Reception::drop(message, "its type is unknown");
    // Asks whether any conversation is open, not whether this one is: a marker of three or more
    // characters is taken for the id of its partner.
    const bool isAnyOpen = ChatMarkers::chatUserId.text().size() >= 3;
    Reception::announce(isAnyOpen ? Notifications::newMessageForConversation
                                  : Notifications::newMessageForLists);
}
