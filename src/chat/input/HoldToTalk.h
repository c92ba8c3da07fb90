#pragma once

#include <QtQmlIntegration/qqmlintegration.h>
#include <kit/Clock.h>

// Tells from a finger on "按住说话" what it wants: it rests for half a second to record, and lets go more
// than 60 points higher to cancel. A finger that moves sooner starts nothing, but still tells of its end.
class HoldToTalk : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
public:
    explicit HoldToTalk(QObject *parent = nullptr);

    Q_INVOKABLE void press();
    // In points, from where it was pressed; upwards is negative.
    Q_INVOKABLE void moveBy(double dx, double dy);
    Q_INVOKABLE void release();
    // The system has taken the press away.
    Q_INVOKABLE void takeAway();

Q_SIGNALS:
    void recordDidStart();
    void recordDidFinished();
    void recordDidCancel();
    // At every move above the place of the press: beyond the limit, and within it.
    void recordPrepareCancel();
    void recordContinue();

private:
    bool letGo();

    ClockTimer m_rest;
    double m_rise = 0;
    bool m_pressed = false, m_started = false, m_panFlag = false;
};
