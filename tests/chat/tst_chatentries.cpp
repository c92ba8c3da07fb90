/*
 * Drives the chat's model and entry calls against a local stand with prepared platform answers,
 * and compares what is left in the store, the settings, the requests and the alerts. A test first
 * sets an answer, then makes the call that asks for it, then waits, because answers come through
 * the event loop. DeskVisit turns the callbacks of one wish into counts that can be waited for.
 * hasTopics doubles as a barrier: topics asked for last tell that the earlier requests have been
 * answered. Model, store, settings and markers are global, so the tests read the same objects that
 * the chat writes.
 */
#include "Phone.h"
#include "ReceivingStand.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <chat/conversation/ChatPartner.h>
#include <chat/conversation/ChatViewController.h>
#include <chat/lists/recent/ZVlastContactsViewController.h>
#include <chat/services/ServiceUser.h>
#include <chat/services/ZVContactsUtil.h>
#include <chat/store/Assistants.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Secrets.h>
#include <platform/chat/Directory.h>

using platform::Failure;

namespace {

// Both are compared literally: the first is the function name under which the stand prepares and
// records assignments, the second is the tail of a group's welcome row.
const QString assigning = "AssignAppServiceUser", history = "[下拉可获取更多历史记录]";

// Reads the settings anew at each call, so a QTRY macro can poll it while an answer is still on
// its way.
QString setting(const char *key) { return UserDefaults::standard().text(key); }

// Takes the screen, and tells what it was made with.
ConversationSettings settingsOf(ViewController *screen)
{
    // Ownership is taken before the cast, so the screen is destroyed on return whatever kind it
    // is. The settings leave by value. Null or another kind of screen gives settings with an
    // emptied chatType.
    const std::unique_ptr<ViewController> taken(screen);
    const auto *conversation = qobject_cast<ChatViewController *>(screen);
    return conversation ? conversation->settings() : ConversationSettings{.chatType = {}};
}

QJsonObject agent(const QString &id, const QString &welcome = "您好")
{
    // The scene is the one DeskVisit wishes for by default, so a test varies the agent's id and
    // the welcome and leaves the desk the same.
    return {{"SceneId", "desk"},
            {"SceneName", "读者服务"},
            {"UserId", id},
            {"UserName", "小江"},
            {"WelcomeString", welcome}};
}

// What came of one wish to talk with a service desk.
struct DeskVisit : QObject
{
    // The request starts here, and either callback may run before the constructor returns;
    // deskWithoutNetwork relies on that. Both callbacks capture this, so the visit has to live
    // until its outcome has been awaited.
    explicit DeskVisit(const ServiceDeskChat &wish = {"shop", "desk"})
    {
        ZVCommunicationApi::getChatWithCustomControllerWithAppID(
            wish, this, [this](ViewController *screen) { screens << settingsOf(screen); },
            [this] { ++failures; });
    }
    bool ends(int withScreens, int withFailures)
    {
        // Both counts must match at the same moment. A screen too many therefore ends in a timeout
        // and false, just as a missing one does. What arrives after the match is not seen.
        return QTest::qWaitFor([&] { return screens.size() == withScreens && failures == withFailures; });
    }

    // One entry for each success callback, in order of arrival. The screens themselves are already
    // gone, as settingsOf destroys them.
    QList<ConversationSettings> screens;
    int failures = 0;
};

// As the conversation's screen does it.
void write(const SMEncUser &conversation)
{
    // The partner is looked up from the record's own settings, so the text lands in that very
    // record even where several share one person.
    const std::shared_ptr<ChatPartner> partner = ChatPartner::of(ConversationSettings::of(conversation));
    // The clock moves first, so this message gets a later time than whatever was written before
    // it. answerGoesWhereTheReaderWroteLast depends on that order.
    Clock::advance(1'000);
    partner->saveMessageTime(OwnMessage::ofText("在吗"));
    partner->addContactsData("在吗");
}

// Returns when the chat has taken the answer about the topics.
bool hasTopics(ReceivingStand &stand)
{
    // The change of chatTime is the signal waited for below. Without moving the clock the new time
    // could equal the old one and the wait would run into its timeout.
    Clock::advance(1'000);
    // Taken before the request. Where the app's own group has no record yet this is the time of an
    // empty record, and creating the group counts as a change too.
    const QString before = stand.conversation(ChatOwner::appId()).chatTime;
    chatModel().getTopicData();
    return QTest::qWaitFor([&] { return stand.conversation(ChatOwner::appId()).chatTime != before; });
}

} // namespace

// What the chat asks of its services for a reader, and the ways into a conversation.
class TestChatEntries : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Qt Test finds the private slots through the meta-object, which is why the class has Q_OBJECT
    // and the moc output is included at the end.
    void registrationPreparesEachReaderOnce();
    void nextReaderGetsNothingOfTheFormer();
    void nextLoginBringsWhatARefusedOneMissed();
    // Qt Test pairs a slot with the one of the same name ending in _data and runs it once for each
    // row; the suffix must follow a renaming.
    void anErrorTakesNothingAway_data();
    void anErrorTakesNothingAway();
    void agentIsNamedByWhatThereIs();
    void groupsAreJoinedUnlessTheReaderIsInOrHasLeft();
    void appsOwnGroupIsThereWithoutTopics();
    void topicsThatDidNotComeAreAskedForAgain();
    void coinsOfAnAdvertisementAreShown();
    void personAndGroupKeepTheirRecords();
    void deskWelcomesWhenTheAgentOrTheGoodsAreNew();
    void talkAtADeskStaysOneWhoeverBeginsAndGoesOn();
    void answerGoesWhereTheReaderWroteLast();
    void deletedTalkWithASellerGoesOn();
    void advertisementIsNoCustomersQuestion();
    void busyDeskStillShowsWhatWasSaid();
    void deskWithoutNetwork();
    void deskOpensThoughTheSessionHasExpired();
    void deskServesOnlyTheReaderWhoAsked();
    void ownersDeskAnswersOnce_data();
    void ownersDeskAnswersOnce();
    void newestConversationAndClearing();
    void addressesAndSkin();
};

void TestChatEntries::registrationPreparesEachReaderOnce()
{
    ReceivingStand stand;
    // A notification left over from before; registering has to clear it, which the check on
    // pending() shows.
    LocalNotifications::instance().schedule("of an earlier run");
    stand.registers();
    // The flag is taken back between the two registrations, so finding it set afterwards proves
    // that the second one sets it again although it asks the platform for nothing new.
    chatModel().setIsFistLogin(false);
    stand.registers();
    QVERIFY(chatModel().isFistLogin() && LocalNotifications::instance().pending().isEmpty());
    // The answers arrive independently of each other, so all signs of completion are awaited
    // together before anything is counted.
    QTRY_VERIFY(stand.joins.size() == 4 && !setting("userName").isEmpty() &&
                !chatModel().groupChatArry().isEmpty() &&
                stand.platform.requests("GetSceneUserInfo").size() == 1);
    QCOMPARE(setting("userName"), "手机网友");
    QCOMPARE(chatModel().groupChatArry().first().sceneName, platform::topicGroups().first().name);
    // Seven records stand against four joins and four saved messages, so at least three of the
    // records hold no message.
    QCOMPARE(SMCoreDataUtile::AllUsers().size(), 3 + 4);
    QCOMPARE(stand.savedMessages(), 4);

    // The id is spliced into the expected bodies as bytes, because these are compared byte for
    // byte, spacing included: GetSceneUserInfo is written with blanks around the colons and
    // GetAllFromTopic without.
    const QByteArray app = ChatOwner::appId().toUtf8();
    for (const auto &[function, body] : QList<std::pair<QString, QByteArray>>{
             {"GetSceneUserInfo", R"({"appId" : ")" + app + R"(","userId" : "reader"})"},
             {"GetAppUserInfos", R"({"userIds" : ["reader"]})"},
             {"GetAllFromTopic", R"({"appId":")" + app + R"("})"},
             {"GetAllFromContact", R"({"appId":")" + app + R"(","uId":"reader"})"}}) {
        // One request for each function after two registrations is the rule under test. Checking
        // the size first also keeps first() from being called on an empty list.
        QCOMPARE(stand.platform.requests(function).size(), 1);
        QCOMPARE(stand.platform.requests(function).first().body, body);
    }

    // Who has changed the own name or photo signs with it from then on.
    stand.answer("GetAppUserInfos", R"([{"userName":"阿树","userIconPath":"http://a/face"}])");
    // This notification makes the chat ask for the name again although the reader has been
    // prepared already. The new answer is set beforehand, so the request cannot meet the old one.
    NotificationCenter::instance().post(Notifications::refreshUserInformation);
    QTRY_COMPARE(setting("userName") + setting("iconPath"), "阿树http://a/face");
}

void TestChatEntries::nextReaderGetsNothingOfTheFormer()
{
    ReceivingStand stand;
    // An agent is logged in first because he fills isCustom and the nobCusTom settings; with a
    // plain reader the later check for emptiness would prove little.
    stand.logIn(platform::serviceAgentId(stand.platform.world()));
    stand.registers();
    QTRY_VERIFY(chatModel().isCustom() && setting("userName") == "江予安" &&
                !chatModel().groupChatArry().isEmpty());
    QCOMPARE(setting("nobCusTomUserName"), "[客服]小江");

    // These three requests are still under way when the reader changes. Their answers belong to
    // the agent and must not reach the next reader.
    chatModel().getUserIsCustom();
    chatModel().getUserInfor();
    chatModel().getGroupList();
    // The spy is set up after the first login, so it counts just the change to the second reader.
    QSignalSpy userChanged(&chatModel(), &ZVMessageCenterModel::userChanged);
    stand.logIn("ashu");
    QCOMPARE(userChanged.size(), 1);
    // The four settings are joined into one text, which is empty exactly when each of them is.
    const auto isForgotten = [] {
        return !chatModel().isCustom() && chatModel().groupChatArry().isEmpty() &&
               (setting("userName") + setting("iconPath") + setting("nobCusTomUserName") +
                setting("nobCusTomUserIcon"))
                   .isEmpty();
    };
    // Checked straight after the login, before the event loop runs: forgetting happens at once and
    // waits for no answer.
    QVERIFY(isForgotten());
    // Three requests from the registration and three from the calls above make six. Once they have
    // reached the platform, their late answers can be waited for.
    QTRY_COMPARE(stand.platform.requests("GetSceneUserInfo").size() +
                     stand.platform.requests("GetAppUserInfos").size() +
                     stand.platform.requests("GetAllFromContact").size(),
                 6);
    QVERIFY(hasTopics(stand)); // asked after those were answered
    // The same check again, now that the late answers have come: they have been dropped instead of
    // filling the new reader's settings.
    QVERIFY(isForgotten());
}

void TestChatEntries::nextLoginBringsWhatARefusedOneMissed()
{
    ReceivingStand stand;
    const QString agent = platform::serviceAgentId(stand.platform.world());
    // The count of 1 lets each function fail once, so the second login below meets ordinary
    // answers without further preparation.
    for (const char *function : {"GetSceneUserInfo", "GetAllFromContact"})
        stand.platform.fail(function, {platform::Failure::Status}, 1);
    stand.logIn(agent);
    stand.registers();
    QVERIFY(hasTopics(stand)); // asked after those were
    // The failed answers have left the agent unknown and the group list empty; without this the
    // last check could pass on what the first login brought.
    QVERIFY(!chatModel().isCustom() && chatModel().groupChatArry().isEmpty());
    // The same person logs in again. A finished preparation is not repeated for a reader, but one
    // that was refused has to be asked for anew.
    stand.logIn(agent);
    stand.registers();
    QTRY_VERIFY(chatModel().isCustom() && !chatModel().groupChatArry().isEmpty());
}

void TestChatEntries::anErrorTakesNothingAway_data()
{
    // The column name must be the one that QFETCH uses in the test.
    QTest::addColumn<QByteArray>("answer");
    QTest::newRow("a page") << "<html>"_qba;
    // Success is denied and Content is null. This must not be mistaken for an answered empty list,
    // which would clear what is known.
    QTest::newRow("a refusal") << R"({"IsSuccess":false,"Content":null})"_qba;
    QTest::newRow("an error") << R"({"Message":"An error has occurred."})"_qba;
    // A well-formed list without a usable entry: the first has blank texts, the second no members
    // at all. Taking it over would replace good scenes and groups by blank ones.
    QTest::newRow("blanks") << R"({"Content":[{"Id":"","cId":"","Name":""},{}]})"_qba;
}

void TestChatEntries::anErrorTakesNothingAway()
{
    QFETCH(QByteArray, answer);
    ReceivingStand stand;
    stand.logIn(platform::serviceAgentId(stand.platform.world()));
    stand.registers();
    // A snapshot by value of what the three answers fill. It includes the scenes in the settings,
    // which a later launch starts from, so an error may not overwrite those either.
    const auto known = [] {
        return std::tuple{chatModel().isCustom(), chatModel().groupChatArry(), chatModel().sceneListArry(),
                          UserDefaults::standard().text(DefaultsKeys::serviceScenes)};
    };
    // All three have to be filled before the snapshot, or an error that empties one could go
    // unnoticed.
    QTRY_VERIFY(chatModel().isCustom() && !chatModel().groupChatArry().isEmpty() &&
                !chatModel().sceneListArry().isEmpty());
    const auto before = known();
    for (const char *function : {"GetSceneUserInfo", "GetAllFromContact", "GetScenes"})
        stand.answer(function, answer);
    chatModel().getUserIsCustom();
    chatModel().getGroupList();
    chatModel().getScenesList();
    QVERIFY(hasTopics(stand)); // asked after those were
    QVERIFY(known() == before);
}

void TestChatEntries::agentIsNamedByWhatThereIs()
{
    // The argument of name is the last resort, used when the user's data gives no name.
    const auto name = [](const QJsonObject &user) { return ServiceUser::from(user).name("场景"); };
    // A position goes in brackets before the name. The empty DisplayName is passed over, so
    // UserName supplies Wang.
    QCOMPARE(name({{"Position", "客服"}, {"DisplayName", ""}, {"UserName", "Wang"}}), "[客服]Wang");
    // With a position and no name the brackets stand alone; the scene's name is not added.
    QCOMPARE(name({{"Position", "客服"}}), "[客服]");
    // A null position gives no brackets, and DisplayName goes before UserName when both are
    // filled.
    QCOMPARE(name({{"Position", QJsonValue::Null}, {"DisplayName", "小江"}, {"UserName", "Wang"}}), "小江");
    // A blank name counts as none, so the scene's name is used.
    QCOMPARE(name({{"UserName", ""}}), "场景");
}

void TestChatEntries::groupsAreJoinedUnlessTheReaderIsInOrHasLeft()
{
    ReceivingStand stand;
    // The first topic lacks a name and the second a welcome text, so both defaults are needed in
    // one answer.
    const QJsonArray topics{QJsonObject{{"id", "in"}, {"wel", "Hello"}, {"host", 1}},
                            QJsonObject{{"id", "left"}, {"name", "走了"}}};
    stand.offer("GetAllFromTopic", topics);
    QVERIFY(hasTopics(stand));
    // The joins follow the order of the answer, with the app's own group last. The exchange
    // empties the list, so the later comparison covers the second round alone.
    QCOMPARE(std::exchange(stand.joins, {}),
             QStringList({"reader>in", "reader>left", "reader>" + ChatOwner::appId()}));
    const SMEncUser in = stand.conversation("in");
    // A topic without a name is stored under the default one.
    QVERIFY(in.userName == "热门话题" && in.host == 1 && in.userPosition == "sameApp");
    // The preview is the topic's own welcome, three blanks and the note about the history.
    QCOMPARE(in.lastChatContent, "Hello   " + history);

    // This value in tradeImage marks the reader as being in the group, so the next answer must not
    // lead to another join.
    chatStore().change<SMEncUser>(in.id, [](SMEncUser &user) { user.tradeImage = "success"; });
    // The key is the group's id followed by the reader's, left and reader. The value marks a group
    // that the reader has quit, which must not be joined again.
    UserDefaults::standard().set("leftreader", "quite");
    // A real message makes the preview something that the next welcome could wrongly overwrite.
    stand.group({{"message", "还在"}}, {{"squareid", "in"}});
    stand.group({{"message", "删掉的话"}}, {{"squareid", "left"}});
    // Emptied after a message has come, so the next answer finds the record without rows and
    // welcomes the reader again.
    Conversations::clear(stand.conversation("left").id);
    stand.offer("GetAllFromTopic", topics);
    QVERIFY(hasTopics(stand));
    QCOMPARE(stand.joins, QStringList{"reader>" + ChatOwner::appId()});
    QCOMPARE(stand.conversation("in").lastChatContent, "还在");
    QCOMPARE(stand.conversation("left").lastChatContent, "欢迎加入群聊天   " + history);
    // The group named in keeps its welcome and the message, two rows. The one named left lost both
    // its rows and has a new welcome, which makes three.
    QCOMPARE(stand.rows("in").size() + stand.rows("left").size(), 3);

    // The app may have ended before its reader left the conversation. One that is open now is not quit.
    QCOMPARE(std::exchange(stand.quits, {}), QStringList{"reader>left"});
    // The exchange above has emptied the quits, so isEmpty speaks for this round alone.
    ChatMarkers::chatUserId.set("left");
    stand.offer("GetAllFromTopic", topics);
    QVERIFY(hasTopics(stand) && stand.quits.isEmpty());
}

void TestChatEntries::appsOwnGroupIsThereWithoutTopics()
{
    ReceivingStand stand;
    // value(0) gives an empty row where there is none, so the lambda can be called before the
    // group exists.
    const auto welcome = [&] { return stand.rows(ChatOwner::appId()).value(0).msgContent; };
    // The platform does answer, but with a page that holds no topics. The app's own group has to
    // appear all the same.
    stand.answer("GetAllFromTopic", "<html>");
    QVERIFY(hasTopics(stand));
    QCOMPARE(welcome(), "欢迎加入群聊天   " + history);
    stand.platform.close();
    QVERIFY(hasTopics(stand));
    // Without a connection the welcome has two blanks before the note, after an unreadable answer
    // three. The difference shows that the first row was written anew.
    QCOMPARE(welcome(), "欢迎加入群聊天  " + history);
    // Two rounds have joined twice, yet there is one record with one row: the welcome is replaced
    // and not added again.
    QVERIFY(SMCoreDataUtile::AllUsers().size() == 1 && stand.savedMessages() == 1 && stand.joins.size() == 2);
}

void TestChatEntries::topicsThatDidNotComeAreAskedForAgain()
{
    ReceivingStand stand;
    const QJsonArray topics{QJsonObject{{"id", "river"}}};
    // Two failures are prepared: one for hasTopics and one for the first look at the list.
    stand.platform.fail("GetAllFromTopic", {platform::Failure::Status, 500}, 2);
    QVERIFY(hasTopics(stand));
    // Showing the list is what makes the chat ask again. The result tells whether a further
    // request reached the platform within the short wait, not whether it was answered well.
    const auto looksAgain = [&] {
        const qsizetype before = stand.platform.requests("GetAllFromTopic").size();
        ZVlastContactsViewController list;
        list.setAppeared(true);
        QTest::qWait(50);
        return stand.platform.requests("GetAllFromTopic").size() > before;
    };
    const QString time = stand.conversation(ChatOwner::appId()).chatTime;
    // The clock moves, so any rewriting of the group during the failed attempt would show in its
    // time.
    Clock::advance(1'000);
    QVERIFY(looksAgain());
    QCOMPARE(stand.conversation(ChatOwner::appId()).chatTime, time); // nothing new
    stand.offer("GetAllFromTopic", topics);
    QVERIFY(looksAgain());
    // A record id other than zero means that the topic has been stored. It is awaited because
    // looksAgain may return before the answer has been taken.
    QTRY_VERIFY(stand.conversation("river").id);
    // Once topics have come, showing the list again causes no request.
    QVERIFY(!looksAgain());
}

void TestChatEntries::coinsOfAnAdvertisementAreShown()
{
    ReceivingStand stand;
    stand.logIn("ashu");
    Phone phone;
    // The number comes as text and is shown with a plus sign in front.
    stand.answer("GoldSubLedger", R"({"GoldNum":"2"})");
    // The id contains a quotation mark, to show that it is escaped when the body is put together.
    chatModel().getConiCountWithAdMessageId("a\"b");
    QVERIFY(phone.sees("+2"));
    // In a raw string the backslash is one of the expected bytes: the id a"b has to leave as a\"b,
    // or the body would no longer be JSON.
    QCOMPARE(stand.platform.requests("GoldSubLedger").first().body,
             R"({"dto": {"AppId" : ")" + ChatOwner::appId().toUtf8() +
                 R"(","MsgId" : "a\"b","UserId" : "ashu","Anonymous" : true}})");
}

void TestChatEntries::personAndGroupKeepTheirRecords()
{
    ReceivingStand stand;
    // Without an app id there is no conversation with a person, and without a square id none with
    // a group: both calls give null.
    QVERIFY(!ZVCommunicationApi::ZVCommunicationWithUerId("ann", "安", {}, {}));
    QVERIFY(!ZVCommunicationApi::ZVSquareInitWithSquareId({}, "群", true, Qt::red));
    // An invalid colour makes getSkinColor fall back to the theme's colour, checked below.
    ZVContactsUtil::shareInstance().color = QColor();
    const ConversationSettings first =
        settingsOf(ZVCommunicationApi::ZVCommunicationWithUerId("ann", {}, {}, "app"));
    // A person without a name is stored under a general one. Opening the screen also marks the
    // person as the one being talked to.
    QVERIFY(stand.conversation("ann").userName == "手机网友" && ChatMarkers::chatUserId.is("ann"));
    QCOMPARE(ZVContactsUtil::shareInstance().getSkinColor(), UserControl::themeColor());
    QCOMPARE(first, ConversationSettings(
                        {.receiverData = stand.conversation("ann").id, .sceneType = ChatScenes::standard}));
    // Equal settings mean the same record id, so the second call has found the record and brought
    // its name and photo up to date.
    QCOMPARE(settingsOf(ZVCommunicationApi::ZVCommunicationWithUerId("ann", "安", "face", "app")), first);
    QCOMPARE(stand.conversation("ann").userName + stand.conversation("ann").userPhoto, "安face");

    // The order matters: the first round stores the name, and the second passes another one that
    // must not replace it. A group keeps its name while its position follows sameApp.
    for (const bool sameApp : {true, false}) {
        const std::unique_ptr<ViewController> navigation(ZVCommunicationApi::ZVSquareInitWithSquareId(
            "item", sameApp ? "大桥" : "别名", sameApp, Qt::red));
        const SMEncUser group = stand.conversation("item");
        QCOMPARE(group.userName + group.userPosition, sameApp ? "大桥sameApp" : "大桥unSame");
        // A group's screen comes inside a navigation controller, unlike a person's. The unique_ptr
        // above owns the controller while its root is read.
        const auto *screen = qobject_cast<ChatViewController *>(
            qobject_cast<NavigationController *>(navigation.get())->root());
        QCOMPARE(screen->settings(),
                 ConversationSettings({.receiverData = group.id, .isGroupChatSameAppID = sameApp}));
    }
    QCOMPARE(SMCoreDataUtile::AllUsers().size(), 2);
}

void TestChatEntries::deskWelcomesWhenTheAgentOrTheGoodsAreNew()
{
    ReceivingStand stand;
    ConversationSettings last;
    // One visit from assignment to result: prepares the agent, opens the desk and returns the
    // contents of that agent's conversation joined by bars. Goods turn the wish into one about
    // trade.
    const auto visit = [&](const QJsonObject &assigned, const QString &goods = {}) {
        Clock::advance(5'000);
        stand.offer(assigning, assigned);
        DeskVisit desk({.appId = "shop",
                        .isTrade = !goods.isEmpty(),
                        .goodsId = goods,
                        .title = "[image]茶",
                        .description = "新"});
        // A visit that fails leaves the settings of the former one in last; the returned text then
        // shows the difference.
        if (desk.ends(1, 0)) last = desk.screens.first();
        QStringList contents;
        for (const SMEncChat &row : stand.rows(assigned["UserId"].toString())) contents << row.msgContent;
        return contents.join('|');
    };
    QCOMPARE(visit(agent("wang")), "您好");
    QVERIFY(last.isCustomChat && last.chatStyle == 2 && last.sceneType == "desk" && !last.tradeInfo);
    // The same agent with another welcome: the row is replaced, so there is still one.
    QCOMPARE(visit(agent("wang", "base64早")), "base64早");
    // The second request names the agent of the first visit as EmployeeId, so the platform can
    // assign the same one again.
    QCOMPARE(stand.platform.requests(assigning).last().body,
             R"({"dto": {"AppId":"shop","SceneId":"","EmployeeId":"wang"}})");
    // A new agent goes on in the same conversation: the old row stays and his welcome follows it.
    QCOMPARE(visit(agent("li")), "base64早|您好");
    // New goods add two rows: a card made of title, description and agent's name with ::: between
    // them, then the welcome once more.
    QCOMPARE(visit(agent("li"), "tea"), "base64早|您好|[image]茶:::新:::小江|您好");
    // Neither agent nor goods have changed, so nothing is added.
    QCOMPARE(visit(agent("li"), "tea"), "base64早|您好|[image]茶:::新:::小江|您好");
    // What is said stays words, also when it begins like a picture or a voice.
    QList<MessageKind> kinds;
    for (const MessageModel &row : ChatPartner::of(last)->rowsToShow(4)) kinds << row.kind();
    QCOMPARE(kinds, QList({MessageKind::Text, MessageKind::Text, MessageKind::TradeCard, MessageKind::Text}));
    // Five bars separate six rows: the four from before, the card for the new goods and a welcome
    // row, which is added even for an empty welcome.
    QCOMPARE(visit(agent("li", ""), "rice").count('|'), 5);
    QCOMPARE(last.tradeInfo.value_or(QVariantMap())["des"], "新");
    // Two agents and two kinds of goods have left a single record with six messages.
    QVERIFY(SMCoreDataUtile::AllUsers().size() == 1 && stand.savedMessages() == 6);
    QCOMPARE(stand.conversation("li").userName, "读者服务");
}

void TestChatEntries::talkAtADeskStaysOneWhoeverBeginsAndGoesOn()
{
    ReceivingStand stand;
    // The way in from a seller's goods, which names the shop's app; DeskVisit is the way in
    // through an assignment. Both have to arrive at one record.
    const auto sellers = [](const QString &id) {
        return ServiceUser::from(agent(id)).conversation("desk", "咨询", "shop");
    };
    // An agent answers as the app on his own phone.
    const auto answers = [&](const QString &id) {
        // The message is the agent's own id, so the order of the rows tells who wrote when.
        const QJsonObject more{{"fromid", id}, {"sceneType", "desk"}, {"Source", 0}, {"message", id}};
        // A message that is dropped is acknowledged as well, so the result of chat alone would not
        // do. Something must also have been announced.
        return stand.chat(more) && !stand.told().isEmpty();
    };
    const auto assigns = [&](const QString &id) {
        stand.offer(assigning, agent(id));
        DeskVisit desk;
        // Zero stands for a visit that brought no screen; it equals no stored record's id, so the
        // comparisons fail then.
        return desk.ends(1, 0) ? desk.screens.first().receiverData : 0;
    };
    const SMEncUser talk = sellers("wang");
    write(talk);
    // An unfinished text is kept under a key made from the conversation. Being assigned the same
    // agent must not change that key, or the text would be lost.
    KeptText().keep(ChatPartner::of(ConversationSettings::of(talk))->keptTextKey(), "还没写完");
    QVERIFY(answers("wang"));
    QCOMPARE(assigns("wang"), talk.id);
    QCOMPARE(KeptText().take(ChatPartner::of(ConversationSettings::of(talk))->keptTextKey()), "还没写完");
    QCOMPARE(assigns("li"), talk.id);
    // The former agent is still heard after li has taken over, while a sender who was never met at
    // this desk is dropped.
    QVERIFY(answers("wang") && answers("li") && !answers("nobody the reader has met"));
    QCOMPARE(sellers("li").id, talk.id);
    QCOMPARE(stand.conversation("li").userName + sellers("li").userName, "读者服务小江");
    QStringList said;
    for (const SMEncChat &row : stand.rows("li")) said << row.msgContent;
    // The reader's text, wang's first answer, the welcome that came with li, then one answer of
    // each. Assigning wang a second time has added no welcome.
    QCOMPARE(said, QStringList({"在吗", "wang", "您好", "wang", "li"}));
    QCOMPARE(SMCoreDataUtile::AllUsers().size(), 1);
    // What came under the former agent's name is read with the conversation.
    QVERIFY(!UnreadCounters::conversations().has(talk.unreadKey()));
    // The two answers since li took over are counted; the earlier one was read when the
    // conversation was opened.
    QCOMPARE(stand.unread("li"), 2);
}

// Former versions have made several records of one conversation.
void TestChatEntries::answerGoesWhereTheReaderWroteLast()
{
    ReceivingStand stand;
    // Inserted directly, because the usual ways in would find the first record and make no second
    // one.
    const auto stored = [](const QString &app, const QString &kind, const QString &time) {
        return chatStore().insert(SMEncUser{.userId = "wang",
                                            .chatUserId = "reader",
                                            .sceneType = "desk",
                                            .userAppId = app,
                                            .userType = kind,
                                            .chatTime = time});
    };
    // Same person, scene and reader, differing in app and kind. The times rise, so before anything
    // is written the last record is the newest.
    const SMEncUser records[]{stored("shop", {}, "1"), stored("shop", ChatKinds::service, "2"),
                              stored(ChatOwner::appId(), {}, "3")};
    const auto answered = [&] {
        stand.chat({{"fromid", "wang"}, {"sceneType", "desk"}});
        // The record whose newest row comes from the agent is the one that has taken the answer.
        // Zero tells that none has.
        for (const SMEncUser &one : records)
            if (const auto last = chatStore().newestMessages<SMEncChat>(one.id, 1);
                !last.isEmpty() && last.first().senderid == "wang")
                return one.id;
        return qint64(0);
    };
    for (const SMEncUser &one : records) {
        write(one);
        QCOMPARE(answered(), one.id);
        // Without this the agent's answer would stay the newest row here and answered would find
        // this record again in the next turn. Writing once more leaves the reader's row as the
        // newest.
        chatStore().removeMessages(one.id);
        write(one);
    }
    QCOMPARE(SMCoreDataUtile::AllUsers().size(), 3);
}

void TestChatEntries::deletedTalkWithASellerGoesOn()
{
    ReceivingStand stand;
    // A record of another agent at the same desk, present before the talk with wang begins.
    chatStore().insert(SMEncUser{.userId = "li",
                                 .chatUserId = "reader",
                                 .sceneType = "desk",
                                 .userAppId = "shop",
                                 .userType = ChatKinds::service});
    const auto fromShop = [] {
        return ServiceUser::from(agent("wang")).conversation("desk", "咨询", "shop");
    };
    const SMEncUser talk = fromShop();
    write(talk);
    // Clearing takes the messages away, but the answers that follow must still find their way back
    // to this record.
    Conversations::clear(talk.id);
    // On a phone that does not know him for an agent he signs like a customer.
    for (const int source : {0, 1})
        QVERIFY(stand.chat({{"fromid", "wang"}, {"sceneType", "desk"}, {"Source", source}}));
    // Three are asked for and two come: both answers are here, and nothing from before the
    // clearing is.
    QCOMPARE(chatStore().newestMessages<SMEncChat>(talk.id, 3).size(), 2);
    // The answer with Source 1 has not been summed up as a customer's question.
    QVERIFY(!Assistants::service().isListed());

    // An earlier version has made the record when the answer came.
    chatStore().remove(talk.id);
    // The record is made under the app's own id, although the seller's entry names the shop; that
    // entry must find it and not make another.
    const SMEncUser answered = Conversations::peer({"wang", ChatOwner::appId(), "desk"}, [](auto &, bool) {});
    QCOMPARE(fromShop().id, answered.id);
}

void TestChatEntries::advertisementIsNoCustomersQuestion()
{
    ReceivingStand stand;
    // This record belongs to the guest and has the standard scene, as a customer's question has.
    // The advertisement must not be written into it.
    const SMEncAdv question = chatStore().insert(
        SMEncAdv{.userId = "tea", .chatUserId = ChatOwner::guest, .chatSceneType = ChatScenes::standard});
    stand.push(advertisement({{"text", "新茶"}}));
    QCOMPARE(chatStore().newestMessages<SMEncAdvChat>(question.id, 1).size(), 0);
    // The question and the record made for the advertisement.
    QCOMPARE(SMCoreDataUtile::AllAdUsers().size(), 2);
}

void TestChatEntries::busyDeskStillShowsWhatWasSaid()
{
    ReceivingStand stand;
    // A null agent, no agent and no JSON all mean that nobody is free. Each turn finds one alert,
    // because alerts() hands over what has gathered and starts anew.
    for (const char *body : {R"({"Content":null})", "{}", "<html>"}) {
        stand.answer(assigning, body);
        QVERIFY(DeskVisit().ends(0, 1));
        QCOMPARE(stand.alerts(), QStringList{"客服正忙,请稍后再试"});
    }
    // One successful visit leaves a conversation that the next, unsuccessful one can show.
    stand.offer(assigning, agent("wang"));
    QVERIFY(DeskVisit().ends(1, 0));
    stand.offer(assigning, QJsonValue::Null);
    DeskVisit desk;
    // With a stored conversation the same busy answer opens it to be read, with the keyboard
    // hidden; the alert is shown as before.
    QVERIFY(desk.ends(1, 0) && desk.screens.first().needHiddenKeyBoard);
    QCOMPARE(stand.alerts(), QStringList{"客服正忙,请稍后再试"});
}

void TestChatEntries::deskWithoutNetwork()
{
    ReceivingStand stand;
    // The desk has to be known before the connection goes, since the stored conversation is what
    // can be shown without one.
    stand.offer(assigning, agent("wang"));
    QVERIFY(DeskVisit().ends(1, 0));
    stand.platform.close();
    // The state of the network is renewed for the chat's host, and the test waits until the chat
    // has noticed the loss; before that a wish would go the ordinary way.
    Reachability::instance().renew(ZVContactsUtil::chatHost(), this, [](bool) {});
    QTRY_VERIFY(!ZVCommunicationApi::isNetworkEnabled());

    // Failures are read straight after construction: without a network these wishes fail at once.
    // The first concerns goods, the second a desk with no stored conversation.
    QCOMPARE(DeskVisit({.appId = "shop", .sceneId = "desk", .isTrade = true}).failures, 1);
    QCOMPARE(DeskVisit({"shop", "another"}).failures, 1);
    DeskVisit stored;
    // The stored screen comes during construction, and the failure follows later through the event
    // loop. This wish therefore gets both callbacks, one of each.
    QVERIFY(stored.screens.value(0).needHiddenKeyBoard && stored.failures == 0);
    QVERIFY(stored.ends(1, 1));
    QCOMPARE(stand.alerts(), QStringList({"网络连接失败!", "网络连接失败"}));

    // The platform returns on the same port, so the addresses in use stay valid.
    QVERIFY(stand.platform.listen(stand.platform.port()));
    stand.offer(assigning, agent("li"));
    DeskVisit answeredAfterAll;
    QTRY_VERIFY(stand.conversation("li").id);
    // The stored screen was shown first. The late answer has moved the conversation to li without
    // opening a second one.
    QCOMPARE(answeredAfterAll.screens.size(), 1);
}

void TestChatEntries::deskOpensThoughTheSessionHasExpired()
{
    ReceivingStand stand;
    Secrets::instance().open(&stand, [] {});
    stand.logIn("ashu");
    FileUtil::changeUserInfo({{"PASSWORD", "lanwan3"}});
    session()->readyOnApplicationRun();
    // A session must exist before it can expire, so its id is awaited first.
    QTRY_VERIFY(!session()->getSessionId().isEmpty());
    // The platform gives up its sessions while the chat still holds an id. The visit has to reach
    // its screen without the reader being told.
    stand.platform.expireSessions();
    DeskVisit visit;
    QVERIFY(visit.ends(1, 0));
    QCOMPARE(stand.alerts(), QStringList());
}

void TestChatEntries::deskServesOnlyTheReaderWhoAsked()
{
    ReceivingStand stand;
    // Begun for the first reader and overtaken by the next login; its answer may neither open a
    // screen nor leave a record for the new reader.
    DeskVisit overtaken;
    stand.logIn("ashu");
    QVERIFY(overtaken.ends(0, 1) && SMCoreDataUtile::AllUsers().isEmpty());
    // An empty id means that nobody is logged in. The wish then fails before the constructor
    // returns.
    stand.logIn({});
    QCOMPARE(DeskVisit().failures, 1);
    QVERIFY(!ZVCommunicationApi::initWithTitle("客服", "desk", {}, "shop"));
    // The list covers the whole test: three attempts came to nothing, and two alerts were shown.
    QCOMPARE(stand.alerts(), QStringList(2, "身份验证失败"));
    // Without a reader a message is not acknowledged.
    QVERIFY(!stand.chat());
}

void TestChatEntries::ownersDeskAnswersOnce_data()
{
    QTest::addColumn<int>("status");
    QTest::addColumn<QByteArray>("body");
    // The outcome is the text that the callbacks put together: screen or nothing from the success
    // callback, failure from the other.
    QTest::addColumn<QString>("outcome");
    QTest::newRow("one scene") << 200 << R"({"Content":[{"Id":"a"}]})"_qba
                               << "screen";
    QTest::newRow("two") << 200 << R"({"Content":[{"Id":"a"},{"Id":"b"}]})"_qba
                         << "screen";
    // An empty list and an unreadable page both arrive as success with a null screen, not as a
    // failure.
    QTest::newRow("none") << 200 << R"({"Content":[]})"_qba
                          << "nothing";
    QTest::newRow("a page") << 200 << "<html>"_qba
                            << "nothing";
    // The body is that of the first row, so the status alone makes the difference.
    QTest::newRow("an error") << 500 << R"({"Content":[{"Id":"a"}]})"_qba
                              << "failure";
}

void TestChatEntries::ownersDeskAnswersOnce()
{
    QFETCH(int, status);
    QFETCH(QByteArray, body);
    QFETCH(QString, outcome);
    ReceivingStand stand;
    // The scenes asked for at the start have to be in first, or that request would use up the
    // answer prepared below.
    QTRY_VERIFY(!chatModel().sceneListArry().isEmpty());
    stand.platform.fail("GetScenes", {status == 200 ? Failure::Body : Failure::Status, status, body});
    QString told;
    // Each callback appends its word, so two calls before the comparison would give a text such as
    // screenscreen and not match. Deleting null is harmless.
    const auto opened = [&](ViewController *screen) {
        told += screen ? "screen" : "nothing";
        delete screen;
    };
    ZVCommunicationApi::getCustomControllerBlockWithAppID("shop", Qt::blue, &stand, opened,
                                                          [&] { told += "failure"; });
    QTRY_COMPARE(told, outcome);
    QCOMPARE(stand.platform.requests("GetScenes").last().body, R"({"appId":"shop","subId":""})");
}

void TestChatEntries::newestConversationAndClearing()
{
    ReceivingStand stand;
    // Arrives before ashu logs in and so belongs to the reader before her; it is used at the end.
    stand.chat({{"fromid", "of the guest"}});
    stand.logIn("ashu");
    QVERIFY(ZVCommunicationApi::isHaveMsgList().isEmpty());
    for (const char *sender : {"ann", "bob"}) {
        // The times must differ for bob to be the newest.
        Clock::advance(1'000);
        stand.chat({{"fromid", sender}, {"message", sender}});
    }
    QCOMPARE(ZVCommunicationApi::isHaveMsgList()["lastChatContent"], "bob");
    // A positionLat of 1 puts a conversation before newer ones, so ann comes first although bob
    // wrote later.
    chatStore().change<SMEncUser>(stand.conversation("ann").id,
                                  [](SMEncUser &user) { user.positionLat = "1"; });
    QCOMPARE(ZVCommunicationApi::isHaveMsgList()["lastChatContent"], "ann");
    ZVCommunicationApi::clearMsgList();
    QVERIFY(ZVCommunicationApi::isHaveMsgList().isEmpty() && stand.rows("ann").isEmpty());
    // Clearing concerns the present reader's conversations; the former reader's row is still
    // there.
    QCOMPARE(stand.rows("of the guest").size(), 1);
}

void TestChatEntries::addressesAndSkin()
{
    // Just one host is listed, so the address for the scenes has nothing to be built from and
    // stays empty.
    Endpoints::replaceList(
        "ipFile.plist",
        {{"api_header", "https://"}, {"api_environment", "test"}, {"api_host_Position", "place.example"}});
    // The environment named test becomes the prefix dev before the host.
    QCOMPARE(ZVContactsUtil::getUserPosition(),
             "https://devplace.example/Zenvor.BZQ.WPM.BP.SocialBP.svc/GetUserLocationList");
    QCOMPARE(ZVContactsUtil::getScenesUrl(), "");
    ZVContactsUtil &util = ZVContactsUtil::shareInstance();
    // An invalid colour and white both give way to the default, while blue is used as given.
    for (const QColor &given : {QColor(), QColor(Qt::white), QColor(Qt::blue)}) {
        util.color = given;
        QCOMPARE(util.getSkinColor(), given == Qt::blue ? given : QColor(100, 30, 20));
    }
}

NEWS_TEST(TestChatEntries)
#include "tst_chatentries.moc"
