/*
 * Follows gold coins from the menu to earning, buying and withdrawing, against a platform that can
 * fail, fall silent, close or expire its sessions. The tests reach the home screen through
 * HomeStory, and those that log in use one account, whose total on the screen then proves that a
 * step has reached the platform and that the page has been refreshed. One test takes the network
 * away and needs the shared Reachability to notice before it goes on.
 */
#include "../account/FormFilling.h"
#include "HomeStory.h"
#include "TestMain.h"

#include <kit/dialogs/Hud.h>
#include <kit/network/Reachability.h>
#include <kit/storage/Bundle.h>
#include <session/Endpoints.h>

using namespace HomeStory;

// Gold coins, from the menu to the ways on.
class TestCoins : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void guestLogsInAndPlays();
    void stoppedPlatformLeavesAnotherTry();
    void tabLeadsOn();
    void coinsAreBoughtAndCashedOut();
};

namespace {

// Asks anew on each try and lets the event loop run for 50 ms, so that an answer can come in. The
// empty callback and the short-lived asker are there just to make the request; the result is read
// from the shared instance.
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
    phone.platform.fail("GetNoPlayedGames", {platform::Failure::Status, 401}, 1); // as after a long pause
    QVERIFY(logsIn(phone, "ye@example.com", "lanwan2"));
    QVERIFY(phone->sees("叶清欢") && phone->sees("15万+") && phone->sees("new tasks"));
    QVERIFY(phone->sees("new:刮刮乐") && phone->tap("task:刮刮乐") && phone->losesSight("coin home"));
    // The badge goes once the task has been opened, while the total stays.
    QVERIFY(phone->tap("back") && phone->sees("15万+") && phone->losesSight("new:刮刮乐"));
    QVERIFY(phone->tap("back") && phone->tap("menu:我的金币") && phone->sees("15万+"));
    QVERIFY(phone->sees("ticker") && phone->item("ticker")->childItems().size() > 5);
}

void TestCoins::stoppedPlatformLeavesAnotherTry()
{
    Story phone;
    QVERIFY(startsAtHome(phone) && phone->tap("menu:更多"));
    // Noted before closing, because the platform has to come back under the same two ports for the
    // app to find it.
    const quint16 port = phone.platform.port(), pushPort = phone.platform.push().port();
    phone.platform.close();
    QVERIFY(becomesReachable(false) && phone->tap("menu:我的金币") && phone->sees("reload"));
    QVERIFY(Phone::waitFor([] { return Hud::texts().isEmpty(); }));
    Reachability::instance().setInterval(60'000); // so only the tap finds that the network is back
    QVERIFY(phone.platform.listen(port, pushPort));
    QVERIFY(phone->tap("reload") && phone->losesSight("reload") && phone->sees("渡口**"));
    QTRY_VERIFY_WITH_TIMEOUT(Hud::texts().isEmpty(), 2'000); // no sign outlives its request
}

void TestCoins::tabLeadsOn()
{
    Bundle::setInfo("TABBAR", QVariantList{QVariantMap{{"type", "coins"}, {"title", "金币"}}});
    // Puts the tabs back even when a QVERIFY leaves the function early. The phone is created later
    // and so destroyed first, before the tabs change under it.
    const auto shippedTabs = qScopeGuard([] { Bundle::setInfo("TABBAR", {}); });
    Story phone;
    useMenu({});
    QVERIFY(startsAtHome(phone) && phone->tap("menu:金币") && phone->tap("点击登录"));
    QVERIFY(logsIn(phone, "ye@example.com", "lanwan2") && phone->sees("15万+"));
    QVERIFY(phone->tap("充值") && phone->sees("recharge page"));
    QVERIFY(phone->tap("back") && phone->sees("15万+"));

    // A silent service keeps nobody on the tab.
    phone.platform.fail("IsPersonalCertified", {platform::Failure::Silence}, 1);
    QVERIFY(phone->tap("提现") && phone->sees("加载中..."));
    QVERIFY(phone->tap("menu:首页") && phone->sees(homeHeadline) && phone->losesSight("加载中..."));
}

void TestCoins::coinsAreBoughtAndCashedOut()
{
    FormFilling<Story> phone;
    QVERIFY(startsAtHome(phone) && phone->tap("menu:更多") && phone->tap("menu:我的金币"));
    QVERIFY(phone->tap("点击登录") && logsIn(phone, "ye@example.com", "lanwan2") && phone->sees("15万+"));

    // The session may expire before any step; only the withdrawal itself asks for another tap.
    const auto expires = [&] {
        phone.platform.expireSessions();
        return true;
    };
    QVERIFY(expires() && phone->tap("充值") && phone.clickOnPage("recharge page", "yuan200"));
    QVERIFY(phone.clickOnPage("recharge page", "pay") && phone.clickOnPage("recharge page", "merchant"));
    QVERIFY(Phone::waitFor([&] { return phone.page("recharge page")->address().contains("Callback"); }));
    // 200 yuan buy 200,000 coins, a thousand for each yuan: 150,000 + 200,000 = 350,000, shown as
    // 35万+.
    QVERIFY(phone->tap("back") && phone->sees("35万+"));

    QVERIFY(expires() && phone->tap("提现") && phone->sees("您当前的操作需要先进行实名认证!") && expires() &&
            phone->tap("确定"));
    QVERIFY(phone.clickOnPage("certification page", "name"));
    phone.keyIn("ye");
    phone->press(Qt::Key_Tab);
    phone.keyIn("330102");
    phone->press(Qt::Key_Return);
    QVERIFY(
        Phone::waitFor([&] { return phone.page("certification page")->address().endsWith("Wap_Done.htm"); }));
    QVERIFY(phone->tap("关闭") && phone->losesSight("关闭"));

    QVERIFY(phone->tap("提现") && phone.enter("开户名称", "叶清欢") && phone.enter("开户银行", "江南银行") &&
            phone.enter("账 号", "6217880200157711") && expires() && phone->tap("next button"));
    QVERIFY(phone->sees("添加成功") && phone->tap("确定") && phone->losesSight("添加成功"));

    // The bank account is on file now, so the same button leads on to the amount; 7711 are the
    // last four digits entered above.
    QVERIFY(phone->tap("提现") && phone->sees("尾号7711") && expires() && phone->tap("next button"));
    // At a thousand coins to the yuan, 350,000 coins are 350.000 元. The field takes thousands of
    // coins, so 120 becomes 120,000, and 350,000 - 120,000 leaves the 23万+ seen at the end.
    QVERIFY(phone->sees("350.000 元") && phone.enter("提现金币数", "120") &&
            phone.enter("提款方名称", "叶清欢") && phone.enter("联系电话", "13800000"));
    QVERIFY(phone->tap("next button") && phone->sees("120000") && phone->tap("next button"));
    QVERIFY(phone.enter("请输入交易密码", "123456") && expires() && phone->tap("next button"));
    QVERIFY(phone->sees("登录已过期，请再试一次") && phone->tap("确定") && phone->tap("next button") &&
            phone->sees("提现成功"));
    QVERIFY(phone->tap("back") && phone->sees("23万+") && phone->sees("提现冻结：120,000金币"));
    phone->picture("coins-frozen");
}

NEWS_TEST(TestCoins)
#include "tst_coins.moc"
