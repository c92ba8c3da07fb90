#pragma once

#include <QString>
#include <optional>

// Whole gold coins; a thousand are one yuan. No amount ever passes through a floating-point number.
using Coins = qint64;

namespace Money {

inline constexpr Coins coinsPerYuan = 1'000;

// Nothing but the digits 0 to 9. "1e6", "-5", " 7", "" and what does not fit are no amount.
std::optional<Coins> fromDigits(QStringView text);
// "2.600" for 2600 coins; with fewer than three decimals a half is rounded away from zero.
QString yuanText(Coins coins, int decimals);

// The form in which a trade password travels: 32 small hexadecimal digits, for the text up to its first zero
// byte.
QString md5HexDigest(const QString &text);

} // namespace Money
