/*
 * Turns one message into a finished row: text and time are measured first, the bubble is sized
 * around them, and their places are then worked out inside the bubble. An own bubble's place
 * depends on the screen's width, so such a row has to be made anew when that width changes.
 */
#include "ZVFBMessageFrame.h"

#include <cmath>
#include <core/writing/text/RichTextLayout.h>

namespace {

constexpr double widestText = 180, narrowestText = 134;
constexpr double textSize = 13, timeSize = 10;

RichText literalText(const QString &content)
{
    const RichTextStyle style{.pixelSize = textSize,
                              .color = Qt::black,
                              .findsLinks = {},
                              .emoticons = {},
                              .wrap = TextMeasurer::Wrap::Words};
    return RichText(style).add(content).measure(widestText);
}

} // namespace

ZVFBMessageFrame ZVFBMessageFrame::of(const ZVFBMessage &message, const QString &feedbackId,
                                      double screenWidth)
{
    constexpr double sideMargin = 4, rowMargin = 2;
    const bool isReply = message.type == ZVFBMessage::Reply;
    const RichText content = literalText(message.content);
    const double textWidth = std::ceil(RichTextLayout::sizeOf(content).width());
    const QSizeF time = TextMeasurer::size(message.time, {.pixelSize = timeSize}, screenWidth);
    // With a text 16 high and a time 12 high the bubble is 73 high, textTop is 16 and the time
    // begins at 46. Beside a text of at least 134 the 40 splits into 25 and 15, the wider part
    // left in a reply and right otherwise.
    const QSizeF bubble(qMax(textWidth, narrowestText) + 40, content.height() + time.height() + 45);
    const QPointF timePlace(bubble.width() - time.width() - (isReply ? 20 : 30),
                            bubble.height() - time.height() - 15);
    // In the middle of what is left between 5 points above it and 30 below.
    const double textTop = 5 + (bubble.height() - 35 - content.height()) / 2;
    return {
        .feedbackId = feedbackId,
        .isReply = isReply,
        .content = content,
        .time = message.time,
        .contentF = {{isReply ? sideMargin : screenWidth - sideMargin - bubble.width(), rowMargin}, bubble},
        .textPlace = {isReply ? 25. : 15., textTop},
        .timeF = {timePlace, time},
        .ifSpecialHandle = textWidth < narrowestText,
        .cellHeight = bubble.height() + 2 * rowMargin};
}
