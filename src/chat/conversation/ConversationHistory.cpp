#include "ConversationHistory.h"

#include "ChatPartner.h"
#include "StoredRows.h"

#include <QSet>
#include <algorithm>
#include <chat/bubbles/table/ConversationTable.h>
#include <chat/store/ChatTexts.h>
#include <chat/store/SMCoreDataUtile.h>

namespace {

bool isWelcomeRow(const MessageModel &row) { return row.tag == MessageModel::welcomeTag; }

// Those that stand above the window. None when it does not reach up to them, for that would hide a gap.
QList<MessageModel> rowsAbove(const QList<MessageModel> &window, const QList<MessageModel> &shown)
{
    QSet<QString> ids;
    for (const MessageModel &row : window) ids << row.messageGid;
    const auto first =
        std::ranges::find_if(shown, [&](const MessageModel &row) { return ids.contains(row.messageGid); });
    return first == shown.end() ? QList<MessageModel>() : QList<MessageModel>(shown.begin(), first);
}

void giveHeaders(QList<MessageModel> &rows, TimeHeaders &headers)
{
    for (MessageModel &row : rows) row.messageTime = headers.timeCount(row.messageDelegateTime);
}

} // namespace

ConversationHistory::ConversationHistory(ChatPartner &partner, ConversationTable &table)
    : m_partner(partner), m_table(table)
{
    m_loading.setSingleShot(true);
    connect(&m_loading, &QTimer::timeout, this, &ConversationHistory::load);
}

void ConversationHistory::load()
{
    const auto lastId = [this] { return m_table.dataArry().value(m_table.numberOfRows() - 1).messageGid; };
    const QString before = lastId();
    show(m_objectNumber);
    if (lastId() != before && !m_table.isReloading()) m_table.scrollToLastRow();
}

void ConversationHistory::widen()
{
    m_objectNumber += step;
    show(std::max(m_objectNumber, int(messages().size()) + step));
    m_table.doneLoadingTableViewData();
}

// Rows above the window go only when a new message takes the reader to the end. A group, which is who has a
// welcome row, keeps the pages that it has fetched even then.
void ConversationHistory::show(int count)
{
    m_loading.stop();
    const std::optional<MessageModel> welcome = m_partner.groupChatWel();
    QList<MessageModel> rows = m_partner.rowsToShow(count);
    const bool hasNews = rows.isEmpty() || !m_table.row(rows.last().messageGid);
    if (welcome || !hasNews) rows = rowsAbove(rows, messages()) + rows;
    m_headers = {};
    giveHeaders(rows, m_headers);
    if (welcome) {
        rows.prepend(*welcome);
        m_partner.setSummary(StoredRows::summaryOf(rows.last()));
    }
    m_table.setLook(m_partner.look());
    m_table.setRows(rows);
}

QList<MessageModel> ConversationHistory::messages() const
{
    const QList<MessageModel> &rows = m_table.dataArry();
    return !rows.isEmpty() && isWelcomeRow(rows.first()) ? rows.mid(1) : rows;
}

void ConversationHistory::append(MessageModel row)
{
    row.messageTime = m_headers.timeCount(row.messageDelegateTime);
    m_table.append(row);
}

void ConversationHistory::putAbove(QList<MessageModel> older)
{
    TimeHeaders headers;
    giveHeaders(older, headers);
    if (const std::optional<MessageModel> welcome = m_partner.groupChatWel()) older.prepend(*welcome);
    m_table.setRows(older + messages());
}

void ConversationHistory::showResult(const QString &messageId)
{
    if (!m_table.row(messageId)) return;
    if (const std::optional<MessageModel> stored = m_partner.row(messageId))
        m_table.change(messageId, [&](MessageModel &row) {
            row.isSendScuess = stored->isSendScuess;
            row.isUnderWay = stored->isUnderWay;
        });
}

void ConversationHistory::delegateMessage(const QString &messageId)
{
    const std::optional<MessageModel> row = m_table.row(messageId);
    if (row && isWelcomeRow(*row)) return;
    const bool isLast = row && m_table.dataArry().last().messageGid == messageId;
    m_partner.removeMessage(messageId);
    m_table.remove(messageId);
    if (isLast) summariseRemainingRows();
    chatStore().saveContext();
}

// A welcome row has no time, and an undated one of a group's history has 0. One from a clock that ran ahead
// would keep the conversation above all others.
void ConversationHistory::summariseRemainingRows()
{
    const QList<MessageModel> &rows = m_table.dataArry();
    if (rows.isEmpty()) return m_partner.setSummary({});
    const QString &time = rows.last().messageDelegateTime;
    const bool isPast = time.toDouble() > 0 && time <= ChatTime::now();
    m_partner.setSummary(ChatPreview::of(StoredRows::summaryOf(rows.last())), isPast ? time : QString());
}
