#pragma once

#include "ShopAddresses.h"

#include <core/web/rules/AddressTest.h>
#include <kit/web/WebPage.h>
#include <optional>

// The addresses by which a shop's page asks the app for something, in the order in which they are tested.
enum class ShopRow {
    CommodityList,     // loads, whatever else stands in it
    LoginCheck,        // leads to an address of the platform, with the user and the session
    OrdersAndCart,     // want them too
    Purchase,          // the page wants them itself
    OrderPagePurchase, // the page wants the user id
    CashOnDelivery,
    Coins,
    Recharge,
    Download,
    Online,
    DirectOnline, // the same, after stopping the page
    WallLists,    // orders and cart once more, as the wall asks for them
    ContactOwner,
};

// What a navigation means to a container that runs some of these rows. Deciding does nothing.
struct ShopWish
{
    // The first row that passes counts. Those that give away the user or money count for own pages only, and
    // are refused to all others.
    static ShopWish of(const PageNavigation &navigation, const QList<ShopRow> &rows,
                       const ShopAddresses &addresses);

    // The rows of a container that shows a whole shop.
    static QList<ShopRow> wholeShop();

    std::optional<ShopRow> row; // its action is due when the address is refused
    WebPage::Verdict verdict = WebPage::Verdict::Undecided;
};
