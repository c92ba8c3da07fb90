#pragma once

#include <QDateTime>
#include <QHash>
#include <QList>
#include <QString>

namespace platform {

class Store;
class World;

// Everybody's coins, guests' too. Nothing but transfers is kept: entries and balances follow from them, so
// they always agree.
class Ledger
{
public:
    // The platform's own side of rewards and withdrawals. It never runs out of coins.
    static inline const QString house = u"house"_s;
    // The same for coins that people buy: those are no income.
    static inline const QString sales = u"sales"_s;
    static bool isPlatform(const QString &side) { return side == house || side == sales; }
    // The side on which a user's coins lie while a withdrawal is under way. Whoever freezes coins transfers
    // them there, and from there to the house or back.
    static QString waiting(const QString &user) { return waitingFor + user; }
    static bool isWaiting(const QString &side) { return side.startsWith(waitingFor); }

    struct Transfer
    {
        QString key; // what it is for ("article USER NEWS"): each key is booked once
        QString from, to;
        qint64 coins = 0;
        QString description;
        QDateTime time = QDateTime::currentDateTime();
    };
    // One side of a transfer.
    struct Entry
    {
        QString user;
        QDateTime time;
        qint64 coins = 0; // below 0 for the payer
        QString description;
        QString otherSide;

        // Coins that were bought, or return from a withdrawal, are none.
        bool isIncome() const
        {
            return coins > 0 && otherSide != sales && !isWaiting(user) && !isWaiting(otherSide);
        }
    };
    enum class Outcome {
        Booked,
        BookedBefore,
        TooFewCoins,
        Senseless,  // no key, a side missing or twice the same, an amount below 0 or beyond all measure
        NotWritten, // the data folder does not take it; the key is still free
    };
    static constexpr qint64 mostCoins = 1'000'000'000'000;

    explicit Ledger(World &world);

    // Has the players win what they have won by today.
    void bookWinnings();
    // Books both sides in one step, or nothing.
    Outcome transfer(const Transfer &transfer);
    bool isBooked(const QString &key) const;
    qint64 balance(const QString &user) const;
    // Newest first: one side's, or those of all users.
    QList<Entry> entries(const QString &user) const;
    const QList<Entry> &entries() const { return m_entries; }

    // A frozen account neither pays nor is paid in a trade. Who books one asks first.
    bool isFrozen(const QString &user) const;
    bool setFrozen(const QString &user, bool frozen);

private:
    static inline const QString waitingFor = u"withdrawal of "_s;

    void note(const QJsonObject &booked);

    Store &m_store;
    // What follows from the stored transfers, for it is asked for all the time.
    QList<Entry> m_entries;
    QHash<QString, qint64> m_balances;
    QDate m_lastWinnings;
};

} // namespace platform
