/*
 * Finds out what an address asks of the app by a table that joins each ShopRow to a test, the
 * pages that may ask and a verdict. ShopWish::of() takes the first row that the container has
 * listed and whose test matches, so the order of the table matters. A match from a page without
 * the right is refused and names no row, and no match gives a default ShopWish.
 */
#include "ShopWish.h"

#include <core/web/rules/AddressRule.h>

namespace {

struct ShopTableRow
{
    ShopRow row;
    AddressTest test;
    AddressRule::Who who;
    // Refusing is the usual case, since a command leads to no page; rows whose pages may load say
    // Allow.
    AddressRule::Verdict verdict = AddressRule::Verdict::Refuse;
};

QList<ShopTableRow> shopTable(const ShopAddresses &addresses)
{
    using enum AddressRule::Who;
    using enum AddressRule::Verdict;
    const auto begins = [&](const QString &path, Qt::CaseSensitivity letters = Qt::CaseInsensitive) {
        return Address::beginsWith(addresses.shop, path, letters);
    };
    const AddressTest isMarked = Address::contains(u"&zvtw=tuwen"_s),
                      namesUser = Address::contains(u"&user="_s);
    const AddressTest isOwnList = begins(u"/mobile/myorderlist"_s) || begins(u"/mobile/shoppongcartlist"_s);
    // Unlike isOwnList, this needs the exact letters and appId as the first parameter:
    // "/Mobile/MyOrderList?appId=7" matches, "/mobile/myorderlist?appId=7" does not.
    const AddressTest isWallList = begins(u"/Mobile/MyOrderList?appId="_s, Qt::CaseSensitive) ||
                                   begins(u"/Mobile/ShoppongCartList?appId="_s, Qt::CaseSensitive);
    // WallLists stands twice, and the order counts: an address with "&user=" meets the first and
    // loads, one without it falls to the second and is refused. The other way round, the second
    // would catch both.
    return {{ShopRow::CommodityList, begins(u"/mobile/commoditylist?appid="_s), Anybody, Allow},
            {ShopRow::LoginCheck, Address::contains(u"mobile/vcheckuserlogin"_s, Qt::CaseInsensitive),
             OwnPageOrApp},
            {ShopRow::OrdersAndCart, isOwnList && !isMarked, Anybody},
            {ShopRow::Purchase, begins(u"/mobile/createorder?type=goumai"_s), OwnPageOrApp},
            {ShopRow::OrderPagePurchase, begins(u"/?type=goumai&callback=setuserid"_s), OwnPage},
            {ShopRow::CashOnDelivery, begins(u"/?type=huodaofukuan&data="_s), OwnPage},
            {ShopRow::Coins, begins(u"/?type=jinbi&data="_s), OwnPage},
            {ShopRow::Recharge, begins(u"/?type=chongzhi"_s), Anybody},
            {ShopRow::Download, begins(u"/?type=downloadapp@"_s), Anybody},
            {ShopRow::Online, begins(u"/?type=zenvorzfb&data="_s), OwnPage},
            {ShopRow::DirectOnline, begins(u"/?type=zhifubao&data="_s), OwnPage},
            {ShopRow::WallLists, isWallList && namesUser, Anybody, Allow},
            {ShopRow::WallLists, isWallList, Anybody},
            {ShopRow::ContactOwner,
             Address::contains(addresses.bareShop + u"/Mobile/ContactAppOwner?type=goutong"_s), Anybody}};
}

} // namespace

ShopWish ShopWish::of(const PageNavigation &navigation, const QList<ShopRow> &rows,
                      const ShopAddresses &addresses)
{
    for (const ShopTableRow &entry : shopTable(addresses)) {
        if (!rows.contains(entry.row) || !entry.test(navigation)) continue;
        // Ends the search, so that no later row can allow what this one denies.
        if (!AddressRule::mayAsk(entry.who, navigation)) return {.verdict = WebPage::Verdict::Refuse};
        return {entry.row, entry.verdict};
    }
    return {};
}

QList<ShopRow> ShopWish::wholeShop()
{
    using enum ShopRow;
    // OrderPagePurchase and WallLists are left out, so a container that wants them must name them.
    // The order here has no effect, because of() follows the table.
    return {CommodityList, LoginCheck, OrdersAndCart, Purchase,     CashOnDelivery, Coins,
            Recharge,      Download,   Online,        DirectOnline, ContactOwner};
}
