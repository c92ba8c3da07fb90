// Whether years of talk slow the list of conversations down, when nothing but the processor draws it.
#include "Measure.h"
#include "StoredTalk.h"

#include <QQuickView>
#include <QTemporaryDir>
#include <chat/lists/recent/ZVlastContactsViewController.h>
#include <kit/screens/PhoneWindow.h>

using namespace StoredTalk;

namespace {

// Fills two homes with the same number of conversations, one with a single message in each, the
// other with 100'000 messages in all, and lets showList time the list on both in turn. Each run
// gives the quotient of the two times, so the speed of the machine largely cancels out. The middle
// quotient may be 1.5 at most.
constexpr int runs = 15;
constexpr double frameBudget = 16.7; // milliseconds

// Milliseconds from the closed file to the drawn rows.
double showList(const QTemporaryDir &home, PhoneWindow &phone, QQuickView &window)
{
    // The list of the run before gives way to an empty screen, and pending deletions are carried
    // out, before another home is entered; neither falls into the measured time.
    phone.setRoot(new ViewController);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    enter(home);
    auto *list = new ZVlastContactsViewController;
    const double time = Measure::median(1, [&] {
        phone.setRoot(list);
        window.grabWindow();
    });
    if (list->rows()->count() != conversationCount) qFatal("the list is not complete");
    return time;
}

} // namespace

int main(int argc, char **argv)
{
    const QTemporaryDir young, old;
    qputenv("ZENVORNEWS_HOME", young.path().toUtf8());
    const auto application = Measure::softwareApplication(argc, argv);
    fill(young, conversationCount, 1);
    fill(old, 100'000, 20'000);

    PhoneWindow phone;
    const std::unique_ptr<QQuickView> window(phone.makeView());
    window->show();
    phone.makeKeyAndVisible();
    showList(young, phone, *window); // compiles the QML files
    std::vector<double> ratios;
    for (int run = 0; run < runs; ++run) {
        const double few = showList(young, phone, *window);
        ratios.push_back(showList(old, phone, *window) / few);
    }
    std::ranges::sort(ratios);

    // The cast relies on showList having left its list as the root, here the one over the old
    // home.
    auto *list = static_cast<ZVlastContactsViewController *>(phone.root());
    Measure::tells("500 conversations listed anew, against 16.7 ms",
                   Measure::median(runs, [&] { list->receiveMsgData(); }) / frameBudget);
    // With 15 sorted quotients this is ratios[7], the median.
    const bool keeps =
        Measure::keeps("500 conversations shown: with 100,000 messages, against 500", ratios[runs / 2], 1.5);
    return keeps ? 0 : 1;
}
