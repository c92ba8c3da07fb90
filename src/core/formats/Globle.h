#pragma once

#include <QColor>

// Colours from the six hexadecimal digits that services and settings give, and the system's major version.
namespace Globle {

// A text that does not begin with a hexadecimal number gives black.
QColor colorFromHexRGB(const QString &text, float alpha = 1);
uint DeviceSystemMajorVersion();

} // namespace Globle
