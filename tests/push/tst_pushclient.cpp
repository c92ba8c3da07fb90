#include "ScriptedPeer.h"
#include "TestMain.h"

#include <QThread>
#include <kit/storage/Files.h>
#include <platform/push/PushWire.h>
#include <push/BaseCommunication.h>
#include <push/PacketRegistry.h>
#include <push/PushLog.h>

using platform::frameOf;
using platform::number;

namespace {

constexpr int never = 600'000;
const QByteArray welcome = number(100) + number(0), accepted = number(0) + number(0),
                 heartbeat = number(1) + '\0';

QString logPath() { return Files::caches() + "/messageCenterLog.log"; }

QString logged()
{
    PushLog::flush();
    return QString::fromUtf8(Files::read(logPath()));
}

bool hasLogged(const QString &pattern) { return logged().contains(QRegularExpression(pattern)); }

// The attribute texts within some bytes, without the packets' numbers.
QStringList textsIn(const QByteArray &bytes)
{
    QStringList texts;
    for (const auto &match : QRegularExpression("(<\\w+=[^>]*>)+").globalMatch(QString::fromLatin1(bytes)))
        texts << match.captured().remove(QRegularExpression("<packid=\\d+>"));
    return texts;
}

QString registration(const QString &user, const QString &more = {},
                     const QString &command = "REGISTER_CLIENT")
{
    return "<appid=app>" + more + "<clienttype=1><cmd=" + command + "><reback=1><userid=" + user +
           "><xns=XNS_ROUTER>";
}

QByteArray message(const QByteArray &id, const platform::Packet &more = {})
{
    platform::Packet packet{{"xns", "X"}, {"cmd", "C"}, {"msgid", id}, {"recvnotify", "1"}};
    packet.insert(more);
    return frameOf(packet);
}

// A client between a dispatcher and a router that do well until a test changes their scripts.
struct Channel
{
    ScriptedPeer dispatcher, router;
    QByteArrayList delivered;
    std::function<void()> whenDelivered = [] {};
    BaseCommunication::Patience patience{.beforeStart = 0, .pause = 10};
    BaseCommunication client{[this](quint64 packet) {
        delivered << PacketRegistry::GetCommand(packet, "msgid");
        whenDelivered();
        return true;
    }};

    Channel()
    {
        dispatcher.script = welcome + direction();
        router.script = accepted;
    }
    QByteArray direction() const
    {
        return frameOf({{"xns", "XNS_C2N"},
                        {"cmd", "CONNECT"},
                        {"errcode", "ok"},
                        {"ip", "127.0.0.1"},
                        {"port", QByteArray::number(router.port())}});
    }
    int start(const QByteArray &user = "ann")
    {
        client.setPatience(patience);
        return client.InitSocketEnv("127.0.0.1", dispatcher.port(), user, "app");
    }
    bool connects()
    {
        return start() == 0 && QTest::qWaitFor([this] { return !textsIn(router.heard).isEmpty(); });
    }
};

using Mischief = std::function<void(Channel &)>;

} // namespace

// The client against peers that say exactly what a test wants, right or wrong.
class TestPushClient : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void initTestCase()
    {
        pushLog("too early");
        PushLog::open();
        QCOMPARE(logged(), QString());
    }
    void cleanup()
    {
        PushLog::flush();
        QFile::remove(logPath());
    }
    void findsItsRouterAndRegisters();
    void registersThePresentListOnEveryConnection();
    void failedAttemptIsLoggedAndRepeated_data();
    void failedAttemptIsLoggedAndRepeated();
    void spoiltConnectionIsMadeAnew_data();
    void spoiltConnectionIsMadeAnew();
    void onlySoundPacketsThatAskForItAreDelivered();
    void acknowledgesWhatItsOwnerLeavesToIt();
    void backlogLeavesTurnsToOthersAndLosesNothing();
    void bytesThatDoNotLeaveEndTheConnection();
    void stopEndsAWaitForTheDispatcherAtOnce();
    void logKeepsOrderAndCutsLongLines();
};

void TestPushClient::findsItsRouterAndRegisters()
{
    Channel channel;
    channel.dispatcher.script = welcome + heartbeat + heartbeat + channel.direction();
    channel.router.script = number(0) + number(5) + "12345" + message("right behind the key");
    QCOMPARE(channel.client.SendHeartBeat(), 0);
    QVERIFY(channel.connects());
    QCOMPARE(channel.start("bob"), -1);
    QCOMPARE(channel.client.SendHeartBeat(), 1);

    QTRY_VERIFY(channel.router.heard.endsWith(heartbeat) && !channel.dispatcher.hasCaller());
    QCOMPARE(channel.dispatcher.heard,
             QByteArray(8, 0) + frameOf({{"c2nip", "127.0.0.1"}, {"cmd", "CONNECT"}, {"xns", "XNS_C2N"}}));
    QVERIFY(channel.router.heard.startsWith(QByteArray(8, 0)) && channel.router.heard.contains("<packid="));
    QCOMPARE(textsIn(channel.router.heard), QStringList{registration("ann")});
    QCOMPARE(channel.delivered, QByteArrayList{"right behind the key"});
}

void TestPushClient::registersThePresentListOnEveryConnection()
{
    Channel channel;
    BaseCommunication &client = channel.client;
    const QString again = "<auto=1>";
    channel.start();
    QCOMPARE(client.AddApp("bob", "app"), 0);
    client.AddApp("bob", "app");
    client.AddApp("eve", "app");
    QCOMPARE(client.RemoveApp("eve", "app"), 0);
    QTRY_COMPARE(textsIn(channel.router.heard), QStringList({registration("ann"), registration("bob")}));

    QCOMPARE(client.RemoveApp("ann", "app"), 1);
    QCOMPARE(client.AddApp("cyd", "app"), 1);
    QTRY_COMPARE(textsIn(channel.router.heard).mid(2),
                 QStringList({registration("ann", {}, "LOGOUT_CLIENT"), registration("cyd")}));
    channel.router.hangUp();
    QTRY_COMPARE(textsIn(channel.router.heard),
                 QStringList({registration("bob", again), registration("cyd", again)}));

    client.ExitSystem();
    QCOMPARE(channel.start("dan"), 0);
    QTRY_COMPARE(textsIn(channel.router.heard), QStringList{registration("dan", again)});
}

void TestPushClient::failedAttemptIsLoggedAndRepeated_data()
{
    QTest::addColumn<Mischief>("mischief");
    QTest::addColumn<QString>("line");
    const auto row = [](const char *name, const Mischief &mischief, const QString &line) {
        QTest::newRow(name) << mischief << line;
    };
    const auto says = [](ScriptedPeer Channel::*peer, const QByteArray &script, bool hangsUp = false) {
        return [=](Channel &channel) {
            (channel.*peer).script = script;
            (channel.*peer).hangsUp = hangsUp;
        };
    };
    const auto dispatcher = &Channel::dispatcher, router = &Channel::router;
    row(
        "nobody there", [](Channel &channel) { channel.router.close(); },
        "getsockopt fail2 .*,ip:127.0.0.1,port:");
    row("no welcome", says(dispatcher, number(101) + number(0)), "^((?!fail).)*$");
    row("half a greeting", says(dispatcher, welcome.left(5), true), "read  fail [^\r]*,len:0");
    row(
        "silent dispatcher",
        [](Channel &channel) {
            channel.dispatcher.script.clear();
            channel.patience.read = 20;
        },
        "read select fail 5,Timed out,time:0");
    row(
        "three heartbeats",
        [](Channel &channel) { channel.dispatcher.script.insert(8, heartbeat.repeated(3)); },
        "ReadDataFromC2N  fail .*,xns:,cmd:");
    row("no router",
        says(dispatcher, welcome + frameOf({{"xns", "XNS_C2N"}, {"cmd", "CONNECT"}, {"errcode", "full"}})),
        "ReadDataFromC2N  fail .*,errcode:full");
    row("half an answer", says(dispatcher, welcome + number(9) + "abc", true),
        "ReadDataFromC2N  fail .*,len:3");
    row("router refuses", says(router, number(7) + number(0)), "ConnectRouter  fail3 .*,ret:7");
    row("router hangs up", says(router, "abc", true), "ConnectRouter  fail1 .*,ret:3");
    row("half a key", says(router, number(0) + number(0xffffffff) + "abc", true), "read  fail .*,len:0");
}

void TestPushClient::failedAttemptIsLoggedAndRepeated()
{
    QFETCH(Mischief, mischief);
    QFETCH(QString, line);
    Channel channel;
    mischief(channel);
    channel.start();
    QTRY_VERIFY(channel.dispatcher.calls >= 2);
    QVERIFY2(hasLogged(line) && !hasLogged("SendRegistPacket2 succeed"), qPrintable(logged()));
}

void TestPushClient::spoiltConnectionIsMadeAnew_data()
{
    QTest::addColumn<QByteArray>("bytes");
    QTest::addColumn<int>("silence");
    QTest::addColumn<QString>("line");
    QTest::newRow("framing error") << number(0xffffffff) + "secret" << never
                                   << "fail ntohl:4294967295,htonl:4294967295\\d{4}-";
    QTest::newRow("no command") << message("secret", {{"cmd", ""}, {"msgid", "1"}}) << never << "xns:X,cmd:,";
    QTest::newRow("silence within a frame") << message("secret").chopped(1) << 30 << "wait_data_arrive fail";
}

void TestPushClient::spoiltConnectionIsMadeAnew()
{
    QFETCH(QByteArray, bytes);
    QFETCH(int, silence);
    QFETCH(QString, line);
    Channel channel;
    channel.patience.silence = silence;
    channel.router.script += message("sound") + bytes;
    channel.start();
    QTRY_VERIFY(channel.delivered.size() >= 2);
    QCOMPARE(channel.delivered.count("sound"), channel.delivered.size());
    QVERIFY2(hasLogged(line) && !hasLogged("secret"), qPrintable(logged()));
}

void TestPushClient::onlySoundPacketsThatAskForItAreDelivered()
{
    Channel channel;
    QVERIFY(channel.connects());
    channel.router.say(number(11) + number(3) + "secret" + '\0' + heartbeat +
                       message("quiet", {{"recvnotify", "0"}, {"reback", "1"}}) +
                       message("refused", {{"xns", "XNS_ROUTER"}, {"cmd", "REGISTER_CLIENT"}, {"ret", "0"}}) +
                       message("last"));
    QTRY_COMPARE(channel.delivered, QByteArrayList({"refused", "last"}));
    QCOMPARE(channel.router.calls, 1);
    QVERIFY(hasLogged("OnReceivedData fail strlen:7,htonl:3") && !hasLogged("secret|SendAck"));
}

void TestPushClient::acknowledgesWhatItsOwnerLeavesToIt()
{
    Channel channel;
    QVERIFY(channel.connects());
    channel.router.say(
        message("1",
                {{"reback", "1"}, {"fromuid", "0"}, {"touid", "ann"}, {"spnum", "8"}, {"ProductType", "4"}}) +
        message("2",
                {{"reback", "1"}, {"fromuid", "bob"}, {"touid", "ann"}, {"packid", "p"}, {"msgtype", "T"}}));
    QTRY_COMPARE(
        textsIn(channel.router.heard).mid(1),
        QStringList(
            {"<ProductType=4><appid=><cmd=C><fromuid=ann><msgid=1><msgtype=><spnum=8><touid=0><xns=X>",
             "<ack=1><appid=><cmd=C><fromuid=ann><msgtype=T><online=1><packid=p><recvnotify=1><touid=bob><xns=X>"}));
}

void TestPushClient::backlogLeavesTurnsToOthersAndLosesNothing()
{
    Channel channel;
    QByteArrayList sent;
    int longestRun = 0, run = 0;
    QTimer window;
    connect(&window, &QTimer::timeout, [&] { run = 0; });
    window.start(0);
    channel.whenDelivered = [&] {
        if (channel.delivered.size() <= 50) longestRun = std::max(longestRun, ++run);
        if (channel.delivered.size() == 50) channel.router.hangUp();
        QThread::msleep(1); // the receiver's work
    };
    for (int id = 0; id < 100; ++id)
        channel.router.script += message(sent.emplace_back(QByteArray::number(id)));
    QVERIFY(channel.connects());
    QTRY_VERIFY(channel.delivered.size() >= sent.size());
    QCOMPARE(channel.delivered.first(sent.size()), sent);
    QVERIFY2(longestRun <= 16, QByteArray::number(longestRun));
}

void TestPushClient::bytesThatDoNotLeaveEndTheConnection()
{
    Channel channel;
    channel.patience.write = 300;
    QVERIFY(channel.connects());
    channel.router.stopListening();
    const quint64 packet = PacketRegistry::CreatePacket();
    PacketRegistry::SetData(packet, QByteArray(8'000'000, 'x'));
    for (int times = 0; times < 4; ++times) QCOMPARE(channel.client.SetPacket(packet), 1);
    PacketRegistry::DestroyPacket(packet);
    QTRY_VERIFY(channel.router.calls > 1 && channel.client.isConnected());
    QVERIFY(hasLogged("write slect fail .* send date fail"));
}

void TestPushClient::stopEndsAWaitForTheDispatcherAtOnce()
{
    Channel channel;
    channel.dispatcher.script.clear();
    channel.start();
    QTRY_VERIFY(!channel.dispatcher.heard.isEmpty());
    channel.client.ExitSystem();
    QTRY_VERIFY(!channel.dispatcher.hasCaller());
    QCOMPARE(channel.dispatcher.calls, 1);
    QCOMPARE(channel.client.InitSocketEnv(QString(32, 'h'), 1, "ann", "app"), -1);
}

void TestPushClient::logKeepsOrderAndCutsLongLines()
{
    pushLog("first");
    pushLog("no text: %s", "\xff");
    PushLog::flush();
    pushLog("a%s", qUtf8Printable(QString(400, u'长')));
    const QString time = "\\d{4}-\\d\\d-\\d\\d \\d\\d:\\d\\d:\\d\\d\r";
    QVERIFY2(hasLogged("^first" + time + "a长{340}" + time + "$"), qPrintable(logged()));
}

NEWS_TEST(TestPushClient)
#include "tst_pushclient.moc"
