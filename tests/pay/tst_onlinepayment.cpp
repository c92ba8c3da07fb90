/*
 * Takes an order through the web cashier and checks three views of its end: the posted
 * notification, the host's callback and the order on the server. CashierStand logs in, picks the
 * user's first order and asks the shared GoldPay to pay it; opensCashier() then waits for the web
 * screen. The tests walk through cashier pages, leave with the back button and compare what was
 * told. Leaving is what brings the result out, so posts and told are judged after the screen has
 * closed.
 */
#include "../core/web/PlatformPageStand.h"

#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <pay/GoldPay.h>
#include <pay/desk/GoldAlipayViewController.h>
#include <platform/Platform.h>
#include <platform/server/World.h>
#include <platform/shop/Orders.h>

using platform::Failure;

namespace {

// ye@example.com wants to pay her open order at the cashier.
struct CashierStand : PlatformPageStand
{
    CashierStand()
    {
        if (!logIn("ye@example.com", "lanwan2")) qFatal("nobody is logged in");
        order = orders().of(UserControl::userId()).first();
        // Drops the requests of the log-in, so that later counts begin with the payment.
        platform.forgetRequests();
        NotificationCenter::instance().observe(
            Notifications::goldPayFinished, this,
            [this](const Notification &posted) { posts += posted.object.toString(); });
    }

    platform::Orders &orders() { return platform.world().the<platform::Orders>(); }
    void wish(const QVariantMap &other = {})
    {
        QVariantMap parameters{{"HttpAuthHeader", UserControl::applicationContext()},
                               {"outTradeId", order.id},
                               {"payeeId", order.payeeId},
                               {"money", "2.60"},
                               {"subject", "\"绿茶\""},
                               {"appId", "app"}};
        // Entries in other replace those of the same key above, because inserting a map
        // overwrites.
        parameters.insert(other);
        GoldPay &desk = GoldPay::ShareGoldPayInstance();
        // Set anew for each wish; told collects one entry for each result the host hears.
        desk.setGoldPayDelegete({navigation->root(), [this](bool paid) { told += paid; }});
        desk.aliPayWithDict(parameters);
    }
    bool opensCashier()
    {
        // Two quick wishes must open one cashier: the root and one web screen make 2.
        for (int click = 0; click < 2; ++click) wish();
        if (!Phone::waitFor([&] { return navigation->screens().size() == 2; })) return false;
        screen = qobject_cast<WebScreen *>(navigation->top());
        connect(screen->page(), &WebPage::loadEnded, this, [this](const LoadEnd &end) { ends += end; });
        return arrivesAt("/cashier/pay");
    }

    platform::ShopOrder order;
    QStringList posts;
    QList<bool> told;
};

} // namespace

class TestOnlinePayment : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void leavingInTheMiddleLeavesTheOrderOpen();
    void paidOrderIsPaidWhereverThePayerLeaves();
    void onlyTheCashiersOwnResultCounts();
    void refusalIsTold();
};

void TestOnlinePayment::leavingInTheMiddleLeavesTheOrderOpen()
{
    CashierStand stand;
    QVERIFY(stand.opensCashier() && stand.phone.sees("在线支付") && Hud::texts().isEmpty());
    stand.phone.picture("cashier");
    QVERIFY(!stand.wasSentTheCredential("pay") && stand.platform.requests("PayViaOnline").size() == 1);
    const QJsonObject sent =
        QJsonDocument::fromJson(stand.platform.requests("PayViaOnline").first().body).object();
    // The quotes in the subject survive the JSON, and the address that wish() does not give goes
    // out as the text (null).
    QVERIFY(sent["subject"] == "\"绿茶\"" && sent["clientType"] == "ios" && sent["notifyUrl"] == "(null)");

    // Moving between pages of the cashier decides nothing yet; the result is posted when the back
    // button closes the screen.
    QVERIFY(stand.pressLeadsTo("ways", "/cashier/ways") && stand.goesBackTo("/cashier/pay") &&
            stand.posts.isEmpty());
    QVERIFY(stand.phone.tap("back") && stand.isClosed());
    QCOMPARE(stand.posts, {"false"});
    QCOMPARE(stand.told, {false});
    QCOMPARE(stand.orders().withId(stand.order.id)->state, platform::ShopOrder::Unpaid);
}

void TestOnlinePayment::paidOrderIsPaidWhereverThePayerLeaves()
{
    // The three pages stand for three ways to a paid order: the cashier's own result, a bank's
    // page, and the merchant's page behind the result.
    for (const char *page : {"asyn_payment_result", "B2CMainPlatVM", "Callback"}) {
        CashierStand stand;
        QVERIFY(stand.opensCashier());
        // Wrapped in QByteArray to compare the text; two plain const char pointers would be
        // compared by address.
        const bool isBank = page == QByteArray("B2CMainPlatVM");
        if (isBank) QVERIFY(stand.follows("ways", "ways") && stand.follows("bank", "B2CPay"));
        QVERIFY(stand.follows("pay", isBank ? page : "asyn_payment_result"));
        if (page == QByteArray("Callback")) {
            stand.platform.console("expire"); // the payer has taken his time
            QVERIFY(stand.follows("merchant", page));
            // With the session expired, the order update is expected twice. The first body is
            // compared byte for byte, so the order of its keys matters too.
            QVERIFY(
                Phone::waitFor([&] { return stand.platform.requests("UpdateCommodityOrder").size() == 2; }));
            QCOMPARE(stand.platform.requests("UpdateCommodityOrder").first().body,
                     R"({"appId":"app","state":"1","orderId":")" + stand.order.id.toUtf8() +
                         R"(","userId":")" + UserControl::userId().toUtf8() + R"(","payment":"3"})");
        }
        QVERIFY(stand.phone.tap("back") && stand.isClosed());
        QCOMPARE(stand.posts, {"true"});
        QCOMPARE(stand.told, {true});
        QCOMPARE(stand.orders().withId(stand.order.id)->state, platform::ShopOrder::Paid);
    }
}

void TestOnlinePayment::onlyTheCashiersOwnResultCounts()
{
    CashierStand stand;
    // Both hosts answer every path with a plain page, so they can imitate the paths of the
    // cashier.
    for (const QString &stranger : {u"partner"_s, u"evilpay"_s})
        stand.platform.services().onOpen(stranger + ":*", [](const platform::Call &) {
            return platform::Reply::page("<title>partner</title>");
        });
    const QString callback = "/Zenvor.BZQ.Pay.UI/Alipay/Callback";
    const QString result = stand.on("cashier", "/cashier/asyn_payment_result.htm");
    // The addresses carry the cashier's result or callback in a query, or use its path on another
    // host. None may count as paid, so host and path have to be judged together.
    for (const QString &address :
         {stand.on("partner", "/?next=" + result), stand.on("partner", "/cashier/asyn_payment_result.htm"),
          stand.on("partner", "/?" + stand.on("pay", callback)), stand.on("evilpay", callback)}) {
        // The stand is shared by the four rounds, and each must see just its own post.
        stand.posts.clear();
        QVERIFY(stand.opensCashier());
        stand.ends.clear();
        stand.screen->load({address});
        QVERIFY(stand.arrivesAt(address));
        QVERIFY(Phone::waitFor([&] { // by way of the cashier's page, or past it
            // Presses back until the screen is gone; the pointer is tested first because it turns
            // null when the screen closes.
            if (stand.screen) stand.screen->back();
            return !stand.screen;
        }));
        QCOMPARE(stand.posts, {"false"});
    }
    QVERIFY(stand.platform.requests("UpdateCommodityOrder").isEmpty());
}

void TestOnlinePayment::refusalIsTold()
{
    CashierStand stand;
    // The server's own words are shown if it refuses or gives no address. A local file as address,
    // or an answer without Code, gets the general text instead.
    const struct
    {
        const char *reply, *words;
    } cases[] = {{R"({"Code":1,"Message":"收款人有误"})", "收款人有误"},
                 {R"({"Code":0,"Data":"<null>","Message":"没有收银台"})", "没有收银台"},
                 {R"({"Code":0,"Data":"file:///etc/passwd"})", "请求失败，请稍后再试"},
                 {R"({"Data":"http://a.cn"})", "请求失败，请稍后再试"}};
    for (const auto &[reply, words] : cases) {
        stand.platform.fail("PayViaOnline", {Failure::Body, 200, reply}, 1);
        stand.wish();
        QVERIFY(Phone::waitFor([] { return Alert::current(); }));
        QCOMPARE(Alert::current()->message(), words);
        Alert::current()->press(0);
    }
    // Here no readable answer arrives at all: the waiting sign goes away, and no alert follows.
    for (const Failure::Kind kind : {Failure::Html, Failure::Lost}) {
        stand.platform.fail("PayViaOnline", {kind}, 1);
        stand.wish();
        QVERIFY(Phone::waitFor([] { return Hud::texts().isEmpty(); }) && !Alert::current());
    }
    // After six attempts nothing was opened, posted or told, as no payment ever began.
    QVERIFY(stand.navigation->screens().size() == 1 && stand.told.isEmpty() && stand.posts.isEmpty());
}

NEWS_TEST(TestOnlinePayment)
#include "tst_onlinepayment.moc"
