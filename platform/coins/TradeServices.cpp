/*
 * Shows users their own trades as monthly sums, as a span of time or as a page counted from the
 * newest. The handlers are registered through forOwnCoins and read the ledger by call.userId. Both
 * listing services end in trades(), which turns entries into rows and replaces the ledger's
 * special sides with words for the reader.
 */
#include "platform/coins/CoinReply.h"
#include "platform/coins/Incomes.h"
#include "platform/coins/Ledger.h"
#include "platform/server/Theme.h"

#include <QTimeZone>

#include <map>

namespace platform {

namespace {

constexpr qint64 millisecondsOfASecond = 1'000;

// A date text says in which zone its sender lives, and so where the months begin.
QTimeZone zoneOf(const QString &dateText)
{
    // Looks for a sign and four digits before a closing bracket: "+0800)" gives 8 * 60 + 0 = 480
    // minutes, thus 28800 seconds east of UTC. Without such an ending the server's own zone
    // counts.
    static const QRegularExpression offset("([+-])(\\d\\d)(\\d\\d)\\)");
    const auto match = offset.match(dateText);
    if (!match.hasMatch()) return QTimeZone::systemTimeZone();
    const int minutes = match.captured(2).toInt() * 60 + match.captured(3).toInt();
    return QTimeZone((match.captured(1) == "-" ? -60 : 60) * minutes);
}

// Numbers months without a gap at the turn of the year: December 2023 is 24288, January 2024 is
// 24289.
int monthNumber(const QDate &day) { return day.year() * 12 + day.month(); }

struct MonthSums
{
    QString month;
    qint64 earned = 0, spent = 0;
};

// The user's newest month with trades and those before it, as many as are wanted; months without any are left
// out.
Reply monthTrades(const Call &call)
{
    const QString end = call.text("endMonth");
    const QTimeZone zone = zoneOf(end);
    const int last = monthNumber(QDateTime::fromMSecsSinceEpoch(dateNumber(end), zone).date());
    // Sorted with the greatest number first, so begin() is the newest month found and the reply
    // starts with it.
    std::map<int, MonthSums, std::greater<>> months;
    for (const Ledger::Entry &entry : call.the<Ledger>().entries(call.userId)) {
        const QDate day = entry.time.toTimeZone(zone).date();
        const int number = monthNumber(day);
        if (number > last) continue;
        // Entries come newest first, so the first one that is too old ends the search. With 3
        // months wanted and 24289 the newest, 24286 stops the loop and 24287 to 24289 remain. An
        // empty month within that span is not made up for by an older one.
        if (!months.empty() && number <= months.begin()->first - call.number("months")) break;
        MonthSums &sums = months[number];
        sums.month = day.toString("yyyy-MM");
        (entry.coins > 0 ? sums.earned : sums.spent) += qAbs(entry.coins);
    }
    QJsonArray listed;
    for (const auto &[number, sums] : months)
        listed << QJsonObject{{"m_Item1", sums.month}, {"m_Item2", sums.earned}, {"m_Item3", sums.spent}};
    return coinReply(listed);
}

QString otherSide(const World &world, const QString &side)
{
    if (Ledger::isPlatform(side)) return "平台";
    return Ledger::isWaiting(side) ? "提现" : Incomes::nameOf(world, side);
}

QJsonObject trade(const World &world, const Ledger::Entry &entry)
{
    return {{"Description", entry.description},
            {"Gold", entry.coins},
            {"OtherSide", otherSide(world, entry.otherSide)},
            {"Time", dateText(entry.time)}};
}

Reply trades(const Call &call, const QList<Ledger::Entry> &entries)
{
    QJsonArray listed;
    for (const Ledger::Entry &entry : entries) listed << trade(call.world, entry);
    return coinReply(listed);
}

// Those of a span of time. Its ends are whole seconds, and the last one belongs to it.
Reply tradeDetail(const Call &call)
{
    const auto from = QDateTime::fromMSecsSinceEpoch(dateNumber(call.text("fromTime")));
    // Entries carry milliseconds: for an end of 12:00:05 the limit is 12:00:06, exclusive, and a
    // trade at 12:00:05.700 is still listed.
    const auto end = QDateTime::fromMSecsSinceEpoch(dateNumber(call.text("toTime")) + millisecondsOfASecond);
    QList<Ledger::Entry> entries = call.the<Ledger>().entries(call.userId);
    entries.removeIf([&](const Ledger::Entry &entry) { return entry.time < from || entry.time >= end; });
    // Cut after filtering, so the count applies to the span and its newest entries stay.
    return trades(call, entries.mid(0, call.number("count")));
}

Reply latestTrades(const Call &call)
{
    return trades(call,
                  call.the<Ledger>().entries(call.userId).mid(call.number("from"), call.number("count")));
}

const Registration tradeServices("coins", [](Theme &theme) {
    theme.on("GetMonthTrades", forOwnCoins("ownerId", monthTrades));
    theme.on("GetTradeDetail", forOwnCoins("ownerId", tradeDetail));
    theme.on("GetTrades", forOwnCoins("ownerId", latestTrades));
});

} // namespace

} // namespace platform
