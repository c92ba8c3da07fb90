#pragma once

#include <QDateTime>
#include <QObject>
#include <functional>

// The time, and what happens after a while. Tests stop the clock and move it on themselves.
namespace Clock {

QDateTime now();
// The same since 1970, without the work of a time zone.
qint64 milliseconds();

// Runs the action once after the time; not when the context is gone by then.
void after(int milliseconds, QObject *context, std::function<void()> action);

// From now on time stands still at this instant until `advance` moves it; an invalid instant lets it run
// again.
void stopAt(const QDateTime &instant);
// Moves the stopped clock on and runs in their order the timers that come due.
void advance(int milliseconds);

} // namespace Clock

// A timer on the app's clock.
class ClockTimer : public QObject
{
    Q_OBJECT
public:
    explicit ClockTimer(QObject *parent = nullptr) : QObject(parent) {}
    ~ClockTimer() override { stop(); }

    void start(int milliseconds, bool repeating = false);
    void stop();
    bool isActive() const { return m_active; }

Q_SIGNALS:
    void fired();

private:
    void wait();
    void fire(quint64 run);

    int m_milliseconds = 0;
    bool m_repeating = false;
    bool m_active = false;
    quint64 m_run = 0;
};
