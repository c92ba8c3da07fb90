#pragma once

#include "Doors.h"

// The side drawer, the main menu and the way home.
struct FrameDoors : DoorsOf<FrameDoors>
{
    std::function<void()> toggleDrawer;
    std::function<void()> backToHome;
    std::function<void(bool hidden)> hideMainMenu;
};
