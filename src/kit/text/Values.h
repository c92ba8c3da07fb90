#pragma once

#include <QJsonValue>
#include <QString>
#include <QVariant>

// Reads values that services, property lists and stored settings send in one form or another.
// Texts and numbers stand in for each other; whatever has no reading gives the default.
namespace Values {

QString text(const QJsonValue &value, const QString &otherwise = u""_s);
QString text(const QVariant &value, const QString &otherwise = u""_s);

// A text counts by its leading sign and digits after leading blanks.
qint64 integer(const QJsonValue &value);
qint64 integer(const QVariant &value);
qint64 integer(const QString &text);
qint32 int32(const QJsonValue &value);

// A number is true when it is not 0; a text when, after blanks, sign and zeros, it starts with Y, T or 1
// to 9.
bool flag(const QJsonValue &value);
bool flag(const QVariant &value);

} // namespace Values
