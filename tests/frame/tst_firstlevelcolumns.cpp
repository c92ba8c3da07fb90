/*
 * Checks that the first-level columns outlast a platform that refuses, errs or cannot be reached,
 * and that the home catches up once it answers. HomeStand gives a test its own home directory,
 * database and local platform. Its start() replaces the columns object but leaves the stored data,
 * so a second start shows what the phone has kept. Its names() first waits until no request is
 * pending, and so also serves as the meeting point after start(), ask() or a posted notification.
 */
#include "Phone.h"
#include "TestMain.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <core/database/DatabaseOperation.h>
#include <core/files/FileManagement.h>
#include <core/service/NetEngine.h>
#include <frame/homes/ColumnHomeViewController.h>
#include <kit/NotificationCenter.h>
#include <kit/network/Reachability.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <platform/Platform.h>
#include <session/Endpoints.h>
#include <session/FileUtil.h>
#include <session/SessionNames.h>

using platform::Failure;

namespace {

const QString columnService = "QueryFirstPartsAllV1", groupService = "GetGroupsOfUser";

// A newly installed phone beside a platform of its own. Each start has columns of its own; what the phone
// keeps, it finds again.
class HomeStand
{
    // Declared first and therefore destroyed last, so the directory outlives the columns, the
    // phone and the platform.
    QTemporaryDir m_home;

public:
    HomeStand()
    {
        // The path is set before the defaults are reloaded and the database is copied, so that
        // both turn to this directory and not to that of an earlier test. The port is passed on
        // only after listen(), when it is known.
        qputenv("ZENVORNEWS_HOME", m_home.path().toUtf8());
        UserDefaults::standard().reload();
        if (!FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db") || !platform.listen())
            qFatal("nothing to stand on");
        DatabaseOperation::executeSQLDBUpdate();
        Endpoints::setLocalPorts(platform.port());
        Reachability::instance().forget();
    }

    void start()
    {
        // The former object is destroyed here, so a pointer taken from columns before a second
        // start() must not be used after it.
        columns = std::make_unique<FirstLevelColumns>(nullptr);
        columns->load();
    }
    // The names of the columns, with every answer in.
    QStringList names()
    {
        // An empty list can also mean that answers were still pending when the wait ran out.
        if (!Phone::waitFor([] { return NetEngine::sharedInstance()->pendingRequests() == 0; })) return {};
        QStringList names;
        for (int row = 0; row < columns->count(); ++row) {
            // A name can be read only from the current part, so reading moves the choice and
            // leaves the last column current.
            columns->setCurrent(row);
            names << columns->currentPart().partName;
        }
        return names;
    }

    platform::Platform platform{QString()};
    Phone phone{new NavigationController(new ViewController)};
    std::unique_ptr<FirstLevelColumns> columns;
};

Failure body(const QByteArray &text, int status = 200) { return {Failure::Body, status, text}; }

} // namespace

// The first-level columns and the home that shows them, when the platform is ill.
class TestFirstLevelColumns : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void answerWithoutColumnsLeavesThemAsTheyAre_data();
    void answerWithoutColumnsLeavesThemAsTheyAre();
    void columnsOfAGroupStayWhenItsServiceIsIll();
    void pictureComesAfterAStartWithoutNetwork();
};

void TestFirstLevelColumns::answerWithoutColumnsLeavesThemAsTheyAre_data()
{
    QTest::addColumn<Failure>("answer");
    QTest::newRow("refused without a word") << Failure{Failure::Refusal};
    // The body claims success; the status 500 alone must make it a failure.
    QTest::newRow("an error") << body(R"({"IsSuccess": true, "Data": []})", 500);
    QTest::newRow("no list") << body(R"({"IsSuccess": true, "Data": null})");
    QTest::newRow("blank texts") << body(R"({"IsSuccess": true, "Data": [{"PartId": "", "PartName": ""}]})");
    // Ids without names make no columns, even though the list is not empty.
    QTest::newRow("no names") << body(R"({"IsSuccess": true, "Data": [{"PartId": "1"}, {"PartId": "2"}]})");
}

void TestFirstLevelColumns::answerWithoutColumnsLeavesThemAsTheyAre()
{
    QFETCH(Failure, answer);
    HomeStand stand;
    stand.start();
    const QStringList healthy = stand.names();
    QVERIFY(healthy.contains("今日"));

    stand.platform.fail(columnService, answer, 1);
    // The spy must be in place before ask(), or the complaint could be missed.
    QSignalSpy complaints(stand.columns.get(), &FirstLevelColumns::complained);
    stand.columns->ask();
    QCOMPARE(stand.names(), healthy);
    // value(0) gives an empty value when nothing was emitted, so a missing complaint fails the
    // comparison instead of reading past the end.
    QCOMPARE(complaints.value(0).value(0).toString(), "获取数据失败");
    stand.platform.fail(columnService, {Failure::Status});
    // The service is still ill at this new start, so the names can come only from what the phone
    // kept.
    stand.start();
    QCOMPARE(stand.names(), healthy);
}

// Who is in no group sees fewer columns, and these would take the place of the others.
void TestFirstLevelColumns::columnsOfAGroupStayWhenItsServiceIsIll()
{
    HomeStand stand;
    FileUtil::changeUserInfo({{"USERNAME", "ashu"}, {"LOGINSTATUS", "YES"}, {"LOGINUSERID", "reader"}});
    stand.platform.fail(groupService, {Failure::Status});
    stand.start();
    QVERIFY(!stand.names().isEmpty()); // better than none
    stand.columns->ask();
    QVERIFY(!stand.names().isEmpty());
    // The one request stems from start(). The later ask() must stop at the ill group service,
    // since columns fetched without the groups would push out better ones.
    QCOMPARE(stand.platform.requests(columnService).size(), 1);
    QCOMPARE(stand.columns->state(), FirstLevelColumns::State::Failed);

    stand.platform.heal();
    NotificationCenter::instance().post(Notifications::loginIn); // by hand, after a refused one
    QVERIFY(!stand.names().isEmpty());
    // After the failure a login makes the columns ask once more, which brings the count from 1 to
    // 2.
    QCOMPARE(stand.platform.requests(columnService).size(), 2);
    NotificationCenter::instance().post(Notifications::loginIn);
    QVERIFY(!stand.names().isEmpty());
    // The same notification again adds no request, because the columns are complete by now.
    QCOMPARE(stand.platform.requests(columnService).size(), 2);
}

void TestFirstLevelColumns::pictureComesAfterAStartWithoutNetwork()
{
    HomeStand stand;
    // The port is kept so that the platform can come back at the very address which the endpoints
    // already name.
    const quint16 port = stand.platform.port();
    stand.platform.close();
    stand.start();
    auto *home = new ColumnHomeViewController("NineGridView.qml", *stand.columns, nullptr);
    stand.phone.window()->setRoot(new NavigationController(home));
    QVERIFY(stand.names().isEmpty() && home->background().isEmpty());

    QVERIFY(stand.platform.listen(port));
    // Nobody calls ask() here: the news that the host can be reached must by itself bring both
    // columns and picture.
    Reachability::instance().renew(Endpoints::host("net"), this, [](bool) {});
    QVERIFY(stand.phone.sees("column:今日") && stand.phone.sees("home picture"));
    // Either service may be asked for the picture, but the two together only once.
    QCOMPARE(stand.platform.requests("GetNewAppBackgroundImage").size() +
                 stand.platform.requests("GetAppBackgroundImage").size(),
             1);
}

NEWS_TEST(TestFirstLevelColumns)
#include "tst_firstlevelcolumns.moc"
