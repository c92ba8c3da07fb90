/*
 * Copies an article's JSON into the record, key by key, and turns the two arrays in it into lists
 * of authors and attachments.
 */
#include "NewsDetail.h"

#include "Records.h"

#include <kit/text/Values.h>

using Values::flag;
using Values::int32;
using Values::text;

NewsDetail::NewsDetail(const QJsonObject &reply)
{
    isPraises = flag(reply[u"IsPraises"]);
    publishMethod = int32(reply[u"PublishMethod"]);
    newsId = text(reply[u"NewsId"]);
    content = text(reply[u"Content"]);
    viewCount = int32(reply[u"ViewCount"]);
    // No limit is passed, here or for the attachments, unlike for the replies of a comment.
    arrAuthors = recordList<Author>(reply[u"NewsAuthors"]);
    createdDate = text(reply[u"CreatedDate"]);
    // Kept as a number, although IsPraises above is read as a flag.
    isFavorites = int32(reply[u"IsFavorites"]);
    newsTitle = text(reply[u"Title"]);
    arrAttachments = recordList<Attachment>(reply[u"Attachments"]);
    newsUrl = text(reply[u"NewsUrl"]);
    newsPhoto = text(reply[u"NewsPhoto"]);
    modifiedOn = text(reply[u"ModifiedOn"]);
    contentSourse = text(reply[u"ContentSourse"]);
}
