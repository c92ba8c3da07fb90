#pragma once

#include <QString>

// Whether a text has the form of a phone number, a password and so on. An absent text never has.
namespace RegularExpressionsUtil {

bool validateEmail(const QString &text);
bool validateMobile(const QString &text);
bool validatePassword(const QString &text);
bool validateAutoCode(const QString &text);
bool validateCarNo(const QString &text);
bool validateCarType(const QString &text);
bool validateUserName(const QString &text);
bool validateNickname(const QString &text);
bool validateIdentityCard(const QString &text);
bool validateNumber(const QString &text);

} // namespace RegularExpressionsUtil
