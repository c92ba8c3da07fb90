#include "Device.h"

#include <QNetworkInterface>
#include <QUuid>
#include <kit/storage/UserDefaults.h>

namespace {

QString firstHardwareAddress()
{
    for (const QNetworkInterface &interface : QNetworkInterface::allInterfaces()) {
        const bool real = !interface.flags().testFlag(QNetworkInterface::IsLoopBack);
        if (real && interface.hardwareAddress().size() == 17) return interface.hardwareAddress().toUpper();
    }
    return u"if_nametoindex failure"_s;
}

} // namespace

namespace Device {

Values &values()
{
    static Values device = [] {
        Values read;
        read.macAddress = firstHardwareAddress();
        return read;
    }();
    return device;
}

QString identifierForVendor()
{
    const QString key = u"identifierForVendor"_s;
    UserDefaults &defaults = UserDefaults::standard();
    if (!defaults.has(key)) defaults.set(key, QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper());
    return defaults.text(key);
}

} // namespace Device

namespace DeviceUtil {

int currentResolution()
{
    const Device::Values &device = Device::values();
    if (!device.isPhone) return device.hasScale ? 5 : 4;
    if (!device.hasScale) return 1;
    const int pixels = device.screen.height() * device.scale;
    return pixels <= 480 ? 1 : pixels <= 960 ? 2 : 3;
}

bool isRunningOniPhone5() { return currentResolution() == 3; }

bool isRunningOniPhone() { return Device::values().isPhone; }

} // namespace DeviceUtil
