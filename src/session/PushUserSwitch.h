#pragma once

#include <QString>

// Moves the push channel's registration from the former user to the present one.
namespace PushUserSwitch {

// A channel that does not run is started for the new user, except after a silent login.
enum class Caller { LoginScreen, SilentLogin, AccountSecurity };

// An absent or empty user only ends the former registration.
void reSetSocketUserID(const QString &userId, Caller caller);

} // namespace PushUserSwitch
