#pragma once

#include "Doors.h"

// The community square.
struct SquareDoors : DoorsOf<SquareDoors>
{
    std::function<ViewController *()> square;
};
