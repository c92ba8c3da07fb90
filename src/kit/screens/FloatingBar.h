#pragma once

#include "ViewController.h"

#include <QVariantAnimation>
#include <optional>

class PhoneWindow;

// Keeps a small screen floating at the foot of the window, whatever the reader opens: on the bars that are
// seen there, out of the views that are kept free, and with room for it in those beneath. Items say which
// they are with Foot. What is laid over the window later covers it.
class FloatingBar : public QObject
{
    Q_OBJECT
public:
    // It floats until it leaves its carrier.
    FloatingBar(ViewController *screen, const QSizeF &size);

    void show(PhoneWindow *window);
    // Out of sight for a while; the room stays.
    void setAside(bool aside);

private:
    void watch();
    void look();
    void sitOn(double floor);
    QQuickItem *topmostAt(QQuickItem *item, const QPointF &point) const;
    bool floatsOver(const QQuickItem *item) const;
    double roomIn(const QQuickItem *item) const;

    QPointer<ViewController> m_screen;
    QPointer<PhoneWindow> m_window;
    QSizeF m_size;
    QVariantAnimation m_move;
    QMetaObject::Connection m_frames;
    std::optional<double> m_floor;
    bool m_aside = false;
    bool m_keptOut = false;
};
