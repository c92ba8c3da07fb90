/*
 * Shows one message at a time and keeps at most the newest one waiting behind it.
 */
#include "Banner.h"

#include <kit/Clock.h>

Banner::Banner() { QJSEngine::setObjectOwnership(this, QJSEngine::CppOwnership); }

Banner &Banner::instance()
{
    static Banner banner;
    return banner;
}

void Banner::show(const BannerLook &look, int milliseconds)
{
    m_waiting = {look, milliseconds};
    if (!m_shown) next();
}

void Banner::clear()
{
    m_waiting.reset();
    next();
}

void Banner::next()
{
    ++m_number;
    m_shown = m_waiting.has_value();
    if (m_shown) {
        const auto [look, time] = *std::exchange(m_waiting, {});
        m_look = look;
        Clock::after(time, this, [this, number = m_number] {
            // A timer left over from a message that clear() took away finds another number and
            // ends nothing.
            if (number == m_number) next();
        });
    }
    Q_EMIT changed();
}
