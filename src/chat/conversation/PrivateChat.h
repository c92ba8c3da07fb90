#pragma once

#include <chat/store/Conversations.h>

class ViewController;

// The way from somebody who is named on a screen to the conversation with her or him.
namespace PrivateChat {

// A stored record stays as it is; a new one gets this name and photo, and is saved.
SMEncUser peer(const PeerKey &key, const QString &name, const QString &photo);
// Pushes it on that screen, while that is the topmost.
void open(const SMEncUser &peer, ViewController *from);

} // namespace PrivateChat
