#pragma once

#include <QString>

class QObject;

// Logs an official account in without any form. Nobody is told of a failure: the session stays as it was.
namespace SilentLogin {

// What brought the login about decides over its details.
enum class Cause { Registration, PasswordReset, AccountPush, AccountPushAtLoginScreen };

// The sender is the object of "ZVLoginIn" where the cause names one.
void start(Cause cause, const QString &account, const QString &password, QObject *sender = nullptr);

} // namespace SilentLogin
