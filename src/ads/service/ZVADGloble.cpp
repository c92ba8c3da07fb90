/*
 * Reads the reader's and the device's details afresh from the session and the device at each call,
 * so nothing here goes stale after a login, and shows the toast for earned coins.
 */
#include "ZVADGloble.h"

#include <core/widgets/notices/Toasts.h>
#include <kit/device/Device.h>
#include <session/LoginAndRegister.h>

namespace ZVADGloble {

Sizes &shareInstance()
{
    static Sizes shared;
    return shared;
}

QString userId() { return session()->getUserID(); }

QString isAnon() { return session()->isUserOfficialLogin() ? u"false"_s : u"true"_s; }

QString base64CodedHttpAuthenticationHeader() { return session()->getBase64CodedHttpAuthenticationHeader(); }

QString getDeviceUniqueID() { return Device::advertisingId(); }

void earnMoneyWithCount(qint64 count)
{
    // The check must precede the cast: -1 as an unsigned number would be 18446744073709551615
    // coins.
    if (count > 0) Toasts::earnMoneyWithCount(quint64(count), {.milliseconds = 3'500, .always = true});
}

} // namespace ZVADGloble
