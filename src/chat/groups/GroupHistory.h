#pragma once

#include <QJsonArray>
#include <QObject>
#include <chat/bubbles/records/MessageModel.h>

class ConversationHistory;
class ConversationTable;
class GroupPartner;

// What was said in a group before the rows that are shown, fetched page by page and stored.
class GroupHistory : public QObject
{
public:
    GroupHistory(GroupPartner &group, ConversationHistory &history, ConversationTable &table);

    // The next page, which ends the pull.
    void downLoadGroupChatData();

private:
    // The oldest message that the service and this screen both know; empty when there is none.
    QString firstSendMessageID() const;
    QString topRowId() const;
    void takePage(const QJsonArray &items);
    std::optional<MessageModel> saveGroupMsgTime(const QJsonValue &item);

    GroupPartner &m_group;
    ConversationHistory &m_history;
    ConversationTable &m_table;
    // The last item of a page may have got no row. It is the cursor while the top row stays the same.
    QString m_endOfPage, m_topOfPage;
};
