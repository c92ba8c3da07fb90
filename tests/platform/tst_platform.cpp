/*
 * Tests the platform as a whole from the client's side: sessions, ordered failures, routing,
 * paging, accounts, protection against foreign pages, and storage. A test starts a Platform,
 * listens, and sends requests with one or more Clients, which keep host and credential between
 * calls. The Platform object is also used directly, to order failures, count recorded requests or
 * read codes that a user would get by phone or mail. The last test runs two platforms in turn over
 * one folder.
 */
#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>
#include <platform/server/Services.h>

using platform::Failure;
using platform::Platform;

namespace {

// Gives an empty string if the answer has no such member.
QString userOf(const QJsonObject &login) { return login["ContextDTO"]["LoginUserID"].toString(); }

// The code that went out last, as the operator reads it.
QString lastCode(Platform &platform) { return platform.console("codes").section(' ', -1); }

// Where the portal's button "dashan" leads, for whoever opens the page like this.
QString portalChoice(Client &client, const QString &query)
{
    // Cuts the address out of the page text, from behind the button's href to the next quote.
    // Without the button the link is empty and the result is just "/phone/".
    const QString page = client.send("GET", "/phone/ThirdPartyJump.html?" + query).body;
    QString link = page.section("id=\"dashan\" href=\"", 1).section('"', 0, 0);
    // In HTML the "&" of an address is written "&amp;", which a browser would undo before
    // following it.
    return "/phone/" + link.replace("&amp;", "&");
}

} // namespace

class TestPlatform : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void sessions();
    void failures_data();
    void failures();
    void consoleOrdersFailures();
    void lostAnswerHasDoneItsWork();
    void lateAnswerComesWhenItIsSent();
    void closestRouteAnswers();
    void closedAndBack();
    void looseRequests();
    void pagesWithoutGapsOrTwins();
    void everyItemOpens();
    void accountsByCodes();
    void pagesFromOutsideStayOutside();
    void whatWasWrittenSurvivesARestart();
};

void TestPlatform::sessions()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    // This service answers a client that has never logged in.
    QCOMPARE(client.call("QueryFirstPartsAllV1").status, 200);

    // Registering the same device again gives the same user, and the device's name and password
    // also work as a login. Another device gets another user.
    const QString first = userOf(client.login("/anonymous-register", "AB12CD34@00:11", "AB12CD"));
    QVERIFY(!first.isEmpty());
    QCOMPARE(userOf(client.login("/anonymous-register", "AB12CD34@00:11", "AB12CD")), first);
    QCOMPARE(userOf(client.login("/login", "AB12CD34@00:11", "AB12CD")), first);
    QVERIFY(userOf(client.login("/anonymous-register", "EF56@00:11", "EF56@0")) != first);
    // Names of services are matched without regard to case, and the request is recorded under the
    // same service: with the call before the logins that makes 2.
    QCOMPARE(client.call("QUERYFIRSTPARTSALLV1").status, 200);
    QCOMPARE(platform.requests("QueryFirstPartsAllV1").size(), 2);

    platform.expireSessions();
    // A credential that has expired is refused, although the same service answered without a login
    // above. A failed login does not mend this, a correct one does.
    QCOMPARE(client.call("QueryFirstPartsAllV1").status, 401);
    QCOMPARE(client.login("/login", "13800000001", "wrong")["IsSuccess"], QJsonValue(false));
    QCOMPARE(client.call("QueryFirstPartsAllV1").status, 401);
    QVERIFY(client.login("/login", "13800000001", "lanwan1")["IsSuccess"].toBool());
    QCOMPARE(client.call("QueryFirstPartsAllV1").status, 200);
}

// One row per kind of failure, with the status and the exact bytes that the client must see.
// Status 0 stands for no answer at all.
void TestPlatform::failures_data()
{
    QTest::addColumn<Failure>("failure");
    QTest::addColumn<int>("status");
    QTest::addColumn<QByteArray>("body");
    QTest::newRow("status") << Failure{Failure::Status, 503} << 503 << QByteArray();
    QTest::newRow("no answer") << Failure{Failure::NoAnswer} << 0 << QByteArray();
    QTest::newRow("refusal") << Failure{Failure::Refusal} << 200 << QByteArray(R"({"IsSuccess":false})");
    QTest::newRow("with message") << Failure{Failure::RefusalWithMessage, 200, "稍后再试"} << 200
                                  << QByteArray(R"({"IsSuccess":false,"Message":"稍后再试"})");
    // The body is kept as bytes because this text is not UTF-8 and would not survive a comparison
    // as a QString.
    QTest::newRow("gb18030")
        << Failure{Failure::Gb18030} << 200
        << QByteArray("{\"IsSuccess\":false,\"Message\":\"\xce\xc4\xd5\xc2\xd2\xd1\xc9\xbe\xb3\xfd\"}");
}

void TestPlatform::failures()
{
    QFETCH(Failure, failure);
    QFETCH(int, status);
    QFETCH(QByteArray, body);
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    // The count of 1 lets the failure happen once. The next call gets the service's usual answer,
    // which for QueryRecommends is itself a refusal with a message.
    platform.fail("QueryRecommends", failure, 1);
    const Answer failed = client.call("QueryRecommends");
    QCOMPARE(failed.status, status);
    QCOMPARE(failed.body, body);
    // A request that was made to fail is recorded all the same.
    QCOMPARE(platform.requests("QueryRecommends").size(), 1);
    QCOMPARE(client.call("QueryRecommends").json()["Message"].toString(), "文章已删除");

    // "*" stands for every service, and without a count the failure lasts until heal().
    platform.fail("*", failure);
    QCOMPARE(client.call("GetNoPlayedGames").status, status);
    platform.heal();
    QCOMPARE(client.call("GetNoPlayedGames").status, 200);
}

void TestPlatform::consoleOrdersFailures()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    // Over HTTP the command is the part of the path after "/console/". The service may be written
    // in lower case, and the 2 ends the failure after two requests.
    QCOMPARE(client.send("POST", "/console/fail getnoplayedgames 503 2").status, 200);
    platform.console("fail QueryRecommends message:稍后再试");
    QCOMPARE(client.call("QueryRecommends").json()["Message"].toString(), "稍后再试");
    // Two ordered failures, then the service is back without heal().
    for (const int status : {503, 503, 200}) QCOMPARE(client.call("GetNoPlayedGames").status, status);
    platform.console("fail * html");
    QVERIFY(client.call("GetNoPlayedGames").body.contains("<html>"));
    // Three calls from the loop and the one answered by HTML; failed ones are included.
    QCOMPARE(client.send("POST", "/console/requests GetNoPlayedGames").body, "4");
}

void TestPlatform::lateAnswerComesWhenItIsSent()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    const Answer prompt = client.call("QueryRecommends");
    platform.fail("QueryRecommends", {Failure::Late});
    // Queued, so the late answer is sent from the event loop once the code that emitted the signal
    // has returned. It has to go out while call() below is still waiting for it.
    connect(
        &platform, &Platform::answered, &platform, [&] { platform.sendLateAnswers(); }, Qt::QueuedConnection);
    const Answer late = client.call("QueryRecommends");
    QCOMPARE(late.status, 200);
    // Late changes the time of the answer, not its content.
    QCOMPARE(late.body, prompt.body);
}

void TestPlatform::lostAnswerHasDoneItsWork()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    client.login("/login", "ashu", "lanwan3");
    // The article is found by search, so the test does not depend on a fixed id.
    const QJsonObject news{
        {"newsId", client.call("SearchNewsInfos", {{"keyWord", "灯塔"}}).news().first()["NewsId"]}};
    // In both cases the client gets no answer. With "none" the favourite was not stored, with
    // "lost" it was and just the reply is missing. "none" has to come first, because "lost" leaves
    // the favourite behind.
    for (const auto &[failure, isDone] : {std::pair{"none", "false"}, {"lost", "true"}}) {
        platform.console(u"fail AddAppFavorite "_s + failure);
        QCOMPARE(client.call("AddAppFavorite", news).status, 0);
        QCOMPARE(client.call("QueryFavorite", news).body, isDone);
    }
}

void TestPlatform::closestRouteAnswers()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    // Each route answers with its own text, so the body tells which one was chosen. Capturing the
    // pointer is enough, since the literals live as long as the program.
    for (const char *route :
         {"Leaf", "b/Leaf", "a/b/Leaf", "/b/Leaf", "a/*", "a/b/*", "one:/", "one:Leaf", "two:*"})
        platform.services().onOpen(route,
                                   [route](const platform::Call &) { return platform::Reply::plain(route); });
    Client client(platform);
    // The host is sent with a port, which must not disturb the match with names such as "one".
    const auto get = [&](const QByteArray &host, const QString &path) {
        client.host = host + ".localhost:80";
        return client.send("GET", path);
    };
    const QList<std::array<const char *, 3>> cases{
        {"any", "/x/leaf", "Leaf"},    {"any", "/x/b/Leaf", "b/Leaf"}, {"any", "/x/A/b/Leaf?q=1", "a/b/Leaf"},
        {"any", "/b/Leaf", "/b/Leaf"}, {"any", "/a/x/y", "a/*"},       {"any", "/a/b/y", "a/b/*"},
        {"one", "/?type=x", "one:/"},  {"one", "/b/Leaf", "one:Leaf"}, {"one", "/a/x", "a/*"},
        {"two", "/a/b/Leaf", "two:*"}, {"two", "/", "two:*"}};
    for (const auto &[host, path, route] : cases) QCOMPARE(get(host, path).body, route);
    // The bare path matches none of the routes that are open to any host.
    QCOMPARE(get("any", "/").status, 404);
    QVERIFY(get("partner", "/").body.contains("望潮书店"));
    // The root path can be made to fail like a named service, and this applies to the host "one"
    // as well.
    platform.console("fail / 503");
    QCOMPARE(get("one", "/").status, 503);
}

void TestPlatform::closedAndBack()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    QCOMPARE(client.call("GetNoPlayedGames").status, 200);
    platform.close();
    // A closed platform gives no answer, which the client reports as status 0.
    QCOMPARE(client.call("GetNoPlayedGames").status, 0);
    // port() still gives the number after close(), so the platform can return to the address its
    // clients know.
    const quint16 port = platform.port();
    QVERIFY(!Platform(QString()).listen(port)); // nobody takes its place
    QVERIFY(platform.listen(port));
    QCOMPARE(platform.port(), port);
    QCOMPARE(client.call("GetNoPlayedGames").status, 200);
}

void TestPlatform::looseRequests()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    const QString id =
        client.call("SearchNewsInfos", {{"keyWord", "灯塔"}}).news().first()["NewsId"].toString();
    // The member's name is in capitals and a comma stands before the closing brace. The request is
    // sent as text, because QJsonDocument would not write such JSON.
    const QByteArray body = R"({"NEWSID":")" + id.toUtf8() + R"(", "count": 1,})";
    // The doubled slash and the name in lower case must be accepted too.
    const Answer views = client.sendText("POST", "/NewsQuerySV.svc//INewsQuery/queryviewcount", body);
    QVERIFY(views.json()["Data"].toInt() > 0);
    // The record keeps the body byte for byte as it came, not as it was understood.
    QCOMPARE(platform.requests("QueryViewCount").first().body, body);
}

// Reads every column to its end as a reader does: pinned items stand on every page, all others on one.
void TestPlatform::pagesWithoutGapsOrTwins()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    int items = 0;
    QSet<int> layouts;
    for (const QJsonValue first : client.call("QueryFirstPartsAllV1").json()["Data"].toArray())
        for (const QJsonValue column :
             client.call("QueryFirstPage", {{"parentId", first["PartId"]}}).json()["Data"].toArray()) {
            layouts << column["OrderStatus"].toInt();
            QStringList seen;
            QSet<QString> pinned;
            // Pages of 7 make a column take several requests. newold is 0 for the first page and 1
            // for those that continue from datetime.
            QJsonObject body{{"partId", column["PartId"]}, {"count", 7}, {"newold", 0}};
            // Ends when a page brings no further item that is not pinned. Starting at -1 makes the
            // first page load even though seen is empty.
            for (qsizetype known = -1; known != seen.size();) {
                known = seen.size();
                for (const QJsonValue item : client.call("QueryParts", body).news()) {
                    // Pinned items come again on every page, so they go into a set. The others go
                    // into a list, where a repeated one stays visible.
                    if (item["OnTop"].toInt())
                        pinned << item["NewsId"].toString();
                    else
                        seen << item["NewsId"].toString(), body["datetime"] = item["CreatedDate"];
                }
                body["newold"] = 1;
            }
            // A set drops repeats, so equal sizes mean that no item came twice.
            QCOMPARE(QSet<QString>(seen.begin(), seen.end()).size(), seen.size());
            const qsizetype all =
                client.call("QueryParts", {{"partId", column["PartId"]}, {"count", 1000}}).news().size();
            // Together they must be as many as one large request returns; fewer would mean that
            // paging has skipped some.
            QCOMPARE(seen.size() + pinned.size(), all);
            items += int(all);
        }
    QVERIFY2(items >= 200, qPrintable(QString::number(items)));
    // The columns must show exactly these four layouts.
    QCOMPARE(layouts, QSet<int>({0, 2, 3, 4}));
}

void TestPlatform::everyItemOpens()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    qsizetype longest = 0;
    QSet<QString> titles;
    for (const QJsonValue first : client.call("QueryFirstPartsAllV1").json()["Data"].toArray())
        for (const QJsonValue column :
             client.call("QueryFirstPage", {{"parentId", first["PartId"]}}).json()["Data"].toArray())
            for (const QJsonValue item :
                 client.call("QueryParts", {{"partId", column["PartId"]}, {"count", 1000}}).news()) {
                const QString title = item["Title"].toString(), id = item["NewsId"].toString();
                // Titles must be unique across all columns, not just within one.
                QVERIFY2(!titles.contains(title), qPrintable(title));
                titles << title;
                const Answer page =
                    client.send("POST", "/NewsBrowse/GetNews?Id=" + id + "&addCount=1&needImage=1&appId=x");
                // The page has the title in escaped form, so a title with "<" or "&" is looked up
                // as it stands in HTML.
                QVERIFY2(page.status == 200 && page.body.contains(title.toHtmlEscaped().toUtf8()),
                         qPrintable(title));
                // "[[" in a finished page counts as an error.
                QVERIFY2(!page.body.contains("[["), qPrintable(title));
                // A commentCount of 0 must not return everything: 20 is the limit.
                QVERIFY(client.call("QueryAppNewsCommentsNew", {{"newsId", id}, {"commentCount", 0}})
                            .news()
                            .size() <= 20);
                longest = qMax(longest, page.body.size());
            }
    // At least one article must give a page of more than 3,000,000 bytes. Removing the last such
    // article makes the test fail.
    QVERIFY(longest > 3'000'000);
}

void TestPlatform::accountsByCodes()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    // Gets a picture code, reads it from the console and asks with it for a code to be sent to the
    // phone. The picture's code has to be read at once, because lastCode() returns the newest. If
    // no PNG came, the empty object counts as a failure.
    const auto sms = [&](const QString &phone, const QString &type) {
        const QByteArray picture = client.send("GET", "/picture-code").body;
        const QString code = lastCode(platform);
        const QJsonObject body{
            {"PicAuthCode", code}, {"AuthCode", ""}, {"NewAccount", phone}, {"GenAuthCodeType", type}};
        return picture.startsWith("\x89PNG")
                   ? client.send("POST", "/code-with-picture", {{"changeAccountDTO", body}}).json()
                   : QJsonObject();
    };
    // The password has a quote and a backslash, which must come through the JSON unchanged for the
    // login below to succeed.
    const auto registered = [&](const QString &code) {
        const QJsonObject user{
            {"Name", "13812345678"}, {"AccountType", "0"}, {"Password", "a\"b\\c"}, {"Id", "x"}};
        return client.send("POST", "/register-phone", {{"userInfoDTO", user}, {"authCode", code}})
            .json()["IsSuccess"]
            .toBool();
    };
    QVERIFY(sms("13812345678", "0")["IsSuccess"].toBool());
    const QString code = lastCode(platform);
    // A wrong code is refused and leaves the right one usable.
    QVERIFY(!registered("000"));
    QVERIFY(registered(code));
    QVERIFY(client.login("/login", "13812345678", "a\"b\\c")["IsSuccess"].toBool());
    // A number that is registered gets no second code for registering. Type "1", for a new
    // password, still works for it.
    QVERIFY(!sms("13812345678", "0")["IsSuccess"].toBool());

    QVERIFY(sms("13812345678", "1")["IsSuccess"].toBool());
    const QJsonObject reset{{"account", "13812345678"}, {"authCode", lastCode(platform)}, {"pwd", "newone1"}};
    QVERIFY(client.send("POST", "/reset-password", reset).json()["IsSuccess"].toBool());
    // The new password replaces the old one.
    QVERIFY(!client.login("/login", "13812345678", "a\"b\\c")["IsSuccess"].toBool());
    // The same request again fails, since a code is good for one use.
    QVERIFY(!client.send("POST", "/reset-password", reset).json()["IsSuccess"].toBool());

    QVERIFY(client
                .send("POST", "/register-email",
                      {{"emailRegDTO", QJsonObject{{"Account", "a@example.com"}, {"Password", "secret1"}}}})
                .json()["IsSuccess"]
                .toBool());
    // An account registered by mail cannot log in until its link has been opened.
    QVERIFY(!client.login("/login", "a@example.com", "secret1")["IsSuccess"].toBool());
    // The newest code is a whole address here. Its query is sent to the platform's own path.
    QCOMPARE(client.send("GET", "/confirm?" + QUrl(lastCode(platform)).query()).status, 200);
    QVERIFY(client.login("/login", "a@example.com", "secret1")["IsSuccess"].toBool());
}

// Any page can send a reader, and the credential of his web view, to any address.
void TestPlatform::pagesFromOutsideStayOutside()
{
    Platform platform{QString()};
    QVERIFY(platform.listen());
    Client client(platform);
    const QString user = userOf(client.login("/login", "ashu", "lanwan3"));
    // Console commands are not taken by GET, the method a page uses to load a picture.
    QCOMPARE(client.send("GET", "/console/gold ashu 50").status, 404); // as a picture's address
    client.host = "stranger.example:8088";                             // whose owner has led it here
    QCOMPARE(client.send("POST", "/console/gold ashu 50").status, 404);
    client.host = "wrc.localhost";
    // The host is the platform's own now, so what is left to refuse the request is that it comes
    // from a page.
    client.isPage = true;
    QCOMPARE(client.send("POST", "/console/gold ashu 50").status, 404);

    // An address put together by hand, with the right user id but not taken from the portal. It
    // fails even though ashu is logged in.
    const QString stranger = "/phone/ThirdPartyDone?wbtype=2&rbtype=1&name=dashan&userid=" + user;
    QVERIFY(client.send("GET", stranger).body.contains("&suc=0"));
    // Taken from the portal by the logged-in user, but not opened until the guest has tried.
    const QString choice = portalChoice(client, "rbtype=1&wbtype=2&userid=" + user);
    // The guest names ashu's id in the query without being logged in as ashu. The id alone binds
    // nothing.
    Client guest(platform);
    QVERIFY(
        guest.send("GET", portalChoice(guest, "rbtype=1&wbtype=2&userid=" + user)).body.contains("&suc=0"));
    // The link works for the user who got it, once. Opening it again is refused.
    QVERIFY(client.send("GET", choice).body.contains("&suc=1"));
    QVERIFY(client.send("GET", choice).body.contains("&suc=0"));
}

void TestPlatform::whatWasWrittenSurvivesARestart()
{
    const QTemporaryDir folder;
    // Declared outside the block, so that they outlast the first platform, which is gone before
    // the second opens the folder.
    QByteArray credential;
    QString newsId;
    {
        Platform platform(folder.path());
        QVERIFY(platform.listen());
        Client client(platform);
        client.login("/login", "ashu", "lanwan3");
        newsId = client.call("SearchNewsInfos", {{"keyWord", "灯塔"}}).news().first()["NewsId"].toString();
        // The "<" in the comment must come back as it was written, not escaped.
        const QJsonObject sent =
            client.call("SendCommentNew", {{"newId", newsId}, {"content", "a<b 好文"}, {"sendName", "阿树"}})
                .json();
        QVERIFY(sent["IsSuccess"].toBool());
        const QString id = sent["Data"]["CommentId"].toString();
        // An answer to the comment just written. The reply must name its writer by the sendName
        // given there.
        const QJsonObject answer{{"newId", newsId},
                                 {"content", "谢谢"},
                                 {"parentId", id},
                                 {"commentId", id},
                                 {"toUserId", sent["Data"]["UserId"]}};
        QCOMPARE(client.call("SendCommentNew", answer).json().value("Data")["ReplyUserName"].toString(),
                 "阿树");
        QVERIFY(client.call("AddAppFavorite", {{"newsId", newsId}}).json()["IsSuccess"].toBool());
        QVERIFY(client.send("GET", portalChoice(client, "rbtype=1&wbtype=2")).body.contains("&suc=1"));
        credential = client.credential;
    }
    Platform platform(folder.path());
    QVERIFY(platform.listen());
    Client client(platform);
    // No login follows: the credential from before the restart has to be enough for the user's
    // favourites and binding.
    client.credential = credential;
    const QJsonValue comment = client.call("QueryAppNewsCommentsNew", {{"newsId", newsId}}).news().first();
    QCOMPARE(comment["Content"].toString(), "a<b 好文");
    QCOMPARE(comment["ReplyComments"][0]["Content"].toString(), "谢谢");
    QCOMPARE(client.call("QueryFavorite", {{"newsId", newsId}}).body, "true");
    const QJsonArray favourites = client.call("GetAppFavorites", {{"fetchCount", 40}}).news();
    QCOMPARE(favourites.size(), 25 + 1); // this account has collected from the start
    // The newest favourite comes first.
    QCOMPARE(favourites.first()["NewsId"].toString(), newsId);
    // The body is an array, so the first binding is taken from it.
    const QJsonValue binding = QJsonDocument::fromJson(client.call("GetThirdBind").body)[0];
    QCOMPARE(binding["AccountType"].toInt(), 3);

    QFile file(folder.filePath("platform.json"));
    QVERIFY(file.open(QIODevice::ReadOnly));
    const QByteArray kept = file.readAll();
    // The password must not stand in the file as plain text.
    QVERIFY(!kept.contains("lanwan3"));
    // The credential is base64 around JSON. Its session id must not be in the file either,
    // although the session has survived. A missing id would fail here too, since contains() is
    // true for an empty text.
    QVERIFY(!kept.contains(
        QJsonDocument::fromJson(QByteArray::fromBase64(credential))["SessionID"].toString().toUtf8()));
}

NEWS_TEST(TestPlatform)
#include "tst_platform.moc"
