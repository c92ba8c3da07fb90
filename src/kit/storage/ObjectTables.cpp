/*
 * Translates queries and changes of stored objects into SQLite statements. Opening creates the
 * file's tables, then the temporary ones, and last reads the highest id, whose presence marks the
 * file as readable. Changes touch only the temporary tables until `save` carries them over in one
 * transaction. A query becomes a Selection, whose conditions run against the file's rows and the
 * unsaved ones alike; a visitor builds the objects from the rows.
 */
#include "ObjectTables.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <algorithm>

namespace {

constexpr int lockPatience = 1'000; // milliseconds
constexpr int sweptAtOnce = 100;    // rows

// As bytes, both ways: else a long text would be converted four times on its way.
const QString wholeObject = u"id, entity, owner, cast(attributes as blob)"_s;
// The null keeps the column count, so `objectIn` reads both forms and leaves the attributes empty
// here.
const QString identityOnly = u"id, entity, owner, null"_s;
// The ids travel as one bound JSON text such as [4,7], so the statement stays the same whatever
// their number.
const QString amongIds = u" in (select value from json_each(?))"_s;

// Names of entities and attributes are the program's own. They stand in the statements, for an index serves
// only an expression that is written like its own.
QString sqlText(QString name) { return u'\'' + name.replace(u'\'', u"''"_s) + u'\''; }

// For the name color this gives json_extract(attributes, '$."color"'). The inner quotes keep a
// name with a dot in it from being read as a path.
QString sqlAttribute(const QString &name)
{
    return u"json_extract(attributes, %1)"_s.arg(sqlText(u"$.\"%1\""_s.arg(name)));
}

// An index on the date of notes within their owner is called "note by owner and date", in the file
// and in memory alike, so one `indexed by` fits both halves of a select.
QString indexName(const ObjectIndex &index)
{
    const QString reach = index.reach == ObjectIndex::WithinOwner ? u"owner and "_s : QString();
    return u"\"%1 by %2%3\""_s.arg(index.entity, reach, index.attribute);
}

QString indexCreation(const ObjectIndex &index, const QString &schema, const QString &table)
{
    const QString reach = index.reach == ObjectIndex::WithinOwner ? u"owner, "_s : QString();
    return u"create index if not exists %1.%2 on %3 (%4%5) where entity = %6"_s.arg(
        schema, indexName(index), table, reach, sqlAttribute(index.attribute), sqlText(index.entity));
}

QString compactJson(const QJsonDocument &document)
{
    return QString::fromUtf8(document.toJson(QJsonDocument::Compact));
}

QString idList(const ObjectTables::Objects &objects)
{
    QStringList ids;
    for (const StoredObject &object : objects) ids += QString::number(object.id);
    return u'[' + ids.join(u',') + u']';
}

QVariantList objectRow(const StoredObject &object)
{
    const QJsonDocument attributes(QJsonObject::fromVariantMap(object.attributes));
    return {object.id, object.entity, object.owner, attributes.toJson(QJsonDocument::Compact)};
}

StoredObject objectIn(const QSqlQuery &row)
{
    StoredObject object{row.value(1).toString(), {}, row.value(2).toLongLong(), row.value(0).toLongLong()};
    if (!row.isNull(3))
        object.attributes = QJsonDocument::fromJson(row.value(3).toByteArray()).object().toVariantMap();
    return object;
}

Database::Visitor collectInto(ObjectTables::Objects &objects)
{
    return [&objects](const QSqlQuery &row) {
        objects += objectIn(row);
        return true;
    };
}

// A query that counts from the end is read backwards.
QString orderOf(const ObjectQuery &query)
{
    const auto direction = [&](bool descending) {
        return descending != query.fromEnd ? u" desc"_s : QString();
    };
    // Among equal sort keys the ids go up once `select` has turned the rows round: descending from
    // the end is read as "sortKey, id desc", which reversed is sortKey descending, id ascending.
    const QString byId = u"id"_s + direction(false);
    if (query.sortedBy.isEmpty()) return u" order by "_s + byId;
    return u" order by sortKey%1, %2"_s.arg(direction(query.order == Qt::DescendingOrder), byId);
}

} // namespace

ObjectTables::ObjectTables(const QString &path, const QList<ObjectIndex> &indexes,
                           std::function<void()> whenDamaged, Database::Access access)
    : m_file(path, lockPatience, std::move(whenDamaged), access), m_indexes(indexes)
{
    if (!m_file.isOpen() || !prepareFile() || !prepareMemory()) return;
    // SQLite keeps the highest id ever used here, even after its row is deleted. Before the first
    // insertion there is no entry, which counts as 0.
    DatabaseRows last = m_file.query(u"select seq from sqlite_sequence where name = 'objects'"_s);
    if (!last.failed()) m_lastId = last.next() ? last.integer("seq") : 0;
}

bool ObjectTables::prepareFile()
{
    for (const QString &statement :
         {u"create table if not exists objects (id integer primary key autoincrement, entity text not null, "
          "owner integer not null, attributes text not null)"_s,
          u"create table if not exists removed (id integer primary key)"_s,
          u"create index if not exists objects_by_entity on objects (entity)"_s,
          u"create index if not exists objects_by_owner on objects (owner, entity)"_s})
        if (!m_file.execute(statement)) return false;
    // An index that cannot be made costs only speed. It stays out of `m_indexesOfFile`, for a
    // select that names a missing index fails.
    for (const ObjectIndex &index : std::as_const(m_indexes))
        if (m_file.execute(indexCreation(index, u"main"_s, u"objects"_s))) m_indexesOfFile += index;
    return true;
}

bool ObjectTables::prepareMemory()
{
    QStringList statements{
        u"PRAGMA temp_store = MEMORY"_s, u"create temp table outdated (id integer primary key)"_s,
        u"create temp table unsaved (id integer primary key, entity text, owner integer, attributes text)"_s,
        u"create index temp.unsaved_by_entity on unsaved (entity)"_s,
        u"create index temp.unsaved_by_owner on unsaved (owner, entity)"_s};
    for (const ObjectIndex &index : std::as_const(m_indexes))
        statements += indexCreation(index, u"temp"_s, u"unsaved"_s);
    return std::ranges::all_of(statements,
                               [this](const QString &statement) { return m_file.execute(statement); });
}

std::optional<StoredObject> ObjectTables::object(qint64 id)
{
    Objects found;
    select({wholeObject, u"id = ?"_s, {id}}, collectInto(found));
    return found.isEmpty() ? std::nullopt : std::optional(found.first());
}

bool ObjectTables::lacks(qint64 id)
{
    Objects found;
    return select({identityOnly, u"id = ?"_s, {id}}, collectInto(found)) && found.isEmpty();
}

ObjectTables::Objects ObjectTables::all()
{
    Objects found;
    select({wholeObject, u"true"_s}, collectInto(found));
    return found;
}

ObjectTables::Objects ObjectTables::fetch(const ObjectQuery &query) { return select(query, wholeObject); }

ObjectTables::Objects ObjectTables::identify(const ObjectQuery &query)
{
    return select(query, query.condition ? wholeObject : identityOnly);
}

ObjectTables::Objects ObjectTables::belongingsOf(const Objects &owners)
{
    Objects found;
    select({identityOnly, u"owner"_s + amongIds, {idList(owners)}}, collectInto(found));
    return found;
}

// The database keeps no statistics, and would rather read all of an owner's objects than use another index.
std::optional<ObjectIndex> ObjectTables::indexFor(const ObjectQuery &query) const
{
    // Earlier wishes win. For notes of one owner with a given color, sorted by date, they are:
    // owner and color, color alone, owner and date.
    QList<ObjectIndex> wishes;
    for (const QString &attribute : query.equal.keys()) {
        if (query.owner) wishes += {query.entity, attribute, ObjectIndex::WithinOwner};
        wishes += {query.entity, attribute, ObjectIndex::WholeEntity};
    }
    wishes +=
        {query.entity, query.sortedBy, query.owner ? ObjectIndex::WithinOwner : ObjectIndex::WholeEntity};
    const auto declared = std::ranges::find_first_of(wishes, m_indexesOfFile);
    return declared == wishes.end() ? std::nullopt : std::optional(*declared);
}

ObjectTables::Objects ObjectTables::select(const ObjectQuery &query, const QString &columns)
{
    // The entity stands in the text and is not bound, because SQLite takes a partial index only
    // when the query visibly implies its condition.
    Selection selection{columns, u"entity = "_s + sqlText(query.entity), {}, indexFor(query), orderOf(query)};
    // The order of a union may name only result columns, so the sort key becomes one. `objectIn`
    // does not read it.
    if (!query.sortedBy.isEmpty())
        selection.columns += u", %1 as sortKey"_s.arg(sqlAttribute(query.sortedBy));
    if (query.owner) {
        selection.where += u" and owner = ?"_s;
        selection.values += *query.owner;
    }
    for (const auto &[attribute, value] : query.equal.asKeyValueRange()) {
        // The value takes the same way through JSON as those that it is compared with.
        selection.where += u" and %1 is json_extract(?, '$[0]')"_s.arg(sqlAttribute(attribute));
        selection.values += compactJson(QJsonDocument(QJsonArray::fromVariantList({value})));
    }
    // With a condition, SQL would also count the rows that it turns down, so `take` does the
    // counting: with a limit of 2 it stops at the first row after two hits.
    if (query.limit && !query.condition) selection.ending += u" limit %1"_s.arg(*query.limit);

    Objects found;
    const auto take = [&](const QSqlQuery &row) {
        if (found.size() == query.limit) return false;
        if (StoredObject object = objectIn(row); !query.condition || query.condition(object)) found += object;
        return true;
    };
    if (!select(selection, take)) return {};
    if (query.fromEnd) std::ranges::reverse(found);
    return found;
}

bool ObjectTables::select(const Selection &selection, const Database::Visitor &visit)
{
    const QString index = selection.index ? u"indexed by "_s + indexName(*selection.index) : QString();
    // A replaced object 5 is in both `outdated` and `unsaved`: the first half leaves out its old
    // row, the second brings the new one. Both halves hold the same placeholders, hence the
    // doubled values.
    const QString statement =
        u"select %1 from objects %2 where %3 and id not in outdated and id not in removed "
        "union all select %1 from unsaved %2 where %3%4"_s.arg(selection.columns, index, selection.where,
                                                               selection.ending);
    return m_file.runPrepared(statement, selection.values + selection.values, visit);
}

void ObjectTables::insert(const StoredObject &object)
{
    // Bytes would stay a blob even in a text column; the cast stores them as the JSON text that
    // json_extract works on.
    m_file.runPrepared(u"insert or replace into unsaved values (?, ?, ?, cast(? as text))"_s,
                       objectRow(object));
}

void ObjectTables::replace(const StoredObject &object)
{
    m_file.runPrepared(u"insert or ignore into outdated values (?)"_s, {object.id});
    insert(object);
}

void ObjectTables::remove(const Objects &objects)
{
    const QString ids = idList(objects);
    m_file.runPrepared(u"insert or ignore into outdated select value from json_each(?)"_s, {ids});
    m_file.runPrepared(u"delete from unsaved where id"_s + amongIds, {ids});
}

// An id that never reached the file may be given out again after a restart: it must not count as removed.
bool ObjectTables::save()
{
    // The order matters. Say 5 was replaced, 6 is new, 3 was removed, and 9 came and went. The old
    // row 5 goes first, or inserting the new one would break the primary key. If 6 is then the
    // highest id that the file has seen, 3 is listed as removed, while 9 lies above it and is not.
    return runTogether(
        {u"delete from objects where id in (select id from unsaved where id in outdated)"_s,
         u"insert into objects select * from unsaved"_s,
         u"insert or ignore into removed select id from outdated where id not in (select id from unsaved) "
         "and id <= (select seq from sqlite_sequence where name = 'objects')"_s,
         u"delete from outdated"_s, u"delete from unsaved"_s});
}

bool ObjectTables::sweep()
{
    // Both deletions pick the same lowest ids, since the first leaves `removed` alone. With 250
    // rows waiting, three calls take 100, 100 and 50, and the fourth answers false.
    const QString someRemoved =
        u" where id in (select id from removed order by id limit %1)"_s.arg(sweptAtOnce);
    const bool isDue = m_file.query(u"select id from removed limit 1"_s).next();
    return isDue &&
           runTogether({u"delete from objects"_s + someRemoved, u"delete from removed"_s + someRemoved});
}

bool ObjectTables::runTogether(const QStringList &statements)
{
    // The first statement that fails ends the run, and the transaction gets false as its outcome.
    const auto run = [this](const QString &statement) { return m_file.runPrepared(statement); };
    return m_file.transaction([&] { return std::ranges::all_of(statements, run); });
}
