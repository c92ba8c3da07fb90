#pragma once

#include <chat/services/ChatServices.h>

// The groups that every reader of this app is in: its topics, and the app's own.
namespace TopicGroups {

// Gives each a record with the present time and a welcome message, joins it unless the reader is in it, quits
// one that she or he has left, and saves. A reply without topics, or none at all, leaves the app's own group.
void take(const ChatReply &reply);

} // namespace TopicGroups
