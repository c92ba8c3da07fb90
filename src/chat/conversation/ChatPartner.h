#pragma once

#include <QObject>
#include <chat/bubbles/cells/ConversationLook.h>
#include <chat/bubbles/records/MessageModel.h>
#include <chat/sending/OutgoingDocument.h>
#include <chat/sending/OwnMessage.h>
#include <chat/services/ConversationSettings.h>
#include <memory>
#include <session/PushChannel.h>

// Whom a conversation is with: all that differs between a person, a service desk, the system, a group and an
// advertisement. It belongs to the reader who was there when it was made. Nothing here saves unless it says
// so.
class ChatPartner : public QObject
{
public:
    static std::shared_ptr<ChatPartner> of(const ConversationSettings &settings);

    const ConversationSettings &settings() const { return m_settings; }
    const QString &reader() const { return m_reader; }
    bool isAdvertisement() const { return m_settings.chatType == u"adChat"; }
    // The id of its record in the store.
    virtual qint64 conversation() const = 0;
    // Names this reader's conversation for good, also when another agent has taken it over.
    virtual QString key() const = 0;
    // Under which KeptText has what was written to it and not sent.
    QString keptTextKey() const { return u"chat/"_s + key(); }
    virtual QString name() const = 0;
    virtual ConversationLook look() const = 0;

    // The reader has the conversation before her or him, so that its messages count as read, and has left it.
    virtual void enter() = 0;
    virtual void leave() = 0;
    // Each time its screen stands.
    virtual void appeared() {}

    // The rows of the last so many stored messages, oldest first and without time headers.
    virtual QList<MessageModel> rowsToShow(int count) = 0;
    virtual std::optional<MessageModel> row(const QString &messageId) const = 0;
    // Stands above all others.
    virtual std::optional<MessageModel> groupChatWel() const { return {}; }
    // Stores the whole message, as not delivered. Answers its id in the store; 0 when the conversation is
    // gone.
    virtual qint64 saveMessageTime(const OwnMessage &message) = 0;
    void setDelivered(const QString &messageId, bool isDelivered);
    void removeMessage(const QString &messageId);

    // The reader has said this just now: the lists show it.
    virtual void addContactsData(const QString &preview) = 0;
    // What the lists show of the conversation itself. Without a time it keeps its own.
    virtual void setSummary(const QString &preview, const QString &time = {}) = 0;

    // Whether the reader may write now. If not, she or he is told why.
    virtual bool admitsMessages() { return true; }
    // The card of the goods that the talk is about goes ahead of the first text, until it has left.
    virtual void sendTradeMessage() {}
    // Signed and addressed, but without its date.
    virtual OutgoingDocument document(const OwnMessage &message) const = 0;
    // True when there is a network and the packet has left.
    virtual bool transmit(const OutgoingDocument &document) = 0;
    // Whether the push service confirms what it has got.
    virtual bool isAcknowledged() const { return false; }

    // Says in an alert why nothing is sent, and answers false.
    static bool refuse(const QString &reason);

protected:
    explicit ChatPartner(const ConversationSettings &settings);

    // With the reader's own name and photo.
    OutgoingDocument signedDocument(OutgoingDocument::Layout layout, const QString &messageId,
                                    const QString &message) const;
    using Route = int (PushChannel::*)(const PushChannel::Letter &);
    // Whether the push channel has written the packet.
    bool write(Route route, const OutgoingDocument &document, const QString &receiverId,
               const QString &appId) const;

private:
    ConversationSettings m_settings;
    QString m_reader;
};
