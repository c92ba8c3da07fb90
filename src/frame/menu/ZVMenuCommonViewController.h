#pragma once

#include "ZVMenu.h"

#include <kit/screens/ScreenList.h>

class ViewController;

// Opens what the menu's entries stand for. An entry of the bar makes its screen the window's root, with the
// bar on it; one of the list lays it over the window.
class ZVMenuCommonViewController
{
public:
    static void open(const ZVMenu &menu);
    // Not so for an entry that leads to another app or nowhere: then the present screen stays.
    static bool showsAScreen(const ZVMenu &menu);

    static void toChat(const ZVMenu &menu);
    static void toMorePage(const ZVMenu &menu); // 我的
    static void toMoreList();                   // 更多
    static void toSquare(const ZVMenu &menu);
    static void toShop(const ZVMenu &menu);
    static void toPromotionWall(const ZVMenu &menu);
    static void toTouGao(const ZVMenu &menu); // the form for contributions
    static void toCoins(const ZVMenu &menu);
    // The coins' home with what is new in it. Without `back` it has no way back.
    static ViewController *coinHome(std::function<void()> back = {});
    static void toGoodLuck(const ZVMenu &menu);
    // The lottery was left.
    static void leftReturnMethod();

    static void show(ViewController *screen, const ZVMenu &menu);
    // Takes away the screen that an entry has laid over the window, if there is one.
    static void closeOverlay(ScreenList::Slide slide = ScreenList::Slide::None);
    // After a screen that needed the whole window: the list behind 更多 and the bar lie over it again.
    static void restoreMainMenu();
};
