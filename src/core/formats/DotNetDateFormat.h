#pragma once

#include <kit/Clock.h>
#include <optional>

// Reads the services' dates, "/Date(1413463878483+0800)/", and tells them as readers like to see them.
// A date text without a reading gives a null text.
namespace DotNetDateFormat {

// The zones in which a date may be written; it means the same moment in all of them. For news, comments and
// favourites a date from west of Greenwich, or without a zone, is none.
enum class Zones { East, Any };
std::optional<QDateTime> instant(const QString &dateText, Zones zones = Zones::East);
// How many minutes have begun since then, and no more than a day has. It needs no time zone, which is slow.
qint64 minutesWithinADay(const QString &dateText);

// How long ago: 刚刚, 12分钟前, 3小时前, then the date.
QString dateDescriptionFromDotNetDateFormatString(const QString &dateText,
                                                  const QDateTime &now = Clock::now());
QString getTimeLineStringWithTimeInterval(double seconds, const QDateTime &now = Clock::now());

// For favourites: the time within a day, the day within this month, else the whole date.
QString dataInMyCollectionData(const QString &dateText, const QDateTime &now = Clock::now());
QString getMyCollectionTimeStr(double seconds, const QDateTime &now = Clock::now());

// Heads groups of days: the day within this month, else the whole date.
QString dateIsInThisMonthsFromDotNetDateFormatString(const QString &dateText,
                                                     const QDateTime &now = Clock::now());
QString getTimeLineStringIsLocationInThisMonthWithTimeInterval(double seconds,
                                                               const QDateTime &now = Clock::now());

// The author page's long date: a birthday, which is the platform's day wherever the phone is. An empty text
// stays empty; one without a reading counts as 1970.
QString dataInAuthor(const QString &dateText);

} // namespace DotNetDateFormat
