#pragma once

#include "PhoneWindow.h"

#include <algorithm>
#include <functional>

// Whether the reader has this screen before them. To have appeared is not enough: that is also true while
// another one lies over the window, be it all of it or all but a bar.
inline bool isOnDisplay(const ViewController *screen)
{
    if (!screen->hasAppeared()) return false;
    while (screen->parentController()) screen = screen->parentController();
    const auto overlays = PhoneWindow::key() ? PhoneWindow::key()->overlays() : QList<ViewController *>();
    constexpr QPointF middle(160, 284);
    return std::ranges::none_of(overlays.mid(overlays.indexOf(screen) + 1), [=](const ViewController *above) {
        return !above->isHidden() && (above->frame().isEmpty() || above->frame().contains(middle));
    });
}

// For the words that belong to what a screen shows: they are said now, or when nothing lies over it any more,
// such as the cover of the app's start.
inline void whenOnDisplay(ViewController *screen, const std::function<void()> &say)
{
    if (isOnDisplay(screen)) return say();
    auto *wait = new QObject(screen);
    const auto look = [=] {
        delete wait;
        whenOnDisplay(screen, say);
    };
    QObject::connect(screen, &ViewController::appearedChanged, wait, look);
    if (PhoneWindow *window = PhoneWindow::key())
        QObject::connect(window->overlayList(), &ScreenList::rowsRemoved, wait, look, Qt::QueuedConnection);
}

// Whether the reader still waits here for an answer. What a reader has left is over: an answer that comes
// later opens, sends and says nothing.
inline bool isAwaited(const ViewController *screen)
{
    return screen && screen->isInFront() && isOnDisplay(screen);
}
