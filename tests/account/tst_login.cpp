/*
 * Drives the login form from opening to closing, by mouse and by keyboard, and checks what it
 * sends, stores, announces and shows. A login counts once it is stored: then come the
 * notification, the delegate and the change of user in the push channel, while a failure leaves
 * record and events as they were. Other tests cover the one form shared by whoever asks for it,
 * where the focus may go, the replaceable back button and the colours. The form is opened through
 * AccountScreens, whose state outlives a single test.
 */
#include "AccountPhone.h"
#include "Elsewhere.h"
#include "TestMain.h"

#include <account/login/LoginViewController.h>
#include <core/state/UserControl.h>
#include <kit/storage/Files.h>

// The ways into the login form, and everything that it sends, remembers and says.
class TestLogin : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void loginIsStoredAndAnnounced();
    void failuresAreToldAndChangeNothing();
    void loginThatCannotBeStoredIsNone();
    void passwordIsShownOnlyWhenItIsToBeRemembered();
    void keyboardAloneIsEnough();
    void keysStayWithTheScreenInFront();
    void oneScreenServesEverybodyWhoAsks();
    void askerCanTakeOverTheBackButton();
    void screensWearTheFaceStyleOfTheMoment();
};

void TestLogin::loginIsStoredAndAnnounced()
{
    AccountPhone phone;
    // Taken before the login replaces it; the push channel has to remove this user later.
    const QString anonymous = session()->getUserID();
    phone.openAccount();
    QVERIFY(phone.enter("account", "ashu") && phone.enter("password", "lanwan3"));
    // One dot for each of the seven characters of the password.
    QCOMPARE(phone->item("password")->property("displayText").toString(), "•••••••");
    QVERIFY(phone->tap("login button"));
    QCOMPARE(Hud::texts(), {"请稍候，正在登录....."});
    QVERIFY(phone->losesSight("login button"));

    const QString user = session()->getUserID();
    QVERIFY(session()->isUserOfficialLogin() && user != anonymous);
    QCOMPARE(phone.stored("USERNAME"), "ashu");
    QCOMPARE(phone.stored("PASSWORD"), "lanwan3");
    // The order matters: the notification and the delegate come first, then the push channel drops
    // the anonymous user and takes the new one, and last the view closes.
    QCOMPARE(phone.witness.events,
             QStringList({"ZVLoginIn", "logged in", "remove " + anonymous, "add " + user, "closed"}));
    const Notification &login = phone.witness.posted;
    QCOMPARE(login.object.value<QObject *>(), AccountScreens::instance().loginScreen());
    QCOMPARE(login.userInfo["UserAccount"].toString(), "ashu");
    QCOMPARE(login.userInfo["AccountType"].toString(), "0");
    QVERIFY(Hud::texts().isEmpty());

    // The same call now leads to the account screen, since somebody is logged in.
    phone.openAccount();
    QVERIFY(phone->sees("logout button"));
}

void TestLogin::failuresAreToldAndChangeNothing()
{
    AccountPhone phone;
    const QVariantMap record = FileUtil::getUserInfoDic();
    // A quote and a backslash, which must arrive escaped in the body: a"b\c goes out as a\"b\\c.
    const QString awkward = "a\"b\\c";
    phone.openAccount();
    QCOMPARE(phone.answerTo("login button"), "帐号不能为空");
    // The leading blank stays: the body below must carry the account untrimmed.
    QVERIFY(phone.enter("account", " ashu"));
    QCOMPARE(phone.answerTo("login button"), "密码不能为空");
    QVERIFY(phone.enter("password", awkward));
    QVERIFY(phone.refusesOffline("login button", 2'500));
    QVERIFY(phone.refusesOffline("使用腾讯QQ登陆", 2'500));
    // Neither the empty fields nor the two offline presses sent a login.
    QCOMPARE(phone.count("login"), 0);

    QCOMPARE(phone.answerTo("login button"), "账号或密码错误");
    QCOMPARE(phone.lastBody("login"), R"({"dto":{"Account":" ashu","Password":"a\"b\\c","AppId":")" +
                                          Bundle::infoText("APPID") + R"(","AccountType":"0"}})");
    // The last case has a body that reports success under status 500; the status decides, and the
    // login fails.
    for (const Failure &failure : {Failure{Failure::Refusal},
                                   {Failure::Html},
                                   {Failure::NoAnswer},
                                   {Failure::Body, 500, R"({"IsSuccess":true,"Message":"好"})"}}) {
        phone.platform.fail("login", failure);
        QCOMPARE(phone.answerTo("login button"), "登录失败");
    }
    // After all failures the typed password is still in the field, and neither the record nor the
    // events have changed.
    QCOMPARE(phone.textOf("password"), awkward);
    QCOMPARE(FileUtil::getUserInfoDic(), record);
    QVERIFY(phone.witness.events.isEmpty());
}

void TestLogin::loginThatCannotBeStoredIsNone()
{
    AccountPhone phone;
    phone.openAccount();
    const QString record = Files::documents() + "/userinfo.plist";
    // A folder in the place of the record makes writing it fail, while the platform still accepts
    // the login.
    QVERIFY(QFile::remove(record) && QDir().mkdir(record));
    QVERIFY(phone.enter("account", "ashu") && phone.enter("password", "lanwan3"));
    QCOMPARE(phone.answerTo("login button"), "登录失败");
    // The user could not be stored, so nobody may hear of a login.
    QVERIFY(phone.witness.events.isEmpty());
}

void TestLogin::passwordIsShownOnlyWhenItIsToBeRemembered()
{
    AccountPhone phone;
    QVERIFY(QFile::remove(Files::documents() + "/userinfo.plist"));
    phone.openAccount();
    // With no record at all, opening the form writes one entry: remembering is switched on.
    QCOMPARE(FileUtil::getUserInfoDic(), QVariantMap({{"IsRememberPassWord", "YES"}}));

    // The login status "NO" means that the login form comes up, filled from the stored name and
    // password.
    FileUtil::changeUserInfo({{"USERNAME", "ashu"}, {"PASSWORD", "lanwan3"}, {"LOGINSTATUS", "NO"}});
    phone.openAccount();
    QCOMPARE(phone.textOf("account"), "ashu");
    QCOMPARE(phone.textOf("password"), "lanwan3");
    // The stored password belongs to the stored name, so a single character added to the account
    // empties it.
    QVERIFY(phone->type("account", "2"));
    QCOMPARE(phone.textOf("password"), "");

    QVERIFY(phone->tap("记住密码"));
    // The choice is stored at the tap, without a login.
    QCOMPARE(phone.stored("IsRememberPassWord"), "NO");
    QVERIFY(phone.enter("password", "secret"));
    // Kept as a pointer, to look into the field after its screen has been left: the typed password
    // must be gone by then.
    const QQuickItem *password = phone->item("password");
    QVERIFY(phone->tap("back"));
    QCOMPARE(password->property("text").toString(), "");
    phone.openAccount();
    QCOMPARE(phone.textOf("account"), "ashu");
    QCOMPARE(phone.textOf("password"), "");
    // Switching remembering off hides the password from the form but does not delete it from the
    // record.
    QCOMPARE(phone.stored("PASSWORD"), "lanwan3");
}

void TestLogin::keyboardAloneIsEnough()
{
    AccountPhone phone;
    phone.openAccount();
    // Tab reaches the account, Return moves on to the password, and the next Return sends the
    // form.
    phone->press(Qt::Key_Tab);
    phone.keyIn("ashu");
    phone->press(Qt::Key_Return);
    phone.keyIn("wrong");
    phone->press(Qt::Key_Return);
    phone->press(Qt::Key_Return); // under the waiting sign
    QCOMPARE(phone.told(), "账号或密码错误");
    // The Return pressed during the login neither sent a second request nor left a second alert.
    QCOMPARE(phone.count("login"), 1);
    QVERIFY(!Alert::current());

    // Two stops on is the password field, where the wrong password is replaced.
    for (int stop = 0; stop < 2; ++stop) phone->press(Qt::Key_Tab);
    QTest::keySequence(phone->view(), QKeySequence::SelectAll);
    phone.keyIn("lanwan3");
    // The next stop is the box for remembering, which Space switches off.
    phone->press(Qt::Key_Tab);
    phone->press(Qt::Key_Space);
    QCOMPARE(phone.stored("IsRememberPassWord"), "NO");
    for (int stop = 0; stop < 2; ++stop) phone->press(Qt::Key_Tab);
    phone->picture("login-keyboard");
    // Enter on the number pad must work like Return.
    phone->press(Qt::Key_Enter);
    QTRY_VERIFY(session()->isUserOfficialLogin());
    phone->press(Qt::Key_Return); // the form is on its way out
    QVERIFY(Hud::texts().isEmpty() && !Alert::current());
}

void TestLogin::keysStayWithTheScreenInFront()
{
    AccountPhone phone;
    // Walks through the focus and collects the items it stops at. With nine stops, 25 presses go
    // round more than twice, so the set holds the full ring whatever the starting point.
    const auto round = [&](Qt::Key key) {
        QSet<QQuickItem *> stops;
        for (int press = 0; press < 25; ++press) {
            phone->press(key);
            stops << phone->view()->activeFocusItem();
        }
        return stops;
    };
    phone.openAccount();
    QVERIFY(phone.enter("account", "ashu"));
    const QSet<QQuickItem *> ofLogin = round(Qt::Key_Tab);
    QCOMPARE(ofLogin.size(), 9);
    // Backwards the same items must be reached, so no stop works in one direction alone.
    QCOMPARE(round(Qt::Key_Backtab), ofLogin);

    for (const char *way : {"忘记密码？", "使用协议"}) {
        // The account field has the focus when the next screen slides over it, the case in which
        // keys could still land in the covered form.
        QVERIFY(phone->tap("account") && phone->tap(way));
        phone.keyIn("x");
        phone->press(Qt::Key_Return);
        // Return must not press the covered login button, which would complain about the missing
        // password.
        QVERIFY(!Alert::current());
        // While another screen is in front, the focus never enters the form, in either direction.
        QVERIFY(!round(Qt::Key_Tab).intersects(ofLogin) && !round(Qt::Key_Backtab).intersects(ofLogin));
        QVERIFY(phone->losesSight("login button") && phone->tap("back"));
        // Lets the screen finish sliding out, so that the focus is back with the form.
        Clock::advance(ScreenList::slideTime);
        QCOMPARE(round(Qt::Key_Tab), ofLogin);
        // The "x" typed above did not reach the covered field.
        QCOMPARE(phone.textOf("account"), "ashu");
    }
}

void TestLogin::oneScreenServesEverybodyWhoAsks()
{
    AccountPhone phone;
    AccountScreens &screens = AccountScreens::instance();
    phone.openAccount();
    QVERIFY(phone->holds("login button"));
    LoginViewController *login = screens.loginScreen();

    ViewController *second = elsewhere("第二");
    phone->window()->lay(second);
    screens.showLoginView(second);
    // There is one form: showing it over a second screen takes it away from the first.
    QCOMPARE(login->parentController(), second);
    QVERIFY(phone.over->childControllers().isEmpty());
    QVERIFY(phone->tap("注册") && phone->holds("register button"));

    phone->window()->remove(second); // the asker goes away under it
    // Carries out pending deletions at once, so the asker is really gone before the form is asked
    // for again.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    // Without an asker the form lies directly in the window, once.
    screens.showLoginView(nullptr);
    QCOMPARE(phone->window()->overlays(), {login});
    // The registration screen opened earlier is still in front of the form, so it has to be left
    // first.
    QVERIFY(phone.leave("register button") && phone->tap("back"));

    phone.openAccount(); // while it still slides out of the window
    // The end of the interrupted slide must not take away the form that was asked for again;
    // typing into it shows that it is alive.
    Clock::advance(ScreenList::slideTime);
    QVERIFY(phone.enter("account", "ashu"));
    QCOMPARE(phone.textOf("account"), "ashu");
    screens.removeLoginView();
    QVERIFY(phone->sees("首页"));
}

void TestLogin::askerCanTakeOverTheBackButton()
{
    AccountPhone phone;
    int wentHome = 0;
    AccountScreens::instance().customReturnBtn([&] { ++wentHome; });
    phone.openAccount();
    QVERIFY(phone->losesSight("首页") && phone->tap("back"));
    QCOMPARE(wentHome, 1);
    // With a handler set, the back button calls it and does nothing else: the form stays open.
    QCOMPARE(phone.over->childControllers().size(), 1);

    // An empty handler gives the button its own work back. It also has to be cleared because
    // AccountScreens is shared with later tests.
    AccountScreens::instance().customReturnBtn({});
    phone.openAccount();
    QVERIFY(phone->holds("login button") && phone->tap("back"));
    QCOMPARE(wentHome, 1);
    QVERIFY(phone.over->childControllers().isEmpty());
}

void TestLogin::screensWearTheFaceStyleOfTheMoment()
{
    AccountPhone phone;
    // Compares two pixels, one near the top of the window and one 20 by 20 inside the button. Both
    // must have the colour in the same picture, which is taken anew until they do.
    const auto wears = [&](const QString &button, const QColor &color) {
        if (!phone->holds(button)) return false;
        const QPoint face = phone->item(button)->mapToScene({20, 20}).toPoint();
        return Phone::waitFor([&] {
            const QImage picture = phone->picture();
            return picture.pixelColor(100, 10) == color && picture.pixelColor(face) == color;
        });
    };
    for (const auto &[style, color] : {std::pair{1, "#b10900"}, {4, "#3c3c3c"}, {7, "#3978b3"}}) {
        // Set while the form is closed; the form takes the style when it opens.
        session()->customFaceStyle(style);
        phone.openAccount();
        QVERIFY2(wears("login button", color), color);
        QVERIFY(phone.leave("login button"));
    }
    session()->customFaceStyle(2);
    phone.openAccount();
    // A screen opened from the form has to wear the style as well.
    QVERIFY(phone->tap("忘记密码？") && wears("通过手机找回", "#39b359"));
    phone->picture("face-style-green");
    QVERIFY(phone.leave("通过手机找回"));
    // The switch wins over the numbered style: the next screen opened uses the theme colour
    // although style 2 is still set.
    session()->isUseCustomFaceStyle(true);
    QVERIFY(phone->tap("忘记密码？") && wears("通过手机找回", UserControl::themeColor()));
    session()->customFaceStyle(0);
}

NEWS_TEST(TestLogin)
#include "tst_login.moc"
