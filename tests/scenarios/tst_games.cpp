/*
 * Plays the lottery inside web pages of the app, switching between links followed in the page and
 * taps on the app's own controls. The tests set the scene through the platform, by console
 * commands, expired sessions and late answers, then go from the home through login, joining,
 * payment and sharing and back again. Steps are chained with &&, so the first one that fails ends
 * the chain and the check around it.
 */
#include "HomeStory.h"
#include "TestMain.h"
#include "WebPageReader.h"

#include <core/web/screen/WebScreen.h>
#include <frame/homes/HomeLayout.h>

using namespace HomeStory;

namespace {

// A web page reader bound to the game page, with the two payment dialogs added. Both type the same
// password, so setsATradePassword has to come before the first paysWithCoins.
struct Player : WebPageReader
{
    Player() { pageName = "game page"; }

    bool setsATradePassword()
    {
        return (*this)->type("  输入密码", "123456") && (*this)->type("  确认密码", "123456") &&
               (*this)->tap("confirm button") && (*this)->tap("确定");
    }
    bool paysWithCoins()
    {
        return (*this)->type("password", "123456") && (*this)->tap("pay button") &&
               (*this)->tap("confirm button") && (*this)->tap("下次再说");
    }
};

} // namespace

// Readers are invited to games and play them.
class TestGames : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void startInvitesToAnActivityOnce();
    void readerBuysATicket();
    void lotteryOfTheBarKeepsTheMenu();
};

void TestGames::startInvitesToAnActivityOnce()
{
    Player phone;
    phone.platform.console("lucky official");
    // The first start is there for the login and shows no invitation. The invitations are expected
    // from the next start on.
    QVERIFY(startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("user row") && logsIn(phone));
    QVERIFY(!phone->item("立即参加"));

    QVERIFY(startsAtHome(phone) && phone->sees("竹编灯抽奖") && phone->tap("立即参加"));
    QVERIFY(phone.follows("join") && phone.follows("pay") && phone.reads("支付奖券"));
    QVERIFY(phone->tap("back") && phone->tap("是") && phone.reads("望潮大桥纪念册"));
    QVERIFY(phone->tap("back") && phone->losesSight("game page") && phone->sees(homeHeadline));

    // Another activity is offered now because the first was joined. Closing it without joining is
    // enough to keep it away from the start after this one.
    QVERIFY(startsAtHome(phone) && phone->sees("望潮大桥纪念册抽奖") && phone->tap("close activity"));
    QVERIFY(startsAtHome(phone));
    // An absence cannot be waited for, so a late invitation gets 300 ms to appear before the
    // check.
    QTest::qWait(300);
    QVERIFY(!phone->item("立即参加"));
}

void TestGames::readerBuysATicket()
{
    Player phone;
    QVERIFY(startsAtHome(phone) && phone->tap("menu:更多") && phone->tap("menu:幸运抽奖"));
    QVERIFY(logsIn(phone, "13800000001", "lanwan1"));
    // The session ends right after the login, so the lottery has to open although the credential
    // in the app is no longer accepted.
    phone.platform.expireSessions();
    QVERIFY(phone->tap("menu:幸运抽奖"));
    const auto comesToPay = [&] {
        return phone.follows("lottery5201") && phone.follows("join") && phone.follows("pay") &&
               phone.follows("coins");
    };
    // The answer to this question is held back until sendLateAnswers. The reader leaves the
    // payment in the meantime, and the late answer must not disturb the second attempt.
    phone.platform.fail("IsBindPhone", {platform::Failure::Late}, 1);
    phone.platform.forgetRequests();
    QVERIFY(comesToPay());
    // Going back makes sense only once the question has reached the platform and the coin page has
    // finished loading. Otherwise the test could leave too early and miss the case.
    QVERIFY(Phone::waitFor([&] {
        const WebPage *page = phone.page("game page");
        return !phone.platform.requests("IsBindPhone").isEmpty() && page->address().contains("jinbi") &&
               !page->isLoading();
    }));
    QVERIFY(phone->tap("back") && Phone::waitFor([] { return Hud::texts().isEmpty(); }));
    QVERIFY(phone.reads("支付奖券") && phone->tap("back") && phone->tap("是"));
    phone.platform.sendLateAnswers();
    QVERIFY(comesToPay() && phone.setsATradePassword() && phone.paysWithCoins());
    QVERIFY(phone.reads("奖券已经付款") && phone.follows("share") && phone->tap("share:微信"));
    QVERIFY(phone->tap("复制") && phone->tap("确定") && phone.follows("chat") && phone->sees("竹编灯抽奖"));
    phone->picture("lottery-chat");
    QVERIFY(phone->tap("back") && phone->losesSight("竹编灯抽奖") && phone->tap("back"));
    QVERIFY(phone.reads("付款以后马上开奖") && phone->tap("back"));
    QVERIFY(phone.reads("望潮大桥纪念册") && phone->tap("back") && phone->sees("menu:幸运抽奖"));
    // The balance is asked of the platform, so the payment is proved there and not just by the
    // page.
    QVERIFY(phone.platform.console("gold 13800000001").startsWith("13800000001 has 319900 coins"));
}

void TestGames::lotteryOfTheBarKeepsTheMenu()
{
    Player phone;
    useMenu({{{"type", 10}, {"title", "抽奖"}}});
    QVERIFY(startsAtHome(phone) && phone->tap("menu:抽奖") && logsIn(phone));
    QVERIFY(phone.follows("lottery5201") && phone.reads("和大家聊聊"));
    QVERIFY(phone->sees("back") && phone->sees("menu:首页"));
    // The page has to end above the bar, so its height is the bar's upper edge less 64. A taller
    // page would lie under the menu.
    QCOMPARE(phone->item("game page")->height(), HomeLayout::barFrame.y() - 64);

    WebPage *page = phone.page("game page");
    // Asking the page whether it allows this address is what opens the share sheet; the answer
    // itself is not used.
    page->allows({.address = "http://game/ask/share$1$true$a$"});
    QVERIFY(phone->sees("share:取消") && phone->sees("menu:首页"));
    phone->picture("lottery-share-in-the-bar");
    // The part is fetched while the page still has somewhere to go back to. It has to hide once
    // the reader is back at the first page, where the bar's menu is the way out.
    const NavPart *back = qobject_cast<WebScreen *>(page->parent())->nav()->part(CustomNav::Back);
    QVERIFY(phone->tap("share:取消") && phone->tap("back"));
    QVERIFY(Phone::waitFor([&] { return back->isHidden(); }));

    page->allows({.address = "http://game/ask/ErrorFrameContent"});
    QVERIFY(phone->sees(homeHeadline) && phone->losesSight("game page"));
}

NEWS_TEST(TestGames)
#include "tst_games.moc"
