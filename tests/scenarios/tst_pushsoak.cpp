#include "TestMain.h"

#include <QRandomGenerator>
#include <QThread>
#include <platform/push/PushService.h>
#include <push/ZVMessageCenterApi.h>

namespace {

const QByteArray user = "reader";
constexpr int messagesEachCut = 5;

// Begins and ends with its number, so that no part of it passes for the whole.
QByteArray bodyOf(int number)
{
    const QByteArray mark = '#' + QByteArray::number(number) + '#';
    return mark + QByteArray(number * 37 % 900, '>') + mark;
}

int setting(const char *name, int otherwise)
{
    return qEnvironmentVariableIsSet(name) ? qEnvironmentVariableIntValue(name) : otherwise;
}

} // namespace

// The router's connection is cut again and again at random bytes. SOAK_CUTS asks for a longer run, SOAK_SEED
// for other points.
class TestPushSoak : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void noMessageIsLostAndNoneIsMadeUp();
};

void TestPushSoak::noMessageIsLostAndNoneIsMadeUp()
{
    const int cuts = setting("SOAK_CUTS", 200);
    QRandomGenerator random(quint32(setting("SOAK_SEED", 1)));
    platform::PushService router;
    QVERIFY(router.listen());

    int connections = 0;
    QSet<QByteArray> sent;
    QByteArrayList whole, delivered; // frames that left the router to their last byte; messages in the app
    const auto sendSome = [&] {
        for (int count = 0; count < messagesEachCut; ++count) {
            const QByteArray body = bodyOf(int(sent.size()));
            sent << body;
            router.send({{"xns", "XNS_CLIENT_MSG"}, {"cmd", "PUSH_MSG"}, {"msgtype", "SOAK"}, {"msg", body}},
                        user);
        }
    };
    connect(&router, &platform::PushService::handedOver, this,
            [&](const platform::Packet &message) { whole << message["msg"]; });
    connect(&router, &platform::PushService::registered, this, [&] {
        if (++connections > cuts) return;
        // Within what waits and what follows bit by bit, so that some acknowledgements get through and some
        // not.
        router.cutAfter(random.bounded(20'000 + 3'000 * router.waiting()));
    });
    QTimer sender;
    connect(&sender, &QTimer::timeout, this, [&] {
        if (connections <= cuts && !router.users().isEmpty() && router.waiting() < 50) sendSome();
    });
    sender.start(1);

    ZVMessageCenterApi &center = ZVMessageCenterApi::shareInstance();
    center.client().setPatience({.beforeStart = 0, .pause = 1});
    center.RegisterCallBackForKey("SOAK", [&](const ZVMessageEntity &message) {
        delivered << message.msg.toUtf8();
        if (delivered.size() % 100 == 0) QThread::msleep(10); // a slow disk: the rest waits for another turn
    });
    QCOMPARE(center.StartwithServer("127.0.0.1", QString::number(router.port()), user, "app"), 0);
    const auto stop = qScopeGuard([&] { center.closeSocket(); });
    QTRY_VERIFY_WITH_TIMEOUT(connections > cuts && router.waiting() == 0, 10'000 + cuts * 500);

    qInfo("%d cuts, %lld messages, %lld deliveries", cuts, qlonglong(sent.size()),
          qlonglong(delivered.size()));
    QCOMPARE(connections, cuts + 1);
    QCOMPARE(delivered, whole);
    QCOMPARE(QSet<QByteArray>(delivered.begin(), delivered.end()), sent);
    QVERIFY2(delivered.size() > sent.size(), "no acknowledgement was ever cut off");
}

NEWS_TEST(TestPushSoak)
#include "tst_pushsoak.moc"
