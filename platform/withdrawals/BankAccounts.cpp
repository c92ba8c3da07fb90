/*
 * Stores each user's bank accounts as one JSON list under the user's id. of() turns that list into
 * BankAccount values, and bind() and remove() read it, change the copy and write it back whole
 * through save(). The constructor fills an empty table with the ready accounts, by way of bind()
 * like any other.
 */
#include "platform/withdrawals/BankAccounts.h"

#include "platform/accounts/Accounts.h"
#include "platform/server/Resources.h"
#include "platform/server/Values.h"
#include "platform/server/World.h"

namespace platform {

namespace {

const char bankAccountsTable[] = "bank accounts";

} // namespace

BankAccount BankAccount::from(const QJsonValue &stored)
{
    // A missing text member becomes an empty string, and a missing "Kind" becomes 0, which is
    // Personal.
    return {stored["Id"].toString(), stored["Bank"].toString(), stored["Holder"].toString(),
            stored["Number"].toString(), stored["Kind"].toInt()};
}

QJsonObject BankAccount::stored() const
{
    return {{"Id", id}, {"Bank", bank}, {"Holder", holder}, {"Number", number}, {"Kind", kind}};
}

QJsonObject BankAccount::told() const
{
    // For the number 123456789012 the label ends in 尾号9012. The full number and the holder are
    // left out of what the app gets.
    return {{"Bank", bank}, {"m_Item1", id}, {"m_Item2", bank + "尾号" + number.right(4)}, {"m_Item4", kind}};
}

BankAccounts::BankAccounts(World &world) : m_world(world)
{
    // The whole table decides, not a single user: once anybody has an entry, the ready accounts
    // are not read again.
    const bool isNew = world.store.all(bankAccountsTable).isEmpty();
    for (const QJsonValue ready : isNew ? contentFile("withdrawals/accounts").toArray() : QJsonArray())
        bind(world.the<Accounts>().userOf(ready["account"].toString()), {.bank = ready["bank"].toString(),
                                                                         .holder = ready["holder"].toString(),
                                                                         .number = ready["number"].toString(),
                                                                         .kind = ready["kind"].toInt()});
}

QList<BankAccount> BankAccounts::of(const QString &userId) const
{
    QList<BankAccount> accounts;
    for (const QJsonValue stored : m_world.store.list(bankAccountsTable, userId))
        accounts << BankAccount::from(stored);
    return accounts;
}

bool BankAccounts::has(const QString &userId, const QString &id) const
{
    return std::ranges::any_of(of(userId), [&](const BankAccount &account) { return account.id == id; });
}

bool BankAccounts::isBound(const QString &number) const
{
    const QStringList users = m_world.store.all(bankAccountsTable).keys();
    // Looks through the accounts of all users, since a number bound by somebody else counts too.
    // Numbers are compared as exact text.
    return std::ranges::any_of(users, [&](const QString &user) {
        return std::ranges::any_of(of(user),
                                   [&](const BankAccount &account) { return account.number == number; });
    });
}

bool BankAccounts::bind(const QString &userId, const BankAccount &account)
{
    QList<BankAccount> accounts = of(userId);
    accounts << account;
    // Whatever id the caller passed is replaced, so callers can leave it empty. Whether the number
    // is bound already is not checked here; callers ask isBound() first where it matters.
    accounts.last().id = newId();
    return save(userId, accounts);
}

bool BankAccounts::remove(const QString &userId, const QString &id)
{
    QList<BankAccount> accounts = of(userId);
    const bool isThere = accounts.removeIf([&](const BankAccount &account) { return account.id == id; }) > 0;
    // Nothing is written when no account had this id.
    return isThere && save(userId, accounts);
}

bool BankAccounts::save(const QString &userId, const QList<BankAccount> &accounts)
{
    QJsonArray stored;
    for (const BankAccount &account : accounts) stored << account.stored();
    return m_world.store.put(bankAccountsTable, userId, stored);
}

} // namespace platform
