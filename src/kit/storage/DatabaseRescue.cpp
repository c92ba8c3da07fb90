/*
 * Renames the database first and touches its companion files only once that has worked, so a
 * failure there leaves all in place.
 */
#include "DatabaseRescue.h"

#include <QFile>
#include <kit/Log.h>

// With its write-ahead file, which holds what was written last.
bool setDatabaseAside(const QString &path)
{
    QString aside = path + u".damaged"_s;
    // For a.db the names tried are a.db.damaged, a.db.2.damaged, a.db.3.damaged.
    for (int number = 2; QFile::exists(aside); ++number)
        aside = u"%1.%2.damaged"_s.arg(path, QString::number(number));
    if (!QFile::rename(path, aside)) return false;
    QFile::rename(path + u"-wal"_s, aside + u"-wal"_s);
    QFile::remove(path + u"-shm"_s);
    qCWarning(moduleLog, "a damaged store was set aside as %s", qPrintable(aside));
    return true;
}
