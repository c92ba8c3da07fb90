/*
 * Turns a moment, given as a service's date text or as seconds since 1970, into a text for the
 * reader. Most public functions pass one of three rules to told, which obtains the moment, brings
 * now to local time and applies the rule. The rules compare years or months by the calendar and
 * shorter distances by minutes. Date texts all go through millisecondsIn; dataInAuthor alone
 * formats in a fixed zone.
 */
#include "DotNetDateFormat.h"

#include <QTimeZone>
#include <cmath>
#include <kit/text/Values.h>

namespace {

using Rule = QString(const QDateTime &then, const QDateTime &now);
using DotNetDateFormat::Zones;

const QString wholeDate = u"yyyy-MM-dd"_s;
const QString dayInYear = u"MM-dd"_s;

constexpr qint64 minutesOfADay = 1440;

std::optional<qint64> millisecondsIn(const QString &dateText, Zones zones = Zones::East)
{
    // Without a bracket indexOf gives -1, so begin is 0. In "/Date(1413463878483+0800)/" begin is
    // 6 and end 19, which cuts out the 13 digits; the offset is dropped, since the milliseconds
    // already name the moment.
    const qsizetype begin = dateText.indexOf(u'(') + 1, end = dateText.indexOf(u'+', begin);
    if (begin == 0 || (end < 0 && zones == Zones::East)) return {};
    return Values::integer(dateText.mid(begin, end < 0 ? -1 : end - begin));
}

// Rounds down before 1970 as well: -1 ms lies in minute -1, where integer division would give 0.
qint64 minuteOf(qint64 milliseconds) { return qint64(std::floor(double(milliseconds) / 60'000)); }

// Counts the minutes that began in between, not the time that passed.
qint64 minutesBetween(const QDateTime &then, const QDateTime &now)
{
    return minuteOf(now.toMSecsSinceEpoch()) - minuteOf(then.toMSecsSinceEpoch());
}

bool sameMonth(const QDateTime &then, const QDateTime &now)
{
    return then.date().year() == now.date().year() && then.date().month() == now.date().month();
}

QString relativeTime(const QDateTime &then, const QDateTime &now)
{
    // The year goes first: at 00:01 on New Year's Day, something from 23:59 shows its whole date.
    // A moment still to come has negative minutes and ends at 刚刚.
    if (now.date().year() > then.date().year()) return then.toString(wholeDate);
    const qint64 minutes = minutesBetween(then, now);
    if (minutes >= minutesOfADay) return then.toString(dayInYear);
    if (minutes >= 60) return u"%1小时前"_s.arg(minutes / 60);
    if (minutes >= 10) return u"%1分钟前"_s.arg(minutes);
    return u"刚刚"_s;
}

QString favouriteTime(const QDateTime &then, const QDateTime &now)
{
    if (!sameMonth(then, now)) return then.toString(wholeDate);
    // Exactly 1440 minutes still shows the time, whereas relativeTime already shows the day.
    return then.toString(minutesBetween(then, now) <= minutesOfADay ? u"HH:mm"_s : dayInYear);
}

QString dayOfMonth(const QDateTime &then, const QDateTime &now)
{
    return then.toString(sameMonth(then, now) ? dayInYear : wholeDate);
}

QString told(Rule rule, const QString &dateText, const QDateTime &now)
{
    const auto then = DotNetDateFormat::instant(dateText);
    // Both moments must be in local time, because the rules compare their calendar fields.
    return then ? rule(*then, now.toLocalTime()) : QString();
}

QString told(Rule rule, double seconds, const QDateTime &now)
{
    return rule(QDateTime::fromMSecsSinceEpoch(qint64(seconds * 1000)), now.toLocalTime());
}

} // namespace

namespace DotNetDateFormat {

std::optional<QDateTime> instant(const QString &dateText, Zones zones)
{
    const auto milliseconds = millisecondsIn(dateText, zones);
    return milliseconds ? std::optional(QDateTime::fromMSecsSinceEpoch(*milliseconds)) : std::nullopt;
}

qint64 minutesWithinADay(const QString &dateText)
{
    // A text without a reading counts as 1970 and so gives 1440. Only the upper end is capped: a
    // future date gives a negative number.
    const qint64 minutes = minuteOf(Clock::milliseconds()) - minuteOf(millisecondsIn(dateText).value_or(0));
    return std::min(minutes, minutesOfADay);
}

QString dateDescriptionFromDotNetDateFormatString(const QString &dateText, const QDateTime &now)
{
    return told(relativeTime, dateText, now);
}

QString getTimeLineStringWithTimeInterval(double seconds, const QDateTime &now)
{
    return told(relativeTime, seconds, now);
}

QString dataInMyCollectionData(const QString &dateText, const QDateTime &now)
{
    return told(favouriteTime, dateText, now);
}

QString getMyCollectionTimeStr(double seconds, const QDateTime &now)
{
    return told(favouriteTime, seconds, now);
}

QString dateIsInThisMonthsFromDotNetDateFormatString(const QString &dateText, const QDateTime &now)
{
    return told(dayOfMonth, dateText, now);
}

QString getTimeLineStringIsLocationInThisMonthWithTimeInterval(double seconds, const QDateTime &now)
{
    return told(dayOfMonth, seconds, now);
}

QString dataInAuthor(const QString &dateText)
{
    if (dateText.isEmpty()) return u""_s;
    const QTimeZone platformZone("Asia/Shanghai"); // not 8 hours: it had summer time until 1991
    const QDateTime day = instant(dateText).value_or(QDateTime::fromMSecsSinceEpoch(0));
    // Midnight of 1 July 1988 in Shanghai was 15:00 UTC; a fixed 8 hours would show 30 June.
    return day.toTimeZone(platformZone).toString(u"yyyy年MM月dd日"_s);
}

} // namespace DotNetDateFormat
