#pragma once

#include <chat/lists/base/ChatListScreen.h>
#include <chat/store/ChatRecords.h>

// "群组": the app's own group, then those among the reader's contacts.
class ZVGroupChatListViewController : public ChatListScreen
{
public:
    ZVGroupChatListViewController();

    void ZVCommunicationReload();
    // The reader's saved record of the group. One that is made here does not say whose app it belongs to.
    static SMEncUser getSMuserWith(const QString &groupId, const QString &name);

    void choose(const ChatListRow &row) override;

protected:
    void viewWillAppear() override;
};
