/*
 * Tells the time and runs delayed actions, by the system's clock or, while stopped, by an instant
 * that is moved by hand. In the stopped state after() puts actions into a map, from which
 * advance() takes them as they come due. ClockTimer waits through after() and so follows either
 * clock.
 */
#include "Clock.h"

#include <QPointer>
#include <QTimer>
#include <map>

namespace {

struct Due
{
    QPointer<QObject> context;
    std::function<void()> action;
};

QDateTime stopped;
std::multimap<qint64, Due> waiting; // by the instant at which they come due

} // namespace

namespace Clock {

QDateTime now() { return stopped.isValid() ? stopped : QDateTime::currentDateTime(); }

qint64 milliseconds()
{
    return stopped.isValid() ? stopped.toMSecsSinceEpoch() : QDateTime::currentMSecsSinceEpoch();
}

void after(int milliseconds, QObject *context, std::function<void()> action)
{
    if (!stopped.isValid()) return QTimer::singleShot(milliseconds, context, std::move(action));
    waiting.emplace(stopped.toMSecsSinceEpoch() + milliseconds, Due{context, std::move(action)});
}

void stopAt(const QDateTime &instant)
{
    stopped = instant;
    waiting.clear();
}

void advance(int milliseconds)
{
    const qint64 end = stopped.toMSecsSinceEpoch() + milliseconds;
    while (!waiting.empty() && waiting.begin()->first <= end) {
        // Copied and taken out before it runs, since the action may add timers or empty the map
        // through stopAt().
        const auto [instant, due] = *waiting.begin();
        waiting.erase(waiting.begin());
        stopped.setMSecsSinceEpoch(qMax(instant, stopped.toMSecsSinceEpoch()));
        if (due.context) due.action();
    }
    stopped.setMSecsSinceEpoch(qMax(end, stopped.toMSecsSinceEpoch())); // an action may have moved it further
}

} // namespace Clock

void ClockTimer::start(int milliseconds, bool repeating)
{
    m_milliseconds = milliseconds;
    m_repeating = repeating;
    m_active = true;
    wait();
}

void ClockTimer::stop()
{
    m_active = false;
    ++m_run;
}

void ClockTimer::wait()
{
    // Each wait has its own number, so one left over from before a stop() or a new start() no
    // longer matches in fire() and does nothing.
    Clock::after(m_milliseconds, this, [this, run = ++m_run] { fire(run); });
}

void ClockTimer::fire(quint64 run)
{
    if (!m_active || run != m_run) return;
    m_active = m_repeating;
    // The next wait is set before the signal, so that a receiver can still end it with stop().
    if (m_repeating) wait();
    Q_EMIT fired();
}
