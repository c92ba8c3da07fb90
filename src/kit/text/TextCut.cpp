#include "TextCut.h"

#include <QTextBoundaryFinder>
#include <algorithm>

namespace {

// How far a text comes with so much room, when an emoji takes as much as several other units.
qsizetype endOf(qsizetype room, const QString &text, qsizetype mostEmoji)
{
    constexpr int roomOfEmoji = 4;
    qsizetype end = 0;
    for (; end < text.size() && room > 0 && mostEmoji >= 0; ++end) {
        const bool isEmoji = TextCut::beginsEmoji(text[end]);
        mostEmoji -= isEmoji;
        room -= isEmoji ? roomOfEmoji : 1;
    }
    return end;
}

} // namespace

QString TextCut::left(const QString &text, qsizetype units)
{
    if (units <= 0) return u""_s;
    if (text.size() <= units) return text;
    // The finder reads all that it gets; what follows the cut tells whether it would split a character.
    QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, text.left(units + 2));
    characters.setPosition(units + 1);
    return text.left(characters.toPreviousBoundary());
}

QString TextCut::characters(const QString &text, int count)
{
    constexpr qsizetype longestCharacter = 64; // UTF-16 units; the longest emoji has 15
    const QString beginning = text.left(count * longestCharacter);
    QTextBoundaryFinder ends(QTextBoundaryFinder::Grapheme, beginning);
    qsizetype end = 0;
    for (; count > 0 && end < beginning.size(); --count) end = ends.toNextBoundary();
    return text.left(end);
}

QString TextCut::abridged(const QString &text, qsizetype units)
{
    constexpr qsizetype longestCode = 12;
    if (text.size() <= units) return text;
    const qsizetype restOfCode = text.mid(units, longestCode).indexOf(u']') + 1;
    return left(text, units + restOfCode) + u"..."_s;
}

QString TextCut::forLines(const QString &text, int lines)
{
    constexpr qsizetype lineful = 100, mostEmoji = 250; // as many as a comment can hold
    const qsizetype end = endOf(qMin(lineful * lines, longestShown), text, mostEmoji);
    return end < text.size() ? abridged(text, end) : text;
}

QString TextCut::forField(const QString &text) { return left(text, endOf(longestShown, text, longestShown)); }

bool TextCut::beginsEmoji(QChar unit)
{
    constexpr std::pair<char16_t, char16_t> blocks[] = {
        {0x2300, 0x23ff}, {0x2600, 0x27bf}, {0x2b00, 0x2bff}, {0xd83c, 0xd83e}};
    return std::ranges::any_of(
        blocks, [unit](const auto &block) { return unit >= block.first && unit <= block.second; });
}
