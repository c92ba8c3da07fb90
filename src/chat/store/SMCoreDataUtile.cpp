/*
 * Gives typed access to the chat's object store, which is opened at its first use. `ChatEntity`
 * translates between records and stored objects. Conversations are read once into two maps, by id,
 * and answered from there, while messages are fetched from the store each time. Every change
 * therefore goes to the store and, for a conversation, to its map as well; a write that bypassed
 * these methods would leave the map stale. Changes are handed to the store's file by
 * `saveContext`, which the callers time themselves.
 */
#include "SMCoreDataUtile.h"

#include "ChatEntities.h"
#include "ChatNames.h"

#include <QCoreApplication>
#include <algorithm>
#include <kit/storage/Files.h>
#include <kit/storage/ObjectStore.h>

namespace {

// Tells the records that are held in a map from the messages, which are not.
template <typename Record>
constexpr bool isConversation = std::is_same_v<Record, SMEncUser> || std::is_same_v<Record, SMEncAdv>;

template <typename Record>
QString entityName()
{
    return ChatEntity<Record>::get().name;
}

} // namespace

SMCoreDataUtile &SMCoreDataUtile::shareInstance()
{
    static SMCoreDataUtile store;
    return store;
}

SMCoreDataUtile::SMCoreDataUtile()
{
    // Qt runs this while the application object is being destroyed, so the store closes then and
    // does not wait for the end of the static objects.
    qAddPostRoutine([] { shareInstance().applicationWillTerminate(); });
}

// Defined here because destroying `m_store` needs the complete type `ObjectStore`.
SMCoreDataUtile::~SMCoreDataUtile() = default;

QString SMCoreDataUtile::applicationDocumentsDirectory() { return Files::documents(); }

QString SMCoreDataUtile::persistentStoreCoordinator()
{
    return applicationDocumentsDirectory() + u"/SMCommCD.sqlite"_s;
}

QList<ObjectIndex> SMCoreDataUtile::managedObjectModel()
{
    // The indexes follow the queries below: `chatTime` for the newest messages, `msgGuid` for
    // `message`, and `msgType` for `tradeCards`, which exists for `SMEncChat` only.
    return {{entityName<SMEncChat>(), u"chatTime"_s, ObjectIndex::WithinOwner},
            {entityName<SMEncChat>(), u"msgGuid"_s, ObjectIndex::WithinOwner},
            {entityName<SMEncChat>(), u"msgType"_s, ObjectIndex::WithinOwner},
            {entityName<SMEncAdvChat>(), u"chatTime"_s, ObjectIndex::WithinOwner},
            {entityName<SMEncAdvChat>(), u"msgGuid"_s, ObjectIndex::WithinOwner}};
}

ObjectStore &SMCoreDataUtile::managedObjectContext()
{
    // The signals are connected once for each store that is opened. After
    // `applicationWillTerminate` the next call opens a new one.
    if (m_store) return *m_store;
    m_store = std::make_unique<ObjectStore>(persistentStoreCoordinator(), managedObjectModel());
    connect(m_store.get(), &ObjectStore::changed, this, &SMCoreDataUtile::changed);
    connect(m_store.get(), &ObjectStore::damagedFileSetAside, this, [this] {
        // The maps still hold records of the damaged file. They go before the signals are sent, so
        // that a listener who reads at once gets what the store holds now.
        forgetConversations();
        m_hasUntoldDamage = true;
        Q_EMIT damagedFileSetAside();
        Q_EMIT changed();
    });
    return *m_store;
}

// A store that was never opened has nothing to save; that counts as success and does not open it.
bool SMCoreDataUtile::saveContext() { return !m_store || m_store->save(); }

void SMCoreDataUtile::applicationWillTerminate()
{
    m_store.reset();
    // The maps must not outlive the store they were read from, or a store opened later would be
    // answered with old records.
    forgetConversations();
    m_hasUntoldDamage = false;
}

// Reports the damage once: the flag is cleared as it is read, so a second call returns false.
bool SMCoreDataUtile::takeDamageReport() { return std::exchange(m_hasUntoldDamage, false); }

void SMCoreDataUtile::forgetConversations()
{
    // An unset map means not read yet, unlike an empty one, which means that there are no
    // conversations. The next use reads them again.
    m_users.reset();
    m_advertisements.reset();
}

template <typename Record>
QList<Record> SMCoreDataUtile::fetch(ObjectQuery query)
{
    // The entity follows from the record type, so callers leave it out of their query.
    query.entity = entityName<Record>();
    QList<Record> records;
    for (const StoredObject &object : managedObjectContext().fetch(query))
        records << ChatEntity<Record>::get().record(object);
    return records;
}

template <typename Conversation>
QMap<qint64, Conversation> &SMCoreDataUtile::conversations()
{
    // Picks the map by its type, so a record type that has no map does not compile.
    auto &known = std::get<std::optional<QMap<qint64, Conversation>> &>(std::tie(m_users, m_advertisements));
    if (known) return *known;
    known.emplace();
    for (const Conversation &one : fetch<Conversation>({})) known->insert(one.id, one);
    return *known;
}

template <typename Conversation>
QList<Conversation> SMCoreDataUtile::all(const std::function<bool(const Conversation &)> &fits)
{
    // Pointers into the map spare copying the records that do not fit. `fits` must therefore leave
    // the store unchanged while this runs.
    std::vector<const Conversation *> fitting;
    for (const Conversation &one : std::as_const(conversations<Conversation>()))
        if (!fits || fits(one)) fitting.push_back(&one);
    // Oldest first, with conversations without a time before all others. Equal times keep the
    // order of their ids.
    std::ranges::stable_sort(fitting, std::less(), &Conversation::chatTime);
    QList<Conversation> sorted;
    sorted.reserve(qsizetype(fitting.size()));
    for (const Conversation *one : fitting) sorted << *one;
    return sorted;
}

template <typename Record>
std::optional<Record> SMCoreDataUtile::find(qint64 id)
{
    if constexpr (isConversation<Record>) {
        const QMap<qint64, Record> &known = conversations<Record>();
        return known.contains(id) ? std::optional(known[id]) : std::nullopt;
    } else {
        const std::optional<StoredObject> object = managedObjectContext().object(id);
        // Ids are looked up without an entity, so the id of another kind of record must be turned
        // away here.
        if (!object || object->entity != entityName<Record>()) return std::nullopt;
        return ChatEntity<Record>::get().record(*object);
    }
}

template <typename Record>
Record SMCoreDataUtile::insert(const Record &record)
{
    Record stored = record;
    // The store assigns the id. Callers must go on with the returned copy, since their own record
    // does not have it.
    stored.id = managedObjectContext().insert(ChatEntity<Record>::get().object(record)).id;
    // Should this call be the one that reads the map, the new record may already be in it;
    // inserting by id replaces it and makes no double.
    if constexpr (isConversation<Record>) conversations<Record>().insert(stored.id, stored);
    return stored;
}

template <typename Message>
Message SMCoreDataUtile::append(Message message)
{
    const qint64 conversation = message.*ChatEntity<Message>::get().conversation;
    // At most one round. A message never sorts before those already there: after one of
    // "1700000300", a message that claims "1700000200" is stored with "1700000300". In an empty
    // conversation the time stays as it is.
    for (const Message &newest : newestMessages<Message>(conversation, 1))
        message.chatTime = std::max(message.chatTime, newest.chatTime);
    return insert(message);
}

template <typename Record>
std::optional<Record> SMCoreDataUtile::change(qint64 id, const std::function<void(Record &)> &edit)
{
    std::optional<Record> record = find<Record>(id);
    if (!record) return record;
    edit(*record);
    // Whatever `edit` does to the id is undone, so that the update reaches the record that was
    // asked for.
    record->id = id;
    managedObjectContext().update(ChatEntity<Record>::get().object(*record));
    // The edit was made on a copy, so the map needs the result too.
    if constexpr (isConversation<Record>) conversations<Record>().insert(id, *record);
    return record;
}

void SMCoreDataUtile::remove(qint64 id)
{
    managedObjectContext().remove(id);
    // The id may belong to any kind of record; removing one that a map does not have changes
    // nothing. Maps not read yet stay so.
    if (m_users) m_users->remove(id);
    if (m_advertisements) m_advertisements->remove(id);
}

template <typename Message>
QList<Message> SMCoreDataUtile::newestMessages(qint64 conversation, int count)
{
    // Counts the limit from the end of the time order, so that the latest messages are taken and
    // not the first ones.
    return fetch<Message>(
        {.owner = conversation, .sortedBy = u"chatTime"_s, .limit = count, .fromEnd = true});
}

template <typename Message>
std::optional<Message> SMCoreDataUtile::message(qint64 conversation, const QString &guid)
{
    // An empty guid identifies no message, so it is not looked up.
    if (guid.isEmpty()) return std::nullopt;
    const auto found = fetch<Message>({.owner = conversation, .equal = {{u"msgGuid"_s, guid}}, .limit = 1});
    return found.isEmpty() ? std::nullopt : std::optional(found.first());
}

std::optional<SMEncChat> SMCoreDataUtile::lastMessageTo(qint64 conversation, const QString &userId)
{
    // `receiverid` is whom a message was addressed to. `findPeer` relies on this to learn when the
    // reader last wrote to an agent, even in a conversation that has another agent's id by now.
    const QList<SMEncChat> found = fetch<SMEncChat>({.owner = conversation,
                                                     .equal = {{u"receiverid"_s, userId}},
                                                     .sortedBy = u"chatTime"_s,
                                                     .limit = 1,
                                                     .fromEnd = true});
    return found.isEmpty() ? std::nullopt : std::optional(found.first());
}

QList<SMEncChat> SMCoreDataUtile::tradeCards(qint64 conversation)
{
    return fetch<SMEncChat>({.owner = conversation,
                             .equal = {{u"msgType"_s, QString(MessageMarks::tradeCard)}},
                             .sortedBy = u"chatTime"_s});
}

void SMCoreDataUtile::removeMessages(qint64 conversation, qint64 sparedMessage)
{
    // Both message entities are searched, so the caller need not say which kind of conversation it
    // is.
    for (const QString &entity : {entityName<SMEncChat>(), entityName<SMEncAdvChat>()})
        managedObjectContext().removeAll({entity, conversation}, sparedMessage);
}

void SMCoreDataUtile::moveAdMessages(qint64 from, qint64 to)
{
    // The loop edits fetched copies, so changing an owner does not disturb it. Only the messages
    // move; the conversation `from` stays.
    for (StoredObject message : managedObjectContext().fetch({entityName<SMEncAdvChat>(), from})) {
        message.owner = to;
        managedObjectContext().update(message);
    }
}

// The template bodies are in this file, so other files can link only to the combinations listed
// here. A new record type, or a new use of an old one, needs its own line.
template QList<SMEncUser> SMCoreDataUtile::all(const std::function<bool(const SMEncUser &)> &);
template QList<SMEncAdv> SMCoreDataUtile::all(const std::function<bool(const SMEncAdv &)> &);
template std::optional<SMEncUser> SMCoreDataUtile::find(qint64);
template SMEncUser SMCoreDataUtile::insert(const SMEncUser &);
template std::optional<SMEncUser> SMCoreDataUtile::change(qint64, const std::function<void(SMEncUser &)> &);
template std::optional<SMEncAdv> SMCoreDataUtile::find(qint64);
template SMEncAdv SMCoreDataUtile::insert(const SMEncAdv &);
template std::optional<SMEncAdv> SMCoreDataUtile::change(qint64, const std::function<void(SMEncAdv &)> &);
template std::optional<SMEncChat> SMCoreDataUtile::find(qint64);
template SMEncChat SMCoreDataUtile::insert(const SMEncChat &);
template SMEncChat SMCoreDataUtile::append(SMEncChat);
template std::optional<SMEncChat> SMCoreDataUtile::change(qint64, const std::function<void(SMEncChat &)> &);
template std::optional<SMEncAdvChat> SMCoreDataUtile::find(qint64);
template SMEncAdvChat SMCoreDataUtile::insert(const SMEncAdvChat &);
template SMEncAdvChat SMCoreDataUtile::append(SMEncAdvChat);
template std::optional<SMEncAdvChat> SMCoreDataUtile::change(qint64,
                                                             const std::function<void(SMEncAdvChat &)> &);
template QList<SMEncChat> SMCoreDataUtile::newestMessages(qint64, int);
template std::optional<SMEncChat> SMCoreDataUtile::message(qint64, const QString &);
template QList<SMEncAdvChat> SMCoreDataUtile::newestMessages(qint64, int);
template std::optional<SMEncAdvChat> SMCoreDataUtile::message(qint64, const QString &);
