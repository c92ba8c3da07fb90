#pragma once

#include "platform/server/Reply.h"

// The files that lie in the themes' folders.
namespace platform {

// "news/columns" is news/content/columns.json.
QJsonValue contentFile(const QString &name);
bool hasContentFile(const QString &name);
// "news/article" is news/pages/article.html.
QString pageTemplate(const QString &name);
// A page with a title and a body of HTML, in the look that all of the platform's pages share.
Reply plainPage(const QString &title, const QString &body);
// A link for such a page. The text is HTML.
QString pageLink(const QString &id, const QString &address, const QString &text,
                 const QString &look = u"button"_s);

} // namespace platform
