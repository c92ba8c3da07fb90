/*
 * Walks through the web pages for buying coins and for certification as a reader would, by
 * clicking links and waiting for the next address. RechargeStand logs in, holds the open screen
 * and joins these steps, so a test reads as a path through pages. Purchases are also checked in
 * the ledger, because a page can look right without any coins having moved. Sessions are made to
 * expire on the way, and later tests let the page or the login fail.
 */
#include "CoinStand.h"
#include "TestMain.h"

#include <coins/cashout/AuthenticationViewController.h>
#include <coins/recharge/CashViewController.h>
#include <core/doors/AccountDoors.h>

namespace {

// Needs a screen given to open, or set directly, before pages are read. The pointer becomes null
// when that screen is deleted, which is how a test sees that it has closed.
struct RechargeStand : CoinStand
{
    RechargeStand()
    {
        // A QVERIFY would only leave the constructor and let the test go on without a user.
        if (!logIn()) qFatal("nobody is there");
    }
    void open(WebScreen *shown)
    {
        screen = shown;
        navigation->push(shown, false);
    }
    // Waits for the end of loading as well, since a link cannot be clicked on a page that is not
    // there yet. Part of the address is enough.
    bool shows(const QString &address)
    {
        return Phone::waitFor([&] {
            return screen && !screen->page()->isLoading() && screen->page()->address().contains(address);
        });
    }
    bool follows(const QString &link, const QString &address)
    {
        return clickOnPage("recharge page", link) && shows(address);
    }
    bool reads(const QString &words)
    {
        pageText.clear(); // a member, for the last answer can come when nobody waits any more
        // The script answers later, so each look starts a new question and judges the text of an
        // earlier answer.
        return Phone::waitFor([&] {
            screen->page()->runScript(u"document.body.innerText"_s, &context,
                                      [this](const QVariant &text) { pageText = text.toString(); });
            return pageText.contains(words);
        });
    }
    bool goesBackTo(const QString &address) { return (*this)->tap("back") && shows(address); }
    // One tap has to be enough: the screen must be deleted and the root on top, not just an
    // earlier page shown.
    bool leaves()
    {
        return (*this)->tap("back") && Phone::waitFor([&] { return !screen; }) && navigation->top() == root;
    }

    QPointer<WebScreen> screen;
    QString pageText;
};

} // namespace

class TestCoinRecharge : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void coinsAreBought();
    void newsScreensHaveAPageOfTheirOwn();
    void failedPageOffersAnotherTry();
    void refusedReaderGetsTheLogin();
    void certificationOpensOverTheWindow();
};

void TestCoinRecharge::coinsAreBought()
{
    RechargeStand phone;
    const int &menus = phone.countOf(Notifications::showMenu);
    const QString options = "/alipay/chargingoptions?userId=" + phone.user();
    const auto open = [&] {
        phone.open(new CashViewController({}));
        return phone.shows(options);
    };
    // The session is gone before the page opens; the page still has to know the user and his
    // 150,000 coins.
    phone.platform.expireSessions();
    QVERIFY(open() && phone.reads("现有 150000 金币"));
    phone->picture("recharge");
    QVERIFY(phone.leaves() && menus == 1);

    QVERIFY(open());
    phone.platform.expireSessions(); // while the reader was thinking
    QVERIFY(phone.follows("yuan200", "/cashier/pay"));
    phone->picture("recharge cashier");
    QVERIFY(phone.goesBackTo(options) && phone.follows("yuan200", "/cashier/pay"));
    QVERIFY(phone.follows("pay", "/cashier/asyn_payment_result.htm"));
    phone->picture("recharge paid");
    // After the payment one tap leaves the screen and does not lead back to the cashier.
    QVERIFY(phone.leaves() && menus == 2);
    // A yuan buys 1,000 coins, so 200 yuan turn 150,000 into 350,000. The 10 yuan paid through the
    // bank below make it 360,000.
    QCOMPARE(phone.ledger().balance(phone.user()), 350'000);

    QVERIFY(open() && phone.follows("yuan10", "/cashier/pay") && phone.follows("ways", "/cashier/ways"));
    QVERIFY(phone.follows("bank", "/app/B2CPay") && phone.follows("pay", "/app/B2CMainPlatVM"));
    QVERIFY(phone.follows("merchant", "/Alipay/Callback") && phone.leaves() && menus == 3);
    QCOMPARE(phone.ledger().balance(phone.user()), 360'000);

    QVERIFY(open());
    // An open recharge page belongs to the user and has to close with his session.
    phone.logOut();
    QVERIFY(Phone::waitFor([&] { return !phone.screen; }));
}

// Here back goes through the visited pages one by one, also after the payment, and the cashier
// then says that nothing more is due. This screen does not bring the menu back, so the count stays
// 0.
void TestCoinRecharge::newsScreensHaveAPageOfTheirOwn()
{
    RechargeStand phone;
    const int &menus = phone.countOf(Notifications::showMenu);
    phone.platform.expireSessions();
    phone.open(new CashMViewController);
    QVERIFY(phone.shows("/alipay/chargingoptions") && phone.reads("现有 150000 金币"));
    phone->picture("recharge from the news");
    QVERIFY(phone.follows("yuan10", "/cashier/pay") && phone.goesBackTo("/alipay/chargingoptions"));
    QVERIFY(phone.follows("yuan10", "/cashier/pay") && phone.follows("pay", "/asyn_payment_result"));
    QVERIFY(phone.follows("merchant", "/Alipay/Callback") && phone.goesBackTo("/asyn_payment_result"));
    QVERIFY(phone.goesBackTo("/cashier/pay") && phone.reads("不用再付款"));
    QVERIFY(phone.goesBackTo("/alipay/chargingoptions") && phone.leaves());

    phone.open(new CashMViewController); // nothing lies behind this page
    phone.screen->load({Endpoints::base("api_host_wrc") + "/SetMobile/Index"});
    QVERIFY(phone.shows("/SetMobile/Index") && phone.leaves() && menus == 0);
}

void TestCoinRecharge::failedPageOffersAnotherTry()
{
    RechargeStand phone;
    // Functions rather than screens, because each round needs a new one after the last was closed.
    const std::function<WebScreen *()> pages[] = {[] { return new CashViewController({}); },
                                                  [] { return new CashMViewController; }};
    for (const auto &make : pages) {
        phone.platform.fail("chargingoptions", {platform::Failure::NoAnswer});
        phone.open(make());
        QVERIFY(phone->sees("load failure"));
        phone->picture("recharge failure");
        phone.platform.heal();
        QVERIFY(phone->tap("load failure") && phone.shows("/alipay/chargingoptions") && phone.leaves());
    }
}

void TestCoinRecharge::refusedReaderGetsTheLogin()
{
    RechargeStand phone;
    const std::function<WebScreen *()> pages[] = {[] { return new CashViewController({}); },
                                                  [] { return new CashMViewController; }};
    int logins = 0;
    AccountDoors::open().login = [&](ViewController *) { ++logins; };
    for (const auto &make : pages) {
        // The refusal in the round before has logged the user out, so each round needs a login of
        // its own. It can succeed only because heal has ended the refusal.
        QVERIFY(phone.logIn());
        phone.platform.fail("login", {platform::Failure::RefusalWithMessage});
        phone.platform.expireSessions();
        phone.open(make());
        QVERIFY(Phone::waitFor([&] { return !phone.screen; }));
        QCOMPARE(Hud::texts(), {"登录已过期，请重新登录"});
        // Otherwise the first round's hint could still be there when the second compares the whole
        // list.
        Hud::hideAll();
        phone.platform.heal();
    }
    QCOMPARE(logins, 2);
}

void TestCoinRecharge::certificationOpensOverTheWindow()
{
    RechargeStand phone;
    // Laid over the window and not pushed, so the root stays on top of the navigation and closing
    // is checked by isGone.
    const auto open = [&] { phone->window()->lay(phone.screen = new AuthenticationViewController); };
    const auto isGone = [&] {
        return Phone::waitFor([&] {
            Clock::advance(100); // it slides out
            return !phone.screen;
        });
    };
    open();
    QVERIFY(phone.clickOnPage("certification page", "notes") && phone.shows("Wap_Notes"));
    phone->picture("certification");
    // The first tap goes back within the page; only the second, on the first page, closes the
    // screen.
    QVERIFY(phone.goesBackTo("Wap_Start") && phone->tap("back") && isGone());

    open();
    QVERIFY(phone.shows("Wap_Start") && phone->tap("关闭") && isGone());

    // Comes last, since no page can load after it. Confirming the alert has to close the screen
    // too.
    phone.platform.close();
    open();
    QVERIFY(phone->sees("网页加载失败") && phone->tap("确定") && isGone());
}

NEWS_TEST(TestCoinRecharge)
#include "tst_coinrecharge.moc"
