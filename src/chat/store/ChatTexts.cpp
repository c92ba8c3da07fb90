/*
 * Turns the text times of records into moments and row labels, and shortens messages for previews.
 * `ofSending` decides which time is stored for a message, `moment` reads a stored one for display,
 * and both accept text that is no number. `timeText` and `cutPreview` do the work for pairs of
 * functions that differ only in format or length.
 */
#include "ChatTexts.h"

#include <algorithm>
#include <cmath>
#include <kit/Clock.h>
#include <kit/text/TextCut.h>

namespace {

double presentSeconds() { return double(Clock::now().toMSecsSinceEpoch()) / 1'000; }

QString timeText(const QString &chatTime, QStringView otherYear)
{
    const QDateTime then = ChatTime::moment(chatTime);
    const QDateTime now = Clock::now().toLocalTime();
    if (then.date().year() != now.date().year()) return then.toString(otherYear);
    if (then.date() != now.date()) return then.toString(u"MM月dd日");
    // These are fixed blocks of the clock, not a distance in time: at 09:49 a time of 09:41 shows
    // nothing, but 09:39 is shown.
    const auto tenMinutes = [](const QDateTime &moment) {
        return moment.time().msecsSinceStartOfDay() / 600'000;
    };
    return tenMinutes(then) == tenMinutes(now) ? QString() : then.toString(u"HH:mm");
}

QString cutPreview(const QString &text, qsizetype longestWhole, qsizetype kept)
{
    if (text.size() <= longestWhole) return text;
    QTextBoundaryFinder characters = TextCut::finder(text.left(longestWhole));
    // With `kept` 30, an emoji in the UTF-16 units 29 and 30 moves the cut back to 29.
    characters.setPosition(kept);
    const qsizetype end = characters.isAtBoundary() ? kept : characters.toPreviousBoundary();
    if (end > 0) return text.left(end);
    return text.left(text[kept].isLowSurrogate() ? kept - 1 : kept); // one letter under a heap of accents
}

} // namespace

QString ChatTime::now(int secondsLater) { return QString::number(presentSeconds() + secondsLater, 'f', 6); }

QString ChatTime::nowInSeconds() { return QString::number(presentSeconds(), 'f', 0); }

QString ChatTime::ofSending(const QString &claimed)
{
    constexpr double shortestToCompare = 1'000'000'000; // times are compared as texts of ten digits
    const double seconds = claimed.toDouble();
    // Strictly before the present whole second, so that rounding cannot lead past the present: at
    // 1700000005.3 a claim of 1700000004.9 becomes 1700000005.
    const bool isPast = seconds >= shortestToCompare && seconds < std::floor(presentSeconds());
    return isPast ? QString::number(seconds, 'f', 0) : now();
}

QDateTime ChatTime::moment(const QString &chatTime)
{
    // The upper bound keeps a huge number within the range of `qint64` and the year within four
    // digits.
    constexpr double year9999 = 253'402'000'000;
    const double seconds = chatTime.toDouble();
    return QDateTime::fromSecsSinceEpoch(seconds > 0 ? qint64(std::min(seconds, year9999)) : 0);
}

QString ChatTime::rowText(const QString &chatTime) { return timeText(chatTime, u"yyyy年MM月dd日"); }

QString ChatTime::longText(const QString &chatTime) { return timeText(chatTime, u"yyyy-MM-dd HH:mm:ss"); }

QString ChatPreview::of(const QString &text) { return cutPreview(text, 40, 30); }

QString ChatPreview::ofAdvertisement(const QString &text) { return cutPreview(text, 20, 15); }
