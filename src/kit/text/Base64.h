#pragma once

#include <QByteArray>
#include <QString>

// Base64 as the platform's services write and read it.
namespace BASE64 {

QString base64Encode(const QByteArray &bytes);
// Skips characters outside the alphabet and ends at the first "=".
QByteArray base64Decode(const QString &text);

} // namespace BASE64
