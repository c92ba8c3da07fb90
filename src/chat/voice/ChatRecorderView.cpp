/*
 * Holds what the overlay shows and emits the one `changed` after each step, at which QML reads
 * face, level and countdown anew.
 */
#include "ChatRecorderView.h"

#include <algorithm>
#include <array>

void ChatRecorderView::restoreDisplay()
{
    m_face = Face::Level;
    m_level = 0;
    m_countDownLabel.clear();
    Q_EMIT changed();
}

void ChatRecorderView::updateMetersByAvgPower(double decibels)
{
    constexpr std::array loudestOfLevel{-50, -45, -40, -35, -25, -20, -15, -10};
    // Counts the limits that are exceeded: -30 passes -50, -45, -40 and -35, so the level is 4;
    // exactly -50 still gives 0.
    m_level = int(std::ranges::count_if(loudestOfLevel, [decibels](int limit) { return decibels > limit; }));
    Q_EMIT changed();
}

void ChatRecorderView::showSecondsLeft(int seconds)
{
    m_countDownLabel = u"录音剩下:%1秒"_s.arg(seconds);
    Q_EMIT changed();
}

void ChatRecorderView::setIsCancell(bool cancels)
{
    m_face = cancels ? Face::Cancel : Face::Level;
    Q_EMIT changed();
}

void ChatRecorderView::showTooShort()
{
    m_face = Face::TooShort;
    Q_EMIT changed();
}
