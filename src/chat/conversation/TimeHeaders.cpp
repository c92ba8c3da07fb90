/*
 * Turns the moment of a row into the text above it, or into an empty string where no header is
 * due. The last result is kept between calls, so one object serves one pass.
 */
#include "TimeHeaders.h"

#include <chat/store/ChatTexts.h>
#include <kit/Clock.h>
#include <utility>

namespace {

QString partOfDay(int hour)
{
    if (hour == 0 || hour >= 18) return u"晚上"_s;
    if (hour <= 5) return u"凌晨"_s;
    if (hour <= 8) return u"早上"_s;
    if (hour <= 10) return u"上午"_s;
    return hour <= 12 ? u"中午"_s : u"下午"_s;
}

QString headerFor(const QDateTime &then, const QDateTime &now)
{
    if (then.date().year() != now.date().year()) return {};
    const QString time = then.toString(u"HH:mm"), spoken = partOfDay(then.time().hour()) + time;
    // Four characters of "HH:mm" are compared: 14:21 gives none at 14:29, but 14:29 gives
    // "下午14:29" at 14:30.
    if (then.date() == now.date())
        return time.first(4) == now.toString(u"HH:mm").first(4) ? QString() : spoken;
    if (then.date() == now.date().addDays(-1)) return u"昨天"_s + time;
    return then.toString(u"MM月dd日") + spoken;
}

} // namespace

QString TimeHeaders::timeCount(const QDateTime &moment)
{
    const QString header = headerFor(moment.toLocalTime(), Clock::now().toLocalTime());
    // An empty header is stored too, so after a row without one the earlier text can show again.
    return std::exchange(m_stringTime, header) == header ? QString() : header;
}

QString TimeHeaders::timeCount(const QString &chatTime) { return timeCount(ChatTime::moment(chatTime)); }
