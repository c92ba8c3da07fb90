#include "TextCut.h"

#include <QTextBoundaryFinder>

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
    constexpr int lineful = 100, mostLines = 25;
    constexpr int emojiWeight = 3; // an emoji is as wide as some letters, and Qt takes long to lay it out
    int room = lineful * qMin(lines, mostLines);
    for (qsizetype place = 0; place < text.size(); ++place) {
        const QChar unit = text[place];
        room -= unit.isHighSurrogate() || unit.category() == QChar::Symbol_Other ? emojiWeight : 1;
        if (room < 0) return abridged(text, place);
    }
    return text;
}
