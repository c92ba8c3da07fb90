/*
 * Tests three ways in which coins and tasks are tied to people: the ranking by income, the coins a
 * guest collected before he had an account, and the list of tasks not yet played. The ranking is
 * read over HTTP after transfers into the ledger. For the guest, the test writes login records
 * itself and passes them to the platform's function, and the tasks are checked across a restart in
 * the same folder.
 */
#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>
#include <platform/accounts/Accounts.h>
#include <platform/behaviour/GuestCoins.h>
#include <platform/coins/Ledger.h>
#include <platform/coins/Tasks.h>
#include <platform/server/Values.h>
#include <platform/server/World.h>

using platform::Accounts;
using platform::Ledger;

// Who earns coins on the platform, and with what.
class TestCoinEarners : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void rankingFollowsTheLedger();
    void guestsCoinsComeAlongOnce();
    void playedTasksAreNothingNewUntilTomorrow();
};

void TestCoinEarners::rankingFollowsTheLedger()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    client.login("/login", "ye@example.com", "lanwan2");
    platform::World &world = platform.world();
    // Wins the same on two days, because a trend compares yesterday's rank with the one of the day
    // before.
    const auto wins = [&](const QString &name, qint64 coins) {
        for (const int daysAgo : {2, 1})
            world.the<Ledger>().transfer({platform::newId(), Ledger::house,
                                          world.the<Accounts>().userOf(name), coins, "幸运抽奖",
                                          QDateTime::currentDateTime().addDays(-daysAgo)});
    };
    wins("ashu", 5'000'000);
    wins("ye@example.com", 1'975);

    const auto rows = [&](int count, int from) {
        return client
            .call("GetIncomeRank", {{"count", QString::number(count)}, {"fromIndex", QString::number(from)}})
            .json()["Data"]
            .toArray();
    };
    const QJsonArray ranking = rows(30, 0);
    QCOMPARE(ranking.size(), 30);
    QCOMPARE(ranking.first()["UserName"], "阿树");
    // One day's win, not the 10'000'000 of both days together.
    QCOMPARE(ranking.first()["TotalIncome"], 5'000'000);
    QSet<int> trends;
    // No income can be above this, so the first row passes the comparison.
    qint64 before = Ledger::mostCoins;
    for (const QJsonValue row : ranking) {
        // The exchange gives back the income of the row before and stores this one for the next,
        // so the incomes may stay equal or fall but never rise.
        QVERIFY(row["TotalIncome"].toInteger() <= std::exchange(before, row["TotalIncome"].toInteger()));
        // Cuts a trend down to its direction, 4 to 1 and -9 to -1. The ranking must show all three
        // directions.
        trends << qBound(-1, row["RankTrend"].toInt(), 1);
    }
    QCOMPARE(trends, QSet<int>({-1, 0, 1}));
    // Counting starts at 0, so row 28 is the 29th and the same in whichever piece it is asked for.
    QCOMPARE(rows(5, 28).first(), ranking[28]);

    // The reader's own row stands above the list, and says the same of him.
    const QJsonObject summary =
        client.call("GetSummary", {{"ownerId", world.the<Accounts>().userOf("ye@example.com")}}).json();
    const QJsonArray more = summary["ExtBag"].toArray();
    // Income and trend are taken from the fifth and sixth place of the bag, so its order matters
    // here. The comparison takes in the whole row: a further field or another type would make it
    // fail.
    const QJsonObject own{{"Rank", summary["Data"]["IncomeRank"]},
                          {"UserName", "叶清欢"},
                          {"TotalIncome", more[4]["Value"]},
                          {"RankTrend", more[5]["Value"]}};
    QVERIFY(ranking.contains(own));

    // A start beyond the end and negative numbers give an empty list, not an error.
    QVERIFY(rows(5, 1'000).isEmpty() && rows(-1, -1).isEmpty());
}

void TestCoinEarners::guestsCoinsComeAlongOnce()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    platform::World &world = platform.world();
    Ledger &ledger = world.the<Ledger>();
    const Accounts &accounts = world.the<Accounts>();
    const QJsonValue registered = Client(platform).login("/anonymous-register", "PHONE@00", "PHONE@");
    // The guest's id is given by the platform at registration, so it has to be read from the
    // answer.
    const QString guest = registered["ContextDTO"]["LoginUserID"].toString(),
                  ye = accounts.userOf("ye@example.com"), ashu = accounts.userOf("ashu");
    QJsonArray told;
    // Plays one login: the record joins those told so far, and the platform may then move coins.
    // The list keeps growing over the calls, since it is the earlier logins that tie a phone to
    // its guest. Returned are the balances of the guest and of ashu, in this order.
    const auto logsIn = [&](const QString &phone, const QString &userId, const QString &account) {
        const QJsonObject user{{"UserId", userId}, {"KQAccount", account}, {"SessionId", phone}};
        const QJsonObject login{{"UserInfo", user}};
        told << QJsonObject{{"kind", "login"}, {"record", login}};
        platform::bringGuestCoins(world, login, told);
        return QList<qint64>{ledger.balance(guest), ledger.balance(ashu)};
    };
    const auto collects = [&](qint64 coins) {
        ledger.transfer({platform::newId(), Ledger::house, guest, coins, "广告奖励"});
    };
    collects(70);
    const qint64 ofYe = ledger.balance(ye);
    // The guest's own login ties "a phone" to him. Without it the later logins there would find
    // nobody to take coins from.
    logsIn("a phone", guest, "PHONE@00");
    logsIn("another", guest, "ye@example.com"); // knows the guest's id, and not his phone's name
    // Ye comes from another phone and gets nothing, so the 70 coins stay with the guest.
    QCOMPARE(logsIn("another", ye, "ye@example.com"), QList<qint64>({70, 0}));
    // The same phone as the guest's, so his 70 coins move to ashu.
    QCOMPARE(logsIn("a phone", ashu, "ashu"), QList<qint64>({0, 70}));
    // The next account on that phone finds nothing left and takes nothing from ashu either.
    QCOMPARE(logsIn("a phone", ye, "ye@example.com"), QList<qint64>({0, 70}));
    QCOMPARE(ledger.balance(ye), ofYe);
    collects(5);
    // What the guest collects later comes along at the next login: 70 + 5 are 75, and the first 70
    // are not paid again.
    QCOMPARE(logsIn("a phone", ashu, "ashu"), QList<qint64>({0, 75}));
}

void TestCoinEarners::playedTasksAreNothingNewUntilTomorrow()
{
    const QTemporaryDir folder;
    // The answer is a bare list of names, which must come in the order of the tasks to equal the
    // list below.
    const auto unplayed = [](Client &client) {
        return client.call("GetNoPlayedGames").json()["Data"].toVariant().toStringList();
    };
    QStringList tasks;
    {
        platform::Platform platform(folder.path());
        QVERIFY(platform.listen());
        // The second reader shows that a played task is marked for one person and not for the
        // platform.
        Client client(platform), other(platform);
        client.login("/login", "ye@example.com", "lanwan2");
        other.login("/login", "ashu", "lanwan3");
        for (const QJsonValue task : client.call("GetEarners", {{"client", "ios"}}).json()["Data"].toArray())
            tasks << task["m_Item1"].toString();
        // Also makes sure that tasks[1] exists, which is marked and later removed.
        QVERIFY(tasks.contains("LotteryInfo") && tasks.size() > 3);
        QCOMPARE(unplayed(client), tasks);
        platform::World &world = platform.world();
        QVERIFY(platform::Tasks::markPlayed(world, world.the<Accounts>().userOf("ye@example.com"), tasks[1]));
        QCOMPARE(unplayed(other), tasks);
    }
    platform::Platform platform(folder.path());
    QVERIFY(platform.listen());
    Client client(platform);
    client.login("/login", "ye@example.com", "lanwan2");
    // After the restart the marked task is still missing, and the others keep their order.
    tasks.removeAt(1);
    QCOMPARE(unplayed(client), tasks);
}

NEWS_TEST(TestCoinEarners)
#include "tst_coinearners.moc"
