/*
 * Drives the album picker, its browser and the camera on a simulated phone and checks what they
 * hand back. The album tests fill a folder, put a picker on the phone through Picking, tap tiles
 * by name and compare the signals with the paths from fillAlbum(). Tiles count from 1 and that
 * list from 0, so 照片5 is album[4]. The camera tests go through takePhoto(), which gathers the
 * outcomes in the fixture. Folder, access rights and camera source are shared by the tests, so
 * they are reset first.
 */
#include "AlbumSupport.h"
#include "Phone.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QSignalSpy>
#include <core/pictures/album/AlbumBrowser.h>
#include <core/pictures/camera/CameraScreen.h>
#include <kit/device/PhotoAlbum.h>
#include <kit/look/Photos.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Files.h>
#include <platform/painters/Pictures.h>

namespace {

// A picker that was pushed on a blank screen, and what it answers.
struct Picking
{
    // The spies are members and exist before the body pushes the picker, so they miss no signal
    // from its first appearance.
    explicit Picking(const AlbumStyle &style, const QStringList &earlier = {})
        : picker(new AlbumPicker(style, earlier))
    {
        navigation->push(picker, false);
    }
    bool taps(const QStringList &names)
    {
        // all_of stops at the first name that cannot be tapped, so the taps come in the given
        // order and none follows a failure.
        return std::ranges::all_of(names, [this](const QString &name) { return phone.tap(name); });
    }
    bool shows(const QStringList &paths)
    {
        // The loading check keeps an expected empty list from matching a picker that has not read
        // the folder yet.
        return Phone::waitFor([&] { return !picker->isLoading() && picker->pictures() == paths; });
    }

    // The order of these members matters: phone takes navigation, while tester and both spies take
    // picker, so each must follow what it uses.
    NavigationController *navigation = new NavigationController(new ViewController);
    Phone phone{navigation};
    AlbumPicker *picker;
    QAbstractItemModelTester tester{picker->tiles()};
    QSignalSpy confirmed{picker, &AlbumPicker::confirmed};
    QSignalSpy cancelled{picker, &AlbumPicker::cancelled};
};

} // namespace

// Where a reader's own photos come from: the album and the camera.
class TestAlbum : public NewsTest
{
    Q_OBJECT
    void beforeEach() override;

private Q_SLOTS:
    void ticksAreHandedBackInTheirOrder();
    void earlierPhotosCountWithoutATick();
    void aTapOpensOrConfirmsOnce();
    void theBrowserGoesRoundAndTicksForThePicker();
    void whatCannotBeShownDropsOut();
    void anAlbumWithoutAccessIsEmpty_data();
    void anAlbumWithoutAccessIsEmpty();
    void cameraGivesAPhotoOrIsCancelled();
    void cameraTellsWhyItCannot();

private:
    void takePhoto(QObject *context)
    {
        // Each answer adds an outcome and overwrites m_photo, so a test must compare the photo
        // before it asks for another one.
        CameraScreen::takePhoto(context, [this](const CameraShot &shot) {
            m_outcomes += shot.outcome;
            m_photo = shot.picture;
        });
    }

    QList<CameraShot::Outcome> m_outcomes;
    QImage m_photo;
};

void TestAlbum::beforeEach()
{
    QDir(Files::album()).removeRecursively();
    PhotoAlbum::setAccess(Access::Authorized);
    Camera::setAccess(Access::Authorized);
    Camera::playFile({});
    m_outcomes.clear();
}

void TestAlbum::ticksAreHandedBackInTheirOrder()
{
    const QStringList album = fillAlbum(14);
    Picking picking({.maximum = 3, .limitToast = "一次最多上传3张"});
    Phone &phone = picking.phone;
    QVERIFY(phone.sees("完成(0/3)") && picking.taps({"照片5", "照片1", "选择照片3"}) &&
            phone.sees("完成(3/3)"));
    QCOMPARE(phone.item("照片5")->mapRectToScene(phone.item("照片5")->boundingRect()),
             QRectF(115, 201, 90, 120));
    phone.picture("album-picker");
    QVERIFY(phone.tap("照片2") && phone.sees("一次最多上传3张"));
    // A second tap takes the tick away. Of the order 5, 1, 3 there remains 5, 3, and photo 14
    // joins at the end, which gives the indexes 4, 2 and 13 below.
    QVERIFY(phone.tap("照片1") && phone.sees("完成(2/3)"));
    phone.turnWheel(5);
    QVERIFY(picking.taps({"照片14", "完成(3/3)", "完成(3/3)"}));
    QCOMPARE(picking.confirmed, QList<QVariantList>({{QStringList{album[4], album[2], album[13]}}}));
}

void TestAlbum::earlierPhotosCountWithoutATick()
{
    const QStringList album = fillAlbum(3);
    Picking picking({.maximum = 3, .counter = "(完成%1/%2)", .tile = {95, 120}, .tickSize = 20},
                    {"from the camera", album[0]});
    QVERIFY(picking.phone.sees("(完成2/3)") && picking.shows(album));
    QVERIFY(!picking.picker->isTicked(album[0]));
    // Photo 1 enters a second time and fills the third place, so the tap on photo 3 changes
    // nothing. No limitToast is set, hence no text appears.
    QVERIFY(picking.taps({"照片1", "照片3"}));
    QCOMPARE(picking.picker->chosen(), QStringList({"from the camera", album[0], album[0]}));
    QVERIFY(Hud::texts().isEmpty());
    // Unticking photo 1 removes both of its entries, the earlier one included. The count falls
    // from 3 to 1, which leaves room for photo 3.
    QVERIFY(picking.taps({"照片1", "照片3"}));
    QCOMPARE(picking.picker->chosen(), QStringList({"from the camera", album[2]}));

    QVERIFY(picking.phone.tap("back") && picking.phone.losesSight("album"));
    QCOMPARE(picking.cancelled.size(), 1);
    QVERIFY(picking.confirmed.isEmpty());
}

void TestAlbum::aTapOpensOrConfirmsOnce()
{
    const QStringList album = fillAlbum(3);
    {
        Picking picking({.tap = AlbumStyle::Tap::Opens});
        QSignalSpy opened(picking.picker, &AlbumPicker::opened);
        QVERIFY(picking.taps({"选择照片1", "照片3", "照片3"}));
        QCOMPARE(opened, QList<QVariantList>({{2}}));
        QCOMPARE(picking.picker->chosen(), QStringList{album[0]});
    }
    Picking picking({.tap = AlbumStyle::Tap::Confirms});
    QVERIFY(picking.taps({"照片2", "照片2"}));
    QVERIFY(!picking.phone.item("选择照片2") && !picking.phone.item("完成(0/9)"));
    picking.navigation->push(new ViewController, false); // a preview, from which the reader comes back
    picking.navigation->pop(false);
    // Coming back to the picker lifts the block that swallowed the second tap on photo 2.
    QVERIFY(picking.phone.tap("照片1"));
    QCOMPARE(picking.confirmed, QList<QVariantList>({{QStringList{album[1]}}, {QStringList{album[0]}}}));
}

void TestAlbum::theBrowserGoesRoundAndTicksForThePicker()
{
    const QStringList paths = fillAlbum(4);
    Picking picking({.tap = AlbumStyle::Tap::Opens, .maximum = 2, .limitToast = "一次最多上传2张"});
    Phone &phone = picking.phone;
    QVERIFY(picking.shows(paths) && phone.tap("选择照片1"));
    auto *browser = new AlbumBrowser(picking.picker, 3);
    picking.navigation->push(browser, false);
    // Waits until the picture, the pager and the tick agree. It compares paths rather than
    // indexes, because the list shrinks while the browser is open.
    const auto shows = [&](const QString &path, bool ticked) {
        return Phone::waitFor([&] {
            const QQuickItem *picture = phone.item("current picture");
            return picture && picture->property("path") == path && picture->property("loaded").toBool() &&
                   browser->pager()->pictures().value(browser->pager()->currentIndex()).path == path &&
                   browser->nav()->part(CustomNav::Right)->isSelected() == ticked;
        });
    };
    QVERIFY(shows(paths[3], false) && phone.tap("选择") && shows(paths[3], true));
    phone.picture("album-browser");
    // Index 3 is the last of four pictures, so the swipe must lead round to index 0.
    phone.swipe(-220, 0);
    QVERIFY(shows(paths[0], true));
    phone.swipe(-220, 0);
    QVERIFY(shows(paths[1], false) && phone.tap("选择") && phone.sees("一次最多上传2张"));

    // Photo 2 moves from index 1 to 0 when this file goes, yet the browser must stay on it. The
    // tick of the removed photo goes too, which leaves 1 of 2.
    QFile::remove(paths[0]);
    QVERIFY(picking.shows(paths.mid(1)) && shows(paths[1], false));
    QVERIFY(phone.tap("back") && phone.sees("完成(1/2)"));
    QCOMPARE(picking.picker->chosen(), {paths[3]});
}

void TestAlbum::whatCannotBeShownDropsOut()
{
    QStringList album = fillAlbum(4);
    Files::replace(Files::album() + "/note.jpg", "no picture");
    Picking picking({});
    QVERIFY(picking.shows(album) && picking.taps({"照片1", "照片2", "照片4"}));
    QVERIFY(QFile::remove(album.takeFirst()));
    QVERIFY(picking.phone.sees("完成(2/9)") && picking.shows(album));

    // Its head promises a picture.
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression("Error decoding"));
    // Two changes are awaited: the torn picture enters the list and, once it fails to decode,
    // leaves it again.
    QSignalSpy changes(picking.picker, &AlbumPicker::picturesChanged);
    Files::replace(Files::home() + "/torn.png", Photos::png(QImage(album[0])).first(200));
    // The file is written elsewhere and renamed into the album, so the folder shows it in one step
    // and not half written.
    QVERIFY(QFile::rename(Files::home() + "/torn.png", Files::album() + "/torn.png"));
    QVERIFY(Phone::waitFor([&] { return changes.size() >= 2; }) && picking.shows(album));

    QVERIFY(QFile::remove(album.first()));
    // Photos 2 and 4 are ticked and the file of photo 2 is gone, so confirm() has to look at the
    // files itself.
    picking.picker->confirm(); // before the folder has told of it
    QCOMPARE(picking.confirmed, QList<QVariantList>({{QStringList{album.last()}}}));
}

void TestAlbum::anAlbumWithoutAccessIsEmpty_data()
{
    QTest::addColumn<Access>("access");
    QTest::addColumn<int>("photos");
    QTest::addColumn<QString>("alert");
    QTest::newRow("not asked") << Access::NotDetermined << 1 << "";
    QTest::newRow("restricted") << Access::Restricted << 0 << "";
    QTest::newRow("denied") << Access::Denied << 0 << "无法访问相册";
}

void TestAlbum::anAlbumWithoutAccessIsEmpty()
{
    QFETCH(Access, access);
    QFETCH(int, photos);
    QFETCH(QString, alert);
    const QStringList album = fillAlbum(1);
    PhotoAlbum::setAccess(access);
    Picking picking({});
    QVERIFY(picking.shows(album.first(photos)) && picking.phone.losesSight("加载中"));
    QCOMPARE(Alert::current() ? Alert::current()->title() : QString(), alert);
    if (Alert::current()) Alert::current()->dismiss();
}

void TestAlbum::cameraGivesAPhotoOrIsCancelled()
{
    using enum CameraShot::Outcome;
    const QString file = fillAlbum(1).first();
    Camera::playFile(file);
    Phone phone(new ViewController);
    takePhoto(this);
    QVERIFY(phone.holds("快门") && Phone::waitFor([&] { return phone.item("快门")->isEnabled(); }));
    QVERIFY(phone.picture("camera").pixelColor(160, 250) != Qt::black);
    // Both clicks of the double click must yield a single Taken.
    QTest::mouseDClick(phone.view(), Qt::LeftButton, {}, {160, 518});
    QVERIFY(phone.losesSight("camera"));
    QCOMPARE(m_photo, QImage(file));

    takePhoto(this);
    QVERIFY(phone.tap("取消") && phone.losesSight("camera"));
    auto asker = std::make_unique<QObject>();
    takePhoto(asker.get());
    QVERIFY(phone.sees("快门"));
    // When the asking object dies, the camera closes without an answer, so the outcomes stay at
    // two.
    asker.reset();
    QVERIFY(phone.losesSight("camera"));
    QCOMPARE(m_outcomes, QList({Taken, Cancelled}));
}

void TestAlbum::cameraTellsWhyItCannot()
{
    using enum CameraShot::Outcome;
    Phone phone(new ViewController);
    QVERIFY(!Camera::isAvailable());
    takePhoto(this);
    // The camera now counts as present but its file does not exist. Denied and Restricted are
    // answered ahead of that; with NotDetermined the missing file shows and gives Unavailable.
    Camera::playFile(Files::album() + "/gone.jpg");
    for (const Access access : {Access::Denied, Access::Restricted, Access::NotDetermined}) {
        Camera::setAccess(access);
        takePhoto(this);
    }
    QVERIFY(Phone::waitFor([&] { return m_outcomes.size() == 4; }) && phone.losesSight("camera"));
    QCOMPARE(m_outcomes, QList({Unavailable, Denied, Restricted, Unavailable}));
}

NEWS_TEST(TestAlbum)
#include "tst_album.moc"
