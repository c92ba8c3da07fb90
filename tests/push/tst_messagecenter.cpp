/*
 * Runs the shared message center against a real router on loopback and checks what comes in, what
 * goes out and when the connection is renewed. A packet given to the router travels over the
 * socket to the center, which decodes it, may call a handler for its type, tell the delegate and
 * post a notification, and acknowledges it. Handlers and the delegate write to m_told, the
 * notification observer to m_posted, and waiting() falls to 0 once the router holds nothing
 * unacknowledged. beforeEach leaves "ann" registered and both lists empty, and the tests count
 * from there.
 */
#include "TestMain.h"

#include <QJsonArray>
#include <QSignalSpy>
#include <kit/NotificationCenter.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Alert.h>
#include <kit/network/Reachability.h>
#include <platform/push/PushMessages.h>
#include <platform/push/PushService.h>
#include <push/ZVMessageCenterApi.h>
#include <session/SessionNames.h>

using platform::Packet;

namespace {

// In milliseconds, as Clock::advance takes them: 60 * 60 * 1000.
constexpr int hour = 3'600'000;

ZVMessageCenterApi &center() { return ZVMessageCenterApi::shareInstance(); }

// Names no sender; a test that needs one inserts fromuid itself.
Packet message(const QByteArray &type, const QByteArray &body = "[]")
{
    return {{"xns", "X"}, {"cmd", "PUSH_MSG"}, {"msgtype", type}, {"msg", body}};
}

// Presses a button of the upgrade alert, when a notice raises one.
bool announces(UpgradeNotice &notice, const QString &record, int button = 0)
{
    ZVMessageEntity entity;
    // A decoded body is a list whose first element is a JSON document in a string, so the record
    // goes in as text.
    entity.msgBodyArr = QJsonArray{record};
    notice.check(entity);
    Alert *alert = Alert::current();
    if (alert) alert->press(button);
    // Only tells whether an alert was raised; the pointer is not followed after the press.
    return alert;
}

} // namespace

// The message centre, registered as "ann" with the local platform's router.
class TestMessageCenter : public NewsTest, public ZVMessageCenterDelegate
{
    Q_OBJECT
    void beforeEach() override;

private Q_SLOTS:
    void cleanup();
    void messageIsDecodedAcknowledgedAndHandedOut();
    void messageThatCouldNotBeKeptComesAgain();
    void messageForAUserWhoHasLeftWaits();
    void upgradeReachesItsHandlerOnly();
    void onlyThePlatformIsObeyed();
    void talkIsShownWhateverItsType();
    void commandsLeaveWithTheirAttributes();
    void routerForwardsUnderTheSendersId();
    void refusedStartsLeaveTheChannelAlone();
    void heartBeatsEveryTenSeconds();
    void tellsOfEachRegistrationAndItsEnd();
    void returningNetworkRenewsOnlyAnOldConnection();
    void versionIsAnnouncedOnceADay();
    void upgradeOpensOnlyManifestsOfSafeSchemes();

private:
    void ZVMessageCenterMessage(const ZVMessageEntity &message) override
    {
        m_told << "delegate " + message.msgtype;
    }
    int start()
    {
        return center().StartwithServer("127.0.0.1", QString::number(m_router->port()), "ann", "app");
    }
    QList<Packet> received() const;

    std::unique_ptr<platform::PushService> m_router;
    // Entities in order of arrival, answers to commands included, so a test that registers another
    // user finds that answer here too.
    QList<ZVMessageEntity> m_posted;
    // The "delegate " prefix tells the delegate's entries from those the handlers write.
    QStringList m_told;
};

void TestMessageCenter::beforeEach()
{
    // Noon on a halted clock: heartbeats, the age of a connection and the change of day depend
    // only on what a test advances.
    Clock::stopAt(QDateTime({2026, 3, 7}, {12, 0}));
    m_router = std::make_unique<platform::PushService>();
    QVERIFY(m_router->listen());
    // Observed before the start, or the answer to the registration could be missed.
    NotificationCenter::instance().observe(
        Notifications::pushMessage, m_router.get(), [this](const Notification &posted) {
            m_posted << posted.userInfo["message"].value<ZVMessageEntity>();
        });
    center().client().setPatience({.beforeStart = 0, .pause = 10});
    center().SetDelegate(this);
    QCOMPARE(start(), 0);
    // Waiting for this answer proves that the connection is up. It is taken out, and the router
    // forgets the registration packet, so that tests count from zero.
    QTRY_COMPARE(m_posted.size(), 1);
    QCOMPARE(m_posted.takeFirst().cmd, "REGISTER_CLIENT");
    m_told.clear();
    m_router->forgetReceived();
}

void TestMessageCenter::cleanup()
{
    // The center outlives each test, so its socket is closed while the router still stands.
    center().closeSocket();
    m_router.reset();
    m_posted.clear();
}

QList<Packet> TestMessageCenter::received() const
{
    QList<Packet> packets = m_router->received();
    // The packid is a number the tests cannot foretell, so it comes off before whole packets are
    // compared.
    for (Packet &packet : packets) packet.remove("packid");
    return packets;
}

void TestMessageCenter::messageIsDecodedAcknowledgedAndHandedOut()
{
    // Only the second handler may run: a later one takes over the key, while an empty one is
    // ignored and does not remove it.
    center().RegisterCallBackForKey("T", [this](const auto &) { m_told << "replaced"; });
    center().RegisterCallBackForKey("T", [this](const auto &message) { m_told << "handler " + message.msg; });
    center().RegisterCallBackForKey("T", {});
    // GB18030 bytes: d6 d0 is the first character, 3e is the '>', and the last four bytes together
    // are the emoji, which a plain two-byte decoding would miss.
    Packet packet = message("T", QByteArray::fromHex("d6d03e9439fc36"));
    // The squareid is a lone lead byte, which cannot be decoded and has to arrive as an empty
    // string without spoiling the rest.
    packet.insert({{"fromuid", "bob"}, {"appid", "other"}, {"ProductType", "4"}, {"squareid", "\x81"}});
    m_router->send(packet);
    QTRY_COMPARE(m_router->waiting(), 0);

    QCOMPARE(m_told, QStringList({"handler 中>😀", "delegate T"}));
    QCOMPARE(m_posted.size(), 1);
    const ZVMessageEntity &entity = m_posted.first();
    QVERIFY(entity.fromuid == "bob" && entity.productType == "4" && entity.squareid.isEmpty());
    // The acknowledgement carries the receiver's own ids, not the packet's: "bob" and "other" give
    // way to "ann" and "app", and it is addressed to "0". ProductType is echoed, and
    // ProductSecondType goes out empty although the packet had none.
    const Packet acknowledgement{{"xns", "X"},
                                 {"cmd", "PUSH_MSG"},
                                 {"msgtype", "T"},
                                 {"fromuid", "ann"},
                                 {"touid", "0"},
                                 {"appid", "app"},
                                 {"msgid", entity.msgid.toUtf8()},
                                 {"ProductType", "4"},
                                 {"ProductSecondType", ""}};
    QCOMPARE(received(), QList<Packet>{acknowledgement});
}

void TestMessageCenter::messageThatCouldNotBeKeptComesAgain()
{
    bool diskIsFull = true;
    QStringList kept;
    NotificationCenter::instance().observe(
        Notifications::pushMessage, m_router.get(), [&](const Notification &posted) {
            const auto entity = posted.userInfo["message"].value<ZVMessageEntity>();
            if (entity.msgtype != "CHAT") return;
            // Only the first CHAT finds the disk full, since exchange clears the flag as it reads
            // it. The withheld acknowledgement concerns just the message being handed out, so
            // "second" is still acknowledged.
            if (std::exchange(diskIsFull, false)) return center().withholdAcknowledgement();
            kept << entity.msg;
        });
    m_router->send(message("CHAT", "first"));
    m_router->send(message("CHAT", "second"));
    QTRY_COMPARE(received().size(), 1);
    QCOMPARE(received().first().value("msgid"), m_posted.last().msgid.toUtf8());
    QCOMPARE(m_router->waiting(), 1);

    // A new registration makes the router send again what it still holds, which is why "first"
    // ends up behind "second".
    center().client().restart();
    QTRY_COMPARE(m_router->waiting(), 0);
    QCOMPARE(kept, QStringList({"second", "first"}));
}

void TestMessageCenter::messageForAUserWhoHasLeftWaits()
{
    // The user changes in the middle of handling, when LATE may already have been read from the
    // socket. It was meant for ann, so it must be neither shown nor acknowledged while only bob is
    // there.
    center().RegisterCallBackForKey("LEAVE", [](const auto &) {
        center().RemoveAppwithUserId("ann", "app");
        center().AddAppwithUserId("bob", "app");
    });
    for (const char *type : {"LEAVE", "LATE"}) m_router->send(message(type)); // arrive together
    QTRY_COMPARE(m_router->users(), QList<QByteArray>{"bob"});
    QTRY_COMPARE(m_router->waiting(), 1);
    QVERIFY(!m_told.contains("delegate LATE"));
    // Once ann is registered again the router delivers what it kept for her.
    center().AddAppwithUserId("ann", "app");
    QTRY_COMPARE(m_router->waiting(), 0);
    QVERIFY(m_told.contains("delegate LATE"));
}

// The message raises the alert and runs its handler, but neither the delegate nor the pushMessage
// observers get to see it.
void TestMessageCenter::upgradeReachesItsHandlerOnly()
{
    center().RegisterCallBackForKey("UP_MSG", [this](const auto &) { m_told << "handler"; });
    m_router->send(message("UP_MSG", platform::wrapped(R"({"VersionCode":"7","Message":"更快"})")));
    QTRY_VERIFY(Alert::current());
    QCOMPARE(Alert::current()->message(), "更快");
    Alert::current()->dismiss();
    QCOMPARE(m_told, QStringList{"handler"});
    QVERIFY(m_posted.isEmpty());
}

void TestMessageCenter::onlyThePlatformIsObeyed()
{
    const QByteArrayList obeyed{"USER_MSG", "BUSI_MSG", "UP_MSG", "ANY"};
    for (const QByteArray &type : obeyed)
        center().RegisterCallBackForKey(type, [this](const auto &message) { m_told << message.msgtype; });
    const auto sendAll = [&](const QByteArray &sender) {
        for (const QByteArray &type : obeyed) {
            Packet packet = message(type, platform::wrapped(R"({"Url":"https://a.localhost/a.plist"})"));
            packet.insert({{"fromuid", sender}, {"xns", "XNS_CLIENT_MSG"}});
            m_router->send(packet);
        }
    };
    sendAll("bob");
    sendAll("安"); // in UTF-8, which cannot be read here
    // Refused messages are acknowledged all the same, or the router would go on holding them.
    QTRY_COMPARE(m_router->waiting(), 0);
    QVERIFY(m_told.isEmpty() && m_posted.isEmpty() && !Alert::current());

    // A counterpart to the refusals: this type is shown even when a user sends it in the same
    // namespace.
    Packet praise = message("SQUARE_MSG");
    praise.insert({{"fromuid", "bob"}, {"xns", "XNS_CLIENT_MSG"}});
    m_router->send(praise);
    sendAll("0");
    QTRY_COMPARE(m_router->waiting(), 0);
    // Five were sent since the check above, and UP_MSG is not posted: SQUARE_MSG, USER_MSG,
    // BUSI_MSG and ANY make 4.
    QCOMPARE(m_posted.size(), 4);
    QVERIFY(m_told.contains("delegate SQUARE_MSG") && m_told.contains("UP_MSG") && Alert::current());
    Alert::current()->dismiss();
}

// An advertisement has a sender too, who is answered.
void TestMessageCenter::talkIsShownWhateverItsType()
{
    center().RegisterCallBackForKey("BUSI_MSG", [this](const auto &) { m_told << "obeyed"; });
    const auto send = [&](const Packet &more) {
        Packet packet = message("BUSI_MSG", platform::wrapped(R"({"Code":"AdJQYX"})"));
        // Values in more replace those already set, so a case can change msg, msgtype or cmd as
        // well as xns.
        packet.insert(more);
        packet["fromuid"] = "bob";
        m_router->send(packet);
    };
    send({{"xns", "XNS_CHAT_MSG"}});
    send({{"xns", "XNS_CHAT_MSG"}, {"cmd", "Business_Push_Msg"}});
    send({{"xns", "XNS_SQUARE_MSG"}});
    send({{"xns", "XNS_CLIENT_MSG"}});
    send({{"xns", "XNS_CLIENT_MSG"}, {"msg", platform::wrapped(R"({"Code":"WRC003"})")}});
    send({{"xns", "XNS_CHAT_MSG"}, {"msgtype", "UP_MSG"}});
    send({{"xns", "XNS_CHAT_MSG"}, {"cmd", "SEND_MSG"}}); // a text of this phone was taken
    QTRY_COMPARE(m_router->waiting(), 0);
    // Five of the seven are handed out. None runs the BUSI_MSG handler, and the one marked UP_MSG
    // raises no alert, because it came as chat.
    QCOMPARE(m_posted.size(), 5);
    QVERIFY(!m_told.contains("obeyed") && !Alert::current());
}

void TestMessageCenter::commandsLeaveWithTheirAttributes()
{
    // In order: sender, text, receiver, app, sender's app and message id, as the expected lines
    // show.
    const PushChannel::Letter letter{"安", "中", "to", "app", "from", "id"};
    const auto sendAll = [&] {
        ZVMessageCenterApi &api = center();
        return QList<int>{api.SendMessageToUserid(letter),           api.SendAdMessageToUserid(letter),
                          api.GetAllLinContactsToUserid("u", "app"), api.GetGroupChatWithUserId("u", "s"),
                          api.QuitGroupChatWithUserId("u", "s"),     api.SendGroupChatWithUserid(letter),
                          api.RegisterTokenAppId("app", "u", "t"),   api.RemoveTokenAppId("app", "u")};
    };
    // The text leaves in GB bytes, d6 d0 here, while the user id keeps its UTF-8 bytes. Attributes
    // stand in key order, capitals before small letters, and each line answers the call at the
    // same place in sendAll.
    const QByteArrayList expected{
        "appid=app cmd=SEND_MSG fromAppid=from fromuid=安 msg=\xd6\xd0 msgid=id touid=to xns=XNS_CHAT_MSG",
        "ProductSecondType=2 ProductType=4 appid=app cmd=Business_Send_Msg fromAppid=from fromuid=安 msg=\xd6\xd0 msgid=id touid=to xns=XNS_CHAT_MSG",
        "appid=app cmd=GET_ONLINE_USER fromuid=u touid=0 xns=XNS_CHAT_MSG",
        "cmd=JOIN_SQUARE squareid=s userid=u xns=XNS_SQUARE_MSG",
        "cmd=QUIT_SQUARE squareid=s userid=u xns=XNS_SQUARE_MSG",
        "appid=app cmd=SEND_MSG msg=\xd6\xd0 msgid=id squareid=to userid=安 xns=XNS_SQUARE_MSG",
        "appid=app clienttype=2 cmd=REGISTER_TOKEN token=t userid=u xns=XNS_ROUTER",
        "appid=app clienttype=2 cmd=REMOVE_TOKEN userid=u xns=XNS_ROUTER"};
    // Each command returns 1 when it was handed to an open connection and 0 once the socket is
    // closed.
    QCOMPARE(sendAll(), QList<int>(8, 1));
    QTRY_COMPARE(received().size(), 8);
    QByteArrayList sent;
    for (const Packet &packet : received()) {
        QByteArrayList attributes;
        for (const auto &[key, value] : packet.asKeyValueRange()) attributes << key + '=' + value;
        sent << attributes.join(' ');
    }
    QCOMPARE(sent, expected);
    center().closeSocket();
    QCOMPARE(sendAll(), QList<int>(8, 0));
}

void TestMessageCenter::routerForwardsUnderTheSendersId()
{
    center().AddAppwithUserId("bob", "app");
    center().SendMessageToUserid({"ann", "你好", "bob", "app", "app", "1"});
    // Nobody is registered under this id yet, so the router confirms the message to ann and keeps
    // it.
    center().SendMessageToUserid({"ann", "有人吗", "nobody", "app", "app", "2"});
    center().GetGroupChatWithUserId("ann", "group");
    center().GetGroupChatWithUserId("bob", "group");
    center().SendGroupChatWithUserid({"ann", "大家好", "group", "app", "app", "3"});
    // Asked last, so that its answer marks the end of the traffic before it.
    center().GetAllLinContactsToUserid("ann", "app");
    QTRY_VERIFY(!m_posted.isEmpty() && m_posted.last().cmd == "GET_ONLINE_USER");
    QCOMPARE(m_posted.takeLast().userids.toArray().size(), 2);
    QStringList answers;
    // The first entity is the answer to bob's registration and is skipped.
    for (const ZVMessageEntity &entity : m_posted.mid(1))
        answers << (entity.cmd == "PUSH_MSG" ? entity.xns + ' ' + entity.fromuid + '>' + entity.touid + ' ' +
                                                   entity.msgid + entity.msg
                                             : entity.cmd + ' ' + entity.ret + ' ' + entity.msgid);
    // The sender's confirmation comes before the forwarded copy. Chat text arrives wrapped in two
    // lists and group text bare, and the group message goes to bob alone, not back to ann.
    QCOMPARE(answers, QStringList({"SEND_MSG 1 1", R"(XNS_CHAT_MSG ann>bob 1[["你好"]])", "SEND_MSG 1 2",
                                   "JOIN_SQUARE 1 ", "JOIN_SQUARE 1 ", "SEND_MSG 1 3",
                                   "XNS_SQUARE_MSG ann>bob 3大家好"}));
    QTRY_COMPARE(m_router->waiting(), 1);
    center().AddAppwithUserId("nobody", "app");
    QTRY_COMPARE(m_router->waiting(), 0);
    QCOMPARE(m_posted.last().fromuid + m_posted.last().msg, R"(ann[["有人吗"]])");
}

void TestMessageCenter::refusedStartsLeaveTheChannelAlone()
{
    // An empty user id is refused with an alert, and the running channel stays as it was.
    QCOMPARE(center().StartwithServer("127.0.0.1", "1", {}, "app"), -1);
    QVERIFY(Alert::current() && center().isRun());
    QCOMPARE(Alert::current()->message(), "链接数据失败，请检查网络");
    Alert::current()->dismiss();
    // Complete values are refused as well while the channel is up. isRun() then says false, yet
    // the client keeps its connection.
    QCOMPARE(start(), -1);
    QVERIFY(!center().isRun() && center().client().isConnected());

    center().closeSocket();
    // Without arguments the start goes by the settings given earlier. The router had forgotten the
    // first registration, so the count is 1.
    QCOMPARE(center().start(), 0);
    QTRY_COMPARE(m_router->received("REGISTER_CLIENT").size(), 1);
}

void TestMessageCenter::heartBeatsEveryTenSeconds()
{
    start(); // makes no second timer
    // Beats fall at 10,000 and 20,000 ms, and the third would need one millisecond more. A second
    // timer would bring the count to 4.
    Clock::advance(29'999);
    center().RemoveTokenAppId("app", "ann"); // arrives behind them
    QTRY_COMPARE(received().size(), 1);
    QCOMPARE(m_router->heartbeats(), 2);
}

void TestMessageCenter::tellsOfEachRegistrationAndItsEnd()
{
    QStringList told;
    const auto note = [&told](const Notification &posted) { told << posted.name.text; };
    for (const NotificationName name : {Notifications::pushRegistered, Notifications::pushEnded})
        NotificationCenter::instance().observe(name, m_router.get(), note);
    // A restart ends the old registration before it makes the new one, while closing the socket
    // below adds only an end.
    center().client().restart();
    QTRY_COMPARE(told, QStringList({"ZVPushEnded", "ZVPushRegistered"}));
    center().closeSocket();
    QTRY_COMPARE(told.size(), 3);
    QCOMPARE(told.last(), "ZVPushEnded");
}

void TestMessageCenter::returningNetworkRenewsOnlyAnOldConnection()
{
    const QString host = "127.0.0.1:" + QString::number(m_router->port());
    center().AddAppwithUserId("bob", "app");
    center().RemoveAppwithUserId("ann", "app");
    // The clock has stood still since the registration, so the connection counts as fresh and is
    // kept.
    Q_EMIT Reachability::instance().returned(host);
    QVERIFY(center().client().isConnected());
    QTRY_COMPARE(m_router->users(), QByteArrayList{"bob"});

    Clock::advance(60'000);
    // Now the connection is old, but the news concerns another host.
    Q_EMIT Reachability::instance().returned("another.localhost");
    QVERIFY(center().client().isConnected());
    // Set up only now, so that it counts just the registration of the renewed connection.
    QSignalSpy registered(m_router.get(), &platform::PushService::registered);
    Q_EMIT Reachability::instance().returned(host);
    QTRY_COMPARE(registered.size(), 1);
    // The renewal registers the users of the moment, not the one the center was started with.
    QCOMPARE(m_router->users(), QByteArrayList{"bob"});
}

void TestMessageCenter::versionIsAnnouncedOnceADay()
{
    center().closeSocket();
    UpgradeNotice notice;
    notice.SetAppVersion("3.2");
    const QString newer = R"({"VersionCode":"9.9"})";
    // The version already installed, text that is no JSON and JSON that is no object all stay
    // silent.
    for (const char *record : {R"({"VersionCode":"3.2"})", "no JSON", "[1]"})
        QVERIFY(!announces(notice, record));
    QVERIFY(announces(notice, newer));
    // 23:00 on the same day. One more hour begins a new calendar day, so 12 hours are enough and
    // not 24.
    Clock::advance(11 * hour);
    QVERIFY(!announces(notice, newer));
    Clock::advance(hour); // midnight
    // Button 1 does not mark the version as announced for the day, so the next line gets its alert
    // at once; button 0 does mark it, as the check at 23:00 showed.
    QVERIFY(announces(notice, newer, 1));
    QVERIFY(announces(notice, newer));
    QVERIFY(announces(notice, "{}")); // without a version: each time, and the last one is forgotten
    QVERIFY(announces(notice, "{}"));
    QVERIFY(announces(notice, newer));
}

void TestMessageCenter::upgradeOpensOnlyManifestsOfSafeSchemes()
{
    UpgradeNotice notice;
    const QStringList safe{"https://a.localhost/a.plist",
                           "itms-services://?action=download-manifest&url=a.plist"};
    const QString others = ";https://a.localhost/a.html;file:///a.plist;mailto:a.plist;x;";
    // Joining puts the four unfit entries between the two fit ones, so a refused entry must not
    // stop those behind it. Button 1 is the one that opens the addresses, in the order of the
    // list.
    QVERIFY(announces(notice, R"({"Url":")" + safe.join(others) + "\"}", 1));
    QCOMPARE(OutsideApps::opened(), safe);
    QVERIFY(!OutsideApps::canOpen(safe.last())); // for nobody else
}

NEWS_TEST(TestMessageCenter)
#include "tst_messagecenter.moc"
