#pragma once

#include "platform/coins/Ledger.h"
#include "platform/shop/Orders.h"

namespace platform {

// What the platform itself has seen of the money for an order, whatever an app says. Each order is paid once.
class Settlements
{
public:
    explicit Settlements(World &world);

    bool isPaidWithCoins(const ShopOrder &order) const { return m_ledger.isBooked(coinKey(order)); }
    bool isPaidOnline(const ShopOrder &order) const { return m_ledger.isBooked(onlineKey(order)); }
    bool isPaid(const ShopOrder &order) const { return isPaidWithCoins(order) || isPaidOnline(order); }

    // From the customer to the payee. Nothing is booked for an order that is paid.
    Ledger::Outcome payWithCoins(const ShopOrder &order, const QString &description);
    // The payee gets the coins for the money that has come in at a cashier.
    Ledger::Outcome payOnline(const ShopOrder &order);

private:
    static QString coinKey(const ShopOrder &order) { return "order " + order.id; }
    static QString onlineKey(const ShopOrder &order) { return "online order " + order.id; }

    Ledger &m_ledger;
};

} // namespace platform
