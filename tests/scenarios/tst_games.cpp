#include "AccountStory.h"
#include "HomeStory.h"
#include "TestMain.h"

#include <core/web/screen/WebScreen.h>
#include <frame/homes/HomeLayout.h>

using AccountStory::Reader;
using namespace HomeStory;

namespace {

bool comesTo(Reader &phone, const QString &part)
{
    const QPointer page = phone.page("game page");
    return Phone::waitFor([&] { return page && page->address().contains(part) && !page->isLoading(); });
}

} // namespace

// Readers are invited to games and play them.
class TestGames : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void init() { QTest::failOnWarning(QRegularExpression(u"qrc:/"_s)); }
    void cleanup() { useMenu({}); }
    void startInvitesToAnActivityOnce();
    void lotteryOfTheBarKeepsTheMenu();
};

void TestGames::startInvitesToAnActivityOnce()
{
    Reader phone;
    phone.platform.console("lucky official");
    QVERIFY(startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("user row") && logsIn(phone));
    QVERIFY(!phone->item("立即参加"));

    QVERIFY(startsAtHome(phone) && phone->sees("竹编灯抽奖") && phone->tap("立即参加"));
    QVERIFY(phone.clickOnPage("game page", "join") && phone.clickOnPage("game page", "pay"));
    QVERIFY(comesTo(phone, "Payment") && phone->tap("back") && phone->tap("是") && comesTo(phone, "list"));
    QVERIFY(phone->tap("back") && phone->losesSight("game page") && phone->sees(homeHeadline));

    QVERIFY(startsAtHome(phone) && phone->sees("望潮大桥纪念册抽奖") && phone->tap("close activity"));
    QVERIFY(startsAtHome(phone));
    QTest::qWait(300);
    QVERIFY(!phone->item("立即参加"));
}

void TestGames::lotteryOfTheBarKeepsTheMenu()
{
    Reader phone;
    useMenu({{{"type", 10}, {"title", "抽奖"}}});
    QVERIFY(startsAtHome(phone) && phone->tap("menu:抽奖") && logsIn(phone));
    QVERIFY(phone->holds("game page") && phone.clickOnPage("game page", "lottery5201"));
    QVERIFY(phone->sees("back") && phone->sees("menu:首页"));
    QVERIFY(phone->item("game page")->height() == HomeLayout::barFrame.y() - 64);
    WebPage *page = phone.page("game page");
    QVERIFY(comesTo(phone, "Details"));
    page->runScript("document.getElementById('chat').scrollIntoView()");
    QVERIFY(phone.clickOnPage("game page", "chat") && phone->sees("竹编灯抽奖") && phone->tap("back"));
    phone->picture("lottery-in-the-bar");

    page->allows({.address = "http://game/ask/share$1$true$a$"});
    QVERIFY(phone->sees("share:取消") && phone->sees("menu:首页"));
    phone->picture("lottery-share-in-the-bar");
    const NavPart *back = qobject_cast<WebScreen *>(page->parent())->nav()->part(CustomNav::Back);
    QVERIFY(phone->tap("share:取消") && phone->tap("back"));
    QVERIFY(Phone::waitFor([&] { return back->isHidden(); }));

    page->allows({.address = "http://game/ask/ErrorFrameContent"});
    QVERIFY(phone->sees(homeHeadline) && phone->losesSight("game page"));
}

NEWS_TEST(TestGames)
#include "tst_games.moc"
