/*
 * Moves a list by finger and wheel and checks by positions on the screen how header, footer and
 * banner react. The list asks no platform: its two loading methods only count, and the test ends a
 * load by calling arrive(). The positions fit rows 84 high and wheel notches of 90, so row 3 after
 * two notches stands at 252 − 180 = 72.
 */
#include "Phone.h"
#include "TestMain.h"

#include <core/files/FileManagement.h>
#include <news/pages/CenterNewsViewController.h>

namespace {

constexpr QPoint high(160, 200), low(160, 420);

// A list whose answers come when the test says so.
class PatientList : public CenterNewsViewController
{
public:
    PatientList() : CenterNewsViewController({}) {}

    // The count is the length of the whole list, not what is added. The rows change first and the
    // load ends last, be it a refresh or a next page.
    void arrive(int count, bool succeeded = true)
    {
        m_items.clear();
        for (int number = 0; number < count; ++number)
            m_items.emplaceBack(QJsonObject{{"NewsId", number}, {"Title", number}});
        rowsChanged();
        tableView()->createFootView();
        tableView()->finishReloadingData(succeeded);
    }

    int refreshes = 0;
    int nextPages = 0;

private:
    const QList<News> &items() const override { return m_items; }
    void getNewData() override { ++refreshes; }
    void loadMoreData() override { ++nextPages; }

    QList<News> m_items;
};

} // namespace

// How a list moves under finger and wheel.
class TestListViews : public NewsTest
{
    Q_OBJECT
    void beforeEach() override;

private Q_SLOTS:
    void initTestCase() { QVERIFY(FileManagement::copyResourceFileToCachesDirectory("ZenvorNews.db")); }
    void cleanup() { m_phone.reset(); }
    void headerStandsOpenUntilTheAnswerComes();
    void headerClosesWhileTheListStillSpringsBack();
    void headlinesThatComeLateMoveOnlyAListAtItsBeginning();
    void wheelMovesByNotchesAndAsksForTheNextPage();

private:
    double top(const QString &name)
    {
        // A missing item gives a place far off the screen, so the comparison fails instead of
        // reading from null.
        return m_phone->holds(name) ? m_phone->item(name)->mapToScene({0, 0}).y() : -1000;
    }

    std::unique_ptr<Phone> m_phone;
    PatientList *m_list = nullptr;
};

void TestListViews::beforeEach()
{
    m_list = new PatientList;
    m_phone = std::make_unique<Phone>(m_list);
    m_list->arrive(10);
    // Refreshes asked for while the list was first shown do not count in the tests.
    m_list->refreshes = 0;
    QCOMPARE(top("news:0"), 0.0);
}

void TestListViews::headerStandsOpenUntilTheAnswerComes()
{
    m_phone->swipe(high, high + QPoint(0, 80)); // not far enough
    QTRY_COMPARE(top("news:0"), 0.0);
    QCOMPARE(m_list->refreshes, 0);

    m_phone->drag(high, low);
    QVERIFY(m_phone->sees("松开可以刷新"));
    m_phone->release(low);
    QTRY_COMPARE(top("news:0"), 60.0);
    QVERIFY(m_phone->sees("正在刷新") && m_phone->sees("最后更新: 刚刚"));
    m_phone->picture("list-refreshing");
    QCOMPARE(m_list->refreshes, 1);
    m_list->arrive(12);
    QTRY_COMPARE(top("news:0"), 0.0);

    m_phone->turnWheel(4);
    // Five rows less four notches: 420 − 360 = 60. From down here the refresh must still bring the
    // list back to its open header.
    QTRY_COMPARE(top("news:5"), 60.0);
    m_list->tableView()->showRefreshHeader(true);
    QTRY_COMPARE(top("news:0"), 60.0);
    m_list->arrive(12, false);
    QTRY_COMPARE(top("news:0"), 0.0);
    m_phone->turnWheel(-1); // no room is left over
    m_phone->picture("list-at-rest");
    QCOMPARE(top("news:0"), 0.0);
}

void TestListViews::headerClosesWhileTheListStillSpringsBack()
{
    m_phone->swipe(high, low);
    QCOMPARE(m_list->refreshes, 1);
    // Comes without waiting for the rows to settle at 60, so the header has to close in the middle
    // of the movement.
    m_list->arrive(10);
    QTRY_COMPARE(top("news:0"), 0.0);
}

void TestListViews::headlinesThatComeLateMoveOnlyAListAtItsBeginning()
{
    const HotSpot headline(QJsonObject{{"NewsTitle", "late"}});
    m_list->banner()->show({headline});
    QCOMPARE(top("headline:late"), 0.0);
    m_list->banner()->show({});
    QCOMPARE(top("news:0"), 0.0);

    m_phone->turnWheel(2);
    QTRY_COMPARE(top("news:3"), 72.0);
    m_list->banner()->show({headline});
    QCOMPARE(top("news:3"), 72.0);
}

void TestListViews::wheelMovesByNotchesAndAsksForTheNextPage()
{
    m_phone->turnWheel(1);
    m_phone->turnWheel(1); // while the first still glides
    // Both notches must count; one alone would leave row 3 at 252 − 90 = 162.
    QTRY_COMPARE(top("news:3"), 72.0);
    QCOMPARE(m_list->nextPages, 0);
    m_phone->turnWheel(10);
    QVERIFY(m_phone->sees("加载中..."));
    m_list->arrive(10, false);
    QTRY_COMPARE(top("load more"), 518.0);
    QCOMPARE(m_list->nextPages, 1); // a failure is not tried again and again

    // After the failure the list still stands at its end, and it takes a new gesture to ask again.
    m_phone->swipe(low, high);
    QCOMPARE(m_list->nextPages, 2);
    QTRY_COMPARE(top("load more"), 518.0);
    m_list->arrive(16);
    QVERIFY(m_phone->sees("news:10"));
    m_phone->swipe(low, high); // the finger is gone long before the end
    QTRY_COMPARE(m_list->nextPages, 3);
}

NEWS_TEST(TestListViews)
#include "tst_listviews.moc"
