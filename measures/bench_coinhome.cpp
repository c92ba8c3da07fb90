// How smoothly the coins' home moves when nothing but the processor draws it: the ticker runs, and the
// invitation to log in waves over the tasks.
#include "Measure.h"
#include "Story.h"

#include <QTest>
#include <QThread>

namespace {

constexpr double frameBudget = 16.7; // milliseconds
constexpr int frames = 300;          // the invitation lasts a little longer

// The winners that the ticker shows are those of the visit before.
bool opensTasks(Story &phone)
{
    for (const int visit : {1, 2}) {
        if (!phone->tap("menu:我的金币") || !phone->sees("coin home")) return false;
        QTest::qWait(1'000);
        if (visit == 1 && (!phone->tap("back") || !phone->losesSight("coin home"))) return false;
    }
    return phone->tap("赚金币") && phone->sees("invitation");
}

} // namespace

int main(int argc, char **argv)
{
    const auto application = Measure::softwareApplication(argc, argv);
    Story phone;
    phone.start();
    if (!phone->tap("menu:更多") || !opensTasks(phone)) return 1;
    std::vector<double> times;
    QImage shown, before;
    int moved = 0;
    while (times.size() < frames) {
        times.push_back(Measure::median(1, [&] {
            QCoreApplication::processEvents();
            shown = phone->view()->grabWindow();
        }));
        moved += std::exchange(before, shown) != shown;
        QThread::msleep(ulong(qMax(0.0, frameBudget - times.back())));
    }
    if (moved < frames / 2 || !phone->item("invitation")) return 1;
    std::sort(times.begin(), times.end());
    return Measure::keeps("the coins' home in motion: 95 of 100 frames, against 16.7 ms",
                          times[times.size() * 95 / 100] / frameBudget, 1)
               ? 0
               : 1;
}
