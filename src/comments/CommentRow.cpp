#include "CommentRow.h"

#include <cmath>
#include <core/DotNetDateFormat.h>
#include <kit/TextMeasurer.h>

namespace {

constexpr double foldButton = 30;

double lineHeight(const QString &text, double pixelSize)
{
    return TextMeasurer::size(text, {.pixelSize = pixelSize}, 260).height();
}

ReplyRow replyRow(const Comment &reply, CommentRow::Where where)
{
    ReplyRow row;
    row.text = CommentText::reply(reply.userName, reply.replyUserName, reply.content);
    row.time = DotNetDateFormat::dateDescriptionFromDotNetDateFormatString(reply.commentTime);
    row.height = where == CommentRow::Where::UnderArticle
                     ? row.text.height + lineHeight(row.time, 15) + 10
                     : std::floor(row.text.height + 5 + lineHeight(QStringLiteral("时间戳"), 13) + 10);
    return row;
}

} // namespace

CommentRow::CommentRow(const Comment &comment, Where where)
    : photo(comment.userPhoto), text(CommentText::comment(comment.userName, comment.content)),
      place(comment.geographicInformation),
      time(DotNetDateFormat::dateDescriptionFromDotNetDateFormatString(comment.commentTime)),
      folds(comment.arrReplyComments.size() > seenWhenFolded), unfolded(comment.status)
{
    const bool article = where == Where::UnderArticle;
    const double placeHeight = place.isEmpty() ? 0 : article ? 20 : 15;
    repliesTop = text.height + placeHeight + (article ? 45 : 48);
    height = article ? repliesTop + 1 : std::floor(text.height + 58) + placeHeight;
    for (const Comment &reply : comment.arrReplyComments) {
        if (folds && !unfolded && replies.size() == seenWhenFolded) break;
        replies.append(replyRow(reply, where));
        height += replies.last().height;
    }
    if (folds) height += foldButton;
}

QList<CommentRow> commentRows(const QList<Comment> &comments, CommentRow::Where where)
{
    QList<CommentRow> rows;
    for (const Comment &comment : comments) rows.append(CommentRow(comment, where));
    return rows;
}
