/*
 * Carries text conversations through their whole life: sending, answering, copying, deleting,
 * failing, resending and reading history, with a writer, a service desk, an advertiser and a
 * group. The tests drive the screen through Story and steer the other side with console commands,
 * then compare rows on the screen with the commands the push service has received. Where a message
 * crosses a restart, a lost connection or a change of user, the test first waits until the
 * platform or the phone has reached the state it builds on.
 */
#include "ChatStory.h"
#include "TestMain.h"

#include <QClipboard>
#include <QGuiApplication>
#include <chat/receiving/ZVMessageCenterModel.h>
#include <chat/services/ZVCommunicationApi.h>
#include <chat/store/ChatMarkers.h>
#include <chat/store/Conversations.h>
#include <kit/storage/UserDefaults.h>
#include <platform/chat/Directory.h>
#include <session/LoginAndRegister.h>

using namespace ChatStory;
using namespace HomeStory;

namespace {

// Swipes down from near the top until the row count grows, at most 40 times. Gives false when no
// older rows came.
bool pullsOlderRows(Story &phone)
{
    const qsizetype before = conversation()->dataArry().size();
    for (int turn = 0; turn < 40 && conversation()->dataArry().size() == before; ++turn) {
        phone->swipe({290, 90}, {290, 480});
        // The next swipe waits for the reload to end, as the row count is judged between swipes.
        Phone::waitFor([] { return !conversation()->myTableViwe()->isReloading(); });
    }
    return conversation()->dataArry().size() > before;
}

// The page lies over the conversation, and is closed again.
bool visitsPage(Story &phone)
{
    return phone->losesSight("message field") && phone->tap("back") && phone->holds("message field");
}

bool goesBackTo(Story &phone, const QString &name) { return phone->tap("back") && phone->holds(name); }

} // namespace

class TestChatTalk : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void writerAnswers();
    void failedTextOutlastsARestart();
    void textIntoADeadConnectionArrivesOnce();
    void deskAndAdvertiserAnswer();
    void secondPhoneIsTheAgent();
    void guestReadsInAGroup();
    void memberTalksInAGroupAndLeavesIt();
};

void TestChatTalk::writerAnswers()
{
    Story phone;
    QVERIFY(startsInChat(phone));
    phone.platform.console("push history 30");
    // All the history has to be delivered before the conversation opens, so that older rows are
    // there to be pulled.
    QVERIFY(Phone::waitFor([&] { return phone.platform.push().waiting() == 0; }));
    QVERIFY(opensConversation(phone, "林晚舟") && says(phone, "周末有什么好去处") && isAnswered());
    const QString answer = lastRow().messageContent;
    QVERIFY(answer.contains("http://") && answer.contains('['));
    // The characters <, " and the quoted word must come out as typed, not be taken for markup.
    QVERIFY(says(phone, "1<2 \"电话\"") && isAnswered() && phone->holds("1<2 \"电话\""));
    phone->picture("chat-talk");

    QVERIFY(holdsAndChooses(phone, "1<2 \"电话\"", "复制"));
    QCOMPARE(QGuiApplication::clipboard()->text(), "1<2 \"电话\"");
    QVERIFY(holdsAndChooses(phone, "1<2 \"电话\"", "删除"));
    // The rows end with first answer, own text, second answer. Once the own text is deleted, the
    // last but one is the first answer again.
    QCOMPARE(conversation()->dataArry().last(2).first().messageContent, answer);
    QVERIFY(pullsOlderRows(phone));
    QVERIFY(goesBackTo(phone, "row:林晚舟") && phone->sees("menu:首页") && !phone->item("badge:林晚舟"));
}

void TestChatTalk::failedTextOutlastsARestart()
{
    Story phone;
    QVERIFY(startsInChat(phone));
    phone.platform.console("push chat 在吗");
    QVERIFY(opensConversation(phone, "林晚舟"));
    phone.platform.close();
    // The phone must have noticed the loss before it sends, or the text would go into a connection
    // it still believes in. That case has its own test below.
    QVERIFY(Phone::waitFor([] { return !ZVCommunicationApi::isNetworkEnabled(); }));
    QVERIFY(says(phone, "你好") && phone->holds("发送失败"));
    phone->picture("chat-failed");

    phone.stop();
    // The platform returns on its former ports, both the server's and the push service's.
    QVERIFY(phone.platform.listen(phone.platform.port(), phone.platform.push().port()));
    QVERIFY(startsInChat(phone) && Phone::waitFor(ZVCommunicationApi::isNetworkEnabled));
    QVERIFY(opensConversation(phone, "林晚舟") && phone->tap("发送失败") && phone->tap("重新发送"));
    QVERIFY(phone->losesSight("发送失败") && isAnswered());
    // Greeting, text and answer make 3 rows. The text that failed never reached the push service,
    // so the second try is the single SEND_MSG.
    QVERIFY(phone.platform.push().received("SEND_MSG").size() == 1 && conversation()->dataArry().size() == 3);
}

void TestChatTalk::textIntoADeadConnectionArrivesOnce()
{
    Story phone;
    QVERIFY(startsInChat(phone));
    platform::PushService &push = phone.platform.push();
    phone.platform.console("push chat 在吗");
    QVERIFY(opensConversation(phone, "林晚舟"));
    // True for the first SEND_MSG alone: when the text is sent again two have been received, and
    // that one is answered in the usual way.
    push.overhears = [&](const QString &command) {
        return command == "SEND_MSG" && push.received("SEND_MSG").size() == 1;
    };
    QVERIFY(says(phone, "你好") && Phone::waitFor([&] { return push.received("SEND_MSG").size() == 1; }));
    // The text has arrived but no answer has come, and as long as the connection stands this does
    // not count as a failure.
    QVERIFY(!phone->item("发送失败"));

    push.cutAfter(0);
    phone.platform.console("push chat 喂"); // comes with the next connection
    QVERIFY(phone->holds("发送失败") && phone->holds("喂"));
    QVERIFY(phone->tap("发送失败") && phone->tap("重新发送") && phone->losesSight("发送失败"));
    // Greeting, own text, the message that came with the new connection and one answer make 4
    // rows. A fifth would mean that the text was kept or answered twice.
    QVERIFY(Phone::waitFor([] { return conversation()->dataArry().size() == 4; }) && !lastRow().isOwn());
}

void TestChatTalk::deskAndAdvertiserAnswer()
{
    Story phone;
    QVERIFY(startsInChat(phone) && phone->tap("tab:通讯录") && phone->tap("row:客服"));
    QVERIFY(opensConversation(phone, "读者服务") &&
            lastRow().messageContent.startsWith("您好，这里是读者服务"));
    QVERIFY(says(phone, "怎么投稿") && isAnswered() && says(phone, "谢谢") && isAnswered());
    phone->picture("chat-desk");
    QVERIFY(goesBackTo(phone, "row:订单售后") && goesBackTo(phone, "tab:消息") && phone->tap("tab:消息"));
    // Opened from the message list this time, the desk's conversation must be the same one, with
    // the earlier question in it.
    QVERIFY(opensConversation(phone, "读者服务") && phone->sees("怎么投稿") && goesBackTo(phone, "tab:消息"));

    phone.platform.console("push advertisement 新茶上市");
    QVERIFY(phone->tap("row:红包") && phone->losesSight("tab:消息") && phone->tap("[图片]"));
    QVERIFY(phone->sees("+2") && phone->holds("新茶上市"));
    // The advertiser's id is stored some time after the advertisement opens, and the talk with him
    // begins only when it is there.
    QVERIFY(Phone::waitFor([] { return UserDefaults::standard().has(ChatMarkers::chatAdUserId.text()); }));
    QVERIFY(phone->tap("点击链接") && visitsPage(phone) && phone->losesSight("+2"));
    QVERIFY(says(phone, "这茶多少钱") && isAnswered());
    phone->picture("chat-advertisement");
    // The reward must not show again after the page was visited and a message answered.
    QVERIFY(!phone->item("+2"));
}

void TestChatTalk::secondPhoneIsTheAgent()
{
    const QTemporaryDir agentsHome;
    Story phone;
    const QByteArray first = qgetenv("ZENVORNEWS_HOME"), second = agentsHome.path().toUtf8();
    QVERIFY(startsInChatAs(phone, "ashu", "lanwan3"));
    // The desk assigns the agent only while he is registered. This phone leaves his messages waiting.
    const QString agent = platform::serviceAgentId(phone.platform.world());
    phone.platform.console("push advertisement 新茶上市");
    session()->pushChannel()->AddAppwithUserId(agent, ChatOwner::appId());
    QVERIFY(Phone::waitFor([&] { return phone.platform.push().users().contains(agent.toUtf8()); }));

    QVERIFY(phone->tap("row:红包") && phone->losesSight("tab:消息") && phone->tap("[图片]"));
    QVERIFY(Phone::waitFor([] { return UserDefaults::standard().has(ChatMarkers::chatAdUserId.text()); }));
    QVERIFY(says(phone, "包邮吗") && goesBackTo(phone, "包邮吗") && goesBackTo(phone, "tab:通讯录"));
    QVERIFY(phone->tap("tab:通讯录") && phone->tap("row:客服") && opensConversation(phone, "读者服务"));
    QVERIFY(says(phone, "订阅怎么退"));
    // The question must be with the platform before this home is put aside, since it is the
    // agent's phone that has to receive it.
    QVERIFY(Phone::waitFor([&] { return !phone.platform.push().received("SEND_MSG").isEmpty(); }));
    // The agent finds the customer under this name, so it is taken down before the switch.
    const QString customer = UserDefaults::standard().text(DefaultsKeys::chatName);

    putAsideFor(phone, second);
    QVERIFY(startsInChatAs(phone, "13800000001", "lanwan1") && phone->tap("row:客服助手"));
    QVERIFY(opensConversation(phone, customer) && phone->sees("订阅怎么退") && says(phone, "我来帮您退"));
    QVERIFY(goesBackTo(phone, "row:" + customer));
    phone.platform.console("push card");
    phone.platform.console("push goods");
    QVERIFY(opensConversation(phone, "方既明") && phone->tap("点击链接") && visitsPage(phone));
    phone->picture("chat-card-and-goods");
    QVERIFY(phone->tap("trade card") && visitsPage(phone));
    QVERIFY(goesBackTo(phone, "row:方既明") && goesBackTo(phone, "row:红包助手") &&
            phone->tap("row:红包助手"));
    QVERIFY(opensConversation(phone, customer) && phone->sees("包邮吗") && says(phone, "包邮的"));
    // One from the customer's question to the advertiser and one from the agent's reply. Waiting
    // for the second makes sure that the reply has left before the switch.
    QVERIFY(Phone::waitFor([&] { return phone.platform.push().received("Business_Send_Msg").size() == 2; }));

    putAsideFor(phone, first);
    QVERIFY(startsInChat(phone) && phone->sees("我来帮您退") && phone->sees("包邮的"));
}

void TestChatTalk::guestReadsInAGroup()
{
    Story phone;
    QVERIFY(startsInChat(phone));
    // JOIN_SQUARE gets no answer at all, so the phone itself has to give up waiting and offer to
    // join again.
    phone.platform.console("fail JOIN_SQUARE silence");
    QVERIFY(phone->tap("row:江边夜话") && phone->sees("正在加入群组...\n请稍等") &&
            phone->holds("join again"));
    phone.platform.console("heal");
    QVERIFY(phone->tap("join again") && phone->losesSight("join again"));
    QVERIFY(lastRow().messageContent.startsWith("晚风正好") && pullsOlderRows(phone) &&
            pullsOlderRows(phone));
    // Two pulls bring the conversation to 21 rows, and the row that stood last on entering no
    // longer does.
    QVERIFY(conversation()->dataArry().size() == 21 && lastRow().messageContent == "晚安，各位。");
    phone->picture("chat-group-history");
    // A guest may read but not write: his text leads to the request to log in.
    QVERIFY(says(phone, "大家好") && phone->sees("请登录后发布信息") && phone->tap("确认"));
}

void TestChatTalk::memberTalksInAGroupAndLeavesIt()
{
    Story phone;
    QVERIFY(startsInChatAs(phone, "ashu", "lanwan3") && opensConversation(phone, "江边夜话"));
    QVERIFY(Phone::waitFor([] { return Hud::texts().isEmpty(); }) && pullsOlderRows(phone));
    // Typing "@" brings up the hosts to choose from, and the chosen one is then the person who
    // answers.
    QVERIFY(phone->type("message field", "@") && phone->tap("host:周未央") && says(phone, "地铁几点开") &&
            isAnswered());
    QVERIFY(lastRow().messageFromUserName == "周未央" &&
            lastRow().mentions.value(0).userId == ChatOwner::userId());
    phone->picture("chat-group-mention");

    phone->turnWheel(-6);
    // Scrolled up, the list stays where it is when a message comes in, and offers the button for
    // new messages instead.
    QVERIFY(Phone::waitFor([] { return conversation()->myTableViwe()->isScrolledUp(); }) &&
            phone->holds("头像"));
    phone.platform.console("push group 大家好");
    QVERIFY(phone->tap("new messages") && phone->sees("大家好"));

    QVERIFY(phone->tap("group menu") && phone->tap("添加到通讯录"));
    QVERIFY(Phone::waitFor([] { return conversation()->group()->judgeIsStoreGroup(); }));
    QVERIFY(phone->tap("group menu") && phone->tap("item:提醒设置") && phone->tap("switch:退出后接收消息"));
    QVERIFY(goesBackTo(phone, "group menu") && goesBackTo(phone, "tab:消息"));
    // The platform must have heard that the member left, or it would still deliver the group
    // message pushed after the restart.
    QVERIFY(Phone::waitFor([&] { return phone.platform.push().received("QUIT_SQUARE").size() == 1; }));

    QVERIFY(startsInChat(phone));
    phone.platform.console("push group 有人吗");
    phone.platform.console("push chat 群里真安静");
    // The private message was pushed after the group message. Once it is on the screen, the other
    // would have been there too, so its absence means something. The list still shows the last
    // text from before the member left.
    QVERIFY(phone->sees("群里真安静") && phone->sees("大家好") && !phone->item("有人吗"));
    QVERIFY(phone->tap("tab:通讯录") && phone->tap("row:群组") && phone->losesSight("tab:消息") &&
            phone->sees("row:江边夜话"));
}

NEWS_TEST(TestChatTalk)
#include "tst_chattalk.moc"
