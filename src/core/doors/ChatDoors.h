#pragma once

#include "Doors.h"

#include <QColor>

// Conversations. Screens are handed out, and the caller shows them.
struct ChatDoors : DoorsOf<ChatDoors>
{
    // At the start of the app, before any message can arrive.
    Door<void()> makeChatStore;
    // The lists of conversations, a kept screen. It leaves room for a bar of that height at its bottom, and
    // has a back button when one is asked for.
    Door<ViewController *(const QString &title, const QColor &, double tabBarHeight, bool back)> chat;
    // The conversation with one person; none without a user id or an app id.
    Door<ViewController *(const QString &userId, const QString &name, const QString &photo,
                          const QString &appId)>
        chatWith;
    // The group that talks about an item, in a navigation of its own; none without an id.
    Door<ViewController *(const QString &id, const QString &title, bool sameApp, const QColor &)> groupChat;
    // The service desk of an app's owner. Always answers once, with a screen or none, unless the context is
    // gone.
    Door<void(const QString &appId, const QColor &, QObject *context,
              std::function<void(ViewController *)> answer)>
        ownerChat;
    // The red envelope behind a tapped notification: forgets its unread mark and opens it over the window.
    Door<void(const QString &messageId)> redEnvelope;
};
