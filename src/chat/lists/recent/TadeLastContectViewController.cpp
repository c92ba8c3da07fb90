/*
 * Lists the service conversations in which the reader is the one who answers, and opens or deletes
 * them. A rebuild takes the reader's listed records that isServed() accepts, makes rows with their
 * unread counts and passes the newest text to the service assistant's record. Deleting clears the
 * conversation and then lets finishDeletion() rebuild, save and, if no row is left, close the
 * screen.
 */
#include "TadeLastContectViewController.h"

#include "RecentConversations.h"

#include <algorithm>
#include <chat/services/ConversationSettings.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatNames.h>
#include <chat/store/Conversations.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <kit/dialogs/Alert.h>

namespace {

// The newest first.
QList<SMEncUser> serviceConversations()
{
    QList<SMEncUser> found = chatStore().all<SMEncUser>([owner = ChatOwner::userId()](const SMEncUser &user) {
        return user.isListed() && user.chatUserId == owner && RecentConversations::isServed(user);
    });
    // summarise() relies on this order: it takes the first row as the newest.
    std::ranges::reverse(found);
    return found;
}

} // namespace

TadeLastContectViewController::TadeLastContectViewController(qint64 cusTomUser)
    : ConversationListScreen(ChatMarkers::customerList, {Notifications::newMessageForLists}),
      m_cusTomUser(cusTomUser)
{
    setTitle(u"客服助手"_s);
}

void TadeLastContectViewController::getUserInFonData()
{
    constexpr CellFrames first{.height = 55, .photoY = 10, .nameY = 8, .previewWidth = 100},
        other{.nameY = 3, .previewY = 25, .previewWidth = 100};
    const QVariantMap unread = UnreadCounters::conversations().all();
    QList<ChatListRow> shown;
    // The list is still empty only for the first customer, so that row alone gets the taller frame
    // of 55.
    for (const SMEncUser &customer : serviceConversations())
        shown << rowOf(customer, unread, shown.isEmpty() ? first : other);
    summarise(m_cusTomUser, shown);
    showRows(shown, u"还没有最近联系人哦亲"_s);
}

void TadeLastContectViewController::choose(const ChatListRow &row)
{
    // The row carries just the id, and the record may have gone since the row was built.
    const std::optional<SMEncUser> customer = chatStore().find<SMEncUser>(row.recordId);
    if (!customer) return;
    ConversationSettings settings = ConversationSettings::of(*customer);
    settings.tradeChat = true;
    settings.chatStyle = ConversationSettings::FromCustomerList;
    openConversation(*customer, settings);
}

void TadeLastContectViewController::handleTableviewCellLongPressed(const ChatListRow &row)
{
    // Button 0 is the first entry, the deletion. The id is captured by value, because the rows may
    // be rebuilt while the sheet is open.
    Alert::showSheet({}, {u"删除"_s, u"取消"_s}, this, [this, record = row.recordId](int button) {
        if (button == 0) deleteContactsWith(record);
    });
}

// Its unread count stays.
void TadeLastContectViewController::deleteContactsWith(qint64 recordId)
{
    Conversations::clear(recordId);
    finishDeletion(m_cusTomUser);
}
