// How smoothly a long photo set is paged when nothing but the processor draws it, and what sets leave behind.
#include "Elsewhere.h"
#include "Measure.h"
#include "Story.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QTest>
#include <QThread>
#include <kit/look/ImageStore.h>
#include <kit/screens/NavigationController.h>
#include <photos/GalleryDetailViewController.h>

namespace {

// longSet also stands as text in pagingKeepsUp, in the awaited "30/30" and in the measure's name,
// and setsOpened in the name of the memory measure. They have to change together.
constexpr int longSet = 30, shortSet = 3, setsOpened = 50, warmingUp = 5;
constexpr double frameBudget = 16.7; // milliseconds
constexpr int pointsAFrame = 30;

// No two photos are the same, so that none is decoded already.
QStringList photosOf(const Story &phone, int set, int count)
{
    // Each set has a hundred numbers to itself: set 0 has lanes 0 to 29, set 55 has 5500 to 5502.
    // A count above 100 would run into the next set's photos.
    QStringList addresses;
    for (int photo = 0; photo < count; ++photo)
        addresses << u"http://file.localhost:%1/picture/lane-%2/%3.jpg"_s.arg(phone.platform.port())
                         .arg(set * 100 + photo)
                         .arg(photo % 3 == 2 ? "600x800" : "800x560");
    return addresses;
}

bool showsAPhoto(Story &phone)
{
    return Phone::waitFor([&] {
        const QQuickItem *photo = phone->item("current picture");
        return photo && photo->property("loaded").toBool();
    });
}

// The answer with the photos is laid ready before the page is pushed, so that the page's request
// finds it. True only once a photo is loaded, not when the page merely stands.
bool opens(Story &phone, NavigationController *navigation, const QStringList &addresses)
{
    QJsonArray photos;
    for (const QString &address : addresses)
        photos << QJsonObject{{"PhotoAdress", address + "&800&560"},
                              {"Desc", u"从第一盏灯亮到最后一盏灯灭，摄影师没有离开过。"_s.repeated(2)}};
    const QJsonObject reply{{"IsSuccess", true}, {"Data", QJsonArray{QJsonObject{{"PhotosList", photos}}}}};
    phone.platform.fail("QueryRecommends", {platform::Failure::Body, 200, QJsonDocument(reply).toJson()}, 1);
    News set;
    // Made from the addresses, so sets with different photos get different ids, barring a hash
    // collision.
    set.newsId = QString::number(qHash(addresses));
    set.newsTitle = "一条巷子的二十四小时";
    navigation->push(new GalleryDetailViewController({set}), false);
    return showsAPhoto(phone);
}

// The platform paints and keeps its pictures in this process, which no phone has to: that is done before.
// The app forgets them, and fetches each when it needs it.
bool arePainted(const QStringList &addresses)
{
    // Only answers with bytes are counted. A single empty one keeps the count below the number of
    // addresses, and the result is false.
    QObject asker;
    qsizetype arrived = 0;
    for (const QString &address : addresses)
        ImageStore::instance().fetch(address, &asker,
                                     [&](const QByteArray &bytes) { arrived += !bytes.isEmpty(); });
    const bool painted = Phone::waitFor([&] { return arrived == addresses.size(); });
    // Comes after the wait, since a picture arriving later would fill the store again and spare
    // the measured page its fetch.
    ImageStore::instance().clear();
    return painted;
}

// A finger drags the page, and it glides to rest. All that is due happens within the frames, whose times are
// noted.
void turnPage(Story &phone, std::vector<double> &times)
{
    const QQuickItem *pages = phone->item("pictures");
    const auto frame = [&](const std::function<void()> &touch) {
        // The median of one run is that run's own time. Touch, events and drawing are timed
        // together, as they share one frame.
        times.push_back(Measure::median(1, [&] {
            touch();
            QCoreApplication::processEvents();
            phone->view()->grabWindow();
        }));
        // Sleeps away what is left of the frame, so that the glide runs at a phone's pace: after
        // 5.2 ms it sleeps 11 ms, the fraction being cut off. A frame over its budget is followed
        // at once by the next.
        QThread::msleep(ulong(qMax(0.0, frameBudget - times.back())));
    };
    // From 290 the finger goes down to 50 in eight moves of 30 points, one to a frame. The release
    // gets a frame of its own, and empty frames follow until the page rests, so the next turn
    // doesn't grab a gliding page.
    QPoint finger(290, 250);
    frame([&] { QTest::mousePress(phone->view(), Qt::LeftButton, {}, finger); });
    while (finger.x() > 50) frame([&] { QTest::mouseMove(phone->view(), finger -= {pointsAFrame, 0}); });
    frame([&] { QTest::mouseRelease(phone->view(), Qt::LeftButton, {}, finger); });
    while (pages->property("moving").toBool()) frame([] {});
}

bool pagingKeepsUp(Story &phone, NavigationController *navigation)
{
    // Set 0 is used here alone; nothingIsLeftBehind starts with set 1 and so meets no photo from
    // this set.
    const QStringList photos = photosOf(phone, 0, longSet);
    if (!arePainted(photos) || !opens(phone, navigation, photos)) return false;
    std::vector<double> times;
    // 30 photos take 29 turns. The counter checked afterwards shows that every drag really turned
    // a page; otherwise the times of a page standing still would pass for paging.
    for (int page = 1; page < longSet; ++page) turnPage(phone, times);
    if (!phone->sees("30/30") || !showsAPhoto(phone)) return false;
    navigation->pop(false);
    // With 400 times the one at index 380 is taken, so 19 slower ones are let pass. Divided by the
    // budget it must not exceed 1: 15 ms give 0.9.
    std::sort(times.begin(), times.end());
    return Measure::keeps("30 photos paged: 95 of 100 frames, against 16.7 ms",
                          times[times.size() * 95 / 100] / frameBudget, 1);
}

double settledMemory()
{
    QTest::qWait(1'000);
    return Measure::memory();
}

bool nothingIsLeftBehind(Story &phone, NavigationController *navigation)
{
    // Shows the sets from first to first + count - 1, one after another. Each must be out of sight
    // before the next is opened, so two never overlap.
    const auto see = [&](int first, int count) {
        for (int set = first; set < first + count; ++set) {
            if (!opens(phone, navigation, photosOf(phone, set, shortSet))) return false;
            if (!phone->tap("back") || !phone->losesSight("photo set")) return false;
        }
        return true;
    };
    // All 55 sets are painted before the first memory reading, so what the platform keeps of them
    // is already in it and doesn't count as left behind.
    for (int set = 1; set <= warmingUp + setsOpened; ++set)
        if (!arePainted(photosOf(phone, set, shortSet))) return false;
    if (!see(1, warmingUp)) return false;
    // Called for its second of running events; the value isn't needed. What the warming up has
    // still to clear away shall not fall into the measured stretch.
    settledMemory();
    const double before = Measure::memoryWithoutFreeRoom();
    // Opens sets 6 to 55. If one fails, the memory isn't judged at all. 10 MB over 50 sets allow
    // about 0.2 MB for each.
    return see(1 + warmingUp, setsOpened) &&
           Measure::keeps("memory left behind by 50 photo sets", settledMemory() - before, 10, "MB");
}

} // namespace

int main(int argc, char **argv)
{
    const auto application = Measure::softwareApplication(argc, argv);
    Story phone;
    phone.start();
    if (!phone->sees("menu:首页") || !phone->losesSight("launch image")) return 1;
    auto *navigation = new NavigationController(elsewhere("影像"));
    phone->window()->lay(navigation);
    // Kept in a variable, so that the memory is measured even when the paging was too slow.
    const bool smooth = pagingKeepsUp(phone, navigation);
    return nothingIsLeftBehind(phone, navigation) && smooth ? 0 : 1;
}
