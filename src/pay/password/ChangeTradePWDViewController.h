#pragma once

#include "TradePasswordForm.h"

// Slides in over "my account" and replaces the trade password.
class ChangeTradePWDViewController : public TradePasswordForm
{
    Q_OBJECT
public:
    ChangeTradePWDViewController();
};

// The same for a reader who has none yet.
class ZVLRSetTradePWDViewController : public TradePasswordForm
{
    Q_OBJECT
public:
    ZVLRSetTradePWDViewController();
};
