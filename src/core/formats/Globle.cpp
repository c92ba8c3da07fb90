/*
 * Reads a colour from hexadecimal text, and the major version from the system's version text.
 */
#include "Globle.h"

#include <QRegularExpression>
#include <kit/device/Device.h>
#include <kit/text/Values.h>

namespace Globle {

QColor colorFromHexRGB(const QString &text, float alpha)
{
    static const QRegularExpression number(u"^\\s*(?:0[xX])?([0-9a-fA-F]+)"_s);
    const QString digits = number.match(text).captured(1);
    bool fits = false;
    const uint value = digits.toUInt(&fits, 16);
    // Text without leading hex digits gives black, a number too large for uint white.
    QColor color = QColor::fromRgb(QRgb(fits || digits.isEmpty() ? value : 0xffffff));
    color.setAlphaF(alpha);
    return color;
}

uint DeviceSystemMajorVersion() { return uint(Values::integer(Device::values().systemVersion)); }

} // namespace Globle
