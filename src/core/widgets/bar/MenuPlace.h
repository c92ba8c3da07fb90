#pragma once

#include <core/doors/Doors.h>

// What a screen has to know about the main menu that has opened it.
namespace MenuPlace {

constexpr double menuHeight = 49;
// The main menu lies on a screen of the bar, which leaves room for it.
constexpr double roomForMenu(MenuLevel level) { return level == MenuLevel::Bar ? menuHeight : 0; }
// Back to the home, or to the list behind 更多.
void leave(MenuLevel level);

} // namespace MenuPlace
