/*
 * Plays the platform's coin games through a simulated phone and checks both what the reader sees
 * and what the platform books. A test builds a Fair, opens a web task or asks for an invitation,
 * acts on the screen, and then reads the ledger, the requests or the posted notifications. Phone,
 * session and platform are shared by these steps, so their order matters: failures and offers are
 * set up before the call that meets them, and one screen is closed before the next one opens.
 */
#include "Arcade.h"

#include <coins/games/ActivityView.h>
#include <coins/games/ECWebViewController.h>
#include <core/doors/AccountDoors.h>
#include <core/state/Notifications.h>
#include <platform/coins/Tasks.h>

namespace {

// Collects the names in the order of posting. It hears nothing from before its construction, so a
// test makes one just ahead of the step it wants to judge.
struct Announcements : QObject
{
    Announcements()
    {
        for (const NotificationName name : {Notifications::earnFinished, Notifications::showMenu})
            NotificationCenter::instance().observe(
                name, this, [this](const Notification &told) { names += told.name.text; });
    }
    QStringList names;
};

// Tasks and invitations on the platform's side.
struct Fair : Arcade
{
    bool opensTask(const QString &page)
    {
        show(new ECWebViewController({"ScratchCard", "刮刮乐", {}, on("game", page)}));
        // The address is compared up to the "?", because the screen adds parameters of its own:
        // "/Ggl/Card?Title=a" is awaited as "/Ggl/Card".
        return arrivesAt(page.section('?', 0, 0));
    }
    qint64 balance() const { return world().the<platform::Ledger>().balance(session()->getUserID()); }
    bool isNew(const QString &task) const
    {
        return platform::Tasks::unplayed(world(), session()->getUserID()).contains(task);
    }
    // True as soon as something lies over the window. An overlay left from before would count too,
    // so the tests close one invitation before they ask for the next.
    bool isInvited()
    {
        GoldModule::getLuckyViewWithNavigationController(Qt::red);
        return Phone::waitFor([&] { return !phone.window()->overlays().isEmpty(); });
    }

private:
    platform::World &world() const { return const_cast<platform::Platform &>(platform).world(); }
};

} // namespace

class TestTasks : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void cardRewardsOnceADay();
    void rewardOutlivesTheSession();
    void gamesAreSharedWhereTheySaySo();
    void backKnowsTheStart();
    void onlyOwnTasksLearnWhoPlays();
    void invitationIsAnsweredOnce();
    void invitationLeadsVisitorsToTheLogin();
    void nobodyIsInvitedWithoutReason();
};

void TestTasks::cardRewardsOnceADay()
{
    Fair fair;
    const qint64 before = fair.balance();
    QVERIFY(fair.isNew("ScratchCard") && fair.opensTask("/Ggl/Card?Title=刮刮乐"));
    fair.phone.picture("task-card");
    QVERIFY(fair.presses("card") && fair.phone.sees("+15"));
    fair.phone.picture("task-card-reward");
    QVERIFY(fair.phone.losesSight("+15") && fair.reads("明天再来刮下一张"));
    fair.screen->page()->reload();
    QVERIFY(fair.reads("今天已经刮过了"));
    // The page offers no second card by now, so a script posts the play itself. The title changes
    // once the platform has replied; reading the balance earlier could miss a second booking.
    fair.valueOf(
        "fetch('/Ggl/Play?task=ScratchCard', { method: 'POST' }).then(() => document.title = 'again')");
    QVERIFY(Phone::waitFor([&] { return fair.screen->page()->title() == "again"; }));
    QVERIFY(fair.balance() == before + 15 && !fair.isNew("ScratchCard"));

    const Announcements announcements;
    QVERIFY(fair.phone.tap("back") && fair.isClosed());
    QCOMPARE(announcements.names, (QStringList{"EarnFinish", "ZVSHOWMENU"}));
}

// A play refused for an expired session must not use up the turn. Each game is refused once,
// closed, opened again and then paid out: 15 + 10 + 20 = 45 coins.
void TestTasks::rewardOutlivesTheSession()
{
    Fair fair;
    const qint64 before = fair.balance();
    const struct
    {
        QString page, button, coins;
    } games[] = {{"/Ggl/Card?Title=刮刮乐", "card", "+15"},
                 {"/Ggl/Card?Title=每日奖励", "card", "+10"},
                 {"/lottery/WholePage", "turn", "+20"}};
    for (const auto &[page, button, coins] : games) {
        QVERIFY(fair.opensTask(page));
        // The session ends after the page has arrived, so that the play meets the expired session
        // and not the opening.
        fair.platform.expireSessions();
        QVERIFY(fair.presses(button) && fair.reads("登录信息过期了"));
        QVERIFY(fair.phone.tap("back") && fair.isClosed());
        QVERIFY(fair.opensTask(page) && fair.presses(button) && fair.phone.sees(coins));
        QVERIFY(fair.phone.tap("back") && fair.isClosed());
    }
    QCOMPARE(fair.balance(), before + 45);
}

void TestTasks::gamesAreSharedWhereTheySaySo()
{
    Fair fair;
    for (const QString &page : {u"/Ggl/Card?Title=刮刮乐"_s, u"/lottery/WholePage"_s}) {
        const bool isCard = page.contains("Card");
        fair.platform.expireSessions(); // neither page nor share suffers from it
        QVERIFY(fair.opensTask(page) && fair.phone.sees("分享"));
        fair.phone.picture(isCard ? "task-share-card" : "task-share-wheel");
        QVERIFY(fair.presses("share") && fair.phone.sees("beside the sheet"));
        fair.choose(ShareTargets::WeChat);
        QVERIFY(Phone::waitFor([&] { return !fair.shares.isEmpty(); }));
        // Taking the record out empties the list, so the second round waits for its own share and
        // does not pass on the first one's.
        const AppShareObject record = fair.shares.takeFirst().second;
        QCOMPARE(record.shareTopic, isCard ? u"刮刮乐"_s : u"抽奖"_s);
        QVERIFY(record.shareContent.endsWith("等你拿！" + record.shareGotoUrl));
        QVERIFY(record.shareGotoUrl.contains("app-finish.html?appid="));

        fair.screen->page()->runScript("document.body.style.height = '2000px'; scrollTo(0, 900)");
        QVERIFY(fair.phone.losesSight("分享"));
        QVERIFY(fair.phone.tap("back") && fair.isClosed());
    }
}

// Back returns to the page the screen was opened with and, from there, closes the screen. The
// start is where the first load ends up, redirects included.
void TestTasks::backKnowsTheStart()
{
    Fair fair;
    // The start leads elsewhere, and yet it is the start.
    fair.platform.services().onOpen("game:/Ggl/Moved", [](const platform::Call &) {
        return platform::Reply::redirect("/lottery/WholePage?moved=1");
    });
    QVERIFY(fair.opensTask("/lottery/WholePage"));
    fair.screen->page()->load(fair.on("game", "/lottery/WholePage?inner=1"));
    QVERIFY(fair.arrivesAt("inner=1") && fair.goesBackTo("WholePage?appId="));
    QVERIFY(fair.phone.tap("back") && fair.isClosed());
    fair.show(new ECWebViewController({{}, "游戏", {}, fair.on("game", "/Ggl/Moved")}));
    QVERIFY(fair.arrivesAt("moved=1") && fair.phone.tap("back") && fair.isClosed());

    // A session that has expired is renewed first. A page that asks for it closes without a word to the home.
    const Announcements announcements;
    fair.platform.expireSessions();
    QVERIFY(fair.opensTask("/Ggl/Card?Title=a"));
    // Here the page itself brings about the closing. Unlike back in cardRewardsOnceADay(), this
    // posts neither of the two observed names.
    fair.screen->page()->runScript("ask('/Ggl/index/ErrorFrameContent')");
    QVERIFY(fair.isClosed() && announcements.names.isEmpty());

    // A start that fails offers another try, and back leaves.
    QVERIFY(fair.settles());
    for (const bool triesAgain : {true, false}) {
        fair.platform.fail("Card", {platform::Failure::NoAnswer});
        fair.show(new ECWebViewController({{}, "刮刮乐", {}, fair.on("game", "/Ggl/Card?Title=a")}));
        QVERIFY(fair.phone.sees("load failure"));
        // The platform works again before either choice: the first round loads the page by the
        // tap, the second leaves straight from the failure.
        fair.platform.heal();
        if (triesAgain) QVERIFY(fair.phone.tap("load failure") && fair.arrivesAt("Card"));
        QVERIFY(fair.phone.tap("back") && fair.isClosed());
    }
}

void TestTasks::onlyOwnTasksLearnWhoPlays()
{
    Fair fair;
    fair.platform.services().onOpen("partner:/game",
                                    [](const platform::Call &) { return platform::Reply::page("游戏"); });
    fair.show(new ECWebViewController({{}, "游戏", {}, fair.on("partner", "/game")}));
    QVERIFY(fair.arrivesAt("/game?appId=7f0c2f9e&sessionId=&deviceId="));
    QVERIFY(!fair.wasSentTheCredential("game"));
    QVERIFY(fair.phone.tap("back") && fair.isClosed());
    QVERIFY(fair.opensTask("/lottery/WholePage") && fair.wasSentTheCredential("WholePage"));
    QVERIFY(fair.screen->page()->address().contains("&sessionId=" + session()->getSessionId()));
    QVERIFY(fair.phone.tap("back") && fair.isClosed());

    // What stands behind a "#" would follow the task to a stranger.
    fair.platform.services().onOpen("game:/on", [&](const platform::Call &) {
        return platform::Reply::redirect(fair.on("partner", "/game"));
    });
    // A browser keeps the fragment across a redirect, so parameters put behind "#top" would reach
    // the partner. They must stand in the query, where the game host receives the session id and
    // the partner's address shows none.
    fair.show(new ECWebViewController({{}, "游戏", {}, fair.on("game", "/on#top")}));
    QVERIFY(fair.arrivesAt("partner") && !fair.screen->page()->address().contains("sessionId"));
    QVERIFY(fair.platform.requests("on").last().query.contains(session()->getSessionId().toUtf8()));

    // Nobody plays on in another one's name.
    QVERIFY(fair.logIn() && fair.screen);
    QVERIFY(fair.logIn("ashu", "lanwan3") && fair.isClosed());
}

// Closing an invitation and joining it both count as an answer: the first lottery is closed, the
// second is joined, and the third request brings nothing.
void TestTasks::invitationIsAnsweredOnce()
{
    Fair fair;
    fair.platform.console("lucky official");
    QVERIFY(fair.isInvited() && fair.phone.sees("竹编灯抽奖"));
    fair.phone.picture("invitation");
    QVERIFY(fair.phone.tap("close activity") && fair.phone.losesSight("立即参加"));

    QVERIFY(fair.isInvited() && fair.phone.sees("望潮大桥纪念册抽奖"));
    const QPoint join = fair.phone.item("立即参加")->mapToScene({100, 20}).toPoint();
    // The double click presses the button twice. The second press must not open another game, so
    // one overlay remains, the game page.
    QTest::mouseDClick(fair.phone.view(), Qt::LeftButton, {}, join);
    QVERIFY(fair.phone.sees("game page") && fair.phone.losesSight("立即参加"));
    QCOMPARE(fair.phone.window()->overlays().size(), 1);
    QVERIFY(Phone::waitFor([&] { return !fair.platform.requests("Activity").isEmpty(); }));
    QVERIFY(fair.platform.requests("Activity").first().query.contains("&ADId=activity-5202&changeOrg=0000"));
    QVERIFY(fair.phone.tap("back") && fair.phone.losesSight("game page"));

    GoldModule::getLuckyViewWithNavigationController(Qt::red);
    QTest::qWait(300);
    QVERIFY(fair.phone.window()->overlays().isEmpty());
}

// A visitor who joins is sent to the login while the invitation stays open. Neither joining nor
// closing uses it up, so both rounds offer the same lottery.
void TestTasks::invitationLeadsVisitorsToTheLogin()
{
    Fair fair;
    int logins = 0;
    AccountDoors::open().login = [&](ViewController *) { ++logins; };
    session()->endOfficialLogin(false);
    QVERIFY(fair.settles());
    fair.platform.console("lucky all");
    for (int start = 0; start < 2; ++start) {
        QVERIFY(fair.isInvited() && fair.phone.tap("立即参加") && fair.phone.sees("竹编灯抽奖"));
        QVERIFY(fair.phone.tap("close activity") && fair.phone.losesSight("立即参加"));
    }
    QCOMPARE(logins, 2);
}

void TestTasks::nobodyIsInvitedWithoutReason()
{
    Fair fair;
    // Also demands that the platform was asked. Without this, an invitation that was not even
    // looked for would pass as one rightly withheld.
    const auto staysAlone = [&] {
        fair.platform.forgetRequests();
        GoldModule::getLuckyViewWithNavigationController(Qt::red);
        QTest::qWait(300);
        return fair.phone.window()->overlays().isEmpty() &&
               !fair.platform.requests("GetCatechismAd").isEmpty();
    };
    QVERIFY(staysAlone());
    fair.platform.console("lucky all");
    for (const QString &reply : {u"{}"_s, u"[1]"_s, u"<html>"_s, u"[{}]"_s}) {
        fair.platform.fail("GetCatechismAd", {platform::Failure::Body, 200, reply});
        fair.platform.fail("GetLotteryPicAndNameByLid", {platform::Failure::Body, 200, R"({"Data":null})"});
        QVERIFY(staysAlone());
    }
    fair.platform.heal();
    // After heal() the offers are answered normally again and just this lookup is replaced. Both
    // fields are filled, but m_Item3 points to a local file, and no invitation may appear.
    fair.platform.fail("GetLotteryPicAndNameByLid",
                       {platform::Failure::Body, 200, R"({"Data":{"m_Item2":"a","m_Item3":"file:///x"}})"});
    QVERIFY(staysAlone());
}

NEWS_TEST(TestTasks)
#include "tst_tasks.moc"
