#include "HomeStory.h"
#include "TestMain.h"

#include <platform/accounts/Accounts.h>
#include <platform/server/World.h>
#include <session/LoginAndRegister.h>

using namespace HomeStory;

// What the ticker promises to a guest.
class TestGuestCoins : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void comeAlongAtTheLogin();
};

void TestGuestCoins::comeAlongAtTheLogin()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    const QString guest = phone.platform.world().the<platform::Accounts>().nameOf(session()->getUserID());
    QVERIFY(phone.platform.console("gold " + guest + " 73").startsWith("guest-"));
    phone.start(); // from now on its login is known from the start before
    QVERIFY(phone->tap("menu:更多") && phone->tap("menu:我的金币") && phone->sees("73"));
    QVERIFY(phone->tap("点击登录") && logsIn(phone) && phone->sees("阿树") && phone->sees("73"));
}

NEWS_TEST(TestGuestCoins)
#include "tst_guestcoins.moc"
