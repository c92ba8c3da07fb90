/*
 * Each check matches the whole text against one fixed pattern, so it judges the form only, not
 * whether such a number or address exists.
 */
#include "RegularExpressions.h"

#include "Pattern.h"

namespace RegularExpressionsUtil {

using Pattern::matchesWhole;

bool validateEmail(const QString &text)
{
    return matchesWhole(u"[A-Z0-9a-z._%+-]+@[A-Za-z0-9.-]+\\.[A-Za-z]{2,4}"_s, text);
}

bool validateMobile(const QString &text) { return matchesWhole(u"^1[3458][0-9]{9}$"_s, text); }

bool validatePassword(const QString &text) { return matchesWhole(u"^[a-zA-Z0-9]{6,16}$"_s, text); }

bool validateAutoCode(const QString &text) { return matchesWhole(u"^[0-9]{6}$"_s, text); }

bool validateCarNo(const QString &text)
{
    // Seven characters: a Chinese one, a letter, four letters, digits or underscores, and a last
    // one that may also be Chinese.
    return matchesWhole(u"^[一-龥]{1}[a-zA-Z]{1}[a-zA-Z_0-9]{4}[a-zA-Z_0-9_一-龥]$"_s, text);
}

bool validateCarType(const QString &text) { return matchesWhole(u"^[一-鿿]+$"_s, text); }

bool validateUserName(const QString &text) { return matchesWhole(u"^[A-Za-z0-9]{6,20}+$"_s, text); }

bool validateNickname(const QString &text) { return matchesWhole(u"^[一-龥]{4,8}$"_s, text); }

bool validateIdentityCard(const QString &text)
{
    // Fifteen or eighteen characters, of which only the last may be an X.
    return !text.isEmpty() && matchesWhole(u"^(\\d{14}|\\d{17})(\\d|[xX])$"_s, text);
}

// At least five digits, the first not zero, after an optional plus sign.
bool validateNumber(const QString &text) { return matchesWhole(u"^\\+?[1-9][0-9]{4,}$"_s, text); }

} // namespace RegularExpressionsUtil
