/*
 * Serves pages of an item's comments and takes new ones. Reading goes through commentsOn() from
 * the newest and shortens the replies; sending checks item, text and thread before addComment()
 * stores anything. Two service names share the sending handler, whose refusals repeat the reason
 * inside Data.
 */
#include "platform/accounts/People.h"
#include "platform/comments/Comments.h"

namespace platform {

namespace {

constexpr int longest = 500, usualCount = 20;

// Drops replies from the end, so the oldest stay. ReplyCount is left alone and still tells how
// many there are in full.
QJsonObject withReplies(QJsonObject comment, qint64 most)
{
    QJsonArray replies = comment["ReplyComments"].toArray();
    while (replies.size() > most) replies.removeLast();
    comment["ReplyComments"] = replies;
    return comment;
}

// The comments older than the cursor; without a number of comments a page has 20.
Reply comments(const Call &call)
{
    const Item *item = call.the<Content>().item(call.text("newsId"));
    if (!item) return refused("文章已删除");
    // A cursor below 0 stands for none: the page then starts with the newest comment.
    const qint64 before = dateNumber(call.text("datetime")), asked = call.number("commentCount"),
                 replies = call.number("replyCount");
    QJsonArray page;
    for (const QJsonValue comment : commentsOn(call.world, *item))
        if ((before < 0 || dateNumber(comment["CommentTime"].toString()) < before) &&
            page.size() < (asked > 0 ? asked : usualCount))
            page << withReplies(comment.toObject(), replies > 0 ? replies : usualCount);
    // The count covers replies too and disregards the cursor, so it can be far above the size of
    // the page.
    return done({{"NewsInfoDTOs", page}, {"CommentCount", commentCount(call.world, *item)}});
}

QJsonObject notSent(const QString &why)
{
    QJsonObject reply = refused(why);
    reply["Data"] = QJsonObject{{"Error", why}};
    return reply;
}

Reply send(const Call &call)
{
    const Item *item = call.the<Content>().item(call.text("newId"));
    const QString text = call.text("content"), parentId = call.text("parentId"),
                  toUserId = call.text("toUserId");
    if (!item) return notSent("文章已删除");
    if (text.trimmed().isEmpty()) return notSent("评论内容不能为空");
    if (text.trimmed().size() > longest) return notSent("评论不能超过500个字");
    // The parent may itself be a reply; threadOf() then gives the comment at the top, as threads
    // are one level deep. An empty result means that the parent is gone.
    const QString threadId = parentId.isEmpty() ? QString() : threadOf(call.world, *item, parentId);
    if (!parentId.isEmpty() && threadId.isEmpty()) return notSent("该评论已删除");
    // Whoever has a session writes in their own name.
    const QString writer = call.userId.isEmpty() ? call.text("userId") : call.userId;
    QJsonObject written{{"Content", text},
                        {"UserId", writer},
                        {"UserName", call.text("sendName")},
                        {"GeographicInformation", call.text("geographicInfo")},
                        {"Location", call.text("location")}};
    // For a comment of its own these members stay out, and record() later fills in Content::root
    // and empty names.
    if (!parentId.isEmpty()) {
        written["GrandpaId"] = threadId;
        // ParentId names the very entry that is answered, GrandpaId the comment at the top;
        // commentsOn() sorts by the latter.
        written["ParentId"] = call.text("commentId").isEmpty() ? parentId : call.text("commentId");
        written["ReplyUserId"] = toUserId;
        written["ReplyUserName"] = commenterName(call.world, *item, toUserId);
    }
    return data(addComment(call.world, *item, written));
}

const Registration commentServices("comments", [](Theme &theme) {
    theme.on("QueryAppNewsCommentsNew", comments);
    theme.on("SendCommentNew", send);
    theme.on("SendComments", send);
});

} // namespace

} // namespace platform
