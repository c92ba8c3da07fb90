// What one user has written, over all items.
#include "platform/accounts/People.h"
#include "platform/comments/Comments.h"
#include "platform/push/PushMessages.h"
#include "platform/push/PushService.h"

#include <QJsonDocument>

#include <algorithm>

namespace platform {

namespace {

struct CommentedItem
{
    // Points to an item held by Content, which has to outlive this.
    const Item *item;
    QList<QJsonObject> comments;
    qint64 lastWritten; // by the user, also as a reply below one of these
};

// The entries in the list are the user's own, but the replies below them may come from others, so
// those are checked for the writer. An answer by somebody else thus leaves the time as it is. An
// empty list gives 0.
qint64 lastWrittenIn(const QList<QJsonObject> &comments, const QString &userId)
{
    qint64 last = 0;
    for (const QJsonObject &comment : comments) {
        last = std::max(last, timeOf(comment));
        for (const QJsonValue reply : comment["ReplyComments"].toArray())
            if (reply["UserId"] == userId) last = std::max(last, timeOf(reply.toObject()));
    }
    return last;
}

// The last written first.
QList<CommentedItem> commentedBy(const World &world, const QString &userId)
{
    QList<CommentedItem> all;
    for (const Item *item : world.the<Content>().items())
        if (const auto comments = commentsBy(world, *item, userId); !comments.isEmpty())
            all << CommentedItem{item, comments, lastWrittenIn(comments, userId)};
    // Sorted by the user's own last writing, so an item does not move up because others answer
    // there.
    std::ranges::stable_sort(all, std::greater(), &CommentedItem::lastWritten);
    return all;
}

// Counts the entries that commentsBy() returns; the replies inside them are not added.
int countOf(const QList<CommentedItem> &all)
{
    int count = 0;
    for (const CommentedItem &commented : all) count += int(commented.comments.size());
    return count;
}

// CommentTime is the value that myComments() compares with its cursor, so the time of a page's
// last row can ask for the next page. CommentCount covers what everybody wrote on the item, while
// the list holds the user's part.
QJsonObject rowOf(const World &world, const CommentedItem &commented)
{
    QJsonArray comments;
    for (const QJsonObject &comment : commented.comments) comments << comment;
    return {{"NewsId", commented.item->id},
            {"NewsTitle", commented.item->title()},
            {"CommentTime", dateText(QDateTime::fromMSecsSinceEpoch(commented.lastWritten))},
            {"CommentCount", commentCount(world, *commented.item)},
            {"NewsInfoDTOs", comments}};
}

Reply myComments(const Call &call)
{
    const auto all = commentedBy(call.world, call.userId.isEmpty() ? call.text("userId") : call.userId);
    // A date below 0 means no cursor. The limit counts items and not comments, so a page of 20
    // rows can hold many more comments.
    const qint64 before = dateNumber(call.text("datetime")), most = call.number("fetchCount", 20);
    QJsonArray page;
    for (const CommentedItem &commented : all)
        if ((before < 0 || commented.lastWritten < before) && page.size() < most)
            page << rowOf(call.world, commented);
    // The total is taken over all items, whatever the page shows.
    return data(QJsonObject{{"CommentCount", countOf(all)}, {"NewsList", page}});
}

Reply deleteOwn(const Call &call)
{
    if (call.userId.isEmpty()) return refused("请先登录");
    const QString commentId = call.text("commentId");
    const auto isMeant = [&](const QJsonObject &comment) { return comment["CommentId"] == commentId; };
    // Searching among the user's own entries is also the check of ownership: the id of somebody
    // else's comment matches none of them and ends in the refusal.
    for (const CommentedItem &commented : commentedBy(call.world, call.userId)) {
        if (std::ranges::none_of(commented.comments, isMeant)) continue;
        deleteComment(call.world, *commented.item, commentId);
        // Gathered anew after the deletion, because the earlier list still contains the deleted
        // comment.
        return QJsonObject{{"IsSuccess", 1}, {"Data", countOf(commentedBy(call.world, call.userId))}};
    }
    return refused("只能删除自己的评论");
}

// False when the user has written nothing.
bool answerNewest(World &world, const QString &userId, const QString &text)
{
    const auto all = commentedBy(world, userId);
    if (all.isEmpty()) return false;
    // Items are ordered by the user's last writing and the entries in them newest first, so the
    // first of the first is taken.
    const Item &item = *all.first().item;
    const QJsonObject comment = all.first().comments.first();
    // Needs at least one writer in the list.
    const Person &answerer = writers().first();
    // The newest entry may be a reply to somebody else. threadOf() then finds the comment at the
    // top for GrandpaId, while ParentId names the entry itself.
    addComment(world, item,
               {{"Content", text},
                {"UserId", answerer.id},
                {"UserName", answerer.name()},
                {"GrandpaId", threadOf(world, item, comment["CommentId"].toString())},
                {"ParentId", comment["CommentId"]},
                {"ReplyUserId", userId},
                {"ReplyUserName", comment["UserName"]}});
    return true;
}

QString pushReply(const Order &order)
{
    const Accounts &accounts = order.the<Accounts>();
    // The same for everybody, so it is made once before the loop.
    const Packet told = platformMessage("BUSI_MSG", QJsonDocument(QJsonObject{{"num", 1}}).toJson());
    int answered = 0;
    for (const QByteArray &user : order.world.push.audience()) {
        // The order matters: answerNewest() writes to the store, so the account is tested first.
        // The push follows after that, so the answer is already there when the message arrives.
        if (!accounts.isOfficial(user) || !answerNewest(order.world, user, order.text())) continue;
        order.world.push.send(told, user);
        ++answered;
    }
    // Users who have written nothing are not counted; if nobody remains, the command reports a
    // refusal.
    return answered == 0 ? u"refused: nobody who is logged in has written a comment"_s
                         : u"sent to %1 users"_s.arg(answered);
}

const Registration ownCommentServices("comments", [](Theme &theme) {
    theme.on("QueryAppMyComments", myComments);
    theme.on("DeleteComments", deleteOwn);
    theme.command("push reply TEXT", "somebody answers the newest comment of whoever is logged in",
                  pushReply);
});

} // namespace

} // namespace platform
