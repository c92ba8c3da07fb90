/*
 * Drives a one-to-one conversation the way a phone's user would and compares what is on the
 * screen, in the store and in the unread counters. The first two tests feed time headers and
 * stored rows to the code directly. The others build a TalkStand of their own, open a conversation
 * on it, let messages arrive or be sent, and then leave, cover or reopen the screen. Time comes
 * from a Clock that the tests stop and advance, so the order of clock steps and messages decides
 * the times that are expected.
 */
#include "TalkStand.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QSignalSpy>
#include <chat/conversation/StoredRows.h>
#include <core/writing/KeptText.h>
#include <kit/device/AppState.h>
#include <kit/storage/Files.h>
#include <kit/text/TextCut.h>
#include <platform/server/World.h>

namespace {

// Reads the three global markers that tell which conversation is open. The second holds a store
// key rather than a user's id, so it is replaced by the id when both markers point to the same
// conversation. An open chat with ann thus reads {"ann", "ann", ""}, while a marker left on some
// other conversation shows up as its raw key.
QStringList markers()
{
    const QString open = ChatMarkers::chatUserId.text(), front = ChatMarkers::nrtIsStoreMsg.text();
    const bool isInFront = front == ChatMarkers::conversation(ReceivingStand::conversation(open).id);
    return {open, isInFront ? open : front, ChatMarkers::chatAdUserId.text()};
}

// QString's == treats null and empty as equal, so this also matches markers that are null.
const QStringList noMarkers{"", "", ""};

} // namespace

class TestConversation : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void timeHeaders();
    void storedMessagesBecomeRows();
    void windowGrowsWithEachPull();
    void arrivalsShowAndAreNotCounted();
    // Qt Test pairs this with the next slot by its name and the suffix _data, so the two have to
    // be renamed together.
    void clockThatRanAheadHidesNothing_data();
    void clockThatRanAheadHidesNothing();
    void deletionIsSavedAndHandsOnTheSummary();
    void everyWayOutResetsTheMarkers();
    void stackedConversationsAreLeftTogether();
    void coveredConversationCatchesUp();
    void formerReadersConversationCloses();
    void advertisementIsRewardedOnce();
    void deskThatIsClosedHasNoBar();
    void unsentWordsWaitForTheirWriter();
};

void TestConversation::timeHeaders()
{
    // Against 14:38, the row of 14:31 is seven minutes old and gets no header, while 14:25 is
    // thirteen minutes old and gets one.
    Clock::stopAt(QDateTime({2026, 6, 1}, {14, 38}));
    const std::pair<QString, QString> inOrder[]{
        {"2026-06-01T14:31", ""},          {"2026-06-01T14:25", "下午14:25"},
        {"2026-06-01T14:25", ""},          {"2026-06-01T00:10", "晚上00:10"},
        {"2026-06-01T05:59", "凌晨05:59"}, {"2026-06-01T08:59", "早上08:59"},
        {"2026-06-01T10:59", "上午10:59"}, {"2026-06-01T12:59", "中午12:59"},
        {"2026-05-31T09:15", "昨天09:15"}, {"2025-06-01T14:25", ""},
        {"2026-05-31T09:15", "昨天09:15"}, {"2026-05-03T20:00", "05月03日晚上20:00"}};
    // One object takes all the moments, because a header depends on the row before it: the second
    // 14:25 gets none. Yesterday's 09:15 is headed twice, since the row from 2025 stands between,
    // and that row has no header itself. Reordering the list changes the results.
    TimeHeaders headers;
    for (const auto &[moment, header] : inOrder)
        QCOMPARE(headers.timeCount(QDateTime::fromString(moment, Qt::ISODate)), header);
    QCOMPARE(headers.timeCount(QString("soon")), QString());
}

void TestConversation::storedMessagesBecomeRows()
{
    const auto row = [](const SMEncChat &message, const ConversationLook &look = {}) {
        return *StoredRows::of(message, look);
    };
    // A message with a type but nothing to show yields no row, so callers have to check before
    // they dereference, which the lambda above does not do.
    QVERIFY(!StoredRows::of(SMEncChat{.msgType = "1"}, {}) && !StoredRows::of(SMEncAdvChat{.msgType = "1"}));

    // In type 27 the first digit makes the row the reader's own and the second becomes the sound
    // time, 7. The time loses its fraction.
    const MessageModel voice = row({.chatTime = "1772856000.5", .msgType = "27", .msgContent = "base64AAAA"});
    QVERIFY(voice.isVoice() && voice.isOwn() && voice.voiceSoundTime == "7" &&
            voice.messageDelegateTime == "1772856000");
    // What follows the [image] mark is decoded from Base64, so QUJD becomes ABC. If an address
    // follows instead, it goes to chatUrl undecoded, whichever side sent it.
    QCOMPARE(row({.msgType = "2", .msgContent = "[image]QUJD"}).imagePhoto, "ABC");
    for (const char *direction : {"1", "2"})
        QCOMPARE(row({.msgType = direction, .msgContent = "[image]http://a/b"}).chatUrl, "http://a/b");

    const SMEncChat card{.msgType = "60",
                         .msgContent = "灯",
                         .tradeImage = "http://a/p",
                         .tradeUrl = "http://a/u",
                         .groupPhotoIcon = "face"};
    // A card's picture stays an address in chatUrl and its link goes to url; imagePhoto is for
    // picture data and remains empty.
    QVERIFY(row(card).chatUrl == "http://a/p" && row(card).url == "http://a/u" &&
            row(card).imagePhoto.isEmpty());
    QCOMPARE(row(card, {.photosFromRows = true}).messageFromUserPhoto, "face");
    // In a plain text message tradeImage is not taken for a picture.
    QVERIFY(row({.msgType = "1", .msgContent = "您好", .tradeImage = "wel"}).imagePhoto.isEmpty());

    // Content that is no JSON, lacks the key or has the wrong shape gives a row without mentions
    // instead of no row.
    for (const char *content : {"no JSON", "{}", R"({"mentions":7})", "[1]"})
        QVERIFY(row({.msgContent = "", .content = content}).mentions.isEmpty());
    const QList<SysPresenter> mentions{{"安", "app", "ann", 2, 3}};
    QCOMPARE(row({.msgContent = "", .content = StoredRows::mentionsContent(mentions)}).mentions, mentions);
}

void TestConversation::windowGrowsWithEachPull()
{
    TalkStand stand;
    stand.fill(stand.person(), 25);
    ChatViewController *screen = stand.open(stand.person());
    // Stays attached to the model for the whole test and fails it if rows are inserted or removed
    // without matching signals.
    QAbstractItemModelTester tester(screen->myTableViwe()->cells());
    // The ten newest rows come first, and the pull below adds the ten before them, 6 to 15.
    QCOMPARE(stand.shown(), numbers(16, 25));
    QVERIFY(stand.phone.sees("25"));
    QVERIFY(stand.pull());
    QCOMPARE(stand.shown(), numbers(6, 25));

    // A pull never takes rows away, however many were added since the last.
    for (int number = 26; number <= 40; ++number) screen->sendTextAction(QString::number(number));
    // Twenty rows were shown and fifteen have been sent, which makes 35. Only five older ones are
    // left for this pull, so all forty appear.
    QVERIFY(stand.pull());
    QCOMPARE(stand.shown(), numbers(1, 40));

    // Nor does a return to the screen.
    stand.navigation->push(new ViewController, false);
    stand.navigation->pop(false);
    QVERIFY(stand.phone.holds("40"));
    QCOMPARE(stand.shown(), numbers(1, 40));
}

void TestConversation::arrivalsShowAndAreNotCounted()
{
    TalkStand stand;
    stand.fill(stand.person(), 3);
    UnreadCounters::conversations().set(stand.person().unreadKey(), 3);
    stand.open(stand.person());
    QCOMPARE(stand.unread("ann"), 0); // whoever has opened it
    QVERIFY(stand.say("周末有什么好去处"));
    // Set up after the reader's own message, so that it records only what the arrivals do: they
    // may insert rows but must not alter those already there.
    const QSignalSpy changed(stand.top()->myTableViwe()->cells(), &QAbstractItemModel::dataChanged);
    const QString answer = "去望潮大桥吧[大笑] http://news.localhost/a";
    // A message from somebody else must be counted for him and stay out of the open conversation.
    stand.chat({{"fromid", "bob"}});
    stand.chat({{"message", answer}});
    QVERIFY(stand.shows({"1", "2", "3", "周末有什么好去处", answer}));
    QVERIFY(changed.isEmpty() && stand.unread("ann") == 0 && stand.unread("bob") == 1);
    stand.phone.picture("conversation");

    // The table is passed as the sender of the notification. The page has to open and the keyboard
    // has to be put away.
    NotificationCenter::instance().post(Notifications::chatLinkTapped,
                                        QVariant::fromValue<QObject *>(stand.top()->myTableViwe()),
                                        {{"CHATURL", "http://a/"}});
    QVERIFY(stand.pages == QStringList{"http://a/"} && !stand.top()->keyboard()->activity());
}

void TestConversation::clockThatRanAheadHidesNothing_data()
{
    QTest::addColumn<QString>("kind");
    for (const char *kind : {"person", "group", "closed group", "system", "advertisement"})
        QTest::newRow(kind) << kind;
}

void TestConversation::clockThatRanAheadHidesNothing()
{
    QFETCH(QString, kind);
    TalkStand stand;
    stand.logIn("ashu");
    const auto arrives = [&](const QString &text) {
        // The same words are wrapped as each kind needs. Both group kinds go through the group
        // push and differ only in whether the conversation is open when the last message comes.
        const QJsonObject said{{"message", text}, {"Source", "1"}};
        if (kind == "person") stand.chat(said);
        if (kind.endsWith("group")) stand.group(said);
        if (kind == "system") stand.chat(joined(said, {{"sceneType", "system_msg"}}));
        if (kind == "advertisement") stand.push(adReply(said));
    };
    const auto open = [&] {
        if (kind == "advertisement")
            return stand.open(ConversationSettings::of(SMCoreDataUtile::AllAdUsers().last(), true));
        return stand.open(stand.conversation(kind == "person"   ? "ann"
                                             : kind == "system" ? "system_msg"
                                                                : "club"));
    };
    // The messages arrive while the clock is a day ahead, and it is then set back to noon. Twelve
    // are more than the ten rows first shown, so if rows were sorted by time, today's words would
    // fall outside the window.
    Clock::advance(86'400'000);
    for (int number = 1; number <= 12; ++number) arrives("明天");
    Clock::stopAt(QDateTime::fromSecsSinceEpoch(stand.noon.toLongLong()));
    if (kind != "closed group") open()->sendTextAction("今天");
    arrives("收到");
    const QStringList end =
        kind == "closed group" ? QStringList{"明天", "收到"} : QStringList{"今天", "收到"};
    QVERIFY(Phone::waitFor([&] { return kind == "closed group" || stand.shown().last(2) == end; }));
    // What is sent carries the present time and is not moved past the later times above it.
    if (!stand.sent.isEmpty())
        QCOMPARE(QString::number(stand.sent[0].document()["date"].toInteger()), stand.noon);
    // Opening the conversation again builds the rows from the store, so the order must hold there
    // as well.
    stand.navigation->popToRoot(false);
    ChatViewController *screen = open();
    QCOMPARE(stand.shown().last(2), end);

    // Nor does a deletion put the conversation above all that is said today.
    Q_EMIT screen->myTableViwe()->delegateMessage(screen->dataArry().last().messageGid);
    // In the closed group the row that is left last is dated tomorrow, yet the conversation's own
    // time has to stay at noon.
    QCOMPARE(kind == "advertisement" ? SMCoreDataUtile::AllAdUsers().last().chatTime
                                     : SMCoreDataUtile::AllUsers().last().chatTime,
             stand.noon);
}

void TestConversation::deletionIsSavedAndHandsOnTheSummary()
{
    TalkStand stand;
    stand.fill(stand.person(), 3);
    Conversations::setPreview(stand.person().id, "3");
    ConversationTable *table = stand.open(stand.person())->myTableViwe();
    // Deletes by way of the menu and its button, as a user does, and not through the table's
    // signal.
    const auto remove = [&](const QString &id) {
        table->offerMenu(id);
        Alert::current()->press(int(Alert::current()->buttons().indexOf("删除")));
    };
    QVERIFY(stand.phone.holds("3"));
    // A row from the middle goes, so the summary stays with "3". Removing the last row then hands
    // the summary and its time on to "1".
    remove("m2");
    QVERIFY(stand.shows({"1", "3"}) && stand.rows("ann").size() == 2 && stand.isSaved() &&
            stand.conversation("ann").lastChatContent == "3");
    remove("m3");
    QVERIFY(stand.phone.losesSight("2") && stand.phone.losesSight("3") && stand.phone.sees("1"));
    QCOMPARE(stand.conversation("ann").lastChatContent, "1");
    QCOMPARE(stand.conversation("ann").chatTime, stand.rows("ann")[0].chatTime);

    // Rows of the present ten minutes have no time above them, but they have one.
    for (const char *text : {"刚才", "现在"}) {
        stand.top()->sendTextAction(text);
        Clock::advance(60'000);
    }
    // The two texts were sent at noon and a minute later. Without the second, the conversation has
    // to take its time from the first, which is noon.
    remove(stand.top()->dataArry().last().messageGid);
    QCOMPARE(stand.conversation("ann").lastChatContent, "刚才");
    QCOMPARE(stand.conversation("ann").chatTime, stand.noon);
    remove(stand.top()->dataArry().last().messageGid);
    remove("m1");
    // With no row left the summary is null and not merely empty.
    QVERIFY(stand.conversation("ann").lastChatContent.isNull() && stand.rows("ann").isEmpty() &&
            stand.isSaved());
}

void TestConversation::everyWayOutResetsTheMarkers()
{
    TalkStand stand;
    const std::function<void()> ways[]{[&] { stand.phone.tap("back"); }, [&] { stand.phone.swipe(200, 0); },
                                       [&] { stand.navigation->popToRoot(false); }};
    for (const auto &goOut : ways) {
        // Guarded, because the screen is destroyed some time after it has been left, and the wait
        // at the end of the round watches for that.
        const QPointer<ChatViewController> screen = stand.open(stand.person());
        QVERIFY(stand.phone.holds("back"));
        QCOMPARE(markers(), QStringList({"ann", "ann", ""}));
        goOut();
        QVERIFY(!stand.top());
        QCOMPARE(markers(), noMarkers);
        stand.chat();
        // Opening the conversation cleared the count of the round before, so it is 1 each time and
        // does not add up.
        QCOMPARE(stand.unread("ann"), 1);
        QVERIFY(Phone::waitFor([&] { return screen.isNull(); }));
    }

    stand.open(stand.person());
    QVERIFY(stand.phone.holds("message field"));
    // A swipe that begins on the message field belongs to the field and must not leave the screen.
    stand.phone.swipe({60, 545}, {250, 545});
    QVERIFY(stand.top());
}

void TestConversation::stackedConversationsAreLeftTogether()
{
    TalkStand stand;
    stand.chat({{"sceneType", ""}, {"message", "我上线啦！"}, {"userName", "安,妮"}});
    // Without a stored conversation the tap on the system row has to create it for the present
    // reader and save it. The comma in the name has to survive that.
    chatStore().remove(stand.conversation("ann").id);
    ChatViewController *system = stand.open(stand.conversation("system_msg"));
    system->myTableViwe()->didSelectRow(system->dataArry()[0].messageGid);
    QCOMPARE(stand.top()->title(), "安,妮");
    QVERIFY(stand.conversation("ann").chatUserId == "reader" && stand.isSaved());
    // The way back is tried once the upper screen has fully appeared. One tap has to leave both
    // conversations and clear the markers of both.
    QVERIFY(Phone::waitFor([&] { return stand.top()->hasAppeared(); }) && stand.phone.tap("back"));
    QCOMPARE(stand.navigation->screens().size(), 1);
    QCOMPARE(markers(), noMarkers);
}

void TestConversation::coveredConversationCatchesUp()
{
    TalkStand stand;
    stand.open(stand.person());
    auto *over = new ChatViewController(ConversationSettings::of(stand.person("bob")));
    // Laid over the window instead of pushed, so ann's screen stays the top of its own navigation.
    // Her message arrives while bob's markers are set and has to be shown once he is gone.
    stand.phone.window()->lay(new NavigationController(over));
    stand.chat();
    over->backAction();
    QVERIFY(stand.phone.window()->overlays().isEmpty() && stand.shows({"你好"}));
    QCOMPARE(markers(), QStringList({"ann", "ann", ""}));

    // A shop's agents can be listed over it as well.
    stand.phone.window()->lay(
        new NavigationController(ZVCommunicationApi::initWithTitle("客服", "desk", {}, "shop")));
    QCOMPARE(ChatMarkers::chatUserId.text(), "");
    // The overlay goes after its closing has run, and the markers are compared only then.
    QVERIFY(stand.phone.tap("back") &&
            Phone::waitFor([&] { return stand.phone.window()->overlays().isEmpty(); }));
    QCOMPARE(markers(), QStringList({"ann", "ann", ""}));
}

void TestConversation::formerReadersConversationCloses()
{
    TalkStand stand;
    ChatViewController *screen = stand.open(stand.person());
    stand.navigation->push(new ViewController, false);
    stand.logIn("ashu");
    // The conversation belongs to "reader", but "ashu" is now logged in. Nothing may be sent in
    // his name, and the stack has to fall back to its root, including the screen pushed on top.
    screen->sendTextAction("还在吗");
    QVERIFY(stand.navigation->screens().size() == 1 && stand.sent.isEmpty());
    QCOMPARE(stand.conversation("ann").chatUserId, "reader");
    QCOMPARE(markers(), noMarkers);
}

void TestConversation::advertisementIsRewardedOnce()
{
    TalkStand stand;
    // Also used to prescribe a good answer: the reward service replies with status 200 and two
    // coins.
    stand.platform.fail("GoldSubLedger", {platform::Failure::Body, 200, R"({"GoldNum":2})"});
    // The picture fails once only. Waiting for that one request below makes sure the failure is
    // used up before the advertisement is first opened, and the second opening can then load it.
    stand.platform.fail("picture", {platform::Failure::Status, 500}, 1);
    stand.push(advertisement({{"text", "base64 新茶上市"},
                              {"url", "http://shop/tea"},
                              {"img", stand.platform.world().picture("hills-12", 400, 240)}}));
    QVERIFY(Phone::waitFor([&] { return stand.platform.requests("picture").size() == 1; }));
    const ConversationSettings settings =
        ConversationSettings::of(SMCoreDataUtile::AllAdUsers().last(), false);
    stand.open(settings);
    QVERIFY(stand.isSaved() && stand.phone.sees("+2"));
    stand.phone.picture("advertisement");
    Clock::advance(2'000);
    QVERIFY(stand.phone.losesSight("+2") && stand.phone.tap("back"));
    QCOMPARE(markers(), noMarkers);

    stand.open(settings);
    QVERIFY(Phone::waitFor([&] { return !stand.top()->dataArry()[0].imagePhoto.isEmpty(); }));
    QVERIFY(stand.phone.tap("点击链接"));
    QCOMPARE(stand.pages, QStringList{"http://shop/tea"});
    // The advertisement was opened twice, but the reward was asked for only at the first opening.
    QCOMPARE(stand.platform.requests("GoldSubLedger").size(), 1);
}

void TestConversation::deskThatIsClosedHasNoBar()
{
    TalkStand stand;
    stand.fill(stand.person(), 12);
    stand.open({.receiverData = stand.person().id, .needHiddenKeyBoard = true});
    QVERIFY(stand.phone.holds("12") && !stand.phone.item("input bar"));
    // 568 - 90 is 478: the newest row has to begin lower than that, so the rows must reach far
    // down a screen that has no bar.
    QVERIFY(stand.phone.item("12")->mapToScene({}).y() > 568 - 90);
}

void TestConversation::unsentWordsWaitForTheirWriter()
{
    TalkStand stand;
    const SMEncUser ann = stand.person();
    stand.open(ann);
    QVERIFY(stand.phone.type("message field", "写到一半"));
    AppState::pretend(AppState::State::Background); // where the system may end the app without a word
    AppState::pretend({});
    QVERIFY(Files::read(Files::preferences() + "/UserDefaults.plist").contains("写到一半"));
    stand.phone.swipe(200, 0);
    QVERIFY(!stand.top());
    stand.open(ann); // while the former screen still slides away
    QCOMPARE(stand.typed(), "写到一半");
    stand.navigation->pop(false);
    // The words are kept for each partner separately, so bob's field starts empty.
    stand.open(stand.person("bob"));
    QVERIFY(stand.typed().isEmpty());
    stand.navigation->pop(false);

    // The chat store is made anew, and the words have to be there all the same.
    ZVCommunicationApi::makeChatStore();
    stand.open(ann);
    QCOMPARE(stand.typed(), "写到一半");
    // Sending uses the kept words up, so the next opening shows them as a row and leaves the field
    // empty.
    stand.top()->sendTextAction(stand.typed());
    stand.navigation->pop(false);
    stand.open(ann);
    QVERIFY(stand.typed().isEmpty() && stand.shows({"写到一半"}));
    stand.navigation->pop(false);

    const SMEncUser bob = stand.person("bob");
    // A million characters are kept, but the field receives no more than TextCut::longestShown of
    // them.
    KeptText().keep(ChatPartner::of(ConversationSettings::of(bob))->keptTextKey(), QString(1'000'000, u'字'));
    stand.open(bob);
    QCOMPARE(stand.typed().size(), TextCut::longestShown);
}

NEWS_TEST(TestConversation)
#include "tst_conversation.moc"
