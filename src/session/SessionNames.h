#pragma once

#include <kit/NotificationCenter.h>

// What the session announces and writes down for everybody.

namespace Notifications {

// The session, after a login. User info: the reply's members, "UserAccount", "AccountType",
// "CurrentNetStatus".
inline constexpr NotificationName loginIn{"ZVLoginIn"};
// "My account", after a logout. Nothing travels with it.
inline constexpr NotificationName loginOut{"ZVLoginOut"};
// The message centre, for every push message. User info: "message", a ZVMessageEntity.
inline constexpr NotificationName pushMessage{"ZVMessageCenterApiNotification"};
// The message centre, when its connection is registered, and when that connection has ended: whatever was
// written to it and not acknowledged may be lost. Nothing travels with them.
inline constexpr NotificationName pushRegistered{"ZVPushRegistered"};
inline constexpr NotificationName pushEnded{"ZVPushEnded"};

} // namespace Notifications

namespace DefaultsKeys {

// The session, at every change of the user: the user's id, and the credential, which never reaches the file.
inline constexpr QLatin1StringView userId{"userId"};
inline constexpr QLatin1StringView credential{"Appliction"};

} // namespace DefaultsKeys
