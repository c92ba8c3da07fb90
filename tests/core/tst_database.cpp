/*
 * Runs the database functions against a real SQLite file in the caches directory and reads the
 * results back. Each test starts from a fresh copy of the shipped file, the seed, whose tables are
 * the measure for upgrades and repairs. The first tests damage or age that file and call
 * executeSQLDBUpdate(); the later ones store records through the insert and update functions and
 * compare what the matching readers return. Full disks are imitated by limits on pages or file
 * size, and failing writes by triggers. The last tests deal with threads and their connections.
 */
#include "FullDisk.h"
#include "TestMain.h"

#include <QDir>
#include <QRegularExpression>
#include <QSemaphore>
#include <QSqlDatabase>
#include <QThreadPool>
#include <core/database/DatabaseOperation.h>
#include <core/files/FileManagement.h>
#include <core/state/SystemConfiguration.h>
#include <core/state/UserControl.h>
#include <kit/storage/Files.h>
#include <kit/storage/UserDefaults.h>
#include <thread>

using namespace DatabaseOperation;

namespace {

// The columns of each table, without blanks, by the table's name. Tables set aside are left out.
QMap<QString, QString> layout()
{
    QMap<QString, QString> tables;
    // In a LIKE pattern an underscore stands for any one character, so it is escaped here to mean
    // a real leading underscore, the mark of a table set aside.
    DatabaseRows rows = db().query(
        "select name, sql from sqlite_master where type = 'table' and name not like '\\_%' escape '\\'");
    while (rows.next()) {
        const QString sql = rows.text("sql");
        // Starting at the first bracket leaves out the table's name and how it is quoted, which
        // may change with a rename. So "create table Part (a text, b text)" becomes
        // "(atext,btext)".
        tables[rows.text("name")] = sql.mid(sql.indexOf('(')).remove(' ');
    }
    return tables;
}

int count(const QString &table)
{
    DatabaseRows rows = db().query("select count(*) as number from " + table);
    // A count of 0 means an empty table, while -1 means that the query gave no row, as with a
    // missing table.
    return rows.next() ? rows.int32("number") : -1;
}

int version()
{
    DatabaseRows rows = db().query("select version from versionConfig");
    return rows.next() ? rows.int32("version") : -1;
}

News news(const char *id, const char *date = "", int onTop = 0)
{
    News item;
    item.newsId = id;
    item.createdDate = date;
    item.onTop = onTop;
    return item;
}

} // namespace

class TestDatabase : public NewsTest
{
    Q_OBJECT
    // Every test begins with a new installation.
    void beforeEach() override
    {
        QFile::remove(FileManagement::getCachesDirectory() + "/ZenvorNews.db");
        QVERIFY(FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db"));
    }

private Q_SLOTS:
    void upgradeLeadsToTheLayoutOfTheSeed();
    void upgradeKeepsWhatNoStepReplaces();
    void upgradeSetsObstaclesAside();
    void failedStepIsTakenNextTime();
    void uselessFileGivesWayToTheSeed_data();
    void uselessFileGivesWayToTheSeed();
    void seedComesOnceTheDiskHasRoom();
    void itemsComeBackPinnedFirst();
    void absentAndEmptyTextsStayApart();
    void columnsBringTheFirstPage();
    void listStopsAtTheFirstMisfit();
    void advertisementsAreKeptByPlace();
    void headlinesComeBackInStoredOrder();
    void writeAheadFileStaysShort();
    void articleIsReplacedWhole();
    void marksAreMadeOnce();
    void profileIsNeverHalfReplaced();
    void settingsAreStoredAtOnce();
    void clearingKeepsWhatTheReaderMade();
    void threadsWriteSideBySide();
    void connectionEndsBeforeItsThreadIsDone();
};

void TestDatabase::upgradeLeadsToTheLayoutOfTheSeed()
{
    const QMap<QString, QString> seed = layout();
    QCOMPARE(version(), 1021);
    executeSQLDBUpdate();
    QCOMPARE(layout(), seed);

    const QStringList shippedOnly{"Author", "User", "UserMessage", "SystemConfiguration", "Comment"};
    // This also drops versionConfig, so the upgrade cannot trust a stored version: it must make
    // the missing tables and write 1021 anew. The tables in shippedOnly are spared.
    for (const QString &table : seed.keys())
        if (!shippedOnly.contains(table)) QVERIFY(db().execute("drop table " + table));
    executeSQLDBUpdate();
    QCOMPARE(version(), 1021);
    QCOMPARE(layout(), seed);
}

void TestDatabase::upgradeKeepsWhatNoStepReplaces()
{
    QVERIFY(insertNews({news("a")}, "p") && insertHotSpot({HotSpot()}, "p"));
    // At 1016 the step that renews News is still ahead. Its old row moves to the table set aside
    // and the new News is empty, while HotSpot keeps its row.
    QVERIFY(db().execute("update versionConfig set version = 1016"));
    executeSQLDBUpdate();
    QCOMPARE(version(), 1021);
    QCOMPARE(count("News"), 0);
    QCOMPARE(count("_News_old_20150203"), 1);
    QCOMPARE(count("HotSpot"), 1);
}

void TestDatabase::upgradeSetsObstaclesAside()
{
    QVERIFY(insertNews({news("a")}, "p"));
    // The name under which News would be set aside is already taken, so the upgrade has to find
    // another one.
    QVERIFY(db().execute("create table _News_old_20150203(taken text)"));
    // Two more obstacles: News lacks a column that the current layout has, and NewsWebInfo exists
    // with columns that fit nothing. The inserts after the upgrade show that both tables are
    // usable again.
    QVERIFY(db().execute("alter table News rename column contributorId to other"));
    QVERIFY(db().execute("drop table NewsWebInfo") && db().execute("create table NewsWebInfo(strange text)"));
    QVERIFY(insertImageCache("n", "u", "f"));
    QVERIFY(db().execute("update versionConfig set version = 1014"));
    executeSQLDBUpdate();
    QCOMPARE(version(), 1021);
    QVERIFY(insertNews({news("b")}, "p") && insertWebInfo("n", "480"));
    QCOMPARE(count("ImageCache"), 1);
    DatabaseRows aside =
        db().query("select name from sqlite_master where name like '_News_old_%' or name like '_NewsWeb%'");
    int tables = 0;
    while (aside.next()) ++tables;
    QCOMPARE(tables, 3);
}

void TestDatabase::failedStepIsTakenNextTime()
{
    QVERIFY(db().execute("drop table Part") && db().execute("update versionConfig set version = 1017"));
    // Dropping Part leaves free pages in the file, which a new table could use without growing it.
    // Vacuum gives them back, so that the page limit takes effect.
    QVERIFY(db().execute("vacuum"));
    // SQLite does not go below the present size of the file: asking for 1 page freezes it at the
    // pages it has.
    QVERIFY(db().execute("pragma max_page_count = 1")); // the disk is full
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression("full"));
    executeSQLDBUpdate();
    // The version stays at the last step that succeeded, so the next upgrade takes the failed step
    // again instead of passing over it.
    QCOMPARE(version(), 1017);
    QVERIFY(!db().hasTable("Part"));

    QVERIFY(db().execute("pragma max_page_count = 1000000"));
    executeSQLDBUpdate();
    QCOMPARE(version(), 1021);
    QVERIFY(insertRootParts({Part(QJsonObject())}));
}

void TestDatabase::uselessFileGivesWayToTheSeed_data()
{
    QTest::addColumn<QByteArray>("content");
    QTest::newRow("no database") << QByteArray(5'000, 'x');
    // To SQLite an empty file is a valid database without tables. It opens without an error, so
    // the missing content has to be noticed in another way.
    QTest::newRow("made anew when the caches were emptied") << QByteArray();
}

void TestDatabase::uselessFileGivesWayToTheSeed()
{
    QFETCH(QByteArray, content);
    // The layout must be read before the file is overwritten, as nothing could be compared
    // afterwards.
    const QMap<QString, QString> seed = layout();
    QVERIFY(Files::replace(FileManagement::getCachesDirectory() + "/ZenvorNews.db", content));
    executeSQLDBUpdate();
    QVERIFY(layout() == seed && count("SystemConfiguration") == 1 && updateCurrentUserMessage({}));
}

void TestDatabase::seedComesOnceTheDiskHasRoom()
{
    const QMap<QString, QString> seed = layout();
    QVERIFY(QFile::remove(FileManagement::getCachesDirectory() + "/ZenvorNews.db"));
    for (const rlim_t room : {0, 64 << 10}) { // none, and enough for an empty database
        // The limit lasts as long as this object, that is for one pass. The second pass allows
        // 65,536 bytes, so a database can be started but not filled with the seed.
        const FullDisk disk(room);
        executeSQLDBUpdate();
        QVERIFY(!updateCurrentUserMessage({}));
    }
    // No upgrade is called here: the write itself has to bring the seed once there is room. It
    // stands first because && runs from left to right and the layout is read after it.
    QVERIFY(updateCurrentUserMessage({}) && layout() == seed);
}

void TestDatabase::itemsComeBackPinnedFirst()
{
    QVERIFY(insertNews({news("1", "d1"), news("2", "d2", 1), news("3", "d3"), news("4", "d4", 1)}, "p"));
    QVERIFY(insertNews({news("other")}, "q"));
    QStringList ids;
    for (const News &item : allNewsWithPartId("p")) ids.append(item.newsId);
    // Pinned items come first, and within each group the later date leads: d4 and d2 are pinned,
    // then follow d3 and d1. The item of part q stays out.
    QCOMPARE(ids, QStringList({"4", "2", "3", "1"}));
}

void TestDatabase::absentAndEmptyTextsStayApart()
{
    // The id holds a quote and an SQL command. It comes back unchanged if values are bound and not
    // pasted into the statement.
    News item(QJsonObject{{"NewsId", "n'); drop table News; --"},
                          {"Photos", QJsonObject{{"PhotoAdress", "p"}}},
                          {"Gold", R"([{"Gold": 5, "GroupId": "g"}])"},
                          {"AuthorityGroup", R"([{"GroupId": "f"}])"}});
    item.modifiedOn = QString();
    QVERIFY(insertNews({item}, "p"));
    News stored = allNewsWithPartId("p").value(0);
    // A null text must return as null, whereas newsUrl, absent from the JSON, returns as a text
    // that is not null.
    QVERIFY(stored.modifiedOn.isNull() && !stored.newsUrl.isNull());
    QVERIFY(stored.GroupId.isNull() && stored.NewsState.isNull());
    // These two fields are not stored and come back null. They are copied over so that the
    // comparison covers all the others.
    stored.GroupId = item.GroupId;
    stored.NewsState = item.NewsState;
    QCOMPARE(stored, item);

    QVERIFY(insertNews({news("plain")}, "p"));
    QVERIFY(allNewsWithPartId("p").value(0).photos.isEmpty());
    QVERIFY(!allNewsWithPartId("p").value(0).isPaid());
}

void TestDatabase::columnsBringTheFirstPage()
{
    // The copy is taken before first gets its lists, so the two columns share the plain fields but
    // not the items.
    Part first(QJsonObject{{"PartId", "a"}, {"Icon", "i"}, {"LinkUrl", "l"}, {"IsContributor", 1}}),
        second = first;
    second.partId = "b";
    first.arrDefaultNews = {news("new")};
    first.arrHotSpot = {HotSpot(QJsonObject{{"NewsId", "h"}, {"Content", "text"}})};
    second.arrDefaultNews = {news("not stored")};
    QVERIFY(insertNews({news("old")}, "a") && insertNews({news("stays")}, "b"));
    QVERIFY(insertRootParts({first, second}));
    const QList<Part> root = allpartsWithParentId(Part::firstLevel());
    QCOMPARE(root.size(), 2);
    QCOMPARE(root[0].arrDefaultNews.value(0).newsId, "new");
    QCOMPARE(root[0].arrHotSpot.value(0).content, "text");
    // The items brought along by column a replace its stored ones, but those of column b are
    // passed over and its old item stays.
    QCOMPARE(root[1].arrDefaultNews.value(0).newsId, "stays");
    QCOMPARE(root[1].linkUrl, "l");

    // The parent comes from the argument, not from the record. Parts below the first level come
    // back without icon and contributor mark, and the same id may stand under two parents, which
    // makes three parts in all.
    QVERIFY(insertParts({second}, "a"));
    const Part below = allpartsWithParentId("a").value(0);
    QCOMPARE(below.parentId, "a");
    QVERIFY(below.icon.isNull() && below.isContributor == 0);
    QCOMPARE(allParts().size(), 3);
}

void TestDatabase::listStopsAtTheFirstMisfit()
{
    const auto headline = [](const char *id) { return HotSpot(QJsonObject{{"NewsId", id}}); };
    QVERIFY(insertHotSpot({headline("old")}, "p"));
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression("UNIQUE"));
    // The second "a" breaks the unique key. What came before it stays, "c" is not reached and
    // "old" is already gone, so two rows remain: the list is not rolled back.
    QVERIFY(!insertHotSpot({headline("a"), headline("b"), headline("a"), headline("c")}, "p"));
    QCOMPARE(allHotSpotWithPartId("p").size(), 2);
}

void TestDatabase::advertisementsAreKeptByPlace()
{
    const auto advertisement = [](int id) { return AdNews(QJsonObject{{"ADId", id}, {"IsPublicAd", 1}}); };
    QVERIFY(insertAdNews({advertisement(1)}, 0) && insertAdNews({advertisement(2), advertisement(3)}, 1));
    // An empty list clears its own type and leaves the advertisements of type 1 alone. Their
    // numeric ids come back as text.
    QVERIFY(insertAdNews({}, 0));
    QVERIFY(adNewsWithType(0).isEmpty());
    QCOMPARE(adNewsWithType(1).value(1).ADId, "3");
    QCOMPARE(adNewsWithType(1).value(1).IsPublicAd, "1");
}

void TestDatabase::headlinesComeBackInStoredOrder()
{
    // The ids are neither ascending nor descending, so an order by id would show.
    const QStringList ids{"m", "z", "a"};
    QList<HotSpot> headlines;
    for (const QString &id : ids) headlines.emplaceBack().newsId = id;
    QVERIFY(insertHotSpot(headlines, "p"));
    QStringList stored;
    for (const HotSpot &headline : allHotSpotWithPartId("p")) stored += headline.newsId;
    QCOMPARE(stored, ids);
}

// The refreshes write some 50 MB, and pause only for what runs on other threads.
void TestDatabase::writeAheadFileStaysShort()
{
    const QString writeAhead = FileManagement::getCachesDirectory() + "/ZenvorNews.db-wal";
    News item = news("a");
    for (int refresh = 0; refresh < 250; ++refresh) {
        // The text grows with the digits of the number: 4,000 characters for 0 to 9, 8,000 up to
        // 99 and 12,000 beyond. Over 250 rounds with 20 items each that makes about 51 million
        // characters.
        item.content = QString::number(refresh).repeated(4'000);
        QVERIFY(insertNews(QList<News>(20, item), "p"));
        // The limit is checked after each refresh, so the file must be emptied again and again
        // along the way and not just at the end.
        QVERIFY2(QFileInfo(writeAhead).size() < 5'000'000, qPrintable(QString::number(refresh)));
        QThreadPool::globalInstance()->waitForDone();
    }
    QCOMPARE(allNewsWithPartId("p").last().content, item.content);
}

void TestDatabase::articleIsReplacedWhole()
{
    QVERIFY(getNewsDetailWithNewsId("n").newsId.isNull());
    NewsDetail detail(QJsonObject{{"NewsId", "n"}, {"ContentSourse", "<html>"}, {"IsPraises", true}});
    QVERIFY(newInsertNewsDetail(detail) && newInsertNewsDetail(detail));
    QCOMPARE(getNewsDetailWithNewsId("n"), detail);
    // The trigger fails the insert but not the removal of the old row. The old article can survive
    // only if both belong to one transaction. Updates do not set it off, so the favourite can
    // still be marked below.
    QVERIFY(db().execute(
        "create trigger full before insert on NewsDetail begin select raise(abort, 'full'); end"));
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression("full"));
    QVERIFY(!newInsertNewsDetail(NewsDetail(QJsonObject{{"NewsId", "n"}})));
    QCOMPARE(getNewsDetailWithNewsId("n"), detail);
    QVERIFY(updateNewsDetailFavoritesStatus(true, "n"));
    QCOMPARE(getNewsDetailWithNewsId("n").isFavorites, 1);

    // Authors live in a table of their own and are joined to the article by its id when it is
    // read.
    QVERIFY(db().execute("insert into Author (newsId, authorName, status) values ('n', 'name', 2)"));
    QCOMPARE(getNewsDetailWithNewsId("n").arrAuthors.value(0).status, 2);
    QVERIFY(deleteNewsDetailWithNewsId("n"));
    QCOMPARE(getNewsDetailWithNewsId("n"), NewsDetail());
}

void TestDatabase::marksAreMadeOnce()
{
    QVERIFY(!updateNewsAdditionalInfoPraisedStatus(true, "n", {}));
    QVERIFY(!getPraisedAndFavoritesStatus("n", "u"));
    QVERIFY(initNewsAdditionalInfoPraisedAndFavoritesStatus(true, "n", "u"));
    // The second call succeeds but changes nothing: there is still one row, and isFavorites below
    // is still true from the first call.
    QVERIFY(initNewsAdditionalInfoPraisedAndFavoritesStatus(false, "n", "u"));
    QCOMPARE(count("NewsAdditionalInfo"), 1);
    // Taking the praise back sets praisesOrStep to "0". The direct change to "2" leaves isPraises
    // as it is, so the two fields can differ.
    QVERIFY(updateNewsAdditionalInfoPraisedStatus(false, "n", "u"));
    QCOMPARE(getPraisedAndFavoritesStatus("n", "u")->praisesOrStep, "0");
    QVERIFY(updateNewsAdditionalInfoPraisesOrStep("n", "u", "2"));
    const auto marks = getPraisedAndFavoritesStatus("n", "u");
    QVERIFY(marks->isFavorites && !marks->isPraises);
    QCOMPARE(marks->praisesOrStep, "2");
}

void TestDatabase::profileIsNeverHalfReplaced()
{
    QVERIFY(!currentUserMessage() && !currentUser());
    UserMessage profile(QJsonObject{{"UserName", "name"}, {"UserId", 7}, {"Photo", "p"}, {"Sex", 2}});
    QVERIFY(updateCurrentUserMessage(profile));
    QVERIFY(db().execute(
        "create trigger full before insert on UserMessage begin select raise(abort, 'full'); end"));
    QTest::ignoreMessage(QtWarningMsg, QRegularExpression("full"));
    // The old profile has to come back whole after the failed insert. Numbers become text on the
    // way, so UserId 7 is read as "7".
    QVERIFY(!updateCurrentUserMessage(UserMessage(QJsonObject())));
    const auto stored = currentUserMessage();
    QVERIFY(stored);
    QCOMPARE(QStringList({stored->userName, stored->userId, stored->userHeadUrl}),
             QStringList({"name", "7", "p"}));
    QCOMPARE(stored->sexNum, 2);

    const User user(QJsonObject{{"Name", "a"}, {"TelVisibility", 1}, {"Birthday", "b"}});
    QVERIFY(updateCurrentUser(User()) && updateCurrentUser(user));
    QCOMPARE(currentUser(), user);
}

void TestDatabase::settingsAreStoredAtOnce()
{
    SystemConfiguration configuration;
    QVERIFY(configuration.showPushNoti());
    configuration.setDownloadPicWifiOnly(SystemConfiguration::PicturesOnWifiOnly);
    // Each new SystemConfiguration reads the stored row, so this sees the change without an
    // explicit save. The count below shows that the row is updated, not added to.
    QCOMPARE(SystemConfiguration().downloadPicWifiOnly(), SystemConfiguration::PicturesOnWifiOnly);
    QVERIFY(SystemConfiguration().showPushNoti());
    QCOMPARE(count("SystemConfiguration"), 1);
    QVERIFY(db().execute("delete from SystemConfiguration"));
    QCOMPARE(readConfigurationFromDataBase(), QVariantMap());
}

void TestDatabase::clearingKeepsWhatTheReaderMade()
{
    QVERIFY(insertRootParts({Part(QJsonObject())}) && insertNews({news("a")}, "p"));
    QVERIFY(initNewsAdditionalInfoPraisedAndFavoritesStatus(true, "n", "u"));
    QVERIFY(Files::replace(FileManagement::pageCacheDirectory() + "/page.dat", "page"));
    UserDefaults::standard().set("MyCommentCount", 3);
    UserControl::loadNetDataStatusDictionary()["KeyPart1"] = 1;
    // Clearing empties News, the page files, the comment count and the loading states, but keeps
    // the columns and the reader's marks.
    QVERIFY(clearCacheData());
    QCOMPARE(count("News"), 0);
    QCOMPARE(count("Part"), 1);
    QVERIFY(getPraisedAndFavoritesStatus("n", "u"));
    QVERIFY(!QFile::exists(FileManagement::getCachesDirectory() + "/myFolder"));
    QVERIFY(!UserDefaults::standard().has("MyCommentCount"));
    QVERIFY(UserControl::loadNetDataStatusDictionary().isEmpty());
}

void TestDatabase::threadsWriteSideBySide()
{
    std::vector<std::thread> threads;
    for (int number = 0; number < 4; ++number)
        threads.emplace_back([number] {
            // The ids run from 0 to 24, 25 to 49 and so on up to 99. No two threads write the same
            // one, so a lost write makes the count fall short of 100.
            for (int article = 0; article < 25; ++article)
                insertWebInfo(QString::number(number * 25 + article), "1");
        });
    for (std::thread &thread : threads) thread.join();
    QCOMPARE(count("NewsWebInfo"), 100);
}

// Who waits for a thread at the app's end may then take Qt's list of connections away.
void TestDatabase::connectionEndsBeforeItsThreadIsDone()
{
    // Static, because the pool thread may still use it after this function has returned.
    static QSemaphore mayEnd;
    struct Straggler
    {
        // Runs among the last steps of the thread and blocks there, so the names below are read
        // while the thread is still ending.
        ~Straggler() { mayEnd.acquire(); }
    };
    const QStringList before = QSqlDatabase::connectionNames();
    QThreadPool pool;
    pool.start([] {
        thread_local std::unique_ptr<Straggler> straggler;
        count("News");
        straggler = std::make_unique<Straggler>();
    });
    pool.waitForDone();
    const QStringList after = QSqlDatabase::connectionNames();
    // The thread is released before the comparison, since a failing QCOMPARE returns at once and
    // would leave it blocked.
    mayEnd.release();
    QCOMPARE(after, before);
}

NEWS_TEST(TestDatabase)
#include "tst_database.moc"
