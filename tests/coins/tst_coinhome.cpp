#include "CoinStand.h"
#include "TestMain.h"

#include <coins/home/CoinFigures.h>
#include <coins/home/MainCoinController.h>
#include <core/doors/AccountDoors.h>

class TestCoinHome : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression("qrc:/")); }
    void guestSeesTheInvitation();
    void userSeesTheFigures();
};

namespace {

struct HomeStand : CoinStand
{
    MainCoinController *openHome(const QVariantMap &parameters = {{"UserName", "叶清欢"}})
    {
        GoldModule module;
        module.customReturnBtn([this] { navigation->pop(); });
        module.showGoldMouleWithNavigationController(navigation, GMInitParameters(parameters),
                                                     UserControl::themeColor());
        return qobject_cast<MainCoinController *>(navigation->top());
    }
};

} // namespace

void TestCoinHome::guestSeesTheInvitation()
{
    HomeStand phone;
    phone.setBalance(37);
    phone.openHome();
    QVERIFY(phone->sees("37"));
    phone->picture("coins guest");
    QVERIFY(phone->tap("赚金币"));
    phone->picture("coins guest earning");
}

void TestCoinHome::userSeesTheFigures()
{
    HomeStand phone;
    QVERIFY(phone.logIn());
    phone.setBalance(123'456);
    phone.ledger().transfer({"out", phone.user(), platform::Ledger::waiting(phone.user()), 3'456, "提现"});
    phone.openHome();
    QVERIFY(phone->sees("12万+"));
    phone->picture("coins home");
    QVERIFY(phone->tap("title"));
    phone->picture("coins menu");
}

NEWS_TEST(TestCoinHome)
#include "tst_coinhome.moc"
