#pragma once

#include "ChatRecords.h"

// The three records of the present reader that each stand for many conversations in the recent list. One that
// is missing is made, and not saved.
namespace Assistants {

// "红包": the advertisements and red packets that the reader got.
SMEncUser redPacket();
// "客服助手": the customers who wrote to the reader as a service agent.
SMEncUser service();
// "红包助手": the advertisements whose agent the reader is.
SMEncUser redPacketService();

// Makes all three. An official account first takes over the row of the advertisements that came before its
// login, unless that is pinned.
void prepare();

} // namespace Assistants
