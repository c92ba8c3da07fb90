/*
 * Drives a Platform in the same process through console(), giving it command lines and checking
 * the text that comes back. Where the effect matters too, a Client logs in or calls a service over
 * HTTP, so a command counts as done when a user would see it. Those tests call listen() before
 * they make requests; help and publishing need no open port. The tests share no Platform, and the
 * last one runs several in turn over one folder to see what outlives a restart.
 */
#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>

using platform::Platform;

class TestConsole : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void helpGoesByTheme();
    void senselessLinesGetTheirUsage();
    void logNamesRefusalsAndAccounts();
    void pushedAccountsAreTrue();
    void pushedNewsTellsOfTheQuietMinute();
    void quitAnswersFirst();
    void switchesStayAsTheyWereLeft();
};

void TestConsole::helpGoesByTheme()
{
    // The braces matter: with round brackets around QString() this line would declare a function
    // instead of an object.
    Platform platform{QString()};
    const QString themes = platform.console("help");
    for (const char *word : {"accounts", "comments", "news", "publish", "quit"})
        QVERIFY2(themes.contains(word), word);
    // TITLE is part of a usage line, and those appear under a theme such as "help news", not in
    // the list of themes.
    QVERIFY(!themes.contains("TITLE"));
    QVERIFY(platform.console("help news").contains("publish TITLE"));
    QVERIFY(!platform.console("help news").contains("fail"));
    // A command that lacks its arguments answers with the ways to use it.
    QVERIFY(platform.console("push").contains("push comments NUMBER"));
    QVERIFY(platform.console("nonsense").startsWith("unknown"));
    // Extra spaces after the command and at the end are dropped, while the two spaces inside the
    // title survive.
    QCOMPARE(platform.console("publish  two  words "), "published: two  words");
}

void TestConsole::senselessLinesGetTheirUsage()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    // These lines begin with a known command but have too few, too many or unusable arguments.
    // Each must be refused as a whole, since the checks after the loop look for traces of them.
    for (const QString line : {"theme 9",
                               "theme",
                               "theme 2 3",
                               "version",
                               "version new",
                               "push comments abc",
                               "push comments -1",
                               "push mine",
                               "push account ashu",
                               "push upgrade",
                               "push nothing",
                               "fail Foo 500",
                               "fail login",
                               "fail login badly",
                               "fail login 42",
                               "fail login 500 often",
                               "pause 0",
                               "publish",
                               "gold",
                               "gold ashu -1",
                               "gold ashu many",
                               "quit now"}) {
        const QString answer = platform.console(line);
        // section() takes the first word, so "push comments abc" must be answered by a text that
        // begins with "usage:", a line break and "push".
        QVERIFY2(answer.startsWith("usage:\n" + line.section(' ', 0, 0)), qPrintable(line + " → " + answer));
    }
    Client client(platform);
    // A login that works shows that none of the "fail login" lines has taken hold; the missing
    // FaceStyle below shows the same for the "theme" lines.
    QVERIFY(client.login("/login", "ashu", "lanwan3")["IsSuccess"].toBool());
    QVERIFY(!client.call("GetNewAppFaceAndStartImg").json().value("Data").toObject().contains("FaceStyle"));
}

void TestConsole::logNamesRefusalsAndAccounts()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    QStringList log;
    connect(&platform, &Platform::logged, this, [&](const QString &line) { log << line; });
    Client client(platform);
    client.login("/login", "ye@example.com", "wrong");
    client.login("/login", "ye@example.com", "lanwan2");
    // The picture is fetched but has no entry in the expected log.
    client.send("GET", "/picture/sea-1/8x8.jpg");
    client.call("change-trade-password", {{"oldPwd", "wrong"}});
    const QString guest =
        client.login("/anonymous-register", "AB@00", "AB").value("ContextDTO")["LoginUserID"].toString();
    client.call("GetNoPlayedGames");
    // The whole list is compared, so an additional line or another order fails as well.
    QCOMPARE(log, QStringList({"login 200 refused: 账号或密码错误", "login 200",
                               "change-trade-password 200 ye@example.com refused: 原交易密码错误",
                               "anonymous-register 200 ye@example.com",
                               "GetNoPlayedGames 200 guest-" + guest.left(8)}));
}

void TestConsole::pushedAccountsAreTrue()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    // A real login decides whether the console told the truth, whatever its answer said.
    const auto logsIn = [&](const char *name, const char *password) {
        return client.login("/login", name, password)["IsSuccess"].toBool();
    };
    QVERIFY(platform.console("push account new@example.com secret1").startsWith("sent"));
    QVERIFY(logsIn("new@example.com", "secret1"));
    // A name that is taken is refused, and the login after it shows that the old password has not
    // been replaced.
    QVERIFY(platform.console("push account ashu secret1").startsWith("refused"));
    QVERIFY(logsIn("ashu", "lanwan3"));
    QVERIFY(platform.console("push password nobody secret2").startsWith("refused"));
    QVERIFY(platform.console("push password ashu secret2").startsWith("sent"));
    QVERIFY(logsIn("ashu", "secret2"));
}

void TestConsole::pushedNewsTellsOfTheQuietMinute()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    // Nobody has logged in yet, so there is no one to send to.
    QCOMPARE(platform.console("push news"), "sent to 0 users");
    // The Client is gone at the end of this statement, but its user still counts for the next
    // push.
    Client(platform).login("/login", "ashu", "lanwan3");
    QVERIFY(platform.console("push news").contains("may hold the alert back"));
}

void TestConsole::quitAnswersFirst()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    const QSignalSpy wanted(&platform, &Platform::quitWanted);
    // close() runs as soon as the signal is emitted. If that happened before the answer was sent,
    // the client below would not get its "goodbye".
    connect(&platform, &Platform::quitWanted, &platform, &Platform::close);
    QCOMPARE(Client(platform).send("POST", "/console/quit").body, "goodbye");
    // The signal may come after the client has its answer, so the test waits for it.
    QTRY_COMPARE(wanted.size(), 1);
}

void TestConsole::switchesStayAsTheyWereLeft()
{
    const QTemporaryDir folder;
    // Builds a new Platform over the same folder at each call, as a restart would, and returns how
    // many offers the service then gives. The comparisons below therefore depend on their order.
    const auto offersAfter = [&](const QStringList &lines) {
        Platform platform(folder.path());
        platform.listen();
        // This start value gives way to a switch that was set earlier: after "ads  off" the third
        // call still finds 0 offers although it begins with "ads on".
        platform.beginWith("ads on");
        for (const QString &line : lines) platform.console(line);
        const QJsonObject headline{{"dto", QJsonObject{{"ProductType", 1}, {"ADNum", 1}}}};
        return QJsonDocument::fromJson(Client(platform).call("GetBiddingAD", headline).body).array().size();
    };
    // "ads" alone and the misspelt "ads of" leave the switch as it is, here on and two lines below
    // off.
    QCOMPARE(offersAfter({"ads", "ads of"}), 1);
    QCOMPARE(offersAfter({"ads  off"}), 0);
    QCOMPARE(offersAfter({"ads", "ads of"}), 0);
    QCOMPARE(offersAfter({"ads on"}), 1);
    QCOMPARE(offersAfter({}), 1);
}

// The class with Q_OBJECT is declared in a source file, so the moc output has to be included after
// it.
NEWS_TEST(TestConsole)
#include "tst_console.moc"
