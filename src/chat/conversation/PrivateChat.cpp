/*
 * Finds or creates the stored record of a named person and pushes the conversation screen for it;
 * name, photo and app id are filled in for a new record alone.
 */
#include "PrivateChat.h"

#include <chat/services/ConversationSettings.h>
#include <chat/store/SMCoreDataUtile.h>
#include <kit/screens/NavigationController.h>

SMEncUser PrivateChat::peer(const PeerKey &key, const QString &name, const QString &photo)
{
    if (key.userId.isEmpty()) return {};
    const SMEncUser found = Conversations::peer(key, [&](SMEncUser &user, bool isNew) {
        if (!isNew) return;
        user.userName = name;
        user.userPhoto = photo;
        user.userAppId = ChatOwner::appId();
    });
    chatStore().saveContext();
    return found;
}

void PrivateChat::open(const SMEncUser &peer, ViewController *from)
{
    // Once another screen lies on top, a second tap pushes nothing.
    if (!peer.id || !from->isOnTop()) return;
    from->navigationController()->push(conversationScreen(ConversationSettings::of(peer)));
}
