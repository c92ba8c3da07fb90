/*
 * Fetches older messages of a group and puts them above the rows that are shown. A request names a
 * cursor, the message to go back from, and the items of the answer are read from newest to oldest.
 * They are stored where possible and turned into rows, and the last one becomes the next cursor.
 */
#include "GroupHistory.h"

#include "GroupPartner.h"

#include <QSet>
#include <chat/bubbles/table/ConversationTable.h>
#include <chat/conversation/ConversationHistory.h>
#include <chat/conversation/StoredRows.h>
#include <chat/receiving/ChatDocument.h>
#include <chat/services/ChatServices.h>
#include <chat/store/ChatNames.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/SMCoreDataUtile.h>
#include <kit/text/Values.h>

namespace {

// Of "/Date(1388000000000+0800)/".
QString secondsIn(const QString &dateText)
{
    bool isNumber = false;
    // Skips the six characters of "/Date(" and takes ten digits, so 1388000000000 milliseconds
    // become "1388000000" seconds. Text that is no positive number gives "0".
    const QString digits = dateText.mid(6, 10);
    return digits.toLongLong(&isNumber) > 0 && isNumber ? digits : u"0"_s;
}

} // namespace

GroupHistory::GroupHistory(GroupPartner &group, ConversationHistory &history, ConversationTable &table)
    : m_group(group), m_history(history), m_table(table)
{
}

QString GroupHistory::topRowId() const { return m_history.messages().value(0).messageGid; }

QString GroupHistory::firstSendMessageID() const
{
    // The end of the last page holds while the top row is the one that page left. Otherwise the
    // topmost row that was sent is the cursor, as an unsent one means nothing to the service.
    if (!m_endOfPage.isEmpty() && m_topOfPage == topRowId()) return m_endOfPage;
    for (const MessageModel &row : m_history.messages())
        if (row.isSendScuess) return row.messageGid;
    return {};
}

void GroupHistory::downLoadGroupChatData()
{
    const int count = m_history.objectNumber();
    const auto take = [this, count](const ChatReply &reply) {
        const QJsonArray items = reply.records(u"MsgId", count).value_or(QJsonArray());
        // A failed or empty answer leaves the cursor as it was, so the next pull asks from the
        // same place. The pull ends either way.
        if (!items.isEmpty()) takePage(items);
        m_table.doneLoadingTableViewData();
    };
    ChatServices::groupHistory(m_group.groupId(), firstSendMessageID(), count, this, take);
}

void GroupHistory::takePage(const QJsonArray &items)
{
    QSet<QString> shown;
    for (const MessageModel &row : m_table.dataArry()) shown << row.messageGid;
    QList<MessageModel> older;
    for (const QJsonValue &item : items) {
        const QString id = Values::text(item[u"MsgId"]);
        // Called for rows on screen too, because it also marks the message as delivered.
        const std::optional<MessageModel> row = saveGroupMsgTime(item);
        if (shown.contains(id))
            m_history.showResult(id);
        else if (row)
            older.prepend(*row);
        // Ids seen in this page count as shown, so an item that comes twice gives one row.
        shown << id;
    }
    // The rows go in before `topRowId` is read, which ties the cursor to the new top. If a page
    // gives no rows, the top stays but the cursor still moves on.
    m_history.putAbove(older);
    m_endOfPage = Values::text(items.last()[u"MsgId"]);
    m_topOfPage = topRowId();
    m_group.setSummary(StoredRows::summaryOf(m_table.dataArry().last()), ChatTime::nowInSeconds());
    chatStore().saveContext();
}

// One that is stored already has arrived, whatever the phone thought. A kind that is unknown is only shown.
std::optional<MessageModel> GroupHistory::saveGroupMsgTime(const QJsonValue &item)
{
    const QString id = Values::text(item[u"MsgId"]);
    m_group.setDelivered(id, true);
    if (const std::optional<MessageModel> stored = m_group.row(id)) return stored;
    const ChatDocument document = ChatDocument::from(PushJson::parsed(item[u"Msg"].toString()));
    if (document.isIgnored()) return std::nullopt;
    SMEncChat message = document.groupRow(m_group.receiverData(), secondsIn(item[u"MsgDate"].toString()), id);
    // This sets the whole type, so it must precede the next line, which swaps just the first
    // character for an own message.
    if (!document.isPlain()) message.msgType = MessageMarks::received;
    if (document.fromid == m_group.reader()) message.msgType.replace(0, 1, MessageMarks::own);
    message.chatIsAd = {}; // an old voice is no news
    if (document.isPlain() && !message.msgContent.isEmpty()) chatStore().insert(message);
    return StoredRows::of(message, m_group.look());
}
