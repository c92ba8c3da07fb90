#pragma once

#include <core/doors/PaymentDoors.h>

// The trade password in "my account".
namespace AccountTradePassword {

// Slides in what serves this purpose.
void showOver(ViewController *account, TradePassword purpose);

} // namespace AccountTradePassword
