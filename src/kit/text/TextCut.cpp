#include "TextCut.h"

#include <QTextBoundaryFinder>

QString TextCut::left(const QString &text, qsizetype units)
{
    if (units <= 0) return u""_s;
    if (text.size() <= units) return text;
    QTextBoundaryFinder characters(QTextBoundaryFinder::Grapheme, text);
    characters.setPosition(units + 1);
    return text.left(characters.toPreviousBoundary());
}

QString TextCut::characters(const QString &text, int count)
{
    QTextBoundaryFinder ends(QTextBoundaryFinder::Grapheme, text);
    qsizetype end = 0;
    for (; count > 0 && end < text.size(); --count) end = ends.toNextBoundary();
    return text.left(end);
}
