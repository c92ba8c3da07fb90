/*
 * Gives the savers their shared last steps: saving, holding back the acknowledgement when that
 * fails, counting, logging and announcing.
 */
#include "Reception.h"

#include <chat/store/ChatMarkers.h>
#include <chat/store/ChatNames.h>
#include <chat/store/SMCoreDataUtile.h>
#include <chat/store/UnreadCounters.h>
#include <kit/Log.h>
#include <session/LoginAndRegister.h>
#include <session/PushChannel.h>

void Reception::save()
{
    if (chatStore().saveContext()) return;
    qCWarning(moduleLog, "a message could not be saved, and is to come again");
    withhold();
}

void Reception::withhold()
{
    // Without a channel there is no acknowledgement to hold back, and the call does nothing.
    if (PushChannel *channel = session()->pushChannel()) channel->withholdAcknowledgement();
}

void Reception::drop(const ZVMessageEntity &message, const char *reason)
{
    constexpr int longestId = 64;
    // The id comes from outside and may be of any length, so the log gets 64 characters at most.
    qCWarning(moduleLog) << "message" << message.msgid.left(longestId) << "is not stored:" << reason;
}

bool Reception::isInFront(const SMEncUser &conversation)
{
    return ChatMarkers::nrtIsStoreMsg.is(ChatMarkers::conversation(conversation.id));
}

void Reception::count(SMEncUser conversation)
{
    if (isInFront(conversation)) return;
    // Changes only this function's copy; the caller's record keeps its scene.
    conversation.sceneType = ChatScenes::standard;
    UnreadCounters::conversations().raise(conversation.unreadKey());
}

void Reception::announce(NotificationName name, const QVariantMap &userInfo)
{
    NotificationCenter::instance().post(name, {}, userInfo);
}
