/*
 * Works a confirmed change into a screen's own copy of a post, or into the store. Both ways keep
 * one praise for each user, by removing that user's praises before the new one is added. For the
 * store, comments and praises are first turned into its own records, which take the clock's
 * present time as theirs.
 */
#include "PostChange.h"

#include <kit/Clock.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDCoreDataHelper.h>

namespace {

QString nowAsDateText() { return HDCommonCore::parseParamDate(Clock::now()); }

HDCSquareComment toStore(const HDNoticeComment &comment)
{
    return {.commentId = comment.noticeid,
            .userId = comment.userid,
            .userName = comment.userinfo.name,
            .userIcon = comment.userinfo.headerIcon,
            .cometUserId = comment.userinfo.userId,
            .cometContent = comment.content,
            .subTime = nowAsDateText()};
}

HDCSquareSupport toStore(const HDNoticePraise &praise)
{
    return {.supportId = praise.praiseid,
            .kQSInfoId = praise.noticeid,
            .userId = praise.userid,
            .userName = praise.userinfo.name,
            .userIcon = praise.userinfo.headerIcon,
            .cometUserId = praise.cometUserId,
            .subTime = nowAsDateText()};
}

void removeStoredPraises(const QString &postId, const QString &userId)
{
    // A post that is not in the store has no praises to remove.
    const auto post = postStore().fetchedResultsControllerSquareMainWithNoticId(postId);
    if (!post) return;
    for (const HDCSquareSupport &support : post->supports)
        if (support.userId == userId) postStore().removeSupportsObject(postId, support.supportId);
}

} // namespace

// A deletion leaves the post untouched: the screen itself must take it off its list.
void PostChange::applyTo(HDNoticeMain &post, qsizetype mostComments) const
{
    // Matched by user and not by praise id, so a praise that came twice under two ids still leaves
    // one, at the end.
    if (type == Praised || type == PraiseWithdrawn)
        post.supports.removeIf([this](const HDNoticePraise &given) { return given.userid == praise.userid; });
    if (type == Praised) post.supports += praise;
    if (type != Commented) return;
    post.comments += comment;
    // Zero means no limit. With a limit of 5 and 5 comments there already, the new one makes 6:
    // the first is dropped, and the post is marked as having more.
    if (mostComments == 0 || post.comments.size() <= mostComments) return;
    post.comments = post.comments.last(mostComments);
    post.hasMoreComment = u"1"_s;
}

// A user has one praise, though a refresh may have brought it before its reply, or it may have gone out
// twice.
void PostChange::applyToStore() const
{
    if (type == Deleted) return postStore().deleteObject(postId);
    if (type == Commented) return postStore().addCommentsObject(postId, toStore(comment));
    removeStoredPraises(postId, praise.userid);
    if (type == Praised) postStore().addSupportsObject(postId, toStore(praise));
}
