#pragma once

#include <QString>
#include <core/formats/Globle.h>

// What every request for advertisements says of the reader, and the toast for the coins that it earned.
namespace ZVADGloble {

// The screen's measures, for whoever wants to keep them.
struct Sizes
{
    float globleWidth = 0;
    float globleHeight = 0;
    float globleAllHeight = 0;
};
Sizes &shareInstance();

QString userId();
// "false" for an official user, else "true".
QString isAnon();
QString base64CodedHttpAuthenticationHeader();
// The device's advertising identifier.
QString getDeviceUniqueID();

using Globle::colorFromHexRGB;
using Globle::DeviceSystemMajorVersion;

// "+ 10" with a coin, also while other coin toasts are turned off; nothing unless something was earned.
void earnMoneyWithCount(qint64 count);

} // namespace ZVADGloble
