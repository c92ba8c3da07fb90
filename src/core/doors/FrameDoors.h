#pragma once

#include "Doors.h"

// The side drawer, the main menu and the way home.
struct FrameDoors : DoorsOf<FrameDoors>
{
    // Empty in an app without a drawer.
    std::function<void()> toggleDrawer;
    // Makes the home the window's root, as the menu's first entry does.
    std::function<void()> backToHome;
    std::function<void(bool hidden)> hideMainMenu;
    // Takes the point off the menu's entry for the reader's own page.
    std::function<void()> hideMorePoint;
    // Lays the list behind "more" and the bar over the window again, after a screen that had the whole of it.
    std::function<void()> restoreMainMenu;
};
