#pragma once

#include <core/doors/Doors.h>

// What a shop's screen has to know about the menu that has opened it.
namespace MenuPlace {

// The main menu lies on a screen of the bar, which leaves room for it.
double roomForMenu(MenuLevel level);
// Back to the home, or to the list behind "more".
void leave(MenuLevel level);

} // namespace MenuPlace
