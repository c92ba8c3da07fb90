/*
 * Tests the push side of the chat with phones that speak the packet protocol over TCP. A BarePhone
 * first asks the push port for a router, then registers there and sorts what arrives into answers
 * and messages. Since it acknowledges nothing by itself, the platform's count of waiting messages
 * can be checked against what was sent. Messages come from other phones, from console commands or
 * from HTTP calls, and some tests reopen the data folder to see what was kept.
 */
#include "Client.h"
#include "TestMain.h"

#include <QStringDecoder>
#include <QTemporaryDir>
#include <platform/accounts/People.h>
#include <platform/chat/Directory.h>
#include <platform/coins/Ledger.h>
#include <platform/push/PushMessages.h>

using platform::Packet;
using platform::Platform;

namespace {

// Calls, says the greeting and takes an answer of so many bytes.
platform::PushLine *lineTo(quint16 port, qint64 answerSize, QObject *owner)
{
    auto *socket = new QTcpSocket(owner);
    socket->connectToHost(QHostAddress::LocalHost, port);
    // Eight bytes open the conversation. The answer is raw too, 8 bytes from the push port and 24
    // from the router, and must be skipped so that the PushLine starts at the first packet.
    socket->write(QByteArray(8, '\0'));
    if (!QTest::qWaitFor([&] { return socket->bytesAvailable() >= answerSize; })) qFatal("no greeting");
    socket->skip(answerSize);
    return new platform::PushLine(socket, {});
}

// A registered phone that acknowledges only when it is told to.
class BarePhone : public QObject
{
public:
    // Each step waits for its answer, so the phone is registered once the constructor is done. The
    // first line is left open as a child of this object, while m_line moves on to the router.
    BarePhone(Platform &platform, const QByteArray &user) : m_user(user)
    {
        m_line = listened(lineTo(platform.push().port(), 8, this));
        const quint16 router = ask({{"xns", "XNS_C2N"}, {"cmd", "CONNECT"}})["port"].toUShort();
        m_line = listened(lineTo(router, 24, this));
        ask({{"xns", "XNS_ROUTER"}, {"cmd", "REGISTER_CLIENT"}, {"userid", user}, {"appid", "ours"}});
    }

    void join(const QByteArray &group)
    {
        ask({{"xns", "XNS_SQUARE_MSG"}, {"cmd", "JOIN_SQUARE"}, {"userid", m_user}, {"squareid", group}});
    }
    void write(const QString &to, const QByteArray &id, const QString &document)
    {
        ask({{"xns", "XNS_CHAT_MSG"},
             {"cmd", "SEND_MSG"},
             {"fromuid", m_user},
             {"touid", to.toUtf8()},
             {"appid", "theirs"},
             {"msgid", id},
             {"msg", platform::bodyOf(document)}});
    }
    void say(const QByteArray &group, const QByteArray &id, const QString &document)
    {
        ask({{"xns", "XNS_SQUARE_MSG"},
             {"cmd", "SEND_MSG"},
             {"userid", m_user},
             {"squareid", group},
             {"msgid", id},
             {"msg", platform::bodyOf(document)}});
    }
    // Written without waiting, as ask would take the next answer for its own. A call of messages()
    // afterwards goes down the same line behind it.
    void acknowledge(const Packet &message)
    {
        m_line->write({{"msgtype", message["msgtype"]}, {"msgid", message["msgid"]}, {"fromuid", m_user}});
    }
    // All messages that the platform has sent so far.
    QList<Packet> messages()
    {
        // The question serves as a fence. Packets keep their order on one line, so what the
        // platform wrote before this answer has arrived when the answer has.
        ask({{"xns", "XNS_CHAT_MSG"}, {"cmd", "GET_ONLINE_USER"}});
        return m_messages;
    }

private:
    platform::PushLine *listened(platform::PushLine *line)
    {
        // A packet with a "msg" field is a message and one without it answers a question. Mixing
        // them up would give ask the wrong packet.
        connect(line, &platform::PushLine::arrived, this, [this](const Packet &packet) {
            (packet.contains("msg") ? m_messages : m_answers) << packet;
        });
        return line;
    }
    Packet ask(const Packet &question)
    {
        m_line->write(question);
        // Questions go out one at a time, so the first answer in the list belongs to this one.
        if (!QTest::qWaitFor([this] { return !m_answers.isEmpty(); })) qFatal("no answer");
        return m_answers.takeFirst();
    }

    QByteArray m_user;
    platform::PushLine *m_line = nullptr;
    QList<Packet> m_messages, m_answers;
};

// The text is GB18030, while Qt's JSON parser wants UTF-8. The body is either the document itself
// or an array within an array, whose first element holds the document as a string.
QJsonObject documentOf(const Packet &message)
{
    const QJsonDocument body =
        QJsonDocument::fromJson(QString(QStringDecoder("GB18030")(message["msg"])).toUtf8());
    return body.isObject() ? body.object() : QJsonDocument::fromJson(body[0][0].toString().toUtf8()).object();
}

} // namespace

class TestChatPushes : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void talkAndMembersOutlastARestartButPasswordsAreNotKept();
    void eachUserIsGreetedOnceWhenAskedFor();
    void agentHearsOfCustomersAndOfLogins();
    void eachAdvertisementAndRedPacketIsANewOne();
    void aWriterAnswersEachMessageOnceInItsSceneAndKind();
    void aGroupKeepsItsTalkAndWritersAnswerOnlyWhoIsAloneOrMentionsThem();
    void readingAnAdvertisementIsPaidOnce();
    void peopleNearbyHaveTheAppOfTheirPhone();
};

void TestChatPushes::aWriterAnswersEachMessageOnceInItsSceneAndKind()
{
    Platform platform({});
    QVERIFY(platform.listen());
    BarePhone ann(platform, "ann");
    const QString writer = platform::writers().first().id;
    // The same id is sent twice and may bring one answer. The \n stands in the JSON as a real line
    // break, not as an escape, and the message has to be understood all the same.
    for (int times = 0; times < 2; ++times)
        ann.write(writer, "1", u"{\"type\":1,\"sceneType\":\"desk\",\"message\":\"喂\n周末有什么好去处\"}"_s);
    ann.write(writer, "2", uR"({"type":2,"message":"http://somewhere/voice"})"_s);
    // Goes to a person who is no writer, so nobody answers. Four messages written thus bring two
    // answers.
    ann.write(platform::personIdOf("阿树"), "3", uR"({"type":1,"message":"你好"})"_s);
    const QList<Packet> answers = ann.messages();
    QCOMPARE(answers.size(), 2);
    // The answer carries the app the message was sent with, not "ours", with which the phone
    // registered.
    QCOMPARE(answers[0]["fromAppid"], "theirs");
    QCOMPARE(documentOf(answers[0])["sceneType"], "desk");
    QVERIFY(documentOf(answers[0])["message"].toString().endsWith("/guide"));
    // Messages to a writer are not queued, as no phone would ever fetch them.
    QCOMPARE(platform.push().waiting(writer.toUtf8()), 0);

    const QUrl voice(documentOf(answers[1])["message"].toString());
    // Path and query are enough, because the client puts in its own address and port.
    const QByteArray file = Client(platform).send("GET", voice.path() + '?' + voice.query()).body;
    // AMR has 50 frames a second, here of 32 bytes. The 6 bytes of the file's head vanish in the
    // division: 3 seconds are 4806 bytes, and 4806 / 1600 is 3.
    constexpr int bytesOfASecond = 50 * 32;
    QVERIFY(file.startsWith("#!AMR\n"));
    QCOMPARE(file.size() / bytesOfASecond, documentOf(answers[1])["soundtime"].toInt());
}

void TestChatPushes::aGroupKeepsItsTalkAndWritersAnswerOnlyWhoIsAloneOrMentionsThem()
{
    Platform platform({});
    QVERIFY(platform.listen());
    const QByteArray group = platform::topicGroups().last().id.toUtf8();
    BarePhone ann(platform, "ann"), bob(platform, "bob");
    ann.join(group);
    ann.say(group, "alone", uR"({"type":1,"message":"有人吗"})"_s);
    // The answer comes some time after the question, hence the waiting check. Ann acknowledges
    // nothing, so the number grows with each message to her.
    QTRY_COMPARE(platform.push().waiting("ann"), 1);
    bob.join(group);
    ann.say(group, "together", uR"({"type":1,"message":"你来啦"})"_s);
    // The mention has no "message" field, so the mentions alone have to bring the answer.
    ann.say(group, "mention",
            uR"({"type":1,"userName":"安","content":{"mentions":[{"userId":"%1"}]}})"_s.arg(
                platform::writers().first().id));
    // One more than before, although two messages were said: with Bob in the group, "together"
    // stays unanswered and "mention" does not.
    QTRY_COMPARE(platform.push().waiting("ann"), 2);
    QVERIFY(documentOf(ann.messages().last())["message"].toString().startsWith("@安 "));

    Client client(platform);
    QStringList ids;
    // Each turn asks for what lies before the last id seen. On the first turn the list is empty,
    // value(-1) gives an empty string, and the newest page comes. The end is a null Content; an
    // empty page would fail the check instead of looping for ever.
    for (;;) {
        const QJsonObject body{
            {"msgId", ids.value(ids.size() - 1)}, {"squareId", QString(group)}, {"pageCount", 20}};
        const QJsonValue page = client.call("GetSquareHistoryChat", body).json().value("Content");
        if (page.isNull()) break;
        QVERIFY(!page.toArray().isEmpty());
        for (const QJsonValue entry : page.toArray()) ids << entry["MsgId"].toString();
    }
    // The newest come first. Index 0 is the answer to the mention, so the two messages of Ann
    // before it stand at 1 and 2.
    QCOMPARE(ids.mid(1, 2), QStringList({"mention", "together"}));
    QCOMPARE(ids.size(), 45);
    // Returns how many were removed, so 0 means that no entry was on two pages.
    QCOMPARE(ids.removeDuplicates(), 0);
}

void TestChatPushes::readingAnAdvertisementIsPaidOnce()
{
    Platform platform({});
    QVERIFY(platform.listen());
    const QString reader = platform::personIdOf("阿树");
    BarePhone phone(platform, reader.toUtf8());
    Client client(platform);
    // The login and the phone above must belong to the same person, as the phone gets the
    // advertisement and the client is paid for it.
    client.login("/login", "ashu", "lanwan3");
    const qint64 before = platform.world().the<platform::Ledger>().balance(reader);
    platform.console("push advertisement 新茶上市");
    // Content is JSON written as a string inside the document, so it needs a second parse. The id
    // in there is the one that is paid for, not the packet's own.
    const QJsonValue id = QJsonDocument::fromJson(
        documentOf(phone.messages().value(0))["Content"].toString().toUtf8())["msgid"];
    QList<int> paid;
    // An unknown id brings nothing, the first reading 2 coins and the repetition nothing again.
    for (const QJsonValue &asked : {QJsonValue("made up"), id, id})
        paid << client.call("GoldSubLedger", {{"MsgId", asked}}).json().value("GoldNum").toInt();
    QCOMPARE(paid, QList<int>({0, 2, 0}));
    QCOMPARE(platform.world().the<platform::Ledger>().balance(reader), before + 2);
}

// Or their answers would open a second conversation with whoever has found them from another brand.
void TestChatPushes::peopleNearbyHaveTheAppOfTheirPhone()
{
    Platform platform({});
    QVERIFY(platform.listen());
    // Has to live until the question is asked, because people count as online while their phone is
    // connected.
    const BarePhone ann(platform, "ann");
    const QJsonValue people =
        Client(platform).call("GetOnlineUserCrossApp", {{"appId", "theirs"}}).json()["Content"];
    QHash<QString, QString> apps;
    for (const QJsonValue person : people.toArray())
        apps[person["uId"].toString()] = person["appId"].toString();
    // The question names "theirs", yet Ann is listed with "ours", the app her phone registered
    // with.
    QCOMPARE(apps.value("ann"), "ours");
    QCOMPARE(apps.value(platform::writers().first().id), "theirs"); // a writer answers from any
}

void TestChatPushes::talkAndMembersOutlastARestartButPasswordsAreNotKept()
{
    // Outlives both platforms. The block below closes the first one before the second opens the
    // same folder.
    const QTemporaryDir data;
    {
        Platform platform(data.path());
        QVERIFY(platform.listen());
        BarePhone ann(platform, "ann"), bob(platform, "bob");
        for (BarePhone *member : {&ann, &bob}) member->join(platform::topicGroups().last().id.toUtf8());
        QCOMPARE(platform.console("push group 今晚有月亮🌙"), "sent to 2 users");
        // The members share one message id, though each has a copy that waits on its own.
        QCOMPARE(ann.messages().value(0)["msgid"], bob.messages().value(0)["msgid"]);
        // The second acknowledgement must not take away another message: of two waiting, Bob's is
        // left.
        for (int times = 0; times < 2; ++times) ann.acknowledge(ann.messages().first());
        // Asking again also makes sure that the acknowledgements were handled before the count
        // below. The message is not sent a second time.
        QCOMPARE(ann.messages().size(), 1);
        QCOMPARE(platform.push().waiting(), 1);
        QVERIFY(platform.console("push password ashu secret2").startsWith("sent"));
    }
    Platform platform(data.path());
    QVERIFY(platform.listen());
    QCOMPARE(BarePhone(platform, "ann").messages().size(), 0);
    // Bob never acknowledged his message, so the new platform sends it as soon as he registers.
    // The moon shows that characters beyond the basic plane survive storage and GB18030.
    const QList<Packet> waited = BarePhone(platform, "bob").messages();
    QCOMPARE(waited.size(), 1);
    QCOMPARE(documentOf(waited.first())["message"].toString(), "今晚有月亮🌙");
    // Both phones are gone by now, so the two users come from the stored membership.
    QCOMPARE(platform.console("push group 还在吗"), "sent to 2 users");
}

void TestChatPushes::eachUserIsGreetedOnceWhenAskedFor()
{
    Platform platform({});
    QVERIFY(platform.listen());
    // Greetings are off until the console turns them on, so Ann gets none.
    QCOMPARE(BarePhone(platform, "ann").messages().size(), 0);
    platform.console("greetings on");
    // Bob acknowledges nothing, so his second phone gets the same two again. Greeting him at each
    // registration would make four.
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
    // Nobody has registered a phone yet, so the message is queued and comes first in the list
    // below.
    QCOMPARE(platform.console("push customer 订单到了吗"), "waits for 13800000001");
    Client client(platform);
    // The UserId names somebody else on purpose. The message that arrives bears the id of the
    // account logged in, so the sender is not taken from the body.
    const QJsonObject notice{{"msgDTO", QJsonObject{{"UserId", "somebody else"}, {"Message", "我上线啦！"}}}};
    for (const auto &[account, password] : {std::pair{"ashu", "lanwan3"}, {"13800000001", "lanwan1"}}) {
        client.login("/login", account, password);
        QCOMPARE(client.send("POST", "/send-to-owner", notice).status, 200);
    }

    const QList<Packet> waited =
        BarePhone(platform, platform::serviceAgentId(platform.world()).toUtf8()).messages();
    // Both accounts send the notice, but one message of a login waits, and it is from ashu. The
    // other one is the customer's message from the console.
    QCOMPARE(waited.size(), 2);
    QCOMPARE(documentOf(waited[0])["Source"].toInt(), 1);
    QCOMPARE(documentOf(waited[0])["sceneType"].toString(), platform::serviceScenes().first().id);
    // The field must be there and empty; a missing one would be undefined and not equal to this.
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
    // The two kinds spell the key of their inner id differently, "msgid" and "msgId".
    for (const auto &[command, key] :
         {std::pair{"push advertisement 市集", "msgid"}, {"push packet", "msgId"}}) {
        // Each call pushes a new message and reads the newest, so the comparison below sends two.
        // It holds in whichever order its sides are evaluated.
        const auto innerId = [&] {
            platform.console(command);
            const QString content = documentOf(ann.messages().last())["Content"].toString();
            return QJsonDocument::fromJson(content.toUtf8())[key].toString();
        };
        QVERIFY2(innerId() != innerId(), command);
    }
    // It files the answer to a reply under the first advertisement of that id.
    QVERIFY(documentOf(ann.messages()[0])["Id"] != documentOf(ann.messages()[1])["Id"]);
}

NEWS_TEST(TestChatPushes)
#include "tst_chatpushes.moc"
