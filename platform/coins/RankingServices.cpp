/*
 * Answers with a slice of yesterday's ranking. Winnings are booked before the incomes are worked
 * out, or those not booked yet would be lacking; the day before is worked out just for the trend.
 */
#include "platform/coins/CoinReply.h"
#include "platform/coins/Incomes.h"
#include "platform/coins/Ledger.h"
#include "platform/server/Theme.h"

namespace platform {

namespace {

// By yesterday's coins, like the reader's own place in the summary.
Reply incomeRank(const Call &call)
{
    constexpr qint64 mostRows = 100;
    call.the<Ledger>().bookWinnings();
    const QDate yesterday = QDate::currentDate().addDays(-1);
    const Incomes ofYesterday(call.world, yesterday), dayBefore(call.world, yesterday.addDays(-1));
    const qint64 from = qMax(0, call.number("fromIndex")), count = qBound(0, call.number("count"), mostRows);
    QJsonArray rows;
    // Somebody on rank 5 the day before and on rank 3 yesterday gets a RankTrend of 2, so a number
    // above 0 means a climb.
    for (const QString &user : ofYesterday.earners().mid(from, count))
        rows << QJsonObject{{"Rank", ofYesterday.rankOf(user)},
                            {"UserName", Incomes::nameOf(call.world, user)},
                            {"TotalIncome", ofYesterday.of(user)},
                            {"RankTrend", dayBefore.rankOf(user) - ofYesterday.rankOf(user)}};
    return coinReply(rows);
}

const Registration rankingServices("coins", [](Theme &theme) { theme.on("GetIncomeRank", incomeRank); });

} // namespace

} // namespace platform
