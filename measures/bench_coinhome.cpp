// Whether the coins' home keeps up with its ticker and the waving figure, when nothing but the processor
// draws it, and whether it rests while something else is before the reader.
#include "Holds.h"
#include "Measure.h"

#include <QQuickItem>
#include <QQuickView>
#include <QTemporaryDir>
#include <QTest>
#include <coins/GoldModule.h>
#include <coins/earning/EarnGoldScrollView.h>
#include <coins/home/MainCoinController.h>
#include <core/database/DatabaseOperation.h>
#include <core/files/FileManagement.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/PropertyList.h>
#include <session/LoginAndRegister.h>

namespace {

// Prepares a home with winners for the ticker, opens the coin home through GoldModule and judges
// it three times in the same window. movesSmoothly draws the frames itself and times them, while
// rests only waits and counts the frames that the window draws unasked. The pushed screen has to
// be popped before the last check, so that the coin home is again the top screen when another is
// laid over the window.
constexpr double frameBudget = 16.7; // milliseconds
constexpr int frames = 300, pause = 10, winners = 12;

// A frame is what is due by then, and drawing the whole window.
bool movesSmoothly(QQuickView &window, const QQuickItem &ticker)
{
    std::vector<double> times;
    QSet<double> places;
    for (int frame = 0; frame < frames; ++frame) {
        // qSleep handles no events, so whatever falls due in the pause is left for the timed
        // processEvents below.
        QTest::qSleep(pause);
        times.push_back(Measure::median(1, [&] {
            QCoreApplication::processEvents();
            window.grabWindow();
        }));
        places << ticker.x();
    }
    // Fast frames prove nothing if the ticker stands still: of 300 frames, at least 150 must have
    // found it at a different x.
    if (places.size() < frames / 2) qFatal("the ticker does not run");
    std::ranges::sort(times);
    // times[285] of 300 sorted times: 285 lie before it and 14 after, so a few outliers do not
    // decide the result.
    return Measure::keeps("coin home, ticker and invitation: 95 of 100 frames, against 16.7 ms",
                          times[times.size() * 95 / 100] / frameBudget, 1);
}

bool rests(const char *what, QQuickView &window)
{
    constexpr int settling = 1'500, watched = 2'000;
    // Transitions get 1.5 s to end before the counting starts; after that, a single frame in two
    // seconds is too many.
    QTest::qWait(settling);
    int drawn = 0;
    const auto counting = QObject::connect(&window, &QQuickWindow::frameSwapped, [&] { ++drawn; });
    QTest::qWait(watched);
    // The lambda writes to the local variable drawn, so the connection must not outlive this
    // function.
    QObject::disconnect(counting);
    return Measure::keeps(what, drawn, 0, "frames");
}

ViewController *stillScreen() { return new ViewController; }

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir home;
    qputenv("ZENVORNEWS_HOME", home.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    const PlatformApart platform;
    FileManagement::copyResourceFileToCachesDirectory(u"ZenvorNews.db"_s);
    DatabaseOperation::executeSQLDBUpdate();
    // Twelve equal lines and an empty string at the end, written before the coin home is opened.
    PropertyList::write(MainCell::winnersFile(), QStringList(winners, u"松岭茶客:650"_s) << QString());
    session()->readyOnApplicationRun();

    PhoneWindow phone;
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    auto *navigation = new NavigationController(stillScreen());
    phone.setRoot(navigation);
    GoldModule().showGoldMouleWithNavigationController(navigation, {}, Qt::red);
    auto *coins = qobject_cast<MainCoinController *>(navigation->top());
    const auto invites = [&] {
        const QList<ViewController *> pages = coins->childControllers();
        const auto *tasks = pages.isEmpty() ? nullptr : qobject_cast<EarnGoldScrollView *>(pages.first());
        return tasks && const_cast<EarnGoldScrollView *>(tasks)->invitation()->peopleCount() > 0;
    };
    coins->segmentClick(MainCoinController::EarnCoins);
    // Handles events for up to 10 s until the invitation has people in it, as the measurement is
    // meant to include it.
    if (!QTest::qWaitFor(invites, 10'000)) qFatal("nobody is invited");
    const auto *ticker = coins->existingItem()->findChild<QQuickItem *>(u"ticker"_s);

    bool keeps = movesSmoothly(*window, *ticker);
    navigation->push(stillScreen(), false);
    // With &= the remaining checks run even after one has failed.
    keeps &= rests("coin home under a pushed screen, drawn in two seconds", *window);
    navigation->pop(false);
    phone.lay(stillScreen());
    keeps &= rests("coin home under a screen over the window, drawn in two seconds", *window);
    return keeps ? 0 : 1;
}
