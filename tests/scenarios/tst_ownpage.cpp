// What a person does on the personal page, where nobody notices that a session has expired.
#include "AccountStory.h"
#include "HomeStory.h"
#include "TestMain.h"

#include <QTest>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>

using namespace HomeStory;
using AccountStory::isQuiet;

namespace {

// Titles double as names for the controls of a row, with a prefix such as "expand:", "open:" or
// "delete:" in front.
const QString canteen = "社区食堂一年送出四十万份午餐", library = "全市图书馆取消逾期罚款",
              storm = "暴雨夜里，他们守着每一个井盖", onSecondPage = "二手书店的生意经";

bool isAnswered()
{
    // An idle engine passes at once, so this is asked after a step whose requests are already
    // under way.
    return Phone::waitFor([] { return NetEngine::sharedInstance()->pendingRequests() == 0; });
}

bool logsInAsAshu(Story &phone)
{
    // With nobody logged in, the user row leads to the login. The chain stops at the first step
    // that fails, and the last one checks that nothing disturbs the reader.
    return startsAtHome(phone) && phone->tap("menu:我的") && phone->tap("user row") && logsIn(phone) &&
           phone->sees("阿树") && isQuiet();
}

bool opensOwnPage(Story &phone)
{
    // The same row opens the personal page once somebody is logged in.
    return phone->tap("user row") && phone->holds("personal header") && isAnswered();
}

double placeOf(Story &phone, const QString &name)
{
    // -1000 lies far outside the window, so a missing thing cannot pass for one at a real place.
    return phone->holds(name) ? phone->item(name)->mapToScene({0, 0}).y() : -1000;
}

// Turns the wheel until the thing stands in the window.
bool rollsTo(Story &phone, const QString &name, int notches = 3)
{
    // The list must already be on show. Each round waits for it to rest, looks the thing up afresh
    // and turns the wheel only if it does not fit yet; negative notches roll back up.
    const QQuickItem *list = phone->item("own comments");
    return Phone::waitFor([&] {
        if (list->property("scrolling").toBool()) return false;
        const QQuickItem *thing = phone->item(name);
        const double top = thing ? thing->mapToScene({0, 0}).y() : 0;
        // The whole thing has to lie between 64 and 568: one 100 high fits at 468 but not at 470.
        // A missing thing has top 0 and fails the first test, so its height is not read.
        if (top >= 64 && top + thing->height() <= 568) return true;
        phone->turnWheel(notches);
        return false;
    });
}

} // namespace

class TestOwnPage : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void replyIsReadAndAnswered();
    void favouriteIsRemovedAndAllShowsOffline();
    void notificationOpensThePageAndTheNextUserSeesNothing();
};

void TestOwnPage::replyIsReadAndAnswered()
{
    Story phone;
    QVERIFY(logsInAsAshu(phone));
    // A push reaches only users the push service knows, so the story waits for the registration
    // before it sends the reply.
    QVERIFY(Phone::waitFor(
        [&] { return phone.platform.push().users().contains(UserControl::userId().toUtf8()); }));
    QCOMPARE(phone.platform.console("push reply 说得好"), "sent to 1 users");
    QVERIFY(phone->sees("您有一条新评论") && phone->sees("point:我的") && phone->sees("point:reader"));
    // Sessions are ended right before a step that needs one. The step has to succeed all the same,
    // without a login or a message in between.
    phone.platform.expireSessions();
    QVERIFY(phone->losesSight("您有一条新评论") && opensOwnPage(phone));
    QVERIFY(phone->sees("评论 38") && phone->sees("收藏 25") && !phone->item("menu:我的"));
    phone->picture("personal-page");

    QVERIFY(rollsTo(phone, "expand:" + library));
    // Taken while the list is at rest. Expanding and collapsing must bring the row back to exactly
    // this height.
    const double before = placeOf(phone, library);
    QVERIFY(phone->tap("expand:" + library) && rollsTo(phone, "collapse:" + library));
    phone->picture("personal-page-expanded");
    QVERIFY(phone->tap("collapse:" + library));
    QCOMPARE(placeOf(phone, library), before);

    const QString reply = "answer:林晚舟 回复 阿树 : 说得好";
    QVERIFY(rollsTo(phone, "personal header", -3) && phone->tap(reply));
    // Expires again between opening the reply and sending it, so the answer itself meets the
    // expired session.
    phone.platform.expireSessions();
    QVERIFY(phone->type("comment field", "谢谢") && phone->tap("send") && phone->sees("回复评论成功"));
    QVERIFY(phone->sees("阿树 回复 林晚舟 : 谢谢") && phone->sees("collapse:" + canteen) && isQuiet());
    phone->picture("personal-page-answered");

    QVERIFY(rollsTo(phone, "open:" + onSecondPage, 4));
    const double left = placeOf(phone, onSecondPage);
    phone.platform.expireSessions();
    QVERIFY(phone->tap(onSecondPage) && phone->holds("article page") && phone->tap("back"));
    QVERIFY(phone->losesSight("article page"));
    // Reading an article and coming back must not move the list, even far down.
    QCOMPARE(placeOf(phone, onSecondPage), left);

    QVERIFY(phone->tap("back") && phone->holds("user row") && phone->sees("menu:我的"));
    // Reading the page clears the points on the menu entry and on the reader.
    QVERIFY(!phone->item("point:我的") && !phone->item("point:reader"));
}

void TestOwnPage::favouriteIsRemovedAndAllShowsOffline()
{
    Story phone;
    QVERIFY(logsInAsAshu(phone) && opensOwnPage(phone) && phone->tap("favourites tab"));
    QVERIFY(phone->sees("今天") && phone->sees("昨天") && isAnswered());
    phone->picture("personal-page-favourites");
    // Opens the article from the list at hand, waits for its answers before it looks at the star
    // in the panel, and returns to the same list.
    const auto panelShows = [&](const QString &title, const QString &star) {
        return phone->tap(title) && phone->holds("article page") && isAnswered() && phone->tap("more") &&
               phone->holds(star) && phone->tap("back") && phone->losesSight("article page");
    };
    QVERIFY(panelShows(storm, "star"));
    phone.platform.expireSessions();
    QVERIFY(phone->tap("delete:" + storm) && phone->sees("收藏删除成功") && phone->sees("收藏 24"));
    QVERIFY(isQuiet() && phone->tap("comments tab") && rollsTo(phone, "open:" + storm));
    // The same article, now reached from the comments, must have lost its star, so the removal
    // holds beyond the favourites list.
    QVERIFY(panelShows(storm, "star_border"));

    QVERIFY(phone->tap("back") && phone->losesSight("personal page"));
    // The page is opened again while the platform is paused. It has to show what was kept,
    // including the count of 24 and the missing favourite.
    phone.platform.console("pause 60");
    QVERIFY(opensOwnPage(phone) && phone->sees(canteen) && phone->sees("评论 38") && phone->sees("收藏 24"));
    QVERIFY(phone->tap("favourites tab") && phone->sees("葱油拌面：五分钟的认真") && !phone->item(storm));
}

void TestOwnPage::notificationOpensThePageAndTheNextUserSeesNothing()
{
    AccountStory::Reader phone;
    QVERIFY(logsInAsAshu(phone));
    // Starting with this notification leads straight to the personal page, without the menu.
    phone.start({{"type", "Reply_Comments"}});
    QVERIFY(phone->sees(canteen) && phone->sees("阿树") && isAnswered());
    QVERIFY(phone->tap("注销") && phone->holds("logout button") && isQuiet());
    QVERIFY(phone->tap("logout button") && phone->sees("注销成功！") && isQuiet());
    QVERIFY(AccountStory::logIn(phone, "13800000001", "lanwan1"));
    // Nothing of the first user may remain: the count is 0 and both tabs show their empty texts.
    QVERIFY(phone->sees("江予安") && phone->sees("评论 0") && phone->sees("您还没有发表评论") &&
            isAnswered());
    QVERIFY(phone->tap("favourites tab") && phone->sees("还无收藏文章，赶快去收藏吧"));
    QVERIFY(phone->tap("back") && phone->sees(homeHeadline) && phone->sees("menu:首页"));
}

NEWS_TEST(TestOwnPage)
#include "tst_ownpage.moc"
