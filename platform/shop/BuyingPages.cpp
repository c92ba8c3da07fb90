#include "platform/accounts/Accounts.h"
#include "platform/shop/Orders.h"
#include "platform/shop/ShopLook.h"

namespace platform {

namespace {

const Goods &chosenGoods(const Call &call)
{
    return Goods::withId(call.has("commodityId") ? call.text("commodityId") : cookieOf(call, "goods"));
}

// No other site can know it, and so none can send the form in a customer's name.
QString formKey(const Call &call) { return idOf("order form " + customerSession(call)); }

QString orderForm(const Call &call, const QString &)
{
    const Goods &goods = chosenGoods(call);
    return goodsRow(call, goods, detailAddress(goods), priceTag(goods.fen)) +
           uR"(<p class="quiet">提交以后，请在二十四小时内付款。</p>
<form method="post" action="/Mobile/PlaceOrder" onsubmit="this.place.disabled = true">
<input type="hidden" name="commodityId" value="%1"><input type="hidden" name="key" value="%2">
<button id="place" name="place" class="button main">提交订单</button></form>)"_s.arg(goods.id, formKey(call));
}

Reply placeOrder(const Call &call)
{
    Reply on(303, {}, "text/plain");
    on.headers = {
        {"Location", inShop("/Mobile/CreateOrder").toLatin1()}}; // a new form, or the way to the login
    const QString session = customerSession(call);
    if (session.isEmpty() || call.text("key") != formKey(call) || !Goods::has(call.text("commodityId")))
        return on;
    const Goods &goods = Goods::withId(call.text("commodityId"));
    const QString customer = call.the<Accounts>().userOfSession(session);
    Orders &orders = call.the<Orders>();
    orders.of(customer); // a new account gets its ready orders before the first of its own
    const ShopOrder order =
        orders.add({.userId = customer, .goodsId = goods.id, .fen = goods.fen, .day = QDate::currentDate()});
    on.headers = {{"Location", (inShop("/Mobile/Payment") + "&orderId=" + order.id).toLatin1()}};
    return on;
}

QString cartRow(const Call &call, const Goods &goods)
{
    const QString id = goods.id;
    return goodsRow(call, goods, detailAddress(goods), priceTag(goods.fen)) +
           uR"html(<p class="ways"><a id="drop%1" href="" onclick="takeFromCart('%1')">移出</a>
<a id="buy%1" href="/Mobile/CreateOrder?type=goumai&amp;commodityId=%1" onclick="remember('goods', '%1')">购买</a></p>)html"_s
               .arg(id);
}

QString cart(const Call &call, const QString &)
{
    QString rows;
    for (const QString &id : cookieOf(call, "cart").split('.'))
        if (Goods::has(id)) rows += cartRow(call, Goods::withId(id));
    return rows.isEmpty() ? "<p>购物车还是空的。</p>" +
                                pageLink("list", "/Mobile/CommodityList?appid=" + shopId(), "去逛逛")
                          : rows;
}

const Registration buyingPages("shop", [](Theme &theme) {
    onCustomerPage(theme, "/Mobile/CreateOrder", "确认订单", orderForm);
    onCustomerPage(theme, "/Mobile/ShoppongCartList", "购物车", cart);
    theme.onOpen("wrc:/Mobile/PlaceOrder", placeOrder);
});

} // namespace

} // namespace platform
