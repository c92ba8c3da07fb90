#pragma once

#include "Measure.h"

#include <QQuickItem>
#include <QQuickView>
#include <functional>

namespace Measure {

// Flicks a list hard from where it stands to its end; a frame is making rows, what else is due, and drawing.
// With fewer frames than expected, the list was not what it should be.
inline bool scrollsSmoothly(
    const char *what, QQuickView &window, QQuickItem &list, size_t fewestFrames,
    const std::function<void()> &betweenFrames = [] {})
{
    constexpr double frameBudget = 16.7; // milliseconds
    constexpr double pointsPerFrame = 50;
    window.grabWindow();
    std::vector<double> times;
    while (!list.property("atYEnd").toBool()) {
        betweenFrames();
        times.push_back(median(1, [&] {
            list.setProperty("contentY", list.property("contentY").toDouble() + pointsPerFrame);
            QCoreApplication::processEvents();
            window.grabWindow();
        }));
    }
    if (times.size() < fewestFrames) return false;
    std::sort(times.begin(), times.end());
    return keeps(what, times[times.size() * 95 / 100] / frameBudget, 1);
}

} // namespace Measure
