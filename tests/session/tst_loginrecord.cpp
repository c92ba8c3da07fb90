#include "SessionStand.h"

#include <QDir>
#include <kit/storage/PropertyList.h>
#include <thread>

namespace {

QString replyOf(const QString &sessionId) { return R"({"ContextDTO":{"SessionID":")" + sessionId + "\"}}"; }

const QVariantMap bothAccounts{{"ANONYMOUSUSERNAME", "device id"},
                               {"ANONYMOUSUSERACCOUNT", "device"},
                               {"ANONYMOUSPASSWORD", "device secret"},
                               {"ANONYMOUSLOGINSTATUS", "YES"},
                               {"AnonApplicationContext", replyOf("device session")},
                               {"LOGINUSERID", "reader id"},
                               {"USERNAME", "reader"},
                               {"PASSWORD", "reader secret"},
                               {"ApplicationContext", replyOf("reader session")},
                               {"LOGINSTATUS", "YES"}};

bool liesInTheClear()
{
    const QByteArray file = Files::read(SessionStand::recordPath());
    return file.contains(" secret") || file.contains(" session");
}

} // namespace

// The stored login record, what follows from it, and the configuration of the login library.
class TestLoginRecord : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void statusChoosesTheAccount_data();
    void statusChoosesTheAccount();
    void missingOrUnreadableRecordIsNoSession();
    void credentialIsCutOutOfTheReply_data();
    void credentialIsCutOutOfTheReply();
    void secretsAreSealed();
    void oldRecordIsReadAndSealedAtLaunch();
    void whatDoesNotOpenIsAbsentAndStays();
    void failedWritingIsTold();
    void writersKeepEachOthersKeys();
    void addressesComeFromTheConfiguration();
    void faceStyleNamesPictures();
};

void TestLoginRecord::statusChoosesTheAccount_data()
{
    QTest::addColumn<QVariant>("status");
    QTest::addColumn<QString>("account");
    QTest::addColumn<QString>("sessionId");
    QTest::newRow("anonymous") << QVariant() << "device"
                               << "device session";
    QTest::newRow("official") << QVariant("YES") << "reader"
                              << "reader session";
    QTest::newRow("logged out") << QVariant("NO") << "device"
                                << "device session";
    QTest::newRow("any other status") << QVariant("") << "reader"
                                      << "device session";
}

void TestLoginRecord::statusChoosesTheAccount()
{
    QFETCH(QVariant, status);
    QFETCH(QString, account);
    const SessionStand stand;
    QVERIFY(FileUtil::saveUserInfoToFile(bothAccounts) &&
            FileUtil::changeUserInfo({{"LOGINSTATUS", status}}));
    QCOMPARE(session()->getUserAccount(), account);
    QCOMPARE(session()->getUserID(), account + " id");
    QTEST(session()->getSessionId(), "sessionId");
    QCOMPARE(session()->isUserOfficialLogin(), status == "YES");
    QVERIFY(session()->isUserLogin());
}

void TestLoginRecord::missingOrUnreadableRecordIsNoSession()
{
    const SessionStand stand;
    for (const bool missing : {true, false}) {
        QVERIFY(FileUtil::saveUserInfoToFile(bothAccounts) && session()->isUserLogin());
        QVERIFY(missing ? QFile::remove(stand.recordPath())
                        : Files::replace(stand.recordPath(), "<plist><di"));
        QVERIFY(session()->getUserID().isEmpty() && !session()->getUserID().isNull());
        QVERIFY(session()->getUserAccount().isNull() && session()->getSessionId().isNull());
        QCOMPARE(session()->getBase64CodedHttpAuthenticationHeader(), "");
        QVERIFY(!session()->isUserLogin());
    }
}

void TestLoginRecord::credentialIsCutOutOfTheReply_data()
{
    QTest::addColumn<QString>("reply");
    QTest::addColumn<QString>("context");
    QTest::newRow("as written") << R"({"a":{},"ContextDTO": { "Z":"名" ,"A":1},"b":2})"
                                << R"( { "Z":"名" ,"A":1})";
    QTest::newRow("nested") << R"({"ContextDTO":{"A":{"B":1},"C":2}})"
                            << R"({"A":{"B":1})";
    QTest::newRow("no mark") << R"({"ContextDTO" :{"A":1}})"
                             << "";
    QTest::newRow("no end") << R"({"ContextDTO":{"A":1)"
                            << "";
}

void TestLoginRecord::credentialIsCutOutOfTheReply()
{
    QFETCH(QString, reply);
    QFETCH(QString, context);
    const SessionStand stand;
    QVERIFY(FileUtil::saveUserInfoToFile({{"AnonApplicationContext", reply}}));
    QCOMPARE(session()->getBase64CodedHttpAuthenticationHeader().toLatin1(), context.toUtf8().toBase64());
}

void TestLoginRecord::secretsAreSealed()
{
    const SessionStand stand;
    QVariantMap record = bothAccounts;
    record["PASSWORD"] = "sealed: only looks like a sealed secret";
    QVERIFY(FileUtil::saveUserInfoToFile(record));
    QVERIFY(!liesInTheClear());
    QCOMPARE(PropertyList::readDictionary(stand.recordPath()).keys(), record.keys());
    QCOMPARE(FileUtil::getUserInfoDic(), record);
    QVERIFY(!QFile::permissions(stand.recordPath()).testAnyFlags(QFile::ReadGroup | QFile::ReadOther));
}

void TestLoginRecord::oldRecordIsReadAndSealedAtLaunch()
{
    SessionStand stand;
    QVERIFY(PropertyList::write(stand.recordPath(), bothAccounts));
    QCOMPARE(session()->getSessionId(), "reader session");
    QVERIFY(stand.launch());
    QVERIFY(!liesInTheClear());
    QCOMPARE(FileUtil::getUserInfoDic(), bothAccounts);
}

void TestLoginRecord::whatDoesNotOpenIsAbsentAndStays()
{
    const SessionStand stand;
    const QString foreign = "sealed:" + BASE64::base64Encode(QByteArray(60, 'x'));
    QVERIFY(
        PropertyList::write(stand.recordPath(), QVariantMap{{"PASSWORD", foreign}, {"USERNAME", "reader"}}));
    QCOMPARE(FileUtil::getUserInfoDic().keys(), QStringList{"USERNAME"});
    QVERIFY(FileUtil::saveUserInfoToFile({{"LOGINSTATUS", "NO"}}));
    QCOMPARE(PropertyList::readDictionary(stand.recordPath()),
             QVariantMap({{"PASSWORD", foreign}, {"LOGINSTATUS", "NO"}}));
}

void TestLoginRecord::failedWritingIsTold()
{
    SessionStand stand;
    QVERIFY(QDir().mkpath(stand.recordPath())); // no file can take its place
    QVERIFY(!FileUtil::saveUserInfoToFile(bothAccounts));
    QVERIFY(stand.launch());
    QCOMPARE(stand.logins(), QStringList{"anonymous-register 1"});
    QVERIFY(stand.announced.isEmpty() && stand.pushUsers.isEmpty());
}

void TestLoginRecord::writersKeepEachOthersKeys()
{
    const SessionStand stand;
    std::vector<std::thread> writers;
    for (const QString name : {"a", "b", "c"})
        writers.emplace_back([name] {
            for (int number = 0; number < 5; ++number)
                FileUtil::changeUserInfo({{name + QString::number(number), "YES"}});
        });
    for (std::thread &writer : writers) writer.join();
    QCOMPARE(FileUtil::getUserInfoDic().size(), 15);
}

void TestLoginRecord::addressesComeFromTheConfiguration()
{
    Endpoints::setLocalPorts(7001, 7002);
    QCOMPARE(FileUtil::getURLAddressByKey("LOGINURL"), "http://login.localhost:7001/login");
    QCOMPARE(FileUtil::getURLAddressByKey("CONADDRESS"), "login.localhost");
    QCOMPARE(FileUtil::getURLAddressByKey("CONPORT"), "");
    QCOMPARE(FileUtil::getConfigInfo().value("CONPORT"), "7002");
    QVERIFY(!FileUtil::getPlaceHolderTextByKey("LoginAccountTextFieldPH").isEmpty());
    QVERIFY(FileUtil::getPlaceHolderTextByKey("unknown").isNull());

    for (const char *address : {"http://NEWS.localhost:7001/a", "https://wrc.localhost:7001"})
        QVERIFY2(Endpoints::isPlatform(QUrl(address)), address);
    for (const char *address :
         {"http://news.localhost:7003/", "http://news.localhost:7001@example.com/", "http://login.localhost/",
          "http://7002/", "ftp://news.localhost:7001/", "http://example.com/news.localhost:7001", "http:///"})
        QVERIFY2(!Endpoints::isPlatform(QUrl(address)), address);
}

void TestLoginRecord::faceStyleNamesPictures()
{
    session()->isUseCustomFaceStyle(true);
    QStringList suffixes{session()->faceStyleSuffix()};
    for (const int style : {1, 2, 3, 4, 7, -1}) {
        session()->customFaceStyle(style);
        suffixes.append(session()->faceStyleSuffix());
    }
    QCOMPARE(suffixes.join(' '), "custom red green blue black blue blue");
}

NEWS_TEST(TestLoginRecord)
#include "tst_loginrecord.moc"
