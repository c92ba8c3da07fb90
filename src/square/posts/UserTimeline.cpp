/*
 * Holds the posts of one user, newer ones first, and extends them at both ends. `request` makes a
 * cursor from the first or last row, `add` joins the reply on at that end, and `apply` works a
 * change into the held post. Both rebuild the rows through `PostRow::inTimeline`, because a row
 * depends on its neighbours.
 */
#include "UserTimeline.h"

#include <square/actions/PostChange.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDUserDefault.h>
#include <square/data/records/ObjectList.h>

namespace {

constexpr int postsOfAPage = 20, commentsOfARow = 5;

struct TimelineCursor
{
    static TimelineCursor at(const HDNoticeMain &post)
    {
        // A time that cannot be read becomes the epoch, so the cursor still has a valid one.
        const QDateTime sent = HDCommonCore::stringToDate(post.sendtime, HDCommonCore::postTimeFormat);
        return {sent.isValid() ? sent : QDateTime::fromSecsSinceEpoch(0), post.noticeid};
    }

    // An empty list starts one hour after the epoch.
    QDateTime time = QDateTime::fromSecsSinceEpoch(3'600);
    QString postId = u"00000000-0000-0000-0000-000000000000"_s;
};

} // namespace

QJsonObject UserTimeline::request(const QString &userId, Pager pager) const
{
    const TimelineCursor cursor =
        count() == 0 ? TimelineCursor() : TimelineCursor::at(at(pager == Newer ? 0 : count() - 1).post);
    return {
        {u"UserId"_s, userId},
        {u"param"_s, QJsonObject{{u"KQSInfoTime"_s, HDCommonCore::parseParamDate(cursor.time).remove(u'\\')},
                                 {u"KQSInfoPager"_s, pager},
                                 {u"AppId"_s, HDUserDefault::appId()},
                                 {u"LoginUserId"_s, HDUserDefault::userId()},
                                 {u"PageCount"_s, postsOfAPage},
                                 {u"LastId"_s, cursor.postId}}}};
}

bool UserTimeline::add(const QJsonValue &reply, Pager pager)
{
    const QList<HDNoticeMain> posts =
        objectList(reply, HDNoticeMain::HDNoticeMainWithDict).mid(0, postsOfAPage);
    // A full page may leave a gap before the held posts, so it replaces them: 20 records begin the
    // list anew, while 7 go in front of it. The reply's own size counts, not that of the shortened
    // `posts`.
    const bool beginsAnew = pager == Newer && reply.toArray().size() >= postsOfAPage;
    const QList<HDNoticeMain> former = beginsAnew ? QList<HDNoticeMain>() : dataArray();
    replace(PostRow::inTimeline(pager == Newer ? posts + former : former + posts));
    return beginsAnew;
}

bool UserTimeline::apply(const PostChange &change)
{
    if (!postWithId(change.postId)) return false;
    // Runs backwards because `remove` moves the later rows up. It does not stop at the first
    // match, so a post held twice changes in both rows.
    for (int row = count() - 1; row >= 0; --row) {
        if (!at(row).post.hasId(change.postId)) continue;
        PostRow changed = at(row);
        change.applyTo(changed.post, commentsOfARow);
        change.type == PostChange::Deleted ? remove(row) : set(row, changed);
    }
    replace(PostRow::inTimeline(dataArray())); // a deleted post hands its date on
    return true;
}

std::optional<HDNoticeMain> UserTimeline::postWithId(const QString &postId) const
{
    // Returns a copy of the first match; nothing tells `apply` that the post is not held.
    for (const PostRow &row : records())
        if (row.post.hasId(postId)) return row.post;
    return {};
}

QList<HDNoticeMain> UserTimeline::dataArray() const
{
    QList<HDNoticeMain> posts;
    for (const PostRow &row : records()) posts += row.post;
    return posts;
}
