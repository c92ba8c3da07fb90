/*
 * Buys one priced news item through the platform's own calls and checks both sides of the sale.
 * Buyer starts a platform, logs a reader in and sends trades; the tests compare the answered code
 * with the balances read straight from the Ledger, so a reply of success without the right
 * movement of coins fails. One test starts a second platform on the same folder to see that the
 * purchase was kept.
 */
#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>
#include <platform/coins/Ledger.h>
#include <platform/news/Records.h>

namespace {

const QString payslip = platform::itemIdOf("读懂你的工资条：这五行最要紧"); // 5 coins, members 3

// ye@example.com, a plain reader, at the platform's counter.
struct Buyer
{
    explicit Buyer(const QString &folder = {}) : platform(folder)
    {
        // QVERIFY would merely return from the constructor and let the test run on, so a failed
        // start ends the process.
        if (!platform.listen()) qFatal("the platform does not start");
        client.login("/login", "ye@example.com", "lanwan2");
    }

    // Starts from a trade that succeeds and overwrites the fields named in changes, so a refusal
    // is due to that one field. A reply without a numeric Code gives -1, which can't pass for
    // success.
    int trade(const QJsonObject &changes = {})
    {
        QJsonObject body{{"newsId", payslip},
                         {"payorId", user},
                         {"payees", platform::publisherId()},
                         {"goldPwd", "e10adc3949ba59abbe56e057f20f883e"},
                         {"groupIds", QJsonArray{"member"}}};
        for (const QString &name : changes.keys()) body[name] = changes[name];
        return client.call("MultiPayeeTrade", body).json()["Code"].toInt(-1);
    }
    bool hasBought() { return client.call("QueryReadNews", {{"newsId", payslip}}).json()["Data"] == 1; }
    qint64 balance(const QString &of) { return platform.world().the<platform::Ledger>().balance(of); }

    // The order counts: client and user are initialized from platform, so it must be declared
    // first.
    platform::Platform platform;
    Client client{platform};
    const QString user = platform.world().the<platform::Accounts>().userOf("ye@example.com");
};

} // namespace

class TestPurchases : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void itemIsPaidOnceAtTheRealPrice();
    void doubtfulTradesMoveNoCoins();
    void recordsTellPhotoSets();
};

void TestPurchases::itemIsPaidOnceAtTheRealPrice()
{
    const QTemporaryDir folder;
    // Buyer dies at the end of each pass, so the second platform opens the folder after the first
    // is gone. Four trades succeed in all, yet the balances stay at 149995 and 320005.
    for (const bool isRestarted : {false, true}) {
        Buyer buyer(folder.path());
        QCOMPARE(buyer.hasBought(), isRestarted);
        QCOMPARE(buyer.trade(), 0);
        QCOMPARE(buyer.trade(), 0);
        QCOMPARE(buyer.balance(buyer.user), 150'000 - 5);
        QCOMPARE(buyer.balance(platform::publisherId()), 320'000 + 5);
    }
}

void TestPurchases::doubtfulTradesMoveNoCoins()
{
    Buyer buyer;
    QCOMPARE(buyer.trade({{"payorId", platform::publisherId()}}), 3);
    QCOMPARE(buyer.trade({{"payees", "somebody"}}), 3);
    QCOMPARE(buyer.trade({{"newsId", platform::itemIdOf("行业观察：冷链的最后一公里")}}), 3);
    // The trade that follows carries no credential; the old one is put back so that the next
    // refusal comes from the freeze.
    const QByteArray credential = std::exchange(buyer.client.credential, {});
    QCOMPARE(buyer.trade(), 3);
    buyer.client.credential = credential;
    buyer.platform.console("freeze ye@example.com");
    QCOMPARE(buyer.trade(), 4);
    QVERIFY(!buyer.hasBought());
    QCOMPARE(buyer.balance(buyer.user), 150'000);
    buyer.platform.console("thaw ye@example.com");
    // The unchanged trade now succeeds, which shows the freeze alone caused code 4.
    QCOMPARE(buyer.trade(), 0);
}

void TestPurchases::recordsTellPhotoSets()
{
    Buyer buyer;
    // Builds the record without a request. The found item is dereferenced unchecked, so the title
    // must exist.
    const auto stateOf = [&](const QString &title) {
        const platform::World &world = buyer.platform.world();
        return newsRecord(world, *world.the<platform::Content>().item(platform::itemIdOf(title)))["NewsState"]
            .toString();
    };
    QCOMPARE(stateOf("屋顶上的城市"), "2");
    QCOMPARE(stateOf("二手书店的生意经"), "0");
}

NEWS_TEST(TestPurchases)
#include "tst_purchases.moc"
