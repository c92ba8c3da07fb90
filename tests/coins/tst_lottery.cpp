/*
 * Plays the lottery's web pages inside the app against a platform run by the test, and checks how
 * the screen treats what those pages ask for: payments, chats, downloads, sharing, recharging and
 * leaving. A test opens the game through Arcade, presses elements of the page, waits for the
 * address or the words that follow, and then compares the payments, shares or exits that Arcade
 * gathered. Much of it is about loads at a bad moment, when a session has expired, the app returns
 * from the background or an answer got lost. Where a load is not started by a press, the ends of
 * earlier loads are mostly cleared first, so that the wait is for the new one.
 */
#include "Arcade.h"
#include "Elsewhere.h"

#include <coins/games/ActivityViewController.h>
#include <coins/recharge/CashViewController.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/state/Notifications.h>
#include <kit/device/AppState.h>

using Asker = PageNavigation::Asker;
using Kind = PageNavigation::Kind;

namespace {

// Counts how often the main menu is called back.
struct MenuCalls : QObject
{
    // Counting begins with the construction, so its place in a test decides what is seen: created
    // before the opening it covers the whole visit, created later only the way out.
    MenuCalls()
    {
        NotificationCenter::instance().observe(Notifications::showMenu, this,
                                               [this](const Notification &) { ++count; });
    }
    int count = 0;
};

} // namespace

// Each test builds an Arcade of its own, so none may count on the orders, payments or screens of
// another.
class TestLottery : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void ticketIsPaidAndDrawn();
    void prizeIsClaimedInPeace();
    void onlyThePlatformsPagesTakeMoney();
    void pagesAskForScreens();
    void prizeIsSharedOnceToEachTarget();
    void backFollowsThePage();
    void hostSettlesTheBarAndTheWayOut_data();
    void hostSettlesTheBarAndTheWayOut();
    void oldSessionClosesTheGame();
    void ticketOutlivesTheSession();
    void ticketTellsItsResultAfterALostAnswer();
    void illServiceLocksNobodyIn();
    void pageFollowsThePlayer();
    void activityLeavesByItself();
};

void TestLottery::ticketIsPaidAndDrawn()
{
    Arcade arcade;
    // Has to be set before the order is made, which carries it as accountBalance.
    GoldModule::keepUserBalance("320000");
    QVERIFY(arcade.opensLottery());
    arcade.phone.picture("lottery-list");
    QVERIFY(arcade.pressLeadsTo("lottery5201", "Details"));
    arcade.phone.picture("lottery-details");
    QVERIFY(arcade.pressLeadsTo("join", "joinLottery") &&
            arcade.pressLeadsTo("pay", "/Mobile/Payment/Ticket"));
    arcade.phone.picture("lottery-payment");
    QVERIFY(arcade.pressLeadsTo("coins", "type=jinbi") && arcade.hasPayments(1));
    // The order has to name the lotteries' owner as payee and an address on the game's host for
    // the notice of payment.
    const QVariantMap order = arcade.payments.first();
    QCOMPARE(order["payId"].toString(), platform::lotteriesOwnerId());
    QCOMPARE(order["amountMoney"].toString() + ' ' + order["accountBalance"].toString(), "100 320000");
    QCOMPARE(order["notifyUrl"].toString(), arcade.on("game", "/PaymentNotify/Goldpay"));

    // Neither somebody else's payment nor a failed one counts, and a reload orders nothing.
    NotificationCenter::instance().post(Notifications::goldPayFinished, "true");
    // Told that the payment failed, the app must stay where it is. Going to the background and
    // back then loads the page again, and still neither a second order nor a request for the
    // result may follow.
    arcade.tellPaid(false);
    arcade.ends.clear();
    AppState::pretend(AppState::State::Background);
    AppState::pretend(AppState::State::Active);
    QVERIFY(arcade.arrivesAt("type=jinbi") && arcade.platform.requests("PayResult").isEmpty());

    // Paid at the platform first and told to the app afterwards, because that word makes the page
    // go on to the result, which has to find the ticket paid.
    const auto ticket = arcade.platform.world().the<platform::Orders>().all().first();
    arcade.platform.world().the<platform::Settlements>().payWithCoins(ticket, "奖券");
    arcade.tellPaid(true);
    QVERIFY(arcade.arrivesAt("PayResult") && arcade.reads("这次没有中"));
    QVERIFY(arcade.screen->page()->address().contains("&lotteryId=5201&result=success"));
    arcade.phone.picture("lottery-result");
    // Back from the result passes over the payment page, so no second order is made on the way.
    QVERIFY(arcade.goesBackTo("joinLottery") && arcade.goesBackTo("lottInfo/list"));
    QCOMPARE(arcade.payments.size(), 1);
    // Ends the pretended state, which is set for the whole app and not just for this Arcade.
    AppState::pretend({});
}

// The page loads again whenever the app becomes active.
void TestLottery::prizeIsClaimedInPeace()
{
    Arcade arcade;
    platform::Orders &orders = arcade.platform.world().the<platform::Orders>();
    platform::ShopOrder ticket;
    // Whether a ticket wins depends on the order itself, so orders are added until one does. Only
    // that last one is paid; the others stay unpaid at the platform.
    do
        ticket = orders.add({.userId = session()->getUserID(),
                             .goodsId = "5201",
                             .fen = 10,
                             .appId = platform::lotteriesId(),
                             .payeeId = platform::lotteriesOwnerId()});
    while (!platform::Tickets::hasWon(ticket));
    arcade.platform.world().the<platform::Settlements>().payWithCoins(ticket, "奖券");
    QVERIFY(arcade.opensLottery());
    arcade.screen->page()->load(arcade.on("game", "/LottInfo/PersonInfo?lotteryId=5201"));
    QVERIFY(arcade.arrivesAt("PersonInfo") && arcade.presses("person"));
    // insertText writes into whatever has the focus, so the field must have it before the text is
    // sent.
    QVERIFY(Phone::waitFor([&] { return arcade.valueOf("document.activeElement.id") == "person"; }));
    arcade.valueOf("document.execCommand('insertText', false, '叶清欢')");
    // Leaving the app and coming back in the middle of the form must not cost the reader what was
    // typed.
    arcade.ends.clear();
    AppState::pretend(AppState::State::Background);
    AppState::pretend(AppState::State::Active);
    QVERIFY(arcade.arrivesAt("PersonInfo"));
    QCOMPARE(arcade.valueOf("document.getElementById('person').value"), "叶清欢");
    AppState::pretend({});

    arcade.valueOf("document.getElementById('phone').value = '13800000001';"
                   "document.getElementById('place').value = '望潮路 1 号'");
    // With the session gone, the first press comes back to the form with the request to submit
    // once more, and the second is accepted. The test fills in nothing between the two, so the
    // entries have to survive the first attempt.
    arcade.platform.expireSessions();
    QVERIFY(arcade.pressLeadsTo("send", "PersonInfo") && arcade.reads("再提交一次"));
    arcade.phone.picture("lottery-claim-again");
    QVERIFY(arcade.pressLeadsTo("send", "PersonInfo") && arcade.reads("三天内寄出"));
}

void TestLottery::onlyThePlatformsPagesTakeMoney()
{
    Arcade arcade;
    QVERIFY(arcade.opensLottery());
    // The data parameter is a percent-encoded JSON object with the AppId. Both ways of paying get
    // the same one, so below only the asker, its origin and the kind of navigation differ.
    const QString data = "&data=%7B%22AppId%22%3A%22" + platform::lotteriesId() + "%22%7D";
    for (const QString &way : {u"jinbi"_s, u"zenvorzfb"_s}) {
        const QString address = arcade.on("wrc", "/?type=" + way + data);
        // A payment must be asked for by the page itself: not by a frame, a new window or an
        // unknown asker, nor by a page whose origin is the partner's host.
        for (const Asker stranger : {Asker::Frame, Asker::Window, Asker::Unknown})
            QVERIFY(!arcade.isAskedFor(address, stranger));
        QVERIFY(!arcade.screen->page()->allows(
            {.address = address, .asker = Asker::Page, .origin = arcade.on("partner", {})}));
        // Here isAskedFor is true although nothing is paid: a repeated navigation is recognised as
        // a request, but it must not order again, as the check for empty payments shows.
        for (const Kind again : {Kind::Reload, Kind::BackForward})
            QVERIFY(arcade.isAskedFor(address, Asker::Page, again));
    }
    // An address that merely carries the payment address in its query orders nothing either.
    QVERIFY(arcade.isAskedFor("http://partner.localhost/?at=" + arcade.on("wrc", "/?type=jinbi" + data)));
    // Gives a payment begun by mistake the time to show up before its absence is checked.
    QTest::qWait(100);
    QVERIFY(arcade.payments.isEmpty() && Hud::texts().isEmpty());
    // The counterpart: the same address asked for by the page as a new navigation does lead to a
    // payment. It proves that the refusals above were not due to a faulty address. The loading
    // words are up at once and go when the payment is there.
    QVERIFY(arcade.isAskedFor(arcade.on("wrc", "/?type=jinbi" + data)) &&
            Hud::texts() == QStringList{"加载中..."});
    QVERIFY(arcade.hasPayments(1) && Hud::texts().isEmpty());
}

void TestLottery::pagesAskForScreens()
{
    Arcade arcade;
    QStringList opened;
    // Both doors are replaced by functions that note the call in a list, so the test can tell
    // which screen was asked for and how often.
    ChatDoors::open().groupChat = [&](const QString &id, const QString &title, bool, const QColor &) {
        opened += id + ' ' + title;
        return elsewhere(title);
    };
    AccountDoors::open().bindPhone = [&](ViewController *) { opened += "phone"; };
    QVERIFY(arcade.opensLottery());
    // Requests with parts missing or unusable: a chat needs both an id and a title between the $
    // signs, and a download needs an address, which may be neither a local file nor one that
    // carries the session id. They are taken as requests, yet open nothing.
    for (const QString &senseless : {u"zediruvuz"_s, u"zediruvuz$a"_s, u"share$a$true"_s, u"share"_s,
                                     u"type=downloadAPP"_s, u"type=downloadAPP@file:///etc/passwd"_s,
                                     u"type=downloadAPP@http://x/?"_s + session()->getSessionId()})
        QVERIFY(arcade.isAskedFor(arcade.on("game", "/ask/" + senseless)));
    QVERIFY(opened.isEmpty() && arcade.phone.window()->overlays().isEmpty());

    QVERIFY(arcade.pressLeadsTo("lottery5202", "Details") && arcade.presses("chat"));
    QVERIFY(arcade.phone.sees("望潮大桥纪念册抽奖"));
    QVERIFY(arcade.isAskedFor(arcade.on("game", "/ask/zediruvuz$a$b"))); // covered: nothing more opens
    // Takes the chat away again. The list must hold one entry, as the request made while it
    // covered the page was dropped.
    arcade.phone.window()->remove(arcade.phone.window()->overlays().first());
    QCOMPARE(opened.size(), 1);

    QVERIFY(arcade.presses("download") && arcade.phone.sees("download page"));
    arcade.phone.picture("lottery-download");
    QVERIFY(arcade.phone.tap("关闭") && arcade.phone.losesSight("download page"));

    QVERIFY(arcade.isAskedFor(arcade.on("game", "/ask/bindphone")) && opened.last() == "phone");
    // The function is put into the page that is open now, so this has to come before the
    // notification, which makes the screen call it.
    arcade.screen->page()->runScript(
        "function BindPhoneCompleted() { document.body.textContent = '绑好了' }");
    NotificationCenter::instance().post(Notifications::bindPhoneSuccess);
    QVERIFY(arcade.reads("绑好了") && arcade.goesBackTo("lottInfo/list"));

    // Recharging may be asked for by a frame too, unlike a payment. The second request finds the
    // recharge screen already open and adds no other, so three screens are on the stack and not
    // four.
    for (int times = 0; times < 2; ++times)
        QVERIFY(arcade.isAskedFor(arcade.on("wrc", "/?type=chongzhi"), Asker::Frame));
    QCOMPARE(arcade.navigation->screens().size(), 3);
    QVERIFY(qobject_cast<CashViewController *>(arcade.navigation->top()));
}

void TestLottery::prizeIsSharedOnceToEachTarget()
{
    Arcade arcade;
    QVERIFY(arcade.opensLottery());
    // The wish is split at its $ signs, so the picture's address is percent-encoded as a whole.
    // The title %E7%81%AF%25 has to be decoded exactly once: it becomes 灯 with a real percent sign
    // behind it.
    const QString picture = arcade.platform.world().picture("hills-1", 40, 40);
    const QString wish = "/ask/share$1$true$%E7%81%AF%25$" + QUrl::toPercentEncoding(picture);
    // The sheet is asked for anew for each target. One share is taken out each time, and the empty
    // list at the end shows that no target was served twice.
    for (const ShareType type : {ShareType::TextMessage, ShareType::Weibo, ShareType::QQ}) {
        QVERIFY(arcade.isAskedFor(arcade.on("game", wish)) && arcade.phone.sees("beside the sheet"));
        for (const ShareTarget &target : ShareTargets::all())
            if (target.type == type) arcade.choose(target.tag);
        QVERIFY(Phone::waitFor([&] { return !arcade.shares.isEmpty(); }));
        const auto [sentTo, record] = arcade.shares.takeFirst();
        // A text message carries words only, while the other two also get the picture and a topic.
        const bool isMessage = type == ShareType::TextMessage;
        QVERIFY(sentTo == type && record.shareContent.startsWith("#dud#我抽中了1元换购“灯%”的机会"));
        QVERIFY(record.shareContent.endsWith("/LottInfo/MobileShare?appId=7f0c2f9e"));
        QCOMPARE(record.shareIconData.isEmpty(), isMessage);
        QCOMPARE(record.shareTopic, isMessage ? QString() : u"dud"_s);
    }
    QVERIFY(arcade.isAskedFor(arcade.on("game", "/ask/share$1$false$b$file:///etc/passwd")));
    QVERIFY(arcade.phone.sees("beside the sheet"));
    // A tap beside the sheet closes it without sharing anything.
    QTest::mouseClick(arcade.phone.view(), Qt::LeftButton, {}, {160, 100});
    QVERIFY(arcade.phone.losesSight("beside the sheet"));
    QVERIFY(arcade.shares.isEmpty());
}

void TestLottery::backFollowsThePage()
{
    Arcade arcade;
    const MenuCalls menu;
    QVERIFY(arcade.opensLottery() && arcade.pressLeadsTo("lottery5201", "Details") &&
            arcade.goesBackTo("lottInfo/list"));
    // Leaving a payment needs a confirmation: 否 stays on the payment page, and 是 goes straight to
    // the list without stopping at joinLottery.
    QVERIFY(arcade.pressLeadsTo("lottery5201", "Details") && arcade.pressLeadsTo("join", "joinLottery") &&
            arcade.pressLeadsTo("pay", "Payment"));
    QVERIFY(arcade.phone.tap("back") && arcade.phone.sees("是否确认放弃支付?") && arcade.phone.tap("否"));
    QVERIFY(arcade.screen->page()->address().contains("Payment"));
    QVERIFY(arcade.phone.tap("back") && arcade.phone.tap("是") && arcade.arrivesAt("lottInfo/list"));
    // The menu is called only when the game itself closes, not on the steps back within it; hence
    // the zero before the last tap.
    QVERIFY(menu.count == 0 && arcade.phone.tap("back") && arcade.isClosed());
    QCOMPARE(menu.count, 1);
}

// backOnList tells whether the list shows a back button, closes whether the bar has a 关闭 button.
void TestLottery::hostSettlesTheBarAndTheWayOut_data()
{
    QTest::addColumn<LotteryHost>("host");
    QTest::addColumn<bool>("backOnList");
    QTest::addColumn<bool>("closes");
    QTest::newRow("the menu's bar") << LotteryHost::MenuBar << false << false;
    QTest::newRow("behind more") << LotteryHost::BehindMore << true << true;
    QTest::newRow("the coins' home") << LotteryHost::CoinHome << true << false;
}

void TestLottery::hostSettlesTheBarAndTheWayOut()
{
    QFETCH(const LotteryHost, host);
    QFETCH(const bool, backOnList);
    QFETCH(const bool, closes);
    Arcade arcade;
    QVERIFY(arcade.opensLottery(host));
    // On the list the host decides about the back button, but on the details it is there for each
    // of them. Returning to the list has to restore the host's choice.
    QCOMPARE(arcade.screen->nav()->part(CustomNav::Back)->isHidden(), !backOnList);
    QCOMPARE(bool(arcade.phone.item("关闭")), closes);
    QVERIFY(arcade.pressLeadsTo("lottery5201", "Details") && arcade.phone.sees("back"));
    arcade.phone.picture(u"lottery-host-%1"_s.arg(int(host)));
    QVERIFY(arcade.goesBackTo("lottInfo/list"));
    QCOMPARE(arcade.screen->nav()->part(CustomNav::Back)->isHidden(), !backOnList);
    const MenuCalls menu;
    // Where 关闭 exists it is used, else back, and in the menu's bar there is no way out to try.
    // This gives exits and menu calls of 0 and 0 for the menu's bar, 1 and 1 behind more, and 0
    // and 1 for the coins' home.
    if (closes)
        QVERIFY(arcade.phone.tap("关闭"));
    else if (backOnList)
        QVERIFY(arcade.phone.tap("back") && arcade.isClosed());
    QCOMPARE(arcade.exits, closes ? 1 : 0);
    QCOMPARE(menu.count, backOnList ? 1 : 0);
}

void TestLottery::oldSessionClosesTheGame()
{
    Arcade arcade;
    QVERIFY(arcade.opensLottery());
    arcade.platform.expireSessions();
    // A session lost between two pages is told to the reader, and back then closes the game
    // instead of returning to the list.
    QVERIFY(arcade.pressLeadsTo("lottery5201", "Details") && arcade.reads("登录信息过期了"));
    arcade.phone.picture("lottery-expired");
    QVERIFY(arcade.phone.tap("back") && arcade.isClosed());
    QVERIFY(arcade.settles());
    arcade.platform.expireSessions(); // it is renewed before the first page
    QVERIFY(arcade.opensLottery() && arcade.reads("竹编灯"));
    arcade.platform.expireSessions(); // and when the reader comes back to the list after a long pause
    arcade.ends.clear();
    AppState::pretend(AppState::State::Background);
    AppState::pretend(AppState::State::Active);
    AppState::pretend({});
    // Waits for the load caused by the return to the app. The screen is tested first, as the game
    // must still be open then.
    QVERIFY(Phone::waitFor([&] { return !arcade.ends.isEmpty(); }));
    QVERIFY(arcade.screen && arcade.arrivesAt("lottInfo/list") && arcade.reads("竹编灯"));

    // A root has nothing to pop to, and an error that comes twice leaves once.
    auto *lottery = new LotteryViewController(LotteryHost::BehindMore, Qt::red, [&] { ++arcade.exits; });
    // As the root of this stack the screen can only leave through the function it was given, which
    // counts the exits.
    const NavigationController over(lottery);
    for (int times = 0; times < 2; ++times)
        QVERIFY(!lottery->page()->allows({.address = arcade.on("game", "/lottInfo/list/ErrorFrameContent")}));
    QCOMPARE(arcade.exits, 1);
}

void TestLottery::ticketOutlivesTheSession()
{
    Arcade arcade;
    GoldModule::keepUserBalance("320000");
    QVERIFY(arcade.opensLottery() && arcade.pressLeadsTo("lottery5201", "Details"));
    QVERIFY(arcade.pressLeadsTo("join", "joinLottery") && arcade.pressLeadsTo("pay", "Payment/Ticket"));
    // Each round orders with an expired session and goes back to a ticket page that can still be
    // read. The second round starts from the page that the first one loaded again, so the renewal
    // has to work more than once.
    for (int payment = 1; payment <= 2; ++payment) { // the second page's address holds a session too
        arcade.platform.expireSessions();
        QVERIFY(arcade.pressLeadsTo("coins", "type=jinbi") && arcade.hasPayments(payment));
        arcade.ends.clear();
        arcade.screen->page()->goBack();
        QVERIFY(arcade.arrivesAt("Payment/Ticket") && arcade.reads("奖券号"));
    }

    QVERIFY(arcade.opensLottery() && arcade.pressLeadsTo("lottery5201", "Details"));
    QVERIFY(arcade.pressLeadsTo("join", "joinLottery") && arcade.pressLeadsTo("pay", "Payment/Ticket"));
    // Here the session ends before the order, and the payment goes through afterwards. The result
    // must be readable all the same, and back from it leads to the entry page as usual.
    arcade.platform.expireSessions();
    QVERIFY(arcade.pressLeadsTo("coins", "type=jinbi") && arcade.hasPayments(3));
    const auto ticket = arcade.platform.world().the<platform::Orders>().all().first();
    arcade.platform.world().the<platform::Settlements>().payWithCoins(ticket, "奖券");
    arcade.tellPaid(true);
    QVERIFY(arcade.arrivesAt("PayResult") && arcade.reads("奖券已经付款"));
    QVERIFY(arcade.goesBackTo("joinLottery") && arcade.reads("付款以后马上开奖"));
}

void TestLottery::ticketTellsItsResultAfterALostAnswer()
{
    Arcade arcade;
    GoldModule::keepUserBalance("320000");
    QVERIFY(arcade.opensLottery() && arcade.pressLeadsTo("lottery5201", "Details"));
    QVERIFY(arcade.pressLeadsTo("join", "joinLottery") && arcade.pressLeadsTo("pay", "Payment/Ticket"));
    QVERIFY(arcade.pressLeadsTo("coins", "type=jinbi") && arcade.hasPayments(1));
    const auto ticket = arcade.platform.world().the<platform::Orders>().all().first();
    // The coins are paid at the platform but tellPaid is not called: the app does not learn of it.
    // The ticket page must then say that it is paid and offer the result instead of a second
    // payment.
    arcade.platform.world().the<platform::Settlements>().payWithCoins(ticket, "奖券");
    arcade.platform.expireSessions(); // while the reader waits for the answer
    arcade.ends.clear();
    arcade.screen->page()->goBack();
    QVERIFY(arcade.arrivesAt("Payment/Ticket") && arcade.reads("已经付过款了"));
    arcade.phone.picture("lottery-paid-before");
    arcade.platform.expireSessions(); // and before the reader asks
    QVERIFY(arcade.pressLeadsTo("result", "PayResult") && arcade.reads("奖券已经付款"));
    arcade.platform.expireSessions(); // and when the app becomes active after a long pause
    arcade.ends.clear();
    arcade.screen->page()->reload();
    QVERIFY(arcade.arrivesAt("PayResult") && arcade.reads("奖券已经付款"));

    // A login that cannot be renewed is told, and not asked for again and again.
    arcade.platform.fail("Login", {platform::Failure::NoAnswer});
    arcade.platform.expireSessions();
    arcade.screen->page()->reload();
    QVERIFY(arcade.reads("登录信息过期了"));
}

void TestLottery::illServiceLocksNobodyIn()
{
    Arcade arcade;
    // The request is sent but never answered. The test waits until it is out, so that back is
    // tried in the middle of the load and has to work without a page.
    arcade.platform.fail("list", {platform::Failure::Silence});
    arcade.show(new LotteryViewController(LotteryHost::CoinHome, Qt::red));
    QVERIFY(arcade.phone.sees("加载中...") &&
            Phone::waitFor([&] { return !arcade.platform.requests("list").isEmpty(); }));
    QVERIFY(arcade.phone.tap("back") && arcade.isClosed());

    // An error, unlike silence, brings up the failure view. Tapping it loads again, which succeeds
    // only because the platform was healed before.
    arcade.platform.fail("list", {platform::Failure::NoAnswer});
    arcade.show(new LotteryViewController(LotteryHost::CoinHome, Qt::red));
    QVERIFY(arcade.phone.sees("load failure"));
    arcade.phone.picture("lottery-failure");
    arcade.platform.heal();
    QVERIFY(arcade.phone.tap("load failure") && arcade.arrivesAt("lottInfo/list"));
}

void TestLottery::pageFollowsThePlayer()
{
    Arcade arcade;
    QVERIFY(arcade.opensLottery());
    // Kept from before the change of user, as neither the new address nor the cookie of the latest
    // request may contain it.
    const QString former = session()->getSessionId();
    arcade.ends.clear();
    QVERIFY(arcade.logIn("ashu", "lanwan3") && arcade.arrivesAt("sessionId=" + session()->getSessionId()));
    QVERIFY(!arcade.screen->page()->address().contains(former));
    QVERIFY(!arcade.platform.requests("list").last().header("Cookie").contains(former.toLatin1()));

    arcade.platform.fail("list", {platform::Failure::Silence});
    // The wait below must see the request of the next login and not an older one.
    arcade.platform.forgetRequests();
    QVERIFY(arcade.logIn("ye@example.com", "lanwan2"));
    QVERIFY(Phone::waitFor([&] { return !arcade.platform.requests("list").isEmpty(); }));
    // While the new player's page is still on its way, nothing of the former player's may be left
    // to read.
    QCOMPARE(arcade.valueOf("document.documentElement.innerText"), "");
}

void TestLottery::activityLeavesByItself()
{
    Arcade arcade;
    const MenuCalls menu;
    const QString address = arcade.on("game", "/LottInfo/Activity?ADId=activity-5202");
    // The activity gets its address from a function instead of a host, and begins on its own page
    // rather than on the list.
    arcade.show(new ActivityViewController([=] { return address; }));
    QVERIFY(arcade.arrivesAt("Activity") && arcade.reads("望潮大桥纪念册"));
    // The request that makes the lottery leave has no such effect here: the activity stays and can
    // be played on.
    QVERIFY(arcade.isAskedFor(arcade.on("game", "/ask/ErrorFrameContent")));
    arcade.phone.picture("activity");
    QVERIFY(arcade.pressLeadsTo("join", "joinLottery") && arcade.pressLeadsTo("pay", "Payment"));
    // Giving up the payment leads to the list although the visit did not begin there. Back from it
    // closes the activity, and the main menu is not called, unlike on leaving the lottery.
    QVERIFY(arcade.phone.tap("back") && arcade.phone.sees("是否确认放弃支付") && arcade.phone.tap("是") &&
            arcade.arrivesAt("lottInfo/list?appId="));
    QVERIFY(arcade.phone.tap("back") && arcade.isClosed());
    QCOMPARE(menu.count, 0);
}

NEWS_TEST(TestLottery)
#include "tst_lottery.moc"
