/*
 * Drives the order screen against a local platform server and checks what the shop's command
 * addresses make the app do, from paying and sharing to recharging and chatting. The shared stand
 * puts recorders where the payment desks would be, so a test reads the notes they took, the HUD
 * texts and the requests that reached the server. A typical test logs in, opens the order list,
 * walks by the page's own links to an order or its payment, and then acts as the page, the reader
 * or a failing service. Logging in comes before opening the list, because the list's address
 * carries the user's id. Answers held back by a test are released after the user or the screen has
 * changed, to show that late results have no effect.
 */
#include "../web/PlatformPageStand.h"
#include "Elsewhere.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/shopping/OrderScreen.h>
#include <core/state/UserControl.h>
#include <kit/Clock.h>
#include <kit/dialogs/Hud.h>
#include <kit/storage/Bundle.h>
#include <platform/shop/Orders.h>

namespace {

// The first text is expected when the order data or the shop's answer is of no use, the second
// without a connection and also when the check for a bound phone fails.
const QString busy = "系统繁忙,请稍后再试", noNetwork = "网络连接失败啦!请连接网络";

// Waits for the text, then looks once whether the loading text has gone. A message that appears
// beside a HUD that still says it is loading therefore fails.
bool says(const QString &text)
{
    return Phone::waitFor([&] { return Hud::texts().contains(text); }) && !Hud::texts().contains("加载中...");
}

// True at once if no HUD was there to begin with, so a test that wants to see one vanish has to
// check first that it was shown.
bool isQuiet()
{
    return Phone::waitFor([] { return Hud::texts().isEmpty(); });
}

// The order screen beside the platform's shop, with a pay desk that notes what it is given.
struct Counter : PlatformPageStand
{
    // What one call of a desk was given. The callback is kept, so a test can report the outcome
    // later and in another order than the payments came.
    struct Payment
    {
        QString way;
        QVariantMap dictionary;
        std::function<void(bool)> paid;
    };

    Counter()
    {
        // Makes the recorder for one way to pay. The way is copied into the inner function,
        // because that one is called long after desk() has returned.
        const auto desk = [this](const QString &way) {
            return [this, way](const QVariantMap &dictionary, auto *, const QColor &, const auto &paid) {
                payments += {way, dictionary, paid};
            };
        };
        PaymentDoors::open().payWithCoins = desk("coins");
        PaymentDoors::open().payOnline = desk("online");
    }

    bool opensList(OrderScreen::ShareButton shareButton = OrderScreen::ShareButton::FollowsNavigations)
    {
        const ShopAddresses addresses = ShopAddresses::inEnvironment();
        // The list's address is handed over as a function, so the user id is read when the address
        // is needed. After another user logs in, the same screen can ask for that user's list.
        const auto list = [addresses] { return addresses.orderList(session()->getUserID()); };
        show(orders = new OrderScreen({addresses, list, {}, shareButton}));
        // Lets a test send the page somewhere from inside, so that the page and not the app is the
        // asker. The tests with foreign pages call it there too.
        screen->page()->addStartScript("function ask(address) { location.assign(address) }");
        return arrivesAt("MyOrderList");
    }
    // Goes through the list and the order instead of loading the payment page directly, so that
    // the steps back from the payment have real pages beneath them.
    bool opensPayment(const QString &account = "13800000001", const QString &password = "lanwan1")
    {
        return logIn(account, password) && opensList() && follows("goods1001", "MyOrderDetail") &&
               follows("pay", "Payment");
    }
    bool loads(const QString &address)
    {
        // Cleared first, so that an end noted for an earlier load is not taken for the end of this
        // one.
        ends.clear();
        screen->load({address});
        return arrivesAt(address);
    }
    // Past the web view, so that the test knows when the bridge has had it.
    bool isAskedFor(const QString &path)
    {
        // Address and origin are both the shop's, so the wish counts as one of the shop's own
        // page. The result is false when the navigation is not let through, which is what a
        // payment command should give.
        return screen->page()->allows(
            {.address = on("wrc", path), .asker = PageNavigation::Asker::Page, .origin = on("wrc", {})});
    }
    bool hasPayments(int count)
    {
        // The total has to match exactly: with two payments noted, waiting for one runs out and
        // gives false. It returns as soon as the number fits, so a surplus that comes later shows
        // up only in a later check.
        return Phone::waitFor([&] { return payments.size() == count; });
    }
    // Names the POST requests in the order they came and leaves out page loads made with GET.
    // Tests compare the list as a whole, so both a repeated and a misplaced call are noticed.
    QStringList calls() const
    {
        QStringList functions;
        for (const platform::Request &request : platform.requests())
            if (request.method == "POST") functions += request.function;
        return functions;
    }

    // The same screen under its own type, for the share button. Null until opensList() has run.
    OrderScreen *orders = nullptr;
    QList<Payment> payments;
};

// Escapes the JSON so that it stays one parameter: in "a&data=b" the & becomes %26 and the =
// becomes %3D. The result is plain ASCII, so reading it as Latin-1 loses nothing, even for Chinese
// names.
QString payload(const QString &json) { return QString::fromLatin1(QUrl::toPercentEncoding(json)); }

} // namespace

class TestOrderScreen : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Qt Test runs the function ending in _data first and then the test of the same name once for
    // each row it made.
    void addressesAreUnderstood_data();
    void addressesAreUnderstood();
    void expiredSessionIsRenewedFirst();
    void coinsArePaidToThePlatformsPayee();
    void onlinePaymentIsTheSameBothWays();
    void paymentThatCannotStartSaysWhy();
    void accountWithoutPhoneIsAskedToBind();
    void leftScreenDropsItsPayment();
    void silentServiceHoldsNobody();
    void paymentThatWasGivenUpOpensNoDesk();
    void cashOnDeliveryChangesTheOrder();
    void strangersGetNeitherMoneyNorUser();
    void strangersTryEveryDetour_data();
    void strangersTryEveryDetour();
    void backGuardsThePayment();
    void pageGetsUserRechargeDownloadAndChat();
    void orderIsShared();
    void shareEndsWithItsUser();
    void shareButtonMayFollowThePages();
    void failedLoadIsNoTrap();
    void linkThatFailsLeadsNobodyOut();
    void formerUsersOrderGoesAtOnce();
    void formerUsersOrderNeverComesLate();
};

// SHOP is replaced by the shop's base address in the test. An empty forOwnPage means that the
// address is no command. The last column tells whether foreign askers get the same row as the
// shop's own page; where there is no row it makes no difference.
void TestOrderScreen::addressesAreUnderstood_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<std::optional<ShopRow>>("forOwnPage");
    QTest::addColumn<bool>("forStranger");
    const auto row = [](const char *address, std::optional<ShopRow> meant, bool forStranger = true) {
        QTest::newRow(address) << QString(address) << meant << forStranger;
    };
    // Capitals in the path do not matter here, and a page named inside another parameter does not
    // count: this stays a commodity list although its "next" names the contact page.
    row("SHOP/MOBILE/COMMODITYLIST?APPID=1&next=SHOP/Mobile/ContactAppOwner?type=goutong",
        ShopRow::CommodityList);
    // The host is not the shop's, yet the shop's own page gets the login check from it.
    row("http://a.cn/Mobile/VCheckUserLogin?callback=b", ShopRow::LoginCheck, false);
    row("SHOP/mobile/myorderlist?a", ShopRow::OrdersAndCart);
    row("SHOP/Mobile/ShoppongCartList", ShopRow::OrdersAndCart);
    // The added zvtw=tuwen is what keeps this order list from being a command; two rows above, the
    // same page without it is one.
    row("SHOP/Mobile/MyOrderList?a&zvtw=tuwen", {});
    row("SHOP/Mobile/CreateOrder?type=goumai&a", ShopRow::Purchase, false);
    // The type alone does not decide: "goumai" means one purchase on the CreateOrder page and
    // another at the shop's root.
    row("SHOP/?type=goumai&callback=setuserId", ShopRow::OrderPagePurchase, false);
    row("SHOP/?type=huodaofukuan&data=1", ShopRow::CashOnDelivery, false);
    row("SHOP/?Type=JinBi&data=1", ShopRow::Coins, false);
    row("SHOP/?type=chongzhi", ShopRow::Recharge);
    row("SHOP/?type=downloadAPP@http://a.cn", ShopRow::Download);
    row("SHOP/?type=zenvorzfb&data=1", ShopRow::Online, false);
    row("SHOP/?type=zhifubao&data=1", ShopRow::DirectOnline, false);
    // Found even inside the query of another host, while the lower-case spelling in the next row
    // is not found on the shop itself.
    row("http://a.cn/?SHOP/Mobile/ContactAppOwner?type=goutong", ShopRow::ContactOwner);
    row("SHOP/mobile/contactappowner?type=goutong", {});
    // The digit lengthens the end of the base address, so this is another server whose address
    // merely begins with the same text as the shop's.
    row("SHOP1/?type=jinbi&data=1", {});
    row("http://a.cn/?type=jinbi&data=1", {});
}

void TestOrderScreen::addressesAreUnderstood()
{
    QFETCH(QString, address);
    QFETCH(std::optional<ShopRow>, forOwnPage);
    QFETCH(bool, forStranger);
    using enum ShopRow;
    const QList<ShopRow> all = ShopWish::wholeShop() + QList{OrderPagePurchase};
    Endpoints::setLocalPorts(808);
    const QString shop = Endpoints::base("api_host_wrc");
    const auto wish = [&](PageNavigation::Asker asker, const QString &origin, const QList<ShopRow> &rows) {
        return ShopWish::of(
            {.address = QString(address).replace("SHOP", shop), .asker = asker, .origin = origin}, rows,
            ShopAddresses::inEnvironment());
    };
    const ShopWish own = wish(PageNavigation::Asker::Page, shop, all);
    QVERIFY(own.row == forOwnPage);
    // A recognised command is refused to the web view because the app carries it out itself. The
    // commodity list is the exception: it is recognised and not refused. An address without a row
    // is not refused either.
    QCOMPARE(own.verdict == WebPage::Verdict::Refuse, forOwnPage && forOwnPage != CommodityList);
    // Three askers that are not the shop's own page: a foreign site, a frame even though its
    // origin is the shop, and a page from the platform's file host. They may lose the row, but the
    // verdict stays the same, so a coin command is still not loaded as a page.
    for (const ShopWish &other : {wish(PageNavigation::Asker::Page, "http://a.cn", all),
                                  wish(PageNavigation::Asker::Frame, shop, all),
                                  wish(PageNavigation::Asker::Page, Endpoints::base("file"), all)})
        QVERIFY(other.row == (forStranger ? forOwnPage : std::nullopt) && other.verdict == own.verdict);
    // An article may lead to these two.
    const bool forApp = forStranger || forOwnPage == LoginCheck || forOwnPage == Purchase;
    QVERIFY(wish(PageNavigation::Asker::App, {}, all).row == (forApp ? forOwnPage : std::nullopt));
    // Without rows to look for, even a command of the shop's own page is left undecided.
    QCOMPARE(wish(PageNavigation::Asker::Page, shop, {}).verdict, WebPage::Verdict::Undecided);
}

void TestOrderScreen::expiredSessionIsRenewedFirst()
{
    Counter counter;
    QVERIFY(counter.logIn());
    // Ends the sessions on the platform after the login, so the app still holds one that is no
    // longer accepted. Reading a text of the list then proves that its content came, not just its
    // address.
    counter.platform.expireSessions();
    QVERIFY(counter.opensList() && counter.reads("待付款"));
}

void TestOrderScreen::coinsArePaidToThePlatformsPayee()
{
    Counter counter;
    QVERIFY(counter.opensPayment());
    counter.phone.picture("order-payment");
    // From here on the noted requests should be those of the payments alone, as they are compared
    // as a whole below.
    counter.forget();
    counter.follow("coins");
    QVERIFY(counter.hasPayments(1) && Hud::texts().isEmpty());
    QCOMPARE(counter.payments[0].dictionary["amountMoney"], "2600");

    // The page claims a payee of its own, and its note looks like a second data parameter. The
    // payee has to be replaced, while the note has to come through unchanged.
    const QString order =
        R"({"AppId":"%1","payNumber":7,"note":"a&data=b","payee":"我","payId":"me","payeeId":"me"})";
    // The second click comes while the first is still being worked on and is swallowed. So two
    // payments are noted in total, not three, and the calls below hold two chains: one from the
    // link and one from these two clicks.
    for (int click = 0; click < 2; ++click)
        QVERIFY(!counter.isAskedFor("/?type=jinbi&data=" + payload(order.arg(platform::shopId()))));
    QVERIFY(Hud::texts() == QStringList{"加载中..."} && counter.hasPayments(2));
    const QStringList chain{"IsBindPhoneOrEmailNew", "GetAppById"};
    QCOMPARE(counter.calls(), chain + chain);
    QCOMPARE(counter.payments[1].way, "coins");
    // AppId, payNumber and note come from the page, and 7 is also the amount. Payee and payId are
    // the platform's in place of "我" and "me", and payeeId is gone.
    QCOMPARE(counter.payments[1].dictionary,
             QVariantMap({{"AppId", platform::shopId()},
                          {"payNumber", 7},
                          {"note", "a&data=b"},
                          {"UserID", session()->getUserID()},
                          {"HttpAuthHeader", UserControl::applicationContext()},
                          {"amountMoney", 7},
                          {"accountBalance", "320000"},
                          {"notifyUrl", counter.on("wrc", "/PaymentNotify/Goldpay")},
                          {"payee", "澜湾好物"},
                          {"payId", platform::shopOwnerId()}}));

    // A payment that failed leaves the reader on the payment page without any waiting. The one
    // that succeeds next keeps the screen waiting until the list has been loaded afresh with
    // type=shuaxin.
    counter.payments[0].paid(false);
    QVERIFY(!counter.screen->isWaiting() && counter.screen->page()->address().contains("Payment"));
    counter.payments[1].paid(true);
    QVERIFY(counter.screen->isWaiting());
    QVERIFY(counter.arrivesAt("MyOrderList?user=" + session()->getUserID() + "&type=shuaxin"));
    QVERIFY(!counter.screen->isWaiting() && counter.wasSentTheCredential("MyOrderList"));
}

void TestOrderScreen::onlinePaymentIsTheSameBothWays()
{
    Counter counter;
    // This account has no phone bound, which stops a payment with coins. Paying online goes ahead
    // regardless.
    QVERIFY(counter.opensPayment("ashu", "lanwan3"));
    counter.follow("online");
    QVERIFY(counter.hasPayments(1));
    counter.follow("direct");
    QVERIFY(counter.hasPayments(2) && Hud::texts().isEmpty());
    const QVariantMap order = counter.payments[0].dictionary;
    // The page has two different links for this, but both end at the same desk with equal data.
    QVERIFY(counter.payments[1].way == "online" && counter.payments[1].dictionary == order);
    QCOMPARE(order["payeeId"], platform::shopOwnerId());
    QCOMPARE(order["appId"], Bundle::infoText(Bundle::appId));
    // The goods that cost 2600 in coins cost 2.60 here.
    QCOMPARE(order["money"], "2.60");
    QVERIFY(counter.platform.requests("GetAppById").last().path.contains("AppManagerBP.svc"));
}

void TestOrderScreen::paymentThatCannotStartSaysWhy()
{
    using platform::Failure;
    Counter counter;
    QVERIFY(counter.opensPayment());
    // Hides what earlier rounds have shown, because the same text is often expected again and an
    // old one would pass for the new.
    const auto isRefused = [&](const QString &command, const QString &text) {
        Hud::hideAll();
        return !counter.isAskedFor("/?type=" + command) && says(text);
    };
    // Four kinds of unusable data: nothing, [] which is JSON but no object, { which is cut off,
    // and a byte that is not valid UTF-8.
    for (const QString way : {"jinbi", "zenvorzfb", "zhifubao"}) {
        for (const QString data : {"", "%5B%5D", "%7B", "%FF"})
            QVERIFY(isRefused(way + "&data=" + data, busy));
        // The data is good now, so the failure of the shop's answer is the cause. The 1 limits it
        // to one request, and the next round begins with a working service.
        for (const Failure::Kind kind : {Failure::Status, Failure::Html, Failure::Refusal}) {
            counter.platform.fail("GetAppById", {kind}, 1);
            QVERIFY(isRefused(way + "&data=" + payload(R"({"payId":"me","payeeId":"me"})"), busy));
        }
    }
    // A failed check does not mean that no phone is bound, so the reader is told about the network
    // and is not asked to bind one.
    for (const Failure::Kind kind : {Failure::Status, Failure::Html}) {
        counter.platform.fail("IsBindPhoneOrEmailNew", {kind}, 1);
        QVERIFY(isRefused("jinbi&data=%7B%7D", noNetwork) && !Alert::current());
    }
    for (const char *service : {"IsBindPhoneOrEmailNew", "GetAppById"}) {
        // The first 401 leads to a new session and a second try. Only when that is turned down as
        // well does the payment give up, hence two failures; with one, the second try would go
        // through.
        counter.platform.fail(service, {Failure::Status, 401}, 2); // also with a renewed session
        QVERIFY(isRefused("jinbi&data=%7B%7D", "登录已过期，请再试一次"));
    }
    // Now the session cannot be renewed at all, so the text asks for a new login instead of
    // another try. Recharging and cash on delivery depend on the session as well as paying does.
    counter.platform.fail("login", {Failure::RefusalWithMessage});
    counter.platform.expireSessions();
    for (const char *command : {"huodaofukuan&data=1&appid=2", "zenvorzfb&data=%7B%7D", "chongzhi"})
        QVERIFY(isRefused(command, "登录已过期，请重新登录"));
    QVERIFY(counter.payments.isEmpty());
}

void TestOrderScreen::accountWithoutPhoneIsAskedToBind()
{
    Counter counter;
    QList<ViewController *> bindings;
    AccountDoors::open().bindPhone = [&](ViewController *over) { bindings += over; };
    QVERIFY(counter.opensPayment("ashu", "lanwan3"));
    // Only the second answer opens the binding, so exactly one is noted at the end.
    for (const char *answer : {"否", "是"}) {
        counter.follow("coins");
        QVERIFY(counter.phone.sees("您的账户还没有绑定手机号，为了您的账户安全，先去绑定吧"));
        // Asks again while the question is open. If a second question were stacked on the first,
        // its answer would still be in sight after the tap.
        counter.isAskedFor("/?type=jinbi&data=%7B%7D");
        QVERIFY(Hud::texts().isEmpty() && counter.phone.tap(answer) && counter.phone.losesSight(answer));
    }
    QVERIFY(bindings == QList<ViewController *>{counter.navigation} && counter.payments.isEmpty());
}

void TestOrderScreen::leftScreenDropsItsPayment()
{
    Counter counter;
    std::function<void(const QString &)> tellBalance;
    // Holds back the answer about the balance, so that the test decides what happens between the
    // question and the answer.
    CoinDoors::open().coinBalance = [&](QObject *, const auto &answer) { tellBalance = answer; };
    const auto waitsForBalance = [&] {
        // Emptied so that the wait below sees the new question and not the callback of the one
        // before.
        tellBalance = {};
        counter.isAskedFor("/?type=jinbi&data=%7B%7D");
        return Phone::waitFor([&] { return bool(tellBalance); });
    };
    // The payment waits for its balance while another user logs in, and below while another screen
    // covers this one. Both late answers have to come to nothing.
    QVERIFY(counter.opensPayment() && waitsForBalance() && counter.logIn("ye@example.com", "lanwan2"));
    tellBalance("1");
    QVERIFY(waitsForBalance()); // the chain before has ended
    counter.navigation->push(elsewhere("别处"), false);
    tellBalance("1");
    counter.navigation->pop(false);
    QVERIFY(waitsForBalance());
    tellBalance("2");
    // Three balances were answered, but the shop was asked for once: the two dropped payments
    // stopped before that step.
    QVERIFY(counter.hasPayments(1) && counter.platform.requests("GetAppById").size() == 1);
}

void TestOrderScreen::silentServiceHoldsNobody()
{
    Counter counter;
    QVERIFY(counter.logIn() && counter.opensList());
    // Puts a second page above the list, so that the first step back stays in the screen and the
    // second closes it. Either one has to end the wait for a service that gives no answer.
    QVERIFY(counter.loads(counter.on("wrc", "/Mobile/CommodityDetail")));
    counter.platform.fail("GetAppById", {platform::Failure::Silence});
    for (const bool isListNext : {true, false}) {
        counter.isAskedFor("/?type=zenvorzfb&data=%7B%7D");
        QCOMPARE(Hud::texts(), {"加载中..."});
        QVERIFY(isListNext ? counter.goesBackTo("MyOrderList") : counter.phone.tap("back"));
        QVERIFY(isQuiet());
    }
    QVERIFY(counter.isClosed());
}

void TestOrderScreen::paymentThatWasGivenUpOpensNoDesk()
{
    Counter counter;
    // Keeps each answer, as an old one is given again after the next payment has begun.
    QList<std::function<void(const QString &)>> balances;
    CoinDoors::open().coinBalance = [&](QObject *, const auto &answer) { balances += answer; };
    const auto waitsForBalance = [&](int count) {
        counter.follow("coins");
        return Phone::waitFor([&] { return balances.size() == count; });
    };
    QVERIFY(counter.opensPayment() && waitsForBalance(1));
    QVERIFY(counter.phone.tap("back") && counter.phone.sees("是否确认放弃支付？"));
    balances[0]("1"); // too late, whatever the answer is
    QVERIFY(counter.phone.tap("否"));
    QVERIFY(counter.phone.tap("back") && counter.phone.tap("是") && counter.arrivesAt("MyOrderList"));
    QVERIFY(counter.follows("goods1002", "MyOrderDetail") && counter.follows("pay", "Payment"));
    QVERIFY(waitsForBalance(2));
    // The first callback belongs to the order that was given up. The one payment that follows has
    // to be that of the second order, which its subject shows.
    for (const auto &tell : std::as_const(balances)) tell("1");
    QVERIFY(counter.hasPayments(1));
    QCOMPARE(counter.payments[0].dictionary["subject"], "海岛虾皮");
}

void TestOrderScreen::cashOnDeliveryChangesTheOrder()
{
    Counter counter;
    QVERIFY(counter.opensPayment());
    // The quotes and the backslash belong to the values. In the body they are escaped, so orderId
    // holds the whole text and state is still 1.
    counter.isAskedFor(R"(/?type=huodaofukuan&data=1","state":"9&appid=\)");
    QVERIFY(Phone::waitFor([&] { return counter.calls().contains("UpdateCommodityOrder"); }));
    QCOMPARE(counter.platform.requests("UpdateCommodityOrder").last().body,
             R"({"state":"1","orderId":"1\",\"state\":\"9","userId":")" + session()->getUserID().toUtf8() +
                 R"(","appId":"\\","payment":"1"})");
    QVERIFY(counter.reads("金币支付") && counter.screen->page()->address().contains("Payment") &&
            Hud::texts().isEmpty());

    const auto delivery = [&] {
        return counter.valueOf("document.getElementById('delivery').getAttribute('href')");
    };
    // Read once and kept, because the page with this link is replaced as soon as the command
    // succeeds.
    const QString command = delivery();
    QVERIFY(Phone::waitFor([&] { // as soon as the refusal has come
        counter.isAskedFor(command);
        return counter.screen->page()->address().endsWith("&type=shuaxin");
    }));
    QVERIFY(counter.arrivesAt("shuaxin") && counter.reads("货到付款") &&
            counter.wasSentTheCredential("MyOrderList"));
    counter.phone.picture("order-list");

    // The order changes wherever the reader has gone meanwhile, so the list must follow.
    QVERIFY(counter.follows("goods1002", "MyOrderDetail") && counter.follows("pay", "Payment"));
    counter.isAskedFor(delivery());
    counter.navigation->push(elsewhere("别处"), false);
    QVERIFY(counter.arrivesAt("shuaxin"));
    counter.navigation->pop(false);

    // What still waits for a session does not leave in the next user's name.
    QVERIFY(counter.phone.losesSight("别处"));
    // From here a command waits for a login that does not answer while another user logs in. The
    // number of updates sent so far must not grow when that wait ends.
    const qsizetype sent = counter.platform.requests("UpdateCommodityOrder").size();
    counter.platform.fail("login", {platform::Failure::Silence}, 1);
    session()->refreshAuthenticationInfo(nullptr, {});
    counter.isAskedFor("/?type=huodaofukuan&data=1&appid=2");
    QVERIFY(counter.logIn("ashu", "lanwan3"));
    counter.platform.close(); // ends the login that still waits
    // Listens on the same port again so that the addresses stay valid. The page load gives a
    // command that was wrongly kept the time to reach the server.
    QVERIFY(counter.platform.listen(counter.platform.port()) && counter.loads(counter.on("wrc", "/")));
    QCOMPARE(counter.platform.requests("UpdateCommodityOrder").size(), sent);
}

void TestOrderScreen::strangersGetNeitherMoneyNorUser()
{
    Counter counter;
    // The page offers the function through which a user id could be handed over. If none arrives,
    // window.got stays undefined.
    counter.platform.services().onOpen("partner:/spy", [](const platform::Call &) {
        return platform::Reply::page("<script>function setUserId(id) { window.got = id }</script>");
    });
    // Redirects to whatever address stands in its query, so a command can arrive by way of a
    // foreign server.
    counter.platform.services().onOpen("partner:/on", [&](const platform::Call &call) {
        platform::Reply on(302, {}, "text/plain");
        on.headers = {{"Location", call.request.query}};
        return on;
    });
    QVERIFY(counter.opensPayment());
    // Taken from the links of a real payment page before leaving it, so that they are complete
    // orders and are turned down for their asker, not for bad data.
    const QStringList commands =
        counter
            .valueOf(
                "['coins', 'online', 'direct', 'delivery'].map(id => document.getElementById(id).href).join(' ')")
            .split(' ') +
        QStringList{counter.on("wrc", "/?type=goumai&callback=setuserId")};
    counter.forget();
    // First as frames within the payment page itself, where the surrounding page is the shop's but
    // the asker is a frame.
    for (const QString &command : commands)
        counter.valueOf(
            u"document.body.appendChild(document.createElement('iframe')).src = '%1'"_s.arg(command));
    QVERIFY(Phone::waitFor([&] { return !counter.screen->page()->isLoading(); }));
    for (const QString &command : commands) {
        QVERIFY(counter.loads(counter.on("partner", "/spy")));
        counter.valueOf(u"ask('%1')"_s.arg(command));
        QCOMPARE(counter.valueOf("String(window.got)"), "undefined");
        // One detour is the foreign redirect, the other the shop's own download command, which
        // carries an address after the @.
        for (const QString &detour :
             {counter.on("partner", "/on?"), counter.on("wrc", "/?type=downloadapp@")}) {
            counter.ends.clear();
            counter.valueOf(u"ask('%1')"_s.arg(detour + command));
            QVERIFY(Phone::waitFor(
                [&] { return !counter.ends.isEmpty() && counter.ends.last().reason == LoadEnd::Refused; }));
        }
    }
    // One more load gives earlier attempts time to show. Then no service may have been called, the
    // shop's root may not have been requested and no desk may have opened.
    QVERIFY(counter.loads(counter.on("partner", "/spy")));
    QVERIFY(counter.calls().isEmpty() && counter.platform.requests("/").isEmpty() &&
            counter.payments.isEmpty());
}

void TestOrderScreen::strangersTryEveryDetour_data()
{
    QTest::addColumn<QString>("script");
    const auto row = [](const char *name, const char *script) { QTest::newRow(name) << QString(script); };
    // A form sent with GET replaces the query of its action, so the parameters have to be turned
    // into fields. The posted form below keeps them in its address.
    row("form", "const form = document.body.appendChild(document.createElement('form'));"
                "form.action = wish.split('?')[0];"
                "for (const [name, value] of new URL(wish).searchParams) {"
                "    const field = form.appendChild(document.createElement('input'));"
                "    field.name = name; field.value = value }"
                "form.submit()");
    row("posted form", "const form = document.body.appendChild(document.createElement('form'));"
                       "form.action = wish; form.method = 'post'; form.submit()");
    row("refresh", "const refresh = document.createElement('meta'); refresh.httpEquiv = 'refresh';"
                   "refresh.content = '0; url=' + wish; document.head.append(refresh)");
    // A srcdoc frame shares the origin of the page around it. The sandboxed one in the next row
    // has an origin of its own but may still steer the top page.
    row("frame steers the page", "const frame = document.createElement('iframe');"
                                 "frame.srcdoc = `<script>top.location = '${wish}'</` + 'script>';"
                                 "document.body.append(frame)");
    row("sandboxed frame", "const frame = document.createElement('iframe');"
                           "frame.sandbox = 'allow-scripts allow-top-navigation';"
                           "frame.srcdoc = `<script>top.location = '${wish}'</` + 'script>';"
                           "document.body.append(frame)");
    // Loads a real shop page into the frame first and then steers that frame. The handler removes
    // itself, as the second load would otherwise start it again.
    row("the shop in a frame", "const frame = document.createElement('iframe');"
                               "frame.onload = () => { frame.onload = null; frames[0].location = wish };"
                               "frame.src = new URL('/Mobile/CommodityList?appid=', wish);"
                               "document.body.append(frame)");
    row("document of its own", "location = URL.createObjectURL(new Blob("
                               "[`<script>top.location = '${wish}'</` + 'script>'], {type: 'text/html'}))");
    row("window on top", "open(wish, '_top')");
    // The host remains the shop's; only a user name and password stand before it.
    row("user in the address", "location = wish.replace('://', '://a:b@')");
    // The browser reads %2e%2e as "..", so this path comes down to the shop's root again.
    row("other path", "location = wish.replace('/?', '/a/%2e%2e/?')");
}

void TestOrderScreen::strangersTryEveryDetour()
{
    QFETCH(QString, script);
    Counter counter;
    counter.platform.services().onOpen("partner:/spy",
                                       [](const auto &) { return platform::Reply::page("<p>spy</p>"); });
    QVERIFY(counter.opensPayment());
    const QString wish = counter.valueOf("document.getElementById('online').href");
    counter.forget();
    // Makes sure that a real payment command was read, because with an empty wish the checks below
    // would pass without testing anything.
    QVERIFY(wish.contains("zenvorzfb") && counter.loads(counter.on("partner", "/spy")));
    counter.screen->page()->runScript(u"{ const wish = '%1'; %2 }"_s.arg(wish, script));
    // Nothing is supposed to happen, so there is no event to wait for and a fixed time has to do.
    QTest::qWait(500);
    QVERIFY(counter.calls().isEmpty() && counter.payments.isEmpty() && Hud::texts().isEmpty());
}

void TestOrderScreen::backGuardsThePayment()
{
    Counter counter;
    // Pages that show a payment's result, one outside the platform and one on it. A step back from
    // them passes over the page between and returns to the list or the payment.
    const QStringList results{counter.on("cashier", "/cashier/asyn_payment_result.htm"),
                              counter.on("pay", "/Zenvor.BZQ.Pay.UI/Alipay/Callback?a=1")};
    QVERIFY(!Endpoints::isPlatform(QUrl(results[0])));
    QVERIFY(counter.logIn() && counter.opensList() && counter.loads(results[0]) &&
            counter.goesBackTo("MyOrderList"));
    QVERIFY(counter.follows("goods1001", "MyOrderDetail") && counter.follows("pay", "Payment"));
    const QString payment = counter.screen->page()->address();
    // The index page lies between the payment and the result, so returning to the payment shows
    // that more than one step was taken.
    for (const QString &result : results)
        QVERIFY(counter.loads(counter.on("wrc", "/SetMobile/Index")) && counter.loads(result) &&
                counter.goesBackTo(payment));

    QVERIFY(counter.phone.tap("back") && counter.phone.sees("是否确认放弃支付？") && counter.phone.tap("否"));
    QVERIFY(counter.phone.losesSight("否") && counter.screen->page()->address() == payment);
    // Giving up fetches the list anew, past the cache and without sending the credential again.
    QVERIFY(counter.phone.tap("back") && counter.phone.tap("是") && counter.arrivesAt("MyOrderList?user="));
    QVERIFY(counter.reads("待付款") && !counter.wasSentTheCredential("MyOrderList"));
    QCOMPARE(counter.platform.requests("MyOrderList").last().header("Cache-Control"), "no-cache");
    QVERIFY(counter.follows("goods1002", "MyOrderDetail") && counter.reads("订单号"));
    // Back on the list closes the screen, although the order's page still lies beneath it in the
    // history.
    QVERIFY(counter.loads(ShopAddresses::inEnvironment().orderList({})));
    QVERIFY(counter.phone.tap("back") && counter.isClosed());
}

void TestOrderScreen::pageGetsUserRechargeDownloadAndChat()
{
    Counter counter;
    QStringList owners;
    // Read at the moment of the answer: while it is null there is no chat to open and the reader
    // gets the busy text, later the same link opens the chat.
    ViewController *desk = nullptr;
    ChatDoors::open().ownerChat = [&](const QString &appId, const QColor &, QObject *, const auto &answer) {
        owners += appId;
        answer(desk);
    };
    QVERIFY(counter.opensPayment() &&
            counter.follows("recharge", "chargingoptions?userId=" + session()->getUserID()));
    QVERIFY(counter.reads("320000"));

    const QString list = ShopAddresses::inEnvironment().orderList({});
    const auto opensOrder = [&] {
        return counter.loads(list) && counter.follows("goods1002", "MyOrderDetail");
    };
    QVERIFY(opensOrder() && counter.follows("download", Endpoints::base("download")));
    QVERIFY(opensOrder() && counter.follows("again", counter.on("wrc", "/")) && counter.reads("竹编灯"));
    QVERIFY(counter.valueOf("document.cookie").contains("user=" + session()->getUserID()));
    // A local file and a foreign address that carries the session id are not followed; the page
    // stays where it was.
    for (const QString &carried :
         {u"file:///etc/passwd"_s, QString("http://a.cn/?" + session()->getSessionId())}) {
        counter.isAskedFor("/?type=downloadapp@" + carried);
        QCOMPARE(counter.screen->page()->address(), counter.on("wrc", "/"));
    }

    QVERIFY(opensOrder());
    counter.follow("contact");
    QVERIFY(says(busy));
    desk = elsewhere("客服");
    counter.follow("contact");
    QVERIFY(counter.phone.holds("客服"));
    QCOMPARE(owners, QStringList(2, platform::shopId()));
    QVERIFY(!counter.orders->shareBtn()->isHidden()); // it is still the order's page

    // Whoever goes on waits for nobody.
    counter.navigation->pop(false);
    // Becomes null once the object that waits for the answer is deleted. Going back has to delete
    // it, so that a late chat does not open over another page.
    QPointer<QObject> waits;
    ChatDoors::open().ownerChat = [&](const auto &, const auto &, QObject *context, const auto &) {
        waits = context;
    };
    QVERIFY(counter.phone.losesSight("客服"));
    counter.follow("contact");
    QVERIFY(Phone::waitFor([&] { return waits; }));
    QVERIFY(counter.goesBackTo(counter.on("wrc", "/")) && !waits);
}

void TestOrderScreen::orderIsShared()
{
    Counter counter;
    // Chooses the target twice in a row. The caller then finds one record, so the second click is
    // swallowed while the first share is under way.
    const auto shares = [&](int tag) {
        counter.box->records.clear();
        counter.choose(tag);
        counter.choose(tag); // a double click
        return Phone::waitFor([&] { return !counter.box->records.isEmpty(); });
    };
    QVERIFY(counter.logIn() && counter.opensList() && counter.orders->shareBtn()->isHidden());
    QVERIFY(counter.follows("goods1001", "MyOrderDetail") && counter.phone.tap("分享有分成"));
    counter.phone.picture("order-detail");
    QCOMPARE(counter.box->topLink,
             "分享有分成规则说明>>" + counter.on("wrc", "/ShareRedEnvelope/ShowRuleDescription"));
    const QString words = "我已经购买了这个商品，还不错哦，你也快去看看吧！";
    // The link is built from the order id that the page itself hands out through its script
    // function.
    const QString link = counter.on("wrc", "/Mobile/CommodityView?appId=" + platform::shopId() + "&orderId=" +
                                               counter.valueOf("JSON.parse(GiveIsoShare()).OrderId") +
                                               "&type=tuwen&source=share");
    QVERIFY(shares(ShareTargets::TextMessage));
    QCOMPARE(counter.box->records,
             QList<AppShareObject>({{.shareContent = words + ' ' + link, .shareGotoUrl = link}}));
    QVERIFY(shares(ShareTargets::Qzone) && counter.box->records.size() == 1);
    const AppShareObject record = counter.box->records.first();
    QVERIFY(record.shareTopic == words && record.shareGotoUrl == link &&
            record.shareIconData.startsWith("\x89PNG"));

    counter.box->records.clear();
    // Without this function the page cannot tell which order is meant, so sharing ends with the
    // busy text. Offline, the network text comes instead.
    counter.valueOf("GiveIsoShare = undefined");
    counter.choose(ShareTargets::WeChat);
    QVERIFY(says(busy) && counter.goesOffline());
    counter.choose(ShareTargets::WeChat);
    QVERIFY(says(noNetwork) && counter.box->records.isEmpty() && counter.box->posts.isEmpty());
}

void TestOrderScreen::shareEndsWithItsUser()
{
    Counter counter;
    QVERIFY(counter.logIn() && counter.opensList() && counter.follows("goods1001", "MyOrderDetail"));
    QVERIFY(counter.phone.tap("分享有分成"));
    // Holds up the picture that the share waits for, which leaves time to change the user in
    // between.
    counter.platform.fail("picture", {platform::Failure::Late}, 1);
    counter.platform.forgetRequests();
    counter.choose(ShareTargets::WeChat);
    QVERIFY(Phone::waitFor([&] { return !counter.platform.requests("picture").isEmpty(); }));
    QVERIFY(counter.logIn("ashu", "lanwan3") && counter.arrivesAt("MyOrderList"));
    counter.platform.sendLateAnswers();
    // Waits for something that must not happen: half a second without a record passes. The next
    // user then shares, which shows that the abandoned share does not block a new one.
    QVERIFY(!QTest::qWaitFor([&] { return !counter.box->records.isEmpty(); }, 500) && isQuiet());
    QVERIFY(counter.follows("goods1001", "MyOrderDetail"));
    counter.choose(ShareTargets::WeChat);
    QVERIFY(Phone::waitFor([&] { return !counter.box->records.isEmpty(); }));
}

void TestOrderScreen::shareButtonMayFollowThePages()
{
    Counter counter;
    QVERIFY(counter.logIn() && counter.opensList(OrderScreen::ShareButton::FollowsPages));
    const NavPart *button = counter.orders->shareBtn();
    QVERIFY(counter.follows("goods1001", "MyOrderDetail") && !button->isHidden());
    // The commodity's page keeps the button when the reader comes from the order. After the list
    // has been loaded, the commodity page opened below does not bring it back.
    QVERIFY(counter.follows("goods1001", "CommodityDetail") && !button->isHidden());
    QVERIFY(counter.loads(counter.on("wrc", "/Mobile/MyOrderList")) && button->isHidden());
    QVERIFY(counter.loads(counter.on("wrc", "/Mobile/CommodityDetail?commodityId=1")) && button->isHidden());
}

void TestOrderScreen::failedLoadIsNoTrap()
{
    Counter counter;
    const auto fails = [&] {
        return Phone::waitFor([&] { return !counter.ends.isEmpty() && counter.ends.last().failed(); });
    };
    QVERIFY(counter.logIn() && counter.opensList() && counter.follows("goods1001", "MyOrderDetail"));
    counter.platform.fail("Payment", {platform::Failure::Silence}, 1);
    counter.follow("pay");
    // With the default setting the button goes as soon as the next page is asked for. It returns
    // when the load is stopped, because the order's page is still the one shown.
    QVERIFY(Phone::waitFor([&] { return counter.orders->shareBtn()->isHidden(); }));
    counter.screen->page()->stop();
    QVERIFY(Phone::waitFor([&] { return !counter.orders->shareBtn()->isHidden(); }));

    QVERIFY(counter.loads(counter.on("wrc", "/SetMobile/Index")));
    QVERIFY(counter.loads(counter.on("wrc", "/Mobile/MyOrderList")) && counter.goesOffline());
    counter.follow("goods1001");
    QVERIFY(fails() && isQuiet() && counter.reads("待付款"));
    QVERIFY(counter.orders->shareBtn()->isHidden());
    QVERIFY(counter.goesBackTo("SetMobile/Index")); // that one is still there
    counter.ends.clear();
    // The step back fails offline, yet the next one closes the screen, so a failed load cannot
    // hold the reader.
    QVERIFY(counter.phone.tap("back") && fails() && counter.phone.tap("back"));
    QVERIFY(counter.isClosed());
}

// Who has just said that he goes on with his payment is still in the shop after the next step back.
void TestOrderScreen::linkThatFailsLeadsNobodyOut()
{
    Counter counter;
    QVERIFY(counter.opensPayment());
    const QString payment = counter.screen->page()->address();
    // Visits the payment page twice with the index page between, so that the step back after the
    // failed link has a page of the shop to reach.
    QVERIFY(counter.loads(counter.on("wrc", "/SetMobile/Index")) && counter.loads(payment));
    QVERIFY(counter.phone.tap("back") && counter.phone.tap("否") && counter.phone.losesSight("否"));
    QVERIFY(counter.goesOffline() && counter.presses("recharge"));
    QVERIFY(Phone::waitFor([&] { return !counter.ends.isEmpty() && counter.ends.last().failed(); }));
    QVERIFY(counter.goesBackTo("SetMobile/Index"));
}

// Whether the next user's list comes or not.
void TestOrderScreen::formerUsersOrderGoesAtOnce()
{
    Counter counter;
    QVERIFY(counter.logIn() && counter.opensList(OrderScreen::ShareButton::FollowsPages));
    QVERIFY(counter.follows("goods1001", "MyOrderDetail") && counter.phone.sees("分享有分成"));
    // Stops the clock, so that the time limit for loading runs out only when the test moves it on.
    Clock::stopAt(QDateTime::currentDateTime());
    counter.platform.fail("MyOrderList", {platform::Failure::Silence});
    counter.platform.forgetRequests();
    QVERIFY(counter.logIn("ashu", "lanwan3"));
    QVERIFY(Phone::waitFor([&] { return !counter.platform.requests("MyOrderList").isEmpty(); }));
    // Checked while the new list is still held back: the former user's order has to be gone before
    // anything replaces it.
    QCOMPARE(counter.valueOf("document.documentElement.innerText"), "");
    QVERIFY(counter.screen->isWaiting());
    counter.phone.picture("former-user");
    const QString failure = "数据加载失败啦！点击页面刷新";
    // A minute passes at once and the load counts as failed. The share button must not survive
    // from the former user's order.
    Clock::advance(60'000);
    QVERIFY(counter.phone.sees(failure) && !counter.phone.item("分享有分成"));
    // The clock runs again and the server is healed before the tap, so the retry can bring the
    // list of the new user.
    Clock::stopAt({});
    counter.platform.heal();
    counter.ends.clear();
    QVERIFY(counter.phone.tap(failure) && counter.arrivesAt("MyOrderList") && counter.reads("账号：ashu"));
}

// While the next user's session is still being looked at.
void TestOrderScreen::formerUsersOrderNeverComesLate()
{
    Counter counter;
    QVERIFY(counter.logIn() && counter.opensList());
    // Both answers are held up: the order asked for by the first user and the check of the second
    // user's session. The order is then released first, while the check still hangs.
    counter.platform.fail("MyOrderDetail", {platform::Failure::Late});
    counter.follow("goods1001");
    QVERIFY(Phone::waitFor([&] { return !counter.platform.requests("MyOrderDetail").isEmpty(); }));
    counter.platform.fail("accounts", {platform::Failure::Silence});
    QVERIFY(counter.logIn("ashu", "lanwan3"));
    counter.platform.sendLateAnswers();
    const auto isRead = [&] { return !counter.valueOf("document.documentElement.innerText").isEmpty(); };
    // For a whole second no text may appear, though the former user's order has arrived by now.
    QVERIFY(!QTest::qWaitFor(isRead, 1'000));
    QVERIFY(counter.screen->isWaiting());
    counter.platform.close(); // ends the silence
    // Once the connection is cut the screen has to stop waiting, and a single step back closes it.
    QVERIFY(Phone::waitFor([&] { return !counter.screen->isWaiting(); }));
    QVERIFY(counter.phone.tap("back") && counter.isClosed());
}

NEWS_TEST(TestOrderScreen)
#include "tst_orderscreen.moc"
