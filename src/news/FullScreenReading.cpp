/*
 * Turns scroll positions into one hidden flag. scrolled() shows the bars near the top or when the
 * setting is off; in a long list it lets move() compare the offset with m_last, the last position
 * that counted.
 */
#include "FullScreenReading.h"

#include <kit/Device.h>
#include <kit/UserDefaults.h>

namespace {

constexpr double stir = 10, top = 5; // smaller movements mean nothing

} // namespace

bool FullScreenReading::scrolled(double offset, double contentHeight, double pageHeight)
{
    const bool wanted = UserDefaults::standard().integer(QStringLiteral("ZV_CONTENTFULLSCREEN")) == 1;
    const bool isLong = contentHeight > Device::values().screen.height();
    if (!wanted || offset < top)
        showBars();
    else if (isLong && contentHeight >= offset + pageHeight)
        move(offset); // else it bounces at the end
    return m_hidden;
}

void FullScreenReading::move(double offset)
{
    // From m_last 100, an offset of 108 changes nothing and leaves m_last at 100, so 111 then
    // hides the bars.
    if (qAbs(offset - m_last) <= stir) return; // slow movements add up
    m_hidden = offset > m_last;
    m_last = offset;
}

void FullScreenReading::showBars()
{
    m_hidden = false;
    m_last = 0;
}
