/*
 * Fills an author from a reply's members by key; ofReply() first unwraps the envelope around them.
 */
#include "Author.h"

#include <kit/text/Values.h>

using Values::int32;
using Values::text;

Author::Author(const QJsonObject &reply)
{
    orgId = text(reply[u"OrgId"]);
    authorName = text(reply[u"Name"]);
    newsId = text(reply[u"NewsId"]);
    status = int32(reply[u"Status"]);
    userId = text(reply[u"UserId"]);
}

std::optional<Author> Author::ofReply(const QJsonValue &reply)
{
    const QJsonValue author = reply[u"Data"];
    // A reply that does not report success gives nothing, even when Data holds an object.
    if (!Values::flag(reply[u"IsSuccess"]) || !author.isObject()) return {};
    return Author(author.toObject());
}
