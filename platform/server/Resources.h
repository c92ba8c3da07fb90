#pragma once

#include <QJsonValue>
#include <QString>

// The files that lie in the themes' folders.
namespace platform {

// "news/columns" is news/content/columns.json.
QJsonValue contentFile(const QString &name);
bool hasContentFile(const QString &name);
// "news/article" is news/pages/article.html.
QString pageTemplate(const QString &name);
// A page of the platform with a title and a body of HTML.
QString plainPage(const QString &title, const QString &body);

} // namespace platform
