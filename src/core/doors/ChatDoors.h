#pragma once

#include "Doors.h"

// Conversations.
struct ChatDoors : DoorsOf<ChatDoors>
{
    std::function<void()> makeChatStore;
    std::function<ViewController *()> chat;
    // The chat's red envelope behind a tapped notification: forgets its unread mark and opens it over the
    // window.
    std::function<void(const QString &messageId)> redEnvelope;
};
