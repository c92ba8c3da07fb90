#pragma once

#include "TimeHeaders.h"

#include <QTimer>
#include <chat/bubbles/records/MessageModel.h>

class ChatPartner;
class ConversationTable;

// Which of a conversation's stored messages its table shows: the newest ten, ten more for each pull, and what
// is added meanwhile. Only those are ever read from the store.
class ConversationHistory : public QObject
{
public:
    ConversationHistory(ChatPartner &partner, ConversationTable &table);

    // Builds the rows anew, and goes to the last one when that is new.
    void load();
    // The same after this turn of the event loop, once for a flood of messages.
    void loadData() { m_loading.start(0); }
    // Loads nothing more.
    void stop() { m_loading.stop(); }
    // Ten stored messages more, which ends the pull.
    void widen();
    int objectNumber() const { return m_objectNumber; }

    // All rows but the welcome row.
    QList<MessageModel> messages() const;
    // Each gives the rows their time headers.
    void append(MessageModel row);
    void putAbove(QList<MessageModel> older);
    // The row takes the result that its message has in the store.
    void showResult(const QString &messageId);
    // Deletes the message, and saves that. The last one hands the summary to the one before it.
    void delegateMessage(const QString &messageId);

private:
    void show(int count);
    void summariseRemainingRows();

    static constexpr int step = 10;

    ChatPartner &m_partner;
    ConversationTable &m_table;
    int m_objectNumber = step;
    TimeHeaders m_headers;
    QTimer m_loading;
};
