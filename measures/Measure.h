#pragma once

#include "TemporaryFolders.h"

#include <QElapsedTimer>
#include <QFile>
#include <QGuiApplication>
#include <algorithm>
#include <cstdio>
#include <functional>
#include <kit/AppSetup.h>
#include <kit/storage/Secrets.h>
#include <malloc.h>
#include <memory>
#include <vector>

// Helpers of the measuring programs. They print ratios and budgets of one run, never bare times.
namespace Measure {

// The application as the app sets it up, without a display and drawn by the processor alone.
inline std::unique_ptr<QGuiApplication> softwareApplication(int &argc, char **argv)
{
    gatherTemporaryFolders();
    qputenv("QT_QPA_PLATFORM", "offscreen");
    qputenv("QT_QUICK_BACKEND", "software");
    AppSetup::beforeApplication();
    auto application = std::make_unique<QGuiApplication>(argc, argv);
    AppSetup::afterApplication();
    Secrets::instance().useKeyFileOnly();
    return application;
}

// Notes when a page has painted its text, by the page's own clock of paints, and tells it through its title.
inline const QString paintWatch =
    u"<script>new PerformanceObserver(() => document.title = 'painted').observe({type: 'paint', buffered: true})</script>"_s;

// The middle of several runs, in milliseconds.
inline double median(int runs, const std::function<void()> &work)
{
    std::vector<double> times;
    for (int run = 0; run < runs; ++run) {
        QElapsedTimer timer;
        timer.start();
        work();
        times.push_back(double(timer.nsecsElapsed()) / 1e6);
    }
    std::sort(times.begin(), times.end());
    return times[times.size() / 2];
}

// What this process holds now, in MB.
inline double memory()
{
    QFile status(u"/proc/self/status"_s);
    if (!status.open(QIODevice::ReadOnly)) return 0;
    const QByteArray text = status.readAll();
    const auto at = text.indexOf("VmRSS:");
    return text.mid(at + 6, 20).simplified().split(' ').first().toDouble() / 1024;
}

// Where a measure of what is left behind begins: room that lies free would hide what the app keeps. At its
// end nothing is given back in the app's place.
inline double memoryWithoutFreeRoom()
{
    malloc_trim(0);
    return memory();
}

// Prints one line; answers whether the value keeps within its limit.
inline bool keeps(const char *what, double value, double limit, const char *unit = "x")
{
    std::printf("%-70s %8.2f %s  (at most %.2f)  %s\n", what, value, unit, limit,
                value <= limit ? "ok" : "TOO MUCH");
    std::fflush(stdout);
    return value <= limit;
}

// A ratio that is worth knowing and has no limit.
inline void tells(const char *what, double ratio) { std::printf("%-70s %8.2f x\n", what, ratio); }

} // namespace Measure
