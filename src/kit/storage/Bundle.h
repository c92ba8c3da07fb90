#pragma once

#include <QString>
#include <QVariant>

// The values by which one brand's app differs from another: its Info.plist and the other property lists it
// ships.
namespace Bundle {

// Keys of the Info.plist, which the factory writes for each brand.
inline constexpr QLatin1StringView appId{"APPID"};                        // the app, as the platform knows it
inline constexpr QLatin1StringView subId{"SUBID"};                        // its publisher
inline constexpr QLatin1StringView displayName{"CFBundleDisplayName"};    // its name for people
inline constexpr QLatin1StringView version{"CFBundleShortVersionString"}; // "3.2"
inline constexpr QLatin1StringView layoutType{"layoutType"}; // the home: 0 drawer, 1 grid, 2 community
inline constexpr QLatin1StringView dataFolder{"DataFolder"}; // see Files::homeName

QVariant info(const QString &key);
QString infoText(const QString &key);

// A property list among the app's files, read anew at each call. The log names one that cannot be read.
QVariantMap propertyList(const QString &name);

// Tests and start options put a value in place of the shipped one; an invalid value takes it back.
void setInfo(const QString &key, const QVariant &value);

} // namespace Bundle
