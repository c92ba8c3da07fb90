/*
 * Holds the settings in a map in memory and writes them as one property list in the preferences
 * folder. The getters read the map alone. A change marks it dirty and queues one write on the
 * event loop, so that a run of changes costs a single write. Memory-only keys are taken out of the
 * copy that is written, not out of the map.
 */
#include "UserDefaults.h"

#include "Files.h"
#include "PropertyList.h"

#include <QCoreApplication>
#include <kit/Log.h>
#include <kit/text/Values.h>
#include <utility>

namespace {

// Not the same as being dirty: after a write that failed, the next change asks for another.
bool isDefaultsWriteQueued = false;

QString filePath() { return Files::preferences() + u"/UserDefaults.plist"_s; }

} // namespace

UserDefaults &UserDefaults::standard()
{
    static UserDefaults defaults;
    return defaults;
}

UserDefaults::UserDefaults()
{
    reload();
    // Runs when the application object goes, for a change whose queued call was not delivered any
    // more.
    qAddPostRoutine([] { standard().synchronize(); });
}

void UserDefaults::reload()
{
    const QVariant read = PropertyList::read(filePath());
    m_values = read.toMap();
    // Changes that were not yet written are dropped with the old map.
    m_dirty = false;
    if (read.isValid() || Files::read(filePath()).isEmpty()) return;
    // The next change writes a new file: what somebody may still want to rescue stays beside it.
    qCWarning(moduleLog, "the settings in %s are unreadable", qPrintable(filePath()));
    Files::replace(filePath() + u".unreadable"_s, Files::read(filePath()), true);
}

QString UserDefaults::text(const QString &key) const
{
    return has(key) ? Values::text(m_values.value(key)) : QString();
}

qint64 UserDefaults::integer(const QString &key) const { return Values::integer(m_values.value(key)); }

bool UserDefaults::flag(const QString &key) const { return Values::flag(m_values.value(key)); }

void UserDefaults::set(const QString &key, const QVariant &value)
{
    if (!value.isValid()) return remove(key);
    // An absent key reads as an invalid value, which equals no valid one, so a first value is
    // always stored.
    if (m_values.value(key) == value) return;
    m_values.insert(key, value);
    if (!m_memoryOnly.contains(key)) changed();
}

void UserDefaults::remove(const QString &key)
{
    if (m_values.remove(key) && !m_memoryOnly.contains(key)) changed();
}

void UserDefaults::keepInMemory(const QString &key)
{
    m_memoryOnly.insert(key);
    if (has(key)) changed(); // an earlier version may have written it
}

void UserDefaults::changed()
{
    m_dirty = true;
    if (std::exchange(isDefaultsWriteQueued, true)) return;
    QMetaObject::invokeMethod(this, &UserDefaults::synchronize, Qt::QueuedConnection);
}

bool UserDefaults::synchronize()
{
    // Cleared even when there is nothing to write: otherwise no later change could queue a call
    // again.
    isDefaultsWriteQueued = false;
    if (!m_dirty) return true;
    QVariantMap kept = m_values;
    for (const QString &key : std::as_const(m_memoryOnly)) kept.remove(key);
    m_dirty = !PropertyList::write(filePath(), kept);
    return !m_dirty;
}
