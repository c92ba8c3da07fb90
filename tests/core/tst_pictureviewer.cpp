#include "Phone.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <core/files/FileManagement.h>
#include <core/pictures/PhotoView.h>
#include <core/pictures/PictureViewer.h>
#include <core/records/SystemConfiguration.h>
#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/look/ImageStore.h>
#include <kit/storage/Files.h>
#include <platform/Platform.h>

// Pictures full screen: paging, zooming, saving.
class TestPictureViewer : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void initTestCase()
    {
        QVERIFY(m_platform.listen() && FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db"));
    }
    void init();
    void cleanup() { Clock::stopAt({}); }
    void pagesWrapAround();
    void dragsAreToldAlsoAtTheEnds();
    void picturesAreSavedOnlyWhenThere();
    void tapsZoomAndHideTheBars();
    void longTitlesTakeTwoLines();

private:
    QString address(const QString &scene) const
    {
        return u"http://file.localhost:%1/picture/%2/640x420.jpg"_s.arg(m_platform.port()).arg(scene);
    }
    QStringList three() const { return {address("sea-1"), address("city-2"), address("hills-3")}; }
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
        static QPointingDevice *glass = QTest::createTouchDevice();
        const auto touch = [&] { return QTest::touchEvent(phone.view(), glass); };
        touch().press(0, {160 - from, 284}).press(1, {160 + from, 284});
        for (int way = from; way != to;) {
            way += to > from ? 10 : -10;
            touch().move(0, {160 - way, 284}).move(1, {160 + way, 284});
            phone.view()->update(); // moves reach the screen frame by frame
            QSignalSpy(phone.view(), &QQuickWindow::frameSwapped).wait();
        }
        touch().release(0, {160 - to, 284}).release(1, {160 + to, 284});
    }

    platform::Platform m_platform{QString()};
};

void TestPictureViewer::init()
{
    QTest::failOnWarning(QRegularExpression(u"qrc:/"_s));
    SystemConfiguration::sharedInstance().setDownloadPicWifiOnly(SystemConfiguration::LoadPictures);
    ImageStore::instance().clear();
}

void TestPictureViewer::pagesWrapAround()
{
    QCOMPARE(PictureViewer(three(), 7).pageLabel(), "3/3");
    Phone phone(new PictureViewer(three(), -1));
    QVERIFY(phone.sees("1/3") && isLoaded(phone));
    phone.swipe(220, 0);
    QVERIFY(phone.sees("3/3"));
    QCOMPARE(phone.item("current picture")->property("address"), three().last());
    phone.swipe(-220, 0);
    QVERIFY(phone.sees("1/3"));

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
    NotificationCenter::instance().observe(Notifications::photoIndexChanged, pager,
                                           [&](const Notification &) { ++layouts; });
    phone.swipe(5, 150);
    QCOMPARE(drags.size(), 0);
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
    phone.swipe(-60, 0); // moves the picture, and turns no page
    QVERIFY(phone.holds("current picture"));
    QVERIFY(phone.item("current picture")->mapToScene({}).x() < -100);
    doubleTap();
    QTRY_COMPARE(zoom(), 1);
    Clock::advance(1'000);
    QVERIFY(!viewer->carousel()->areBarsHidden());
    QCOMPARE(viewer->pageLabel(), "2/3");

    pinch(phone, 20, 140);
    QCOMPARE(zoom(), 2);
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

NEWS_TEST(TestPictureViewer)
#include "tst_pictureviewer.moc"
