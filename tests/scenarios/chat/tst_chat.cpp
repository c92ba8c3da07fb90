#include "ChatStory.h"
#include "TestMain.h"

#include <core/doors/AccountDoors.h>

using namespace ChatStory;
using namespace HomeStory;

namespace {

bool standsOnTop(const QString &name)
{
    return Phone::waitFor([&] { return chatHome()->messages()->rows()->records().value(0).name == name; });
}

bool showsBadge(Story &phone, const QString &name, const QString &count)
{
    return Phone::waitFor([&] {
        const QQuickItem *badge = phone->item("badge:" + name);
        return badge && badge->property("badge").value<ChatBadge>().text == count;
    });
}

} // namespace

class TestChat : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void messagesComeAndAreKeptInOrder();
    void redPacketLeadsToTheWallet();
    void contactsAndTheAgentsView();
    void homeMovesBetweenTheBarAndTheList();
};

void TestChat::messagesComeAndAreKeptInOrder()
{
    Story phone;
    phone.platform.console("greetings on");
    QVERIFY(startsAtHome(phone) && phone->sees("point:聊天") && opensChat(phone));
    for (const char *name : {"林晚舟", "系统消息", "江边夜话", "周末去哪儿", "澜湾食堂", "群聊"})
        QVERIFY2(phone->sees("row:" + QString(name)), name);
    QVERIFY(showsBadge(phone, "林晚舟", "1") && showsBadge(phone, "消息", "2") && !phone->item("point:聊天"));

    QVERIFY(holdsAndChooses(phone, "row:澜湾食堂", "置顶") && standsOnTop("澜湾食堂"));
    phone.platform.console("push chat 晚上去江边吗");
    QVERIFY(phone->sees("晚上去江边吗") && showsBadge(phone, "林晚舟", "2") &&
            showsBadge(phone, "消息", "3"));
    QCOMPARE(chatHome()->messages()->rows()->at(1).name, "林晚舟");
    phone->picture("chat-messages");
    QVERIFY(holdsAndChooses(phone, "row:系统消息", "删除") && phone->losesSight("row:系统消息"));
    phone.platform.console("push group 大家好");
    QVERIFY(phone->sees("大家好") && showsBadge(phone, "消息", "3"));

    phone.platform.close();
    phone.start();
    QVERIFY(phone->losesSight("launch image") && opensChat(phone));
    QVERIFY(standsOnTop("澜湾食堂") && phone->sees("晚上去江边吗") && !phone->item("row:系统消息"));
    QVERIFY(showsBadge(phone, "林晚舟", "2") && showsBadge(phone, "江边夜话", "1"));
    QVERIFY(phone->tap("row:林晚舟") && phone->losesSight("menu:首页") && phone->tap("back"));
    QVERIFY(phone->sees("menu:首页") && showsBadge(phone, "消息", "1"));
}

void TestChat::redPacketLeadsToTheWallet()
{
    Story phone;
    QVERIFY(startsAtHome(phone) && isRegistered(phone) && opensChat(phone));
    phone.platform.console("push advertisement 周末市集");
    phone.platform.console("push packet 开业大吉");
    QVERIFY(showsBadge(phone, "红包", "2") && phone->tap("row:红包") && phone->holds("开业大吉"));
    phone->picture("chat-red-packets");
    QVERIFY(phone->tap("开业大吉"));
    QVERIFY(Phone::waitFor([&] { return !phone.platform.requests("RemindWallet").isEmpty(); }));
    QVERIFY(phone->losesSight("开业大吉") && phone->tap("back") && phone->holds("开业大吉"));

    const int y = int(phone->item("开业大吉")->mapToScene({}).y());
    phone->swipe({260, y}, {140, y});
    QVERIFY(phone->tap("删除") && phone->losesSight("开业大吉") && phone->tap("back"));
    QVERIFY(phone->holds("row:红包") && phone->sees("[图片]") && phone->sees("menu:首页"));
}

void TestChat::contactsAndTheAgentsView()
{
    Story phone;
    phone.platform.console("greetings on");
    QVERIFY(startsAtHome(phone) && phone->sees("point:聊天") && opensChat(phone) &&
            phone->sees("row:林晚舟"));
    QVERIFY(phone->tap("tab:通讯录") && phone->tap("row:群组") && phone->sees("row:澜湾食堂") &&
            phone->tap("back"));
    QVERIFY(phone->tap("row:客服") && phone->holds("row:读者服务") && phone->sees("row:订单售后") &&
            phone->tap("back"));
    QVERIFY(phone->holds("12米"));
    QCOMPARE(chatHome()->contacts()->rows()->at(3).name, "陆小满");
    phone->picture("chat-contacts");
    phone.platform.forgetRequests();
    phone->swipe({160, 180}, {160, 460});
    QVERIFY(Phone::waitFor([&] { return phone.platform.requests("GetOnlineUserCrossApp").size() == 1; }));

    phone.platform.console("greetings off");
    QVERIFY(phone->tap("menu:首页") && phone->sees(homeHeadline));
    AccountDoors::open().login(nullptr);
    QVERIFY(logsIn(phone, "13800000001", "lanwan1") && opensChat(phone));
    QVERIFY(phone->sees("row:群组") && phone->losesSight("row:客服"));
    QVERIFY(phone->tap("tab:消息") && phone->holds("row:江边夜话") && !phone->item("row:林晚舟"));
    phone.platform.console("push customer 订单到了吗");
    QVERIFY(showsBadge(phone, "客服助手", "1") && phone->tap("row:客服助手"));
    QVERIFY(phone->holds("row:方既明") && phone->sees("订单到了吗"));
    phone->picture("chat-customers");
}

void TestChat::homeMovesBetweenTheBarAndTheList()
{
    Story phone;
    useMenu({{{"type", 0}, {"title", "首页"}},
             {{"type", 2}, {"title", "聊天"}},
             {{"type", 6}, {"title", "更多"}},
             {{"type", 2}, {"title", "私信"}, {"level", 1}}});
    QVERIFY(startsAtHome(phone) && isRegistered(phone) && opensChat(phone) && opensChat(phone));
    QVERIFY(!phone->item("back") && phone->item("chatList")->height() == 568 - 108 - 49);

    QVERIFY(phone->tap("menu:更多") && opensChat(phone, "menu:私信"));
    QVERIFY(phone->losesSight("menu:首页") && phone->item("chatList")->height() == 568 - 108);
    QVERIFY(phone->tap("row:江边夜话") && phone->losesSight("tab:消息") && phone->tap("back"));
    QVERIFY(phone->holds("tab:消息") && phone->tap("back") && phone->holds("menu:私信"));

    QVERIFY(opensChat(phone) && phone->sees("menu:首页") && !phone->item("back"));
    phone.platform.console("push chat 还在吗");
    QVERIFY(phone->sees("还在吗"));
}

NEWS_TEST(TestChat)
#include "tst_chat.moc"
