/*
 * Finds, makes and changes the reader's conversations on top of `chatStore()`. A lookup first
 * filters the conversation records by owner, scene and kind, and turns to the stored messages only
 * when that leaves a doubt. `peer` and `group` build on the lookups and insert a record when
 * nothing is found; the other functions take the id of such a record and edit it in the store.
 */
#include "Conversations.h"

#include "ChatTexts.h"
#include "SMCoreDataUtile.h"

#include <core/state/UserControl.h>
#include <kit/storage/Bundle.h>

QString ChatOwner::userId() { return UserControl::userId(); }

QString ChatOwner::ofAdvertisements() { return UserControl::hasCerUserLogin() ? userId() : guest; }

QString ChatOwner::appId() { return Bundle::infoText(Bundle::appId); }

QString ChatOwner::appOf(const QString &named) { return named.isEmpty() ? appId() : named; }

namespace Conversations {

std::optional<SMEncUser> findPeer(const PeerKey &key)
{
    const auto isOfApp = [&key](const SMEncUser &user) {
        // Both sides go through `appOf`, so a record without an app equals a key that names this
        // one.
        return !key.userAppId || ChatOwner::appOf(user.userAppId) == ChatOwner::appOf(*key.userAppId);
    };
    const auto mayBe = [&, owner = ChatOwner::userId()](const SMEncUser &user) {
        if (!user.isWithPerson() || user.chatUserId != owner || user.sceneType != key.sceneType) return false;
        if (user.userId == key.userId) return user.isAtServiceDesk() || isOfApp(user);
        // When the person writes, a service conversation that now bears another agent's `userId`
        // is a candidate too. It counts below only if the reader has written to this person in it.
        return key.writes && user.is(ChatKinds::service);
    };
    const QList<SMEncUser> found = chatStore().all<SMEncUser>(mayBe);
    // A single candidate under the person's own id needs no look at the messages.
    if (found.size() == 1 && found.first().userId == key.userId) return found.first();

    std::optional<SMEncUser> best;
    std::pair<QString, bool> bestRank;
    for (const SMEncUser &one : found) {
        const std::optional<SMEncChat> written = chatStore().lastMessageTo(one.id, key.userId);
        // The time of the reader's last message to the person decides, and the app only breaks a
        // tie. Having written at "1700000200" beats "1700000100" whatever the apps are; never
        // having written is an empty time and ranks lowest.
        const std::pair rank(written ? written->chatTime : QString(), isOfApp(one));
        // Only a lower rank is skipped, so of equals the later one wins. As `all` sorts by
        // `chatTime`, that is the conversation with the latest time.
        if ((!written && one.userId != key.userId) || rank < bestRank) continue;
        best = one;
        bestRank = rank;
    }
    return best;
}

SMEncUser peer(const PeerKey &key, const Describe &describe)
{
    if (const std::optional<SMEncUser> stored = findPeer(key))
        return *chatStore().change<SMEncUser>(stored->id, [&](SMEncUser &user) { describe(user, false); });
    SMEncUser user{.userId = key.userId,
                   .chatUserId = ChatOwner::userId(),
                   .sceneType = key.sceneType,
                   .userAppId = ChatOwner::appOf(key.userAppId.value_or(QString()))};
    // `describe` runs after the key's fields are set and before the insert, so it may replace
    // them, and the store gets the finished record.
    describe(user, true);
    return chatStore().insert(user);
}

std::optional<SMEncUser> findGroup(const QString &groupId)
{
    return chatStore().first<SMEncUser>([&groupId, owner = ChatOwner::userId()](const SMEncUser &user) {
        // The id alone does not suffice, for a person's conversation may bear the same `userId`.
        return user.userId == groupId && user.chatUserId == owner && user.isGroup();
    });
}

SMEncUser group(const QString &groupId, const QString &name, const QString &userPosition)
{
    if (const std::optional<SMEncUser> stored = findGroup(groupId)) return *stored;
    return chatStore().insert(SMEncUser{.userId = groupId,
                                        .chatUserId = ChatOwner::userId(),
                                        .sceneType = ChatScenes::standard,
                                        .userAppId = ChatOwner::appId(),
                                        .userType = ChatKinds::group,
                                        .userName = name,
                                        .userPosition = userPosition,
                                        .userSex = GroupStates::sounds,
                                        .positonLong = GroupStates::vibrates,
                                        .tradeImage = GroupStates::notJoined});
}

std::optional<SMEncChat> welcomeOf(const SMEncUser &group)
{
    return chatStore().message<SMEncChat>(group.id, group.userId);
}

void stamp(qint64 id, const QString &sceneId)
{
    chatStore().change<SMEncUser>(id, [&](SMEncUser &user) {
        user.chatTime = ChatTime::nowInSeconds();
        user.sceneType = sceneId;
    });
}

void setPreview(qint64 id, const QString &preview)
{
    chatStore().change<SMEncUser>(id, [&](SMEncUser &user) { user.lastChatContent = preview; });
}

void clear(qint64 id)
{
    const std::optional<SMEncUser> cleared = chatStore().change<SMEncUser>(id, [](SMEncUser &user) {
        user.chatTime = user.positionLat = {};
        if (user.isGroup()) user.lastChatContent = {};
    });
    // An unknown id ends here, before any message is removed.
    if (!cleared) return;
    // The welcome message is looked up before the removal, because its record id is what spares
    // it.
    const std::optional<SMEncChat> welcome = cleared->isGroup() ? welcomeOf(*cleared) : std::nullopt;
    chatStore().removeMessages(id, welcome ? welcome->id : 0);
}

} // namespace Conversations
