/*
 * Puts ids, ownership, change reports and save points on top of ObjectTables, which holds the
 * rows. An insertion, change or removal goes to the tables at once and through `note`, which
 * collects it for one queued `report`. `save` writes what has gathered, first moving from memory
 * to a file if none could be opened before. Damage arrives as a callback, blocks saving through
 * `m_isDamaged` and ends in a fresh start.
 */
#include "ObjectStore.h"

#include "DatabaseRescue.h"
#include "ObjectTables.h"

#include <algorithm>
#include <kit/Log.h>
#include <kit/device/AppState.h>

namespace {

constexpr int sweepInterval = 50; // milliseconds

} // namespace

ObjectStore::ObjectStore(const QString &path, const QList<ObjectIndex> &indexes, QObject *parent)
    : QObject(parent), m_path(path), m_indexes(indexes)
{
    open();
    // Damage met in `open` has already queued a recovery. With the flag cleared here, that one
    // only emits `damagedFileSetAside`, by which time the creator can have connected to it.
    if (m_isDamaged) startAnew();
    connect(&m_sweeping, &QTimer::timeout, this, [this] {
        if (m_isDamaged || !m_tables->sweep()) m_sweeping.stop();
    });
    m_sweeping.start(sweepInterval);
    AppState::whenResignsActive(this, [this] { save(); });
}

ObjectStore::~ObjectStore() { save(); }

// None when the file cannot be read. On a full disk, only a connection that is alone reads it.
std::unique_ptr<ObjectTables> ObjectStore::tablesOfFile()
{
    for (const Database::Access access : {Database::Shared, Database::Alone}) {
        if (m_path.isEmpty() || m_isDamaged) break;
        auto tables = std::make_unique<ObjectTables>(
            m_path, m_indexes, [this] { meetDamage(); }, access);
        if (tables->isReadable()) return tables;
        // With the path empty the second attempt is skipped, and later saves do not try this file
        // again either.
        if (tables->isLocked()) m_path.clear();
    }
    return nullptr;
}

void ObjectStore::open()
{
    m_tables = tablesOfFile();
    m_hasFile = m_tables != nullptr;
    if (!m_hasFile) m_tables = std::make_unique<ObjectTables>(u":memory:"_s, m_indexes, nullptr);
    // Ids handed out before a fresh start are not used twice: with 41 as the last one and an empty
    // file that answers 0, the next object gets 42.
    m_lastId = std::max(m_lastId, m_tables->lastSavedId());
}

// The disk had no room for a new file. As soon as it has, all objects move there with their ids. A file that
// holds others, which could not be read for another reason, stays as it is: they may have the same ids.
void ObjectStore::moveToFile()
{
    std::unique_ptr<ObjectTables> file = tablesOfFile();
    if (!file || file->lastSavedId() > 0) return;
    // These land among the unsaved rows of the new tables, so the save that called this writes
    // them.
    for (const StoredObject &object : m_tables->all()) file->insert(object);
    m_tables = std::move(file);
    m_hasFile = true;
}

// Whoever is at work goes on with the ids that they hold, and learns from `save` that nothing was kept.
void ObjectStore::meetDamage()
{
    if (std::exchange(m_isDamaged, true)) return;
    const auto recover = [this] {
        if (m_isDamaged) startAnew();
        Q_EMIT damagedFileSetAside();
    };
    // The call comes from a statement at work in `m_tables`, and `startAnew` destroys these
    // tables, so it has to wait for the event loop.
    QMetaObject::invokeMethod(this, recover, Qt::QueuedConnection);
}

void ObjectStore::startAnew()
{
    m_tables.reset();
    m_unreported.clear();
    m_hasChanges = m_isDamaged = false;
    if (!setDatabaseAside(m_path)) m_path.clear();
    open();
}

StoredObject ObjectStore::insert(StoredObject object)
{
    object.id = object.owner && m_tables->lacks(object.owner) ? 0 : ++m_lastId;
    if (!object.id) return object;
    m_tables->insert(object);
    note(ObjectChange::Inserted, object);
    return object;
}

bool ObjectStore::change(qint64 id, const QVariantMap &attributes)
{
    std::optional<StoredObject> changed = object(id);
    if (!changed) return false;
    changed->attributes.insert(attributes);
    changed->attributes.removeIf([](QVariantMap::iterator attribute) { return !attribute->isValid(); });
    return update(*changed);
}

bool ObjectStore::update(const StoredObject &changed)
{
    const std::optional<StoredObject> present = object(changed.id);
    if (present && present != changed) {
        m_tables->replace(changed);
        note(ObjectChange::Changed, changed);
    }
    return present.has_value();
}

void ObjectStore::remove(qint64 id)
{
    if (const std::optional<StoredObject> present = object(id)) removeWithBelongings({*present});
}

void ObjectStore::removeAll(const ObjectQuery &query, qint64 sparedId)
{
    Objects found = m_tables->identify(query);
    found.removeIf([sparedId](const StoredObject &object) { return object.id == sparedId; });
    removeWithBelongings(found);
}

// Goes down level by level: when 1 owns 2 and 3, and 3 owns 4, the rounds are {1}, {2, 3}, {4}.
// Removed rows no longer show up in `belongingsOf`, so even a ring of owners comes to an end.
void ObjectStore::removeWithBelongings(Objects objects)
{
    for (; !objects.isEmpty(); objects = m_tables->belongingsOf(objects)) {
        m_tables->remove(objects);
        for (const StoredObject &object : std::as_const(objects)) note(ObjectChange::Removed, object);
    }
}

std::optional<StoredObject> ObjectStore::object(qint64 id) { return m_tables->object(id); }

ObjectStore::Objects ObjectStore::fetch(const ObjectQuery &query) { return m_tables->fetch(query); }

std::optional<StoredObject> ObjectStore::first(ObjectQuery query)
{
    query.limit = 1;
    const Objects found = fetch(query);
    return found.isEmpty() ? std::nullopt : std::optional(found.first());
}

void ObjectStore::follow(const ObjectQuery &query, QObject *context,
                         std::function<void(const Objects &)> tell)
{
    const auto tellAll = [this, query, tell] { tell(fetch(query)); };
    connect(this, &ObjectStore::damagedFileSetAside, context, tellAll);
    connect(this, &ObjectStore::changed, context, [query, tellAll](const QList<ObjectChange> &changes) {
        if (std::ranges::count(changes, query.entity, &ObjectChange::entity) > 0) tellAll();
    });
    tellAll();
}

void ObjectStore::note(ObjectChange::Kind kind, const StoredObject &object)
{
    m_hasChanges = true;
    if (m_unreported.isEmpty()) QMetaObject::invokeMethod(this, &ObjectStore::report, Qt::QueuedConnection);
    const auto earlier = m_unreported.constFind(object.id);
    // An object new in this turn stays Inserted however often it changes, and drops out of the
    // report when removed. Otherwise the latest kind wins: Changed and then Removed gives Removed.
    const bool isNew = earlier != m_unreported.cend() && earlier->kind == ObjectChange::Inserted;
    if (isNew && kind == ObjectChange::Removed)
        m_unreported.remove(object.id);
    else
        m_unreported.insert(object.id,
                            {isNew ? ObjectChange::Inserted : kind, object.entity, object.id, object.owner});
}

void ObjectStore::report()
{
    // The map is emptied before the slots run, so a change made in one of them queues a report of
    // its own.
    if (!m_unreported.isEmpty()) Q_EMIT changed(std::exchange(m_unreported, {}).values());
}

bool ObjectStore::save()
{
    if (m_isDamaged) return false;
    if (m_hasChanges && !m_hasFile) moveToFile();
    if (m_hasChanges && m_hasFile && m_tables->save()) {
        m_hasChanges = false;
        // The timer stops once no removed rows are left, and this save may have added some.
        if (!m_sweeping.isActive()) m_sweeping.start();
    }
    return !m_hasChanges;
}
