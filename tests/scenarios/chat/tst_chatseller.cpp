/*
 * Lets a customer write to two sellers from a shop page, then finds both talks in the chat list
 * and has one of the sellers answer from a second home directory. Customer adds the walk through
 * the shop to the page reader, and the test alternates between what the screen shows and what the
 * chat store holds. The store must keep two talks throughout, whichever way they are opened.
 */
#include "../WebPageReader.h"
#include "ChatStory.h"
#include "TestMain.h"

#include <chat/store/ChatNames.h>
#include <chat/store/SMCoreDataUtile.h>
#include <kit/storage/UserDefaults.h>

using namespace ChatStory;
using namespace HomeStory;

namespace {

struct Customer : WebPageReader
{
    Customer() { pageName = "shop page"; }

    bool asksForSellers()
    {
        return (*this)->tap("menu:更多") && (*this)->tap("menu:商城") && follows("goods1001") &&
               follows("contact") && (*this)->sees("客服列表(3)");
    }
    bool talksWith(const QString &seller, const QString &text)
    {
        return (*this)->tap("row:" + seller) && (*this)->holds("message field") && says(*this, text);
    }
    bool leavesTheShop()
    {
        // Goes back one page at a time and checks each before the next tap, so that no "back"
        // lands on a page that is still leaving.
        return (*this)->tap("back") && (*this)->sees("客服列表(3)") && (*this)->tap("back") &&
               reads("联系卖家") && (*this)->tap("back") && reads("友情链接") && (*this)->tap("back") &&
               (*this)->holds("menu:聊天");
    }
};

} // namespace

// A customer talks with the sellers of a shop, and finds each talk again.
class TestChatSeller : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void sellersAnswerInTheTalkOnTheScreen();
};

void TestChatSeller::sellersAnswerInTheTalkOnTheScreen()
{
    const QTemporaryDir sellersHome;
    Customer phone;
    const QByteArray first = qgetenv("ZENVORNEWS_HOME"), second = sellersHome.path().toUtf8();
    QVERIFY(startsInChatAs(phone, "ashu", "lanwan3") && phone->tap("menu:首页") && phone.asksForSellers());
    // Asks the store anew on each call and takes just the service desk talks of the current user,
    // since the store may hold others.
    const auto talks = [] {
        return chatStore().all<SMEncUser>([](const SMEncUser &user) {
            return user.isListed() && user.chatUserId == ChatOwner::userId() && user.isAtServiceDesk();
        });
    };
    QVERIFY(phone.talksWith("周未央", "灯能调光吗"));
    // The talk's last content is the customer's own question until an answer replaces it.
    QVERIFY(Phone::waitFor([&] { return talks().value(0).lastChatContent != "灯能调光吗"; }));
    const QString answer = talks().value(0).lastChatContent;
    QVERIFY(phone->tap("back") && phone.talksWith("[客服] 小江", "什么时候发货"));
    QVERIFY(phone.leavesTheShop());

    QVERIFY(opensChat(phone) && phone->holds("row:[客服]小江") && opensConversation(phone, "周未央"));
    QVERIFY(phone->sees("灯能调光吗") && lastRow().messageContent.startsWith(answer.left(10)));
    // Opened from the list, the talk goes on in its old entry: two sellers, two talks.
    QVERIFY(says(phone, "谢谢") && isAnswered() && talks().size() == 2);
    phone->picture("chat-seller");
    const QString customer = UserDefaults::standard().text(DefaultsKeys::chatName);

    putAsideFor(phone, second);
    QVERIFY(startsInChatAs(phone, "13800000001", "lanwan1") && phone->tap("row:客服助手"));
    QVERIFY(opensConversation(phone, customer) && phone->sees("什么时候发货") && says(phone, "今天就发"));
    // The customer's phone is away, so the reply has to be waiting at the push service before the
    // homes are switched.
    QVERIFY(Phone::waitFor([&] { return phone.platform.push().waiting() > 0; }));

    putAsideFor(phone, first);
    QVERIFY(startsInChat(phone) && phone->sees("今天就发") && opensConversation(phone, "[客服]小江"));
    QVERIFY(phone->sees("什么时候发货") && phone->sees("今天就发") && talks().size() == 2);
}

NEWS_TEST(TestChatSeller)
#include "tst_chatseller.moc"
