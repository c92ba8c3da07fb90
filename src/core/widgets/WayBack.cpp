/*
 * Joins a bar's arrow to a guarded pop, so that an arrow pressed while another screen is on top
 * pops nothing.
 */
#include "WayBack.h"

#include <kit/screens/NavigationController.h>

CustomNav *barWithWayBack(const QString &title, ViewController *screen, const QString &arrow)
{
    return CustomNav::moreDetailCustomNav(title, screen, arrow, [screen] { popIfTopmost(screen); });
}

void popIfTopmost(ViewController *screen)
{
    NavigationController *navigation = screen->navigationController();
    if (navigation && navigation->top() == screen) navigation->pop();
}
