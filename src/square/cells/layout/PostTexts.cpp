/*
 * Readies a record's texts for the layout. Names and labels pass through oneLine, which builds on
 * shown, so a placeholder counts as no name at all.
 */
#include "PostTexts.h"

#include <kit/text/TextCut.h>
#include <kit/text/TextMeasurer.h>
#include <square/data/HDCommonCore.h>

namespace PostTexts {

QString shown(const QString &text) { return HDCommonCore::isBlankString(text) ? QString() : text; }

QString oneLine(const QString &text)
{
    constexpr qsizetype longestLabel = 200;
    // simplified runs first, so blanks that it drops do not use up the 200 characters.
    return TextCut::left(shown(text).simplified(), longestLabel);
}

QString name(const QString &name)
{
    const QString line = oneLine(name);
    return line.isEmpty() ? u"佚名"_s : line;
}

QString written(const PostRow &row)
{
    return row.kind == PostRow::Kind::Link ? row.post.data.content : row.post.content;
}

QString linkAddress(const HDNoticeMain &post)
{
    const QString address = shown(post.data.shareURL);
    return address.isEmpty() ? shown(post.data.title) : address;
}

double width(const QString &text, int pixelSize, double room, bool bold)
{
    // Measured as if the line had no end, so that nothing wraps; the room then caps it.
    constexpr double endless = 100'000;
    if (text.isEmpty() || room <= 0) return 0;
    return qMin(room,
                TextMeasurer::size(text, {.pixelSize = double(pixelSize), .bold = bold}, endless).width());
}

} // namespace PostTexts
