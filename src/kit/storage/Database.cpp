#include "Database.h"

#include <QSqlError>
#include <QSqlRecord>
#include <atomic>
#include <kit/Log.h>
#include <kit/text/Values.h>

namespace {

QString freshName()
{
    static std::atomic<int> count = 0;
    return u"database-%1"_s.arg(++count);
}

bool run(QSqlQuery &query, const QVariantList &values)
{
    for (qsizetype place = 0; place < values.size(); ++place) query.bindValue(int(place), values[place]);
    const bool understood =
        !query.lastError().isValid(); // running it would hide what the database found wrong
    if (understood && query.exec()) return true;
    qCWarning(moduleLog, "database: %s: %s", qPrintable(query.lastQuery()),
              qPrintable(query.lastError().text()));
    return false;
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

QVariant DatabaseRows::value(const char *column) const
{
    const QByteArrayView name(column);
    for (qsizetype at = 0; at < m_columns.size(); ++at)
        if (m_columns[at].size() == name.size() && m_columns[at].compare(name, Qt::CaseInsensitive) == 0)
            return m_query.value(int(at));
    return {};
}

QString DatabaseRows::text(const char *column) const { return Values::text(value(column), QString()); }
qint64 DatabaseRows::integer(const char *column) const { return Values::integer(value(column)); }

Database::Database(const QString &path) : m_connection(QSqlDatabase::addDatabase(u"QSQLITE"_s, freshName()))
{
    m_connection.setDatabaseName(path);
    if (!m_connection.open()) {
        qCWarning(moduleLog, "could not open %s: %s", qPrintable(path),
                  qPrintable(m_connection.lastError().text()));
        return;
    }
    // Readers and a writer do not wait for each other, and a store does not wait for the disk.
    execute(u"PRAGMA journal_mode = WAL"_s);
    execute(u"PRAGMA synchronous = NORMAL"_s);
}

Database::~Database()
{
    const QString name = m_connection.connectionName();
    m_connection = {};
    QSqlDatabase::removeDatabase(name);
}

bool Database::hasTable(const QString &name)
{
    return query(u"select 1 from sqlite_master where type = 'table' and lower(name) = lower(?)"_s, {name})
        .next();
}

bool Database::execute(const QString &statement, const QVariantList &values)
{
    QSqlQuery query = prepared(m_connection, statement);
    return run(query, values);
}

DatabaseRows Database::query(const QString &statement, const QVariantList &values)
{
    QSqlQuery query = prepared(m_connection, statement);
    run(query, values);
    return DatabaseRows(std::move(query));
}

bool Database::transaction(const std::function<bool()> &work)
{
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
        return true;
    });
    return kept && complete;
}
