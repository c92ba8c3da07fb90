// What a person does on the square's personal page, and in the pages behind it.
#include "../HomeStory.h"
#include "../WebPageReader.h"
#include "TestMain.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QLoggingCategory>

using AccountStory::isQuiet;

namespace {

// Adds the ways into and out of the pages behind the personal page. opens() and leaves() belong
// together: the name stored by the first is what the second waits to see vanish, so leaves() fits
// only after opens().
struct HomePageReader : WebPageReader
{
    // Taps the user row twice. The first tap comes before logging in and leads to the login, the
    // second goes on to the own photo and from there to the personal page.
    bool opensHomePage(const QString &account, const QString &password)
    {
        // The helpers of HomeStory take a Story, and the arrow on this reference reaches the
        // phone, as it does in the tests.
        Story &phone = *this;
        return HomeStory::startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("user row") &&
               HomeStory::logsIn(phone, account, password) && isQuiet() && phone->tap("user row") &&
               phone->tap("own photo") && isAtHomePage();
    }
    // The title alone is not enough, because it can stand there while the page is still loading.
    // So the loading words must be gone too.
    bool isAtHomePage() { return (*this)->holds("个人主页") && (*this)->losesSight("加载中"); }
    bool opens(const QString &row, const QString &page, const QString &words)
    {
        // Stored before the tap, and kept until the next opens(), so that leaves() can be called
        // several steps later.
        pageName = page;
        return (*this)->tap(row) && (*this)->holds(page) && reads(words);
    }
    bool leaves() { return (*this)->tap("back") && (*this)->losesSight(pageName) && isAtHomePage(); }
    bool sharesWith(const QString &target)
    {
        // After copying, the notice is confirmed and the choice of targets is cancelled. The
        // target must then be out of sight, or the next tap could land on it. What was copied
        // stays on the clipboard for copied().
        return (*this)->tap(target) && (*this)->tap("复制") && (*this)->tap("确定") && (*this)->tap("取消") &&
               (*this)->losesSight(target);
    }
};

QString copied() { return QGuiApplication::clipboard()->text(); }

} // namespace

class TestHomePage : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void sourceOfAPostOpensInTheBrowser();
    void nameIsChangedAndEnvelopesAreOpened();
    void orderIsSharedAndPaidOnDelivery();
    void coinsNeedAPhoneAndLogoutForgetsTheUser();
};

void TestHomePage::sourceOfAPostOpensInTheBrowser()
{
    HomePageReader phone;
    QVERIFY(HomeStory::startsAtHome(phone) && phone->tap("menu:广场") && phone->holds("square feed"));
    QVERIFY(phone->tap("ZenvorNews论坛") && phone->tap("choose 广场") && phone->sees("(37人在线)") &&
            phone->holds("来自于"));
    // The link may lie below the visible part, or not exist yet. The wheel turns by one notch and
    // only while the feed rests, so the link is not carried past. At a height of 500 another notch
    // follows, at 479 the search ends.
    QVERIFY(Phone::waitFor([&] {
        const QQuickItem *app = phone->item("白鹭镇旅行");
        if (app && app->mapToScene({}).y() < 480) return true;
        if (!phone->item("square feed")->property("scrolling").toBool()) phone->turnWheel(1);
        return false;
    }));
    QVERIFY(phone.opens("白鹭镇旅行", "square browser", "应用商店"));
    phone->picture("source-app");
    QVERIFY(phone->tap("关闭") && phone->losesSight("square browser") && phone->sees("square feed"));
}

void TestHomePage::nameIsChangedAndEnvelopesAreOpened()
{
    HomePageReader phone;
    QVERIFY(phone.opensHomePage("13800000001", "lanwan1") && phone->sees("江予安") && phone->sees("Lv86"));
    // The name goes along as the message, so a failure tells which badge or text is missing.
    for (const char *thing : {"icon_king", "icon_sun", "icon_moon", "icon_star", "早起看江的人"})
        QVERIFY2(phone->sees(thing), thing);
    phone->picture("home-page");
    QVERIFY(phone->tap("我的信息") && phone->tap("昵称") && phone.enter("nickname", "江边") &&
            phone->tap("保存"));
    QVERIFY(phone->losesSight("nickname") && isQuiet() && phone->tap("back") && phone.isAtHomePage() &&
            phone->sees("江边"));

    // The words looked for contain the nickname saved just above, so this step fails too if the
    // change did not reach the platform.
    QVERIFY(phone.opens("我的推广红包", "square browser", "江边的红包") && phone.follows("envelope1"));
    QVERIFY(phone.follows("share") && phone.sharesWith("share:朋友圈") && copied().contains("新茶到了"));
    QVERIFY(phone->tap("back") && phone.reads("望潮书店") && phone.leaves());
    // The page behind the next row must open with its content although the sessions have expired,
    // and no login step stands in between.
    phone.platform.expireSessions();
    QVERIFY(phone.opens("我的众销红包", "landing page", "桂花米糕") && phone->sees("我的红包") &&
            phone.leaves());
    // Expired again, because opening the page before may have begun a new session.
    phone.platform.expireSessions();
    QVERIFY(phone.opens("我的众筹红包", "landing page", "老巷修缮") && phone.leaves());
    QVERIFY(phone->tap("我的消息") && phone->losesSight("个人主页") && phone->tap("back") &&
            phone.isAtHomePage());
}

void TestHomePage::orderIsSharedAndPaidOnDelivery()
{
    // Must come before the steps below, since the last two checks search what was logged during
    // them.
    AccountStory::keepTheLog();
    // Turns on the news categories at every level, so that the checks at the end also cover the
    // detailed messages.
    QLoggingCategory::setFilterRules("news.*=true");
    // A failing QVERIFY returns from the function at once. The guard resets the rules on that way
    // out as well, so the next test does not inherit them.
    const auto quieten = qScopeGuard([] { QLoggingCategory::setFilterRules({}); });
    HomePageReader phone;
    QVERIFY(phone.opensHomePage("13800000001", "lanwan1") && phone.opens("我的订单", "order page", "待付款"));
    QVERIFY(phone.follows("goods1002") && phone.reads("订单号") && phone->tap("分享有分成"));
    QVERIFY(phone->holds("分享有分成规则说明>>") && phone.sharesWith("share:微信"));
    QVERIFY(AccountStory::visit(copied().mid(copied().lastIndexOf("http://"))).contains("海岛虾皮"));
    QVERIFY(phone.follows("contact") && phone->losesSight("order page") && phone->holds("back"));
    phone->picture("order-owner");
    QVERIFY(phone->tap("back") && phone.follows("pay") && phone.reads("金币支付"));

    // Going back from the payment asks first. The answer no stays there, which the next step needs
    // to choose paying on delivery.
    QVERIFY(phone->tap("back") && phone->sees("是否确认放弃支付？") && phone->tap("否"));
    QVERIFY(phone.follows("delivery") && phone.reads("我的订单") && phone.reads("货到付款") &&
            phone.leaves());
    // The log now holds the whole way from login to order. Neither the session id nor the
    // authentication header may have got into it.
    QVERIFY(!AccountStory::logged.contains(session()->getSessionId()));
    QVERIFY(!AccountStory::logged.contains(session()->getBase64CodedHttpAuthenticationHeader()));
}

void TestHomePage::coinsNeedAPhoneAndLogoutForgetsTheUser()
{
    HomePageReader phone;
    QVERIFY(phone.opensHomePage("ashu", "lanwan3") && phone.opens("我的订单", "order page", "账号：ashu"));
    QVERIFY(phone.follows("goods1001") && phone.follows("pay") && phone.follows("coins"));
    // This account has no phone number yet, so choosing coins brings a question instead of a
    // payment. The answer yes leaves the order page for the binding.
    QVERIFY(phone->sees("您的账户还没有绑定手机号，为了您的账户安全，先去绑定吧") && phone->tap("是"));
    QVERIFY(phone->losesSight("order page") && phone->holds("back"));
    phone->picture("order-binding");
    // The first back returns from the binding to the order. The second would give up the payment
    // and asks, and this time the answer is yes.
    QVERIFY(phone->tap("back") && phone->holds("order page") && phone->tap("back") && phone->tap("是"));
    QVERIFY(phone.reads("我的订单") && phone.leaves());

    QVERIFY(phone->tap("我的帐户") && phone->holds("logout button") && isQuiet() &&
            phone->tap("logout button"));
    QVERIFY(phone->holds("login button") && isQuiet() && phone->tap("back") && phone.isAtHomePage());
    // After the logout the name of the user must have given way to the one for nobody.
    QVERIFY(phone->sees("佚名") && !phone->item("阿树"));
    // The row still opens the page, but the page must ask for a login instead of showing the
    // earlier orders.
    QVERIFY(phone.opens("我的订单", "order page", "登录后才能查看") && phone.leaves());
    QVERIFY(phone->tap("back") && phone->holds("nobody"));
    phone->picture("home-page-left");
}

NEWS_TEST(TestHomePage)
#include "tst_homepage.moc"
