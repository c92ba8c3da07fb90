/*
 * Reads a reader's trades by month, by span of time and by position, and checks that these views
 * agree with each other and with the ledger. Reader starts a platform, logs in and puts the
 * owner's id into each question, so the tests deal with months and counts alone. The other tests
 * look at the border between two months and at a login that asks for another's trades.
 */
#include "Client.h"
#include "TestMain.h"

#include <platform/Platform.h>
#include <platform/accounts/Accounts.h>
#include <platform/coins/Ledger.h>
#include <platform/server/Values.h>
#include <platform/server/World.h>

using platform::Accounts;
using platform::Ledger;

namespace {

struct Reader
{
    Reader()
    {
        if (!platform.listen()) qFatal("no platform");
        client.login("/login", "ye@example.com", "lanwan2");
    }
    // A refusal becomes a list with one word, so that it cannot be taken for an owner without
    // trades.
    QJsonArray ask(const QString &function, QJsonObject body)
    {
        body["ownerId"] = ye;
        const QJsonObject reply = client.call(function, body).json();
        return reply["Code"] == 0 ? reply["Data"].toArray() : QJsonArray{"refused"};
    }
    QJsonArray months(int count, const QDateTime &end = QDateTime::currentDateTime())
    {
        return ask("GetMonthTrades", {{"endMonth", platform::dateText(end)}, {"months", count}});
    }
    QJsonArray trades(const QDate &month, int count)
    {
        // The last whole second of the month, such as 2014-02-28 23:59:59 for February 2014.
        const QDateTime first(month, {}), last = first.addMonths(1).addSecs(-1);
        return ask("GetTradeDetail", {{"fromTime", platform::dateText(first)},
                                      {"toTime", platform::dateText(last)},
                                      {"count", count}});
    }

    platform::Platform platform{QString()};
    // The members are set up in this order: the client, the ledger and the id all need the
    // platform above. The constructor's body runs after them and makes it listen.
    Client client{platform};
    Ledger &ledger = platform.world().the<Ledger>();
    const QString ye = platform.world().the<Accounts>().userOf("ye@example.com");
    // On the 17th this adds 1 - 17 = -16 days and gives the 1st.
    const QDate thisMonth = QDate::currentDate().addDays(1 - QDate::currentDate().day());
};

// Adds up one direction, as a positive number. Of the trades 5 and -3, sign 1 gives 5 and sign -1
// gives 3.
qint64 sum(const QJsonArray &trades, int sign)
{
    qint64 coins = 0;
    for (const QJsonValue trade : trades) coins += qMax<qint64>(0, sign * trade["Gold"].toInteger());
    return coins;
}

} // namespace

// What the platform tells people of their single trades.
class TestCoinTrades : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void monthsTradesAndBalanceAgree();
    void monthEndsWithItsLastMoment();
    void othersTradesAreRefused();
};

void TestCoinTrades::monthsTradesAndBalanceAgree()
{
    Reader reader;
    const QJsonArray months = reader.months(8);
    QCOMPARE(months.size(), 7); // one of the eight is empty
    qint64 balance = 0;
    QList<qsizetype> counts;
    for (const QJsonValue month : months) {
        // The count is far above what a month holds here, so the sums cover the whole month.
        const QJsonArray trades =
            reader.trades(QDate::fromString(month["m_Item1"].toString(), "yyyy-MM"), 1000);
        counts << trades.size();
        QCOMPARE(month["m_Item2"].toInteger(), sum(trades, 1));
        QCOMPARE(month["m_Item3"].toInteger(), sum(trades, -1));
        balance += sum(trades, 1) - sum(trades, -1);
    }
    QVERIFY(counts.contains(45));
    // The months found make up the whole balance, so no trade is left out or counted twice.
    QCOMPARE(balance, reader.ledger.balance(reader.ye));
    // Position 1 is the second newest trade. This month has none yet, so it must be the second of
    // last month, followed by the third.
    QCOMPARE(reader.ask("GetTrades", {{"type", 1}, {"from", 1}, {"count", 2}}),
             QJsonArray({reader.trades(reader.thisMonth.addMonths(-1), 3)[1],
                         reader.trades(reader.thisMonth.addMonths(-1), 3)[2]}));

    // The months are counted from the newest that has trades.
    QCOMPARE(reader.months(3).size(), 2);
    // A trade today moves the three months on by one. Before, they ended with last month and took
    // in the empty one, which now falls out, so three are found instead of two.
    reader.ledger.transfer({"now", Ledger::house, reader.ye, 7, "奖励"});
    QCOMPARE(reader.months(3).size(), 3);
    QCOMPARE(reader.months(1).at(0)["m_Item2"], 7);
}

void TestCoinTrades::monthEndsWithItsLastMoment()
{
    Reader reader;
    // The first moment of March; the trade one millisecond earlier belongs to February.
    const QDateTime midnight(QDate(2014, 3, 1), {});
    reader.ledger.transfer({"a", Ledger::house, reader.ye, 3, "二月", midnight.addMSecs(-1)});
    reader.ledger.transfer({"b", Ledger::house, reader.ye, 4, "三月", midnight});
    // The trade at 23:59:59.999 is found although the question ends at 23:59:59, so the last
    // second counts in full.
    QCOMPARE(reader.trades({2014, 2, 1}, 20).size(), 1);
    QCOMPARE(reader.trades({2014, 3, 1}, 20).at(0)["Description"], "三月");
    // Ending in February, the question does not see the trade of March. One millisecond later
    // March is the newest month, with its 4 coins.
    QCOMPARE(reader.months(3, midnight.addMSecs(-1)).size(), 1);
    QCOMPARE(reader.months(3, midnight).at(0)["m_Item2"], 4);
}

void TestCoinTrades::othersTradesAreRefused()
{
    Reader reader;
    // Changes who asks, while ask still sends the id of ye.
    reader.client.login("/login", "ashu", "lanwan3");
    // One body serves the three functions, each with the fields it needs, so the refusal is not
    // for a missing number.
    for (const char *function : {"GetMonthTrades", "GetTradeDetail", "GetTrades"})
        QCOMPARE(reader.ask(function, {{"count", 20}, {"months", 3}}), QJsonArray{"refused"});
}

NEWS_TEST(TestCoinTrades)
#include "tst_cointrades.moc"
