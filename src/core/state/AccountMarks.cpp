#include "AccountMarks.h"

#include <kit/storage/UserDefaults.h>

namespace {

QString keyOf(const QString &userId) { return u"mark:"_s + userId; }

} // namespace

namespace AccountMarks {

// Earlier versions stored it under the bare id.
QVariant mark(const QString &userId)
{
    const UserDefaults &defaults = UserDefaults::standard();
    const QVariant stored = defaults.value(defaults.has(keyOf(userId)) ? keyOf(userId) : userId);
    return stored == u""_s ? QVariant() : stored;
}

void setMark(const QString &userId, const QVariant &value)
{
    // An empty one hides what an earlier version has left.
    UserDefaults::standard().set(keyOf(userId), value.isValid() ? value : u""_s);
    UserDefaults::standard().synchronize();
}

} // namespace AccountMarks
