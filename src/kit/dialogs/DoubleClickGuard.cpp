#include "DoubleClickGuard.h"

#include <QGuiApplication>
#include <QInputEvent>
#include <QStyleHints>

DoubleClickGuard::DoubleClickGuard(QObject *window) : QObject(window) { window->installEventFilter(this); }

bool DoubleClickGuard::comesTooSoon(quint64 time) const
{
    const auto interval = quint64(QGuiApplication::styleHints()->mouseDoubleClickInterval());
    if (!m_last || time - m_last->time >= interval) return false;
    return (m_last->onAlert && !m_last->alert) || m_last->alert != Alert::current();
}

bool DoubleClickGuard::eventFilter(QObject *, QEvent *event)
{
    const QEvent::Type type = event->type();
    const bool presses =
        type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick || type == QEvent::TouchBegin;
    if (!presses && type != QEvent::MouseButtonRelease && type != QEvent::TouchEnd) return false;
    const quint64 time = static_cast<QInputEvent *>(event)->timestamp();
    if (comesTooSoon(time)) return presses;
    if (!presses) m_last = {time, Alert::current() != nullptr, Alert::current()};
    return false;
}
