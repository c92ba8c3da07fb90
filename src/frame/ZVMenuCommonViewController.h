#pragma once

#include "ZVMenu.h"

class ViewController;

// Opens what the menu's entries stand for. An entry of the bar makes its screen the window's root, with the
// bar on it; one of the list lays it over the window.
class ZVMenuCommonViewController
{
public:
    static void open(const ZVMenu &menu);
    // The entry leads to another app, and the reader stays where he is.
    static bool opensElsewhere(const ZVMenu &menu);

    static void toSquare(const ZVMenu &menu);
    static void toTouGao(const ZVMenu &menu);
    static void toGoodLuck(const ZVMenu &menu);
    // The lottery was left.
    static void leftReturnMethod();

    static void show(ViewController *screen, const ZVMenu &menu);

private:
    static void toChat(const ZVMenu &menu);
    static void toMorePage(const ZVMenu &menu);
    static void toMoreList();
};
