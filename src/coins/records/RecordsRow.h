#pragma once

#include "CoinMonths.h"
#include "CoinTrade.h"

// A row of the records: a month's head, one of the trades below it, or the row that asks for more of them.
struct RecordsRow
{
    Q_GADGET
    QML_VALUE_TYPE(recordsRow)
    Q_PROPERTY(bool isMonth READ isMonth)
    Q_PROPERTY(bool isTrade READ isTrade)
    Q_PROPERTY(int section MEMBER section)
    Q_PROPERTY(CoinMonth month MEMBER month)
    Q_PROPERTY(CoinTrade trade MEMBER trade)
    Q_PROPERTY(bool complete MEMBER complete)
public:
    enum Kind { Month, Trade, More };

    bool operator==(const RecordsRow &) const = default;
    bool isMonth() const { return kind == Month; }
    bool isTrade() const { return kind == Trade; }

    Kind kind = Month;
    int section = 0; // the month's place in the list
    CoinMonth month;
    CoinTrade trade;
    bool complete = false; // there are no more
};
