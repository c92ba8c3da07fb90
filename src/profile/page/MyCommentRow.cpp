/*
 * Turns an article, as the platform told it, into a row with its entries, their places and its
 * full height, so that the view has nothing left to measure. The height grows as entries are added
 * from top to bottom, and a shared allowance limits how many a collapsed row shows.
 */
#include "MyCommentRow.h"

#include <QJsonArray>
#include <core/state/Notifications.h>
#include <core/writing/text/CommentText.h>
#include <kit/NotificationCenter.h>
#include <kit/text/TextMeasurer.h>
#include <kit/text/Values.h>
#include <limits>

namespace {

constexpr qsizetype seenWhenCollapsed = 3;
constexpr double mainCommentWidth = 266;
constexpr double aroundTitle = 25, belowLoneTitle = 10, belowThread = 2, foldControl = 33;

// Measures a fixed sample, so each title gets the same height whatever its length.
double titleArea()
{
    return TextMeasurer::size(u"新闻标题"_s, {15}, mainCommentWidth).height() + aroundTitle;
}

// The row's height so far is the new entry's top, so entries must be placed in the order in which
// they stand.
void place(MyCommentRow &row, QList<MyCommentEntry> &entries, const ReplyRow &words, const QJsonObject &told)
{
    entries.append({words, row.height, told});
    row.height += words.height;
}

// The comment with its first replies; tells how many of these there was room for.
qsizetype addThread(MyCommentRow &row, QJsonObject comment, qsizetype roomForReplies)
{
    const QJsonArray replies = comment.value(u"ReplyComments").toArray();
    const qsizetype shown = std::min(replies.size(), roomForReplies);
    comment.insert(MyCommentEntry::mainCommentKey, MyCommentEntry::mainCommentMark());
    place(row, row.comments, ReplyRow::opening(Comment(comment), mainCommentWidth), comment);
    for (int number = 0; number < shown; ++number)
        place(row, row.replies, ReplyRow::numbered(Comment::from(replies[number]), number + 1),
              replies[number].toObject());
    row.height += belowThread;
    // Adds to what earlier threads found: one thread with hidden replies is enough to make the row
    // fold.
    row.folds |= shown < replies.size();
    return shown;
}

QVariantList valuesOf(const QList<MyCommentEntry> &entries)
{
    QVariantList values;
    for (const MyCommentEntry &entry : entries) values.append(QVariant::fromValue(entry));
    return values;
}

} // namespace

void MyCommentEntry::respond() const
{
    NotificationCenter::instance().post(Notifications::respondToComment, told);
}

MyCommentRow MyCommentRow::of(const QJsonObject &article, bool expanded)
{
    MyCommentRow row{.article = article,
                     .newsId = Values::text(article[u"NewsId"]),
                     .title = Values::text(article[u"NewsTitle"]).simplified(),
                     .height = titleArea(),
                     .expanded = expanded};
    const QJsonArray comments = article[u"NewsInfoDTOs"].toArray();
    // Comments take their room first. Collapsed, two comments with 4 and 1 replies leave room for
    // one: the first thread shows 1 of its 4, the second none, and the row folds.
    qsizetype room = expanded ? std::numeric_limits<qsizetype>::max() : seenWhenCollapsed;
    const qsizetype shown = std::min(comments.size(), room);
    room -= shown;
    for (qsizetype number = 0; number < shown; ++number)
        room -= addThread(row, comments[number].toObject(), room);
    // An expanded row with comments keeps the control even if nothing was hidden, or it could not
    // be collapsed again.
    row.folds |= shown < comments.size() || (expanded && shown > 0);
    // The lower end is 10 below a title without comments, 33 for the control, and otherwise
    // nothing more.
    row.height += comments.isEmpty() ? belowLoneTitle : row.folds ? foldControl : 0;
    return row;
}

QVariantList MyCommentRow::commentValues() const { return valuesOf(comments); }

QVariantList MyCommentRow::replyValues() const { return valuesOf(replies); }
