/*
 * Drives the feed page as a reader would and checks what becomes of its rows, notices, stored
 * posts and requests. FeedStand prepares the replies, pushes a page, waits until its refresh list
 * is idle and reads the post ids back from the model. A reply has to be offered before the step
 * that asks for it, because opening a page already sends a request. The post store and the user
 * defaults outlive a page, so a second page opened in the same test still finds earlier posts and
 * the list chosen before.
 */
#include "../SquareStand.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QSignalSpy>
#include <square/HDSquare.h>
#include <square/feed/HDMenuView.h>
#include <square/feed/HDMicroshareViewController.h>
#include <square/feed/HDNewMessListViewController.h>

namespace {

// A reply to the first function ends up in the Forum list, a reply to the second in the
// PublicSquare list.
const QString ofForum = "GetAppKQSInfo", ofSquare = "GetAllKQSInfo";
const QString forumTitle = "ZenvorNews论坛", noPosts = "还没有任何内容,赶快去发布吧!";
const QString offline = "当前网络未连接，您只能使用部分功能";

class FeedStand : public SquareStand
{
public:
    // With clear set, the reply replaces the stored list; without it, the posts join those already
    // there. An Undefined packet leaves the key out of the JSON object altogether, which is how a
    // reply without a cursor is made.
    void offer(const QString &function, const QJsonArray &posts, bool clear = true,
               const QJsonValue &packet = "p")
    {
        answer(function, {{"Clear", clear}, {"Data", posts}, {"Packet", packet}});
    }
    // Puts another page on top at each call and points feed at the newest one. The model tester is
    // a child of the page, so it checks the model's signals and indexes for as long as that page
    // lives.
    void open()
    {
        feed = new HDMicroshareViewController;
        feed->setLevel(1, "(null)");
        new QAbstractItemModelTester(feed->posts(), feed);
        navigation->push(feed, false);
    }
    // Offers before opening, since the new page asks for its first posts by itself.
    bool opensWith(const QJsonArray &posts)
    {
        offer(ofForum, posts);
        open();
        return rests();
    }
    bool rests()
    {
        // A timeout gives false, so a test that hangs fails at its own QVERIFY.
        const bool isIdle = Phone::waitFor([this] { return !feed->refresh()->isBusy(); });
        // Delivers events that are still queued, so that the model and the items have caught up
        // before a test looks at them.
        QCoreApplication::sendPostedEvents();
        return isIdle;
    }
    QStringList shown() const
    {
        // Reads through the model's UserRole, so the ids come in the order in which the list shows
        // them, which may differ from the order of the reply.
        QStringList ids;
        for (int row = 0; row < feed->posts()->count(); ++row)
            ids += feed->posts()->index(row).data(Qt::UserRole).value<PostRow>().postId();
        return ids;
    }

    // Has to stay above phone: members are initialised in the order of their declaration, and
    // phone is built from this pointer.
    NavigationController *navigation = new NavigationController(new ViewController);
    Phone phone{navigation};
    HDMicroshareViewController *feed = nullptr;
};

// Builds a pushed message that is the given number of minutes old. The name doubles as the user
// id, so different names count as different people. An empty post id makes a message that belongs
// to no post.
QJsonObject message(int type, const QString &name, int minutes, const QString &words = {},
                    const QString &post = "a")
{
    return {{"MessageType", QString::number(type)},
            {"KQSInfoId", post},
            {"UserId", name},
            {"UserName", name},
            {"CometContent", words},
            {"SubTime", minutesAgo(minutes)}};
}

} // namespace

// The feed's two lists, their pages, and the messages above them.
class TestSquareFeed : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    // Follows the cursor through a first page, a further page and a refresh. The reply gives b
    // before a, yet the rows run a, b, c: the smaller second argument of postObject comes first.
    void pagesFollowTheCursor()
    {
        FeedStand stand;
        // The cursor is a number here, and it must go back as the number 20, not as text.
        stand.offer(ofForum, {postObject("b", 2), postObject("a", 1)}, true, 20);
        stand.open();
        QVERIFY(stand.phone.sees(forumTitle) && stand.phone.sees("text of b") && stand.rests());
        const auto body = [](int pager, const QJsonValue &packet) {
            return QJsonObject{{"param", QJsonObject{{"KQSInfoPager", pager}}},
                               {"appId", HDUserDefault::appId()},
                               {"packet", packet}};
        };
        // A first page is asked for with pager 0 and an empty packet.
        QCOMPARE(stand.asked(ofForum), body(0, ""));

        // Clear is false, so c joins a and b.
        stand.offer(ofForum, {postObject("c", 3)}, false, QJsonValue::Undefined);
        QVERIFY(stand.phone.tap("load more") && stand.phone.sees("text of c"));
        // The further page raises the pager to 1 and hands back the 20 from the first reply.
        QCOMPARE(stand.asked(ofForum), body(1, 20));
        QCOMPARE(stand.shown(), QStringList({"a", "b", "c"}));

        // This reply clears, so b and c must go, while a stays under its id with new content.
        stand.offer(ofForum, {postObject("new", 0), postObject("a", 1, {{"Content", "changed"}})});
        stand.phone.swipe(0, 200);
        QVERIFY(stand.phone.sees("changed") && stand.phone.losesSight("text of b"));
        // A refresh starts over with pager 0 and an empty packet, whatever was loaded before.
        QCOMPARE(stand.asked(ofForum), body(0, ""));
        QCOMPARE(stand.shown(), QStringList({"new", "a"}));
    }

    void pageWithThousandsOfPostsIsCut()
    {
        FeedStand stand;
        QJsonArray posts;
        for (int number = 0; number < 5'000; ++number) posts += postObject(QString::number(number), number);
        QVERIFY(stand.opensWith(posts) && stand.phone.sees("text of 0"));
        // Of 5,000 posts the first 1,000 in display order are kept, numbers 0 to 999, so the last
        // row is 999.
        QCOMPARE(stand.shown().size(), 1'000);
        QCOMPARE(stand.shown().last(), "999");
    }

    void refreshedPostsSayHowOldTheyAreNow()
    {
        FeedStand stand;
        QVERIFY(stand.opensWith({postObject("a")}) && stand.phone.sees("刚刚"));
        // The clock counts milliseconds: 20 times 60,000 is 20 minutes. The refresh then brings
        // the same id again, and its row must still change from 刚刚 to 20分钟前.
        Clock::advance(20 * 60'000);
        stand.offer(ofForum, {postObject("a")});
        stand.feed->refresh()->startReloading();
        QVERIFY(stand.phone.sees("20分钟前"));
    }

    // A logout empties the store under the feed.
    void nextReaderFindsPosts()
    {
        FeedStand stand;
        QVERIFY(stand.opensWith({postObject("a")}));
        // Offered before the notification, because the feed asks again by itself at a logout; the
        // test never starts a reload.
        stand.offer(ofForum, {postObject("b")});
        NotificationCenter::instance().post(Notifications::loginOut);
        QVERIFY(stand.phone.sees("text of b") && stand.rests());
        QCOMPARE(stand.shown(), QStringList("b"));
    }

    // Sends five kinds of failure through a reload, then goes offline. The posts, the cursor and
    // the time of the last update must come through unchanged.
    void failuresLeaveThePosts()
    {
        using enum platform::Failure::Kind;
        FeedStand stand;
        QVERIFY(stand.opensWith({postObject("a")}));
        // Time passes before the failures, so a failed reload that counted as an update would show
        // in the header below.
        Clock::advance(20 * 60'000);
        // The body says Clear, yet with status 500 or 401 it must not empty the list.
        const QString error = R"({"Message":"An error has occurred.","Clear":true})";
        for (const platform::Failure &failure :
             {platform::Failure{Body, 500, error}, {Body, 401, error}, {Refusal}, {Html}, {NoAnswer}}) {
            // Starting without a notice proves that the text found below comes from this failure
            // and not from the one before.
            QVERIFY(Hud::texts().isEmpty());
            stand.platform.fail(ofForum, failure, 1);
            stand.feed->refresh()->startReloading();
            QVERIFY(stand.rests() && stand.says("网络错误"));
        }
        // Still the cursor of the one reply that succeeded.
        QCOMPARE(UserDefaults::standard().text("HDPrivatePacketData"), "p");
        QCOMPARE(stand.shown(), QStringList{"a"});
        stand.feed->refresh()->header()->refreshLastUpdatedDate();
        QCOMPARE(stand.feed->refresh()->header()->lastUpdated(), "最后更新: 20分钟前");

        QVERIFY(stand.goOffline());
        stand.feed->refresh()->startUpLoading();
        QVERIFY(stand.says(offline) && stand.rests());
        // A page opened offline says so and still shows the stored post.
        stand.open();
        QVERIFY(stand.says(offline) && stand.phone.sees("text of a"));
    }

    // Keeps two states apart: no posts known because loading failed, and a square that really has
    // none. The first offers to load again and must not show the words for the second.
    void squareWithoutAnAnswerIsNotCalledEmpty()
    {
        const QString failure = "数据加载失败啦！点击页面刷新";
        FeedStand stand;
        stand.platform.fail("*", {});
        stand.open();
        QVERIFY(stand.phone.sees(failure) && !stand.phone.item(noPosts));
        stand.phone.picture("feed-failed");
        // Status 200 with an empty object has no posts to give and counts as a failure too.
        stand.platform.fail(ofForum, {platform::Failure::Body, 200, "{}"});
        stand.feed->refresh()->startReloading();
        QVERIFY(stand.rests() && stand.says("网络错误") && stand.phone.sees(failure));
        // Covering the page and coming back must not lose the failure text.
        stand.navigation->push(new ViewController, false);
        stand.navigation->pop(false);
        QVERIFY(stand.phone.sees(failure));
        stand.platform.heal();
        stand.offer(ofForum, {postObject("a")});
        // The text is also the button that loads again.
        QVERIFY(stand.phone.tap(failure) && stand.phone.sees("text of a"));

        // Empties the store first, otherwise the new page would show the post from above instead
        // of the failure.
        postStore().clearMode(SquareMode::Forum);
        QVERIFY(stand.goOffline());
        stand.open();
        QVERIFY(stand.phone.sees(failure) && !stand.phone.item(noPosts));
    }

    // Both functions answer Clear without any Data. The forum drops its post and shows the empty
    // text, while the public square keeps its own.
    void onlyTheForumIsClearedWithoutData()
    {
        FeedStand stand;
        postStore().handl_HTTP_API_GetKQSInfo({postObject("a")}, SquareMode::PublicSquare);
        postStore().handl_HTTP_API_GetKQSInfo({postObject("b")}, SquareMode::Forum);
        for (const QString &function : {ofForum, ofSquare})
            stand.answer(function, {{"Clear", true}, {"Packet", "next"}});
        stand.open();
        QVERIFY(stand.phone.holds(noPosts));
        stand.phone.picture("feed-empty");
        // With no posts there is no further page to ask for, so the list must not become busy.
        stand.feed->refresh()->startUpLoading();
        QVERIFY(!stand.feed->refresh()->isBusy());

        stand.feed->chooseAtIndex(0);
        QVERIFY(!stand.feed->refresh()->isBusy()); // it has posts to show
        stand.feed->refresh()->startReloading();
        QVERIFY(stand.rests());
        QCOMPARE(stand.shown(), QStringList{"a"});
        // The square's cursor moves on although its posts stayed.
        QCOMPARE(UserDefaults::standard().text("HDSquarePacketData"), "next");
    }

    void titleMenuSwitchesTheList()
    {
        FeedStand stand;
        QVERIFY(stand.opensWith({postObject("a")}));
        // The number of people online arrives on its own, so the test waits for it. It must not
        // appear beside the forum's title, only beside the square's.
        QTRY_COMPARE(UserDefaults::standard().integer("HDContent"), 37);
        QVERIFY(!stand.phone.item("(37人在线)"));
        QVERIFY(stand.phone.tap(forumTitle) && stand.phone.holds("choose " + forumTitle));
        stand.phone.picture("feed-title-menu");
        // Has to be ready before the tap, since choosing the other list loads it.
        stand.offer(ofSquare, {postObject("other")});
        QVERIFY(stand.phone.tap("choose 广场") && stand.phone.sees("(37人在线)"));

        const HDMenuView *menu = stand.feed->findChild<HDMenuView *>();
        // A press during the closing animation must not open the menu again: it is still open but
        // no longer extended. Advancing the clock by 300 ms ends the animation.
        stand.feed->nav()->part(CustomNav::Title)->press(); // while it closes
        QVERIFY(menu->isOpen() && !menu->isExtended());
        Clock::advance(300);
        QVERIFY(!menu->isOpen() && stand.phone.sees("text of other") && !stand.phone.item("text of a"));

        // A tap beside the open menu closes it and leaves the chosen list as it is.
        QVERIFY(stand.phone.tap("广场") && stand.phone.tap("beside the title menu"));
        QVERIFY(!menu->isExtended() && stand.feed->isPublicSquare());
        stand.answer("GetOnlineUserCount", {{"Content", "0"}});
        // The new page starts in the public square, so the choice outlives the page. A count of 0
        // takes the number away from the title.
        stand.open();
        QVERIFY(stand.feed->isPublicSquare() && stand.phone.losesSight("(37人在线)"));
    }

    void doubleClickOpensTheTitleMenu()
    {
        FeedStand stand;
        QVERIFY(stand.opensWith({postObject("a")}) && stand.phone.holds(forumTitle));
        const QQuickItem *title = stand.phone.item(forumTitle);
        const QPoint middle = title->mapToScene({title->width() / 2, title->height() / 2}).toPoint();
        // A double click holds two presses; the second must not close what the first opened.
        QTest::mouseDClick(stand.phone.view(), Qt::LeftButton, {}, middle);
        QVERIFY(stand.feed->findChild<HDMenuView *>()->isExtended());
    }

    void otherListShowsFromItsBeginning()
    {
        FeedStand stand;
        QJsonArray posts, others;
        for (int number = 10; number < 30; ++number) {
            posts << postObject(u"mine%1"_s.arg(number), number);
            others << postObject(u"other%1"_s.arg(number), number);
        }
        // Goes straight into the store, so the other list has rows to show at the moment of the
        // switch.
        postStore().handl_HTTP_API_GetKQSInfo(others, SquareMode::PublicSquare);
        QVERIFY(stand.opensWith(posts));
        const QQuickItem *list = stand.phone.item("square feed");
        QVERIFY(stand.phone.sees("text of mine10"));
        // Scrolls the first list away from its top; without this the offset of 0 below would prove
        // nothing.
        stand.phone.turnWheel(9);
        QVERIFY(stand.phone.losesSight("text of mine10"));
        stand.feed->chooseAtIndex(0);
        QVERIFY(stand.phone.sees("text of other10"));
        QCOMPARE(list->property("offset").toDouble(), 0.0);
    }

    // The forum's reload is held while the reader changes lists. Its late reply must reach the
    // forum's stored posts without replacing the rows on screen.
    void replyBelongsToTheListThatAsked()
    {
        FeedStand stand;
        QVERIFY(stand.opensWith({postObject("a")}));
        stand.holdsRequests = true;
        stand.feed->refresh()->startReloading();
        stand.feed->chooseAtIndex(0);
        stand.offer(ofSquare, {postObject("other")});
        // Lets the later request through first; the plain release below then frees the forum's.
        stand.release(1);
        QVERIFY(stand.phone.sees("text of other"));
        stand.offer(ofForum, {postObject("b")});
        stand.release();
        QTRY_COMPARE(stand.listed(SquareMode::Forum), QStringList{"b"});
        QVERIFY(stand.rests());
        QCOMPARE(stand.shown(), QStringList{"other"});
    }

    // Runs once with a further page and once with a reload as the older request. Its reply arrives
    // after a newer one and must change neither the posts nor the cursor.
    void overtakenPageIsDropped()
    {
        for (const auto ask : {&RefreshList::startUpLoading, &RefreshList::startReloading}) {
            FeedStand stand;
            QVERIFY(stand.opensWith({postObject("a")}));
            stand.holdsRequests = true;
            (stand.feed->refresh()->*ask)();
            // Leaving ends the page's wait, which lets the reload below send a second request
            // while the first is still held.
            stand.navigation->push(new ViewController, false); // who leaves no longer waits for it
            stand.navigation->pop(false);
            stand.feed->refresh()->startReloading();
            stand.offer(ofForum, {postObject("new")}, true, "after new");
            stand.release(1);
            QVERIFY(stand.phone.sees("text of new"));
            stand.offer(ofForum, {postObject("old", 9)}, true, "after old");
            stand.release();
            // Waits until the store has no child objects left, so the checks below look at the
            // final state.
            QTRY_VERIFY(postStore().children().isEmpty());
            QCOMPARE(stand.listed(SquareMode::Forum), QStringList{"new"});
            QCOMPARE(UserDefaults::standard().text("HDPrivatePacketData"), "after new");
        }
    }

    void halfTypedCommentStaysWithItsPost()
    {
        FeedStand stand;
        stand.logIn();
        QVERIFY(stand.opensWith({postObject("a", 1), postObject("b", 2)}));
        QVERIFY(stand.phone.tap("bubble:b") && stand.phone.tap("评论") &&
                stand.phone.type("emoticon keyboard", "写了一半"));
        // The refresh puts a post on top, so b moves from row 1 to row 2 while its comment is
        // being written.
        stand.offer(ofForum, {postObject("new", 0), postObject("a", 1), postObject("b", 2)});
        stand.feed->refresh()->startReloading();
        stand.push(message(2, "甲", 0));
        QVERIFY(stand.phone.sees("text of new") && stand.phone.sees("1条新消息") && stand.rests());

        // Listens only from here, after the refresh and the pushed message, so that the comment
        // alone is counted.
        QSignalSpy changedRows(stand.feed->posts(), &QAbstractItemModel::dataChanged);
        stand.accept("AddComment");
        stand.phone.press(Qt::Key_Return);
        QVERIFY(changedRows.wait());
        QCOMPARE(stand.stored("b")->comments.value(0).cometContent, "写了一半");
        // The rows are new, a, b: one change, at row 2, means that the comment followed its post
        // and not its old position.
        QVERIFY(changedRows.size() == 1 && changedRows[0][0].toModelIndex().row() == 2);
    }

    void copyLabelGoesAtTheNextTouchOrScroll()
    {
        FeedStand stand;
        QVERIFY(stand.opensWith({postObject("a")}) && stand.phone.holds("text of a"));
        // The label must go wherever the touch lands, on a post or on the empty space under the
        // list.
        const QPoint onThePost(280, 76), belowTheList(160, 480);
        for (const QPoint &place : {onThePost, belowTheList}) {
            stand.feed->actions()->copyViewIsShow({.noticeid = "a"});
            QVERIFY(stand.phone.sees("复制"));
            // Presses without moving or letting go, so the label has to vanish at the touch
            // itself, before the release below.
            stand.phone.drag(place, place);
            QVERIFY(stand.phone.losesSight("复制"));
            stand.phone.release(place);
        }
        stand.feed->actions()->copyViewIsShow({.noticeid = "a"});
        stand.phone.turnWheel(1, belowTheList);
        QVERIFY(stand.phone.losesSight("复制"));
    }

    void messagesJoinThePostAndAreListed()
    {
        FeedStand stand;
        QVERIFY(stand.opensWith({postObject("a")}));
        const HDMicroshareViewController second; // as behind 更多, above the bar's
        // Mixes a bare less-than sign, an emoticon code, a link, a phone number and thirty more
        // characters, enough to need more than one line.
        const QString longWords =
            "x<y[express_2] 看 http://example.com/a 或者打 13800000002，" + QString(30, u'好');
        for (const QJsonObject &pushed : {message(1, "甲", 3, "好看"), message(1, "丙", 1, longWords),
                                          message(2, "乙", 2), message(3, "丁", 4, {}, "")})
            stand.push(pushed);
        QVERIFY(stand.phone.holds("4条新消息") && stand.phone.sees("甲:好看") && stand.phone.sees("乙"));
        // Both messages of type 1 become comments and the one of type 2 a support. The message of
        // type 3 names no post and adds to neither.
        QVERIFY(stand.stored("a")->comments.size() == 2 && stand.stored("a")->supports.size() == 1);
        stand.phone.picture("feed-new-messages");

        QVERIFY(stand.phone.tap("4条新消息") && stand.phone.holds("新消息") && stand.phone.sees("赞") &&
                stand.phone.sees("好看"));
        stand.phone.picture("new-messages");
        const auto *list = qobject_cast<HDNewMessListViewController *>(stand.navigation->top());
        const QAbstractItemModelTester tester(list->rows());
        QStringList names;
        for (const HDNewMessListViewCell &row : list->rows()->records())
            names += row.title + (row.height > 42 ? "+" : "");
        // They were pushed 3, 1, 2 and 4 minutes old and are listed newest first. The plus marks a
        // row higher than 42, which only the long text needs.
        QCOMPARE(names, QStringList({"丙+", "乙", "甲", "丁"}));
        // This message has no post id, so the tap must leave the list on top.
        QVERIFY(stand.phone.tap("message of 丁") && list->isOnTop());
        QVERIFY(stand.phone.tap("好看") && stand.phone.holds("详情"));
        // Opening the list counts as reading: the feed and the stored messages are both empty
        // afterwards.
        QVERIFY(stand.feed->newMessages().isEmpty() && HDUserDefault::messageCenterNews().isEmpty());
    }

    void singleMessageOpensItsPost()
    {
        FeedStand stand;
        // Pushed before any page exists and without a post id. The tap takes the notice away but
        // opens nothing.
        stand.push(message(2, "甲", 0, {}, ""));
        QVERIFY(stand.opensWith({}) && stand.phone.tap("1条新消息") && stand.phone.losesSight("1条新消息"));
        QVERIFY(stand.feed->isOnTop());
        stand.push(message(2, "甲", 0));
        // The feed has no posts at all here; the id in the message is enough to open the details.
        QVERIFY(stand.phone.tap("1条新消息") && stand.phone.holds("详情"));
    }

    void facadeKeepsItsFeed()
    {
        FeedStand stand;
        HDSquare &facade = HDSquare::sharedHDSquare();
        facade.setNavColor(Qt::white);
        facade.pushMicroshareOnParentController(stand.navigation);
        // Becomes null when the page is deleted, so the test can see that the pop below leaves the
        // page alive and that giving it up destroys it.
        const QPointer<HDMicroshareViewController> feed = facade.principalController();
        QVERIFY(stand.phone.holds(forumTitle) && feed->isOnTop() && feed->nav()->isWhite() &&
                !stand.phone.item("back"));
        stand.navigation->pop(false);
        facade.presentMicroshareOnParentController(stand.navigation);
        QVERIFY(stand.phone.holds(forumTitle) && feed->isOnTop());
        // The facade is shared by the whole process, so its page and colour are put back for the
        // tests that follow.
        facade.setPrincipalController(nullptr);
        facade.setNavColor({});
        QTRY_VERIFY(!feed);
    }
};

// The test class is defined in a source file, so the moc output has to be included after it.
NEWS_TEST(TestSquareFeed)
#include "tst_squarefeed.moc"
