/*
 * Turns comments into rows whose text, time and height are ready to show. Rows with or without a
 * number share withRoomForTime, while those under an article work out a tighter height of their
 * own.
 */
#include "ReplyRow.h"

#include <cmath>
#include <core/formats/DotNetDateFormat.h>
#include <core/writing/text/CommentText.h>

namespace {

constexpr double aboveTime = 5, belowTime = 10, timePixelSize = 13;

double lineHeight(const QString &text, double pixelSize)
{
    return TextMeasurer::size(text, {pixelSize}, CommentText::replyWidth).height();
}

ReplyRow rowOf(const Comment &reply)
{
    return {reply.commentId, CommentText::reply(reply.userName, reply.replyUserName, reply.content),
            DotNetDateFormat::dateDescriptionFromDotNetDateFormatString(reply.commentTime)};
}

ReplyRow withRoomForTime(ReplyRow row)
{
    // A fixed sample gives the time's line height, whatever the row's own time reads. The sum is
    // rounded down: a text of 40.6 and a time line of 18.2 make 40.6 + 5 + 18.2 + 10 = 73.8, so
    // 73.
    row.height =
        std::floor(row.text.height() + aboveTime + lineHeight(u"时间戳"_s, timePixelSize) + belowTime);
    return row;
}

} // namespace

ReplyRow ReplyRow::numbered(const Comment &reply, int position)
{
    ReplyRow row = rowOf(reply);
    row.number = QString::number(position);
    return withRoomForTime(row);
}

ReplyRow ReplyRow::opening(const Comment &comment, double width)
{
    return withRoomForTime(
        {comment.commentId,
         CommentText::comment(comment.userName, comment.content, {.width = width, .labelExtra = 3}),
         DotNetDateFormat::dateDescriptionFromDotNetDateFormatString(comment.commentTime)});
}

ReplyRow ReplyRow::underArticle(const Comment &reply)
{
    ReplyRow row = rowOf(reply);
    row.height = row.text.height() + lineHeight(row.time, CommentText::pixelSize) + belowTime;
    return row;
}
