/*
 * Turns the server's JSON into rows of text that the ranking can show without further work. The
 * head and the reader's own row are both read from the summary's reply, everybody else's from one
 * entry of the ranking's list. Small helpers shorten large figures and name the trend's picture,
 * so that the builders agree on how these look.
 */
#include "RankingRow.h"

#include "MaskedName.h"

#include <QJsonArray>
#include <kit/text/TextCut.h>
#include <kit/text/Values.h>

namespace {

constexpr qint64 tenThousand = 10'000;

QString rankText(const QJsonValue &rank)
{
    return Values::integer(rank) >= tenThousand ? u"1万+"_s : Values::text(rank);
}

QString totalText(const QJsonValue &total)
{
    const qint64 coins = Values::integer(total);
    // Only whole tens of thousands are told and the rest is cut off: 25,999 becomes "2万+", while
    // exactly 10,000 is still written out.
    return coins > tenThousand ? u"%1万+"_s.arg(coins / tenThousand) : Values::text(total);
}

QString trendPicture(const QJsonValue &trend)
{
    const qint64 places = Values::integer(trend);
    if (places == 0) return u"nochange"_s;
    return places < 0 ? u"downarrow"_s : u"uparrow"_s;
}

// Undefined without such a record.
QJsonValue valueOf(const QJsonObject &dicOfUser, QStringView key)
{
    for (const QJsonValue record : dicOfUser[u"ExtBag"].toArray())
        if (record[u"Key"].toString() == key) return record[u"Value"];
    return QJsonValue::Undefined;
}

QString ownName(const QString &name)
{
    constexpr int longest = 5;
    const QString line = name.simplified();
    return line.isEmpty() ? u" "_s : TextCut::characters(line, longest);
}

} // namespace

RankingRow RankingRow::head(const QJsonObject &dicOfUser)
{
    const QJsonArray records = dicOfUser[u"ExtBag"].toArray();
    constexpr int users = 1, coins = 2;
    // The records are read by their position, so the one at index 2 must exist; with fewer than
    // three the head has no totals.
    if (records.size() <= coins) return {.isHead = true};
    return {.totals = u"累计%1个用户 , 共获得%2枚！"_s.arg(Values::text(records[users][u"Value"]),
                                                           totalText(records[coins][u"Value"])),
            .isHead = true};
}

RankingRow RankingRow::own(const QJsonObject &dicOfUser, const QString &nameString)
{
    const QString rank = rankText(dicOfUser[u"Data"][u"IncomeRank"]);
    const QJsonValue trend = valueOf(dicOfUser, u"YestodayIncomeTrend");
    return {.rank = rank.isEmpty() ? u" "_s : rank,
            .user = ownName(nameString),
            .coin = Values::text(valueOf(dicOfUser, u"YestodayIncome")),
            .trend = trend.isUndefined() ? QString() : trendPicture(trend),
            .isOwn = true};
}

RankingRow RankingRow::from(const QJsonValue &entry)
{
    return {.rank = rankText(entry[u"Rank"]),
            .user = MaskedName::cleck(Values::text(entry[u"UserName"])),
            .coin = Values::text(entry[u"TotalIncome"]),
            .trend = trendPicture(entry[u"RankTrend"])};
}
