/*
 * Leaves a main-menu screen: one of the bar goes straight home, any other posts backView.
 */
#include "MenuPlace.h"

#include <core/doors/FrameDoors.h>
#include <core/state/Notifications.h>

void MenuPlace::leave(MenuLevel level)
{
    if (level == MenuLevel::Bar) return FrameDoors::open().backToHome();
    NotificationCenter::instance().post(Notifications::backView);
}
