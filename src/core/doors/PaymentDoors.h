#pragma once

#include "Doors.h"

#include <QColor>
#include <QVariantMap>

enum class TradePassword { Set, Change, Questions, CustomerService };

// The payment desk and the trade password.
struct PaymentDoors : DoorsOf<PaymentDoors>
{
    // Pushes the desk's screens over the one that asks. `paid` tells how the payment ended, unless that
    // screen is gone; a payment that is given up before the desk has acted does not end.
    using Payment = Door<void(const QVariantMap &dictionary, ViewController *screen, const QColor &,
                              std::function<void(bool paid)> paid)>;

    // Dictionary: "UserID", "amountMoney", "payee", "payId", "payorInfoDefault", "outTradeId", "notifyUrl",
    // "AppId".
    Payment payWithCoins;
    // Dictionary: "outTradeId", "payeeId", "money", "subject", "appId", "notifyUrl".
    Payment payOnline;
    // No desk opens any more for what the screen has asked for. One that is open stays.
    Door<void(ViewController *screen)> giveUp;
    // Slides in over "my account".
    Door<void(TradePassword, ViewController *over)> tradePassword;
    // The screen on which somebody who cashes out sets a first trade password; it pops itself afterwards.
    Door<ViewController *(const QColor &bar, const QColor &button)> firstTradePassword;
};
