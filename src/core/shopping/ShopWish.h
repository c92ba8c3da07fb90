#pragma once

#include "ShopAddresses.h"

#include <core/web/rules/AddressTest.h>
#include <kit/web/WebPage.h>
#include <optional>

// The addresses by which a shop's page asks the app for something, in the order in which they are tested.
enum class ShopRow {
    CommodityList,     // loads, whatever else stands in it
    OrderPagePurchase, // the page wants the user id
    CashOnDelivery,
    Coins,
    Recharge,
    Download,
    Online,
    DirectOnline, // the same, after stopping the page
    ContactOwner,
};

// What a navigation means to a container that runs some of these rows. Deciding does nothing.
struct ShopWish
{
    // The first row that passes counts. Those that give away the user or money count for own pages only, and
    // are refused to all others.
    static ShopWish of(const PageNavigation &navigation, const QList<ShopRow> &rows,
                       const ShopAddresses &addresses);

    std::optional<ShopRow> row; // whose action is due
    WebPage::Verdict verdict = WebPage::Verdict::Undecided;
};
