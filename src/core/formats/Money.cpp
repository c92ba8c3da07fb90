/*
 * Turns typed digits into coins, coins into yuan text with integer arithmetic alone, and text into
 * its MD5 digest.
 */
#include "Money.h"

#include <QCryptographicHash>
#include <algorithm>

namespace Money {

std::optional<Coins> fromDigits(QStringView text)
{
    bool fits = false;
    const Coins coins = text.toLongLong(&fits);
    // toLongLong() also takes signs and surrounding blanks, so each character is checked too.
    const bool onlyDigits = std::ranges::all_of(text, [](QChar c) { return c >= u'0' && c <= u'9'; });
    return fits && onlyDigits ? std::optional(coins) : std::nullopt;
}

QString yuanText(Coins coins, int decimals)
{
    constexpr quint64 powersOfTen[]{1, 10, 100, 1'000};
    decimals = std::clamp(decimals, 0, 3);
    const quint64 stepsPerYuan = powersOfTen[decimals], coinsPerStep = coinsPerYuan / stepsPerYuan;
    // Negated as unsigned, because the smallest qint64 has no positive counterpart.
    const quint64 amount = coins < 0 ? 0 - quint64(coins) : quint64(coins);
    // 2645 coins with two decimals: (2645 + 5) / 10 = 265 steps, "2.65".
    const quint64 steps = (amount + coinsPerStep / 2) / coinsPerStep;
    QString text = QString::number(steps / stepsPerYuan);
    if (decimals > 0) text += u'.' + QString::number(steps % stepsPerYuan).rightJustified(decimals, u'0');
    // -4 coins with two decimals round to no steps, hence "0.00" without a minus.
    return coins < 0 && steps > 0 ? u'-' + text : text;
}

QString md5HexDigest(const QString &text)
{
    const QByteArray bytes = text.section(QChar::Null, 0, 0).toUtf8();
    return QString::fromLatin1(QCryptographicHash::hash(bytes, QCryptographicHash::Md5).toHex());
}

} // namespace Money
