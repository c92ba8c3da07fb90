/*
 * Moves the current headline on every five seconds while the page shows, no finger holds the
 * banner and there are at least two headlines. Each change of list, index or state goes through
 * wait(), which starts the timer afresh or stops it.
 */
#include "HeadlineBanner.h"

#include <kit/screens/OnDisplay.h>

namespace {

constexpr int turnTime = 5'000; // milliseconds

} // namespace

HeadlineBanner::HeadlineBanner(const ViewController &page) : m_page(page)
{
    connect(&m_timer, &ClockTimer::fired, this, &HeadlineBanner::turn);
}

void HeadlineBanner::show(const QList<HotSpot> &headlines)
{
    const int before = count();
    m_headlines.replace(headlines);
    if (count() != before) Q_EMIT countChanged();
    // An index past the end of a shorter list goes back to 0: with current 4 and three new
    // headlines, the first one shows.
    if (m_current >= count()) setCurrent(0);
    Q_EMIT headlinesChanged();
    wait();
}

void HeadlineBanner::setCurrent(int index)
{
    if (std::exchange(m_current, index) == index) return;
    Q_EMIT currentChanged();
    wait();
}

void HeadlineBanner::setTurning(bool turning)
{
    m_turning = turning;
    wait();
}

void HeadlineBanner::hold(bool held)
{
    m_held = held;
    wait();
}

// Under a screen that covers the window it would only keep the processor busy.
void HeadlineBanner::turn() { isOnDisplay(&m_page) ? setCurrent((m_current + 1) % count()) : wait(); }

void HeadlineBanner::wait()
{
    if (m_turning && !m_held && count() > 1)
        m_timer.start(turnTime);
    else
        m_timer.stop();
}
