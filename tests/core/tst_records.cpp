/*
 * Feeds hand-written JSON to the record types and compares the fields that come out. The main
 * concerns are values of an unexpected type, the difference between blank and null text, limits on
 * the length of lists, and how a new page joins the news a column already has. Other tests hand
 * finished records on: to another record type, through a file and back, and into QML. The
 * data-driven tests keep input and expected result side by side in one row.
 */
#include "TestMain.h"

#include <QJsonDocument>
#include <QQmlComponent>
#include <QQmlEngine>
#include <core/records/AdNews.h>
#include <core/records/Comment.h>
#include <core/records/MyFavorite.h>
#include <core/records/NewsDetail.h>
#include <core/records/Part.h>
#include <core/records/PartUpdateStatus.h>
#include <core/records/Photo.h>
#include <core/records/Records.h>
#include <core/records/people/User.h>
#include <core/records/people/UserMessage.h>
#include <kit/storage/Files.h>

namespace {

// Text that does not parse, or is not an object at its top, gives an empty object without a word.
// A slip in a literal therefore shows up as missing fields.
QJsonObject json(const char *text) { return QJsonDocument::fromJson(text).object(); }

// Keeps the order of the items, so comparing the result checks their places as well.
QStringList ids(const QList<News> &items)
{
    QStringList all;
    for (const News &item : items) all.append(item.newsId);
    return all;
}

} // namespace

class TestRecords : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void newsTakesWhatServicesSend();
    void goldTellsPrices_data();
    void goldTellsPrices();
    void pageJoinsColumn();
    void answerBringsNoMoreThanAPage();
    void columnsHaveAnIdAndAName_data();
    void columnsHaveAnIdAndAName();
    void headlinesAndAdvertisementsConvert();
    void columnChangeMakesColumn();
    void pictureSizeComesWithAddress_data();
    void pictureSizeComesWithAddress();
    void repliesNest();
    void profileTellsBlankFromAbsent();
    void flagsReadLikeWords();
    void favouriteSurvivesArchive();
    void recordsReachQml();
};

void TestRecords::newsTakesWhatServicesSend()
{
    // Almost every value has a type the field does not want: a number as id, null as title, a word
    // where a list belongs, and the groups as JSON inside a string.
    const News news(
        json(R"({"NewsId": 1234, "Title": null, "OnTop": true, "ViewCount": "57 times", "PicCount": "x",
                             "Photos": "none", "AuthorityGroup": "[{\"GroupId\": \"g\"}]", "newsUrl": "other case"})"));
    QCOMPARE(news.newsId, "1234");
    // Null that was sent becomes blank text, not null text. Null is kept for a record that was
    // made from no object at all, as the check of News::from(QJsonValue()) below shows.
    QVERIFY(news.newsTitle.isEmpty() && !news.newsTitle.isNull());
    // A key in the wrong case is not taken, even though it is spelled like the field itself.
    QCOMPARE(news.newsUrl, "");
    // True counts as 1, "57 times" gives its leading number, and "x" has none and gives 0.
    QCOMPARE(QList<int>({news.onTop, news.viewCount, news.picCount}), QList<int>({1, 57, 0}));
    QVERIFY(news.photos.isEmpty());
    QCOMPARE(news.AuthorityGroup[0][u"GroupId"].toString(), "g");
    // The answer carries a group but no Gold, and the item still counts as paid.
    QVERIFY(news.isPaid());

    // A value that is no object gives the default record. An empty object is different: it is
    // read, and fields such as IsPublicAd and parentId get their starting values.
    QCOMPARE(News::from(5), News());
    QVERIFY(News::from(QJsonValue()).newsId.isNull());
    QCOMPARE(AdNews(QJsonObject()).IsPublicAd, "0");
    QCOMPARE(Part(QJsonObject()).parentId, Part::firstLevel());
}

void TestRecords::goldTellsPrices_data()
{
    QTest::addColumn<QJsonValue>("gold");
    QTest::addColumn<QString>("price");
    QTest::addColumn<QString>("group");
    QTest::addColumn<QJsonObject>("prices");
    // Gold arrives as text that holds a JSON list. Price and group come from the first entry, the
    // map from all of them.
    QTest::newRow("two groups") << QJsonValue(R"([{"Gold": 5, "GroupId": "a"}, {"Gold": 8, "GroupId": "b"}])")
                                << "5"
                                << "a" << QJsonObject{{"a", "5"}, {"b", "8"}};
    // The map is keyed by group, so the later price replaces the earlier: the first entry still
    // gives 5, while the map says 8 for the same group.
    QTest::newRow("same group") << QJsonValue(R"([{"Gold": 5, "GroupId": "a"}, {"Gold": 8, "GroupId": "a"}])")
                                << "5"
                                << "a" << QJsonObject{{"a", "8"}};
    QTest::newRow("free") << QJsonValue("[]") << QString() << QString() << QJsonObject();
    QTest::newRow("broken") << QJsonValue("[{") << QString() << QString() << QJsonObject();
    // An undefined value is not stored in a QJsonObject, so this row has no Gold key at all. It
    // expects blank text where "free" and "broken" expect null text.
    QTest::newRow("missing") << QJsonValue(QJsonValue::Undefined) << ""
                             << "" << QJsonObject();
}

void TestRecords::goldTellsPrices()
{
    QFETCH(QJsonValue, gold);
    QFETCH(QString, price);
    QFETCH(QString, group);
    const HotSpot headline(QJsonObject{{"Gold", gold}});
    QCOMPARE(headline.glods, price);
    // Null and blank strings compare as equal, so the line above cannot tell these rows apart.
    QCOMPARE(headline.glods.isNull(), price.isNull());
    QCOMPARE(headline.GroupId, group);
    QTEST(headline.glodsArrDic, "prices");
}

void TestRecords::pageJoinsColumn()
{
    Part part(json(R"({"HotSpot": [{"NewsId": "h"}],
                       "DefaultNews": [{"NewsId": "old pin", "OnTop": 1}, {"NewsId": "a"}, {"NewsId": "b"}]})"));
    const QJsonObject page = json(
        R"({"NewsInfoDTOs": [{"NewsId": "pin", "OnTop": 1}, {"NewsId": "c"}, {"NewsId": "pin 2", "OnTop": 1}]})");
    // With false the page is added: the old pin goes, the new pins move to the front in their
    // order, "a" and "b" stay, and "c" goes to the end. The page has no HotSpot, and the headlines
    // are emptied too.
    part.updatePartNewsWithDictionay(page, false);
    QCOMPARE(ids(part.arrDefaultNews), QStringList({"pin", "pin 2", "a", "b", "c"}));
    QVERIFY(part.arrHotSpot.isEmpty());
    // With true the page replaces the news and keeps the order it was sent in, so "pin 2" stays
    // behind "c".
    part.updatePartNewsWithDictionay(page, true);
    QCOMPARE(ids(part.arrDefaultNews), QStringList({"pin", "c", "pin 2"}));
}

void TestRecords::answerBringsNoMoreThanAPage()
{
    QJsonArray many;
    // Ids count up from 0, and the odd ones below 30 are pinned, which makes 15 pins.
    while (many.size() < 10'000)
        many.append(QJsonObject{{"NewsId", many.size()}, {"OnTop", many.size() < 30 ? many.size() % 2 : 0}});
    Part part;
    part.updatePartNewsWithDictionay({{"NewsInfoDTOs", many}, {"HotSpot", many}}, true);
    QCOMPARE(part.arrDefaultNews.size(), 20 + 15); // what is pinned comes with every page
    // The 20 unpinned items are the 15 even numbers from 0 to 28 and then 30 to 34. With the 15
    // pins that is 0 to 34 without a gap.
    QCOMPARE(part.arrDefaultNews.last().newsId, "34");
    QCOMPARE(part.arrHotSpot.size(), 10);
    QCOMPARE(Comment(QJsonObject{{"ReplyComments", many}}).arrReplyComments.size(), 100);
}

void TestRecords::columnsHaveAnIdAndAName_data()
{
    QTest::addColumn<QByteArray>("columns");
    QTest::addColumn<QString>("ids");
    QTest::newRow("all") << QByteArray(R"({"PartId": 1, "PartName": "a"}, {"PartId": 2, "PartName": "b"})")
                         << "1 2";
    // A column needs both id and name: the first entry lacks the name, the second the id, and only
    // 3 is left.
    QTest::newRow("some") << QByteArray(R"({"PartId": 1}, {"PartName": "b"}, {"PartId": 3, "PartName": "c"})")
                          << "3";
    // Entries were sent but none can be used, which counts as no answer. The empty list in the
    // next row is a valid answer that has no columns.
    QTest::newRow("none") << QByteArray(R"({"PartId": "", "PartName": ""}, {"PartId": 2}, 5)") << "no answer";
    QTest::newRow("an empty list") << QByteArray() << "";
}

void TestRecords::columnsHaveAnIdAndAName()
{
    QFETCH(QByteArray, columns);
    const auto list = Part::listFrom(QJsonDocument::fromJson('[' + columns + ']').array());
    QStringList ids;
    for (const Part &column : list.value_or(QList<Part>())) ids.append(column.partId);
    QTEST(list ? ids.join(' ') : "no answer", "ids");
}

void TestRecords::headlinesAndAdvertisementsConvert()
{
    const HotSpot shown(AdNews(json(R"({"ADId": 7, "ImageUrl": "i", "URL": "u", "Content": "c"})")));
    QCOMPARE(QStringList({shown.newsId, shown.hotSpotPhoto, shown.URL, shown.newsTitle, shown.IsPublicAd}),
             QStringList({"7", "i", "u", "c", "0"}));
    // The advertisement's Content went into the title, so the headline's own content remains null.
    QVERIFY(shown.isAds && shown.content.isNull());

    const News opened(
        HotSpot(json(R"({"NewsId": "n", "NewsTitle": "t", "HotSpotPhoto": "p", "PicMinMore": "m",
                                       "Gold": "[{\"Gold\": 1, \"GroupId\": \"g\"}]"})")));
    QCOMPARE(QStringList({opened.newsId, opened.newsTitle, opened.newsPhoto, opened.picMinMore}),
             QStringList({"n", "t", "p", "m"}));
    QVERIFY(opened.isPaid() && opened.createdDate.isNull());
}

void TestRecords::columnChangeMakesColumn()
{
    const PartUpdateStatus change(
        json(R"({"PartId": 12, "PartName": null, "Order": "3", "OrderStatus": 2})"));
    // Null for the name arrives as blank text, and the order sent as the string "3" as a number.
    const Part part = change.newPartFromUpdate();
    QCOMPARE(part.partId, "12");
    QCOMPARE(part.partName, "");
    QCOMPARE(part.partOrder, 3);
    QCOMPARE(part.orderStatus, 2);
}

void TestRecords::pictureSizeComesWithAddress_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<QString>("url");
    QTest::addColumn<QSizeF>("size");
    // Address, width and height are parted by ampersands, and a size may be written with an
    // exponent: 1e2 is 100.
    QTest::newRow("whole") << "http://p/1&640.5&1e2"
                           << "http://p/1" << QSizeF(640.5, 100);
    // A number has to lead: "w640" gives 0, while "480px" gives 480.
    QTest::newRow("unreadable width") << "http://p/1&w640&480px"
                                      << "http://p/1" << QSizeF(0, 480);
    // Anything but three parts leaves PhotoUrl blank and falls back to 200 by 200.
    QTest::newRow("address only") << "http://p/1"
                                  << "" << QSizeF(200, 200);
    QTest::newRow("four parts") << "a&1&2&3"
                                << "" << QSizeF(200, 200);
}

void TestRecords::pictureSizeComesWithAddress()
{
    QFETCH(QString, address);
    const Photo photo(QJsonObject{{"PhotoAdress", address}});
    QTEST(photo.PhotoUrl, "url");
    QTEST(QSizeF(photo.windth, photo.height), "size");
}

void TestRecords::repliesNest()
{
    const Comment comment(json(R"({"CommentId": 9876, "ReplyUserId": 42, "ReplyComments":
                                   [{"Content": "a", "ReplyComments": [{"Content": "b"}]}, 5]})"));
    QCOMPARE(comment.commentId, "9876");
    QCOMPARE(comment.replyUserId, "42");
    // The 5 is no reply, yet it keeps its place as an empty Comment, so the list has two entries.
    QCOMPARE(comment.arrReplyComments.size(), 2);
    QCOMPARE(comment.arrReplyComments[0].arrReplyComments[0].content, "b");
    QCOMPARE(comment.arrReplyComments[1], Comment());
    QVERIFY(recordDescription(comment).contains("    arrReplyComments = 2 records\n"));
    // A single object where the list belongs is not taken as a list of one.
    QVERIFY(Comment(json(R"({"ReplyComments": {"Content": "a"}})")).arrReplyComments.isEmpty());
}

void TestRecords::profileTellsBlankFromAbsent()
{
    // The extra parentheses are needed: without them this would declare a function named blank.
    const UserMessage blank((QJsonObject())), some(json(R"({"UserId": 1, "Sex": "2", "PaperInfoList": []})"));
    // From an empty object the names are blank and the lists are arrays. Once some fields were
    // sent, a list that was not sent is undefined, so a caller can tell the two cases apart.
    QVERIFY(!blank.userName.isNull() && blank.missHomeList.isArray() && blank.weatherInfoArr.isArray());
    QVERIFY(UserMessage::from(QJsonValue()).userName.isNull());
    QVERIFY(some.missHomeList.isUndefined() && some.weatherInfoArr.isUndefined());
    // An empty list that was sent is kept as blank text, not as an array.
    QCOMPARE(some.paperInfoList, QJsonValue(""));
    QCOMPARE(some.sexNum, 2);
}

void TestRecords::flagsReadLikeWords()
{
    const User user(
        json(R"({"SexVisibility": "true", "TelVisibility": "0", "EmailVisibility": 2, "QQ": 12345})"));
    // "true" and 2 count as yes, "0" and an absent key as no.
    QVERIFY(user.sexVisibility && !user.telVisibility && user.emailVisibility && !user.birthdayVisibility);
    QCOMPARE(user.uQQ, "12345");
    QVERIFY(recordDescription(user).contains("    uQQ = 12345\n"));
}

void TestRecords::favouriteSurvivesArchive()
{
    const MyFavorite favourite(
        json(R"({"Title": "abc", "Status": 2, "OnTop": "true", "CommentCount": "7"})"));
    QCOMPARE(favourite.favTitle, "abc");
    // The record goes to disk and back, so a type or a null string that got lost in writing would
    // show.
    const auto throughFile = [](const MyFavorite &record) {
        const QString path = Files::caches() + "/favourites.dat";
        Files::archive(path, QVariantList{record.archived()});
        return Files::unarchive(path).toList().value(0).toMap();
    };
    const QVariantMap kept = throughFile(favourite);
    // The archive uses the field's own name, not the service's key, and holds the converted number
    // rather than the text "7".
    QCOMPARE(kept["commentCount"], 7);
    QCOMPARE(MyFavorite::fromArchive(kept), favourite);
    // Blank stays blank and null stays null on the way through the file.
    QVERIFY(!MyFavorite::fromArchive(kept).newsUrl.isNull());
    QVERIFY(MyFavorite::fromArchive(throughFile(MyFavorite())).newsUrl.isNull());
    QCOMPARE(MyFavorite::fromArchive({}), MyFavorite());
}

// Delegates declare their record by its type and read its fields, the inherited ones and the lists too.
void TestRecords::recordsReachQml()
{
    QQmlEngine engine;
    engine.addImportPath("qrc:/qml");
    QQmlComponent component(&engine);
    component.setData(R"(import QtQml
                         import News.Core
                         QtObject {
                             required property hotSpotRecord headline
                             required property commentRecord comment
                             property string seen: headline.URL + headline.glods + headline.isPaid
                                 + comment.arrReplyComments.length + comment.arrReplyComments[1].content
                         })",
                      {});
    const HotSpot headline(json(R"({"URL": "u", "Gold": "[{\"Gold\": 5}]"})"));
    const Comment comment(json(R"({"ReplyComments": [{"Content": "a"}, {"Content": "b"}]})"));
    // Declared after the engine, so the object is destroyed before the engine it lives in.
    const std::unique_ptr<QObject> object(component.createWithInitialProperties(
        {{"headline", QVariant::fromValue(headline)}, {"comment", QVariant::fromValue(comment)}}));
    QVERIFY2(object, qPrintable(component.errorString()));
    // The parts are "u", "5", true, a length of 2 and the second reply's "b".
    QCOMPARE(object->property("seen").toString(), "u5true2b");
}

NEWS_TEST(TestRecords)
#include "tst_records.moc"
