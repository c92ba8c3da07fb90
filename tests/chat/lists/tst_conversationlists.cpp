/*
 * Drives the chat lists through a simulated phone and checks what a reader sees against what the
 * store keeps. A typical test builds a ListsStand, fills the shared chat store and unread counters
 * with conversations of chosen ages, shows the home or pushes a list, and then taps, holds, swipes
 * or scrolls items found by names such as "row:朋友". Results are read from several sides: row
 * order, badge text and width, the settings a conversation was opened with, and the records and
 * messages left in the store. Screens follow store changes with some delay, so many checks wait
 * for a condition before exact values are compared. The clock is moved by hand where two stamps
 * must differ.
 */
#include "Elsewhere.h"
#include "ListsStand.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <chat/lists/contacts/ZVGroupChatListViewController.h>
#include <chat/lists/recent/RecentConversations.h>
#include <chat/store/Assistants.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/state/Notifications.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>

namespace {

// Stores an advertisement conversation together with one message, so messagesIn gives 1 until
// something merges into it or clears it. The name doubles as user id, which lets a test create the
// same advertiser twice under different owners.
SMEncAdv advertisement(const QString &name, const QString &scene, int minutes, const QString &owner = reader)
{
    // insert returns the stored record, whose id the message below needs. The last content is the
    // name plus "来了", the text that later shows up as the assistant's last message.
    const SMEncAdv stored = chatStore().insert(SMEncAdv{.userId = name,
                                                        .chatUserId = owner,
                                                        .chatSceneType = scene,
                                                        .userName = name,
                                                        .chatTime = ListsStand::minutesAgo(minutes),
                                                        .chatLastContent = name + "来了"});
    chatStore().insert(SMEncAdvChat{.adv = stored.id, .chatTime = stored.chatTime, .msgGuid = owner});
    return stored;
}

// Gives text and width in one string, such as "7/18". A badge without text still yields "/10",
// while a missing badge item yields an empty string, so the two cases can be told apart.
QString badgeOf(Phone &phone, const QString &name)
{
    const QQuickItem *badge = phone.item("badge:" + name);
    return badge ? u"%1/%2"_s.arg(badge->property("badge").value<ChatBadge>().text).arg(badge->width())
                 : QString();
}

// The type parameter picks the message table: ordinary chats by default, SMEncAdvChat for
// advertisements. The fetch stops at 10, so a longer conversation also counts as 10.
template <typename Message = SMEncChat>
qsizetype messagesIn(qint64 conversation)
{
    return chatStore().newestMessages<Message>(conversation, 10).size();
}

} // namespace

// Qt Test runs the private slots as separate tests in the order of declaration. The first works on
// plain records; the others each build their own ListsStand before touching the store.
class TestConversationLists : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void eachReaderHasHisOwnRows();
    void rowsShowTimesAndBadgesAndFollowTheStore();
    void risingRowIsSeenAtTheTopAndLeavesAReaderBelowInPlace();
    void endlessNamesAreCutBeforeTheyAreLaidOut();
    void withoutAUserNobodysMessagesAreCounted();
    void sheetActsOnTheConversationThatWasHeld();
    void deletingTakesAlongWhatARowStandsFor();
    void tapOpensTheConversationAsRead();
    void eachTalkAtADeskOpensAgain();
    void strangerWithAnAssistantsIdIsAPerson();
    void countsWithoutARowAreRepaired();
    void assistantIsReadWithTheLastBehindIt();
    void advertisementsOpenAndAreSwipedAway();
    void guestsAdvertisementsBecomeTheAccounts();
    void agentSeesHisCustomers();
    void agentFindsWhatOnlyHisListKnows();
    void nextReaderLeavesTheFormerOnesAssistantAlone();
    void backControlActsByTheAppsType();
    void pagesStandAloneInAnAppOfTypeFour();
    void damagedStoreIsToldOnce();
};

void TestConversationLists::eachReaderHasHisOwnRows()
{
    // The time "1" is what makes these records eligible for a list. The last entry of records is
    // written out by hand because it has no time, and "cleared" accordingly appears in none of the
    // expected results.
    const auto record = [](const QString &name, const QString &id, const QString &owner, const QString &scene,
                           const QString &kind) {
        return SMEncUser{.userId = id,
                         .chatUserId = owner,
                         .sceneType = scene,
                         .userType = kind,
                         .userName = name,
                         .chatTime = "1"};
    };
    const QString usual = ChatScenes::standard, guest = ChatOwner::guest;
    const QList<SMEncUser> records{
        record("friend", "a", "me", usual, {}),
        record("other's", "a", "you", usual, {}),
        record("customer", "b", "me", "scene", {}),
        record("desk", "c", "me", "scene", "customers_msg"),
        record("assistant", "custom_msg", "me", usual, "custom_msg"),
        record("own packets", "ad_msg", "me", usual, "ad_msg"),
        record("second packets", "ad_msg", "me", usual, "ad_msg"),
        record("guest's packets", "ad_msg", guest, usual, "ad_msg"),
        {.userId = "d", .chatUserId = "me", .sceneType = usual, .userName = "cleared"}};
    // listed() returns these equally old records in reverse, so prepending turns them round and
    // the expectations read in the order of records.
    const auto names = [&](const RecentConversations::Reader &who) {
        QStringList found;
        for (const SMEncUser &one : RecentConversations::listed(records, who)) found.prepend(one.userName);
        return found;
    };
    // "other's" is missing because it belongs to "you". Without the second field of Reader, the
    // guest's packets stand in for the reader's own.
    QCOMPARE(names({"me"}), QStringList({"friend", "customer", "desk", "guest's packets"}));
    // With the second field set, the reader's own packets replace the guest's. Two records share
    // that id and owner, and just the first is kept.
    QCOMPARE(names({"me", true}), QStringList({"friend", "customer", "desk", "own packets"}));
    // The third field trades the customer for the assistant that stands for him. The desk has a
    // scene of its own too, but its kind keeps it in the list.
    QCOMPARE(names({"me", true, true}), QStringList({"friend", "desk", "assistant", "own packets"}));
}

void TestConversationLists::rowsShowTimesAndBadgesAndFollowTheStore()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    NobChatHostViewController *host = stand.showHome();
    QVERIFY(phone.sees("还没有最近联系人哦亲"));
    QVERIFY(!phone.item("back") && !phone.item("badge:消息"));
    phone.picture("recent-empty");

    // Markup, a right-to-left override and a line break are put into one name. The row must carry
    // it unchanged, as the comparison with the same string further down shows.
    const QString stranger = "<b>\u202eשלום</b> 一个很长很长很长很长的名字\n第二行";
    // The numbers after the record are its age in minutes and its unread count: 3 minutes old with
    // 7 unread messages.
    stand.talk({.userName = "林晚舟", .lastChatContent = "晚上去江边吗[大笑]"}, 3, 7);
    stand.assistant(ChatKinds::system, "系统消息", 20, 42);
    stand.talk({.userType = ChatKinds::group, .userName = "江边夜话"}, 24 * 60, 100);
    stand.assistant(ChatKinds::redPacketAssistant, "红包", 25 * 60);
    stand.talk({.userName = stranger, .lastChatContent = "👨‍👩‍👧<i>x</i>" + QString(500, '\n')},
               80 * 24 * 60);
    stand.talk({.sceneType = "desk", .userType = ChatKinds::service, .userName = "读者服务"}, 81 * 24 * 60,
               5);
    QVERIFY(lists(host->messages(), {"林晚舟", "系统消息", "江边夜话", "红包", stranger, "读者服务"}));
    // The expectations fit a clock at 09:47 on 7 March 2024. Three minutes ago shows no time, 20
    // minutes ago gives 09:27, 24 and 25 hours ago both fall on 6 March, and 80 days ago is 18
    // December, where the year is added.
    QCOMPARE(column(host->messages(), &ChatListRow::time),
             QStringList({"", "09:27", "03月06日", "03月06日", "2023年12月18日", "2023年12月17日"}));
    QVERIFY(phone.losesSight("还没有最近联系人哦亲") && phone.sees("row:读者服务"));
    // Width grows with the text: 18 for one digit, 25 for two, 30 for "99+". The tab adds up the
    // conversations, and 江边夜话 with its 100 is enough to take it past 99.
    QCOMPARE(QStringList({badgeOf(phone, "林晚舟"), badgeOf(phone, "系统消息"), badgeOf(phone, "江边夜话"),
                          badgeOf(phone, "红包"), badgeOf(phone, "消息")}),
             QStringList({"7/18", "42/25", "99+/30", "", "99+/30"}));
    phone.picture("recent");

    // Twelve much older rows go below the six already there, with 11 as the oldest, so the list
    // becomes longer than the screen.
    for (int number = 0; number < 12; ++number)
        stand.talk({.userName = QString::number(number)}, 999'999 + number);
    QVERIFY(phone.sees("row:0"));
    phone.turnWheel(20);
    QVERIFY(phone.holds("row:11"));
    // A row is 50 high, so this is the lower edge of the last one. It must come to rest at 519, 49
    // above the foot of the 568 high screen, and not be hidden behind what lies there.
    QCOMPARE(phone.item("row:11")->mapToScene({0, 50}).y(), 568 - 49);

    // The open home has to follow a change of reader by itself; it is not shown again here.
    stand.logIn("the next reader");
    QVERIFY(phone.sees("还没有最近联系人哦亲") && phone.losesSight("badge:消息"));
}

void TestConversationLists::risingRowIsSeenAtTheTopAndLeavesAReaderBelowInPlace()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    QList<SMEncUser> people;
    // Each person is a minute older than the one before, which puts 0号 at the top and 39号 at the
    // bottom.
    for (int number = 0; number < 40; ++number)
        people << stand.talk({.userName = u"%1号"_s.arg(number)}, 1 + number);
    ChatListScreen *list = stand.showHome()->messages();
    // Returns -1 when the row has no item, a value that cannot be mistaken for a place on the
    // screen.
    const auto placeOf = [&](const QString &name) {
        return phone.holds("row:" + name) ? phone.item("row:" + name)->mapToScene({}).y() : -1;
    };
    // The clock moves on before the stamp, so two people who rise one after the other get
    // different times and the later one ranks first. It then waits until the row model has the
    // person at index 0.
    const auto rises = [&](int number) {
        Clock::advance(2'000);
        Conversations::stamp(people[number].id);
        return Phone::waitFor([&] { return list->rows()->at(0).recordId == people[number].id; });
    };
    QCOMPARE(placeOf("0号"), 108);
    // While the list rests at its top, a risen row must appear at 108, the place of the first row,
    // and not slip in above the visible part.
    for (const int number : {30, 2}) {
        QVERIFY(rises(number));
        QCOMPARE(placeOf(people[number].userName), 108);
    }

    // With the list scrolled down, 10号 leaves its place and is inserted at the top, both above
    // what is visible. 39号 must stay at exactly the same height, or the text would jump under the
    // reader's eyes.
    phone.turnWheel(60);
    const double place = placeOf("39号");
    // A place above 0 shows that 39号 was really found before its position serves as the reference.
    QVERIFY(place > 0 && rises(10));
    QCOMPARE(placeOf("39号"), place);
    phone.turnWheel(-60);
    QCOMPARE(placeOf("10号"), 108);
}

void TestConversationLists::endlessNamesAreCutBeforeTheyAreLaidOut()
{
    ListsStand stand;
    // A million characters stand for what a stranger may send. The row model must keep the
    // beginning of name and message but hold fewer than 1,000 characters, since laying out the
    // whole text would stall the screen.
    const QString endless(1'000'000, u'长');
    stand.talk({.userId = "stranger", .userName = endless, .lastChatContent = endless}, 1);
    const ChatListRow row = stand.showHome()->messages()->rows()->at(0);
    for (const QString &text : {row.name, row.lastMessage})
        QVERIFY(text.startsWith(endless.left(50)) && text.size() < 1'000);
}

void TestConversationLists::withoutAUserNobodysMessagesAreCounted()
{
    ListsStand stand;
    stand.talk({.userName = "朋友"}, 1, 3);
    NobChatHostViewController *host = stand.showHome();
    QCOMPARE(host->badge().text, "3");
    // An empty id means that nobody is logged in. The 3 unread messages belong to the former
    // reader, so neither his row nor his count may remain in sight.
    stand.logIn("");
    QVERIFY(stand.phone.sees("还没有最近联系人哦亲"));
    QCOMPARE(host->badge().text, "");
}

void TestConversationLists::sheetActsOnTheConversationThatWasHeld()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    // Sorted by age the order is 甲, 乙, 丙. Only 甲 has unread messages, which is why the tab's badge
    // must vanish when he is deleted.
    const SMEncUser first = stand.talk({.userName = "甲"}, 10, 2),
                    second = stand.talk({.userName = "乙"}, 20), third = stand.talk({.userName = "丙"}, 30);
    ChatListScreen *list = stand.showHome()->messages();
    QVERIFY(stand.hold("乙") && phone.tap("置顶"));
    QVERIFY(lists(list, {"乙", "甲", "丙"}) && stand.saved(second).isPinned());
    // Without this step both pins could bear the same time, and the order among pinned rows,
    // latest pin first, would not be settled.
    Clock::advance(2'000);
    QVERIFY(stand.hold("丙") && phone.tap("置顶"));
    QVERIFY(lists(list, {"丙", "乙", "甲"}));
    phone.picture("recent-pinned");
    // Once unpinned, 乙 falls back to his place by age: he is 20 minutes old and therefore goes
    // below 甲 with 10.
    QVERIFY(stand.hold("乙") && phone.tap("取消置顶"));
    QVERIFY(lists(list, {"丙", "甲", "乙"}));

    // The sheet opens for 甲 at index 1, and then the stamp moves 乙 to that index. Deleting must go
    // by the conversation that was held; going by position would remove 乙.
    QVERIFY(stand.hold("甲"));
    Conversations::stamp(second.id);
    QVERIFY(lists(list, {"丙", "乙", "甲"}));
    QVERIFY(phone.tap("删除"));
    QVERIFY(lists(list, {"丙", "乙"}) && !stand.saved(first).isListed());
    QCOMPARE(messagesIn(first.id), 0);
    QCOMPARE(messagesIn(third.id), 1);
    QVERIFY(phone.losesSight("badge:消息"));
    // Holding a row must not count as a tap as well, which would have pushed a conversation on top
    // of the list.
    QCOMPARE(stand.navigation->screens().size(), 1);
}

void TestConversationLists::deletingTakesAlongWhatARowStandsFor()
{
    ListsStand stand;
    // The scene has to be one the platform lists as a service scene, since that is what places the
    // customer behind the service assistant.
    const QString scene = platform::serviceScenes().first().id;
    const SMEncUser service = stand.assistant(ChatKinds::serviceAssistant, "客服助手", 1, 1),
                    customer = stand.talk({.sceneType = scene, .userName = "顾客"}, 2, 3),
                    sceneless = stand.talk({.sceneType = "", .userName = "无场景"}, 3),
                    person = stand.talk({.userName = "朋友"}, 4, 1),
                    group = stand.talk({.userType = ChatKinds::group, .userName = "群"}, 5),
                    packets = stand.talk(
                        {.userId = "ad_msg", .chatUserId = ChatOwner::guest, .userType = "ad_msg"}, 6, 4);
    // Gives the group a second message, sent under the group's own id.
    chatStore().insert(SMEncChat{.user = group.id, .chatTime = "1", .msgGuid = group.userId});
    const SMEncAdv own = advertisement("own", ChatScenes::advertisement, 1),
                   guests = advertisement("guest's", ChatScenes::advertisement, 2, ChatOwner::guest),
                   others = advertisement("other's", ChatScenes::advertisement, 3, "somebody else"),
                   served = advertisement("served", ChatScenes::standard, 4);
    UnreadCounters::advertisements().raise(own.unreadKey());

    // Clearing the assistant's row also clears the customer behind it. The conversation without a
    // scene and the friend are ordinary ones and stay.
    for (const SMEncUser &deleted : {service, group, packets}) RecentConversations::clear(deleted);
    QVERIFY(!stand.stored(customer).isListed() && messagesIn(customer.id) == 0);
    QVERIFY(stand.stored(sceneless).isListed() && stand.stored(person).isListed());
    // The counts of the service assistant, the customer and the packets row are gone, which leaves
    // the friend's key alone.
    QCOMPARE(UnreadCounters::conversations().all().keys(), QStringList{person.unreadKey()});
    // A cleared group keeps one message and can still find its welcome, while its last content is
    // emptied.
    QVERIFY(messagesIn(group.id) == 1 && Conversations::welcomeOf(group));
    QCOMPARE(stand.stored(group).lastChatContent, "");
    QVERIFY(UnreadCounters::advertisements().all().isEmpty());
    // The packets row stands for advertisements of the reader and of the guest, so both go with
    // their messages. Another owner's advertisement stays, and so does one in the standard scene,
    // which belongs behind a different assistant.
    for (const auto &[one, stays] :
         {std::pair{own, false}, {guests, false}, {others, true}, {served, true}}) {
        QCOMPARE(chatStore().find<SMEncAdv>(one.id)->isListed(), stays);
        QCOMPARE(messagesIn<SMEncAdvChat>(one.id), stays ? 1 : 0);
    }
}

void TestConversationLists::tapOpensTheConversationAsRead()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    const QString scene = platform::serviceScenes().first().id;
    const SMEncUser hidden = stand.assistant(ChatKinds::serviceAssistant, "客服助手", 1, 6),
                    person = stand.talk({.userName = "朋友"}, 2, 3),
                    group = stand.talk(
                        {.userType = ChatKinds::group, .userName = "群", .userPosition = "sameApp"}, 3, 1),
                    desk = stand.talk(
                        {.sceneType = scene, .userType = ChatKinds::service, .userName = "读者服务"}, 4, 1);
    stand.showHome();
    // Of these 10, the assistant without a row holds 6 and the friend 3. Opening the friend reads
    // both, which takes off 9 and leaves the 1 checked below.
    QCOMPARE(badgeOf(phone, "消息"), "10/25");
    QVERIFY(phone.tap("row:朋友"));
    QCOMPARE(stand.opened(),
             (ConversationSettings{.receiverData = person.id, .sceneType = ChatScenes::standard}));
    QCOMPARE(stand.openId, person.userId);
    QCOMPARE(ChatMarkers::chatUserId.text(), "");
    QVERIFY(!UnreadCounters::conversations().has(hidden.unreadKey()));
    QCOMPARE(badgeOf(phone, "消息"), "1/18");
    QVERIFY(phone.tap("row:群"));
    QVERIFY(stand.opened().isGroupChatSameAppID);
    QCOMPARE(stand.openId, group.userId);

    // One request is set to fail. The first tap therefore ends in an alert, though the badge is
    // already gone, and the second tap gets its answer and opens the desk.
    stand.platform.fail("AssignAppServiceUser", {platform::Failure::Status}, 1);
    QVERIFY(phone.tap("row:读者服务") && phone.sees("网络连接失败") && phone.tap("确认"));
    QVERIFY(Hud::texts().isEmpty() && phone.losesSight("badge:读者服务"));
    QVERIFY(phone.tap("row:读者服务"));
    const ConversationSettings settings = stand.opened();
    QVERIFY(settings.receiverData == desk.id && settings.chatStyle == ConversationSettings::ServiceDesk);
    QVERIFY(Hud::texts().isEmpty());

    // A silent desk locks nothing, and whoever goes on has given it up, also when he comes back.
    stand.platform.fail("AssignAppServiceUser", {platform::Failure::Late}, 1);
    // Counted after the earlier taps, so the wait below can only be met by the request of the next
    // one.
    const qsizetype before = stand.platform.requests("AssignAppServiceUser").size();
    QVERIFY(phone.tap("row:读者服务") && phone.sees("正在加载数据...\n请稍等"));
    QTRY_VERIFY(stand.platform.requests("AssignAppServiceUser").size() > before);
    QVERIFY(phone.tap("row:朋友"));
    QCOMPARE(stand.opened().receiverData, person.id);
    QVERIFY(Hud::texts().isEmpty());
    const ViewController *list = stand.navigation->top();
    // That nothing opens cannot be waited for directly. A further request is sent after the late
    // answers, and once the model reports a change the list must still be on top, without an
    // alert.
    const QSignalSpy answeredSince(&chatModel(), &ZVMessageCenterModel::changed);
    stand.platform.sendLateAnswers();
    chatModel().getScenesList();
    QTRY_VERIFY(!answeredSince.isEmpty());
    QVERIFY(stand.navigation->top() == list && !Alert::current());

    // So has who was led away by a notification.
    stand.platform.fail("AssignAppServiceUser", {platform::Failure::Late}, 1);
    QVERIFY(phone.tap("row:读者服务") && phone.sees("正在加载数据...\n请稍等"));
    PhoneWindow::key()->lay(elsewhere("notified article"));
    QVERIFY(phone.sees("notified article"));
    // The abandoned tap above already raised the number to before + 1, so one more request is
    // needed to show that this tap has asked too.
    QTRY_VERIFY(stand.platform.requests("AssignAppServiceUser").size() > before + 1);
    stand.platform.sendLateAnswers();
    // The late answer must end the loading text but may not push the desk, as the article now
    // covers the list.
    QVERIFY(Phone::waitFor([] { return Hud::texts().isEmpty(); }));
    QVERIFY(stand.navigation->top() == list);
}

// Former versions have left several for one desk.
void TestConversationLists::eachTalkAtADeskOpensAgain()
{
    ListsStand stand;
    const QString scene = platform::serviceScenes("shop")[0].id;
    // The conversations share scene and app and differ in kind: an empty kind is a person,
    // ChatKinds::service a desk.
    const auto talk = [&](const QString &name, const QString &kind, int minutes) {
        return stand.talk({.sceneType = scene, .userAppId = "shop", .userType = kind, .userName = name},
                          minutes);
    };
    const SMEncUser seller = talk("周未央", {}, 3), desk = talk("在线咨询", ChatKinds::service, 2),
                    older = talk("旧咨询", ChatKinds::service, 4);
    stand.showHome();
    // Someone without the service kind is opened directly, so no agent is requested for him,
    // although he writes from a service scene.
    QVERIFY(stand.phone.tap("row:周未央"));
    QCOMPARE(stand.opened(), ConversationSettings::of(seller));
    QVERIFY(stand.platform.requests("AssignAppServiceUser").isEmpty());
    // Both conversations belong to the same desk, yet each row must lead to its own record and not
    // to the newest one.
    for (const SMEncUser &one : {desk, older}) {
        QVERIFY(stand.phone.tap("row:" + one.userName));
        QCOMPARE(stand.opened().receiverData, one.id);
    }
    QCOMPARE(messagesIn(older.id), 2); // another agent's welcome
}

void TestConversationLists::strangerWithAnAssistantsIdIsAPerson()
{
    ListsStand stand;
    const SMEncUser friendly = stand.talk({.userName = "朋友"}, 9);
    QStringList names{"朋友"};
    for (const QLatin1StringView kind :
         {ChatKinds::redPacketAssistant, ChatKinds::serviceAssistant, ChatKinds::redPacketServiceAssistant}) {
        // The name is prepended before the age is worked out: the list then has 2, 3 and 4
        // entries, which gives 7, 6 and 5 minutes. The latest impostor is the newest and comes
        // first, as names expects, and the friend with 9 comes last.
        names.prepend(u"冒名"_s + kind);
        stand.talk({.userId = kind, .sceneType = "desk", .userName = names.first()}, 9 - int(names.size()));
    }
    stand.assistant(ChatKinds::redPacketAssistant, "红包", 20);
    advertisement("书店", ChatScenes::advertisement, 20);
    const SMEncUser served =
        stand.talk({.sceneType = platform::serviceScenes()[0].id, .userName = "读者服务"}, 30);
    ChatListScreen *list = stand.showHome()->messages();
    QVERIFY(lists(list, names + QStringList{"红包", "读者服务"}));
    // The id equals that of the red packet assistant, but the conversation opens as an ordinary
    // chat and not as the advertisement list.
    QVERIFY(stand.phone.tap("row:冒名ad_msg"));
    QCOMPARE(stand.opened().chatType, "chatCom");

    // Removes the impostors one by one until the friend remains. Taking one for an assistant would
    // also delete what stands behind the real one, so the advertisement and the service
    // conversation are checked afterwards.
    while (names.size() > 1) {
        QVERIFY(stand.hold(names.first()) && stand.phone.tap("删除"));
        names.removeFirst();
        QVERIFY(lists(list, names + QStringList{"红包", "读者服务"}));
    }
    QVERIFY(SMCoreDataUtile::AllAdUsers().first().isListed() && messagesIn(served.id) == 1 &&
            messagesIn(friendly.id) == 1);
}

void TestConversationLists::countsWithoutARowAreRepaired()
{
    ListsStand stand;
    const UnreadCounters counters = UnreadCounters::conversations();
    stand.talk({.userName = "朋友"}, 1, 1);
    // The keys are put together from id, reader and scene, but no conversation has these ids.
    const QString lost = "lost" + reader + ChatScenes::standard, served = "lost" + reader + "scene";
    counters.set(lost, 3);
    counters.set(served, 2);
    stand.showHome();
    // The friend's 1 and the lost 3 make 4; the 2 counted under "scene" are left out of the tab.
    QCOMPARE(badgeOf(stand.phone, "消息"), "4/18");
    QVERIFY(stand.phone.tap("row:朋友"));
    stand.opened();
    QVERIFY(stand.phone.losesSight("badge:消息"));
    // Opening the friend's conversation removes his key and sets the lost standard count to 0,
    // since no row exists through which it could be read. The other scene's count is untouched.
    QCOMPARE(counters.all(), QVariantMap({{lost, "0"}, {served, "2"}}));
}

void TestConversationLists::assistantIsReadWithTheLastBehindIt()
{
    ListsStand stand;
    QVERIFY(stand.becomeAgent());
    stand.assistant(ChatKinds::redPacketAssistant, "红包", 1, 1);
    stand.assistant(ChatKinds::serviceAssistant, "客服助手", 2, 1);
    stand.assistant(ChatKinds::redPacketServiceAssistant, "红包助手", 3, 1);
    stand.talk({.sceneType = "scene", .userName = "顾客"}, 4);
    advertisement("书店", ChatScenes::advertisement, 5, ChatOwner::userId());
    const SMEncAdv unread = advertisement("问价的人", ChatScenes::standard, 6, ChatOwner::userId());
    UnreadCounters::advertisements().set(unread.unreadKey(), 1);
    stand.showHome();
    QVERIFY(stand.phone.holds("row:红包"));
    // All three assistants start with a count of 1. Nothing behind the first two is unread, so
    // their badges vanish; behind 红包助手 one advertisement still is, and its badge stays.
    QCOMPARE(QStringList({badgeOf(stand.phone, "红包"), badgeOf(stand.phone, "客服助手"),
                          badgeOf(stand.phone, "红包助手")}),
             QStringList({"", "", "1/18"}));

    // Who is no agent has no row for the service assistant, which counts nonetheless.
    stand.logIn("somebody else");
    const SMEncUser assistant = stand.assistant(ChatKinds::serviceAssistant, "客服助手", 1, 1);
    stand.talk({.userName = "朋友"}, 1, 1);
    stand.talk({.sceneType = "scene", .userName = "顾客"}, 2, 1);
    // 顾客 is the last service conversation, so deleting him must clear the assistant's count too,
    // or the reader would be left with a number he cannot reach.
    QVERIFY(stand.hold("顾客") && stand.phone.tap("删除"));
    QVERIFY(!UnreadCounters::conversations().has(assistant.unreadKey()));
}

void TestConversationLists::advertisementsOpenAndAreSwipedAway()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    QStringList wallets;
    // Replaces the door to the wallet, so that a tap on a packet is recorded as its id followed by
    // the colour.
    AdvertisingDoors::open().wallet = [&](const QString &id, const QColor &color) {
        wallets << id + color.name();
    };
    const SMEncUser packets = stand.assistant(ChatKinds::redPacketAssistant, "红包", 1);
    stand.assistant(ChatKinds::redPacketServiceAssistant, "红包助手", 2);
    const SMEncAdv packet = advertisement("开业红包", ChatScenes::redPacket, 30),
                   offer = advertisement("书店", ChatScenes::advertisement, 40),
                   last = advertisement("花店", ChatScenes::advertisement, 50);
    advertisement("问价的人", ChatScenes::standard, 5);
    // In this list a count is shown in full, so 120 is not cut to "99+". A counter at 0 still
    // shows an empty badge of width 10, and no counter at all shows none.
    UnreadCounters::advertisements().set(packet.unreadKey(), 120);
    UnreadCounters::advertisements().set(offer.unreadKey(), 0);
    stand.showHome();

    // An advertisement in the standard scene is found behind 红包助手; the packets and offers are
    // behind 红包.
    QVERIFY(phone.tap("row:红包助手") && lists(stand.topList(), {"问价的人"}) && phone.tap("row:问价的人"));
    QVERIFY(stand.opened().isAdCustom);
    QVERIFY(phone.tap("back") && phone.tap("row:红包"));
    ChatListScreen *list = stand.topList();
    QVERIFY(lists(list, {"开业红包", "书店", "花店"}) && phone.holds("row:书店"));
    QVERIFY(ChatMarkers::nrtIsStoreMsg.is(ChatMarkers::advertisementList));
    QCOMPARE(QStringList({badgeOf(phone, "开业红包"), badgeOf(phone, "书店"), badgeOf(phone, "花店")}),
             QStringList({"120/30", "/10", ""}));
    // Drags from right to left across the middle of the row, whose height is 50, and reports
    // whether the delete button came out.
    const auto swipe = [&](const QString &name) {
        if (!phone.holds("row:" + name)) return false;
        const int y = int(phone.item("row:" + name)->mapToScene({0, 25}).y());
        phone.swipe({260, y}, {140, y});
        return phone.holds("删除");
    };
    QVERIFY(swipe("书店"));
    phone.picture("advertisements");
    // While the button is out, a tap on another row just closes it. The wallet opens with the
    // second tap.
    QVERIFY(phone.tap("row:开业红包") && phone.losesSight("删除") && wallets.isEmpty());
    QVERIFY(phone.tap("row:开业红包") && phone.losesSight("badge:开业红包"));
    QCOMPARE(wallets, QStringList{"开业红包" + skin.name()});
    // The flag can be read from the running defaults, but even a successful synchronize does not
    // write it to the preferences file.
    QVERIFY(UserDefaults::standard().has("loingFromAdSDK") && UserDefaults::standard().synchronize());
    QVERIFY(!PropertyList::readDictionary(Files::preferences() + "/UserDefaults.plist")
                 .contains("loingFromAdSDK"));
    QVERIFY(phone.tap("row:书店"));
    QCOMPARE(stand.opened(), ConversationSettings::of(offer, false));
    QCOMPARE(stand.openAdvertisement, offer.marker());
    QVERIFY(!UserDefaults::standard().has("loingFromAdSDK")); // the next login has nothing to do with packets

    QVERIFY(swipe("书店") && phone.tap("删除") && lists(list, {"开业红包", "花店"}));
    // The assistant's preview follows the newest advertisement left, here 开业红包 with an age of 30
    // minutes.
    QCOMPARE(stand.saved(packets).lastChatContent, "开业红包来了");
    // The second half of a double click meets the row that has moved up.
    QVERIFY(swipe("开业红包"));
    // The position is noted before the first click, because the button disappears together with
    // its row.
    const QPoint button = phone.item("删除")->mapToScene({37, 10}).toPoint();
    QTest::mouseClick(phone.view(), Qt::LeftButton, {}, button);
    QVERIFY(lists(list, {"花店"}) && phone.holds("row:花店"));
    // Taking the interval back makes Qt see the next click as the second half of a double click.
    // It must neither open nor delete 花店, which now lies under the pointer.
    QTest::lastMouseTimestamp -= QTest::mouseDoubleClickInterval; // which each click adds
    QTest::mouseClick(phone.view(), Qt::LeftButton, {}, button);
    QCOMPARE(stand.navigation->top(), list);
    QCOMPARE(stand.saved(packets).lastChatContent, "花店来了");
    // Deleting the last advertisement closes its list and removes the assistant's row from the
    // recent ones. The record itself is gone from the store.
    QVERIFY(swipe("花店") && phone.tap("删除") && phone.holds("row:红包助手"));
    QVERIFY(!phone.item("row:红包") && !chatStore().find<SMEncAdv>(last.id));
    QVERIFY(Phone::waitFor([] { return ChatMarkers::chatAdUserId.text().isNull(); }));
    QVERIFY(ChatMarkers::nrtIsStoreMsg.is(ChatMarkers::recentList));

    stand.navigation->push(ZVCommunicationApi::ZVAdListEntitys());
    QVERIFY(phone.sees("还没有广告消息哦亲"));
}

void TestConversationLists::guestsAdvertisementsBecomeTheAccounts()
{
    ListsStand stand;
    const QString scene = ChatScenes::advertisement, guest = ChatOwner::guest;
    stand.assistant(ChatKinds::redPacketAssistant, "红包", 1);
    const SMEncAdv joined = advertisement("书店", scene, 10), cleared = advertisement("茶馆", scene, 11),
                   alone = advertisement("花店", scene, 20, guest);
    // Empties the time, so the reader's own 茶馆 is no longer listed by itself.
    chatStore().change<SMEncAdv>(cleared.id, [](SMEncAdv &one) { one.chatTime = {}; });
    const SMEncAdv customer = advertisement("花店", ChatScenes::standard, 1); // asks about the same offer
    advertisement("书店", scene, 30, guest);
    advertisement("茶馆", scene, 40, guest);
    stand.showHome();
    // The guest's 茶馆 brings its time along, so the merged row is back in the list and sorts as 40
    // minutes old, below 花店 with 20.
    QVERIFY(stand.phone.tap("row:红包") && lists(stand.topList(), {"书店", "花店", "茶馆"}));
    // The message of the guest's 书店 has joined the reader's own one, which makes 2.
    QCOMPARE(messagesIn<SMEncAdvChat>(joined.id), 2);
    // With no counterpart to merge into, the guest's 花店 keeps its record and merely changes owner.
    // The customer of the same name is in another scene and does not count as one.
    QCOMPARE(chatStore().find<SMEncAdv>(alone.id)->chatUserId, reader);
    QCOMPARE(messagesIn<SMEncAdvChat>(customer.id), 1);
}

void TestConversationLists::agentSeesHisCustomers()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    QVERIFY(stand.becomeAgent());
    const SMEncUser service = stand.assistant(ChatKinds::serviceAssistant, "客服助手", 1),
                    first = stand.talk({.sceneType = "scene", .userName = "甲"}, 20, 150);
    stand.talk({.sceneType = "scene", .userName = "乙"}, 30, 8);
    // The reader is himself the customer at this desk of another app, so the row stays among the
    // recent ones and does not go behind the assistant.
    stand.talk(
        {.sceneType = "scene", .userAppId = "shop", .userType = ChatKinds::service, .userName = "别家"}, 40);
    ChatListScreen *recent = stand.showHome()->messages();
    QVERIFY(lists(recent, {"客服助手", "别家"}) && phone.tap("row:客服助手"));
    ChatListScreen *list = stand.topList();
    QVERIFY(lists(list, {"甲", "乙"}) && phone.holds("row:乙"));
    QVERIFY(ChatMarkers::nrtIsStoreMsg.is(ChatMarkers::customerList));
    QCOMPARE(badgeOf(phone, "甲"), "99+/30");
    phone.picture("customers");
    QVERIFY(phone.tap("row:甲"));
    QCOMPARE(stand.opened(), (ConversationSettings{.receiverData = first.id,
                                                   .sceneType = "scene",
                                                   .chatStyle = ConversationSettings::FromCustomerList,
                                                   .tradeChat = true}));
    QVERIFY(phone.losesSight("badge:甲"));

    QVERIFY(stand.hold("甲"));
    // Arrives while the sheet for 甲 is open and pushes him from the first to the second place.
    // Deletion must still hit 甲 and leave the newcomer.
    const SMEncUser newcomer = stand.talk({.sceneType = "scene", .userName = "丙"}, 0);
    QVERIFY(lists(list, {"丙", "甲", "乙"}) && phone.tap("删除") && lists(list, {"丙", "乙"}));
    QCOMPARE(stand.saved(service).lastChatContent, "丙说的话");
    // Clears 丙 in the store without using the screen; the open list has to notice. Deleting 乙 then
    // empties it, which closes the list and removes the assistant's row.
    Conversations::clear(newcomer.id);
    QVERIFY(lists(list, {"乙"}) && stand.hold("乙") && phone.tap("删除"));
    QVERIFY(phone.sees("tab:消息") && lists(recent, {"别家"}));
}

void TestConversationLists::agentFindsWhatOnlyHisListKnows()
{
    ListsStand stand;
    QVERIFY(stand.becomeAgent());
    // Creates the assistants' rows here, where the other tests insert them through the stand.
    Assistants::prepare();
    // Both conversations have the same scene. The one with an app id of its own is listed as a
    // separate row, the other goes behind the service assistant and supplies its last message.
    const SMEncUser question = stand.talk({.sceneType = "another app's desk", .userName = "问价的人"}, 5),
                    own = stand.talk(
                        {.sceneType = "another app's desk", .userAppId = "shop", .userName = "卖家"}, 7);
    ChatListScreen *recent = stand.showHome()->messages();
    QVERIFY(lists(recent, {"客服助手", "卖家"}));
    QCOMPARE(recent->rows()->at(0).lastMessage, "问价的人说的话");
    QVERIFY(stand.phone.tap("row:客服助手") && lists(stand.topList(), {"问价的人"}));
    QVERIFY(stand.phone.tap("back") && stand.hold("客服助手") && stand.phone.tap("删除"));
    QVERIFY(lists(recent, {"卖家"}) && !stand.saved(question).isListed() && messagesIn(own.id) == 1);
}

void TestConversationLists::nextReaderLeavesTheFormerOnesAssistantAlone()
{
    ListsStand stand;
    const SMEncUser packets = stand.assistant(ChatKinds::redPacketAssistant, "红包", 1);
    advertisement("书店", ChatScenes::advertisement, 1);
    const SMEncAdv others = advertisement("花店", ChatScenes::advertisement, 2, "the next reader");
    stand.showHome();
    QVERIFY(stand.phone.tap("row:红包") && stand.phone.holds("row:书店"));
    // The list stays open while the reader changes. The cast gives access to deleteContactsWith,
    // so the deletion can be called without a swipe.
    auto *list = static_cast<ConversationListScreen *>(stand.topList());
    stand.logIn("the next reader");
    QVERIFY(lists(list, {"花店"}));
    // This empties the new reader's list, but the assistant's row belongs to the former reader and
    // must stay listed with its old preview.
    list->deleteContactsWith(others.id);
    QVERIFY(stand.saved(packets).isListed());
    QCOMPARE(stand.saved(packets).lastChatContent, "书店来了");
}

void TestConversationLists::backControlActsByTheAppsType()
{
    ListsStand stand;
    QString told;
    for (const NotificationName &name :
         {Notifications::viewControllerChange, NotificationName("myStoryBtnClicked")})
        NotificationCenter::instance().observe(name, stand.phone.window(),
                                               [&](const Notification &posted) { told = posted.name.text; });
    stand.show(new ViewController);
    // Columns are the app type, the notification expected and the screens left. With 1, 2 and 4
    // the home is popped, with 3 and 0 it stays. Those two come last, so its title is still there
    // to be measured after the loop.
    const std::tuple<int, QString, int> cases[] = {{1, "VeiwControllerChange", 1},
                                                   {2, "", 1},
                                                   {4, "VeiwControllerChange", 1},
                                                   {3, "myStoryBtnClicked", 2},
                                                   {0, "", 2}};
    for (const auto &[type, expected, screens] : cases) {
        ZVCommunicationApi::setZVAppType(type);
        told.clear();
        stand.navigation->push(
            ZVCommunicationApi::ZVCommunicationWithChatTitle(QString(20, u'长'), skin, 0, true), false);
        QVERIFY(Phone::waitFor([] { return Hud::texts().isEmpty(); }));
        QVERIFY(stand.phone.tap("back"));
        QCOMPARE(told, expected);
        QCOMPARE(stand.navigation->screens().size(), screens);
        QVERIFY(screens == 2 || stand.phone.losesSight("back"));
    }
    QCOMPARE(stand.phone.item("title")->width(), 250);

    // The second half of a double click on a conversation's way back meets the home while it slides in.
    ZVCommunicationApi::setZVAppType(1);
    // Type 1 would post a notification and leave the home. Going back while the upper screen is
    // still sliding away must do neither: told is still empty from the last case, and the root and
    // the home remain.
    stand.navigation->push(new ViewController, false);
    stand.navigation->pop();
    NobChatHostViewController::sharNobChatHostViewController()->backAction();
    QVERIFY(told.isEmpty() && stand.navigation->screens().size() == 2);
}

void TestConversationLists::pagesStandAloneInAnAppOfTypeFour()
{
    ListsStand stand;
    Phone &phone = stand.phone;
    bool isMenuHidden = false;
    FrameDoors::open().hideMainMenu = [&](bool hidden) { isMenuHidden = hidden; };
    ZVCommunicationApi::setZVAppType(4);
    stand.talk({.userName = "朋友"}, 1);

    // Shown with a title and without the menu, the list gets the full height less 64 for the
    // title. The other page is the reverse: no title, and 49 left free for the menu.
    stand.show(ZVCommunicationApi::ZVlastContactsViewController(false, true));
    QVERIFY(phone.sees("title") && isMenuHidden);
    QCOMPARE(phone.item("chatList")->height(), 568 - 64);
    QVERIFY(phone.tap("row:朋友") && stand.navigation->screens().size() == 2);
    QVERIFY(stand.navigation->top()->hasAppeared()); // without a slide

    stand.show(ZVCommunicationApi::ZVContactsViewController(true, false));
    QVERIFY(phone.sees("row:林晚舟") && !phone.item("title") && !isMenuHidden); // without a pull
    QCOMPARE(phone.item("chatList")->height(), 568 - 49);
}

void TestConversationLists::damagedStoreIsToldOnce()
{
    ListsStand stand;
    // The store is told that the app ends before its file is overwritten with 8,192 bytes that
    // form no database. flush brings them to the disk while the file object is still open.
    chatStore().applicationWillTerminate();
    QFile file(SMCoreDataUtile::persistentStoreCoordinator());
    QVERIFY(file.open(QFile::WriteOnly) && file.write(QByteArray(8'192, 'x')) > 0 && file.flush());
    stand.showHome();
    QVERIFY(stand.phone.sees("数据加载失败") && stand.phone.tap("确认"));
    // After the alert is confirmed the store must take new conversations again, and opening one
    // must not raise the alert a second time.
    stand.talk({.userName = "朋友"}, 1);
    QVERIFY(stand.phone.tap("row:朋友"));
    stand.opened();
    QVERIFY(!Alert::current());
}

// A class with Q_OBJECT inside a .cpp file needs its moc output included in the same file, after
// the class has been declared.
NEWS_TEST(TestConversationLists)
#include "tst_conversationlists.moc"
