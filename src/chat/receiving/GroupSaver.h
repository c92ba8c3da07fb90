#pragma once

#include <session/ZVMessageEntity.h>

namespace ChatSavers {

// A message of a group. That of the open group is stored without a sound or a count, and handed to its
// screen.
void group(const ZVMessageEntity &message);

} // namespace ChatSavers
