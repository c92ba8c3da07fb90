/*
 * Reads the themes' content and page templates from Qt resources and fills in simple pages. A file
 * that is missing or broken leads to a warning and an empty value instead of an error, so callers
 * have to cope with an empty object or text.
 */
#include "platform/server/Resources.h"

#include <QDebug>
#include <QFile>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace platform {

namespace {

QString resourcePath(const QString &name, const QString &folder, const QString &ending)
{
    // The first step of the name is the theme and the rest may hold further slashes: "news/a/b" as
    // content is :/platform/news/content/a/b.json.
    return u":/platform/%1/%2/%3.%4"_s.arg(name.section('/', 0, 0), folder, name.section('/', 1), ending);
}

QByteArray resource(const QString &path)
{
    QFile file(path);
    if (file.open(QIODevice::ReadOnly)) return file.readAll();
    qWarning() << "platform: there is no" << path;
    return {};
}

} // namespace

QJsonValue contentFile(const QString &name)
{
    QJsonParseError fault{};
    const auto document = QJsonDocument::fromJson(resource(resourcePath(name, "content", "json")), &fault);
    if (fault.error != QJsonParseError::NoError)
        qWarning() << "platform:" << name << "at" << fault.offset << fault.errorString();
    return document.isArray() ? QJsonValue(document.array()) : QJsonValue(document.object());
}

bool hasContentFile(const QString &name) { return QFile::exists(resourcePath(name, "content", "json")); }

QString pageTemplate(const QString &name)
{
    return QString::fromUtf8(resource(resourcePath(name, "pages", "html")));
}

Reply plainPage(const QString &title, const QString &body)
{
    // The body goes in last, so a "{title}" inside it stays as it is.
    return Reply::page(
        pageTemplate("server/plain").replace("{title}", title.toHtmlEscaped()).replace("{body}", body));
}

QString pageLink(const QString &id, const QString &address, const QString &text, const QString &look)
{
    // One arg() call fills all four places in a single pass, so a "%20" in the address is not
    // mistaken for a place.
    return u"<a id=\"%1\" class=\"%2\" href=\"%3\">%4</a>"_s.arg(id, look, address.toHtmlEscaped(), text);
}

} // namespace platform
