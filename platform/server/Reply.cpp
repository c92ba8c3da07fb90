/*
 * Writes the JSON replies of the services, and reads a refusal back out of a finished body.
 */
#include "platform/server/Reply.h"

#include <QJsonDocument>
#include <QUrl>

namespace platform {

Reply::Reply(const QJsonObject &object) : body(QJsonDocument(object).toJson(QJsonDocument::Compact)) {}
Reply::Reply(const QJsonArray &array) : body(QJsonDocument(array).toJson(QJsonDocument::Compact)) {}

Reply Reply::text(const QString &text)
{
    // QJsonDocument takes an array or object at the top, so the string is wrapped in an array and
    // the brackets are cut off again: a/b becomes ["a/b"] and then "a\/b", quotes included.
    return plain(Reply(QJsonArray{text}).body.mid(1).chopped(1).replace('/', "\\/"));
}

Reply Reply::redirect(const QString &address)
{
    Reply reply(302, {}, "text/plain");
    reply.headers = {{"Location", QUrl(address).toEncoded()}};
    return reply;
}

Reply Reply::error(int status, const QString &message)
{
    Reply reply = refused(message);
    reply.status = status;
    return reply;
}

// Some services say it by "IsSuccess", others by a "Code" with a message.
std::optional<QString> Reply::refusal() const
{
    constexpr qsizetype longest = 4096;
    // A longer body counts as no refusal and is not parsed.
    const QJsonObject reply = body.size() > longest ? QJsonObject() : QJsonDocument::fromJson(body).object();
    const QString message = reply["Message"].toString();
    // "IsSuccess" decides alone when it is there, and going through QVariant makes 0 and "false"
    // count as no. A "Code" has to be a number other than 0 and come with a message.
    const bool isRefused = reply.contains("IsSuccess") ? !reply["IsSuccess"].toVariant().toBool()
                                                       : reply["Code"].toInt() != 0 && !message.isEmpty();
    return isRefused ? std::optional(message) : std::nullopt;
}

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
