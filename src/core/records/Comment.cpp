/*
 * Builds a comment from the service's JSON, together with its replies, which are Comments
 * themselves. The members are filled key by key, and the replies are kept twice: as received and
 * as records.
 */
#include "Comment.h"

#include "Records.h"

#include <kit/text/Values.h>

using Values::int32;
using Values::text;

namespace {

constexpr qsizetype mostReplies = 100; // that any screen asks for

} // namespace

Comment::Comment(const QJsonObject &reply)
{
    replyCount = int32(reply[u"ReplyCount"]);
    praisesCount = int32(reply[u"PraisesCount"]);
    newsId = text(reply[u"NewsId"]);
    content = text(reply[u"Content"]);
    userPhoto = text(reply[u"UserPhoto"]);
    userId = text(reply[u"UserId"]);
    userName = text(reply[u"UserName"]);
    commentId = text(reply[u"CommentId"]);
    location = text(reply[u"Location"]);
    cmtError = text(reply[u"Error"]);
    newsTitle = text(reply[u"NewsTitle"]);
    commentTime = text(reply[u"CommentTime"]);
    parentId = text(reply[u"ParentId"]);
    geographicInformation = text(reply[u"GeographicInformation"]);
    commentCount = int32(reply[u"CommentCount"]);
    grandpaId = text(reply[u"GrandpaId"]);
    parentContent = text(reply[u"ParentContent"]);
    replyLocation = text(reply[u"ReplyLocation"]);
    replyUserId = text(reply[u"ReplyUserId"]);
    replyUserName = text(reply[u"ReplyUserName"]);
    // Anything but an array under this key becomes an empty one, so the comment then has no
    // replies.
    replayDicArr = reply[u"ReplyComments"].toArray();
    // Only this list is given the limit; replayDicArr above keeps all the replies that came.
    arrReplyComments = recordList<Comment>(replayDicArr, mostReplies);
}

// Defaulted here, where Comment is complete, because arrReplyComments is compared element by
// element with this same operator, and so are the replies inside replies.
bool Comment::operator==(const Comment &) const = default;
