/*
 * Decides by the menu's level: a screen of the bar leaves 49 free and goes home, another leaves
 * nothing free and posts backView.
 */
#include "MenuPlace.h"

#include <core/doors/FrameDoors.h>
#include <core/state/Notifications.h>

namespace MenuPlace {

double roomForMenu(MenuLevel level)
{
    constexpr double menuHeight = 49;
    return level == MenuLevel::Bar ? menuHeight : 0;
}

void leave(MenuLevel level)
{
    if (level == MenuLevel::Bar) return FrameDoors::open().backToHome();
    NotificationCenter::instance().post(Notifications::backView);
}

} // namespace MenuPlace
