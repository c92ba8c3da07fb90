/*
 * Drives the news column pager against a server whose answers a test can replace, delay or fail,
 * and judges by the strip, the pages, the database and the requests sent. Apart from the table of
 * scroll offsets, each test builds its own NewsStand, shows columns by key and lets the event loop
 * run, through isQuiet(), a polling wait or a view lookup, before it compares results. The arrow
 * on the stand reaches the server: fail() with a count ends by itself, without one it lasts until
 * heal(). Pages are compared as pointers where it matters that they were kept.
 */
#include "NewsStand.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <core/doors/AccountDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/state/Notifications.h>
#include <core/web/AdsViewController.h>
#include <kit/NotificationCenter.h>
#include <kit/network/Reachability.h>
#include <news/links/WebColumnViewController.h>
#include <news/search/SearchViewController.h>

using platform::Failure;

namespace {

// Shapes one column as the server lists it. The id comes from the stand, so a made-up answer can
// rename or reorder columns that the pager already knows.
QJsonObject column(const QString &key, const QString &name)
{
    return {{"PartId", NewsStand::idOf(key)}, {"PartName", name}};
}

void post(NotificationName name, const QVariant &object = {})
{
    NotificationCenter::instance().post(name, object);
}

} // namespace

// The column pager: which columns it shows, and what it does about news from elsewhere.
class TestPager : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void lateAnswersAreKeptForTheirOwnColumn();
    void unknownColumnsAreAskedForAgain();
    void failureIsNotToldOverAnotherScreen();
    void blankColumnsDoNotPushOutTheKnownOnes();
    void columnWithNothingBelowIsItsOwnPage();
    void changedColumnsLeaveTheReaderOnHisPage();
    void longStripKeepsTheShownColumnInSight();
    void markedColumnIsRefreshedWhenItIsChosen();
    void linkColumnWaitsForItsAddress();
    void requestsOfOthersCountOnlyOnScreen();
    // Qt Test finds this function by its _data suffix and runs the test of the same name once for
    // each row.
    void barsFollowTheReader_data();
    void barsFollowTheReader();
    void barsStayAwayAllTheWayDown();
    void webPageWithBarLeavesWhenItIsDone();
    void whatFailedLoadsWhenTheNetworkReturns();
};

void TestPager::lateAnswersAreKeptForTheirOwnColumn()
{
    NewsStand stand;
    QVERIFY(stand.show("today"));
    stand.pager->setCurIndex(2); // asks for its items
    // Leaves before the items of index 2 have come, which makes their answer a late one. It
    // belongs to economy and must not appear in life.
    stand.pager->showColumn(stand.column("life"));
    QVERIFY(!stand.pager->currentPage()); // nothing of the former column stays meanwhile
    // Carries out pending deleteLater calls now, so that what was thrown away with the former
    // column is really gone when its answer arrives.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    stand.pager->showColumn(stand.column("pictures"));
    QVERIFY(stand.isQuiet());

    // The strip shows the column chosen last, while the 16 news and 5 parts of the two abandoned
    // columns still reached the database under their own ids.
    QCOMPARE(stand.pager->segment()->partDataSoureArray(), QStringList({"街巷", "山海"}));
    QCOMPARE(DatabaseOperation::allNewsWithPartId(stand.idOf("economy")).size(), 16);
    QCOMPARE(DatabaseOperation::allpartsWithParentId(stand.idOf("life")).size(), 5);
}

// Two loads, one of the pager and one of the search list, fail while another navigation fills the
// window. Both views must remember the failure, and no hud text may appear over the foreign
// screen.
void TestPager::failureIsNotToldOverAnotherScreen()
{
    NewsStand stand;
    Phone phone(&stand.window);
    auto *search = new SearchViewController;
    search->autoSearchWithContent("的");
    stand.navigation->push(search, false);
    QVERIFY(phone.sees("search field") && stand.isQuiet());
    // Silence holds the calls open, so the test decides when they fail: at close(), after the
    // window has changed.
    stand->fail("*", {Failure::Silence});
    stand.pager->showColumn(stand.column("news"));
    search->tableView()->startUpLoading();
    QVERIFY(Phone::waitFor([&] { return stand->requests("SearchNewsInfos").size() == 2; }));
    stand.window.lay(new NavigationController(new ViewController));
    stand->close(); // ends both calls
    QVERIFY(stand.isQuiet() && search->tableView()->hasFailed());
    QVERIFY(stand.pager->loading()->hasFailed());
    QCOMPARE(Hud::texts(), QStringList());
}

void TestPager::unknownColumnsAreAskedForAgain()
{
    NewsStand stand;
    // The count of 1 lets the refusal happen once; the tap on the failure page then gets a real
    // answer.
    stand->fail("QueryFirstCarPage", {Failure::RefusalWithMessage, 200, "栏目维护中"}, 1);
    stand.pager->showColumn(stand.column("pictures", 2));
    QVERIFY(stand.isQuiet());
    QCOMPARE(stand.lastBody("QueryFirstCarPage")["type"], 2);
    QCOMPARE(Hud::texts(), {"栏目维护中"});

    Phone phone(&stand.window);
    QVERIFY(phone.tap("数据加载失败啦！点击页面刷新"));
    QVERIFY(phone.sees("segment:山海"));
    QVERIFY(stand.isQuiet());
}

void TestPager::blankColumnsDoNotPushOutTheKnownOnes()
{
    NewsStand stand;
    QVERIFY(stand.show("life"));
    const QStringList known = stand.pager->segment()->partDataSoureArray();
    QCOMPARE(known.size(), 5);
    stand.pager->showColumn(stand.column("sport"));
    QVERIFY(stand.isQuiet());
    // One entry is built from an empty key and name, the other has an empty PartId and no name at
    // all. Neither can stand for a column, so the five known ones must outlast this answer in the
    // strip and in the database.
    stand.answer("QueryFirstPage", {{"Data", QJsonArray{column({}, {}), QJsonObject{{"PartId", ""}}}}});
    QVERIFY(stand.show("life"));
    QCOMPARE(stand.pager->segment()->partDataSoureArray(), known);
    QCOMPARE(DatabaseOperation::allpartsWithParentId(stand.idOf("life")).size(), 5);
}

void TestPager::columnWithNothingBelowIsItsOwnPage()
{
    NewsStand stand;
    QVERIFY(stand.show("sport"));
    const QStringList sport = titles(stand.page());
    QCOMPARE(sport.size(), 18);
    // Without columns below there is nothing to choose from, and the strip takes no height.
    QCOMPARE(stand.pager->segment()->height(), 0.0);

    QVERIFY(stand.show("today"));
    stand.pager->showColumn(stand.column("sport"));
    QVERIFY(stand.page()); // before any answer
    // No wait lies between choosing the column and this line, so the 18 titles have to come from
    // what the first visit left behind.
    QCOMPARE(titles(stand.page()), sport);
    QVERIFY(stand.isQuiet());
}

void TestPager::changedColumnsLeaveTheReaderOnHisPage()
{
    NewsStand stand;
    ColumnPage *page = stand.show("today", 2);
    QVERIFY(page);
    Phone phone(&stand.window);
    const QString first = titles(page).first();
    QVERIFY(phone.holds(first));
    // The reader stands on economy at index 2. This list puts economy first, so the page he is on
    // must move to index 0 without being replaced.
    const QJsonArray columns{column("economy", "经济"), column("sport", "体育"), column("local", "本地")};
    stand.answer("QueryFirstPage", {{"Data", columns}});
    // The reloaded page consists of one item with a title he has already seen; that is how holds()
    // can recognise it before and after.
    const QJsonObject kept{{"NewsId", "1"}, {"Title", first}};
    stand.answer("QueryParts", {{"Data", QJsonArray{columns[0]}}, {"NewsInfoDTOs", QJsonArray{kept}}});
    page->tableView()->startReloading();

    QTRY_COMPARE(stand.pager->segment()->partDataSoureArray(), QStringList({"经济", "体育", "本地"}));
    // Compares pointers: a new page with the same content would not do, since it would lose the
    // reader's place.
    QCOMPARE(stand.page(), page);
    QCOMPARE(stand.pager->curIndex(), 0);
    QVERIFY(phone.holds(first));
    QVERIFY(phone.tap("segment:体育"));
    QVERIFY(phone.holds("澜江队补时绝杀 提前一轮保级"));
    QVERIFY(stand.isQuiet());
}

void TestPager::longStripKeepsTheShownColumnInSight()
{
    NewsStand stand;
    QJsonArray columns;
    // The keys serve as names too, so the strip entries can be looked up as segment:sport and the
    // like. Seven entries make sport index 6.
    for (const char *key : {"headlines", "local", "economy", "science", "health", "listen", "sport"})
        columns.append(column(key, key));
    stand.answer("QueryFirstPage", {{"Data", columns}});
    QVERIFY(stand.show("today", 6));
    Phone phone(&stand.window); // the view comes when the reader is far from the first page
    QVERIFY(phone.holds("segment:sport") && phone.holds("澜江队补时绝杀 提前一轮保级"));
    // A finger moving 240 to the right turns one page back, from 6 to 5.
    phone.swipe({40, 400}, {280, 400});
    QTRY_COMPARE(stand.pager->curIndex(), 5);
    phone.picture("long-strip");
    stand.pager->setCurIndex(0);
    QVERIFY(phone.holds("segment:headlines") && phone.losesSight("segment:sport"));
    QVERIFY(stand.isQuiet());
}

void TestPager::markedColumnIsRefreshedWhenItIsChosen()
{
    NewsStand stand;
    // Page 0 is loaded and then left, so that coming back to it later is a refresh and not a first
    // load.
    QVERIFY(stand.show("today") && stand.show("today", 1));
    const QString partId = stand.idOf("headlines"), firstId = stand.idOf("today");
    QVariantList seen;
    NotificationCenter::instance().observe(Notifications::removeUpdatePart, stand.pager,
                                           [&](const Notification &told) { seen.append(told.object); });
    stand->console("publish 江心公园今天开园");
    post(Notifications::updatePartNews, QVariantMap{{"PartId", partId}, {"FirstPartId", firstId}});
    // Kept by reference on purpose of the last check: the same dictionary holds two marks here and
    // must be empty after the refresh.
    const QVariantMap &marks = UserControl::loadNetDataStatusDictionary();
    QCOMPARE(marks, QVariantMap({{"KeyPart" + partId, "1"}, {"KeyPart" + firstId, "2"}}));
    QCOMPARE(stand.pager->segment()->points(), QList<bool>({true, false, false, false, false}));

    // The refresh fails once. The mark has to survive that, and goes when choose(0) repeats the
    // refresh with success.
    stand->fail("QueryParts", {Failure::Status}, 1);
    QVERIFY(stand.show("today", 0));
    QVERIFY(stand.pager->segment()->points().first()); // he has not seen them yet
    stand.pager->choose(0);
    QVERIFY(stand.isQuiet());
    QVERIFY(titles(stand.page()).contains("江心公园今天开园"));
    QVERIFY(!stand.pager->segment()->points().first());
    QVERIFY(marks.isEmpty());
    QCOMPARE(seen, QVariantList{partId});
}

void TestPager::linkColumnWaitsForItsAddress()
{
    NewsStand stand;
    QVERIFY(stand.show("life") && stand.show("today"));
    stand->fail("*", {Failure::Status});
    // Requests fail from here on, so the strip comes from the earlier visit. The link column
    // opens, but its address cannot be fetched.
    stand.show("life", 4); // as it was kept
    auto *link = qobject_cast<WebColumnViewController *>(stand.pager->currentPage());
    QVERIFY(link && link->hasFailed());
    stand->heal();
    link->reload();
    QTRY_VERIFY(link->page()->address().endsWith("/weather"));
    QVERIFY(!link->hasFailed());
    QCOMPARE(link->title(), "天气");
    link->page()->stopped(QUrl("http://partner.localhost/form.pdf")); // a download is no failure
    QVERIFY(!link->hasFailed());

    // A telephone link is refused as a page and offered in an alert instead, where the number has
    // lost its dash.
    QVERIFY(!link->page()->allows({"tel:0570-6021188", WebPage::Kind::Link}));
    QVERIFY(Alert::current());
    QCOMPARE(Alert::current()->message(), "05706021188");
    Alert::current()->dismiss();

    // A column that brings a local file as its address must count as failed, and the empty page
    // address shows that the file was not loaded.
    Part local = stand.column("guide", 4);
    local.linkUrl = "file:///etc/passwd";
    stand.pager->showColumn(local);
    link = qobject_cast<WebColumnViewController *>(stand.pager->currentPage());
    QVERIFY(link && link->hasFailed() && link->page()->address().isEmpty());
}

void TestPager::requestsOfOthersCountOnlyOnScreen()
{
    NewsStand stand;
    int logins = 0;
    AccountDoors::open().login = [&](ViewController *) { ++logins; };
    CoinDoors::open().recharge = [] { return new ViewController; };
    post(Notifications::loginWanted);
    stand.pager->contribute(); // only for readers with an account
    // One login comes from the posted wish and one from contribute(), as nobody is logged in.
    QCOMPARE(logins, 2);
    post(Notifications::rechargeWanted);
    QCOMPARE(stand.navigation->screens().size(), 2);
    // The recharge screen now covers the pager, so the same two wishes must change neither the
    // login count nor the number of screens.
    post(Notifications::loginWanted);
    post(Notifications::rechargeWanted);
    QCOMPARE(logins, 2);
    QCOMPARE(stand.navigation->screens().size(), 2);
}

void TestPager::barsFollowTheReader_data()
{
    // Has to agree with the 1000 in barsFollowTheReader(), which decides there whether an offset
    // counts as the end.
    constexpr double end = 1000;
    QTest::addColumn<QList<double>>("offsets");
    QTest::addColumn<bool>("hidden");
    QTest::newRow("while they would leave a gap") << QList<double>{20, 50, 79} << false;
    // Steps of 4 are small one by one, but they add up to 12 on the way down.
    QTest::newRow("slowly down") << QList<double>{100, 104, 108, 112} << true;
    // Going back by 8, from 300 to 292, is no way up yet; the 20 of the next row are.
    QTest::newRow("a tremble") << QList<double>{100, 300, 292} << true;
    QTest::newRow("up again") << QList<double>{100, 300, 280} << false;
    // The offsets fall from 1060 to 1000 while the list springs back, which must not be taken for
    // scrolling up.
    QTest::newRow("the bounce at the end") << QList<double>{100, 900, end + 60, end + 20, end} << true;
    QTest::newRow("up in a list that stood far down") << QList<double>{700, 680} << false;
}

void TestPager::barsFollowTheReader()
{
    QFETCH(const QList<double>, offsets);
    UserDefaults::standard().set("ZV_CONTENTFULLSCREEN", "1");
    FullScreenReading reading;
    reading.setBarsHeight(80);
    for (const double offset : offsets) reading.scrolled(offset, offset, offset >= 1000);
    QTEST(reading.isHidden(), "hidden");
}

// Rows of different heights make the list correct its guess of its own length, and next pages arrive while it
// springs back: neither is a way up.
void TestPager::barsStayAwayAllTheWayDown()
{
    NewsStand stand;
    UserDefaults::standard().set("ZV_CONTENTFULLSCREEN", "1");
    QVERIFY(stand.show("today"));
    Phone phone(&stand.window);
    QVERIFY(phone.holds("search"));
    int changes = 0;
    connect(stand.pager, &CenterViewController::barsHiddenChanged, this, [&] { ++changes; });
    // The end of the list shows itself by its footer text; the limit of 40 drags keeps the loop
    // finite if that text does not come.
    for (int drags = 0; drags < 40 && !phone.item("已是最后一页"); ++drags) {
        phone.drag({160, 540}, {160, 240});
        QTest::mouseRelease(phone.view(), Qt::LeftButton, {}, {160, 240}, 200); // at rest: no flick
        QVERIFY(stand.isQuiet());
    }
    QVERIFY(phone.sees("已是最后一页"));
    // One change for the whole way: the bars went away and did not come back in between.
    QCOMPARE(changes, 1);
}

void TestPager::webPageWithBarLeavesWhenItIsDone()
{
    NewsStand stand;
    Phone phone(&stand.window);
    // The QPointer turns null when the controller is destroyed, and that is how the last line sees
    // that the page has left.
    const QPointer ads = new AdsViewController;
    ads->setSoruceUrl(Endpoints::base("portal") + "/guide");
    stand.window.lay(ads);
    QTRY_VERIFY_WITH_TIMEOUT(!ads->page()->title().isEmpty() && !ads->page()->isLoading(), 30'000);
    phone.picture("web-page-with-bar");
    QVERIFY(!phone.item("page back")->property("enabled").toBool());
    QVERIFY(phone.tap("完成"));
    QTRY_VERIFY(!ads);
}

void TestPager::whatFailedLoadsWhenTheNetworkReturns()
{
    NewsStand stand;
    // Closes or reopens the server, has Reachability look again and waits until APIRequest agrees.
    // The cast to void is needed because close() is used as a void operand and both branches must
    // then match.
    const auto networkIs = [&](bool there) {
        const quint16 port = stand->port();
        there ? void(stand->listen(port)) : stand->close();
        Reachability::instance().renew(Endpoints::host("net"), this, [](bool) {});
        return Phone::waitFor([&] { return APIRequest::isReachable() == there; });
    };
    QVERIFY(networkIs(false));
    QVERIFY(!stand.show("today"));
    QVERIFY(networkIs(true));
    // No call of the test repeats the load; the pager has to do it by itself once the network is
    // back.
    QVERIFY(Phone::waitFor([&] { return stand.page() && !titles(stand.page()).isEmpty(); }) &&
            stand.isQuiet());

    QVERIFY(networkIs(false));
    stand.pager->setCurIndex(1);
    QVERIFY(stand.isQuiet() && stand.page()->tableView()->hasFailed());
    // Set up before the network returns, so that the refresh cannot happen unseen.
    QSignalSpy refreshed(stand.page(), &ColumnPage::refreshed);
    QVERIFY(networkIs(true));
    QVERIFY(Phone::waitFor([&] { return refreshed.count() == 1; }));
}

NEWS_TEST(TestPager)
#include "tst_pager.moc"
