/*
 * Checks the chat's address list and the lists behind it: people nearby, groups, scenes of the
 * service desk and a shop's agents. A test of a screen puts up a ListsStand, scripts the
 * platform's next answers or failures, acts by tap, pull or tab and compares rows, alerts and the
 * number of requests. A scripted answer holds for one call, so it must be set just before the
 * action it is meant for; a failure given without a number lasts until heal. Time limits are
 * tested by advancing the stopped clock.
 */
#include "Elsewhere.h"
#include "ListsStand.h"
#include "TestMain.h"

#include <QJsonArray>
#include <chat/lists/contacts/TadeChatViewController.h>

namespace {

const QString nearby = "GetOnlineUserCrossApp";

// Name and distance are JSON values so that a test can leave them null or give the distance as
// text.
QJsonObject person(const QString &id, const QJsonValue &name, const QJsonValue &metres)
{
    return {{"uId", id}, {"uName", name}, {"dis", metres}, {"appId", "app"}, {"uIcon", "ab"}};
}

bool comesToRest(ChatListScreen *list)
{
    return Phone::waitFor([&] { return !list->refresh()->isBusy(); });
}

// The desk of an app with one scene, as a shop's page opens it.
ChatListScreen *showShopsDesk(ListsStand &stand)
{
    stand.show(new ViewController);
    // The screen may come after the call returns, so the stand is captured by reference and must
    // outlive it; null is returned when no list came in time.
    ZVCommunicationApi::getCustomControllerBlockWithAppID(
        "shop", skin, stand.navigation,
        [&](ViewController *screen) { stand.navigation->push(screen, false); }, {});
    Phone::waitFor([&] { return stand.topList() != nullptr; });
    return stand.topList();
}

} // namespace

class TestContactLists : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void peopleAreAskedOnceAndRenewedByAPull();
    void waitingEndsWhateverTheServiceDoes();
    void peopleWhoCouldNotBeHadAreAskedForAgain();
    void anotherReaderGetsNothingOfTheFormerOne();
    void groupsOpenDirectlyOrThroughTheirList();
    void serviceDeskOpensDirectlyOrThroughItsScenes();
    void agentsOfAShopAreListedAndPulled();
    void failedAgentsLeaveAFaceThatTriesAgain();
    void positionStandsApartFromTheName();
};

void TestContactLists::peopleAreAskedOnceAndRenewedByAPull()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    // The reader's own entry and the 7, which is no object, must be dropped. The rest is sorted by
    // distance, the one without any first, and the text 300 counts as a number.
    stand.answer(nearby, QJsonArray{person("far", "远", 1600), person(reader, "我", 0),
                                    person("edge", "界", 1000.5), person("nameless", {}, "300"),
                                    person("mark", "千", 1000), person("lost", "无", {}), 7});
    ChatListScreen *contacts = stand.showHome()->contacts();
    QVERIFY(phone.tap("tab:通讯录") && phone.sees("  附近的人"));
    QCOMPARE(column(contacts), QStringList({"群聊", "客服", "无", "匿名用户", "千", "界", "远"}));
    // Up to 1000 metres are shown as metres; 1000.5 becomes 1 kilometre and 1600 is rounded to 2.
    QCOMPARE(column(contacts, &ChatListRow::distance).mid(2),
             QStringList({"", "300米", "1000米", "1公里", "2公里"}));
    QCOMPARE(column(contacts, &ChatListRow::photo).join(""), "");
    QVERIFY(phone.tap("row:千"));
    const qint64 record = stand.opened().receiverData;
    QCOMPARE(stand.openId, "mark");
    QCOMPARE(stand.platform.requests(nearby).size(), 1);

    // In this answer nobody has a name: newcomer is shown by the last four characters of the id,
    // omer, and abc, being shorter, by all of it.
    stand.answer(nearby, QJsonArray{person("mark", {}, 5), person("newcomer", {}, 9), person("abc", {}, 7)});
    stand.pull();
    QVERIFY(lists(contacts, {"群聊", "客服", "手机网友", "用户abc", "用户omer"}) && comesToRest(contacts));
    // The heading above the people counts here, so index 3 is the first of them: mark, who keeps
    // the record made before.
    QCOMPARE(contacts->rows()->at(3).recordId, record);
    QVERIFY(phone.holds("row:群聊"));
    stand.pull();
    QVERIFY(phone.sees("row:林晚舟"));
    phone.picture("contacts");
    phone.swipe({40, 300}, {300, 300});
    QVERIFY(phone.holds("还没有最近联系人哦亲") && !contacts->hasAppeared());
}

void TestContactLists::waitingEndsWhateverTheServiceDoes()
{
    ListsStand stand;
    stand.platform.fail(nearby, {platform::Failure::Silence}, 1);
    NobChatHostViewController *host = stand.showHome(false);
    QVERIFY(stand.phone.sees("正在加载数据...\n请稍等"));
    QVERIFY(stand.phone.window()->huds()->huds()[0]->isWaiting()); // so it has a wheel
    stand.phone.picture("home-waiting");
    QVERIFY(stand.phone.tap("tab:通讯录") && host->contacts()->hasAppeared());
    Clock::advance(9'999);
    QCOMPARE(Hud::texts().size(), 1);
    Clock::advance(1);
    QVERIFY(Hud::texts().isEmpty());

    ChatListScreen *contacts = host->contacts();
    const auto reload = [&] { contacts->refresh()->showRefreshHeader(false); };
    stand.answer(nearby, QJsonArray{person("a", "甲", 1)});
    reload();
    QVERIFY(lists(contacts, {"群聊", "客服", "甲"}));
    stand.platform.fail(nearby, {platform::Failure::Status}, 1);
    reload();
    QVERIFY(comesToRest(contacts) && stand.phone.tap("确认"));
    // Null content does not end the pull: the rows stay and it runs on until five seconds are
    // over.
    stand.answer(nearby, QJsonValue::Null);
    reload();
    // Waits for the fourth request, after the silent one, 甲 and the failed status, so that the
    // clock moves with this pull under way.
    QVERIFY(Phone::waitFor([&] { return stand.platform.requests(nearby).size() == 4; }) &&
            stand.phone.holds("row:甲"));
    Clock::advance(4'999);
    QVERIFY(contacts->refresh()->isBusy());
    Clock::advance(1);
    QVERIFY(!contacts->refresh()->isBusy() && column(contacts).contains("甲"));
    for (const platform::Failure::Kind error : {platform::Failure::Html, platform::Failure::Refusal}) {
        stand.platform.fail(nearby, {error}, 1);
        reload();
        QVERIFY(comesToRest(contacts) && stand.phone.tap("确认") && column(contacts).contains("甲"));
    }
    // An empty list, unlike a failure, is a valid answer and clears the people.
    stand.answer(nearby, QJsonArray());
    reload();
    QVERIFY(lists(contacts, {"群聊", "客服"}));
}

void TestContactLists::peopleWhoCouldNotBeHadAreAskedForAgain()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    stand.platform.fail(nearby, {platform::Failure::Status});
    ChatListScreen *contacts = stand.showHome()->contacts();
    // The first failure happened behind the messages tab and stays quiet; opening the contacts
    // asks a second time.
    QVERIFY(phone.sees("还没有最近联系人哦亲") && !Alert::current());
    QVERIFY(phone.tap("tab:通讯录") && phone.sees("数据加载失败"));
    QTRY_COMPARE(stand.platform.requests(nearby).size(), 2);
    phone.picture("contacts-failed");
    QVERIFY(phone.tap("nobody") && phone.tap("确认") && comesToRest(contacts) && phone.holds("nobody"));

    stand.platform.heal();
    QVERIFY(phone.tap("tab:消息") && phone.tap("tab:通讯录") && phone.sees("row:林晚舟"));
    QVERIFY(!phone.item("数据加载失败"));
    QVERIFY(phone.tap("tab:消息") && phone.tap("tab:通讯录") && phone.holds("row:林晚舟"));
    // Four requests: at the start, on opening the tab, by the tap on nobody and after healing.
    // Once people are there, going back to the tab asks nothing.
    QCOMPARE(stand.platform.requests(nearby).size(), 4);

    stand.platform.fail(nearby, {platform::Failure::Status}, 1);
    stand.pull();
    QVERIFY(phone.sees("数据加载失败") && phone.tap("确认") && phone.holds("row:林晚舟"));
    QVERIFY(!phone.item("数据加载失败"));

    // Who was led away by a notification hears nothing of it.
    stand.platform.fail(nearby, {platform::Failure::Status}, 1);
    contacts->refresh()->showRefreshHeader(false);
    PhoneWindow::key()->lay(elsewhere("notified article"));
    QVERIFY(comesToRest(contacts) && !Alert::current());
    QCOMPARE(stand.platform.requests(nearby).size(), 6);
}

void TestContactLists::anotherReaderGetsNothingOfTheFormerOne()
{
    ListsStand stand;
    NobChatHostViewController *host = stand.showHome();
    QVERIFY(column(host->contacts()).contains("林晚舟"));
    stand.navigation->push(new ViewController, false);
    // The former reader's request is under way when the user changes; its answer must not fill the
    // agent's list. The pushed screen keeps the home covered, and people are loaded for the agent
    // once it is popped.
    host->contacts()->refresh()->startReloading();
    QVERIFY(stand.becomeAgent() && comesToRest(host->contacts()));
    QCOMPARE(column(host->contacts()), QStringList{"群聊"});

    stand.navigation->pop(false);
    QVERIFY(stand.phone.losesSight("正在加载数据...\n请稍等"));
    QVERIFY(Phone::waitFor([&] { return column(host->contacts()).contains("林晚舟"); }));
    QVERIFY(stand.platform.requests(nearby).last().body.contains(ChatOwner::userId().toUtf8()));
}

void TestContactLists::groupsOpenDirectlyOrThroughTheirList()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    stand.showHome();
    QVERIFY(phone.tap("tab:通讯录") && phone.tap("row:群聊"));
    // With no other groups known the row leads straight to the group of the reader's own app.
    QVERIFY(stand.opened().isGroupChatSameAppID);
    QCOMPARE(stand.openId, ChatOwner::appId());

    const QString photo = stand.platform.world().picture("sea-1", 160, 160);
    // The stored record has the same id as the first group below: the row takes the new name from
    // the group list and the photo from the record.
    const SMEncUser known = stand.talk(
        {.userType = ChatKinds::group, .userName = "旧名", .userPhoto = photo, .userPosition = "sameApp"}, 1,
        4);
    chatModel().setGroupChatArry({{known.userId, "江边夜话"}, {"new", "新群"}});
    QVERIFY(phone.tap("row:群组") && lists(stand.topList(), {"群聊", "江边夜话", "新群"}));
    QCOMPARE(column(stand.topList(), &ChatListRow::photo), QStringList({"", photo, ""}));
    phone.picture("groups");
    QVERIFY(phone.tap("row:江边夜话"));
    QCOMPARE(stand.opened(), ConversationSettings::of(known));
    QVERIFY(!UnreadCounters::conversations().has(known.unreadKey()));
    QVERIFY(phone.tap("row:新群"));
    const ConversationSettings made = stand.opened();
    // The first visit makes a record for the unknown group; the second must find that one, so both
    // settings are equal.
    QVERIFY(made.receiverData != 0 && !made.isGroupChatSameAppID);
    QVERIFY(phone.tap("row:新群"));
    QCOMPARE(stand.opened(), made);
}

void TestContactLists::serviceDeskOpensDirectlyOrThroughItsScenes()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    const QList<platform::ServiceScene> scenes = platform::serviceScenes();
    stand.showHome();
    QVERIFY(phone.tap("tab:通讯录") && phone.tap("row:客服") &&
            lists(stand.topList(), {"读者服务", "订单售后"}));
    phone.picture("scenes");
    QVERIFY(phone.tap("row:订单售后"));
    QCOMPARE(stand.opened().sceneType, scenes[1].id);
    // No agent is assigned while the service is silent; the way back must end the waiting and
    // leave the desk usable.
    stand.platform.fail("AssignAppServiceUser", {platform::Failure::Silence}, 1);
    QVERIFY(phone.tap("row:订单售后") && phone.sees("正在加载数据...\n请稍等") && phone.tap("back"));
    QVERIFY(phone.tap("row:客服") && lists(stand.topList(), {"读者服务", "订单售后"}));
    // The second half of a double click on a conversation's way back meets this list while it slides in.
    ChatListScreen *list = stand.topList();
    stand.navigation->push(new ViewController, false);
    stand.navigation->pop();
    list->backAction();
    QCOMPARE(stand.topList(), list);

    // An empty user id stands for nobody logged in: opening a scene ends in an alert and the
    // waiting stops.
    stand.logIn("");
    QVERIFY(phone.tap("row:读者服务") && phone.sees("身份验证失败") && phone.tap("确认"));
    QVERIFY(Hud::texts().isEmpty());
    stand.logIn(reader);
    QVERIFY(phone.tap("back") && Phone::waitFor([] { return Hud::texts().isEmpty(); }));

    // With a single scene the desk's row bears its name and opens it without a list between.
    stand.answer("GetScenes", QJsonArray{QJsonObject{{"Id", scenes[0].id}, {"Name", "唯一的"}}});
    chatModel().getScenesList();
    QVERIFY(phone.tap("row:唯一的"));
    QCOMPARE(stand.opened().sceneType, scenes[0].id);
}

void TestContactLists::agentsOfAShopAreListedAndPulled()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    ChatListScreen *list = showShopsDesk(stand);
    QVERIFY(lists(list, {" 小江", "周未央", "沈知白"}) && phone.sees("客服列表(3)"));
    phone.picture("agents");
    const SMEncUser agent = *chatStore().find<SMEncUser>(list->rows()->at(1).recordId);
    QCOMPARE(agent.userAppId, "shop");
    UnreadCounters::conversations().raise(agent.unreadKey());
    QVERIFY(phone.tap("row:周未央"));
    QCOMPARE(stand.opened(), (ConversationSettings{.receiverData = agent.id,
                                                   .sceneType = platform::serviceScenes("shop")[0].id,
                                                   .chatStyle = ConversationSettings::ServiceDesk}));
    QVERIFY(UnreadCounters::conversations().all().isEmpty());
    // Coming back from a conversation does not ask for the agents again; the pull below goes to
    // GetSceneUser instead.
    QCOMPARE(stand.platform.requests("GetSceneUsersByIndex").size(), 1);

    // The first agent has no name and is shown by a general one, but keeps record and app. The
    // reader is listed too when the desk is a shop's.
    const QJsonArray agents{QJsonObject{{"UserId", agent.userId}},
                            QJsonObject{{"UserId", reader}, {"UserName", "我"}}};
    stand.answer("GetSceneUser", agents);
    stand.pull();
    QVERIFY(lists(list, {"在线咨询", "我"}) && comesToRest(list));
    QVERIFY(stand.stored(agent).userAppId == "shop" && list->rows()->at(0).recordId == agent.id);

    // A slow answer ends the pull after five seconds, and is shown when it comes.
    list->refresh()->showRefreshHeader(false);
    Clock::advance(5'000);
    QVERIFY(column(list).size() == 2 && !list->refresh()->isBusy());
    QVERIFY(phone.sees("客服列表(3)"));

    // For the reader's own app the same two agents make one row.
    auto *own =
        new TadeChatViewController({.sceneId = "scene", .fromAppId = ChatOwner::appId()}, QList<SMEncUser>());
    stand.navigation->push(own, false);
    stand.answer("GetSceneUser", agents);
    own->getUserData();
    QVERIFY(phone.sees("客服列表(1)") && phone.tap("back") && stand.topList() == list);
}

void TestContactLists::failedAgentsLeaveAFaceThatTriesAgain()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    stand.platform.fail("GetSceneUsersByIndex", {platform::Failure::Status});
    ChatListScreen *list = showShopsDesk(stand);
    QVERIFY(phone.sees("数据加载失败") && phone.tap("确认") && phone.sees("还没有联系人哦亲"));
    phone.picture("agents-empty");
    // GetSceneUsersByIndex still fails here, so the tap has to get the agents through another
    // function.
    QVERIFY(phone.tap("nobody") && phone.sees("客服列表(3)") && !phone.item("还没有联系人哦亲"));
    for (const platform::Failure::Kind error : {platform::Failure::NoAnswer, platform::Failure::Refusal}) {
        stand.platform.heal();
        stand.platform.fail("GetSceneUser", {error});
        list->refresh()->showRefreshHeader(false);
        QVERIFY(phone.sees("数据加载失败") && phone.tap("确认") && phone.sees("客服列表(3)"));
        QVERIFY(comesToRest(list));
    }
}

void TestContactLists::positionStandsApartFromTheName()
{
    // The name is cut at its closing brackets: the first piece with its bracket is the prefix, the
    // second follows with a space before it, a third is lost. The last case has no bracket and
    // must also clear the prefix left in the reused row.
    const std::tuple<QString, QString, QString> cases[] = {
        {"[客服]小江", "[客服]", " 小江"}, {"a]b]c", "a]", " b"}, {"]b", "]", " b"}, {"小江", "", "小江"}};
    ChatListRow row;
    for (const auto &[whole, prefix, name] : cases) {
        row.setCellName(whole);
        QCOMPARE(QStringList({row.prefix, row.name}), QStringList({prefix, name}));
    }
}

NEWS_TEST(TestContactLists)
#include "tst_contactlists.moc"
