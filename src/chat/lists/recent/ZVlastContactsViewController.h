#pragma once

#include "ConversationListScreen.h"

namespace Notifications {
// The recent conversations, whenever they are built anew: the unread messages are to be counted again.
inline constexpr NotificationName reloadNumberTitle{"RELOADNUMBERTITLE"};
} // namespace Notifications

// The tab "消息": the reader's conversations, and the assistants that stand for many. A row that is held can
// be pinned or deleted.
class ZVlastContactsViewController : public ConversationListScreen
{
public:
    explicit ZVlastContactsViewController(QObject *parent = nullptr);

    // Builds the rows from what is stored.
    void receiveMsgData();
    // The same at each appearance, when the counters are repaired first.
    void upData();
    void getAllUnReadMessage();

    void choose(const ChatListRow &row) override;
    void handleTableviewCellLongPressed(const ChatListRow &row) override;
    // Pins the conversation on top, or lets it go. Saved at once.
    void StickyPostWithTag(qint64 recordId);
    void deleteContactsWith(qint64 recordId) override;

protected:
    void viewWillAppear() override;
    void viewDidAppear() override { upData(); }
    void rebuild() override { receiveMsgData(); }

private:
    void openPerson(const SMEncUser &person);
};
