#include "MenuKinds.h"

#include "CreatAppViewController.h"
#include "ZVMenuCommonViewController.h"
#include "ZVMenuCustormViewController.h"

#include <algorithm>
#include <core/widgets/outside/OtherApp.h>

const MenuKind &MenuKind::of(qint64 type)
{
    using Open = ZVMenuCommonViewController;
    // A module adds a line; most need no more than Open::show(door(…), menu).
    static const MenuKind kinds[]{
        {ZVMenu::Home, "home", [](const ZVMenu &) {}, BarOnly}, // the app itself brings its home back
        {ZVMenu::Chat, "forum", Open::toChat},
        {ZVMenu::MorePage, "person", Open::toMorePage, BarOnly},
        {ZVMenu::Coins, "monetization_on", Open::toCoins},
        {ZVMenu::MoreList, "apps", [](const ZVMenu &) { Open::toMoreList(); }, BarOnly},
        {ZVMenu::Contribution, "create", Open::toTouGao},
        {ZVMenu::Lottery, "casino", Open::toGoodLuck},
        {ZVMenu::Square, "people", Open::toSquare},
        {ZVMenu::Shop, "shopping_cart", Open::toShop},
        {ZVMenu::PromotionWall, "local_offer", Open::toPromotionWall},
        {ZVMenu::CreateApp, "add_to_home_screen", CreatAppViewController::open},
        // Without the app its web page opens, which the menu's delegate sees to.
        {ZVMenu::OtherApp, "open_in_new", [](const ZVMenu &menu) { OtherApp::open(menu.appid); }}};
    static const MenuKind page{ZVMenu::WebPage, "language", ZVMenuCustormViewController::showCustomWebView};

    const auto found = std::ranges::find(kinds, type, &MenuKind::type);
    return found == std::end(kinds) ? page : *found;
}
