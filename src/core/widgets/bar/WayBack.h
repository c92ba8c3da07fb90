#pragma once

#include "CustomNav.h"

class ViewController;
enum class MenuLevel;

// The bar of a pushed screen. Its arrow pops the screen, as long as that is the topmost.
CustomNav *barWithWayBack(const QString &title, ViewController *screen,
                          const QString &arrow = u"top-fanhuinew"_s);
// The bar of a screen that the main menu has opened. From the list behind 更多 its arrow leads back there; a
// screen of the bar at the bottom has none.
CustomNav *barWithWayBack(const QString &title, ViewController *screen, MenuLevel level);
void popIfTopmost(ViewController *screen);
