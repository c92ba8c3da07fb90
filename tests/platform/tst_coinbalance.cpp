/*
 * Compares what the platform tells a logged-in reader about his coins with transfers that the
 * tests write into the ledger themselves. Backdated transfers set up yesterday's and today's
 * income, the rank and its trend, and transfers to the waiting account set up frozen coins. The
 * second test asks the same functions for another's account, before and after a login, and expects
 * a refusal that bears no figures.
 */
#include "Client.h"
#include "TestMain.h"

#include <platform/Platform.h>
#include <platform/accounts/Accounts.h>
#include <platform/coins/Ledger.h>
#include <platform/server/World.h>

using platform::Accounts;
using platform::Ledger;

// What the platform tells people of their own coins.
class TestCoinBalance : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void summaryAgreesWithTheLedger();
    void nobodySeesAnothersCoins();
};

namespace {

QJsonObject dataOf(const Answer &answer) { return answer.json()["Data"].toObject(); }

// ExtBag is a list of pairs, not an object, so the key has to be searched. An unknown key gives
// null, which toInteger turns into 0.
QJsonValue extra(const Answer &answer, const QString &key)
{
    for (const QJsonValue entry : answer.json()["ExtBag"].toArray())
        if (entry["Key"] == key) return entry["Value"];
    return {};
}

} // namespace

void TestCoinBalance::summaryAgreesWithTheLedger()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    client.login("/login", "ye@example.com", "lanwan2");
    const Accounts &accounts = platform.world().the<Accounts>();
    Ledger &ledger = platform.world().the<Ledger>();
    const QString ye = accounts.userOf("ye@example.com"), ashu = accounts.userOf("ashu");
    const auto earn = [&](const QString &user, qint64 coins, int daysAgo) {
        // The number of entries serves as the id, which is a new one each time because each
        // transfer adds an entry.
        ledger.transfer({QString::number(ledger.entries().size()), Ledger::house, user, coins, "奖励",
                         QDateTime::currentDateTime().addDays(-daysAgo)});
    };
    const auto ask = [&] { return client.call("GetSummary", {{"ownerId", ye}}); };
    // The account already has coins at the start, so the checks below add to this.
    const qint64 before = ledger.balance(ye);
    // The best two days ago, and far behind ashu yesterday.
    earn(ye, 1'000'000, 2);
    // Yesterday 9'500'000 stand against 8'000'000, so ye falls from the first place to the second.
    // That is the rank 2 and the trend -1 below.
    earn(ashu, 9'500'000, 1);
    earn(ye, 8'000'000, 1);
    earn(ye, 40, 0);
    // Two go out, one of which comes back.
    ledger.transfer({"out", ye, Ledger::waiting(ye), 3'000'000, "提现"});
    ledger.transfer({"again", ye, Ledger::waiting(ye), 1'000, "提现"});
    ledger.transfer({"back", Ledger::waiting(ye), ye, 1'000, "提现退回"});

    const Answer answer = ask();
    const QJsonObject data = dataOf(answer);
    // 1'000'000 + 8'000'000 + 40 - 3'000'000 make 6'000'040. The 1'000 went out and came back, so
    // they change neither this nor the frozen coins.
    QCOMPARE(data["TotalBalance"].toInteger(), before + 6'000'040);
    QCOMPARE(data["FreezedCount"].toInteger(), 3'000'000);
    QCOMPARE(data["IncomeRank"].toInteger(), 2);
    // The returned 1'000 arrived today as well, but are no income.
    QCOMPARE(extra(answer, "TodayIncome").toInteger(), 40);
    QCOMPARE(extra(answer, "YestodayIncome").toInteger(), 8'000'000);
    QCOMPARE(extra(answer, "YestodayIncomeTrend").toInteger(), -1);
    // One text lists the winners, each closed by a semicolon. The 40 coins appear once, and the
    // transfers of the withdrawals not at all.
    const QString winners = answer.json()["ExtBag"][0]["Value"].toString();
    QVERIFY(winners.endsWith(';') && winners.count(":40;") == 1 && !winners.contains("withdrawal"));
    QCOMPARE(client.call("GetBalance", {{"userId", ye}}).json()["Data"].toInteger(), before + 6'000'040);
    QCOMPARE(dataOf(client.call("GetBalanceAndRate", {{"ownerId", ye}, {"tax", "2"}}))["m_Item1"],
             before + 6'000'040);
}

void TestCoinBalance::nobodySeesAnothersCoins()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    const QString ye = platform.world().the<Accounts>().userOf("ye@example.com");
    const auto isRefused = [&](const QString &function, const QString &member) {
        const QJsonObject reply = client.call(function, {{member, ye}}).json();
        // A code alone is not enough: the answer must not carry the fields that would hold the
        // figures.
        return reply["Code"].toInt() != 0 && !reply.contains("Data") && !reply.contains("ExtBag");
    };
    // The empty name stands for a reader without a login, ashu for one who is logged in as
    // somebody else.
    for (const char *account : {"", "ashu"}) {
        if (*account) client.login("/login", account, "lanwan3");
        QVERIFY(isRefused("GetSummary", "ownerId") && isRefused("GetBalance", "userId"));
        QVERIFY(isRefused("GetBalanceAndRate", "ownerId") && isRefused("GetAnonymousCoins", "ownerId"));
    }
}

NEWS_TEST(TestCoinBalance)
#include "tst_coinbalance.moc"
