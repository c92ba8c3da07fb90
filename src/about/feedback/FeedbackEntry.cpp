/*
 * Builds feedback entries from two sources: records of the service, and a text just sent together
 * with a message whose parts are split by "&". Either way the user's own bubble comes first, and
 * replies follow in the order of the record. FeedbackDates converts between the service's date
 * forms and the time shown in a bubble.
 */
#include "FeedbackEntry.h"

#include <QJsonArray>
#include <QRegularExpression>
#include <kit/Clock.h>
#include <kit/text/Values.h>

namespace {

QString shownTime(const QDateTime &instant) { return instant.toString(u"yyyy-MM-dd HH:mm:ss"); }

} // namespace

FeedbackEntry FeedbackEntry::from(const QJsonValue &record)
{
    const QJsonValue date = record[u"SubmitDate"];
    QList<ZVFBMessage> bubbles{
        {ZVFBMessage::Own, FeedbackDates::displayText(date), Values::text(record[u"FeedbackContent"])}};
    // A record without replies gives an empty array here, and the entry keeps its one bubble.
    for (const QJsonValue reply : record[u"ReplyInfoList"].toArray())
        bubbles.append({ZVFBMessage::Reply, FeedbackDates::displayText(reply[u"SubTime"]),
                        Values::text(reply[u"Content"])});
    return {Values::text(record[u"FeedbackId"]), Values::text(date), bubbles};
}

FeedbackEntry FeedbackEntry::sent(const QString &text, const QString &message)
{
    const QStringList parts = message.split(u'&');
    // From "ok&42&2024/03/05 10:20:30" come the id 42 and that time. With fewer than three parts
    // the id stays empty and the clock gives the time.
    const bool isWhole = parts.size() >= 3;
    const QDateTime time = isWhole ? FeedbackDates::read(parts[2]) : Clock::now();
    return {.feedbackId = isWhole ? parts[1] : QString(),
            .submitDate = FeedbackDates::serviceText(time),
            .bubbles = {{ZVFBMessage::Own, shownTime(time), text}}};
}

namespace FeedbackDates {

QDateTime read(const QString &time) { return QDateTime::fromString(time, u"yyyy/MM/dd HH:mm:ss"); }

QString displayText(const QJsonValue &serviceDate)
{
    // Takes the 13 digits right after the first bracket: "/Date(1700000000000+0800)/" gives
    // 1700000000000 milliseconds. What follows the digits is not read.
    static const QRegularExpression form(uR"(\A[^(]*\(([0-9]{13}))"_s);
    // A missing or null date shows as the start of 1970 in local time, while a date in another
    // form gives an empty text below.
    if (serviceDate.isUndefined() || serviceDate.isNull()) return shownTime(QDateTime::fromSecsSinceEpoch(0));
    const QString milliseconds = form.match(serviceDate.toString()).captured(1);
    return milliseconds.isEmpty() ? QString()
                                  : shownTime(QDateTime::fromMSecsSinceEpoch(milliseconds.toLongLong()));
}

QString serviceText(const QDateTime &instant)
{
    const qint64 seconds = instant.isValid() ? instant.toSecsSinceEpoch() : 0;
    // The clock's present offset from UTC is taken off before the seconds become milliseconds: at
    // eight hours ahead, second 1700000000 loses 28800 and is written as 1699971200000. An invalid
    // instant counts as second 0.
    return u"/Date(%1+0800)/"_s.arg((seconds - Clock::now().toLocalTime().offsetFromUtc()) * 1'000);
}

} // namespace FeedbackDates
