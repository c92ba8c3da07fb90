/*
 * Fills the profile from a reply, letting three fields through as JSON by their type and
 * converting the rest to text or a number.
 */
#include "UserMessage.h"

#include <QJsonArray>
#include <kit/text/Values.h>

using Values::integer;
using Values::text;

UserMessage::UserMessage(const QJsonObject &reply)
{
    const QJsonValue list = reply[u"MissHomeList"], paper = reply[u"PaperInfoList"],
                     weather = reply[u"WeatherInfo"];
    if (list.isArray()) missHomeList = list;
    // Never left undefined here, unlike missHomeList and weatherInfoArr, which stay so when the
    // type does not fit.
    paperInfoList = paper.isObject() ? paper : QJsonValue(u""_s);
    if (weather.isDouble() || weather.isBool() || weather.isString()) weatherInfoArr = weather;
    // Holds only for a reply without members, so nothing received is overwritten.
    if (reply.isEmpty()) missHomeList = weatherInfoArr = QJsonArray();
    missHome = text(reply[u"MissHome"]);
    homeTown = text(reply[u"Hometown"]);
    persionalized = text(reply[u"Personalized"]);
    userName = text(reply[u"UserName"]);
    error = text(reply[u"Error"]);
    userId = text(reply[u"UserId"]);
    liveCity = text(reply[u"LiveCity"]);
    userHeadUrl = text(reply[u"Photo"]);
    phoneNumber = text(reply[u"PhoneNumber"]);
    hometownCode = text(reply[u"HometownCode"]);
    sexNum = integer(reply[u"Sex"]);
}
