/*
 * Follows a coin payment through its screens: the lookups before the desk, the desk, the
 * confirmation and the result. DeskStand logs a user in, stops the clock and records
 * notifications, host callbacks and requests, which the tests compare with the server's ledger and
 * orders. GoldPay is a shared instance, so a wish can meet what an earlier one left behind, and
 * many tests pay twice for that reason. Time moves through Clock::advance() where a screen waits
 * for it. The last two tests need no desk: one judges answers to order updates, the other pushed
 * messages.
 */
#include "../core/web/PlatformPageStand.h"
#include "Elsewhere.h"

#include <core/doors/AccountDoors.h>
#include <core/formats/Money.h>
#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/Clock.h>
#include <kit/device/Device.h>
#include <kit/device/LocalNotifications.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <pay/GoldPay.h>
#include <pay/OrderUpdate.h>
#include <platform/accounts/Accounts.h>
#include <platform/coins/Ledger.h>
#include <platform/shop/Orders.h>
#include <session/ZVMessageEntity.h>

using platform::Failure;

namespace {

// Posted when the payer is back, with paycode 0 after a paid order and 1 after a failed payment.
constexpr NotificationName requestNotification{"PayRequestNotification"};

// The home screen wants an order of ye@example.com paid. She has 150000 coins, and a phone number in this
// test.
struct DeskStand : PlatformPageStand
{
    DeskStand()
    {
        // Without a phone number the desk would not open, but ask the user to bind one first.
        accounts().change(accounts().userOf("ye@example.com"), "Phone", "13900000009");
        if (!logIn("ye@example.com", "lanwan2")) qFatal("nobody is logged in");
        order = platform.world().the<platform::Orders>().of(UserControl::userId()).first();
        // With the clock stopped, timed steps such as the closing of the paid screen happen when a
        // test advances it.
        Clock::stopAt(QDateTime::currentDateTime());
        platform.forgetRequests();
        // Writes a notification as one line, such as GoldPayFinished true or
        // PayRequestNotification 0-order, with the changing order id replaced. The last key read
        // here is outTradeld, with a small L before the d, unlike outTradeId in the request.
        const auto note = [this](const Notification &posted) {
            posts += posted.name.text + u' ' + posted.object.toString() +
                     posted.userInfo["paycode"].toString() +
                     posted.userInfo["outTradeld"].toString().replace(order.id, "-order");
        };
        NotificationCenter::instance().observe(Notifications::goldPayFinished, this, note);
        NotificationCenter::instance().observe(requestNotification, this, note);
        desk().setNaviGationBarColor("#39b359");
        // The host hears through two callbacks: told gets the result of a payment, left counts
        // desks that were closed without one.
        desk().setGoldPayDelegete({&host, [this](bool paid) { told += paid; }, [this] { ++left; }});
    }
    // Alerts, clock and connection are shared by the whole process, so they are put back before
    // the next test begins.
    ~DeskStand() override
    {
        while (Alert::current()) Alert::current()->dismiss();
        Clock::stopAt({});
        Device::values().connection = Device::Connection::WiFi;
    }

    static GoldPay &desk() { return GoldPay::ShareGoldPayInstance(); }
    platform::Accounts &accounts() { return platform.world().the<platform::Accounts>(); }
    qint64 coins() { return platform.world().the<platform::Ledger>().balance(order.userId); }
    bool isMarkedPaid()
    {
        return platform.world().the<platform::Orders>().withId(order.id)->state == platform::ShopOrder::Paid;
    }

    // The request as the home screen hands it over. A thousand coins make one yuan, so 2600 appear
    // as 2.60. Entries in other replace the defaults.
    QVariantMap source(const QVariantMap &other = {}) const
    {
        QVariantMap all{{"UserID", UserControl::userId()},
                        {"HttpAuthHeader", UserControl::applicationContext()},
                        {"amountMoney", "2600"},
                        {"payee", "澜湾好物"},
                        {"payId", order.payeeId},
                        {"payorInfoDefault", "绿茶"},
                        {"outTradeId", order.id},
                        {"notifyUrl", "http://a.cn/?a=\"b\""},
                        {"AppId", order.appId}};
        all.insert(other);
        return all;
    }
    void wish(const QVariantMap &other = {})
    {
        desk().showGoldPayWithNavigationController(navigation, source(other));
    }
    bool opensDesk(const QVariantMap &other = {})
    {
        wish(other);
        return phone.sees("pay button");
    }
    // To the confirmation.
    bool types(const QString &password = "123456")
    {
        return phone.type("password", password) && phone.tap("pay button") && phone.sees("confirm button");
    }
    bool isBack()
    {
        // Appeared only when nothing slides any more.
        return Phone::waitFor([&] { return navigation->root()->hasAppeared(); }) && phone.sees("首页");
    }
    // The second click follows before anything can answer the first.
    bool doubleClicks(const QString &name)
    {
        if (!phone.sees(name)) return false;
        // The place is worked out before the first click, because the item may be gone by the
        // second.
        const QPoint place = phone.item(name)->mapToScene({9, 9}).toPoint();
        for (int click = 0; click < 2; ++click) QTest::mouseClick(phone.view(), Qt::LeftButton, {}, place);
        return true;
    }
    // Puts the alert that comes up away, and tells what it said.
    static QString alert(int button = 0)
    {
        if (!Phone::waitFor([] { return Alert::current(); })) return "(no alert)";
        Alert *shown = Alert::current();
        // Read before press() closes the alert. An alert without a title gives a text that begins
        // with the bar.
        const QString words = shown->title() + '|' + shown->message() + '|' + shown->buttons().join('|');
        shown->press(button);
        return words;
    }
    qsizetype calls(const QString &function) const { return platform.requests(function).size(); }
    bool wasCalled(const QString &function, int times = 1)
    {
        // Waits for exactly this number: one call too many makes it fail as well, and 0 is true at
        // once if nothing was sent.
        return Phone::waitFor([&] { return calls(function) == times; });
    }
    // Time passes until the signs have gone.
    static bool isQuiet()
    {
        return Phone::waitFor([] { return Hud::texts().isEmpty(); });
    }

    platform::ShopOrder order;
    QObject host;
    QList<bool> told;
    int left = 0;
    QStringList posts;
};

// The body expected for the default order, key by key in its order on the wire. The typed password
// appears as a digest, the remark is joined to the subject, and the quotes in the address are
// escaped.
QByteArray bodyOfPayment(const platform::ShopOrder &order)
{
    const QString body =
        R"({"payeeId":"%1","gold":"2600","payorComment":"付款--绿茶","payeeComment":"绿茶，请早点发货",)"
        R"("password":"e10adc3949ba59abbe56e057f20f883e","appId":"%2","outTradeId":"%3",)"
        R"("notifyUrl":"http://a.cn/?a=\"b\""})";
    return body.arg(order.payeeId, NetEngine::appId(), order.id).toUtf8();
}

} // namespace

class TestPayDesk : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void orderIsPaidAsTheScreenSays();
    void refusedPaymentSaysWhy();
    void lostAnswerLetsThePayerConfirmAgain();
    void expiredSessionAsksForAnotherTap();
    void nobodyWaitsForALookup();
    void paymentBeginsOnlyWhenAllIsKnown();
    void firstPasswordComesFirst();
    void deskChecksWhatIsTyped();
    void whatIsShownIsSent();
    void forgottenPasswordLeadsToItsRecovery();
    void nextUserPaysNothing();
    void deskOfAFormerVisitStaysShut();
    void onlyALivingHostIsTold();
    void orderUpdateIsJudgedOnce_data();
    void orderUpdateIsJudgedOnce();
    void pushedOrderIsNotified_data();
    void pushedOrderIsNotified();
};

void TestPayDesk::orderIsPaidAsTheScreenSays()
{
    DeskStand stand;
    for (int wish = 0; wish < 2; ++wish) stand.wish();
    QVERIFY(stand.phone.sees("澜湾好物") && stand.phone.sees("2600金币   ￥2.60 元") && stand.isQuiet());
    stand.phone.picture("desk");
    QVERIFY(stand.phone.type("text", "，请早点发货") && stand.phone.type("password", "123456"));
    stand.phone.picture("desk while typing");
    // The second click falls when the confirmation may already be coming, and must not confirm
    // anything.
    QVERIFY(stand.doubleClicks("pay button") && stand.phone.sees("confirm button"));
    stand.phone.picture("confirmation");
    // 150000 coins less 2600 leave 147400, although the button was clicked twice.
    QVERIFY(stand.doubleClicks("confirm button") && stand.phone.sees("147400 金币\n￥147.40元"));
    QVERIFY(stand.isQuiet());
    stand.phone.picture("paid");
    QCOMPARE(stand.posts, {"GoldPayFinished true"});
    // The notification comes with the result, but the host is not told before the payer has
    // returned.
    QVERIFY(stand.told.isEmpty() && stand.calls("PayByPayeeId") == 1 &&
            stand.calls("HasPasswordQuestions") == 1);

    stand.wish(); // meanwhile: dropped
    // The paid screen closes after 2000 ms: at 1999 the root, desk, confirmation and result are
    // still there, and one more millisecond leads home.
    Clock::advance(1'999);
    QCOMPARE(stand.navigation->screens().size(), 4);
    Clock::advance(1);
    QVERIFY(stand.isBack());
    QCOMPARE(stand.posts.mid(1), {"PayRequestNotification 0-order"});
    QCOMPARE(stand.told, {true});
    QVERIFY(stand.coins() == 147'400 && stand.isMarkedPaid() && stand.left == 0);
    // One lookup for three wishes shows that the second and third were dropped before they asked
    // the server.
    QVERIFY(stand.calls("IsBindPhone") == 1 && stand.calls("UpdateCommodityOrder") == 1);
    QCOMPARE(stand.platform.requests("PayByPayeeId").last().body, bodyOfPayment(stand.order));
}

void TestPayDesk::refusedPaymentSaysWhy()
{
    DeskStand stand;
    // Seven characters pass the desk's own check of 6 to 16, so the refusal comes from the server.
    QVERIFY(stand.opensDesk() && stand.types("1234567") && stand.phone.tap("confirm button"));
    QVERIFY(stand.phone.sees("交易密码错误") && stand.phone.sees("付款失败") && stand.isQuiet());
    stand.phone.picture("failed");
    // Unlike the paid screen, the failed one stays: a minute passes and it still waits for the
    // back button.
    Clock::advance(60'000);
    QCOMPARE(stand.posts, {"GoldPayFinished false"});
    QVERIFY(stand.doubleClicks("back") && stand.isBack());
    QCOMPARE(stand.posts.mid(1), {"PayRequestNotification 1-order"});
    QCOMPARE(stand.told, {false});
    QVERIFY(stand.coins() == 150'000 && stand.calls("UpdateCommodityOrder") == 0);

    // The coins are taken, but nobody knows it of the order: the next payment is the same one.
    stand.platform.fail("UpdateCommodityOrder",
                        {Failure::Body, 200, R"({"ResultCode":9,"Message":"系统维护"})"}, 1);
    QVERIFY(stand.opensDesk() && stand.types() && stand.phone.tap("confirm button"));
    QVERIFY(stand.phone.sees("系统维护") && stand.phone.tap("back") && stand.isBack());
    QVERIFY(stand.opensDesk() && stand.types() && stand.phone.tap("confirm button"));
    // Two payments were confirmed, yet the coins went down once, from 150000 to 147400, and the
    // order is paid now.
    QVERIFY(stand.phone.sees("收款方:") && stand.coins() == 147'400 && stand.isMarkedPaid());
}

void TestPayDesk::lostAnswerLetsThePayerConfirmAgain()
{
    DeskStand stand;
    QVERIFY(stand.opensDesk() && stand.types());
    // None of these answers says whether the coins were taken. The payer gets the same alert each
    // time and stays on the confirmation, where he can try again.
    for (const Failure &failure : {Failure{Failure::Lost},
                                   {Failure::Html},
                                   {Failure::Body, 200, R"({"IsSuccess":false})"},
                                   {Failure::Body, 200, "{}"}}) {
        stand.platform.fail("PayByPayeeId", failure, 1);
        QVERIFY(stand.phone.tap("confirm button"));
        QCOMPARE(stand.alert(), "|请求失败，请稍后再试|确定");
        QVERIFY(stand.isQuiet() && stand.phone.holds("remark"));
    }
    Device::values().connection = Device::Connection::None;
    QVERIFY(stand.phone.tap("confirm button"));
    QVERIFY(Hud::texts() == QStringList{"没有网络"} && !Alert::current());
    // Without a network the hud text comes first and the alert follows when its time has passed.
    // The count below stays at 4, so nothing was sent.
    Clock::advance(3'000);
    QCOMPARE(stand.alert(), "|请求失败，请稍后再试|确定");
    Device::values().connection = Device::Connection::WiFi;
    QCOMPARE(stand.calls("PayByPayeeId"), 4);

    // Holds the fifth payment open, to check that the waiting sign also covers the way back.
    stand.platform.fail("PayByPayeeId", {Failure::Silence}, 1);
    QVERIFY(stand.phone.tap("confirm button") && stand.wasCalled("PayByPayeeId", 5));
    QTest::mouseClick(stand.phone.view(), Qt::LeftButton, {}, {20, 40}); // the way back
    QCOMPARE(Hud::texts(), {"请稍候，加载中..."});
    stand.phone.picture("waiting");
    // The root, desk and confirmation are still there, so the click did not lead out.
    QCOMPARE(stand.navigation->screens().size(), 3);
    // Closing the server ends the silent call; it listens again on the same port so that the next
    // tap can reach it.
    stand.platform.close();
    QVERIFY(stand.platform.listen(stand.platform.port()));
    QCOMPARE(stand.alert(), "|请求失败，请稍后再试|确定");
    stand.platform.fail("UpdateCommodityOrder", {Failure::Status, 401}, 1); // the session has expired
    QVERIFY(stand.phone.tap("confirm button") && stand.phone.sees("收款方:"));
    // After all these attempts the coins were taken once, and the expired session did not keep the
    // order from being marked.
    QVERIFY(stand.coins() == 147'400 && stand.isMarkedPaid());
}

// One tap, one request: nothing but the payer repeats it.
void TestPayDesk::expiredSessionAsksForAnotherTap()
{
    DeskStand stand;
    QVERIFY(stand.opensDesk() && stand.types());
    stand.platform.expireSessions();
    QVERIFY(stand.phone.tap("confirm button"));
    QCOMPARE(stand.alert(), "|登录已过期，请再试一次|确定");
    // The expired session cost one request and no coins, and nothing was sent again behind the
    // payer's back.
    QVERIFY(stand.isQuiet() && stand.calls("PayByPayeeId") == 1 && stand.coins() == 150'000);
    QVERIFY(stand.posts.isEmpty() && stand.told.isEmpty());
    QVERIFY(stand.phone.tap("confirm button") && stand.phone.sees("收款方:") && stand.isMarkedPaid());
    QVERIFY(stand.calls("PayByPayeeId") == 2 && stand.coins() == 147'400);
    QVERIFY(stand.phone.tap("back") && stand.isBack());

    // No other tap will help whose password was changed elsewhere; while nobody renews, that is not known.
    QVERIFY(stand.opensDesk() && stand.types());
    stand.platform.expireSessions();
    // The renewal itself fails here, which says nothing about the password, so the payer is still
    // asked to try again.
    stand.platform.fail("login", {Failure::Status}, 1);
    QVERIFY(stand.phone.tap("confirm button"));
    QCOMPARE(stand.alert(), "|登录已过期，请再试一次|确定");
    // Now the renewal is refused because the old password is wrong, and the words change to a
    // request to log in anew.
    stand.accounts().setPassword(UserControl::userId(), "changed");
    QVERIFY(stand.phone.tap("confirm button"));
    QCOMPARE(stand.alert(), "|登录已过期，请重新登录|确定");
    // One expired and one successful payment, then two more that failed: 4 requests, and the coins
    // stand where the one success left them.
    QVERIFY(stand.calls("PayByPayeeId") == 4 && stand.coins() == 147'400);
    QVERIFY(stand.phone.tap("back") && stand.phone.tap("back") && stand.isBack());
    // The session is known to be over, so a new wish is turned away before a desk opens.
    stand.wish();
    QCOMPARE(stand.alert(), "|登录已过期，请重新登录|确定");
}

// A silent service keeps nobody from leaving, and what was left does not hold up the next payment.
void TestPayDesk::nobodyWaitsForALookup()
{
    DeskStand stand;
    // These two lookups run before the desk. Each is left without an answer once, and the payer
    // goes back while the waiting sign is up.
    for (const char *function : {"IsBindPhone", "has-trade-password"}) {
        stand.navigation->push(elsewhere("订单"), false);
        stand.platform.fail(function, {Failure::Silence}, 1);
        // Counts start again in each round, so wasCalled() can wait for a single call.
        stand.platform.forgetRequests();
        stand.wish();
        QVERIFY(stand.wasCalled(function) && !Hud::texts().isEmpty());
        QVERIFY(stand.phone.tap("back") && stand.isBack() && stand.isQuiet());
    }
    QVERIFY(stand.opensDesk());
    // Silent twice: once for the tap on the forgotten password, once for the question asked after
    // a payment.
    stand.platform.fail("HasPasswordQuestions", {Failure::Silence}, 2);
    QVERIFY(stand.phone.tap("忘记密码") && stand.wasCalled("HasPasswordQuestions"));
    QVERIFY(stand.phone.tap("back") && stand.isBack() && stand.isQuiet() && stand.left == 1);

    QVERIFY(stand.opensDesk() && stand.types() && stand.phone.tap("confirm button"));
    // The paid screen appears although its lookup gets no answer, and the payer can leave at once.
    QVERIFY(stand.phone.holds("收款方:") && stand.wasCalled("HasPasswordQuestions", 2));
    QVERIFY(stand.phone.tap("back") && stand.isBack() && stand.isQuiet());
    QCOMPARE(stand.posts, QStringList({"GoldPayFinished true", "PayRequestNotification 0-order"}));
    QCOMPARE(stand.told, {true});
}

void TestPayDesk::paymentBeginsOnlyWhenAllIsKnown()
{
    DeskStand stand;
    // The quiet way to end: the call was made, no sign or alert is left, and the root is the only
    // screen.
    const auto endsSilently = [&](const QString &function, int calls) {
        return stand.wasCalled(function, calls) && stand.isQuiet() && !Alert::current() &&
               stand.navigation->screens().size() == 1;
    };
    Device::values().connection = Device::Connection::None;
    stand.wish();
    QVERIFY(endsSilently("IsBindPhone", 0));
    Device::values().connection = Device::Connection::WiFi;

    int place = 0;
    for (const Failure &lost : {Failure{Failure::Status}, {Failure::Html}, {Failure::Lost}}) {
        stand.platform.fail("IsBindPhone", lost, 1);
        stand.wish();
        // The counter goes up before it is compared, since calls add up over the rounds.
        QVERIFY(endsSilently("IsBindPhone", ++place));
    }
    place = 0;
    for (const Failure &lost : {Failure{Failure::Lost},
                                {Failure::Html},
                                {Failure::Body, 200, "{}"},
                                {Failure::Body, 500, R"({"Code":1})"}}) {
        stand.platform.fail("has-trade-password", lost, 1);
        stand.wish();
        QVERIFY(endsSilently("has-trade-password", ++place));
    }
    // An object whose Code is a text, or that has just a Message, brings an alert, whereas the
    // empty object above ended in silence.
    for (const char *odd : {R"({"Code":"0"})", R"({"Message":"x"})"}) {
        stand.platform.fail("has-trade-password", {Failure::Body, 200, odd}, 1);
        stand.wish();
        QCOMPARE(stand.alert(), "|请求失败，请稍后再试|确定");
        QVERIFY(stand.isQuiet());
    }
    QCOMPARE(stand.platform.requests("has-trade-password").last().body,
             R"({"ownerId":")" + UserControl::userId().toUtf8() + R"(",})");

    stand.accounts().change(UserControl::userId(), "Phone", "");
    int bindings = 0;
    // Counts a call when it is given the navigation that the wish came from.
    AccountDoors::open().bindPhone = [&](ViewController *over) { bindings += over == stand.navigation; };
    const QString words = "提示|您的账户还没有绑定手机号，为保证您的账户安全，先去绑定吧!|否|是";
    for (const int button : {0, 1}) {
        stand.wish();
        QVERIFY(Phone::waitFor([] { return Alert::current(); }));
        // The question is still open, so this wish must be dropped; otherwise a second alert would
        // follow the first.
        stand.wish();
        QVERIFY(stand.isQuiet());
        QCOMPARE(stand.alert(button), words);
        QVERIFY(!Alert::current());
    }
    // Button 0 declines and button 1 accepts, which makes one binding out of two questions.
    QCOMPARE(bindings, 1);
    stand.wish();
    QVERIFY(Phone::waitFor([] { return Alert::current(); }));
    QVERIFY(stand.logIn("ashu", "lanwan3") && !Alert::current()); // it was not for him
    QVERIFY(stand.told.isEmpty() && stand.posts.isEmpty());
}

void TestPayDesk::firstPasswordComesFirst()
{
    DeskStand stand;
    // This user has no trade password yet, so the wish leads to the form for setting one before
    // the desk opens.
    QVERIFY(stand.logIn("ashu", "lanwan3"));
    stand.accounts().change(UserControl::userId(), "Phone", "13900000010");
    // The order needs coins on this account as well, or the payment below would be refused.
    stand.platform.console("gold ashu 5000");
    // The stand's order belonged to the former user; source() and the replacement in the notes
    // must use this one.
    stand.order = stand.platform.world().the<platform::Orders>().of(UserControl::userId()).first();
    stand.wish();
    QVERIFY(stand.phone.type("  输入密码", "abc 1!") && stand.phone.type("  确认密码", "abc 1!"));
    QVERIFY(stand.phone.tap("confirm button"));
    QCOMPARE(stand.alert(), "|恭喜，密码设置成功|确定");
    QVERIFY(stand.phone.sees("pay button") && stand.phone.tap("back") && stand.isBack());
    // Setting the password is no payment: closing the desk afterwards counts as leaving, and no
    // result is told.
    QVERIFY(stand.left == 1 && stand.told.isEmpty());

    QVERIFY(stand.opensDesk() && stand.types("abc 1!") && stand.phone.tap("confirm button"));
    QVERIFY(stand.phone.sees("收款方:") && stand.isQuiet());
    Clock::advance(2'000);
    // After the two seconds of the paid screen comes a question about security questions, because
    // this user has none. Button 1 goes there.
    QCOMPARE(stand.alert(1), "|为了保证您的交易密码安全,请设置您的交易密保问题|下次再说|现在就去");
    QVERIFY(stand.phone.sees("设置密保问题"));
    QCOMPARE(stand.posts, QStringList({"GoldPayFinished true", "PayRequestNotification 0-order"}));
    // The payment is long done, but the host hears of it when the last screen has been left.
    QVERIFY(stand.told.isEmpty() && stand.phone.tap("back") && stand.isBack());
    QCOMPARE(stand.told, {true});
    QCOMPARE(stand.posts.size(), 2);
}

void TestPayDesk::deskChecksWhatIsTyped()
{
    DeskStand stand;
    QVERIFY(stand.opensDesk({{"payorInfoDefault", "null"}}) && stand.phone.tap("pay button"));
    QCOMPARE(stand.alert(), "|请输入交易密码|确定");
    // Lengths of 5 and 17, just outside the range of 6 to 16 on either side.
    for (const char *password : {"12345", "12345678901234567"}) {
        QVERIFY(stand.phone.tap("password"));
        // Selects the former password, so that typing replaces it instead of adding to it.
        QTest::keySequence(stand.phone.view(), QKeySequence::SelectAll);
        QVERIFY(stand.phone.type("password", password) && stand.phone.tap("pay button"));
        QCOMPARE(stand.alert(), "|密码只能输入6~16位的字符和数字|确定");
    }
    QVERIFY(stand.phone.type("text", QString(101, 'a')) && stand.phone.tap("pay button"));
    QCOMPARE(stand.alert(), "|最多可输入100个字|确定");
    // The 101 characters stay in the field: the text is refused, not cut to the 100 allowed.
    QVERIFY(stand.phone.item("text")->property("text").toString().size() == 101);
    QVERIFY(stand.doubleClicks("back") && stand.isBack());
    QVERIFY(stand.left == 1 && stand.told.isEmpty() && stand.posts.isEmpty());
}

void TestPayDesk::whatIsShownIsSent()
{
    // Pasted into JSON without escaping, this text would close its string and add a second gold
    // entry. It also holds a line break, a tag and the character that turns the writing direction.
    const QString foreign = QString::fromUtf8("\"},\"gold\":\"1\n<b>\u202e");
    const struct
    {
        // What is shown and what is sent come from the same reading. The text 1e6 counts as 1,
        // which rounds to 0.00 yuan; 5000000000 does not fit 32 bits; a missing amount is shown as
        // 0 and sent as an empty text.
        QVariant amount;
        QString shown, gold;
    } cases[] = {{"1e6", "1金币   ￥0.00 元", "1"},
                 {1500, "1500金币   ￥1.50 元", "1500"},
                 {"5000000000", "5000000000金币   ￥5000000.00 元", "5000000000"},
                 {{}, "0金币   ￥0.00 元", ""}};
    DeskStand stand;
    for (const auto &[amount, shown, gold] : cases) {
        stand.platform.forgetRequests();
        // Odd values for the other fields: a payee with tags and 500 lines, a subject of 80
        // characters with line breaks, a list as order id and no app id.
        QVERIFY(stand.opensDesk({{"amountMoney", amount},
                                 {"payee", QString("<b>澜湾</b>\n").repeated(500)},
                                 {"payorInfoDefault", QString("x\n").repeated(40)},
                                 {"payId", foreign},
                                 {"outTradeId", QVariantList{1}},
                                 {"AppId", {}}}));
        QVERIFY(stand.phone.sees(shown));
        if (gold.isEmpty()) stand.phone.picture("desk with odd values");
        QVERIFY(stand.types() && stand.phone.sees(shown));
        if (gold.isEmpty()) stand.phone.picture("confirmation with odd values");
        QVERIFY(stand.phone.tap("confirm button") && stand.phone.sees("付款失败"));
        const QJsonObject sent =
            QJsonDocument::fromJson(stand.platform.requests("PayByPayeeId").last().body).object();
        QCOMPARE(sent["gold"].toString(), gold);
        QCOMPARE(sent["payeeId"].toString(), foreign);
        QCOMPARE(sent["outTradeId"].toString(), "");
        // Line breaks in the subject become blanks, and its 80 characters stay below the limit of
        // 100.
        QCOMPARE(sent["payeeComment"].toString(), QString("x ").repeated(40));
        QVERIFY(stand.isQuiet() && stand.phone.tap("back") && stand.isBack());
    }

    // A balance that nobody has told is not shown as 0.
    stand.platform.fail("PayByPayeeId", {Failure::Body, 200, R"({"Code":0})"}, 1);
    // Both answers are made up: they report success without a balance. The result then shows the
    // amount paid and leaves out the line for the balance.
    stand.platform.fail("UpdateCommodityOrder", {Failure::Body, 200, R"({"ResultCode":0})"}, 1);
    QVERIFY(stand.opensDesk() && stand.types() && stand.phone.tap("confirm button"));
    QVERIFY(stand.phone.sees("2600 金币\n￥2.60元") && !stand.phone.item("账户余额:\n "));
}

void TestPayDesk::forgottenPasswordLeadsToItsRecovery()
{
    DeskStand stand;
    QVERIFY(stand.opensDesk() && stand.phone.tap("忘记密码") && stand.phone.sees("回答密保问题"));
    QVERIFY(stand.phone.tap("back") && stand.phone.sees("pay button"));
    // The next tap meets an expired session and must still reach the questions.
    stand.platform.expireSessions();
    QVERIFY(stand.phone.tap("忘记密码") && stand.phone.sees("回答密保问题"));
    stand.watch(qobject_cast<WebScreen *>(stand.navigation->top()));
    // Two taps at the same desk, but one lookup: the second page was opened without asking again.
    QVERIFY(stand.reads("小学") && stand.calls("HasPasswordQuestions") == 1);
    QVERIFY(stand.phone.tap("back") && stand.phone.sees("pay button") && stand.phone.tap("back"));
    QVERIFY(stand.isBack());

    ViewController *home = stand.navigation->root();
    const auto recover = [&] {
        stand.desk().getBackPayPasswordWithNavigationController(stand.navigation, home);
    };
    recover();
    QVERIFY(stand.phone.sees("回答密保问题") && stand.phone.tap("back") && stand.isBack());
    stand.platform.fail("HasPasswordQuestions", {Failure::Lost}, 1);
    recover();
    // The recovery without a desk asks anew each time: one call from the desk, one above and this
    // lost one make 3.
    QVERIFY(stand.wasCalled("HasPasswordQuestions", 3) && stand.isQuiet() && stand.isBack());
    stand.platform.fail("HasPasswordQuestions", {Failure::Html}, 1);
    recover();
    // An unreadable answer opens a screen with its own way back, unlike the lost one before, which
    // ended without a trace.
    QVERIFY(stand.phone.sees("返回") && stand.phone.tap("返回") && stand.isBack());
    Device::values().connection = Device::Connection::None;
    recover();
    // Without a network the same screen appears, and the count stays at 4 because no call went
    // out.
    QVERIFY(stand.phone.sees("返回") && stand.calls("HasPasswordQuestions") == 4);
}

void TestPayDesk::nextUserPaysNothing()
{
    DeskStand stand;
    QVERIFY(stand.opensDesk() && stand.types());
    stand.platform.fail("PayByPayeeId", {Failure::Silence}, 1);
    QVERIFY(stand.phone.tap("confirm button") && stand.wasCalled("PayByPayeeId"));
    // Another user logs in while the payment is unanswered. The desk and the waiting sign must go
    // at once, not when the call ends.
    QVERIFY(stand.logIn("ashu", "lanwan3") && stand.isBack() && stand.isQuiet());
    stand.platform.close();
    QVERIFY(stand.platform.listen(stand.platform.port()));
    // Gives the ended call time to reach the client, where it must not raise an alert or tell the
    // host anything.
    QTest::qWait(50);
    QVERIFY(!Alert::current() && stand.told.isEmpty() && stand.calls("UpdateCommodityOrder") == 0);

    // The payment has not even left yet: it waits for a session that is being renewed.
    stand.accounts().change(UserControl::userId(), "Phone", "13900000010");
    // The server keeps the trade password as a digest, so it is stored in that form for the desk
    // to accept 123456.
    stand.accounts().change(UserControl::userId(), "TradePassword", Money::md5HexDigest("123456"));
    QVERIFY(stand.opensDesk() && stand.types());
    stand.platform.fail("login", {Failure::Silence}, 1);
    // Starts a renewal that the silent log-in never finishes; the payment confirmed next has to
    // wait behind it.
    session()->refreshAuthenticationInfo(nullptr, {});
    QVERIFY(stand.phone.tap("confirm button"));
    QVERIFY(stand.logIn("13800000001", "lanwan1") && stand.isBack() && stand.isQuiet());
    stand.platform.close();
    QVERIFY(stand.platform.listen(stand.platform.port()));
    QTest::qWait(50);
    // Still the one request of the first user: the waiting payment was given up with the second
    // user and did not go out under the third.
    QCOMPARE(stand.calls("PayByPayeeId"), 1);

    // A question that nobody answers does not keep the next user waiting.
    stand.platform.fail("IsBindPhone", {Failure::Silence}, 1);
    stand.wish();
    // Each of the two desks above asked once, so this lookup is the third.
    QVERIFY(stand.wasCalled("IsBindPhone", 3) && !Hud::texts().isEmpty());
    QVERIFY(stand.logIn("ashu", "lanwan3") && stand.isQuiet() && stand.opensDesk());
}

// A payment that went with its user does not open when he has come back: nothing would lead out of its desk.
void TestPayDesk::deskOfAFormerVisitStaysShut()
{
    DeskStand stand;
    // The answer is held back until sendLateAnswers(), when the same user has gone and come back.
    stand.platform.fail("has-trade-password", {Failure::Late}, 1);
    stand.wish();
    QVERIFY(stand.wasCalled("has-trade-password") && !Hud::texts().isEmpty());
    QVERIFY(stand.logIn("ashu", "lanwan3") && Hud::texts().isEmpty());
    QVERIFY(stand.logIn("ye@example.com", "lanwan2"));
    stand.platform.sendLateAnswers();
    // If the late answer opened its desk too, a single step back would not lead home.
    QVERIFY(stand.opensDesk() && stand.phone.tap("back") && stand.isBack());
}

void TestPayDesk::onlyALivingHostIsTold()
{
    DeskStand stand;
    // Made on the heap so that the test can delete it while the payment is running.
    auto *context = new QObject;
    stand.desk().setGoldPayDelegete({context, [&](bool paid) { stand.told += paid; }});
    stand.navigation->push(elsewhere("订单"), false);
    QVERIFY(stand.opensDesk() && stand.types() && stand.phone.tap("confirm button"));
    stand.navigation->popToRoot(false); // while the payment is on its way
    delete context;
    // The order update still goes out although screens and host are gone; what must not happen is
    // a call into the deleted host.
    QVERIFY(stand.wasCalled("UpdateCommodityOrder") && stand.isQuiet());
    QVERIFY(Phone::waitFor([&] { return stand.isMarkedPaid(); }) && stand.told.isEmpty());
    stand.desk().setGoldPayDelegete({&stand.host, [&](bool paid) { stand.told += paid; }});
    // Wishes are dropped until the former payment has ended, so they are repeated until a second
    // lookup shows that one was taken.
    QVERIFY(Phone::waitFor([&] { // the next payment may begin
        stand.wish();
        return stand.calls("IsBindPhone") == 2;
    }));

    // A host that is still there hears it, also while the screens slide away.
    QVERIFY(stand.phone.sees("pay button") && stand.types() && stand.phone.tap("confirm button"));
    // This time the screens slide away, and the host, still alive, must hear the result once.
    stand.navigation->popToRoot();
    QVERIFY(Phone::waitFor([&] { return stand.told == QList{true}; }));
}

void TestPayDesk::orderUpdateIsJudgedOnce_data()
{
    QTest::addColumn<QByteArray>("reply");
    QTest::addColumn<QString>("failure");
    // The reply is also the name of its row. An empty failure stands for an update that counts as
    // done.
    const auto row = [](const char *reply, const char *failure) {
        QTest::newRow(reply) << QByteArray(reply) << QString(failure);
    };
    row(R"({"ResultCode":0})", "");
    row(R"({"ResultCode":"0","Message":"x"})", "");
    // A refusal with exactly these words counts as done, but the same words without a ResultCode,
    // four rows below, do not.
    row(R"({"ResultCode":7,"Message":"订单状态无法支付"})", "");
    row(R"({"ResultCode":7,"Message":"库存不足"})", "库存不足");
    row(R"({"ResultCode":7,"Message":"<null>"})", "订单请求失败!");
    row(R"({"ResultCode":7})", "订单请求失败!");
    row(R"({"IsSuccess":false,"Message":"订单状态无法支付"})", "订单请求失败!");
    row("", "订单请求失败!");
    row("<html>", "订单请求失败!");
}

void TestPayDesk::orderUpdateIsJudgedOnce()
{
    QFETCH(QByteArray, reply);
    QFETCH(QString, failure);
    const QString found = OrderUpdate::failureIn({200, reply});
    QCOMPARE(found, failure);
    // QCOMPARE takes a null and an empty QString as equal, so this line checks that success is
    // really null.
    QCOMPARE(found.isNull(), failure.isEmpty());
}

void TestPayDesk::pushedOrderIsNotified_data()
{
    QTest::addColumn<QString>("body");
    QTest::addColumn<QString>("text");
    const auto row = [](const char *name, const QString &body, const QString &text) {
        QTest::newRow(name) << body << text;
    };
    // Wraps the order as the push service does: the object as JSON text, inside a list, inside
    // another list.
    const auto listed = [](const QJsonObject &order) {
        const QString text = QString::fromUtf8(QJsonDocument(order).toJson(QJsonDocument::Compact));
        return QString::fromUtf8(QJsonDocument(QJsonArray{QJsonArray{text}}).toJson(QJsonDocument::Compact));
    };
    // Blanks and the line break around the content are cut off, while quotes and the break within
    // it stay.
    row("in lists", listed({{"Code", "WRC003"}, {"Content", " “桂花\"米糕\"”\r\n已发货 \n"}}),
        "“桂花\"米糕\"”\r\n已发货");
    // Here the break stands unescaped inside the string, which strict JSON does not allow, and the
    // order must be read all the same.
    row("escaped by hand", "[[\"{\\\"Code\\\":\\\"WRC003\\\",\\\"Content\\\":\\\"第一行\r\n第二行\\\"}\"]]",
        "第一行\r\n第二行");
    // The marks #RRRR and #NNNN stand for carriage return and line feed.
    row("bare", R"({"Code":"WRC003","Content":"已#RRRR#NNNN发货"})", "已\r\n发货");
    row("bare with quotes", R"({"Code":"WRC003","Content":"\"米糕\"\n已发货"})", "\"米糕\"\n已发货");
    // The word null gives an empty text but still a notification; the two rows below expect a null
    // QString, which means none.
    row("empty", R"({"Code":"WRC003","Content":"null"})", "");
    row("another code", R"({"Code":"WRC004","Content":"x"})", {});
    row("no object", "[[]]", {});
}

void TestPayDesk::pushedOrderIsNotified()
{
    QFETCH(QString, body);
    QFETCH(QString, text);
    // Creates the shared instance if there is none yet, since it has to be listening before the
    // message is posted.
    GoldPay::ShareGoldPayInstance();
    LocalNotifications &notifications = LocalNotifications::instance();
    for (const char *space : {"XNS_CHAT_MSG", "XNS_CLIENT_MSG"}) {
        notifications.cancelAll();
        // The entity reads its fields through a callback; a name that is not in this table gives a
        // null text.
        const QHash<QByteArray, QString> texts{
            {"cmd", "PUSH_MSG"}, {"xns", space}, {"msgtype", "BUSI_MSG"}, {"msg", body}};
        const auto entity = ZVMessageEntity::InitWithXns([&](const char *name) { return texts.value(name); });
        NotificationCenter::instance().post(Notifications::pushMessage, {},
                                            {{"message", QVariant::fromValue(entity)}});
        // Two things are needed for a notification: a body that holds an order, and the client
        // namespace. The same body as a chat message is passed over.
        const bool isWanted = !text.isNull() && space == QByteArray("XNS_CLIENT_MSG");
        QCOMPARE(notifications.pending().size(), isWanted);
        if (!isWanted) continue;
        QCOMPARE(notifications.pending().first().text, text);
        QCOMPARE(notifications.pending().first().alertAction, "去订单详情中查看");
        // The content kept in userInfo has no line feeds, even where the displayed text has them.
        QVERIFY(!notifications.pending().first().userInfo["Content"].toString().contains('\n'));
        QCOMPARE(notifications.badge(), 1);
    }
    // The notifications are shared by the process, so the last one is removed for the tests that
    // follow.
    notifications.cancelAll();
}

NEWS_TEST(TestPayDesk)
#include "tst_paydesk.moc"
