/*
 * Checks who may see and change a shop order, and how a login ends. Customer logs in and then
 * talks to the shop's host, reading order numbers out of the page's HTML and sending changes
 * through the JSON call. The tests judge by the text that pages and messages show, and one reopens
 * the data folder to see that a changed order stays changed.
 */
#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>
#include <platform/accounts/Accounts.h>
#include <platform/server/World.h>
#include <platform/shop/Orders.h>

namespace {

struct Customer : Client
{
    // The host is switched after the login, so the login itself goes to the host that Client
    // starts with.
    Customer(platform::Platform &platform, const QString &account, const QString &password) : Client(platform)
    {
        login("/login", account, password);
        host = "wrc.localhost";
    }

    QString page(const QString &path) { return send("GET", path).body; }
    // The newest, which is unpaid.
    QString firstOrder()
    {
        // Without a match captured(1) is empty, so a test must check the number before relying on
        // it.
        return QRegularExpression("orderId=(\\d+)").match(page("/Mobile/MyOrderList")).captured(1);
    }
    QString payOnDelivery(const QString &orderId, const QString &payment = "1")
    {
        const QJsonObject body{
            {"state", "1"}, {"orderId", orderId}, {"appId", platform::shopId()}, {"payment", payment}};
        return call("UpdateCommodityOrder", body).json()["Message"].toString();
    }
};

} // namespace

class TestShopOrders : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void ownUnpaidOrderChangesOnceAndStays();
    void pagesNeedMoreThanAUserId();
    void expiredCookieLeadsToTheLoginCheckOnce();
};

void TestShopOrders::ownUnpaidOrderChangesOnceAndStays()
{
    const QTemporaryDir folder;
    QString order;
    {
        platform::Platform platform(folder.path());
        QVERIFY(platform.listen());
        Customer ashu(platform, "ashu", "lanwan3"), ye(platform, "ye@example.com", "lanwan2");
        order = ashu.firstOrder();
        // The two numbers must differ, or the refusals below would not concern somebody else's
        // order.
        QVERIFY(!order.isEmpty() && order != ye.firstOrder());
        QVERIFY(ye.page("/Mobile/MyOrderDetail?orderId=" + order).contains("没有这个订单"));
        QCOMPARE(ye.payOnDelivery(order), "没有这个订单");
        // Payment "2" is refused and must leave the order open, since the same order takes "1"
        // next.
        QCOMPARE(ashu.payOnDelivery(order, "2"), "还没有收到付款");
        QCOMPARE(ashu.payOnDelivery(order), "Success");
    }
    platform::Platform platform(folder.path());
    QVERIFY(platform.listen());
    Customer ashu(platform, "ashu", "lanwan3");
    // The answer proves two things: the choice survived the restart, and it can't be made again.
    QCOMPARE(ashu.payOnDelivery(order), "订单已选择货到付款");
    // The path is in lower case here and in mixed case in firstOrder(); both must reach the list.
    const QString list = ashu.page("/mobile/myorderlist");
    QVERIFY(list.count("货到付款") == 1 && list.count("待付款") == 1 && list.count("已付款") == 1);
}

void TestShopOrders::pagesNeedMoreThanAUserId()
{
    // Braces are needed: with parentheses, platform(QString()) would declare a function.
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    // The id is a real one, so the refusals below can't be put down to an unknown user.
    const QString user = platform.world().the<platform::Accounts>().userOf("ashu");
    const QString query = u"?user=%1&userId=%1"_s.arg(user);
    Client stranger(platform);
    stranger.host = "wrc.localhost";
    for (const char *path : {"/Mobile/MyOrderList", "/ShareRedEnvelope/ShareRedEnvelopesList"})
        QVERIFY(QString(stranger.send("GET", path + query).body).contains("登录后才能查看"));
    // The wallet's host refuses by status 401, where the shop's pages refuse by their text.
    stranger.host = "wqv.localhost";
    for (const char *path : {"/Wallet/WalletList", "/Wallet/Envelope"})
        QCOMPARE(stranger.send("GET", path + query + "&id=1").status, 401);
}

void TestShopOrders::expiredCookieLeadsToTheLoginCheckOnce()
{
    platform::Platform platform{QString()};
    QVERIFY(platform.listen());
    Customer ashu(platform, "ashu", "lanwan3");
    const QString payment = "/Mobile/Payment?appId=1&orderId=" + ashu.firstOrder();
    ashu.credential.clear();
    // The page still opens without the credential, so it is the expiry below that changes the
    // answer.
    QVERIFY(ashu.page(payment).contains("金币支付"));
    platform.expireSessions();
    QVERIFY(!ashu.page(payment + "&sessionId=old").contains("登录后才能查看"));
    const QString page = ashu.page(payment + "&sessionId=old"); // the app has found no other
    // The address stands in the page HTML-escaped, with & as &amp;. The closing quote makes sure
    // it ends after the order number, without the old sessionId.
    QVERIFY(page.contains("登录后才能查看") && page.contains(payment.toHtmlEscaped() + '"'));
}

NEWS_TEST(TestShopOrders)
#include "tst_shoporders.moc"
