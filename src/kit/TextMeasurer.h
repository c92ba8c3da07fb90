#pragma once

#include <QSizeF>
#include <QString>
#include <functional>

// Measures texts as the app draws them. Every height rule asks here; tests can put a simple ruler in its
// place.
namespace TextMeasurer {

enum class Wrap { Words, Characters };

struct Style
{
    double pixelSize = 14;
    bool bold = false;
    Wrap wrap = Wrap::Characters;
};
using Ruler = std::function<QSizeF(const QString &text, const Style &style, double width)>;

QSizeF size(const QString &text, const Style &style, double width);
// An empty ruler brings the real one back.
void replace(Ruler ruler);

} // namespace TextMeasurer
