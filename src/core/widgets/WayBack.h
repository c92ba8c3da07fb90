#pragma once

#include "CustomNav.h"

class ViewController;

// The bar of a pushed screen. Its arrow pops the screen, as long as that is the topmost.
CustomNav *barWithWayBack(const QString &title, ViewController *screen,
                          const QString &arrow = u"top-fanhuinew"_s);
void popIfTopmost(ViewController *screen);
