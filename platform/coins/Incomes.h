#pragma once

#include <QDate>
#include <QHash>
#include <QString>

#include <optional>

namespace platform {

class World;

// What people have earned, read from the ledger. Guests take no part.
class Incomes
{
public:
    // Of one day, or of all time.
    explicit Incomes(const World &world, std::optional<QDate> day = {});

    qint64 of(const QString &user) const { return m_sums.value(user); }
    // 1 for whoever has earned most. Equal incomes share a place.
    qint64 rankOf(const QString &user) const;
    // Everybody who has earned something, the best first.
    QStringList earners() const;
    qint64 total() const;

    // By which others know a user: the name, else what they log in with.
    static QString nameOf(const World &world, const QString &user);

private:
    QHash<QString, qint64> m_sums;
};

} // namespace platform
