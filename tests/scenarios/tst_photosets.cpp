/*
 * Leads a reader through the photo viewer and the screens reachable from it: comments, sharing,
 * recommended sets, payment, authors and articles. A story enters the viewer either from the 影像
 * column or through a push notification and then swipes, taps and goes back. Helpers repeat a
 * gesture until something appears, and join their steps so that the first failure ends the chain.
 * What the screen shows is compared with the simulated platform behind the phone, whose coins and
 * reachability the stories also change.
 */
#include "../article/PageReader.h"
#include "Elsewhere.h"
#include "HomeStory.h"
#include "TestMain.h"

#include <author/CheckAuthorViewController.h>
#include <core/doors/CoinDoors.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/device/RemoteNotifications.h>
#include <kit/storage/UserDefaults.h>
#include <platform/comments/Comments.h>
#include <platform/news/Records.h>
#include <platform/server/World.h>

using namespace HomeStory;

namespace {

const QString lane = "一条巷子的二十四小时", roofs = "屋顶上的城市", flowers = "窗台上的花都认得路人";

bool opensTheLane(Story &phone)
{
    // The drawer must be gone before the row is tapped, as it would lie over the news. "1/5" is
    // the first of five photos.
    return phone->tap("menu") && phone->tap("影像") && phone->losesSight("closeDrawer") &&
           phone->tap("news:" + lane) && phone->holds("1/5");
}

bool showsAPhoto(Story &phone)
{
    // The item is looked up in each round, because it may not exist yet and paging puts another
    // photo in its place.
    return Phone::waitFor([&] {
        const QQuickItem *photo = phone->item("current picture");
        return photo && photo->property("loaded").toBool();
    });
}

bool pagesToTheEnd(Story &phone)
{
    // Swiping starts only when the first photo has loaded.
    if (!phone->holds("praise") || !showsAPhoto(phone)) return false;
    // Looks before it swipes, so no further gesture follows once the recommended sets are there.
    // They have no praise button, hence the last check.
    return Phone::waitFor([&] {
               if (phone->item("推荐图库")) return true;
               phone->swipe(-220, 0);
               return false;
           }) &&
           phone->losesSight("praise");
}

bool scrollsTo(Story &phone, const QString &name)
{
    // Each round drags the content up by 350. It ends as soon as the item exists, which need not
    // mean that it stands in the middle of the window.
    return Phone::waitFor([&] {
        if (phone->item(name)) return true;
        phone->swipe({160, 500}, {160, 150});
        return false;
    });
}

const platform::Item &theLane(Story &phone)
{
    // The first star takes the element of the list, the second the item it points to. The set must
    // exist in the platform's world, as the result of the search is used directly.
    const auto items = phone.platform.world().the<platform::Content>().items();
    return **std::ranges::find(items, lane, &platform::Item::title);
}

QJsonObject notificationOfTheLane(Story &phone)
{
    // The id comes from the world of this very phone, so the push names the same set that
    // opensTheLane() taps.
    return {{"type", "New"},
            {"aps", QJsonObject{{"BizId", theLane(phone).id}, {"Title", lane}, {"NewsType", 1}}}};
}

// On an author's page: the first row that is a free article.
bool opensAnArticle(Story &phone)
{
    if (!phone->holds("author's picture") || !phone->sees("side picture")) return false;
    // Asks the page's controller for its rows, since the screen alone does not tell which are
    // free. Photo sets would open the viewer and paid articles ask for coins; with no other row
    // the result is false.
    auto *page = phone->item("author page")->property("controller").value<CheckAuthorViewController *>();
    for (const NewsRow &row : page->rows()->records())
        if (!row.photoSet && !row.news.isPaid())
            return scrollsTo(phone, row.title) && phone->tap(row.title) && phone->holds("article page");
    return false;
}

} // namespace

// A reader pages through photo sets and meets those who made them.
class TestPhotoSets : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void setIsLookedAtAndTalkedAbout();
    void setIsShared();
    void recommendedSetsLeadOnAndBack();
    void pricedSetIsPaidForUnderAPush();
    void seenSetOpensWithoutThePlatform();
    void articleLeadsToItsAuthor();
    void mainMenuIsBackAfterAChainFromAPush_data();
    void mainMenuIsBackAfterAChainFromAPush();
};

void TestPhotoSets::setIsLookedAtAndTalkedAbout()
{
    Story phone;
    QVERIFY(startsAtHome(phone) && opensTheLane(phone) && showsAPhoto(phone));
    QVERIFY(phone->sees("五点，豆浆店开门") && phone->losesSight("menu:首页"));
    phone->picture("photos-first");
    const QPoint onThePhoto(160, 250);
    // One click on the photo hides the controls, the next brings them back.
    QTest::mouseClick(phone->view(), Qt::LeftButton, {}, onThePhoto);
    QVERIFY(phone->losesSight("back") && phone->losesSight("1/5"));
    QTest::mouseClick(phone->view(), Qt::LeftButton, {}, onThePhoto);
    QVERIFY(phone->sees("back"));
    // The first double click enlarges to 1.5, the second returns to 1. The scale sits on the
    // photo's parent, not on the photo.
    for (const double zoom : {1.5, 1.0}) {
        QTest::mouseDClick(phone->view(), Qt::LeftButton, {}, onThePhoto);
        QTRY_COMPARE(phone->item("current picture")->parentItem()->scale(), zoom);
    }

    // Both counts are read before anything is done, so later checks are relative: with 7 comments
    // at first, comments(2) is "9条评论".
    const int praises = platform::praiseCount(phone.platform.world(), theLane(phone));
    const int before = platform::commentCount(phone.platform.world(), theLane(phone));
    const auto comments = [before](int more) { return u"%1条评论"_s.arg(before + more); };
    QVERIFY(phone->tap("praise") && phone->sees(QString::number(praises + 1)));
    // Praise works without an account, but a favourite first asks for the login and then has to be
    // tapped again.
    QVERIFY(phone->tap("收藏") && logsIn(phone) && phone->tap("收藏") && phone->sees("收藏成功"));
    QVERIFY(phone->losesSight("收藏成功") && phone->sees(comments(0)) && phone->tap("写评论"));
    QVERIFY(phone->type("comment field", "想去喝碗豆浆") && phone->tap("send") && phone->tap(comments(1)));
    QVERIFY(phone->holds("all comments") && phone->tap("写评论") && phone->type("comment field", "再来一碗"));
    QVERIFY(phone->tap("send") && phone->sees("发送评论成功") && phone->losesSight("发送评论成功"));
    // One comment was sent from the viewer and one from the list of comments; the viewer must
    // count both on return.
    QVERIFY(phone->tap("back") && phone->holds(comments(2)));

    phone->swipe(-220, 0);
    QVERIFY(phone->holds("2/5") && showsAPhoto(phone) && phone->tap("保存图片") &&
            phone->sees("已保存至图库"));
    QCOMPARE(PhotoAlbum::pictures().size(), 1);
    QVERIFY(phone->losesSight("已保存至图库"));
    phone->swipe(-220, 0);
    QVERIFY(phone->holds("3/5") && showsAPhoto(phone));
    phone->picture("photos-praised");
    // A visit to the author must not lose the place in the set.
    QVERIFY(phone->tap("作者") && phone->holds("author's picture") && phone->tap("back") &&
            phone->holds("3/5"));
    QVERIFY(phone->tap("back") && phone->sees("menu:首页"));
}

void TestPhotoSets::setIsShared()
{
    Story phone;
    QVERIFY(startsAtHome(phone) && opensTheLane(phone) && phone->tap("分享") && phone->holds("share:短信"));
    phone->picture("photos-share");
    QVERIFY(phone->tap("share:短信") && phone->sees("message text"));
    // The title in its brackets is followed directly by the link.
    QVERIFY(phone->item("message text")->property("text").toString().contains("【" + lane + "】http"));
}

void TestPhotoSets::recommendedSetsLeadOnAndBack()
{
    Story phone;
    QVERIFY(startsAtHome(phone) && opensTheLane(phone) && pagesToTheEnd(phone));
    phone->picture("photos-recommended");
    QVERIFY(phone->tap("set:" + roofs) && phone->holds("葱和晾衣绳"));
    // Swiping back from the first photo of a recommended set returns to the page that recommended
    // it.
    phone->swipe(220, 0);
    QVERIFY(phone->holds("推荐图库") && phone->tap("back") && phone->sees("menu:首页"));

    QVERIFY(phone->tap("news:" + lane) && phone->holds("1/5"));
    // On the first photo of a set opened from the news there is nothing before it, so the same
    // swipe closes the viewer.
    phone->swipe(220, 0);
    QVERIFY(phone->losesSight("photo set") && phone->sees("menu:首页"));
}

// The screen on which coins are bought lies above the viewer, wherever that is.
void TestPhotoSets::pricedSetIsPaidForUnderAPush()
{
    Story phone;
    // Replaces the recharge screen with a page known by its text, as only its place above the
    // viewer matters here.
    CoinDoors::open().recharge = [] { return elsewhere("recharge"); };
    QVERIFY(startsAtHome(phone));
    RemoteNotifications::instance().deliver(notificationOfTheLane(phone), true);
    QVERIFY(pagesToTheEnd(phone) && phone->tap("set:" + flowers) &&
            logsIn(phone, "ye@example.com", "lanwan2"));
    // The set is tapped anew in each attempt, because a refused payment leaves it locked.
    const auto pays = [&] {
        return phone->tap("set:" + flowers) && phone->tap("确定") && phone->type("alertField0", "123456") &&
               phone->tap("确定");
    };
    // Two coins are too few and lead to the recharge screen; with fifty the same steps go through.
    phone.platform.console("gold ye@example.com 2");
    QVERIFY(pays() && phone->sees("金币不足，请充值") && phone->tap("确定") && phone->holds("recharge"));
    phone.platform.console("gold ye@example.com 50");
    QVERIFY(phone->tap("back") && pays() && phone->sees("扣除成功") && phone->sees("天竺葵的窗"));
}

void TestPhotoSets::seenSetOpensWithoutThePlatform()
{
    Story phone;
    QVERIFY(startsAtHome(phone) && opensTheLane(phone) && showsAPhoto(phone));
    // The photo has been loaded by now. After a restart without the platform this set must open
    // from what was kept, while the roofs, not opened before, show the sad face.
    phone.platform.close();
    phone.start();
    QVERIFY(phone->losesSight("launch image") && phone->sees("menu:首页") && opensTheLane(phone) &&
            showsAPhoto(phone));
    QVERIFY(phone->tap("back") && phone->tap("news:" + roofs) && phone->sees("sad face"));
    QVERIFY(phone->tap("back") && phone->sees("menu:首页"));
}

void TestPhotoSets::articleLeadsToItsAuthor()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    // Reads whichever article stands at the moment, so the one reader serves both the first
    // article and the one opened from the author's page.
    const PageReader page(phone.operator->());
    QVERIFY(phone->tap("news:" + homeHeadline) && page.stands() && phone->tap("more") &&
            phone->tap("查看作者"));
    QVERIFY(phone->holds("林晚舟") && phone->sees("电话: 0570-6021166") && phone->sees("江边长大的..."));
    QCOMPARE(UserDefaults::standard().text("KeyAppOwnerType"), "1");
    QVERIFY(phone->sees("side picture"));
    phone->picture("author-page");
    QVERIFY(opensAnArticle(phone) && page.stands());
    QVERIFY(phone->tap("back") && phone->holds("查看作者") && scrollsTo(phone, "已是最后一页"));
    phone->picture("author-end");
    // Closing the author's page uncovers the article it was opened from, and one more back leads
    // to the menu.
    QVERIFY(phone->tap("back") && phone->losesSight("author page") && page.stands());
    QVERIFY(phone->tap("back") && phone->sees("menu:首页"));
}

void TestPhotoSets::mainMenuIsBackAfterAChainFromAPush_data()
{
    // The same chain runs twice: a push that arrives in a running app and one that starts it take
    // different ways in.
    QTest::addColumn<bool>("startsTheApp");
    QTest::newRow("while the app runs") << false;
    QTest::newRow("at its start") << true;
}

void TestPhotoSets::mainMenuIsBackAfterAChainFromAPush()
{
    QFETCH(bool, startsTheApp);
    Story phone;
    // Built before the app starts, as the platform's world is there as soon as the Story is.
    const QJsonObject notification = notificationOfTheLane(phone);
    if (startsTheApp) {
        phone.start(notification.toVariantMap());
    } else {
        QVERIFY(startsAtHome(phone));
        RemoteNotifications::instance().deliver(notification, true);
    }
    QVERIFY(phone->losesSight("launch image") && pagesToTheEnd(phone) && phone->tap("set:" + roofs));
    QVERIFY(phone->tap("作者") && opensAnArticle(phone) && !phone->item("menu:首页"));
    // Four screens lie over each other, so four backs undo them in reverse: article to author,
    // author to the roofs, roofs to the recommendations, and from there to the main menu.
    for (const QString screen : {"查看作者", "葱和晾衣绳", "推荐图库", "menu:首页"})
        QVERIFY(phone->tap("back") && phone->holds(screen));
}

NEWS_TEST(TestPhotoSets)
#include "tst_photosets.moc"
