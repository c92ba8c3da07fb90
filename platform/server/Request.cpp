/*
 * Answers questions about a request from its headers and host, without changing it.
 */
#include "platform/server/Request.h"

#include <QJsonDocument>
#include <QJsonValue>

namespace platform {

QByteArray Request::header(const QByteArray &name) const
{
    for (const auto &header : headers)
        if (header.first.compare(name, Qt::CaseInsensitive) == 0) return header.second;
    return {};
}

QString Request::sessionId() const
{
    // The header holds JSON in Base64. If it is missing or unreadable, the result is "".
    return QJsonDocument::fromJson(QByteArray::fromBase64(header("ApplicationContext")))["SessionID"]
        .toString();
}

QString Request::hostName() const
{
    // Without its port, "News.localhost:8088" becomes "news". Plain "localhost" lacks the leading
    // dot and stays whole.
    const QString name = host.section(':', 0, 0).toLower(), domain = ".localhost";
    return name.endsWith(domain) ? name.chopped(domain.size()) : name;
}

bool Request::namesThisMachine() const
{
    const QString name = host.section(':', 0, 0).toLower();
    return name == "127.0.0.1" || name == "localhost" || name.endsWith(".localhost");
}

} // namespace platform
