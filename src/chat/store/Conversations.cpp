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

namespace {

// Where the reader has never written to that person, only what fits exactly will do.
std::optional<SMEncUser> writtenInLast(const QList<SMEncUser> &found, const PeerKey &key,
                                       const std::function<bool(const SMEncUser &)> &isExact)
{
    std::optional<SMEncUser> last;
    QString lastTime;
    for (const SMEncUser &one : found) {
        const std::optional<SMEncChat> written = chatStore().lastMessageTo(one.id, key.userId);
        const QString time = written ? written->chatTime : QString();
        if (time < lastTime || (!written && !isExact(one))) continue;
        last = one;
        lastTime = time;
    }
    return last;
}

} // namespace

std::optional<SMEncUser> findPeer(const PeerKey &key)
{
    const auto isExact = [&key](const SMEncUser &user) {
        const bool isOfAnyApp = !key.userAppId || user.is(ChatKinds::service);
        return user.userId == key.userId &&
               (isOfAnyApp || ChatOwner::appOf(user.userAppId) == ChatOwner::appOf(*key.userAppId));
    };
    const auto mayBe = [&, owner = ChatOwner::userId()](const SMEncUser &user) {
        if (!user.isWithPerson() || user.chatUserId != owner || user.sceneType != key.sceneType) return false;
        const bool isOfDesk = user.userId == key.userId || (key.writes && user.is(ChatKinds::service));
        return isExact(user) || (isOfDesk && user.isAtServiceDesk());
    };
    const QList<SMEncUser> found = chatStore().all<SMEncUser>(mayBe);
    return found.size() == 1 && isExact(found.first()) ? found.first() : writtenInLast(found, key, isExact);
}

SMEncUser peer(const PeerKey &key, const Describe &describe)
{
    if (const std::optional<SMEncUser> stored = findPeer(key))
        return *chatStore().change<SMEncUser>(stored->id, [&](SMEncUser &user) { describe(user, false); });
    SMEncUser user{.userId = key.userId,
                   .chatUserId = ChatOwner::userId(),
                   .sceneType = key.sceneType,
                   .userAppId = ChatOwner::appOf(key.userAppId.value_or(QString()))};
    describe(user, true);
    return chatStore().insert(user);
}

std::optional<SMEncUser> findGroup(const QString &groupId)
{
    return chatStore().first<SMEncUser>([&groupId, owner = ChatOwner::userId()](const SMEncUser &user) {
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
    if (!cleared) return;
    const std::optional<SMEncChat> welcome = cleared->isGroup() ? welcomeOf(*cleared) : std::nullopt;
    chatStore().removeMessages(id, welcome ? welcome->id : 0);
}

} // namespace Conversations
