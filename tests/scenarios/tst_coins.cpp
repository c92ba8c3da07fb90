#include "HomeStory.h"
#include "TestMain.h"

#include <kit/dialogs/Hud.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Bundle.h>
#include <session/Endpoints.h>

using namespace HomeStory;

// Gold coins, from the menu to the ways on.
class TestCoins : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression("qrc:/")); }
    void guestLogsInAndPlays();
    void stoppedPlatformLeavesAnotherTry();
    void tabLeadsOn();
};

namespace {

bool becomesReachable(bool reachable)
{
    const QString host = Endpoints::host("wyr");
    return Phone::waitFor([&] {
        QObject asker;
        Reachability::instance().renew(host, &asker, [](bool) {});
        QTest::qWait(50);
        return Reachability::instance().isReachable(host) == reachable;
    });
}

} // namespace

void TestCoins::guestLogsInAndPlays()
{
    Story phone;
    QVERIFY(startsAtHome(phone) && phone->tap("menu:更多") && phone->tap("menu:我的金币"));
    QVERIFY(phone->sees("点击登录") && phone->tap("赚金币") && phone->tap("invitation"));
    QVERIFY(logsIn(phone, "ye@example.com", "lanwan2"));
    QVERIFY(phone->sees("叶清欢") && phone->sees("15万+") && phone->sees("new tasks"));
    QVERIFY(phone->sees("new:刮刮乐") && phone->tap("task:刮刮乐") && phone->losesSight("coin home"));
    QVERIFY(phone->tap("back") && phone->sees("15万+") && phone->losesSight("new:刮刮乐"));
    QVERIFY(phone->tap("back") && phone->tap("menu:我的金币") && phone->sees("15万+"));
    QVERIFY(phone->sees("ticker") && phone->item("ticker")->childItems().size() > 5);
}

void TestCoins::stoppedPlatformLeavesAnotherTry()
{
    Story phone;
    QVERIFY(startsAtHome(phone) && phone->tap("menu:更多"));
    const quint16 port = phone.platform.port(), pushPort = phone.platform.push().port();
    phone.platform.close();
    QVERIFY(becomesReachable(false) && phone->tap("menu:我的金币") && phone->sees("reload"));
    QVERIFY(phone.platform.listen(port, pushPort) && becomesReachable(true));
    QVERIFY(Phone::waitFor([] { return Hud::texts().isEmpty(); }));
    QVERIFY(phone->tap("reload") && phone->losesSight("reload") && phone->sees("渡口**"));
}

void TestCoins::tabLeadsOn()
{
    Bundle::setInfo("TABBAR", QVariantList{QVariantMap{{"type", "coins"}, {"title", "金币"}}});
    const auto shippedTabs = qScopeGuard([] { Bundle::setInfo("TABBAR", {}); });
    Story phone;
    useMenu({});
    QVERIFY(startsAtHome(phone) && phone->tap("menu:金币") && phone->tap("点击登录"));
    QVERIFY(logsIn(phone, "ye@example.com", "lanwan2") && phone->sees("15万+"));
    QVERIFY(phone->tap("充值") && phone->sees("recharge page"));
    QVERIFY(phone->tap("back") && phone->sees("15万+"));
}

NEWS_TEST(TestCoins)
#include "tst_coins.moc"
