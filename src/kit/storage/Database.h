#pragma once

#include <QSqlDatabase>
#include <QSqlQuery>
#include <QVariant>
#include <functional>

// The rows that a query found, one after the other. Columns are named without regard to case; a column that
// holds nothing, or that the row lacks, reads as a null text or 0.
class DatabaseRows
{
public:
    explicit DatabaseRows(QSqlQuery &&query);

    bool next() { return m_query.next(); }
    // True when there was no answer at all, as against an answer without rows.
    bool failed() const { return !m_query.isActive(); }

    QString text(const char *column) const;
    qint64 integer(const char *column) const;
    int int32(const char *column) const { return int(integer(column)); }
    bool flag(const char *column) const { return integer(column) != 0; }

private:
    QVariant value(const char *column) const;

    QSqlQuery m_query;
    QList<QByteArray> m_columns;
};

// A connection to one SQLite file, for the thread that made it. Values are always bound, never written into a
// statement. What fails answers false and is logged; nothing is thrown.
class Database
{
public:
    // The file is created when it is missing.
    explicit Database(const QString &path);
    ~Database();
    Q_DISABLE_COPY_MOVE(Database)

    bool isOpen() const { return m_connection.isOpen(); }
    bool hasTable(const QString &name);

    bool execute(const QString &statement, const QVariantList &values = {});
    DatabaseRows query(const QString &statement, const QVariantList &values = {});
    // Keeps all that the work did when it answers true, and nothing of it otherwise.
    bool transaction(const std::function<bool()> &work);

    // Replaces what is kept under a key by one row, or leaves everything as it was.
    bool replaceRow(const QString &deletion, const QVariantList &key, const QString &insertion,
                    const QVariantList &row);
    // Replaces what is kept under a key by a list. Stops at the first row that does not fit; those before it
    // stay.
    bool replaceRows(const QString &deletion, const QVariantList &key, const QString &insertion,
                     const QList<QVariantList> &rows);

private:
    bool insertEach(const QString &insertion, const QList<QVariantList> &rows);

    QSqlDatabase m_connection;
};
