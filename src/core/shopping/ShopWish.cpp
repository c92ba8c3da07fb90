#include "ShopWish.h"

#include <core/web/rules/AddressRule.h>

namespace {

struct ShopTableRow
{
    ShopRow row;
    AddressTest test;
    AddressRule::Who who;
    AddressRule::Verdict verdict = AddressRule::Verdict::Refuse;
};

QList<ShopTableRow> shopTable(const ShopAddresses &addresses)
{
    using enum AddressRule::Who;
    const auto begins = [&](const QString &path) { return Address::beginsWith(addresses.shop, path); };
    return {{ShopRow::CommodityList, begins(u"/mobile/commoditylist?appid="_s), Anybody,
             AddressRule::Verdict::Allow},
            {ShopRow::OrderPagePurchase, begins(u"/?type=goumai&callback=setuserid"_s), OwnPage},
            {ShopRow::CashOnDelivery, begins(u"/?type=huodaofukuan&data="_s), OwnPage},
            {ShopRow::Coins, begins(u"/?type=jinbi&data="_s), OwnPage},
            {ShopRow::Recharge, begins(u"/?type=chongzhi"_s), Anybody},
            {ShopRow::Download, begins(u"/?type=downloadapp@"_s), Anybody},
            {ShopRow::Online, begins(u"/?type=zenvorzfb&data="_s), OwnPage},
            {ShopRow::DirectOnline, begins(u"/?type=zhifubao&data="_s), OwnPage},
            {ShopRow::ContactOwner,
             Address::contains(addresses.bareShop + u"/Mobile/ContactAppOwner?type=goutong"_s), Anybody}};
}

} // namespace

ShopWish ShopWish::of(const PageNavigation &navigation, const QList<ShopRow> &rows,
                      const ShopAddresses &addresses)
{
    for (const ShopTableRow &entry : shopTable(addresses)) {
        if (!rows.contains(entry.row) || !entry.test(navigation)) continue;
        if (!AddressRule::mayAsk(entry.who, navigation)) return {.verdict = WebPage::Verdict::Refuse};
        return {entry.row, entry.verdict};
    }
    return {};
}
