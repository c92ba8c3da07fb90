/*
 * Takes a new reader through the app, with a test platform at the other end that can be closed,
 * made to refuse credentials and asked which requests reached it. The tests look at both sides:
 * what the window shows, and what the session, the stored record or the platform holds afterwards.
 * The last test listens to the log instead of the platform.
 */
#include "Story.h"
#include "TestMain.h"

#include <core/service/NetEngine.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <session/LoginAndRegister.h>

namespace {

const QString headline = "望潮大桥今晨通车 两岸通勤缩短二十分钟";

} // namespace

// A newcomer starts the app for the first time and reads an article.
class TestFirstStart : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void withoutThePlatformTheAppOpensAndRegistersLater();
    void newcomerReadsAnArticle();
    void refusedCredentialIsRenewedOnce();
    void healthyRunLogsNothing();
};

void TestFirstStart::withoutThePlatformTheAppOpensAndRegistersLater()
{
    Story phone;
    phone.platform.close();
    phone.start();
    QVERIFY(phone->sees("网络连接失败啦！请连接网络"));
    phone->picture("offline");
    QVERIFY(!session()->isUserLogin());

    // The platform comes back on its former port, where the app already looks for it. Nothing here
    // prompts the app, so the long timeout leaves room for it to register again by itself.
    QVERIFY(phone.platform.listen(phone.platform.port()));
    QTRY_VERIFY_WITH_TIMEOUT(session()->isUserLogin(), 20'000);
    // Attempts made while the platform was closed never reached it, so one successful registration
    // counts as exactly one request.
    QCOMPARE(phone.platform.requests("anonymous-register").size(), 1);
}

void TestFirstStart::newcomerReadsAnArticle()
{
    Story phone;
    phone.start();
    QVERIFY(phone->sees(headline));
    phone->picture("home");
    QVERIFY(phone->tap(headline));
    QVERIFY(phone->sees("article page"));
    phone->picture("article");
    QVERIFY(phone->tap("back"));
    QVERIFY(phone->losesSight("article page"));
    QVERIFY(phone->sees(headline));

    QCOMPARE(phone.platform.requests("anonymous-register").size(), 1);
    const QVariantMap record = PropertyList::readDictionary(Files::documents() + "/userinfo.plist");
    QCOMPARE(record.keys(), QStringList({"ANONYMOUSLOGINSTATUS", "ANONYMOUSPASSWORD", "ANONYMOUSUSERACCOUNT",
                                         "ANONYMOUSUSERNAME", "AnonApplicationContext"}));
    // The stored password must not simply repeat the start of the account name. An empty account
    // fails here too, since any string starts with an empty one.
    QVERIFY(!record.value("ANONYMOUSPASSWORD")
                 .toString()
                 .startsWith(record.value("ANONYMOUSUSERACCOUNT").toString().left(6)));
}

void TestFirstStart::refusedCredentialIsRenewedOnce()
{
    Story phone;
    phone.start();
    QVERIFY(phone->sees(headline));
    const QString before = session()->getBase64CodedHttpAuthenticationHeader();
    phone.platform.expireSessions();
    // Forgetting the earlier requests makes the login count below cover just the renewal.
    phone.platform.forgetRequests();
    // The three calls go out before the event loop runs again, so all of them carry the expired
    // credential. One login has to serve the three.
    for (int call = 0; call < 3; ++call)
        NetEngine::sharedInstance()->v2newsQueryFirstPage("1", this, [](const BSAPIResponse &) {});
    QTRY_VERIFY(session()->getBase64CodedHttpAuthenticationHeader() != before);
    QCOMPARE(phone.platform.requests("login").size(), 1);
    int status = 0;
    NetEngine::sharedInstance()->gameGetNoPlayed(
        this, [&](const BSAPIResponse &response) { status = int(response.resStatusCode); });
    QTRY_COMPARE(status, 200);
    // A status of 200 alone would not show which credential was sent, so the header is compared
    // with the one the session holds now.
    QCOMPARE(phone.platform.requests("GetNoPlayedGames").last().header("ApplicationContext"),
             session()->getBase64CodedHttpAuthenticationHeader().toLatin1());
}

void TestFirstStart::healthyRunLogsNothing()
{
    // A message handler is a plain function pointer, so the lambda cannot capture anything. A
    // static list can be reached without a capture.
    static QStringList lines;
    const auto before =
        qInstallMessageHandler([](QtMsgType, const QMessageLogContext &context, const QString &line) {
            if (QByteArray(context.category).startsWith("news.")) lines += line;
        });
    // Puts the former handler back even when a check below leaves the function early. It is
    // declared before the phone and therefore runs after the phone is gone.
    const auto asBefore = qScopeGuard([before] { qInstallMessageHandler(before); });
    Story phone;
    phone.start();
    QVERIFY(phone->tap(headline) && phone->sees("article page") && phone->tap("back"));
    QVERIFY(phone->losesSight("article page"));
    QCOMPARE(lines.join(u'\n'), QString());
}

NEWS_TEST(TestFirstStart)
#include "tst_firststart.moc"
