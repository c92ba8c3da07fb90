#pragma once

#include "ConversationListScreen.h"

// "客服助手": the customers who wrote to the reader as an agent of this app. A row that is held can be
// deleted.
class TadeLastContectViewController : public ConversationListScreen
{
public:
    // `cusTomUser` is the assistant's record in the recent list.
    explicit TadeLastContectViewController(qint64 cusTomUser = 0);

    // Builds the rows from what is stored.
    void getUserInFonData();

    void choose(const ChatListRow &row) override;
    void handleTableviewCellLongPressed(const ChatListRow &row) override;
    void deleteContactsWith(qint64 recordId) override;

protected:
    void rebuild() override { getUserInFonData(); }

private:
    qint64 m_cusTomUser;
};
