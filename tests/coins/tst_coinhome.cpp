/*
 * Plays through the coin home screen against a simulated platform: a test scripts replies with
 * answer, fail or setBalance, opens the home through HomeStand and then reads its figures, hints
 * and requests. Answers come asynchronously, so checks mostly wait, and a chain of conditions in a
 * QVERIFY is a script whose order counts. A reply has to be set before the step that asks for it.
 * Hints, the clock, the app state and the doors are shared by the whole process, which is why
 * tests wait for old hints to go and end a pretended app state.
 */
#include "CoinStand.h"
#include "TestMain.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QSignalSpy>
#include <coins/games/ECWebViewController.h>
#include <coins/home/CoinFigures.h>
#include <coins/home/MainCoinController.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/AdvertisingDoors.h>
#include <kit/device/AppState.h>
#include <kit/storage/PropertyList.h>
#include <session/FileUtil.h>

using platform::Failure;

namespace {

// For requests that must stay open while the test does something else, such as logging in, asking
// again or going back.
const Failure silence{Failure::Silence};

// A CoinStand that opens the home as a host would and keeps hold of the newest one. Its waiting
// helpers return false when the time is up, so they can be chained in a QVERIFY.
struct HomeStand : CoinStand
{
    HomeStand()
    {
        // Asking for the login is only counted here. No login screen covers the home, so a test
        // can go on tapping. The function holds this and may be called only while the stand lives.
        AccountDoors::open().login = [this](ViewController *) { ++logins; };
    }

    // Can be called again after going back, or on top of a home that is still open; home then
    // points to the new one. The module is local and gone on return, so the opened screen has to
    // work without it.
    bool openHome(const QVariantMap &parameters = {{"UserName", "叶清欢"}})
    {
        GoldModule module;
        module.customReturnBtn([this] { navigation->pop(false); });
        module.showGoldMouleWithNavigationController(navigation, GMInitParameters(parameters),
                                                     UserControl::themeColor());
        home = qobject_cast<MainCoinController *>(navigation->top());
        return (*this)->holds("coin home");
    }
    // Reads what the cell holds at this moment, without waiting. Wait for a visible text first
    // when the figure depends on an answer.
    QStringList ticker() const { return home->cell()->property("ticker").toStringList(); }
    QString figure(const char *name) const { return home->cell()->property(name).toString(); }
    // While the ticker runs, the window never rests.
    void picture(const QString &name)
    {
        const QString folder = QCoreApplication::applicationDirPath() + "/pictures/";
        // A failed QVERIFY leaves only this helper: the test is marked as failed, but its next
        // lines still run.
        QVERIFY(QDir().mkpath(folder) && (*this)->picture().save(folder + name + ".png"));
    }
    bool says(const QString &text) const
    {
        return Phone::waitFor([&] { return Hud::texts().contains(text); });
    }
    // Moves the simulated clock on by 100 at each look, so hints run out without real waiting.
    // Call it between two checks for the same hint, or the old one would satisfy the second check.
    bool isQuiet() const
    {
        return Phone::waitFor([] {
            Clock::advance(100);
            return Hud::texts().isEmpty();
        });
    }
    // Compares by class name, so the screens need no header here, and a derived class passes too.
    bool shows(const char *screen) const
    {
        return Phone::waitFor([&] { return navigation->top()->inherits(screen); });
    }

    // Becomes null by itself when the screen is deleted, which lets a test wait for that.
    QPointer<MainCoinController> home;
    // Counts from the creation of the stand and is not set back, so tests compare running totals.
    int logins = 0;
};

// Builds a summary with a balance of 5 and the winners under the key "w". They are written as
// name:amount, with a semicolon between them.
QString summaryWith(const QString &winners)
{
    return QJsonDocument(QJsonObject{{"Data", QJsonObject{{"TotalBalance", 5}}},
                                     {"ExtBag", QJsonArray{QJsonObject{{"Key", "w"}, {"Value", winners}}}}})
        .toJson();
}

} // namespace

class TestCoinHome : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void amountsAreWritten();
    void userSeesTheFigures();
    void tickerNamesTheWinners();
    void guestIsInvited();
    void figuresFollowTheSession();
    void failedLoadOffersAnother();
    void overtakenAnswerChangesNothing();
    void lostRenewalChangesNothing_data();
    void lostRenewalChangesNothing();
    void withdrawalNeedsACertifiedUser();
    void refusedLoginIsNone();
    void moneyIsCountedAgainOnTheWayBack();
    void titleLeadsToTheRecords();
    void newTasksAreMarked();
    void coveredHomeStandsStill();
    void balanceIsToldOrNothing();
};

// The balance is written out up to 99999, while 120000 and more are cut to whole ten thousands:
// 1234567 / 10000 gives 123万+. Today's income gets one comma before the last three digits, so
// 3400000 is 3400,000. The currency value is grouped up to nine digits; ten digits stay as they
// are.
void TestCoinHome::amountsAreWritten()
{
    using namespace CoinFigures;
    // Joins the results, so that one comparison covers the whole list and a failure shows all of
    // them.
    const auto all = [](QString (*write)(QString), const QStringList &amounts) {
        QStringList written;
        for (const QString &amount : amounts) written << write(amount);
        return written.join(' ');
    };
    QCOMPARE(
        all([](QString coins) { return balance(coins); }, {"", "999", "1000", "99999", "120000", "1234567"}),
        "0 999 1,000 99,999 12万+ 123万+");
    QCOMPARE(all([](QString coins) { return todayIncome(coins); }, {"", "999", "1000", "3400000"}),
             "0金币 999金币 1,000金币 3400,000金币");
    QCOMPARE(all(getCurrencyValue, {"150", "1500", "123456", "1234567", "123456789", "1234567890"}),
             "150 1,500 123,456 1,234,567 123,456,789 1234567890");
}

void TestCoinHome::userSeesTheFigures()
{
    HomeStand phone;
    QVERIFY(phone.logIn());
    // The transfer below puts 3,500 aside as a waiting withdrawal, which leaves 126,956 - 3,500 =
    // 123,456. The screen shortens this to 12万+, while GoldModule keeps the full number.
    phone.setBalance(126'956);
    phone.ledger().transfer({"out", phone.user(), platform::Ledger::waiting(phone.user()), 3'500, "提现"});
    // A reference to the running count, so it has to be taken before the opening but can be read
    // after it.
    const int &menuCalls = phone.countOf(Notifications::showMenu);
    // The name has seven signs and only the first six are shown. The picture's address is a local
    // file, which the home must not take: headImage stays empty.
    QVERIFY(phone.openHome({{"UserName", "叶清欢住在松岭"}, {"HeadImageURL", "file:///etc/passwd"}}));
    QVERIFY(phone->sees("12万+") && phone->sees("提现冻结：3,500金币") && phone->sees("叶清欢住在松"));
    QVERIFY(phone->item("balance"));
    phone.picture("coin home");
    QCOMPARE(phone.figure("headImage"), "");
    QVERIFY(!phone.figure("rank").isEmpty() && phone.figure("todayIncome").endsWith("金币"));
    QCOMPARE(GoldModule::_userBalance(), "123456");
    // One entry means that the opening asks for the summary just once. A user who is logged in
    // causes no request for a guest's coins.
    QCOMPARE(phone.sent("GetSummary"), {"{'ownerId':'USER'}"});
    QVERIFY(phone.sent("GetAnonymousCoins").isEmpty());
    QCOMPARE(menuCalls, 1);

    // A reply without figures takes none away, and an unknown name is a single sign.
    phone.home->cell()->showSummary({{"Data", QJsonValue::Null}});
    QStringList names;
    // An empty name becomes a backslash, and white space is trimmed and drawn together. The cut
    // after six signs counts what the reader sees: the family and the thumb with its skin colour
    // are several code points each, but one sign, and must not be split.
    for (const char *name : {"", "\n\n a\nb", "👨‍👩‍👧‍👦", "五个字加👍🏽和尾"}) {
        phone.home->cell()->setUser(name, {});
        names << phone.figure("name");
    }
    QCOMPARE(phone.figure("balance") + names.join('|'),
             "12万+\\|a b|👨‍👩‍👧‍👦|五个字加👍🏽和");
    // A fortune leaves the buttons beside it free.
    phone.home->cell()->showSummary({{"Data", QJsonObject{{"TotalBalance", "1234567890123"}}}});
    QCOMPARE(phone.figure("balance"), "123456789万+");
    // The painted width is measured because a text can run over the width of its item.
    QVERIFY(phone->item("balance")->property("paintedWidth").toDouble() <= 124);
    QVERIFY(phone->tap("back") && phone->losesSight("coin home"));
    // Not every host knows the name.
    QVERIFY(phone.openHome({}) && phone->sees("叶清欢") && phone.figure("headImage").startsWith("http"));
    // What the home has shown is no next user's balance, also when nobody looks.
    QVERIFY(phone->tap("back") && Phone::waitFor([&] { return !phone.home; }));
    // The home is deleted by now, yet the number is still known. Logging out has to empty it
    // without any home to help.
    QCOMPARE(GoldModule::_userBalance(), "123456");
    phone.logOut();
    QCOMPARE(GoldModule::_userBalance(), "");
}

void TestCoinHome::tickerNamesTheWinners()
{
    HomeStand phone;
    QVERIFY(phone.logIn());
    // Split at the semicolons this gives seven parts, counting "nobody" without an amount and the
    // empty one at the end. The file keeps all seven; the ticker drops these two.
    phone.answer("GetSummary", summaryWith("13800001234:50;abc:5;:7;nobody;\n\n<b>x</b>:8;אבג:1250;"));
    QVERIFY(phone.openHome() && phone->sees("5"));
    QCOMPARE(PropertyList::read(MainCell::winnersFile()).toStringList().size(), 7);
    // The texts are those of the opening.
    QCOMPARE(phone.ticker().value(0), "");
    QVERIFY(phone->tap("back") && phone->losesSight("coin home") && phone.openHome());
    QCOMPARE(phone.ticker(), QStringList({"", "1380000**获得50金币!", "ab**获得5金币!", "匿名获得7金币!",
                                          "<b**获得8金币!", "\u200Eאב**获得1250金币!"}));
    QVERIFY(phone->sees("1380000**获得50金币!  "));
    phone.picture("coin ticker");
}

void TestCoinHome::guestIsInvited()
{
    HomeStand phone;
    QString opened;
    AdvertisingDoors::open().landingPage = [&](const QString &address, const QString &title, const QColor &) {
        opened = title + ' ' + address;
    };
    // Without data there is no guest account: the home says so and shows a zero instead of a
    // figure.
    phone.answer("GetAnonymousCoins", R"({"Data":null})");
    QVERIFY(phone.openHome() && phone.says("匿名用户登录失败") && phone.isQuiet());
    QCOMPARE(phone.figure("balance"), " 0 ");
    QVERIFY(phone->tap("back") && phone->losesSight("coin home"));
    // A guest's balance is written without a comma, 1037, unlike a user's 4,321.
    phone.setBalance(1'037);
    QVERIFY(phone.openHome() && phone->sees("1037"));
    QVERIFY(phone.ticker().first().startsWith("注册账号并登录,"));
    phone.picture("coin guest");
    // For a guest all three lead to the login, so the count is 3.
    QVERIFY(phone->tap("点击登录") && phone->tap("充值") && phone->tap("提现"));
    QCOMPARE(phone.logins, 3);
    // The colour of the navigation bar decides the style of the login's pages. White matches none
    // of the others and falls back to red.
    for (const auto &[color, style] : {std::pair{UserControl::colorOfTheme(3), "blue"},
                                       {UserControl::colorOfTheme(4), "black"},
                                       {QColor(Qt::green), "green"},
                                       {QColor(Qt::white), "red"}}) {
        GoldModuleCommHelp::shareInstance().setGMNavColor(color);
        phone.home->ClickTolanding();
        QCOMPARE(session()->faceStyleSuffix(), style);
    }
    QVERIFY(phone->tap("厂家直营"));
    // A guest gets the shop as well, but its address carries an empty user and an empty session.
    QVERIFY(opened.startsWith("厂家直营 http://wrc.localhost:") && opened.contains("&userId=&sessionId=&"));
    QVERIFY(phone->tap("赚金币") && phone->sees("invitation"));
    phone.picture("coin guest earning");
}

// Keeps one home open while a guest logs in, logs out and registers. Name, figures, ticker and
// marks have to change with the session, without a new opening.
void TestCoinHome::figuresFollowTheSession()
{
    HomeStand phone;
    phone.setBalance(37);
    QVERIFY(phone.openHome({}) && phone->sees("37"));
    // The answer for the user who leaves comes too late.
    phone.platform.fail("GetSummary", silence, 1);
    QVERIFY(phone.logIn());
    const QString ye = phone.user();
    // The balance belongs to whoever is logged in at this moment. The guest's 37 stays in the
    // ledger and is back after the log-out.
    phone.setBalance(4'321);
    // The old figure has to go at once, although the next summary is still missing: one user's
    // coins must not stand beside another's name.
    QVERIFY(phone->sees("叶清欢") && phone->losesSight("37"));
    QCOMPARE(phone.ticker().first(), "");
    // The notice of a real login makes the home ask again, and this request is answered. The same
    // notice with AccountType 1 is ignored further down.
    NotificationCenter::instance().post(Notifications::loginIn, {}, {{"AccountType", "0"}});
    QVERIFY(phone->sees("4,321"));

    NotificationCenter::instance().post(Notifications::updateGold, QStringList{"Wheel"});
    QVERIFY(phone.home->showsNewItems());
    phone.logOut();
    QVERIFY(phone->sees("点击登录") && phone->sees("37") && phone->losesSight("叶清欢"));
    // The mark for new items belonged to the user and must not pass to the guest.
    QVERIFY(!phone.home->showsNewItems());
    QCOMPARE(GoldModule::_userBalance(), "");
    // After the log-out user() is the guest, so the last request has to carry his id.
    QVERIFY(phone.platform.requests("GetSummary").last().body.contains(phone.user().toUtf8()));
    // A guest's own login brings nothing new.
    const qsizetype asked = phone.platform.requests("GetSummary").size();
    NotificationCenter::instance().post(Notifications::loginIn, {}, {{"AccountType", "1"}});
    // Nothing signals that a request was not made, so the test gives it a fixed time to show up.
    QTest::qWait(50);
    QCOMPARE(phone.platform.requests("GetSummary").size(), asked);

    // Who registers can keep his id, and begins once all the same.
    UserCoins coins;
    const QSignalSpy beginnings(&coins, &UserCoins::begun);
    // The login status is written before the notice is posted, while the id stays the guest's. The
    // two together have to count as one beginning, even though the id has not changed.
    FileUtil::changeUserInfo({{"LOGINSTATUS", "YES"}, {"LOGINUSERID", phone.user()}});
    NotificationCenter::instance().post(Notifications::loginIn, {}, {{"AccountType", "0"}});
    QCOMPARE(beginnings.count(), 1);
}

void TestCoinHome::failedLoadOffersAnother()
{
    HomeStand phone;
    QVERIFY(phone.logIn());
    // No JSON, no data, no body and a refusal all end in the same way: the home offers to reload,
    // and no balance is made known.
    for (const char *reply : {"<html>", "{}", "", R"({"Code":403,"Message":"no"})"}) {
        phone.answer("GetSummary", reply);
        QVERIFY(phone.openHome() && phone->sees("reload"));
        QCOMPARE(GoldModule::_userBalance(), "");
        QVERIFY(phone->tap("back") && phone->losesSight("coin home"));
    }

    phone.setOnline(false);
    QVERIFY(phone.openHome() && phone.says("没有网络") && phone->sees("reload"));
    phone.picture("coin failure");
    // The first hint has to be gone before the tap, or it would pass for the hint of the second
    // try.
    QVERIFY(phone.isQuiet() && phone->tap("reload") && phone.says("没有网络") && phone.isQuiet());
    phone.setOnline(true);
    // Valid JSON of the wrong kind counts as a failed load, not as an empty account.
    phone.answer("GetSummary", "[]");
    QVERIFY(phone->tap("reload") && phone.says("加载失败") && phone.isQuiet());

    // The page that explains coins can fail by itself.
    phone.platform.fail("About", {Failure::NoAnswer});
    QVERIFY(phone->tap("back") && phone->losesSight("coin home") && phone.openHome());
    QVERIFY(phone->sees("load failure"));
    phone.picture("coin page failure");
    // Ends the scripted failures. The failure text is itself the button for the next try.
    phone.platform.heal();
    QVERIFY(phone->tap("load failure") && phone->losesSight("load failure"));
    phone.answer("GetSummary", "{}");
    QVERIFY(phone->tap("back") && phone->losesSight("coin home") && phone.openHome());

    // Coming back to the app tries again as well.
    phone.setBalance(555);
    // Background and then Active is one return to the app. The empty state after them ends the
    // pretence, so that it does not reach into later steps.
    AppState::pretend(AppState::State::Background);
    AppState::pretend(AppState::State::Active);
    AppState::pretend({});
    QVERIFY(phone->sees("555") && phone->losesSight("reload"));
    phone.answer("GetSummary", "{}");
    QVERIFY(phone->tap("back") && phone->losesSight("coin home") && phone.openHome());

    // The ranking covers what coins are from now on.
    phone.setBalance(777);
    QVERIFY(phone->tap("reload") && phone->sees("777") && phone->losesSight("reload") && phone.isQuiet());
    QVERIFY(phone->losesSight("what coins are"));
    phone.picture("coin ranking");
    QVERIFY(phone->tap("赚金币") && phone->tap("金币是什么"));
    // Changing the segment replaces the page below; the former one must not stay behind as a
    // second child.
    QCOMPARE(phone.home->childControllers().size(), 1);
}

// Two requests are open at once and the second is answered first. The end of the first must
// neither touch the 88 nor show a failure.
void TestCoinHome::overtakenAnswerChangesNothing()
{
    HomeStand phone;
    QVERIFY(phone.logIn());
    phone.platform.fail("GetSummary", silence, 1);
    // Waits until the first request has reached the platform. Otherwise the single silence could
    // hit the second request instead.
    QVERIFY(phone.openHome() && Phone::waitFor([&] { return !phone.sent("GetSummary").isEmpty(); }));
    phone.setBalance(88);
    NotificationCenter::instance().post(Notifications::earnFinished);
    QVERIFY(phone->sees("88"));
    phone.platform.close(); // ends what still waits
    // Gives the late failure time to arrive before the home is checked.
    QTest::qWait(100);
    QVERIFY(!phone.home->hasFailed());
}

// Qt Test runs this first and then the test of the same name once for each row. The function is
// the one whose requests are counted.
void TestCoinHome::lostRenewalChangesNothing_data()
{
    QTest::addColumn<bool>("isOfficial");
    QTest::addColumn<QString>("function");
    QTest::newRow("a guest's coins") << false << "GetAnonymousCoins";
    QTest::newRow("a user's") << true << "GetSummary";
}

// Once figures are on the screen, a renewal that fails or comes too late has to leave them alone
// and say nothing.
void TestCoinHome::lostRenewalChangesNothing()
{
    QFETCH(const bool, isOfficial);
    QFETCH(const QString, function);
    HomeStand phone;
    QVERIFY(!isOfficial || phone.logIn());
    phone.setBalance(88);
    QVERIFY(phone.openHome() && phone->sees("88"));
    // Returns when the platform has received the new request, not when the answer is there. What
    // depends on the answer needs its own wait.
    const auto asksAgain = [&] {
        const qsizetype asked = phone.sent(function).size();
        AppState::pretend(AppState::State::Background);
        AppState::pretend(AppState::State::Active);
        AppState::pretend({});
        return Phone::waitFor([&] { return phone.sent(function).size() > asked; });
    };
    // The first of two answers comes last, and tells of an old balance.
    phone.platform.fail(function, {Failure::Late}, 1);
    QVERIFY(asksAgain());
    phone.setBalance(66);
    QVERIFY(asksAgain() && phone->sees("66"));
    // Lets go of the held answer with 88. The balance was renewed to 66 in the meantime, and the
    // checks in the loop would show it if the old figure won.
    phone.platform.sendLateAnswers();
    for (const Failure &failure :
         {Failure{Failure::NoAnswer}, Failure{Failure::Html}, Failure{Failure::Refusal},
          Failure{Failure::Body, 500, R"({"Data":[1,1]})"},
          Failure{Failure::Body, 200, R"({"Code":1,"Message":"no","Data":null})"}}) {
        // Both functions fail in both rows, so that a guest's renewal cannot succeed through the
        // other one. Each failure is for one request, and heal clears what was not used.
        phone.platform.fail("GetSummary", failure, 1);
        phone.platform.fail("GetAnonymousCoins", failure, 1);
        QVERIFY(asksAgain());
        QTest::qWait(50);
        phone.platform.heal();
        QCOMPARE(phone.figure("balance"), "66");
        QVERIFY(!phone.home->hasFailed() && Hud::texts().isEmpty());
    }
}

// A tap on 提现 asks first whether the user is certified and then for his accounts. Each answer
// decides whether a hint, an alert or another screen follows.
void TestCoinHome::withdrawalNeedsACertifiedUser()
{
    HomeStand phone;
    QVERIFY(phone.logIn() && phone.openHome());
    // State 3 brings the alert that asks for certification, while 4 lets the user go on to the
    // accounts.
    const auto certifiedAs = [&](const char *state) { phone.answer("IsPersonalCertified", state); };
    const auto accountsAre = [&](const char *reply) { phone.answer("GetWithdrawAccounts", reply); };
    certifiedAs("3");
    QVERIFY(phone->tap("提现") && Phone::waitFor([] { return Alert::current(); }) && phone.isQuiet());
    QCOMPARE(Alert::current()->message(), "您当前的操作需要先进行实名认证!");
    QVERIFY(phone->tap("取消") && phone.home->isOnTop());
    for (const char *error : {"", "<html>"}) { // says nothing about the user
        certifiedAs(error);
        QVERIFY(phone->tap("提现") && phone.says("数据加载失败") && phone.isQuiet() && !Alert::current());
    }
    certifiedAs("4");
    // No list is a failed load. An empty list, below, means that the user has no account yet and
    // leads to the screen for adding one.
    accountsAre(R"({"Data":null})");
    QVERIFY(phone->tap("提现") && phone.says("数据加载失败") && phone.isQuiet());

    certifiedAs("4");
    accountsAre(R"({"Data":[]})");
    QVERIFY(phone->tap("提现") && phone.shows("AddCarNumberController"));
    QCOMPARE(phone.sent("GetWithdrawAccounts").last(), "{'ownerId':'USER','type':'0'}");
    phone.navigation->popTo(phone.home, false);
    // The home has to be back and at rest before the next tap can reach it.
    QVERIFY(phone->holds("coin home"));
    certifiedAs("4");
    accountsAre(R"({"Data":[{}]})");
    QVERIFY(phone->tap("提现") && phone.shows("SelectBankViewController"));
    phone.navigation->popTo(phone.home, false);

    phone.setOnline(false);
    QVERIFY(phone->tap("提现") && phone.says("没有网络") && phone.isQuiet() && !Alert::current());

    // Nobody has to wait for a service that is silent.
    phone.setOnline(true);
    phone.platform.fail("IsPersonalCertified", silence);
    QVERIFY(phone->tap("提现") && phone.says("加载中..."));
    phone.home->segmentClick(MainCoinController::WhatCoinsAre);
    QVERIFY(phone->tap("赚金币"));
    QCOMPARE(phone.home->segment(), MainCoinController::WhatCoinsAre);
    // No answer comes to end the loading hint, so going back has to take it along.
    QVERIFY(phone->tap("back") && phone->losesSight("coin home") && phone.isQuiet());
}

// The session has expired and the silent login is refused. From then on the home treats the user
// as logged out.
void TestCoinHome::refusedLoginIsNone()
{
    HomeStand phone;
    QVERIFY(phone.logIn() && phone.openHome());
    phone.platform.fail("login", {Failure::RefusalWithMessage});
    phone.platform.expireSessions();
    QVERIFY(phone->tap("提现") && phone.says("登录已过期，请重新登录") && phone.isQuiet());
    // The refusal gives only a hint; the login opens on the next taps, once for each. Reloading a
    // fresh home leads there too, which makes three.
    QVERIFY(phone.logins == 0 && phone->tap("充值") && phone->tap("提现"));
    QVERIFY(phone.logins == 2 && phone.home->isOnTop());

    phone.navigation->pop(false);
    QVERIFY(phone.openHome() && phone->tap("reload"));
    QCOMPARE(phone.logins, 3);
}

// Goes through the ways in which the home can be covered and uncovered. Each time the balance
// changes in between, and only a new request can bring the new figure.
void TestCoinHome::moneyIsCountedAgainOnTheWayBack()
{
    HomeStand phone;
    QVERIFY(phone.logIn());
    phone.setBalance(10);
    const int &hidden = phone.countOf(Notifications::hideMenu);
    QVERIFY(phone.openHome() && phone->sees("10") && phone->tap("充值") && phone.shows("CashViewController"));
    phone.home->clickToRecharge(); // the second of two taps
    // The three are the root, the home and one recharge screen: the second tap must not push
    // another or hide the menu again.
    QCOMPARE(phone.navigation->screens().size(), 3);
    QCOMPARE(hidden, 1);
    phone.setBalance(20);
    phone.navigation->pop(false);
    QVERIFY(phone->sees("20"));

    phone.home->earnViewClickToEarnTheGold({"LotteryInfo"});
    QVERIFY(phone.shows("LotteryViewController"));
    phone.setBalance(15);
    phone.navigation->pop(false);
    QVERIFY(phone->sees("15"));

    // The shop is laid over the window and not pushed, so the home has to notice its return
    // without the navigation.
    ViewController *shop = nullptr;
    AdvertisingDoors::open().landingPage = [&](const QString &, const QString &, const QColor &) {
        phone->window()->lay(shop = new ViewController);
    };
    QVERIFY(phone->tap("厂家直营") && Phone::waitFor([&] { return !phone.home->isShown(); }));
    phone.setBalance(7);
    phone->window()->remove(shop);
    QVERIFY(phone->sees("7"));

    // What still lay over the home goes while the next screen slides in: that is no way back.
    QVERIFY(phone->tap("back") && phone.openHome({{"Animated", "1"}}) && phone->sees("7"));
    auto *login = new ViewController;
    phone->window()->lay(login);
    // This home was opened with Animated, so the recharge screen slides in and the cover goes
    // while it is still moving. The home must end as covered all the same, or the pop below would
    // be no return and the 3 would not be fetched.
    phone.home->clickToRecharge();
    phone->window()->remove(login);
    QVERIFY(phone->sees("recharge page") && Phone::waitFor([&] { return !phone.home->hasAppeared(); }));
    phone.setBalance(3);
    phone.navigation->pop(false);
    QVERIFY(phone->sees("3"));

    // The platform can give coins while the reader uses another program.
    AppState::pretend(AppState::State::Background);
    phone.setBalance(6);
    AppState::pretend(AppState::State::Active);
    QVERIFY(phone->sees("6"));
    // A renewal without network stays silent, since there are figures to show already.
    phone.setOnline(false);
    AppState::pretend(AppState::State::Background);
    AppState::pretend(AppState::State::Active);
    AppState::pretend({});
    QVERIFY(!phone.home->hasFailed() && Hud::texts().isEmpty());
}

// The title opens a menu with the records. A guest is led to the login, a user without network
// gets a hint, and each further try starts from the title again.
void TestCoinHome::titleLeadsToTheRecords()
{
    HomeStand phone;
    QVERIFY(phone.openHome() && phone->tap("title") && phone->tap("收支记录"));
    QCOMPARE(phone.logins, 1);
    QVERIFY(phone.logIn() && phone->tap("title") && phone->sees("收支记录"));
    phone.picture("coin menu");
    phone.setOnline(false);
    QVERIFY(phone->tap("收支记录") && phone.says("没有网络") && phone.isQuiet());
    phone.setOnline(true);
    QVERIFY(phone->tap("title") && phone->tap("收支记录") && phone.shows("EarnAndExpensesViewController"));
}

void TestCoinHome::newTasksAreMarked()
{
    HomeStand phone;
    QVERIFY(phone.logIn());
    const int &finished = phone.countOf(Notifications::earnGoldFinished);
    QVERIFY(phone.openHome() && phone->sees("coin home"));
    // The host named no new items, so a count of zero finishes nothing and no notice goes out.
    phone.home->theNewiconCount(0);
    QCOMPARE(finished, 0); // opened by a page that does not know what is new
    QVERIFY(phone.openHome({{"ZVGold-NewItems", QStringList{"a"}}}) && phone->sees("new tasks"));
    // The mark stays as long as one item is left. Zero removes it and posts the notice once.
    phone.home->theNewiconCount(1);
    QVERIFY(phone.home->showsNewItems());
    phone.home->theNewiconCount(0);
    QVERIFY(phone->losesSight("new tasks"));
    QCOMPARE(finished, 1);
    NotificationCenter::instance().post(Notifications::updateGold, QStringList{"b", "c"});
    QVERIFY(phone->sees("new tasks"));

    // Who has left a task sees no mark on this screen any more, but perhaps more coins.
    phone.setBalance(88);
    NotificationCenter::instance().post(Notifications::earnFinished);
    QVERIFY(phone->sees("88") && phone->losesSight("new tasks"));
    // After earnFinished this home takes no more marks, even when new items are reported.
    NotificationCenter::instance().post(Notifications::updateGold, QStringList{"d"});
    QVERIFY(!phone.home->showsNewItems());
}

void TestCoinHome::coveredHomeStandsStill()
{
    HomeStand phone;
    QVERIFY(phone.openHome() && Phone::waitFor([&] { return phone.home->isShown(); }));
    QPointer cover = new ViewController;
    phone->window()->lay(cover);
    // A screen laid over the window counts at once, so there is no wait here. For a pushed screen
    // the change may take a while.
    QVERIFY(!phone.home->isShown());
    phone->window()->remove(cover);
    QVERIFY(Phone::waitFor([&] { return phone.home->isShown(); }));
    phone.navigation->push(new ViewController, false);
    QVERIFY(Phone::waitFor([&] { return !phone.home->isShown(); }));
}

void TestCoinHome::balanceIsToldOrNothing()
{
    HomeStand phone;
    // The optional tells an empty answer from none at all, which would read "(no answer)".
    const auto balance = [&] {
        std::optional<QString> told;
        GoldModule::getBalanceOfUser(&phone.context, [&](const QString &coins) { told = coins; });
        return Phone::waitFor([&] { return told.has_value(); }) ? *told : "(no answer)";
    };
    // More than 32 bits can hold, so the digits have to pass through unshortened.
    phone.setBalance(5'000'000'000);
    QCOMPARE(balance(), "5000000000");
    QCOMPARE(phone.sent("GetBalance"), {"{'userId':'USER'}"});
    // Valid JSON without a figure is told as "(null)", while an unreadable reply or a closed
    // platform gives an empty text. The callback is called in each case, so a caller is not left
    // waiting.
    phone.answer("GetBalance", "{}");
    QCOMPARE(balance(), "(null)");
    phone.answer("GetBalance", "<html>");
    QCOMPARE(balance(), "");
    phone.platform.close();
    QCOMPARE(balance(), "");
}

NEWS_TEST(TestCoinHome)
#include "tst_coinhome.moc"
