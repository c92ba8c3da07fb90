/*
 * Serves the pages of the shop that a visitor may see without a login: the wall, the lists of
 * goods, one of the goods, and the download. Tiles and rows lead to the detail page, and from
 * there the buy link leads to the order, by way of the login if the customer is not known yet. The
 * choice travels with it in the "goods" cookie that offer sets. The table at the end binds the
 * handlers to their addresses.
 */
#include "platform/shop/Orders.h"
#include "platform/shop/ShopLook.h"

namespace platform {

namespace {

QString goodsShown(const Call &call, const Goods &goods)
{
    return u"<img class=\"picture\" src=\"%1\"><p>%2%3</p>"_s.arg(pictureOf(call, goods).toHtmlEscaped(),
                                                                  goods.about, priceTag(goods.fen));
}

QString allGoods(const Call &call)
{
    QString tiles;
    for (const Goods &goods : Goods::all()) tiles += goodsTile(call, goods);
    return "<div class=\"pair\">" + tiles + "</div>";
}

// The caller gives the cart's address because it differs: the wall leads there through the login,
// commodityList directly.
QString waysToOwnThings(const Call &call, const QString &cartAddress)
{
    return "<p class=\"ways\">" + pageLink("orders", inShop("/Mobile/MyOrderList"), "我的订单", {}) +
           pageLink("cart", cartAddress, "购物车", {}) +
           pageLink("download", "/?type=downloadAPP@" + shopDownloadAddress(call), "下载商家应用", {}) +
           "</p>";
}

Reply commodityList(const Call &call)
{
    return shopPage(shopName(),
                    waysToOwnThings(call, inShop("/Mobile/ShoppongCartList")) + allGoods(call) +
                        "<p class=\"quiet\">友情链接：" +
                        pageLink("partner", call.world.address("partner", "/offers"), "顺风商旅", {}) +
                        "</p>");
}

Reply wall(const Call &call)
{
    QString body = waysToOwnThings(call, loginCheck(call, inShop("/Mobile/ShoppongCartList")));
    for (const Goods &goods : Goods::all())
        if (goods.isOnWall) body += goodsRow(call, goods, detailAddress(goods), priceTag(goods.fen));
    // Marks the browser tab only when the request itself brings a session; a cookie does not count
    // here. Without one nothing is written, so an earlier mark in the same tab stays.
    if (!call.request.sessionId().isEmpty()) body += "<script>sessionStorage.ways = 'online'</script>";
    return shopPage(shopName(), body + pageLink("all", inShop("/SetMobile/CommodityList"), "全部商品"));
}

// The app loads a payment's address only while another app's ticket is paid.
Reply frontPage(const Call &call)
{
    // That "data" is there decides, whatever its value. Without it the root is the same page as
    // "/SetMobile/Index".
    return call.has("data") ? shopPage("正在付款", "<p>没有付成的话，按左上角返回，可以再选一次。</p>")
                            : wall(call);
}

Reply wholeWall(const Call &call) { return shopPage("厂家直营", allGoods(call)); }

// A visitor logs in on the way to the order.
QString buyAddress(const Call &call, const Goods &goods)
{
    // The way through the login names only the order page and not the goods, so that page depends
    // on the cookie from offer. A known customer has the goods in the address as well.
    return customerSession(call).isEmpty() ? loginCheck(call, inShop("/Mobile/CreateOrder"))
                                           : "/Mobile/CreateOrder?type=goumai&commodityId=" + goods.id;
}

// The cookie tells what was chosen, for the app goes on without the query.
Reply offer(const Call &call, const Goods &goods, const QString &below)
{
    Reply page =
        shopPage(goods.name, goodsShown(call, goods) +
                                 pageLink("buy", buyAddress(call, goods), "立即购买", "button main") + below);
    // There is one such cookie for the whole host, so the goods page opened last decides. Ids have
    // to stay within Latin-1, for toLatin1 cannot keep other characters.
    page.headers.emplaceBack("Set-Cookie", "goods=" + goods.id.toLatin1() + "; Path=/");
    return page;
}

Reply commodityDetail(const Call &call)
{
    const Goods &goods = Goods::withId(call.text("commodityId"));
    // The button changes its text as soon as putInCart returns; if that throws, the old text
    // stays.
    const QString toCart =
        uR"html(<a id="to-cart" class="button" onclick="putInCart('%1'); this.textContent = '已放入购物车'">加入购物车</a>)html"_s
            .arg(goods.id);
    return offer(call, goods,
                 "<div class=\"pair\">" + toCart + contactLink() + "</div>" +
                     shareScript({{"AppId", shopId()},
                                  {"CommodityId", goods.id},
                                  {"CommodityName", goods.name},
                                  {"Pic", pictureOf(call, goods)}}));
}

// Where shared links and articles lead. Of an order it tells the goods alone.
Reply commodityView(const Call &call)
{
    // An order goes before "commodityIds", which is read only when no order has the given id.
    // Nobody is asked here whether the order is theirs, so nothing else of it, such as its
    // customer, note or state, may get into the page.
    const auto order = call.the<Orders>().withId(call.text("orderId"));
    const Goods &goods = order ? order->goods() : Goods::withId(call.text("commodityIds"));
    return offer(call, goods, pageLink("detail", detailAddress(goods), "去店里看看"));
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
    theme.onOpen("wrc:/", frontPage);
    theme.onOpen("wrc:/SetMobile/Index", wall);
    theme.onOpen("wrc:/SetMobile/CommodityList", wholeWall);
    theme.onOpen("wrc:/Mobile/CommodityList", commodityList);
    theme.onOpen("wrc:/Mobile/CommodityDetail", commodityDetail);
    theme.onOpen("wrc:/Mobile/CommodityView", commodityView);
    // The same path as in both forms of loginCheck; they have to change together.
    theme.onOpen("wrc:/Mobile/VCheckUserLogin", unansweredLoginCheck);
    theme.onOpen("download:/AppScanDownload/Index", downloadPage);
});

} // namespace

} // namespace platform
