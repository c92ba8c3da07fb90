/*
 * Makes random decimal codes, one for each key, and accepts each at most once within ten minutes;
 * a new code replaces the earlier one.
 */
#include "platform/Codes.h"

#include <QRandomGenerator>

namespace platform {

QString Codes::give(const QString &key, int digits)
{
    QString code;
    while (code.size() < digits) code += QChar('0' + QRandomGenerator::system()->bounded(10));
    m_codes[key] = {code, QDateTime::currentDateTimeUtc().addSecs(600)};
    return code;
}

bool Codes::take(const QString &key, const QString &typed)
{
    const auto code = m_codes.find(key);
    if (code == m_codes.end()) return false;
    const bool isRight = code->digits == typed.trimmed() && code->until > QDateTime::currentDateTimeUtc();
    // A right code goes at once, otherwise the fifth try removes it.
    if (isRight || ++code->attempts >= 5) m_codes.erase(code);
    return isRight;
}

} // namespace platform
