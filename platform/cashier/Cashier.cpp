/*
 * Keeps orders in the world's store and settles them by purpose. Opening an order stores it under
 * a new id and gives the address that carries this id. Paying reads it back, runs the settlement
 * registered for its purpose, and only then stores it as paid.
 */
#include "platform/cashier/Cashier.h"

#include "platform/server/Values.h"
#include "platform/server/World.h"

namespace platform {

namespace {

const char cashierTable[] = "cashier";

QJsonObject written(const CashierOrder &order)
{
    return {{"Purpose", order.purpose}, {"Reference", order.reference},
            {"Payee", order.payee},     {"Subject", order.subject},
            {"Fen", order.fen},         {"Paid", order.isPaid}};
}

} // namespace

QString Cashier::open(const CashierOrder &order)
{
    const QString id = newId();
    m_world.store.put(cashierTable, id, written(order));
    return m_world.address("cashier", "/cashier/pay?order=" + id);
}

std::optional<CashierOrder> Cashier::order(const QString &id) const
{
    const QJsonValue order = m_world.store.value(cashierTable, id);
    if (!order.isObject()) return std::nullopt;
    return CashierOrder{order["Purpose"].toString(), order["Reference"].toString(), order["Payee"].toString(),
                        order["Subject"].toString(), order["Fen"].toInt(),          order["Paid"].toBool()};
}

bool Cashier::pay(const QString &id)
{
    auto wanted = order(id);
    // An unknown order gives false, a paid one true without a second settlement.
    if (!wanted || wanted->isPaid) return wanted.has_value();
    const auto settlement = m_settlements.find(wanted->purpose);
    if (settlement == m_settlements.end() || !settlement->second(m_world, id, *wanted)) return false;
    // Marked only after the settlement has agreed; marked earlier, a refused order would count as
    // paid with nothing booked.
    wanted->isPaid = true;
    return m_world.store.put(cashierTable, id, written(*wanted));
}

} // namespace platform
