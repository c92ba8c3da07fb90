/*
 * Formats digit texts by their length alone, without turning them into numbers.
 */
#include "CoinFigures.h"

namespace CoinFigures {

QString balance(const QString &digits)
{
    if (digits.isEmpty()) return u"0"_s;
    if (digits.size() < 4) return digits;
    // "123456" loses its last four digits and becomes "12万+"; the rest is cut off, not rounded.
    if (digits.size() > 5) return digits.chopped(4) + u"万+"_s;
    return QString(digits).insert(digits.size() - 3, u',');
}

QString todayIncome(const QString &digits)
{
    QString text = digits.isEmpty() ? u"0"_s : digits;
    if (text.size() > 3) text.insert(text.size() - 3, u',');
    return text + u"金币"_s;
}

QString getCurrencyValue(QString digits)
{
    const qsizetype length = digits.size();
    if (length < 4 || length > 9) return digits;
    digits.insert(length - 3, u',');
    // The first comma went in further right, so this index still fits: "1234567" becomes
    // "1234,567", then "1,234,567".
    if (length > 6) digits.insert(length - 6, u',');
    return digits;
}

} // namespace CoinFigures
