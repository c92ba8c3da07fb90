/*
 * Books an order's coins in the ledger, from the customer or, for money taken at a cashier, from
 * the house. Both ways ask isPaid first, since each books under a key of its own.
 */
#include "platform/pay/Settlements.h"

#include "platform/server/World.h"

namespace platform {

Settlements::Settlements(World &world) : m_ledger(world.the<Ledger>()) {}

Ledger::Outcome Settlements::payWithCoins(const ShopOrder &order, const QString &description)
{
    if (isPaid(order)) return Ledger::Outcome::BookedBefore;
    return m_ledger.transfer({coinKey(order), order.userId, order.payeeId, order.coins(), description});
}

Ledger::Outcome Settlements::payOnline(const ShopOrder &order)
{
    if (isPaid(order)) return Ledger::Outcome::BookedBefore;
    return m_ledger.transfer(
        {onlineKey(order), Ledger::house, order.payeeId, order.coins(), order.subject()});
}

} // namespace platform
