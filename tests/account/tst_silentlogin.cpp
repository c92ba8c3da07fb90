/*
 * Logs in without a form against a test phone and checks what each cause accepts and what a login
 * leaves behind. The table-driven test sends refused answers first and compares the user record
 * with a copy taken before them, then lets one login through and follows its notification and push
 * events. The other tests let a second login overtake a silent one and switch the push user
 * directly.
 */
#include "AccountPhone.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <account/login/LoginViewController.h>
#include <session/PushUserSwitch.h>

using SilentLogin::Cause;
Q_DECLARE_METATYPE(Cause)

// Logins without a form, and the push channel's registration that follows the user.
class TestSilentLogin : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void causeDecidesTheDetails_data();
    void causeDecidesTheDetails();
    void lateLoginDoesNotReplaceANewerOne();
    void pushUserFollows();
};

namespace {

QString accepted(const QString &userId)
{
    // userId is pasted in unescaped, so it must hold no quote or backslash.
    return R"({"IsSuccess":true,"ContextDTO":{"LoginUserID":")" + userId + R"("}})";
}

} // namespace

void TestSilentLogin::causeDecidesTheDetails_data()
{
    QTest::addColumn<Cause>("cause");
    QTest::addColumn<bool>("fromPush");
    QTest::addColumn<bool>("namesLoginScreen");
    QTest::newRow("registration") << Cause::Registration << false << false;
    QTest::newRow("reset") << Cause::PasswordReset << false << false;
    QTest::newRow("push") << Cause::AccountPush << true << false;
    QTest::newRow("push at the login screen") << Cause::AccountPushAtLoginScreen << true << true;
}

void TestSilentLogin::causeDecidesTheDetails()
{
    QFETCH(Cause, cause);
    QFETCH(bool, fromPush);
    QFETCH(bool, namesLoginScreen);
    AccountPhone phone;
    phone.openAccount();
    const QString anonymous = session()->getUserID();
    const QVariantMap record = FileUtil::getUserInfoDic();

    SilentLogin::autoLogin(cause, "ashu", "wrong");
    QVERIFY(logs("did not succeed"));
    // The push causes take 202 as success, while registration and reset refuse it although the
    // body says IsSuccess.
    if (!fromPush) {
        phone.answerNext("login", accepted("7"), 202);
        SilentLogin::autoLogin(cause, "ashu", "lanwan3");
        QVERIFY(logs("did not succeed"));
    }
    QCOMPARE(FileUtil::getUserInfoDic(), record);
    QVERIFY(!Alert::current() && Hud::texts().isEmpty());

    phone.answerNext("login", accepted("7"), fromPush ? 202 : 200);
    SilentLogin::autoLogin(cause, "ashu", "lanwan3");
    QTRY_COMPARE(session()->getUserID(), "7");
    QCOMPARE(phone.stored("ApplicationContext"), accepted("7"));
    // The order counts: the login is announced first, then the anonymous push user is removed
    // before the new one is added.
    QCOMPARE(phone.witness.events, QStringList({"ZVLoginIn", "remove " + anonymous, "add 7"}));
    QCOMPARE(phone.witness.posted.object.value<QObject *>(),
             namesLoginScreen ? AccountScreens::instance().loginScreen() : nullptr);
}

void TestSilentLogin::lateLoginDoesNotReplaceANewerOne()
{
    AccountPhone phone;
    SilentLogin::autoLogin(Cause::Registration, "ashu", "lanwan3");
    // The silent answer is still on its way here. When it arrives it finds another account logged
    // in and is dropped.
    FileUtil::changeUserInfo({{"LOGINSTATUS", "YES"}, {"USERNAME", "ye@example.com"}});
    QVERIFY(logs("after another login"));
    QCOMPARE(session()->getUserAccount(), "ye@example.com");
}

void TestSilentLogin::pushUserFollows()
{
    using PushUserSwitch::Caller;
    AccountPhone phone;
    session()->setSocketUID("old");
    // An empty id only removes the former push user; socketUID stays "old".
    PushUserSwitch::reSetSocketUserID("", Caller::SilentLogin);
    QCOMPARE(phone.witness.events, {"remove old"});
    QCOMPARE(session()->socketUID(), "old");

    // With a start result of -1 the typed and the anonymous caller emit messageCenterWanted, the
    // silent one does not, and no push user is removed or added.
    session()->setMessageCenterStartResult(-1);
    QSignalSpy wanted(session(), &LoginAndRegister::messageCenterWanted);
    PushUserSwitch::reSetSocketUserID("silent", Caller::SilentLogin);
    PushUserSwitch::reSetSocketUserID("typed", Caller::LoginScreen);
    PushUserSwitch::reSetSocketUserID("anonymous", Caller::AccountSecurity);
    QCOMPARE(QList<QVariantList>(wanted), QList<QVariantList>({{"typed", true}, {"anonymous", false}}));
    QCOMPARE(phone.witness.events, {"remove old"});
}

NEWS_TEST(TestSilentLogin)
#include "tst_silentlogin.moc"
