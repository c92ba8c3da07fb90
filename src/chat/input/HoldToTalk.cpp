/*
 * Turns a press into at most one recording: the rest timer begins it, a real movement stops that
 * timer and sets the rise, and the rise at the end decides between finishing and cancelling.
 */
#include "HoldToTalk.h"

#include <cmath>

namespace {

constexpr int restBeforeRecording = 500;
constexpr double tremble = 10, cancellingRise = 60;

} // namespace

HoldToTalk::HoldToTalk(QObject *parent) : QObject(parent)
{
    connect(&m_rest, &ClockTimer::fired, this, [this] {
        m_started = true;
        Q_EMIT recordDidStart();
    });
}

void HoldToTalk::press()
{
    if (std::exchange(m_pressed, true)) return;
    m_rise = 0;
    m_started = m_panFlag = false;
    m_rest.start(restBeforeRecording);
}

void HoldToTalk::moveBy(double dx, double dy)
{
    // Once the finger has gone further than 10 points, moves back inside that circle count too.
    if (!m_pressed || (!m_panFlag && std::hypot(dx, dy) <= tremble)) return;
    m_panFlag = true;
    m_rest.stop();
    // From 70 straight down to -5 the old rise was above 60, so one `recordContinue` still goes
    // out.
    const bool cancelled = std::exchange(m_rise, -dy) > cancellingRise;
    if (m_rise > cancellingRise)
        Q_EMIT recordPrepareCancel();
    else if (m_rise > 0 || cancelled) // a fast finger comes down in one move
        Q_EMIT recordContinue();
}

void HoldToTalk::release()
{
    if (!letGo()) return;
    if (m_rise > cancellingRise)
        Q_EMIT recordDidCancel();
    else
        Q_EMIT recordDidFinished();
}

void HoldToTalk::takeAway()
{
    if (letGo()) Q_EMIT recordDidCancel();
}

// Whether the press was more than a tap.
bool HoldToTalk::letGo()
{
    m_rest.stop();
    // The exchange makes a second release silent.
    return std::exchange(m_pressed, false) && (m_started || m_panFlag);
}
