/*
 * Console commands that show or set a user's balance and freeze or thaw an account. The handlers
 * turn the typed name into a user id first and refuse when that gives nothing. A balance is set
 * here by booking a transfer for the difference, so a correction by hand shows up among the
 * entries like other trades.
 */
#include "platform/accounts/Accounts.h"
#include "platform/coins/Ledger.h"
#include "platform/server/Theme.h"

namespace platform {

namespace {

constexpr int shownEntries = 10;

QString statement(const Order &order, const QString &user)
{
    const Accounts &accounts = order.the<Accounts>();
    const Ledger &ledger = order.the<Ledger>();
    QStringList lines{accounts.nameOf(user) + u" has %1 coins"_s.arg(ledger.balance(user))};
    // The ledger lists the newest first, so cutting at the front keeps the latest ones.
    for (const Ledger::Entry &entry : ledger.entries(user).mid(0, shownEntries))
        lines << u"%1 %2  %3 (%4)"_s.arg(entry.time.toString("yyyy-MM-dd HH:mm"),
                                         QString::asprintf("%+9lld", entry.coins), entry.description,
                                         accounts.nameOf(entry.otherSide));
    return lines.join('\n');
}

// One transfer closes the gap: with 300 coins and 500 wanted the house pays 200, with 100 wanted
// the user pays 200. A new id as key lets the same correction be booked again later; an equal
// balance books nothing.
void bookDifference(Ledger &ledger, const QString &user, qint64 wanted)
{
    const qint64 difference = wanted - ledger.balance(user);
    if (difference > 0) ledger.transfer({newId(), Ledger::house, user, difference, "平台调整"});
    if (difference < 0) ledger.transfer({newId(), user, Ledger::house, -difference, "平台调整"});
}

Console::Answer gold(const Order &order)
{
    const auto wanted = order.number(1, 0, Ledger::mostCoins);
    // Without a second word the command just shows the statement; a word that gives no amount in
    // range ends here.
    if (!wanted && !order.text(1).isEmpty()) return std::nullopt;
    const QString user = order.the<Accounts>().userCalled(order.text(0));
    if (user.isEmpty()) return "refused: there is no account " + order.text(0);
    if (wanted) bookDifference(order.the<Ledger>(), user, *wanted);
    return statement(order, user);
}

QString freeze(const Order &order, bool frozen)
{
    const QString user = order.the<Accounts>().userCalled(order.text(0));
    if (user.isEmpty()) return "refused: there is no account " + order.text(0);
    if (!order.the<Ledger>().setFrozen(user, frozen)) return "refused: it could not be written";
    return "the coins of " + order.text(0) + (frozen ? " are frozen" : " can move again");
}

const Registration ledgerCommands("coins", [](Theme &theme) {
    theme.command("gold NAME [COINS]", "the balance and the last entries; with COINS, sets the balance",
                  gold);
    theme.command("freeze NAME", "the account neither pays nor is paid in a trade",
                  [](const Order &order) { return freeze(order, true); });
    theme.command("thaw NAME", "ends that", [](const Order &order) { return freeze(order, false); });
});

} // namespace

} // namespace platform
