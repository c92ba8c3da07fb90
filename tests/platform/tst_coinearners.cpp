#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>
#include <platform/accounts/Accounts.h>
#include <platform/coins/Ledger.h>
#include <platform/coins/Tasks.h>
#include <platform/server/World.h>

using platform::Accounts;
using platform::Ledger;

// Who earns coins on the platform, and with what.
class TestCoinEarners : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void rankingFollowsTheLedger();
    void playedTasksAreNothingNewUntilTomorrow();
};

void TestCoinEarners::rankingFollowsTheLedger()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    client.login("/login", "ye@example.com", "lanwan2");
    platform::World &world = platform.world();
    world.the<Ledger>().transfer(
        {"win", Ledger::house, world.the<Accounts>().userOf("ashu"), 5'000'000, "幸运抽奖"});

    const auto rows = [&](int count, int from) {
        return client
            .call("GetIncomeRank", {{"count", QString::number(count)}, {"fromIndex", QString::number(from)}})
            .json()["Data"]
            .toArray();
    };
    const QJsonArray ranking = rows(30, 0);
    QCOMPARE(ranking.size(), 30);
    QCOMPARE(ranking.first(),
             QJsonObject({{"Rank", 1}, {"UserName", "阿树"}, {"TotalIncome", 5'000'000}, {"RankTrend", 0}}));
    QSet<int> trends;
    qint64 before = Ledger::mostCoins;
    for (const QJsonValue row : ranking) {
        QVERIFY(row["TotalIncome"].toInteger() <= std::exchange(before, row["TotalIncome"].toInteger()));
        trends << qBound(-1, row["RankTrend"].toInt(), 1);
    }
    QCOMPARE(trends, QSet<int>({-1, 0, 1}));
    QCOMPARE(rows(5, 28).first(), ranking[28]);
    QVERIFY(rows(5, 1'000).isEmpty() && rows(-1, -1).isEmpty());
}

void TestCoinEarners::playedTasksAreNothingNewUntilTomorrow()
{
    const QTemporaryDir folder;
    const auto unplayed = [](Client &client) {
        return client.call("GetNoPlayedGames").json()["Data"].toVariant().toStringList();
    };
    QStringList tasks;
    {
        platform::Platform platform(folder.path());
        QVERIFY(platform.listen());
        Client client(platform), other(platform);
        client.login("/login", "ye@example.com", "lanwan2");
        other.login("/login", "ashu", "lanwan3");
        for (const QJsonValue task : client.call("GetEarners", {{"client", "ios"}}).json()["Data"].toArray())
            tasks << task["m_Item1"].toString();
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
    tasks.removeAt(1);
    QCOMPARE(unplayed(client), tasks);
}

NEWS_TEST(TestCoinEarners)
#include "tst_coinearners.moc"
