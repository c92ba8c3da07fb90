/*
 * Buys goods in the shop's web pages on a test phone, starting from the home in every test and
 * reaching the shop by an article, the menu or a tab. Control switches between two layers: calls
 * with an arrow work on the app's own screens and dialogs, calls with a dot on the web page. The
 * steps hang together with &&, so the first one that fails ends its chain and the QVERIFY around
 * it. Login, order and payment have to come in that order, since each works on the page that the
 * one before has left open.
 */
#include "../article/PageReader.h"
#include "HomeStory.h"
#include "TestMain.h"
#include "WebPageReader.h"

#include <kit/storage/Bundle.h>

namespace {

const QString questionsWanted = "为了保证您的交易密码安全,请设置您的交易密保问题";

// One object serves both layers, and pageName says which web page the dot calls mean. A test that
// goes on to another kind of page has to set it anew before it reads there.
struct Customer : WebPageReader
{
    Customer() { pageName = "shop page"; }

    bool opensGoodsOfAnArticle()
    {
        // Made from the same screen driver that the arrow gives, so it reads the article on this
        // very phone. It exists before the article does; stands() is asked only after the headline
        // has been tapped.
        const PageReader page((*this).operator->());
        // The second headline shows that the list of this segment has come. Turning the wheel
        // before that could move the list that was there earlier.
        if (!(*this)->tap("segment:财经") || !(*this)->holds("news:菜篮子价格指数连续五周回落")) return false;
        (*this)->turnWheel(2);
        // The i in the selector ignores case in the address, so commodityIds=1007 matches as well
        // as commodityids=1007.
        return (*this)->tap("news:港口集装箱吞吐量创同期新高") && page.stands() &&
               page.tap("a[href*='commodityids=1007' i]") && (*this)->sees("关闭") && reads("竹编灯");
    }
    // For the first time, so a trade password comes before.
    bool paysWithCoins()
    {
        // The labels of the first two fields begin with two spaces, which belong to the text
        // looked for. After the new password is confirmed it is typed once more to pay, and the
        // offer of security questions has to be put off before the list of orders can be read.
        return follows("coins") && (*this)->type("  输入密码", "123456") &&
               (*this)->type("  确认密码", "123456") && (*this)->tap("confirm button") &&
               (*this)->tap("确定") && (*this)->type("password", "123456") && (*this)->tap("pay button") &&
               (*this)->tap("confirm button") && (*this)->sees(questionsWanted) && (*this)->tap("下次再说") &&
               reads("我的订单") && reads("已付款");
    }
};

} // namespace

// A shop, as people come to it: from an article, from the menu, and from their own page.
class TestShops : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void readerBuysWhatAnArticleShows();
    void menuLeadsToTheShopAndTheWall();
    void shopMayBeATab();
    void orderThatWasGivenUpOpensNoDesk();
};

void TestShops::readerBuysWhatAnArticleShows()
{
    Customer phone;
    QVERIFY(HomeStory::startsAtHome(phone) && phone.opensGoodsOfAnArticle());
    // A guest who wants to buy meets the login first; the page read next names the account, which
    // shows that the login has reached the web page too.
    QVERIFY(phone.follows("buy") && AccountStory::logIn(phone, "13800000001", "lanwan1"));
    QVERIFY(phone.reads("账号：13800000001") && phone.follows("place") && phone.reads("待付款"));
    // Answering 否 stays at the desk with the order still unpaid, so the payment below is for this
    // same order.
    QVERIFY(phone->tap("back") && phone->sees("是否确认放弃支付？") && phone->tap("否"));

    // The dialog has to be gone before typing starts, or the next input could still meet it.
    QVERIFY(phone->losesSight("否") && phone.paysWithCoins());
    phone->picture("shop-order-is-paid");
    // One step back from the paid order ends at the article, not at the pages that were passed on
    // the way.
    QVERIFY(phone->tap("back") && phone->holds("article"));
}

void TestShops::menuLeadsToTheShopAndTheWall()
{
    Customer phone;
    QVERIFY(HomeStory::startsAtHome(phone) && phone->tap("menu:更多") && phone->tap("menu:商城"));
    QVERIFY(phone.follows("orders") && AccountStory::logIn(phone, "ashu", "lanwan3"));
    QVERIFY(phone.reads("账号：ashu") && phone->tap("back") && phone.reads("友情链接"));
    QVERIFY(phone->tap("back") && phone->tap("menu:厂家直营"));
    phone.pageName = "wall page";
    QVERIFY(phone.reads("全部商品") && phone.follows("goods1007") && phone.follows("buy"));
    QVERIFY(phone.follows("place") && phone.reads("在线支付") && phone.reads("打开“我的订单”"));
    // An answer that is missing would turn into false as well. The two texts read just before are
    // what proves that the page is up and only the element is absent.
    QVERIFY(!phone.ask("!!document.getElementById('coins')").toBool()); // the wall would not take any
    phone->picture("wall-ways-to-pay");
    // Here 是 gives the order up, and the way leads to the list of orders instead of staying at the
    // desk.
    QVERIFY(phone->tap("back") && phone->tap("是") && phone.reads("我的订单") && phone->tap("back"));
    QVERIFY(phone.reads("全部商品") && phone->tap("分享有分成") && phone->tap("share:微信"));
    // The sharing windows lie on top of one another and are left from the topmost down.
    QVERIFY(phone->tap("复制") && phone->tap("确定") && phone->tap("取消") && phone->tap("关闭"));
    QVERIFY(phone->tap("menu:广场") && phone->sees("你从没见过的低价"));

    QVERIFY(phone->tap("menu:我的") && phone->tap("我的订单"));
    phone.pageName = "order page";
    QVERIFY(phone.reads("账号：ashu") && phone->tap("back") && phone->sees("menu:我的"));
}

void TestShops::shopMayBeATab()
{
    Bundle::setInfo("TABBAR",
                    QVariantList{QVariantMap{{"type", "shop"},
                                             {"title", "商城"},
                                             {"value", "{api_host_wrc}/Mobile/CommodityList?appid=1"}}});
    // The setting outlives the phone, and a failing QVERIFY leaves the function early, so a guard
    // takes it back. Declared before the phone, it runs after the phone is gone.
    const auto shippedTabs = qScopeGuard([] { Bundle::setInfo("TABBAR", {}); });
    Customer phone;
    // With the menu emptied, the tap on menu:商城 has the tab to find and no menu entry of that
    // name.
    HomeStory::useMenu({});
    QVERIFY(HomeStory::startsAtHome(phone) && phone->tap("menu:商城") && phone.reads("友情链接"));
    phone->picture("shop-as-a-tab");
    QVERIFY(phone.follows("goods1001") && phone.reads("立即购买") && phone->tap("back"));
    QVERIFY(phone.reads("友情链接") && phone.follows("goods1002") && phone.follows("buy"));
    QVERIFY(AccountStory::logIn(phone, "13800000001", "lanwan1") && phone.reads("账号：13800000001"));
    QVERIFY(phone.follows("place") && phone.reads("待付款") && phone.paysWithCoins());
    phone->picture("shop-in-a-tab-is-paid");
    QVERIFY(phone->tap("back") && phone.reads("友情链接"));
    QVERIFY(phone->tap("back") && phone->sees(HomeStory::homeHeadline));
}

// The desk has questions of its own before it opens.
void TestShops::orderThatWasGivenUpOpensNoDesk()
{
    Customer phone;
    QVERIFY(HomeStory::startsAtHome(phone) && phone->tap("menu:更多") && phone->tap("menu:商城"));
    QVERIFY(phone.follows("orders") && AccountStory::logIn(phone, "13800000001", "lanwan1"));
    const QStringList waysToPay[]{
        {"coins", "IsBindPhone"}, {"coins", "has-trade-password"}, {"online", "PayViaOnline"}};
    for (const QStringList &way : waysToPay) {
        QVERIFY(phone.reads("账号：13800000001") && phone.follows("goods1001") && phone.follows("pay"));
        phone.platform.fail(way[1], {platform::Failure::Late}, 1);
        // Two of the ways go through the coins, so a request from an earlier round could end the
        // wait below at once. Forgetting them makes it wait for this round's request.
        phone.platform.forgetRequests();
        QVERIFY(phone.follows(way[0]));
        // Leaving is only of interest while the answer is still owed, so the request must have
        // arrived before the order is given up.
        QVERIFY(Phone::waitFor([&] { return !phone.platform.requests(way[1]).isEmpty(); }));
        QVERIFY(phone->tap("back") && phone->tap("是") && Hud::texts().isEmpty());
        // The answer now meets an order that is no longer wanted. The first check of the next
        // round, or the one after the loop, finds the account page still in front, so no desk has
        // opened over it.
        phone.platform.sendLateAnswers();
    }
    QVERIFY(phone.reads("账号：13800000001") && phone.follows("goods1001") && phone.follows("pay"));
    QVERIFY(phone.follows("coins") && phone->sees("  输入密码")); // the first payment since
}

NEWS_TEST(TestShops)
#include "tst_shops.moc"
