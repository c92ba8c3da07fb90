/*
 * Sends push messages and device notifications to the running app and checks what comes of them:
 * alerts, banners, menu points, sounds, opened screens and registrations. PushStory starts the app
 * with a stopped clock and a quick channel, and its gets() returns only after the app has
 * acknowledged a message. A test may therefore check right afterwards that nothing appeared.
 * Settings, page position, banner and played sounds live in shared objects, so a step often
 * depends on what earlier steps of the same test have left there. Tests that need the channel wait
 * for isRegistered() before they send.
 */
#include "Story.h"
#include "TestMain.h"

#include <QScopedValueRollback>
#include <core/doors/AccountDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/state/AppContext.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <frame/menu/ZVMenuConfiguration.h>
#include <kit/NotificationCenter.h>
#include <kit/device/AppState.h>
#include <kit/device/LocalNotifications.h>
#include <kit/device/OutsideApps.h>
#include <kit/device/RemoteNotifications.h>
#include <kit/device/SystemSounds.h>
#include <kit/dialogs/Banner.h>
#include <kit/storage/UserDefaults.h>
#include <platform/chat/Directory.h>
#include <platform/push/PushMessages.h>
#include <push/ZVMessageCenterApi.h>
#include <session/LoginAndRegister.h>

using platform::Packet;
using platform::platformMessage;
using platform::wrappedObject;

namespace {

// In milliseconds. News that arrives right after the start raises no alert, so tests that want one
// first move the clock on by this much.
constexpr int minute = 60'000;
const QString headline = "中小学早到校时间下周起推迟";

Packet news(const QJsonObject &differences)
{
    QJsonObject body{{"appType", 1}, {"PartId", "p"}, {"IsShow", "1"}, {"BizId", "n"}, {"Title", "快讯"}};
    // The body starts as news that is announced, and each given key replaces or adds one entry. A
    // test thus names only what matters to it: news({{"Free", 1}}) keeps the title, the part and
    // the rest.
    for (const QString &key : differences.keys()) body[key] = differences[key];
    return platformMessage("BUSI_MSG", wrappedObject(body));
}

// A phone whose channel does not dawdle, and whose clock the test moves.
struct PushStory : Story
{
    PushStory()
    {
        // Clock and patience are set before start(), because the app already uses both while it
        // comes up.
        Clock::stopAt(QDateTime::currentDateTime());
        ZVMessageCenterApi::shareInstance().client().setPatience({.beforeStart = 0, .pause = 50});
        start();
    }
    ~PushStory()
    {
        // These objects are shared by the whole process. A banner, a list of sounds or a stopped
        // clock left behind would show up in the next test.
        Banner::instance().clear();
        SystemSounds::forget();
        Clock::stopAt({});
    }

    bool isRegistered()
    {
        // The whole list is compared, so a user who is still registered beside the present one
        // counts as a failure. The id is read afresh at each look, which lets the same call wait
        // for the change of user after a login.
        return QTest::qWaitFor(
            [this] { return platform.push().users() == QByteArrayList{UserControl::userId().toUtf8()}; });
    }
    // The notices of logins wait for the service agent, who never comes here.
    int waiting()
    {
        const QByteArray agent = platform::serviceAgentId(platform.world()).toUtf8();
        // With three messages waiting, one of them for the agent, the answer is 2. Without the
        // subtraction hasAll() would never succeed once a login has sent its notice.
        return platform.push().waiting() - platform.push().waiting(agent);
    }
    // Each waits until the app has acknowledged the message, and so has done what it does with it.
    bool hasAll()
    {
        return QTest::qWaitFor([this] { return waiting() == 0; });
    }
    bool gets(const QString &kind)
    {
        // The console may answer with more lines, and only the first tells how many users were
        // reached. Anything but exactly one is a failure.
        return platform.console("push " + kind).section('\n', 0, 0) == "sent to 1 users" && hasAll();
    }
    bool gets(const Packet &message)
    {
        platform.push().send(message);
        // The first look comes before events run again, so it proves that the message was queued
        // for somebody. Otherwise hasAll() would succeed at once with nothing delivered.
        return waiting() > 0 && hasAll();
    }
    bool logsInByPush()
    {
        // The login follows the alert's button and needs an answer from the server, hence the wait
        // at the end.
        return isRegistered() && gets("account ashu lanwan3") && (*this)->tap("知道了") &&
               QTest::qWaitFor(UserControl::hasCerUserLogin);
    }
};

} // namespace

// What a person sees of the push channel and of notifications.
class TestPush : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void accountEventLogsIn();
    void channelOfTheLoginScreenLogsInWithoutAWord();
    void pushedNewsOpens();
    void keysDoNotReachWhatAPushedArticleCovers();
    void notEveryNewsIsAnnounced();
    void commentsAndOwnNewsShowBannerAndPoint();
    void talkAndSquareLeavePoints();
    void newVersionIsOfferedOnce();
    void channelOutlastsAPause();
    void registrationAndTokenFollowTheUser();
    void tappedNotificationsOpenTheirScreens();
    void whatComesBeforeTheWindowWaitsForIt();
};

void TestPush::accountEventLogsIn()
{
    PushStory phone;
    QVERIFY(phone.isRegistered());
    QVERIFY(phone.platform.console("phones").contains(UserControl::userId().toUtf8()));
    const auto event = [](const char *registered) {
        return wrappedObject({{"Code", "User_Reg"},
                              {"IsRegistered", registered},
                              {"Account", "ye@example.com"},
                              {"Pwd", "lanwan2"}});
    };
    // Account data from a wrong sender, for an account already registered, or with no account at
    // all must pass without an alert. All of them are still acknowledged, or gets() would fail.
    for (const char *stranger : {"a stranger", "安"}) // the second in UTF-8, which cannot be read here
        QVERIFY(phone.gets(platformMessage("USER_MSG", event("0"), {{"fromuid", stranger}})));
    QVERIFY(phone.gets(platformMessage("USER_MSG", event("1"))));
    QVERIFY(phone.gets(platformMessage("USER_MSG", wrappedObject({{"Code", "User_UpPwd"}}))));
    QVERIFY(!Alert::current());

    QVERIFY(phone.gets("account ashu lanwan3"));
    QVERIFY(phone->sees("注册成功"));
    phone->picture("push-account");
    QVERIFY(phone->tap("知道了"));
    QTRY_COMPARE(phone.platform.requests("send-to-owner").size(), 1);
    const platform::Request notice = phone.platform.requests("send-to-owner").first();
    // The id is read after the login, so the notice has to carry the account and not the anonymous
    // user from before.
    QVERIFY(notice.body.endsWith(UserControl::userId().toUtf8() + "\",\"Message\":\"我上线啦！\"}}"));
    QCOMPARE(notice.header("ApplicationContext"), UserControl::applicationContext().toLatin1());
    QVERIFY(UserControl::hasCerUserLogin());
    QTRY_COMPARE(phone.platform.push().users(), QByteArrayList{UserControl::userId().toUtf8()});

    QVERIFY(phone.gets("password ye@example.com lanwan2")); // somebody is logged in now
    QVERIFY(!Alert::current());
    // The single login is the one of the first account event. The password message above reached a
    // user already logged in and started no other.
    QCOMPARE(phone.platform.requests("login").size(), 1);
}

void TestPush::channelOfTheLoginScreenLogsInWithoutAWord()
{
    PushStory phone;
    QVERIFY(phone.isRegistered());
    // The ordinary channel is closed and the session asks for one of its own, as the login screen
    // does. On this one an event with IsRegistered "1" logs in silently, whereas
    // accountEventLogsIn shows the ordinary channel passing over the same flag.
    ZVMessageCenterApi::shareInstance().closeSocket();
    Q_EMIT session()->messageCenterWanted(UserControl::userId(), true);
    QVERIFY(phone.gets(platformMessage(
        "USER_MSG",
        wrappedObject(
            {{"Code", "User_Reg"}, {"IsRegistered", "1"}, {"Account", "ashu"}, {"Pwd", "lanwan3"}}))));
    QTRY_VERIFY(UserControl::hasCerUserLogin());
    QVERIFY(!Alert::current());
}

void TestPush::pushedNewsOpens()
{
    PushStory phone;
    QVERIFY(phone.isRegistered() && phone->sees(headline));
    // No time has passed since the start, so this news is taken in without an alert. After the
    // minute below the same kind of news raises one.
    QVERIFY(phone.gets("news"));
    QVERIFY(!Alert::current());

    Clock::advance(minute);
    QVERIFY(phone.gets(news({})));
    QVERIFY(phone->tap("忽略"));
    QVERIFY(phone.app()->window()->overlays().isEmpty());
    QCOMPARE(SystemSounds::played(), QList<int>({1106, 4095}));

    UserDefaults::standard().set("ZV_PLAYSOUND", "0");
    QVERIFY(phone.gets(news({})) && phone.gets("news " + headline)); // the newer takes the alert over
    // The first two entries belong to the news before. With ZV_PLAYSOUND at "0" each of the two
    // later messages adds 4095 but no 1106.
    QCOMPARE(SystemSounds::played().mid(2), QList<int>({4095, 4095}));
    QCOMPARE(Alert::current()->title(), headline);
    phone->picture("push-news");
    QVERIFY(phone->tap("立即查看"));
    QVERIFY(!Alert::current());
    QVERIFY(phone->sees("article page"));
    phone->picture("push-article");
    QVERIFY(phone->tap("back"));
    // The page takes a moment to leave, so the overlay is waited for and not checked at once.
    QTRY_VERIFY(phone.app()->window()->overlays().isEmpty());
}

void TestPush::keysDoNotReachWhatAPushedArticleCovers()
{
    PushStory phone;
    QVERIFY(phone.isRegistered() && phone->sees(headline));
    Clock::advance(minute);
    QVERIFY(phone->tap("search") && phone->type("search field", "桥"));
    // Fetched while the field is still uncovered, so that the test can force the focus into it
    // from behind the article.
    QQuickItem *field = phone->item("search field");
    QVERIFY(phone.gets("news") && phone->tap("立即查看") && phone->sees("article page"));
    field->forceActiveFocus(); // as Tab does on its way round
    phone->press(Qt::Key_Backspace);
    QVERIFY(phone->tap("back") && phone->type("search field", "下"));
    // Had the Backspace reached the covered field, 桥 would be gone and only 下 would stand here.
    QCOMPARE(field->property("text"), "桥下");
}

void TestPush::notEveryNewsIsAnnounced()
{
    PushStory phone;
    QVERIFY(phone.isRegistered());
    Clock::advance(minute);
    QStringList posted;
    for (const NotificationName name : {Notifications::updatePartNews, Notifications::queryFirstPartsAll})
        NotificationCenter::instance().observe(name, phone.app(), [&](const Notification &notification) {
            // Name and part go into one string, so the comparison below covers which notification
            // was posted, for which part and in what order.
            posted << QString(notification.name.text) + ' ' +
                          notification.object.toMap().value("PartId").toString();
        });
    for (const QJsonObject &differences :
         QList<QJsonObject>{{{"IsShow", 0}}, {{"Free", 1}}, {{"appType", 3}}, {{"appType", 2}}})
        QVERIFY(phone.gets(news(differences)));
    UserDefaults::standard().set("ZV_POPMESSAGE", "0");
    QVERIFY(phone.gets(news({{"PartId", "q"}})));
    QVERIFY(!Alert::current() && SystemSounds::played().isEmpty());
    // The entries for p come from the four messages of the loop. The one for q shows that with
    // ZV_POPMESSAGE at "0" the part is still refreshed, and only alert and sound stay away.
    QCOMPARE(posted, QStringList({"UpdatePartNews p", "UpdatePartNews p", "QueryFirstPartsAll p",
                                  "UpdatePartNews q"}));

    UserDefaults::standard().set("ZV_POPMESSAGE", "1");
    // This kind of news does raise the alert, but its button opens no article over the window.
    QVERIFY(phone.gets(news({{"NewsType", 7}})));
    QVERIFY(phone->tap("立即查看"));
    QVERIFY(phone.app()->window()->overlays().isEmpty());
}

void TestPush::commentsAndOwnNewsShowBannerAndPoint()
{
    PushStory phone;
    QVERIFY(phone.isRegistered());
    QVERIFY(phone.gets("comments 3") && phone.gets("mine 新的回复")); // nothing for the anonymous
    QVERIFY(phone.logsInByPush());
    // Arrays that are empty or hold something other than an object are acknowledged and leave
    // neither banner nor point. Left unacknowledged, they would go on waiting and gets() would
    // fail.
    for (const char *shape : {"[]", "[1]", "[[]]", "[[\"[1]\"]]"})
        QVERIFY(phone.gets(platformMessage("BUSI_MSG", shape)));
    QVERIFY(!Banner::instance().isShown() && !phone->item("point:我的"));

    QVERIFY(phone.gets("comments 3") && phone.gets("mine 新的回复") && phone.gets("comments 1"));
    QVERIFY(phone.gets(platformMessage("BUSI_MSG", "no JSON")));
    QVERIFY(phone->holds("您有3条新评论") && phone->sees("point:我的"));
    phone->picture("push-comments");
    Clock::advance(2'000);
    // After one step of 2 seconds the banner shows the last message and not the two in between.
    // Its body was no JSON and counts as 0 comments.
    QVERIFY(phone->sees("您有0条新评论"));
    for (const auto &[message, words] :
         {std::pair{"comments 1", "您有一条新评论"}, {"mine 新的回复", "新的回复"}}) {
        QVERIFY(phone.gets(message));
        // The banner before has to run out first, and only then do the new words come up. A single
        // comment has a wording of its own, without a number.
        Clock::advance(2'000);
        QVERIFY2(phone->sees(words), words);
    }
    Clock::advance(2'000);

    phone.start(); // the point outlives the app
    QVERIFY(phone->sees("point:我的"));
    QVERIFY(phone->tap("menu:我的"));
    // Opening the screen is what takes the point away.
    QVERIFY(phone->losesSight("point:我的"));
}

void TestPush::talkAndSquareLeavePoints()
{
    PushStory phone;
    QVERIFY(phone.isRegistered() && phone->sees("menu:聊天"));
    const auto talk = [](const char *xns, const char *command) {
        return platformMessage("CHAT_MSG", "[]", {{"xns", xns}, {"cmd", command}});
    };
    QVERIFY(phone.gets("order 已发货") && phone.gets(talk("XNS_SQUARE_MSG", "Business_Push_Msg")));
    AppContext::shared().position = AppContext::ChatIsRoot;
    // Talk leaves no point while the chat itself is the root. The same message does leave one in
    // the loop below, where the position is OtherRoot.
    QVERIFY(phone.gets(talk("XNS_CHAT_MSG", "PUSH_MSG")));
    QVERIFY(!phone->item("point:聊天"));

    for (const Packet &message : {talk("XNS_CHAT_MSG", "PUSH_MSG"), talk("XNS_SQUARE_MSG", "PUSH_MSG"),
                                  talk("XNS_CHAT_MSG", "Business_Push_Msg"),
                                  platformMessage("BUSI_MSG", wrappedObject({{"Code", "AdDividend"}}))}) {
        AppContext::shared().position = AppContext::OtherRoot;
        QVERIFY(phone.gets(message));
        QVERIFY(phone->sees("point:聊天"));
        // Passing true hides the point. Each round thus begins without one and cannot succeed on
        // what the round before has left.
        ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenChatYellowPoint(true);
        QVERIFY(phone->losesSight("point:聊天"));
    }
    QVERIFY(phone.gets("advertisement 周末市集") && phone->sees("point:聊天"));

    for (const auto page : {AppContext::SquareFromList, AppContext::Elsewhere}) {
        // In the second round this look also proves that the message posted on SquareFromList left
        // no point. Only the one posted Elsewhere does.
        QVERIFY(!phone->item("point:广场"));
        AppContext::shared().currentPageLocation = page;
        NotificationCenter::instance().post(Notifications::squareMessage);
    }
    QVERIFY(phone->sees("point:广场"));
}

void TestPush::newVersionIsOfferedOnce()
{
    PushStory phone;
    QVERIFY(phone.isRegistered());
    QVERIFY(phone.gets("upgrade 9.9") && phone->sees("发现新版本"));
    phone->picture("push-upgrade");
    QVERIFY(phone->tap("稍后升级"));
    phone.start();
    // Two registrations, one for each start, show that the restarted app is on the channel. The
    // list of users alone might still hold the first run's entry.
    QTRY_COMPARE(phone.platform.push().received("REGISTER_CLIENT").size(), 2);
    QVERIFY(phone.gets("upgrade 9.9"));
    QVERIFY(!Alert::current() && OutsideApps::opened().isEmpty());
    // A version put off is not offered again, but another one is. As plain text "10.0" would sort
    // before "9.9", so the versions must not be told apart that way.
    QVERIFY(phone.gets("upgrade 10.0") && phone->tap("立即升级"));
    QVERIFY(OutsideApps::opened().value(0).endsWith("/install.plist"));
}

void TestPush::channelOutlastsAPause()
{
    PushStory phone;
    QVERIFY(phone.isRegistered() && phone->sees(headline));
    platform::PushService &router = phone.platform.push();
    phone.platform.console("pause 1");
    QTRY_VERIFY(router.users().isEmpty());
    router.forgetReceived();
    // The router keeps the message for the absent user and still counts him as reached. gets()
    // then returns once the channel has come back by itself and the message is acknowledged.
    QVERIFY(phone.gets("column")); // sent while nobody is there
    QCOMPARE(router.received("REGISTER_CLIENT").value(0).value("auto"), "1");
    QVERIFY(phone.gets("upgrade 9.9") && phone->tap("稍后升级"));
    QVERIFY(!Alert::current());
    // One PUSH_MSG from the app for each of the two messages sent since forgetReceived(), the
    // column and the upgrade. A message handled twice would show here.
    QCOMPARE(router.received("PUSH_MSG").size(), 2);
}

void TestPush::registrationAndTokenFollowTheUser()
{
    PushStory phone;
    platform::PushService &router = phone.platform.push();
    const auto tokenOwner = [&] {
        return router.received("REGISTER_TOKEN")
            .value(router.received("REGISTER_TOKEN").size() - 1)
            .value("userid");
    };
    QVERIFY(phone.isRegistered());
    const QByteArray anonymous = UserControl::userId().toUtf8();
    QTRY_COMPARE(tokenOwner(), anonymous);
    const QString token = UserDefaults::standard().text("ZVPNDEVICETOKEN");
    // Eight groups of eight hex digits with single spaces between them, 71 characters in all.
    QVERIFY(token.contains(QRegularExpression("^([0-9a-f]{8} ){7}[0-9a-f]{8}$")));
    QCOMPARE(router.received("REGISTER_TOKEN").first()["token"], token.toLatin1());

    AccountDoors::open().login(nullptr);
    QVERIFY(phone->type("account", "ashu") && phone->type("password", "lanwan3") &&
            phone->tap("login button"));
    QTRY_VERIFY(UserControl::hasCerUserLogin());
    QVERIFY(phone.isRegistered());
    // The old user is signed off under the anonymous id, which had to be saved before the login
    // changed what userId() returns.
    QCOMPARE(router.received("LOGOUT_CLIENT").value(0).value("userid"), anonymous);
    QTRY_COMPARE(tokenOwner(), UserControl::userId().toUtf8());

    // A login while the channel is down.
    ZVMessageCenterApi::shareInstance().client().restart();
    router.forgetReceived();
    // Posted by hand while the channel is being restarted. The token must still go out for the
    // present user once the channel is up, and with the records forgotten an earlier one cannot
    // pass for it.
    NotificationCenter::instance().post(Notifications::loginIn, {}, {{"AccountType", false}});
    QTRY_COMPARE(tokenOwner(), UserControl::userId().toUtf8());
}

void TestPush::tappedNotificationsOpenTheirScreens()
{
    PushStory phone;
    QVERIFY(phone.isRegistered() && phone->sees(headline));
    Clock::advance(minute);
    RemoteNotifications &remote = RemoteNotifications::instance();
    LocalNotifications &local = LocalNotifications::instance();
    const auto about = [](const QString &id, int free) {
        return QJsonObject{{"type", "New"},
                           {"aps", QJsonObject{{"BizId", id}, {"Free", free}, {"PartName", "要闻"}}}};
    };
    local.setBadge(2);
    // Delivered but not tapped: the badge falls from 2 to 0 and no screen opens.
    remote.deliver(about("n", 0), false);
    QCOMPARE(local.badge(), 0);
    // Even when tapped, news with Free 2, a reply to a comment and an empty payload open nothing
    // over the window.
    for (const QJsonObject &payload : {about("n", 2), QJsonObject{{"type", "Reply_Comments"}}, QJsonObject()})
        remote.deliver(payload, true);
    QVERIFY(phone.app()->window()->overlays().isEmpty());

    remote.deliver(about("n", 0), true);
    QCOMPARE(phone.app()->window()->overlays().size(), 1);
    // The key is "KeyDetail" followed by the BizId, here "n".
    QCOMPARE(UserDefaults::standard().text("KeyDetailn"), "1");
    QVERIFY(phone.gets(news({{"BizId", "n"}})) && !Alert::current()); // it is open already
    QVERIFY(phone->tap("back"));
    QTRY_VERIFY(phone.app()->window()->overlays().isEmpty());

    QStringList envelopes;
    // The door is shared, and the function put in refers to the local list. Declared after that
    // list, the rollback restores the old function before the list is gone.
    const QScopedValueRollback<std::function<void(const QString &)>> door(
        ChatDoors::open().redEnvelope, [&](const QString &id) { envelopes << id; });
    AppState::pretend(AppState::State::Active);
    const int envelope = local.schedule("红包", {{"messageid", "m"}});
    // A notification without a messageid opens no envelope. The one that has it is scheduled here
    // but tapped only after the pretended state is lifted.
    local.tap(local.schedule("订单"));
    AppState::pretend({});
    QVERIFY(envelopes.isEmpty());
    local.tap(envelope);
    QCOMPARE(envelopes, QStringList{"m"});
}

void TestPush::whatComesBeforeTheWindowWaitsForIt()
{
    PushStory phone;
    const QJsonObject payload{{"type", "New"}, {"aps", QJsonObject{{"BizId", "n"}}}};
    // The app calls this door while it starts, before its window exists, which makes it a place to
    // deliver a tapped notification too early.
    const QScopedValueRollback<std::function<void()>> beforeWindow(
        ChatDoors::open().makeChatStore, [&] { RemoteNotifications::instance().deliver(payload, true); });
    phone.start();
    // Exactly one overlay: the notification was kept until the window came, and was neither lost
    // nor opened twice.
    QCOMPARE(phone.app()->window()->overlays().size(), 1);
}

NEWS_TEST(TestPush)
#include "tst_push.moc"
