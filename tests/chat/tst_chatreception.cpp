/*
 * Pushes messages into the chat the way the push channel delivers them and checks what remains in
 * the store, the unread counters, the sounds and the announcements. The result of a push tells
 * whether the message was acknowledged, and told() hands over the announcements since it was last
 * read. The function everything takes a snapshot for the cases where nothing may change. Markers
 * say which conversation or list is open and so decide between counting and announcing to the open
 * screen; they must be set before the push.
 */
#include "ReceivingStand.h"
#include "TestMain.h"

#include <QImage>
#include <core/doors/AdvertisingDoors.h>
#include <platform/server/World.h>

namespace {

// Names of the announcements as told() reports them. Which one comes shows whether the chat took
// the conversation for open or left it to the lists.
const QString forConversation = "NRTGetNewMsgNotifaction", forLists = "NRTGetNewMsgNotifaction2";
const QString adForConversation = "NRTGetAdNewMsNotifaction";
// In the order in which they are announced; the comparisons depend on it.
const QStringList adForLists{"NRTGetAdNewMsNotifaction2", "NRTGetAdNewMsNotifaction3"};

// Takes the last of the records, so at least one advertisement must have been stored before.
SMEncAdv newestAdvertisement() { return SMCoreDataUtile::AllAdUsers().last(); }

QList<SMEncAdvChat> adRows()
{
    // The rows come oldest first, so index 0 is the first message pushed. The limit lies far above
    // what a test stores.
    return chatStore().newestMessages<SMEncAdvChat>(newestAdvertisement().id, 100);
}

int adUnread() { return UnreadCounters::advertisements().count(newestAdvertisement().unreadKey()); }

// All that a message can change.
auto everything()
{
    // The tuple deduces value types, so it holds copies and a snapshot stays as it was while the
    // store goes on changing. Announcements are not part of it and are checked separately.
    return std::tuple{SMCoreDataUtile::AllUsers(),
                      SMCoreDataUtile::AllAdUsers(),
                      ReceivingStand::savedMessages(),
                      UnreadCounters::conversations().all(),
                      UnreadCounters::advertisements().all(),
                      SystemSounds::played(),
                      LocalNotifications::instance().pending().size()};
}

} // namespace

// What the messages of the push channel leave in the chat's store.
class TestChatReception : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void eachKindIsSavedOnceBeforeItIsAcknowledged_data();
    void eachKindIsSavedOnceBeforeItIsAcknowledged();
    // The same kinds serve both tests, so a row added there is also tried with another reader.
    void messageForAnotherReaderWaits_data() { eachKindIsSavedOnceBeforeItIsAcknowledged_data(); }
    void messageForAnotherReaderWaits();
    void whatCannotBeUsedIsAcknowledgedAndLeavesNothing_data();
    void whatCannotBeUsedIsAcknowledgedAndLeavesNothing();
    void answersOfThePushServiceAreAnnounced();
    void typesBecomeRows_data();
    void typesBecomeRows();
    void oddCharactersHarmNeitherStoreNorSettings_data();
    void oddCharactersHarmNeitherStoreNorSettings();
    void sceneAndAppTellConversationsApart();
    void whoNamesNoAppUsesThisOne();
    void onlyTheOpenConversationIsNotCounted();
    void customersAreSummedUpAndFormerAgentsDropped();
    void deskIsKnownThoughTheLaunchHadNoNetwork();
    void systemTellsOfArrivals();
    void groupSoundsAndCountsUnlessItIsOpen();
    void advertisementIsKeptWhateverBecomesOfItsPicture();
    void guestsAdvertisementIsAdoptedOnce();
    void guestsMarksGoOverToTheAccount();
    void repliesGoToTheSideThatTheyAreFor();
    void redPacketNotifiesAndOpensTheWallet();
    void escapesAreDecodedAsFarAsTheTextStaysJson();
};

void TestChatReception::eachKindIsSavedOnceBeforeItIsAcknowledged_data()
{
    QTest::addColumn<Attributes>("message");
    // The fixed msgid makes a second push of the row a repetition; without it the test could not
    // tell a repeated message from a new one.
    const auto talk = [](const QJsonObject &more) {
        return Attributes{
            {"xns", "XNS_CHAT_MSG"}, {"msgid", "same"}, {"msg", listed(ReceivingStand::document(more))}};
    };
    // The helper's reply is given the same fixed id as the conversations have.
    Attributes reply = adReply({});
    reply["msgid"] = "same";
    QTest::newRow("person") << talk({});
    QTest::newRow("system") << talk({{"sceneType", "system_msg"}});
    QTest::newRow("group") << Attributes{{"xns", "XNS_SQUARE_MSG"},
                                         {"squareid", "club"},
                                         {"msgid", "same"},
                                         {"msg", ReceivingStand::document({})}};
    QTest::newRow("advertisement") << advertisement({{"text", "新茶"}});
    QTest::newRow("reply") << reply;
    // A red packet carries its id in the body and not among the attributes.
    QTest::newRow("red packet") << redPacket({{"msgId", "packet"}});
}

void TestChatReception::eachKindIsSavedOnceBeforeItIsAcknowledged()
{
    QFETCH(Attributes, message);
    ReceivingStand stand;
    QVERIFY(SMCoreDataUtile::AllUsers().isEmpty());
    // A connection of the test's own to the store's file, so it can disturb the saving and read
    // what has really been written.
    Database file(SMCoreDataUtile::persistentStoreCoordinator());
    // The trigger aborts each insertion into the table, as if there were no room left.
    QVERIFY(
        file.execute("create trigger full before insert on objects begin select raise(abort, 'full'); end"));
    // What could not be saved must not be acknowledged.
    QVERIFY(!stand.push(message));
    // The announcement goes out although saving failed. Reading it also empties the list for the
    // check at the end.
    QVERIFY(!stand.told().isEmpty());
    // The repetition is refused too: having seen the message before does not count as having saved
    // it.
    QVERIFY(!stand.push(message));

    QVERIFY(file.execute("drop trigger full"));
    QVERIFY(stand.push(message));
    // Read from the file and not through the chat, so the row was on disk by the time the message
    // was acknowledged.
    QVERIFY(file.query("select id from objects").next());
    // A push with ProductSecondType 3 counts and notifies but leaves no message row; the other
    // kinds leave one.
    QCOMPARE(stand.savedMessages(), message["ProductSecondType"] == "3" ? 0 : 1);
    // Three attempts have been made, and each counter still stands at one.
    for (const QVariant &count : UnreadCounters::conversations().all()) QCOMPARE(count, "1");

    const auto before = everything();
    // Opens the store again as a launch does, so the repetition has to be recognised from what was
    // saved and not from memory.
    ZVCommunicationApi::makeChatStore();
    // The time moves on, so a row or conversation written again would differ from the snapshot.
    Clock::advance(5'000);
    // A repetition is acknowledged, since its first copy is stored, and changes nothing.
    QVERIFY(stand.push(message));
    QVERIFY(everything() == before);
    // Nothing has been announced since the first attempt, neither by the later tries nor by the
    // repetition.
    QCOMPARE(stand.told(), QStringList());
}

void TestChatReception::messageForAnotherReaderWaits()
{
    QFETCH(Attributes, message);
    ReceivingStand stand;
    stand.logIn("ashu");
    const auto before = everything();
    // The message is addressed to the reader who is no longer logged in. It stays unacknowledged
    // and leaves no trace with ashu.
    QVERIFY(!stand.push(message, {{"touid", "reader"}}));
    QVERIFY(everything() == before);
}

void TestChatReception::whatCannotBeUsedIsAcknowledgedAndLeavesNothing_data()
{
    QTest::addColumn<Attributes>("message");
    // Completes the attributes of a conversation's message around the given body, so a row names
    // just what is wrong with it.
    const auto row = [](const char *name, const QString &body, Attributes more = {}) {
        more.insert({{"xns", "XNS_CHAT_MSG"}, {"msg", body}});
        QTest::newRow(name) << more;
    };
    // A usable message whose text must not appear in a warning. The rows that contain it are
    // refused for their attributes, not for their body.
    const QString secret = ReceivingStand::document({{"message", "secret"}});
    row("no JSON", listed("secret"));
    row("no body", {});
    // Members are present but have the wrong types: an array, an object and null where texts or
    // numbers are expected.
    row("values of other types", listed(R"({"type":[1],"fromid":{"secret":1},"message":null})"));
    row("to be ignored", listed(ReceivingStand::document({{"type", "10"}})));
    row("for the square", listed(secret), {{"msgtype", "SQUARE_MSG"}});
    // The attribute names another sender than the message does, so the message is not taken as
    // ann's.
    row("signed by another", listed(secret), {{"fromuid", "bob"}});
    row("signed unreadably", listed(secret), {{"unreadable", "1"}});
    // The reader's own words coming back from a group. With an empty appid such a message is kept,
    // as groupSoundsAndCountsUnlessItIsOpen shows.
    QTest::newRow("own in a group") << Attributes{{"xns", "XNS_SQUARE_MSG"},
                                                  {"squareid", "club"},
                                                  {"appid", "app"},
                                                  {"msg", ReceivingStand::document({{"fromid", "reader"}})}};
    QTest::newRow("reply of nobody") << adReply({{"fromid", "ab"}});
    QTest::newRow("another code") << adPush("Other", "2", "{}");
    QTest::newRow("advertisement that is no JSON") << adPush("AdJQYX", "2", "secret");
    QTest::newRow("red packet without an id") << redPacket({{"message", "secret"}});
}

void TestChatReception::whatCannotBeUsedIsAcknowledgedAndLeavesNothing()
{
    QFETCH(Attributes, message);
    // Any warning that repeats the message's text fails the test: what people write must not get
    // into the log.
    QTest::failOnWarning(QRegularExpression("secret"));
    ReceivingStand stand;
    const auto before = everything();
    // Acknowledged although useless, since a repetition could not make it usable.
    QVERIFY(stand.push(message));
    QVERIFY(everything() == before);
    QCOMPARE(stand.told(), QStringList());
}

void TestChatReception::answersOfThePushServiceAreAnnounced()
{
    ReceivingStand stand;
    // Answers to sending, one for each channel and with the same msgid. The id is appended to the
    // announcement's name.
    for (const char *xns : {"XNS_SQUARE_MSG", "XNS_CHAT_MSG"})
        stand.push({{"cmd", "SEND_MSG"}, {"xns", xns}, {"msgid", "-7"}});
    // Four answers have gone in and two announcements come out, one for each command.
    for (const char *result : {"0", "1"}) stand.push({{"cmd", "JOIN_SQUARE"}, {"ret", result}});
    QCOMPARE(stand.told(), QStringList({"NRTSendMessageScuess-7", "NRTGetGroupSquareidNotifaction"}));
}

void TestChatReception::typesBecomeRows_data()
{
    QTest::addColumn<QString>("members");
    QTest::addColumn<QStringList>("stored"); // type, content, mark, goods' picture and page, time; preview
    // A row's time carries six decimals, while the conversation's time is kept without them.
    const QString now = ReceivingStand::noon + ".000000",
                  goods = R"("message":"茶","imageUrl":"i","url":"u","date":1700000000)";
    // The body contains a real carriage return and line feed, which strict JSON forbids inside a
    // text. They are kept as they are, and the mark #NNNN becomes a line feed.
    QTest::newRow("text") << "\"type\":1,\"message\":\"a\r\nb#NNNN\\\"c\""
                          << QStringList{"1", "a\r\nb\n\"c", "", "", now, "a\r\nb\n\"c"};
    // The type may come as text. A received 2 is stored as 17, the content gets a prefix, and the
    // row is marked as not yet heard.
    QTest::newRow("voice") << R"("type":"2","message":"v","soundtime":7)"
                           << QStringList{"17", "base64v", "weiduxiaoxi", "", now, "[语音]"};
    // A received picture is stored as type 1; the prefix in the content tells it from words.
    QTest::newRow("picture") << R"("type":3,"message":"p")"
                             << QStringList{"1", "[image]p", "", "", now, "[图片]"};
    // Goods bring a time of their own, which takes the place of the time of arrival.
    QTest::newRow("goods") << R"("type":4,)" + goods
                           << QStringList{"4", "茶", "", "iu", "1700000000", "[图片]"};
    QTest::newRow("goods without a date")
        << R"("type":4,"message":"茶")" << QStringList{"4", "茶", "", "", now, "[图片]"};
    // Dates that are not taken over, among them one far in the future and one that is no number.
    // The time of arrival is used in their place.
    for (const char *date : {"9999999999", "1772856000", "77", "\"soon\""})
        QTest::addRow("goods of %s", date) << uR"("type":4,"message":"茶","date":%1)"_s.arg(date)
                                           << QStringList{"4", "茶", "", "", now, "[图片]"};
    // The same members as for the goods, but a trade card keeps the time of arrival despite its
    // date, and its preview stays empty.
    QTest::newRow("trade card") << R"("type":60,)" + goods << QStringList{"60", "茶", "", "iu", now, ""};
}

void TestChatReception::typesBecomeRows()
{
    QFETCH(QString, members);
    ReceivingStand stand;
    // The document is put together as text, so the irregular JSON of some rows reaches the chat
    // unaltered.
    QVERIFY(stand.push({{"xns", "XNS_CHAT_MSG"},
                        {"fromuid", "ann"},
                        {"msg", listed(R"({"fromid":"ann",)" + members + '}')}}));
    const SMEncChat row = stand.rows("ann").value(0);
    // Picture and page are joined, so goods with i and u are expected as iu. QTEST compares with
    // the column of that name.
    QTEST(QStringList({row.msgType, row.msgContent, row.chatIsAd, row.tradeImage + row.tradeUrl, row.chatTime,
                       stand.conversation("ann").lastChatContent}),
          "stored");
    QVERIFY(row.resultTag && row.senderid == "ann" && row.receiverid == "reader" && row.msgGuid == "1");
    QCOMPARE(stand.conversation("ann").chatTime, stand.noon);
}

void TestChatReception::oddCharactersHarmNeitherStoreNorSettings_data()
{
    QTest::addColumn<QString>("odd"); // as JSON writes it
    // Written as escapes in raw strings, so the characters arise when the chat parses the message
    // and not in the source text.
    QTest::newRow("controls") << R"(\u0000\u0001\r\n)";
    // Half of a surrogate pair is no character and cannot be encoded by itself.
    QTest::newRow("half a pair") << R"(\ud83d)";
    QTest::newRow("the other half") << R"(\ude00)";
    QTest::newRow("no characters") << R"(\ufffe\uffff\ufeff)";
    // Characters with a meaning in XML and in JSON; unescaped they would end an element or a text
    // early.
    QTest::newRow("markup") << R"(]]></key>&'\"\\)";
}

// Sender and scene become part of a counter's key, and so of the settings' file.
void TestChatReception::oddCharactersHarmNeitherStoreNorSettings()
{
    QFETCH(QString, odd);
    // The pattern matches any warning that is not empty, so a complaint from the parser, the store
    // or the settings fails the test.
    QTest::failOnWarning(QRegularExpression("."));
    ReceivingStand stand;
    // arg replaces each %1, so the odd text gets into sender, scene, date and message at once.
    const QString document =
        uR"({"type":4,"fromid":"a%1a","sceneType":"desk%1","date":"%1","message":"%1"})"_s.arg(odd);
    // An ordinary message goes first; its counter stands in the same settings and shows later
    // whether these can still be read.
    QVERIFY(stand.chat() && stand.chat({}, {{"msg", listed(document)}}));
    QVERIFY(UserDefaults::standard().synchronize());
    // Written out and read back from the file. A key that harmed the file would take ann's counter
    // with it.
    UserDefaults::standard().reload();
    ZVCommunicationApi::makeChatStore();
    QCOMPARE(stand.savedMessages(), 2);
    QCOMPARE(stand.unread("ann"), 1);
}

void TestChatReception::sceneAndAppTellConversationsApart()
{
    ReceivingStand stand;
    // Without a msgid two messages are not taken for repetitions of each other. The scene of two
    // characters is treated as the standard one, so both end up in one conversation.
    stand.chat({{"sceneType", "ab"}}, {{"msgid", ""}});
    stand.chat({{"sceneType", ChatScenes::standard}, {"userName", "另一个"}}, {{"msgid", ""}});
    // The second message bears another name, yet the conversation keeps the first.
    QCOMPARE(stand.conversation("ann").userName, "安");
    QCOMPARE(stand.rows("ann").size(), 2);
    // The photo is stored with the first row and left null in the second.
    QVERIFY(stand.rows("ann")[0].groupPhotoIcon == "face" && stand.rows("ann")[1].groupPhotoIcon.isNull());
    // With three characters the scene is one of its own. Here sender and fromuid may differ, which
    // is refused for a message without such a scene.
    stand.chat({{"sceneType", "abc"}}, {{"fromuid", "a desk may write for its agents"}});
    // Same person and scene, but another app: a third conversation.
    stand.chat({}, {{"fromAppid", "shop"}});
    QCOMPARE(SMCoreDataUtile::AllUsers().size(), 3);
    const QString standard = ChatScenes::standard, app = ChatOwner::appId();
    // A key is made of person, reader, scene and app in that order. The two standard messages
    // share one key and give 2; the other scene and the other app have a key each.
    QCOMPARE(UnreadCounters::conversations().all(), QVariantMap({{"annreader" + standard + app, "2"},
                                                                 {"annreaderabc" + app, "1"},
                                                                 {"annreader" + standard + "shop", "1"}}));
}

void TestChatReception::whoNamesNoAppUsesThisOne()
{
    ReceivingStand stand;
    // A record made without an app, as one of the two forms in which such records may be present;
    // the other is inserted directly below.
    Conversations::peer({"nearby", QString()}, [](SMEncUser &, bool) {});
    chatStore().insert(
        SMEncUser{.userId = "known", .chatUserId = "reader", .sceneType = ChatScenes::standard});
    for (const char *person : {"nearby", "known"}) {
        // One message names no app and the next names this one. Both must reach the record that
        // was there, giving two rows and a count of two.
        stand.chat({{"fromid", person}});
        stand.chat({{"fromid", person}}, {{"fromAppid", ChatOwner::appId()}});
        QCOMPARE(stand.rows(person).size(), 2);
        QCOMPARE(stand.unread(person), 2);
    }
    QCOMPARE(SMCoreDataUtile::AllUsers().size(), 2);
}

void TestChatReception::onlyTheOpenConversationIsNotCounted()
{
    ReceivingStand stand;
    stand.chat();
    stand.group();
    // The first messages only made the records; their counts are removed so that the comparison
    // starts from nothing.
    UnreadCounters::conversations().replaceAll({});
    // The open conversation is marked by its record and also by the person. The last part of the
    // test shows that the record decides.
    ChatMarkers::nrtIsStoreMsg.set(ChatMarkers::conversation(stand.conversation("ann").id));
    ChatMarkers::chatUserId.set("ann");
    // Read to discard the announcements so far.
    stand.told();
    stand.chat();
    stand.chat({{"fromid", "bob"}});
    stand.chat({{"sceneType", "system_msg"}});
    // One announcement for each message in turn: ann is open, bob goes to the lists, and the
    // system's message is announced like one for an open conversation although it is counted.
    QCOMPARE(stand.told(), QStringList({forConversation, forLists, forConversation}));

    // The same person at a desk is another conversation, so it is counted although ann's is open.
    stand.chat({{"sceneType", "desk"}});
    stand.group();
    const QString standard = ChatScenes::standard, app = ChatOwner::appId();
    // There is no entry for ann's standard conversation, the one that was open. For the system the
    // text (null) takes the place of the app.
    QCOMPARE(UnreadCounters::conversations().all(),
             QVariantMap({{"bobreader" + standard + app, "1"},
                          {"system_msgreader" + standard + "(null)", "1"},
                          {"annreaderdesk" + app, "1"},
                          {"clubreader" + standard + app, "1"}}));

    // The name no longer matches, but the record's marker does, so the conversation still counts
    // as open.
    ChatMarkers::chatUserId.set("an agent who has gone since");
    stand.told();
    stand.chat();
    QCOMPARE(stand.told(), QStringList(forConversation));
}

void TestChatReception::customersAreSummedUpAndFormerAgentsDropped()
{
    ReceivingStand stand;
    stand.offer("GetScenes", QJsonArray{QJsonObject{{"Id", "desk"}}, QJsonObject{{"Id", "orders"}}});
    // The text skor is the end of desk followed by the beginning of orders: a scene is recognised
    // when it is contained in the ids strung together.
    QTRY_VERIFY(chatModel().isCustomMsg("skor"));
    QVERIFY(!chatModel().isCustomMsg({}));
    // Source is text in the card and a number in the question; both must be understood as coming
    // from a customer.
    const QJsonObject card{{"sceneType", "desk"}, {"Source", "1"}, {"type", 60}, {"url", "u"}};
    const QJsonObject question{{"sceneType", "desk"}, {"Source", 1}, {"message", "订单到了吗"}};
    stand.chat(question);
    // A second customer, writing from another app, is summed up under the same assistant.
    stand.chat(joined(question, {{"fromid", "bob"}, {"message", "还有货吗"}}), {{"fromAppid", "another"}});
    QCOMPARE(stand.conversation("custom_msg").lastChatContent, "还有货吗");
    stand.chat(card);
    // With the list of customers open, the second card is no longer counted for the assistant.
    ChatMarkers::nrtIsStoreMsg.set(ChatMarkers::customerList);
    stand.chat(card);
    const SMEncUser assistant = stand.conversation("custom_msg");
    // A card has no preview of its own, so the assistant shows the last words of the customer who
    // sent it: ann's question takes the place of bob's.
    QVERIFY(assistant.isListed() && assistant.lastChatContent == "订单到了吗");
    // The assistant counts ann's question, bob's and the first card, which makes 3. Ann counts her
    // question and both cards, also 3, but has 2 rows because the repeated card adds none.
    QCOMPARE(QList({stand.unread("custom_msg"), stand.unread("ann"), int(stand.rows("ann").size())}),
             QList({3, 3, 2}));

    // One agent is stored as such, the other is unknown; this decides which answer is kept.
    chatStore().insert(SMEncUser{.userId = "wang",
                                 .chatUserId = "reader",
                                 .sceneType = "orders",
                                 .userAppId = ChatOwner::appId(),
                                 .userType = ChatKinds::service});
    // Source 0 is an agent's answer. Both are acknowledged, but the one from the unknown agent
    // leaves no record.
    for (const char *agent : {"li", "wang"})
        QVERIFY(stand.chat({{"sceneType", "orders"}, {"Source", 0}, {"fromid", agent}}));
    QVERIFY(!stand.conversation("li").id && stand.rows("wang").size() == 1);
    QCOMPARE(stand.conversation("custom_msg"), assistant);
}

void TestChatReception::deskIsKnownThoughTheLaunchHadNoNetwork()
{
    ReceivingStand stand;
    // A launch whose request for the scenes fails once. It returns when the platform has received
    // the request, so what follows does not rest on an answer.
    const auto launchWithoutAnswer = [&] {
        const qsizetype before = stand.platform.requests("GetScenes").size();
        stand.platform.fail("GetScenes", {platform::Failure::Status, 500}, 1);
        ZVCommunicationApi::makeChatStore();
        return QTest::qWaitFor([&] { return stand.platform.requests("GetScenes").size() > before; });
    };
    QVERIFY(launchWithoutAnswer());
    // Nothing had been kept from before, so the scenes are still unknown.
    QVERIFY(chatModel().sceneListArry().isEmpty());
    // Registering asks for the scenes once more and so makes up for the failed launch.
    stand.registers();
    QTRY_COMPARE(chatModel().sceneListArry().size(), 2);

    QVERIFY(launchWithoutAnswer());
    // The request has failed again, but the scenes kept from the last answer are in use: the
    // message is recognised as a customer's and counted for the assistant.
    stand.chat({{"sceneType", chatModel().sceneListArry().value(0).sceneId}, {"Source", 1}});
    QCOMPARE(stand.unread("custom_msg"), 1);

    // A null here is a valid answer saying that there are no scenes, unlike an error, which leaves
    // the known ones alone.
    stand.offer("GetScenes", QJsonValue::Null);
    chatModel().getScenesList();
    QTRY_VERIFY(chatModel().sceneListArry().isEmpty());
    ZVCommunicationApi::makeChatStore();
    // Checked before an answer to the new request can arrive: the kept scenes have been cleared as
    // well and do not come back with a launch.
    QVERIFY(chatModel().sceneListArry().isEmpty());
}

void TestChatReception::systemTellsOfArrivals()
{
    ReceivingStand stand;
    // A message of this type lists the system's conversation without leaving a row.
    stand.chat({{"sceneType", "system_msg"}, {"type", 10}});
    QVERIFY(stand.conversation("system_msg").isListed() && stand.rows("system_msg").isEmpty());
    // Goods from the system are stored as type 1 but keep their page.
    stand.chat({{"sceneType", "system_msg"}, {"type", 4}, {"url", "u"}});
    QVERIFY(stand.rows("system_msg").last().msgType == "1" &&
            stand.rows("system_msg").last().tradeUrl == "u");

    // With an ordinary scene these words are an ordinary message and become a row of ann's.
    stand.chat({{"message", "我上线啦！"}});
    QCOMPARE(stand.rows("ann").size(), 1);
    // The empty scene makes the same words the news of an arrival; the type plays no part in it.
    // The null photo must not remove the one already known.
    stand.chat({{"message", "我上线啦！"},
                {"sceneType", ""},
                {"userName", "Li"},
                {"iconPath", QJsonValue::Null},
                {"type", 3}});
    // The stored text is composed with the sender's name; the received words are not kept.
    QCOMPARE(stand.rows("system_msg").last().msgContent, "你好,Li上线啦!");
    QCOMPARE(stand.conversation("system_msg").lastChatContent, "你好,Li上线啦!");
    // The name has become Li and the photo is still face.
    QCOMPARE(stand.conversation("ann").userName + stand.conversation("ann").userPhoto, "Liface");
    // The attribute names another sender, so ann's name must not follow the message.
    stand.chat({{"message", "我上线啦！"}, {"sceneType", ""}, {"userName", "冒名"}}, {{"fromuid", "bob"}});
    QCOMPARE(stand.conversation("ann").userName, "Li");
    // Five messages were pushed and four of them are counted here.
    QCOMPARE(UnreadCounters::conversations().count("system_msgreader" + ChatScenes::standard + "(null)"), 4);
}

void TestChatReception::groupSoundsAndCountsUnlessItIsOpen()
{
    ReceivingStand stand;
    // An empty appid lets a message from the reader through. The body has real line breaks and an
    // object in content, so it is pushed as written and not built by the helper.
    stand.group(
        {},
        {{"msg",
          "{\"type\":1,\"fromid\":\"reader\",\"userName\":\"我\",\"message\":\"a\r\nb\",\"content\":{\"mentions\":[]}}"},
         {"appid", ""}});
    const SMEncUser club = stand.conversation("club");
    // The group was unknown, so it gets a general name and no position, and tradeImage marks it as
    // not joined.
    QVERIFY(club.isGroup() && club.userName == "群聊" && club.userPosition.isNull() &&
            club.tradeImage == "faile");
    const SMEncChat first = stand.rows("club").value(0);
    // In a group the tradeUrl of a row holds the sender's name, and content keeps its object as
    // compact JSON.
    QCOMPARE(QStringList({first.msgContent, first.tradeUrl, first.content}),
             QStringList({"a\r\nb", "我", R"({"mentions":[]})"}));
    // The reader's own message is stored but not counted as unread.
    QCOMPARE(stand.unread("club"), 0);
    QCOMPARE(SystemSounds::played(), QList({1007, 4095}));

    // This value in userSex silences the group: 1007 is no longer played, while 4095 still is.
    chatStore().change<SMEncUser>(club.id, [](SMEncUser &user) { user.userSex = "stopplaySound"; });
    // A body that cannot be read is counted and announced but leaves no row; the two messages
    // found at the end are the first one and the picture.
    stand.group({}, {{"msg", "no JSON"}});
    QCOMPARE(stand.unread("club"), 1);
    QCOMPARE(SystemSounds::played(), QList({1007, 4095, 4095}));
    QCOMPARE(stand.told(), QStringList{forLists});

    // Now the group is open. The picture is saved and changes the preview, but it is neither
    // counted nor accompanied by a sound, and it has an announcement of its own.
    ChatMarkers::chatUserId.set("club");
    stand.group({{"type", 3}});
    QCOMPARE(stand.told(), QStringList{"NRTGetGroupMessageNotifaction"});
    QCOMPARE(stand.savedMessages(), 2);
    QCOMPARE(stand.conversation("club").lastChatContent, "[图片]");
    QVERIFY(stand.unread("club") == 1 && SystemSounds::played().size() == 3);
}

void TestChatReception::advertisementIsKeptWhateverBecomesOfItsPicture()
{
    ReceivingStand stand;
    const QString address = stand.platform.world().picture("tea", 20, 20);
    // The first fetch succeeds with a page in place of a picture, so the status alone must not
    // make the chat take it.
    stand.platform.fail("picture", {platform::Failure::Body, 200, "<html>"}, 1);
    // The time is in milliseconds with an offset from UTC: 1700000000123 becomes 1700000000
    // seconds and the offset is not added. The line break in the text shrinks to a line feed.
    stand.push(advertisement({{"img", address}, {"text", "“新茶\"\r\n上市"}},
                             {{"msgid", "1"}, {"sendTime", "/Date(1700000000123+0800)/"}}));
    QCOMPARE(stand.told(), adForLists);
    const SMEncAdvChat row = adRows().value(0);
    // The picture is missing, yet the row is complete in everything else and can be filled later.
    QCOMPARE(QStringList({row.msgContent, row.chatTime, row.isRead, row.chatImage}),
             QStringList({"“新茶\"\n上市", "1700000000", "unRead", ""}));
    QCOMPARE(newestAdvertisement().userName + stand.conversation("ad_msg").lastChatContent, "红包消息[图片]");

    ChatMarkers::chatAdUserId.set(newestAdvertisement().marker());
    const auto showsPicture = [&] {
        // Called at each poll until the picture is there. A load under way must not be started
        // again, which the count of requests below confirms.
        chatModel().loadAdPicture(adRows().first());
        return !adRows().first().chatImage.isEmpty();
    };
    QVERIFY(QTest::qWaitFor(showsPicture));
    // One fetch for the page and one for the picture, however often the condition was tried.
    QCOMPARE(stand.platform.requests("picture").size(), 2);
    // The picture is stored as Base64 text. Decoding it shows that the whole image of 20 by 20 has
    // arrived.
    QCOMPARE(QImage::fromData(QByteArray::fromBase64(adRows().first().chatImage.toLatin1())).size(),
             QSize(20, 20));
    QCOMPARE(stand.told().value(0), adForConversation);

    // The same address again: the picture is in the row as soon as the push returns. With the
    // advertisement open the row is not marked as unread.
    stand.push(advertisement({{"img", address}}, {{"msgid", "2"}}));
    QVERIFY(!adRows().last().chatImage.isEmpty() && adRows().last().isRead.isNull());
}

void TestChatReception::guestsAdvertisementIsAdoptedOnce()
{
    ReceivingStand stand;
    stand.push(advertisement({{"url", "http://shop.example/tea/1"}}));
    // An address is cut to its first 15 characters for the preview. The owner is the guest, as
    // nobody has an account yet.
    QCOMPARE(newestAdvertisement().chatUserId + ' ' + newestAdvertisement().chatLastContent,
             "UNLOGINCHATID http://shop.exa");
    stand.logIn("ashu");
    stand.push(advertisement({{"text", QString(20, u'茶')}}, {{"msgid", "second"}}));
    // The record now belongs to ashu. Twenty characters of text stay whole, so the cut at 15
    // applies to addresses and not to words.
    QCOMPARE(newestAdvertisement().chatUserId + newestAdvertisement().chatLastContent,
             "ashu" + QString(20, u'茶'));
    // The guest's row and the new one stand together, so the record was taken over and not begun
    // anew.
    QCOMPARE(adRows().size(), 2);
    stand.push(advertisement({}, {{"msgid", "third"}}));
    // Pushed without a msgid of its own, as the first one was. Four pushes leave three messages.
    stand.push(advertisement({}));
    QCOMPARE(SMCoreDataUtile::AllAdUsers().size(), 2);
    QCOMPARE(stand.savedMessages(), 3);
}

void TestChatReception::guestsMarksGoOverToTheAccount()
{
    ReceivingStand stand;
    stand.push(advertisement({}));
    stand.logIn("ashu");
    stand.registers();
    // The one mark from the time as a guest now has ashu in its key, and none is left under the
    // guest's.
    QCOMPARE(UnreadCounters::conversations().all(),
             QVariantMap({{"ad_msgashu" + ChatScenes::standard + "(null)", "1"}}));
    stand.push(advertisement({}, {{"msgid", "second"}}));
    // The next advertisement adds to the mark that was carried over, in the record's counter and
    // in the assistant's alike.
    QCOMPARE(QList({adUnread(), stand.unread("ad_msg")}), QList({2, 2}));
    QCOMPARE(UnreadCounters::advertisements().all().size(), 1);
}

void TestChatReception::repliesGoToTheSideThatTheyAreFor()
{
    ReceivingStand stand;
    // Source 0 is a reply to the reader's own question, Source 1 one that reaches the reader as
    // the side being asked.
    stand.push(adReply({{"Source", "0"}}));
    stand.push(adReply({{"Source", "0"}, {"type", 2}, {"soundtime", 3}, {"userName", "别人"}}),
               {{"fromAppid", "shop"}});
    const SMEncAdv own = newestAdvertisement();
    QCOMPARE(own.chatSceneType, ChatScenes::advertisement);
    // The app follows the latest message while the name stays that of the first. The voice shows
    // in the preview.
    QCOMPARE(own.userName + own.userFromAppId + stand.conversation("ad_msg").lastChatContent, "安shop[语音]");
    // The first row has ann as sender and her photo in chatIsAd. The voice has the reader as
    // sender and type 13, where a voice in a conversation is stored as 17.
    QCOMPARE(adRows()[0].senderid + adRows()[0].chatIsAd + ' ' + adRows()[1].senderid + adRows()[1].msgType,
             "annface reader13");
    QVERIFY(adUnread() == 2 && stand.unread("ad_msg") == 2);
    QCOMPARE(stand.told(), adForLists + adForLists);

    stand.push(adReply({{"Source", "1"}}));
    // Opened after the first of the two replies, so just the second arrives in an open
    // conversation.
    ChatMarkers::nrtIsStoreMsg.set("tea");
    ChatMarkers::chatAdUserId.set(newestAdvertisement().marker());
    stand.push(adReply({{"Source", "1"}, {"fromid", "bob"}, {"userName", "波"}}));
    const SMEncAdv served = newestAdvertisement();
    // The other side has a record of its own with another scene, although both concern the same
    // goods.
    QVERIFY(served.id != own.id && served.chatSceneType == ChatScenes::standard);
    // On this side name and chatRevId follow whoever wrote last.
    QCOMPARE(served.userName + served.chatRevId, "波bob");
    // The reply to the open record adds no count, and the mark for the reader's own questions is
    // untouched by this side.
    QVERIFY(adUnread() == 1 && stand.unread("adCustom_msg") == 1 && stand.unread("ad_msg") == 2);
    QCOMPARE(stand.told(), adForLists + QStringList{adForConversation});
}

void TestChatReception::redPacketNotifiesAndOpensTheWallet()
{
    ReceivingStand stand;
    // The blank name must not spoil the preview or the notification.
    stand.push(redPacket({{"msgId", "one"}, {"userName", ""}}));
    const SMEncUser assistant = stand.conversation("ad_msg");
    QCOMPARE(assistant.lastChatContent, "您收到一个红包消息");
    const LocalNotification notification = LocalNotifications::instance().pending().value(0);
    QCOMPARE(notification.text + notification.userInfo["messageid"].toString(), "红包消息one");

    // With the list of advertisements open the second packet leaves the assistant as it was:
    // neither preview nor count changes.
    ChatMarkers::nrtIsStoreMsg.set(ChatMarkers::advertisementList);
    stand.push(redPacket({{"msgId", "two"}, {"message", "恭喜"}}), {{"ProductType", "2"}});
    QCOMPARE(stand.told(), adForLists);
    QVERIFY(stand.conversation("ad_msg") == assistant && stand.unread("ad_msg") == 1);

    QString opened;
    // The door that would show the wallet is replaced to record the id. It captures a local
    // variable by reference, so the doors are closed again before the test ends.
    AdvertisingDoors::open().wallet = [&](const QString &id, const QColor &) { opened = id; };
    ZVCommunicationApi::openRedEnvelope("one");
    Doors::closeAll();
    QCOMPARE(opened, "one");
    // Opening the first packet has removed its mark. The second remains under its own id followed
    // by the reader and the scene.
    QCOMPARE(UnreadCounters::advertisements().all(), QVariantMap({{"tworeaderNRTNewAdSceneId", "1"}}));
}

void TestChatReception::escapesAreDecodedAsFarAsTheTextStaysJson()
{
    const auto decoded = ZVMessageCenterModel::replaceUnicode;
    // Both halves of a pair are joined into one character, whatever the case of their digits, and
    // the escaped \r\n becomes one real line feed.
    QCOMPARE(decoded(R"(\u7ea2\u5305\r\n\ud83d\uDE00)"), "红包\n😀");
    // Decoding the quotation mark, the backslash or the control character would break the JSON
    // around them. An escaped backslash before u7ea2 begins no escape. Half a pair, two digits and
    // a sign in place of a digit are incomplete, and the last text is a single backslash with
    // nothing after it.
    for (const char *kept : {R"(\"\u0022\u005c\u000a\t)", R"(\\u7ea2\\r\n)", R"(\ud83d \u12 \u+123)", "\\"})
        QCOMPARE(decoded(kept), kept);
}

NEWS_TEST(TestChatReception)
#include "tst_chatreception.moc"
