/*
 * Describes a menu entry's web page by one flag, whether it lies over the window. The flag hides
 * or shows the back button, gives "关闭" its action or none, and decides whether the close hook does
 * anything.
 */
#include "MenuPage.h"

#include <core/widgets/bar/MenuPlace.h>

WebDescription menuPageDescription(const ZVMenu &menu, WebScreen *screen)
{
    const bool closes = menu.isOverWindow();
    const auto toTheList = [closes] {
        if (closes) MenuPlace::leave(MenuLevel::List);
    };
    const CustomNav::Button backButton{.action = [screen] { screen->back(); }, .hidden = !closes};
    const CustomNav::Button closeButton{closes ? CustomNav::Action(toTheList) : nullptr, u"关闭"_s};
    return {.nav = CustomNav::menuCommonCustomNav(menu.title, screen, backButton, closeButton),
            .bottomRoom = MenuPlace::roomForMenu(menu.menuLevel()),
            .pageName = u"menu page"_s,
            .start = PageRequest{menu.value},
            .close = toTheList};
}
