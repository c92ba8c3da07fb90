// What the platform knows of one user's comments and favourites.
#include "Client.h"
#include "TestMain.h"

#include <QSet>
#include <QTest>
#include <platform/server/Values.h>

using namespace platform;

namespace {

// One logged-in user with a client of his own. Entries travel between writers as the JSON the
// platform sent: what one has read, another can answer or try to remove.
struct Writer
{
    Writer(Platform &platform, const QString &account, const QString &password) : client(platform)
    {
        client.login("/login", account, password);
    }
    // Fetches up to 20 articles, each with the user's comments on it. Passing the CommentTime of
    // the last row gives the page after it; without it the newest page comes.
    QJsonValue page(const QString &olderThan = {})
    {
        return client.call("QueryAppMyComments", {{"fetchCount", "20"}, {"datetime", olderThan}})
            .json()
            .value("Data");
    }
    // Asks the platform again at each call, so it shows the state after the latest change.
    QJsonValue firstRow() { return page()["NewsList"][0]; }
    int count() { return page()["CommentCount"].toInt(); }
    // Names the entry itself as both comment and parent, even if the entry is a reply. Finding the
    // comment at the top of the thread is left to the platform.
    QJsonValue answer(const QJsonValue &entry, const QString &text)
    {
        const QJsonObject body{{"newId", entry["NewsId"]},
                               {"content", text},
                               {"commentId", entry["CommentId"]},
                               {"parentId", entry["CommentId"]},
                               {"toUserId", entry["UserId"]}};
        return client.call("SendCommentNew", body).json().value("Data");
    }
    // Sends the id of the entry's writer, not of the caller. The platform must therefore judge by
    // the login, or anyone could delete with the right id.
    QJsonObject remove(const QJsonValue &entry)
    {
        return client.call("DeleteComments", {{"commentId", entry["CommentId"]}, {"userId", entry["UserId"]}})
            .json();
    }
    // Fetches the discussion under a row's article, up to 100 comments.
    QJsonObject below(const QJsonValue &row)
    {
        return client.call("QueryAppNewsCommentsNew", {{"newsId", row["NewsId"]}, {"commentCount", 100}})
            .json();
    }

    Client client;
};

} // namespace

class TestOwnComments : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void pagesHoldWhatStandsUnderTheArticles()
    {
        Platform platform{QString()};
        QVERIFY(platform.listen());
        Writer ashu(platform, "ashu", "lanwan3");
        QJsonArray rows = ashu.page()["NewsList"].toArray();
        QCOMPARE(rows.size(), 20);
        // The second page is appended to the first, so the checks below run over both.
        for (const QJsonValue row : ashu.page(rows.last()["CommentTime"].toString())["NewsList"].toArray())
            rows << row;
        QSet<QString> articles;
        int comments = 0;
        for (const QJsonValue row : std::as_const(rows)) {
            articles << row["NewsId"].toString();
            const QJsonArray all = ashu.below(row).value("NewsInfoDTOs").toArray();
            int entries = 0;
            // A comment counts as one and its replies on top: with two replies it adds 3.
            for (const QJsonValue comment : all) entries += 1 + comment["ReplyCount"].toInt();
            QCOMPARE(row["CommentCount"].toInt(), entries);
            // contains() compares whole values, so a comment in the user's list counts only if it
            // equals the one under the article in every member.
            for (const QJsonValue comment : row["NewsInfoDTOs"].toArray()) comments += all.contains(comment);
        }
        // A set drops repeats, so an article that stood on both pages would make this number too
        // small.
        QCOMPARE(articles.size(), 31);
        QCOMPARE(comments, ashu.count());
        QCOMPARE(ashu.client.call("QueryFavoriteCount").json().value("Data"), 25);

        Writer newcomer(platform, "13800000001", "lanwan1");
        // A user without comments gets 0 and an empty list, not null.
        QCOMPARE(newcomer.page(), QJsonObject({{"CommentCount", 0}, {"NewsList", QJsonArray()}}));
        QCOMPARE(newcomer.client.call("QueryFavoriteCount").json().value("Data"), 0);
    }

    void replyToAnotherIsOwnAndCanBeAnswered()
    {
        Platform platform{QString()};
        QVERIFY(platform.listen());
        Writer ashu(platform, "ashu", "lanwan3"), ye(platform, "ye@example.com", "lanwan2");
        // Row 7 is not at the top, which lets the test see its article move there once ashu
        // answers.
        const QJsonValue row = ashu.page()["NewsList"][7], comment = row["NewsInfoDTOs"][0];
        const QJsonValue question = ye.answer(comment, "在哪条街？");
        // The answer goes to a reply, yet GrandpaId names the comment that began the thread.
        QCOMPARE(ashu.answer(question, "东堤路")["GrandpaId"], comment["CommentId"]);

        QCOMPARE(ashu.firstRow()["NewsId"], row["NewsId"]);
        // For ye the question is a comment of its own, with ashu's answer beneath it, although
        // under the article both are replies.
        const QJsonValue own = ye.firstRow()["NewsInfoDTOs"][0];
        QCOMPARE(own["Content"], "在哪条街？");
        QCOMPARE(own["ReplyComments"][0]["Content"], "东堤路");
        // The answer that ashu wrote does not count for ye.
        QCOMPARE(ye.count(), 1);
    }

    void onlyOwnCommentsAreDeleted()
    {
        Platform platform{QString()};
        QVERIFY(platform.listen());
        Writer ashu(platform, "ashu", "lanwan3"), ye(platform, "ye@example.com", "lanwan2");
        const QJsonValue row = ashu.page()["NewsList"][1], comment = row["NewsInfoDTOs"][0];
        const int before = ashu.count();
        ye.answer(comment, "我也是");
        // Having replied to a comment gives no right to delete it.
        QCOMPARE(ye.remove(comment).value("IsSuccess"), false);

        const QJsonObject answer = ashu.remove(comment);
        // Success is the number 1 here, while the refusal above is the boolean false.
        QCOMPARE(answer["IsSuccess"], 1);
        QCOMPARE(answer["Data"], before - 1);
        // Both counts were read before ye's reply. With 5 entries and 1 reply then, the new reply
        // makes 6, and deleting takes the comment and 2 replies: 3 stay, which is 5 - 1 - 1.
        QCOMPARE(ashu.below(row).value("CommentCount").toInt(),
                 row["CommentCount"].toInt() - 1 - comment["ReplyCount"].toInt());
        // The reply went with the comment above it and no longer counts for its writer.
        QCOMPARE(ye.count(), 0);
        QVERIFY(platform.console("push reply 说得好").startsWith("refused")); // no phone is there
    }
};

NEWS_TEST(TestOwnComments)
#include "tst_owncomments.moc"
