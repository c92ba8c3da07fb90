/*
 * Handles the reader's talk about an advertisement: what is stored and shown of it, and to whom an
 * answer goes. The record is read from the store at each use, so changes to it count at once and a
 * deleted one shows as a record without an id. Messages go to the writer noted in that record or
 * to an agent whom the service has assigned. getAdCustomInfos() asks for that agent, and its reply
 * fills m_adCustom, on which receiver(), admitsMessages() and transmit() depend.
 */
#include "AdvertisementPartner.h"

#include "StoredRows.h"

#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/services/ChatServices.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/Assistants.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>

namespace {

void rewardFirstReading(QList<SMEncAdvChat> messages)
{
    // Works on a copy of the list, so the caller still has the messages that were read before.
    messages.removeIf([](const SMEncAdvChat &message) { return message.isRead == MessageMarks::read; });
    if (messages.isEmpty()) return;
    for (const SMEncAdvChat &message : std::as_const(messages))
        chatStore().change<SMEncAdvChat>(message.id,
                                         [](SMEncAdvChat &stored) { stored.isRead = MessageMarks::read; });
    // The read marks are saved before the coins are asked for, so loading the same rows again
    // finds nothing unread and doesn't ask twice.
    chatStore().saveContext();
    for (const SMEncAdvChat &message : std::as_const(messages))
        chatModel().getConiCountWithAdMessageId(message.msgGuid);
}

} // namespace

SMEncAdv AdvertisementPartner::receiverAdData() const
{
    return chatStore().find<SMEncAdv>(conversation()).value_or(SMEncAdv());
}

void AdvertisementPartner::getAdCustomInfos()
{
    const SMEncAdv record = receiverAdData();
    if (!record.id) return;
    // The marker is the key under which the last agent is remembered. It is copied into the
    // handler, because the record is gone when the reply comes.
    const QString memory = record.marker();
    const auto take = [this, memory](const ChatReply &reply) {
        // A reply without content changes neither the agent in use nor the remembered one.
        if (reply.content().isUndefined() || reply.content().isNull()) return;
        m_adCustom = {.userId = Values::text(reply.content()[u"UserId"], {})};
        // A null id forgets the remembered agent, so the next request names none.
        if (m_adCustom.userId.isNull())
            UserDefaults::standard().remove(memory);
        else
            UserDefaults::standard().set(memory, m_adCustom.userId);
    };
    ChatServices::assignAdvertisementAgent(record.userId, UserDefaults::standard().text(memory), this, take);
}

ConversationLook AdvertisementPartner::look() const
{
    return {.kind = ConversationLook::Advertisement, .peerPhoto = receiverAdData().userPhoto};
}

void AdvertisementPartner::enter()
{
    const SMEncAdv record = receiverAdData();
    ChatMarkers::nrtIsStoreMsg.set(record.userId);
    ChatMarkers::chatAdUserId.set(record.marker());
}

void AdvertisementPartner::leave()
{
    const SMEncAdv record = receiverAdData();
    // Another conversation may have set these markers since, so each is removed only while it
    // still holds this one's value.
    if (ChatMarkers::nrtIsStoreMsg.is(record.userId)) ChatMarkers::nrtIsStoreMsg.remove();
    if (ChatMarkers::chatAdUserId.is(record.marker())) ChatMarkers::chatAdUserId.remove();
}

void AdvertisementPartner::appeared()
{
    // With isAdCustom the other side is a customer, so no agent is asked for when the screen
    // appears.
    if (!settings().isAdCustom) getAdCustomInfos();
}

QList<MessageModel> AdvertisementPartner::rowsToShow(int count)
{
    const QList<SMEncAdvChat> messages = chatStore().newestMessages<SMEncAdvChat>(conversation(), count);
    rewardFirstReading(messages);
    QList<MessageModel> rows;
    for (const SMEncAdvChat &message : messages) {
        chatModel().loadAdPicture(message);
        // A message that yields no row is left out, so there can be fewer rows than count.
        if (const std::optional<MessageModel> row = StoredRows::of(message)) rows << *row;
    }
    return rows;
}

std::optional<MessageModel> AdvertisementPartner::row(const QString &messageId) const
{
    const std::optional<SMEncAdvChat> message = chatStore().message<SMEncAdvChat>(conversation(), messageId);
    return message ? StoredRows::of(*message) : std::nullopt;
}

qint64 AdvertisementPartner::saveMessageTime(const OwnMessage &message)
{
    if (!receiverAdData().id) return 0;
    const bool isPicture = message.kind == MessageKind::Picture;
    // A picture's text goes into chatImage and leaves the content empty. The reader's own message
    // is stored as read, which keeps it out of rewardFirstReading().
    const SMEncAdvChat stored{.adv = conversation(),
                              .chatTime = message.time,
                              .msgType = message.msgType(),
                              .msgContent = isPicture ? QString() : message.text,
                              .msgGuid = message.id,
                              .senderid = reader(),
                              .chatImage = isPicture ? message.text : QString(),
                              .isRead = MessageMarks::read,
                              .isText = MessageKinds::isText(message.kind)};
    return chatStore().append(stored).id;
}

void AdvertisementPartner::addContactsData(const QString &preview)
{
    // The lists show two entries for this talk: the assistant that gathers such talks gets the
    // preview and a new time, and then so does the advertisement's own record.
    const qint64 assistant =
        (settings().isAdCustom ? Assistants::redPacketService() : Assistants::redPacket()).id;
    Conversations::stamp(assistant);
    Conversations::setPreview(assistant, preview);
    setSummary(preview, ChatTime::now());
}

void AdvertisementPartner::setSummary(const QString &preview, const QString &time)
{
    chatStore().change<SMEncAdv>(conversation(), [&](SMEncAdv &record) {
        record.chatLastContent = preview;
        // A null time keeps the stored one, so a new preview alone doesn't change the time of the
        // talk.
        if (!time.isNull()) record.chatTime = time;
    });
}

QString AdvertisementPartner::receiver() const
{
    const QString writer = receiverAdData().chatRevId;
    // With agent "A" and writer "W", isAdCustom answers "W" and otherwise "A" is used. Without an
    // agent it is the writer in both cases, who may be empty too.
    const bool answersWriter = m_adCustom.userId.isEmpty() || (settings().isAdCustom && !writer.isEmpty());
    return answersWriter ? writer : m_adCustom.userId;
}

bool AdvertisementPartner::admitsMessages()
{
    if (!receiver().isEmpty()) return true;
    // The agent is asked for again, but this attempt is refused in any case; a reply that brings
    // one lets a later attempt through.
    getAdCustomInfos();
    return refuse(u"在线红包客服数据异常，请检查网络"_s);
}

OutgoingDocument AdvertisementPartner::document(const OwnMessage &message) const
{
    OutgoingDocument said = signedDocument(OutgoingDocument::AdvertisementText, message.id, message.text);
    said.advertisementId = receiverAdData().userId;
    said.source = settings().isAdCustom ? 0 : 1;
    return said;
}

bool AdvertisementPartner::transmit(const OutgoingDocument &document)
{
    QString appId = receiverAdData().userFromAppId;
    // The reader's own app id stands in for a missing one only towards an agent; for a customer it
    // stays null.
    if (appId.isNull() && !settings().isAdCustom) appId = ChatOwner::appId();
    return ZVCommunicationApi::isNetworkEnabled() &&
           write(&PushChannel::SendAdMessageToUserid, document, receiver(), appId);
}
