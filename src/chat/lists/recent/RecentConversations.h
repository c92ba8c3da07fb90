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

// The pinned ones first, then the newest. An agent's customers stand behind the service assistant, and there
// is at most one red-packet assistant: an official account's own, else that of the guest.
QList<SMEncUser> listed(const QList<SMEncUser> &records, const Reader &reader);

// The record stays, without messages, time, pin and count. An assistant's conversations go with it.
void clear(const SMEncUser &conversation);

// When no listed conversation has anything unread, counts that no row could clear become 0.
void repairCounters(const QList<SMEncUser> &listed);

} // namespace RecentConversations
