/*
 * Pays shop orders with coins and through the cashier's pages, and checks that an order is paid at
 * most once and by a matching payment. Customer logs in, picks an open order and builds the
 * correct request, from which the tests bend one member at a time. Replies are checked by their
 * messages, and the Ledger in the same process shows whether coins moved. Several tests walk one
 * order through its states, so their steps cannot be reordered.
 */
#include "Client.h"
#include "TestMain.h"

#include <platform/accounts/Accounts.h>
#include <platform/coins/Ledger.h>
#include <platform/server/World.h>
#include <platform/shop/Orders.h>

namespace {

// Requests carry the trade password in this hashed form. The plain digits are refused below.
const char password[] = "e14fcd72fc01736928c70c08a0328de5"; // 123456

// Somebody with a trade password, and an order of hers that is open.
struct Customer : Client
{
    // The account has to own an order from the start, because first() needs a list that is not
    // empty.
    explicit Customer(platform::Platform &platform) : Client(platform), world(platform.world())
    {
        login("/login", "ye@example.com", "lanwan2");
        id = world.the<platform::Accounts>().userOf("ye@example.com");
        // A copy, which does not follow later changes of the order. A test that wants another
        // order fetches it anew.
        order = world.the<platform::Orders>().of(id).first();
    }

    QJsonObject payment() const
    {
        return {{"payeeId", order.payeeId},
                {"gold", QString::number(order.coins())},
                {"payeeComment", "请早点发货"},
                {"password", password},
                {"outTradeId", order.id}};
    }
    // Sends the correct payment, or the same with one member replaced. A refusal can then be
    // traced to that member.
    QJsonObject pay(const QString &member = {}, const QJsonValue &value = {})
    {
        QJsonObject body = payment();
        if (!member.isEmpty()) body[member] = value;
        return call("PayByPayeeId", body).json();
    }
    // Reports the payment of the order as the app does and returns "updated" or the platform's
    // message. The -1 makes a reply without ResultCode count as a refusal.
    QString update(const QString &payment)
    {
        const QJsonObject body{
            {"appId", order.appId}, {"state", "1"}, {"orderId", order.id}, {"payment", payment}};
        const QJsonObject reply = call("UpdateCommodityOrder", body).json();
        return reply["ResultCode"].toInt(-1) == 0 ? u"updated"_s : reply["Message"].toString();
    }
    qint64 coins() const { return world.the<platform::Ledger>().balance(id); }

    platform::World &world;
    QString id;
    platform::ShopOrder order;
};

} // namespace

class TestPayments : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void orderIsPaidOnceHoweverOftenTheAppAsks();
    void whatIsNotTheOrdersPaymentMovesNothing();
    void cashierTakesMoneyForAnOpenOrderOnly();
    void consoleKnowsTheOrders();
};

void TestPayments::orderIsPaidOnceHoweverOftenTheAppAsks()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    Customer ye(platform);
    const qint64 before = ye.coins();
    // The app's word is not enough: without a booked payment the order stays open.
    QCOMPARE(ye.update("0"), "还没有收到付款");
    // The second request names the same order and gets the same success and balance, but 2600
    // coins have left the account once, not twice.
    for (int time = 0; time < 2; ++time) {
        const QJsonObject reply = ye.pay();
        QCOMPARE(reply["Code"], 0);
        QCOMPARE(reply["Data"].toInteger(), before - 2600);
    }
    QCOMPARE(ye.coins(), before - 2600);
    const platform::Ledger &ledger = ye.world.the<platform::Ledger>();
    QCOMPARE(ledger.balance(platform::shopOwnerId()), 2600);
    // The comment to the payee becomes the description of the booking.
    QCOMPARE(ledger.entries(ye.id).first().description, "请早点发货");

    QCOMPARE(ye.update("0"), "updated");
    QCOMPARE(ye.update("0"), "订单状态无法支付");
    // Even after the order has moved on, asking again answers success and takes nothing.
    QCOMPARE(ye.pay()["Code"], 0);
    QCOMPARE(ye.coins(), before - 2600);
}

void TestPayments::whatIsNotTheOrdersPaymentMovesNothing()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    Customer ye(platform);
    const qint64 before = ye.coins();
    // Returns "paid" or the message. A reply without Code also reads as "paid" here, so it fails
    // the comparison with a message.
    const auto refusal = [&](const QString &member, const QJsonValue &value) {
        const QJsonObject reply = ye.pay(member, value);
        return reply["Code"].toInt() == 0 ? u"paid"_s : reply["Message"].toString();
    };
    QCOMPARE(refusal("password", "123456"), "交易密码错误");
    QCOMPARE(refusal("payeeId", "nobody"), "收款人不存在");
    // This payee exists but is not the one named in the order, hence a message other than the one
    // before.
    QCOMPARE(refusal("payeeId", ye.id), "收款人与订单不符");
    // The amount must match as text too: "2600.0" is refused although it equals 2600.
    for (const char *gold : {"1", "-2600", "2600.0", ""})
        QCOMPARE(refusal("gold", gold), "付款金额与订单不符");
    // The new order is first in the list and belongs to ashu. To ye it is reported as if it did
    // not exist.
    platform.console("orders new ashu");
    QCOMPARE(refusal("outTradeId", ye.world.the<platform::Orders>().all().first().id), "没有这个订单");

    platform.console("freeze ye@example.com");
    QCOMPARE(refusal({}, {}), "付款人金币账户被冻结");
    platform.console("thaw ye@example.com");
    // None of the refusals above has cost anything.
    QCOMPARE(ye.coins(), before);
    // One coin less than the price of 2600.
    platform.console("gold ye@example.com 2599");
    QCOMPARE(refusal({}, {}), "金币不足，请先充值");
    QCOMPARE(ye.coins(), 2599);
    QCOMPARE(ye.update("1"), "updated"); // cash on delivery
    // There are enough coins now, so the refusal comes from the state of the order.
    platform.console("gold ye@example.com 5000");
    QCOMPARE(refusal({}, {}), "这个订单不用付款");
}

void TestPayments::cashierTakesMoneyForAnOpenOrderOnly()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    Customer ye(platform);
    // Asks for a cashier page for this amount in yuan and returns its address or the message of
    // refusal. The order costs 2.60 yuan, 260 fen, which is 2600 coins.
    const auto wish = [&](const QString &money) {
        const QJsonObject body{{"outTradeId", ye.order.id}, {"payeeId", ye.order.payeeId}, {"money", money}};
        const QJsonObject reply = ye.call("PayViaOnline", body).json();
        return reply["Code"].toInt(-1) == 0 ? reply["Data"].toString() : reply["Message"].toString();
    };
    for (const char *money : {"0.01", "", "-2.60", "inf"}) QCOMPARE(wish(money), "付款金额与订单不符");
    // Both texts mean the same amount and are accepted. Each gets a page of its own, so two pages
    // are open for one order.
    const QString first = wish("2.60"), second = wish("2.6");
    QVERIFY(first.startsWith("http://cashier.localhost") && first != second);

    // Presses the button of a cashier page: what follows the last "=" of its address names the
    // payment.
    const auto confirm = [&](const QString &page) {
        ye.host = "cashier.localhost";
        return ye.send("POST", "/cashier/confirm?order=" + page.section('=', -1)).body;
    };
    ye.host = "cashier.localhost";
    QVERIFY(ye.send("GET", first.mid(first.indexOf("/cashier/")))
                .body.contains("收款方：" + platform::shopName().toUtf8()));
    QVERIFY(confirm(first).contains("付款成功"));
    // The order was paid on the first page, so the second one charges nothing.
    QVERIFY(confirm(second).contains("没有扣款"));
    // The buyer's coins stay as they were, because the money came from outside, while the shop
    // still receives its 2600.
    QCOMPARE(ye.coins(), 150'000);
    QCOMPARE(ye.world.the<platform::Ledger>().balance(platform::shopOwnerId()), 2600);
    QCOMPARE(wish("2.60"), "这个订单不用付款");
    QCOMPARE(ye.update("3"), "订单状态无法支付");
    // An order paid at the cashier cannot be paid again with coins.
    QVERIFY(ye.pay()["Code"].toInt() != 0);

    platform.console("orders new ye@example.com");
    ye.order = ye.world.the<platform::Orders>().of(ye.id).first();
    // The page is opened before the coins are paid and confirmed after, so the platform has to
    // look at the order again when the button is pressed.
    const QString late = wish(platform::yuanOf(ye.order.fen));
    QCOMPARE(ye.pay()["Code"].toInt(-1), 0);
    QVERIFY(confirm(late).contains("付款失败"));
}

void TestPayments::consoleKnowsTheOrders()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.console("orders new nobody").startsWith("refused"));
    const QString line = platform.console("orders new ashu");
    QVERIFY(line.contains("ashu") && line.endsWith("待付款"));
    // A new order comes first in the list, in the same words that announced it.
    QCOMPARE(platform.console("orders").split('\n').first(), line);
}

NEWS_TEST(TestPayments)
#include "tst_payments.moc"
