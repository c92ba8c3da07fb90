/*
 * Drives the full-screen picture viewer in a simulated phone window, with pictures served by a
 * local platform server or painted into files in the cache directory. A test builds a viewer, sets
 * its pager's options, hands it to a Phone and then swipes, taps or pinches. Results are read
 * mostly from the item named "current picture" and its parent, whose scale is the zoom. Page
 * changes and loading take time, so the helpers wait for a state instead of checking once. The
 * server, image store, settings and clock are shared between tests: beforeEach() resets the store
 * and the download setting, cleanup() deals with the clock.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QQmlComponent>
#include <QSignalSpy>
#include <core/files/FileManagement.h>
#include <core/pictures/pager/PhotoView.h>
#include <core/pictures/pager/PictureViewer.h>
#include <core/state/Notifications.h>
#include <core/state/SystemConfiguration.h>
#include <core/widgets/Pictures.h>
#include <kit/NotificationCenter.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>
#include <platform/Platform.h>
#include <platform/painters/Pictures.h>

// Pictures full screen: paging, zooming, saving.
class TestPictureViewer : public NewsTest
{
    Q_OBJECT
    void beforeEach() override;

private Q_SLOTS:
    void initTestCase()
    {
        // The server has to listen before any test runs, because address() builds its URLs from
        // the server's port.
        QVERIFY(m_platform.listen() && FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db"));
    }
    // Qt Test runs this after each test function, also after a failed one, so a test may stop the
    // clock and return early.
    void cleanup() { Clock::stopAt({}); }
    void pagesWrapAround();
    void dragsAreToldAlsoAtTheEnds();
    void picturesAreSavedOnlyWhenThere();
    void tapsZoomAndHideTheBars();
    void longTitlesTakeTwoLines();
    void filesArePagedSavedAndRemoved();
    void aPictureTakesNoMoreMemoryThanItsPageNeeds_data();
    void aPictureTakesNoMoreMemoryThanItsPageNeeds();
    void anAddressIsNeverReadAsAFile();
    void aPinchSettlesWithinItsLimits();
    void aPictureIsDraggedOnlyAfterAPinch();
    void onlyThePageOnDisplayIsFetched();
    void theLastPageIsTheScreens();
    void aNamedPictureBecomesBytes();

private:
    QString address(const QString &scene) const
    {
        return u"http://file.localhost:%1/picture/%2/640x420.jpg"_s.arg(m_platform.port()).arg(scene);
    }
    QStringList three() const { return {address("sea-1"), address("city-2"), address("hills-3")}; }
    // Paints the scene to a JPEG named after it, replacing an earlier file of that name. Only the
    // path is filled in; the address stays empty, which marks the picture as local.
    static PagerPicture file(const QString &scene, const QSize &size = {640, 420})
    {
        const QString path = Files::caches() + u'/' + scene;
        Files::replace(path, Photos::jpeg(platform::Pictures::paint(scene, size), 0.9));
        return {.path = path};
    }
    // Starts empty so that the options are in place before the pictures arrive. Wrapping is off,
    // so both ends of the list are real ends. The viewer has no owner yet; callers pass it on to a
    // Phone.
    static PictureViewer *viewerOf(const QList<PagerPicture> &pictures, const ZoomRules &rules = {})
    {
        auto *viewer = new PictureViewer({}, 0);
        viewer->carousel()->wraps = false;
        viewer->carousel()->zoomRules = rules;
        viewer->carousel()->setPictures(pictures);
        return viewer;
    }
    // The right path is not enough, since a page may still be sliding: the picture must also be
    // centred on the 320 x 568 screen, at (160, 284). It compares paths, so it tells apart
    // pictures from file(), not those with only an address.
    static bool shows(Phone &phone, const PagerPicture &picture)
    {
        return Phone::waitFor([&] {
                   const QQuickItem *shown = phone.item("current picture");
                   return shown && shown->property("path") == picture.path &&
                          middle(phone) == QPoint(160, 284);
               }) &&
               isLoaded(phone);
    }
    // Needs a current picture: there is no null check here, so shows() tests for one first.
    // Rounding to whole points forgives tiny offsets.
    static QPoint middle(Phone &phone)
    {
        const QQuickItem *shown = phone.item("current picture");
        return shown->mapToScene(shown->boundingRect().center()).toPoint();
    }
    // Looks the item up anew on each try, as a page change may replace it. The comparison is
    // exact, so an animation has to end precisely on the zoom.
    static bool zoomsTo(Phone &phone, double zoom)
    {
        return Phone::waitFor([&] { return phone.item("current picture")->parentItem()->scale() == zoom; });
    }
    static bool doubleTapZoomsTo(Phone &phone, double zoom)
    {
        QTest::mouseDClick(phone.view(), Qt::LeftButton, {}, {160, 284});
        return zoomsTo(phone, zoom);
    }
    static bool isLoaded(Phone &phone)
    {
        return Phone::waitFor([&] {
            const QQuickItem *picture = phone.item("current picture");
            return picture && picture->property("loaded").toBool();
        });
    }
    // Two fingers, each at first this far from the middle of the screen, and in the end that far.
    static void pinch(Phone &phone, int from, int to)
    {
        // Static, so one touch device is registered and used by all pinches of the run.
        static QPointingDevice *glass = QTest::createTouchDevice();
        // The temporary sequence sends its event when it is destroyed at the end of the statement,
        // so chaining two calls moves both fingers in one event.
        const auto touch = [&] { return QTest::touchEvent(phone.view(), glass); };
        touch().press(0, {160 - from, 284}).press(1, {160 + from, 284});
        // Moves in steps of 10 until exactly at the goal, so the two distances must differ by a
        // multiple of 10 or the loop would not end. From 20 to 140 takes 12 steps and spreads the
        // fingers from 40 to 280 apart, sevenfold.
        for (int way = from; way != to;) {
            way += to > from ? 10 : -10;
            touch().move(0, {160 - way, 284}).move(1, {160 + way, 284});
            phone.view()->update(); // moves reach the screen frame by frame
            // A frame is requested first because an idle window swaps none, and this wait would
            // then run into its timeout.
            QSignalSpy(phone.view(), &QQuickWindow::frameSwapped).wait();
        }
        touch().release(0, {160 - to, 284}).release(1, {160 + to, 284});
    }

    // The request log carries over from test to test, so tests that count requests call
    // forgetRequests() beforehand.
    platform::Platform m_platform{QString()};
};

void TestPictureViewer::beforeEach()
{
    SystemConfiguration::sharedInstance().setDownloadPicWifiOnly(SystemConfiguration::LoadPictures);
    // A picture kept from an earlier test would be shown without a request and upset the request
    // counts.
    ImageStore::instance().clear();
}

void TestPictureViewer::pagesWrapAround()
{
    // A start index out of range is held to the nearest end: 7 gives 3/3, where wrapping would
    // give 7 % 3 = 1 and so 2/3. Likewise -1 below gives the first page.
    QCOMPARE(PictureViewer(three(), 7).pageLabel(), "3/3");
    Phone phone(new PictureViewer(three(), -1));
    QVERIFY(phone.sees("1/3") && isLoaded(phone));
    phone.swipe(220, 0);
    QVERIFY(phone.sees("3/3"));
    QCOMPARE(phone.item("current picture")->property("address"), three().last());
    phone.swipe(-220, 0);
    QVERIFY(phone.sees("1/3"));

    // With no pictures the label still counts from one, hence 1/0, and saving reports failure.
    phone.window()->setRoot(new PictureViewer({}, 2));
    QVERIFY(phone.sees("1/0") && phone.tap("保存图片") && phone.sees("保存至图库失败"));
}

void TestPictureViewer::dragsAreToldAlsoAtTheEnds()
{
    auto *viewer = new PictureViewer(three(), 0);
    PicturePager *pager = viewer->carousel();
    pager->wraps = false;
    Phone phone(viewer);
    QVERIFY(isLoaded(phone));
    QSignalSpy drags(pager, &PicturePager::willBeginDragging), ends(pager, &PicturePager::didEndScrolling);
    int layouts = 0;
    // The observer writes to a local that dies before the phone does, so it is removed by hand at
    // the end of the test.
    NotificationCenter::instance().observe(Notifications::photoIndexChanged, pager,
                                           [&](const Notification &) { ++layouts; });
    // A mostly vertical swipe does not count as dragging a page.
    phone.swipe(5, 150);
    QCOMPARE(drags.size(), 0);
    // There is no page before the first, yet the drag is still reported and sets the direction.
    // With the swipe back that makes two drags.
    phone.swipe(220, 0);
    QCOMPARE(pager->direction(), PicturePager::Direction::Right);
    phone.swipe(-220, 0);
    QCOMPARE(pager->direction(), PicturePager::Direction::Left);
    QVERIFY(phone.sees("2/3"));
    QCOMPARE(drags.size(), 2);
    QVERIFY(!ends.isEmpty() && layouts > 0);
    NotificationCenter::instance().forget(pager);
}

void TestPictureViewer::picturesAreSavedOnlyWhenThere()
{
    bool fetched = false;
    // Puts the second picture in the store while downloads are still allowed. Only when it has
    // arrived is the log emptied and downloading switched off, so a later request could come only
    // from the viewer.
    ImageStore::instance().fetch(three().at(1), this, [&](const QByteArray &) { fetched = true; });
    QTRY_VERIFY(fetched);
    m_platform.forgetRequests();
    SystemConfiguration::sharedInstance().setDownloadPicWifiOnly(SystemConfiguration::NoPictures);
    Phone phone(new PictureViewer(three(), 0));
    QVERIFY(phone.tap("保存图片") && phone.sees("保存至图库失败"));
    QVERIFY(PhotoAlbum::pictures().isEmpty());

    phone.swipe(-220, 0);
    QVERIFY(phone.sees("2/3") && isLoaded(phone));
    QVERIFY(phone.tap("保存图片") && phone.sees("已保存至图库"));
    // The saved file holds the very bytes of the store, not a picture encoded again.
    QCOMPARE(Files::read(PhotoAlbum::pictures().value(0)), ImageStore::instance().stored(three().at(1)));
    QVERIFY(m_platform.requests().isEmpty());
}

void TestPictureViewer::tapsZoomAndHideTheBars()
{
    auto *viewer = new PictureViewer(three(), 1);
    Phone phone(viewer);
    QVERIFY(isLoaded(phone));
    Clock::stopAt(Clock::now());
    const auto zoom = [&] { return phone.item("current picture")->parentItem()->scale(); };
    const auto doubleTap = [&] { QTest::mouseDClick(phone.view(), Qt::LeftButton, {}, {160, 284}); };
    doubleTap();
    QTRY_COMPARE(zoom(), 1.5);
    // If the picture spans the 320 wide page, at zoom 1.5 it is 480 wide and its left edge rests
    // at -80. An edge left of -100 therefore proves that the swipe moved it.
    phone.swipe(-60, 0); // moves the picture, and turns no page
    QVERIFY(phone.holds("current picture"));
    QVERIFY(phone.item("current picture")->mapToScene({}).x() < -100);
    doubleTap();
    QTRY_COMPARE(zoom(), 1);
    // A second later the bars are still there, so the double taps were not also taken as single
    // taps.
    Clock::advance(1'000);
    QVERIFY(!viewer->carousel()->areBarsHidden());
    QCOMPARE(viewer->pageLabel(), "2/3");

    // The fingers spread sevenfold, but the zoom stops at 2.
    pinch(phone, 20, 140);
    QCOMPARE(zoom(), 2);
    // Closing from 150 to 100 shrinks by a third, from 2 to about 1.33. The zoom stays where the
    // fingers leave it instead of jumping to the double tap's 1.5, and a double tap from there
    // leads back to 1.
    pinch(phone, 150, 100);
    QVERIFY(zoom() > 1 && zoom() < 2 && zoom() != 1.5);
    doubleTap();
    QCOMPARE(zoom(), 1);

    QVERIFY(phone.tap("pictures"));
    Clock::advance(1'000);
    QVERIFY(phone.losesSight("保存图片") && phone.losesSight("2/3"));
}

void TestPictureViewer::longTitlesTakeTwoLines()
{
    PhotoView page;
    // Fourteen characters fit on one line, the fifteenth starts a second. The panel then grows
    // upwards by 22, from 155 to 177, while its bottom stays at 548.
    page.titleFrameWithTitle(QString(14, u'灯'));
    QCOMPARE(page.panel(), QRectF(0, 393, 320, 155));
    page.titleFrameWithTitle(QString(15, u'灯'));
    QCOMPARE(page.panel(), QRectF(0, 371, 320, 177));

    auto *viewer = new PictureViewer({}, 0);
    viewer->carousel()->captioned = true;
    const QString description = "<b>清晨六点</b>，首班公交驶过主桥，桥塔的弧线取自江上渔船的帆。";
    viewer->carousel()->setPictures(
        {{address("sea-1"), "望潮大桥今晨通车 两岸通勤缩短二十分钟", "10/30", description}});
    Phone phone(viewer);
    QVERIFY(phone.sees("10/30") && phone.sees(description) && isLoaded(phone));
    phone.picture("photo-caption");
}

void TestPictureViewer::filesArePagedSavedAndRemoved()
{
    const QList<PagerPicture> files{file("sea-1"), file("lane-2", {600, 800}), file("face-3", {100, 80}),
                                    file("city-4")};
    PictureViewer *viewer = viewerOf(files);
    PicturePager *pager = viewer->carousel();
    // Keeps pictures smaller than the page at their own size; the 100 x 80 file is checked for
    // this below.
    pager->enlarges = false;
    Phone phone(viewer);
    QVERIFY(shows(phone, files[0]));
    phone.swipe(-220, 0);
    QVERIFY(phone.sees("2/4") && shows(phone, files[1]));
    phone.picture("pager-files");
    // Saving must work without an album directory, and the first picture found afterwards is
    // surely the one just saved.
    QDir(Files::album()).removeRecursively();
    QVERIFY(pager->saveCurrent());
    QCOMPARE(Files::read(PhotoAlbum::pictures().value(0)), Files::read(files[1].path));

    // Removing a page before the current one leaves the same picture on display. Removing the
    // current one brings up the next, or the previous if it was the last. Once the list is empty
    // there is no current picture, and a further removal returns false.
    QVERIFY(pager->removePicture(0) && shows(phone, files[1]));
    QVERIFY(pager->removePicture(0) && shows(phone, files[2]));
    QCOMPARE(phone.item("current picture")->size(), QSizeF(100, 80));
    pager->scrollTo(1);
    QVERIFY(shows(phone, files[3]));
    QVERIFY(pager->removePicture(1) && shows(phone, files[2]));
    QVERIFY(pager->removePicture(0) && phone.losesSight("current picture"));
    QVERIFY(!pager->removePicture(0));
}

void TestPictureViewer::anAddressIsNeverReadAsAFile()
{
    const QString path = file("sea-1").path;
    // Both a plain path and a file URL are given as the address, of a file that does exist. The
    // page is there, but nothing loads and nothing can be saved.
    for (const QString &named : {path, QUrl::fromLocalFile(path).toString()}) {
        PictureViewer *viewer = viewerOf({{named}});
        Phone phone(viewer);
        QVERIFY(phone.holds("current picture"));
        QVERIFY(!phone.item("current picture")->property("loaded").toBool());
        QVERIFY(!viewer->carousel()->saveCurrent());
    }
}

// Small pictures are decoded at their own size and enlarged only on screen: 160 x 100 is shown as
// 320 x 200, from (568 - 200) / 2 = 184. The panorama is decoded at half size, 960 wide, still
// three times the width it is shown at. The tower already fills the height and is centred at (320
// - 100) / 2 = 110.
void TestPictureViewer::aPictureTakesNoMoreMemoryThanItsPageNeeds_data()
{
    QTest::addColumn<QSize>("own");
    QTest::addColumn<QSizeF>("decoded");
    QTest::addColumn<QRectF>("shown");
    QTest::newRow("small") << QSize(160, 100) << QSizeF(160, 100) << QRectF(0, 184, 320, 200);
    QTest::newRow("a panorama") << QSize(1920, 120) << QSizeF(960, 60) << QRectF(0, 274, 320, 20);
    QTest::newRow("a tower") << QSize(100, 568) << QSizeF(100, 568) << QRectF(110, 0, 100, 568);
}

void TestPictureViewer::aPictureTakesNoMoreMemoryThanItsPageNeeds()
{
    QFETCH(QSize, own);
    // The height in the name gives each row a file of its own.
    const PagerPicture picture = file(u"sea-%1"_s.arg(own.height()), own);
    Phone phone(viewerOf({picture}));
    QVERIFY(shows(phone, picture));
    // The last child is the image itself. Its implicit size tells how large it was decoded, its
    // bounding rectangle how large it is shown.
    const QQuickItem *image = phone.item("current picture")->childItems().last();
    QTEST(QSizeF(image->implicitWidth(), image->implicitHeight()), "decoded");
    QTEST(image->mapRectToScene(image->boundingRect()), "shown");
}

void TestPictureViewer::aPinchSettlesWithinItsLimits()
{
    const QList<PagerPicture> files{file("sea-1"), file("city-2")};
    PictureViewer *viewer = viewerOf(
        files, {.doubleTaps = {2}, .afterPinch = ZoomRules::AfterPinch::GlidesBack, .held = {0.5, 2.5}});
    Phone phone(viewer);
    QVERIFY(isLoaded(phone));
    Clock::stopAt(Clock::now());
    QQuickItem *stage = phone.item("current picture")->parentItem();
    QList<double> zooms;
    // Records every zoom passed through, since the extremes last only while the fingers are down.
    connect(stage, &QQuickItem::scaleChanged, viewer, [&] { zooms += stage->scale(); });
    // Sevenfold would be 7, but the pinch is held at 2.5 and glides back to 2 on release. The
    // closing pinch further down is held at 0.5 and glides back to 1.
    pinch(phone, 20, 140);
    QVERIFY(zoomsTo(phone, 2) && doubleTapZoomsTo(phone, 1));
    pinch(phone, 150, 20);
    QVERIFY(zoomsTo(phone, 1) && shows(phone, files[0]));
    QCOMPARE(std::ranges::max(zooms), 2.5);
    QCOMPARE(std::ranges::min(zooms), 0.5);

    QVERIFY(doubleTapZoomsTo(phone, 2));
    // Leaving a page while it is zoomed in puts its zoom back to 1.
    viewer->carousel()->scrollTo(1);
    QVERIFY(shows(phone, files[1]));
    QCOMPARE(zooms.last(), 1);
}

void TestPictureViewer::aPictureIsDraggedOnlyAfterAPinch()
{
    const QList<PagerPicture> files{file("sea-1"), file("city-2"), file("hills-3")};
    PictureViewer *viewer = viewerOf(files, {.doubleTaps = {2, 2.5},
                                             .afterPinch = ZoomRules::AfterPinch::TakesNextStep,
                                             .held = {0.1, 10},
                                             .resting = {1, 10},
                                             .shrinkingResets = true,
                                             .dragsOnlyAfterPinch = true,
                                             .reach = [](double) { return QRectF(51, 51, 228, 416); }});
    viewer->carousel()->scrollTo(1);
    Phone phone(viewer);
    QVERIFY(shows(phone, files[1]));
    Clock::stopAt(Clock::now());
    QVERIFY(doubleTapZoomsTo(phone, 2));
    // Zoomed by a double tap only, the picture neither moves nor gives way to the next page.
    phone.swipe(-220, 0);
    QVERIFY(phone.holds("current picture") && shows(phone, files[1]));
    QVERIFY(doubleTapZoomsTo(phone, 2.5) && doubleTapZoomsTo(phone, 1));

    // The wheel counts as a pinch here, so the swipe after it does drag the picture. Moving up by
    // 360 would put the middle at 284 - 360 = -76, but the reach stops it at its top edge, 51.
    phone.turnWheel(-3);
    phone.swipe({160, 450}, {160, 90});
    QVERIFY(Phone::waitFor([&] { return middle(phone) == QPoint(160, 51); }));
    // One turn the other way resets both zoom and position, after which a swipe turns the page
    // again.
    phone.turnWheel(1);
    QVERIFY(zoomsTo(phone, 1) && shows(phone, files[1]));
    phone.swipe(-220, 0);
    QVERIFY(shows(phone, files[2]));
}

void TestPictureViewer::onlyThePageOnDisplayIsFetched()
{
    m_platform.forgetRequests();
    const QString missing = u"http://file.localhost:%1/nothing"_s.arg(m_platform.port());
    PictureViewer *viewer =
        viewerOf({{address("sea-1")}, {address("city-2")}, {address("hills-3")}, {missing}});
    viewer->carousel()->fetchesOnDisplay = true;
    // The page is chosen before the viewer is on screen, so the first picture is not requested:
    // one request for four pictures, and a second after the swipe.
    viewer->carousel()->scrollTo(1);
    Phone phone(viewer);
    QVERIFY(isLoaded(phone) && phone.holds("current picture"));
    QCOMPARE(m_platform.requests().size(), 1);
    phone.swipe(-220, 0);
    QVERIFY(phone.sees("3/4") && isLoaded(phone));
    QCOMPARE(m_platform.requests().size(), 2);

    // Nothing can be loaded from this address, so the waiting text has to go away when the fetch
    // fails.
    viewer->carousel()->scrollTo(3);
    QVERIFY(phone.sees("picture on its way") && phone.losesSight("picture on its way"));
    QCOMPARE(phone.item("current picture")->property("placeholder"), "");
}

void TestPictureViewer::theLastPageIsTheScreens()
{
    // Declared before the phone and the view, so it is destroyed after them and the view does not
    // outlive its pager.
    PicturePager pager;
    Phone phone(new ViewController);
    QQmlComponent screen(phone.view()->engine());
    // Tapping renames the item, which lets the test see that the tap reached the screen's own
    // page.
    screen.setData("import QtQuick; import News.Kit; import News.Core\n"
                   "PicturePagerView { width: 320; height: 568; lastPage: Tappable { anchors.fill: parent; "
                   "objectName: 'further sets'; onTapped: objectName = 'chosen' } }",
                   QUrl("qrc:/LastPage.qml"));
    // Pager and parent are set during creation, so the bindings have them from their first
    // evaluation. The view is destroyed before the phone whose engine made it.
    const std::unique_ptr<QObject> view(
        screen.createWithInitialProperties({{"pager", QVariant::fromValue(&pager)},
                                            {"parent", QVariant::fromValue(phone.view()->contentItem())}}));
    const QList<PagerPicture> files{file("sea-1"), file("city-2")};
    // The second argument adds the screen's own page after the two pictures. It is not built until
    // the pager gets there, hence no "further sets" on the second picture.
    pager.setPictures(files, true);
    pager.scrollTo(1);
    QVERIFY(shows(phone, files[1]) && !phone.item("further sets"));
    phone.swipe(-220, 0);
    QVERIFY(Phone::waitFor([&] { return pager.isOnLastPage(); }));
    // The extra page is no picture, so there is nothing current and nothing to save.
    QVERIFY(!phone.item("current picture") && !pager.saveCurrent());
    QVERIFY(phone.tap("further sets") && phone.sees("chosen"));
    phone.swipe(220, 0);
    QVERIFY(shows(phone, files[1]) && Phone::waitFor([&] { return !pager.isOnLastPage(); }));
}

void TestPictureViewer::aNamedPictureBecomesBytes()
{
    // The icon is a sheet with lines of text on it: the glyph, not the letters of its name.
    const QImage icon = QImage::fromData(Pictures::png("icon-57"), "PNG");
    QCOMPARE(icon.size(), QSize(114, 114));
    // Halfway down the left edge the icon is transparent, while the four points 22 in from the
    // edges (114 - 22 = 92) have its full colour.
    QCOMPARE(icon.pixelColor(2, 57).alpha(), 0);
    for (const QPoint &corner : {QPoint(22, 22), {92, 22}, {22, 92}, {92, 92}})
        QCOMPARE(icon.pixelColor(corner), Pictures::color("icon-57"));
}

// The class is declared in a source file, so its generated meta-object code has to be included
// below, or linking would fail.
NEWS_TEST(TestPictureViewer)
#include "tst_pictureviewer.moc"
