#pragma once

#include "ChatPartner.h"

#include <chat/bubbles/records/NobUserModel.h>

// The other side of the talk about an advertisement: its agent, or with `isAdCustom` the reader's customer.
class AdvertisementPartner : public ChatPartner
{
public:
    explicit AdvertisementPartner(const ConversationSettings &settings) : ChatPartner(settings) {}

    // As it is stored now; an empty one when it is gone.
    SMEncAdv receiverAdData() const;
    // Asks who answers for the advertiser, if possible the same as last time.
    void getAdCustomInfos();

    qint64 conversation() const override { return settings().receiverAdData; }
    QString key() const override { return receiverAdData().unreadKey(); }
    QString name() const override { return receiverAdData().userName; }
    ConversationLook look() const override;

    void enter() override;
    void leave() override;
    void appeared() override;

    // Those that are shown for the first time are saved as read, and their coins are asked for.
    QList<MessageModel> rowsToShow(int count) override;
    std::optional<MessageModel> row(const QString &messageId) const override;
    qint64 saveMessageTime(const OwnMessage &message) override;

    void addContactsData(const QString &preview) override;
    void setSummary(const QString &preview, const QString &time = {}) override;

    bool admitsMessages() override;
    OutgoingDocument document(const OwnMessage &message) const override;
    bool transmit(const OutgoingDocument &document) override;

private:
    QString receiver() const;

    NobUserModel m_adCustom; // the agent, once one is assigned
};
