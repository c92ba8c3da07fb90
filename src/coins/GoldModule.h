#pragma once

#include "GMInitParameters.h"
#include "GoldModuleCommHelp.h"

// The way into the coin screens.
class GoldModule
{
public:
    // The user's balance as the coins' home has last shown it, in digits; empty before that.
    static QString &_userBalance();
};
