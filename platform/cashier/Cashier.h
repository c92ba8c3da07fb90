#pragma once

#include <QString>
#include <functional>
#include <map>
#include <optional>

namespace platform {

class World;

// What somebody is to pay at the cashier.
struct CashierOrder
{
    QString purpose;   // names what happens when it is paid
    QString reference; // for whom or for what, in the words of whoever opens it
    QString payee;     // for the payer, as is the next
    QString subject;
    int fen = 0;
    bool isPaid = false;
};

// An outside party that takes people's money for the platform. Its orders outlast a restart.
class Cashier
{
public:
    // Books what was paid for. It is called again when the order could not be marked as paid, and must not
    // book twice: the order's id tells. False leaves the order unpaid.
    using Settlement = std::function<bool(World &, const QString &id, const CashierOrder &)>;

    explicit Cashier(World &world) : m_world(world) {}

    // One for each purpose, told while the themes register.
    void settle(const QString &purpose, const Settlement &settlement) { m_settlements[purpose] = settlement; }

    // The address of the page on which it is paid.
    QString open(const CashierOrder &order);
    std::optional<CashierOrder> order(const QString &id) const;
    // Once, however often it is asked.
    bool pay(const QString &id);

private:
    World &m_world;
    std::map<QString, Settlement> m_settlements;
};

} // namespace platform
