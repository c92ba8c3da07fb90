#pragma once

#include <QSize>
#include <QString>

// What the app may know of the phone it runs on. Tests set the values they need.
namespace Device {

enum class Connection { WiFi, Cellular, None };

struct Values
{
    QString systemName = u"Phone OS"_s;
    QString model = u"Phone"_s; // as people call it
    QString machine;            // as the kernel calls it
    QString systemVersion = u"7.0"_s;
    QSize screen{320, 568}; // points
    int scale = 2;
    bool isPhone = true;
    bool hasScale = true;
    Connection connection = Connection::WiFi;
    QString macAddress; // as text, or the text that says why it could not be read
};
Values &values();

// Three different UUIDs in capitals, each made at its first use and the same on every start from then on.
QString identifierForVendor();
QString installationId(); // the user default "APP_INSTANCE_ID"
QString advertisingId();

// Such a UUID that is kept nowhere.
QString freshIdentifier();

} // namespace Device

// Sorts the device into a screen class.
namespace DeviceUtil {

// 1 to 3: a phone of at most 480, at most 960 or more pixels in height; 4 and 5: a tablet without and with a
// scale.
int currentResolution();
bool isRunningOniPhone5();
bool isRunningOniPhone();

} // namespace DeviceUtil
