#include "platform/server/Reply.h"

#include <QJsonDocument>

namespace platform {

Reply::Reply(const QJsonObject &object) : body(QJsonDocument(object).toJson(QJsonDocument::Compact)) {}
Reply::Reply(const QJsonArray &array) : body(QJsonDocument(array).toJson(QJsonDocument::Compact)) {}

QJsonObject done(const QJsonObject &members)
{
    QJsonObject reply = members;
    reply["IsSuccess"] = true;
    if (!reply.contains("Message")) reply["Message"] = "";
    return reply;
}

QJsonObject data(const QJsonValue &data) { return done({{"Data", data}}); }

QJsonObject refused(const QString &message) { return {{"IsSuccess", false}, {"Message", message}}; }

} // namespace platform
