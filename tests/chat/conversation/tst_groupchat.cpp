/*
 * Plays a group conversation against a pretended service: joining and its time limit, pages of
 * history, the badge, contacts, settings and mentions. GroupStand logs in an account that may
 * write and prepares the answers, and the tests then act through the phone or the screen's
 * signals. Most of them enter the group with its join confirmed at once, while the first two tests
 * leave it open to watch the waiting. Requests and pushes are compared as they were sent, so
 * spacing and key order in the expected bodies count.
 */
#include "TalkStand.h"
#include "TestMain.h"

#include <QSignalSpy>
#include <core/doors/AccountDoors.h>

namespace {

const QString welcome = "欢迎加入群聊天   [下拉可获取更多历史记录]", waiting = "正在加入群组...\n请稍等";

// The official account "ashu", whose group "club" has the hosts 安 and himself.
class GroupStand : public TalkStand
{
public:
    GroupStand()
    {
        logIn("ashu");
        offerHosts({QJsonObject{{"UserId", "ann"}, {"UserName", "安"}},
                    QJsonObject{{"UserId", "ashu"}, {"UserName", "阿树"}}});
    }

    // Fetched anew at each call, so tests can read from it what has been stored since, such as
    // tradeImage or chatTime. The quotation mark in the name has to be escaped wherever the name
    // is put into JSON.
    static SMEncUser club() { return Conversations::group("club", "江边\"夜话", GroupStates::sameApp); }
    // Healing comes first, so that the list set here is the answer that stands afterwards. A test
    // can call this again to change the hosts midway.
    void offerHosts(const QJsonArray &hosts)
    {
        platform.heal();
        platform.fail("GetTopicUsers", {platform::Failure::Body, 200, compact({{"Content", hosts}})});
    }
    // The service's word that a join succeeded. A confirmation for another group must not end the
    // wait, while one with an empty id counts for the group that is waiting.
    void confirmJoin(const QString &groupId = "club")
    {
        push({{"cmd", "JOIN_SQUARE"}, {"ret", "1"}, {"squareid", groupId}});
    }
    // The confirmation has to follow the opening, which sends the request. It ends the wait at
    // once, so a later advance of the clock does not run into the time limit.
    ChatViewController *enter()
    {
        ChatViewController *screen = open(club());
        confirmJoin();
        return screen;
    }
    // The same button opens and closes the menu, and a closed menu has no items. It is therefore
    // pressed before and after reading, and the menu has to be closed when this is called.
    QStringList menu() const
    {
        GroupChat *group = top()->group();
        group->groupChatSetBtn();
        const QStringList items = group->menu();
        group->groupChatSetBtn();
        return items;
    }
    // The hosts arrive some time after entering, and their item is in the menu only from then on,
    // so the menu is opened and closed until it turns up.
    bool knowsHosts() const
    {
        return Phone::waitFor([this] { return menu().contains(" 主持人 "); });
    }
    bool chooses(const QString &item) { return phone.tap("group menu") && phone.tap("item:" + item); }

    // An item of the history, so many minutes old.
    static QJsonObject past(const QString &id, int minutes, const QJsonObject &more = {})
    {
        return {{"MsgId", id},
                {"MsgDate", QString("/Date(%1000+0800)/").arg(noon.toLongLong() - 60 * minutes)},
                {"Msg", document(joined({{"message", id}}, more)).replace("\\n", "\n")}};
    }
    // The answer has to be in place before the pull asks for it. Null stands for a page without
    // items.
    bool pullPage(const QJsonValue &items)
    {
        offer("GetSquareHistoryChat", items);
        return pull();
    }
    // Needs at least one request for history to have been made, since last() must not be called on
    // an empty list.
    QByteArray lastPageAsked() const { return platform.requests("GetSquareHistoryChat").last().body; }
};

// The exact body of a request for the messages before an id, with its uneven spacing, because it
// is compared byte by byte.
QByteArray pageBefore(const QByteArray &id, int count = 10)
{
    return "{\"msgId\" : \"" + id +
           "\",\"squareId\" : \"club\",\"pageCount\" : " + QByteArray::number(count) + '}';
}

} // namespace

class TestGroupChat : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void joinIsAwaitedAndCanBeRepeated();
    void groupIsJoinedWhenTheChannelIsBack();
    void onlyOfficialAccountsWrite();
    void pagesStandAboveAndStay();
    void noMoreThanAskedForIsTaken();
    void cursorIsNeverAFailedMessage();
    void deletionBelowAnUndatedRowKeepsTheTime();
    void badgeCountsWhatComesBelow();
    void contactsFollowTheService();
    void settingsDecideWhetherLeavingQuits();
    void hostIsMentioned();
    void mentionWaitsWithItsWords();
    void membersAndHostsOpenPrivateChats();
};

void TestGroupChat::joinIsAwaitedAndCanBeRepeated()
{
    GroupStand stand;
    // The request cannot be written, so there is nothing to wait for and no notice is shown. The
    // attempt is still listed in joins.
    stand.writes = false;
    stand.open(stand.club());
    QVERIFY(Hud::texts().isEmpty() && stand.shows({welcome}));
    stand.navigation->pop(false);

    stand.writes = true;
    UnreadCounters::conversations().set(stand.club().unreadKey(), 3);
    stand.open(stand.club());
    // Seven seconds are allowed. The answer for another group does not count, so the notice is
    // still up after 6,999 ms and gives way to the offer to join again one millisecond later.
    stand.confirmJoin("another");
    Clock::advance(6'999);
    QVERIFY(Hud::texts() == QStringList{waiting} && stand.unread("club") == 0);
    const NobHPGrowingTextView *field = stand.top()->keyboard()->textView();
    QVERIFY(stand.phone.tap("message field") && field->isFirstResponder());
    Clock::advance(1);
    QVERIFY(!field->isFirstResponder()); // it is covered
    QVERIFY(Hud::texts().isEmpty() && stand.phone.sees("加入江边\"夜话群组失败,点击可以重新加入"));
    stand.phone.picture("group-not-joined");
    // Three requests by now: the one that could not be written, the one that ran out of time and
    // this repetition.
    QVERIFY(stand.phone.tap("join again") && stand.joins == QStringList(3, "ashu>club"));
    stand.confirmJoin({});
    // Another full seven seconds pass to show that the confirmation has also ended the time limit
    // of the repeated request.
    Clock::advance(7'000);
    QVERIFY(Hud::texts().isEmpty() && !stand.phone.item("join again") &&
            stand.club().tradeImage == "success");

    stand.navigation->pop(false);
    stand.open(stand.club());
    // A group that has been joined is entered without a fourth request.
    QVERIFY(Hud::texts().isEmpty() && stand.joins.size() == 3);

    // Nobody has to wait for it.
    stand.open(Conversations::group("another", "山里人家", GroupStates::sameApp));
    // Leaving in the middle of the wait takes the notice away, and the conversation below comes
    // back.
    QVERIFY(Hud::texts() == QStringList{waiting} && stand.phone.tap("back"));
    QVERIFY(Hud::texts().isEmpty() && Phone::waitFor([&] { return stand.top()->title() == "江边\"夜话"; }));
}

void TestGroupChat::groupIsJoinedWhenTheChannelIsBack()
{
    GroupStand stand;
    const auto registers = [] { NotificationCenter::instance().post(Notifications::pushRegistered); };
    stand.writes = false;
    stand.open(stand.club());
    stand.writes = true;
    registers();
    // The attempt that could not be written was the first. Registration of the channel sends the
    // second and only now starts the waiting.
    QVERIFY(stand.joins.size() == 2 && Hud::texts() == QStringList{waiting});
    registers(); // the request was lost with its connection
    Clock::advance(6'999);
    QVERIFY(stand.joins.size() == 3 && Hud::texts() == QStringList{waiting});
    Clock::advance(1);
    QVERIFY(stand.phone.sees("join again"));
    // Registration also repeats a join that has already run out of time, which makes four. The
    // offer to join again has to go once that one is confirmed.
    registers();
    stand.confirmJoin();
    QVERIFY(Hud::texts().isEmpty() && !stand.phone.item("join again"));

    registers(); // the service remembers its members
    stand.navigation->pop(false);
    registers();
    // Neither the registration after the confirmation nor the one after leaving has asked again.
    QCOMPARE(stand.joins.size(), 4);
}

void TestGroupChat::onlyOfficialAccountsWrite()
{
    // A plain TalkStand without the official login, so the account may read the group but not
    // write in it.
    TalkStand stand;
    ChatViewController *screen = stand.open(GroupStand::club());
    screen->sendTextAction("大家好");
    QCOMPARE(stand.alerts(), QStringList{"请登录后发布信息"});

    ViewController *under = nullptr;
    AccountDoors::open().accountManage = [&](ViewController *over) { under = over; };
    // With this type the refusal leads to the account page, opened over the navigation, instead of
    // an alert. In both cases nothing is sent or stored.
    ZVCommunicationApi::setZVAppType(4);
    screen->sendTextAction("大家好");
    QVERIFY(under == stand.navigation && stand.alerts().isEmpty() && stand.sent.isEmpty() &&
            stand.rows("club").isEmpty());
}

void TestGroupChat::pagesStandAboveAndStay()
{
    GroupStand stand;
    stand.fill(stand.club(), 10);
    stand.enter();
    QJsonObject undated = stand.past("undated", 0);
    undated["MsgDate"] = "once";
    // The page runs from new to old and is shown the other way round, above the stored rows. "m1"
    // is already stored and must not appear twice, the item of type 10 gets no row, and the one
    // with an unreadable date goes to the top.
    QVERIFY(stand.pullPage(
        QJsonArray{stand.past("m1", 69), stand.past("a", 100, {{"message", "一\n二#NNNN"}}),
                   stand.past("b", 101, {{"type", 2}, {"soundtime", 4}, {"fromid", "ashu"}}),
                   stand.past("c", 102, {{"type", 7}}), undated, stand.past("hidden", 103, {{"type", 10}})}));
    QCOMPARE(stand.lastPageAsked(), pageBefore("m1"));
    const QStringList rows = QStringList{welcome, "undated", "c", "base64", "一\n二#NNNN"} + numbers(1, 10);
    QCOMPARE(stand.shown(), rows);
    // The ten rows with "a", "b" and "undated" make 13. "c" is shown without being stored. Older
    // messages must not replace the conversation's summary, which stays "10".
    QVERIFY(stand.savedMessages() == 13 && stand.club().lastChatContent == "10");
    // The unreadable date is stored as 0. The own voice message with sound time 4 becomes type 24,
    // and it stands directly after, which shows that "c" was left out of the store.
    QVERIFY(stand.rows("club")[0].chatTime == "0" && stand.rows("club")[1].msgType == "24");

    stand.chat({{"sceneType", "system_msg"}}); // which reloads any open conversation
    QVERIFY(stand.pullPage(QJsonValue::Null));
    // The next page starts from the last item received, even though that one has no row. Starting
    // from the oldest row shown would ask for the hidden item again.
    QCOMPARE(stand.lastPageAsked(), pageBefore("hidden"));
    // An answer that is a web page instead of JSON has to end the pull and leave the rows as they
    // are.
    stand.platform.fail("GetSquareHistoryChat", {platform::Failure::Html}, 1);
    QVERIFY(stand.pull());
    QCOMPARE(stand.shown(), rows);
}

void TestGroupChat::noMoreThanAskedForIsTaken()
{
    GroupStand stand;
    stand.enter();
    QJsonArray flood;
    // The number is both the id and the age in minutes, so "1" is the newest of the two thousand.
    for (int age = 1; age <= 2'000; ++age) flood.append(stand.past(QString::number(age), age));
    QVERIFY(stand.pullPage(flood));
    QStringList newest = numbers(1, 10);
    // The oldest of the ten that are taken stands on top, so the rows run from 10 down to 1.
    std::ranges::reverse(newest);
    QCOMPARE(stand.shown(), QStringList{welcome} + newest);
    QVERIFY(stand.savedMessages() == 10 && stand.pullPage(QJsonValue::Null));
    // The next page continues at the last message taken, not at the last one sent. From "2000" on,
    // everything between would be skipped.
    QCOMPARE(stand.lastPageAsked(), pageBefore("10"));
}

void TestGroupChat::cursorIsNeverAFailedMessage()
{
    GroupStand stand;
    ChatViewController *screen = stand.enter();
    QVERIFY(stand.goOffline());
    screen->sendTextAction("没发出");
    // The failed message is now the only one in the group, and the first pull is made while
    // offline.
    QVERIFY(stand.sent.isEmpty() && !screen->dataArry().last().isSendScuess && stand.pull());
    QVERIFY(stand.comeBack() && stand.pullPage(QJsonValue::Null));
    // The service has not received the failed message, so its id cannot serve as a position. The
    // id stays empty, and this second pull asks for 20.
    QCOMPARE(stand.lastPageAsked(), pageBefore("", 20));

    const QString id = screen->dataArry().last().messageGid;
    // Sending again keeps the id, so the stored row is marked as sent and no second one is made.
    // The echo below carries the same id and must not add a row either.
    Q_EMIT screen->myTableViwe()->sendImageAgain(id);
    QCOMPARE(stand.sent.value(0).way(), "group ashu>club@" + ChatOwner::appId());
    QVERIFY(stand.rows("club")[0].resultTag && stand.isSaved());
    stand.group({{"fromid", "ashu"}}, {{"msgid", id}}); // its echo
    // The first row is the welcome, which stays even when its deletion is asked for.
    Q_EMIT screen->myTableViwe()->delegateMessage(screen->dataArry()[0].messageGid);
    QCOMPARE(stand.shown(), QStringList({welcome, "没发出"}));
}

void TestGroupChat::deletionBelowAnUndatedRowKeepsTheTime()
{
    GroupStand stand;
    ChatViewController *screen = stand.enter();
    QJsonObject undated = stand.past("undated", 0);
    undated["MsgDate"] = "once";
    QVERIFY(stand.pullPage(QJsonArray{undated}) && stand.say("大家好"));
    // First the dated message goes and leaves the undated one last, then that one goes too. The
    // conversation keeps noon both times and must not take over the 0 that is stored for the
    // undated row.
    for (const QStringList &remaining : {QStringList{welcome, "undated"}, QStringList{welcome}}) {
        Q_EMIT screen->myTableViwe()->delegateMessage(screen->dataArry().last().messageGid);
        QCOMPARE(stand.shown(), remaining);
        QCOMPARE(stand.club().chatTime, stand.noon);
    }
}

void TestGroupChat::badgeCountsWhatComesBelow()
{
    GroupStand stand;
    stand.fill(stand.club(), 10);
    ChatViewController *screen = stand.enter();
    // The list is at its lower end, so the message is visible at once and no badge appears.
    stand.group({{"message", "看得见"}});
    QVERIFY(stand.phone.holds("看得见") && !stand.phone.item("new messages"));

    // Waits for the list itself to report that it is scrolled up and for row "4" to be in place,
    // because messages are counted only in that position.
    const auto scrollsUp = [&] {
        stand.phone.turnWheel(-6);
        return Phone::waitFor([&] { return screen->myTableViwe()->isScrolledUp(); }) &&
               stand.phone.holds("4");
    };
    QVERIFY(scrollsUp());
    stand.group({{"message", "大家好#NNNN"}});
    stand.group({}, {{"squareid", "another"}});
    // The message to the other group is not counted.
    QVERIFY(screen->group()->groupChatMessageNumer() == 1 && stand.shown().last() == "大家好#NNNN");
    for (int more = 0; more < 100; ++more) stand.group({{"message", more == 99 ? "最后" : "又一条"}});
    // One and a hundred more make 101, but the badge stops at 99. Tapping it goes to the newest
    // message and removes it.
    QVERIFY(stand.phone.sees("99"));
    stand.phone.picture("group-badge");
    QVERIFY(stand.phone.tap("new messages") && stand.phone.sees("最后") && !stand.phone.item("new messages"));

    // Waits for the movement to end before the next message comes, so the list is at rest in the
    // scrolled position. Saying something oneself then leads back down and clears the badge.
    QSignalSpy atRest(screen->myTableViwe(), &ConversationTable::dragEnded);
    stand.phone.turnWheel(-6);
    QVERIFY(Phone::waitFor([&] { return !atRest.isEmpty(); }) && screen->myTableViwe()->isScrolledUp());
    stand.group({{"message", "在下面"}});
    QVERIFY(stand.phone.sees("new messages") && stand.say("我也在") &&
            stand.phone.losesSight("new messages"));
}

void TestGroupChat::contactsFollowTheService()
{
    GroupStand stand;
    GroupChat *group = stand.enter()->group();
    QVERIFY(stand.knowsHosts() && stand.phone.tap("group menu"));
    stand.phone.picture("group-menu");
    // A tap beside the open menu closes it.
    QVERIFY(stand.phone.tap("conversation") && group->menu().isEmpty());

    stand.answer("AddToContact", R"({"IsSuccess":false})");
    // A refusal that arrives as a proper answer must not put the group among the contacts. The
    // pull in between lets time pass before that is checked.
    QVERIFY(stand.chooses("添加到通讯录") && stand.pullPage(QJsonValue::Null) && !group->judgeIsStoreGroup());
    stand.answer("AddToContact", R"({"IsSuccess":true})");
    QVERIFY(stand.chooses("添加到通讯录") && Phone::waitFor([&] { return group->judgeIsStoreGroup(); }));
    // The keys are in alphabetical order, both app ids are the same value, and the quotation mark
    // in the group's name is escaped.
    QCOMPARE(stand.platform.requests("AddToContact").last().body,
             QString(R"({"appId":"%1","cAppId":"%1","cId":"club","cName":"江边\"夜话","uId":"ashu"})")
                 .arg(ChatOwner::appId())
                 .toUtf8());

    stand.answer("RemoveFromContact", R"({"IsSuccess":true})");
    QVERIFY(stand.chooses("从通讯录移除"));
    // The screen is left right after the request, so the answer has to take effect without it.
    stand.navigation->pop(false);
    QVERIFY(Phone::waitFor([] { return chatModel().groupChatArry().isEmpty(); }));

    // A group whose id is the app's own has no contact items and no hosts, which leaves the
    // reminder settings.
    stand.open(Conversations::group(ChatOwner::appId(), "群聊", {}));
    QCOMPARE(stand.menu(), QStringList{" 提醒设置 "});
}

void TestGroupChat::settingsDecideWhetherLeavingQuits()
{
    GroupStand stand;
    stand.enter();
    QVERIFY(stand.phone.tap("back") && stand.quits.isEmpty());
    stand.enter();
    QVERIFY(stand.chooses("提醒设置") && stand.phone.tap("switch:震动") && stand.phone.tap("switch:提示音"));
    // Each switch that is turned off leaves a word of its own in a field of the conversation, and
    // the two are compared as one string.
    QCOMPARE(stand.club().positonLong + stand.club().userSex, "stopShakestopplaySound");
    QVERIFY(stand.phone.tap("switch:退出后接收消息") && stand.isSaved());
    // Turning off reception after leaving makes the vibration switch show on again, although it
    // was turned off above, and records "faile" for the group.
    QVERIFY(stand.phone.item("switch:震动")->property("on").toBool() && stand.club().tradeImage == "faile");
    stand.phone.picture("group-settings");

    // Returning from the settings to the conversation is not leaving the group, so no quit may be
    // sent yet.
    QVERIFY(stand.phone.tap("back") &&
            Phone::waitFor([&] { return stand.top() && stand.top()->hasAppeared(); }));
    QVERIFY(stand.quits.isEmpty());
    stand.phone.swipe(200, 0);
    QCOMPARE(stand.quits, QStringList{"ashu>club"});
    stand.enter();
    stand.navigation->popToRoot(false);
    // Both the swipe and the jump to the root have sent a quit, and the setting has outlasted the
    // second entry with its confirmed join.
    QVERIFY(stand.quits.size() == 2 && stand.club().tradeImage == "faile");
}

void TestGroupChat::hostIsMentioned()
{
    GroupStand stand;
    stand.enter();
    QVERIFY(stand.knowsHosts() && stand.phone.type("message field", "问@") && stand.phone.holds("host:安"));
    stand.phone.picture("group-hosts");
    // Going back without choosing keeps the typed sign, so one backspace leaves just the first
    // character.
    QVERIFY(stand.phone.tap("back") && stand.phone.holds("message field"));
    stand.phone.press(Qt::Key_Backspace);
    QCOMPARE(stand.typed(), "问");
    QVERIFY(stand.phone.type("message field", "@") && stand.phone.holds("host:安"));
    // The list on the screen still has the earlier hosts. Pulling it down asks again and brings
    // Li.
    stand.offerHosts({QJsonObject{{"UserId", "li"}, {"UserName", "Li"}}});
    stand.phone.swipe({160, 200}, {160, 460});
    QVERIFY(stand.phone.tap("host:Li") && stand.phone.holds("message field"));
    QCOMPARE(stand.typed(), "问@Li");
    stand.phone.press(Qt::Key_Return);

    // The mention starts at 1, after the one character before it, and covers 3, the sign and both
    // letters of the name.
    const SysPresenter li{"Li", ChatOwner::appId(), "li", 1, 3};
    QCOMPARE(stand.sent.size(), 1);
    QCOMPARE(stand.sent[0].document()["content"]["mentions"], QJsonArray{li.dictionary()});
    QCOMPARE(stand.sent[0].document()["squareName"], "江边\"夜话");
    QCOMPARE(stand.top()->dataArry().last().mentions, QList{li});
    // A message without mentions leaves the content key out entirely.
    QVERIFY(stand.say("好") && stand.sent.last().document()["content"].isUndefined());

    Q_EMIT stand.top()->myTableViwe()->atPresenter(li);
    QCOMPARE(stand.typed(), "@Li");
    // A mention taken from a row goes straight into the field. The stack still holds the root and
    // the conversation, so no list of hosts was opened.
    QVERIFY(stand.navigation->screens().size() == 2);
}

void TestGroupChat::mentionWaitsWithItsWords()
{
    GroupStand stand;
    // Enters the group and puts a mention after the given words, which leaves "问@Li" in the field
    // for "问".
    const auto mentionsLi = [&](const QString &words) {
        stand.enter()->keyboard()->textView()->setText(words);
        stand.top()->keyboard()->mentionAgain({.name = "Li", .userId = "li"});
    };
    // Gives name and start of each mention in the message sent last, such as "Li 1".
    const auto mentioned = [&] {
        QStringList names;
        for (const QJsonValue one : stand.sent.last().document()["content"]["mentions"].toArray())
            names << QString("%1 %2").arg(one["userName"].toString()).arg(one["start"].toInt());
        return names;
    };
    mentionsLi("问");
    stand.navigation->pop(false);
    // The store is made anew between leaving and returning, so the mention has to come back
    // together with the words and with its position.
    ZVCommunicationApi::makeChatStore();
    stand.enter();
    QCOMPARE(stand.typed(), "问@Li");
    stand.top()->sendTextAction(stand.typed());
    QCOMPARE(mentioned(), QStringList{"Li 1"});
    stand.navigation->pop(false);
    QVERIFY(stand.enter()->keyboard()->textView()->mentions().isEmpty() && stand.typed().isEmpty());

    // Another group, which a link has opened over this one, has mentions of its own.
    stand.top()->keyboard()->mentionAgain({.name = "Li", .userId = "li"});
    auto *over = new ChatViewController(
        ConversationSettings::of(Conversations::group("another", "山里人家", GroupStates::sameApp)));
    stand.phone.window()->lay(new NavigationController(over));
    QVERIFY(over->keyboard()->textView()->mentions().isEmpty());
    over->backAction();
    stand.top()->sendTextAction(stand.typed());
    QCOMPARE(mentioned(), QStringList{"Li 0"});

    // Words that were kept without their mentions, as they used to be.
    KeptText yesterday;
    // Only the words are kept this time. They return as plain text, because a mention is restored
    // from what was kept about it and not found by reading the name after the sign.
    yesterday.keep("chat/" + stand.club().unreadKey(), "问@Li");
    yesterday.release();
    stand.navigation->pop(false);
    stand.enter();
    QVERIFY(stand.typed() == "问@Li" && stand.top()->keyboard()->textView()->mentions().isEmpty());
}

void TestGroupChat::membersAndHostsOpenPrivateChats()
{
    GroupStand stand;
    stand.enter();
    QVERIFY(stand.knowsHosts() && stand.chooses("主持人") && stand.phone.tap("host:阿树"));
    QCOMPARE(stand.alerts(), QStringList{"不能和自己聊天!"});
    QVERIFY(stand.phone.tap("host:安") && stand.top() && stand.top()->title() == "安" && stand.isSaved());
    // Copied now and compared at the end, to show that the host list and the icon in a row lead to
    // the same stored conversation.
    const qint64 ann = stand.top()->settings().receiverData;
    stand.group({{"message", "你不在的时候"}, {"userName", "别名"}});
    // The message came while the group was covered by the private chat and the host list. Coming
    // back through both shows it and leaves nothing unread.
    QVERIFY(stand.phone.tap("back") && stand.phone.holds("host:安") && stand.phone.tap("back"));
    QVERIFY(stand.shows({welcome, "你不在的时候"}) && stand.unread("club") == 0);

    stand.top()->myTableViwe()->userIconClick(stand.top()->dataArry().last().messageGid);
    // The row carries another name for the sender, but the existing conversation keeps its title.
    QVERIFY(stand.top()->settings().receiverData == ann && stand.top()->title() == "安");
}

NEWS_TEST(TestGroupChat)
#include "tst_groupchat.moc"
