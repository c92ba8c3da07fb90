#pragma once

#include <QVariantMap>

// How many messages of each conversation are unread, under the `unreadKey()` of its record. The counts lie in
// the user defaults, which are written once after the turn of the event loop that changed them.
class UnreadCounters
{
public:
    static UnreadCounters conversations() { return UnreadCounters(u"weiduxiaoxi"_s); }
    static UnreadCounters advertisements() { return UnreadCounters(u"weiAdListMessage"_s); }

    // Keys with their counts as texts.
    QVariantMap all() const;
    bool has(const QString &key) const { return all().contains(key); }
    // 0 for one that is absent or no number.
    int count(const QString &key) const { return countOf(all().value(key)); }
    static int countOf(const QVariant &stored);

    void raise(const QString &key) const;
    void set(const QString &key, int count) const;
    void remove(const QString &key) const;
    // The conversation has another key from now on, and what is unread there adds up.
    void move(const QString &from, const QString &to) const;
    void replaceAll(const QVariantMap &counts) const;

private:
    explicit UnreadCounters(const QString &defaultsKey) : m_defaultsKey(defaultsKey) {}

    QString m_defaultsKey;
};
