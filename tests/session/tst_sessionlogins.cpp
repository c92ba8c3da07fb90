#include "SessionStand.h"

#include <kit/Clock.h>
#include <kit/network/HttpClient.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/PropertyList.h>
#include <platform/server/World.h>
#include <session/SessionNames.h>

using platform::Failure;

namespace {

enum Occasion { Launch, Refresh, NetworkReturn };

const QString oldReply = R"({"ContextDTO":{"SessionID":"old"}})";
const QString newReply = R"({"IsSuccess":true,"ContextDTO":{"LoginUserID":"u","SessionID":"new"}})";

// Changes to the record of a registered device.
QVariantMap joined(QVariantMap changes, const QVariantMap &further)
{
    changes.insert(further);
    return changes;
}
const QVariantMap noDevice{{"ANONYMOUSUSERNAME", {}},
                           {"ANONYMOUSUSERACCOUNT", {}},
                           {"ANONYMOUSPASSWORD", {}},
                           {"ANONYMOUSLOGINSTATUS", {}},
                           {"AnonApplicationContext", {}}};
const QVariantMap official{{"LOGINSTATUS", "YES"},
                           {"LOGINUSERID", "reader id"},
                           {"USERNAME", "ashu"},
                           {"PASSWORD", "lanwan3"},
                           {"ApplicationContext", oldReply}};
const QVariantMap loggedOut = joined(official, {{"LOGINSTATUS", "NO"}});
const QVariantMap noOfficialReply{{"ApplicationContext", {}}};

// Launches once, so that the platform knows the device, and then changes the record.
bool prepare(SessionStand &stand, const QVariantMap &changes)
{
    const bool prepared = stand.launch() &&
                          FileUtil::changeUserInfo({{"AnonApplicationContext", oldReply}}) &&
                          FileUtil::changeUserInfo(changes);
    stand.forget();
    return prepared;
}

std::optional<bool> refreshed()
{
    QObject waiting;
    std::optional<bool> outcome;
    session()->refreshAuthenticationInfo(&waiting, [&](bool succeeded) { outcome = succeeded; });
    return QTest::qWaitFor([&] { return outcome.has_value(); }) ? outcome : std::nullopt;
}

QByteArray credential() { return session()->getBase64CodedHttpAuthenticationHeader().toLatin1(); }

} // namespace

// The logins that the session makes by itself.
class TestSessionLogins : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void firstLaunchRegistersTheDevice();
    void recordDecidesTheLogin_data();
    void recordDecidesTheLogin();
    void failedRefreshLeavesTheRecord_data();
    void failedRefreshLeavesTheRecord();
    void refreshesShareOneLogin();
    void refreshDoesNotUndoALogout();
    void refusalConcernsTheFormerLoginAlone();
    void logoutWithoutDeviceAccountRegistersOne();
    void lateRegistrationLeavesALoginAlone();
    void callsWaitForTheLogin();
    void aWaitingCallNeverLeavesForTheNextUser();
    void callsGoOutWhenTheLoginFailed();
    void refusedPhoneIsRegisteredLater();
    void missingAnonymousReplyIsFetchedOnce();
    void guestStaysTheSame_data();
    void guestStaysTheSame();
    void forgottenGuestIsRegisteredAnew();
};

void TestSessionLogins::firstLaunchRegistersTheDevice()
{
    SessionStand stand;
    QStringList copies; // what an observer finds in the user defaults
    NotificationCenter::instance().observe(Notifications::loginIn, &stand, [&](const Notification &) {
        copies = {UserDefaults::standard().text("userId"), UserDefaults::standard().text("Appliction")};
    });
    QVERIFY(stand.launch());

    const QString account = Device::identifierForVendor() + '@' + Device::values().macAddress;
    const platform::Request sent = stand.platform.requests().value(0);
    QCOMPARE(QString::fromUtf8(sent.body),
             QString(R"({"dto":{"Account":"%1","Password":"%2","AppId":"%3","AccountType":"1"}})")
                 .arg(account, account.left(6), Bundle::infoText("APPID")));
    QCOMPARE(sent.header("Content-Type"), "application/json; charset=utf-8");
    QCOMPARE(FileUtil::getUserInfoDic().keys(), noDevice.keys());

    const QVariantMap told = stand.announced.value(0);
    QCOMPARE(told["ContextDTO"].toMap()["LoginUserID"], session()->getUserID());
    QCOMPARE(QVariantList({told["UserAccount"], told["AccountType"], told["CurrentNetStatus"]}),
             QVariantList({account, "1", "WiFi"}));
    QCOMPARE(copies, QStringList({session()->getUserID(), credential()}));
    QVERIFY(UserDefaults::standard().synchronize());
    UserDefaults::standard().reload();
    QVERIFY(UserDefaults::standard().has("userId") && !UserDefaults::standard().has("Appliction"));
}

void TestSessionLogins::recordDecidesTheLogin_data()
{
    QTest::addColumn<int>("occasion");
    QTest::addColumn<QVariantMap>("record");
    QTest::addColumn<QString>("login");
    QTest::addColumn<bool>("announced");
    QTest::addColumn<bool>("startsPush");
    const auto row = [](Occasion occasion, const char *name, const QVariantMap &record, const char *login,
                        bool announced, bool startsPush) {
        static const char *occasions[] = {"launch", "refresh", "network return"};
        QTest::addRow("%s, %s", occasions[occasion], name)
            << int(occasion) << record << login << announced << startsPush;
    };
    const char *registration = "anonymous-register 1";
    row(Launch, "device only", {}, registration, true, true);
    row(Launch, "official", official, "", false, true);
    row(Launch, "official without reply", joined(official, noOfficialReply), "login 0", false, true);
    row(Launch, "logged out", loggedOut, "", false, true);
    row(Launch, "logged out without reply", joined(loggedOut, {{"AnonApplicationContext", {}}}), "login 1",
        true, true);
    row(Launch, "logged out without device", joined(loggedOut, noDevice), registration, true, true);
    row(Refresh, "nothing", noDevice, registration, false, false);
    row(Refresh, "device only", {}, "login 1", false, false);
    row(Refresh, "official", official, "login 0", false, false);
    row(Refresh, "logged out without device", joined(loggedOut, noDevice), registration, false, false);
    row(NetworkReturn, "nothing", noDevice, registration, true, true);
    row(NetworkReturn, "official", official, "", false, false);
    row(NetworkReturn, "official with empty reply", joined(official, {{"ApplicationContext", ""}}), "login 0",
        false, true);
    row(NetworkReturn, "logged out without reply", joined(loggedOut, noOfficialReply), "login 1", false,
        true);
    row(NetworkReturn, "logged out without device", joined(loggedOut, noDevice), registration, true, true);
}

void TestSessionLogins::recordDecidesTheLogin()
{
    QFETCH(int, occasion);
    QFETCH(QVariantMap, record);
    QFETCH(QString, login);
    QFETCH(bool, announced);
    QFETCH(bool, startsPush);
    SessionStand stand;
    QVERIFY(prepare(stand, record));
    if (occasion == Launch) QVERIFY(stand.launch());
    if (occasion == Refresh) QCOMPARE(refreshed(), true);
    if (occasion == NetworkReturn) QVERIFY(stand.networkReturns() && stand.settles());

    QCOMPARE(stand.logins().join(", "), login);
    QCOMPARE(stand.announced.size(), announced ? 1 : 0);
    QCOMPARE(stand.pushUsers, startsPush ? QStringList{session()->getUserID()} : QStringList());
    QVERIFY(!session()->getSessionId().isEmpty());
    QCOMPARE(session()->getSessionId() == "old", login.isEmpty());
    if (!login.isEmpty()) QCOMPARE(UserDefaults::standard().text("Appliction"), credential());
}

void TestSessionLogins::failedRefreshLeavesTheRecord_data()
{
    QTest::addColumn<QVariantMap>("record");
    QTest::addColumn<Failure>("failure");
    QTest::newRow("refused") << official << Failure{Failure::RefusalWithMessage};
    QTest::newRow("no answer") << official << Failure{Failure::NoAnswer};
    QTest::newRow("a page") << loggedOut << Failure{Failure::Html};
    QTest::newRow("success with an error status") << loggedOut << Failure{Failure::Body, 500, newReply};
}

void TestSessionLogins::failedRefreshLeavesTheRecord()
{
    QFETCH(QVariantMap, record);
    QFETCH(Failure, failure);
    SessionStand stand;
    QVERIFY(prepare(stand, record));
    const QByteArray before = Files::read(stand.recordPath());
    stand.platform.fail("login", failure);
    QCOMPARE(refreshed(), false);
    QCOMPARE(Files::read(stand.recordPath()), before);
    QCOMPARE(stand.logins().size(), 1);
}

void TestSessionLogins::refreshesShareOneLogin()
{
    SessionStand stand;
    QVERIFY(prepare(stand, official));
    int told = 0;
    auto gone = std::make_unique<QObject>();
    for (QObject *context : {static_cast<QObject *>(this), gone.get()})
        session()->refreshAuthenticationInfo(context, [&](bool) { ++told; });
    gone.reset();
    QCOMPARE(refreshed(), true);
    QCOMPARE(told, 1);
    QCOMPARE(stand.logins(), QStringList{"login 0"});
    QCOMPARE(session()->officialLoginResult(), FileUtil::getUserInfo("ApplicationContext"));
}

void TestSessionLogins::refreshDoesNotUndoALogout()
{
    SessionStand stand;
    QVERIFY(prepare(stand, official));
    session()->refreshAuthenticationInfo();
    QVERIFY(session()->endOfficialLogin(true));
    const QVariantMap afterLogout = FileUtil::getUserInfoDic();
    QVERIFY(stand.settles());
    QCOMPARE(stand.logins(), QStringList{"login 0"});
    QCOMPARE(FileUtil::getUserInfoDic(), afterLogout);
    QVERIFY(session()->officialLoginResult().isEmpty());
    QCOMPARE(UserDefaults::standard().text("userId"), afterLogout["ANONYMOUSUSERNAME"]);
}

void TestSessionLogins::refusalConcernsTheFormerLoginAlone()
{
    SessionStand stand;
    QVERIFY(prepare(stand, official));
    stand.platform.fail("login", {Failure::RefusalWithMessage});
    QCOMPARE(refreshed(), false);
    QVERIFY(session()->isRefused());
    QCOMPARE(session()->expiredWords(), "登录已过期，请重新登录");
    session()->refreshAuthenticationInfo();
    FileUtil::changeUserInfo({{"PASSWORD", "changed"}}); // by the reader himself, on this phone
    QVERIFY(stand.settles());
    QVERIFY(!session()->isRefused());

    session()->refreshAuthenticationInfo();
    const LoginLibraryReply reply{200, newReply, QJsonDocument::fromJson(newReply.toUtf8()).object()};
    QVERIFY(session()->keepOfficialLogin("ye@example.com", "lanwan2", reply)); // by hand, meanwhile
    QVERIFY(stand.settles());
    QVERIFY(!session()->isRefused());
    QCOMPARE(session()->expiredWords(), "登录已过期，请再试一次");
}

void TestSessionLogins::logoutWithoutDeviceAccountRegistersOne()
{
    SessionStand stand;
    QVERIFY(prepare(stand, joined(official, noDevice)));
    QVERIFY(session()->endOfficialLogin(false));
    const auto sent = credentialSent(stand);
    QVERIFY(sent && !sent->isEmpty());
    QCOMPARE(stand.logins(), QStringList{"anonymous-register 1"});
    QVERIFY(session()->isUserLogin() && !session()->isUserOfficialLogin());
    QCOMPARE(stand.pushUsers, QStringList{session()->getUserID()});
}

void TestSessionLogins::lateRegistrationLeavesALoginAlone()
{
    SessionStand stand;
    session()->readyOnApplicationRun();
    const LoginLibraryReply reply{200, newReply, QJsonDocument::fromJson(newReply.toUtf8()).object()};
    QVERIFY(session()->keepOfficialLogin("ashu", "lanwan3", reply));
    QVERIFY(stand.settles());
    QCOMPARE(session()->getSessionId(), "new");
    QCOMPARE(FileUtil::getUserInfo("ANONYMOUSLOGINSTATUS"), "YES");
    QVERIFY(stand.announced.isEmpty() && stand.pushUsers.isEmpty());
}

void TestSessionLogins::callsWaitForTheLogin()
{
    SessionStand stand;
    session()->readyOnApplicationRun();
    QVERIFY(!session()->isUserLogin()); // the launch itself does not wait
    const auto sent = credentialSent(stand);
    QVERIFY(!credential().isEmpty());
    QCOMPARE(sent, credential());
    QCOMPARE(credentialSent(stand, "stranger.localhost"), QByteArray());
}

void TestSessionLogins::aWaitingCallNeverLeavesForTheNextUser()
{
    SessionStand stand;
    QVERIFY(prepare(stand, official));
    int failures = 0, pages = 0;
    const auto call = [&](const QString &function) {
        HttpClient::instance().send(
            {.address = Endpoints::base("news") + '/' + function, .withCredential = true}, &stand,
            [&](const HttpReply &reply) { failures += !reply.arrived(); });
    };
    session()->refreshAuthenticationInfo();
    call("Pay");
    HttpClient::instance().credentialFor(QUrl(Endpoints::base("news")), &stand,
                                         [&](const QByteArray &given) { pages += given.isEmpty(); });
    QVERIFY(session()->endOfficialLogin(true));
    QVERIFY(credentialSent(stand)); // by who is there now, and while the login is still under way
    QCOMPARE(failures, 1);
    QCOMPARE(pages, 1);
    QVERIFY(stand.platform.requests("Pay").isEmpty());
}

// The login is given up after 8 s: longer than this call may take once it is sent.
void TestSessionLogins::callsGoOutWhenTheLoginFailed()
{
    SessionStand stand;
    stand.platform.fail("anonymous-register", {Failure::Silence});
    session()->readyOnApplicationRun();
    QCOMPARE(credentialSent(stand, "news.localhost", 6'000), QByteArray());
    QCOMPARE(stand.logins().size(), 1);
    QVERIFY(!QFile::exists(stand.recordPath()));
    QVERIFY(stand.announced.isEmpty() && stand.pushUsers.isEmpty());
}

void TestSessionLogins::refusedPhoneIsRegisteredLater()
{
    SessionStand stand;
    Clock::stopAt(QDateTime::currentDateTime());
    stand.platform.fail("anonymous-register", {Failure::Status, 500}, 1);
    QVERIFY(stand.launch());
    QCOMPARE(credentialSent(stand), QByteArray()); // not at once
    Clock::advance(60'000);
    const auto sent = credentialSent(stand);
    QCOMPARE(sent, credential());
    QVERIFY(!credential().isEmpty() && stand.announced.size() == 1);
    QCOMPARE(stand.logins().size(), 2);
    Clock::stopAt({});
}

void TestSessionLogins::missingAnonymousReplyIsFetchedOnce()
{
    SessionStand stand;
    QVERIFY(prepare(stand, joined(loggedOut, {{"AnonApplicationContext", ""}})));
    QVERIFY(stand.launch());
    QVERIFY(stand.logins().isEmpty());

    stand.platform.fail("login", {Failure::Refusal}, 1);
    QCOMPARE(credentialSent(stand), QByteArray());
    stand.platform.fail("login", {Failure::Body, 500, newReply}, 1); // this login does not look at the status
    stand.platform.fail("GetNoPlayedGames", {Failure::Body, 200, "{}"}); // it knows no session of that name
    QVERIFY(credentialSent(stand) && credentialSent(stand));
    QCOMPARE(session()->getSessionId(), "new");
    QCOMPARE(stand.logins(), QStringList({"login 1", "login 1"}));
    QCOMPARE(stand.announced.size(), 1);
}

void TestSessionLogins::guestStaysTheSame_data()
{
    QTest::addColumn<QVariantMap>("record");
    QTest::newRow("never logged in") << QVariantMap();
    QTest::newRow("his password does not open") << QVariantMap{{"ANONYMOUSPASSWORD", "sealed:lost"}};
    QTest::newRow("the same after a logout")
        << joined(loggedOut, {{"ANONYMOUSPASSWORD", "sealed:lost"}, {"AnonApplicationContext", {}}});
}

void TestSessionLogins::guestStaysTheSame()
{
    QFETCH(QVariantMap, record);
    SessionStand stand;
    QVERIFY(stand.launch());
    const QString userId = session()->getUserID();
    QVariantMap stored = PropertyList::parse(Files::read(stand.recordPath())).toMap();
    stored.insert(record);
    stored.removeIf([](const auto &entry) { return !entry.value().isValid(); });
    QVERIFY(PropertyList::write(stand.recordPath(), stored));
    UserDefaults::standard().remove("identifierForVendor");
    stand.forget();
    QVERIFY(stand.launch());
    QCOMPARE(stand.logins(), QStringList{"anonymous-register 1"});
    QCOMPARE(session()->getUserID(), userId);
    QVERIFY(!credential().isEmpty());
}

void TestSessionLogins::forgottenGuestIsRegisteredAnew()
{
    SessionStand stand;
    QVERIFY(prepare(stand, loggedOut));
    const QString userId = session()->getUserID();
    Clock::stopAt(QDateTime::currentDateTime().addSecs(60));
    stand.platform.world().store.clear("accounts");
    for (const Failure &failure : {Failure{Failure::NoAnswer}, Failure{Failure::Html}}) {
        stand.platform.fail("login", failure, 1);
        QCOMPARE(refreshed(), false);
    }
    QCOMPARE(stand.logins(), QStringList({"login 1", "login 1"}));
    stand.forget();

    QVERIFY(credentialSent(stand));
    QCOMPARE(stand.logins(), QStringList({"login 1", "anonymous-register 1"}));
    QCOMPARE(credentialSent(stand), credential());
    QCOMPARE(session()->getUserID(), userId);
    QVERIFY(stand.announced.isEmpty());
    Clock::stopAt({});
}

NEWS_TEST(TestSessionLogins)
#include "tst_sessionlogins.moc"
