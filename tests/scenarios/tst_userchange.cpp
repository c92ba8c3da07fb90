/*
 * Logs readers in and out and checks what the app keeps, shows and asks the platform for
 * afterwards. Some tests go through the login screen, others post the login or logout notification
 * themselves to have the reaction without the screens. Much of the state is shared by the whole
 * process, such as the user defaults, the bundle settings and the clock, so tests prepare it first
 * and cleanup takes part of it back. Where a test wants to show that nothing happens, it first
 * makes further calls and waits for them, which gives late answers time to arrive.
 */
#include "HomeStory.h"
#include "TestMain.h"

#include <QFile>
#include <core/doors/ProfileDoors.h>
#include <core/files/FileManagement.h>
#include <core/service/NetEngine.h>
#include <core/state/AccountMarks.h>
#include <core/state/AppContext.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/device/LocalNotifications.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <kit/storage/UserDefaults.h>
#include <push/UpgradeNotice.h>
#include <session/LoginAndRegister.h>
#include <session/PushChannel.h>

using namespace HomeStory;

namespace {

// Adds nothing to its two bases; it gives the logout test a screen of the own comments that can be
// pushed without the real one.
struct OwnComments : ViewController, OwnCommentsScreen
{
};

const QString columnService = u"QueryFirstPartsAllV1"_s;

// Stands in for the push channel and keeps the device tokens that it is given, each with its user.
struct TokenChannel : PushChannel
{
    // The session holds a bare pointer to this object, so the destructor has to take it back. The
    // tests declare the channel after the phone, and it therefore goes first.
    TokenChannel() { session()->setPushChannel(this); }
    ~TokenChannel() override { session()->setPushChannel(nullptr); }

    int StartwithServer(const QString &, const QString &, const QString &, const QString &) override
    {
        return 0;
    }
    void SetAppVersion(const QString &) override {}
    void RegisterCallBackForKey(const QString &, Handler) override {}
    int AddAppwithUserId(const QString &, const QString &) override { return 0; }
    int RemoveAppwithUserId(const QString &, const QString &) override { return 0; }
    int RemoveTokenAppId(const QString &, const QString &) override { return 0; }
    int RegisterTokenAppId(const QString &, const QString &userId, const QString &token) override
    {
        // The user comes before the token, as in "42 token" for user 42, so a test can tell for
        // whom the device was registered.
        tokens.append(userId + u' ' + token);
        return 0;
    }

    QStringList tokens;
};

bool opensAccount(Story &phone) { return phone->tap("menu:我的") && phone->tap("user row"); }

// Posts the notification alone: nobody's credentials are checked and the user id stays what it
// was.
void announceLogin(bool anonymous) { post(Notifications::loginIn, {}, {{"AccountType", anonymous}}); }

void logOut()
{
    // The session ends before the notification goes out, so those who hear it already find the
    // state after the logout.
    session()->endOfficialLogin(false);
    post(Notifications::loginOut);
}

void newsComes() { post(Notifications::updatePartNews, QVariantMap{{"PartId", "1"}, {"FirstPartId", "2"}}); }

// A missing map and an empty one both mean that there are no points.
bool hasRedPoints() { return !UserControl::getAddRedNoti().value_or(QVariantMap()).isEmpty(); }

// Makes so many calls, one after the other: what was asked before them has been answered by then.
bool waitsForCalls(int calls)
{
    QObject asker;
    for (int call = 0, answers = 0; call < calls; ++call) {
        NetEngine::sharedInstance()->getAppOwnerType(&asker, [&](const BSAPIResponse &) { ++answers; });
        // The next call starts only when this one is answered: round 0 waits for the count to
        // reach 1, round 1 for 2. A wait that runs out ends the whole with false.
        if (!Phone::waitFor([&] { return answers > call; })) return false;
    }
    return true;
}

// What the last question for the columns says about the reader.
QByteArray askedAs(Story &phone)
{
    // At least one such question must have been asked, since last() needs an element. The paperId
    // goes because it says nothing about the reader, which leaves {} for a guest. QJsonObject
    // sorts its keys, so accountType comes before groupIds and the text can be compared as a
    // whole.
    QJsonObject body = QJsonDocument::fromJson(phone.platform.requests(columnService).last().body).object();
    body.remove("paperId");
    return QJsonDocument(body).toJson(QJsonDocument::Compact);
}

} // namespace

// Somebody logs in and out: points, caches, columns and the menu follow.
class TestUserChange : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // Runs after each test and each data row, failed ones included, so a stopped clock or a
    // foreign SUBID does not reach the next.
    void cleanup()
    {
        Clock::stopAt({});
        Bundle::setInfo("SUBID", {});
    }
    void loginBringsTheUsersThings();
    void anonymousLoginOnlyClearsThePoints();
    void markOfTheUserShowsThePoint();
    void noMarkHitsASettingOfTheApp();
    void logoutClearsWhereverTheReaderIs_data();
    void logoutClearsWhereverTheReaderIs();
    void columnsAreAskedWithTheReadersRights_data();
    void columnsAreAskedWithTheReadersRights();
    void questionForAFormerReaderIsDropped();
    void answersAboutAFormerUserAreDropped();
    void alertsRestForAMinute();
};

void TestUserChange::loginBringsTheUsersThings()
{
    Story phone;
    TokenChannel channel;
    QVERIFY(startsAtHome(phone));
    // Token, flag, alert and red point are all laid out before the login, as traces of the reader
    // before; the checks after it find them used or removed.
    UserDefaults::standard().set("ZVPNDEVICETOKEN", "token");
    UserDefaults::standard().set("loingFromAdSDK", true);
    LocalNotifications::instance().schedule("for the former user");
    newsComes();

    QVERIFY(opensAccount(phone));
    QVERIFY(logsIn(phone));
    QVERIFY(phone->sees(homeHeadline));
    QVERIFY(!UserDefaults::standard().has("loingFromAdSDK"));
    QVERIFY(!hasRedPoints());
    QVERIFY(LocalNotifications::instance().pending().isEmpty());
    QVERIFY(channel.tokens.contains(UserControl::userId() + " token"));
    QVERIFY(phone->sees("point:更多")); // a game that this user has not played
    // The profile comes with an answer of the platform, later than the login itself, so this
    // comparison has to be repeated for a while.
    QTRY_COMPARE(UserControl::currentUserMessage()->userId, UserControl::userId());
    QVERIFY(phone->tap("menu:我的"));
    QVERIFY(phone->sees(UserControl::currentUserMessage()->userName));
    phone->picture("own-page-logged-in");
}

void TestUserChange::anonymousLoginOnlyClearsThePoints()
{
    Story phone;
    TokenChannel channel;
    QVERIFY(startsAtHome(phone));
    UserDefaults::standard().set("ZVPNDEVICETOKEN", "token");
    // Whatever the start has registered is forgotten, and an empty list below speaks for the
    // anonymous login alone.
    channel.tokens.clear();
    newsComes();
    announceLogin(true);
    QVERIFY(!hasRedPoints());
    QCOMPARE(channel.tokens, QStringList());

    // Without this wait the counts below would be right simply because nothing had had time to be
    // sent. The one question for the columns is that of the start.
    QVERIFY(waitsForCalls(1));
    QCOMPARE(phone.platform.requests("QueryAppUserInfo").size(), 0);
    QCOMPARE(phone.platform.requests(columnService).size(), 1);
}

void TestUserChange::markOfTheUserShowsThePoint()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    QVERIFY(opensAccount(phone));
    QVERIFY(logsIn(phone));
    // The rounds build on each other. The mark "0" shows no point at first, but in the third round
    // it leaves the point that "1" has brought; an invalid mark takes it away. Changing the order
    // changes what is expected.
    const std::pair<QVariant, bool> logins[] = {
        {"0", false}, {"1", true}, {"0", true}, {{}, false}, {"1", true}};
    for (const auto &[mark, pointed] : logins) {
        AccountMarks::setMark(UserControl::userId(), mark);
        announceLogin(false);
        QCOMPARE(phone->item("point:我的") != nullptr, pointed);
    }

    // The last round has left the mark "1", and a second start with the same phone shows that it
    // was stored.
    QVERIFY(startsAtHome(phone));
    QVERIFY(phone->sees("point:我的"));
    QVERIFY(phone->tap("menu:我的"));
    QVERIFY(phone->sees("point:reader"));
    QVERIFY(phone->tap("user row"));
    // Opening the user row uses the mark up, and what is then read back is an invalid value, not
    // "0".
    QVERIFY(!AccountMarks::mark(UserControl::userId()).isValid());
}

// Whatever the app has stored by now, no user of that id may write over it.
void TestUserChange::noMarkHitsASettingOfTheApp()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    UpgradeNotice notice;
    // Putting this upgrade off makes the app store a date, so there is at least one setting of its
    // own to try.
    notice.check({.msgBodyArr = QJsonArray{R"({"VersionCode":"9.9"})"}});
    QVERIFY(phone->tap("稍后升级"));
    // The keys are read from the file, so what is only in memory has to be written there first.
    UserDefaults::standard().synchronize();
    const QVariantMap settings = PropertyList::readDictionary(Files::preferences() + "/UserDefaults.plist");
    QVERIFY(settings.contains("ALERT_VERSION_DATE"));
    for (const QString &key : settings.keys()) {
        const QVariant value = UserDefaults::standard().value(key);
        // Takes the name of a setting as a user id. If marks were stored under the bare id, the
        // setting would now read "a mark" and the comparison would fail.
        AccountMarks::setMark(key, "a mark");
        QCOMPARE(UserDefaults::standard().value(key), value);
    }
}

void TestUserChange::logoutClearsWhereverTheReaderIs_data()
{
    QTest::addColumn<bool>("atHome");
    QTest::newRow("at home") << true;
    QTest::newRow("in the own comments") << false;
}

void TestUserChange::logoutClearsWhereverTheReaderIs()
{
    QFETCH(bool, atHome);
    Story phone;
    QVERIFY(startsAtHome(phone));
    QVERIFY(opensAccount(phone));
    QVERIFY(logsIn(phone));
    QVERIFY(phone->sees("point:更多"));
    QTRY_VERIFY(!UserControl::currentUserMessage()->userName.isEmpty());
    // File, count and red point are there before the logout, so their absence afterwards means
    // something.
    const QString favourites = FileManagement::pageCacheDirectory() + "/favourites";
    QVERIFY(Files::replace(favourites, "kept"));
    UserDefaults::standard().set("MyCommentCount", 3);
    newsComes();
    if (atHome)
        QVERIFY(phone->tap("menu:首页"));
    else
        phone.app()->morePage()->navigationController()->push(new OwnComments, false);
    ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(false);

    logOut();
    // A reader at home stays there, while one in the own comments is brought back to a page that
    // says nobody is logged in.
    QVERIFY(phone->sees(atHome ? homeHeadline : "未登陆") && phone->sees("menu:我的"));
    QVERIFY(!phone->item("point:我的") && !phone->item("point:更多"));
    QVERIFY(!QFile::exists(favourites) && !UserDefaults::standard().has("MyCommentCount"));
    QVERIFY(!hasRedPoints());
    // Checked without waiting: the old columns go at once and do not stay until the new ones
    // arrive.
    QVERIFY(phone.app()->dataArray().isEmpty());
    // The profile is replaced and not just dropped: it carries the id that is valid after the
    // logout, with an empty name.
    QCOMPARE(UserControl::currentUserMessage()->userId, UserControl::userId());
    QCOMPARE(UserControl::currentUserMessage()->userName, "");
    // The question for the columns follows later, so it is looked at again until the last one
    // carries no rights.
    QTRY_COMPARE(askedAs(phone), "{}");
}

void TestUserChange::columnsAreAskedWithTheReadersRights_data()
{
    QTest::addColumn<bool>("isPublisher");
    QTest::addColumn<QString>("failing");
    QTest::addColumn<QString>("groups");
    QTest::addColumn<QByteArray>("asked");
    const QByteArray owner = R"({"accountType":"2"})";
    // Two ways to count as the owner. Here SUBID names somebody else and the platform's answer has
    // to decide; in the next row that answer is empty and the app's own settings have to do.
    QTest::newRow("stands for the organisation") << true << ""
                                                 << "" << owner;
    QTest::newRow("named in the app") << true << "GetAppOwnerType"
                                      << "" << owner;
    // The ids come once as text and once as a number, and both have to end up in the list "a,7".
    // In the row after this one the answer cannot be read, and groupIds is left out instead of
    // being sent empty.
    QTest::newRow("groups") << false << "GetGroupsOfUser"
                            << R"({"Content":[{"Id":"a"},{"Id":7}]})"
                            << QByteArray(R"({"accountType":"1","groupIds":"a,7"})");
    QTest::newRow("groups unknown") << false << "GetGroupsOfUser"
                                    << "<html>" << QByteArray(R"({"accountType":"1"})");
}

void TestUserChange::columnsAreAskedWithTheReadersRights()
{
    QFETCH(bool, isPublisher);
    QFETCH(QString, failing);
    QFETCH(QString, groups);
    Story phone;
    // Either preparation has to be made before the start. The failing answer has status 200, so it
    // is the body that is of no use and not the connection.
    if (failing.isEmpty())
        Bundle::setInfo("SUBID", "somebody else");
    else
        phone.platform.fail(failing, {platform::Failure::Body, 200, groups});
    QVERIFY(startsAtHome(phone));
    // The start asks as a guest; the second question, after the login, is the one that carries the
    // rights.
    QCOMPARE(askedAs(phone), "{}");
    QVERIFY(opensAccount(phone));
    QVERIFY(isPublisher ? logsIn(phone, "13800000001", "lanwan1") : logsIn(phone));
    QTRY_COMPARE(phone.platform.requests(columnService).size(), 2);
    QTEST(askedAs(phone), "asked");
}

void TestUserChange::questionForAFormerReaderIsDropped()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    QVERIFY(opensAccount(phone));
    QVERIFY(logsIn(phone));
    QTRY_COMPARE(phone.platform.requests(columnService).size(), 2);
    post(Notifications::queryFirstPartsAll); // takes four calls for this reader, and would be answered last
    logOut();
    // Five calls in a row take longer than the four of the dropped question, so it would have been
    // sent by now.
    QVERIFY(waitsForCalls(5));
    // One question each from start, login and logout. A fourth would be that of the former reader.
    QCOMPARE(phone.platform.requests(columnService).size(), 3);
    QCOMPARE(askedAs(phone), "{}");
}

void TestUserChange::answersAboutAFormerUserAreDropped()
{
    Story phone;
    QVERIFY(startsAtHome(phone));
    QVERIFY(opensAccount(phone));
    QVERIFY(logsIn(phone));
    QVERIFY(phone->sees("point:更多"));
    announceLogin(false); // asks for the profile and the games again
    logOut();
    // The answers asked for above arrive during these calls, when their user is already gone;
    // neither the profile nor the point may come back with them.
    QVERIFY(waitsForCalls(3));
    QCOMPARE(UserControl::currentUserMessage()->userId, UserControl::userId());
    QVERIFY(!phone->item("point:更多"));
}

void TestUserChange::alertsRestForAMinute()
{
    Story phone;
    phone.platform.close(); // so that no login of the start comes between
    // The clock stands before the app starts, so the first rest begins at a known moment and time
    // passes only through gateAfter.
    Clock::stopAt(QDateTime::currentDateTime());
    phone.start();
    // Moves the clock by whole seconds, given to it in milliseconds, and then reads the state. The
    // steps add up: 10, 49 and 1 lead to second 60 after the start.
    const auto gateAfter = [](int seconds) {
        Clock::advance(seconds * 1000);
        return AppContext::shared().isNewLogin;
    };
    QCOMPARE(gateAfter(10), AppContext::QuietAfterStart);
    announceLogin(true);
    QCOMPARE(gateAfter(49), AppContext::QuietAfterLogin);
    QCOMPARE(gateAfter(1), AppContext::AlertsAllowed); // the end of the start's rest ends this one too

    QCOMPARE(gateAfter(60), AppContext::AlertsAllowed);
    // This is second 120. The logout comes at 140, and 199 is still quiet although a minute from
    // the login was over at 180: the logout has a full minute of its own, up to 200.
    announceLogin(true);
    QCOMPARE(gateAfter(20), AppContext::QuietAfterLogin);
    post(Notifications::loginOut);
    QCOMPARE(gateAfter(59), AppContext::QuietAfterLogout);
    QCOMPARE(gateAfter(1), AppContext::AlertsAllowed);
    announceLogin(true);
    QCOMPARE(gateAfter(60), AppContext::AlertsAllowed);
}

NEWS_TEST(TestUserChange)
#include "tst_userchange.moc"
