#pragma once

#include "Doors.h"

// Shops and their pages.
struct ShopDoors : DoorsOf<ShopDoors>
{
    // One page of a shop, pushed by an article.
    Door<ViewController *(const QString &address)> shopPage;
    // A shop and the wall of promotions, for entries of the menu.
    Door<ViewController *(const QString &address, const QString &title, MenuLevel)> shop;
    Door<ViewController *(const QString &title, MenuLevel)> promotionWall;
    // The same shop for a tab, which ends above the tab bar.
    Door<ViewController *(const QString &address, const QString &title)> shopTab;
    // The reader's orders.
    Door<ViewController *()> myOrders;
};
