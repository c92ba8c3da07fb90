#include "Client.h"
#include "TestMain.h"

#include <QStringDecoder>
#include <QTemporaryDir>
#include <platform/accounts/People.h>
#include <platform/chat/Directory.h>

using platform::Packet;
using platform::Platform;

namespace {

// Calls, says the greeting and takes an answer of so many bytes.
platform::PushLine *lineTo(quint16 port, qint64 answerSize, QObject *owner)
{
    auto *socket = new QTcpSocket(owner);
    socket->connectToHost(QHostAddress::LocalHost, port);
    socket->write(QByteArray(8, '\0'));
    if (!QTest::qWaitFor([&] { return socket->bytesAvailable() >= answerSize; })) qFatal("no greeting");
    socket->skip(answerSize);
    return new platform::PushLine(socket, {});
}

// A registered phone that acknowledges only when it is told to.
class BarePhone : public QObject
{
public:
    BarePhone(Platform &platform, const QByteArray &user) : m_user(user)
    {
        m_line = listened(lineTo(platform.push().port(), 8, this));
        const quint16 router = ask({{"xns", "XNS_C2N"}, {"cmd", "CONNECT"}})["port"].toUShort();
        m_line = listened(lineTo(router, 24, this));
        ask({{"xns", "XNS_ROUTER"}, {"cmd", "REGISTER_CLIENT"}, {"userid", user}});
    }

    void join(const QByteArray &group)
    {
        ask({{"xns", "XNS_SQUARE_MSG"}, {"cmd", "JOIN_SQUARE"}, {"userid", m_user}, {"squareid", group}});
    }
    void acknowledge(const Packet &message)
    {
        m_line->write({{"msgtype", message["msgtype"]}, {"msgid", message["msgid"]}, {"fromuid", m_user}});
    }
    // All messages that the platform has sent so far.
    QList<Packet> messages()
    {
        ask({{"xns", "XNS_CHAT_MSG"}, {"cmd", "GET_ONLINE_USER"}});
        return m_messages;
    }

private:
    platform::PushLine *listened(platform::PushLine *line)
    {
        connect(line, &platform::PushLine::arrived, this, [this](const Packet &packet) {
            (packet.contains("msg") ? m_messages : m_answers) << packet;
        });
        return line;
    }
    Packet ask(const Packet &question)
    {
        m_line->write(question);
        if (!QTest::qWaitFor([this] { return !m_answers.isEmpty(); })) qFatal("no answer");
        return m_answers.takeFirst();
    }

    QByteArray m_user;
    platform::PushLine *m_line = nullptr;
    QList<Packet> m_messages, m_answers;
};

QJsonObject documentOf(const Packet &message)
{
    const QJsonDocument body =
        QJsonDocument::fromJson(QString(QStringDecoder("GB18030")(message["msg"])).toUtf8());
    return body.isObject() ? body.object() : QJsonDocument::fromJson(body[0][0].toString().toUtf8()).object();
}

} // namespace

class TestChatPushes : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void talkAndMembersOutlastARestartButPasswordsAreNotKept();
    void eachUserIsGreetedOnceWhenAskedFor();
    void agentHearsOfCustomersAndOfLogins();
    void eachAdvertisementAndRedPacketIsANewOne();
};

void TestChatPushes::talkAndMembersOutlastARestartButPasswordsAreNotKept()
{
    const QTemporaryDir data;
    {
        Platform platform(data.path());
        QVERIFY(platform.listen());
        BarePhone ann(platform, "ann"), bob(platform, "bob");
        for (BarePhone *member : {&ann, &bob}) member->join(platform::topicGroups().first().id.toUtf8());
        QCOMPARE(platform.console("push group 今晚有月亮🌙"), "sent to 2 users");
        QCOMPARE(ann.messages().value(0)["msgid"], bob.messages().value(0)["msgid"]);
        for (int times = 0; times < 2; ++times) ann.acknowledge(ann.messages().first());
        QCOMPARE(ann.messages().size(), 1);
        QCOMPARE(platform.push().waiting(), 1);
        QVERIFY(platform.console("push password ashu secret2").startsWith("sent"));
    }
    Platform platform(data.path());
    QVERIFY(platform.listen());
    QCOMPARE(BarePhone(platform, "ann").messages().size(), 0);
    const QList<Packet> waited = BarePhone(platform, "bob").messages();
    QCOMPARE(waited.size(), 1);
    QCOMPARE(documentOf(waited.first())["message"].toString(), "今晚有月亮🌙");
    QCOMPARE(platform.console("push group 还在吗"), "sent to 2 users");
}

void TestChatPushes::eachUserIsGreetedOnceWhenAskedFor()
{
    Platform platform({});
    QVERIFY(platform.listen());
    QCOMPARE(BarePhone(platform, "ann").messages().size(), 0);
    platform.console("greetings on");
    for (int registration = 0; registration < 2; ++registration) {
        const QList<Packet> greetings = BarePhone(platform, "bob").messages();
        QCOMPARE(greetings.size(), 2);
        QCOMPARE(documentOf(greetings[0])["sceneType"].toString(), "system_msg");
        QCOMPARE(documentOf(greetings[1])["userName"].toString(), "林晚舟");
        QCOMPARE(greetings[1]["fromuid"], platform::writers().first().id.toUtf8());
    }
}

void TestChatPushes::agentHearsOfCustomersAndOfLogins()
{
    Platform platform({});
    QVERIFY(platform.listen());
    QCOMPARE(platform.console("push customer 订单到了吗"), "waits for 13800000001");
    Client client(platform);
    const QJsonObject notice{{"msgDTO", QJsonObject{{"UserId", "somebody else"}, {"Message", "我上线啦！"}}}};
    for (const auto &[account, password] : {std::pair{"ashu", "lanwan3"}, {"13800000001", "lanwan1"}}) {
        client.login("/login", account, password);
        QCOMPARE(client.send("POST", "/send-to-owner", notice).status, 200);
    }

    const QList<Packet> waited =
        BarePhone(platform, platform::serviceAgentId(platform.world()).toUtf8()).messages();
    QCOMPARE(waited.size(), 2);
    QCOMPARE(documentOf(waited[0])["Source"].toInt(), 1);
    QCOMPARE(documentOf(waited[0])["sceneType"].toString(), platform::serviceScenes().first().id);
    QCOMPARE(documentOf(waited[1])["sceneType"], QJsonValue(""));
    QCOMPARE(documentOf(waited[1])["fromid"].toString(),
             platform.world().the<platform::Accounts>().userOf("ashu"));
}

// A phone takes one whose inner id it knows for a repetition.
void TestChatPushes::eachAdvertisementAndRedPacketIsANewOne()
{
    Platform platform({});
    QVERIFY(platform.listen());
    BarePhone ann(platform, "ann");
    for (const auto &[command, key] :
         {std::pair{"push advertisement 市集", "msgid"}, {"push packet", "msgId"}}) {
        const auto innerId = [&] {
            platform.console(command);
            const QString content = documentOf(ann.messages().last())["Content"].toString();
            return QJsonDocument::fromJson(content.toUtf8())[key].toString();
        };
        QVERIFY2(innerId() != innerId(), command);
    }
}

NEWS_TEST(TestChatPushes)
#include "tst_chatpushes.moc"
