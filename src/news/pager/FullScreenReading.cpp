/*
 * Measures each scroll position against the last one that counted, and hides or shows the bars by
 * the direction between them.
 */
#include "FullScreenReading.h"

#include <core/state/DefaultsKeys.h>
#include <kit/storage/UserDefaults.h>

namespace {

constexpr double stir = 10; // smaller movements mean nothing until they add up

bool isWanted() { return UserDefaults::standard().integer(DefaultsKeys::contentFullScreen) == 1; }

} // namespace

void FullScreenReading::scrolled(double position, double offset, bool atEnd)
{
    if (!isWanted() || offset < m_barsHeight) return showBars();
    if (atEnd) return m_last.reset(); // its bounce is no way up
    // m_last stays put here, so slow scrolling adds up: from 100, positions 104 and 110 do
    // nothing, and 111 hides the bars.
    if (m_last && qAbs(position - *m_last) <= stir) return;
    if (m_last) setHidden(position > *m_last);
    m_last = position;
}

void FullScreenReading::showBars()
{
    m_last.reset();
    setHidden(false);
}

void FullScreenReading::setHidden(bool hidden)
{
    if (std::exchange(m_hidden, hidden) != hidden) Q_EMIT changed();
}
