/*
 * Fills in the registration and password reset forms on a test phone and checks what the reader is
 * told, what is sent and which screens close. Both forms take the same path: a picture code earns
 * a message code, and that code with a password is submitted, after which the reader is logged in.
 * Codes are read back from what the test platform last sent, so a form has to have loaded its
 * picture before it can be filled in. The countdown for another message code is moved with Clock.
 */
#include "AccountPhone.h"
#include "TestMain.h"

#include <account/login/LoginViewController.h>

namespace {

const QString passwordRule = "密码请输入6-16位英文字母或数字，区分大小写";

// Waits for the picture, since lastSent has no code to give until the platform has sent one.
bool openRegistration(AccountPhone &phone)
{
    phone.openAccount();
    return phone->tap("注册") && phone->holds("picture");
}

bool openReset(AccountPhone &phone)
{
    phone.openAccount();
    return phone->tap("忘记密码？") && phone->tap("通过手机找回") && phone->holds("picture");
}

// Proves the number with both codes and chooses a password.
bool fillIn(AccountPhone &phone, const QString &number, const QString &password)
{
    // The order matters, and && keeps it: the message code is read only after the code button has
    // reported success, so it is the one just sent. Any step that fails ends the chain with false.
    return phone.enter("phone", number) && phone.enter("picture code", phone.lastSent("picture")) &&
           phone.answerTo("code button") == "验证码已发送，请注意查收" &&
           phone.enter("message code", phone.lastSent("sms")) && phone.enter("password", password);
}

} // namespace

// Registration and password reset by phone, with their picture and message codes.
class TestPhoneForms : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void faultyEntriesAreToldInOrder();
    void fieldsTakeNoMoreThanFits();
    void missingPictureIsToldOnlyWhenItWasAskedFor();
    void countdownOutlastsTheScreen();
    void failedCodeRequestCanBeRepeated();
    void lateCodeFollowsNobodyOut();
    void agreementGuardsTheRegisterButton();
    void registrationLogsInAndClosesBothScreens();
    void failedRegistrationKeepsTheForm();
    void resetLogsInAndClosesAllThreeScreens();
};

void TestPhoneForms::faultyEntriesAreToldInOrder()
{
    AccountPhone phone;
    QVERIFY(openRegistration(phone) && phone->tap("agreement tick"));
    // Each entry stays in place, so every step mends one fault and uncovers the next. Blanks count
    // as empty; 17012345678 has eleven digits but the wrong beginning; 12345a has the right length
    // but a letter; abc12 is one character short, and abc_123 fails for its underscore.
    const struct
    {
        QString field, text, fault;
    } steps[] = {{"phone", "  ", "请输入手机号"},
                 {"phone", "17012345678", "您输入的手机号有误"},
                 {"phone", "13812345678", "请输入图形验证码"},
                 {"picture code", "  ", "请输入图形验证码"},
                 {"picture code", "1", "请输入短信验证码"},
                 {"message code", "12345a", "用户验证码不正确"},
                 {"message code", "123456", "请输入密码"},
                 {"password", "abc12", passwordRule},
                 {"password", "abc_123", passwordRule}};
    for (const auto &[field, text, fault] : steps) {
        QVERIFY(phone.enter(field, text));
        QCOMPARE(phone.answerTo("register button"), fault);
        // The code button depends on the number and the picture code alone, so the two buttons
        // agree just for the phone steps.
        if (field == "phone") QCOMPARE(phone.answerTo("code button"), fault);
    }
    // With the last fault mended, only the missing network can stop the buttons.
    QVERIFY(phone.enter("password", "abc123"));
    for (const char *button : {"register button", "code button", "换一张"})
        QVERIFY2(phone.refusesOffline(button, 3'000), button);
    // Faults found on the phone, and taps while offline, must not reach the platform.
    QCOMPARE(phone.count("register-phone") + phone.count("code-with-picture"), 0);
}

void TestPhoneForms::fieldsTakeNoMoreThanFits()
{
    AccountPhone phone;
    QVERIFY(openRegistration(phone));
    // The phone field takes 13 characters, eleven digits and two spaces, so a number typed in
    // groups still fits.
    for (const auto &[field, fits] : {std::pair{"phone", "138 1234 5678"},
                                      {"message code", "123456"},
                                      {"password", "0123456789abcdef"}}) {
        QVERIFY(phone.enter(field, fits + QString("99")));
        QCOMPARE(phone.textOf(field), fits);
    }
}

void TestPhoneForms::missingPictureIsToldOnlyWhenItWasAskedFor()
{
    AccountPhone phone;
    QVERIFY(openReset(phone));
    QCOMPARE(phone.platform.requests("picture-code-reset").first().method, "GET");
    QVERIFY(phone.enter("picture code", "1234"));
    // The reader asks for this picture, so its failure is told. The old picture goes, but the code
    // already typed stays.
    phone.platform.fail("picture-code-reset", {Failure::Html}, 1);
    QCOMPARE(phone.answerTo("picture"), "获取图形验证码失败");
    QVERIFY(!phone->item("picture"));
    QCOMPARE(phone.textOf("picture code"), "1234");

    QVERIFY(phone->tap("换一张") && phone->sees("picture"));
    // Sending the message code also fetches a new picture. Nobody tapped for that one, so when it
    // fails the picture just disappears, without an alert.
    phone.platform.fail("picture-code", {Failure::Status});
    QVERIFY(fillIn(phone, "13800000001", "new123"));
    QVERIFY(phone->losesSight("picture") && !Alert::current());
}

void TestPhoneForms::countdownOutlastsTheScreen()
{
    AccountPhone phone;
    QVERIFY(openRegistration(phone));
    // Kept now, because lastSent changes as soon as the next picture is fetched.
    const QString picture = phone.lastSent("picture");
    QVERIFY(phone.enter("phone", "138 1234 5678"));
    // Return moves from the number to the picture code, and there it sends the request. The blank
    // typed before the code and the spaces in the number are gone from the body checked below.
    phone->press(Qt::Key_Return);
    phone.keyIn(' ' + picture);
    phone->press(Qt::Key_Return);
    // The button locks while the request is under way, before any answer is told.
    QVERIFY(!phone.canUse("code button"));
    QCOMPARE(phone.told(), "验证码已发送，请注意查收");
    QCOMPARE(phone.lastBody("code-with-picture"),
             R"({"changeAccountDTO":{"PicAuthCode":")" + picture +
                 R"(","AuthCode":"","NewAccount":"13812345678","GenAuthCodeType":"0"}})");
    QCOMPARE(phone.textOf("phone"), "13812345678");
    QVERIFY(phone->item("message code")->hasActiveFocus());
    QCOMPARE(phone.textOf("code button"), "120");
    QTRY_COMPARE(phone.count("picture-code"), 2);

    QVERIFY(phone->tap("back"));
    // The countdown belongs to no single form: after 119 of its 120 seconds a newly opened one,
    // with its number empty, shows 1 and is still locked.
    Clock::advance(119'000);
    QVERIFY(phone->tap("注册"));
    QCOMPARE(phone.textOf("phone"), "");
    QCOMPARE(phone.textOf("code button"), "1");
    QVERIFY(!phone.canUse("code button"));
    Clock::advance(1'000);
    QCOMPARE(phone.textOf("code button"), "获取验证码");
    QVERIFY(phone.canUse("code button"));
}

void TestPhoneForms::failedCodeRequestCanBeRepeated()
{
    AccountPhone phone;
    QVERIFY(openRegistration(phone) && phone.enter("phone", "13800000001"));
    const QString picture = phone.lastSent("picture");
    // Without a failure the platform answers for itself that the number is taken. A refusal with
    // no message gets general words, and a StatusCode of 400 counts as a failure despite
    // IsSuccess, with its Message told.
    const std::pair<std::optional<Failure>, QString> outcomes[] = {
        {std::nullopt, "该手机号已被注册"},
        {Failure{Failure::Refusal}, "短信验证码获取失败，请重新获取"},
        {Failure{Failure::Body, 200, R"({"IsSuccess":true,"StatusCode":"400","Message":"发送太频繁"})"},
         "发送太频繁"},
        {Failure{Failure::Status}, "短信验证码获取失败，请重新获取"}};
    for (const auto &[failure, words] : outcomes) {
        if (failure) phone.platform.fail("code-with-picture", *failure, 1);
        // The same code is typed each time: a failed request empties the field but leaves the
        // picture valid, and starts no countdown.
        QVERIFY(phone.enter("picture code", picture));
        QCOMPARE(phone.answerTo("code button"), words);
        QCOMPARE(phone.textOf("picture code"), "");
        QVERIFY(phone.canUse("code button"));
    }
    QVERIFY(fillIn(phone, "13812345678", "abc123")); // with the picture that is still shown

    // The message just sent has locked the button for 120 seconds.
    Clock::advance(120'000);
    phone.answerNext("code-with-picture", R"({"IsSuccess":true,"Message":null})");
    QCOMPARE(phone.answerTo("code button"), "获取验证码失败");
    QCOMPARE(phone.textOf("code button"), "120");
}

void TestPhoneForms::lateCodeFollowsNobodyOut()
{
    AccountPhone phone;
    QVERIFY(openRegistration(phone) && phone.enter("phone", "13812345678") &&
            phone.enter("picture code", phone.lastSent("picture")));
    phone.platform.fail("code-with-picture", {Failure::Late}, 1);
    QVERIFY(phone->tap("code button"));
    // The request must be out before the form is left, or there would be no late answer to hold
    // back.
    QTRY_COMPARE(phone.count("code-with-picture"), 1);
    QVERIFY(phone.leave("register button"));
    // The second picture is fetched once the answer has been handled. Waiting for it keeps the
    // alert check from passing merely because nothing had arrived yet.
    phone.platform.sendLateAnswers();
    QTRY_COMPARE(phone.count("picture-code"), 2); // the answer has come
    QVERIFY(!Alert::current());
}

void TestPhoneForms::agreementGuardsTheRegisterButton()
{
    AccountPhone phone;
    QVERIFY(openRegistration(phone));
    QVERIFY(!phone.canUse("register button"));
    // Return must not get round the tick: submitting the empty form would raise the alert about
    // the phone number.
    phone->press(Qt::Key_Return);
    QVERIFY(!Alert::current());
    QVERIFY(phone->tap("《使用协议》"));
    QVERIFY(phone.textOf("agreement text").startsWith("欢迎使用"));
    QVERIFY(phone->losesSight("register button") && phone->tap("back") &&
            phone->losesSight("agreement text"));

    QVERIFY(phone->tap("agreement tick") && phone.canUse("register button"));
    QVERIFY(phone->tap("agreement tick") && !phone.canUse("register button"));
    QVERIFY(phone.leave("register button") && phone->tap("注册"));
    QVERIFY(phone.canUse("register button"));
}

void TestPhoneForms::registrationLogsInAndClosesBothScreens()
{
    AccountPhone phone;
    // Read before the login replaces it; the registration sends this ID along with the new
    // account.
    const QString anonymous = session()->getUserID();
    QVERIFY(openRegistration(phone) && fillIn(phone, "13812345678", "abc123"));
    QVERIFY(phone->tap("agreement tick") && phone->tap("register button"));
    QCOMPARE(Hud::texts(), {"请稍候....."});
    QTRY_COMPARE(session()->getUserAccount(), "13812345678");
    QCOMPARE(phone.lastBody("register-phone"),
             R"({"userInfoDTO":{"Name":"13812345678","AccountType":"0","Password":"abc123","Id":")" +
                 anonymous + R"("},"authCode":")" + phone.lastSent("sms") + R"("})");
    QVERIFY(phone.showsFor("注册成功", 1'000));
    QVERIFY(phone.over->childControllers().isEmpty());
    QVERIFY(!phone.witness.events.contains("logged in"));
    // The login screen is rid of the registration form once the slide has ended.
    Clock::advance(ScreenList::slideTime);
    QVERIFY(AccountScreens::instance().loginScreen()->childControllers().isEmpty());
}

void TestPhoneForms::failedRegistrationKeepsTheForm()
{
    AccountPhone phone;
    // With no anonymous user stored, the ID must still be sent, as an empty string.
    FileUtil::changeUserInfo({{"ANONYMOUSUSERNAME", {}}});
    QVERIFY(openRegistration(phone) && fillIn(phone, "13812345678", "abc123") &&
            phone->tap("agreement tick"));
    const std::pair<Failure, QString> outcomes[] = {{{Failure::RefusalWithMessage, 200, "太频繁"}, "太频繁"},
                                                    {{Failure::Refusal}, "注册失败"},
                                                    {{Failure::Status}, "注册失败"}};
    // The form is submitted three times without being filled in again, so a failure leaves every
    // entry in place. The platform's own message is told when there is one.
    for (const auto &[failure, words] : outcomes) {
        phone.platform.fail("register-phone", failure, 1);
        QVERIFY(phone->tap("register button") && phone.showsFor(words, 1'000));
    }
    QVERIFY(phone.lastBody("register-phone").contains(R"("Id":"")"));
    QCOMPARE(phone.textOf("password"), "abc123");
    // A failed registration must not go on to the login that follows a successful one.
    QVERIFY(!Alert::current() && phone.count("login") == 0);
}

void TestPhoneForms::resetLogsInAndClosesAllThreeScreens()
{
    AccountPhone phone;
    // The picture code has done its work once the message code is sent, so the reset has to go
    // through with that field empty.
    QVERIFY(openReset(phone) && fillIn(phone, "13800000001", "new123") && phone.enter("picture code", ""));
    // Type 1 asks for a reset code; registration sends 0.
    QVERIFY(phone.lastBody("code-with-picture").contains(R"("GenAuthCodeType":"1")"));
    QVERIFY(phone.refusesOffline("submit button", 2'000));
    phone.platform.fail("reset-password", {Failure::Status}, 1);
    QVERIFY(phone->tap("submit button") && phone.showsFor("密码重设失败", 1'000));

    QVERIFY(phone->tap("submit button"));
    // The new password is stored by the login that follows the reset, so waiting for it covers
    // both.
    QTRY_COMPARE(phone.stored("PASSWORD"), "new123");
    QCOMPARE(phone.lastBody("reset-password"),
             R"({"account":"13800000001","authCode":")" + phone.lastSent("sms") + R"(","pwd":"new123"})");
    QVERIFY(phone.showsFor("密码重置成功", 1'000));
    Clock::advance(ScreenList::slideTime);
    QVERIFY(phone->sees("首页"));

    // Opening the login again must lead to the choice of ways, not back into the finished reset
    // form.
    AccountScreens::instance().showLoginViewUPView(phone.over);
    QVERIFY(phone->tap("忘记密码？") && phone->holds("通过手机找回"));
}

NEWS_TEST(TestPhoneForms)
#include "tst_phoneforms.moc"
