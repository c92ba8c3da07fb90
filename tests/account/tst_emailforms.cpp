/*
 * Drives the three forms that take an e-mail address: registration, password recovery and binding
 * to an account. Each test presses the button with one more field put right, so the checks of the
 * form answer in their order before a request goes out. Then it makes the platform fail or accept,
 * and compares the words shown, the exact body sent and the state in which the form is left.
 */
#include "AccountPhone.h"
#include "TestMain.h"

// Registration, password recovery and binding by e-mail.
class TestEmailForms : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void registrationEndsAtTheLoginForm();
    void registrationNeedsTheDevicesAccount();
    void recoveryIsSentOnceAVisit();
    void bindingLeavesTheScreenOpen();

private:
    // Expects the login form in front. The chain stops at the first step that fails.
    static bool openRegistration(AccountPhone &phone)
    {
        return phone->tap("注册") && phone->tap("使用邮箱注册") && phone->holds("email");
    }
};

void TestEmailForms::registrationEndsAtTheLoginForm()
{
    AccountPhone phone;
    phone.openAccount();
    QVERIFY(openRegistration(phone));
    QCOMPARE(phone.answerTo("register button"), "请输入邮箱帐号");
    QVERIFY(phone.enter("email", "ye@example"));
    QCOMPARE(phone.answerTo("register button"), "您输入的邮箱格式有误");
    QVERIFY(phone.enter("email", "ye@example.com"));
    QCOMPARE(phone.answerTo("register button"), "请输入密码");
    // Seventeen characters, one more than the 16 allowed.
    QVERIFY(phone.enter("password", "0123456789abcdefg"));
    QCOMPARE(phone.answerTo("register button"), "密码请输入6-16位英文字母或数字，区分大小写");
    QVERIFY(phone.enter("password", "abc123"));
    QVERIFY(phone.refusesOffline("register button", 3'000));
    // The form is valid now, so this answer comes from the platform, where the address already has
    // an account.
    QCOMPARE(phone.answerTo("register button"), "该邮箱已被注册");
    // The failure holds for one request; the next press reaches the platform as usual.
    phone.platform.fail("register-email", {Failure::NoAnswer}, 1);
    QCOMPARE(phone.answerTo("register button"), "注册失败");

    QVERIFY(phone.enter("email", "new@example.com"));
    QCOMPARE(phone.answerTo("register button"), "请到您的邮箱进行注册验证");
    // The user id sent along is that of the anonymous session, which is still the current one.
    QCOMPARE(phone.lastBody("register-email"),
             R"({"emailRegDTO":{"Account":"new@example.com","AnonyUserId":")" + session()->getUserID() +
                 R"(","Password":"abc123"}})");
    QVERIFY(phone->item("login button"));
    // Registering logs nobody in: no notification, no push call.
    QVERIFY(phone.witness.events.isEmpty());

    QVERIFY(openRegistration(phone) && phone.canUse("register button"));
    // A field that is not seen would read "(not seen)", so the empty sum proves that both are
    // there and blank.
    QCOMPARE(phone.textOf("email") + phone.textOf("password"), "");
}

void TestEmailForms::registrationNeedsTheDevicesAccount()
{
    AccountPhone phone;
    const QString devicePassword = phone.stored("ANONYMOUSPASSWORD");
    // With the password of the anonymous account emptied, the form gives the words of a failed
    // registration without sending anything.
    FileUtil::changeUserInfo({{"ANONYMOUSPASSWORD", {}}});
    phone.openAccount();
    QVERIFY(openRegistration(phone) && phone.enter("email", "new@example.com") &&
            phone.enter("password", "abc123"));
    QCOMPARE(phone.answerTo("register button"), "注册失败");
    QCOMPARE(phone.count("register-email"), 0);

    FileUtil::changeUserInfo({{"ANONYMOUSPASSWORD", devicePassword}}); // the launch login was late
    // The same open form succeeds now, so the password is looked up at the press and not when the
    // form opens.
    QCOMPARE(phone.answerTo("register button"), "请到您的邮箱进行注册验证");
}

void TestEmailForms::recoveryIsSentOnceAVisit()
{
    AccountPhone phone;
    phone.openAccount();
    QVERIFY(phone->tap("忘记密码？") && phone->tap("通过邮箱找回"));
    QCOMPARE(phone.answerTo("send button"), "请输入邮箱帐号");
    QVERIFY(phone.enter("email", "nobody@example.com") && phone.refusesOffline("send button", 3'000));
    QCOMPARE(phone.answerTo("send button"), "该邮箱尚未注册");

    QVERIFY(phone.enter("email", "ye@example.com"));
    phone.answerNext("find-password-email", R"({"IsSuccess":true,"Message":"OK"})");
    // Return in the field does the work of the button.
    phone->press(Qt::Key_Return);
    QCOMPARE(phone.told(), "请到您的邮箱进行密码重设");
    QCOMPARE(phone.lastBody("find-password-email"), R"({"Account":"ye@example.com"})");
    // After a success the button is disabled, and the request went out without the credential of
    // the session.
    QVERIFY(!phone.canUse("send button") && !phone.lastCarriedCredential("find-password-email"));
    // With the button disabled, Return must not send either; a second request would bring up the
    // waiting sign.
    phone->press(Qt::Key_Return);
    QVERIFY(Hud::texts().isEmpty());

    // Leaving ends the visit: the next one starts with an empty field and a button that works.
    QVERIFY(phone.leave("email") && phone->tap("通过邮箱找回"));
    QCOMPARE(phone.textOf("email"), "");
    QVERIFY(phone.enter("email", "ye@example.com"));
    // Without a count the failure stays in force. A failed attempt does not use up the visit, so
    // the button can be pressed again.
    phone.platform.fail("find-password-email", {Failure::NoAnswer});
    QCOMPARE(phone.answerTo("send button"), "密码重设失败");
    QVERIFY(phone.canUse("send button"));
}

void TestEmailForms::bindingLeavesTheScreenOpen()
{
    AccountPhone phone;
    QVERIFY(phone.openMyAccount() && phone->tap("邮箱帐号"));
    QVERIFY(phone.enter("email", "ye@example.com") && phone.refusesOffline("send button", 2'500));
    // This address belongs to another account, so the platform turns it down.
    QCOMPARE(phone.answerTo("send button"), "该邮箱已被绑定");
    QVERIFY(phone.enter("email", "ashu@example.com"));
    // Refused once; the same press with the same address then goes through.
    phone.platform.fail("bind-email", {Failure::Refusal}, 1);
    QCOMPARE(phone.answerTo("send button"), "绑定失败");
    QCOMPARE(phone.answerTo("send button"), "请到您的邮箱完成绑定");
    QCOMPARE(phone.lastBody("bind-email"), R"({"Account":"ashu@example.com","OldAccount":"ashu","UserId":")" +
                                               session()->getUserID() + R"("})");
    // Unlike recovery, binding acts for a logged-in user and carries the credential.
    QVERIFY(phone.lastCarriedCredential("bind-email"));
    QVERIFY(phone->holds("send button") && !phone.canUse("send button"));
}

NEWS_TEST(TestEmailForms)
#include "tst_emailforms.moc"
