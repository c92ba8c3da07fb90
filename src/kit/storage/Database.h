#pragma once

#include <QSqlDatabase>
#include <QSqlQuery>
#include <QVariant>
#include <functional>
#include <map>
#include <memory>

class Checkpoints;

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
    mutable qsizetype m_next = 0; // columns are mostly asked in their order
};

// A connection to one SQLite file, for the thread that made it. Values are always bound, never written into a
// statement. What fails answers false and is logged; nothing is thrown.
class Database
{
public:
    // Sees one row, and answers whether it wants the next.
    using Visitor = std::function<bool(const QSqlQuery &row)>;
    // Connections meet in a small file of their own, for which a full disk has no room. One that keeps all
    // others away does without.
    enum Access { Shared, Alone };

    // The file is created when it is missing. A statement waits so many milliseconds for another's lock.
    // `whenDamaged` hears of each one that failed because the file is damaged or no database at all.
    explicit Database(const QString &path, int patience = 5'000, std::function<void()> whenDamaged = {},
                      Access access = Shared);
    ~Database();
    Q_DISABLE_COPY_MOVE(Database)

    bool isOpen() const { return m_connection.isOpen(); }
    // What failed last has waited for another's lock in vain.
    bool isLocked() const { return m_isLocked; }
    bool hasTable(const QString &name);

    bool execute(const QString &statement, const QVariantList &values = {});
    DatabaseRows query(const QString &statement, const QVariantList &values = {});
    // For statements that run very often: they stay prepared.
    bool runPrepared(const QString &statement, const QVariantList &values = {}, const Visitor &visit = {});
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
    bool run(QSqlQuery &query, const QVariantList &values);
    bool fail(const QSqlQuery &query);
    bool insertEach(const QString &insertion, const QList<QVariantList> &rows);

    QSqlDatabase m_connection;
    std::function<void()> m_whenDamaged;
    bool m_isLocked = false;
    std::map<QString, QSqlQuery> m_prepared;
    // On the main thread, unless it is alone: others can wait for the disk themselves.
    std::unique_ptr<Checkpoints> m_checkpoints;
};
