/*
 * Adds up the ledger's incomes by user once, in the constructor, and derives ranks, order and
 * total from these sums. Later bookings do not reach an existing object, so a fresh one is needed
 * after them.
 */
#include "platform/coins/Incomes.h"

#include "platform/accounts/People.h"
#include "platform/coins/Ledger.h"
#include "platform/coins/Players.h"

#include <algorithm>
#include <numeric>

namespace platform {

Incomes::Incomes(const World &world, std::optional<QDate> day)
{
    const Accounts &accounts = world.the<Accounts>();
    for (const Ledger::Entry &entry : world.the<Ledger>().entries())
        if (entry.isIncome() && (!day || entry.time.date() == day)) m_sums[entry.user] += entry.coins;
    // Accounts with a "Device" are the guests; removed here, they count in no rank or total.
    m_sums.removeIf([&](const auto &sum) { return accounts.account(sum.key()).contains("Device"); });
}

qint64 Incomes::rankOf(const QString &user) const
{
    // Counts those with more: sums of 50, 30, 30 and 10 give the places 1, 2, 2 and 4.
    return 1 + std::ranges::count_if(m_sums, [own = of(user)](qint64 sum) { return sum > own; });
}

QStringList Incomes::earners() const
{
    QStringList users = m_sums.keys();
    std::ranges::sort(users, [this](const QString &one, const QString &other) {
        // The negated sum puts the largest first; equal sums go by user id, as a hash has no order
        // of its own.
        return std::pair(-of(one), one) < std::pair(-of(other), other);
    });
    return users;
}

qint64 Incomes::total() const { return std::reduce(m_sums.begin(), m_sums.end()); }

QString Incomes::nameOf(const World &world, const QString &user)
{
    const QString player = Players::nameOf(user);
    const QString name = player.isEmpty() ? personOf(world, user).name() : player;
    return name.isEmpty() ? world.the<Accounts>().nameOf(user) : name;
}

} // namespace platform
