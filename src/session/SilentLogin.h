#pragma once

#include <QString>

class QObject;

// Logs an official account in without any form. Nobody is told of a failure: the session stays as it was.
namespace SilentLogin {

// What brought the login about decides over its details.
enum class Cause { Registration, PasswordReset, AccountPush, AccountPushAtLoginScreen };

void autoLogin(Cause cause, const QString &account, const QString &password);
// The object of "ZVLoginIn" for the logins that happen in the login screen's name.
void setLoginScreen(QObject *screen);

} // namespace SilentLogin
