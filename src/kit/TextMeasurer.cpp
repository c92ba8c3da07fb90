/*
 * Lays a text out line by line without drawing it and returns the space it takes; a ruler set with
 * replace is asked instead unless it is empty.
 */
#include "TextMeasurer.h"

#include <QGuiApplication>
#include <QTextLayout>
#include <cmath>

namespace {

TextMeasurer::Ruler &replacement()
{
    static TextMeasurer::Ruler ruler;
    return ruler;
}

QSizeF laidOut(const QString &text, const TextMeasurer::Style &style, double width)
{
    QFont font = QGuiApplication::font();
    font.setPixelSize(int(std::lround(style.pixelSize)));
    font.setBold(style.bold);
    QString lines = text;
    // QTextLayout does not start a new line at a newline character, but it does at a line
    // separator.
    lines.replace(u'\n', QChar::LineSeparator);
    QTextLayout layout(lines, font);
    QTextOption option;
    option.setWrapMode(style.wrap == TextMeasurer::Wrap::Words ? QTextOption::WrapAtWordBoundaryOrAnywhere
                                                               : QTextOption::WrapAnywhere);
    option.setUseDesignMetrics(true); // as QML draws
    layout.setTextOption(option);
    layout.beginLayout();
    double height = 0, widest = 0;
    for (QTextLine line = layout.createLine(); line.isValid(); line = layout.createLine()) {
        // Fills the line up to the width, which settles its height and where the next line begins.
        line.setLineWidth(width);
        height += line.height();
        widest = qMax(widest, line.naturalTextWidth());
    }
    layout.endLayout();
    // Rounded up so that the text fits: three lines of 16.4 make 49.2, which gives a height of 50.
    return {std::ceil(widest), std::ceil(height)};
}

} // namespace

namespace TextMeasurer {

QSizeF size(const QString &text, const Style &style, double width)
{
    return replacement() ? replacement()(text, style, width) : laidOut(text, style, width);
}

void replace(Ruler ruler) { replacement() = std::move(ruler); }

} // namespace TextMeasurer
