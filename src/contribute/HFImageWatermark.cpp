/*
 * Draws a text onto a copy of a picture. The text is broken into the lines that fit between the
 * margins, measured as one block, and placed by the mark's position. Measuring and drawing take
 * their lines from the same helper with the same font and room, so the block that is placed is the
 * one that is drawn.
 */
#include "HFImageWatermark.h"

#include <QFontMetricsF>
#include <QPainter>
#include <QTextLayout>

namespace {

// The last one ends with an ellipsis when more would follow.
QStringList visibleLines(QString text, const QFont &font, const QSizeF &room)
{
    const QFontMetricsF letters(font);
    // Whole lines only: a height of 50 with a spacing of 20 gives 2. Without width or height the
    // count is not positive, and no line is made.
    const qsizetype most = room.width() > 0 ? qsizetype(room.height() / letters.lineSpacing()) : 0;
    QTextOption wrapping;
    wrapping.setWrapMode(QTextOption::WrapAtWordBoundaryOrAnywhere);
    QTextLayout layout(text.replace(u'\n', QChar::LineSeparator), font);
    layout.setTextOption(wrapping);
    QStringList lines;
    layout.beginLayout();
    for (QTextLine line; lines.size() < most && (line = layout.createLine()).isValid();) {
        line.setLineWidth(room.width());
        const QString words = text.mid(line.textStart(), line.textLength()).trimmed();
        // The last line that fits is cut when text remains behind it. The ellipsis is added first,
        // so it shows even if the words alone would have fitted.
        const bool isCut = lines.size() == most - 1 && line.textStart() + line.textLength() < text.size();
        lines += isCut ? letters.elidedText(words + u'…', Qt::ElideRight, room.width()) : words;
    }
    layout.endLayout();
    return lines;
}

QPointF cornerOf(const QSizeF &text, const QSizeF &picture, const Watermark &mark)
{
    // In a picture 320 wide, a text 100 wide leaves 220: at the right with a margin of 10 it
    // begins at 210 and ends at 310.
    const QSizeF free = picture - text;
    if (mark.position == Watermark::Centre) return {free.width() / 2, free.height() / 2};
    const bool left = mark.position == Watermark::TopLeft || mark.position == Watermark::BottomLeft;
    const bool top = mark.position == Watermark::TopLeft || mark.position == Watermark::TopRight;
    return {left ? mark.margin : free.width() - mark.margin, top ? mark.margin : free.height() - mark.margin};
}

} // namespace

namespace HFImageWatermark {

QSizeF calculateTextSize(const QString &text, const QFont &textFont, const QSizeF &maxSize)
{
    const QFontMetricsF letters(textFont);
    QSizeF size(0, 0);
    for (const QString &line : visibleLines(text, textFont, maxSize))
        size = {qMax(size.width(), letters.horizontalAdvance(line)), size.height() + letters.lineSpacing()};
    return size;
}

QImage imageAddWatermarkText(const QImage &picture, const Watermark &mark)
{
    if (picture.isNull() || mark.text.isEmpty()) return picture;
    QFont font = mark.font;
    font.setStyleStrategy(QFont::NoSubpixelAntialias);
    const QSizeF room = QSizeF(picture.size()) - QSizeF(2, 2) * mark.margin;
    const QFontMetricsF letters(font);
    // Text is drawn from its baseline, so the ascent is added to the block's upper edge.
    QPointF baseline = cornerOf(calculateTextSize(mark.text, font, room), picture.size(), mark) +
                       QPointF(0, letters.ascent());
    QImage marked = picture.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    marked.setDevicePixelRatio(1);
    QPainter painter(&marked);
    painter.setFont(font);
    painter.setPen(mark.color);
    for (const QString &line : visibleLines(mark.text, font, room)) {
        painter.drawText(baseline, line);
        baseline.ry() += letters.lineSpacing();
    }
    painter.end();
    return marked;
}

} // namespace HFImageWatermark
