#pragma once

#include <QList>
#include <chat/store/ChatRecords.h>

// Which records the list of recent conversations shows, and what deleting one of them takes with it.
namespace RecentConversations {

struct Reader
{
    static Reader present();

    QString userId;
    bool isOfficial = false;
    bool isAgent = false;
};

// Whether the reader talks there as an agent, or with a colleague. Such conversations stand behind the
// service assistant; at the desks of other apps the reader is a customer.
bool isServed(const SMEncUser &conversation);

// The pinned ones first, then the newest. An agent's service assistant is there while anything stands behind
// it, and there is at most one red-packet assistant: an official account's own, else that of the guest.
QList<SMEncUser> listed(const QList<SMEncUser> &records, const Reader &reader);

// The record stays, without messages, time, pin and count. An assistant's conversations go with it.
void clear(const SMEncUser &conversation);

// An assistant counts what has come since its list was seen, but nothing once all that stands behind it is
// read. So does the service assistant of a reader who is no agent, though it has no row.
void forgetReadAssistants();

// When no listed conversation has anything unread, counts that no row could clear become 0.
void repairCounters(const QList<SMEncUser> &listed);

} // namespace RecentConversations
