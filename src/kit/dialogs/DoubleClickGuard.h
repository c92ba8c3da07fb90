#pragma once

#include "Alert.h"

#include <QQuickItem>
#include <optional>

class QPointerEvent;

// When the first half of a double click closes or opens an alert, the second half presses nothing: neither
// what lay beneath, nor the button of a question that nobody has read. The same when it takes away the screen
// that it has pressed.
class DoubleClickGuard : public QObject
{
public:
    // Guards the window as long as that lives.
    explicit DoubleClickGuard(QObject *window);

protected:
    bool eventFilter(QObject *window, QEvent *event) override;

private:
    // By the events' own times, which are true also when the app was busy between them.
    struct Release
    {
        quint64 time;
        bool onAlert;
        QPointer<Alert> alert;
        QPointF place;
        std::optional<QPointer<QQuickItem>> screen;
    };
    bool comesTooSoon(const QPointerEvent &event) const;
    bool screenHasGoneAt(const QPointF &place) const;

    std::optional<Release> m_last;
};
