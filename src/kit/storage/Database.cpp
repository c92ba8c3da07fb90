/*
 * Runs SQL over one Qt connection and turns a failed statement into a logged false. Statements are
 * prepared, then bound and run by run, which hands errors to fail; there the lock state is noted
 * and the damage callback called. execute also asks m_checkpoints, when there is one, whether a
 * checkpoint is due, so a transaction asks at its COMMIT too. Rows leave as DatabaseRows, which
 * owns its query, or pass one by one through a visitor.
 */
#include "Database.h"

#include "Checkpoints.h"

#include <QCoreApplication>
#include <QSqlError>
#include <QSqlRecord>
#include <QThread>
#include <atomic>
#include <kit/Log.h>
#include <kit/text/Values.h>

namespace {

// Qt keeps connections under process-wide names, and a second one of the same name would push out
// the first.
QString freshName()
{
    static std::atomic<int> count = 0;
    return u"database-%1"_s.arg(++count);
}

enum ResultCode { Busy = 5, Corrupt = 11, NotADatabase = 26 };

// SQLite's extended codes carry the plain one in their low byte: 261, a kind of busy, gives 5.
int codeOf(const QSqlError &error) { return error.nativeErrorCode().toInt() & 0xff; }

bool meansDamage(const QSqlError &error)
{
    const int code = codeOf(error);
    return code == Corrupt || code == NotADatabase || error.databaseText() == u"malformed JSON";
}

QSqlQuery prepared(const QSqlDatabase &connection, const QString &statement)
{
    QSqlQuery query(connection);
    query.setForwardOnly(true);
    query.prepare(statement);
    return query;
}

} // namespace

DatabaseRows::DatabaseRows(QSqlQuery &&query) : m_query(std::move(query))
{
    const QSqlRecord record = m_query.record();
    for (int column = 0; column < record.count(); ++column)
        m_columns.append(record.fieldName(column).toUtf8());
}

// The search goes on behind the column found last, so asking in order hits at the first try. With
// three columns, asking for the third and then the first goes from 2 to 3 % 3 = 0.
QVariant DatabaseRows::value(const char *column) const
{
    const QByteArrayView name(column);
    for (qsizetype tried = 0; tried < m_columns.size(); ++tried) {
        const qsizetype at = m_next++ % m_columns.size();
        if (m_columns[at].size() == name.size() && m_columns[at].compare(name, Qt::CaseInsensitive) == 0)
            return m_query.value(int(at));
    }
    return {};
}

QString DatabaseRows::text(const char *column) const { return Values::text(value(column), QString()); }
qint64 DatabaseRows::integer(const char *column) const { return Values::integer(value(column)); }

Database::Database(const QString &path, int patience, std::function<void()> whenDamaged, Access access)
    : m_connection(QSqlDatabase::addDatabase(u"QSQLITE"_s, freshName())),
      m_whenDamaged(std::move(whenDamaged))
{
    m_connection.setConnectOptions(u"QSQLITE_BUSY_TIMEOUT=%1"_s.arg(patience));
    m_connection.setDatabaseName(path);
    if (!m_connection.open()) {
        qCWarning(moduleLog, "could not open %s: %s", qPrintable(path),
                  qPrintable(m_connection.lastError().text()));
        return;
    }
    // Must precede the journal mode: only then does SQLite keep the index of the write-ahead file
    // in memory.
    if (access == Alone) execute(u"PRAGMA locking_mode = EXCLUSIVE"_s);
    // Readers and a writer do not wait for each other, and a store does not wait for the disk.
    if (!execute(u"PRAGMA journal_mode = WAL"_s)) return;
    execute(u"PRAGMA synchronous = NORMAL"_s);
    execute(u"PRAGMA journal_size_limit = %1"_s.arg(Checkpoints::usualSize));
    if (access == Alone || !qApp || QThread::currentThread() != qApp->thread()) return;
    // Otherwise a commit on this thread could do the checkpoint itself and wait for the disk.
    execute(u"PRAGMA wal_autocheckpoint = 0"_s);
    m_checkpoints = std::make_unique<Checkpoints>(path);
}

Database::~Database()
{
    // Taken now, for the handle is emptied below. Queries and handle must be gone before
    // removeDatabase, which would otherwise find the connection still in use.
    const QString name = m_connection.connectionName();
    m_checkpoints.reset();
    m_prepared.clear();
    m_connection = {};
    QSqlDatabase::removeDatabase(name);
}

bool Database::run(QSqlQuery &query, const QVariantList &values)
{
    for (qsizetype place = 0; place < values.size(); ++place) query.bindValue(int(place), values[place]);
    const bool understood = !query.lastError().isValid(); // running it would hide what was found wrong
    return (understood && query.exec()) || fail(query);
}

bool Database::fail(const QSqlQuery &query)
{
    qCWarning(moduleLog, "database: %s: %s", qPrintable(query.lastQuery()),
              qPrintable(query.lastError().text()));
    m_isLocked = codeOf(query.lastError()) == Busy;
    if (m_whenDamaged && meansDamage(query.lastError())) m_whenDamaged();
    return false;
}

bool Database::hasTable(const QString &name)
{
    return query(u"select 1 from sqlite_master where type = 'table' and lower(name) = lower(?)"_s, {name})
        .next();
}

bool Database::execute(const QString &statement, const QVariantList &values)
{
    QSqlQuery query = prepared(m_connection, statement);
    const bool done = run(query, values);
    if (m_checkpoints) m_checkpoints->runWhenDue();
    return done;
}

DatabaseRows Database::query(const QString &statement, const QVariantList &values)
{
    QSqlQuery query = prepared(m_connection, statement);
    run(query, values);
    return DatabaseRows(std::move(query));
}

// The statement is out of the list while it runs, for a visitor may ask the same again. One that failed does
// not return to it.
bool Database::runPrepared(const QString &statement, const QVariantList &values, const Visitor &visit)
{
    auto kept = m_prepared.extract(statement);
    QSqlQuery query = kept ? std::move(kept.mapped()) : prepared(m_connection, statement);
    if (!run(query, values)) return false;
    while (visit && query.next() && visit(query)) {
    }
    // next() answers false at the end of the rows as well as on an error; lastError tells them
    // apart.
    if (query.lastError().isValid()) return fail(query);
    // Ends the read but keeps the statement prepared. If the visitor ran the same one, that is
    // already in the list and this one is dropped.
    query.finish();
    m_prepared.emplace(statement, std::move(query));
    return true;
}

bool Database::transaction(const std::function<bool()> &work)
{
    // Takes the write lock at once, so that waiting for it happens here and not midway. Inside
    // another transaction BEGIN fails, and the work does not run.
    if (!execute(u"BEGIN IMMEDIATE"_s)) return false;
    if (work() && execute(u"COMMIT"_s)) return true;
    execute(u"ROLLBACK"_s);
    return false;
}

bool Database::insertEach(const QString &insertion, const QList<QVariantList> &rows)
{
    QSqlQuery query = prepared(m_connection, insertion);
    return std::all_of(rows.begin(), rows.end(), [&](const QVariantList &row) { return run(query, row); });
}

bool Database::replaceRow(const QString &deletion, const QVariantList &key, const QString &insertion,
                          const QVariantList &row)
{
    return transaction([&] { return execute(deletion, key) && execute(insertion, row); });
}

bool Database::replaceRows(const QString &deletion, const QVariantList &key, const QString &insertion,
                           const QList<QVariantList> &rows)
{
    bool complete = false;
    const bool kept = transaction([&] {
        if (!execute(deletion, key)) return false;
        complete = insertEach(insertion, rows);
        // True even after a row that did not fit, so that COMMIT keeps the earlier ones; complete
        // carries the failure out.
        return true;
    });
    return kept && complete;
}
