#pragma once

#include <QString>
#include <QVariant>

// The values by which one brand's app differs from another: its Info.plist and the other property lists it
// ships.
namespace Bundle {

QVariant info(const QString &key);
QString infoText(const QString &key);

// A property list among the app's files, read anew at each call.
QVariantMap propertyList(const QString &name);

// Tests and start options put a value in place of the shipped one; an invalid value takes it back.
void setInfo(const QString &key, const QVariant &value);

} // namespace Bundle
