/*
 * Answers a user's questions about their own coins: the balance, a summary of incomes and, for
 * guests, what came in today. Balances are read from the Ledger, while ranks and sums come from
 * Incomes, which adds up the ledger's entries when it is constructed. The functions are registered
 * through forOwnCoins, so they run only for a call that names its own user and can rely on a user
 * id that is not empty.
 */
#include "platform/coins/CoinReply.h"
#include "platform/coins/Incomes.h"
#include "platform/coins/Ledger.h"
#include "platform/server/Theme.h"

namespace platform {

namespace {

constexpr int shownWinners = 12;

QJsonObject entry(const QString &key, const QJsonValue &value) { return {{"Key", key}, {"Value", value}}; }

// "name:coins;name:coins;", the latest first, everybody once. The signs that part them are left out of names.
QString winners(const World &world, const Incomes &incomes)
{
    static const QRegularExpression partingSigns("[:;]");
    QString text;
    QSet<QString> named;
    // The entries come newest first, so the first income met for a user is the latest, and its
    // coins are shown, not the user's total. Guests have no sum in Incomes and drop out at the
    // zero. The result looks like "Ann:30;Bob:5;" and ends after twelve names.
    for (const Ledger::Entry &entry : world.the<Ledger>().entries()) {
        if (!entry.isIncome() || incomes.of(entry.user) == 0 || named.contains(entry.user)) continue;
        named << entry.user;
        text += u"%1:%2;"_s.arg(Incomes::nameOf(world, entry.user).remove(partingSigns)).arg(entry.coins);
        if (named.size() == shownWinners) break;
    }
    return text;
}

Reply summary(const Call &call)
{
    const QDate today = QDate::currentDate();
    Ledger &ledger = call.the<Ledger>();
    // Must come before the Incomes below, which do not see what is booked after they are made.
    ledger.bookWinnings();
    const QString &user = call.userId;
    // The three days are derived from one reading of the date, so midnight cannot shift them
    // against each other. The trend further down is the earlier rank minus yesterday's: from place
    // 5 to place 2 gives 3, so a positive number is a climb.
    const Incomes ever(call.world), ofToday(call.world, today), ofYesterday(call.world, today.addDays(-1)),
        dayBefore(call.world, today.addDays(-2));
    // Coins that wait are the balance of a separate ledger account, so they are not part of the
    // total.
    QJsonObject reply = coinReply(QJsonObject{{"TotalBalance", ledger.balance(user)},
                                              {"FreezedCount", ledger.balance(Ledger::waiting(user))},
                                              {"IncomeRank", ofYesterday.rankOf(user)}});
    // The first three are found by their places.
    reply["ExtBag"] =
        QJsonArray{entry("Winners", winners(call.world, ever)),
                   entry("UserCount", ever.earners().size()),
                   entry("TotalIncome", ever.total()),
                   entry("TodayIncome", ofToday.of(user)),
                   entry("YestodayIncome", ofYesterday.of(user)),
                   entry("YestodayIncomeTrend", dayBefore.rankOf(user) - ofYesterday.rankOf(user))};
    return reply;
}

Reply balance(const Call &call) { return coinReply(call.the<Ledger>().balance(call.userId)); }

// "tax" asks for a kind of rate; all cost nothing here.
Reply balanceAndRate(const Call &call)
{
    return coinReply(QJsonObject{{"m_Item1", call.the<Ledger>().balance(call.userId)}, {"m_Item2", 0}});
}

// Guests have no place in the ranking, but their coins are counted in the same way.
Reply anonymousCoins(const Call &call)
{
    qint64 today = 0;
    // Added up from the ledger directly, because Incomes leaves guests out. Incomes of 5 and 10
    // today and 20 yesterday make 15.
    for (const Ledger::Entry &entry : call.the<Ledger>().entries(call.userId))
        if (entry.isIncome() && entry.time.date() == QDate::currentDate()) today += entry.coins;
    return coinReply(QJsonArray{call.the<Ledger>().balance(call.userId), today});
}

// The name given here must be the one under which the call carries its user: "userId" for
// GetBalance, "ownerId" for the others.
const Registration balanceServices("coins", [](Theme &theme) {
    theme.on("GetSummary", forOwnCoins("ownerId", summary));
    theme.on("GetBalance", forOwnCoins("userId", balance));
    theme.on("GetBalanceAndRate", forOwnCoins("ownerId", balanceAndRate));
    theme.on("GetAnonymousCoins", forOwnCoins("ownerId", anonymousCoins));
});

} // namespace

} // namespace platform
