#include "platform/coins/Ledger.h"

#include "platform/accounts/Accounts.h"
#include "platform/server/Resources.h"
#include "platform/server/World.h"

#include <map>

namespace platform {

namespace {

const char transfers[] = "ledger";
const char frozenAccounts[] = "frozen";

bool makesSense(const Ledger::Transfer &transfer)
{
    return !transfer.key.isEmpty() && !transfer.from.isEmpty() && !transfer.to.isEmpty() &&
           transfer.from != transfer.to && transfer.coins >= 0 && transfer.coins <= Ledger::mostCoins;
}

} // namespace

Ledger::Ledger(World &world) : m_store(world.store)
{
    int place = 0;
    for (const QJsonValue opening : contentFile("coins/opening").toArray())
        transfer({u"opening %1"_s.arg(place++), house,
                  world.the<Accounts>().userOf(opening["account"].toString()), opening["coins"].toInteger(),
                  opening["description"].toString(),
                  QDateTime::currentDateTime().addDays(-opening["daysAgo"].toInt())});
}

Ledger::Outcome Ledger::transfer(const Transfer &transfer)
{
    if (!makesSense(transfer)) return Outcome::Senseless;
    if (isBooked(transfer.key)) return Outcome::BookedBefore;
    if (transfer.from != house && balance(transfer.from) < transfer.coins) return Outcome::TooFewCoins;
    const QJsonObject booked{{"Number", m_store.all(transfers).size()},
                             {"Time", transfer.time.toMSecsSinceEpoch()},
                             {"From", transfer.from},
                             {"To", transfer.to},
                             {"Coins", transfer.coins},
                             {"Description", transfer.description}};
    return m_store.put(transfers, transfer.key, booked) ? Outcome::Booked : Outcome::NotWritten;
}

bool Ledger::isBooked(const QString &key) const { return m_store.value(transfers, key).isObject(); }

bool Ledger::isFrozen(const QString &user) const { return m_store.value(frozenAccounts, user).toBool(); }

bool Ledger::setFrozen(const QString &user, bool frozen) { return m_store.put(frozenAccounts, user, frozen); }

qint64 Ledger::balance(const QString &user) const
{
    qint64 sum = 0;
    for (const Entry &entry : entries(user)) sum += entry.coins;
    return sum;
}

QList<Ledger::Entry> Ledger::entries(const QString &user) const
{
    QList<Entry> own = entries();
    own.removeIf([&](const Entry &entry) { return entry.user != user; });
    return own;
}

QList<Ledger::Entry> Ledger::entries() const
{
    std::map<std::pair<qint64, qint64>, QJsonValue, std::greater<>> newest;
    for (const QJsonValue booked : m_store.all(transfers))
        newest[{booked["Time"].toInteger(), booked["Number"].toInteger()}] = booked;
    QList<Entry> all;
    for (const auto &[order, booked] : std::as_const(newest)) {
        const auto time = QDateTime::fromMSecsSinceEpoch(order.first);
        const QString from = booked["From"].toString(), to = booked["To"].toString();
        const QString description = booked["Description"].toString();
        const qint64 coins = booked["Coins"].toInteger();
        if (from != house) all << Entry{from, time, -coins, description, to};
        if (to != house) all << Entry{to, time, coins, description, from};
    }
    return all;
}

} // namespace platform
