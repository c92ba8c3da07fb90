/*
 * Each call looks the message up afresh by conversation and id and hands it to a generic lambda,
 * so one body serves whichever message type the store finds. Nothing of the message is cached
 * here, and a change is saved before the call returns.
 */
#include "StoredVoice.h"

#include <chat/conversation/ChatPartner.h>
#include <chat/store/ChatNames.h>
#include <chat/store/SMCoreDataUtile.h>
#include <kit/text/Base64.h>

namespace {

template <typename Message>
void saveAttribute(const Message &message, QString Message::*attribute, const QString &value)
{
    // An unchanged value costs neither a change nor a save, so marking a voice as heard twice
    // writes once.
    if (message.*attribute == value) return;
    chatStore().change<Message>(message.id, [&](Message &stored) { stored.*attribute = value; });
    chatStore().saveContext();
}

} // namespace

StoredVoice::StoredVoice(const ChatPartner &partner, const QString &messageId)
    : m_conversation(partner.conversation()), m_messageId(messageId)
{
}

QString StoredVoice::text() const
{
    QString text;
    chatStore().withMessage(m_conversation, m_messageId,
                            [&](const auto &message) { text = message.msgContent; });
    return text;
}

// The mark is cut off by its length alone, so the text has to begin with it.
QByteArray StoredVoice::sound() const { return BASE64::base64Decode(text().mid(MessageMarks::voice.size())); }

void StoredVoice::setText(const QString &text) const
{
    chatStore().withMessage(m_conversation, m_messageId, [&]<typename Message>(const Message &message) {
        saveAttribute(message, &Message::msgContent, text);
    });
}

void StoredVoice::markHeard() const
{
    chatStore().withMessage(m_conversation, m_messageId, []<typename Message>(const Message &message) {
        saveAttribute(message, &Message::chatIsAd, MessageMarks::heard);
    });
}
