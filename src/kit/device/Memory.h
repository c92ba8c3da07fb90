#pragma once

namespace Memory {

// The allocator keeps what was freed, most of all what other threads had taken. Who has let go of many
// pictures calls this: a moment later, off the main thread, the free pages go back to the system.
void giveBackSoon();

} // namespace Memory
