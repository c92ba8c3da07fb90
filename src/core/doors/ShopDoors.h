#pragma once

#include "Doors.h"

// Shops and their pages.
struct ShopDoors : DoorsOf<ShopDoors>
{
    std::function<ViewController *(const QString &address)> shopPage;
};
