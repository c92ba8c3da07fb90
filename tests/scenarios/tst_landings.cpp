/*
 * Opens pages that advertisements lead to and checks how they work with the app's own share sheet,
 * coins page and login. The reader enters through the landing page door, as an advertisement
 * would, and then moves between links in the page and controls of the app. Shares are followed to
 * their end, in the clipboard and on the platform, and one test leaves in the middle of a share to
 * see that nothing follows.
 */
#include "HomeStory.h"
#include "TestMain.h"
#include "WebPageReader.h"

#include <QClipboard>
#include <QGuiApplication>
#include <core/doors/AdvertisingDoors.h>
#include <kit/dialogs/Hud.h>
#include <session/Endpoints.h>

namespace {

struct LandingReader : WebPageReader
{
    // Starts the app at its home first and gives false if that fails, before the door is used. The
    // button 关闭 is the sign that the landing page is there.
    bool opens(const QString &host, const QString &path)
    {
        if (!HomeStory::startsAtHome(*this)) return false;
        AdvertisingDoors::open().landingPage(Endpoints::base(host) + path, {}, {});
        return (*this)->holds("关闭");
    }
};

} // namespace

// Where advertisements lead: the shop, and the page of a red envelope.
class TestLandings : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void visitorSharesGoodsAndLogsInForTheOrders();
    void goodsThatWereLeftAreNotShared();
    void envelopePageSharesShowsCoinsAndLogsIn();
};

void TestLandings::visitorSharesGoodsAndLogsInForTheOrders()
{
    LandingReader phone;
    QVERIFY(phone.opens("api_host_wrc", "/SetMobile/Index?appId=1") && phone.follows("goods1007"));
    QVERIFY(phone.reads("立即购买") && phone->tap("分享有分成") && phone->holds("分享有分成规则说明>>"));
    phone->picture("goods-are-shared");
    QVERIFY(phone->tap("share:微信") && phone->tap("复制") && phone->tap("确定"));
    const QString copied = QGuiApplication::clipboard()->text();
    QVERIFY(AccountStory::visit(copied.mid(copied.lastIndexOf("http://"))).contains("竹编灯"));
    QVERIFY(phone.platform.console("shares").contains("竹编灯"));
    QVERIFY(phone->tap("取消") && phone->losesSight("share:微信"));

    QVERIFY(phone->tap("back") && phone.follows("orders"));
    QVERIFY(AccountStory::logIn(phone, "ashu", "lanwan3") && phone.reads("账号：ashu"));
    QVERIFY(AccountStory::isQuiet() && phone.follows("goods1001") && phone.follows("pay") &&
            phone.reads("货到付款"));
    QVERIFY(phone->tap("back") && phone->sees("是否确认放弃支付？") && phone->tap("是") &&
            phone.reads("我的订单"));
    QVERIFY(phone->tap("back") && phone->losesSight("关闭") && phone->sees("menu:首页"));
}

void TestLandings::goodsThatWereLeftAreNotShared()
{
    // A share waits first for one thing and then for another, so the reader leaves once during
    // each wait. Each round has a fresh phone.
    for (const char *slow : {"picture", "ShareURL"}) {
        LandingReader phone;
        QVERIFY(phone.opens("api_host_wrc", "/SetMobile/Index?appId=1") && phone.follows("goods1007"));
        QVERIFY(phone.reads("立即购买") && phone->tap("分享有分成"));
        // Set only after the goods page is complete, so the page's own loading is not held up,
        // just the share.
        phone.platform.fail(slow, {platform::Failure::Late});
        QVERIFY(phone->tap("share:微信"));
        // The sign shows that the share is under way; going back before it appears would test
        // nothing.
        QVERIFY(Phone::waitFor([&] { return !Hud::texts().isEmpty(); }));
        QVERIFY(phone->tap("back") && phone.reads("全部商品"));
        QVERIFY(Hud::texts().isEmpty()); // the share has ended with its sign
        phone.platform.heal();
        // The answers now arrive for a page the reader has left, and no share sheet may open from
        // them.
        phone.platform.sendLateAnswers();
        QVERIFY(AccountStory::isQuiet() && !phone->item("复制"));
    }
}

void TestLandings::envelopePageSharesShowsCoinsAndLogsIn()
{
    LandingReader phone;
    QVERIFY(phone.opens("api_host_wqv", "/RedPaper/Index") && phone.follows("share"));
    QVERIFY(phone->tap("share:朋友圈") && phone->sees("红包分享") && phone->tap("复制") &&
            phone->tap("确定"));
    QVERIFY(phone->tap("取消") && phone->losesSight("share:朋友圈"));
    QVERIFY(phone.follows("coins") && phone->holds("我的金币") && phone->tap("back"));
    // Unlike the coins page, which leads back to the envelope, the login takes the place of the
    // landing page. After it the reader is at the home.
    QVERIFY(phone.follows("login") && phone->holds("login button") && phone->losesSight("关闭"));
    QVERIFY(AccountStory::logIn(phone, "ashu", "lanwan3") && phone->sees("menu:首页"));
}

NEWS_TEST(TestLandings)
#include "tst_landings.moc"
