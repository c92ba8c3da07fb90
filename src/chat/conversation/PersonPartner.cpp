/*
 * Runs a conversation with one stored user record: it reads rows from the store, saves own
 * messages there and writes documents to the push channel. The settings hold the record's id, and
 * receiverData() fetches the record anew at each use, so a change made elsewhere counts from the
 * next call. Two flags live in the object instead: whether the conversation began in a desk scene,
 * and whether the trade card has yet to leave. Texts and the trade card both go out through
 * writeToPerson(), which looks up the receiver and the app.
 */
#include "PersonPartner.h"

#include "StoredRows.h"

#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/Assistants.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <kit/storage/UserDefaults.h>

namespace {

// A record without any scene counts as a desk conversation too.
bool isInDeskScene(const SMEncUser &record)
{
    return record.sceneType.isNull() || chatModel().isCustomMsg(record.sceneType);
}

std::optional<int> sourceFor(ConversationSettings::Style style)
{
    // A plain conversation names no source at all, which differs from the 0 that the remaining
    // styles send.
    if (style == ConversationSettings::Plain) return std::nullopt;
    return style == ConversationSettings::ServiceDesk ? 1 : 0;
}

} // namespace

// The scene is judged once, here, so a later change of the record's sceneType leaves
// m_isCustomConversation as it was. receiverData() may be called this early because the base
// class, which holds the settings, is built first.
PersonPartner::PersonPartner(const ConversationSettings &settings)
    : ChatPartner(settings), m_isCustomConversation(isInDeskScene(receiverData())),
      m_hasSendTradeInfo(settings.tradeInfo.has_value())
{
}

SMEncUser PersonPartner::receiverData() const
{
    return chatStore().find<SMEncUser>(settings().receiverData).value_or(SMEncUser());
}

QString PersonPartner::key() const
{
    SMEncUser record = receiverData();
    // Service records share one key, whichever user they name, because the type takes the place of
    // the user id. This changes the local copy and not the store.
    if (record.userType == ChatKinds::service) record.userId = record.userType;
    return record.unreadKey();
}

ConversationLook PersonPartner::look() const
{
    const SMEncUser record = receiverData();
    return {.kind =
                record.userType == ChatKinds::system ? ConversationLook::System : ConversationLook::Person,
            .peerPhoto = record.userPhoto,
            .photosFromRows = settings().chatStyle == ConversationSettings::ServiceDesk,
            .isAgent = chatModel().isCustom() && m_isCustomConversation,
            .tradeChat = settings().tradeChat};
}

void PersonPartner::enter()
{
    const SMEncUser peer = receiverData();
    ChatMarkers::nrtIsStoreMsg.set(ChatMarkers::conversation(conversation()));
    ChatMarkers::chatUserId.set(peer.userId);
    UnreadCounters::conversations().remove(peer.unreadKey());
}

// Not what another screen has written there meanwhile.
void PersonPartner::leave()
{
    const QString peer = receiverData().userId;
    if (ChatMarkers::nrtIsStoreMsg.is(ChatMarkers::conversation(conversation())))
        ChatMarkers::nrtIsStoreMsg.remove();
    if (ChatMarkers::chatUserId.is(peer)) ChatMarkers::chatUserId.set(u""_s);
}

QList<MessageModel> PersonPartner::rowsToShow(int count)
{
    QList<MessageModel> rows;
    const ConversationLook kind = look();
    // Messages that yield no row are skipped, so the list can be shorter than count.
    for (const SMEncChat &message : chatStore().newestMessages<SMEncChat>(conversation(), count))
        if (const std::optional<MessageModel> row = StoredRows::of(message, kind)) rows << *row;
    return rows;
}

std::optional<MessageModel> PersonPartner::row(const QString &messageId) const
{
    const std::optional<SMEncChat> message = chatStore().message<SMEncChat>(conversation(), messageId);
    return message ? StoredRows::of(*message, look()) : std::nullopt;
}

qint64 PersonPartner::saveMessageTime(const OwnMessage &message)
{
    const SMEncUser record = receiverData();
    // With the record gone there is no user to file the message under, so nothing is stored and 0
    // is returned.
    if (!record.id) return 0;
    const SMEncChat stored{.user = record.id,
                           .chatTime = message.time,
                           .msgType = message.msgType(),
                           .msgContent = message.text,
                           .msgGuid = message.id,
                           .senderid = reader(),
                           .receiverid = record.userId,
                           .chatSendEr = MessageMarks::own,
                           .content = StoredRows::mentionsContent(message.mentions),
                           .isText = MessageKinds::isText(message.kind)};
    return chatStore().append(stored).id;
}

void PersonPartner::addContactsData(const QString &preview)
{
    const QString &scene = settings().sceneType;
    // The scene given in the settings wins; the record's own one stands in when that is empty.
    Conversations::stamp(conversation(), scene.isEmpty() ? receiverData().sceneType : scene);
    Conversations::setPreview(conversation(), preview);
    // An agent's message to a customer is also noted in the service assistant's conversation,
    // which gets the same preview. The standard scene is excluded first, whatever isCustomMsg()
    // says of it.
    const bool servesCustomer =
        scene != ChatScenes::standard && chatModel().isCustom() && chatModel().isCustomMsg(scene);
    if (!servesCustomer) return;
    const qint64 cusUsuer = Assistants::service().id;
    Conversations::stamp(cusUsuer);
    Conversations::setPreview(cusUsuer, preview);
}

void PersonPartner::setSummary(const QString &preview, const QString &time)
{
    chatStore().change<SMEncUser>(conversation(), [&](SMEncUser &record) {
        record.lastChatContent = preview;
        // A null time, which is the default argument, changes the preview and leaves the
        // conversation's time, while an empty string that is not null would overwrite it.
        if (!time.isNull()) record.chatTime = time;
    });
}

void PersonPartner::sendTradeMessage()
{
    // The flag starts out true only when tradeInfo has a value, so this check also guards the
    // dereference below.
    if (!m_hasSendTradeInfo) return;
    const auto given = [this](const QString &key) { return settings().tradeInfo->value(key).toString(); };
    // Title "Lamp", description "Blue" and partner "Ann" travel as "Lamp:::Blue:::Ann".
    const QStringList parts{given(u"title"_s), given(u"des"_s), name()};
    OutgoingDocument card = signedDocument(OutgoingDocument::TradeCard,
                                           ZVCommunicationApi::getUniqueStrByUUID(), parts.join(u":::"));
    card.url = given(u"url"_s);
    card.imageUrl = given(u"image"_s);
    card.sceneType = settings().sceneType;
    card.date = ChatTime::nowInSeconds();
    // A card that could not be written keeps the flag set, so the next call tries again, under a
    // new id; after a success further calls do nothing.
    m_hasSendTradeInfo = !writeToPerson(card);
}

bool PersonPartner::signsAsAgent(const OwnMessage &message) const
{
    if (!chatModel().isCustom()) return false;
    // A resent message goes by the scene that the record has now, a new one by the scene found
    // when this object was made.
    return message.isResent ? receiverData().sceneType != ChatScenes::standard : m_isCustomConversation;
}

OutgoingDocument PersonPartner::document(const OwnMessage &message) const
{
    OutgoingDocument said = signedDocument(
        message.isResent ? OutgoingDocument::ResentText : OutgoingDocument::Text, message.id, message.text);
    said.sceneType = receiverData().sceneType;
    said.source = sourceFor(settings().chatStyle);
    if (signsAsAgent(message)) {
        const QString name = UserDefaults::standard().text(DefaultsKeys::agentName);
        said.userName = name.isEmpty() ? ChatOwner::namelessUser() : name;
        said.iconPath = UserDefaults::standard().text(DefaultsKeys::agentPhoto);
    }
    return said;
}

// It is tried also without a network: should it arrive, its acknowledgement takes the failure mark away.
bool PersonPartner::transmit(const OutgoingDocument &document)
{
    // The system acknowledges nothing, so nothing is written to it and the message counts as gone.
    // For others the write comes before the network check, and without a network the result is
    // false even if the write succeeded.
    const bool hasLeft = !isAcknowledged() || writeToPerson(document);
    return hasLeft && ZVCommunicationApi::isNetworkEnabled();
}

bool PersonPartner::writeToPerson(const OutgoingDocument &document) const
{
    const SMEncUser record = receiverData();
    return write(&PushChannel::SendMessageToUserid, document, record.userId,
                 ChatOwner::appOf(record.userAppId));
}
