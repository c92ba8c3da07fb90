#include "platform/shop/Orders.h"
#include "platform/shop/ShopLook.h"

namespace platform {

namespace {

QString goodsShown(const Call &call, const Goods &goods)
{
    return u"<img width=\"100%\" src=\"%1\"><p>%2%3</p>"_s.arg(pictureOf(call, goods).toHtmlEscaped(),
                                                               goods.about, priceTag(goods.fen));
}

QString offerRow(const Call &call, const Goods &goods)
{
    return goodsRow(call, goods, detailAddress(goods), priceTag(goods.fen));
}

Reply wall(const Call &call)
{
    QString body =
        "<p class=\"ways\">" + shopLink("orders", inShop("/Mobile/MyOrderList"), "我的订单", {}) +
        shopLink("cart", loginCheck(call, "/Mobile/ShoppongCartList"), "购物车", {}) +
        shopLink("download", "/?type=downloadAPP@" + shopDownloadAddress(call), "下载商家应用", {}) + "</p>";
    for (const Goods &goods : Goods::all()) body += offerRow(call, goods);
    return shopPage(shopName(), body);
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

// Where shared links and articles lead. Of an order it tells the goods alone.
Reply commodityView(const Call &call)
{
    const auto order = call.the<Orders>().withId(call.text("orderId"));
    const Goods &goods = order ? order->goods() : Goods::withId(call.text("commodityIds"));
    return shopPage(goods.name,
                    goodsShown(call, goods) + shopLink("detail", detailAddress(goods), "去店里看看"));
}

QString cart(const Call &call, const QString &)
{
    return offerRow(call, Goods::withId(cookieOf(call, "goods"))) +
           shopLink("pay", inShop("/Mobile/Payment"), "去支付");
}

Reply downloadPage(const Call &)
{
    return shopPage("下载澜湾好物", "<p>在手机的应用商店里搜索“澜湾好物”，就能找到商家自己的应用。</p>");
}

// Only a screen that does not know this command lets it come so far.
Reply unansweredLoginCheck(const Call &)
{
    return shopPage("请先登录", "<p>请回到应用里登录，再打开这个页面。</p>");
}

const Registration shopPages("shop", [](Theme &theme) {
    theme.onOpen("wrc:/", wall);
    theme.onOpen("wrc:/SetMobile/Index", wall);
    theme.onOpen("wrc:/Mobile/CommodityDetail", commodityDetail);
    theme.onOpen("wrc:/Mobile/CommodityView", commodityView);
    theme.onOpen("wrc:/Mobile/VCheckUserLogin", unansweredLoginCheck);
    theme.onOpen("download:/AppScanDownload/Index", downloadPage);
    onCustomerPage(theme, "/Mobile/ShoppongCartList", "购物车", cart);
});

} // namespace

} // namespace platform
