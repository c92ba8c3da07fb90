/*
 * Reads, praises, comments and deletes in the square, and checks the results against the feed's
 * model, the stored posts, the clipboard and the platform. The tests wait with hasLoaded() before
 * they use find(), because find() looks at the present rows just once. Posts are then addressed by
 * the id it returns. The platform takes part as well: it is stopped to show what was stored, and
 * told to push answers to the user who has logged in.
 */
#include "HomeStory.h"
#include "TestMain.h"

#include <QClipboard>
#include <QGuiApplication>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <kit/dialogs/Alert.h>
#include <kit/dialogs/Hud.h>
#include <square/feed/HDMicroshareViewController.h>

using namespace HomeStory;

namespace {

const QString forum = "ZenvorNews论坛";

QQuickItem *list(Story &phone) { return phone->item("square feed"); }

// Needs the feed on the screen, because list() is used without a check. hasLoaded() therefore
// holds the feed before it calls this.
FetchedPosts *posts(Story &phone)
{
    return static_cast<FetchedPosts *>(list(phone)->property("model").value<QObject *>());
}

// And the strip above it has closed.
bool hasLoaded(Story &phone)
{
    return phone->holds("square feed") && Phone::waitFor([&] {
               // Rows may come from the store while a refresh is still running, so having some is
               // not enough. The refresh must be over and the margin must be back to the height of
               // the head.
               return posts(phone)->count() > 0 &&
                      !list(phone)->property("refresh").value<RefreshList *>()->isBusy() &&
                      list(phone)->property("topMargin") ==
                          list(phone)->property("head").value<QQuickItem *>()->height();
           });
}

// Scrolls to the first post with these words, and gives its id.
QString find(Story &phone, const QString &words)
{
    for (int row = 0; row < posts(phone)->count(); ++row) {
        const HDNoticeMain post = posts(phone)->index(row).data(Qt::UserRole).value<PostRow>().post;
        // The words may stand in the text or in the title of a post, and either will do.
        if (!post.content.contains(words) && !post.data.title.contains(words)) continue;
        QMetaObject::invokeMethod(list(phone), "positionViewAtIndex", Q_ARG(int, row), Q_ARG(int, 0));
        return post.noticeid;
    }
    return {};
}

// Gives the point to press in the coordinates of the window. An item of 100 by 40 placed at (20,
// 60) gives (70, 80).
QPoint middleOf(const QQuickItem *item)
{
    return item->mapToScene({item->width() / 2, item->height() / 2}).toPoint();
}

// Asks repeatedly, because a notice can appear some time after the tap that causes it.
bool says(const QString &text)
{
    return Phone::waitFor([&] { return Hud::texts().contains(text); });
}

// Uses a praise to reach the login. The praise itself is not counted on: the test of praising taps
// it again afterwards. The wait for the name and for the feed makes find() usable right away.
bool logsInFromAPost(Story &phone, const QString &post)
{
    return phone->tap("bubble:" + post) && phone->tap("赞") && logsIn(phone) && Phone::waitFor([] {
               return UserControl::currentUserMessage().value_or(UserMessage()).userName == "阿树";
           }) &&
           hasLoaded(phone);
}

} // namespace

// A reader in the square: reads, praises, comments, and hears of answers.
class TestSquareFeedStory : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void readsBothListsAlsoWithoutThePlatform()
    {
        Story phone;
        QVERIFY(startsAtHome(phone) && phone->tap("menu:广场") && phone->sees(forum) && hasLoaded(phone));
        // Opened from the menu, the feed has no way back. At the end of this test it is opened
        // from another place and does have one.
        QVERIFY(!phone->item("back"));
        phone->picture("square-forum");
        // The first page has 20 posts, and the wheel must bring more.
        QCOMPARE(posts(phone)->count(), 20);
        QVERIFY(Phone::waitFor([&] {
            phone->turnWheel(20);
            return posts(phone)->count() > 20;
        }));
        // The lower edge of the list may touch the upper edge of the menu but not go below it, or
        // the last post would be covered.
        QVERIFY(list(phone)->mapToScene({0, list(phone)->height()}).y() <=
                phone->item("menu:广场")->mapToScene({}).y());

        QVERIFY(phone->tap(forum) && phone->tap("choose 广场") && phone->sees("(37人在线)") &&
                hasLoaded(phone));
        // The id is kept to recognise the same post later without the platform.
        const QString foreign = find(phone, "白鹭镇的稻子");
        QVERIFY(phone->holds("post:" + foreign));
        phone->picture("square-public");
        QVERIFY(phone->tap("post:" + find(phone, "桂花米糕")) && phone->sees("桂花米糕，蒸五分钟就好") &&
                phone->losesSight("square feed"));

        // Closed before the second start, so whatever this run shows must come from what the first
        // one stored.
        phone.platform.close();
        phone.start();
        // The tap below expects the notice about the missing network, so the app must first have
        // found out that the platform cannot be reached.
        QVERIFY(Phone::waitFor([] { return !APIRequest::isReachable(); }));
        QVERIFY(phone->tap("menu:更多") && phone->tap("menu:社区广场") &&
                says("当前网络未连接，您只能使用部分功能"));
        QVERIFY(hasLoaded(phone) && find(phone, "白鹭镇的稻子") == foreign);
        phone->picture("square-offline");
        QVERIFY(phone->tap("back") && phone->losesSight("square feed") && phone->sees("menu:社区广场"));
    }

    void praisesCommentsCopiesAndDeletes()
    {
        Story phone;
        QVERIFY(startsAtHome(phone) && phone->tap("menu:广场") && hasLoaded(phone));
        const QString words = "第一次来，先看看大家都在聊什么。", post = find(phone, words);
        QVERIFY(logsInFromAPost(phone, post));
        // Asks the store anew at each call, which lets QTRY_COMPARE see the praise or the comment
        // once it has arrived.
        const auto stored = [&] {
            return postStore().fetchedResultsControllerSquareMainWithNoticId(post).value();
        };
        QVERIFY(phone->tap("bubble:" + post) && phone->tap("赞") && phone->losesSight("postPopUp"));
        QTRY_COMPARE(stored().supports.value(0).userName, "阿树");
        // After the praise the bubble offers to take it back.
        QVERIFY(phone->sees("阿树") && phone->tap("bubble:" + post) && phone->holds("取消"));
        phone->picture("square-praised");

        // What is begun waits under the list, and no key sends it from there.
        QVERIFY(phone->tap("评论") && phone->type("emoticon keyboard", "x<") && phone->tap("menu:更多") &&
                phone->holds("menu:社区广场"));
        // The feed is not on the screen now, so this key must not send the comment that was begun.
        phone->press(Qt::Key_Return);
        QVERIFY(phone->tap("menu:广场") && hasLoaded(phone) && phone->tap("bubble:" + find(phone, words)));
        QVERIFY(phone->tap("评论") && phone->type("emoticon keyboard", "y") && phone->tap("emoticons") &&
                phone->tap("express_2"));
        phone->picture("square-commenting");
        phone->press(Qt::Key_Return);
        // The text begun earlier was kept and continued: "x<", then "y", then the emoticon, which
        // is stored as its name in brackets. The sign "<" arrives unchanged.
        QTRY_COMPARE(stored().comments.value(0).cometContent, "x<y[express_2]");
        QVERIFY(phone->losesSight("emoticon keyboard") && phone->holds(words));
        phone->picture("square-commented");

        const QPoint text = middleOf(phone->item(words));
        // A drag from a point to itself presses without moving. The choice to copy must appear
        // while the finger is still down, and only then is it lifted.
        phone->drag(text, text);
        QVERIFY(phone->sees("复制"));
        phone->release(text);
        phone->picture("square-copy");
        QVERIFY(phone->tap("复制") && says("复制成功"));
        QCOMPARE(QGuiApplication::clipboard()->text(), words);

        QVERIFY(phone->holds("post:" + find(phone, "沿着江走了十二公里")));
        QVERIFY(phone->tap("删除") && phone->sees("确定要删除吗？") && phone->tap("确定") && says("已删除"));
        // One less than the 20 of the first page, as no further page was fetched in this test.
        QTRY_COMPARE(posts(phone)->count(), 19);
        // find() gives an empty id when no post has the words.
        QCOMPARE(find(phone, "沿着江走了十二公里"), "");
        phone->picture("square-deleted");
    }

    void hearsOfAnswersOnTheHome()
    {
        Story phone;
        QVERIFY(startsAtHome(phone) && phone->tap("menu:广场") && hasLoaded(phone));
        QVERIFY(logsInFromAPost(phone, find(phone, "早班渡轮")) && phone->tap("menu:首页"));
        // The pushes below go to connected users, so the platform must know this one first.
        QTRY_COMPARE(phone.platform.push().users(), QByteArrayList{UserControl::userId().toUtf8()});
        phone.platform.console("push square comment 好看");
        phone.platform.console("push square praise");
        // One comment and one praise were pushed, which makes the two new messages of the strip.
        QVERIFY(phone->sees("point:广场") && phone->tap("menu:广场") && hasLoaded(phone) &&
                phone->holds("2条新消息"));
        phone->picture("square-answers");
        QVERIFY(phone->tap("2条新消息") && phone->holds("新消息") && phone->sees("好看") &&
                phone->sees("赞"));
        phone->picture("square-messages");
        // Having read the messages, the reader must no longer find the strip above the feed.
        QVERIFY(phone->tap("back") && phone->holds(forum) && !phone->item("2条新消息"));
    }
};

NEWS_TEST(TestSquareFeedStory)
#include "tst_squarefeedstory.moc"
