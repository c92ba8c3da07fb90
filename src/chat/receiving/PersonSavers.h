#pragma once

#include "ChatDocument.h"

namespace ChatSavers {

// A message of a person, in the standard scene or at a service desk. What customers write at this app's own
// desk is also summed up in the service assistant.
void person(const ZVMessageEntity &message, const ChatDocument &document, bool isOwnDesk);
// A message of the system, or the notice that somebody has come online.
void system(const ZVMessageEntity &message, const ChatDocument &document);

} // namespace ChatSavers
