/*
 * Takes people through registering, logging out and setting a forgotten password anew, each by
 * phone and by mail where both exist. Codes and links are read from what the platform sent last,
 * so the step that sends one has to come before the step that reads it. proveNumber() serves both
 * registering and resetting by phone. The first test also searches what the app has written for
 * things that must not be there.
 */
#include "AccountStory.h"
#include "TestMain.h"

#include <core/service/NetEngine.h>

using namespace AccountStory;

namespace {

// The order matters: the picture code has to be in place before the code button is tapped, and the
// message code can be read only after that tap has sent it. The && chain evaluates the steps from
// left to right and so keeps this order.
bool proveNumber(Reader &phone, const QString &number)
{
    return phone->holds("picture") && phone.enter("phone", number) &&
           phone.enter("picture code", phone.lastSent("picture")) &&
           phone.answerTo("code button") == "验证码已发送，请注意查收" &&
           phone.enter("message code", phone.lastSent("sms"));
}

} // namespace

// People get an account, and lose its password.
class TestRegistration : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Runs once before the first test. The log it keeps is searched at the end of the phone
    // registration.
    void initTestCase() { keepTheLog(); }
    void newcomerRegistersByPhoneAndLogsOut();
    void newcomerRegistersByMail();
    void forgottenPasswordIsSetAnewByPhone();
    void forgottenPasswordIsSetAnewByMail();
};

void TestRegistration::newcomerRegistersByPhoneAndLogsOut()
{
    Reader phone;
    QVERIFY(start(phone) && phone->holds("login button"));
    // Taken before anyone has registered, to compare with the header of a request sent after the
    // logout.
    const QString anonymous = session()->getBase64CodedHttpAuthenticationHeader();
    phone->picture("account-login");
    QVERIFY(phone->tap("注册") && phone->holds("picture"));
    phone->picture("account-register");
    QVERIFY(phone->tap("《使用协议》") && phone->losesSight("register button"));
    phone->picture("account-agreement");
    QVERIFY(phone->tap("back") && phone->losesSight("agreement text"));
    // The number is typed with spaces and appears without them on the account page below.
    QVERIFY(proveNumber(phone, "138 1234 5678") && phone.enter("password", "zhulin88") &&
            phone->tap("agreement tick"));
    phone->picture("account-register-filled");
    QVERIFY(phone->tap("register button") && showsBriefly("注册成功"));
    QVERIFY(openMyAccount(phone) && phone->sees("13812345678"));
    phone->picture("account-mine");
    QTRY_VERIFY(phone.platform.push().users().join(' ').contains(session()->getUserID().toUtf8()));

    QVERIFY(start(phone) && phone->holds("logout button") && isQuiet()); // the next day
    QVERIFY(phone->tap("logout button") && showsBriefly("注销成功！") && phone->holds("login button"));
    phone.platform.forgetRequests();
    // The answer does not matter; the request is sent only to read its header. It must carry the
    // anonymous identity again, not that of the reader who has just logged out.
    NetEngine::sharedInstance()->gameGetNoPlayed(this, [](const BSAPIResponse &) {});
    QTRY_VERIFY(!phone.platform.requests("GetNoPlayedGames").isEmpty());
    QCOMPARE(phone.platform.requests("GetNoPlayedGames").last().header("ApplicationContext"), anonymous);
    // The user ID is asked for anew on each try, so this waits until push is registered for
    // whoever the session stands for after the logout.
    QTRY_VERIFY(phone.platform.push().users().join(' ').contains(session()->getUserID().toUtf8()));

    phone.stop();
    // Finding the phone number first shows that the search reaches what the app has stored. Only
    // then does it mean something that the password is not found.
    QVERIFY(everythingWritten().contains("13812345678"));
    QVERIFY(!everythingWritten().contains("zhulin88") && !logged.contains(phone.lastSent("sms")));
}

void TestRegistration::newcomerRegistersByMail()
{
    Reader phone;
    QVERIFY(start(phone) && phone->tap("注册") && phone->tap("使用邮箱注册") && phone->holds("email"));
    phone->picture("account-register-mail");
    QVERIFY(phone.enter("email", "lin@example.com") && phone.enter("password", "zhulin88"));
    QCOMPARE(phone.answerTo("register button"), "请到您的邮箱进行注册验证");
    // The account exists but its mail is not confirmed, so the login is refused with a hint. After
    // the link is visited, the form is still filled in and one more tap is enough.
    QVERIFY(logIn(phone, "lin@example.com", "zhulin88"));
    QCOMPARE(phone.told(), "请先到您的邮箱完成注册验证");
    QVERIFY(visit(phone.lastSent("mail")).contains("注册成功"));
    QVERIFY(phone->tap("login button") && openMyAccount(phone) && phone->sees("lin@example.com"));
}

void TestRegistration::forgottenPasswordIsSetAnewByPhone()
{
    Reader phone;
    QVERIFY(start(phone) && logIn(phone, "13800000001", "wangle") && phone->sees("账号或密码错误"));
    phone->picture("account-wrong-password");
    QVERIFY(phone->tap("知道了"));
    QVERIFY(phone->tap("忘记密码？") && phone->holds("通过手机找回"));
    phone->picture("account-recovery");
    QVERIFY(phone->tap("通过手机找回") && phone->holds("picture"));
    phone->picture("account-reset");
    QVERIFY(proveNumber(phone, "13800000001") && phone.enter("password", "zhulin88"));
    // The Return key sends the form here in place of a button.
    phone->press(Qt::Key_Return);
    QVERIFY(showsBriefly("密码重置成功") && openMyAccount(phone) && phone->sees("13800000001"));
}

void TestRegistration::forgottenPasswordIsSetAnewByMail()
{
    Reader phone;
    QVERIFY(start(phone) && phone->tap("忘记密码？") && phone->tap("通过邮箱找回") && phone->holds("email"));
    phone->picture("account-reset-mail");
    QVERIFY(phone.enter("email", "ye@example.com"));
    QCOMPARE(phone.answerTo("send button"), "请到您的邮箱进行密码重设");
    const QUrl link(phone.lastSent("mail"));
    QVERIFY(visit(link.toString()).contains("/new-password"));
    // resolved() keeps the host of the link and replaces its path and query. The old query goes
    // along as the data, so "a=b" would become "a=b&password=..." and still tell the platform
    // which request is meant.
    QVERIFY(
        visit(link.resolved(QUrl("/new-password")).toString(), link.query().toUtf8() + "&password=zhulin88")
            .contains("密码重设成功"));
    // The link works once; after the password is set it counts as expired.
    QVERIFY(visit(link.toString()).contains("链接已失效"));
    QVERIFY(phone.leave("email") && phone.leave("通过邮箱找回"));
    QVERIFY(logIn(phone, "ye@example.com", "zhulin88") && openMyAccount(phone));
}

NEWS_TEST(TestRegistration)
#include "tst_registration.moc"
