#include "Checkpoints.h"

#include "Database.h"

#include <QFileInfo>
#include <QtConcurrentRun>

namespace {

qint64 writeAheadSize(const QString &path) { return QFileInfo(path + u"-wal"_s).size(); }

// The file starts over with the first write after a checkpoint that has caught up. A writer that never pauses
// is not caught up with: it has to wait for the little that is left.
void checkpoint(const QString &path)
{
    if (!QFileInfo::exists(path)) return;
    Database database(path);
    database.execute(u"PRAGMA wal_checkpoint(PASSIVE)"_s);
    if (writeAheadSize(path) > 2 * Checkpoints::usualSize)
        database.execute(u"PRAGMA wal_checkpoint(TRUNCATE)"_s);
}

} // namespace

void Checkpoints::runWhenDue()
{
    if (m_running.isFinished() && writeAheadSize(m_path) > usualSize)
        m_running = QtConcurrent::run(checkpoint, m_path);
}
