#pragma once

#include <QImage>
#include <kit/text/TextMeasurer.h>

// Small helps with texts and pictures.
namespace CommUtils {

// What a text takes in the system font within a width, at most 10000 points high.
QSizeF calculateSizeOfText(const QString &text, double fontSize, double width,
                           TextMeasurer::Wrap wrap = TextMeasurer::Wrap::Words);
// The picture stretched to exactly this many pixels.
QImage imageWithImageSimple(const QImage &image, const QSize &size);
// Without the blanks and tabs at both ends; line breaks stay.
QString deleteStrSpace(const QString &text);

} // namespace CommUtils
