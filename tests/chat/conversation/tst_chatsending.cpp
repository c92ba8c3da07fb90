/*
 * Sends texts through the chat screen or straight through the outbox and follows each one along
 * its path: a row in the store, a JSON document handed to the connection, then a success or
 * failure mark on the row. TalkStand plays the connection and the service; what was handed over
 * gathers in stand.sent, in order, and the tests hold it against the stored rows and the rows on
 * screen. A message id ties the three together, so acknowledging, losing and resending a text all
 * go by that id. The first test needs no stand and compares the written documents alone.
 */
#include "TalkStand.h"
#include "TestMain.h"

#include <chat/sending/Outbox.h>
#include <platform/chat/Directory.h>
#include <platform/server/World.h>

namespace {

// Reports the end of the push connection without taking the stand offline, so a text can still be
// handed over right afterwards.
void losePushConnection() { NotificationCenter::instance().post(Notifications::pushEnded); }

// A "!" for each row with the failure mark.
QString marksOf(const QList<MessageModel> &rows)
{
    // Marks follow the order of the rows: "..!" means that the third of three has failed.
    QString marks;
    for (const MessageModel &row : rows) marks += row.isSendScuess ? '.' : '!';
    return marks;
}

} // namespace

// Qt Test runs the private slots, in the order in which they are declared; a test declared outside
// that section would not be called.
class TestChatSending : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void documentsAreWrittenByteForByte();
    void anyTextArrivesAsTyped();
    void textIsSavedBeforeItLeaves();
    void refusedTextStaysInTheField();
    void failedTextIsResentUnderItsId();
    void acknowledgementNeedsNoScreen();
    void textsThatTheConnectionHasLostFail();
    void onlyOnesOwnTextToOnePersonIsAwaited();
    void acknowledgementIsAwaitedWhenTheAppEnds();
    void formerReadersTextIsNotResent();
    void systemHearsNothing();
    void tradeCardIsArmedUntilItHasLeft();
    void agentSignsAsAgent();
    void replyFindsTheAdvertisersAgent();
    void agentAnswersWhoWroteLast();
};

void TestChatSending::documentsAreWrittenByteForByte()
{
    // Short distinct values show which field landed where. "%@" has to come through untouched
    // rather than be taken for a placeholder, and the date is a string here but stands in the
    // document as a bare number.
    OutgoingDocument said{.msgId = "I",
                          .message = "%@",
                          .date = "17",
                          .fromid = "me",
                          .userName = "N",
                          .iconPath = "a",
                          .plainIconPath = "p",
                          .sceneType = "S",
                          .squareAppid = "app",
                          .advertisementId = "tea",
                          .url = "U",
                          .imageUrl = "P"};
    // Holds said by reference, so each call writes the fields as they are at that moment,
    // including the changes made further down.
    const auto as = [&](OutgoingDocument::Layout layout) {
        said.layout = layout;
        return said.text();
    };
    // With no source and no squareName set, Text leaves both keys out, while TradeCard writes
    // "Source" :1 by itself. The comparison is on the raw string because key order, uneven spacing
    // and quoted versus bare numbers would be lost if the JSON were parsed.
    QCOMPARE(
        as(OutgoingDocument::Text),
        R"({"type":1,"userName":"N","iconPath":"a","message":"%@","fromid":"me","msgId":"I","soundtime":"0","sceneType":"S","date" : 17})");
    // File names iconPath twice, first the "a" of iconPath and later the "p" of plainIconPath. A
    // soundtime of 0 gives type 3; a sound length turns the same layout into type 2.
    QCOMPARE(
        as(OutgoingDocument::File),
        R"({"message":"%@","userName":"N","iconPath":"a","fromid":"me","msgId":"I","sceneType":"S","iconPath":"p","type":3,"soundtime":0,"date" : 17})");
    QCOMPARE(
        as(OutgoingDocument::TradeCard),
        R"({"message" : "%@","userName":"N","fromid":"me","msgId":"I","url":"U","imageUrl":"P","sceneType":"S","soundtime":"0","iconPath":"a","type":60,"date" : 17,"Source" :1})");

    // A source of 0 counts as set: Text writes it as a number, File as the string "0". The
    // squareName adds its own key to both, and in File the squareAppid too.
    said.source = 0;
    said.squareName = "G";
    said.soundtime = 75;
    said.mentions = {{"A", "x", "1", 0, 1}, {"B", "x", "2", 3, 4}};
    QCOMPARE(
        as(OutgoingDocument::Text),
        R"({"type":1,"userName":"N","iconPath":"a","message":"%@","fromid":"me","msgId":"I","squareName":"G","soundtime":"0","sceneType":"S",)"
        R"("content":{"mentions":[{"end":1,"start":0,"userAppId":"x","userId":"1","userName":"A"},{"end":4,"start":3,"userAppId":"x","userId":"2","userName":"B"}]},)"
        R"("Source" :0,"date" : 17})");
    // A resent text drops the mentions, though they are still set, and opens with the message; the
    // resending test below recognises the layout by that start.
    QCOMPARE(
        as(OutgoingDocument::ResentText),
        R"({"message" : "%@","userName":"N","iconPath":"a","fromid":"me","msgId":"I","squareName":"G","sceneType":"S","soundtime":"0","type":1,"Source" :0,"date" : 17})");
    // The sound length is held within bounds: 75 is written as 60 here, and 0 as 1 in
    // AdvertisementFile below.
    QCOMPARE(
        as(OutgoingDocument::File),
        R"({"message":"%@","userName":"N","iconPath":"a","fromid":"me","msgId":"I","Source":"0","squareName":"G","squareAppid":"app","sceneType":"S","iconPath":"p","type":2,"soundtime":60,"date" : 17})");

    // The advertisement layouts keep an empty sceneType as "" and leave out squareName and
    // mentions, which are still set from above.
    said.sceneType = {};
    said.soundtime = 0;
    QCOMPARE(
        as(OutgoingDocument::AdvertisementFile),
        R"({"Id":"tea","message" : "%@","userName":"N","iconPath":"a","Source":"0","fromid":"me","msgId":"I","sceneType":"","type":2,"soundtime":1,"date":17})");
    QCOMPARE(
        as(OutgoingDocument::AdvertisementText),
        R"({"Id":"tea","type":1,"userName":"N","iconPath":"a","Source":"0","message":"%@","fromid":"me","msgId":"I","soundtime":"0","sceneType":"","date" : 17})");
}

void TestChatSending::anyTextArrivesAsTyped()
{
    QCOMPARE(OutgoingDocument::escaped("\"\\\t\r\n"), "\\\"\\\\\\u0009\r\n");
    TalkStand stand;
    ChatViewController *screen = stand.open(stand.person());
    // The cases cover markup characters, an emoji built from several joined ones, a backslash
    // before a line end, a lone line end, and two texts that begin like picture or voice content
    // but must remain text.
    for (const QString text :
         {"1<2 \"引\\号\"\t👨‍👩‍👧", "a\r\nb\\\n", "\n", "[image]http://x/y", "base64AAAA"}) {
        screen->sendTextAction(text);
        // The letter comes back as if ann had written it: only the sender's id is swapped, so the
        // receiving side parses exactly what the sending side wrote.
        const QString echo = QString(stand.sent.last().letter.content).replace("\"reader\"", "\"ann\"");
        Clock::advance(1);
        stand.push({{"xns", "XNS_CHAT_MSG"}, {"msg", listed(echo)}});
        QVERIFY(Phone::waitFor([&] { return !screen->dataArry().last().isOwn(); }));
        // The last two rows are the typed text and its echo; both must equal the input.
        for (const MessageModel &row : screen->dataArry().last(2))
            QVERIFY2(row.messageContent == text && !row.isPicture() && !row.isVoice(), qPrintable(text));
    }
}

void TestChatSending::textIsSavedBeforeItLeaves()
{
    TalkStand stand;
    stand.open({.receiverData = stand.person().id}); // an opener without a scene
    // 41 characters, because the conversation keeps just the first 30 as its last content while
    // letter and row carry the whole text.
    const QString text(41, u'好');
    QVERIFY(stand.say(text));
    QCOMPARE(stand.sent.size(), 1);
    // The count was taken when the letter was handed over; 1 shows that the row was already saved
    // by then. In the opposite order, a failed save could leave a sent text without a row.
    QCOMPARE(stand.sent[0].savedMessages, 1);
    QCOMPARE(stand.sent[0].way(), "chat reader>ann@" + ChatOwner::appId());
    const SMEncChat stored = stand.rows("ann").value(0);
    // The letter's msgId is the row's msgGuid, which is how a later acknowledgement finds the row.
    QCOMPARE(
        stand.sent[0].letter.content,
        QString(
            R"({"type":1,"userName":"手机网友","iconPath":"","message":"%1","fromid":"reader","msgId":"%2","soundtime":"0","sceneType":"%3","date" : %4})")
            .arg(text, stored.msgGuid, ChatScenes::standard, stand.noon));
    QVERIFY(stand.isSaved() && stand.typed().isEmpty());
    QVERIFY(stand.shows({text}) && stand.top()->dataArry()[0].isSendScuess);
    const SMEncUser ann = stand.conversation("ann");
    QCOMPARE(QStringList({ann.lastChatContent, ann.chatTime, ann.sceneType}),
             QStringList({text.left(30), stand.noon, ChatScenes::standard}));
}

void TestChatSending::refusedTextStaysInTheField()
{
    TalkStand stand;
    stand.open(stand.person());
    // Saving at this point leaves nothing pending, so the failure provoked below concerns the new
    // text alone.
    QVERIFY(stand.say("   ") && chatStore().saveContext());
    QCOMPARE(stand.alerts(), QStringList{"不能发送空白消息"});
    QCOMPARE(stand.typed(), "   ");

    Database file(SMCoreDataUtile::persistentStoreCoordinator());
    // Makes every insert fail, as a full disk would, while reading still works.
    QVERIFY(
        file.execute("create trigger full before insert on objects begin select raise(abort, 'full'); end"));
    stand.top()->keyboard()->textView()->setText("别丢");
    stand.top()->sendTextAction("别丢");
    QCOMPARE(Hud::texts(), QStringList{"保存失败"});
    // A failed save must undo everything: no letter, no row on screen, no listed conversation, and
    // the text still in the field.
    QVERIFY(stand.typed() == "别丢" && stand.sent.isEmpty() && stand.shown().isEmpty());
    QVERIFY(!stand.conversation("ann").isListed());

    QVERIFY(file.execute("drop trigger full"));
    stand.top()->sendTextAction("别丢");
    // Exactly one saved message shows that the row of the failed attempt was not kept pending and
    // written along with the second.
    QVERIFY(stand.savedMessages() == 1 && stand.sent.size() == 1);
}

void TestChatSending::failedTextIsResentUnderItsId()
{
    TalkStand stand;
    // The connection now refuses letters, yet each attempt is still recorded in stand.sent, so
    // attempts can be counted.
    stand.writes = false;
    ConversationSettings desk = ConversationSettings::of(stand.person());
    desk.chatStyle = ConversationSettings::ServiceDesk;
    stand.open(desk)->sendTextAction("在吗");
    // Screen and store are made anew, so the failure mark and the id come from what was saved.
    stand.navigation->pop(false);
    ZVCommunicationApi::makeChatStore();
    ChatViewController *screen = stand.open(desk);
    const QString id = screen->dataArry()[0].messageGid;
    const auto isSentAfterResending = [&] {
        screen->myTableViwe()->offerResending(id);
        Alert::current()->press(0);
        return screen->dataArry()[0].isSendScuess;
    };
    // The refused attempt counts as the second letter. Offline, resending hands nothing over and
    // the count stays at 2; back online, the third letter succeeds.
    QVERIFY(!isSentAfterResending() && stand.sent.size() == 2);
    stand.writes = true;
    QVERIFY(stand.goOffline() && !isSentAfterResending() && stand.sent.size() == 2);
    QVERIFY(stand.comeBack() && isSentAfterResending());
    QVERIFY(stand.sent.last().letter.content.startsWith(R"({"message" : "在吗",)") &&
            stand.sent.last().letter.messageId == id && stand.sent.last().document()["Source"] == 1);
    stand.acknowledge(id);
    QVERIFY(stand.rows("ann").size() == 1 && stand.rows("ann")[0].resultTag && stand.isSaved());
    // Offering an acknowledged text again sends nothing: the count remains 3.
    QVERIFY(isSentAfterResending() && stand.sent.size() == 3);
}

void TestChatSending::acknowledgementNeedsNoScreen()
{
    TalkStand stand;
    // Offline, a new one-to-one text is still handed over, unlike a resent one, but its row shows
    // as failed until an acknowledgement arrives.
    QVERIFY(stand.goOffline());
    ChatViewController *screen = stand.open(stand.person());
    screen->sendTextAction("一");
    screen->sendTextAction("二");
    stand.acknowledge(stand.sent[0].letter.messageId);
    QVERIFY(screen->dataArry()[0].isSendScuess && !screen->dataArry()[1].isSendScuess);

    stand.navigation->pop(false);
    stand.push(adReply({}));
    // Another conversation is on screen when the second acknowledgement comes, so it must find its
    // row in the store and leave the visible rows alone. The unknown id must change nothing; the 3
    // messages are two texts and the advertiser's reply.
    screen = stand.open(ConversationSettings::of(SMCoreDataUtile::AllAdUsers().last(), false));
    stand.acknowledge(stand.sent[1].letter.messageId);
    stand.acknowledge("unknown");
    QVERIFY(stand.rows("ann")[1].resultTag && stand.isSaved());
    QVERIFY(screen->dataArry().size() == 1 && stand.savedMessages() == 3);
}

void TestChatSending::textsThatTheConnectionHasLostFail()
{
    TalkStand stand;
    const SMEncUser ann = stand.person();
    // An older row that is already settled and must keep its mark whenever the connection is lost.
    chatStore().insert(SMEncChat{.user = ann.id,
                                 .chatTime = "1772850000",
                                 .msgType = "2",
                                 .msgContent = "从前",
                                 .msgGuid = "before",
                                 .resultTag = true});
    ChatViewController *screen = stand.open(ann);
    for (const char *text : {"到了", "没到"}) screen->sendTextAction(text);
    const auto shown = [&] { return marksOf(screen->dataArry()); };
    stand.acknowledge(stand.sent[0].letter.messageId);
    // A text that was handed over shows as sent before it is acknowledged; losing the connection
    // turns just the unacknowledged ones into failures.
    QCOMPARE(shown(), "...");

    losePushConnection();
    QCOMPARE(shown(), "..!");
    // A new start of the app knows no more than the file.
    QString stored;
    for (const SMEncChat &row : stand.rows("ann")) stored += row.resultTag ? '.' : '!';
    QVERIFY(stored == "..!" && stand.isSaved());

    const QString lost = stand.sent[1].letter.messageId;
    // Despite its name this resends a text too, under the same id, and the text is awaited once
    // more.
    outbox().sendImageAgain(ChatPartner::of(screen->settings()), lost);
    QVERIFY(shown() == "..." && stand.sent.value(2).letter.messageId == lost);
    losePushConnection();
    QCOMPARE(shown(), "..!");
    // An acknowledgement after the loss still repairs the row and ends the waiting, so the next
    // loss leaves it alone. Three rows in total show that resending added none.
    stand.acknowledge(lost); // late
    losePushConnection();
    QVERIFY(shown() == "..." && stand.rows("ann").size() == 3 && stand.rows("ann")[2].resultTag);
}

void TestChatSending::onlyOnesOwnTextToOnePersonIsAwaited()
{
    TalkStand stand;
    stand.logIn("ashu");
    stand.push(adReply({}));
    stand.chat({{"sceneType", "system_msg"}});
    const SMEncUser club = Conversations::group("club", "江边夜话", GroupStates::sameApp);
    // A group, the system conversation and an advertisement reply: a lost connection must not mark
    // such texts as failed, since none of them waits for an acknowledgement.
    for (const ConversationSettings &settings :
         {ConversationSettings::of(club), ConversationSettings::of(stand.conversation("system_msg")),
          ConversationSettings::of(SMCoreDataUtile::AllAdUsers().last(), true)}) {
        ChatViewController *screen = stand.open(settings);
        screen->sendTextAction("大家好");
        losePushConnection();
        QVERIFY(screen->dataArry().last().isOwn() && screen->dataArry().last().isSendScuess);
    }

    // What the service says of a one-to-one text is no word about a group's.
    stand.writes = false;
    ChatViewController *group = stand.open(club);
    group->sendTextAction("没发出");
    stand.acknowledge(stand.sent.last().letter.messageId);
    QVERIFY(!group->dataArry().last().isSendScuess && !stand.rows("club").last().resultTag);
}

void TestChatSending::acknowledgementIsAwaitedWhenTheAppEnds()
{
    TalkStand stand;
    stand.open(stand.person())->sendTextAction("晚安");
    // The acknowledgement comes 20 ms into the ending, so the handler of aboutToQuit has to keep
    // events running while it waits. The signal is private to Qt and is therefore raised by name.
    QTimer::singleShot(20, &stand, [&] { stand.acknowledge(stand.sent[0].letter.messageId); });
    QMetaObject::invokeMethod(qApp, "aboutToQuit");
    QVERIFY(stand.rows("ann")[0].resultTag && stand.isSaved());

    // One that is long overdue holds up nobody.
    stand.top()->sendTextAction("还在吗");
    // Moves the clock far past the time of sending, so the text no longer counts as worth waiting
    // for and the ending returns at once.
    Clock::advance(1'000);
    QElapsedTimer ending;
    ending.start();
    QMetaObject::invokeMethod(qApp, "aboutToQuit");
    QVERIFY(ending.elapsed() < 500);
}

void TestChatSending::formerReadersTextIsNotResent()
{
    TalkStand stand;
    stand.writes = false;
    const auto partner = ChatPartner::of(stand.open(stand.person())->settings());
    // True although the connection refuses the letter: the result does not tell whether the text
    // left.
    QVERIFY(outbox().sendTextAction(partner, "在吗"));
    // The connection accepts letters again, so if the count stays at 1 the change of reader is
    // what stopped the resending.
    stand.writes = true;
    stand.logIn("ashu");
    outbox().sendImageAgain(partner, stand.sent[0].letter.messageId);
    QCOMPARE(stand.sent.size(), 1);
}

void TestChatSending::systemHearsNothing()
{
    TalkStand stand;
    stand.chat({{"sceneType", "system_msg"}});
    stand.open(stand.conversation("system_msg"))->sendTextAction("收到");
    // The text is kept and shown as sent although no letter exists; the 2 messages are the
    // system's own and this answer.
    QVERIFY(stand.sent.isEmpty() && stand.top()->dataArry().last().isSendScuess &&
            stand.savedMessages() == 2);
}

void TestChatSending::tradeCardIsArmedUntilItHasLeft()
{
    TalkStand stand;
    ConversationSettings settings = ConversationSettings::of(stand.person("ann", "desk"));
    settings.chatStyle = ConversationSettings::ServiceDesk;
    settings.tradeInfo = {
        {"title", "灯"}, {"des", "竹编"}, {"url", "http://shop/1"}, {"image", "http://shop/1.jpg"}};
    ChatViewController *screen = stand.open(settings);
    // The first card is refused and stays armed, so the next text brings it again; once it has
    // left, the third text goes alone. The " " itself reaches neither the letters nor the screen.
    stand.writes = false;
    screen->sendTextAction(" ");
    stand.writes = true;
    screen->sendTextAction("有货吗");
    screen->sendTextAction("在吗");
    QStringList said;
    for (const TalkStand::Sent &one : std::as_const(stand.sent)) {
        said << one.document()["message"].toString();
        QVERIFY(one.document()["Source"] == 1 && one.document()["sceneType"] == "desk");
    }
    // Four letters: the refused card, the card that left, then the two texts. The card has no row
    // of its own on screen.
    QCOMPARE(said, QStringList({"灯:::竹编:::安", "灯:::竹编:::安", "有货吗", "在吗"}));
    QCOMPARE(stand.sent[1].document()["imageUrl"], "http://shop/1.jpg");
    QVERIFY(stand.shows({"有货吗", "在吗"}));
}

void TestChatSending::agentSignsAsAgent()
{
    TalkStand stand;
    stand.logIn(platform::serviceAgentId(stand.platform.world()));
    chatModel().getUserIsCustom();
    // The agent flag and the scene list must both be there, as the list is read below.
    QVERIFY(Phone::waitFor([] { return chatModel().isCustom() && !chatModel().sceneListArry().isEmpty(); }));
    UserDefaults::standard().set(DefaultsKeys::chatName, "本人");
    UserDefaults::standard().set(DefaultsKeys::agentName, "小江");

    stand.open(stand.person())->sendTextAction("私事");
    QVERIFY(stand.sent.last().document()["userName"] == "本人" &&
            !stand.conversation("custom_msg").isListed());

    // Same agent, but a scene from the agent's list and a screen opened from the customer list:
    // now the agent name signs, Source is 0 and the text also shows up in the custom_msg
    // conversation.
    ConversationSettings settings =
        ConversationSettings::of(stand.person("bob", chatModel().sceneListArry()[0].sceneId));
    settings.chatStyle = ConversationSettings::FromCustomerList;
    stand.open(settings)->sendTextAction("已发货");
    QVERIFY(stand.sent.last().document()["userName"] == "小江" &&
            stand.sent.last().document()["Source"] == 0);
    QVERIFY(stand.conversation("custom_msg").lastChatContent == "已发货" &&
            stand.conversation("custom_msg").isListed());
}

void TestChatSending::replyFindsTheAdvertisersAgent()
{
    TalkStand stand;
    stand.push(advertisement({{"text", "新茶"}}));
    const ConversationSettings settings =
        ConversationSettings::of(SMCoreDataUtile::AllAdUsers().last(), false);
    // Counts all requests made so far, so the numbers add up over the test: one on opening, one
    // with the refused text, one on opening again.
    const auto asked = [&](int times) {
        return Phone::waitFor([&] { return stand.platform.requests("AssignServiceUser").size() >= times; });
    };
    stand.offer("AssignServiceUser", QJsonValue::Null);
    stand.open(settings);
    QVERIFY(asked(1));
    // The quote in the id checks that it is escaped in the request body and left plain in the
    // address.
    stand.offer("AssignServiceUser", QJsonObject{{"UserId", "se\"ller"}});
    // The first answer named no agent, so the text is refused and stays in the field; the new
    // agent is then fetched and remembered under the advertisement's id.
    QVERIFY(stand.say("多少钱"));
    QCOMPARE(stand.alerts(), QStringList{"在线红包客服数据异常，请检查网络"});
    QVERIFY(stand.typed() == "多少钱" && stand.sent.isEmpty());

    QVERIFY(Phone::waitFor([] { return UserDefaults::standard().has("tea" + ChatScenes::advertisement); }));
    stand.top()->sendTextAction("多少钱");
    QCOMPARE(stand.sent.value(0).way(), "ad reader>se\"ller@" + ChatOwner::appId());
    QVERIFY(stand.sent[0].document()["Id"] == "tea" && stand.sent[0].document()["Source"] == "1");
    // Joins the last content of the collecting conversation and of the advertiser to check both in
    // one comparison.
    QCOMPARE(stand.conversation("ad_msg").lastChatContent +
                 SMCoreDataUtile::AllAdUsers().last().chatLastContent,
             "多少钱多少钱");

    // The failure is reported by message id; reopening the screen shows that it was stored. The
    // new request then names the remembered agent as EmployeeId.
    NotificationCenter::instance().post(Notifications::adReplyFailed, {},
                                        {{"messageId", stand.sent[0].letter.messageId}});
    stand.navigation->pop(false);
    QVERIFY(!stand.open(settings)->dataArry().last().isSendScuess && asked(3));
    QCOMPARE(
        stand.platform.requests("AssignServiceUser").last().body,
        R"({"dto":{"BusinessId":"tea","ProductType":"4","ProductSecondType" : "2","EmployeeId":"se\"ller","CustomerId":"reader"}})");
}

void TestChatSending::agentAnswersWhoWroteLast()
{
    TalkStand stand;
    stand.push(adReply({{"Source", "1"}}));
    ChatViewController *screen =
        stand.open(ConversationSettings::of(SMCoreDataUtile::AllAdUsers().last(), true));
    // A second customer, from another app, writes after the first; the answer must take both user
    // and app from this latest message.
    stand.push(adReply({{"Source", "1"}, {"fromid", "bob"}}), {{"fromAppid", "his"}});
    screen->sendTextAction("八十元");
    QCOMPARE(stand.sent.value(0).way(), "ad reader>bob@his");
    QVERIFY(stand.sent[0].document()["Source"] == "0" &&
            stand.conversation("adCustom_msg").lastChatContent == "八十元");

    QVERIFY(stand.goOffline());
    screen->sendTextAction("包邮");
    // Offline, an advertisement text is not handed over at all, but its row is kept with the
    // failure mark.
    QVERIFY(stand.sent.size() == 1 && !screen->dataArry().last().isSendScuess);
    QVERIFY(stand.platform.requests("AssignServiceUser").isEmpty());

    const auto sendsUnderId = [&] {
        return outbox().sendAdMsgWithContentString(ChatPartner::of(screen->settings()), "今天发货", "given");
    };
    // The same id is used twice, first offline and then online. The second attempt must take over
    // the failed row, hence a single "今天发货" on screen.
    QVERIFY(!sendsUnderId() && stand.comeBack() && sendsUnderId());
    QVERIFY(stand.sent.last().letter.messageId == "given" && stand.shown().count("今天发货") == 1 &&
            screen->dataArry().last().isSendScuess);
}

// The Q_OBJECT class is defined in this source file, so its moc output has to be included after
// it.
NEWS_TEST(TestChatSending)
#include "tst_chatsending.moc"
