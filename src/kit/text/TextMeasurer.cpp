#include "TextMeasurer.h"

#include <QGuiApplication>
#include <cmath>

namespace {

TextMeasurer::Ruler &replacement()
{
    static TextMeasurer::Ruler ruler;
    return ruler;
}

QFont fontOf(const TextMeasurer::Style &style)
{
    QFont font = QGuiApplication::font();
    font.setPixelSize(int(std::lround(style.pixelSize)));
    font.setBold(style.bold);
    return font;
}

QTextOption optionOf(const TextMeasurer::Style &style)
{
    QTextOption option;
    option.setWrapMode(style.wrap == TextMeasurer::Wrap::Words ? QTextOption::WrapAtWordBoundaryOrAnywhere
                                                               : QTextOption::WrapAnywhere);
    option.setUseDesignMetrics(true); // as QML draws
    return option;
}

bool endsBeforeClosingMark(const QTextLine &line, const QString &text)
{
    constexpr QStringView closingMarks = u"，。、；：？！）》〉】」』”’…,.;:?!)";
    const int end = line.textStart() + line.textLength();
    return end < text.size() && closingMarks.contains(text[end]) && text[end - 1] != QChar::LineSeparator;
}

// The line gives its last characters to the next one. A long run of marks breaks where it must.
void keepClosingMarks(QTextLine &line, const QString &text)
{
    constexpr int mostGiven = 2;
    const double width = line.width();
    for (int given = 0; given < mostGiven && endsBeforeClosingMark(line, text); ++given)
        line.setLineWidth(line.naturalTextWidth() - 1);
    if (endsBeforeClosingMark(line, text)) line.setLineWidth(width);
}

QSizeF sizeOf(const QTextLayout &layout)
{
    double height = 0, widest = 0;
    for (int number = 0; number < layout.lineCount(); ++number) {
        height += layout.lineAt(number).height();
        widest = qMax(widest, layout.lineAt(number).naturalTextWidth());
    }
    return {std::ceil(widest), std::ceil(height)};
}

} // namespace

namespace TextMeasurer {

std::unique_ptr<QTextLayout> layOut(const QString &text, const Style &style, double width)
{
    auto layout =
        std::make_unique<QTextLayout>(QString(text).replace(u'\n', QChar::LineSeparator), fontOf(style));
    layout->setTextOption(optionOf(style));
    layout->setFormats(style.formats);
    layout->setCacheEnabled(true);
    layout->beginLayout();
    double top = 0;
    for (QTextLine line = layout->createLine(); line.isValid(); line = layout->createLine()) {
        line.setLineWidth(width);
        if (style.wrap == Wrap::Prose) keepClosingMarks(line, layout->text());
        line.setPosition({0, top});
        top += line.height();
    }
    layout->endLayout();
    return layout;
}

QSizeF size(const QString &text, const Style &style, double width)
{
    return replacement() ? replacement()(text, style, width) : sizeOf(*layOut(text, style, width));
}

void replace(Ruler ruler) { replacement() = std::move(ruler); }

} // namespace TextMeasurer
