#pragma once

#include <QString>

// What the account forms say about a faulty entry; a null text when there is nothing to say.
namespace AccountRules {

QString phoneFault(const QString &phone);
QString pictureCodeFault(const QString &code);
QString messageCodeFault(const QString &code);
QString passwordFault(const QString &password);
QString emailFault(const QString &email);

} // namespace AccountRules
