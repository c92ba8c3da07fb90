/*
 * Drives the account screen of a logged-in user: the names in its rows, the password, phone and
 * trade password screens behind them, and the logout. Many tests make an answer fail, come late or
 * meet another user, then check that nothing of it reaches the wrong screen or record. The names
 * come from the login name and the list sent by the platform; a session that has expired is
 * renewed and the question repeated. The trade password rows end in a door that the tests fill
 * with a function of their own and empty again.
 */
#include "AccountPhone.h"
#include "FullDisk.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <account/security/AccountSecurityViewController.h>
#include <account/security/PhoneAccountBindViewController.h>
#include <account/security/ZVRealNameAuthViewController.h>
#include <core/doors/PaymentDoors.h>
#include <session/ServiceLibrary.h>

// "My account": its rows, the screens behind them, and the logout.
class TestMyAccount : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void namesComeFromLoginAndService_data();
    void namesComeFromLoginAndService();
    void withoutTheServiceTheLoginNameStands();
    void expiredSessionIsRenewedForTheNames();
    void refusedListIsAskedForOnlyTwice();
    void followsWhoeverLogsInMeanwhile();
    void tradePasswordRowsCheckFirst();
    void lookingUpLetsTheReaderLeave();
    void nextUserDoesNotInheritTheQuestionCheck();
    void phoneIsBound();
    void phoneThatWasBoundUnheardIsOnesOwn();
    void anotherModuleHasThePhoneBound();
    void passwordIsChanged();
    void lateAnswersDoNotReachTheNextUser();
    void certificationAddressKeepsItsSigns();
    void logoutReturnsToTheAnonymousSession();
    void logoutThatCannotBeStoredIsNone();
    void firstLogoutKnowsThatThePlatformIsGone();
};

void TestMyAccount::namesComeFromLoginAndService_data()
{
    // One row is a login name, the inner part of the JSON list that the platform sends, and the
    // text expected for the phone and e-mail rows.
    QTest::addColumn<QString>("loginName");
    QTest::addColumn<QString>("accounts");
    QTest::addColumn<QString>("rows"); // "+" where one can be bound
    // The placeholder takes the account type, so the same two accounts can appear under different
    // types.
    const QString phone = R"({"AccountType":%1,"Account":"13900000000"})",
                  email = R"({"AccountType":%1,"Account":"a@b.cn"})";
    // An empty list: the login name itself has the form of a phone number and fills the phone row.
    QTest::newRow("phone") << "13812345678"
                           << ""
                           << "手机帐号 13812345678, 邮箱帐号 +";
    QTest::newRow("address") << "ye@example.com" << phone.arg(1)
                             << "手机帐号 13900000000, 邮箱帐号 ye@example.com";
    // An entry of type 0 also changes the label of its row, from 帐号 to 账号.
    QTest::newRow("main account first")
        << "13900000000" << phone.arg(0) + ',' + email.arg(1) << "手机账号 13900000000, 邮箱帐号 a@b.cn";
    // An entry of type 3 is passed over, although it holds a phone number.
    QTest::newRow("neither") << "ashu" << phone.arg(3) << "手机帐号 +, 邮箱帐号 +";
    QTest::newRow("neither, both bound")
        << "ashu" << phone.arg(0) + ',' + email.arg(1) << "手机账号 13900000000, 邮箱账号 a@b.cn";
    // The form of the name chooses the row, not its type: an address of type 0 goes to the e-mail
    // row.
    QTest::newRow("address of type 0") << "ashu" << email.arg(0) << "手机帐号 +, 邮箱账号 a@b.cn";
    // Neither name fits a row: the one of type 0 is no phone number and no address, and the other
    // has type 3.
    const QString names =
        R"({"AccountType":0,"Account":"third1_dashan"},{"AccountType":3,"Account":"10086"})";
    QTest::newRow("neither, other names") << "ashu" << names << "手机帐号 +, 邮箱帐号 +";
    QTest::newRow("phone, other names") << "13812345678" << names << "手机帐号 13812345678, 邮箱帐号 +";
    // Items of the list that are not objects are skipped without disturbing the rest.
    QTest::newRow("no objects") << "13812345678"
                                << "7, null"
                                << "手机帐号 13812345678, 邮箱帐号 +";
}

void TestMyAccount::namesComeFromLoginAndService()
{
    QFETCH(QString, loginName);
    QFETCH(QString, accounts);
    // Works without screen or network: the reply is put together by hand, and an empty column
    // becomes the empty list "[]".
    AccountNames names(loginName);
    names.apply({.status = 200, .text = '[' + accounts + ']'});
    // An empty value stands for a row that can still be bound, and is written as "+".
    const auto shown = [](const AccountNames::Entry &entry) {
        return entry.cellText + ' ' + (entry.value.isEmpty() ? "+" : entry.value);
    };
    QTEST(shown(names.phone()) + ", " + shown(names.email()), "rows");
}

void TestMyAccount::withoutTheServiceTheLoginNameStands()
{
    AccountPhone phone;
    // The list is well formed, but under status 500 it must not be used, so the number from the
    // login stays.
    phone.answerNext("accounts", R"([{"AccountType":0,"Account":"13900000000"}])", 500);
    QVERIFY(phone.openMyAccount("13800000001", "lanwan1"));
    QCOMPARE(phone.lastBody("accounts"), R"({"userId":")" + session()->getUserID() + R"("})");
    QVERIFY(phone.lastCarriedCredential("accounts"));
    // A row that shows a bound number opens nothing when tapped.
    QVERIFY(phone->tapInVain("13800000001") && Hud::texts().isEmpty());
    auto *screen = qobject_cast<AccountSecurityViewController *>(phone.over->childControllers().first());
    QVERIFY(!screen->isCovered());

    // Attached before the reload, so that the tester watches the model while its rows change.
    const QAbstractItemModelTester tester(screen->rows());
    screen->customInit();
    QCOMPARE(Hud::texts(), {"请稍候，数据载入中....."});
    // The failure was for one request. The list arrives this time, and the changed label shows
    // that it was applied.
    QVERIFY(phone->sees("手机账号"));
}

void TestMyAccount::expiredSessionIsRenewedForTheNames()
{
    AccountPhone phone;
    QVERIFY(phone.logIn("13800000001", "lanwan1"));
    // The platform forgets its sessions while the phone still believes in its own. The requests
    // are forgotten next, so the counts below start with the screen.
    phone.platform.expireSessions();
    phone.platform.forgetRequests();
    phone.openAccount();
    QVERIFY(phone->sees("手机账号"));
    // The first question is refused, one login renews the session, and the second question
    // succeeds.
    QCOMPARE(phone.count("accounts"), 2);
    QCOMPARE(phone.count("login"), 1);
}

void TestMyAccount::refusedListIsAskedForOnlyTwice()
{
    AccountPhone phone;
    phone.platform.fail("accounts", {Failure::Body, 401, "{}"});
    QVERIFY(phone.openMyAccount());
    // Even after a renewal the platform refuses. The question is asked twice and then given up,
    // instead of going round without end.
    QCOMPARE(phone.count("accounts"), 2);
    QVERIFY(Hud::texts().isEmpty());
}

// From an alert that his session has expired, say.
void TestMyAccount::followsWhoeverLogsInMeanwhile()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount("13800000001", "lanwan1") && phone->sees("13800000001"));
    // Leaves a half-filled password form open, which the next user must not find.
    QVERIFY(phone->tap("修改登录密码") && phone.enter("请输入当前登录密码", "lanwan1"));
    // Put directly over the first screen, to see that a certification screen is taken away with
    // its user too.
    auto *certification = new ZVRealNameAuthViewController({});
    phone.over->addChild(certification);
    phone.platform.forgetRequests();
    QVERIFY(phone.logIn("ye@example.com", "lanwan2"));
    // A different user logged in: the screens of the former one are closed, and the list behind
    // them shows the new name after a single question.
    QVERIFY(!phone.over->childControllers().contains(certification));
    QVERIFY(phone->losesSight("confirm button") && phone->losesSight("13800000001") &&
            phone->sees("ye@example.com"));
    QTRY_VERIFY(Hud::texts().isEmpty());
    QCOMPARE(phone.count("accounts"), 1);

    // The list fails for this opening, so the phone row offers binding, and a form can be begun.
    phone.platform.fail("accounts", {Failure::NoAnswer}, 1);
    phone.openAccount();
    QTRY_VERIFY(Hud::texts().isEmpty());
    QVERIFY(phone->tap("手机帐号") && phone.enter("phone", "13812345678"));
    phone.platform.fail("accounts", {Failure::Silence}, 1);
    // The same user logs in again: the names are asked for without a waiting sign, and the begun
    // form stays.
    QVERIFY(phone.logIn("ye@example.com", "lanwan2") && Hud::texts().isEmpty());
    QCOMPARE(phone.textOf("phone"), "13812345678"); // the same reader goes on
    // One question came from the change of user, one from opening the screen and one from the
    // second login.
    QTRY_COMPARE(phone.count("accounts"), 3);
}

void TestMyAccount::tradePasswordRowsCheckFirst()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount("ye@example.com", "lanwan2"));
    // Empty until the door is used, which tells "not opened" apart from each purpose.
    std::optional<TradePassword> opened;
    PaymentDoors::open().tradePassword = [&](TradePassword purpose, ViewController *) { opened = purpose; };
    // The door is shared and its function refers to a local variable, so it must be emptied even
    // when a failed check returns early.
    const auto emptyTheDoor = qScopeGuard([] { PaymentDoors::open().tradePassword = {}; });
    const QString change = "has-trade-password", recover = "HasPasswordQuestions";
    // The order of the rows counts. The first 502 for the recovery question leads to customer
    // service; the same 502 after a check that found questions opens the questions, since that
    // result is remembered.
    const struct
    {
        QString function, answer; // none: the platform's own
        int status;
        TradePassword opens;
    } checks[] = {
        {change, {}, 200, TradePassword::Change},
        {change, R"({"Code":2})", 200, TradePassword::Change},
        {change, R"({"Code":1})", 200, TradePassword::Set},
        {change, R"({"Code":0})", 500, TradePassword::Set},
        {change, "{}", 401, TradePassword::Change}, // the session is renewed, and the check repeated
        {recover, "<html>", 502, TradePassword::CustomerService},
        {recover, "{}", 401, TradePassword::Questions},
        {recover, {}, 200, TradePassword::Questions},
        {recover, "<html>", 502, TradePassword::Questions},
        {recover, R"({"Message":"An error has occurred."})", 500, TradePassword::Questions},
        {recover, R"({"Code":1})", 200, TradePassword::CustomerService},
        {recover, R"({"Code":"0"})", 200, TradePassword::Questions}};
    for (const auto &[function, answer, status, opens] : checks) {
        // A null answer lets the platform reply itself, which is not the same as an empty text.
        if (!answer.isNull()) phone.answerNext(function, answer, status);
        opened.reset();
        QVERIFY(phone->tap(function == change ? "修改交易密码" : "找回交易密码"));
        QCOMPARE(Hud::texts(), {"请稍后....."});
        QTRY_VERIFY(opened);
        QVERIFY2(opened == opens, qPrintable(function + answer));
        QCOMPARE(phone.lastBody(function), R"({"ownerId":")" + session()->getUserID() + R"("})");
        // For the rows with status 401 this looks at the repeated request, sent after the session
        // was renewed.
        QVERIFY(phone.lastCarriedCredential(function));
    }
}

void TestMyAccount::lookingUpLetsTheReaderLeave()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount("ye@example.com", "lanwan2"));
    bool opened = false;
    PaymentDoors::open().tradePassword = [&](TradePassword, ViewController *) { opened = true; };
    const auto emptyTheDoor = qScopeGuard([] { PaymentDoors::open().tradePassword = {}; });
    // The empty entry stands for the loading of the account screen itself, the other two for the
    // checks behind its rows.
    for (const QString &row : {u""_s, u"修改交易密码"_s, u"找回交易密码"_s}) {
        // Answers to every function are held back until they are released below.
        phone.platform.fail("*", {Failure::Late});
        if (row.isEmpty()) phone.openAccount();
        QVERIFY(row.isEmpty() || (phone->tap(row) && phone->sees("请稍后.....")));
        // The waiting sign is up, and the back button must work all the same.
        QVERIFY(!Hud::texts().isEmpty() && phone.leave("logout button"));
        // New questions are answered normally from here, while the old answers are still held.
        phone.platform.heal();
        phone.openAccount();
        QTRY_VERIFY(Hud::texts().isEmpty()); // while the former question waits on
        // The old answers arrive during the second visit, whose screen did not ask for them.
        phone.platform.sendLateAnswers();
        QVERIFY(phone.leave("logout button"));
        phone.openAccount();
        QTRY_VERIFY(Hud::texts().isEmpty());
        // An answer to a screen that was left must not open the trade password.
        QVERIFY(!opened);
    }
}

void TestMyAccount::nextUserDoesNotInheritTheQuestionCheck()
{
    AccountPhone phone;
    QList<TradePassword> opened;
    PaymentDoors::open().tradePassword = [&](TradePassword purpose, ViewController *) { opened << purpose; };
    const auto emptyTheDoor = qScopeGuard([] { PaymentDoors::open().tradePassword = {}; });
    QVERIFY(phone.openMyAccount("ye@example.com", "lanwan2") && phone->tap("找回交易密码"));
    // The first user has password questions, a result that is remembered for later failures.
    QTRY_VERIFY(opened.contains(TradePassword::Questions));

    // Without a count, so the check of the next user gets no answer either.
    phone.platform.fail("HasPasswordQuestions", {Failure::NoAnswer});
    QVERIFY(phone->tap("logout button") && phone.logIn("ashu", "lanwan3"));
    phone.openAccount();
    // The words about the logout are still up because the clock stands still. They must run out
    // before an empty list can show that loading has ended.
    QVERIFY(phone->holds("logout button") && phone.showsFor("注销成功！", 1'000));
    QTRY_VERIFY(Hud::texts().isEmpty());
    QVERIFY(phone->tap("找回交易密码"));
    QTRY_COMPARE(opened.size(), 2);
    // Had the first user's result been kept, the unanswered check would have opened the questions.
    QVERIFY(opened.last() == TradePassword::CustomerService);
}

void TestMyAccount::phoneIsBound()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount() && phone->tap("手机帐号"));
    QCOMPARE(phone.answerTo("bind button"), "请输入您要绑定的手机号");
    QVERIFY(phone.enter("phone", "12812345678"));
    // The two buttons have different words for the same bad number.
    QCOMPARE(phone.answerTo("code button"), "手机格式不正确，请重新输入");
    QCOMPARE(phone.answerTo("bind button"), "您输入的手机号有误");
    QVERIFY(phone.enter("phone", "13812345678"));
    // The first request for a code fails and starts no countdown, so the button can be pressed
    // again at once.
    phone.platform.fail("code-for-binding", {Failure::NoAnswer}, 1);
    QCOMPARE(phone.answerTo("code button"), "短信验证码获取失败，请重新获取");
    QCOMPARE(phone.answerTo("code button"), "验证码已发送，请注意查收");
    QCOMPARE(phone.lastBody("code-for-binding"),
             R"({"changeAccountDTO":{"NewAccount":"13812345678"},"genAuthCodeType":"4"})");
    // The clock stands still, so the countdown shows its first number, 119.
    QCOMPARE(phone.textOf("code button"), "重新获取(119)");
    QCOMPARE(phone.answerTo("bind button"), "验证码格式不正确，请重新输入");

    const QString code = phone.lastSent("sms");
    // A code of the right form that is certainly wrong: six zeros, unless those happen to be the
    // code sent.
    QVERIFY(phone.enter("message code", code == "000000" ? "111111" : "000000"));
    QVERIFY(phone.refusesOffline("bind button", 3'000));
    QCOMPARE(phone.answerTo("bind button"), "验证码错误或已过期");
    phone.platform.fail("bind-phone", {Failure::NoAnswer}, 1);
    QCOMPARE(phone.answerTo("bind button"), "绑定失败");
    // The earlier failures did not use up the code.
    QVERIFY(phone.enter("message code", code) && phone->tap("bind button"));
    QVERIFY(phone.showsFor("绑定成功", 2'000));
    QCOMPARE(phone.lastBody("bind-phone"), R"({"Account":"13812345678","AuthCode":")" + code +
                                               R"(","OldAccount":"ashu","UserId":")" +
                                               session()->getUserID() + R"("})");
    // One notification in spite of several attempts: failures announce nothing.
    QCOMPARE(phone.witness.events, {"BindPhoneSuccess"});
    // Success closes the form, and the row behind it shows the new number.
    QVERIFY(phone->losesSight("bind button") && phone->sees("13812345678"));
}

void TestMyAccount::phoneThatWasBoundUnheardIsOnesOwn()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount() && phone->tap("手机帐号"));
    // No code is sent to a number that belongs to somebody else, so an invented one is entered
    // there. For the free number the real code is used, and the answer to the binding is then lost
    // on its way.
    for (const QString number : {"13800000001", "13812345678"}) { // the first is another user's
        QVERIFY(phone.enter("phone", number) && !phone.answerTo("code button").isEmpty());
        const bool isFree = !phone.lastSent("sms").isEmpty();
        QVERIFY(phone.enter("message code", isFree ? phone.lastSent("sms") : "123456"));
        phone.platform.fail("bind-phone", {Failure::Lost}, 1);
        QCOMPARE(phone.answerTo("bind button"), "绑定失败");
        // Asking again for the other user's number brings the plain refusal.
        if (!isFree) QCOMPARE(phone.answerTo("bind button"), "该手机号已被绑定");
    }
    // The second number was bound although no answer came. Pressing again has to look into the
    // account list: without the list the attempt fails, and with it the number proves to be one's
    // own, which counts as success.
    phone.platform.fail("accounts", {Failure::NoAnswer}, 1);
    QCOMPARE(phone.answerTo("bind button"), "绑定失败");
    QVERIFY(phone->tap("bind button") && phone.showsFor("绑定成功", 2'000));
    QCOMPARE(phone.witness.events, {"BindPhoneSuccess"});
}

void TestMyAccount::anotherModuleHasThePhoneBound()
{
    AccountPhone phone;
    QVERIFY(phone.logIn("ashu", "lanwan3"));
    AccountScreens::instance().showPhoneAccountBindView(phone.over,
                                                        PhoneAccountBindViewController::ForModule);
    QVERIFY(phone.enter("phone", "13812345678") && !phone.answerTo("code button").isEmpty() &&
            phone->tap("back"));
    // Leaves one second of the countdown: it began at 119, and 118 have passed.
    Clock::advance(118'000);

    AccountScreens::instance().showPhoneAccountBindView(phone.over,
                                                        PhoneAccountBindViewController::ForAccount);
    QCOMPARE(phone.textOf("phone"), "");
    // The countdown survives its screen and is shared by both purposes, while the typed number is
    // not kept.
    QCOMPARE(phone.textOf("code button"), "重新获取(1)");
    Clock::advance(1'000);
    QVERIFY(phone.canUse("code button"));

    // A success without words still counts: the button is blocked again by a new countdown.
    phone.answerNext("code-for-binding", R"({"IsSuccess":true,"Message":null})");
    QVERIFY(phone.enter("phone", "13812345678") && phone->tap("code button"));
    QTRY_COMPARE(phone.count("code-for-binding"), 2);
    QVERIFY(!phone.canUse("code button"));

    phone.answerNext("bind-phone", R"({"IsSuccess":true,"Message":"可以领奖了"})");
    QVERIFY(phone.enter("phone", "13812345678") && phone.enter("message code", "123456") &&
            phone->tap("bind button"));
    // When the answer brings its own words, those are shown in place of the usual ones.
    QVERIFY(phone.showsFor("可以领奖了", 1'000));
    QCOMPARE(phone.witness.events, {"BindPhoneSuccess"});
    QVERIFY(phone.over->childControllers().isEmpty() && Hud::texts().isEmpty() && !Alert::current());
}

void TestMyAccount::passwordIsChanged()
{
    AccountPhone phone;
    const QString current = "请输入当前登录密码", chosen = "请输入新密码", repeated = "请再次输入新密码";
    // Each step fills one field and leaves the others, so the complaints come in the order of the
    // checks: no current password, a wrong one, an empty new one, an empty repetition. The fifth
    // step passes them all, and the platform refuses with its own words.
    const QString steps[][3] = {{chosen, "", "请先输入当前密码"},
                                {current, "lanwan", "当前密码不正确，请重新输入"},
                                {current, "lanwan3", "新密码必须为6-16位数字或字母，并区分大小写"},
                                {chosen, "new123", "两次输入的新密码不一致，请重新输入"},
                                {repeated, "new123", "太频繁"}};
    QVERIFY(phone.openMyAccount() && phone->tap("修改登录密码"));
    phone.platform.fail("change-password", {Failure::RefusalWithMessage, 200, "太频繁"}, 1);
    for (const auto &[field, text, words] : steps) {
        QVERIFY(phone.enter(field, text));
        QCOMPARE(phone.answerTo("confirm button"), words);
    }
    // A refusal by the platform closes the form too, but the stored password stays as it was.
    QVERIFY(phone->losesSight("confirm button"));
    QCOMPARE(phone.stored("PASSWORD"), "lanwan3");

    QVERIFY(phone->tap("修改登录密码"));
    phone->press(Qt::Key_Tab);
    // Return moves from field to field, and in the last one it sends the form.
    for (const char *text : {"lanwan3", "new123", "new123"}) {
        phone.keyIn(text);
        phone->press(Qt::Key_Return);
    }
    QCOMPARE(phone.told(), "密码修改成功");
    // Compared as text, so the order of the names and the blanks after the commas count as well.
    QCOMPARE(phone.lastBody("change-password"),
             R"({"account":"ashu", "newPwd":"new123", "oldPwd":"lanwan3", "userId":")" +
                 session()->getUserID() + R"("})");
    // After a success the record follows, so that it holds the password now valid.
    QCOMPARE(phone.stored("PASSWORD"), "new123");
}

// An unbinding can end the login under a waiting sign, and a push can bring the next one.
void TestMyAccount::lateAnswersDoNotReachTheNextUser()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount());
    const QVariantMap first = FileUtil::getUserInfoDic();
    // To be called while a request is under way. It puts another user into the record, waits until
    // the sign is gone, and checks that no alert came, no event was noted and the other password
    // is untouched.
    const auto nextUserIsLeftAlone = [&] {
        FileUtil::changeUserInfo({{"LOGINUSERID", "7"}, {"USERNAME", "next"}, {"PASSWORD", "own123"}});
        const bool isQuiet = Phone::waitFor([] { return Hud::texts().isEmpty(); }) && !Alert::current();
        const bool isUntouched = phone.stored("PASSWORD") == "own123" && phone.witness.events.isEmpty();
        // The first user is put back before the results are looked at, so the next step starts
        // from him in any case.
        return FileUtil::changeUserInfo(first) && isQuiet && isUntouched;
    };
    QVERIFY(phone->tap("修改登录密码") && phone.enter("请输入当前登录密码", "lanwan3") &&
            phone.enter("请输入新密码", "new123") && phone.enter("请再次输入新密码", "new123"));
    // The answer would have stored "new123" over the password of the next user. The form itself
    // stays open and is left by hand.
    QVERIFY(phone->tap("confirm button") && nextUserIsLeftAlone() && phone.leave("confirm button"));

    QVERIFY(phone->tap("修改交易密码") && nextUserIsLeftAlone());

    // A binding that succeeds would normally be announced, so the empty list of events shows that
    // the late answer was dropped.
    phone.answerNext("bind-phone", R"({"IsSuccess":true})");
    QVERIFY(phone->tap("手机帐号") && phone.enter("phone", "13812345678") &&
            phone.enter("message code", "123456"));
    QVERIFY(phone->tap("bind button") && nextUserIsLeftAlone());
}

void TestMyAccount::certificationAddressKeepsItsSigns()
{
    Endpoints::replaceList(ServiceLibraries::coins.list,
                           {{"PersonalCertificationURL", "people.example/start?userId=%@"}});
    QCOMPARE(ZVRealNameAuthViewController::addressFor("a>>>>>???"),
             "http://people.example/start?userId=YT4+Pj4+Pz8/");
}

void TestMyAccount::logoutReturnsToTheAnonymousSession()
{
    AccountPhone phone;
    // Id and credential of the anonymous session, taken before the login; the logout has to bring
    // both back.
    const QString anonymous = session()->getUserID();
    const QString credential = session()->getBase64CodedHttpAuthenticationHeader();
    QVERIFY(phone.openMyAccount());
    const QString user = session()->getUserID();
    QVERIFY(phone.refusesOffline("logout button", 2'000) && session()->isUserOfficialLogin());

    QVERIFY(phone->holds("logout button"));
    // The place is worked out beforehand, so that both clicks hit the same point even if the first
    // one changes the screen.
    const QPoint button = phone->item("logout button")->mapToScene({5, 5}).toPoint();
    QTest::mouseClick(phone->view(), Qt::LeftButton, {}, button);
    QTest::mouseClick(phone->view(), Qt::LeftButton, {}, button); // before the login form covers it
    // Two clicks, one logout. The token goes first, then the notification, and then the push
    // channel changes from the user to the anonymous account.
    QCOMPARE(phone.witness.events,
             QStringList({"no token " + user, "ZVLoginOut", "remove " + user, "add " + anonymous}));
    QCOMPARE(session()->getBase64CodedHttpAuthenticationHeader(), credential);
    // The record still names the last user, although the session is anonymous again.
    QCOMPARE(phone.stored("LOGINUSERID"), user);
    QVERIFY(phone.showsFor("注销成功！", 1'000));
    QCOMPARE(phone.textOf("password"), "lanwan3");
    QVERIFY(phone->holds("login button") && phone->tap("back") && phone->sees("首页"));
    // Counted since the account screen was opened: the anonymous session came back without a new
    // login at the platform.
    QCOMPARE(phone.count("login"), 0);
}

void TestMyAccount::firstLogoutKnowsThatThePlatformIsGone()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount());
    Reachability &network = Reachability::instance();
    phone.platform.close();
    // Looks at the network every 10 milliseconds, so the loss is noticed soon. The guard sets the
    // interval back, since the object is shared with later tests.
    network.setInterval(10);
    const auto asBefore = qScopeGuard([&] { network.setInterval(5'000); });
    // Asking for the screen's own host would begin to watch it.
    QTRY_VERIFY(!network.isReachable(Endpoints::host("login")));

    // The very first logout must be refused from what is already known, without waiting for a
    // request to fail.
    QVERIFY(phone->tap("logout button"));
    QCOMPARE(Hud::texts(), {"网络连接异常，请检查网络"});
    QVERIFY(session()->isUserOfficialLogin());
    // Asked last, because the question itself would start the watching that the logout should not
    // depend on.
    QVERIFY(!network.isReachable(Endpoints::host("net")));
}

void TestMyAccount::logoutThatCannotBeStoredIsNone()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount());
    // The screen has to be in place before the disk is full, so that the logout alone meets the
    // failure.
    QVERIFY(phone->holds("logout button"));
    {
        // The disk is full for the length of this block, which covers the tap.
        const FullDisk disk;
        phone->tap("logout button");
    }
    QCOMPARE(phone.told(), "注销失败，请稍后再试");
    // The logout could not be stored, so the user stays logged in, and neither the push channel
    // nor anyone else heard of it.
    QVERIFY(session()->isUserOfficialLogin() && phone.witness.events.isEmpty() && Hud::texts().isEmpty());
}

NEWS_TEST(TestMyAccount)
#include "tst_myaccount.moc"
