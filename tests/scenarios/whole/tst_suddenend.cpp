#include "../chat/ChatStory.h"
#include "TestMain.h"

#include <QJsonDocument>
#include <QJsonObject>
#include <QProcess>
#include <core/doors/PaymentDoors.h>
#include <core/formats/Money.h>
#include <core/state/UserControl.h>
#include <csignal>
#include <platform/accounts/Accounts.h>
#include <platform/coins/Ledger.h>
#include <platform/server/World.h>
#include <platform/shop/Orders.h>
#include <session/Endpoints.h>
#include <session/SessionNames.h>

using namespace ChatStory;
using platform::Failure;
using platform::ShopOrder;

namespace {

const QString writer = u"林晚舟"_s, words = u"江边见"_s;
const QByteArray comment = "well said";

bool opensCommentField(Story &phone)
{
    return HomeStory::startsAtHome(phone) && phone->tap("news:" + HomeStory::homeHeadline) &&
           phone->tap("comment field");
}

bool talksTo(Story &phone, const QString &name)
{
    return startsInChat(phone) && phone->holds("row:" + name) && opensConversation(phone, name);
}

bool paysWithCoins(Story &phone, QVariantMap order)
{
    if (!HomeStory::startsAtHome(phone)) return false;
    if (!UserControl::hasCerUserLogin()) {
        AccountDoors::open().login(nullptr);
        if (!HomeStory::logsIn(phone, "13800000001", "lanwan1")) return false;
    }
    order["HttpAuthHeader"] = UserControl::applicationContext();
    NavigationController *navigation = phone.app()->leftDrawer()->navRootController();
    PaymentDoors::open().payWithCoins(order, navigation->top(), UserControl::themeColor(), {});
    return phone->type("password", "123456") && phone->tap("pay button") && phone->tap("confirm button");
}

qsizetype rowsThatSay(const QString &text)
{
    return std::ranges::count_if(conversation()->dataArry(),
                                 [&](const MessageModel &row) { return row.messageContent == text; });
}

// The app in a process of its own, on the phone and beside the platform of the test that has started it. It
// is killed in the middle of its work.
class Victim : public NewsTest
{
    Q_OBJECT

    Story phone;

    void diesOfMessage()
    {
        NotificationCenter::instance().observe(Notifications::pushMessage, this,
                                               [](const Notification &) { std::raise(SIGKILL); });
    }

private Q_SLOTS:
    void initTestCase()
    {
        qputenv("ZENVORNEWS_HOME", qgetenv("VICTIM_HOME"));
        Endpoints::setLocalPorts(qEnvironmentVariable("VICTIM_PORT").toUShort(),
                                 qEnvironmentVariable("VICTIM_PUSH_PORT").toUShort());
    }
    void cleanup() { QTest::qWait(60'000); }

    void sendsMessage()
    {
        phone.start();
        QVERIFY(phone->losesSight("launch image") && opensChat(phone) && phone->holds("row:" + writer));
        QVERIFY(opensConversation(phone, writer) && says(phone, words));
    }
    void receivesMessage()
    {
        diesOfMessage(); // before the chat hears of it
        phone.start();
    }
    void savesMessage()
    {
        phone.start();
        diesOfMessage();
    }
    void paysOrder()
    {
        const QByteArray order = qgetenv("VICTIM_ORDER");
        QVERIFY(paysWithCoins(phone, QJsonDocument::fromJson(order).object().toVariantMap()));
    }
    void sendsComment()
    {
        QVERIFY(opensCommentField(phone));
        for (const char letter : comment) QTest::keyClick(phone->view(), letter);
        QVERIFY(phone->tap("send"));
    }
};

// Whether the app was killed while it did this, at that moment or by itself.
bool isKilled(
    Story &phone, const QString &deed, const std::function<bool()> &moment = [] { return false; },
    const QByteArray &order = {})
{
    const QTemporaryDir litter;
    QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
    environment.insert("TMPDIR", litter.path());
    environment.insert("VICTIM_HOME", qEnvironmentVariable("ZENVORNEWS_HOME"));
    environment.insert("VICTIM_PORT", QString::number(phone.platform.port()));
    environment.insert("VICTIM_PUSH_PORT", QString::number(phone.platform.push().port()));
    environment.insert("VICTIM_ORDER", order);
    QProcess victim;
    victim.setProcessEnvironment(environment);
    victim.setProcessChannelMode(QProcess::MergedChannels);
    victim.start(QCoreApplication::applicationFilePath(), {deed});
    const bool ends =
        QTest::qWaitFor([&] { return victim.state() == QProcess::NotRunning || moment(); }, 60'000);
    victim.kill();
    victim.waitForFinished();
    if (!ends) qInfo() << victim.readAll();
    return ends && victim.exitStatus() == QProcess::CrashExit;
}

// As soon as the phone is there.
void letSomebodyWrite(Story &phone, const QString &text)
{
    QObject::connect(
        &phone.platform.push(), &platform::PushService::registered, &phone.platform,
        [&phone, text] { phone.platform.console("push chat " + text); }, Qt::SingleShotConnection);
}

} // namespace

// The system ends the app without a word, as it does when memory is short.
class TestSuddenEnd : public NewsTest
{
    Q_OBJECT

    Story phone; // one for all: its key to the session comes from the first app that is killed

private Q_SLOTS:
    void cleanup()
    {
        phone.stop();
        phone.platform.heal();
    }
    void sentMessageArrivesOnce();
    void receivedMessageStandsThereOnce_data();
    void receivedMessageStandsThereOnce();
    void commentWaitsInItsField();
    void orderIsPaidOnce_data();
    void orderIsPaidOnce();
};

void TestSuddenEnd::sentMessageArrivesOnce()
{
    letSomebodyWrite(phone, "在吗");
    int arrivals = 0;
    QObject context;
    connect(&phone.platform.push(), &platform::PushService::writtenTo, &context, [&] { ++arrivals; });
    QVERIFY(isKilled(phone, "sendsMessage", [&] { return arrivals == 1; }));

    QVERIFY(talksTo(phone, writer) && isAnswered());
    phone->picture("killed-while-sending");
    QCOMPARE(arrivals, 1);
    QCOMPARE(rowsThatSay(words), 1);
}

void TestSuddenEnd::receivedMessageStandsThereOnce_data()
{
    QTest::addColumn<QString>("deed");
    QTest::newRow("not saved yet") << "receivesMessage";
    QTest::newRow("not acknowledged yet") << "savesMessage";
}

void TestSuddenEnd::receivedMessageStandsThereOnce()
{
    QFETCH(QString, deed);
    letSomebodyWrite(phone, deed);
    QVERIFY(isKilled(phone, deed));
    QCOMPARE(phone.platform.push().waiting(), 1);

    QVERIFY(startsInChat(phone) && Phone::waitFor([&] { return phone.platform.push().waiting() == 0; }));
    QVERIFY(phone->holds("row:" + writer) && opensConversation(phone, writer));
    QCOMPARE(rowsThatSay(deed), 1);
}

void TestSuddenEnd::commentWaitsInItsField()
{
    const auto sent = [&] { return phone.platform.requests("SendCommentNew").size(); };
    phone.platform.fail("SendCommentNew", {Failure::NoAnswer}, 1);
    QVERIFY(isKilled(phone, "sendsComment", [&] { return sent() == 1; }));

    QVERIFY(opensCommentField(phone) && phone->sees(comment) && phone->tap("send"));
    QTRY_COMPARE(sent(), 2);
    QVERIFY(phone->losesSight(comment) && phone->tap("comment field"));
    QVERIFY(!phone->item(comment));
}

void TestSuddenEnd::orderIsPaidOnce_data()
{
    QTest::addColumn<QString>("unanswered");
    QTest::newRow("coins have gone") << "PayByPayeeId";
    QTest::newRow("order is paid") << "UpdateCommodityOrder";
}

void TestSuddenEnd::orderIsPaidOnce()
{
    QFETCH(QString, unanswered);
    platform::World &world = phone.platform.world();
    auto &accounts = world.the<platform::Accounts>();
    const QString customer = accounts.userOf(u"13800000001"_s);
    accounts.setPassword(customer, Money::md5HexDigest("123456"), "TradePassword");
    phone.platform.console("orders new 13800000001");
    const ShopOrder order = world.the<platform::Orders>().of(customer).first();
    const auto coins = [&] { return world.the<platform::Ledger>().balance(customer); };
    const qint64 before = coins();
    const QJsonObject source{{"UserID", customer},
                             {"amountMoney", QString::number(order.coins())},
                             {"payId", order.payeeId},
                             {"outTradeId", order.id},
                             {"AppId", order.appId}};
    phone.platform.fail(unanswered, {Failure::Late});
    const auto isAsked = [&] { return !phone.platform.requests(unanswered).isEmpty(); };
    phone.platform.forgetRequests();
    QVERIFY(isKilled(phone, "paysOrder", isAsked, QJsonDocument(source).toJson()));
    QCOMPARE(coins(), before - order.coins());
    phone.platform.heal();

    QVERIFY(paysWithCoins(phone, source.toVariantMap()) && phone->sees("付款成功"));
    phone->picture("killed-while-paying");
    QCOMPARE(coins(), before - order.coins());
    QCOMPARE(world.the<platform::Orders>().withId(order.id)->state, ShopOrder::Paid);
}

int main(int argc, char **argv)
{
    return runTest(argc, argv, []() -> std::unique_ptr<NewsTest> {
        if (qEnvironmentVariableIsSet("VICTIM_HOME")) return std::make_unique<Victim>();
        return std::make_unique<TestSuddenEnd>();
    });
}
#include "tst_suddenend.moc"
