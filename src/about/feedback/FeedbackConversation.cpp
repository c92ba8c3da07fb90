/*
 * Merges the lists that the service returns with the feedbacks sent from this screen, and keeps
 * the rows in step with the entries. Each request carries the Moment at which it was made;
 * replace() and prepend() compare its number with those of the standing list to drop answers that
 * come too late.
 */
#include "FeedbackConversation.h"

#include <algorithm>
#include <kit/device/Device.h>

namespace {

QList<ZVFBMessageFrame> rowsOf(const QList<FeedbackEntry> &entries)
{
    QList<ZVFBMessageFrame> rows;
    for (const FeedbackEntry &entry : entries)
        for (const ZVFBMessage &bubble : entry.bubbles)
            rows.append(ZVFBMessageFrame::of(bubble, entry.feedbackId, Device::values().screen.width()));
    return rows;
}

bool holds(const QList<FeedbackEntry> &entries, const FeedbackEntry &entry)
{
    // An entry without an id never counts as held, so two of them are not mistaken for one
    // another.
    return !entry.feedbackId.isEmpty() &&
           std::ranges::find(entries, entry.feedbackId, &FeedbackEntry::feedbackId) != entries.end();
}

} // namespace

void FeedbackConversation::replace(QList<FeedbackEntry> newest, const Moment &asked)
{
    // If list 1 is asked for before list 2 but arrives after it, m_listAsked is 2 already and list
    // 1 is dropped.
    if (asked.number < m_listAsked) return;
    m_listAsked = asked.number;
    // Takes a fresh number for the arrival. Older pages asked for before this point have a lower
    // one, and prepend() drops them, as they belonged to the list just replaced.
    m_listCame = now().number;
    // sentBefore is an index into m_sent, so m_sent may only grow at its end. What was sent after
    // the request is added unless the service's list has it already.
    for (const FeedbackEntry &sent : m_sent.mid(asked.sentBefore))
        if (!holds(newest, sent)) newest.append(sent);
    m_entries = newest;
    // In two steps, so that the rows which stay also stay where the reader sees them.
    const QList<ZVFBMessageFrame> rows = rowsOf(m_entries);
    const qsizetype firstThatStays = rows.isEmpty() ? -1 : m_rows.records().indexOf(rows.first());
    // With rows a b c d and a new list c d e, the first step leaves c d and the second gives c d
    // e. An index of 0 or -1 means there is nothing to cut in front.
    if (firstThatStays > 0) m_rows.replace(m_rows.records().mid(firstThatStays));
    m_rows.replace(rows);
}

void FeedbackConversation::prepend(const QList<FeedbackEntry> &older, const Moment &asked)
{
    if (asked.number < m_listCame) return;
    m_entries = older + m_entries;
    m_rows.replace(rowsOf(older) + m_rows.records());
}

void FeedbackConversation::append(const FeedbackEntry &sent)
{
    // Recorded even when the entry is shown already, because a list asked for earlier may still
    // arrive without it, and replace() then adds it from here.
    m_sent.append(sent);
    if (holds(m_entries, sent)) return;
    m_entries.append(sent);
    m_rows.append(rowsOf({sent}));
}
