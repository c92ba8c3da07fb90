#pragma once

#include "Doors.h"

// Shops and their pages.
struct ShopDoors : DoorsOf<ShopDoors>
{
    // One page of a shop, pushed by an article.
    std::function<ViewController *(const QString &address)> shopPage;
    // A shop and the wall of promotions, for entries of the menu.
    std::function<ViewController *(const QString &address, const QString &title, MenuLevel)> shop;
    std::function<ViewController *(const QString &title, MenuLevel)> promotionWall;
    // The same shop for a tab, which ends above the tab bar.
    std::function<ViewController *(const QString &address, const QString &title)> shopTab;
    // The reader's orders.
    std::function<ViewController *()> myOrders;
};
