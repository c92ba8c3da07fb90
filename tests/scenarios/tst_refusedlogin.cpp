/*
 * Runs the app against a platform that has stopped taking the login stored on the phone, and
 * checks what the reader is told and what recovers afterwards. Tests log in through the screens,
 * then mostly call passwordIsChangedElsewhere(), so that the next renewal of the session is
 * refused. From there they cancel the notice, follow it to the login page, or hold it back with
 * something more urgent. Tests that need the notice's timing stop the Clock and advance it by
 * hand, and cleanup() lets go of it again.
 */
#include "AccountStory.h"
#include "AdvertisingStory.h"
#include "HomeStory.h"
#include "TestMain.h"

#include <core/doors/AccountDoors.h>
#include <core/state/PaymentUnderWay.h>
#include <kit/Clock.h>
#include <kit/storage/Files.h>
#include <kit/storage/Secrets.h>
#include <platform/accounts/Accounts.h>
#include <platform/server/World.h>
#include <session/SessionNames.h>

using namespace HomeStory;
using platform::Failure;

namespace {

const QString newPassword = u"songtao7"_s;

using Reader = AccountStory::Reader;

// On the reader's other phone; then the session of this one expires.
void passwordIsChangedElsewhere(Reader &phone, const QString &password = newPassword)
{
    // Both halves are needed: while the session is valid there is nothing to renew, and with the
    // old password the renewal would simply succeed.
    auto &accounts = phone.platform.world().the<platform::Accounts>();
    accounts.setPassword(accounts.userOf("ashu"), password);
    phone.platform.expireSessions();
}

// The session's next renewal has ended.
bool isRenewed()
{
    // True means only that the renewal has given its answer in time, not that it succeeded.
    // Callers use it after a refusal as well, so the value of the outcome is deliberately left out
    // of the result.
    QObject asker;
    std::optional<bool> outcome;
    session()->refreshAuthenticationInfo(&asker, [&](bool succeeded) { outcome = succeeded; });
    return Phone::waitFor([&] { return outcome.has_value(); });
}

// Ends on the home page with the headline in sight, because the tests go on by tapping it or
// another tab. The && chain stops at the first step that fails.
bool logsInAtHome(Reader &phone)
{
    return startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("user row") &&
           AccountStory::logIn(phone, "ashu", "lanwan3") && phone->losesSight("login button") &&
           phone->tap("menu:首页") && phone->sees(homeHeadline);
}

// Waits for some alert and then compares its text at once. Another alert in front therefore gives
// false; it is not waited out.
bool isTold()
{
    return Phone::waitFor([] { return Alert::current(); }) &&
           Alert::current()->message() == "登录已过期，请重新登录";
}

} // namespace

// The platform takes the stored login no longer.
class TestRefusedLogin : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Qt Test calls this after each test function, also when a QVERIFY has left it early. Without
    // it a stopped clock or an open alert would reach the next test.
    void cleanup()
    {
        Clock::stopAt({});
        Secrets::instance().useKeyFileOnly();
        while (Alert *alert = Alert::current()) alert->dismiss();
    }
    void readerIsToldOnceAndLogsInAgain();
    void anotherReaderTakesThePlace();
    void whatHasFailedComesAfterTheLogin();
    void listThatComesUnseenStartsAtItsTop();
    void nothingIsInterrupted();
    void illServiceIsNoRefusal();
    void lostKeyIsARefusal();
};

void TestRefusedLogin::readerIsToldOnceAndLogsInAgain()
{
    Reader phone;
    QVERIFY(logsInAtHome(phone));
    // Kept to show at the end that logging in with the new password brings back the same user, not
    // a new one.
    const QString userId = session()->getUserID();
    passwordIsChangedElsewhere(phone);
    QVERIFY(phone->tap(homeHeadline) && isTold());
    phone->picture("refused-login");
    // The notice is cancelled and a second renewal is then refused. Moving the clock on by 60'000
    // ms, one minute, would bring out a repeated notice if one were waiting, so the missing alert
    // shows that the reader is told once.
    QVERIFY(phone->tap("取消") && isRenewed());
    Clock::stopAt(QDateTime::currentDateTime());
    Clock::advance(60'000);
    QVERIFY(!Alert::current());
    Clock::stopAt({});

    QVERIFY(phone->tap("back"));
    QVERIFY(phone->tap("menu:我的") && phone->tap("设置") && phone->tap("账号管理"));
    QVERIFY(phone.leave("logout button") && phone.leave("账号管理"));
    // The orders need a login, so the login page comes in their place. The account name is already
    // filled in and the password is empty, which is why only the password is entered below.
    QVERIFY(phone->tap("我的订单") && phone->holds("login button"));
    QCOMPARE(phone.textOf("account"), "ashu");
    QCOMPARE(phone.textOf("password"), "");
    QVERIFY(phone.enter("password", newPassword) && phone->tap("login button"));
    QVERIFY(phone->losesSight("login button"));
    QVERIFY(!session()->isRefused());
    QCOMPARE(session()->getUserID(), userId);
}

void TestRefusedLogin::anotherReaderTakesThePlace()
{
    Reader phone;
    QVERIFY(logsInAtHome(phone));
    passwordIsChangedElsewhere(phone);
    // Collects the notifications in the order they arrive. The observers are added after the first
    // login, so that one is not counted, and the expected list holds just the change of reader:
    // first out, then in.
    QStringList told;
    QObject observer;
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::loginOut, &observer, [&](const Notification &) { told += "out"; });
    center.observe(Notifications::loginIn, &observer, [&](const Notification &) { told += "in"; });
    QVERIFY(isRenewed() && isTold() && phone->tap("登录"));
    QVERIFY(AccountStory::logIn(phone, "ye@example.com", "lanwan2") && phone->losesSight("login button"));
    QCOMPARE(told, QStringList({"out", "in"}));
    QVERIFY(phone->tap("menu:我的") && phone->sees("叶清欢"));
}

// A page that failed because of the refused login loads by itself once the reader is logged in.
// This is tried with an article in front and with a list that another page covers.
void TestRefusedLogin::whatHasFailedComesAfterTheLogin()
{
    Reader phone;
    const QString failure = "获取数据失败啦,点击屏幕重新加载", listFailure = "数据加载失败啦！点击页面刷新";
    QVERIFY(logsInAtHome(phone));
    passwordIsChangedElsewhere(phone);
    QVERIFY(phone->tap(homeHeadline) && isTold() && phone->tap("登录"));
    // Forgotten just before the login, so the count below holds only what the login sets off: one
    // GetNews, sent without a tap on the failed page.
    phone.platform.forgetRequests();
    QVERIFY(AccountStory::logIn(phone, "ashu", newPassword) && phone->losesSight("login button"));
    QVERIFY(phone->losesSight(failure) && phone->holds("share"));
    QCOMPARE(phone.platform.requests("GetNews").size(), 1);

    // Sets the password back to the first one. The phone has stored newPassword by now, so its
    // login is refused a second time.
    passwordIsChangedElsewhere(phone, "lanwan3");
    QVERIFY(phone->tap("back") && phone->tap("menu:广场") && phone->sees(listFailure));
    QVERIFY(phone->tap("publish")); // covers the list meanwhile
    AccountDoors::open().login(nullptr);
    phone.platform.forgetRequests();
    QVERIFY(AccountStory::logIn(phone, "ashu", "lanwan3") && phone->losesSight("login button"));
    // The feed is awaited first and the failure text looked for afterwards; the other way round
    // the check could run before the list has come.
    QVERIFY(phone->tap("back") && phone->holds("square feed") && !phone->item(listFailure));
    QCOMPARE(phone.platform.requests("GetAppKQSInfo").size(), 1);
}

void TestRefusedLogin::listThatComesUnseenStartsAtItsTop()
{
    Reader phone;
    QVERIFY(logsInAtHome(phone));
    offerAdvertisements(phone);
    passwordIsChangedElsewhere(phone);
    QVERIFY(phone->tap("menu") && phone->tap("影像") && isTold() && phone->tap("取消"));
    QVERIFY(phone->tap("menu:我的") && phone->tap("我的订单") && phone->holds("login button"));
    QVERIFY(phone.enter("password", newPassword) && phone->tap("login button"));
    QVERIFY(phone->losesSight("login button"));
    // The clock is not stopped in this test, so these are real milliseconds. They give the home
    // list time to load while another tab hides it.
    QTest::qWait(1'500);
    QVERIFY(phone->tap("menu:首页"));
    QTest::qWait(1'500); // until the advertisements stand in the list too
    QVERIFY(phone->sees("一条巷子的二十四小时"));
}

// Three things hold the notice back in turn: a payment under way, another alert and an open login
// page. After each the clock moves on by a minute, and only when the last has gone does the notice
// appear.
void TestRefusedLogin::nothingIsInterrupted()
{
    Reader phone;
    QVERIFY(logsInAtHome(phone));
    passwordIsChangedElsewhere(phone);
    Clock::stopAt(QDateTime::currentDateTime());
    bool pays = true;
    // The payment asks the lambda, which reads the local variable by reference. Setting pays to
    // false further down thus ends the payment while the object itself lives on.
    const PaymentUnderWay payment([&] { return pays; });
    QVERIFY(isRenewed());
    Clock::advance(60'000);
    QVERIFY(!Alert::current());
    pays = false;

    const QPointer question = Alert::show("question", {}, {"no"});
    Clock::advance(60'000);
    // The same alert must still be in front, neither replaced nor covered by the notice.
    QCOMPARE(Alert::current(), question);
    question->press(0);

    AccountDoors::open().login(nullptr);
    Clock::advance(60'000);
    QVERIFY(!Alert::current());
    QVERIFY(phone.leave("login button"));
    Clock::advance(1'000);
    QVERIFY(isTold());
}

void TestRefusedLogin::illServiceIsNoRefusal()
{
    Reader phone;
    QVERIFY(logsInAtHome(phone));
    passwordIsChangedElsewhere(phone);
    Clock::stopAt(QDateTime::currentDateTime());
    // The password really has been changed, but none of these answers says so: silence, an HTML
    // page, status 500, and status 200 with an empty JSON object. The session must not count as
    // refused after any of them.
    for (const Failure &failure : {Failure{Failure::NoAnswer}, Failure{Failure::Html},
                                   Failure{Failure::Status, 500}, Failure{Failure::Body, 200, "{}"}}) {
        phone.platform.fail("login", failure, 1);
        QVERIFY(isRenewed());
        Clock::advance(60'000);
        QVERIFY(!session()->isRefused() && !Alert::current());
    }
}

void TestRefusedLogin::lostKeyIsARefusal()
{
    Reader phone;
    QVERIFY(logsInAtHome(phone));
    // The phone is stopped before the key is removed, so the running app cannot go on with what it
    // has already read. The removal is verified too, since without a key file there the test would
    // prove nothing.
    phone.stop();
    QVERIFY(QFile::remove(Files::preferences() + "/session.key"));
    Secrets::instance().useKeyFileOnly(); // as at the next start
    phone.start();
    // The password is unchanged here. The notice comes at the start because the stored login
    // cannot be used without its key.
    QVERIFY(isTold() && phone->tap("登录"));
    QVERIFY(AccountStory::logIn(phone, "ashu", "lanwan3") && phone->losesSight("login button"));
    QVERIFY(!session()->isRefused() && !session()->getSessionId().isEmpty());
}

NEWS_TEST(TestRefusedLogin)
#include "tst_refusedlogin.moc"
