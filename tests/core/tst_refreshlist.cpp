#include "TestMain.h"

#include <core/lists/RefreshList.h>
#include <kit/Clock.h>

using Header = EGORefreshTableHeaderView;

// Lists that are pulled down to refresh and go on at their end.
class TestRefreshList : public QObject
{
    Q_OBJECT
private Q_SLOTS:
    void cleanup() { Clock::stopAt({}); }
    void headerFollowsTheFinger_data();
    void headerFollowsTheFinger();
    void headerLeavesRoomOnlyWhileItLoads();
    void reloadThatEndsAtOnceClosesTheHeader();
    void pullJoinsARefreshThatBeganUnseen();
    void headerTellsTheLastUpdate();
    void nextPagesComeOneByOneUntilTheLast();
};

void TestRefreshList::headerFollowsTheFinger_data()
{
    QTest::addColumn<QList<double>>("drag");
    QTest::addColumn<int>("held");
    QTest::addColumn<int>("refreshes");
    QTest::newRow("short of the line") << QList<double>{-20, -64} << int(Header::Normal) << 0;
    QTest::newRow("on the line") << QList<double>{-20, -65} << int(Header::Normal) << 1;
    QTest::newRow("beyond it") << QList<double>{-20, -66} << int(Header::Pulling) << 1;
    QTest::newRow("beyond it and back") << QList<double>{-80, -30} << int(Header::Normal) << 0;
}

void TestRefreshList::headerFollowsTheFinger()
{
    QFETCH(const QList<double>, drag);
    int refreshes = 0;
    Header header({[&] { ++refreshes; }, {}, {}});
    for (const double offset : drag) header.egoRefreshScrollViewDidScroll(offset, true);
    QTEST(header.state(), "held");
    header.egoRefreshScrollViewDidEndDragging(drag.last());
    QTEST(refreshes, "refreshes");
    QCOMPARE(header.state(), refreshes ? int(Header::Loading) : int(Header::Normal));
}

void TestRefreshList::headerLeavesRoomOnlyWhileItLoads()
{
    bool loading = false;
    Header header({[&] { loading = true; }, [&] { return loading; }, {}});
    header.egoRefreshScrollViewDidEndDragging(-70);
    QCOMPARE(header.inset(), 60.0);
    header.egoRefreshScrollViewDidScroll(-130, true);
    QCOMPARE(header.inset(), 60.0);
    header.egoRefreshScrollViewDidScroll(-25, true);
    QCOMPARE(header.inset(), 25.0);
    header.egoRefreshScrollViewDidScroll(40, true);
    QCOMPARE(header.inset(), 0.0);
    QCOMPARE(header.status(), "正在刷新");
    header.egoRefreshScrollViewDataSourceDidFinishedLoading();
    header.egoRefreshScrollViewDidScroll(-80, true); // the owner still says that it is loading
    QCOMPARE(header.state(), int(Header::Normal));
}

void TestRefreshList::reloadThatEndsAtOnceClosesTheHeader()
{
    RefreshList *list = nullptr;
    RefreshList refresh({[&] { list->finishReloadingData(false); }, {}});
    list = &refresh;
    refresh.createHeaderView();
    refresh.header()->egoRefreshScrollViewDidEndDragging(-70);
    QCOMPARE(refresh.header()->state(), int(Header::Normal));
    QCOMPARE(refresh.header()->inset(), 0.0);
    QVERIFY(!refresh.isBusy());
    QVERIFY(refresh.hasFailed());
}

void TestRefreshList::pullJoinsARefreshThatBeganUnseen()
{
    int refreshes = 0;
    RefreshList list({[&] { ++refreshes; }, {}});
    list.createHeaderView();
    list.startReloading();
    QVERIFY(!list.isHeaderOpen());
    list.header()->egoRefreshScrollViewDidEndDragging(-70);
    QVERIFY(list.isHeaderOpen());
    QCOMPARE(refreshes, 1);
    list.finishReloadingData();
    QVERIFY(!list.isHeaderOpen());
}

void TestRefreshList::headerTellsTheLastUpdate()
{
    const QDateTime noon(QDate(2026, 3, 2), QTime(12, 0));
    Clock::stopAt(noon);
    Header header({{}, {}, [&] { return noon; }});
    header.refreshLastUpdatedDate();
    QCOMPARE(header.lastUpdated(), "最后更新: 刚刚");
    Clock::advance(12 * 60'000);
    header.egoRefreshScrollViewDidScroll(-10, true); // the reader looks at it
    QCOMPARE(header.lastUpdated(), "最后更新: 12分钟前");
    Header silent({});
    silent.refreshLastUpdatedDate();
    QVERIFY(silent.lastUpdated().isEmpty());
}

void TestRefreshList::nextPagesComeOneByOneUntilTheLast()
{
    int pages = 0, refreshes = 0;
    RefreshList list({[&] { ++refreshes; }, [&] { ++pages; }});
    list.createFootView();
    list.footer()->press();
    list.footer()->press();
    QCOMPARE(pages, 1);
    QCOMPARE(list.footer()->title(), "加载中...");
    list.finishReloadingData();
    QCOMPARE(list.footer()->title(), "加载更多");
    list.startReloading();
    list.startUpLoading(); // not while everything is being replaced
    QCOMPARE(pages, 1);
    list.setIsHaveMoreData(false);
    list.finishReloadingData();
    QCOMPARE(list.footer()->title(), "已是最后一页");
    list.footer()->press();
    list.startUpLoading();
    QCOMPARE(pages, 1);
    list.setIsHaveMoreData(true); // a refresh brought more again
    list.startReloading();
    list.finishReloadingData();
    list.footer()->press();
    QCOMPARE(pages, 2);
    QCOMPARE(refreshes, 2);
}

NEWS_TEST(TestRefreshList)
#include "tst_refreshlist.moc"
