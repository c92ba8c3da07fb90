/*
 * Builds the addresses of the shop and of its payment, user and app services from a prefix and the
 * hosts that Endpoints supplies. withPrefix() works the hosts out once, so an object keeps the
 * deployment for which it was made. The other methods join a path to one of them, and
 * Address::filled() puts the values in place of the "%@" marks, in their order.
 */
#include "ShopAddresses.h"

#include <core/web/rules/AddressTest.h>
#include <kit/storage/Bundle.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

// Only the scheme is added here, so `path` must bring its own leading slash.
QString on(const QString &host, const QString &path) { return u"http://"_s + host + path; }

} // namespace

ShopAddresses ShopAddresses::inEnvironment() { return withPrefix(Endpoints::environment()); }

ShopAddresses ShopAddresses::withPrefix(const QString &prefix)
{
    using Endpoints::bareHost;
    // Kept bare as well, for tests that look for a host anywhere in an address, whatever prefix
    // stands before it.
    const QString shop = bareHost(u"api_host_wrc"_s), pay = bareHost(u"api_host_pay"_s);
    return {.prefix = prefix,
            .shop = prefix + shop,
            .pay = prefix + pay,
            .app = prefix + bareHost(u"app"_s),
            .user = prefix + bareHost(u"wux"_s),
            .bareShop = shop,
            .barePay = pay,
            .cashier = Endpoints::propertyList(u"cashierFile.plist"_s).value(u"cashier"_s).toString()};
}

QString ShopAddresses::inShop(const QString &path) const { return on(shop, path); }

QString ShopAddresses::orderList(const QString &userId) const
{
    return inShop(Address::filled(u"/Mobile/MyOrderList?user=%@"_s, {userId}));
}

QString ShopAddresses::promotionWall() const
{
    // A visitor's user and session are passed as empty strings, so three values still meet three
    // marks.
    const bool isCustomer = session()->isUserOfficialLogin();
    return inShop(Address::filled(
        u"/SetMobile/Index?srcAppId=%@&userId=%@&sessionId=%@&changeOrg=00000000-0000-0000-0000-000000000000"_s,
        {Bundle::infoText(Bundle::appId), isCustomer ? session()->getUserID() : QString(),
         isCustomer ? session()->getSessionId() : QString()}));
}

QString ShopAddresses::renewedOrderList(const QString &userId) const
{
    // The query is already open in orderList(), so "&" can follow.
    return orderList(userId) + u"&type=shuaxin"_s;
}

QString ShopAddresses::order(const QString &appId, const QString &orderId) const
{
    return inShop(
        Address::filled(u"/Mobile/CommodityView?appId=%@&orderId=%@&type=tuwen"_s, {appId, orderId}));
}

QString ShopAddresses::commodity(const QString &appId, const QString &commodityId) const
{
    // The commodity comes before the app in this query, the reverse of order(), and the values
    // must follow suit.
    return inShop(Address::filled(u"/Mobile/CommodityView?commodityIds=%@&appId=%@&type=tuwen"_s,
                                  {commodityId, appId}));
}

QString ShopAddresses::shareRules() const { return inShop(u"/ShareRedEnvelope/ShowRuleDescription"_s); }

QString ShopAddresses::recharge(const QString &userId) const
{
    return on(pay, Address::filled(u"/alipay/chargingoptions?userId=%@"_s, {userId}));
}

QString ShopAddresses::orderUpdate() const
{
    return inShop(u"/Zenvor.BZQ.WRC.SV.CommodityOrderSV.svc/UpdateCommodityOrder"_s);
}

QString ShopAddresses::paymentNotice() const { return inShop(u"/PaymentNotify/Goldpay"_s); }

QString ShopAddresses::bindingCheck() const
{
    return on(user, u"/Zenvor.BZQ.WUX.SV.UserSV.svc/IsBindPhoneOrEmailNew"_s);
}

QString ShopAddresses::payeeLookup() const
{
    return on(app, u"/Zenvor.BZQ.App.BP.AppManagerBP.svc/GetAppById"_s);
}
