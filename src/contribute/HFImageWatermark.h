#pragma once

#include <QColor>
#include <QFont>
#include <QImage>
#include <QString>

// Words that are drawn onto a picture. Sizes are in the picture's pixels.
struct Watermark
{
    // Any other number is the bottom right too.
    enum Position { Centre = 0, TopLeft = 1, TopRight = 2, BottomLeft = 3, BottomRight = 4 };

    QString text;
    QFont font = {};
    QColor color = {};
    double margin = 10;
    int position = BottomRight;
};

// Both work on any thread.
namespace HFImageWatermark {

// Without a text the picture comes back as it is.
QImage imageAddWatermarkText(const QImage &picture, const Watermark &mark);
// The text wraps at the width, and ends with the last line that fits the height.
QSizeF calculateTextSize(const QString &text, const QFont &textFont, const QSizeF &maxSize);

} // namespace HFImageWatermark
