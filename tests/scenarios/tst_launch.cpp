/*
 * Checks what a launch does and in which order, by replacing the doors to other modules with
 * lambdas that note each passage. Other tests hand the launch a notification or a stored reader,
 * or pass replies straight to the app's callbacks, and compare the notifications that follow.
 * Doors, clock and bundle info are shared by the whole process, so cleanup resets them between
 * tests. Whatever the start should find, such as a record, a switch or a door, has to be in place
 * before phone.start().
 */
#include "Elsewhere.h"
#include "Story.h"
#include "TestMain.h"

#include <QJsonDocument>
#include <core/database/DatabaseOperation.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/BehaviourDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/doors/ProfileDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/doors/SharingDoors.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/NotificationCenter.h>
#include <kit/device/LocalNotifications.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <kit/storage/UserDefaults.h>
#include <platform/accounts/Accounts.h>
#include <platform/coins/Tasks.h>
#include <platform/server/World.h>

using platform::Failure;

namespace {

const QString headline = "望潮大桥今晨通车 两岸通勤缩短二十分钟";

// Single quotes stand for double ones to keep the samples readable, so the text itself cannot
// contain an apostrophe. Text that is not a JSON object gives an empty map.
QVariantMap json(const QString &text)
{
    return QJsonDocument::fromJson(QString(text).replace('\'', '"').toUtf8()).toVariant().toMap();
}

// The record of somebody who has logged in earlier; the launch has to fetch the credential.
void rememberReader()
{
    // Must be written before the start, which reads it. The id "reader" is the one that later
    // profile answers have to carry to be accepted.
    Files::replace(
        Files::documents() + "/userinfo.plist",
        "<plist><dict><key>LOGINSTATUS</key><string>YES</string><key>LOGINUSERID</key><string>reader"
        "</string><key>USERNAME</key><string>ashu</string><key>PASSWORD</key><string>lanwan3</string>"
        "</dict></plist>");
}

// Makes a response as if it had come from the network, for handing directly to a callback. Quotes
// are replaced as in json().
BSAPIResponse reply(const QString &body, int status = 200)
{
    BSAPIResponse response;
    response.read(QString(body).replace('\'', '"').toUtf8());
    response.resStatusCode = status;
    return response;
}

// Notes which of the doors of the start were passed.
void watchDoors(QStringList &passed)
{
    BehaviourDoors::open().initDataCollectionCenter = [&] { passed << "collection"; };
    SharingDoors::open().registerShareKeys = [&](const QString &first, const QString &second) {
        passed << first + ' ' + second;
    };
    ChatDoors::open().makeChatStore = [&] { passed << "chat store"; };
    // The user id is read at the moment of passage, which shows whether it was already stored when
    // the door was reached.
    AdvertisingDoors::open().showRedEnvelopeOrLuckyView = [&] {
        passed << "envelope for " + UserDefaults::standard().text("userId");
    };
    AdvertisingDoors::open().showStartAdvertisement = [&] { passed << "advertisement"; };
}

} // namespace

// What the app does at its start, and in which order.
class TestLaunch : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // The doors may still refer to variables of the test that has ended, and a stopped clock would
    // hold up the next one. This runs after failed tests too.
    void cleanup()
    {
        Doors::closeAll();
        Clock::stopAt({});
        Bundle::setInfo("CFBundleURLTypes", {});
    }
    void modulesStartInTheirOrder();
    void slowLoginDelaysNoWindowAndDropsTheAdvertisement();
    void switchesKeepWhatTheReaderChose();
    void loginAndLogoutMayComeBeforeTheWindow();
    void notificationChoosesTheFirstScreen_data();
    void notificationChoosesTheFirstScreen();
    void notifiedArticleLeadsHome();
    void readerIsAskedForAndErrorsAreNoProfile();
    void unplayedGamesAreAnnounced();
};

void TestLaunch::modulesStartInTheirOrder()
{
    QStringList passed;
    Story phone;
    watchDoors(passed);
    // The keys for sharing are taken from these schemes: "wx1" is passed on whole, "wb2" without
    // its prefix, and "qq3" not at all, which gives "wx1 2".
    Bundle::setInfo("CFBundleURLTypes", QVariantList{json("{'CFBundleURLSchemes':['wx1','wb2','qq3']}")});
    LocalNotifications::instance().setBadge(3);
    // The digits are hexadecimal, one each for owner, user, group and others. 0x7755 lets group
    // and others read and enter the folder, and the check with 0x0077 below expects the start to
    // take that away.
    QFile::setPermissions(Files::home(), QFile::Permissions(0x7755)); // as an earlier version made it
    phone.start();
    QTRY_VERIFY(passed.contains("advertisement"));
    const QString device = UserControl::userId();
    QVERIFY(!device.isEmpty());
    // The order matters here, not just the presence: the envelope and the advertisement come last,
    // and the envelope already finds the user id.
    QCOMPARE(passed,
             QStringList({"collection", "wx1 2", "chat store", "envelope for " + device, "advertisement"}));
    QCOMPARE(LocalNotifications::instance().badge(), 0);
    QCOMPARE(QFile::permissions(Files::home()) & 0x0077, QFile::Permissions());
    QCOMPARE(UserControl::currentUserMessage().value_or(UserMessage()).userId, device);
    QVERIFY(phone->sees(headline));
    QVERIFY(phone.platform.requests("QueryAppUserInfo").isEmpty());
}

void TestLaunch::slowLoginDelaysNoWindowAndDropsTheAdvertisement()
{
    QStringList passed;
    Story phone;
    phone.start();
    QVERIFY(phone->sees(headline));
    // Installed after the first start, so the list holds only what the second one does.
    watchDoors(passed);
    // With the clock stopped, the wait for the login cannot run out until the test moves the time
    // on.
    Clock::stopAt(QDateTime::currentDateTime());
    phone.platform.fail("anonymous-register", {Failure::Silence});
    phone.start();
    QVERIFY(phone->sees(headline));
    // The window is up although the registration has no answer yet. The three doors that need no
    // login are passed, while envelope and advertisement are still waiting.
    QCOMPARE(passed, QStringList({"collection", "wx7c41e09b5d2a6f38 2718046395", "chat store"}));

    Clock::advance(5'001);
    QTRY_COMPARE(phone.platform.requests("anonymous-register").size(), 2);
    phone.platform.close();
    // Once the login has failed the envelope is shown after all. It is the last entry, so no
    // advertisement has followed it.
    QTRY_COMPARE(passed.last(), "envelope for " + UserControl::userId());
}

void TestLaunch::switchesKeepWhatTheReaderChose()
{
    Story phone;
    UserDefaults &defaults = UserDefaults::standard();
    defaults.reload();
    defaults.set("ZV_SHAKE", "0");
    defaults.set("MaxCreatedTime", "/Date(1+0800)/");
    phone.start();
    QStringList values;
    for (const char *key :
         {"ZV_POPMESSAGE", "ZV_PLAYSOUND", "ZV_SHAKE", "ZV_CONTENTFULLSCREEN", "MaxCreatedTime"})
        values << defaults.text(key);
    // Switches without a value are turned on, the "0" chosen by the reader stays, and the old time
    // is emptied.
    QCOMPARE(values, QStringList({"1", "1", "0", "1", ""}));
}

void TestLaunch::loginAndLogoutMayComeBeforeTheWindow()
{
    Story phone;
    // This door is passed early in the start, so a login and a logout posted from it reach the app
    // before its window is there. The start has to survive both and still show the news.
    ChatDoors::open().makeChatStore = [] {
        UserDefaults::standard().set("loingFromAdSDK", true);
        NotificationCenter::instance().post(Notifications::loginIn, {}, {{"AccountType", "0"}});
        NotificationCenter::instance().post(Notifications::loginOut);
    };
    phone.start();
    QVERIFY(phone->sees(headline));
}

void TestLaunch::notificationChoosesTheFirstScreen_data()
{
    QTest::addColumn<QString>("notification");
    QTest::addColumn<bool>("loggedIn");
    QTest::addColumn<QString>("opened");
    QTest::addColumn<QString>("mark");
    // A row without further arguments expects no mark and a reader who is not logged in. The login
    // is part of the row's name, which keeps the two rows for Reply_Comments apart.
    const auto row = [](const char *notification, const char *opened, const char *mark = "",
                        bool loggedIn = false) {
        QTest::addRow("%s %d", notification, loggedIn) << notification << loggedIn << opened << mark;
    };
    row("{'type':'New','aps':{'BizId':7,'Title':'t','PartName':'p'}}", "article 7, t, p", "KeyDetail7");
    // The id may come as a number or as a string. A title that is no string and a missing column
    // name both become empty, hence "photo set 7, , ".
    row("{'type':'New','aps':{'BizId':'7','NewsType':'1','Title':5}}", "photo set 7, , ", "KeyGallDetail7");
    // An empty expectation means that no door is passed and the app starts with the news as usual.
    // The same holds for the numeric NewsType below and for comments without a login.
    row("{'type':'New','aps':{'BizId':'7','Free':'1'}}", "");
    row("{'type':'New','aps':{'BizId':'7','NewsType':2}}", "");
    row("{'type':'Reply_Comments'}", "comments", "", true);
    row("{'type':'Reply_Comments'}", "");
    row("{'type':'NoLogin_Notify','aps':{'BizId':'7'}}", "");
}

void TestLaunch::notificationChoosesTheFirstScreen()
{
    QFETCH(QString, notification);
    QFETCH(bool, loggedIn);
    QFETCH(QString, mark);
    QString opened;
    // Notes a passage only if the screen is to become the root of the window. A door passed with
    // another origin leaves the text empty, and the comparison then fails.
    const auto open = [&](const QString &what, Origin origin) {
        if (origin == Origin::WindowRoot) opened = what;
        return elsewhere("opened");
    };
    const auto reader = [&](const QString &kind) {
        // Captures by value, since kind is gone when the door is passed. The copy of open still
        // refers to the same variable opened.
        return [=](const Reading &it) {
            return open(QString("%1 %2, %3, %4").arg(kind, it.news.newsId, it.news.newsTitle, it.navTitle),
                        it.origin);
        };
    };
    Story phone;
    ReadingDoors::open().article = reader("article");
    ReadingDoors::open().photoSet = reader("photo set");
    ProfileDoors::open().myComments = [&](Origin origin) { return open("comments", origin); };
    if (loggedIn) rememberReader();
    phone.start(json(notification));
    QTEST(opened, "opened");
    QVERIFY(phone->sees(opened.isEmpty() ? headline : "opened"));
    // Both keys are checked, so an article must not set the mark of a photo set or the other way
    // round. With an empty mark neither may be set.
    for (const QString key : {"KeyDetail7", "KeyGallDetail7"})
        QCOMPARE(UserDefaults::standard().flag(key), key == mark);
}

void TestLaunch::notifiedArticleLeadsHome()
{
    Story phone;
    phone.start();
    QVERIFY(phone->sees(headline));
    QString newsId;
    // The first start has filled the database, so the notification can name an article the
    // platform really has.
    for (const Part &column : DatabaseOperation::allParts())
        for (const News &item : column.arrDefaultNews)
            if (item.newsTitle == headline) newsId = item.newsId;
    phone.start(json("{'type':'New','aps':{'BizId':'" + newsId + "','PartName':'头条'}}"));
    QVERIFY(phone->sees("article page"));
    phone->picture("launch-from-notification");
    QVERIFY(phone->tap("back"));
    // The article was the first screen of this launch, so there was no home behind it yet. Going
    // back has to lead there all the same.
    QVERIFY(phone->losesSight("article page") && phone->sees(headline));
}

void TestLaunch::readerIsAskedForAndErrorsAreNoProfile()
{
    QObject observer;
    QList<QVariantMap> told;
    NotificationCenter::instance().observe(Notifications::refreshUserInformation, &observer,
                                           [&](const Notification &profile) { told << profile.userInfo; });
    Story phone;
    rememberReader();
    phone.platform.fail("QueryAppUserInfo",
                        {Failure::Body, 200, R"({"UserId":"reader","UserName":"阿树","Photo":"p","Sex":1})"});
    phone.start();
    // value(0) gives an empty map while nothing has been told, so the check can be repeated until
    // the profile arrives. Photo becomes HeadIcon, the missing description an empty text, and Sex
    // 1 becomes 女.
    QTRY_COMPARE(told.value(0), json("{'Name':'阿树','HeadIcon':'p','Description':'','UserSex':'女'}"));
    QVERIFY(!phone.platform.requests("QueryAppUserInfo").first().header("ApplicationContext").isEmpty());
    QTRY_COMPARE(phone.app()->dataArray().size(), 4);
    QCOMPARE(phone.platform.requests("GetNoPlayedGames").size(), 1);
    platform::World &world = phone.platform.world();
    // The game is marked as played on the platform without the app knowing. The app learns of it
    // when earnGoldFinish makes it ask again, and its list shrinks from 4 to 3.
    platform::Tasks::markPlayed(world, world.the<platform::Accounts>().userOf("ashu"), "Wheel");
    int announced = 0;
    NotificationCenter::instance().observe(Notifications::updateGold, &observer,
                                           [&](const Notification &) { ++announced; });
    NotificationCenter::instance().post(Notifications::earnGoldFinish);
    QTRY_COMPARE(phone.app()->dataArray().size(), 3);
    QCOMPARE(announced, 0); // no open screen gets marks back

    // None of these may replace the profile: an error status, a refusal, an array, an empty object
    // and the profile of somebody else. The count of notices stays at 1 and the name is kept.
    for (const BSAPIResponse &error : {reply("{'Message':'x'}", 500), reply("{'Result':false}"), reply("[]"),
                                       reply("{}"), reply("{'UserId':'another'}")})
        phone.app()->GetUserInfoCallback(error);
    QCOMPARE(told.size(), 1);
    QCOMPARE(UserControl::currentUserMessage().value_or(UserMessage()).userName, "阿树");
    // An unknown value for Sex does not spoil the answer: the profile is announced, just without
    // UserSex.
    phone.app()->GetUserInfoCallback(reply("{'UserId':'reader','Sex':3}"));
    QVERIFY(told.size() == 2 && !told.last().contains("UserSex"));
}

void TestLaunch::unplayedGamesAreAnnounced()
{
    Story phone;
    phone.start();
    QObject observer;
    QStringList told;
    // Observed after the start, so the announcements made before that are not in the list.
    for (const NotificationName name : {Notifications::updateGold, Notifications::earnGoldFinished})
        NotificationCenter::instance().observe(name, &observer, [&](const Notification &games) {
            told << QString(games.name.text) + ':' + games.object.toStringList().join(',');
        });
    // The first body names AdRedPaper twice, around Wheel, and "Wheel,AdRedPaper" is announced:
    // each game once, and not in the order of the body. The other bodies try a code given as text,
    // a code other than 0 and missing data.
    for (const char *body :
         {"{'Code':0,'Data':['AdRedPaper','Wheel','AdRedPaper']}", "{'Code':'0','Data':null}",
          "{'Code':1,'Data':['Wheel']}", "{'Code':0,'Data':null}"})
        phone.app()->gameCallback(reply(body));
    QCOMPARE(told, QStringList({"UpdateGoldNoti:Wheel,AdRedPaper", "UpdateGoldNoti:Wheel,AdRedPaper",
                                "EarnGoldFinishFinal:", "EarnGoldFinishFinal:"}));
}

NEWS_TEST(TestLaunch)
#include "tst_launch.moc"
