#include "platform/shop/Orders.h"
#include "platform/shop/ShopLook.h"

#include <QJsonDocument>
#include <QUrl>

namespace platform {

namespace {

QString orderAddress(const QString &path, const ShopOrder &order)
{
    return inShop(path) + "&orderId=" + order.id;
}

QString orderRow(const Call &call, const ShopOrder &order, const QString &address)
{
    const QString look = order.state == ShopOrder::Unpaid ? "state open" : "state";
    return goodsRow(call, order.goods(), address,
                    u"<span class=\"%1\">%2</span>%3"_s.arg(look, order.stateText(), priceTag(order.fen)));
}

QString orderList(const Call &call, const QString &customer)
{
    QString body;
    for (const ShopOrder &order : call.the<Orders>().of(customer))
        body += orderRow(call, order, orderAddress("/Mobile/MyOrderDetail", order));
    return body;
}

QString orderDetail(const Call &call, const QString &customer)
{
    const auto order = call.the<Orders>().own(customer, call.text("orderId"));
    if (!order) return "<p>没有这个订单。</p>";
    QString body = orderRow(call, *order, detailAddress(order->goods())) +
                   u"<p class=\"quiet\">订单号 %1 · %2 %3</p>"_s.arg(
                       order->id, order->day.toString(u"M月d日"), order->note);
    if (order->state == ShopOrder::Unpaid)
        body += pageLink("pay", orderAddress("/Mobile/Payment", *order), "去支付", "button main");
    return body + contactLink() + "<p class=\"ways\">" +
           pageLink("again", "/?type=goumai&callback=setuserId", "再去逛逛", {}) +
           pageLink("download", "/?type=downloadapp@" + shopDownloadAddress(call), "下载商家应用", {}) +
           "</p>" +
           shareScript(
               {{"AppId", shopId()}, {"OrderId", order->id}, {"Pic", pictureOf(call, order->goods())}});
}

// As the app's pay desk reads it.
QString paymentData(const ShopOrder &order)
{
    const QJsonObject facts{{"AppId", shopId()},
                            {"storeAppId", shopId()},
                            {"payNumber", QString::number(order.fen * ShopOrder::coinsAFen)},
                            {"outTradeId", order.id},
                            {"money", yuanOf(order.fen)},
                            {"subject", order.goods().name},
                            {"payorInfoDefault", order.goods().name}};
    return QString::fromLatin1(QJsonDocument(facts).toJson(QJsonDocument::Compact).toPercentEncoding());
}

QString waysToPay(const ShopOrder &order)
{
    const QString data = paymentData(order);
    const QString ways =
        pageLink("coins", "/?type=jinbi&data=" + data,
                 u"金币支付（%1 金币）"_s.arg(order.fen * ShopOrder::coinsAFen), "button main") +
        pageLink("online", "/?type=zenvorzfb&data=" + data, "在线支付") +
        pageLink("direct", "/?type=zhifubao&data=" + data, "快捷支付") +
        pageLink("delivery", "/?type=huodaofukuan&data=" + order.id + "&appid=" + shopId(), "货到付款") +
        "<p class=\"ways\">" + pageLink("recharge", "/?type=chongzhi", "金币不够？去充值", {}) + "</p>";
    return pageTemplate("shop/ways").replace("{ways}", ways);
}

QString payment(const Call &call, const QString &customer)
{
    const auto order = call.the<Orders>().own(customer, call.text("orderId"));
    if (!order) return "<p>没有这个订单。</p>";
    return orderRow(call, *order, detailAddress(order->goods())) +
           (order->state == ShopOrder::Unpaid ? waysToPay(*order) : "<p>这个订单不用再付款了。</p>");
}

const Registration orderPages("shop", [](Theme &theme) {
    onCustomerPage(theme, "/Mobile/MyOrderList", "我的订单", orderList);
    onCustomerPage(theme, "/Mobile/MyOrderDetail", "订单详情", orderDetail);
    onCustomerPage(theme, "/Mobile/Payment", "支付", payment);
});

} // namespace

} // namespace platform
