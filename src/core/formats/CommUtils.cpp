/*
 * Measures text, stretches pictures and trims blanks; the functions do not depend on each other.
 */
#include "CommUtils.h"

namespace CommUtils {

QSizeF calculateSizeOfText(const QString &text, double fontSize, double width, TextMeasurer::Wrap wrap)
{
    return TextMeasurer::size(text, {fontSize, false, wrap}, width).boundedTo({width, 10'000});
}

QImage imageWithImageSimple(const QImage &image, const QSize &size)
{
    QImage scaled = image.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    // The scaled picture inherits the source's pixel ratio; at 1 its size in points equals its
    // pixels.
    scaled.setDevicePixelRatio(1);
    return scaled;
}

QString deleteStrSpace(const QString &text)
{
    // The category also covers the no-break and the ideographic space.
    const auto isSpace = [](QChar c) { return c == u'\t' || c.category() == QChar::Separator_Space; };
    qsizetype begin = 0, end = text.size();
    while (begin < end && isSpace(text[begin])) ++begin;
    while (end > begin && isSpace(text[end - 1])) --end;
    return text.mid(begin, end - begin);
}

} // namespace CommUtils
