#include "Conversations.h"

#include "ChatTexts.h"
#include "SMCoreDataUtile.h"

#include <core/state/UserControl.h>
#include <kit/storage/Bundle.h>

QString ChatOwner::userId() { return UserControl::userId(); }

QString ChatOwner::ofAdvertisements() { return UserControl::hasCerUserLogin() ? userId() : guest; }

QString ChatOwner::appId() { return Bundle::infoText(Bundle::appId); }

namespace Conversations {

std::optional<SMEncUser> findPeer(const PeerKey &key)
{
    return chatStore().first<SMEncUser>([&key, owner = ChatOwner::userId()](const SMEncUser &user) {
        return user.userId == key.userId && user.chatUserId == owner && user.sceneType == key.sceneType &&
               (!key.userAppId || user.userAppId == *key.userAppId);
    });
}

SMEncUser peer(const PeerKey &key, const Describe &describe)
{
    if (const std::optional<SMEncUser> stored = findPeer(key))
        return *chatStore().change<SMEncUser>(stored->id, [&](SMEncUser &user) { describe(user, false); });
    SMEncUser user{.userId = key.userId,
                   .chatUserId = ChatOwner::userId(),
                   .sceneType = key.sceneType,
                   .userAppId = key.userAppId.value_or(QString())};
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
