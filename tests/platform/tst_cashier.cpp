/*
 * Plays a payer who walks through the pages of the shop, the cashier and the bank, and checks what
 * an order does once it is paid. A Payer owns a platform and a client, and switches between the
 * sites by changing the client's host. The tests look at the pages for what the payer is told, and
 * at the ledger, the stored orders or a handler for what really happened.
 */
#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>
#include <platform/accounts/Accounts.h>
#include <platform/cashier/Cashier.h>
#include <platform/coins/Incomes.h>
#include <platform/coins/Ledger.h>
#include <platform/server/World.h>

class TestCashier : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void rechargeIsCreditedOnce();
    void orderDoesWhatItsPurposeSays();
    void strangersBuyNothing();
};

namespace {

struct Payer
{
    explicit Payer(const QString &folder = {}) : platform(folder)
    {
        // Must come before the first request, since the client asks the platform for its port.
        if (!platform.listen()) qFatal("the platform does not start");
    }
    QByteArray opens(const QByteArray &host, const QString &path, const QByteArray &method = "GET")
    {
        client.host = host;
        return client.send(method, path).body;
    }
    QStringList orders() { return platform.world().store.all("cashier").keys(); }
    platform::Cashier &cashier() { return platform.world().the<platform::Cashier>(); }

    platform::Platform platform;
    // Declared after the platform because it keeps a reference to it and has to be destroyed
    // first.
    Client client{platform};
};

} // namespace

void TestCashier::rechargeIsCreditedOnce()
{
    const QTemporaryDir folder;
    QString order;
    // The second round opens the same folder with a new platform, so order and balance must have
    // been stored. It confirms the old order again instead of making one.
    for (const bool isRestarted : {false, true}) {
        Payer ye(folder.path());
        const QString user = ye.platform.world().the<platform::Accounts>().userOf("ye@example.com");
        const auto balance = [&] { return ye.platform.world().the<platform::Ledger>().balance(user); };
        if (!isRestarted) {
            ye.client.login("/login", "ye@example.com", "lanwan2");
            QVERIFY(ye.opens("pay.localhost", "/alipay/chargingoptions").contains("150000"));
            ye.opens("pay.localhost", "/alipay/charge?yuan=200");
            order = ye.orders().value(0);
            const QByteArray result =
                ye.opens("cashier.localhost", "/cashier/asyn_payment_result.htm?order=" + order);
            QVERIFY(result.contains("还没有收到") && balance() == 150'000);
        }
        // Two confirmations in each round make four for one order. The 200 yuan bring 200'000
        // coins once, from 150'000 to 350'000.
        for (int times = 0; times < 2; ++times) {
            ye.opens("cashier.localhost", "/cashier/confirm?order=" + order, "POST");
            for (const char *page : {"/cashier/asyn_payment_result.htm", "/cashier/pay", "/cashier/ways"})
                QVERIFY(ye.opens("cashier.localhost", page + ("?order=" + order)).contains("付款成功"));
            QVERIFY(ye.opens("pay.localhost", "/Zenvor.BZQ.Pay.UI/Alipay/Callback?order=" + order)
                        .contains("200.00"));
        }
        QCOMPARE(balance(), 350'000);
        // Bought coins raise the balance but do not count as income.
        QCOMPARE(platform::Incomes(ye.platform.world(), QDate::currentDate()).of(user), 0);
    }
}

void TestCashier::orderDoesWhatItsPurposeSays()
{
    Payer payer;
    QStringList paid;
    bool accepts = false;
    // The handler decides whether the payment stands. Its false makes the first confirmation fail,
    // and the order stays open for a second try.
    payer.cashier().settle("lamp", [&](platform::World &, const QString &, const auto &order) {
        if (accepts) paid << order.reference;
        return accepts;
    });
    const QString page = payer.cashier().open(
        {.purpose = "lamp", .reference = "7", .payee = "灯店", .subject = "<b>灯", .fen = 5});
    // The address ends in the order's id, so the part after the last equals sign is enough.
    const QString order = page.section('=', -1);
    const QByteArray bill = payer.opens("cashier.localhost", "/cashier/pay?order=" + order);
    QVERIFY(bill.contains("&lt;b&gt;灯") && bill.contains("收款方：灯店"));
    QVERIFY(payer.opens("bank.localhost", "/app/B2CConfirm?order=" + order, "POST").contains("付款失败"));
    accepts = true;
    QVERIFY(payer.opens("bank.localhost", "/app/B2CConfirm?order=" + order, "POST").contains("¥ 0.05"));
    QVERIFY(payer.opens("bank.localhost", "/app/B2CPay?order=" + order).contains("付款成功"));
    // One entry, so looking at the bank's page after the payment did not run the handler again.
    QCOMPARE(paid, QStringList{"7"});
}

void TestCashier::strangersBuyNothing()
{
    Payer stranger;
    const QString user = stranger.platform.world().the<platform::Accounts>().userOf("ashu");
    // Naming a user in the address does not replace a login: neither page may show an amount.
    for (const QString path : {"/alipay/chargingoptions?userId=", "/alipay/charge?yuan=10&userId="})
        QVERIFY(!stranger.opens("pay.localhost", path + user).contains("元"));
    QVERIFY(!stranger.cashier().pay("unknown"));
    stranger.client.login("/login", "ashu", "lanwan3");
    QVERIFY(stranger.opens("pay.localhost", "/alipay/chargingoptions").contains("元"));
    // Leaves no order behind, which the empty store at the end proves.
    stranger.opens("pay.localhost", "/alipay/charge?yuan=-7");
    stranger.client.credential = "e30="; // of nobody, beside the cookie of who was here before
    QVERIFY(!stranger.opens("pay.localhost", "/alipay/charge?yuan=10").contains("收银台"));
    QVERIFY(stranger.orders().isEmpty());
}

NEWS_TEST(TestCashier)
#include "tst_cashier.moc"
