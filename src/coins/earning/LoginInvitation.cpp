/*
 * Steps two frame counters, each on its own timer, to animate the invitation to log in. Zero means
 * that a counter is at rest; begin() sets both to 1 and end() clears them. Ticks are ignored while
 * the tasks are not on display.
 */
#include "LoginInvitation.h"

#include <kit/screens/OnDisplay.h>

LoginInvitation::LoginInvitation(ViewController *tasks) : QObject(tasks), m_tasks(tasks)
{
    connect(&m_timer, &ClockTimer::fired, this, &LoginInvitation::startOneTimer);
    connect(&m_timerpeople, &ClockTimer::fired, this, &LoginInvitation::startTwoTimer);
}

void LoginInvitation::begin()
{
    end();
    m_count = m_peopleCount = 1;
    Q_EMIT changed();
}

void LoginInvitation::end()
{
    stopTimers();
    m_count = m_peopleCount = 0;
    Q_EMIT changed();
}

void LoginInvitation::startTimers()
{
    constexpr int buttonFrame = 1'500, figureFrame = 261; // milliseconds
    if (m_count == 0 || m_timer.isActive()) return;
    m_timer.start(buttonFrame, true);
    m_timerpeople.start(figureFrame, true);
}

void LoginInvitation::stopTimers()
{
    m_timer.stop();
    m_timerpeople.stop();
}

void LoginInvitation::startOneTimer()
{
    constexpr int frames = 4;
    if (!isOnDisplay(m_tasks)) return;
    // The fourth counted tick, after 6 seconds, ends the figure's frames as well.
    if (m_count == frames) return end();
    ++m_count;
    Q_EMIT changed();
}

void LoginInvitation::startTwoTimer()
{
    constexpr int frames = 23;
    if (m_peopleCount == 0 || !isOnDisplay(m_tasks)) return;
    // After frame 23 the figure rests at 0, where the check above keeps it until begin().
    m_peopleCount = m_peopleCount == frames ? 0 : m_peopleCount + 1;
    Q_EMIT changed();
}
