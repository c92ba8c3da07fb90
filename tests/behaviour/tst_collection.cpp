#include "BehaviourStand.h"

#include <behaviour/records/SMEnBehaviourSession.h>
#include <core/state/Notifications.h>
#include <session/SilentLogin.h>

namespace {

using platform::Failure;

const QDateTime morning(QDate(2024, 5, 1), QTime(10, 20, 30));

QList<QJsonArray> places(const BehaviourStand &stand)
{
    QList<QJsonArray> lists;
    for (const platform::Request &request : stand.platform.requests("RecordUserLocationNew"))
        lists += platform::Unpacked::from(request.body, "behaviourLoations", "BehaviourLocationDTO").records;
    return lists;
}

// The position comes a second later.
void comeToTheFront()
{
    AppState::pretend(AppState::State::Active);
    Clock::advance(1'000);
    AppState::pretend(AppState::State::Background);
}

QString accountsOf(const BehaviourStand &stand)
{
    return stand.told(stand.sessionsWith("\"SessionType\" : 0"), "UserInfo", "KQAccount");
}

} // namespace

class TestCollection : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void recordsHaveTheirExactTexts();
    void bodiesUnpackToTheirEnvelopes();
    void platformRefusesWhatIsNotValid_data();
    void platformRefusesWhatIsNotValid();
    void deviceGoesOnceAndAppOnceAVersion();
    void missionFollowsTheServicesReturn();
    void loginTellsFourValuesAndNoMore_data();
    void loginTellsFourValuesAndNoMore();
    void missedLoginsFollowTheNextOne();
    void loginDuringAnUploadFollowsIt();
    void placesWaitForTheirHourOrAShare();
    void noPlaceWithoutUserOrPermission();
    void placeStoredDuringAnUploadStays();
    void afterALogoutPlacesAreTheDevices();
    void onlySettingsAreStoredAsSettings();
    void visitsGoWhenTheyAreEnough();
    void missingHostOnlyKeepsRecordsWaiting();
};

void TestCollection::recordsHaveTheirExactTexts()
{
    QCOMPARE(
        SMEnAppInfo().jsonString(),
        R"({"AppId" : "","AppSource" : "","AppVersion" : "","RecodeTime" : "","SessionId" : "","UserId" : ""})");
    QCOMPARE(SMEnBehaviourSession().jsonString(), R"({"SessionType" : 0,"ErrorMsg" : ""})");
    QCOMPARE(SMEnLocationList().jsonString(), R"({"BehaviourLocationDTO" : []})");

    SMEnUserInfo user;
    user.KQAccount = "阿\"%@\n";
    user.KMAccount = "never sent";
    SMEnBehaviourSession crash = SMEnBehaviourSession::InitWithAppInfo({}, {}, user, 0, "unused");
    crash.Exception = SMEnException(1, "a/b");
    QCOMPARE(crash.jsonString(),
             R"({"UserInfo" : {"KQAccount" : "阿\"%@\n","NetType" : "","SessionId" : "","UserId" : "",)"
             R"("UserType" : "","RecodeTime" : "","AppId" : ""},"SessionType" : 1,"ErrorMsg" : "a/b"})");

    struct Derived : SMEnAppInfo
    {
    };
    QCOMPARE(SMEnBehaviourSession::jsonStringWithSMEn(user), "{}");
    QCOMPARE(SMEnBehaviourSession::jsonStringWithSMEn(Derived()), "{}");
    QVERIFY(SMEnBehaviourSession::jsonStringWithSMEn(SMEnEquipmentInfo())
                .startsWith(R"({"EquipmentInfo" : {"AppId" : "","EquipmentModels" : "",)"));
    QCOMPARE(
        SMEnBehaviourFrequency::initWithJsonString(R"({"InterfaceFrequency":50,"LocationRecordTime":"2"})"),
        SMEnBehaviourFrequency({50, 2, 0}));
}

void TestCollection::bodiesUnpackToTheirEnvelopes()
{
    const BehaviourStand stand;
    SMEnBehaviourSessionList list = SMEnBehaviourSessionList::initWithTestValue();
    list.records += SMEnBehaviourSession();
    QVERIFY(list.jsonString().endsWith(R"("ErrorMsg" : ""},{"SessionType" : 0,"ErrorMsg" : ""}]})"));
    const QString body = list.jsonString_Gzip_Base64();
    QVERIFY(body.startsWith(R"({"behaviourSessions" : "H4sI)"));
    QCOMPARE(platform::Unpacked::from(body.toUtf8(), "behaviourSessions", "BehaviourSessionDTO").text,
             list.jsonString());
    QCOMPARE(QByteArray::fromBase64(list.jsonStringOfBase64().section('"', 3, 3).toLatin1()),
             list.jsonString());
}

void TestCollection::platformRefusesWhatIsNotValid_data()
{
    QTest::addColumn<QString>("body");
    const auto packed = [](const QString &text) { return WireText::packed(WireText::sessions, text); };
    const QByteArray whole = QByteArray::fromBase64(WireText::gzipBase64(R"({"BehaviourSessionDTO" : []})"));
    QTest::newRow("no text") << "{}";
    QTest::newRow("no Base64") << WireText::body(WireText::sessions, "a b");
    QTest::newRow("no gzip") << SMEnBehaviourSessionList().jsonStringOfBase64();
    QTest::newRow("cut off") << WireText::body(WireText::sessions, whole.chopped(3).toBase64());
    QTest::newRow("raw line break") << packed("{\"BehaviourSessionDTO\" : [{\"ErrorMsg\" : \"a\nb\"}]}");
    QTest::newRow("unknown escape") << packed("{\"BehaviourSessionDTO\" : [{\"ErrorMsg\" : \"a\\x\"}]}");
    QTest::newRow("another list") << packed(SMEnLocationList().jsonString());
}

void TestCollection::platformRefusesWhatIsNotValid()
{
    QFETCH(QString, body);
    BehaviourStand stand;
    int status = 0;
    const auto note = [&](const HttpReply &reply) { status = reply.status; };
    SMDCUtil::PostToServerWithInfoBody(body, &stand, note, note);
    QVERIFY(Phone::waitFor([&] { return status != 0; }));
    QCOMPARE(status, 400);
}

void TestCollection::deviceGoesOnceAndAppOnceAVersion()
{
    BehaviourStand stand;
    const auto devices = [&] {
        return stand.told(stand.sessionsWith("EquipmentInfo"), "EquipmentInfo", "RecodeTime");
    };
    const auto apps = [&] { return stand.told(stand.sessionsWith("AppInfo"), "AppInfo", "RecodeTime"); };
    Clock::stopAt(morning);
    stand.platform.fail("RecordUserLogin", {Failure::Status});
    QVERIFY(stand.start());
    QCOMPARE(devices() + '|' + apps(), "2024-05-01 10:20:30 +0000|"); // the app record waits for a user
    const platform::Request request = stand.platform.requests("RecordUserLogin").first();
    QCOMPARE(request.path, "/Zenvor.BZQ.WTZ.SV.BehaviourManagerSV.svc/RecordUserLogin");
    QCOMPARE(request.header("Content-Type") + request.header("ApplicationContext"), "application/json");
    QCOMPARE(stand.told(stand.sessionsWith("Equip"), "EquipmentInfo", "EquipmentScreenResolution"),
             "640X1136");

    SMDCUtil::SetUserID("7");
    for (const int day : {1, 2}) {
        Clock::stopAt(morning.addDays(day));
        if (day == 2) stand.platform.heal();
        QVERIFY(stand.start());
        QCOMPARE(devices() + '|' + apps(), "2024-05-01 10:20:30 +0000|2024-05-02 10:20:30 +0000");
    }
    QVERIFY(stand.start());
    QCOMPARE(devices() + apps(), "");
    QVERIFY(stand.start("1.1"));
    QCOMPARE(devices() + apps(), "2024-05-03 10:20:30 +0000");
    QVERIFY(stand.platform.console("behaviour").endsWith("version 1.1"));
}

void TestCollection::missionFollowsTheServicesReturn()
{
    BehaviourStand stand;
    stand.platform.close();
    QVERIFY(stand.start() && stand.platform.listen(stand.platform.port()));
    stand.platform.fail("RecordUserLogin", {Failure::Silence});
    QVERIFY(stand.isQuiet());
    SMDataCollectionApi::shareInstance().dispatchMissionWith(); // while the first is under way
    QVERIFY(stand.isQuiet());
    QCOMPARE(stand.sessionsWith("EquipmentInfo").size(), 1);
}

void TestCollection::loginTellsFourValuesAndNoMore_data()
{
    QTest::addColumn<QVariant>("given");
    QTest::addColumn<QString>("type");
    QTest::newRow("anonymous") << QVariant("1") << "1";
    QTest::newRow("a number") << QVariant(1) << "1";
    QTest::newRow("another") << QVariant("10") << "0";
    QTest::newRow("missing") << QVariant() << "0";
}

void TestCollection::loginTellsFourValuesAndNoMore()
{
    QFETCH(QVariant, given);
    QFETCH(QString, type);
    BehaviourStand stand;
    Clock::stopAt(morning);
    QVERIFY(stand.start());
    stand.platform.forgetRequests();
    stand.logIn("a\"", given);
    QVERIFY(Phone::waitFor([&] { return stand.waiting(CDEnUserInfo) == 0; }));
    const QByteArray body = stand.platform.requests("RecordUserLogin").first().body;
    QCOMPARE(
        platform::Unpacked::from(body, "behaviourSessions", "BehaviourSessionDTO").text,
        uR"({"BehaviourSessionDTO" : [{"AppInfo" : {"AppId" : "app","AppSource" : "zenvor.example",)"
        R"("AppVersion" : "1.0","RecodeTime" : "%1","SessionId" : "%2","UserId" : "id of a\""},)"
        R"("UserInfo" : {"KQAccount" : "a\"","NetType" : "WiFi","SessionId" : "%2","UserId" : "id of a\"",)"
        R"("UserType" : "%3","RecodeTime" : "%1","AppId" : "app"},"SessionType" : 0,"ErrorMsg" : ""}]})"_s
            .arg("2024-05-01 10:20:30 +0000", SMDataCollectionApi::GetAppUniqueID(), type));
}

void TestCollection::missedLoginsFollowTheNextOne()
{
    BehaviourStand stand;
    Clock::stopAt(morning);
    QVERIFY(stand.start());
    stand.platform.fail("RecordUserLogin", {Failure::Status});
    for (const char *account : {"a", "b"}) {
        stand.logIn(account);
        QVERIFY(stand.isQuiet());
        Clock::advance(1'000);
    }
    QCOMPARE(accountsOf(stand), "a|b a");

    stand.platform.heal();
    QVERIFY(stand.start("2.0"));
    stand.logIn("c");
    QVERIFY(Phone::waitFor([&] { return stand.waiting(CDEnUserInfo) + stand.waiting(CDEnAppInfo) == 0; }));
    QCOMPARE(accountsOf(stand), "c a b");
    QCOMPARE(stand.told(stand.sessionsWith("UserInfo"), "AppInfo", "AppVersion"), "2.0 1.0 1.0");
}

void TestCollection::loginDuringAnUploadFollowsIt()
{
    BehaviourStand stand;
    QVERIFY(stand.start());
    stand.logIn("a");
    stand.logIn("b");
    QVERIFY(Phone::waitFor([&] { return stand.waiting(CDEnUserInfo) == 0; }));
    QCOMPARE(accountsOf(stand), "a|b");
}

void TestCollection::placesWaitForTheirHourOrAShare()
{
    BehaviourStand stand;
    const auto times = [&] { return stand.told(places(stand), {}, "LocalTime").remove("2024-05-01 "); };
    const auto allWent = [&] { return Phone::waitFor([&] { return stand.waiting(CDEnLocation) == 0; }); };
    Clock::stopAt(morning);
    QVERIFY(stand.start());
    stand.logIn("a");
    comeToTheFront();
    QVERIFY(allWent());
    Clock::advance(10'000); // one position for each time in front
    comeToTheFront();
    QVERIFY(stand.isQuiet());
    QCOMPARE(times(), "10:20:31");
    const QJsonValue place = places(stand).first().first();
    QVERIFY(place["AccountId"] == "a" && place["Range"] == "0.0" &&
            place["InstallSource"] == "zenvor.example");
    QCOMPARE(place["Longitude"].toString().section('.', 1).size(), 6);

    Clock::advance(3'588'000);
    comeToTheFront();
    QVERIFY(allWent());
    comeToTheFront();
    for (int share = 0; share < 2; ++share)
        NotificationCenter::instance().post(Notifications::uploadLocationInfo);
    QVERIFY(allWent() && stand.isQuiet());
    QCOMPARE(times(), "10:20:31|10:20:42 11:20:31|11:20:32");
}

void TestCollection::noPlaceWithoutUserOrPermission()
{
    BehaviourStand stand;
    Clock::stopAt(morning);
    QVERIFY(stand.start());
    comeToTheFront();
    stand.logIn("a");
    using Permission = Location::Permission;
    for (const auto permission : {Permission::WhileInUse, Permission::Denied, Permission::ServicesOff}) {
        Location::setPermission(permission);
        comeToTheFront();
    }
    QCOMPARE(stand.waiting(CDEnLocation), 0);
    Location::setPermission(Permission::NotDetermined);
    comeToTheFront();
    QCOMPARE(stand.waiting(CDEnLocation), 1);
}

void TestCollection::placeStoredDuringAnUploadStays()
{
    BehaviourStand stand;
    Clock::stopAt(morning);
    QVERIFY(stand.start());
    stand.logIn("a");
    comeToTheFront();
    behaviourStore().insert({CDEnLocation, {{"localTime", "an earlier time"}}});
    QVERIFY(Phone::waitFor([&] { return stand.waiting(CDEnLocation) < 2; }));
    QCOMPARE(behaviourStore().first({CDEnLocation}).value_or(StoredObject())["localTime"], "an earlier time");
}

void TestCollection::afterALogoutPlacesAreTheDevices()
{
    BehaviourStand stand;
    QVERIFY(stand.start() && stand.launch());
    const QString device = session()->getUserID();
    SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ashu", "lanwan3");
    QVERIFY(Phone::waitFor([] { return SMDCUtil::GetKQAcount() == "ashu"; }) && stand.isQuiet());
    QVERIFY(session()->endOfficialLogin(false));
    stand.platform.forgetRequests();
    NotificationCenter::instance().post(Notifications::loginOut);
    Clock::stopAt(morning);
    comeToTheFront();
    QVERIFY(Phone::waitFor([&] { return !places(stand).isEmpty(); }));
    QCOMPARE(stand.told(places(stand), {}, "UserId"), device);
    QCOMPARE(stand.told(places(stand), {}, "AccountId"), GeneralUtil::anonymousAccount());
    QCOMPARE(SMDCUtil::GetUserType() + accountsOf(stand), "1");
}

void TestCollection::onlySettingsAreStoredAsSettings()
{
    BehaviourStand stand;
    UserDefaults::standard().set("SMEnBehaviourFrequency", "unreadable");
    QCOMPARE(SMDCUtil::GetSMEnBehaviourFrequency(), SMEnBehaviourFrequency({200, 1, 5}));
    stand.platform.console("behaviour hours 6");
    QVERIFY(stand.start());
    for (const char *reply : {"<html>", "{}", "7"}) {
        stand.platform.heal();
        stand.platform.fail("GetBehaviourFrequencyNew", {Failure::Body, 200, reply});
        QVERIFY(stand.start());
        QCOMPARE(SMDCUtil::GetSMEnBehaviourFrequency(), SMEnBehaviourFrequency({200, 6, 5}));
    }
}

void TestCollection::visitsGoWhenTheyAreEnough()
{
    BehaviourStand stand;
    const auto visits = [&] {
        QList<QJsonArray> lists;
        for (const platform::Request &request : stand.platform.requests("RecordUserBehaviour"))
            lists +=
                platform::Unpacked::from(request.body, "behaviourOperates", "BehaviourOperateDTO").records;
        return stand.told(lists, {}, "InterfaceOutTime");
    };
    SMDCUtil::SetSMEnBehaviourFrequency({-1});
    for (const char *time : {"2", "1"})
        behaviourStore().insert({CDEnBehaviourOperate, {{"interfaceOutTime", time}}});
    QCOMPARE(SMDCUtil::BehaviourOperateCountPLUS1(), 2);
    SMDCUtil::SetSMEnBehaviourFrequency({3});
    QCOMPARE(SMDCUtil::BehaviourOperateCountPLUS1(), 2);
    behaviourStore().insert({CDEnBehaviourOperate, {{"interfaceOutTime", "3"}}});
    QCOMPARE(SMDCUtil::BehaviourOperateCountPLUS1(), 3);
    QVERIFY(Phone::waitFor([] { return SMDCUtil::GetBehaviourOperateCount() == 0; }));
    SMDCUtil::SetSMEnBehaviourFrequency({0});
    SMDCUtil::BehaviourOperateCountPLUS1();
    QVERIFY(Phone::waitFor([&] { return visits() == "1 2 3|"; }));
}

void TestCollection::missingHostOnlyKeepsRecordsWaiting()
{
    BehaviourStand stand;
    QVariantMap hosts = Endpoints::propertyList("ipFile.plist");
    hosts.remove("api_host_wtz");
    Endpoints::replaceList("ipFile.plist", hosts);
    QVERIFY(stand.start());
    stand.logIn("a");
    QVERIFY(stand.isQuiet() && stand.platform.requests().isEmpty());
    QCOMPARE(stand.waiting(CDEnUserInfo), 1);
}

NEWS_TEST(TestCollection)
#include "tst_collection.moc"
