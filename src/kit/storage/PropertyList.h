#pragma once

#include <QString>
#include <QVariant>

// Reads and writes XML property lists. Dictionaries become QVariantMap, arrays QVariantList.
namespace PropertyList {

// An unreadable or missing file gives an invalid value.
QVariant read(const QString &path);
QVariant parse(const QByteArray &xml);
QVariantMap readDictionary(const QString &path);

QByteArray text(const QVariant &value);
// Replaces the file in one step; with `onlyForUser` nobody else can read it.
bool write(const QString &path, const QVariant &value, bool onlyForUser = false);

} // namespace PropertyList
