#pragma once

#include <QDateTime>
#include <QJsonValue>
#include <QList>

// What one bubble says.
struct ZVFBMessage
{
    enum Type { Own = 0, Reply = 1 };

    bool operator==(const ZVFBMessage &) const = default;

    Type type = Own;
    QString time; // ready to show
    QString content;
};

// One feedback with the operators' answers.
struct FeedbackEntry
{
    // From a record of the list service.
    static FeedbackEntry from(const QJsonValue &record);
    // A text that was accepted with this "Message": words for the user, id and time, with "&" between them.
    static FeedbackEntry sent(const QString &text, const QString &message);

    QString feedbackId;
    QString submitDate;         // as the service writes dates
    QList<ZVFBMessage> bubbles; // the feedback itself, then its answers
};

// The dates of the feedback services.
namespace FeedbackDates {

// "2014/10/16 20:51:18", in the phone's zone; invalid when it cannot be read.
QDateTime read(const QString &time);
// "2014-10-16 20:51:18" for "/Date(1413463878483+0800)/". A date that is absent counts as the beginning of
// 1970; one that cannot be read gives an empty text.
QString displayText(const QJsonValue &serviceDate);
// The zone's offset is taken off the instant, as the service expects it. An invalid one counts as 1970.
QString serviceText(const QDateTime &instant);

} // namespace FeedbackDates
