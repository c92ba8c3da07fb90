/*
 * Reads and writes each marker straight through the standard user defaults, so markers with the
 * same key share one value.
 */
#include "ChatMarkers.h"

#include <kit/storage/UserDefaults.h>

QString ChatMarker::text() const { return UserDefaults::standard().text(m_key); }

void ChatMarker::set(const QString &value) const
{
    UserDefaults &defaults = UserDefaults::standard();
    // An absent key is made memory-only before it gets its first value.
    if (!defaults.has(m_key)) defaults.keepInMemory(m_key);
    defaults.set(m_key, value);
}

void ChatMarker::remove() const { UserDefaults::standard().remove(m_key); }

QString ChatMarkers::conversation(qint64 record)
{
    return record ? u"conversation "_s + QString::number(record) : QString();
}

void ChatMarkers::removeAll()
{
    for (const ChatMarker &marker : {nrtIsStoreMsg, chatUserId, chatAdUserId}) marker.remove();
}
