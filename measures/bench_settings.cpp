// Whether a large cache keeps the settings page waiting.
#include "Measure.h"

#include <QDir>
#include <QQuickView>
#include <QTemporaryDir>
#include <QThreadPool>
#include <kit/look/ImageStore.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <profile/settings/settingViewController.h>

namespace {

// With 15 runs, the opening at index 7 is the middle one.
constexpr int pictureCount = 5'000, runs = 15;
constexpr double frameBudget = 16.7; // milliseconds

struct Opening
{
    double milliseconds; // from the wish to the first frame
    QString size;        // what the page tells in the end
};

Opening openSettings(NavigationController &navigation, QQuickView &window)
{
    // Set inside the timed function, so that making the page counts as part of the opening.
    settingViewController *settings = nullptr;
    const double time = Measure::median(1, [&] {
        navigation.push(settings = new settingViewController, false);
        window.grabWindow();
    });
    // The order matters: first the work on the pool ends, then the events it has posted are
    // delivered, and only then is the size read. It is read before the pop, after which the page
    // may be gone.
    QThreadPool::globalInstance()->waitForDone();
    QCoreApplication::processEvents();
    const Opening opening{time, settings->tableView()->detail(u"清除缓存"_s)};
    navigation.pop(false);
    // processEvents doesn't carry out deferred deletions outside a running event loop. Without
    // this line the pages of all runs could pile up and weigh on the later ones.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    return opening;
}

Opening usualOpening(NavigationController &navigation, QQuickView &window)
{
    std::vector<Opening> openings;
    for (int run = 0; run < runs; ++run) openings.push_back(openSettings(navigation, window));
    std::ranges::sort(openings, {}, &Opening::milliseconds);
    return openings[runs / 2];
}

// 5,000 files of 20,000 bytes are 100,000,000 bytes, or 95.4 MB at 1024 × 1024 bytes each, the
// size main expects. A file that can't be opened is skipped, and the sum then falls short there.
void fillCache()
{
    QDir().mkpath(ImageStore::instance().folder());
    for (int number = 0; number < pictureCount; ++number) {
        QFile file(ImageStore::instance().path(QString::number(number)));
        if (file.open(QIODevice::WriteOnly)) file.resize(20'000);
    }
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);

    PhoneWindow phone;
    auto *navigation = new NavigationController(new ViewController);
    phone.setRoot(navigation);
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();

    // The empty cache is measured first, as the home folder is new and fillCache can't be undone
    // here.
    const Opening empty = usualOpening(*navigation, *window);
    fillCache();
    const Opening full = usualOpening(*navigation, *window);
    if (empty.size != u"0M" || full.size != u"95.4M") return 1;
    // 30 ms against 25 ms are 0.3 frames. A full cache that happens to open faster gives a
    // negative number, which keeps the limit too.
    const double later = (full.milliseconds - empty.milliseconds) / frameBudget;
    return Measure::keeps("Settings with 5,000 cached pictures: later than with none", later, 1, "frames")
               ? 0
               : 1;
}
