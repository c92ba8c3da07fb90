/*
 * Chooses the kind of partner for a conversation and holds what the kinds share: changing a stored
 * message, signing a document and writing it to the push channel. The reader is noted once, at
 * construction, and signs whatever is sent later, even if another account has logged in since.
 */
#include "ChatPartner.h"

#include "AdvertisementPartner.h"
#include "PersonPartner.h"

#include <chat/groups/GroupPartner.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <kit/dialogs/Alert.h>
#include <kit/storage/UserDefaults.h>
#include <session/LoginAndRegister.h>

std::shared_ptr<ChatPartner> ChatPartner::of(const ConversationSettings &settings)
{
    if (settings.chatType == u"adChat") return std::make_shared<AdvertisementPartner>(settings);
    // An unknown chat type gets a person with empty settings, so the caller has a partner in any
    // case.
    if (settings.chatType != u"chatCom") return std::make_shared<PersonPartner>(ConversationSettings{});
    const std::optional<SMEncUser> record = chatStore().find<SMEncUser>(settings.receiverData);
    // A conversation whose record is gone is treated as one with a person.
    if (record && record->isGroup()) return std::make_shared<GroupPartner>(settings);
    return std::make_shared<PersonPartner>(settings);
}

ChatPartner::ChatPartner(const ConversationSettings &settings)
    : m_settings(settings), m_reader(ChatOwner::userId())
{
}

void ChatPartner::setDelivered(const QString &messageId, bool isDelivered)
{
    // The store calls this with the type of message that it found, so one body serves the
    // different message tables. The change isn't saved here.
    chatStore().withMessage(conversation(), messageId, [=]<typename Message>(const Message &stored) {
        chatStore().change<Message>(stored.id, [=](Message &message) { message.resultTag = isDelivered; });
    });
}

void ChatPartner::removeMessage(const QString &messageId)
{
    chatStore().withMessage(conversation(), messageId,
                            [](const auto &stored) { chatStore().remove(stored.id); });
}

bool ChatPartner::refuse(const QString &reason)
{
    // Answers false so that a check can show its reason and fail in one return statement.
    Alert::show(u"温馨提示"_s, reason, {u"确认"_s});
    return false;
}

OutgoingDocument ChatPartner::signedDocument(OutgoingDocument::Layout layout, const QString &messageId,
                                             const QString &message) const
{
    const QString name = UserDefaults::standard().text(DefaultsKeys::chatName);
    const QString photo = UserDefaults::standard().text(DefaultsKeys::chatPhoto);
    return {.layout = layout,
            .msgId = messageId,
            .message = message,
            .fromid = m_reader,
            .userName = name.isEmpty() ? ChatOwner::namelessUser() : name,
            .iconPath = photo,
            .plainIconPath = photo};
}

bool ChatPartner::write(Route route, const OutgoingDocument &document, const QString &receiverId,
                        const QString &appId) const
{
    PushChannel *channel = session()->pushChannel();
    // Only an answer of 1 counts as written; without a channel nothing is tried. The letter is
    // filled by position, so the order of its values matters.
    return channel && (channel->*route)({m_reader, document.text(), receiverId, appId, ChatOwner::appId(),
                                         document.msgId}) == 1;
}
