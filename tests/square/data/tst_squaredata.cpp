/*
 * Checks the square's data layer without its views: how server answers become records, how times
 * and sizes are worked out, and how user, pushes, HTTP client and store behave. Posts travel from
 * JSON either straight into a record or through the store and back, and both roads are compared.
 * Most tests first create a stand, which supplies the surroundings such as the fake platform and
 * the login; the store is reached through one shared accessor, so the order of calls within a test
 * matters.
 */
#include "../SquareStand.h"
#include "TestMain.h"

#include <QDir>
#include <QSignalSpy>
#include <kit/storage/Files.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDHttpRequest.h>
#include <square/data/records/HDNoticeMain.h>
#include <square/publish/HDCacheManager.h>

namespace {

constexpr SquareMode square = SquareMode::PublicSquare, forum = SquareMode::Forum;

// Lets JSON be written in C++ without escaping its quotes. An escaped \' becomes \", which is how
// the texts within texts are written; a real apostrophe cannot be expressed.
QString withQuotes(QString json) { return json.replace('\'', '"'); }

// Text that is no JSON object silently gives an empty one, so a slip in a sample shows up as
// missing fields.
QJsonObject parsed(const char *json) { return QJsonDocument::fromJson(withQuotes(json).toUtf8()).object(); }

// Saves the post under the forum and reads it back by its Id, so the object needs an Id and must
// be accepted by the store.
HDNoticeMain throughTheStore(const QJsonObject &post)
{
    postStore().handl_HTTP_API_GetKQSInfo({post}, forum);
    return HDNoticeMain::HDNoticeMainWithHDCSquareMain(SquareStand::stored(post["Id"].toString()).value());
}

template <typename Record>
QStringList timesOf(const QList<Record> &records)
{
    QStringList times;
    for (const Record &record : records) times += record.time;
    return times;
}

} // namespace

// The square's records, helpers, user, client and store.
class TestSquareData : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    // One untidy answer is read on both roads. The first block holds what they agree on, the rest
    // where they differ, and those differences are part of what is fixed here.
    void postIsReadOnBothRoads()
    {
        SquareStand stand;
        const QJsonObject object = parsed(
            "{'Id': 'p', 'UserId': 'u', 'Source': 3, 'hasMoreComment': true, 'Label': null,"
            "'SubTime': '\\/Date(1418186400123+0800)\\/', 'Content': 7,"
            "'Data': '{\\'Title\\': \\'桥\\', \\'ShareUrl\\': \\'http:\\\\\\\\/\\\\\\\\/a\\', \\'PhotoUrl\\': \\'(null)\\'}',"
            "'Comment': [{'Id': 'c1', 'SubTime': '1', 'UserName': '甲'}, 5, null, {'Id': 'c2', 'SubTime': '2'}],"
            "'Support': 'none', 'Topic': [{'id': 't', 'Topic': '#晚霞#'}]}");
        const HDNoticeMain direct = HDNoticeMain::HDNoticeMainWithDict(object),
                           stored = throughTheStore(object);
        // Numbers and booleans become text: 3 gives "3" and true gives "1". The time 1418186400123
        // is 04:40:00.123 UTC, hence 12:40 at +0800. A photo address of "(null)" counts as none,
        // and "none" in place of a list gives no praises.
        for (const HDNoticeMain &post : {direct, stored}) {
            QCOMPARE(QStringList({post.noticeid, post.Id, post.source, post.hasMoreComment, post.content,
                                  post.sendtime}),
                     QStringList({"p", "u", "3", "1", "7", "2014-12-10 12:40:00.123"}));
            QCOMPARE(post.data, HDNoticeData({.shareURL = "http://a", .title = "桥"}));
            QVERIFY(post.supports.isEmpty() && post.kind() == HDNoticeMain::Kind::Link);
        }
        // The entries 5 and null are dropped on both roads. The direct road keeps the server's
        // order, the stored one returns the later comment first.
        QCOMPARE(timesOf(direct.comments), QStringList({"1", "2"}));
        QCOMPARE(timesOf(stored.comments), QStringList({"2", "1"}));
        QCOMPARE(stored.comments.last().userinfo.name, "甲");
        // A missing name becomes "佚名" directly but "(null)" from the store; a null label becomes
        // empty or "<null>". Code that tests for blanks has to know both spellings.
        QCOMPARE(QStringList({direct.userName, direct.userinfo.name, direct.label}),
                 QStringList({"佚名", "", ""}));
        QCOMPARE(QStringList({stored.userName, stored.label}), QStringList({"(null)", "<null>"}));
        // Topics are available on the direct road and are not kept by the store.
        QVERIFY(direct.topic.value(0).topicContent == "#晚霞#" && stored.topic.isEmpty());

        // Data that is a web page gives an empty link instead of an error. A missing source is
        // empty directly and "0" from the store, while the text '17' is accepted as the number 17.
        const QJsonObject bare =
            parsed("{'Id': 'b', 'Data': '<html>', 'HotData': [{'Content': 5, 'Source': '17'}]}");
        QCOMPARE(HDNoticeMain::HDNoticeMainWithDict(bare).source, "");
        const HDNoticeMain hot = throughTheStore(bare);
        QVERIFY(hot.source == "0" && hot.sendtime.isEmpty() && hot.data == HDNoticeData());
        QVERIFY(hot.hotDatas.value(0).source == 17 && hot.hotDatas.value(0).content.isEmpty());
    }

    void timesAreToldInWords()
    {
        SquareStand stand;
        using namespace HDCommonCore;
        // Ages in minutes around the limits. A time in the future counts as just now, hours are
        // rounded down, so 1439 minutes are 23 hours, and from 1440 on the date is shown. The year
        // is left out: 400 days back is 5 November 2013.
        const std::pair<int, QString> ages[] = {{-5, "刚刚"},         {9, "刚刚"},        {10, "10分钟前"},
                                                {60, "1小时前"},      {1439, "23小时前"}, {1440, "12-09"},
                                                {400 * 1440, "11-05"}};
        for (const auto &[minutes, words] : ages)
            QCOMPARE(dateDescriptionFromDotNetDateFormatString(
                         dateToString(getDate(minutesAgo(minutes)), postTimeFormat)),
                     words);
        // An unreadable time does not fail but yields this fixed date.
        QCOMPARE(dateDescriptionFromDotNetDateFormatString("soon"), "01-01");

        // Minute, wording with the time, and wording of the day. An empty third column means that
        // compareDate() returns its input unchanged. Tomorrow has a word there, while
        // showTimeString() writes its date.
        const std::tuple<QString, QString, QString> days[] = {
            {"2014-12-10 00:10", "晚上 00:10", "今天"},     {"2014-12-10 05:59", "凌晨 05:59", "今天"},
            {"2014-12-09 08:30", "昨天早上 08:30", "昨天"}, {"2014-12-08 12:00", "前天下午 12:00", ""},
            {"2014-12-11 09:00", "12-11 09:00", "明天"},    {"2013-03-05 18:00", "2013-03-05 18:00", ""}};
        for (const auto &[minute, time, day] : days) {
            QCOMPARE(showTimeString(minute + ":00.000"), time);
            QCOMPARE(compareDate(minute + ":00.000"), day.isEmpty() ? minute + ":00.000" : day);
        }
        // A run of 13 digits is taken as milliseconds: the short 12 is passed over and the
        // fourteenth digit, 9, ignored. With 12 digits, as in the next line, there is no valid
        // date.
        QCOMPARE(getDate("12 14181864000009"), Clock::now());
        QVERIFY(!getDate("/Date(141818640000+0800)/").isValid());
        QCOMPARE(parseParamDate(Clock::now()), "\\/Date(1418186400000+0800)\\/");
        // The time is just six minutes old but lies in the former year, and then the date is shown
        // instead of "刚刚".
        Clock::stopAt(QDateTime({2015, 1, 1}, {0, 5}));
        QCOMPARE(dateDescriptionFromDotNetDateFormatString("2014-12-31 23:59:00.000"), "12-31");
    }

    void blanksPhotosAndColours()
    {
        using namespace HDCommonCore;
        // Spaces, tabs, the wide space and the two printed forms of null are blank. A line break
        // and the plain word null are content.
        for (const char *blank : {"", " \t\u3000", "(null)", "<null>"}) QVERIFY(isBlankString(blank));
        QVERIFY(!isBlankString("\n") && !isBlankString("null"));
        const QSizeF box(200, 150);
        // The box has the ratio 4:3. Photos of that ratio or wider fill it whole, even a small one
        // of 100 by 50; a taller one keeps its shape, so 300 by 600 is scaled by a quarter to 75
        // by 150.
        for (const QSizeF &photo : {QSizeF(400, 300), QSizeF(100, 50), QSizeF(600, 100)})
            QCOMPARE(shareContentImgScaleSize(photo, box), box);
        QCOMPARE(shareContentImgScaleSize({300, 600}, box), QSizeF(75, 150));
        // This variant keeps the shape of a wide photo too: a third of 600 by 300 is 200 by 100.
        QCOMPARE(imgScaleSize({600, 300}, box), QSizeF(200, 100));
        // The pair zz is no hexadecimal number and counts as 0, while its neighbours ff and 10 are
        // still read.
        QCOMPARE(getColor("ffzz10"), QColor(255, 0, 16));
        QVERIFY(getemojiDic().size() == 60 && getemojiDic()["[express_60]"] == "express_60.png");
    }

    void picturesStayInTheirUsersFolder()
    {
        SquareStand stand;
        const HDCacheManager &cache = HDCacheManager::sharedInstance();
        // Only the size of the rectangle matters for the picture, not its origin at 5, 5.
        const QImage red = HDCommonCore::ImageWithColor(Qt::red, {5, 5, 8, 6});
        const QString path = cache.saveImage(red, "../../a.jpg", "../u");
        QCOMPARE(cache.getImageWithPath(path).size(), QSize(8, 6));
        // Three steps up from the saved file is the Files folder, so the picture lies in a folder
        // two levels below it although both the name and the user tried to climb out with "..".
        QCOMPARE(QFileInfo(path + "/../../..").absoluteFilePath(), Files::documents() + "/Files");
        // A folder in the picture's place makes the write fail. mkdir() creates just the last
        // folder, so the user's folder has to be there by now.
        QVERIFY(QDir().mkdir(cache.imagePath("taken", "u")));
        QCOMPARE(cache.saveImage(red, "taken", "u"), "");
        // An empty image is refused in the same way, with an empty path.
        QCOMPARE(cache.saveImage({}, "nothing", "u"), "");
    }

    void nameFollowsProfileAndLogout()
    {
        SquareStand stand;
        QCOMPARE(HDUserDefault::userName(), "");
        stand.logIn();
        QCOMPARE(HDUserDefault::user(), HDOrgUserInfoShortDTO({"阿树", "icon", "reader"}));
        // The new profile brings neither name nor icon. The name falls back to that of the account
        // and the old icon is not kept.
        NotificationCenter::instance().post(Notifications::refreshUserInformation, {}, {{"UserSex", "男"}});
        QCOMPARE(HDUserDefault::user(), HDOrgUserInfoShortDTO({"ashu", "", "reader"}));
        stand.logIn();
        // A login notice for the same user must not throw away the profile name that is already
        // known.
        NotificationCenter::instance().post(Notifications::loginIn);
        QCOMPARE(HDUserDefault::userName(), "阿树");
        // Another account logs in over the first. Name and icon of the former user must not be
        // shown for the new one, so his account name stands in.
        FileUtil::changeUserInfo({{"USERNAME", "next"}, {"LOGINUSERID", "next"}});
        NotificationCenter::instance().post(Notifications::loginIn); // his profile has yet to come
        QCOMPARE(HDUserDefault::user(), HDOrgUserInfoShortDTO({"next", "", "next"}));
        stand.logIn();
        stand.push(QJsonObject{{"KQSInfoId", "p"}});
        FileUtil::changeUserInfo({{"USERNAME", "13800000001"}});
        // After the logout a phone number serving as a name shows its first four digits and seven
        // stars. The pushed message survives, while the file of the store is removed.
        NotificationCenter::instance().post(Notifications::loginOut);
        QCOMPARE(HDUserDefault::userName(), "1380*******");
        QCOMPARE(HDUserDefault::messageCenterNews().size(), 1);
        QVERIFY(!QFile::exists(Files::documents() + "/HDSquareCoreData.sqlite"));
    }

    // Each row gives a push body and the comment that should be read from it; an empty comment
    // means that no message is kept.
    void pushesAreReadByTheirStructure_data()
    {
        QTest::addColumn<QString>("body");
        QTest::addColumn<QString>("comment");
        const auto text = [](const auto &json) {
            return QString::fromUtf8(QJsonDocument(json).toJson(QJsonDocument::Compact));
        };
        // Quotes, a line break, a backslash and braces, which break a reader that strips escapes
        // or searches for brackets instead of parsing level by level.
        const QString hard = "他说\"好\"\n\\o/ {\"x\"}";
        const QJsonObject content{{"CometContent", hard}, {"UserIcon", QJsonValue::Null}};
        // Builds a list within a list whose one entry is the object as text, so its quotes are
        // escaped once more.
        const auto wrapped = [&](const QJsonObject &body) {
            return "[" + text(QJsonArray{text(body)}) + "]";
        };
        QTest::newRow("wrapped") << wrapped({{"Content", content}}) << hard;
        QTest::newRow("its content a text") << wrapped({{"Content", text(content)}}) << hard;
        QTest::newRow("bare") << text(QJsonObject{{"Content", content}}) << hard;
        // Nested texts whose inner quotes carry no escapes. This is no valid JSON, yet the comment
        // must still be found.
        QTest::newRow("never escaped")
            << withQuotes("[['{'Content':'{'CometContent':'好','UserIcon':null}'}']]") << "好";
        QTest::newRow("a list") << "[1]"
                                << "";
        QTest::newRow("a page") << "<html>"
                                << "";
    }
    void pushesAreReadByTheirStructure()
    {
        QFETCH(QString, body);
        QFETCH(QString, comment);
        SquareStand stand;
        // The body arrives twice, first under this name and then under the stand's default, and
        // one message is expected in the end.
        stand.push(body, "XNS_SQUARE_MSG");
        stand.push(body);
        // Writing out and reading back makes sure that the messages compared below come from the
        // storage and not from memory alone.
        UserDefaults::standard().synchronize();
        UserDefaults::standard().reload();
        const QList<SquareMessage> messages = HDUserDefault::clearMessageCenterNews();
        QCOMPARE(messages.size(), comment.isEmpty() ? 0 : 1);
        // The content comes out as an object whatever form it had, and the null icon has become an
        // empty text.
        for (const SquareMessage &message : messages)
            QCOMPARE(message.body["Content"], QJsonObject({{"CometContent", comment}, {"UserIcon", ""}}));
        // The first call handed the messages over and removed them, so a second one finds none.
        QVERIFY(HDUserDefault::clearMessageCenterNews().isEmpty());
    }

    void clientTakesNoErrorForAnAnswer()
    {
        using enum platform::Failure::Kind;
        using enum HDHttpRequest::Due;
        SquareStand stand;
        // Failure, kind of answer the caller is due, and expected outcome. A null passes for a
        // list but not for an object, and a blank body becomes null for Anything. With Outcome a
        // readable answer counts even with status 500, and an unreadable one is reported as
        // undefined rather than failed; no answer still fails.
        const std::tuple<platform::Failure, HDHttpRequest::Due, QString> cases[] = {
            {{Body, 200, "[7]"}, List, "[7]"},
            {{Body, 200, "null"}, List, "null"},
            {{Body, 200, "null"}, Object, "failed"},
            {{Body, 200, " "}, Anything, "null"},
            {{Body, 200, "{}"}, List, "failed"},
            {{Body, 200, "7"}, Anything, "failed"},
            {{Body, 500, "[7]"}, List, "failed"},
            {{Body, 401, "{}"}, Object, "failed"},
            {{Html}, Anything, "failed"},
            {{Refusal}, Object, "failed"},
            {{NoAnswer}, Outcome, "failed"},
            {{Silence}, List, "failed"},
            {{Silence}, Anything, "failed"},
            {{Html}, Outcome, "unreadable"},
            {{Body, 500, "{}"}, Outcome, "unreadable"},
            {{Body, 500, withQuotes("{'IsSuccess':0}")}, Outcome, withQuotes("{'IsSuccess':0}")}};
        for (const auto &[failure, due, expected] : cases) {
            // The callbacks write to this local, so the wait below must see an outcome before the
            // loop moves on.
            QString outcome;
            stand.platform.fail("GetHotTopic", failure, 1);
            HDHttpRequest *call = HDHttpRequest::requestWithURL(
                SquareAddress::query("GetHotTopic"), {}, &stand.platform,
                [&](const QJsonValue &reply) {
                    // A JSON document cannot hold a bare value, so the reply is put into a list
                    // and the outer brackets are cut off again: [[7]] becomes [7].
                    const QByteArray text = QJsonDocument({reply}).toJson(QJsonDocument::Compact);
                    outcome = reply.isUndefined() ? "unreadable" : text.sliced(1).chopped(1);
                },
                [&] { outcome = "failed"; }, due);
            // Without an answer the call ends by its time limit, which is shortened here to keep
            // the wait brief.
            if (failure.kind == Silence) call->setTimeOutSeconds(0.05);
            QVERIFY(Phone::waitFor([&] { return !outcome.isEmpty(); }));
            QVERIFY2(outcome == expected, qPrintable(failure.message + ' ' + outcome));
        }
    }

    void clientTellsOneOutcome()
    {
        SquareStand stand;
        // Success and failure raise the same counter, so a call that tells both would be counted
        // twice.
        int outcomes = 0;
        const auto call = [&](const platform::Failure &failure) {
            stand.platform.fail("GetHotTopic", failure, 1);
            return HDHttpRequest::requestWithURL(
                SquareAddress::query("GetHotTopic"), {}, &stand.platform,
                [&](const QJsonValue &) { ++outcomes; }, [&] { ++outcomes; }, HDHttpRequest::List);
        };
        call({platform::Failure::Body, 200, "[]"});
        QTRY_COMPARE(outcomes, 1);
        const platform::Request sent = stand.platform.requests().last();
        QVERIFY(sent.body.isEmpty() && sent.method == "POST" && sent.hostName() == "square");
        QCOMPARE(sent.header("content-type"), "application/json; charset=utf-8");
        // Header names are compared in lower case because HTTP does not distinguish case in them.
        QVERIFY(std::ranges::any_of(
            sent.headers, [](const auto &header) { return header.first.toLower() == "applicationcontext"; }));
        // A cancelled call tells nothing. With the answered one and the one that times out the
        // count is 2, not 3.
        call({platform::Failure::Silence})->cancel();
        call({platform::Failure::Silence})->setTimeOutSeconds(0.05);
        QTRY_COMPARE(outcomes, 2);
        // The requests are children of the platform and must delete themselves once they are over,
        // the cancelled one included.
        QTRY_VERIFY(stand.platform.findChildren<HDHttpRequest *>().isEmpty());
    }

    void postOfBothListsIsStoredOnce()
    {
        SquareStand stand;
        const auto commented = [](const char *words) {
            return QJsonObject{{"Comment", QJsonArray{QJsonObject{{"CometContent", words}}}}};
        };
        // The text among the objects is skipped. The second list then brings the same post with
        // its id in capitals.
        postStore().handl_HTTP_API_GetKQSInfo(
            {postObject("old", 9), postObject("both", 5, commented("first")), "no post"}, square);
        postStore().handl_HTTP_API_GetKQSInfo(
            {postObject("BOTH", 5, commented("second")), postObject("own", 1)}, forum);
        // Ids match regardless of case and the latest spelling is kept. One stored post appears in
        // both lists, ordered from the lower number to the higher, and its comments are replaced
        // rather than added up.
        QCOMPARE(stand.listed(square), QStringList({"BOTH", "old"}));
        QCOMPARE(stand.listed(forum), QStringList({"own", "BOTH"}));
        QCOMPARE(stand.stored("both")->comments.size(), 1);
        QCOMPARE(stand.stored("both")->comments.first().cometContent, "second");

        // Clearing one list removes "old", which was in no other, but leaves the shared post to
        // the forum.
        postStore().clearMode(square);
        postStore().applicationWillTerminate();
        QVERIFY(stand.listed(square).isEmpty() && !stand.stored("old"));
        QCOMPARE(stand.listed(forum), QStringList({"own", "BOTH"}));

        // The posts have been saved by now, so the logout has to clear more than what is held in
        // memory.
        postStore().applicationWillTerminate();
        NotificationCenter::instance().post(Notifications::loginOut);
        QVERIFY(stand.listed(forum).isEmpty());
    }

    void longTextsStayWholeButListsReadTheirBeginnings()
    {
        SquareStand stand;
        // Ten times the length that lists may show, placed in the text, the link's title and the
        // comments.
        const QString words = QString("好").repeated(100'000);
        const QString link = QString::fromUtf8(
            QJsonDocument(QJsonObject{{"Title", words}, {"ShareUrl", "http://a"}}).toJson());
        const QJsonObject comment{{"Id", "c"}, {"CometContent", words}};
        postStore().handl_HTTP_API_GetKQSInfo(
            {postObject("a", 0, {{"Content", words}, {"Data", link}, {"Comment", QJsonArray{comment}}})},
            forum);
        // The push names the post by its id and adds a second comment to it, hence the size of 2
        // below.
        stand.push({{"KQSInfoId", "a"}, {"MessageType", 1}, {"CometContent", words}});
        postStore().applicationWillTerminate();

        // This reading must bring the texts back whole, while the one further down, by the list's
        // key, gives at most 10'000 characters from their beginning.
        const HDCSquareMain whole = stand.stored("a").value();
        QVERIFY(whole.content == words && whole.data == link && whole.comments.size() == 2);
        for (const HDCSquareComment &stored : whole.comments) QVERIFY(stored.cometContent == words);
        const HDNoticeMain listed = HDNoticeMain::HDNoticeMainWithHDCSquareMain(
            postStore().post(postStore().places(forum).first().key).value());
        for (const QString &text : {listed.content, listed.data.title, listed.comments[0].content,
                                    HDUserDefault::latestMessage().text(u"CometContent")})
            QVERIFY(text.size() <= 10'000 && text.startsWith("好"));
        // Shortening the title must leave the link readable, so its address still arrives
        // complete.
        QCOMPARE(listed.data.shareURL, "http://a");

        postStore().clearMode(forum);
        QVERIFY(!stand.stored("a"));
        // A text that is itself JSON, with the long words inside a list, has to be shortened as
        // well.
        const QByteArray listText = QJsonDocument(QJsonObject{{"Title", QJsonArray{words}}}).toJson();
        postStore().handl_HTTP_API_GetKQSInfo(
            {postObject("b", 0, {{"Content", QString::fromUtf8(listText)}})}, forum);
        QVERIFY(postStore().post("b")->content.size() <= 10'000);
    }

    void idsAreComparedWhole()
    {
        SquareStand stand;
        QSignalSpy changes(&postStore(), &HDCoreDataHelper::postsChanged);
        // "1" is also the beginning of "12", and two posts have an empty id. Neither similarity
        // may lead to a deletion.
        postStore().handl_HTTP_API_GetKQSInfo(
            {postObject("12", 1), postObject("1", 2), postObject("", 3), postObject("", 4)}, forum);
        // The wait counts signals sent after it begins, so the store announces changes later, from
        // the event loop, and not within the call.
        QVERIFY(changes.wait());
        // Three of the four ids match nothing: the empty id does not remove the nameless posts,
        // and "2" does not touch "12". The last signal names "1" alone, so fruitless deletions are
        // not announced.
        for (const char *id : {"", "2", "(null)", "1"}) postStore().deleteObject(id);
        QCOMPARE(stand.listed(forum), QStringList({"12", "", ""}));
        QVERIFY(changes.wait());
        QCOMPARE(changes.last().first().value<QSet<QString>>(), QSet<QString>{"1"});
    }

    void storeWorksWithoutItsFile()
    {
        SquareStand stand;
        // A folder in the place of the database file keeps it from being opened. Saving must then
        // do no harm, and the posts are still listed.
        QVERIFY(QDir().mkpath(Files::documents() + "/HDSquareCoreData.sqlite"));
        postStore().handl_HTTP_API_GetKQSInfo({postObject("a")}, forum);
        postStore().saveContext();
        QCOMPARE(stand.listed(forum), QStringList{"a"});
    }
};

NEWS_TEST(TestSquareData)
#include "tst_squaredata.moc"
