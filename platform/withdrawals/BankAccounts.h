#pragma once

#include <QJsonArray>
#include <QString>

namespace platform {

class World;

// An account to which coins can be cashed out.
struct BankAccount
{
    // What the kinds are called on the wire.
    enum Kind { Personal = 0, Company = 3 };

    static BankAccount from(const QJsonValue &stored);
    QJsonObject stored() const;
    // As the app reads it: the number's last four digits only.
    QJsonObject told() const;

    QString id, bank, holder, number;
    int kind = Personal;
};

// Everybody's accounts, in the order in which they were bound. The ready ones belong to a new data folder.
class BankAccounts
{
public:
    explicit BankAccounts(World &world);

    QList<BankAccount> of(const QString &userId) const;
    bool has(const QString &userId, const QString &id) const;
    bool isBound(const QString &number) const;
    bool bind(const QString &userId, const BankAccount &account);
    // False when the user has no such account.
    bool remove(const QString &userId, const QString &id);

private:
    bool save(const QString &userId, const QList<BankAccount> &accounts);

    World &m_world;
};

} // namespace platform
