/*
 * Builds title bars whose arrow pops a pushed screen or goes through MenuPlace::leave, depending
 * on how the screen was opened.
 */
#include "WayBack.h"

#include "MenuPlace.h"

#include <kit/screens/NavigationController.h>

CustomNav *barWithWayBack(const QString &title, ViewController *screen, const QString &arrow)
{
    return CustomNav::moreDetailCustomNav(title, screen, arrow, [screen] { popIfTopmost(screen); });
}

CustomNav *barWithWayBack(const QString &title, ViewController *screen, MenuLevel level)
{
    if (level == MenuLevel::Bar) return CustomNav::customNav(title, screen);
    return CustomNav::moreDetailCustomNav(title, screen, u"top-fanhuinew"_s,
                                          [level] { MenuPlace::leave(level); });
}

void popIfTopmost(ViewController *screen)
{
    // Without the comparison, a late tap would pop whichever screen has since come on top.
    NavigationController *navigation = screen->navigationController();
    if (navigation && navigation->top() == screen) navigation->pop();
}
