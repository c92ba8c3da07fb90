/*
 * Turns a reply's bytes, or the lack of a reply, into a return code, a message and JSON. read()
 * decides by the outcome member, refuse() then takes the content from a reply with an error's
 * status, and fail() sets code and message together.
 */
#include "BSAPIResponse.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <kit/text/TextCoding.h>
#include <kit/text/Values.h>

namespace {

QJsonValue parsed(const QByteArray &body)
{
    QJsonParseError error;
    QJsonDocument document = QJsonDocument::fromJson(body, &error);
    // Decoded again only when the bytes are not UTF-8; broken JSON in valid UTF-8 ends as
    // undefined.
    if (error.error != QJsonParseError::NoError && !TextCoding::isUtf8(body))
        document = QJsonDocument::fromJson(TextCoding::fromGb18030(body).toUtf8());
    if (document.isObject()) return document.object();
    return document.isArray() ? QJsonValue(document.array()) : QJsonValue(QJsonValue::Undefined);
}

} // namespace

void BSAPIResponse::read(const QByteArray &body)
{
    dataResponse = body;
    jsonResponse = parsed(body);
    const QJsonObject object = jsonResponse.toObject();
    // The first pair found decides: with both IsSuccess and Result present, Result is not looked
    // at.
    for (const auto &[outcome, message] : {std::pair{"IsSuccess", "Message"}, {"Result", "Error"}}) {
        if (!object.contains(QLatin1String(outcome))) continue;
        retCode = Values::integer(object.value(QLatin1String(outcome))) != 0 ? Success : Refused;
        errMsg = Values::text(object.value(QLatin1String(message)), {});
        return;
    }
    fail(Unreadable);
}

void BSAPIResponse::refuse()
{
    jsonResponse = QJsonValue(QJsonValue::Undefined);
    // Success cannot stand for such a reply, but Refused keeps the service's own message.
    if (retCode == Success) fail(Unreadable);
}

QString BSAPIResponse::complaint() const { return errMsg.isEmpty() ? u"获取数据失败"_s : errMsg; }

void BSAPIResponse::fail(Code code)
{
    retCode = code;
    switch (code) {
    case NoNetwork:
        errMsg = u"网络连接失败啦！请连接网络"_s;
        break;
    case LoadFailed:
        errMsg = u"数据加载失败啦！请检查您的网络"_s;
        break;
    default:
        errMsg = u"获取数据失败"_s;
    }
}
