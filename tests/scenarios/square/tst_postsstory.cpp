/*
 * Walks through the square from the feed to a post, its pictures and its author, and checks the
 * screen as well as the stored posts, the user and the photo album. Both tests find a post by its
 * words with scrollTo() and keep its id, because the names of bubbles and posts on the screen
 * contain it. Both begin logged out and meet the login halfway, when a praise or a message needs
 * it. The step that led to the login is then repeated, since it was not carried out.
 */
#include "HomeStory.h"
#include "TestMain.h"

#include <core/state/UserControl.h>
#include <kit/device/PhotoAlbum.h>
#include <square/feed/HDMicroshareViewController.h>

using namespace HomeStory;

namespace {

const QString feed = "square feed", flowers = "阳台上的花都开了", walk = "沿着江走了十二公里";

// Scrolls the list to the first post with these words, and gives it.
HDNoticeMain scrollTo(Story &phone, const QString &listName, const QString &words)
{
    HDNoticeMain found;
    // Repeated until the list exists, is no longer refreshing and has a top margin as high as its
    // head. A row placed before that could be moved again when the strip above closes.
    Phone::waitFor([&] {
        QQuickItem *list = phone->item(listName);
        if (!list || list->property("refresh").value<RefreshList *>()->isBusy()) return false;
        const auto *rows = list->property("model").value<QAbstractItemModel *>();
        if (list->property("topMargin") != list->property("head").value<QQuickItem *>()->height())
            return false;
        for (int row = 0; row < rows->rowCount(); ++row) {
            found = rows->index(row, 0).data(Qt::UserRole).value<PostRow>().post;
            // invokeMethod() gives true when the call was made, which also ends the wait. The last
            // argument, 0, is the mode Beginning and puts the row at the top of the view.
            if (found.content.contains(words))
                return QMetaObject::invokeMethod(list, "positionViewAtIndex", Q_ARG(int, row), Q_ARG(int, 0));
        }
        // Each row looked at is written to found, so without this a search in vain would return
        // the last post of the list instead of an empty one.
        found = {};
        return false;
    });
    return found;
}

// The login screen may be gone before the user's data has arrived, so this waits for the name.
// Until then value_or() supplies an empty message, which does not match.
bool logsInAsAshu(Story &phone)
{
    return logsIn(phone) && Phone::waitFor([] {
               return UserControl::currentUserMessage().value_or(UserMessage()).userName == "阿树";
           });
}

// Turns the wheel before asking, so the list moves at least once. Positive notches go on through
// the list, negative ones go back to its top.
bool scrollsUntil(Story &phone, int notches, const std::function<bool()> &done)
{
    return Phone::waitFor([&] {
        phone->turnWheel(notches);
        return done();
    });
}

} // namespace

// A reader opens posts of the square, and visits those who wrote them.
class TestPostsStory : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void readsAWholePostAndAnswersIt()
    {
        Story phone;
        QVERIFY(startsAtHome(phone) && phone->tap("menu:广场"));
        const QString post = scrollTo(phone, feed, flowers).noticeid;
        phone->turnWheel(3);
        QVERIFY(phone->tap("查看更多评论") && phone->holds("详情") && phone->sees("praiser:方既明"));
        QVERIFY(!phone->item("menu:首页") && !phone->item("查看更多评论"));
        phone->picture("post-detail");

        QVERIFY(phone->tap("bubble:" + post) && phone->tap("赞") && logsInAsAshu(phone) &&
                phone->holds("详情"));
        // The same two taps as before the login, which had only led there. Now the praise counts
        // and the name appears among those who praise.
        QVERIFY(phone->tap("bubble:" + post) && phone->tap("赞") && phone->sees("praiser:阿树"));
        QVERIFY(phone->tap("bubble:" + post) && phone->tap("评论") &&
                phone->type("emoticon keyboard", "真好看"));
        phone->press(Qt::Key_Return);
        QVERIFY(scrollsUntil(phone, 5, [&] { return phone->item("阿树:真好看"); }));
        phone->picture("post-detail-answered");

        // Back up from the comments, because the photos and the author's icon stand at the head of
        // the post.
        QVERIFY(scrollsUntil(phone, -20, [&] { return phone->item("icon:叶清欢"); }));
        QVERIFY(phone->tap("photo:1") && phone->holds("查看图片") && phone->holds("current picture"));
        phone->swipe(-200, 0);
        QVERIFY(phone->holds("current picture") &&
                Phone::waitFor([&] { return phone->item("current picture")->property("loaded").toBool(); }));
        QTest::mouseDClick(phone->view(), Qt::LeftButton, {}, {160, 300});
        // A square of one unit in the picture's own coordinates is measured on the screen. A width
        // of 2 means that the double click enlarged the picture to twice its size.
        QTRY_COMPARE(phone->item("current picture")->mapRectToScene({0, 0, 1, 1}).width(), 2);
        // Counted before saving, so the check holds whatever the album contained already.
        const qsizetype photos = PhotoAlbum::pictures().size();
        QVERIFY(phone->tap("图片菜单") && phone->tap("保存到手机") && phone->sees("已保存"));
        QCOMPARE(PhotoAlbum::pictures().size(), photos + 1);

        QVERIFY(phone->tap("back") && phone->holds("详情") && phone->tap("back") && phone->holds(feed));
        // Read anew from the feed, to prove that the praise and the comment made on the detail
        // page have reached it too.
        const HDNoticeMain inFeed = scrollTo(phone, feed, flowers);
        QVERIFY(inFeed.praiseBy(UserControl::userId()));
        // With no comments value(0) gives an empty one, and the comparison fails instead of
        // reading beyond the list.
        QCOMPARE(inFeed.comments.value(0).userinfo.name, "阿树");
    }

    void visitsAnAuthorAndTheOwnPage()
    {
        Story phone;
        QVERIFY(startsAtHome(phone) && phone->tap("menu:广场"));
        scrollTo(phone, feed, flowers);
        QVERIFY(phone->tap("icon:叶清欢") && phone->holds("Ta的个人主页") &&
                phone->sees("读书，种花，偶尔写信"));
        QVERIFY(phone->sees("Lv22") && phone->sees("icon_sun") && phone->sees("icon_moon") &&
                phone->sees("icon_star"));
        phone->picture("user-page");
        QVERIFY(phone->tap("发消息") && logsInAsAshu(phone));
        // The message button is tapped again, now logged in, and this time leads to the
        // conversation.
        QVERIFY(phone->tap("发消息") && phone->holds("input bar") && phone->sees("叶清欢") &&
                phone->tap("back"));
        QVERIFY(phone->holds("timeline"));
        // Older posts are fetched as the wheel goes on, and turning stops once the timeline counts
        // 45.
        QVERIFY(scrollsUntil(phone, 20, [&] { return phone->item("timeline")->property("count") == 45; }));
        phone->picture("user-page-older");
        QVERIFY(phone->tap("Ta的个人主页") && phone->holds(feed));

        const QString post = scrollTo(phone, feed, walk).noticeid;
        // The same kind of icon leads to a different page when the post is the reader's own: it
        // has another title and no button for messages.
        QVERIFY(phone->tap("icon:阿树") && phone->holds("我的广场") && phone->holds("post:" + post));
        QVERIFY(!phone->item("发消息"));
        phone->picture("own-page");
        // No back is needed after the deletion. The detail page must close by itself and the post
        // must vanish from the page beneath.
        QVERIFY(phone->tap("全文") && phone->holds("详情") && phone->tap("删除") && phone->tap("确定"));
        QVERIFY(phone->holds("我的广场") && phone->losesSight("post:" + post));
        phone->picture("own-page-after-deletion");
        // The screen alone could merely hide the post, so the store is asked for its id as well.
        QVERIFY(!postStore().fetchedResultsControllerSquareMainWithNoticId(post));
    }
};

NEWS_TEST(TestPostsStory)
#include "tst_postsstory.moc"
