#include "Phone.h"
#include "SessionStand.h"
#include "TestMain.h"

#include <list>
#include <session/ServiceLibrary.h>

using platform::Failure;

namespace {

LibraryReply replyTo(const LibraryCall &call)
{
    QObject receiver;
    std::optional<LibraryReply> answer;
    call.send(&receiver, [&](const LibraryReply &reply) { answer = reply; });
    if (answer || !Phone::waitFor([&] { return answer.has_value(); }))
        qFatal("an answer comes once, and later");
    return *answer;
}

} // namespace

// How the feature libraries find their services, and what counts as an answer.
class TestServiceLibrary : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void addressesStandInTheEnvironment();
    void credentialGoesToTheListsHostsOnly();
    void anExpiredSessionIsRenewedWhoeverAsks();
    void aPaymentIsSentOnceWhateverBecomesOfTheLogin();
    void statusDecidesWhatCounts();
    void onlyACodeThatIsThereIsZero();
};

void TestServiceLibrary::addressesStandInTheEnvironment()
{
    using namespace ServiceLibraries;
    Endpoints::setLocalPorts(80);
    Endpoints::replaceList(
        "ipFile.plist",
        {{"api_header", "https://"}, {"api_environment", "test"}, {"api_host_wrc", "shop.example"}});
    Endpoints::replaceList(coins.list,
                           {{"a", "coins.example/Get"}, {"b", ""}, {"c", "(null)"}, {"d", "<null>"}});
    Endpoints::replaceList(advertising.list,
                           {{"a", "HTTP://ads.example/Get"}, {"b", "https://other.example/Get"}});
    QCOMPARE(coins.getURLAddressByKey("a"), "https://testcoins.example/Get");
    QCOMPARE(advertising.getURLAddressByKey("a"), "HTTP://testads.example/Get");
    for (const char *key : {"b", "c", "d", "absent"})
        QVERIFY2(coins.getURLAddressByKey(key).isEmpty() && advertising.getURLAddressByKey(key).isEmpty(),
                 key);
    QVERIFY(ServiceLibrary{"missing.plist"_L1}.getURLAddressByKey("a").isEmpty());

    for (const char *address : {"https://testcoins.example/", "http://testads.example/page",
                                "http://testshop.example/", "http://shop.example/"})
        QVERIFY2(Endpoints::isPlatform(QUrl(address)), address);
    for (const char *address :
         {"http://coins.example/", "http://testcoins.example:81/", "https://testother.example/"})
        QVERIFY2(!Endpoints::isPlatform(QUrl(address)), address);
}

void TestServiceLibrary::credentialGoesToTheListsHostsOnly()
{
    SessionStand stand;
    QVERIFY(stand.launch());
    Endpoints::replaceList(ServiceLibraries::payment.list, {{"Key", "desk.localhost:{port}/Ask"}});
    const QString address = ServiceLibraries::payment.getURLAddressByKey("Key");
    replyTo({.address = address, .body = "{\"名\":1,}", .headers = {{"User-Agent", "zenvo"}}});
    replyTo({.address = address, .withCredential = false});
    replyTo({.address = QString(address).replace("desk", "cashier")});

    const QList<platform::Request> sent = stand.platform.requests("Ask");
    QCOMPARE(sent.size(), 3);
    QVERIFY(!sent[0].header("ApplicationContext").isEmpty());
    QCOMPARE(sent[0].body, "{\"名\":1,}");
    QCOMPARE(sent[0].header("User-Agent"), "zenvo");
    QVERIFY(sent[1].header("ApplicationContext").isEmpty() && sent[2].header("ApplicationContext").isEmpty());
}

void TestServiceLibrary::anExpiredSessionIsRenewedWhoeverAsks()
{
    SessionStand stand;
    QVERIFY(stand.launch());
    stand.platform.expireSessions();
    stand.platform.forgetRequests();
    const LibraryCall call{Endpoints::base("news") + "/GetNoPlayedGames", "{}"};
    QCOMPARE(replyTo(call).status, 200);
    QCOMPARE(stand.platform.requests("login").size(), 1);

    // Many at once share one login, and those that nobody waits for any more do not go out again.
    stand.platform.fail("login", {Failure::Late}, 1);
    stand.platform.expireSessions();
    stand.platform.forgetRequests();
    std::list<QObject> screens(12);
    QList<int> answers;
    for (QObject &screen : screens)
        call.send(&screen, [&](const LibraryReply &reply) { answers += reply.status; });
    const auto calls = [&] { return stand.platform.requests("GetNoPlayedGames").size(); };
    QTRY_COMPARE(calls(), 12);
    QTRY_COMPARE(stand.platform.requests("login").size(), 1);
    HttpClient::instance().cancel(&screens.front());
    screens.resize(4);
    stand.platform.sendLateAnswers();
    QTRY_COMPARE(answers, QList<int>(3, 200));
    QVERIFY(calls() == 12 + 3 && stand.platform.requests("login").size() == 1);

    stand.platform.fail("login", {Failure::Refusal});
    stand.platform.expireSessions();
    QCOMPARE(replyTo(call).status, 401);
}

void TestServiceLibrary::aPaymentIsSentOnceWhateverBecomesOfTheLogin()
{
    SessionStand stand;
    QVERIFY(stand.launch());
    const LibraryCall payment{
        .address = Endpoints::base("news") + "/GetNoPlayedGames", .body = "{}", .once = true};
    for (const bool userChanges : {false, true}) {
        stand.platform.fail("login", {Failure::Late}, 1);
        stand.platform.expireSessions();
        stand.platform.forgetRequests();
        QObject stays;
        auto leaves = std::make_unique<QObject>();
        QList<int> answers;
        for (QObject *screen : {&stays, leaves.get()})
            payment.send(screen, [&](const LibraryReply &reply) { answers += reply.status; });
        const auto payments = [&] { return stand.platform.requests("GetNoPlayedGames").size(); };
        QTRY_VERIFY(payments() == 2 && stand.platform.requests("login").size() == 1);
        leaves.reset();
        if (userChanges) HttpClient::instance().userHasChanged();
        QVERIFY(answers.isEmpty());
        stand.platform.sendLateAnswers();
        QTRY_COMPARE(answers, QList<int>{401});
        QCOMPARE(payments(), 2);
    }
}

void TestServiceLibrary::statusDecidesWhatCounts()
{
    SessionStand stand;
    LibraryCall call{.address = Endpoints::base("news") + "/Ask", .withCredential = false};
    stand.platform.fail("Ask", {Failure::Body, 201, "[1]"});
    QVERIFY(!replyTo(call).arrived());
    call.accepts = LibraryCall::Accepts::AnyStatus;
    QVERIFY(replyTo(call).json().isArray());

    stand.platform.fail("Ask", {Failure::Silence});
    call.timeout = 50;
    QCOMPARE(replyTo(call).status, 0);

    stand.platform.forgetRequests();
    QVERIFY(!replyTo({}).arrived());
    QVERIFY(stand.platform.requests().isEmpty());
}

void TestServiceLibrary::onlyACodeThatIsThereIsZero()
{
    for (const char *reply : {R"({"Code":0})", R"({"Code":"0"})"})
        QVERIFY2((LibraryReply{200, reply}.hasCodeZero()), reply);
    for (const char *reply : {"{}", R"({"Code":null})", R"({"Code":""})", R"({"Code":false})",
                              R"({"Code":"0x"})", R"({"Code":0.5})", "[0]", "0", "<html>0</html>", ""})
        QVERIFY2(!(LibraryReply{200, reply}.code()), reply);
    QCOMPARE((LibraryReply{200, R"({"Code":-1})"}.code()), -1);
}

NEWS_TEST(TestServiceLibrary)
#include "tst_servicelibrary.moc"
