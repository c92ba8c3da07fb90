#pragma once

#include <QDateTime>
#include <QString>

// The times of the chat's records: seconds since 1970 as text.
namespace ChatTime {

// The present: with six decimals, or rounded to whole seconds.
QString now(int secondsLater = 0);
QString nowInSeconds();
// When something was sent, as its sender says. What is no time before the present second counts as now: a row
// of tomorrow would hide all that is said after it.
QString ofSending(const QString &claimed);
// What is no number is the beginning of 1970.
QDateTime moment(const QString &chatTime);

// For a row of a list: nothing within the present ten minutes, else "09:41", "03月07日" or "2013年12月24日".
QString rowText(const QString &chatTime);
// The same, but another year is written in full: "2013-12-24 09:41:00".
QString longText(const QString &chatTime);

} // namespace ChatTime

// What a list shows of a conversation's last message. A cut never splits a character.
namespace ChatPreview {

// Up to 40 characters whole, else the first 30.
QString of(const QString &text);
// Up to 20 whole, else the first 15.
QString ofAdvertisement(const QString &text);
inline QString picture() { return u"[图片]"_s; }
inline QString voice() { return u"[语音]"_s; }

} // namespace ChatPreview
