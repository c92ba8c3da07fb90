/*
 * Finds out how much room a text takes by laying it out line by line with QTextLayout. `layOut`
 * sets up font, wrapping and boxes, and then, for each line, chooses the wrapping, sets the width,
 * moves characters away from closing marks and makes room for high boxes. `exactSize` takes the
 * size from the finished lines, and `size` cuts long texts first and rounds up. A ruler given to
 * `replace` takes the place of the layout in both, for the whole process.
 */
#include "TextMeasurer.h"

#include "TextCut.h"

#include <QFontMetricsF>
#include <QGuiApplication>
#include <QMap>
#include <QTextBoundaryFinder>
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
    QTextOption option(style.alignment);
    option.setTextDirection(Qt::LeftToRight);
    option.setWrapMode(style.wrap == TextMeasurer::Wrap::Words ? QTextOption::WrapAtWordBoundaryOrAnywhere
                                                               : QTextOption::WrapAnywhere);
    option.setUseDesignMetrics(true); // as QML draws
    return option;
}

bool endsBeforeClosingMark(const QTextLine &line, const QString &text)
{
    constexpr QStringView closingMarks = u"，。、；：？！）》〉】」』”’…,.;:?!)";
    const int end = line.textStart() + line.textLength();
    // The next line would begin with a closing mark. After a line separator it may, since the text
    // itself breaks there.
    return end < text.size() && closingMarks.contains(text[end]) && text[end - 1] != QChar::LineSeparator;
}

// The line gives its last characters to the next one. A long run of marks breaks where it must.
void keepClosingMarks(QTextLine &line, const QString &text)
{
    constexpr int mostGiven = 2;
    const double width = line.width();
    // A width just below that of the letters pushes the last ones to the next line: where "abcd"
    // would be followed by "。", the line keeps "abc" and the next begins with "d。".
    for (int given = 0; given < mostGiven && endsBeforeClosingMark(line, text); ++given)
        line.setLineWidth(line.naturalTextWidth() - 1);
    // Two attempts did not help, so the line gets back its full width and its first break.
    if (endsBeforeClosingMark(line, text)) line.setLineWidth(width);
}

// For each line Qt would look for the end of the word anew, which in a very long one takes quadratic time.
class LongWords
{
public:
    explicit LongWords(QTextLayout &layout) : m_layout(layout), m_option(layout.textOption())
    {
        // For shorter texts, and where lines break anywhere already, the finder stays invalid and
        // the wrapping is left alone.
        if (m_option.wrapMode() != QTextOption::WrapAnywhere && layout.text().size() > longWord)
            m_breaks = QTextBoundaryFinder(QTextBoundaryFinder::Line, layout.text());
    }

    // Has to be called before the line gets its width, which is when it is broken, and for the
    // lines in their order, as the finder only moves forward.
    void chooseWrapFor(const QTextLine &line)
    {
        if (!m_breaks.isValid()) return;
        while (m_breaks.position() >= 0 && m_breaks.position() <= line.textStart()) m_breaks.toNextBoundary();
        // Measured from the start of the line: with the next break 1000 characters on, the line
        // breaks anywhere. Once 300 or fewer remain, words are kept whole again.
        const bool isLong = m_breaks.position() - line.textStart() > longWord;
        m_option.setWrapMode(isLong ? QTextOption::WrapAnywhere : QTextOption::WrapAtWordBoundaryOrAnywhere);
        m_layout.setTextOption(m_option);
    }

private:
    static constexpr qsizetype longWord = 300; // characters

    QTextLayout &m_layout;
    QTextOption m_option;
    QTextBoundaryFinder m_breaks;
};

// A box is an unseen character, spaced to the width that is wanted.
QList<QTextLayout::FormatRange> formatsOf(const QString &text, const TextMeasurer::Style &style)
{
    QList<QTextLayout::FormatRange> formats = style.formats;
    if (style.boxes.isEmpty()) return formats;
    const QFont font = fontOf(style);
    const QFontMetricsF metrics(font);
    QTextCharFormat format;
    format.setForeground(Qt::transparent);
    format.setFontFamilies(font.families());
    format.setFontLetterSpacingType(QFont::AbsoluteSpacing);
    for (const TextMeasurer::Box &box : style.boxes) {
        // The spacing is added to the character's own advance: for a box 20 wide and a character
        // of 4 it is 16.
        format.setFontLetterSpacing(box.size.width() - metrics.horizontalAdvance(text[box.position]));
        formats.append({box.position, 1, format});
    }
    return formats;
}

// By how much the highest box of the line stands above its letters.
double roomAbove(const QTextLine &line, const QMap<int, double> &boxHeights)
{
    // The end is exclusive: a box at this position belongs to the next line.
    const int end = line.textStart() + line.textLength();
    double room = 0;
    for (auto box = boxHeights.lowerBound(line.textStart()); box != boxHeights.end() && box.key() < end;
         ++box)
        room = qMax(room, *box - line.ascent());
    return room;
}

QSizeF sizeOf(const QTextLayout &layout)
{
    QSizeF size(0, 0);
    for (int number = 0; number < layout.lineCount(); ++number) {
        const QTextLine line = layout.lineAt(number);
        // The width that the letters take, not the one that was offered.
        size = size.expandedTo({line.naturalTextWidth(), line.y() + line.height()});
    }
    return size;
}

} // namespace

namespace TextMeasurer {

std::unique_ptr<QTextLayout> layOut(const QString &text, const Style &style, double width)
{
    // QTextLayout breaks at line separators, not at "\n". One character replaces one, so the
    // positions of boxes and formats still hold.
    auto layout =
        std::make_unique<QTextLayout>(QString(text).replace(u'\n', QChar::LineSeparator), fontOf(style));
    layout->setTextOption(optionOf(style));
    layout->setFormats(formatsOf(text, style));
    layout->setCacheEnabled(true);
    QMap<int, double> boxHeights;
    for (const Box &box : style.boxes) boxHeights[box.position] = box.size.height();
    LongWords longWords(*layout);
    layout->beginLayout();
    double top = 0;
    for (QTextLine line = layout->createLine(); line.isValid(); line = layout->createLine()) {
        longWords.chooseWrapFor(line);
        line.setLineWidth(width);
        // Must come before the next line is created, which starts where this one ends, and before
        // the boxes are looked up, since it may move one to the next line.
        if (style.wrap == Wrap::Prose) keepClosingMarks(line, layout->text());
        // Pushes down this line and all below it: a box 30 high over an ascent of 12 adds 18.
        top += roomAbove(line, boxHeights);
        line.setPosition({0, top});
        top += line.height();
    }
    layout->endLayout();
    return layout;
}

QSizeF size(const QString &text, const Style &style, double width)
{
    const QSizeF exact = exactSize(TextCut::forLines(text), style, width);
    // Rounded up, so that the text still fits a box of whole pixels; a ruler's own numbers are
    // passed on unchanged.
    return replacement() ? exact : QSizeF(std::ceil(exact.width()), std::ceil(exact.height()));
}

QSizeF exactSize(const QString &text, const Style &style, double width)
{
    // Measures the text in full, however long it is.
    return replacement() ? replacement()(text, style, width) : sizeOf(*layOut(text, style, width));
}

void replace(Ruler ruler) { replacement() = std::move(ruler); }

} // namespace TextMeasurer
