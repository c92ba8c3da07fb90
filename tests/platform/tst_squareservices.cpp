// The square's services: paging, who may do what, and what outlasts a restart.
#include "Client.h"
#include "TestMain.h"

#include <QTemporaryDir>
#include <QTest>
#include <platform/accounts/People.h>
#include <platform/square/Posts.h>

using namespace platform;

namespace {

// A client that logs in at once. Its helpers unpack the different reply shapes, and none of them
// checks for errors: a refused call shows up as an empty, undefined or false result.
struct Member : Client
{
    Member(Platform &platform, const QString &account, const QString &password) : Client(platform)
    {
        login("/login", account, password);
    }
    // For functions that answer with a bare array; a reply of another shape gives an empty one.
    QJsonArray list(const QString &function, const QJsonObject &body = {})
    {
        return QJsonDocument::fromJson(call(function, body).body).array();
    }
    // Pager 1 continues after the page that packet came from; pager 0 asks for the newest posts.
    QJsonObject feed(int pager = 0, const QJsonValue &packet = "")
    {
        const QJsonObject param{{"KQSInfoPager", pager}};
        return call("GetAllKQSInfo", {{"param", param}, {"packet", packet}}).json();
    }
    // Gives the new post's Id, or an undefined value when the reply has none, which is how a test
    // recognizes a refusal.
    QJsonValue publish(const QString &text)
    {
        return call("AddKQSPicText", {{"Content", text}}).json().value("Data")["Id"];
    }
    // The body is taken by value because the post's id is written into it, replacing a KQSInfoId
    // already there. A reply without IsSuccess counts as false.
    bool does(const QString &function, const QJsonValue &post, QJsonObject body = {})
    {
        body["KQSInfoId"] = post;
        return call(function, body).json().value("IsSuccess").toBool();
    }
    QJsonObject post(const QJsonValue &id) { return call("GetKQSInfoById", {{"KQSInfoId", id}}).json(); }
};

} // namespace

class TestSquareServices : public NewsTest
{
    Q_OBJECT

private Q_SLOTS:
    void theFeedTellsEachPostOnceAlsoWhenNewOnesComeIn()
    {
        Platform platform({});
        QVERIFY(platform.listen());
        Member reader(platform, "ashu", "lanwan3");
        // Counted before the console adds a post, so the paging below must come to this number
        // without the newcomer.
        const qsizetype all = platform.world().the<Posts>().all().size();
        QStringList seen;
        QJsonObject page = reader.feed();
        QVERIFY(page["Clear"].toBool());
        platform.console("square post 刚刚写的");
        // Each page's Packet fetches the next page, and an empty page ends the walk. The new post
        // was written after the first page was read and must not shift the later ones.
        while (!page["Data"].toArray().isEmpty()) {
            for (const QJsonValue post : page["Data"].toArray()) {
                seen << post["Id"].toString();
                // Where a post says it has more comments, the page carries exactly five of them.
                if (post["hasMoreComment"].toBool()) QCOMPARE(post["Comment"].toArray().size(), 5);
            }
            page = reader.feed(1, page["Packet"]);
            QVERIFY(!page["Clear"].toBool());
        }
        QCOMPARE(seen.size(), all);
        // The right total could hide one post told twice and another left out, so duplicates are
        // ruled out too.
        QCOMPARE(seen.removeDuplicates(), 0);
        // Asking again at the end gives the same reply, Packet included, so a reader can repeat it
        // without losing the place.
        QCOMPARE(reader.feed(1, page["Packet"]), page);
        QCOMPARE(reader.feed(0, page["Packet"]).value("Data")[0]["Content"], "刚刚写的");
    }

    void aUsersPagesSkipNoPostOfTheSameMillisecond()
    {
        Platform platform({});
        QVERIFY(platform.listen());
        Member reader(platform, "ashu", "lanwan3");
        // Three posts share one millisecond, so time alone can't tell where a page ended; LastId
        // has to decide.
        for (const char *id : {"a", "b", "c"})
            platform.world().the<Posts>().add({id, "twin", 1'500'000'000'000, {}});
        const auto idsFrom = [&](const QString &time, const QString &last, int pager) {
            QString ids;
            const QJsonObject param{
                {"KQSInfoTime", time}, {"LastId", last}, {"KQSInfoPager", pager}, {"PageCount", 2}};
            for (const QJsonValue post :
                 reader.list("GetKQSInfoByUser", {{"UserId", "twin"}, {"param", param}}))
                ids += post["Id"].toString();
            return ids;
        };
        // With pages of two, pager 0 gives posts newer than the given place and pager 1 older
        // ones. From an early time come c and b; older than b is a; newer than b is c.
        QCOMPARE(idsFrom("/Date(3600000+0800)/", "00000000-0000-0000-0000-000000000000", 0), "cb");
        QCOMPARE(idsFrom("/Date(1500000000000+0800)/", "b", 1), "a");
        QCOMPARE(idsFrom("/Date(1500000000000+0800)/", "b", 0), "c");
    }

    void theCredentialSaysWhoActs()
    {
        Platform platform({});
        QVERIFY(platform.listen());
        Member author(platform, "ashu", "lanwan3"), other(platform, "ye@example.com", "lanwan2");
        // The account exists but the password is wrong, so this member acts without a login.
        Member nobody(platform, "ashu", "wrong");
        const QByteArray authorId = personIdOf("阿树").toUtf8();
        const QJsonValue post = author.publish("江边的#新话题#");

        QVERIFY(nobody.publish("我也来").isUndefined());
        // A UserId in the body must not stand in for the login, whether for supporting here or for
        // deleting below.
        QVERIFY(!nobody.does("AddSupport", post, {{"UserId", personIdOf("叶清欢")}}));
        QVERIFY(!other.does("DelKQSInfo", post, {{"UserId", personIdOf("阿树")}}));
        QVERIFY(!other.does("AddSupport", "no such post"));

        // Supporting twice succeeds both times, yet the post lists one supporter afterwards.
        QVERIFY(other.does("AddSupport", post) && other.does("AddSupport", post));
        QVERIFY(author.does("AddComment", post, {{"CometContent", "谢谢"}}));
        QCOMPARE(author.post(post)["Support"].toArray().size(), 1);
        QCOMPARE(author.post(post).value("Support")[0]["UserName"], "叶清欢");
        // Two supports by the other member and the author's own comment leave a single notice
        // waiting for the author.
        QCOMPARE(platform.push().waiting(authorId), 1);
        QCOMPARE(author.list("GetHotTopic").last().toObject()["Topic"], "#新话题#");

        QVERIFY(other.does("DelSupport", post));
        QVERIFY(author.post(post)["Support"].toArray().isEmpty());
        QVERIFY(author.does("DelKQSInfo", post));
        QCOMPARE(author.call("GetKQSInfoById", {{"KQSInfoId", post}}).body, "null");
    }

    void whatAReaderSharesIsALinkPost()
    {
        Platform platform{QString()};
        QVERIFY(platform.listen());
        Member reader(platform, "ashu", "lanwan3");
        const QJsonObject link{{"Title", "港口\"开放日\""},
                               {"Content", "周六"},
                               {"SmPhotoUrl", "http://a/1.jpg"},
                               {"ShareUrl", "http://a/1"}};
        // Source goes into a copy, so that link keeps just the fields expected back inside Data.
        QJsonObject shared = link;
        shared["Source"] = "3";
        QVERIFY(reader.does("AddPicFromUrl", "shared", shared));

        const QJsonObject post = reader.feed().value("Data")[0].toObject();
        // The caller chose the id "shared" and the post keeps it. Source was sent as the text "3"
        // and comes back as a number.
        QVERIFY(post["Id"] == "shared" && post["UserName"] == "阿树" && post["Source"] == 3);
        // Data is a string that itself holds JSON, so it is parsed a second time. The quotes in
        // the title test the escaping.
        const QJsonObject data = QJsonDocument::fromJson(post["Data"].toString().toUtf8()).object();
        for (const QString &key : link.keys()) QCOMPARE(data[key], link[key]);
        QVERIFY(reader.does("DelKQSInfo", "shared") && reader.post("shared").isEmpty());
    }

    void eachAppHasAForumOfItsOwn()
    {
        Platform platform{QString()};
        QVERIFY(platform.listen());
        Member reader(platform, "ashu", "lanwan3");
        const auto newest = [&](const QString &app) {
            // A forum without posts gives an empty object, because first() on an empty QJsonArray
            // is an undefined value.
            return reader.call("GetAppKQSInfo", {{"appId", app}}).json()["Data"].toArray().first().toObject();
        };
        QVERIFY(newest("harbor").isEmpty());
        // Here the fields are wrapped in "dto", whereas publish() sends them unwrapped; both forms
        // must work.
        reader.call("AddKQSPicText", {{"dto", QJsonObject{{"AppId", "harbor"}, {"Content", "港口的早晨"}}}});
        QCOMPARE(newest("harbor")["Content"], "港口的早晨");
        QVERIFY(reader.does("AddPicFromUrl", "shared",
                            {{"AppId", "harbor"}, {"AppName", "港口新闻"}, {"Title", "开放日"}}));
        QVERIFY(newest("harbor")["Id"] == "shared" && newest("harbor")["AppName"] == "港口新闻");
        QVERIFY(reader.does("AddComment", "shared", {{"AppId", "harbor"}, {"CometContent", "一起去"}}));
        QCOMPARE(newest("harbor").value("Comment")[0]["AppId"], "harbor"); // where its writer is met

        const QString own = squareAppFacts(platform.world(), "own")["AppId"].toString();
        // Published without an AppId, the post belongs to the platform's own app and leaves the
        // harbor forum's newest post as it was.
        const QJsonValue post = reader.publish("江边");
        QVERIFY(newest(own)["Id"] == post && newest("harbor")["Id"] == "shared");
    }

    void whatPeopleWroteOutlastsARestart()
    {
        const QTemporaryDir folder;
        QJsonValue own, given;
        {
            Platform platform(folder.path());
            QVERIFY(platform.listen());
            Member author(platform, "ashu", "lanwan3");
            // Read before anything is published, so this is a post the platform already had. A
            // comment on such a post must be kept as well.
            given = author.feed().value("Data")[0]["Id"];
            own = author.publish("留下来");
            QVERIFY(author.does("AddComment", given, {{"CometContent", "x<y"}}));
        }
        Platform platform(folder.path());
        QVERIFY(platform.listen());
        Member reader(platform, "ye@example.com", "lanwan2");
        QCOMPARE(reader.post(own)["UserName"], "阿树");
        // The text comes back with its plain < sign, not escaped for HTML.
        QCOMPARE(reader.post(given)["Comment"].toArray().last().toObject()["CometContent"], "x<y");
    }
};

NEWS_TEST(TestSquareServices)
#include "tst_squareservices.moc"
