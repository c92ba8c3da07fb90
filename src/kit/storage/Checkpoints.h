#pragma once

#include <QFuture>
#include <QString>

// Keeps a database's write-ahead file short. Moving what it holds into the database waits for the disk, so
// another thread does it.
class Checkpoints
{
public:
    static constexpr qint64 usualSize = 2 << 20; // bytes; a longer file asks for a checkpoint

    explicit Checkpoints(const QString &databasePath) : m_path(databasePath) {}
    ~Checkpoints() { m_running.waitForFinished(); }
    Q_DISABLE_COPY_MOVE(Checkpoints)

    // After something was written.
    void runWhenDue();

private:
    QString m_path;
    QFuture<void> m_running;
};
