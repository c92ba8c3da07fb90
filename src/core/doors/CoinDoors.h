#pragma once

#include "Doors.h"

// Gold coins and their games.
struct CoinDoors : DoorsOf<CoinDoors>
{
    std::function<ViewController *()> lottery;
    std::function<ViewController *()> recharge;
};
