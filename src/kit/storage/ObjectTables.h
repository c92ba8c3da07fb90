#pragma once

#include "Database.h"
#include "StoredObject.h"

// The SQL below an ObjectStore. The file holds "objects"; what is not saved yet waits in two tables in
// memory: "unsaved", with the same columns and indexes, and "outdated", the ids of the file's rows that no
// longer count. Every query reads both sides as one.
//
// Deleting thousands of rows takes many frames. So a save only writes their ids into the file's table
// "removed", and the rows are swept out a few at a time.
class ObjectTables
{
public:
    using Objects = QList<StoredObject>;

    // `whenDamaged` is called each time a statement runs into damage.
    ObjectTables(const QString &path, const QList<ObjectIndex> &indexes, std::function<void()> whenDamaged,
                 Database::Access access = Database::Shared);

    bool isReadable() const { return m_lastId.has_value(); }
    bool isLocked() const { return m_file.isLocked(); }
    qint64 lastSavedId() const { return m_lastId.value_or(0); }

    std::optional<StoredObject> object(qint64 id);
    // True only when the tables say so, not when they cannot be read.
    bool lacks(qint64 id);
    Objects all();
    Objects fetch(const ObjectQuery &query);
    // These two leave the attributes out where they can.
    Objects identify(const ObjectQuery &query);
    Objects belongingsOf(const Objects &owners);

    void insert(const StoredObject &object);
    void replace(const StoredObject &object);
    void remove(const Objects &objects);
    // All changes or none.
    bool save();
    // True when it has swept, so that more may be left.
    bool sweep();

private:
    struct Selection
    {
        QString columns, where;
        QVariantList values = {};
        std::optional<ObjectIndex> index = {};
        QString ending = {};
    };

    bool prepareFile();
    bool prepareMemory();
    bool runTogether(const QStringList &statements);
    std::optional<ObjectIndex> indexFor(const ObjectQuery &query) const;
    Objects select(const ObjectQuery &query, const QString &columns);
    bool select(const Selection &selection, const Database::Visitor &visit);

    Database m_file;
    QList<ObjectIndex> m_indexes;
    QList<ObjectIndex> m_indexesOfFile; // a file that cannot be written may lack some
    std::optional<qint64> m_lastId;
};
