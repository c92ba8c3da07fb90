#pragma once

#include "ChatPartner.h"

#include <chat/store/ChatNames.h>

// A person, a service desk, one of its customers, or the system, to which nothing is ever sent.
class PersonPartner : public ChatPartner
{
public:
    explicit PersonPartner(const ConversationSettings &settings);

    // As it is stored now; an empty one when it is gone.
    SMEncUser receiverData() const;

    qint64 conversation() const override { return settings().receiverData; }
    QString key() const override;
    QString name() const override { return receiverData().userName; }
    ConversationLook look() const override;

    void enter() override;
    void leave() override;

    QList<MessageModel> rowsToShow(int count) override;
    std::optional<MessageModel> row(const QString &messageId) const override;
    qint64 saveMessageTime(const OwnMessage &message) override;

    void addContactsData(const QString &preview) override;
    void setSummary(const QString &preview, const QString &time = {}) override;

    void sendTradeMessage() override;
    OutgoingDocument document(const OwnMessage &message) const override;
    bool transmit(const OutgoingDocument &document) override;
    bool isAcknowledged() const override { return receiverData().userType != ChatKinds::system; }

private:
    bool signsAsAgent(const OwnMessage &message) const;
    bool writeToPerson(const OutgoingDocument &document) const;

    bool m_isCustomConversation; // in a scene of this app's service desk
    bool m_hasSendTradeInfo;     // the card has yet to leave
};
