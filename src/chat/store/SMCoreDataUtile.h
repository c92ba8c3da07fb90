#pragma once

#include "ChatRecords.h"

#include <QMap>
#include <QObject>
#include <functional>
#include <kit/storage/StoredObject.h>
#include <memory>
#include <optional>

class ObjectStore;

// The chat's store, with the conversations and messages of every reader who has used this phone. Its file is
// opened at the first question. Conversations are few and are kept in memory, so asking for them is cheap;
// messages are many and are only ever read through an index.
//
// A change is seen at once, and is on the disk after `saveContext`, or when the app leaves the front or ends.
class SMCoreDataUtile : public QObject
{
    Q_OBJECT
public:
    static SMCoreDataUtile &shareInstance();
    ~SMCoreDataUtile() override;

    // The conversations of all readers, the oldest `chatTime` first; before them those without one.
    static QList<SMEncUser> AllUsers() { return shareInstance().all<SMEncUser>(); }
    static QList<SMEncAdv> AllAdUsers() { return shareInstance().all<SMEncAdv>(); }
    // Of the conversations that fit, in the same order.
    template <typename Conversation>
    QList<Conversation> all(const std::function<bool(const Conversation &)> &fits = {});
    template <typename Conversation>
    std::optional<Conversation> first(const std::function<bool(const Conversation &)> &fits)
    {
        const QList<Conversation> found = all(fits);
        return found.isEmpty() ? std::nullopt : std::optional(found.first());
    }

    // For each of the four records.
    template <typename Record>
    std::optional<Record> find(qint64 id);
    // Answers the record with its id: 0 for a message whose conversation has been removed.
    template <typename Record>
    Record insert(const Record &record);
    // The same for a message that is said now. It gets no earlier time than the newest of its conversation:
    // that may come from a clock that ran ahead, and would hide it.
    template <typename Message>
    Message append(Message message);
    // Edits the record as it is stored now, and answers what it has become; nothing when it is gone.
    //     store.change<SMEncUser>(id, [](SMEncUser &user) { user.positionLat = {}; });
    template <typename Record>
    std::optional<Record> change(qint64 id, const std::function<void(Record &)> &edit);
    // A conversation takes its messages with it.
    void remove(qint64 id);

    // For SMEncChat and SMEncAdvChat. The last so many of a conversation, the oldest of them first.
    template <typename Message>
    QList<Message> newestMessages(qint64 conversation, int count);
    // By its `msgGuid`; an empty one is never found.
    template <typename Message>
    std::optional<Message> message(qint64 conversation, const QString &guid);
    // The same in a conversation of either kind: `use` gets the message, if there is one.
    template <typename Use>
    void withMessage(qint64 conversation, const QString &guid, Use use)
    {
        if (const std::optional<SMEncChat> said = message<SMEncChat>(conversation, guid))
            use(*said);
        else if (const std::optional<SMEncAdvChat> offered = message<SMEncAdvChat>(conversation, guid))
            use(*offered);
    }
    // The newest that the reader has written to that person.
    std::optional<SMEncChat> lastMessageTo(qint64 conversation, const QString &userId);
    // The oldest first.
    QList<SMEncChat> tradeCards(qint64 conversation);
    // Of a conversation of either kind; its record stays as it is.
    void removeMessages(qint64 conversation, qint64 sparedMessage = 0);
    void moveAdMessages(qint64 from, qint64 to);

    // All changes or none; false when they could not be written. They stay visible and wait for the next
    // save.
    bool saveContext();
    // Saves and closes the file. The next question opens the one of the present home folder.
    void applicationWillTerminate();
    // True once after a damaged file was set aside, for the screen that tells the reader.
    bool takeDamageReport();

    // The store below. Conversations must not be changed there: the copies in memory would not follow.
    ObjectStore &managedObjectContext();
    // The indexes of the entities.
    static QList<ObjectIndex> managedObjectModel();
    // The path of the file.
    static QString persistentStoreCoordinator();
    static QString applicationDocumentsDirectory();

Q_SIGNALS:
    // Once for a turn of the event loop in which any record came, went or changed, after it.
    void changed();
    // Everything that was stored is gone.
    void damagedFileSetAside();

private:
    SMCoreDataUtile();
    void forgetConversations();
    template <typename Conversation>
    QMap<qint64, Conversation> &conversations();
    template <typename Record>
    QList<Record> fetch(ObjectQuery query);

    std::unique_ptr<ObjectStore> m_store;
    std::optional<QMap<qint64, SMEncUser>> m_users;
    std::optional<QMap<qint64, SMEncAdv>> m_advertisements;
    bool m_hasUntoldDamage = false;
};

inline SMCoreDataUtile &chatStore() { return SMCoreDataUtile::shareInstance(); }
