#include "RegularExpressions.h"

#include <QtGlobal>
#include <kit/Log.h>
#include <unicode/regex.h>

namespace Pattern {

bool matchesWhole(const QString &pattern, const QString &text)
{
    if (text.isNull()) return false;
    const auto unicode = [](const QString &value) {
        return icu::UnicodeString(reinterpret_cast<const char16_t *>(value.utf16()), int32_t(value.size()));
    };
    UErrorCode status = U_ZERO_ERROR;
    const icu::UnicodeString input = unicode(text); // the matcher only refers to it
    icu::RegexMatcher matcher(unicode(pattern), 0, status);
    if (U_FAILURE(status)) {
        qCWarning(moduleLog, "faulty pattern %s: %s", qPrintable(pattern), u_errorName(status));
        return false;
    }
    matcher.reset(input);
    return matcher.matches(status);
}

} // namespace Pattern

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
    return matchesWhole(u"^[一-龥]{1}[a-zA-Z]{1}[a-zA-Z_0-9]{4}[a-zA-Z_0-9_一-龥]$"_s, text);
}

bool validateCarType(const QString &text) { return matchesWhole(u"^[一-鿿]+$"_s, text); }

bool validateUserName(const QString &text) { return matchesWhole(u"^[A-Za-z0-9]{6,20}+$"_s, text); }

bool validateNickname(const QString &text) { return matchesWhole(u"^[一-龥]{4,8}$"_s, text); }

bool validateIdentityCard(const QString &text)
{
    return !text.isEmpty() && matchesWhole(u"^(\\d{14}|\\d{17})(\\d|[xX])$"_s, text);
}

bool validateNumber(const QString &text) { return matchesWhole(u"^\\+?[1-9][0-9]{4,}$"_s, text); }

} // namespace RegularExpressionsUtil
