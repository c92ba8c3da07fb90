#pragma once

#include <QPointer>
#include <chat/conversation/PersonPartner.h>
#include <kit/screens/ViewController.h>

// A group. Its messages are stored like a person's.
class GroupPartner : public PersonPartner
{
public:
    using PersonPartner::PersonPartner;

    QString groupId() const { return receiverData().userId; }
    // This app's id for a group of its own, else none.
    QString groupAppId() const;
    // Saved at once.
    void setJoined(bool isJoined);
    // Who has to log in first is shown the login over this screen, in apps of type 4.
    void setScreen(ViewController *screen) { m_screen = screen; }

    ConversationLook look() const override { return {.kind = ConversationLook::Group}; }

    // Quits the group when the reader wants none of its messages from now on.
    void leave() override;

    QList<MessageModel> rowsToShow(int count) override;
    std::optional<MessageModel> groupChatWel() const override;

    bool admitsMessages() override;
    OutgoingDocument document(const OwnMessage &message) const override;
    bool transmit(const OutgoingDocument &document) override;
    bool isAcknowledged() const override { return false; }

private:
    QPointer<ViewController> m_screen;
};
