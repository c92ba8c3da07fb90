/*
 * Takes the emoji out of a text before its layout and paints them over the finished lines.
 * makeRoom collects them in m_emoji by their places, and putBoxes leaves boxes of the same width
 * in the text and its style. draw later asks a line where those boxes came to stand, so the line
 * must come from the text and style that makeRoom changed.
 */
#include "EmojiCrowd.h"

#include "RichText.h"

#include <QGlyphRun>
#include <QGuiApplication>
#include <QPainter>
#include <algorithm>
#include <kit/text/TextCut.h>
#include <utility>

namespace {

// So many units of a character that strangers may have joined from any number of emoji.
qsizetype pieceOf(const QString &text, qsizetype start, qsizetype end)
{
    constexpr qsizetype longest = 20;
    if (end - start <= longest) return end;
    // A cut between the halves of a surrogate pair moves one unit forward: the piece then has 19
    // units instead of 20.
    return text[start + longest].isLowSurrogate() ? start + longest - 1 : start + longest;
}

} // namespace

void EmojiCrowd::makeRoom(QString &text, TextMeasurer::Style &style)
{
    constexpr qsizetype fewest = 20;
    const QList<qsizetype> places = TextCut::emojiIn(text);
    if (places.size() < fewest) return;
    const QString whole = text;
    QTextBoundaryFinder characters = TextCut::finder(whole);
    auto place = places.begin();
    for (qsizetype start = 0; characters.toNextBoundary() >= 0; start = characters.position()) {
        const auto next = std::lower_bound(place, places.end(), characters.position());
        // If the first emoji place behind this character is still the same one, the character
        // holds none and stays text.
        if (std::exchange(place, next) == next) continue;
        for (qsizetype end; start < characters.position(); start = end) {
            // A joined character of 45 units becomes pieces of 20, 20 and 5, each with its own
            // box.
            end = pieceOf(whole, start, characters.position());
            m_emoji.insert(m_emoji.cend(), int(start), whole.mid(start, end - start));
        }
    }
    putBoxes(text, style);
}

void EmojiCrowd::putBoxes(QString &text, TextMeasurer::Style &style) const
{
    constexpr double anyWidth = 1000;
    constexpr char16_t zeroWidthSpace = 0x200b;
    const TextMeasurer::Style alone{.pixelSize = style.pixelSize};
    QHash<QString, double> widths;
    for (auto [place, emoji] : m_emoji.asKeyValueRange()) {
        if (!widths.contains(emoji)) widths[emoji] = TextMeasurer::exactSize(emoji, alone, anyWidth).width();
        // As many units go in as come out, so the later keys of m_emoji still point to their
        // emoji.
        text.replace(place, emoji.size(), QString(emoji.size(), zeroWidthSpace));
        text[place] = RichText::placeholder;
        style.boxes.append({place, {widths[emoji], 0}});
    }
}

void EmojiCrowd::draw(QPainter &painter, const QTextLine &line, double pixelSize) const
{
    QFont font = QGuiApplication::font();
    font.setPixelSize(qRound(pixelSize));
    painter.setFont(font);
    const auto end = m_emoji.lowerBound(line.textStart() + line.textLength());
    // Keys are places in the whole text, so two lookups bound the emoji of this line, and the
    // others cost nothing.
    for (auto emoji = m_emoji.lowerBound(line.textStart()); emoji != end; ++emoji)
        for (const QGlyphRun &box : line.glyphRuns(emoji.key(), 1))
            painter.drawText(QPointF(box.positions().first().x(), line.y() + line.ascent()), *emoji);
}
