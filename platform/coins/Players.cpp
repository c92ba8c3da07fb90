/*
 * Makes up the winners' transfers from a content file and the calendar and stores nothing itself.
 * The keys consist of the player's id and, for daily wins, the date, so the ledger books each win
 * once however often the list is built.
 */
#include "platform/coins/Players.h"

#include "platform/server/Resources.h"
#include "platform/server/Values.h"

#include <QJsonArray>

#include <algorithm>

namespace platform {

namespace {

struct Player
{
    QString id, name;
    qint64 coins; // that were won long ago
};

const QList<Player> &players()
{
    // Read on first use and kept while the program runs; a changed file shows after a restart.
    static const QList<Player> all = [] {
        QList<Player> people;
        for (const QJsonValue player : contentFile("coins/players").toArray()) {
            const QString name = player["name"].toString();
            people << Player{idOf("reader " + name), name, player["coins"].toInteger()};
        }
        return people;
    }();
    return all;
}

// Of three neighbours the first keeps its place; the other two change theirs every day.
qint64 coinsOf(int player, const QDate &day)
{
    // On an odd Julian day players 3, 4 and 5 take places 3, 5 and 4, which makes 1850, 1750 and
    // 1800 coins. On an even day the last two change back.
    const int neighbour = player % 3;
    const bool isSwapped = neighbour > 0 && day.toJulianDay() % 2 == 1;
    const int place = player - neighbour + (isSwapped ? 3 - neighbour : neighbour);
    return 2'000 - place * 50;
}

} // namespace

QList<Ledger::Transfer> Players::winnings()
{
    const QDate today = QDate::currentDate();
    QList<Ledger::Transfer> won;
    for (int number = 0; number < players().size(); ++number) {
        const Player &player = players()[number];
        // This key has no date, so the old win is booked a single time although its computed day
        // moves on.
        won << Ledger::Transfer{"player " + player.id, Ledger::house,    player.id,
                                player.coins,          "阅读和分享奖励", today.addDays(-40).startOfDay()};
        for (const QDate day : {today.addDays(-2), today.addDays(-1)})
            won << Ledger::Transfer{"player " + player.id + ' ' + day.toString(Qt::ISODate),
                                    Ledger::house,
                                    player.id,
                                    coinsOf(number, day),
                                    "幸运抽奖",
                                    day.startOfDay().addSecs(60 * (600 + number))};
    }
    return won;
}

QString Players::nameOf(const QString &userId)
{
    const auto player = std::ranges::find(players(), userId, &Player::id);
    return player == players().end() ? QString() : player->name;
}

} // namespace platform
