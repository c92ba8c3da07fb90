#pragma once

#include <QtQmlIntegration/qqmlintegration.h>
#include <kit/Clock.h>

class ViewController;

// What lies over the tasks of somebody who has not logged in: a button whose look changes, and a figure that
// waves from it. It goes by itself; its time passes only while the reader has it before them.
class LoginInvitation : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made by the tasks")
    Q_PROPERTY(int count READ count NOTIFY changed)
    Q_PROPERTY(int peopleCount READ peopleCount NOTIFY changed)
public:
    explicit LoginInvitation(ViewController *tasks);

    void begin();
    void end();
    void startTimers();
    void stopTimers();

    // The frames that are shown now, from 1; 0 without an invitation, or without the figure.
    int count() const { return m_count; }
    int peopleCount() const { return m_peopleCount; }

Q_SIGNALS:
    void changed();

private:
    void startOneTimer();
    void startTwoTimer();

    const ViewController *m_tasks;
    int m_count = 0;
    int m_peopleCount = 0;
    ClockTimer m_timer;
    ClockTimer m_timerpeople;
};
