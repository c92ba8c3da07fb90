/*
 * Drives two screens, the page of one post and the page of one user, through a simulated phone and
 * checks what they show, request and keep. PagesStand scripts the service's answers, pushes a page
 * and waits for its data; a test then taps, pulls or logs in and compares the screen, the
 * timeline's rows and the request that went out. An answer has to be queued before the step that
 * asks for it. Tests about timing set holdsRequests and let the held requests out later with
 * release().
 */
#include "../SquareStand.h"
#include "Elsewhere.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QSignalSpy>
#include <core/doors/ChatDoors.h>
#include <numeric>
#include <session/SessionNames.h>
#include <square/actions/PostService.h>
#include <square/posts/HDParticularsViewController.h>
#include <square/posts/HDSquareDetailController.h>

namespace {

const QString byId = "GetKQSInfoById", byUser = "GetKQSInfoByUser";
const QString userInfo = "GetUserBasicInfoNew", userLevel = "GetUserKQLevelByUserID";
// noId is sent as LastId when the timeline has no post to continue from: on the first load, and
// again after its last post was deleted.
const QString noId = "00000000-0000-0000-0000-000000000000", poorNetwork = "您的网络不太好哦！";
// The parts are the user id, what the opener already knows of the profile, and the app that is
// handed on to the chat.
const UserVisit visitOfYe{"ye", {"叶", "http://nowhere.localhost/ye", "ye"}, "her app"};
// Posts are dated by their age in minutes, so postObject("c", day) is one day old and gets a date
// mark of its own.
constexpr int day = 24 * 60;

// "reader" is the account that logIn() signs in, so such a post gets its delete button after a
// login. The id is set last and replaces a UserId passed in more.
QJsonObject ownPost(const QString &id, int minutes = 0, QJsonObject more = {})
{
    more["UserId"] = "reader";
    return postObject(id, minutes, more);
}

// Numbers run from 0, so comments(600) ends with "remark 599"; the tests find an entry on the
// screen by that text.
QJsonArray comments(int count)
{
    QJsonArray made;
    for (int number = 0; number < count; ++number)
        made += QJsonObject{{"Id", QString::number(number)},
                            {"UserId", "ye"},
                            {"UserName", "叶"},
                            {"CometContent", u"remark %1"_s.arg(number)}};
    return made;
}

// The entries share one UserId and differ by name, so they are looked up by name, as in
// "praiser:fan0".
QJsonArray praises(int count)
{
    QJsonArray made;
    for (int number = 0; number < count; ++number)
        made += QJsonObject{
            {"Id", QString::number(number)}, {"UserId", "fan"}, {"UserName", u"fan%1"_s.arg(number)}};
    return made;
}

// Counts the descendants without the item itself: the sum starts with the number of direct
// children and adds the result for each of them. An item with two children, one of which has three
// childless ones, gives 2 + 3 + 0 = 5. The item must not be null.
qsizetype itemsBelow(const QQuickItem *item)
{
    const QList<QQuickItem *> children = item->childItems();
    return std::accumulate(children.begin(), children.end(), children.size(),
                           [](qsizetype sum, const QQuickItem *child) { return sum + itemsBelow(child); });
}

// A second call of visit() or showsDetail() pushes another page and leaves the earlier one below
// it on the stack, while page and detail move on to the new one.
class PagesStand : public SquareStand
{
public:
    void say(const QString &function, const QString &body)
    {
        // Failure::Body carries an arbitrary reply, so with status 200 it serves for good answers
        // too. The closing 1 limits it to one request; a further load needs a further call.
        platform.fail(function, {platform::Failure::Body, 200, body}, 1);
    }
    void offer(const QJsonArray &posts) { say(byUser, QJsonDocument(posts).toJson()); }

    bool showsDetail(const QJsonObject &post)
    {
        answer(byId, post);
        detail = new HDSquareDetailController(post["Id"].toString());
        navigation->push(detail, false);
        // True means that the page holds a post, not merely that it has opened.
        return Phone::waitFor([this] { return detail->notice().has_value(); });
    }
    void visit(const UserVisit &whom)
    {
        page = new HDParticularsViewController(whom);
        // The tester belongs to the page and watches the timeline as long as the page lives, so a
        // model signal that breaks Qt's rules fails the test.
        new QAbstractItemModelTester(page->timeline(), page);
        navigation->push(page, false);
    }
    // Waits for the header: level "22" shows that the level has come, and a mood that the profile
    // has. An empty Description is enough for this, because the header then puts its own words in
    // place of the mood. The posts are not part of the condition.
    bool visits(const UserVisit &whom, const QJsonArray &posts,
                const QJsonObject &user = {{"Description", ""}})
    {
        offer(posts);
        answer(userInfo, user);
        answer(userLevel, {{"Level", 22}});
        visit(whom);
        return Phone::waitFor(
            [this] { return page->header()->userLevel() == "22" && !page->header()->userMood().isEmpty(); });
    }
    bool pull(UserTimeline::Pager pager)
    {
        pager == UserTimeline::Newer ? page->refresh()->showRefreshHeader(false)
                                     : page->refresh()->startUpLoading();
        // True means that the control has come to rest, not that posts have arrived: while
        // requests are held the pull ends as well, and the rows change at a later release().
        return Phone::waitFor([this] { return !page->refresh()->isBusy(); });
    }
    // The ids of the timeline; a post that shows its date has a "*".
    QString rows() const
    {
        QStringList ids;
        for (const PostRow &row : page->timeline()->records())
            ids += row.postId() + (row.showsDate ? "*" : "");
        return ids.join(' ');
    }
    bool comment(const QString &post, const QString &text)
    {
        accept("AddComment");
        if (!phone.tap("bubble:" + post) || !phone.tap("评论") || !phone.type("emoticon keyboard", text))
            return false;
        // Return sends the text. The keyboard closing is the sign waited for; the comment itself
        // may reach the page later.
        phone.press(Qt::Key_Return);
        return phone.losesSight("emoticon keyboard");
    }
    // For a login while a page is open: logIn() changes the session, and the notification tells
    // the open pages about it.
    static void logInNow()
    {
        logIn();
        NotificationCenter::instance().post(Notifications::loginIn);
    }

    // Has to stay above phone, whose initialiser uses it. The empty controller at the bottom gives
    // "back" a screen to return to.
    NavigationController *navigation = new NavigationController(new ViewController);
    Phone phone{navigation};
    // The QPointer turns null when the page is deleted, which is how lateDeletionClosesOnlyItsPage
    // sees it go.
    QPointer<HDSquareDetailController> detail;
    HDParticularsViewController *page = nullptr;
};

// Builds the whole request expected for posts of "ye". pager is 0 for the first load and for newer
// posts, 1 for older ones; time and lastId name the post at that end of the list. LoginUserId is
// read at the call, so the login state must be the one the request was made in.
QJsonObject pageRequest(int pager, const QString &time, const QString &lastId)
{
    return {{"UserId", "ye"},
            {"param", QJsonObject{{"KQSInfoTime", time},
                                  {"KQSInfoPager", pager},
                                  {"AppId", HDUserDefault::appId()},
                                  {"LoginUserId", HDUserDefault::userId()},
                                  {"PageCount", 20},
                                  {"LastId", lastId}}}};
}

} // namespace

// The page of one post, and the page of one user.
class TestPostPages : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void detailSaysWhyThereIsNoPost_data()
    {
        QTest::addColumn<int>("status");
        QTest::addColumn<QString>("reply");
        QTest::addColumn<QString>("words");
        const QString gone = "您查看的分享内容已删除", failed = "网络错误";
        QTest::newRow("null") << 200 << "null" << gone;
        QTest::newRow("a list") << 200 << "[]"
                                << "您查看的分享内容为空";
        QTest::newRow("a page") << 200 << "<html>" << failed;
        QTest::newRow("an error") << 200 << R"({"Message":"no"})" << failed;
        // The same null means "deleted" with status 200; with 401 it must give the failure words,
        // so the status counts before the body.
        QTest::newRow("an expired session") << 401 << "null" << failed;
    }
    void detailSaysWhyThereIsNoPost()
    {
        QFETCH(int, status);
        QFETCH(QString, reply);
        QFETCH(QString, words);
        PagesStand stand;
        // The store already has post "a", so a page that fell back on it would show the post
        // instead of the words.
        postStore().handl_HTTP_API_GetKQSInfo({postObject("a")}, SquareMode::Forum);
        stand.platform.fail(byId, {platform::Failure::Body, status, reply}, 1);
        stand.navigation->push(SquareRouter::detailPage("a"), false);
        QVERIFY(stand.phone.sees(words) && !stand.phone.item("post:a"));
        QCOMPARE(stand.asked(byId), QJsonObject({{"KQSInfoId", "a"}}));
        // The failure was queued for one request, so the tap on the words makes a second request
        // that gets this answer.
        stand.answer(byId, postObject("a"));
        QVERIFY(stand.phone.tap(words) && stand.phone.sees("text of a") && !stand.phone.item(words));
        QVERIFY(stand.phone.tap("back") && stand.phone.losesSight("详情"));
    }

    void detailWithoutThePlatform()
    {
        PagesStand stand;
        stand.platform.close();
        stand.navigation->push(SquareRouter::detailPage("a"), false);
        // The service is closed while the device still counts as online, which gives one text;
        // going offline gives the next page another.
        QVERIFY(stand.phone.sees("网络错误") && stand.goOffline());
        stand.navigation->push(SquareRouter::detailPage("a"), false);
        QVERIFY(stand.phone.sees("当前网络未连接，您只能使用部分功能"));
        stand.phone.picture("detail-offline");
    }

    void detailActsForWhoeverLogsInThere()
    {
        PagesStand stand;
        QVERIFY(stand.showsDetail(ownPost("a", 0, {{"Comment", comments(6)}})));
        // The post is the reader's own, but nobody is logged in yet, so there is no delete button
        // and the praise leads to a login.
        QVERIFY(stand.phone.tap("bubble:a") && stand.phone.tap("赞") && !stand.phone.item("删除"));
        QCOMPARE(stand.logins, 1);
        stand.logInNow();
        QVERIFY(stand.phone.sees("删除") && stand.comment("a", "mine"));
        QCOMPARE(stand.asked("AddComment")["dto"][u"UserName"], "阿树");
        // Six comments from the service and the new one make seven.
        QTRY_COMPARE(stand.detail->notice()->comments.size(), 7);

        QVERIFY(stand.phone.tap("bubble:a") && stand.phone.holds("postPopUp"));
        QTest::mouseClick(stand.phone.view(), Qt::LeftButton, {}, {160, 550});
        QVERIFY(stand.phone.losesSight("postPopUp"));
    }

    void detailMakesOnlyWhatIsNearTheScreen()
    {
        PagesStand stand;
        // 600 comments and 600 praises are 1,200 entries. With just two items for each there would
        // be 2,400 below the post, so the limit of 2,000 is kept by building entries near the
        // screen and leaving out the rest.
        QVERIFY(
            stand.showsDetail(postObject("a", 0, {{"Comment", comments(600)}, {"Support", praises(600)}})));
        QQuickItem *list = stand.phone.item("post detail");
        // Moves the list by step at each poll until the named entry has been built; a negative
        // step goes up. An entry far away has no item yet, so it cannot be found without
        // scrolling.
        const auto scrollsTo = [&](const QString &name, double step) {
            return Phone::waitFor([&] {
                list->setProperty("contentY", list->property("contentY").toDouble() + step);
                return stand.phone.item(name) != nullptr;
            });
        };
        QVERIFY(stand.phone.sees("praiser:fan0") && itemsBelow(stand.phone.item("post:a")) < 2'000);
        // Counted again at the far end, because the entries passed on the way have to be given up.
        QVERIFY(scrollsTo("叶:remark 599", 400) && itemsBelow(stand.phone.item("post:a")) < 2'000);
        QVERIFY(scrollsTo("叶:remark 0", -400) && scrollsTo("praiser:fan0", -400));
    }

    void lateDeletionClosesOnlyItsPage()
    {
        PagesStand stand;
        stand.logIn();
        QVERIFY(stand.visits({"reader"}, {ownPost("a"), ownPost("b", 1)}) && stand.showsDetail(ownPost("a")));
        stand.accept("DelKQSInfo");
        // Holding starts once both pages have loaded, so it is the deletion that waits while two
        // more screens go on top. The detail page then has to leave from the middle of the stack.
        stand.holdsRequests = true;
        QVERIFY(stand.phone.tap("删除") && stand.phone.tap("确定"));
        stand.navigation->push(elsewhere("lower"), false);
        stand.navigation->push(elsewhere("upper"), false);
        stand.release();
        // With a gone, b is the first row and carries the date.
        QTRY_COMPARE(stand.rows(), "b*");
        QVERIFY(stand.phone.holds("upper"));
        stand.navigation->pop();
        QVERIFY(stand.phone.holds("lower"));
        stand.navigation->pop();
        QVERIFY(stand.phone.holds("我的广场") && stand.phone.sees("text of b"));
        QTRY_VERIFY(!stand.detail);
    }

    void timelineFollowsItsDetailPages()
    {
        PagesStand stand;
        stand.logIn();
        const QJsonObject post = ownPost("a", 0, {{"Comment", comments(5)}});
        QVERIFY(stand.visits({"reader"}, {post}));
        stand.answer(byId, post);
        stand.accept("AddSupport");
        QVERIFY(stand.phone.tap("text of a") && stand.phone.holds("详情") && stand.comment("a", "mine"));
        QVERIFY(stand.phone.tap("bubble:a") && stand.phone.tap("赞") && stand.phone.sees("praiser:阿树"));
        QVERIFY(stand.phone.tap("back") && stand.phone.holds("查看更多评论"));
        const HDNoticeMain shown = stand.page->timeline()->at(0).post;
        // Five comments came and one was written, six in all; the timeline's copy is cut to five
        // and must keep the new one as the last.
        QCOMPARE(shown.comments.size(), 5);
        QCOMPARE(shown.comments.last().content, "mine");
        QCOMPARE(shown.supports.size(), 1);
        // The name belongs to the user whose page is already open, so no second page may be
        // pushed.
        QVERIFY(stand.phone.tap("阿树") && stand.page->isOnTop());

        stand.accept("DelKQSInfo");
        QVERIFY(stand.phone.tap("删除") && stand.phone.tap("确定") && stand.says("您已经删除成功"));
        QVERIFY(stand.phone.sees("暂无内容") && stand.phone.losesSight("post:a") && stand.page->isOnTop());

        stand.offer({ownPost("b")});
        QVERIFY(stand.pull(UserTimeline::Newer) && stand.phone.holds("post:b") &&
                !stand.phone.item("暂无内容"));
        QCOMPARE(stand.phone.item("post:b")->x(), 0);
        // The deletion left no newest post to name, so this refresh asks like a first load.
        QCOMPARE(stand.asked(byUser, 2)["param"][u"LastId"], noId);
    }

    // The timeline leaves its button enabled, and so a slow service can get a praise twice.
    void praiseThatWentOutTwiceStandsOnce()
    {
        PagesStand stand;
        stand.logIn();
        // The post is in the store as well as in the timeline, because the praise has to be
        // counted once in both copies.
        postStore().handl_HTTP_API_GetKQSInfo({postObject("a")}, SquareMode::Forum);
        QVERIFY(stand.visits(visitOfYe, {postObject("a")}));
        QSignalSpy confirmed(&PostService::instance(), &PostService::changed);
        stand.holdsRequests = true;
        for (int time = 0; time < 2; ++time)
            QVERIFY(stand.phone.tap("bubble:a") && stand.phone.tap("赞") &&
                    stand.phone.losesSight("postPopUp"));
        // One praise is answered at a time, and its confirmation awaited, so that the second one
        // meets a post that already has the first.
        for (int time = 1; time <= 2; ++time) {
            stand.accept("AddSupport");
            stand.release();
            QTRY_COMPARE(confirmed.size(), time);
        }
        QCOMPARE(stand.page->timeline()->at(0).post.supports.size(), 1);
        QCOMPARE(stand.stored("a")->supports.size(), 1);
    }

    void pagesFollowBothEndsOfTheList()
    {
        PagesStand stand;
        QVERIFY(stand.visits(visitOfYe, {postObject("b", 5), postObject("c", day)}));
        QCOMPARE(stand.asked(byUser), pageRequest(0, "/Date(3600000+0800)/", noId));

        stand.offer({postObject("c", day), postObject("d", 9 * day)});
        QVERIFY(stand.pull(UserTimeline::Older));
        // The service repeats c at the seam and both rows stay: they are not matched by id. The
        // second c shares the day of the first and so has no date mark.
        QTRY_COMPARE(stand.rows(), "b* c* c d*");
        QCOMPARE(stand.asked(byUser), pageRequest(1, minutesAgo(day), "c"));

        // The 7 is not an object and must be skipped without losing the posts around it.
        // Afterwards z heads the day, and b gives up its date mark.
        stand.offer({postObject("z", 1), 7, postObject("a", 2)});
        QVERIFY(stand.phone.holds("发消息"));
        stand.phone.swipe({160, 190}, {160, 480});
        QTRY_COMPARE(stand.rows(), "z* a b c* c d*");
        QTRY_COMPARE(stand.phone.item("timeline")->property("offset"), 0);
        QCOMPARE(stand.asked(byUser), pageRequest(0, minutesAgo(5), "b"));
        // The level was asked for when the page opened; loading more posts at either end must not
        // ask again.
        QCOMPARE(stand.platform.requests(userLevel).size(), 1);
    }

    void oneCursorGoesOutOnce()
    {
        PagesStand stand;
        QVERIFY(stand.visits(visitOfYe, {postObject("b", 5)}));
        stand.holdsRequests = true;
        // Two pulls of each kind while nothing is answered. The repeated ones must add no request,
        // so two releases bring c below b and then a above it.
        for (const auto pager :
             {UserTimeline::Older, UserTimeline::Older, UserTimeline::Newer, UserTimeline::Newer})
            QVERIFY(stand.pull(pager));
        stand.offer({postObject("c", 6)});
        stand.release();
        QTRY_COMPARE(stand.rows(), "b* c");
        stand.offer({postObject("a", 1)});
        stand.release();
        QTRY_COMPARE(stand.rows(), "a* b c");
        QCOMPARE(stand.asked(byUser, 3), pageRequest(0, minutesAgo(5), "b"));
    }

    // The page has room for the newest twenty, however many have come.
    void manyNewerPostsLeaveNoGap()
    {
        PagesStand stand;
        QVERIFY(stand.visits(visitOfYe, {postObject("b", day)}));
        stand.holdsRequests = true;
        QVERIFY(stand.pull(UserTimeline::Older) && stand.pull(UserTimeline::Newer));
        QJsonArray newest;
        for (int number = 0; number < 25; ++number) newest += postObject(u"new%1"_s.arg(number), number);
        stand.offer(newest);
        // The older request was held first and the newer one second; release(1) lets out the
        // second. Of its 25 posts new0 to new19 stay, and b goes as well, since posts could be
        // missing between new19 and b.
        stand.release(1);
        QTRY_COMPARE(stand.page->timeline()->count(), 20);

        stand.holdsRequests = false;
        stand.offer({postObject("between", 30), postObject("b", day)});
        QVERIFY(stand.pull(UserTimeline::Older)); // the first request for older posts has been given up
        // 20 rows and the two offered make 22. The request started from new19, 19 minutes old, so
        // "between" is not passed over.
        QTRY_COMPARE(stand.page->timeline()->count(), 22);
        QVERIFY(stand.rows().endsWith("new19 between b*"));
        QCOMPARE(stand.asked(byUser, 3), pageRequest(1, minutesAgo(19), "new19"));
    }

    void failuresLeaveTheTimeline()
    {
        PagesStand stand;
        QVERIFY(stand.visits(visitOfYe, {postObject("a")}) && stand.goOffline());
        QVERIFY(stand.pull(UserTimeline::Newer) && stand.says("网络链接出问题了，请您再试试"));
        QVERIFY(stand.pull(UserTimeline::Older) && stand.says(poorNetwork));
        QCOMPARE(stand.rows(), "a*");

        stand.visit(visitOfYe);
        // A page opened offline shows the name its opener knew and level 0, and must not claim
        // that the user has no posts.
        QVERIFY(stand.says(poorNetwork) && stand.phone.sees("叶") && stand.phone.sees("Lv0"));
        QVERIFY(!stand.page->showsNodata());
        QVERIFY(stand.phone.tap("back") &&
                Phone::waitFor([&] { return stand.navigation->screens().size() == 2; }));
    }

    void errorsAreNoPostsAndNoProfile()
    {
        const QString failure = "数据加载失败啦！点击页面刷新";
        PagesStand stand;
        for (const QString &function : {byUser, userInfo})
            stand.platform.fail(function, {platform::Failure::Body, 500, R"({"Message":"no"})"}, 1);
        stand.visit(visitOfYe);
        QVERIFY(stand.phone.sees(failure) && stand.phone.sees("叶") && !stand.phone.item("暂无内容"));
        // The level is asked for after the profile has arrived, so a failed profile means no
        // request for it.
        QVERIFY(stand.page->header()->userMood().isEmpty() && stand.platform.requests(userLevel).isEmpty());
        stand.phone.picture("user-page-failed");

        stand.offer({postObject("a")});
        stand.answer(userInfo, {{"Name", "叶"}, {"Description", "a mood"}});
        stand.answer(userLevel, {{"Level", 22}});
        QVERIFY(stand.phone.tap(failure) && stand.phone.sees("text of a") && stand.phone.sees("a mood") &&
                stand.phone.sees("Lv22") && !stand.phone.item(failure));

        // Where there was nothing, a failure takes the place of those words.
        stand.visits({.userId = "nobody"}, {});
        QVERIFY(stand.phone.sees("暂无内容"));
        stand.platform.fail(byUser, {platform::Failure::NoAnswer}, 1);
        stand.page->refresh()->startReloading();
        QVERIFY(stand.phone.sees(failure) && !stand.phone.item("暂无内容"));
    }

    void silentServiceHoldsNobody()
    {
        PagesStand stand;
        // "*" stands for every function, and without a count the silence lasts. The page has to
        // open and close while its requests hang.
        stand.platform.fail("*", {platform::Failure::Silence});
        stand.visit(visitOfYe);
        QVERIFY(stand.phone.sees("Ta的个人主页") && stand.phone.tap("back") &&
                stand.phone.losesSight("Ta的个人主页"));
    }

    void pageOfNobodyAsksForNoPosts()
    {
        PagesStand stand;
        // An empty user id ends the load before a request is made. The alert comes on opening and
        // again on the pull, which still has to finish.
        stand.visit({});
        QCOMPARE(stand.alert(), "提示|userId为空");
        QVERIFY(stand.phone.sees("Ta的个人主页") && stand.pull(UserTimeline::Older));
        QCOMPARE(stand.alert(), "提示|userId为空");
        QVERIFY(stand.phone.sees("佚名") && stand.platform.requests(byUser).isEmpty());
    }

    void loginMakesItTheOwnPage()
    {
        PagesStand stand;
        QVERIFY(stand.visits({"reader"}, {}) && stand.phone.sees("Ta的个人主页") &&
                stand.phone.holds("暂无内容"));
        QCOMPARE(stand.phone.item("暂无内容")->mapToScene({}).y(), 64 + 265);
        stand.logInNow();
        QVERIFY(stand.phone.sees("我的广场") && stand.phone.holds("暂无内容") && !stand.phone.item("发消息"));
        // From 329 to 479: on the own page the words stand 150 lower.
        QCOMPARE(stand.phone.item("暂无内容")->mapToScene({}).y(), 64 + 415);
    }

    void headerFallsBackOnWhatTheOpenerKnew()
    {
        PagesStand stand;
        // A blank name, a null icon and the text "<null>" count as missing. Name and icon then
        // come from the opener, the mood from the page's stock words.
        QVERIFY(stand.visits(visitOfYe, {},
                             {{"Name", " "}, {"HeadIcon", QJsonValue::Null}, {"Description", "<null>"}}));
        QVERIFY(stand.phone.sees("叶") && stand.phone.sees("这个家伙很懒，什么都没有留下"));
        QCOMPARE(stand.page->header()->userIconURL(), visitOfYe.particularUserInfo.headerIcon);
        QCOMPARE(stand.phone.item("Lv22")->mapToScene({}).x(), 153);

        const QString name = "<b>مرحبا</b>👨‍👩‍👧 一个很长很长的名字";
        // The file address is refused as an icon, and this opener gave a name alone, so the URL
        // stays empty. The 500 line breaks shrink to one space.
        QVERIFY(stand.visits({"x", {name}}, {},
                             {{"Name", name},
                              {"HeadIcon", "file:///etc/passwd"},
                              {"Description", "a" + QString(500, '\n') + "b"}}));
        QVERIFY(stand.phone.sees("a b") && stand.page->header()->userIconURL().isEmpty());
        QCOMPARE(stand.page->header()->nameWidth(), 107);
        stand.phone.picture("user-page-of-a-stranger");
    }

    void messageButtonLeadsToLoginChatOrProfile()
    {
        PagesStand stand;
        QStringList asked;
        // Notes what the page asks of the chat. Without an app it returns nullptr, and the page
        // must then apologise instead of pushing a screen.
        ChatDoors::open().chatWith = [&](const QString &user, const QString &name, const QString &,
                                         const QString &app) {
            asked = {user, name, app};
            return app.isEmpty() ? nullptr : elsewhere("chat");
        };
        QVERIFY(stand.visits(visitOfYe, {}) && stand.phone.tap("发消息") && stand.logins == 1 &&
                asked.isEmpty());
        stand.logIn();
        QVERIFY(stand.phone.tap("发消息") && stand.phone.holds("chat"));
        QCOMPARE(asked, QStringList({"ye", "叶", "her app"}));
        QVERIFY(stand.visits({"ye", visitOfYe.particularUserInfo}, {}) && stand.phone.tap("发消息"));
        QVERIFY(stand.says("十分抱歉，您暂时无法发送消息"));

        // The id is not the account's, but the profile is that of the logged-in user and a screen
        // is handed over; the button opens that screen, not a chat.
        QVERIFY(stand.visits({"former id", HDUserDefault::user(), {}, elsewhere("settings")}, {}));
        QVERIFY(stand.phone.tap("发消息") && stand.phone.holds("settings"));
        // Queued before going back, because the return makes the page ask for the profile again.
        stand.answer(userInfo, {{"Description", "a new mood"}});
        QVERIFY(stand.phone.tap("back") && stand.phone.sees("a new mood"));
        // The one settings screen made above opens a second time, so being popped must not destroy
        // it.
        QVERIFY(stand.phone.tap("发消息") && stand.phone.holds("settings"));
    }
};

// The moc include below has to follow the class, because Q_OBJECT is used in a .cpp.
NEWS_TEST(TestPostPages)
#include "tst_postpages.moc"
