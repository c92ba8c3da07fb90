/*
 * Turns one record of coins earned or spent into the ready words of a row: moment() reads the
 * time, from() splits it into day and clock and cuts the other words to one line.
 */
#include "CoinTrade.h"

#include <core/formats/DotNetDateFormat.h>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>

namespace {

// Of a stranger's words a row has room for one line.
QString line(const QJsonValue &words)
{
    constexpr int longest = 100;
    return TextCut::left(Values::text(words), longest).simplified();
}

} // namespace

std::optional<QDateTime> CoinTrade::moment(const QJsonValue &record)
{
    return DotNetDateFormat::instant(Values::text(record[u"Time"]), DotNetDateFormat::Zones::Any);
}

CoinTrade CoinTrade::from(const QJsonValue &record)
{
    const QDateTime then = moment(record).value_or(QDateTime());
    // Zero counts as spent as well, so 0 stays "0" without a sign while 15 becomes "+15".
    const bool spent = Values::integer(record[u"Gold"]) < 1;
    return {then.toString(u"MM-dd"_s),    then.toString(u"HH:mm"_s),
            line(record[u"Description"]), (spent ? u""_s : u"+"_s) + line(record[u"Gold"]),
            line(record[u"OtherSide"]),   spent};
}
