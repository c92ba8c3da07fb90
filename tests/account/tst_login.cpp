#include "AccountPhone.h"
#include "TestMain.h"

#include <account/LoginViewController.h>
#include <kit/Alert.h>
#include <kit/NotificationCenter.h>
#include <session/LARDelegate.h>

// Somebody logs in with the form, and everything that the form remembers and says.
class TestLogin : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression(QStringLiteral("qrc:/"))); }
    void looks();
};

void TestLogin::looks()
{
    AccountPhone phone;
    AccountScreens::instance().showAccountManageView(phone.over);
    QVERIFY(phone->holds("login button"));
    phone->picture("login");
    QVERIFY(phone->tap("注册"));
    QVERIFY(phone->holds("register button"));
    QVERIFY(phone->sees("picture"));
    phone->picture("register");
    QVERIFY(phone->tap("使用邮箱注册"));
    QTest::qWait(700);
    phone->picture("register-email");
    QVERIFY(phone->tap("《使用协议》"));
    QTest::qWait(700);
    phone->picture("agreement");
}

NEWS_TEST(TestLogin)
#include "tst_login.moc"
