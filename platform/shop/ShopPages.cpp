#include "platform/accounts/Accounts.h"
#include "platform/server/Theme.h"
#include "platform/shop/Goods.h"

#include <QJsonDocument>
#include <QUrl>

namespace platform {

namespace {

QString shopId() { return idOf("shop 澜湾好物"); }

QString inShop(const QString &path) { return path + "?appId=" + shopId(); }

QString cookie(const Call &call, const QByteArray &name)
{
    for (const QByteArray &pair : call.request.header("Cookie").split(';'))
        if (pair.trimmed().startsWith(name + '='))
            return QUrl::fromPercentEncoding(pair.trimmed().mid(name.size() + 1));
    return {};
}

// By the credential or a session id, never by a user id alone; "" for a visitor.
QString customerOf(const Call &call)
{
    const Accounts &accounts = call.the<Accounts>();
    for (const QString &userId : {call.userId, accounts.userOfSession(call.text("sessionId")),
                                  accounts.userOfSession(cookie(call, "sessionId"))})
        if (accounts.isOfficial(userId)) return userId;
    return {};
}

Reply shopPage(const QString &title, const QString &body)
{
    return Reply::page(plainPage(title, pageTemplate("shop/shop") + body));
}

QString shopLink(const QString &id, const QString &address, const QString &text,
                 const QString &look = "button")
{
    return u"<a id=\"%1\" class=\"%2\" href=\"%3\">%4</a>"_s.arg(id, look, address.toHtmlEscaped(), text);
}

QString pictureOf(const Call &call, const Goods &goods)
{
    return call.world.picture(goods.picture, 640, 420);
}

QString goodsRow(const Call &call, const Goods &goods, const QString &address)
{
    return shopLink(
        "goods" + goods.id, address,
        u"<img src=\"%1\"><span>%2<span class=\"price\">%3</span></span>"_s.arg(
            call.world.picture(goods.picture, 192, 128).toHtmlEscaped(), goods.name, goods.price()),
        "goods");
}

QString detailAddress(const Goods &goods)
{
    return inShop("/Mobile/CommodityDetail") + "&commodityId=" + goods.id;
}

QString goodsShown(const Call &call, const Goods &goods)
{
    return u"<img width=\"100%\" src=\"%1\"><p>%2<span class=\"price\">%3</span></p>"_s.arg(
        pictureOf(call, goods).toHtmlEscaped(), goods.about, goods.price());
}

// What the app asks a page when the reader shares it.
QString shareScript(const QJsonObject &facts)
{
    return "<script>function GiveIsoShare() { return JSON.stringify(" +
           QString::fromUtf8(QJsonDocument(facts).toJson(QJsonDocument::Compact)) + ") }</script>";
}

QString contactLink()
{
    return shopLink("contact", "/Mobile/ContactAppOwner?type=goutong$appId=" + shopId(), "联系卖家");
}

QString loginCheck(const Call &call, const QString &path)
{
    return "/Mobile/VCheckUserLogin?callback=" + call.world.address("wrc", inShop(path)).section("://", 1);
}

Reply wall(const Call &call)
{
    const QString download = call.world.address("download", inShop("/AppScanDownload/Index"));
    QString body = "<p class=\"ways\">" + shopLink("orders", inShop("/Mobile/MyOrderList"), "我的订单", {}) +
                   shopLink("cart", loginCheck(call, "/Mobile/ShoppongCartList"), "购物车", {}) +
                   shopLink("download", "/?type=downloadAPP@" + download, "下载商家应用", {}) + "</p>";
    for (const Goods &goods : Goods::all()) body += goodsRow(call, goods, detailAddress(goods));
    return shopPage("澜湾好物", body);
}

// The cookie tells the cart what was chosen, for the app goes there without the query.
Reply commodityDetail(const Call &call)
{
    const Goods &goods = Goods::withId(call.text("commodityId"));
    Reply page = shopPage(
        goods.name, goodsShown(call, goods) +
                        shopLink("buy", "/Mobile/ShoppongCartList?type=goumai", "立即购买") + contactLink() +
                        shareScript({{"AppId", shopId()},
                                     {"CommodityId", goods.id},
                                     {"CommodityName", goods.name},
                                     {"Pic", pictureOf(call, goods)}}));
    page.headers.emplaceBack("Set-Cookie", "goods=" + goods.id.toLatin1() + "; Path=/");
    return page;
}

// Where shared links and articles lead. An order has the id of its goods.
Reply commodityView(const Call &call)
{
    const Goods &goods = Goods::withId(call.text(call.has("orderId") ? "orderId" : "commodityIds"));
    return shopPage(goods.name,
                    goodsShown(call, goods) + shopLink("detail", detailAddress(goods), "去店里看看"));
}

using CustomerPage = QString (*)(const Call &);

// A session id in the address is kept as a cookie, for the pages that follow.
Services::Function forCustomers(const QString &title, const QString &path, CustomerPage body)
{
    return [=](const Call &call) {
        const QString customer = customerOf(call);
        if (customer.isEmpty())
            return shopPage(title,
                            "<p>登录后才能查看。</p>" + shopLink("login", loginCheck(call, path), "登录"));
        const QString name = call.the<Accounts>().nameOf(customer).toHtmlEscaped();
        Reply page = shopPage(title, "<p>账号：" + name + "</p>" + body(call));
        if (call.has("sessionId"))
            page.headers.emplaceBack(
                "Set-Cookie", "sessionId=" + QUrl::toPercentEncoding(call.text("sessionId")) + "; Path=/");
        return page;
    };
}

QString orderList(const Call &call)
{
    QString body;
    for (const Goods &goods : Goods::all().first(3))
        body += goodsRow(call, goods, inShop("/Mobile/MyOrderDetail") + "&orderId=" + goods.id);
    return body;
}

QString orderDetail(const Call &call)
{
    const Goods &goods = Goods::withId(call.text("orderId"));
    return goodsRow(call, goods, detailAddress(goods)) +
           shopLink("pay", inShop("/Mobile/Payment"), "去支付") + contactLink() +
           shareScript({{"AppId", shopId()}, {"OrderId", goods.id}, {"Pic", pictureOf(call, goods)}});
}

QString cart(const Call &call)
{
    const Goods &goods = Goods::withId(cookie(call, "goods"));
    return goodsRow(call, goods, detailAddress(goods)) + shopLink("pay", inShop("/Mobile/Payment"), "去支付");
}

QString payment(const Call &) { return "<p>订单已提交，请在二十四小时内付款。</p>"; }

Reply downloadPage(const Call &)
{
    return shopPage("下载澜湾好物", "<p>在手机的应用商店里搜索“澜湾好物”，就能找到商家自己的应用。</p>");
}

const Registration shopPages("shop", [](Theme &theme) {
    theme.onOpen("wrc:/SetMobile/Index", wall);
    theme.onOpen("wrc:/Mobile/CommodityDetail", commodityDetail);
    theme.onOpen("wrc:/Mobile/CommodityView", commodityView);
    theme.onOpen("download:/AppScanDownload/Index", downloadPage);
    const auto own = [&](const QString &path, const QString &title, CustomerPage body) {
        theme.onOpen("wrc:" + path, forCustomers(title, path, body));
    };
    own("/Mobile/MyOrderList", "我的订单", orderList);
    own("/Mobile/MyOrderDetail", "订单详情", orderDetail);
    own("/Mobile/ShoppongCartList", "购物车", cart);
    own("/Mobile/Payment", "支付", payment);
});

} // namespace

} // namespace platform
