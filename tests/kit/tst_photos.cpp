/*
 * Checks how photos move between files and pixels: their upright size, copies made for the screen,
 * the cache of downloaded pictures, and work handed to background threads. Test files go into the
 * caches folder through `written`, and `copied` turns the callback of a copy into a plain yes or
 * no that the tests can check. The later tests look at timing as well: what is already true when a
 * call returns, and what comes only after the global thread pool or the event loop has run.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QDir>
#include <QDirIterator>
#include <QSemaphore>
#include <QThread>
#include <kit/Background.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>

namespace {

// Red on the left and blue on the right as it is stored, with the note that it is seen a quarter turn
// clockwise.
QByteArray turnedPhoto(const QSize &size)
{
    QImage stored(2, 1, QImage::Format_RGB32);
    stored.setPixelColor(0, 0, Qt::red);
    stored.setPixelColor(1, 0, Qt::blue);
    // A JPEG stream opens with a two-byte marker, so the note is inserted at offset 2, ahead of
    // the picture's own segments.
    const QByteArray note = QByteArray::fromHex("ffe1 0022 457869660000 4d4d002a00000008 0001"
                                                "0112 0003 00000001 00060000 00000000");
    return Photos::jpeg(stored.scaled(size), 0.9).insert(2, note);
}

// Gives an empty path when the file could not be written, so a test that goes on with it fails at
// its next check.
QString written(const QString &name, const QByteArray &bytes)
{
    const QString path = Files::caches() + u'/' + name;
    return Files::replace(path, bytes) ? path : QString();
}

// Waits for the callback and returns its answer. The result is also false if the wait ends without
// one.
bool copied(const QString &from, const QString &to, double quality = 0.5)
{
    QObject asker;
    std::optional<bool> answer;
    Photos::copyForScreen(from, to, quality, &asker, [&](bool done) { answer = done; });
    return Phone::waitFor([&] { return answer.has_value(); }) && *answer;
}

} // namespace

// Photos between files and pixels.
class TestPhotos : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void areReadUprightAndNoLargerThanAsked();
    void copiesAreUprightBareAndOnWhite();
    void lowestQualityKeepsASkySmooth();
    void failedCopiesSaySo();
    void storedSizeNeedsOnlyTheHead();
    void clearedPicturesAreGoneAtOnceAndDeletedOffTheMainThread();
    void backgroundAnswersOnlyWhoStillWaits();
};

void TestPhotos::areReadUprightAndNoLargerThanAsked()
{
    const QString path = written("turned", turnedPhoto({400, 200}));
    QCOMPARE(Photos::sizeOf(path), QSize(200, 400));
    QCOMPARE(Photos::read(path, {1000, 1000}).size(), QSize(200, 400));
    const QImage small = Photos::read(path, {100, 300});
    // Upright the photo is 200 by 400. Fitting it into 100 by 300 takes the smaller factor,
    // 100/200, which gives 100 by 200.
    QCOMPARE(small.size(), QSize(100, 200));
    // A clockwise turn brings the stored left side to the top, so red is above and blue below.
    // Without the turn these two points would show each other's colour.
    QVERIFY(small.pixelColor(90, 10).red() > 200 && small.pixelColor(10, 190).blue() > 200);
    // Upright this is 2 by 4000. Scaling by 1/40 would leave a width of 0.05, which must be kept
    // at one pixel.
    QCOMPARE(Photos::read(written("thread", turnedPhoto({4000, 2})), {100, 100}).size(), QSize(1, 100));
}

void TestPhotos::copiesAreUprightBareAndOnWhite()
{
    const QString copy = Files::caches() + "/copy";
    QVERIFY(copied(written("large", turnedPhoto({2560, 1280})), copy));
    // The upright 1280 by 2560 is scaled by 1136/2560, and 1280 becomes 568.
    QCOMPARE(QImage(copy, "JPEG").size(), QSize(568, 1136));
    QVERIFY(!Files::read(copy).contains("Exif"));

    // JPEG has no transparency, so clear pixels need a background, and the text set here must not
    // travel into the copy.
    QImage clear(30, 20, QImage::Format_ARGB32);
    clear.fill(Qt::transparent);
    clear.setText("Place", "at home");
    QVERIFY(copied(written("clear", Photos::png(clear)), copy));
    QCOMPARE(QImage(copy, "JPEG").pixelColor(5, 5), QColor(Qt::white));
    QVERIFY(!Files::read(copy).contains("at home"));
}

void TestPhotos::lowestQualityKeepsASkySmooth()
{
    QImage sky(200, 200, QImage::Format_RGB32);
    // Red climbs one step every 4 rows and green every 5, a gradient so slow that coarse
    // compression would show as bands.
    for (int y = 0; y < sky.height(); ++y)
        for (int x = 0; x < sky.width(); ++x) sky.setPixelColor(x, y, QColor(110 + y / 4, 130 + y / 5, 180));
    const QImage read = Photos::decoded(Photos::jpeg(sky, 0.1));
    int farthest = 0;
    for (int y = 0; y < sky.height(); ++y)
        farthest = qMax(farthest, qAbs(qGray(read.pixel(100, y)) - qGray(sky.pixel(100, y))));
    QVERIFY2(farthest <= 2, qPrintable(QString::number(farthest)));
}

void TestPhotos::failedCopiesSaySo()
{
    const QString copy = Files::caches() + "/never";
    QVERIFY(!copied(written("page.jpg", "<html>"), copy));
    QVERIFY(!copied(Files::caches() + "/gone.jpg", copy));
    QVERIFY(!QFile::exists(copy));
    // Here the photo is good and the target is at fault, because its folder does not exist.
    QVERIFY(!copied(written("sound", turnedPhoto({40, 20})), copy + "/no folder/copy"));
}

void TestPhotos::storedSizeNeedsOnlyTheHead()
{
    const ImageStore &store = ImageStore::instance();
    const QString address = "http://file.localhost/photo";
    QVERIFY(store.storedSize(address).isEmpty());
    QVERIFY(QDir().mkpath(store.folder()));
    // Only the first 700 bytes are stored, so the size has to come from the head, and it must
    // already be the upright one.
    QVERIFY(Files::replace(store.path(address), turnedPhoto({400, 200}).first(700)));
    QCOMPARE(store.storedSize(address), QSize(200, 400));
}

void TestPhotos::clearedPicturesAreGoneAtOnceAndDeletedOffTheMainThread()
{
    ImageStore &store = ImageStore::instance();
    const auto keep = [&](const QString &address) {
        return QDir().mkpath(store.folder()) && Files::replace(store.path(address), "picture");
    };
    const auto liesOnDisk = [&](const QString &address) {
        const QString name = QFileInfo(store.path(address)).fileName();
        return QDirIterator(Files::home(), {name}, QDir::Files, QDirIterator::Subdirectories).hasNext();
    };
    QThreadPool *others = QThreadPool::globalInstance();
    QSemaphore gate;
    // Locals go in reverse order: `opening` releases the gate, then this guard waits for the
    // tasks, and only then does `gate` go. A check that fails early therefore leaves no task
    // waiting on a dead semaphore.
    const auto finish = qScopeGuard([&] { others->waitForDone(); });
    QSemaphoreReleaser opening(gate, others->maxThreadCount());
    // Every thread of the pool is held at the gate, so a deletion queued there cannot run yet.
    // That makes the state right after `clear` observable.
    for (int busy = 0; busy < others->maxThreadCount(); ++busy) others->start([&] { gate.acquire(); });

    for (const char *address : {"first", "second"}) {
        QVERIFY(keep(address));
        store.clear();
        // The picture has left its path but still lies somewhere under the home folder. The second
        // round clears while the first deletion is still waiting.
        QVERIFY(!QFile::exists(store.path(address)) && liesOnDisk(address));
    }
    QVERIFY(keep("newer"));
    // Assigning an empty releaser lets go of the old one, which opens the gate for all held tasks.
    opening = {};
    others->waitForDone();
    QVERIFY(!liesOnDisk("first") && !liesOnDisk("second") && liesOnDisk("newer"));
}

void TestPhotos::backgroundAnswersOnlyWhoStillWaits()
{
    QList<QThread *> workers;
    const auto ask = [&](QObject *asker) {
        inBackground([] { return QThread::currentThread(); }, asker,
                     [&](QThread *worker) { workers += worker; });
    };
    // The temporary asker dies at the end of this statement, before the event loop could deliver
    // an answer to it.
    ask(std::make_unique<QObject>().get());
    ask(this);
    QThreadPool::globalInstance()->waitForDone();
    // The work is done, but answers arrive through the event loop of this thread, which has not
    // run since.
    QVERIFY(workers.isEmpty());
    QCoreApplication::processEvents();
    QCOMPARE(workers.size(), 1);
    QVERIFY(workers.first() != thread());
}

NEWS_TEST(TestPhotos)
#include "tst_photos.moc"
