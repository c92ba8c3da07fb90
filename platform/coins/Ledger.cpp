/*
 * Books transfers of coins between accounts and keeps them in the store, from which balances and
 * entries are worked out in memory. The constructor fills an empty store with the opening
 * transfers, notes everything in the order of booking and then books the players' winnings. A new
 * booking is first written and then noted, so memory never shows a transfer that the store did not
 * take. The numbers run on from the size of the table, so the order of booking can be restored.
 */
#include "platform/coins/Ledger.h"

#include "platform/accounts/Accounts.h"
#include "platform/coins/Players.h"
#include "platform/server/Resources.h"
#include "platform/server/World.h"

#include <algorithm>
#include <map>

namespace platform {

namespace {

const char transfers[] = "ledger";
const char frozenAccounts[] = "frozen";

// Zero coins are allowed, and so is exactly mostCoins. The key must not be empty, as it is what
// recognises a repeated transfer.
bool makesSense(const Ledger::Transfer &transfer)
{
    return !transfer.key.isEmpty() && !transfer.from.isEmpty() && !transfer.to.isEmpty() &&
           transfer.from != transfer.to && transfer.coins >= 0 && transfer.coins <= Ledger::mostCoins;
}

QJsonObject record(const Ledger::Transfer &transfer, qint64 number)
{
    return {{"Number", number},        {"Time", transfer.time.toMSecsSinceEpoch()},
            {"From", transfer.from},   {"To", transfer.to},
            {"Coins", transfer.coins}, {"Description", transfer.description}};
}

// The ready accounts' coins, which come from the months before the platform's first start.
QJsonObject opening(World &world)
{
    // A side that is not written as a text stands for the house.
    const auto side = [&](const QJsonValue &account) {
        return account.isString() ? world.the<Accounts>().userOf(account.toString()) : Ledger::house;
    };
    // Counting from the first of the month keeps addMonths from shortening the day, as it would
    // from a 31st.
    const QDate today = QDate::currentDate(), thisMonth(today.year(), today.month(), 1);
    QJsonObject booked;
    for (const QJsonValue row : contentFile("coins/opening").toArray()) {
        const QDate month = thisMonth.addMonths(-row["monthsAgo"].toInt());
        const QTime time = QTime::fromString(row["time"].toString(), "HH:mm");
        // Without "untilDay" the row is booked once. On a day in May, monthsAgo 2, day 3 and
        // untilDay 5 give transfers on 3, 4 and 5 March.
        for (int day = row["day"].toInt(), last = row["untilDay"].toInt(day); day <= last; ++day) {
            const QString key = u"opening %1"_s.arg(booked.size());
            // The right side is evaluated before booked[key] adds the key, so both sizes are the
            // same: "opening 0" has the number 0.
            booked[key] = record({key, side(row["from"]), side(row["to"]), row["coins"].toInteger(),
                                  row["description"].toString(), QDateTime(month.addDays(day - 1), time)},
                                 booked.size());
        }
    }
    return booked;
}

// What the players have won since the platform was last here.
QJsonObject winnings(const QJsonObject &known)
{
    QJsonObject booked;
    // Numbers go on after those in the table: with 40 known transfers the first two new ones get
    // 40 and 41. `known` must therefore be the whole table.
    for (const Ledger::Transfer &won : Players::winnings())
        if (!known.contains(won.key)) booked[won.key] = record(won, known.size() + booked.size());
    return booked;
}

} // namespace

Ledger::Ledger(World &world) : m_store(world.store)
{
    // Only an empty table gets the opening, so later starts do not book it again.
    if (m_store.all(transfers).isEmpty()) m_store.put(transfers, opening(world));
    // The table is keyed by text, so the order of booking has to be restored by number; note
    // relies on it for transfers at the same moment.
    std::map<qint64, QJsonObject> inOrder;
    for (const QJsonValue booked : m_store.all(transfers))
        inOrder[booked["Number"].toInteger()] = booked.toObject();
    for (const auto &[number, booked] : inOrder) note(booked);
    bookWinnings();
}

void Ledger::bookWinnings()
{
    const QDate today = QDate::currentDate();
    // Sets the day and compares the old one in a single step, so that the players are asked at
    // most once a day however often this is called.
    if (std::exchange(m_lastWinnings, today) == today) return;
    const QJsonObject won = winnings(m_store.all(transfers));
    // Nothing is noted unless the store has taken the winnings.
    if (won.isEmpty() || !m_store.put(transfers, won)) return;
    for (const QJsonValue booked : won) note(booked.toObject());
}

Ledger::Outcome Ledger::transfer(const Transfer &transfer)
{
    if (!makesSense(transfer)) return Outcome::Senseless;
    // Asked before the balance: a repeated transfer is reported as booked before, even if the
    // first one has emptied the account.
    if (isBooked(transfer.key)) return Outcome::BookedBefore;
    // The platform's own accounts are exempt, because note keeps no balance for them and they
    // would always seem to have 0.
    if (!isPlatform(transfer.from) && balance(transfer.from) < transfer.coins) return Outcome::TooFewCoins;
    const QJsonObject booked = record(transfer, m_store.all(transfers).size());
    if (!m_store.put(transfers, transfer.key, booked)) return Outcome::NotWritten;
    note(booked);
    return Outcome::Booked;
}

// Of two transfers at the same moment the later booked is the newer.
void Ledger::note(const QJsonObject &booked)
{
    const auto time = QDateTime::fromMSecsSinceEpoch(booked["Time"].toInteger());
    const QString from = booked["From"].toString(), to = booked["To"].toString();
    const QString description = booked["Description"].toString();
    const qint64 coins = booked["Coins"].toInteger();
    // One transfer makes two entries: 30 coins from one user to another add 30 to the receiver and
    // take 30 from the payer. A side that belongs to the platform is skipped.
    for (const Entry &entry :
         {Entry{to, time, coins, description, from}, {from, time, -coins, description, to}}) {
        if (isPlatform(entry.user)) continue;
        m_balances[entry.user] += entry.coins;
        // The list runs from the newest to the oldest, and the place found is before any entry of
        // the same time. Among the times 9, 7, 7 and 5, a new 7 goes to index 1.
        m_entries.insert(std::ranges::lower_bound(m_entries, time, std::greater(), &Entry::time), entry);
    }
}

bool Ledger::isBooked(const QString &key) const { return m_store.value(transfers, key).isObject(); }

bool Ledger::isFrozen(const QString &user) const { return m_store.value(frozenAccounts, user).toBool(); }

// Stores a mark and moves no coins; transfer does not look at it, so whoever cares has to ask
// isFrozen.
bool Ledger::setFrozen(const QString &user, bool frozen) { return m_store.put(frozenAccounts, user, frozen); }

// 0 for a user without bookings, and for the platform's accounts too.
qint64 Ledger::balance(const QString &user) const { return m_balances.value(user); }

QList<Ledger::Entry> Ledger::entries(const QString &user) const
{
    // Keeps the order of m_entries, so a user's own entries also come newest first.
    QList<Entry> own;
    std::ranges::copy_if(m_entries, std::back_inserter(own),
                         [&](const Entry &entry) { return entry.user == user; });
    return own;
}

} // namespace platform
