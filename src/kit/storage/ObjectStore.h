#pragma once

#include "StoredObject.h"

#include <QMap>
#include <QObject>
#include <QTimer>
#include <memory>

class ObjectTables;

// Objects of any entities in one SQLite file, for the main thread. A change is seen by every query at once
// and reaches the file at the next save point: `save`, the app leaving the front, or its end. Entities may
// gain and lose attributes and indexes from version to version; nothing has to be upgraded.
//
// A damaged file is set aside, and the store starts empty. One that is locked or read-only, or lies on a full
// disk, is left as it is: the store shows of it what can be read, takes changes as ever, and `save` answers
// false until they can be written.
class ObjectStore : public QObject
{
    Q_OBJECT
public:
    using Objects = QList<StoredObject>;

    explicit ObjectStore(const QString &path, const QList<ObjectIndex> &indexes = {},
                         QObject *parent = nullptr);
    ~ObjectStore() override;

    // Answers the object with its id. That is 0, and nothing is stored, when its owner has been removed.
    StoredObject insert(StoredObject object);
    // Sets these attributes and leaves the others; an invalid value takes one away. False when the object
    // has been removed meanwhile: it does not come back.
    bool change(qint64 id, const QVariantMap &attributes);
    // The same for the whole object, with its owner.
    bool update(const StoredObject &object);
    // These two remove all that belongs to the objects as well.
    void remove(qint64 id);
    void removeAll(const ObjectQuery &query, qint64 sparedId = 0);

    std::optional<StoredObject> object(qint64 id);
    Objects fetch(const ObjectQuery &query);
    std::optional<StoredObject> first(ObjectQuery query);
    // Tells the query's objects now, and all of them again whenever objects of its entity have changed, for
    // as long as the context lives. Long lists listen to `changed` instead.
    void follow(const ObjectQuery &query, QObject *context, std::function<void(const Objects &)> tell);

    bool hasChanges() const { return m_hasChanges; }
    // All changes or none; those that could not be written wait for the next save point.
    bool save();

Q_SIGNALS:
    // Once for a turn of the event loop, after it: one entry an object, by id. What came and went within the
    // turn is left out.
    void changed(const QList<ObjectChange> &changes);
    // The file was damaged and now lies beside its place, with the ending ".damaged". All objects are gone.
    // Comes in the turn after the damage was met. When that was not at the opening, no save succeeds in
    // between.
    void damagedFileSetAside();

private:
    std::unique_ptr<ObjectTables> tablesOfFile();
    void open();
    void moveToFile();
    void startAnew();
    void meetDamage();
    void removeWithBelongings(Objects objects);
    void note(ObjectChange::Kind kind, const StoredObject &object);
    void report();

    QString m_path; // empty when the file is left alone for this run: locked, or damaged and not to be moved
    QList<ObjectIndex> m_indexes;
    std::unique_ptr<ObjectTables> m_tables;
    QTimer m_sweeping; // takes the rows of removed objects out of the file
    qint64 m_lastId = 0;
    bool m_hasFile = false;
    bool m_isDamaged = false;
    bool m_hasChanges = false;
    QMap<qint64, ObjectChange> m_unreported;
};
