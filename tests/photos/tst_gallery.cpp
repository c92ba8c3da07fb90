/*
 * Drives the photo set viewer as a reader would and checks what it shows, asks the platform and
 * hands to other screens. Each test builds its own GalleryStand and scripts special answers before
 * the step that sends the request, because opening a set already starts loading. Taps and swipes
 * then go through the phone, and waiting for the pending requests to reach zero separates what is
 * shown at once from what comes with the answers. Doors to other screens are replaced by small
 * functions that record the call or return a plain screen.
 */
#include "Elsewhere.h"
#include "ReaderStand.h"
#include "TestMain.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/SharingDoors.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/NotificationCenter.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/dialogs/Hud.h>
#include <kit/storage/Files.h>
#include <photos/GalleryDetailViewController.h>
#include <session/SilentLogin.h>

using Gallery = GalleryDetailViewController;
using platform::Failure;

namespace {

// The first is the title the stand searches for. The others are platform functions, named wherever
// an answer is set or requests are counted.
const QString lane = "一条巷子的二十四小时", pages = "QueryRecommends", counts = "LoadNewsPraiseAndStepCount",
              verdict = "NewsPraisesAndStep";

// Stands for the list a set was opened from. Counting delay tells whether leaving the viewer has
// called back to its opener.
class ColumnStandIn : public ViewController, public ReadingOpener
{
public:
    void rowsChanged() override {}
    void delay() override { ++delays; }

    int delays = 0;
};

class GalleryStand : public ReaderStand
{
public:
    // Returns without waiting, so a test can look at the viewer while its requests are still open.
    Gallery *open(const Reading &reading)
    {
        auto *gallery = new Gallery(reading);
        navigation->push(gallery, false);
        return gallery;
    }
    // With every answer in.
    Gallery *view(const News &news)
    {
        Gallery *gallery = open({news});
        // A failed request is settled too, so a returned viewer may show the failure. A null
        // pointer means that requests were still pending when the wait ended.
        return settles() ? gallery : nullptr;
    }
    // Null when another kind of screen is on top, which tests use to see that the viewer has been
    // left or covered.
    Gallery *top() const { return qobject_cast<Gallery *>(navigation->top()); }

    // The next set has photos that never come, and recommends "set 1", "set 2" …
    void offer(int photos, int sets, const QString &words = "words")
    {
        QJsonArray photoList, newsList;
        // With no photos asked for, the list is sent empty, not left out.
        for (int number = 1; number <= photos; ++number) photoList << QJsonObject{{"Desc", words}};
        for (int number = 1; number <= sets; ++number)
            newsList << QJsonObject{{"NewsId", number}, {"Title", "set " + QString::number(number)}};
        const QJsonObject set{{"PhotosList", photoList}, {"NewsList", newsList}};
        // Holds for one request, so a set opened later gets the platform's own answer again.
        answer(pages, {{"IsSuccess", true}, {"Data", QJsonArray{set}}});
    }
    // Swipes, and waits until the pages rest.
    bool turn(int by)
    {
        // The viewer must be on top here. A positive step swipes to the left: turn(1) moves the
        // finger by -220 and expects the index to grow by one.
        const PicturePager *pager = top()->carousel();
        const int wanted = pager->currentIndex() + by;
        phone.swipe(-220 * by, 0);
        return Phone::waitFor([&] { return pager->currentIndex() == wanted; });
    }
    // The point lies on the photo, where a tap hides the bars or brings them back.
    void tapPhoto() { QTest::mouseClick(phone.view(), Qt::LeftButton, {}, {160, 150}); }

    // Searched for after the base constructor has run, so the platform is listening and the launch
    // login has been waited for.
    News set = news(lane);
};

} // namespace

// QtTest runs a slot once for each row that the slot of the same name ending in _data has added.
// Because the class with Q_OBJECT stands in a source file, its moc output is included at the end.
class TestGallery : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void pagesEndWithWhatIsRecommended_data();
    void pagesEndWithWhatIsRecommended();
    void barsStayAsTheReaderLeftThem();
    void setThatWasSeenNeedsNoRequest();
    void setWithoutPhotosIsNotKept();
    void cacheWithoutPhotosIsNone_data();
    void cacheWithoutPhotosIsNone();
    void failureShowsReasonAndSadFace_data();
    void failureShowsReasonAndSadFace();
    void reasonWaitsForTheStartsCover();
    void setThatFailedComesAfterALogin();
    void coveredViewerGoesOnLoading();
    void backLeadsWhereTheSetCameFrom();
    void swipeLeavesOnlyFromTheFirstPhoto();
    void recommendedSetIsHandedTheWayToIt();
    void recommendedSetOpensNoMoreForWhoWentOn();
    void verdictIsCounted_data();
    void verdictIsCounted();
    void verdictIsGivenOnceAndAgainAfterAFailure();
    void collectingNeedsAnAnswerAndALogin();
    void commentCountFollowsThisSetOnly();
    void commentIsSentOrKept();
    void onlyALoadedPhotoIsSaved();
    void authorAndSharingGoThroughTheirDoors();
    void strangersWordsStayInTheirPlace();
};

void TestGallery::pagesEndWithWhatIsRecommended_data()
{
    QTest::addColumn<int>("sets");
    QTest::addColumn<int>("tiles");
    QTest::newRow("none") << 0 << 0;
    QTest::newRow("three") << 3 << 3;
    // Six recommended sets give four tiles, so the last two are left out.
    QTest::newRow("more than there is room for") << 6 << 4;
}

void TestGallery::pagesEndWithWhatIsRecommended()
{
    QFETCH(int, sets);
    QFETCH(int, tiles);
    GalleryStand stand;
    stand.offer(2, sets);
    Gallery *gallery = stand.view(stand.set);
    QVERIFY(stand.phone.sees(lane) && stand.phone.sees("1/2") && stand.turn(1) && stand.phone.sees("2/2"));
    // The page of recommended sets exists only when there is something to recommend. It isn't
    // counted in the "2/2" of the photos.
    QCOMPARE(gallery->carousel()->hasLastPage(), sets > 0);
    QCOMPARE(gallery->tiles().size(), tiles);
    if (sets == 0) return;
    QVERIFY(stand.turn(1) && stand.phone.sees("推荐图库") && stand.phone.losesSight("praise"));
    QVERIFY(stand.phone.holds("set:set 3"));
    // The tiles lie in two columns: set 2 is at the right of the first row and set 3 at the left
    // of the second. The columns are 157 apart (168.5 - 11.5) and the rows 188.5 (287 - 98.5).
    QCOMPARE(stand.phone.item("set:set 2")->mapToScene({}), QPointF(168.5, 98.5));
    QCOMPARE(stand.phone.item("set:set 3")->mapToScene({}), QPointF(11.5, 287));
    QVERIFY(stand.phone.tap("back") && stand.phone.sees("below"));
}

void TestGallery::barsStayAsTheReaderLeftThem()
{
    GalleryStand stand;
    stand.offer(2, 1);
    const PicturePager *pager = stand.view(stand.set)->carousel();
    stand.tapPhoto();
    QVERIFY(stand.phone.losesSight("praise") && stand.phone.losesSight("收藏") &&
            stand.phone.losesSight("1/2"));
    // Goes from photo 0 to 1, on to the recommended sets at 2 and back to 1. Bars the reader has
    // hidden must not return on the way.
    QVERIFY(stand.turn(1) && stand.turn(1) && stand.turn(-1) && pager->areBarsHidden());
    stand.tapPhoto();
    QVERIFY(stand.phone.sees("praise") && stand.phone.sees("2/2"));
    // Now the bars were showing, and it is the page of recommended sets that hides them.
    QVERIFY(stand.turn(1) && pager->areBarsHidden());
    // The finger stays down after 220 to the right, so the pager is between two pages and its
    // index hasn't settled.
    stand.phone.drag({40, 250}, {260, 250});
    QVERIFY(pager->areBarsHidden()); // not over what is left of the recommended sets
    stand.phone.release({260, 250});
    // Once the photo has its place again, the bars return, since the reader had left them showing.
    QVERIFY(Phone::waitFor([&] { return pager->currentIndex() == 1; }) && !pager->areBarsHidden());
}

void TestGallery::setThatWasSeenNeedsNoRequest()
{
    GalleryStand stand;
    News set = stand.set;
    // An id made of path steps must still end as one cache file inside the page cache directory,
    // which the count of entries checks.
    set.newsId = "../../outside";
    stand.offer(3, 2);
    QVERIFY(stand.view(set));
    QCOMPARE(QDir(FileManagement::pageCacheDirectory())
                 .entryList({"*-GalleryCach.dat"}, QDir::Files | QDir::Hidden)
                 .size(),
             1);
    const Gallery *again = stand.open({set});
    // Checked before any waiting: the pages are there as soon as the viewer opens, so they come
    // from the cache and not from an answer.
    QCOMPARE(again->face(), Gallery::Face::Pages);
    QCOMPARE(again->tiles().size(), 2);
    QVERIFY(stand.settles());
    // The one request belongs to the first viewing. Settling first gives a request from the second
    // viewer the time to be counted.
    QCOMPARE(stand.asked(pages), 1);
}

void TestGallery::setWithoutPhotosIsNotKept()
{
    GalleryStand stand;
    stand.offer(0, 2);
    QVERIFY(stand.view(stand.set) && stand.phone.sees("推荐图库"));
    // A kept set without photos would be of no use at the next opening, so it must be asked for
    // again.
    QVERIFY(!QFile::exists(FileManagement::photoSetCacheFile(stand.set.newsId)));
}

void TestGallery::cacheWithoutPhotosIsNone_data()
{
    QTest::addColumn<QByteArray>("kept");
    // This row can't be parsed at all, while the next is valid JSON with an empty photo list. Both
    // must count as no cache.
    QTest::newRow("cut off") << "{\"Data\": [{\"Photos"_ba;
    QTest::newRow("of a former version")
        << R"({"Data": [{"PhotosList": [], "NewsList": [{"NewsId": "1"}]}]})"_ba;
}

void TestGallery::cacheWithoutPhotosIsNone()
{
    QFETCH(QByteArray, kept);
    GalleryStand stand;
    // The file has to be there before the viewer opens, because that is when the cache is read.
    Files::replace(FileManagement::photoSetCacheFile(stand.set.newsId), kept);
    QVERIFY(stand.view(stand.set) && stand.phone.sees("1/5"));
    // The five photos from the platform have replaced the useless file, so the next opening can do
    // without a request.
    QCOMPARE(GalleryItems::cached(stand.set.newsId).photos.size(), 5);
}

void TestGallery::failureShowsReasonAndSadFace_data()
{
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QString>("reason");
    QTest::newRow("refused") << R"({"IsSuccess": false, "Message": "文章已删除"})"
                             << "文章已删除";
    // Neither this reply nor the next brings a message of its own, so both show the same general
    // reason.
    QTest::newRow("a gateway's page") << "<html>"
                                      << "获取数据失败";
    QTest::newRow("no pages") << R"({"IsSuccess": true, "Data": []})"
                              << "获取数据失败";
}

void TestGallery::failureShowsReasonAndSadFace()
{
    QFETCH(QString, reply);
    QFETCH(QString, reason);
    GalleryStand stand;
    stand->fail(pages, {Failure::Body, 200, reply});
    stand.open({stand.set});
    // Seen right after opening, before the answer can have been handled.
    QVERIFY(stand.phone.item("photo set on its way"));
    QVERIFY(stand.phone.sees(reason) && stand.phone.sees("sad face"));
    stand.phone.picture("gallery-failed");
    QVERIFY(!QFile::exists(FileManagement::photoSetCacheFile(stand.set.newsId)));
    // The reason goes away by itself, but the viewer stays and its back button still works.
    QVERIFY(stand.phone.losesSight(reason) && stand.phone.tap("back") && stand.phone.sees("below"));
}

void TestGallery::reasonWaitsForTheStartsCover()
{
    GalleryStand stand;
    stand->fail(pages, {Failure::RefusalWithMessage, 200, "文章已删除"});
    ViewController *cover = elsewhere("cover"), *greeting = elsewhere("greeting");
    // The greeting is laid first and the cover over it, so taking away the cover still leaves the
    // viewer hidden.
    stand.phone.window()->lay(greeting);
    stand.phone.window()->lay(cover);
    const Gallery *gallery = stand.view(stand.set);
    cover->leaveCarrier();
    // The viewer has already failed, yet nothing is said while an overlay would hide it.
    QVERIFY(stand.phone.sees("greeting") && gallery->face() == Gallery::Face::Failed &&
            Hud::texts().isEmpty());
    greeting->leaveCarrier();
    QVERIFY(stand.phone.sees("文章已删除") && stand.phone.losesSight("文章已删除"));
    // Covering and uncovering the viewer once more must not repeat a reason that has been told.
    stand.phone.window()->lay(elsewhere("article"));
    stand.phone.window()->overlays().last()->leaveCarrier();
    QVERIFY(stand.phone.sees("sad face") && Hud::texts().isEmpty());
}

void TestGallery::setThatFailedComesAfterALogin()
{
    GalleryStand stand;
    // Fails once, so the request after the login gets the proper set.
    stand->fail(pages, {Failure::RefusalWithMessage, 200, "登录已过期"}, 1);
    ViewController *form = elsewhere("login form");
    stand.phone.window()->lay(form);
    const Gallery *gallery = stand.view(stand.set);
    QVERIFY(gallery->face() == Gallery::Face::Failed && stand.logIn());
    // Posted by hand, as logIn only refreshes the session here. The failed viewer takes it as the
    // sign to ask again.
    NotificationCenter::instance().post(Notifications::loginIn);
    QVERIFY(Phone::waitFor([&] { return gallery->face() == Gallery::Face::Pages; }));
    // One request that failed and one after the login.
    QCOMPARE(stand.asked(pages), 2);
    form->leaveCarrier(); // what was to be said then is over
    QVERIFY(stand.phone.sees("1/5") && Hud::texts().isEmpty());
}

void TestGallery::coveredViewerGoesOnLoading()
{
    GalleryStand stand;
    const Gallery *gallery = stand.open({stand.set});
    // Covered at once, before the answers are in, to show that loading doesn't depend on being on
    // top.
    stand.navigation->push(elsewhere("above"), false);
    QVERIFY(stand.settles());
    QVERIFY(gallery->face() == Gallery::Face::Pages && gallery->isCollectable() && gallery->hasAuthor());

    // No answer will come to these requests, so the pending count falls to zero when the viewer
    // that was left gives them up.
    stand->fail("*", {Failure::Silence});
    stand.open({});
    stand.navigation->pop(false);
    QTRY_COMPARE(NetEngine::sharedInstance()->pendingRequests(), 0);
}

void TestGallery::backLeadsWhereTheSetCameFrom()
{
    GalleryStand stand;
    QStringList calls;
    FrameDoors::open().backToHome = [&] { calls << "home"; };
    FrameDoors::open().hideMainMenu = [&](bool) { calls << "menu"; };
    ColumnStandIn column;
    Gallery *pushed = stand.open({.news = stand.set, .opener = &column});
    pushed->leftBtnClik();
    // A second press, as from a quick double tap, must neither take away another screen nor call
    // the opener again. One screen and one delay prove it.
    pushed->leftBtnClik();
    QCOMPARE(stand.navigation->screens().size(), 1);
    QCOMPARE(column.delays, 1);

    PhoneWindow *window = stand.phone.window();
    // Laid over the window, the viewer has no screen below it in its navigation, so back has to
    // remove the whole overlay.
    window->lay(new NavigationController(new Gallery({.news = stand.set, .origin = Origin::OverWindow})));
    QVERIFY(stand.phone.sees("1/5") && stand.phone.tap("back") && window->overlays().isEmpty());

    window->setRoot(new NavigationController(new Gallery({.news = stand.set, .origin = Origin::WindowRoot})));
    QVERIFY(stand.phone.sees("1/5") && stand.phone.tap("back"));
    // As the window's root the viewer hides the menu first and then goes home. The list also shows
    // that the two earlier ways back used neither door.
    QCOMPARE(calls, (QStringList{"menu", "home"}));
}

void TestGallery::swipeLeavesOnlyFromTheFirstPhoto()
{
    GalleryStand stand;
    ColumnStandIn column;
    const Gallery *gallery = stand.open({.news = stand.set, .opener = &column});
    QVERIFY(stand.phone.sees("1/5") && stand.turn(1) && stand.turn(-1));
    // There and back again, before the pages have come to rest.
    stand.phone.swipe(-260, 0);
    // This swipe starts while the pages are still moving, so it brings back the first photo and
    // must not leave the viewer.
    stand.phone.swipe(260, 0);
    QCOMPARE(stand.top(), gallery);
    QVERIFY(stand.phone.holds("1/5"));
    // Now the first photo is at rest, and the same direction leads out.
    stand.phone.swipe(220, 0);
    QVERIFY(stand.phone.sees("below") && stand.phone.losesSight("photo set"));
    // Unlike the back button, leaving by a swipe doesn't call delay on the opener.
    QCOMPARE(column.delays, 0);
}

void TestGallery::recommendedSetIsHandedTheWayToIt()
{
    GalleryStand stand;
    ColumnStandIn column;
    const auto way = GalleryContext::chosen(GalleryContext::ColumnOfSets, stand.set, {stand.set});
    Gallery *first = stand.open({.news = stand.set, .opener = &column, .gallery = way});
    QVERIFY(stand.settles());
    const NewsRow tile = first->tiles().first();

    stand->fail("QueryNewsGold", {Failure::Refusal}, 1);
    // A refusal is told in a dialog. The viewer stays on top and the tile isn't marked as read.
    first->openRecommended(tile);
    QVERIFY(stand.phone.sees("文章已删除") && stand.phone.tap("确定"));
    QVERIFY(stand.top() == first && !ReadMarks::has(tile.news));

    stand.answer("QueryNewsGold", {{"IsSuccess", true}, {"Data", QJsonObject{{"Gold", ""}}}});
    first->openRecommended(tile);
    // The set opens only after the platform has agreed, so the new viewer has to be waited for.
    QTRY_COMPARE(stand.top()->currentNews(), tile.news);
    QVERIFY(UserDefaults::standard().flag("KeyGallDetail" + tile.news.newsId));
    const GalleryContext handed = stand.top()->reading().gallery;
    // The way moves up by one generation: this viewer becomes the parent, its opener the
    // grandparent, and its own father list the grandfather list of the new viewer.
    QVERIFY(handed.isRecommendAtlas && handed.superGalleryVC == first && handed.grandPaDel == &column);
    QCOMPARE(handed.fatherArray.size(), 4);
    QCOMPARE(handed.grandPaArray, way.fatherArray);
    QVERIFY(stand.phone.sees(tile.title) && stand.phone.holds("praise") && stand.phone.tap("back"));
    QCOMPARE(stand.top(), first);
}

void TestGallery::recommendedSetOpensNoMoreForWhoWentOn()
{
    GalleryStand stand;
    ReadingDoors::open().allComments = [](const News &) { return elsewhere("comments"); };
    Gallery *gallery = stand.view(stand.set);
    const auto choose = [&] {
        // Late holds the answer back until sendLateAnswers. It must be set before the tap that
        // sends the request.
        stand->fail("QueryNewsGold", {Failure::Late}, 1);
        const qsizetype asked = stand.asked("QueryNewsGold");
        // Waits until the platform has counted the request, so what the reader does next surely
        // happens while it is open.
        return stand.phone.tap(gallery->tiles().first().title) &&
               Phone::waitFor([&] { return stand.asked("QueryNewsGold") > asked; });
    };
    while (!gallery->carousel()->isOnLastPage()) QVERIFY(stand.turn(1));
    // The reader turns back to the photos before the answer comes, and the late answer must then
    // open nothing.
    QVERIFY(choose() && stand.turn(-1));
    stand->sendLateAnswers();
    QVERIFY(stand.settles() && stand.top() == gallery);

    // This time the reader goes on to the comments. The turn back comes first because the comment
    // count is hidden on the page of recommended sets.
    QVERIFY(stand.turn(1) && choose() && stand.turn(-1) && stand.phone.tap("comment count"));
    stand->sendLateAnswers();
    QVERIFY(stand.settles() && stand.phone.sees("comments"));
    QCOMPARE(stand.navigation->top()->title(), "comments");
}

void TestGallery::verdictIsCounted_data()
{
    QTest::addColumn<QString>("thumb");
    QTest::addColumn<int>("praises");
    QTest::addColumn<QStringList>("shown");
    // Four digits are the most that is written out: 9998 + 1 gives "9999", while 9999 + 1 in the
    // next row gives "9999+".
    QTest::newRow("up to the most") << "praise" << 9998 << QStringList{"9999", "5"};
    QTest::newRow("beyond it") << "praise" << 9999 << QStringList{"9999+", "5"};
    // The vote goes to the other thumb, so 5 becomes 6 and the praises stay as they were.
    QTest::newRow("a step") << "step" << 10000 << QStringList{"9999+", "6"};
}

void TestGallery::verdictIsCounted()
{
    QFETCH(QString, thumb);
    QFETCH(int, praises);
    QFETCH(QStringList, shown);
    GalleryStand stand;
    // Set before the viewer opens, since the counts are loaded then.
    stand.answer(counts, {{"PraisesCount", praises}, {"StepCount", 5}});
    const GalleryVerdicts *verdicts = stand.view(stand.set)->verdicts();
    QVERIFY(stand.phone.tap(thumb) && stand.settles());
    QCOMPARE((QStringList{verdicts->praiseBtn().count, verdicts->stampBut().count}), shown);
    QCOMPARE(verdicts->praiseBtn().selected, thumb == "praise");
    QCOMPARE(verdicts->stampBut().selected, thumb == "step");
    // Both thumbs use the same function, and the type in the body tells them apart.
    QCOMPARE(stand.lastBody(verdict)["type"], thumb == "praise" ? "1" : "2");
}

void TestGallery::verdictIsGivenOnceAndAgainAfterAFailure()
{
    GalleryStand stand;
    stand->fail(counts, {Failure::Html}, 1);
    GalleryVerdicts *verdicts = stand.view(stand.set)->verdicts();
    // Without readable counts the viewer keeps the number that came with the news item.
    QCOMPARE(verdicts->praiseBtn().count, QString::number(stand.set.praisesCount));
    // Two refusals, one for each thumb. Both taps reach the platform, so a failed verdict must
    // leave the thumbs free to be tried again.
    stand->fail(verdict, {Failure::Refusal}, 2);
    QVERIFY(stand.phone.tap("praise") && stand.isTold("点赞失败"));
    QVERIFY(stand.phone.tap("step") && stand.isTold("点踩失败"));
    verdicts->praise();
    // While the request is open the thumb is disabled but not yet selected. The selection waits
    // for the answer.
    QVERIFY(!verdicts->praiseBtn().enabled && !verdicts->praiseBtn().selected && stand.settles());

    // A new viewer of the same set must know the verdict and count it once.
    verdicts = stand.view(stand.set)->verdicts();
    QVERIFY(verdicts->praiseBtn().selected);
    QCOMPARE(verdicts->praiseBtn().count, QString::number(stand.set.praisesCount + 1));
    QVERIFY(stand.phone.tap("step") && stand.isTold("您已赞过"));
    // Two refused and one accepted. The last tap was answered on the phone, without a request.
    QCOMPARE(stand.asked(verdict), 3);
}

void TestGallery::collectingNeedsAnAnswerAndALogin()
{
    GalleryStand stand;
    int logins = 0;
    AccountDoors::open().login = [&](ViewController *) { ++logins; };
    stand->fail("QueryFavorite", {Failure::Status}, 1);
    const Gallery *gallery = stand.open({stand.set});
    // Right after opening it isn't known whether the set is collected. The tap without a login
    // leads to the login door.
    QVERIFY(!gallery->isCollectable() && stand.settles() && stand.phone.tap("收藏"));
    QCOMPARE(logins, 1);

    QVERIFY(stand.logIn() && stand.settles());
    stand->fail("AddAppFavorite", {Failure::RefusalWithMessage, 200, "收藏夹已满"}, 1);
    // The mark changes with the platform's consent, so a refusal shows its message and leaves the
    // set uncollected.
    QVERIFY(stand.phone.tap("收藏") && stand.isTold("收藏夹已满") && !gallery->isCollected());
    QVERIFY(stand.phone.tap("收藏") && stand.isTold("收藏成功") && gallery->isCollected());
    const auto marks =
        DatabaseOperation::getPraisedAndFavoritesStatus(stand.set.newsId, UserControl::userId());
    // Either there is no local row or it doesn't say collected, so the next viewer can't have the
    // mark from there.
    QVERIFY(!marks || !marks->isFavorites);
    QVERIFY(stand.view(stand.set)->isCollected() && stand.phone.tap("收藏") && stand.isTold("取消收藏"));

    // The next reader has not collected it.
    const qsizetype asked = stand.asked("AddAppFavorite");
    // The answer to the former reader's tap is held back until somebody else is logged in.
    stand->fail("AddAppFavorite", {Failure::Late}, 1);
    QVERIFY(stand.phone.tap("收藏") && Phone::waitFor([&] { return stand.asked("AddAppFavorite") > asked; }));
    const QString former = UserControl::userId();
    SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ye@example.com", "lanwan2");
    QVERIFY(Phone::waitFor([&] { return UserControl::userId() != former; }));
    stand->sendLateAnswers();
    // The late answer belongs to another reader, so it must neither mark the set nor show a toast.
    QVERIFY(stand.settles() && !stand.top()->isCollected() && Hud::texts().isEmpty());
}

void TestGallery::commentCountFollowsThisSetOnly()
{
    GalleryStand stand;
    ReadingDoors::open().allComments = [](const News &news) { return elsewhere(news.newsTitle); };
    stand.answer("QueryAppNewsCommentsNew", {{"IsSuccess", true}, {"CommentCount", 999}});
    const Gallery *gallery = stand.view(stand.set);
    // Up to 999 the count is written out. The tap puts the comments on top, but the viewer lives
    // on below and still hears the notifications.
    QVERIFY(stand.phone.tap("999条评论") && !stand.top());
    const auto announce = [](const QString &newsId, int count) {
        NotificationCenter::instance().post(Notifications::commentsLoaded, {},
                                            {{"key1", count}, {"newsId", newsId}});
    };
    announce(stand.set.newsId, 1000);
    // Sent last on purpose: a viewer that ignored the id would now show 3 and not "999+".
    announce("another", 3);
    QCOMPARE(gallery->commentCount(), "999+条评论");
}

void TestGallery::commentIsSentOrKept()
{
    GalleryStand stand;
    Phone &phone = stand.phone;
    QVERIFY(stand.view(stand.set) && phone.tap("写评论") && phone.type("comment field", "光很好"));
    // The writing bar takes the place of the sharing button while it is open.
    QVERIFY(phone.sees("place") && !phone.item("share"));
    phone.picture("gallery-writing");
    stand->fail("SendCommentNew", {Failure::Refusal}, 1);
    // The bar closes although sending failed, and the words must be kept for the next try.
    QVERIFY(phone.tap("send") && !phone.item("comment bar") && stand.isTold("发送评论失败"));

    QVERIFY(phone.tap("写评论") && phone.sees("光很好"));
    // A tap on the photo puts away the writing bar together with the others. The second tap brings
    // the bars back, with the words still kept for sending.
    stand.tapPhoto();
    QVERIFY(phone.losesSight("comment bar") && phone.losesSight("写评论"));
    stand.tapPhoto();
    QVERIFY(phone.tap("写评论") && phone.tap("send"));
    // Success shows in the count, which grows by one, and not in a toast.
    QVERIFY(phone.sees(u"%1条评论"_s.arg(stand.set.commentCount + 1)) && !phone.item("发送评论成功"));
    QCOMPARE(stand.lastBody("SendCommentNew")["content"], "光很好");
}

void TestGallery::onlyALoadedPhotoIsSaved()
{
    GalleryStand stand;
    stand.offer(1, 0);
    // The offered photo has words but no picture, so there is nothing to save and the album stays
    // empty.
    QVERIFY(stand.view({}) && stand.phone.tap("保存图片") && stand.isTold("保存至图库失败"));
    QVERIFY(PhotoAlbum::pictures().isEmpty());

    QVERIFY(stand.view(stand.set) && stand.phone.sees("1/5"));
    // The count "1/5" appears before the picture has arrived, so the test waits for the loaded
    // property before saving.
    QVERIFY(Phone::waitFor([&] {
        const QQuickItem *photo = stand.phone.item("current picture");
        return photo && photo->property("loaded").toBool();
    }));
    const QPoint save = stand.phone.item("保存图片")->mapToScene({20, 20}).toPoint();
    // A double click must save the photo once, not twice.
    QTest::mouseDClick(stand.phone.view(), Qt::LeftButton, {}, save);
    QVERIFY(stand.isTold("已保存至图库"));
    QCOMPARE(PhotoAlbum::pictures().size(), 1);
}

void TestGallery::authorAndSharingGoThroughTheirDoors()
{
    GalleryStand stand;
    QString shared;
    SharingDoors::open().share = [&](const News &news, SharedKind kind, ViewController *over) {
        // Recorded only when the door gets the right kind and the viewer on top, so a wrong call
        // leaves the id empty.
        if (kind == SharedKind::PhotoSet && over == stand.top()) shared = news.newsId;
    };
    ReadingDoors::open().author = [](const QString &id) { return elsewhere(id); };
    stand.answer("GetAuthorsByNewsId", {{"IsSuccess", true}}); // and nobody is named
    QVERIFY(stand.view(stand.set) && stand.phone.tap("分享") && !stand.phone.item("作者"));
    QCOMPARE(shared, stand.set.newsId);
    // The scripted answer is used up. This viewer gets the platform's own authors, and the button
    // appears.
    QVERIFY(stand.view(stand.set) && stand.phone.tap("作者"));
    QCOMPARE(stand.navigation->top()->title(), stand.set.contributorId);
}

void TestGallery::strangersWordsStayInTheirPlace()
{
    GalleryStand stand;
    News set = stand.set;
    // Mixes markup, right-to-left letters, a joined emoji and 500 line breaks. The title must
    // appear letter for letter.
    set.newsTitle = "<b>שלום</b> 👨‍👩‍👧" + QString(500, u'\n') + "end";
    // An image tag followed by 2500 characters (500 times 5). It has to be shown as words and not
    // as a picture.
    const QString words = "<img src='http://file.localhost/x'>" + u"很长的话\n"_s.repeated(500);
    stand.offer(1, 0, words);
    QVERIFY(stand.view(set) && stand.phone.sees(set.newsTitle) && stand.phone.sees(words));
    // The line breaks must not stretch the title over the photo, so its height ends at 48.
    QVERIFY(stand.phone.item(set.newsTitle)->property("contentHeight").toDouble() <= 48);
    stand.phone.picture("gallery-strange");
}

NEWS_TEST(TestGallery)
#include "tst_gallery.moc"
