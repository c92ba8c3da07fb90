#pragma once

#include "ZVFBMessageFrame.h"

#include <kit/screens/RecordList.h>

// The feedbacks that the screen holds, the oldest first, and a row for each of their bubbles. Answers of the
// service can overtake each other: who asks takes a `Moment` then, and hands it in with the entries.
class FeedbackConversation
{
public:
    struct Moment
    {
        int number = 0;
        qsizetype sentBefore = 0;
    };

    explicit FeedbackConversation(QObject *owner) : m_rows(owner) {}

    const QList<FeedbackEntry> &entries() const { return m_entries; }
    RecordList<ZVFBMessageFrame> *rows() { return &m_rows; }

    Moment now() { return {++m_moments, m_sent.size()}; }
    // The newest feedbacks take the place of all others, unless a later list stands already. What was sent
    // since they were asked for stays.
    void replace(QList<FeedbackEntry> newest, const Moment &asked);
    // Dropped when the list was replaced meanwhile.
    void prepend(const QList<FeedbackEntry> &older, const Moment &asked);
    void append(const FeedbackEntry &sent);

private:
    QList<FeedbackEntry> m_entries, m_sent;
    RecordList<ZVFBMessageFrame> m_rows;
    int m_moments = 0;
    int m_listAsked = 0, m_listCame = 0; // the moments of the list that stands
};
