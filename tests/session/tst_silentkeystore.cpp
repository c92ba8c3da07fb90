#include "../kit/FakeKeyStore.h"
#include "SessionStand.h"

#include <kit/Clock.h>
#include <kit/storage/PropertyList.h>

namespace {

const QString readersReply = R"({"ContextDTO":{"LoginUserID":"reader id","SessionID":"old"}})";
const LoginLibraryReply anotherLogin{200, readersReply, {}};

// A start of the app: its keys are forgotten, and the store has had time to answer.
void start(FakeKeyStore &desktop, FakeKeyStore::Mood mood)
{
    desktop.mood = mood;
    Secrets::instance().useStore(desktop.store());
    session()->readyOnApplicationRun();
    Clock::advance(2'000);
}

// A reader whose login the store's key has sealed.
bool logIn(SessionStand &stand, FakeKeyStore &desktop)
{
    start(desktop, FakeKeyStore::Open);
    const bool isThere = stand.settles() && FileUtil::changeUserInfo({{"LOGINSTATUS", "YES"},
                                                                      {"LOGINUSERID", "reader id"},
                                                                      {"USERNAME", "ashu"},
                                                                      {"PASSWORD", "lanwan3"},
                                                                      {"ApplicationContext", readersReply}});
    stand.forget();
    return isThere;
}

} // namespace

// The session on a desktop whose key store asks for a password.
class TestSilentKeyStore : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { Clock::stopAt(QDateTime::currentDateTime()); }

private Q_SLOTS:
    void cleanup() { Secrets::instance().useKeyFileOnly(); }
    void newPhoneRegistersAllTheSame();
    void newsCanBeReadAndTheLoginIsKept();
    void refusedKeyCostsNoLogin();
};

void TestSilentKeyStore::newPhoneRegistersAllTheSame()
{
    SessionStand stand;
    FakeKeyStore desktop;
    start(desktop, FakeKeyStore::Silent);
    QVERIFY(stand.settles());
    const QString sessionId = session()->getSessionId();
    QVERIFY(!sessionId.isEmpty());
    desktop.speak(FakeKeyStore::Open);
    start(desktop, FakeKeyStore::Open);
    QCOMPARE(session()->getSessionId(), sessionId);
}

void TestSilentKeyStore::newsCanBeReadAndTheLoginIsKept()
{
    SessionStand stand;
    FakeKeyStore desktop;
    QVERIFY(logIn(stand, desktop));
    const QByteArray record = Files::read(stand.recordPath());
    start(desktop, FakeKeyStore::Silent);
    int launches = 0;
    session()->afterLaunchLogin(&stand, [&] { ++launches; });
    QCOMPARE(credentialSent(stand), QByteArray());
    QVERIFY(!session()->isRefused());

    QTest::ignoreMessage(QtWarningMsg, "a text was to be sealed before the key was there");
    QVERIFY(!session()->keepOfficialLogin("another", "password", anotherLogin));
    QVERIFY(stand.networkReturns());
    QCOMPARE(stand.logins(), QStringList());
    QCOMPARE(Files::read(stand.recordPath()), record);
    QCOMPARE(launches, 0);

    desktop.speak(FakeKeyStore::Open);
    QVERIFY(stand.settles());
    QCOMPARE(launches, 1);
    QCOMPARE(session()->getSessionId(), "old");
    QVERIFY(!credentialSent(stand)->isEmpty());
    QCOMPARE(stand.logins(), QStringList{"login 0"}); // the platform no longer knew the session
}

void TestSilentKeyStore::refusedKeyCostsNoLogin()
{
    SessionStand stand;
    FakeKeyStore desktop;
    QVERIFY(logIn(stand, desktop));
    const QVariantMap record = FileUtil::getUserInfoDic();
    start(desktop, FakeKeyStore::Silent);
    desktop.speak(FakeKeyStore::WavedAway);
    QVERIFY(stand.settles());
    QCOMPARE(credentialSent(stand), QByteArray());
    QCOMPARE(stand.logins(), QStringList()); // none without a password
    QVERIFY(session()->isRefused());
    start(desktop, FakeKeyStore::Open);
    QVERIFY(!session()->isRefused());
    QCOMPARE(FileUtil::getUserInfoDic(), record);
}

NEWS_TEST(TestSilentKeyStore)
#include "tst_silentkeystore.moc"
