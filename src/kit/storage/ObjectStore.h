#pragma once

#include "Database.h"

#include <QMap>
#include <QObject>
#include <optional>

// One object of a store, as a plain value: a copy, which changes the store only through `update`.
struct StoredObject
{
    QString entity;
    QVariantMap attributes = {}; // texts, numbers and flags; one that was never set is absent
    qint64 owner = 0;            // the object that this one belongs to and is deleted with; 0: none
    qint64 id = 0;               // given by the store

    QVariant operator[](const QString &attribute) const { return attributes.value(attribute); }
    bool operator==(const StoredObject &) const = default;
};

// Which objects are wanted, and in which order.
struct ObjectQuery
{
    QString entity;
    std::optional<qint64> owner = {};
    std::function<bool(const StoredObject &)> condition = {};
    // Texts compare as texts, numbers as numbers; objects without the attribute come before all others.
    // Equal ones stay in the order in which they were inserted.
    QString sortedBy = {};
    Qt::SortOrder order = Qt::AscendingOrder;
};

// Objects of any entities in one SQLite file, for the main thread. A change is seen by every query at once
// and reaches the file at the next save point: `save`, the app leaving the front, or its end. Entities may
// gain and lose attributes from version to version; nothing has to be upgraded.
class ObjectStore : public QObject
{
    Q_OBJECT
public:
    using Objects = QList<StoredObject>;

    // A file that cannot be opened is left as it is: the store then works in memory and never saves.
    explicit ObjectStore(const QString &path, QObject *parent = nullptr);
    ~ObjectStore() override;

    // Answers the object with its id.
    StoredObject insert(StoredObject object);
    // False when the object has been removed meanwhile: it does not come back.
    bool update(const StoredObject &object);
    // Removes all that belongs to the object as well.
    void remove(qint64 id);

    std::optional<StoredObject> object(qint64 id);
    Objects fetch(const ObjectQuery &query);
    // Tells the query's objects now, and again after each turn of the event loop in which the store changed
    // (what belongs to them may have changed), for as long as the context lives.
    void follow(const ObjectQuery &query, QObject *context, std::function<void(const Objects &)> tell);

    bool hasChanges() const { return !m_changes.isEmpty(); }
    // All changes or none; those that could not be written wait for the next save point.
    bool save();

Q_SIGNALS:
    void changed();

private:
    using Match = std::function<bool(const StoredObject &)>;

    bool prepareFile();
    Objects select(const QString &where, const QVariantList &values, const Match &matches);
    void note(qint64 id, const std::optional<StoredObject> &object);
    bool write(qint64 id, const std::optional<StoredObject> &object);

    Database m_file;
    qint64 m_lastId = 0;
    bool m_usable = false;
    bool m_announcing = false;
    QMap<qint64, std::optional<StoredObject>> m_changes; // not saved yet; nothing stands for a removed object
};
