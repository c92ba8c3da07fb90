// The personal page with its header and the reader's own comments.
#include "Elsewhere.h"
#include "PersonalStand.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QDir>
#include <core/doors/AccountDoors.h>
#include <core/doors/SquareDoors.h>
#include <kit/storage/Files.h>
#include <kit/text/TextMeasurer.h>
#include <kit/web/WebPage.h>

using platform::Failure;

namespace {

// Both names are keys to the stand's platform: tests use them to set an answer or a failure and to
// read back the request that was sent.
const QString sending = "SendCommentNew", deleting = "DeleteComments";

// Row 0 is one hour old and row 19 twenty hours, so a higher number means an earlier time. The
// clock is read on each call; a text kept from before the clock moved need not match a later one.
QString timeOfRow(int number) { return dateText(Clock::now().addSecs(-3600 * (number + 1))); }

// The id serves as the content too, and with "'s" as the user's id. A request or a label can thus
// be traced to one entry: the entry "n1a2" has the text "n1a2" and belongs to "n1a2's".
QJsonObject entry(const QString &newsId, const QString &id)
{
    return {{"CommentId", id},    {"Content", id},    {"UserId", id + "'s"},
            {"UserName", "阿树"}, {"NewsId", newsId}, {"CommentTime", timeOfRow(0)}};
}

// The article "n3" has the comments "n3a", "n3b" …, each with so many replies "n3a1", "n3a2" …
QJsonObject article(int number, const QList<int> &replies = {0})
{
    const QString newsId = u"n%1"_s.arg(number);
    QJsonArray comments;
    for (const int count : replies) {
        // The letter comes from the number of comments already made, so it has to be taken before
        // this comment is appended: the first gets 'a', the second 'b'.
        const QString id = newsId + QChar('a' + int(comments.size()));
        QJsonArray below;
        while (below.size() < count) {
            // The size before appending plus one is the reply's number, so replies count from 1:
            // "n3a1" comes first.
            QJsonObject reply = entry(newsId, id + QString::number(below.size() + 1));
            // Ties the reply to the comment it stands below. The answering test expects this id as
            // "parentId" even when a reply is answered.
            reply["GrandpaId"] = id;
            below << reply;
        }
        QJsonObject comment = entry(newsId, id);
        comment["ReplyComments"] = below;
        comments << comment;
    }
    // The count of 9 is fixed and has nothing to do with the entries made above. The time is that
    // of the whole row, which paging uses, while the entries all carry the time of row 0.
    return {{"NewsId", newsId},
            {"NewsTitle", "title " + newsId},
            {"CommentCount", 9},
            {"CommentTime", timeOfRow(number)},
            {"NewsInfoDTOs", comments}};
}

// Consecutive numbers with one comment each and no replies: articles(20, 5) gives "n20" to "n24".
QJsonArray articles(int from, int count)
{
    QJsonArray all;
    while (all.size() < count) all << article(from + int(all.size()));
    return all;
}

// Adds to the common stand what the comment list needs: offering rows, opening the page, and
// reading or moving what it shows. The answers have to be set before the step that makes the page
// ask for them.
struct Stand : PersonalStand
{
    // The count is sent beside the rows and need not match them, which lets a test tell whether
    // the header shows the platform's number or the number of rows.
    void offer(const QJsonArray &rows, int count = 12)
    {
        grant(myComments, QJsonObject{{"CommentCount", count}, {"NewsList", rows}});
    }
    // Both answers stand ready before the page opens, since opening sends the requests. The result
    // is false if the page does not come to rest.
    bool open(const QJsonArray &rows)
    {
        offer(rows);
        grant(favouriteCount, 7);
        page = openPage();
        // Checks the row model's signals and indexes through every later change of the test. As a
        // child of the comment controller it goes away together with it.
        new QAbstractItemModelTester(page->comments()->rows(), page->comments());
        return settles();
    }
    RefreshList *list() const { return page->comments()->tableView(); }
    // The article ids in the order of the model's rows, whether or not a row is in view.
    QStringList ids() const
    {
        QStringList all;
        for (const MyCommentRow &row : page->comments()->rows()->records()) all << row.newsId;
        return all;
    }
    // The steps build on each other: the tap opens the field, the text goes in, then it is sent.
    // The first step that fails ends the chain and gives false.
    bool answers(const QString &words, const QString &text)
    {
        return phone.tap("answer:" + words) && phone.type("comment field", text) && phone.tap("send");
    }
    // The top edge in window coordinates. A thing that is not there gives NaN, so a check such as
    // "before > 64" is false for it.
    double topOf(const QString &name)
    {
        return phone.holds(name) ? phone.item(name)->mapToScene({0, 0}).y() : qQNaN();
    }
    // Turns the wheel until the thing stands well within the window.
    bool scrollsTo(const QString &name)
    {
        const QQuickItem *view = phone.item("own comments");
        return Phone::waitFor([&] {
            // While the list still moves, positions are stale and further turns would add up past
            // the goal, so each turn waits for the last one to end.
            if (view->property("scrolling").toBool()) return false;
            const QQuickItem *thing = phone.item(name);
            // Only the lower edge is compared. A missing item counts as not reached, and the wheel
            // goes on until the list has made it.
            if (thing && thing->mapToScene({0, thing->height()}).y() <= 568) return true;
            phone.turnWheel(3);
            return false;
        });
    }

    // Turns null by itself when the page is deleted, which lets a test wait for the page to be
    // really gone after a pop.
    QPointer<MyCommentViewController> page;
};

// Posts the same notification that the page listens to, so deletions can be started without
// tapping and several can follow each other before any answer arrives.
void wishDeleted(const QString &commentId)
{
    NotificationCenter::instance().post(NotificationName("deleteMyCommentWithOne"), commentId);
}

// The time stored under "MinCreatedTime". After a title was opened the tests find the time of the
// last row here.
QString cursor() { return UserDefaults::standard().text("MinCreatedTime"); }

} // namespace

// Apart from the row layout test, which works on a bare MyCommentRow, the tests build a fresh
// Stand and act through the phone, the list or notifications. They then compare the requests,
// toasts, rows and stored values.
class TestPersonalPage : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    // "replies" has one number per comment, "shown" lists the ids without "n1" from top to bottom,
    // and "folds" tells whether the row has a control to expand or collapse. With {1, 1} there are
    // four entries a, a1, b, b1; three are shown, b1 is left out and the row folds. An expanded
    // row folds even with two entries, but not with none.
    void rowShowsThreeEntriesUntilItIsExpanded_data()
    {
        QTest::addColumn<QList<int>>("replies");
        QTest::addColumn<bool>("expanded");
        QTest::addColumn<QString>("shown");
        QTest::addColumn<bool>("folds");
        QTest::newRow("alone") << QList{0} << false << "a" << false;
        QTest::newRow("two replies") << QList{2} << false << "a a1 a2" << false;
        QTest::newRow("three replies") << QList{3} << false << "a a1 a2" << true;
        QTest::newRow("one each") << QList{1, 1} << false << "a a1 b" << true;
        QTest::newRow("the second has one") << QList{0, 1} << false << "a b b1" << false;
        QTest::newRow("three comments") << QList{0, 0, 0} << false << "a b c" << false;
        QTest::newRow("three and a reply") << QList{1, 0, 0} << false << "a b c" << true;
        QTest::newRow("four comments") << QList{0, 0, 0, 0} << false << "a b c" << true;
        QTest::newRow("expanded") << QList{2, 0, 0, 1} << true << "a a1 a2 b c d d1" << true;
        QTest::newRow("expanded by an answer") << QList{1} << true << "a a1" << true;
        QTest::newRow("no comments") << QList<int>() << true << "" << false;
    }
    void rowShowsThreeEntriesUntilItIsExpanded()
    {
        QFETCH(QList<int>, replies);
        QFETCH(bool, expanded);
        const MyCommentRow row = MyCommentRow::of(article(1, replies), expanded);
        // Comments and replies come in separate lists, so the order on screen is rebuilt by
        // sorting on their top edges. Two entries at the same height would fall onto one key and
        // be missing from the joined text.
        QMap<double, QString> downwards;
        double words = 0;
        for (const MyCommentEntry &entry : row.comments + row.replies) {
            downwards[entry.top] = entry.words.commentId.mid(2);
            // The number is what follows the letter: "1" for a1, and nothing for a comment itself.
            QCOMPARE(entry.words.number, downwards[entry.top].mid(1));
            // An entry takes the height of its text, 5, one line of time in size 13, and 10 below.
            words += entry.words.text.height() + 5 + TextMeasurer::size("时间戳", {13}, 266).height() + 10;
        }
        QTEST(downwards.values().join(' '), "shown");
        QTEST(row.folds, "folds");
        const double title = TextMeasurer::size("新闻标题", {15}, 266).height() + 25;
        // Below the title come the shown entries, 2 more for each shown comment, and 33 for the
        // folding control. For {1, 1} that is the words of a, a1 and b, plus 4 for two comments,
        // plus 33. Without comments only 10 follows the title.
        QCOMPARE(row.height,
                 title + (replies.isEmpty() ? 10 : words + 2 * row.comments.size() + (row.folds ? 33 : 0)));
    }

    // The first visit online fills the store; the second, made offline, has to show the same
    // counts and rows from it without any request under way.
    void whatWasSeenShowsAgainOffline()
    {
        Stand stand;
        QVERIFY(stand.open({article(1, {3}), article(2)}));
        QCOMPARE(stand.asked(myComments),
                 QJsonObject({{"userId", "reader"}, {"fetchCount", "20"}, {"newold", "0"}}));
        QCOMPARE(stand.asked(favouriteCount), QJsonObject({{"userId", "reader"}}));
        // The control stands at the bottom of the first row, so its distance to the next title
        // shows that the rows join without a gap or an overlap.
        QCOMPARE(stand.topOf("open:title n2") - stand.topOf("展开全部评论"), 25);
        QVERIFY(stand.phone.tap("back") && stand.phone.losesSight("personal page") && stand.networkIs(false));

        stand.page = stand.openPage();
        QCOMPARE(NetEngine::sharedInstance()->pendingRequests(), 0);
        for (const char *seen : {"评论 12", "收藏 7", "title n1", "title n2"})
            QVERIFY2(stand.phone.sees(seen), seen);
        stand.list()->startReloading();
        // An offline reload does not speak at once: there is no toast until the clock has moved on
        // by 1'500, and then the list must also have stopped being busy.
        QCOMPARE(stand.toasts(), QStringList());
        Clock::advance(1'500);
        QCOMPARE(stand.toasts(), QStringList("网络中断"));
        QVERIFY(!stand.list()->isBusy());
    }

    void damagedFileOfflineOffersAnotherTry()
    {
        Stand stand;
        // The stored page is overwritten before the page opens, so reading it fails and, being
        // offline, the page has nothing else to show.
        QVERIFY(Files::replace(FileManagement::pageCacheDirectory() + "/MyComment_count_5.dat", "\x01junk"));
        QVERIFY(stand.networkIs(false));
        stand.page = stand.openPage();
        // A try while still offline brings no toast and keeps the offer, which is why the same
        // text can be tapped again below.
        QVERIFY(stand.phone.sees("评论") && stand.phone.tap("获取失败啦，点击页面刷新"));
        QCOMPARE(stand.toasts(), QStringList());
        stand.phone.picture("own-comments-offline");

        QVERIFY(stand.networkIs(true));
        // An empty list with the count 0 is a valid answer and must lead to the message for no
        // comments, not to the one for a failure.
        stand.offer({}, 0);
        QVERIFY(stand.phone.tap("获取失败啦，点击页面刷新"));
        QVERIFY(stand.phone.sees("您还没有发表评论") && stand.phone.sees("评论 0"));
        stand.phone.picture("own-comments-none");
    }

    void failuresAndEmptyPagesLeaveWhatStands()
    {
        Stand stand;
        // The failure is good for one request only, so the tap on the error text further down gets
        // the answer offered there.
        stand.platform.fail(myComments, {Failure::Html, 200}, 1);
        stand.answer(favouriteCount, {});
        stand.page = stand.openPage();
        // Has to be checked right after opening, before any answer is taken in; the overlay is
        // expected to be gone once the failure was told.
        QVERIFY(stand.page->comments()->isLoading());
        QCOMPARE(stand.toasts(), QStringList("获取数据失败"));
        QVERIFY(stand.phone.sees("收藏") && !stand.page->comments()->isLoading());
        stand.phone.picture("own-comments-failed");

        // One row but a count of 4, so that "评论 4" at the end can only come from the platform's
        // number and not from counting rows.
        stand.offer(articles(1, 1), 4);
        QVERIFY(stand.phone.tap("数据加载失败啦！点击页面刷新") && stand.phone.sees("title n1"));
        // An empty first page with a negative count must replace neither the row nor the 4 in the
        // header.
        stand.offer({}, -1);
        stand.list()->startReloading();
        QVERIFY(stand.settles());
        // Each refusal has to end in a toast, while the row of "n1" stays where it is.
        for (const auto &[refusal, told] : {std::pair{"稍后再试", "稍后再试"}, {"", "获取数据失败"}}) {
            stand.refuse(myComments, refusal);
            stand.list()->startReloading();
            QCOMPARE(stand.toasts(), QStringList(told));
        }
        QCOMPARE(stand.ids(), QStringList("n1"));
        QVERIFY(stand.phone.sees("评论 4"));
    }

    // The request for the comments is never answered. The arrival of the other count must be
    // enough to lift the overlay, or the reader would be locked out of the whole page.
    void countAloneLiftsTheOverlay()
    {
        Stand stand;
        stand.platform.fail(myComments, {Failure::Silence});
        stand.page = stand.openPage();
        QVERIFY(stand.phone.sees("收藏 0"));
        QVERIFY(!stand.page->comments()->isLoading());
    }

    void pagesFollowTheCursor()
    {
        Stand stand;
        // The first request asks for twenty rows; the page has to keep no more than that, however
        // many arrive.
        QVERIFY(stand.open(articles(0, 3000))); // twenty were asked for
        // Offers the next page, pulls the list up, and gives back the time sent along, which says
        // after which row the page goes on.
        const auto goesOn = [&](const QJsonArray &rows) {
            stand.offer(rows);
            stand.list()->startUpLoading();
            return stand.asked(myComments).value("datetime").toString();
        };
        // The rows n0 to n19 were kept, so the next page begins after n19. Had all 3000 been
        // taken, the time would be that of n2999.
        QCOMPARE(goesOn(articles(20, 5)), timeOfRow(19));
        QCOMPARE(stand.asked(myComments).value("newold"), "1");
        // Five rows leave the footer in place for another page; the four that come later take it
        // away.
        QVERIFY(stand.list()->footer());

        // Leaving the page and coming back touches the stored cursor, and a refused page follows.
        // Neither may move the paging: the next request still starts after n24, the last row held.
        stand.navigation->push(new ViewController, false);
        stand.navigation->pop(false);
        QCOMPARE(cursor(), "");
        stand.refuse(myComments, "稍后再试");
        stand.list()->startUpLoading();
        QCOMPARE(stand.toasts(), QStringList("稍后再试"));
        QCOMPARE(goesOn(articles(25, 4)), timeOfRow(24));
        // Twenty of the first page, then five, then four.
        QCOMPARE(stand.ids().size(), 29);
        QVERIFY(!stand.list()->footer());
        goesOn({});
        QCOMPARE(stand.toasts(), QStringList("无数据"));
    }

    void firstPageDropsTheNextOne()
    {
        Stand stand;
        QVERIFY(stand.open(articles(0, 20)));
        // The silence is meant for the next page alone and is used up by it, so the reload after
        // it is answered.
        stand.platform.fail(myComments, {Failure::Silence}, 1);
        stand.list()->startUpLoading();
        // Waits until the next page's request has reached the platform as the second one.
        // Reloading earlier could let the silence fall on the first page instead.
        QVERIFY(Phone::waitFor([&] { return stand.platform.requests(myComments).size() == 2; }));
        stand.offer(articles(1, 20));
        stand.page->personalInformationModule();
        QVERIFY(stand.settles());
        // The row is "n1" and no longer "n0", so the new first page was taken, and the list is not
        // busy although the next page never got its answer.
        QCOMPARE(stand.ids().first(), "n1");
        QVERIFY(!stand.list()->isBusy());
    }

    void collapsingLeadsBack()
    {
        Stand stand;
        // Nineteen rows plus a long one that always lands between n5 and n6: from 1 it is put at
        // index 5, from 0 at index 6. The refresh therefore moves it by one row. With thirty
        // replies its lower end is far from its title.
        const auto rowsFrom = [](int first) {
            QJsonArray rows = articles(first, 19);
            rows.insert(6 - first, article(50, {30}));
            return rows;
        };
        QVERIFY(stand.open(rowsFrom(1)) && stand.scrollsTo("expand:title n50"));
        const double before = stand.topOf("title n50");
        QVERIFY(stand.phone.tap("expand:title n50"));
        // Expanding must grow the row downwards only; the title stays under the reader's finger.
        QCOMPARE(stand.topOf("title n50"), before);
        QVERIFY(stand.scrollsTo("collapse:title n50") && stand.phone.sees("30"));
        QVERIFY(stand.phone.tap("collapse:title n50"));
        // The way to the collapse control scrolled the title away, so this holds only if the list
        // returned to where it stood when the row was expanded.
        QCOMPARE(stand.topOf("title n50"), before);

        // After a refresh it is still open, but has no place to go back to.
        QVERIFY(before > 64 && stand.phone.tap("expand:title n50"));
        stand.offer(rowsFrom(0));
        stand.list()->startReloading();
        QVERIFY(stand.settles() && stand.scrollsTo("collapse:title n50") &&
                stand.phone.tap("collapse:title n50"));
        // Without a remembered place the row's title is brought to 64. The earlier check that it
        // stood lower than that keeps the two outcomes apart.
        QCOMPARE(stand.topOf("open:title n50"), 64);
    }

    // "words" is the label of the entry to tap and "answered" its id. The label of a reply names
    // both people, that of a comment only its writer.
    void answerGoesBelowItsComment_data()
    {
        QTest::addColumn<QString>("words");
        QTest::addColumn<QString>("answered");
        QTest::newRow("comment") << "阿树: n1a"
                                 << "n1a";
        QTest::newRow("reply") << "阿树 回复 匿名 : n1a2"
                               << "n1a2";
    }
    void answerGoesBelowItsComment()
    {
        QFETCH(QString, words);
        QFETCH(QString, answered);
        Stand stand;
        QVERIFY(stand.open({article(1, {3})}));
        stand.grant(sending, QJsonObject{{"NewsId", "n1"}});
        // The list with the fourth reply must be on offer before the answer is sent, because the
        // page loads its rows again after a success.
        stand.offer({article(1, {4})});
        QVERIFY(stand.answers(words, "谢谢"));
        QCOMPARE(Hud::texts(), QStringList());
        QCOMPARE(stand.toasts(), QStringList("回复评论成功"));
        const QJsonObject sent = stand.asked(sending);
        QStringList told;
        for (const char *key : {"newId", "commentId", "parentId", "toUserId", "content", "sendName"})
            told << sent[key].toString();
        // For the reply, "commentId" is n1a2 and the receiver is n1a2's, but "parentId" stays n1a:
        // an answer to a reply is filed below the comment at the top.
        QCOMPARE(told, QStringList({"n1", answered, "n1a", answered + "'s", "谢谢", "佚名"}));
        // n1a4 is the fifth entry of its row and a folded row shows three, so seeing it proves
        // that answering has left the row expanded.
        QVERIFY(stand.phone.sees("answer:阿树 回复 匿名 : n1a4") && !stand.phone.item("comment bar"));
    }

    void failedAnswerComesBack()
    {
        Stand stand;
        QVERIFY(stand.open({article(1), article(2)}));
        stand.answer(sending, {{"IsSuccess", false}, {"Data", QJsonObject{{"Error", "该评论已删除"}}}});
        QVERIFY(stand.answers("阿树: n1a", "谢谢"));
        QCOMPARE(stand.toasts(), QStringList("回复评论失败"));
        // The failed text is kept for the comment it was written to. It must not turn up under
        // n2a, but has to return when n1a is answered again.
        QVERIFY(stand.phone.tap("answer:阿树: n2a"));
        QCOMPARE(stand.page->inputBox()->text(), "");
        QVERIFY(stand.phone.tap("answer:阿树: n1a"));
        QCOMPARE(stand.page->inputBox()->text(), "谢谢");
        stand.phone.picture("own-comments-answering");

        // Tapping another comment's text or another tab closes the bar and takes the focus from
        // the field.
        for (const char *elsewhere : {"阿树: n2a", "favourites tab"}) {
            QVERIFY(stand.phone.tap("answer:阿树: n1a") && stand.phone.sees("comment bar"));
            QVERIFY(stand.phone.tap(elsewhere) && stand.phone.losesSight("comment bar"));
            QVERIFY(!stand.page->inputBox()->isFirstResponder());
        }
    }

    // The notification reaches every listener, so a page that lies below another must ignore it;
    // here it must not even create an input box.
    void coveredPageAnswersNobody()
    {
        Stand stand;
        QVERIFY(stand.open({article(1)}));
        stand.navigation->push(new ViewController, false);
        NotificationCenter::instance().post(Notifications::respondToComment, entry("n9", "elsewhere"));
        QVERIFY(!stand.page->inputBox());
    }

    void eachDeletionTakesItsOwnRow()
    {
        Stand stand;
        QVERIFY(stand.open({article(1, {0, 0}), article(2), article(3)}));
        // A refused deletion tells so and sends the id of the comment together with that of the
        // user.
        stand.refuse(deleting, "不行");
        wishDeleted("n2a");
        QCOMPARE(stand.toasts(), QStringList("评论删除失败"));
        QCOMPARE(stand.asked(deleting), QJsonObject({{"commentId", "n2a"}, {"userId", "reader"}}));

        // "Data" carries the number of comments that remain, which the header has to show as 5.
        stand.platform.fail(deleting, {Failure::Body, 200, R"({"IsSuccess": 1, "Data": 5})"});
        // All three are posted before any answer is handled, so each answer must find its own row.
        // Deleting n1a takes the whole row n1 although n1b was in it; the unknown id takes none.
        for (const char *id : {"n1a", "n3a", "unknown"}) wishDeleted(id);
        QCOMPARE(stand.toasts().value(0), "评论删除成功");
        QVERIFY(stand.phone.sees("评论 5"));
        stand.navigation->pop(false);
        stand.page = stand.openPage();
        QCOMPARE(stand.ids(), QStringList("n2")); // from the file

        QVERIFY(stand.settles());
        // Counted only after the reopened page has come to rest, so that its own loading is not
        // mistaken for the single request the last deletion may cause.
        const auto asked = stand.platform.requests(myComments).size();
        wishDeleted("n2a");
        QVERIFY(stand.settles() && stand.phone.sees("您还没有发表评论"));
        QCOMPARE(stand.platform.requests(myComments).size(), asked + 1);
    }

    void titleOpensArticleOrPhotoSet()
    {
        Stand stand;
        QVERIFY(stand.open({article(1), article(2)}));
        // Sets the status, opens the title, checks the screen and returns. The wait for the screen
        // to vanish lets the next title be tapped. Status "0" leads to the article and "2" to the
        // photo set.
        const auto opens = [&](const QString &newsId, const QString &status, const QString &screen) {
            stand.answer(itemStatus, {{"IsSuccess", true}, {"Message", status}});
            return stand.phone.tap("title " + newsId) && stand.phone.holds(screen) &&
                   stand.phone.tap("back") && stand.phone.losesSight(screen);
        };
        QVERIFY(opens("n1", "0", "article") && opens("n2", "2", "photo set") && opens("n1", "0", "article"));
        // The cursor holds the time of n2, the last row, and not that of the article just opened.
        QCOMPARE(cursor(), timeOfRow(2));
        // Readings are kept in the order of opening: n1, n2, then n1 again as number 2.
        const Reading text = stand.readings[0], set = stand.readings[1];
        QCOMPARE(QStringList({text.news.newsId, text.news.newsTitle, text.navTitle, set.news.newsId}),
                 QStringList({"n1", "title n1", "title n1", "n2"}));
        QCOMPARE(set.news.commentCount, 9);
        // Opening n1 a second time must hand over the very same web view, not a new one.
        QVERIFY(text.contentWebView && text.contentWebView == stand.readings[2].contentWebView);
        QVERIFY(UserDefaults::standard().has("KeyDetailn1") && !UserDefaults::standard().has("KeyDetailn2"));

        stand.refuse(itemStatus, "文章已删除");
        // The calls below go straight to the controller and not through a tap, so the page must
        // first be back in place.
        QVERIFY(Phone::waitFor([&] { return stand.page->hasAppeared(); }));
        const MyCommentRow row = stand.page->comments()->rows()->at(0);
        for (int click = 0; click < 2; ++click) stand.page->comments()->readMyCommentedNews(row);
        QCOMPARE(Hud::texts(), QStringList("加载中..."));
        QCOMPARE(stand.toasts(), QStringList("文章已删除"));
        // Three for the titles opened above and one for both clicks: while the first is under way,
        // the second asks nothing.
        QCOMPARE(stand.platform.requests(itemStatus).size(), 4);
        const std::pair<Failure, QString> failures[] = {
            {{Failure::Status}, "获取数据失败"},
            {{Failure::NoAnswer}, "数据加载失败啦！请检查您的网络"},
            {{Failure::Body, 200, "{}"}, "获取数据失败"}};
        for (const auto &[failure, words] : failures) {
            stand.platform.fail(itemStatus, failure, 1);
            QVERIFY(stand.phone.tap("title n1"));
            QCOMPARE(stand.toasts(), QStringList(words));
        }
        QVERIFY(stand.networkIs(false) && stand.phone.tap("title n1"));
        QCOMPARE(stand.toasts(), QStringList("网络连接失败啦！请连接网络"));
        // None of the refused or failed attempts opened a reading.
        QCOMPARE(stand.readings.size(), 3);
    }

    void readerNeedNotWaitForATitle()
    {
        Stand stand;
        QVERIFY(stand.open({article(1)}));
        // The status never arrives, so only leaving the page can take away the loading text, and
        // it must not stay over the next screen.
        stand.platform.fail(itemStatus, {Failure::Silence});
        QVERIFY(stand.phone.tap("title n1") && stand.phone.sees("加载中..."));
        QVERIFY(stand.phone.tap("back") && stand.phone.losesSight("personal page"));
        QVERIFY(Hud::texts().isEmpty());
    }

    void strangersWordsKeepToTheirPlaces()
    {
        Stand stand;
        UserMessage profile;
        profile.userId = "reader";
        profile.userName = "一只很会游泳但是不喜欢下雨天的猫";
        profile.persionalized = "<b>早起</b>\n看江的人，晚睡看灯的人";
        profile.sexNum = 1;
        UserControl::updateCurrentUserMessage(profile);
        // Markup, joined emoji, text from right to left, hundreds of line breaks, a null name and
        // a number in place of a reply: the row has to survive them all.
        const QJsonObject odd{{"UserName", "مرحبا بالعالم الكبير"},
                              {"Content", "<i>👨‍👩‍👧</i>[赞]" + QString(500, '\n')},
                              {"ReplyComments", QJsonArray{QJsonObject{{"UserName", QJsonValue()}}, 7}}};
        QVERIFY(stand.open({QJsonObject{{"NewsTitle", u"很长的\n标题"_s.repeated(9)}}, 7, QJsonObject(),
                            QJsonObject{{"NewsTitle", "odd"}, {"NewsInfoDTOs", QJsonArray{"?", odd}}}}));
        // Four things were offered. The bare 7 is no object and is dropped; the empty object still
        // makes a row, so three remain.
        QCOMPARE(stand.ids().size(), 3);
        QVERIFY(stand.phone.sees("odd") && stand.phone.sees("sex:nv"));
        QCOMPARE(stand.phone.item(profile.userName)->width(), 170);
        stand.phone.picture("own-comments-strangers");
    }

    void leavingUserTakesEverything()
    {
        Stand stand;
        QVERIFY(stand.open({article(1)}));
        stand.answer(myFavourites, {{"IsSuccess", true},
                                    {"NewsInfoDTOs", QJsonArray{QJsonObject{{"Title", "collected"}}}}});
        QVERIFY(stand.phone.tap("favourites tab") && stand.phone.sees("collected") && stand.settles());
        QVERIFY(stand.phone.tap("comments tab") && stand.phone.tap("answer:阿树: n1a"));
        QVERIFY(stand.phone.type("comment field", "私下说"));
        // Starts a reload for the old user just before the logout, so that its rows cannot be
        // allowed to appear afterwards.
        stand.offer({article(2)});
        stand.page->personalInformationModule();

        // The page is left and entered again as part of the logout, so its return must not bring
        // the old data back.
        stand.logOut([&] {
            stand.navigation->push(new ViewController, false);
            stand.navigation->pop(false);
        });
        QVERIFY(stand.settles() && stand.phone.sees("nobody") && stand.phone.sees("评论") &&
                stand.phone.sees("收藏"));
        QVERIFY(stand.ids().isEmpty() && !stand.page->favourites() && !stand.phone.item("comment bar"));
        QCOMPARE(QDir(FileManagement::pageCacheDirectory()).entryList({"*.dat"}), QStringList());
        // Counts and the unsent draft are kept apart from the page files and have to be removed on
        // their own. The draft's key is made of the article's and the comment's id.
        for (const char *key : {"MyCommentCount", "MyCollectionCount", "KeptCommentn1/n1a"})
            QVERIFY2(!UserDefaults::standard().has(key), key);
        QCOMPARE(cursor(), "");
        stand.phone.picture("personal-page-nobody");

        // Whatever failures or refusals were set are lifted, then the next user must get rows and
        // counts asked for under the own id.
        stand.platform.heal();
        stand.offer({article(3)});
        stand.logIn("next");
        QCOMPARE(stand.asked(favouriteCount).value("userId"), "next");
        QCOMPARE(stand.ids(), QStringList("n3"));
    }

    void nextLoginWithoutLogoutFindsNothing()
    {
        Stand stand;
        QVERIFY(stand.open({article(1)}));
        // A new login of the same user must keep the rows; only a change of user may clear them.
        stand.logIn("reader"); // the session was renewed
        QCOMPARE(stand.ids(), QStringList("n1"));
        stand.navigation->pop(false);
        // The old page has to be deleted first and the network cut, so that anything the new page
        // shows could come from nowhere but the store.
        QVERIFY(Phone::waitFor([&] { return !stand.page; }) && stand.networkIs(false));
        stand.logIn("next");
        stand.page = stand.openPage();
        QVERIFY(stand.ids().isEmpty() && stand.phone.sees("评论") && stand.phone.sees("收藏"));
    }

    void headerLeadsToProfileSquareAndAccount()
    {
        Stand stand;
        QList<ViewController *> accounts;
        // Both doors write to the same list, so it records the order of the calls and the
        // controller each was given.
        AccountDoors::open().login =
            AccountDoors::open().accountManage = [&](auto *over) { accounts << over; };
        // The screen's name tells whether the header passed the right colour and type; "wrong"
        // makes the check below fail. The profile is handed over without an owner being set here,
        // so it is made a child of the screen and deleted with it.
        SquareDoors::open().personalHome = [](const QColor &color, int type, ViewController *profile) {
            auto *home = elsewhere(color == UserControl::themeColor() && type == 0 ? "square" : "wrong");
            profile->setParent(home);
            return home;
        };
        QVERIFY(stand.open({article(1)}));
        QVERIFY(stand.phone.tap("own photo") && stand.phone.holds("square") && stand.phone.tap("back"));
        QVERIFY(stand.phone.losesSight("square") && stand.phone.tap("edit profile") &&
                stand.phone.holds("个性签名："));
        // Set before going back, since returning from the editor makes the page load again and
        // show n2.
        stand.offer({article(2)});
        QVERIFY(stand.phone.tap("back") && stand.phone.sees("title n2") && stand.settles());

        QVERIFY(stand.phone.tap("注销"));
        stand.logOut();
        QVERIFY(stand.phone.tap("nobody") && stand.phone.tap("edit profile"));
        // The tap on "注销" passes the navigation. After the logout, the name and the edit button
        // each lead to the account doors without a controller.
        QCOMPARE(accounts, QList<ViewController *>({stand.navigation, nullptr, nullptr}));
    }

    // Here the page is the root of an overlay, with nothing below it to pop to, so going back has
    // to remove the overlay from the window.
    void pageOverTheWindowIsTakenOff()
    {
        Stand stand;
        stand.phone.window()->lay(new NavigationController(new MyCommentViewController(Origin::OverWindow)));
        QVERIFY(stand.phone.tap("back") && stand.phone.losesSight("personal page"));
        QVERIFY(stand.phone.window()->overlays().isEmpty());
    }
};

NEWS_TEST(TestPersonalPage)
#include "tst_personalpage.moc"
