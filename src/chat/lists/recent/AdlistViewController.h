#pragma once

#include "ConversationListScreen.h"

// "红包": the advertisements and red packets that the reader got. In the standard scene it is "红包助手": the
// advertisements whose agent the reader is. A row is deleted by a swipe.
class AdlistViewController : public ConversationListScreen
{
public:
    // `cusTomUser` is the assistant's record in the recent list. Without a scene only red packets are listed.
    explicit AdlistViewController(const QString &sceneType = {}, qint64 cusTomUser = 0);

    // Builds the rows from what is stored.
    void getNewMessage();
    // A conversation from before the login becomes the reader's, or joins the one that the reader has.
    static void LoginUserMsg(const SMEncAdv &guests);

    bool isSwipeable() const override { return true; }
    void choose(const ChatListRow &row) override;
    void deleteContactsWith(qint64 recordId) override;

protected:
    void viewDidDisappear() override;
    void rebuild() override { getNewMessage(); }

private:
    bool isAgentsList() const;
    void takeOverGuestConversations() const;
    QList<SMEncAdv> listed() const;

    QString m_sceneType;
    qint64 m_cusTomUser;
};
