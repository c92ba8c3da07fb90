#pragma once

#include <QString>

// How the coins' home writes amounts, each in its own way. The texts hold whole numbers.
namespace CoinFigures {

// "999", "1,000", "99,999", and from 100000 on tens of thousands: "12万+".
QString balance(const QString &digits);
// One comma at most: "3400,000金币".
QString todayIncome(const QString &digits);
// "1,500", "1,234,567"; ten digits and more stay as they are.
QString getCurrencyValue(QString digits);

} // namespace CoinFigures
