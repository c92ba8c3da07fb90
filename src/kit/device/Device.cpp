/*
 * Describes the device from one shared record and keeps its identifiers in the user defaults. The
 * first call of values() fills the record: hardware address and machine come from the system, the
 * rest stays as the struct sets it. Screen classes are worked out from the record at each call, so
 * a change to it shows in the next answer.
 */
#include "Device.h"

#include <QNetworkInterface>
#include <QUuid>
#include <kit/storage/UserDefaults.h>
#include <sys/utsname.h>

namespace {

QString firstHardwareAddress()
{
    for (const QNetworkInterface &interface : QNetworkInterface::allInterfaces()) {
        const bool real = !interface.flags().testFlag(QNetworkInterface::IsLoopBack);
        // Six pairs of digits with five separators make 17 characters; interfaces without an
        // address or with a longer one are passed over.
        if (real && interface.hardwareAddress().size() == 17) return interface.hardwareAddress().toUpper();
    }
    return u"if_nametoindex failure"_s;
}

QString kernelMachine()
{
    utsname system{};
    uname(&system);
    return QString::fromUtf8(system.machine);
}

QString keptIdentifier(const QString &key)
{
    UserDefaults &defaults = UserDefaults::standard();
    // Empty text counts as not yet made.
    if (defaults.text(key).isEmpty()) {
        defaults.set(key, Device::freshIdentifier());
        defaults.synchronize();
    }
    return defaults.text(key);
}

} // namespace

namespace Device {

Values &values()
{
    static Values device = [] {
        Values read;
        read.macAddress = firstHardwareAddress();
        read.machine = kernelMachine();
        return read;
    }();
    return device;
}

QString identifierForVendor() { return keptIdentifier(u"identifierForVendor"_s); }
QString installationId() { return keptIdentifier(u"APP_INSTANCE_ID"_s); }
QString advertisingId() { return keptIdentifier(u"advertisingIdentifier"_s); }
QString freshIdentifier() { return QUuid::createUuid().toString(QUuid::WithoutBraces).toUpper(); }

} // namespace Device

namespace DeviceUtil {

int currentResolution()
{
    const Device::Values &device = Device::values();
    if (!device.isPhone) return device.hasScale ? 5 : 4;
    if (!device.hasScale) return 1;
    const int pixels = device.screen.height() * device.scale;
    // The default screen of 568 points at scale 2 has 1136 pixels, class 3; 480 points would give
    // 960 and class 2.
    return pixels <= 480 ? 1 : pixels <= 960 ? 2 : 3;
}

bool isRunningOniPhone5() { return currentResolution() == 3; }

bool isRunningOniPhone() { return Device::values().isPhone; }

} // namespace DeviceUtil
