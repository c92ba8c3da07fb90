/*
 * Drives the screen with all comments of an article against a platform whose answers are lined up
 * beforehand. A test queues the answers, opens the screen, acts through the phone or the list, and
 * checks rows, toasts and request bodies. Paging hangs on two things: a page of 20 means that
 * there may be more, and the time of its last kept comment tells the platform where to go on.
 * Sending a comment loads the list afresh from its first page.
 */
#include "CommentsStand.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <comments/CheckAllCommentViewController.h>
#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>

namespace {

// So many comments "<letter>0", "<letter>1" …, the last of them written at that time.
QJsonArray page(const QString &letter, int count, const QString &lastTime = "/Date(1+0800)/")
{
    // Builds as many entries as asked for: 20 of "a" are "a0" to "a19". The count must be at least
    // 1, because the last entry is added in any case.
    QJsonArray comments;
    for (int number = 0; number < count - 1; ++number) comments << entry(letter + QString::number(number));
    comments << entry(letter + QString::number(count - 1), {{"CommentTime", lastTime}});
    return comments;
}

// The answer has to be queued before the call, since the screen loads once it is shown. Returns
// null if the list is still busy when the wait runs out.
CheckAllCommentViewController *open(CommentsStand &stand)
{
    auto *screen = new CheckAllCommentViewController(stand.news);
    // Checks the model's consistency whenever it signals a change. The screen is its parent, so
    // both go together.
    new QAbstractItemModelTester(screen->comments(), screen);
    stand.navigation->push(screen, false);
    return QTest::qWaitFor([&] { return !screen->tableView()->isBusy(); }) ? screen : nullptr;
}

} // namespace

class TestAllComments : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void firstPageFailsAndIsEmpty();
    void pagesGoOnWhileTheyAreFull();
    void collapsingScrollsToTheComment();
    void sendingReloadsTheList();
    void reloadDropsAnEarlierNextPage();
    void eachTargetHasItsOwnText();
    void onlyTheScreenOnDisplayAnswers();
};

void TestAllComments::firstPageFailsAndIsEmpty()
{
    CommentsStand stand;
    QVariantList counts;
    NotificationCenter::instance().observe(
        Notifications::commentsLoaded, &stand.platform,
        [&](const Notification &posted) { counts << posted.userInfo["key1"]; });
    stand.platform.fail(query, {platform::Failure::RefusalWithMessage, 200, "服务维护中"}, 1);
    auto *screen = open(stand);
    QCOMPARE(stand.toasts(), QStringList("服务维护中"));
    // A refusal that brings a message shows that message; this one brings none and falls back to a
    // general text.
    stand.platform.fail(query, {platform::Failure::Refusal}, 1);
    QVERIFY(stand.phone.tap("数据加载失败啦！点击页面刷新"));
    QTRY_COMPARE(Hud::texts(), QStringList("获取数据失败"));
    Hud::hideAll();
    // The first page is asked for without a "datetime"; the requests for later pages carry one.
    QCOMPARE(stand.asked(query), QJsonObject({{"commentCount", 0}, {"replyCount", 20}, {"newold", 1}}));

    stand.offer({}, 0);
    QVERIFY(stand.phone.tap("数据加载失败啦！点击页面刷新"));
    // A load that fails posts no count: two failures and one empty list leave a single 0.
    QTRY_COMPARE(counts, QVariantList{0});
    QVERIFY(stand.phone.sees("您还没有发表评论"));
    QVERIFY(!screen->tableView()->isHaveMoreData());
    stand.phone.picture("all-comments-empty");

    QVERIFY(stand.phone.tap("写评论"));
    QVERIFY(screen->textView()->isFirstResponder());
    stand.offer({}, 0);
    QVERIFY(stand.phone.tap("您还没有发表评论"));
    QVERIFY(!screen->textView()->isFirstResponder());
    stand.phone.swipe(200, 0);
    QVERIFY(stand.phone.losesSight("all comments"));
}

void TestAllComments::pagesGoOnWhileTheyAreFull()
{
    CommentsStand stand;
    stand.offer(page("a", 20, "/Date(20+0800)/"));
    auto *screen = open(stand);
    RefreshList *list = screen->tableView();
    const auto next = [&] {
        list->startUpLoading();
        return QTest::qWaitFor([&] { return !list->isBusy(); });
    };
    // The next page fails without a toast, and the point to go on from does not move: the third
    // call asks with the time 20 again.
    stand.platform.fail(query, {platform::Failure::Status}, 1);
    QVERIFY(next());
    QCOMPARE(Hud::texts(), QStringList());
    // More than was asked for is left for the page after it.
    QJsonArray tooMany = page("b", 20, "/Date(40+0800)/");
    // 10'020 entries arrive and 20 are kept. The next request therefore carries 40, the time of
    // "b19", and not 1, the time of the last entry received.
    for (const QJsonValue comment : page("later", 10'000)) tooMany.append(comment);
    stand.offer(tooMany);
    QVERIFY(next());
    QCOMPARE(stand.asked(query, 3),
             QJsonObject(
                 {{"datetime", "/Date(20+0800)/"}, {"commentCount", 0}, {"replyCount", 20}, {"newold", 1}}));
    // 19 entries are short of a full page, so this page is the last one: 20 + 20 + 19 = 59 rows.
    stand.offer(page("c", 19));
    QVERIFY(next());
    QCOMPARE(stand.asked(query, 4)["datetime"], "/Date(40+0800)/");
    QCOMPARE(screen->comments()->count(), 59);
    QCOMPARE(list->footer()->title(), "已是最后一页");

    stand.offer(page("a", 19));
    QVERIFY(!open(stand)->tableView()->isHaveMoreData());
}

void TestAllComments::collapsingScrollsToTheComment()
{
    CommentsStand stand;
    QJsonArray comments = page("c", 12);
    // The comment is not the first row, so that a jump to the very top of the list would not pass
    // for scrolling to the comment.
    comments.insert(1, commentWith("a", 12));
    stand.offer(comments);
    QVERIFY(open(stand));
    QVERIFY(stand.phone.tap("展开全部评论"));
    QVERIFY(stand.phone.sees("A4 回复 A : a4"));
    QVERIFY(stand.phone.sees("4"));
    stand.phone.turnWheel(3);
    // The head of the comment must be out of sight first; otherwise seeing it after the folding
    // would prove nothing.
    QVERIFY(stand.phone.losesSight("A: a"));
    QVERIFY(stand.phone.tap("收起"));
    QVERIFY(stand.phone.sees("A: a"));
    QTRY_COMPARE(stand.phone.item("A: a")->mapToScene({}), QPointF(57, 64 + 20));
    QVERIFY(!stand.phone.item("A4 回复 A : a4"));
}

void TestAllComments::sendingReloadsTheList()
{
    CommentsStand stand;
    stand.offer({commentWith("a", 4)});
    auto *screen = open(stand);
    screen->readMoreSubComments("a");
    // An answer to a reply, an answer to the comment and a new comment. Undefined stands for a key
    // that is absent from the body. A new comment carries its own writer as toUserId.
    const struct
    {
        QString button, waiting, done;
        QJsonValue commentId, parentId, toUserId;
    } sends[] = {
        {"answer:A2 回复 A : a2", "回复评论中...", "回复评论成功", "a2", "a", "a2's"},
        {"answer:A: a", "回复评论中...", "回复评论成功", "a", "a", "a's"},
        {"写评论", "发送评论中...", "发送评论成功", QJsonValue::Undefined, QJsonValue::Undefined, "guest"}};
    int calls = 0;
    for (const auto &send : sends) {
        QVERIFY(stand.phone.tap(send.button));
        QVERIFY(stand.phone.type("comment field", "好"));
        QCOMPARE(screen->textView()->locationBtn()->isHidden(), send.commentId.isString());
        stand.accept(entry("x"));
        // Each round adds an entry with a new number, so "1: 1", "2: 2" and "3: 3" can come from
        // nothing but the reloaded list.
        stand.offer({commentWith("a", 4), entry(QString::number(++calls))});
        QVERIFY(stand.phone.tap("send"));
        QCOMPARE(Hud::texts(), QStringList(send.waiting));
        QVERIFY(stand.phone.sees(u"%1: %1"_s.arg(calls)));
        QCOMPARE(stand.toasts(), QStringList(send.done));
        const QJsonObject body = stand.asked(sending, calls);
        QCOMPARE(body["commentId"], send.commentId);
        QCOMPARE(body["parentId"], send.parentId);
        QCOMPARE(body["toUserId"], send.toUserId);
        QCOMPARE(stand.asked(query), QJsonObject({{"commentCount", 20}, {"replyCount", 100}, {"newold", 1}}));
        // The reload folds the comment again, which was unfolded before the first send, and the
        // input bar is gone.
        QVERIFY(!screen->comments()->at(0).unfolded && !stand.phone.item("comment bar"));
    }
}

void TestAllComments::reloadDropsAnEarlierNextPage()
{
    CommentsStand stand;
    stand.offer(page("a", 20));
    auto *screen = open(stand);
    stand.phone.swipe(0, -300);
    QVERIFY(stand.phone.losesSight("A0: a0"));
    QVERIFY(stand.phone.tap("写评论"));
    stand.accept(entry("x"));
    stand.offer(page("new", 20));
    // The next page is asked for while the first one is on its way.
    bool asked = false;
    connect(&stand.platform, &platform::Platform::answered, screen, [&](const platform::Request &request) {
        // The function is compared first, so the answer to the sending does not use up the one
        // shot.
        if (request.function != query || std::exchange(asked, true)) return;
        stand.offer(page("late", 20));
        screen->tableView()->startUpLoading();
    });
    stand.send(screen->textView(), "好");
    QVERIFY(stand.phone.holds("NEW0: new0"));
    QVERIFY(!screen->tableView()->isBusy());
    // The late page must be dropped. Had it been appended, 40 rows would stand here.
    QCOMPARE(screen->comments()->count(), 20);
}

void TestAllComments::eachTargetHasItsOwnText()
{
    CommentsStand stand;
    stand.offer({entry("a"), entry("b")});
    auto *screen = open(stand);
    QVERIFY(stand.phone.tap("answer:A: a"));
    QVERIFY(stand.phone.type("comment field", "给A"));
    QVERIFY(stand.phone.tap("all comments")); // in the blank below the rows
    QVERIFY(!screen->textView()->isFirstResponder());
    QVERIFY(stand.phone.item("send") && !stand.phone.item("share") && !stand.phone.item("place"));
    QVERIFY(stand.phone.tap("answer:A: a"));
    QCOMPARE(screen->textView()->text(), "给A");

    QVERIFY(stand.phone.tap("answer:B: b"));
    QCOMPARE(screen->textView()->text(), "");
    stand.platform.fail(sending, {platform::Failure::NoAnswer}, 1);
    stand.send(screen->textView(), "给B");
    QTRY_COMPARE(Hud::texts(), QStringList("回复评论失败"));
    // The new comment comes first: neither the failed text for B nor the unsent one for A may turn
    // up in it. Then each of the two is back with its own target.
    for (const auto &[button, text] :
         {std::pair{"写评论", ""}, {"answer:B: b", "给B"}, {"answer:A: a", "给A"}}) {
        QVERIFY(stand.phone.tap(button));
        QCOMPARE(stand.phone.item("comment field")->property("text"), text);
    }
}

// The three screens hold the same comment, so a tap on its reply could be taken up by each of
// them. Just the one on top may get an input bar.
void TestAllComments::onlyTheScreenOnDisplayAnswers()
{
    CommentsStand stand;
    for (int screen = 0; screen < 3; ++screen) stand.offer({commentWith("a", 1)});
    auto *below = open(stand), *covered = open(stand);
    auto *above = new CheckAllCommentViewController(stand.news);
    stand.phone.window()->lay(new NavigationController(above));
    QVERIFY(QTest::qWaitFor([&] { return above->comments()->count() == 1; }));
    QVERIFY(stand.phone.tap("answer:A1 回复 A : a1"));
    QVERIFY(above->textView() && !covered->textView() && !below->textView());
}

NEWS_TEST(TestAllComments)
#include "tst_allcomments.moc"
