/*
 * Follows coins from a user's balance into a withdrawal, with the conditions that come before it.
 * Owner starts a platform, logs in, and wraps the calls that bind an account, certify the person
 * and apply. An application needs a bound account and a certification, so the main test goes
 * through these in turn and checks the Ledger after the refusals and after the success. Another
 * test reopens the folder to see that the certification is kept.
 */
#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>
#include <platform/accounts/Accounts.h>
#include <platform/coins/Ledger.h>
#include <platform/server/World.h>

namespace {

struct Owner
{
    explicit Owner(const QString &account, const QString &password, const QString &folder = {})
        : platform(folder)
    {
        if (!platform.listen()) qFatal("the platform does not start");
        user = platform.world().the<platform::Accounts>().userOf(account);
        client.login("/login", account, password);
    }
    int code(const QString &function, const QJsonObject &body)
    {
        return client.call(function, body).json()["Code"].toInt(-1);
    }
    QJsonArray accounts()
    {
        // The trailing comma makes this invalid JSON, which a QJsonObject can't produce, so the
        // body is sent as text.
        const QByteArray body = "{\"ownerId\":\"" + user.toLatin1() + "\",}";
        return client.sendText("POST", "/WithdrawSV.svc/GetWithdrawAccounts", body).json()["Data"].toArray();
    }
    // Fetches the account list anew for each application and uses the first entry, then lets
    // changes replace single fields of an otherwise valid request.
    int withdraws(const QJsonObject &changes = {})
    {
        QJsonObject body{{"acntId", accounts().at(0)["m_Item1"]},
                         {"gold", "120000"},
                         {"drawer", "叶清欢"},
                         {"phone", "1380000"},
                         {"password", "e14fcd72fc01736928c70c08a0328de5"},
                         {"userId", user},
                         {"type", 0}};
        for (const QString &name : changes.keys()) body[name] = changes[name];
        return code("ApplyWithdraw", body);
    }
    int binds(const QString &number)
    {
        return code("BindChargeAccount", {{"bank", "江南银行"},
                                          {"acntName", "叶清欢"},
                                          {"acntNumber", number},
                                          {"ownerId", user},
                                          {"type", "3"}});
    }
    // The host stays changed after this, and the later calls go out with it. Base64 may contain +,
    // / and =, which would be misread in a form body unless percent-encoded.
    QByteArray certification(const QByteArray &page)
    {
        client.host = "cert.localhost";
        return client
            .sendText("POST", "/WapPersonalCertification/" + page,
                      "userId=" + user.toUtf8().toBase64().toPercentEncoding())
            .body;
    }
    qint64 coins() { return platform.world().the<platform::Ledger>().balance(user); }

    platform::Platform platform;
    Client client{platform};
    QString user;
};

} // namespace

class TestWithdrawals : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void coinsAreFrozenOnce();
    void certificationIsRemembered();
    void readyAccountsAreOfThreeKinds();
};

void TestWithdrawals::coinsAreFrozenOnce()
{
    Owner ye("ye@example.com", "lanwan2");
    QVERIFY(ye.accounts().isEmpty() && ye.binds("62178802001") == 1);
    // The same number is accepted once and refused as a duplicate; && keeps the two calls in
    // order. The eleven digits tried before were refused as well.
    QVERIFY(ye.binds("621788020015") == 0 && ye.binds("621788020015") == 1);
    const QJsonValue card = ye.accounts().at(0);
    // The label ends in the number's last four digits, 0015, and m_Item4 repeats the type sent
    // when binding.
    QVERIFY(card["m_Item2"] == "江南银行尾号0015" && card["m_Item4"] == 3);

    QCOMPARE(ye.withdraws({{"password", "00"}}), 1);
    QCOMPARE(ye.withdraws(), 2); // not certified
    ye.certification("Wap_Done.htm");
    // A foreign account, too small an amount, and one coin more than the balance of 150000. Code 2
    // also stands for a missing certification, so the person is certified first to rule that out.
    const QList<QJsonObject> refused{{{"acntId", "another's"}}, {{"gold", "99999"}}, {{"gold", "150001"}}};
    for (const QJsonObject &change : refused) QCOMPARE(ye.withdraws(change), 2);
    QCOMPARE(ye.withdraws({{"userId", "another"}}), 403);
    QCOMPARE(ye.coins(), 150'000);

    QCOMPARE(ye.withdraws(), 0);
    // 150000 less 120000 leaves 30000, and the summary shows the 120000 as frozen. A second
    // application for 120000 therefore fails.
    QCOMPARE(ye.coins(), 30'000);
    const QJsonValue summary = ye.client.call("GetSummary", {{"ownerId", ye.user}}).json()["Data"];
    QCOMPARE(summary["FreezedCount"].toInt(), 120'000);
    QCOMPARE(ye.withdraws(), 2);
    QVERIFY(ye.code("DeleteWithdrawAccount", {{"id", card["m_Item1"]}}) == 0 && ye.accounts().isEmpty());
    QCOMPARE(ye.code("DeleteWithdrawAccount", {{"id", card["m_Item1"]}}), 1);
}

void TestWithdrawals::certificationIsRemembered()
{
    const QTemporaryDir folder;
    // The first pass certifies the person, and the second starts on the same folder and must find
    // state 4 before it calls anything else.
    for (const bool isRestarted : {false, true}) {
        Owner ashu("ashu", "lanwan3", folder.path());
        const auto state = [&] {
            return ashu.client.call("IsPersonalCertified", {{"UserId", ashu.user}}).body;
        };
        QCOMPARE(state(), isRestarted ? "4" : "0");
        QCOMPARE(ashu.certification("Wap_Start.htm").contains("您已通过"), isRestarted);
        // On the second pass this repeats a finished certification, which must leave the state at
        // 4.
        ashu.certification("Wap_Done.htm");
        QCOMPARE(state(), "4");
    }
}

void TestWithdrawals::readyAccountsAreOfThreeKinds()
{
    Owner publisher("13800000001", "lanwan1");
    const QJsonArray accounts = publisher.accounts();
    QVERIFY(accounts.size() == 3 && accounts[0]["m_Item4"] == 0 && accounts[1]["m_Item4"] == 3 &&
            accounts[2]["Bank"] == "支付宝");
    // This user is certified from the start; no certification page is requested here.
    QCOMPARE(publisher.client.call("IsPersonalCertified", {{"UserId", publisher.user}}).body, "4");
}

NEWS_TEST(TestWithdrawals)
#include "tst_withdrawals.moc"
