/*
 * Runs one column's page against the test platform: loading, paging and failing, what is stored of
 * it, and where a tap leads. A test typically shows a column, prepares an answer or a door, starts
 * a load through the table view, waits with isQuiet() and compares rows, texts and stored records.
 * Doors are filled after the stand is built, because its constructor closes them; a clock is
 * stopped before that, so that the first load already has the stopped time.
 */
#include "NewsStand.h"
#include "TestMain.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/ReadingDoors.h>
#include <kit/storage/Files.h>
#include <news/pages/AtlasCenterNewsViewController.h>

using platform::Failure;

namespace {

// The title is the id as well, so rows can be found and compared by one word; either of the two
// given in the facts is overwritten.
QJsonObject item(const QString &title, QJsonObject facts = {})
{
    facts["NewsId"] = title;
    facts["Title"] = title;
    return facts;
}

} // namespace

// One column's page: what it asks for, what it keeps, and what a tap on a row leads to.
class TestColumnPages : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void cleanup() { Clock::stopAt({}); }
    void pagesFollowTheCursorToTheLastOne();
    void failureKeepsTheRows_data();
    void failureKeepsTheRows();
    void nextPageIsDroppedWhenARefreshOvertakesIt();
    void changedItemsLoseWhatIsKeptOfThem();
    void rowsShowWhatTheirItemsAre();
    void tapOpensTheRecordItWasMeantFor();
    void closedItemsStayUnread_data();
    void closedItemsStayUnread();
    void photoSetsOpenAndCloseTogether();
    void headlinesTurnOnlyWhileTheyAreSeen();
    void advertisementsComeThroughTheirDoor();
    void tilesHangBelowTheShorterColumn();
};

void TestColumnPages::pagesFollowTheCursorToTheLastOne()
{
    NewsStand stand;
    ColumnPage *page = stand.show("today");
    QVERIFY(page);
    // Zero without a date asks for the newest items. A next page sends 1 with the date of the last
    // row held, which is index 19 of the first 20.
    QCOMPARE(stand.lastBody("QueryParts")["newold"], 0);
    QVERIFY(!stand.lastBody("QueryParts").contains("datetime"));
    const QStringList first = titles(page);
    QCOMPARE(first.size(), 20);
    const QString cursor = page->rows()->at(19).news.createdDate;

    page->tableView()->startUpLoading();
    QVERIFY(stand.isQuiet());
    const QJsonObject body = stand.lastBody("QueryParts");
    QCOMPARE(body["datetime"], cursor);
    QCOMPARE(body["newold"], 1);
    QCOMPARE(body["count"], 20);
    QCOMPARE(page->tableView()->footer()->title(), "加载更多");
    page->tableView()->startUpLoading();
    QVERIFY(stand.isQuiet());
    QCOMPARE(page->tableView()->footer()->title(), "已是最后一页");
    QStringList all = titles(page);
    QCOMPARE(all.size(), 46);
    QCOMPARE(all.removeDuplicates(), 0); // though every page has brought the pinned ones
    QCOMPARE(all.first(20), first);

    // A refresh starts over: the older rows go, and the footer offers more again although the end
    // had been reached.
    page->tableView()->showRefreshHeader(false);
    QVERIFY(stand.isQuiet());
    QCOMPARE(titles(page), first);
    QCOMPARE(page->tableView()->footer()->title(), "加载更多");
}

void TestColumnPages::failureKeepsTheRows_data()
{
    QTest::addColumn<int>("kind");
    QTest::addColumn<QString>("told");
    // Only a broken line gets the hint to check the network. A refusal with a message shows the
    // platform's own words, here that the column is under maintenance, and the others share the
    // plain text that no data could be had.
    QTest::newRow("broken line") << int(Failure::NoAnswer) << "数据加载失败啦！请检查您的网络";
    QTest::newRow("a gateway's page") << int(Failure::Html) << "获取数据失败";
    QTest::newRow("refused") << int(Failure::RefusalWithMessage) << "栏目维护中";
    QTest::newRow("refused without a word") << int(Failure::Refusal) << "获取数据失败";
    QTest::newRow("blank texts") << int(Failure::Body) << "获取数据失败";
}

void TestColumnPages::failureKeepsTheRows()
{
    QFETCH(const int, kind);
    QFETCH(const QString, told);
    const QDateTime noon(QDate(2026, 3, 2), QTime(12, 0));
    Clock::stopAt(noon);
    NewsStand stand;
    ColumnPage *page = stand.show("today");
    QVERIFY(page);
    const QStringList before = titles(page);
    // A success by its flag, yet neither item has both an id and a title. That must count as a
    // failure and not as an empty column.
    const QString blank = R"({"IsSuccess": true, "NewsInfoDTOs": [{"NewsId": ""}, {"Title": ""}]})";
    stand->fail("QueryParts", {Failure::Kind(kind), 200, kind == Failure::Body ? blank : told});
    Clock::advance(20 * 60'000);

    page->tableView()->startReloading(); // nobody has asked for this one
    QVERIFY(stand.isQuiet());
    QVERIFY(Hud::texts().isEmpty());
    // A refresh with its header shown counts as asked for and tells of its failure, unlike the
    // silent one before.
    page->tableView()->showRefreshHeader(false);
    QVERIFY(stand.isQuiet());
    QCOMPARE(Hud::texts(), {told});
    // The rows came at 12:00 and the clock now says 12:20; failed refreshes must leave the time of
    // the last good one.
    QCOMPARE(page->tableView()->header()->lastUpdated(), "最后更新: 20分钟前");
    Hud::hideAll();
    page->tableView()->startUpLoading();
    QVERIFY(stand.isQuiet());
    QCOMPARE(Hud::texts(), {told});
    QCOMPARE(page->tableView()->footer()->title(), "加载更多");
    QCOMPARE(titles(page), before);
    QCOMPARE(DatabaseOperation::allNewsWithPartId(stand.idOf("headlines")).size(), 20);
}

void TestColumnPages::nextPageIsDroppedWhenARefreshOvertakesIt()
{
    NewsStand stand;
    ColumnPage *page = stand.show("today");
    QVERIFY(page);
    qsizetype most = 0;
    // Notes the count after the latest insertion. The older page, put behind the 20 refreshed
    // rows, would make it more than 20.
    connect(page->rows(), &QAbstractItemModel::rowsInserted, this, [&] { most = page->rows()->count(); });
    page->tableView()->startUpLoading();
    page->tableView()->showRefreshHeader(false);
    QVERIFY(stand.isQuiet());
    QVERIFY(most <= 20);
    QVERIFY(!page->tableView()->isBusy());
    QCOMPARE(page->tableView()->footer()->title(), "加载更多");
}

void TestColumnPages::changedItemsLoseWhatIsKeptOfThem()
{
    NewsStand stand;
    ColumnPage *page = stand.show("today");
    QVERIFY(page);
    const News changed = page->rows()->at(3).news, unchanged = page->rows()->at(4).news;
    const auto photoSet = [](const News &news) {
        return FileManagement::pageCacheDirectory() + "/" + news.newsId + "-GalleryCach.dat";
    };
    const auto keep = [&](const News &news) {
        NewsDetail article;
        article.newsId = news.newsId;
        return DatabaseOperation::newInsertNewsDetail(article) && Files::replace(photoSet(news), "set");
    };
    // Adds two yes-or-no answers: 2 means that article and photo set are both there, 0 that both
    // are gone.
    const auto kept = [&](const News &news) {
        return !DatabaseOperation::getNewsDetailWithNewsId(news.newsId).newsId.isEmpty() +
               QFile::exists(photoSet(news));
    };
    const auto refresh = [&] { return page->tableView()->startReloading(), stand.isQuiet(); };
    QVERIFY(keep(changed) && keep(unchanged));
    stand->console("change " + changed.newsTitle);

    stand->fail("GetSyncData", {Failure::Status}, 1); // the change is not lost by this
    QVERIFY(refresh());
    QCOMPARE(kept(changed), 2);
    // The failure was meant for one call, so this refresh gets the change that the first one
    // missed.
    QVERIFY(refresh());
    QCOMPARE(kept(changed), 0);
    QCOMPARE(kept(unchanged), 2);

    QVERIFY(keep(changed) && refresh()); // one change counts once
    QCOMPARE(kept(changed), 2);
}

void TestColumnPages::rowsShowWhatTheirItemsAre()
{
    const auto row = [](const QJsonObject &facts) { return NewsRow(News(item("x", facts))); };
    // The first three pictures are taken, and fewer than three give none at all: "a|b|" has only
    // two names and an empty part.
    QCOMPARE(row({{"PicMinMore", "a|b|c|d"}}).pictures, QStringList({"a", "b", "c"}));
    QVERIFY(row({{"PicMinMore", "a|b|"}}).pictures.isEmpty());
    QCOMPARE(row({{"Photos", QJsonObject{{"PhotoAdress", "p"}}}}).picture, "p");
    QCOMPARE(row({{"CommentCount", 0}}).comments, "");
    QCOMPARE(row({{"CommentCount", 10'000}}).comments, "9999+");
    // The ending of the path decides, whatever its case: tide.M4A counts in spite of the query
    // behind it, while tide.mp3 inside a query does not.
    QVERIFY(row({{"NewsUrl", "http://file/tide.M4A?v=2"}}).sound);
    QVERIFY(!row({{"NewsUrl", "http://news/view?name=tide.mp3"}}).sound);
}

void TestColumnPages::tapOpensTheRecordItWasMeantFor()
{
    NewsStand stand;
    ColumnPage *page = stand.show("today");
    QVERIFY(page);
    // A copy taken before the refresh, which leaves a single row, so index 2 no longer exists when
    // the tap is handled. open() has to work from the record and not from a position.
    const NewsRow touched = page->rows()->at(2);
    stand.answer("QueryParts", {{"NewsInfoDTOs", QJsonArray{item("other")}}});
    page->tableView()->startReloading();
    QTRY_COMPARE(titles(page), QStringList{"other"});

    page->open(touched);
    QCOMPARE(stand.opened.size(), 1);
    const Reading reading = stand.opened.first();
    QCOMPARE(reading.news, touched.news);
    QCOMPARE(reading.navTitle, "头条");
    QCOMPARE(reading.opener, page);
    QCOMPARE(UserDefaults::standard().text("KeyDetail" + touched.news.newsId), "1");

    stand.navigation->pop(false);
    ColumnPage *neighbour = stand.show("today", 1);
    neighbour->open(neighbour->rows()->at(0));
    QVERIFY(neighbour->rows()->at(0).read);
    // Checked by itself, because two missing web views would be equal as well.
    QVERIFY(reading.contentWebView);
    QCOMPARE(stand.opened.last().contentWebView, reading.contentWebView); // one web view for all
}

void TestColumnPages::closedItemsStayUnread_data()
{
    QTest::addColumn<QJsonObject>("facts");
    QTest::newRow("priced") << QJsonObject{{"Gold", R"([{"Gold": 300, "GroupId": "a"}])"}};
    QTest::newRow("for some readers") << QJsonObject{{"AuthorityGroup", R"([{"GroupId": "a"}])"}};
}

void TestColumnPages::closedItemsStayUnread()
{
    QFETCH(const QJsonObject, facts);
    NewsStand stand;
    int logins = 0, played = 0;
    AccountDoors::open().login = [&](ViewController *) { ++logins; };
    FrameDoors::open().audioBar = [&]() -> AudioPlayerView * {
        ++played;
        return nullptr;
    };
    ColumnPage *page = stand.show("today");
    QVERIFY(page);
    const News news(item("closed", facts));
    page->open(NewsRow(news));
    QVERIFY(stand.opened.isEmpty());
    QVERIFY(!ReadMarks::has(news));
    QCOMPARE(logins, 1);

    page->play(NewsRow(news)); // its sound is no way round the price
    QCOMPARE(played, 0);
    QCOMPARE(logins, 2);
    // A read mark lets the item open without another login, which is why a refused opening must
    // not leave one.
    ReadMarks::set(news); // it was paid for
    page->open(NewsRow(news));
    QCOMPARE(stand.opened.size(), 1);
}

void TestColumnPages::photoSetsOpenAndCloseTogether()
{
    NewsStand stand;
    ReadingDoors::open().photoSet = [](const Reading &) { return new ViewController; };
    auto *wall = qobject_cast<AtlasCenterNewsViewController *>(stand.show("pictures"));
    QVERIFY(wall);
    QCOMPARE(stand.lastBody("QueryPartsCar")["type"], 2);
    wall->open(wall->tiles()->at(1).row);
    QVERIFY(wall->tiles()->at(1).row.read);
    QVERIFY(UserDefaults::standard().flag("KeyGallDetail" + wall->tiles()->at(1).row.news.newsId));
    QCOMPARE(NetEngine::sharedInstance()->galleryArray().size(), wall->tiles()->count());
    stand.navigation->push(new ViewController); // a set that the first one recommends
    // On the stack now are the pager, the opened set and the recommended one; both sets must go in
    // one call.
    wall->delay();
    QCOMPARE(stand.navigation->top(), stand.pager);
}

void TestColumnPages::headlinesTurnOnlyWhileTheyAreSeen()
{
    Clock::stopAt(QDateTime::currentDateTime());
    NewsStand stand;
    ColumnPage *page = stand.show("today");
    QVERIFY(page);
    HeadlineBanner *banner = page->banner();
    QCOMPARE(banner->count(), 3);
    // Four turns of 5 seconds among three headlines: from 0 to 1, 2, 0 and 1.
    Clock::advance(4 * 5'000);
    QCOMPARE(banner->current(), 1); // once round
    auto *cover = new ViewController;
    stand.window.lay(cover);
    Clock::advance(5'000);
    stand.window.remove(cover);
    QCOMPARE(banner->current(), 1);
    banner->hold(true);
    Clock::advance(5'000);
    banner->hold(false);
    stand.pager->setCurIndex(1);
    Clock::advance(5'000);
    QCOMPARE(banner->current(), 1);

    page->openHeadline(HotSpot(QJsonObject{{"NewsId", "h"}, {"NewsTitle", "only a headline"}}));
    QCOMPARE(stand.opened.value(0).news.newsTitle, "only a headline");
    QVERIFY(stand.isQuiet());
}

void TestColumnPages::advertisementsComeThroughTheirDoor()
{
    NewsStand stand;
    AdvertisingDoors::open().advertisements = [](const QString &place, QObject *, const auto &answer) {
        answer({AdNews(QJsonObject{{"ADId", place}, {"Content", place}, {"URL", "http://shop.localhost/"}})});
    };
    ColumnPage *page = stand.show("today");
    QVERIFY(page);
    // One offer joins the 3 headlines and two join the 20 items as rows, hence 4 and 22.
    QCOMPARE(page->banner()->count(), 4);
    QCOMPARE(page->rows()->count(), 22);
    QVERIFY(page->rows()->at(int(titles(page).indexOf("23"))).wide);
    QVERIFY(!page->rows()->at(int(titles(page).indexOf("22"))).wide);
    Phone phone(&stand.window);
    phone.turnWheel(5);
    QVERIFY(phone.holds("推广"));
    phone.picture("advertisement-in-the-stream");
    QStringList opened;
    AdvertisingDoors::open().openAdvertisement = [&](const QString &place, const AdNews &offer) {
        opened << place + ' ' + offer.ADId + ' ' + offer.URL;
    };
    QVERIFY(phone.tap("news:22"));
    page->banner()->setCurrent(3);
    page->openHeadline(page->banner()->currentHeadline());
    QVERIFY(stand.opened.isEmpty());
    QCOMPARE(opened, QStringList({"22 22 http://shop.localhost/", "1 1 http://shop.localhost/"}));
    QCOMPARE(DatabaseOperation::allNewsWithPartId(stand.idOf("headlines")).size(), 20);
}

void TestColumnPages::tilesHangBelowTheShorterColumn()
{
    QList<NewsRow> rows;
    for (const char *size : {"widht=100&height=150", "widht=100&height=50", "", "widht=1&height=900"})
        rows.emplaceBack(News(item("x", {{"Photos", QJsonObject{{"PhotoAdress", QString("/f?") + size}}}})));
    rows[1].title = "新年前的最后一次大扫除用了一整天"; // two lines
    QList<QRectF> places;
    double beginning = 0;
    // A tile's place counts from its own beginning, the sum of the steps before it, so it is moved
    // first and the step added afterwards.
    for (const WaterfallTile &tile : Waterfall::hang(rows)) {
        places.append(tile.place.translated(0, beginning));
        beginning += tile.step;
    }
    // Two columns, each 148 wide, with gaps of 8. The first picture is 148 × 1.5 = 222 high and a
    // one-line title adds 54, giving 276; the second is 74, and two lines add 72. Without a size
    // the picture gets 111, three quarters of the width, and the very tall one is limited to a
    // tile of 320. The right column ends at 154, so the third tile starts at 162; it ends at 327,
    // so the fourth goes left, at 292. That ends at 612, and the gap makes 620.
    QCOMPARE(places,
             QList<QRectF>({{8, 8, 148, 276}, {164, 8, 148, 146}, {164, 162, 148, 165}, {8, 292, 148, 320}}));
    QCOMPARE(beginning, 620.0);
}

NEWS_TEST(TestColumnPages)
#include "tst_columnpages.moc"
