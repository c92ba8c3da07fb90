/*
 * Plays readers who tap articles with a price in coins, and checks the exchange from the login
 * through the price question, payment password and trade to the opened page and the balance left
 * on the server. The helpers build on one another and return bool, so a test chains them with &&
 * inside one QVERIFY and the chain stops at the first step that fails. Order matters: the first
 * tap on a priced row is spent on the login, so the row has to be tapped again before its price is
 * asked.
 */
#include "../article/PageReader.h"
#include "AccountStory.h"
#include "TestMain.h"

#include <core/formats/Money.h>
#include <core/state/AppContext.h>
#include <core/state/Notifications.h>
#include <kit/Clock.h>
#include <kit/storage/UserDefaults.h>
#include <platform/server/Values.h>

using namespace AccountStory;

namespace {

// In these tests bonds costs 8 coins and payslip 5. The account ashu may not open coldChain at
// all, while the account in publisherReadsFree opens all three.
const QString bonds = u"存定期还是买国债：一位退休教师的账本"_s, coldChain = u"行业观察：冷链的最后一公里"_s,
              payslip = u"读懂你的工资条：这五行最要紧"_s;

QString price(int coins)
{
    // A coin is a thousandth of a yuan, and the three padded digits stand right after "0.": 8
    // coins read 0.008 and 12 read 0.012. That holds up to 999 coins.
    return QString::asprintf("此文章为收费内容，将扣除您%d金币,折合0.%03d元人民币", coins, coins);
}

// Turns the wheel until the thing is clear of the bars.
bool scrollTo(Reader &phone, const QString &name)
{
    // The wheel turns only after a look that failed, so an item already in place is not moved.
    // After 20 looks the search gives up.
    for (int turns = 0; turns < 20; ++turns, phone->turnWheel(2)) {
        phone->picture("priced-scrolled"); // when it has come to rest
        const QQuickItem *item = phone->item(name);
        // The middle of the item counts, not its top: at scene height 450 an item 80 high has its
        // middle at 490, and the wheel turns once more.
        if (item && item->mapToScene({0, item->height() / 2}).y() < 480) return true;
    }
    return false;
}

bool tapRow(Reader &phone, const QString &name) { return scrollTo(phone, name) && phone->tap(name); }

bool comeToEconomy(Reader &phone)
{
    phone.start();
    return phone->tap("财经") && phone->holds("news:菜篮子价格指数连续五周回落") && isQuiet();
}

// The tap on something priced brings the login.
bool logInFor(Reader &phone, const QString &row, const QString &account, const QString &password)
{
    // Success means that the login has gone again, not that the article is open. Callers tap the
    // row a second time for that.
    return tapRow(phone, row) && logIn(phone, account, password) && phone->losesSight("login button") &&
           isQuiet();
}

bool typePassword(Reader &phone, const QString &password)
{
    return phone->sees("请输入支付密码") && phone.enter("alertField0", password) && phone->tap("确定");
}

bool pay(Reader &phone, int coins, const QString &password = "123456")
{
    // Returns as soon as the password is confirmed, without waiting for the trade. Callers check
    // the outcome themselves, because it may be a success, a refusal or an answer that comes late.
    return phone->sees(price(coins)) && phone->tap("确定") && typePassword(phone, password);
}

} // namespace

// Readers meet items that cost coins.
class TestPricedReading : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Qt Test calls this after each test function, also when a QVERIFY has left it early, so a
    // stopped clock does not reach the next test.
    void cleanup() { Clock::stopAt({}); }
    void readerPaysOnce();
    void publisherReadsFree();
    void everyWayToAnItemAsks();
    void readerGoesOnFromAPushedArticle();
    void silentTradeLocksNothing();
};

void TestPricedReading::readerPaysOnce()
{
    keepTheLog();
    Reader phone;
    // 2 coins are fewer than the price of 8, so the first trade has to be refused even though the
    // password is right.
    phone.platform.console("gold ashu 2");
    QVERIFY(comeToEconomy(phone) && logInFor(phone, "news:" + bonds, "ashu", "lanwan3"));
    QVERIFY(tapRow(phone, "news:" + bonds) && phone->sees(price(8)));
    phone->picture("priced-question");
    QVERIFY(phone->tap("确定") && phone->sees("还没有支付密码，请设置支付密码") && phone->tap("确定"));
    QVERIFY(phone.enter("alertField0", "tide-88") && phone.enter("alertField1", "tide-88"));
    phone->picture("priced-new-password");
    QVERIFY(phone->tap("确定") && typePassword(phone, "tide-88"));
    QVERIFY(phone->sees("金币不足，请充值") && phone->tap("确定") && phone.leave("充值"));

    phone.platform.console("gold ashu 50");
    // A wrong password must cost nothing. If it did, the balance of 42 checked at the end would
    // not come out.
    QVERIFY(phone->tap("news:" + bonds) && pay(phone, 8, "wrong"));
    QVERIFY(phone->sees("密码错误，扣除失败") && phone->tap("确定"));
    QVERIFY(phone->tap("news:" + bonds) && pay(phone, 8, "tide-88") && showsBriefly("扣除成功"));
    QVERIFY(PageReader(phone.operator->()).stands());
    phone->picture("priced-paid");
    QVERIFY(phone.platform.console("gold ashu").contains("-8  " + bonds));
    QVERIFY(phone.leave("article"));

    // Forgetting the earlier requests lets the check below speak of the second opening alone: an
    // article already paid for opens without QueryReadNews.
    phone.platform.forgetRequests();
    QVERIFY(phone->tap("news:" + bonds) && phone.leave("article"));
    QVERIFY(phone.platform.requests("QueryReadNews").isEmpty());
    QVERIFY(tapRow(phone, "news:" + coldChain) && phone->sees("亲！你没有该文章的查看权限哦") &&
            phone->tap("确定"));
    phone.stop();
    const QString written = everythingWritten();
    // The password may turn up neither as typed nor as its MD5 digest. The search comes after
    // stop(), so it also covers what the app writes while closing.
    QVERIFY(!written.contains("tide-88") && !written.contains(Money::md5HexDigest("tide-88")));

    // An empty home directory holds no trace of the purchase, so if the article now opens without
    // a price, that knowledge came from the server.
    const QTemporaryDir freshInstallation;
    qputenv("ZENVORNEWS_HOME", freshInstallation.path().toUtf8());
    QVERIFY(comeToEconomy(phone) && logInFor(phone, "news:" + bonds, "ashu", "lanwan3"));
    QVERIFY(tapRow(phone, "news:" + bonds) && phone->holds("article"));
    // 50 coins less a single payment of 8. A second charge would leave 34.
    QVERIFY(phone.platform.console("gold ashu").startsWith("ashu has 42 coins"));
    // Locals die in reverse order, so the directory would vanish before the phone does. The app is
    // therefore stopped here, while its home still exists.
    phone.stop();
}

void TestPricedReading::publisherReadsFree()
{
    Reader phone;
    QVERIFY(comeToEconomy(phone) && logInFor(phone, "news:" + payslip, "13800000001", "lanwan1"));
    for (const QString &title : {payslip, bonds, coldChain})
        QVERIFY(tapRow(phone, "news:" + title) && phone.leave("article"));
    QVERIFY(phone.platform.requests("MultiPayeeTrade").isEmpty());
}

void TestPricedReading::everyWayToAnItemAsks()
{
    Reader phone;
    QVERIFY(comeToEconomy(phone) && logInFor(phone, "news:" + payslip, "ye@example.com", "lanwan2"));
    const QString soup = u"码头鱼丸汤的秘密在那一撮姜"_s, announcer = u"火车站的广播员退休前最后一次报站"_s,
                  flowers = u"窗台上的花都认得路人"_s;
    // Declining must be free: the balance at the end of this test shows only the 2 coins of the
    // audio item as spent.
    const auto declines = [&](int coins) { return phone->sees(price(coins)) && phone->tap("取消"); };
    const auto tapInBar = [&](const QString &name) {
        phone->turnWheel(-20); // brings the bars back
        phone->picture("priced-scrolled");
        return phone->tap(name);
    };
    const auto turnsTo = [&](const QString &column) {
        return tapInBar("menu") && phone->tap(column) && phone->losesSight("closeDrawer");
    };

    QVERIFY(tapInBar("search") && phone->type("search field", "存定期") && phone->tap("搜索"));
    QVERIFY(phone->holds("search field") && phone->tap("news:" + bonds) && declines(8));
    QVERIFY(phone->tap("back") && phone->losesSight("search field"));

    QVERIFY(turnsTo("影像") && tapRow(phone, "news:" + flowers) && declines(6));
    QVERIFY(turnsTo("生活") && tapRow(phone, "news:" + soup) && declines(4));
    // Playing is paid for from the list and opens no article. The same payment then covers the
    // article, which opens below without a new question to the server.
    QVERIFY(tapInBar("segment:听闻") && tapRow(phone, "play:" + announcer) && pay(phone, 2));
    QVERIFY(phone->sees("pause audio") && !phone->item("article"));
    phone.platform.forgetRequests();
    QVERIFY(phone->tap("news:" + announcer) && phone->holds("article"));
    QVERIFY(phone.platform.requests("QueryReadNews").isEmpty());

    // Headlines stand still with the clock.
    Clock::stopAt(QDateTime::currentDateTime());
    QVERIFY(comeToEconomy(phone));
    // Five seconds bring this headline round. Since the clock then stands again, no other can take
    // its place between the look and the tap.
    Clock::advance(5'000);
    const QString ferries = u"headline:造船厂拿到六艘电动渡轮订单"_s;
    QVERIFY(phone->holds(ferries) && phone->tap(ferries) && declines(12));
    QVERIFY(phone.platform.console("gold ye@example.com").contains("has 149998 coins"));
}

void TestPricedReading::readerGoesOnFromAPushedArticle()
{
    Reader phone;
    QVERIFY(comeToEconomy(phone) && logInFor(phone, "news:" + payslip, "ye@example.com", "lanwan2"));
    const PageReader page(phone.operator->());
    AppContext::shared().isNewLogin = AppContext::AlertsAllowed;
    int pushes = 0;
    NotificationCenter::instance().observe(Notifications::updatePartNews, phone->window(),
                                           [&](const Notification &) { ++pushes; });
    // The push is repeated until it reaches somebody, since the channel may not be registered yet.
    // Tries that reach nobody do not count in pushes.
    QVERIFY(
        Phone::waitFor([&] { return phone.platform.console("push news 存定期").startsWith("sent to 1"); }));
    // Waiting for the notification first gives the missing alert its meaning, because before the
    // news arrived there could be none anyway.
    QVERIFY(Phone::waitFor([&] { return pushes == 1; }) && !Alert::current()); // no way round its price
    phone.platform.console("push news 港口集装箱");
    QVERIFY(phone->sees("港口集装箱吞吐量创同期新高") && phone->tap("立即查看") && page.stands());

    QVERIFY(Phone::waitFor([&] { return !phone.platform.requests("QueryAppNewsCommentsNew").isEmpty(); }));
    QVERIFY(scrollTo(phone, payslip) && phone->sees("推荐阅读"));
    phone->picture("priced-recommended");
    QVERIFY(phone->tap(payslip) && pay(phone, 5) && showsBriefly("扣除成功"));
    QVERIFY(phone->losesSight("推荐阅读") && page.stands());
    QVERIFY(page.ask("document.body.innerText").toString().contains(payslip));
    // The paid article lies on top of the pushed one. The first swipe uncovers the pushed article
    // with its recommendations, the second leads back to the menu.
    phone->swipe(200, 0);
    QVERIFY(phone->holds("推荐阅读"));
    phone->swipe(200, 0);
    QVERIFY(phone->losesSight("article") && phone->sees("menu:首页"));
}

// The reader goes on meanwhile, and gets what was paid for wherever he is.
void TestPricedReading::silentTradeLocksNothing()
{
    Reader phone;
    QVERIFY(comeToEconomy(phone) && logInFor(phone, "news:" + payslip, "ye@example.com", "lanwan2"));
    // The answer to the trade is held back until sendLateAnswers(), which leaves the reader time
    // to open the drawer and change screens.
    phone.platform.fail("MultiPayeeTrade", {platform::Failure::Late}, 1);
    QVERIFY(scrollTo(phone, "news:" + payslip));
    phone->turnWheel(-1); // brings the bars back
    QVERIFY(phone->sees("menu") && phone->tap("news:" + payslip) && pay(phone, 5) &&
            phone->sees("加载中..."));
    QVERIFY(phone->tap("menu"));
    phone->picture("priced-trade-drawer");
    QVERIFY(phone->tap("closeDrawer") && phone->losesSight("closeDrawer"));
    for (const char *place : {"menu:更多", "menu:我的"})
        QVERIFY(phone->tap(place) && phone->losesSight("加载中..."));
    phone.platform.sendLateAnswers();
    // The article opens over the screen the reader has meanwhile gone to, and leaving it leads
    // back there and not to the list.
    QVERIFY(showsBriefly("扣除成功") && PageReader(phone.operator->()).stands());
    QVERIFY(phone.leave("article") && phone->sees("叶清欢"));
    QVERIFY(phone.platform.console("gold ye@example.com").contains("has 149995 coins"));

    // Nor is anything asked there that belongs to the list.
    phone.platform.console("gold ye@example.com 1");
    QVERIFY(phone->tap("menu:首页") && tapRow(phone, "news:" + bonds) && phone->sees(price(8)));
    phone.platform.fail("MultiPayeeTrade", {platform::Failure::Late}, 1);
    QVERIFY(phone->tap("确定") && typePassword(phone, "123456") && phone->sees("加载中..."));
    QVERIFY(phone->tap("menu:我的") && phone->sees("叶清欢"));
    phone.platform.sendLateAnswers();
    // On the list this refusal was an alert that led on to 充值, as in readerPaysOnce. Elsewhere the
    // words only pass by.
    QVERIFY(showsBriefly("金币不足，请充值") && !Alert::current());
}

NEWS_TEST(TestPricedReading)
#include "tst_pricedreading.moc"
