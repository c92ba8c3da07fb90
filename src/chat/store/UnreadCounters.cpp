/*
 * Keeps the counts as one map under a single user-defaults key: each change reads the whole map,
 * edits its copy and writes all of it back through `replaceAll`.
 */
#include "UnreadCounters.h"

#include <algorithm>
#include <climits>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>

QVariantMap UnreadCounters::all() const { return UserDefaults::standard().value(m_defaultsKey).toMap(); }

int UnreadCounters::countOf(const QVariant &stored)
{
    // One below INT_MAX, so that the `+ 1` in `raise` cannot overflow.
    return int(std::clamp<qint64>(Values::integer(stored), INT_MIN, INT_MAX - 1));
}

void UnreadCounters::raise(const QString &key) const { set(key, count(key) + 1); }

void UnreadCounters::set(const QString &key, int count) const
{
    QVariantMap counts = all();
    counts.insert(key, QString::number(count));
    replaceAll(counts);
}

void UnreadCounters::remove(const QString &key) const
{
    QVariantMap counts = all();
    counts.remove(key);
    replaceAll(counts);
}

void UnreadCounters::move(const QString &from, const QString &to) const
{
    // With equal keys the count would double and then be removed.
    if (from == to || !has(from)) return;
    set(to, count(to) + count(from));
    remove(from);
}

void UnreadCounters::replaceAll(const QVariantMap &counts) const
{
    UserDefaults::standard().set(m_defaultsKey, counts);
}
