/*
 * Stores what arrives about advertisements: replies, the advertisements themselves, their pictures
 * and red packet notices. A message is first checked against what is stored, so that a repeated
 * one changes no counter; then the assistant's row in the recent list is updated, the conversation
 * is begun or continued, and the message's row is added under it. The store is saved before any
 * screen is told, since screens build themselves from it. The markers in ChatMarkers say what the
 * reader has in front, and so decide what counts as unread and which screens hear of it.
 */
#include "AdvertisementSavers.h"

#include "ChatDocument.h"
#include "Reception.h"

#include <algorithm>
#include <chat/store/Assistants.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <kit/device/LocalNotifications.h>
#include <kit/look/ImageStore.h>
#include <kit/text/Base64.h>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>

namespace {

QString namelessAdvertiser() { return u"红包消息"_s; }

// A text that is there but empty counts as missing, so an empty name in a red packet still becomes
// "红包消息".
QString textOr(const QJsonValue &value, const QString &otherwise)
{
    const QString text = Values::text(value);
    return text.isEmpty() ? otherwise : text;
}

// Id, owner and scene together make the key: the same advertisement can have one conversation for
// each owner and scene.
std::optional<SMEncAdv> storedAdvertisement(const QString &id, const QString &owner, const QString &scene)
{
    return chatStore().first<SMEncAdv>([&](const SMEncAdv &stored) {
        return stored.userId == id && stored.chatUserId == owner && stored.chatSceneType == scene;
    });
}

// Among those that the reader sees: the own ones, and those that came before the login.
bool isKnownAdvertisement(const QString &id, const QString &messageId)
{
    // The scene is not compared, so a message stored under one scene is known under the others
    // too.
    const auto conversations =
        chatStore().all<SMEncAdv>([&, owner = ChatOwner::userId()](const SMEncAdv &stored) {
            return stored.userId == id &&
                   (stored.chatUserId == owner || stored.chatUserId == ChatOwner::guest);
        });
    return std::ranges::any_of(conversations, [&](const SMEncAdv &conversation) {
        return chatStore().message<SMEncAdvChat>(conversation.id, messageId).has_value();
    });
}

// Without a preview the assistant keeps the one that it has.
void noteInAssistant(const SMEncUser &assistant, const QString &advertisementId, const QString &preview)
{
    Conversations::stamp(assistant.id);
    if (!preview.isNull()) Conversations::setPreview(assistant.id, preview);
    // The marker holds either the list or the id of one advertisement. The assistant counts on
    // only if the reader is looking at neither the list nor this very conversation.
    const ChatMarker &front = ChatMarkers::nrtIsStoreMsg;
    if (!front.is(ChatMarkers::advertisementList) && !front.is(advertisementId)) Reception::count(assistant);
}

SMEncAdv beginAdvertisement(const SMEncAdv &described)
{
    // Set and not raised: a new conversation starts at one, whatever an earlier one may have left
    // under the same key.
    UnreadCounters::advertisements().set(described.unreadKey(), 1);
    return chatStore().insert(described);
}

SMEncAdv continueAdvertisement(const SMEncAdv &stored, const std::function<void(SMEncAdv &)> &edit)
{
    // `stored` must be a record that is in the store; its id finds the one to edit.
    const SMEncAdv conversation = *chatStore().change<SMEncAdv>(stored.id, edit);
    // The edit may change fields that the key is made of, so the count moves to the new key first
    // and is raised there. In the other order the earlier unread messages would stay behind under
    // the old key.
    UnreadCounters::advertisements().move(stored.unreadKey(), conversation.unreadKey());
    if (!ChatMarkers::nrtIsStoreMsg.is(conversation.userId))
        UnreadCounters::advertisements().raise(conversation.unreadKey());
    return conversation;
}

void stampAdvertisement(qint64 id, const QString &time, const QString &preview)
{
    chatStore().change<SMEncAdv>(id, [&](SMEncAdv &conversation) {
        conversation.chatTime = time;
        if (!preview.isNull()) conversation.chatLastContent = preview;
    });
}

void announceAdvertisement(bool isOpen)
{
    // An open conversation is told alone; otherwise both lists are, as each shows the preview.
    if (isOpen) return Reception::announce(Notifications::newAdForConversation);
    Reception::announce(Notifications::newAdForRecentList);
    Reception::announce(Notifications::newAdForAdList);
}

// The reader as an agent sees the customer who wrote last.
SMEncAdv conversationOfReply(const ZVMessageEntity &message, const ChatDocument &reply, const SMEncAdv &key)
{
    // Starts from the key, so that id, time and preview survive when the stored record is replaced
    // as a whole below.
    SMEncAdv described = key;
    described.userFromAppId = u""_s;
    described.userName = reply.userName;
    described.userPhoto = reply.iconPath;
    described.chatRevId = reply.fromid;
    // An id of 0 means that advertisementReply() found nothing stored.
    if (!key.id) return beginAdvertisement(described);
    return continueAdvertisement(key, [&](SMEncAdv &stored) {
        // For an agent, name and photo follow the latest customer. For a reader, whose source is
        // 0, the advertiser's name and photo stay, and only the two fields below change.
        if (reply.source != 0) stored = described;
        stored.userFromAppId = message.fromAppid;
        stored.chatRevId = reply.fromid;
    });
}

SMEncAdvChat rowOfReply(qint64 conversation, const ChatDocument &reply, const QString &messageId)
{
    // chatIsAd serves two ends here: for a voice message it holds the mark that it is unheard, for
    // the others the address of the sender's photo.
    return {.adv = conversation,
            .chatTime = ChatTime::now(), // in whole seconds a quick answer would stand above its question
            .msgType = reply.storedType(),
            .msgContent = reply.storedContent(),
            .msgGuid = messageId,
            .senderid = reply.kind == MessageKind::Text ? reply.fromid : ChatOwner::userId(),
            .receiverid = ChatOwner::userId(),
            .resultTag = true,
            .chatIsAd = reply.kind == MessageKind::Voice ? MessageMarks::unheard : reply.iconPath,
            .isText = MessageKinds::isText(reply.kind)};
}

// One that came before the login is continued, and becomes the reader's; any other push begins a new one.
SMEncAdv conversationOfPush(const ZVMessageEntity &message, const AdvertisementBody &body)
{
    const auto guests = chatStore().first<SMEncAdv>([&](const SMEncAdv &stored) {
        return stored.userId == body.id && stored.chatUserId == ChatOwner::guest &&
               stored.chatSceneType == ChatScenes::advertisement;
    });
    if (guests)
        return continueAdvertisement(*guests, [&](SMEncAdv &stored) {
            // The conversation changes hands in place, so its earlier messages stay with it, and
            // continueAdvertisement() carries its unread count along.
            stored.chatUserId = ChatOwner::ofAdvertisements();
            stored.userFromAppId = message.fromAppid;
            stored.chatRevId = body.fromid;
        });
    return beginAdvertisement({.userId = body.id,
                               .chatUserId = ChatOwner::ofAdvertisements(),
                               .chatSceneType = ChatScenes::advertisement,
                               .userName = Values::text(body.content[u"userName"], namelessAdvertiser()),
                               .userPhoto = Values::text(body.content[u"iconPath"], {})});
}

SMEncAdvChat rowOfPush(const AdvertisementBody &body)
{
    // Content that is no array, or an empty one, gives an undefined value here and not an error;
    // the fields below then take their fallbacks.
    const QJsonValue offer = body.content[u"content"][0];
    const QString sent = Values::text(body.content[u"sendTime"]); // "/Date(1388000000000+0800)/"
    // Six characters stand before the digits and thirteen digits follow, hence the 19. Ten digits
    // from position 6 give "1388000000", the seconds without the milliseconds. A shorter or
    // missing time is replaced by the present one.
    return {.chatTime =
                sent.size() >= 19 ? ChatTime::ofSending(sent.sliced(6, 10)) : ChatTime::nowInSeconds(),
            .msgType = MessageMarks::received,
            .msgContent = withLineBreaks(Values::text(offer[u"text"], {})),
            .msgGuid = Values::text(body.content[u"msgid"], {}),
            .senderid = Values::text(body.content[u"fromid"], {}),
            .receiverid = ChatOwner::userId(),
            .resultTag = true,
            .chatImageAddress = textOr(offer[u"img"], {}),
            .chatUrl = Values::text(offer[u"url"], {}),
            .chatIsAd = Values::text(body.content[u"iconPath"], {}),
            .isText = true};
}

QString previewOfPush(const SMEncAdvChat &row)
{
    // A picture goes before text, and text before the address. A text that is empty but not null
    // still counts as text.
    if (!row.chatImageAddress.isEmpty()) return ChatPreview::picture();
    return ChatPreview::ofAdvertisement(row.msgContent.isNull() ? row.chatUrl : row.msgContent);
}

} // namespace

void ChatSavers::advertisementReply(const ZVMessageEntity &message)
{
    const ChatDocument reply = ChatDocument::of(message);
    // An id of two characters or fewer is taken for none, and nothing is stored.
    if (reply.fromid.size() <= 2) return Reception::drop(message, "it names no sender");
    const bool isToAgent = reply.source != 0;
    SMEncAdv key{.userId = reply.advertisementId,
                 .chatUserId = ChatOwner::ofAdvertisements(),
                 .chatSceneType = isToAgent ? ChatScenes::standard : ChatScenes::advertisement};
    // The stored record replaces the key if there is one; if not, the key goes on with its id of 0
    // and becomes the new conversation.
    key = storedAdvertisement(key.userId, key.chatUserId, key.chatSceneType).value_or(key);
    // Has to stand before the counters and previews are touched, or a message delivered twice
    // would be counted twice.
    if (isKnownAdvertisement(key.userId, message.msgid)) return Reception::save();

    const bool isText = reply.kind == MessageKind::Text;
    // Stays null for a type that is not known, and a null preview leaves the earlier ones in the
    // assistant and the conversation as they are.
    const QString preview = isText            ? ChatPreview::ofAdvertisement(reply.storedContent())
                            : reply.isPlain() ? reply.preview()
                                              : QString();
    noteInAssistant(isToAgent ? Assistants::redPacketService() : Assistants::redPacket(), key.userId,
                    preview);
    const SMEncAdv conversation = conversationOfReply(message, reply, key);
    stampAdvertisement(conversation.id, ChatTime::nowInSeconds(), preview);
    // A message of unknown type still counts and still begins or continues its conversation; only
    // its row is left out, and it is reported as dropped after the saving.
    if (reply.isPlain()) chatStore().append(rowOfReply(conversation.id, reply, message.msgid));
    Reception::save();
    if (!reply.isPlain()) return Reception::drop(message, "its type is unknown");
    announceAdvertisement(ChatMarkers::chatAdUserId.is(conversation.marker()));
}

std::optional<SMEncAdvChat> ChatSavers::advertisement(const ZVMessageEntity &message)
{
    const AdvertisementBody body = AdvertisementBody::of(message);
    // Another code is not an error: the message is left alone, without saving or dropping it.
    if (body.code != u"AdJQYX") return std::nullopt;
    if (!body.content.isObject()) {
        Reception::drop(message, "its content cannot be read");
        return std::nullopt;
    }
    SMEncAdvChat row = rowOfPush(body);
    if (isKnownAdvertisement(body.id, row.msgGuid)) {
        Reception::save();
        return std::nullopt;
    }
    // A null text means that no advertisement's conversation is open. Only then is the row marked
    // unread and are the lists told.
    const bool isAnyOpen = !ChatMarkers::chatAdUserId.text().isNull();
    noteInAssistant(Assistants::redPacket(), body.id, previewOfPush(row));
    // The conversation has to exist before the row, which refers to it by id.
    row.adv = conversationOfPush(message, body).id;
    if (!isAnyOpen) row.isRead = MessageMarks::unread;
    // The conversation takes the row's time, that of sending where it is known, and not the time
    // of arrival.
    stampAdvertisement(row.adv, row.chatTime, previewOfPush(row));
    // The stored row replaces the local one, so that the caller gets the id by which
    // advertisementPicture() finds it again.
    row = chatStore().append(row);
    Reception::save();
    announceAdvertisement(isAnyOpen);
    return row;
}

void ChatSavers::advertisementPicture(const SMEncAdvChat &row, QObject *context)
{
    // Nothing to do without an address, or when the picture is already there.
    if (row.chatImageAddress.isEmpty() || !row.chatImage.isEmpty()) return;
    // The answer may come long after the call, so only the id is kept and the row is looked up
    // again.
    ImageStore::instance().fetch(row.chatImageAddress, context, [id = row.id](const QByteArray &bytes) {
        // After a failed load the row keeps its address and stays without a picture, so a later
        // call can try again.
        if (bytes.isEmpty()) return;
        const auto filled = chatStore().change<SMEncAdvChat>(
            id, [&](SMEncAdvChat &stored) { stored.chatImage = BASE64::base64Encode(bytes); });
        chatStore().saveContext();
        // If the row was deleted in the meantime, `filled` is empty, the search for 0 finds no
        // conversation, and nobody is told.
        const auto conversation = chatStore().find<SMEncAdv>(filled ? filled->adv : 0);
        if (conversation && ChatMarkers::chatAdUserId.is(conversation->marker())) announceAdvertisement(true);
    });
}

void ChatSavers::redPacket(const ZVMessageEntity &message)
{
    const AdvertisementBody body = AdvertisementBody::of(message);
    if (body.code != u"AdDividend") return;
    const QString packetId = Values::text(body.content[u"msgId"]);
    if (packetId.isEmpty()) return Reception::drop(message, "it names no red packet");
    // The packet's id serves as the conversation's userId, so the conversation itself shows that
    // the notice came before. A repeat brings neither a count nor a notification.
    if (storedAdvertisement(packetId, ChatOwner::userId(), ChatScenes::redPacket)) return Reception::save();

    const SMEncAdv notice =
        beginAdvertisement({.userId = packetId,
                            .chatUserId = ChatOwner::userId(),
                            .chatSceneType = ChatScenes::redPacket,
                            .userName = textOr(body.content[u"userName"], namelessAdvertiser()),
                            .userPhoto = Values::text(body.content[u"iconPath"], {}),
                            .chatTime = ChatTime::nowInSeconds(),
                            .chatLastContent = TextCut::abridged(
                                withLineBreaks(textOr(body.content[u"message"], u"您收到一个红包消息"_s)))});
    // With the list in front, the assistant is left alone altogether, its time and preview
    // included, and only that list is told. Otherwise the assistant is updated and the recent list
    // hears of it.
    const bool isListInFront = ChatMarkers::nrtIsStoreMsg.is(ChatMarkers::advertisementList);
    if (!isListInFront) noteInAssistant(Assistants::redPacket(), {}, notice.chatLastContent);
    Reception::save();
    Reception::announce(isListInFront ? Notifications::newAdForAdList : Notifications::newAdForRecentList);
    // Comes after the saving, so the notice is in the store before the phone shows a notification
    // that carries its id.
    LocalNotifications::instance().schedule(notice.userName, {{u"messageid"_s, packetId}});
}
