/*
 * Swallows a press that follows too soon on a release which changed the alert or removed the
 * screen. The filter sees a release before the window acts on it, and remembers in m_last the
 * alert, the place and the pressed screen of that moment. The next press compares them with what
 * is there now.
 */
#include "DoubleClickGuard.h"

#include <QGuiApplication>
#include <QLineF>
#include <QPointerEvent>
#include <QStyleHints>
#include <kit/screens/Viewable.h>

namespace {

constexpr double fingerWidth = 20;

// The view of the innermost screen that holds what was pressed.
std::optional<QPointer<QQuickItem>> pressedScreen(const QPointerEvent &event)
{
    auto *item = qobject_cast<QQuickItem *>(event.exclusiveGrabber(event.points().first()));
    for (; item; item = item->parentItem())
        if (const auto *host = qobject_cast<ViewHost *>(item); host && host->controller())
            return host->controller()->existingItem();
    // No screen at all, unlike a pointer that is null because the screen's view is gone.
    return std::nullopt;
}

} // namespace

DoubleClickGuard::DoubleClickGuard(QObject *window) : QObject(window) { window->installEventFilter(this); }

bool DoubleClickGuard::screenHasGoneAt(const QPointF &place) const
{
    if (!m_last->screen || QLineF(m_last->place, place).length() > fingerWidth) return false;
    const QQuickItem *view = *m_last->screen;
    return !view || !view->window() || !view->isVisible();
}

bool DoubleClickGuard::comesTooSoon(const QPointerEvent &event) const
{
    const auto interval = quint64(QGuiApplication::styleHints()->mouseDoubleClickInterval());
    if (!m_last || event.timestamp() - m_last->time >= interval) return false;
    // Once the only alert is deleted, both pointers are null and look equal; onAlert still tells
    // that there was one.
    return (m_last->onAlert && !m_last->alert) || m_last->alert != Alert::current() ||
           screenHasGoneAt(event.points().first().position());
}

bool DoubleClickGuard::eventFilter(QObject *, QEvent *event)
{
    const QEvent::Type type = event->type();
    const bool presses =
        type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick || type == QEvent::TouchBegin;
    if (!presses && type != QEvent::MouseButtonRelease && type != QEvent::TouchEnd) return false;
    const auto &pointer = *static_cast<QPointerEvent *>(event);
    if (pointer.points().isEmpty()) return false;
    // A release that comes too soon passes through but is not remembered, so the state before the
    // first click stays the measure.
    if (comesTooSoon(pointer)) return presses;
    if (!presses)
        m_last = {pointer.timestamp(), Alert::current() != nullptr, Alert::current(),
                  pointer.points().first().position(), pressedScreen(pointer)};
    return false;
}
