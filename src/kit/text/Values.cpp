/*
 * Turns values of loose type into text, integers and flags. The JSON overloads go through
 * QVariant, so one set of type checks serves both sources. The variant overloads look at the
 * stored type, text first, because text has its own parsing rules. Nothing here reports a failure:
 * a value without a reading ends as the given default, 0 or false.
 */
#include "Values.h"

#include <QLocale>
#include <limits>

namespace {

qint64 truncated(double value)
{
    // Casting a double from beyond the qint64 range is undefined, so the value is first held just
    // inside 2^63, about 9.223e18. NaN cannot be bounded and gives 0.
    constexpr double limit = 9.2e18;
    if (!(value == value)) return 0;
    return static_cast<qint64>(qBound(-limit, value, limit));
}

QString decimalText(const QVariant &number)
{
    if (number.typeId() == QMetaType::Double) {
        const double value = number.toDouble();
        const qint64 whole = truncated(value);
        // 3.0 becomes "3"; 0.1 differs from its whole part and keeps its shortest exact form; 1e19
        // differs from the bounded 9.2e18 and becomes "1e+19".
        return double(whole) == value ? QString::number(whole)
                                      : QString::number(value, 'g', QLocale::FloatingPointShortest);
    }
    return number.toString();
}

bool isNumber(const QVariant &value)
{
    switch (value.typeId()) {
    case QMetaType::Int:
    case QMetaType::UInt:
    case QMetaType::LongLong:
    case QMetaType::ULongLong:
    case QMetaType::Double:
    case QMetaType::Float:
        return true;
    default:
        return false;
    }
}

bool textIsTrue(const QString &text)
{
    QStringView rest = QStringView(text).trimmed();
    // One sign at most is skipped: "-007" comes down to "7" and is true, "0.5" to ".5" and is
    // false.
    if (rest.startsWith(u'+') || rest.startsWith(u'-')) rest = rest.mid(1);
    while (rest.startsWith(u'0')) rest = rest.mid(1);
    return !rest.isEmpty() && QStringView(u"YyTt123456789").contains(rest.front());
}

} // namespace

namespace Values {

QString text(const QVariant &value, const QString &otherwise)
{
    if (value.typeId() == QMetaType::QString) return value.toString();
    if (value.typeId() == QMetaType::Bool) return value.toBool() ? u"1"_s : u"0"_s;
    return isNumber(value) ? decimalText(value) : otherwise;
}

QString text(const QJsonValue &value, const QString &otherwise) { return text(value.toVariant(), otherwise); }

qint64 integer(const QString &text)
{
    const QStringView view = QStringView(text).trimmed();
    qsizetype at = view.startsWith(u'-') || view.startsWith(u'+') ? 1 : 0;
    const bool negative = view.startsWith(u'-');
    qint64 value = 0;
    constexpr qint64 limit = std::numeric_limits<qint64>::max();
    for (; at < view.size() && view[at] >= u'0' && view[at] <= u'9'; ++at) {
        const int digit = view[at].unicode() - u'0';
        // Tests before multiplying, since signed overflow is undefined. After 922337203685477580 a
        // 7 still fits and gives the maximum; an 8 stops here with the limit, negated for a
        // negative text.
        if (value > (limit - digit) / 10) return negative ? -limit : limit;
        value = value * 10 + digit;
    }
    return negative ? -value : value;
}

qint64 integer(const QVariant &value)
{
    if (value.typeId() == QMetaType::QString) return integer(value.toString());
    if (value.typeId() == QMetaType::Bool) return value.toBool();
    if (value.typeId() == QMetaType::Double) return truncated(value.toDouble());
    return isNumber(value) ? value.toLongLong() : 0;
}

qint64 integer(const QJsonValue &value) { return integer(value.toVariant()); }

qint32 int32(const QJsonValue &value)
{
    // Bounded while still 64 bits wide, so 5000000000 gives 2147483647 instead of wrapping.
    constexpr qint64 low = std::numeric_limits<qint32>::min(), high = std::numeric_limits<qint32>::max();
    return static_cast<qint32>(qBound(low, integer(value), high));
}

bool flag(const QVariant &value)
{
    if (value.typeId() == QMetaType::QString) return textIsTrue(value.toString());
    // integer() would cut 0.5 to 0 and make it false.
    if (value.typeId() == QMetaType::Double) return value.toDouble() != 0;
    return integer(value) != 0;
}

bool flag(const QJsonValue &value) { return flag(value.toVariant()); }

} // namespace Values
