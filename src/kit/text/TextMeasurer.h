#pragma once

#include <QSizeF>
#include <QString>
#include <QTextLayout>
#include <functional>
#include <memory>

// Measures texts as the app draws them. Every height rule asks here; tests can put a simple ruler in its
// place.
namespace TextMeasurer {

// Prose breaks between any two characters too, but closing punctuation stays with what it closes.
enum class Wrap { Words, Characters, Prose };

// Room on the baseline in the place of one character, which is not drawn.
struct Box
{
    int position = 0;
    QSizeF size;
};

struct Style
{
    double pixelSize = 14;
    bool bold = false;
    Wrap wrap = Wrap::Characters;
    QList<QTextLayout::FormatRange> formats = {}; // of single parts of the text
    QList<Box> boxes = {};
    Qt::Alignment alignment = Qt::AlignLeft;
};
using Ruler = std::function<QSizeF(const QString &text, const Style &style, double width)>;

// In whole points, and of a long text as much as a label shows. A paragraph runs from left to right, whatever
// it begins with.
QSizeF size(const QString &text, const Style &style, double width);
QSizeF exactSize(const QString &text, const Style &style, double width);
// The very lines that the real ruler measures, for whoever draws them itself.
std::unique_ptr<QTextLayout> layOut(const QString &text, const Style &style, double width);
// An empty ruler brings the real one back.
void replace(Ruler ruler);

} // namespace TextMeasurer
