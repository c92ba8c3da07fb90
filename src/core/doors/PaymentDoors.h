#pragma once

#include "Doors.h"

enum class TradePassword { Set, Change, Questions, CustomerService };

// The payment desk and the trade password.
struct PaymentDoors : DoorsOf<PaymentDoors>
{
    std::function<void(TradePassword, ViewController *over)> tradePassword;
};
