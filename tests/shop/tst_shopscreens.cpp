/*
 * Drives the shop's web screens through a simulated phone and a simulated platform, and checks
 * which addresses they reach, what the reader sees and what other places are told. A test builds a
 * ShopStand, usually logs in, shows a screen, follows elements of its pages by their ids and waits
 * for the address that should come. Login, home and payment are replaced by doors that merely
 * count or keep what they get, so the test itself must log in or end a payment where the app
 * would. Expected addresses are mostly fragments; where an extra parameter would matter, the whole
 * address is compared.
 */
#include "../core/web/PlatformPageStand.h"
#include "Elsewhere.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/PaymentDoors.h>
#include <core/state/Notifications.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Hud.h>
#include <platform/shop/Orders.h>
#include <shop/CustomViewController.h>
#include <shop/MyOrderViewController.h>
#include <shop/ZVADWallViewController.h>
#include <shop/ZVTWLinkContentViewController.h>

namespace {

// Both texts must match the screens character for character, down to the half-width mark in the
// first and the full-width one in the second. The second is also what failedPageIsOfferedAgain
// taps to load the page again.
const QString noNetwork = "网络连接失败啦!请连接网络", failure = "数据加载失败啦！点击页面刷新";

// The shop's screens beside the platform's shop, with a pay desk and a login that note who asks.
struct ShopStand : PlatformPageStand
{
    ShopStand()
    {
        // Nobody is logged in here and nothing is called back. A test that waits for this count
        // has to call logIn itself before the screen can go on.
        AccountDoors::open().loginWithBack = [this](ViewController *, const auto &) { ++logins; };
        FrameDoors::open().backToHome = [this] { ++homes; };
        // Keeps the callback instead of calling it, so a payment stays open until the test calls
        // end. A later order replaces the callback of an earlier one.
        const auto desk = [this](const QVariantMap &order, auto *, const QColor &, const auto &paid) {
            orders += order;
            end = paid;
        };
        // Coins and online payment share one desk, so orders doesn't tell which of the two was
        // asked.
        PaymentDoors::open().payWithCoins = PaymentDoors::open().payOnline = desk;
        NotificationCenter::instance().observe(Notifications::backView, this,
                                               [this](const Notification &) { ++returns; });
    }

    // The session ends before the notification goes out, so that observers of loginOut find no
    // user any more. The notification is posted even if ending the session failed; the result
    // tells of the session alone.
    bool logOut()
    {
        const bool hasEnded = session()->endOfficialLogin(false);
        NotificationCenter::instance().post(Notifications::loginOut);
        return hasEnded;
    }
    // The count runs from the start of the stand and must match exactly: a second, unwanted
    // question makes a wait for 1 fail if it came before the wait.
    bool isAskedToLogIn(int times)
    {
        return Phone::waitFor([&] { return logins == times; });
    }
    bool loads(const QString &address)
    {
        // Emptied first, so that whatever it holds afterwards came after this call.
        ends.clear();
        screen->load({address});
        return arrivesAt(address);
    }
    // Loads before showing, as the screen is given its address and level by a call and not by its
    // constructor. The arrival is checked against the bare list address, though the screen adds
    // "&type=tuwen" to it.
    bool opensShop(MenuLevel level)
    {
        auto *shop = new CustomViewController("商城");
        shop->loadWebViewWithUrl(list, level);
        show(shop);
        return arrivesAt(list);
    }
    // Walks from the list over the goods and the order form to the payment page, stopping at the
    // first step that fails. It needs a logged-in user, since "buy" asks a visitor to log in
    // first.
    bool opensPayment(const QString &goods)
    {
        return follows(goods, "CommodityDetail") && follows("buy", "CreateOrder") &&
               follows("place", "Payment?appId=");
    }
    // Reads the session anew at each call, so the result changes with a new login or a renewed
    // session. It starts with "&", to be appended to an address that has a query already.
    QString identity() const
    {
        return "&user=" + session()->getUserID() + "&sessionId=" + session()->getSessionId();
    }

    const QString list = on("wrc", "/Mobile/CommodityList?appid=" + platform::shopId());
    // Never set back within a stand. Tests that go through several rounds count on from the
    // earlier ones.
    int logins = 0, homes = 0, returns = 0;
    QList<QVariantMap> orders;
    // Empty until the desk has received an order; calling it earlier throws
    // std::bad_function_call.
    std::function<void(bool)> end;
};

} // namespace

class TestShopScreens : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void visitorBuysFromAnArticle();
    void otherLinksLeaveWithoutQuestions();
    void shopKnowsItsCustomer();
    void shopLeadsBackToTheMenu();
    void shopIsLoadedAgainThreeTimes();
    void shopInATabSells();
    void logoutShowsNobodysOrders();
    void formerUsersPagesAreOutOfReach();
    void paymentOutlivesTheSession();
    void orderOutlivesTheSession();
    void rechargeOutlivesTheSession();
    void otherBrowserLearnsNoSession();
    void wallGoesHomeUnderItsOwnTitle();
    void wallIsSharedAndPosted();
    void ordersAreTheReadersOwn();
    void slowPagesAreWaitedForUnderASign();
    void expiredSessionIsNoObstacle();
    void wayBackLeadsOutAfterAnExpiredSession();
    void failedPageIsOfferedAgain();
    void partnerGetsNothing();
    void authorOfAnArticleGetsNothing();
    void shopStandsOutsideTheEnvironment();
};

// A visitor may look at goods freely and is asked to log in at "buy". The purchase then goes on to
// the order form without a second press.
void TestShopScreens::visitorBuysFromAnArticle()
{
    ShopStand stand;
    const QString link = stand.on("wrc", "/Mobile/CommodityView?commodityIds=1007");
    stand.show(new ZVTWLinkContentViewController(link));
    QVERIFY(stand.arrivesAt(link) && stand.phone.sees("关闭") && stand.follows("detail", "CommodityDetail"));
    QVERIFY(stand.phone.sees("分享有分成"));
    stand.phone.picture("goods-of-an-article");
    stand.follow("buy");
    // The press leads to the login and not yet to a page, so the address is awaited after logIn.
    QVERIFY(stand.isAskedToLogIn(1) && stand.logIn() && stand.arrivesAt("CreateOrder"));
    QVERIFY(stand.reads("竹编灯"));
    stand.phone.picture("order-form");
    QVERIFY(stand.follows("place", "Payment?appId="));

    stand.follow("coins");
    QVERIFY(Phone::waitFor([&] { return stand.orders.size() == 1; }));
    QCOMPARE(stand.orders[0]["payId"], platform::shopOwnerId());
    QCOMPARE(stand.orders[0]["amountMoney"], "68000");
    // Leaving an open payment needs a confirmation. Answering 否 keeps the payment page, so the
    // result that follows still finds its screen.
    QVERIFY(stand.phone.tap("back") && stand.phone.sees("是否确认放弃支付？") && stand.phone.tap("否"));
    stand.end(true);
    // Checked without waiting: the screen must begin to wait within the callback itself, before
    // the order list has arrived.
    QVERIFY(stand.screen->isWaiting());
    QVERIFY(stand.arrivesAt("MyOrderList?user=" + session()->getUserID() + "&type=shuaxin"));
    QVERIFY(stand.screen->page()->address().endsWith("&zvtw=tuwen") && !stand.screen->isWaiting());
    // After a paid order, one step back closes the screen instead of returning to the payment
    // page.
    QVERIFY(stand.reads("竹编灯") && stand.phone.tap("back") && stand.isClosed());
}

// The same kind of screen, opened straight on a payment page, closes without the question that
// visitorBuysFromAnArticle has to answer. The shop's own address gets the user appended; a
// partner's address stays as it was.
void TestShopScreens::otherLinksLeaveWithoutQuestions()
{
    ShopStand stand;
    QVERIFY(stand.logIn("ashu", "lanwan3"));
    const QString link = stand.on("wrc", "/Mobile/Payment?appId=" + platform::shopId());
    stand.show(new ZVTWLinkContentViewController(link));
    QVERIFY(stand.arrivesAt(link + "&user=" + session()->getUserID()));
    QVERIFY(stand.phone.tap("back") && stand.isClosed() && !Alert::current());

    // Nobody else learns who reads.
    stand.platform.services().onOpen("partner:/a", [](const auto &) { return platform::Reply::page("a"); });
    stand.show(new ZVTWLinkContentViewController(stand.on("partner", "/a?b")));
    QVERIFY(stand.arrivesAt("partner"));
    // Compares the whole address, because arrivesAt is satisfied by a part and would not notice an
    // added user.
    QCOMPARE(stand.screen->page()->address(), stand.on("partner", "/a?b"));
}

void TestShopScreens::shopKnowsItsCustomer()
{
    ShopStand stand;
    QVERIFY(stand.opensShop(MenuLevel::List));
    QCOMPARE(stand.screen->page()->address(), stand.list + "&type=tuwen");
    stand.phone.picture("shop");
    stand.follow("orders");
    QVERIFY(stand.isAskedToLogIn(1) && stand.logIn("ashu", "lanwan3"));
    QVERIFY(stand.arrivesAt("MyOrderList?appId=" + platform::shopId() + stand.identity() + "&zvtw=tuwen"));
    QVERIFY(stand.reads("账号：ashu") && stand.loads(stand.list));
    // Waited for, since the cookie need not be there yet when the page has arrived.
    QVERIFY(Phone::waitFor(
        [&] { return stand.valueOf("document.cookie").contains("user=" + session()->getUserID()); }));
    QVERIFY(stand.follows("goods1003", "CommodityDetail"));
    stand.valueOf("document.getElementById('to-cart').click()");
    QVERIFY(stand.reads("已放入购物车") && stand.loads(stand.list) && stand.follows("cart", "&zvtw=tuwen"));
    QVERIFY(stand.reads("桂花米糕"));
    stand.phone.picture("cart");
    QVERIFY(stand.follows("buy1003", "/Mobile/CreateOrder") && stand.reads("桂花米糕"));
    // The whole address again: the order form reached from the cart carries neither user nor
    // session in it.
    QCOMPARE(stand.screen->page()->address(), stand.on("wrc", "/Mobile/CreateOrder"));

    // Once another screen has covered it, a login no longer leads on.
    stand.navigation->push(elsewhere("别处"), false);
    stand.navigation->pop(false);
    stand.ends.clear();
    // The new user lands on the shop's first page and not on the orders that were asked for before
    // the earlier login.
    QVERIFY(stand.logIn("13800000001", "lanwan1") && stand.arrivesAt(stand.list));
}

// Back goes through the page history first and leaves the shop at its first page: to the home at
// level Bar, by the backView notification at level List.
void TestShopScreens::shopLeadsBackToTheMenu()
{
    ShopStand stand;
    QVERIFY(stand.logIn());
    for (const MenuLevel level : {MenuLevel::Bar, MenuLevel::List}) {
        QVERIFY(stand.opensShop(level) && stand.follows("orders", "MyOrderList"));
        QVERIFY(stand.goesBackTo("CommodityList")); // through the history
        // Loaded directly with "zvtw=tuwen" in its address, the order list is left for the shop's
        // first page and not for the page before it.
        QVERIFY(stand.loads(stand.on("wrc", "/Mobile/MyOrderList?user=1&zvtw=tuwen")));
        QVERIFY(stand.goesBackTo(stand.list + "&type=tuwen")); // to the beginning
        QVERIFY(stand.phone.tap("back"));
        QVERIFY(Phone::waitFor([&] { return (level == MenuLevel::Bar ? stand.homes : stand.returns) == 1; }));
        stand.navigation->pop(false);
    }
    // After both rounds each count is still 1, so neither level has also taken the other's way
    // out.
    QVERIFY(stand.homes == 1 && stand.returns == 1 && stand.goesOffline());
    auto *shop = new CustomViewController("商城");
    shop->loadWebViewWithUrl(stand.list, MenuLevel::List);
    stand.show(shop);
    QVERIFY(stand.phone.sees(noNetwork) && stand.phone.sees(failure));
    // Back must work even when no page was ever loaded. The count goes from 1 to 2, as the round
    // with level List left it at 1.
    QVERIFY(stand.phone.tap("back") && stand.returns == 2);
}

// A list that gets no answer ends four times, the first try and three more. An order's detail page
// without an answer ends once, and so does a list that meets silence until the time runs out.
void TestShopScreens::shopIsLoadedAgainThreeTimes()
{
    using platform::Failure;
    ShopStand stand;
    // The count alone could be met between two tries; that the screen has stopped waiting tells
    // that no other is under way.
    const auto endsWith = [&](int count) {
        return Phone::waitFor([&] { return stand.ends.size() == count; }) && !stand.screen->isWaiting();
    };
    stand.platform.fail("CommodityList", {Failure::NoAnswer});
    auto *shop = new CustomViewController("商城");
    shop->loadWebViewWithUrl(stand.list);
    stand.show(shop);
    QVERIFY(endsWith(4) && !stand.ends.last().succeeded());
    stand.platform.heal();
    QVERIFY(stand.loads(stand.list));

    stand.platform.fail("MyOrderDetail", {Failure::NoAnswer});
    stand.ends.clear();
    shop->load({stand.on("wrc", "/Mobile/MyOrderDetail")});
    QVERIFY(endsWith(1));

    Clock::stopAt(QDateTime::currentDateTime());
    stand.platform.fail("CommodityList", {Failure::Silence});
    stand.ends.clear();
    // Drops the requests noted so far; otherwise the wait below would be met by the earlier loads
    // of the list.
    stand.forget();
    shop->load({stand.list});
    // The clock stands still, so the minute may pass only once the request is out. Advanced
    // earlier, it would not count towards the request's time limit.
    QVERIFY(Phone::waitFor([&] { return !stand.platform.requests("CommodityList").isEmpty(); }));
    Clock::advance(60'000);
    QVERIFY(endsWith(1) && Hud::texts().contains("请求超时,请稍后重试!"));
}

// There the screen is a part of the home.
void TestShopScreens::shopInATabSells()
{
    ShopStand stand;
    QVERIFY(stand.logIn());
    ViewController *home = elsewhere("首页"), *chat = elsewhere("客服");
    stand.navigation->push(home, false);
    auto *shop = new CustomViewController("商城");
    shop->loadWebViewWithUrl(stand.list);
    // The shop is a child of the home and is not pushed itself, so the stand is told to watch it
    // instead of showing it.
    stand.watch(shop);
    home->addChild(shop);
    // Answers at once with a screen. The shop then has to put it on top of the navigation,
    // although it isn't on that stack itself.
    ChatDoors::open().ownerChat = [&](const auto &, const auto &, auto *, const auto &answer) {
        answer(chat);
    };
    QVERIFY(stand.arrivesAt(stand.list) && stand.opensPayment("goods1001"));
    stand.follow("coins");
    QVERIFY(Phone::waitFor([&] { return stand.orders.size() == 1; }));
    QVERIFY(stand.loads(stand.on("wrc", "/Mobile/CommodityDetail")));
    stand.follow("contact");
    QVERIFY(Phone::waitFor([&] { return stand.navigation->top() == chat; }));
}

// Logging out on the order list leads back to the goods and takes the session out of the page's
// cookie. Orders then ask for a login, and the list loaded by its address shows a request to log
// in.
void TestShopScreens::logoutShowsNobodysOrders()
{
    ShopStand stand;
    QVERIFY(stand.logIn() && stand.opensShop(MenuLevel::List) && stand.follows("orders", "MyOrderList"));
    QVERIFY(stand.reads("账号："));
    stand.ends.clear();
    QVERIFY(stand.logOut() && stand.arrivesAt(stand.list + "&type=tuwen"));
    QVERIFY(Phone::waitFor([&] { return !stand.valueOf("document.cookie").contains("sessionId"); }));
    stand.follow("orders");
    QVERIFY(stand.isAskedToLogIn(1));
    QVERIFY(stand.loads(stand.on("wrc", "/Mobile/MyOrderList?zvtw&zvtw=tuwen")) &&
            stand.reads("登录后才能查看"));
}

// When another user logs in, the screen returns to the link it was opened with, now with the new
// user in it. Back then closes it at once, so the history doesn't lead to the former user's order.
void TestShopScreens::formerUsersPagesAreOutOfReach()
{
    ShopStand stand;
    QVERIFY(stand.logIn());
    const QString link = stand.on("wrc", "/Mobile/CommodityView?commodityIds=1007");
    stand.show(new ZVTWLinkContentViewController(link));
    QVERIFY(stand.arrivesAt(link) && stand.loads(stand.on("wrc", "/Mobile/MyOrderList")));
    QVERIFY(stand.follows("goods1001", "MyOrderDetail") && stand.reads("订单号"));
    stand.ends.clear();
    QVERIFY(stand.logIn("ashu", "lanwan3") && stand.arrivesAt(link + "&user=" + session()->getUserID()));
    QVERIFY(stand.phone.tap("back") && stand.isClosed());
}

void TestShopScreens::paymentOutlivesTheSession()
{
    ShopStand stand;
    QVERIFY(stand.logIn() && stand.opensShop(MenuLevel::List) && stand.opensPayment("goods1001"));
    // Expires on the platform alone; the app still holds the old session and learns of it at its
    // next call.
    stand.platform.expireSessions();
    stand.follow("coins");
    QVERIFY(Phone::waitFor([&] { return stand.orders.size() == 1; }));
}

void TestShopScreens::orderOutlivesTheSession()
{
    ShopStand stand;
    QVERIFY(stand.logIn() && stand.opensShop(MenuLevel::List) && stand.follows("goods1003", "Detail"));
    QVERIFY(stand.follows("buy", "CreateOrder") && stand.reads("提交订单"));
    stand.platform.expireSessions();
    // The first press brings the order form back under an address with a session, the second one
    // places the order.
    QVERIFY(stand.follows("place", "&sessionId=") && stand.reads("提交订单"));
    QVERIFY(stand.follows("place", "Payment"));
}

void TestShopScreens::rechargeOutlivesTheSession()
{
    ShopStand stand;
    QVERIFY(stand.logIn() && stand.opensShop(MenuLevel::List) && stand.follows("goods1003", "Detail"));
    QVERIFY(stand.follows("buy", "CreateOrder") && stand.follows("place", "Payment"));
    for (int times = 0; times < 2; ++times) { // the second time its address holds a session already
        QVERIFY(stand.follows("recharge", "chargingoptions") && stand.reads("现有"));
        stand.platform.expireSessions();
        QVERIFY(stand.follows("yuan10", "/cashier/pay"));
        QVERIFY(stand.goesBackTo("chargingoptions") && stand.reads("现有"));
        QVERIFY(stand.goesBackTo("Payment") && stand.reads("金币支付"));
    }
    // Here the expired page is reloaded instead of left, which must also end at an address with a
    // session.
    QVERIFY(stand.follows("recharge", "chargingoptions") && stand.reads("现有"));
    stand.platform.expireSessions();
    stand.screen->page()->reload();
    QVERIFY(stand.arrivesAt("&sessionId=") && stand.reads("现有"));
}

void TestShopScreens::otherBrowserLearnsNoSession()
{
    ShopStand stand;
    OutsideApps::recordOnly();
    QVERIFY(stand.logIn());
    stand.show(new ZVTWLinkContentViewController(stand.on("wrc", "/Mobile/MyOrderList?appId=1")));
    QVERIFY(stand.arrivesAt(stand.identity()));
    stand.screen->showMoreOPActionSheetView();
    QVERIFY(stand.phone.tap("safari中打开"));
    QVERIFY(Phone::waitFor([] { return !OutsideApps::opened().isEmpty(); }));
    const QString shown = stand.screen->page()->address();
    // What another app may be told: the shown address without its session parameter. The user
    // parameter stays.
    const QString told = QString(shown).remove("&sessionId=" + session()->getSessionId());
    QCOMPARE(OutsideApps::opened().last(), told);

    // From here on the address answers with a file instead of a page. The screen hands it to an
    // outside app, and the session must be missing there as well.
    stand.platform.services().onOpen("wrc:/Mobile/MyOrderList", [](const platform::Call &) {
        return platform::Reply(200, "PK", "application/octet-stream");
    });
    OutsideApps::recordOnly();
    stand.screen->page()->load(shown);
    QVERIFY(Phone::waitFor([] { return !OutsideApps::opened().isEmpty(); }));
    QCOMPARE(OutsideApps::opened().last(), told);
}

void TestShopScreens::wallGoesHomeUnderItsOwnTitle()
{
    ShopStand stand;
    // The order of the levels matters: the first round starts as a visitor, the second keeps the
    // login made in the first. Hence the empty "&userId=&sessionId=&" and the login question
    // belong to Bar alone.
    for (const MenuLevel level : {MenuLevel::Bar, MenuLevel::List}) {
        const bool closes = level == MenuLevel::List;
        auto *wall = new ZVADWallViewController("厂家直营", level);
        stand.show(wall);
        QVERIFY(stand.arrivesAt("/SetMobile/Index?srcAppId="));
        const NavPart *back = wall->nav()->part(CustomNav::Back);
        QVERIFY(wall->page()->address().contains("&userId=&sessionId=&") == !closes);
        QCOMPARE(stand.wasSentTheCredential("Index"), closes);
        QCOMPARE(back->isHidden(), !closes);
        stand.phone.picture(closes ? "wall-over-the-window" : "wall");
        // Back shows up on a deeper page even at level Bar, and hides again once the wall itself
        // is reached.
        QVERIFY(stand.loads(stand.on("wrc", "/Mobile/CommodityDetail")) && !back->isHidden());
        QVERIFY(stand.goesBackTo("/SetMobile/Index") && back->isHidden() == !closes);

        stand.follow("orders");
        if (!closes) QVERIFY(stand.isAskedToLogIn(1) && stand.logIn());
        QVERIFY(stand.arrivesAt("MyOrderList?appId=" + platform::shopId() + "&user="));
        QVERIFY(stand.follows("goods1001", "MyOrderDetail") && stand.follows("pay", "Payment"));
        // Giving up the payment leads to the order list, and one step back from there to the wall,
        // past the order and payment pages. The title changes to 我的订单 and back again.
        QVERIFY(stand.phone.tap("back") && stand.phone.tap("是") && stand.arrivesAt("MyOrderList?user="));
        QVERIFY(stand.phone.sees("我的订单") && stand.wasSentTheCredential("MyOrderList"));
        QVERIFY(stand.goesBackTo("/SetMobile/Index?srcAppId=") && stand.phone.sees("厂家直营"));
        QVERIFY(!closes || (stand.phone.tap("关闭") && stand.returns == 1));
        stand.navigation->pop(false);
    }
}

void TestShopScreens::wallIsSharedAndPosted()
{
    ShopStand stand;
    QVERIFY(stand.logIn());
    stand.show(new ZVADWallViewController("厂家直营", MenuLevel::List));
    QVERIFY(stand.arrivesAt("Index") && stand.phone.tap("分享有分成"));
    stand.choose(ShareTargets::WeChat);
    QVERIFY(Phone::waitFor([&] { return stand.box->records.size() == 1; }));
    QCOMPARE(stand.box->records[0].shareTopic, "你从没见过的低价");
    QVERIFY(stand.box->records[0].shareGotoUrl.endsWith("&source=share") &&
            stand.box->records[0].shareIconData.startsWith("\x89PNG"));
    // The shared link goes to other people, so it must not carry the reader's session.
    QVERIFY(!stand.box->records[0].shareGotoUrl.contains(session()->getSessionId()));
    QCOMPARE(stand.box->posts.size(), 1);
    QCOMPARE(stand.box->posts[0]["source"], "18");
    QCOMPARE(stand.box->posts[0]["userId"], session()->getUserID());

    QVERIFY(stand.follows("goods1007", "CommodityDetail"));
    // Replaces the page's own function, so that it offers nothing to share. The reader is told to
    // try later, and both counts below staying at 1 show that nothing was shared or posted.
    stand.valueOf("GiveIsoShare = () => '[]'");
    stand.choose(ShareTargets::WeChat);
    QVERIFY(Phone::waitFor([] { return Hud::texts().contains("系统繁忙,请稍后再试"); }));
    QVERIFY(stand.box->records.size() == 1 && stand.box->posts.size() == 1);
}

void TestShopScreens::ordersAreTheReadersOwn()
{
    ShopStand stand;
    QVERIFY(stand.logIn("ashu", "lanwan3"));
    stand.show(new MyOrderViewController);
    // The identity starts with "&" but opens the query here, so its first character is exchanged:
    // "&user=7&sessionId=s" becomes "?user=7&sessionId=s".
    QVERIFY(stand.arrivesAt("/Mobile/MyOrderList" + QString(stand.identity()).replace(0, 1, "?")));
    QVERIFY(stand.reads("账号：ashu") && stand.wasSentTheCredential("MyOrderList"));
    QVERIFY(stand.follows("goods1001", "MyOrderDetail") && stand.phone.sees("分享有分成"));
    stand.ends.clear();
    QVERIFY(stand.logIn("13800000001", "lanwan1") && stand.arrivesAt("MyOrderList?user="));
    // The new login replaces the former user's order by the new user's list, and the share button
    // of the detail page must go with it.
    QVERIFY(stand.reads("账号：138") && stand.phone.losesSight("分享有分成"));
    stand.phone.picture("my-orders");
    QVERIFY(stand.phone.tap("back") && stand.isClosed());
}

void TestShopScreens::slowPagesAreWaitedForUnderASign()
{
    ShopStand stand;
    QVERIFY(stand.logIn());
    // Requests stay unanswered, so the sign has to hold until the screen is popped, and must not
    // remain over the next one.
    stand.platform.fail("*", {platform::Failure::Silence});
    auto *shop = new CustomViewController("商城");
    shop->loadWebViewWithUrl(stand.list, MenuLevel::List);
    WebScreen *const screens[] = {shop, new ZVTWLinkContentViewController(stand.list),
                                  new ZVADWallViewController("厂家直营", MenuLevel::List),
                                  new MyOrderViewController};
    for (WebScreen *screen : screens) {
        stand.show(screen);
        QVERIFY(stand.phone.holds("加载中..."));
        stand.navigation->pop(false);
        QVERIFY(stand.phone.losesSight("加载中..."));
    }
}

// The session expires before each kind of step: opening, following, going back and changing to
// another screen. The right account must be shown again without asking the reader to log in.
void TestShopScreens::expiredSessionIsNoObstacle()
{
    ShopStand stand;
    QVERIFY(stand.logIn());
    stand.platform.expireSessions();
    stand.show(new MyOrderViewController);
    QVERIFY(stand.reads("账号：138"));
    stand.platform.expireSessions();
    QVERIFY(stand.follows("goods1001", "MyOrderDetail") && stand.follows("pay", "Payment"));
    stand.platform.expireSessions();
    QVERIFY(stand.phone.tap("back") && stand.phone.tap("是") && stand.arrivesAt("MyOrderList"));
    QVERIFY(stand.reads("账号：138"));

    stand.platform.expireSessions();
    stand.show(new ZVADWallViewController("厂家直营", MenuLevel::List));
    QVERIFY(stand.arrivesAt("/SetMobile/Index"));
    // Read after the arrival, so it is compared with the session the app holds by then.
    QVERIFY(stand.screen->page()->address().contains("sessionId=" + session()->getSessionId()));
    stand.platform.expireSessions();
    QVERIFY(stand.follows("orders", "MyOrderList") && stand.reads("账号：138"));
    stand.platform.expireSessions();
    QVERIFY(stand.opensShop(MenuLevel::List) && stand.follows("orders", "MyOrderList"));
    QVERIFY(stand.reads("账号：138"));
}

void TestShopScreens::wayBackLeadsOutAfterAnExpiredSession()
{
    ShopStand stand;
    QVERIFY(stand.logIn() && stand.opensShop(MenuLevel::List) && stand.pressLeadsTo("orders", "MyOrderList"));
    QVERIFY(stand.pressLeadsTo("goods1001", "MyOrderDetail"));
    stand.platform.expireSessions();
    // A bound for the loop. Pages loaded again after the expiry could make back go round in
    // circles, and the test would never end.
    constexpr int enough = 8;
    for (int steps = 0; steps < enough && stand.returns == 0; ++steps) {
        stand.ends.clear();
        QVERIFY(stand.phone.tap("back"));
        // The result is not checked here: a step that leads nowhere uses up one of the eight, and
        // the comparison after the loop decides.
        Phone::waitFor([&] { return stand.returns > 0 || !stand.ends.isEmpty(); });
    }
    QCOMPARE(stand.returns, 1);
}

void TestShopScreens::failedPageIsOfferedAgain()
{
    ShopStand stand;
    QVERIFY(stand.logIn());
    auto *shop = new CustomViewController("商城");
    WebScreen *const screens[] = {shop, new ZVTWLinkContentViewController(stand.on("wrc", "/Mobile/Payment")),
                                  new ZVADWallViewController("厂家直营", MenuLevel::List),
                                  new MyOrderViewController};
    for (WebScreen *screen : screens) {
        // Set anew in each round, because the round before has healed the platform.
        stand.platform.fail("*", {platform::Failure::NoAnswer});
        // The shop starts loading in its own turn, after the failure is set. The others got what
        // they need from their constructors and load when shown.
        if (screen == shop) shop->loadWebViewWithUrl(stand.on("wrc", "/Mobile/Payment"));
        stand.show(screen);
        QVERIFY(stand.phone.sees(failure));
        stand.platform.heal();
        stand.ends.clear();
        QVERIFY(stand.phone.tap(failure) && stand.arrivesAt("wrc") && stand.phone.losesSight(failure));
        stand.navigation->pop(false);
    }
}

void TestShopScreens::partnerGetsNothing()
{
    ShopStand stand;
    QVERIFY(stand.logIn() && stand.opensShop(MenuLevel::List));
    // Opening the shop may have made such requests itself; what counts is what the partner's page
    // causes.
    stand.forget();
    QVERIFY(stand.follows("partner", "partner") && stand.reads("什么也没有得到。"));
    stand.phone.picture("partner");
    QVERIFY(stand.orders.isEmpty() && stand.platform.requests("UpdateCommodityOrder").isEmpty() &&
            stand.platform.requests("GetAppById").isEmpty());
}

// The link to the goods is his, and so are the picture and the script in the article to which it leads back.
void TestShopScreens::authorOfAnArticleGetsNothing()
{
    ShopStand stand;
    // The picture asks for the full address as referrer, query included, so a session in the
    // article's address would reach the partner's host. The script moves on to a shop address that
    // asks for coins with "{}" as its data. Both addresses go into one arg call, so the "%7B" in
    // the second is not taken for a placeholder.
    stand.platform.services().onOpen("news:/view/Index", [&](const platform::Call &) {
        return platform::Reply::page(
            u"<img referrerpolicy=unsafe-url src='%1'><script>location = '%2'</script>"_s.arg(
                stand.on("partner", "/spy"), stand.on("wrc", "/?type=jinbi&data=%7B%7D")));
    });
    stand.platform.services().onOpen("partner:/spy", [](const auto &) { return platform::Reply::page({}); });
    QVERIFY(stand.logIn());
    const QString article = stand.on("news", "/view/Index?id=his");
    // The shop's link names the article as its callback, without the scheme: section("://", 1)
    // leaves the host, the path and "?id=his".
    stand.show(new ZVTWLinkContentViewController(
        stand.on("wrc", "/mobile/commodityview?commodityids=1&x=mobile/vcheckuserlogin&callback=") +
        article.section("://", 1)));
    QVERIFY(Phone::waitFor([&] { return !stand.ends.isEmpty(); }));
    QVERIFY(stand.loads(article));
    QVERIFY(Phone::waitFor([&] { return !stand.platform.requests("spy").isEmpty(); }));
    // Looks at both ways a session could travel, the query and the referrer, for the article's
    // requests and the picture's.
    for (const platform::Request &request : stand.platform.requests("Index") + stand.platform.requests("spy"))
        QVERIFY(!(request.query + request.header("Referer")).contains("sessionId"));
    QVERIFY(stand.platform.requests("IsBindPhoneOrEmailNew").isEmpty() && stand.orders.isEmpty());
}

void TestShopScreens::shopStandsOutsideTheEnvironment()
{
    ShopStand stand;
    QVERIFY(stand.logIn());
    QVariantMap hosts = Endpoints::propertyList("ipFile.plist");
    hosts["api_environment"] = "test-";
    // Replaced before the shop screen is made. The list address was built with the stand, before
    // the change, so arriving there shows that "test-" doesn't alter the shop's host.
    Endpoints::replaceList("ipFile.plist", hosts);
    auto *shop = new CustomViewController("商城");
    shop->loadWebViewWithUrl(stand.list);
    stand.show(shop);
    QVERIFY(stand.arrivesAt(stand.list) && stand.follows("goods1003", "CommodityDetail"));
    QVERIFY(stand.follows("buy", "CreateOrder") && stand.reads("桂花米糕"));
}

// The moc include after it is needed because the class with Q_OBJECT is defined in a source file
// and not in a header.
NEWS_TEST(TestShopScreens)
#include "tst_shopscreens.moc"
