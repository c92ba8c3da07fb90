#include "ObjectStore.h"

#include <QGuiApplication>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

StoredObject objectIn(const DatabaseRows &row)
{
    const QJsonObject attributes = QJsonDocument::fromJson(row.text("attributes").toUtf8()).object();
    return {row.text("entity"), attributes.toVariantMap(), row.integer("owner"), row.integer("id")};
}

QString attributesText(const StoredObject &object)
{
    const QJsonDocument attributes(QJsonObject::fromVariantMap(object.attributes));
    return QString::fromUtf8(attributes.toJson(QJsonDocument::Compact));
}

bool isBefore(const QVariant &one, const QVariant &other)
{
    if (one.isNull() || other.isNull()) return !other.isNull();
    return QVariant::compare(one, other) == QPartialOrdering::Less;
}

void sort(ObjectStore::Objects &objects, const QString &attribute, Qt::SortOrder order)
{
    std::stable_sort(objects.begin(), objects.end(), [&](const StoredObject &one, const StoredObject &other) {
        return order == Qt::AscendingOrder ? isBefore(one[attribute], other[attribute])
                                           : isBefore(other[attribute], one[attribute]);
    });
}

} // namespace

ObjectStore::ObjectStore(const QString &path, QObject *parent) : QObject(parent), m_file(path)
{
    m_usable = m_file.isOpen() && prepareFile();
    connect(qGuiApp, &QCoreApplication::aboutToQuit, this, &ObjectStore::save);
    connect(qGuiApp, &QGuiApplication::applicationStateChanged, this, [this](Qt::ApplicationState state) {
        if (state != Qt::ApplicationActive) save();
    });
}

ObjectStore::~ObjectStore() { save(); }

bool ObjectStore::prepareFile()
{
    for (const char *statement :
         {"create table if not exists objects (id integer primary key autoincrement, entity text not null, "
          "owner integer not null, attributes text not null)",
          "create index if not exists objects_by_entity on objects (entity)",
          "create index if not exists objects_by_owner on objects (owner)"})
        if (!m_file.execute(QLatin1String(statement))) return false;
    DatabaseRows last = m_file.query(u"select seq from sqlite_sequence where name = 'objects'"_s);
    if (last.next()) m_lastId = last.integer("seq");
    return !last.failed();
}

StoredObject ObjectStore::insert(StoredObject object)
{
    object.id = ++m_lastId;
    note(object.id, object);
    return object;
}

bool ObjectStore::update(const StoredObject &changed)
{
    const std::optional<StoredObject> present = object(changed.id);
    if (present && present != changed) note(changed.id, changed);
    return present.has_value();
}

void ObjectStore::remove(qint64 id)
{
    if (!object(id)) return;
    note(id, std::nullopt);
    const Objects belongings =
        select(u"owner = ?"_s, {id}, [id](const StoredObject &one) { return one.owner == id; });
    for (const StoredObject &belonging : belongings) remove(belonging.id);
}

std::optional<StoredObject> ObjectStore::object(qint64 id)
{
    if (m_changes.contains(id)) return m_changes.value(id);
    const Objects found = select(u"id = ?"_s, {id}, [](const StoredObject &) { return false; });
    return found.isEmpty() ? std::nullopt : std::optional(found.first());
}

ObjectStore::Objects ObjectStore::fetch(const ObjectQuery &query)
{
    const Match matches = [&](const StoredObject &one) {
        return one.entity == query.entity && one.owner == query.owner.value_or(one.owner);
    };
    Objects found = query.owner ? select(u"owner = ? and entity = ?"_s, {*query.owner, query.entity}, matches)
                                : select(u"entity = ?"_s, {query.entity}, matches);
    if (query.condition) found.removeIf(std::not_fn(query.condition));
    if (!query.sortedBy.isEmpty()) sort(found, query.sortedBy, query.order);
    return found;
}

// The file's objects that the clause finds and nothing has changed, with the unsaved ones that match; by id.
ObjectStore::Objects ObjectStore::select(const QString &where, const QVariantList &values,
                                         const Match &matches)
{
    QMap<qint64, StoredObject> found;
    if (m_usable) {
        DatabaseRows rows = m_file.query(u"select * from objects where "_s + where, values);
        while (rows.next())
            if (const qint64 id = rows.integer("id"); !m_changes.contains(id))
                found.insert(id, objectIn(rows));
    }
    for (const std::optional<StoredObject> &change : std::as_const(m_changes))
        if (change && matches(*change)) found.insert(change->id, *change);
    return found.values();
}

void ObjectStore::follow(const ObjectQuery &query, QObject *context,
                         std::function<void(const Objects &)> tell)
{
    connect(this, &ObjectStore::changed, context, [this, query, tell] { tell(fetch(query)); });
    tell(fetch(query));
}

void ObjectStore::note(qint64 id, const std::optional<StoredObject> &object)
{
    m_changes.insert(id, object);
    if (std::exchange(m_announcing, true)) return;
    const auto announce = [this] {
        m_announcing = false;
        Q_EMIT changed();
    };
    QMetaObject::invokeMethod(this, announce, Qt::QueuedConnection);
}

bool ObjectStore::save()
{
    if (!hasChanges()) return true;
    const auto writeAll = [this] {
        return std::all_of(m_changes.constKeyValueBegin(), m_changes.constKeyValueEnd(),
                           [this](const auto &change) { return write(change.first, change.second); });
    };
    if (!m_usable || !m_file.transaction(writeAll)) return false;
    m_changes.clear();
    return true;
}

bool ObjectStore::write(qint64 id, const std::optional<StoredObject> &object)
{
    if (!object) return m_file.execute(u"delete from objects where id = ?"_s, {id});
    return m_file.execute(u"insert or replace into objects values (?, ?, ?, ?)"_s,
                          {id, object->entity, object->owner, attributesText(*object)});
}
