#pragma once

#include <QByteArray>
#include <QString>

// Texts in GB 18030, which some services still speak.
namespace TextCoding {

// Invalid bytes give a null text.
QString fromGb18030(const QByteArray &bytes);
QByteArray toGb18030(const QString &text);
bool isUtf8(const QByteArray &bytes);

} // namespace TextCoding
