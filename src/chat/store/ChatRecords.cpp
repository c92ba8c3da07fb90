/*
 * Answers questions about a conversation from its stored texts alone, and joins some of them into
 * the keys for unread counts.
 */
#include "ChatRecords.h"

#include "ChatNames.h"

#include <tuple>

namespace {

QString joinedKey(std::initializer_list<QString> parts)
{
    QString key;
    // A null part still shows in the key: "7", "9", null and "a" give "79(null)a", while an empty
    // part adds nothing.
    for (const QString &part : parts) key += part.isNull() ? u"(null)"_s : part;
    return key;
}

} // namespace

bool SMEncUser::isGroup() const { return is(ChatKinds::group); }

bool SMEncUser::isWithPerson() const { return userType.isEmpty() || is(ChatKinds::service); }

bool SMEncUser::isAtServiceDesk() const
{
    return !sceneType.isEmpty() && sceneType != ChatScenes::standard &&
           sceneType != ChatScenes::advertisement;
}

bool SMEncUser::ranksAbove(const SMEncUser &other) const
{
    // No pin is an empty text and sorts below every pin; equal pins leave the order to the time.
    return std::tie(positionLat, chatTime) > std::tie(other.positionLat, other.chatTime);
}

QString SMEncUser::unreadKeyOf(const QString &owner) const
{
    return joinedKey({userId, owner, sceneType, userAppId});
}

QString SMEncAdv::unreadKey() const { return joinedKey({userId, chatUserId, chatSceneType}); }
