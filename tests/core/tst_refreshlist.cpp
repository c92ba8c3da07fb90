/*
 * Checks lists that refresh when pulled down and fetch further pages at their end. The first tests
 * call header, footer and RefreshList directly with offsets, which are negative above the top. The
 * later ones show a NumberList on a Phone and swipe, tap or turn the wheel. Work is started
 * through callbacks given to the constructor, and a list counts as busy until finishReloadingData
 * is called, which the tests do by hand.
 */
#include "Sample.h"
#include "TestMain.h"

#include <QAnimationDriver>
#include <core/lists/RefreshList.h>
#include <kit/Clock.h>
#include <kit/screens/RecordList.h>

using Header = EGORefreshTableHeaderView;

namespace {

// A list of numbers, in rows of different heights, that keeps its place.
struct NumberList
{
    explicit NumberList(int from, int to)
    {
        // Rows and header are ready before the view is shown and binds to them.
        rows.replace(numbers(from, to));
        refresh.createHeaderView();
        // Heights are 40, 65 or 90 by the remainder of the number divided by 3. Uneven rows
        // matter: a place worked out from a count and one common height would be wrong.
        view = showSample(
            phone, R"(RefreshListView {
            width: 320; height: 568; keepsPlace: true
            delegate: Item {
                required property int record
                objectName: "row " + record; width: 320; height: 40 + record % 3 * 25
            }
        })",
            {{"refresh", QVariant::fromValue(&refresh)}, {"model", QVariant::fromValue<QObject *>(&rows)}});
    }
    // The end is left out: numbers(80, 130) stops at 129, and equal bounds give an empty list.
    static QList<int> numbers(int from, int to)
    {
        QList<int> numbers;
        while (from < to) numbers.append(from++);
        return numbers;
    }
    // Asks first whether the row exists, since a view makes delegates only for rows near its
    // window. The answer of -1000 matches no place that is expected here.
    double top(const QString &row)
    {
        return phone.holds(row) ? phone.item(row)->mapToScene({0, 0}).y() : -1000;
    }

    // The order of these members matters: they are destroyed from the last to the first, so the
    // phone and its view go before the rows and the RefreshList they show. The callback holds
    // this, so a NumberList must not be copied or moved.
    int refreshes = 0;
    RefreshList refresh{{[this] { ++refreshes; }, {}}};
    RecordList<int> rows;
    Phone phone;
    QQuickItem *view;
};

// Too busy to show more of an animation than its end.
class BusyPhone : public QAnimationDriver
{
public:
    BusyPhone() { install(); }
    void showEnd()
    {
        QCoreApplication::processEvents(); // now it begins
        // One step of a whole second, so that an animation shorter than that shows its end and
        // nothing in between.
        m_time += 1'000;
        advance();
    }
    // Animations read their time here, and it moves in showEnd alone.
    qint64 elapsed() const override { return m_time; }

private:
    qint64 m_time = 0;
};

} // namespace

// Lists that are pulled down to refresh and go on at their end.
class TestRefreshList : public NewsTest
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
    void captionsAreTheOwners();
    void olderRowsComeInAboveAndNothingMoves();
    void wheelReachesTheEndsPastRowsNotYetMade();
    void emptyFaceDoesWhatItsOwnerChose();
};

void TestRefreshList::headerFollowsTheFinger_data()
{
    QTest::addColumn<QList<double>>("drag");
    QTest::addColumn<int>("held");
    QTest::addColumn<int>("refreshes");
    QTest::newRow("short of the line") << QList<double>{-20, -64} << int(Header::Normal) << 0;
    // The two limits differ at exactly -65: letting go there already refreshes, but the header
    // turns to Pulling only beyond it.
    QTest::newRow("on the line") << QList<double>{-20, -65} << int(Header::Normal) << 1;
    QTest::newRow("beyond it") << QList<double>{-20, -66} << int(Header::Pulling) << 1;
    // What counts is where the finger lets go, not how far it has been.
    QTest::newRow("beyond it and back") << QList<double>{-80, -30} << int(Header::Normal) << 0;
}

void TestRefreshList::headerFollowsTheFinger()
{
    QFETCH(const QList<double>, drag);
    int refreshes = 0;
    Header header({[&] { ++refreshes; }, {}, {}});
    for (const double offset : drag) header.egoRefreshScrollViewDidScroll(offset, true);
    // Read before the release, because the release itself moves the state on to Loading or back to
    // Normal.
    QTEST(int(header.state()), "held");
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
    // While loading, the room follows the offset but stays between 0 and 60: -130 gives 60, -25
    // gives 25, and 40 gives 0.
    header.egoRefreshScrollViewDidScroll(-130, true);
    QCOMPARE(header.inset(), 60.0);
    header.egoRefreshScrollViewDidScroll(-25, true);
    QCOMPARE(header.inset(), 25.0);
    header.egoRefreshScrollViewDidScroll(40, true);
    QCOMPARE(header.inset(), 0.0);
    QCOMPARE(header.status(), "正在刷新");
    header.egoRefreshScrollViewDataSourceDidFinishedLoading();
    // At -80 the header would otherwise turn to Pulling. The owner's callback still returns true,
    // and that holds it at Normal.
    header.egoRefreshScrollViewDidScroll(-80, true); // the owner still says that it is loading
    QCOMPARE(header.state(), int(Header::Normal));
}

void TestRefreshList::reloadThatEndsAtOnceClosesTheHeader()
{
    // The callback needs the list that is still being constructed, so it goes through a pointer
    // that is set before the first pull.
    RefreshList *list = nullptr;
    RefreshList refresh({[&] { list->finishReloadingData(false); }, {}});
    list = &refresh;
    refresh.createHeaderView();
    // The reload finishes inside the very call that starts it. If the header went to Loading after
    // that, nothing would close it again, for no second finish follows.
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
    // The pull opens the header for the refresh already running and does not call the owner again,
    // so the count stays at 1. A single finish then ends both.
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
    // Nobody calls refreshLastUpdatedDate a second time; the scroll itself renews the caption.
    header.egoRefreshScrollViewDidScroll(-10, true); // the reader looks at it
    QCOMPARE(header.lastUpdated(), "最后更新: 12分钟前");
    // There are two ways to have no time: no callback at all, and a callback that returns a null
    // date. Both leave the line blank.
    for (const auto &lastUpdated : {std::function<QDateTime()>(), {[] { return QDateTime(); }}}) {
        Header silent({{}, {}, lastUpdated});
        silent.refreshLastUpdatedDate();
        QCOMPARE(silent.lastUpdated(), "");
    }
}

void TestRefreshList::nextPagesComeOneByOneUntilTheLast()
{
    int pages = 0, refreshes = 0;
    RefreshList list({[&] { ++refreshes; }, [&] { ++pages; }});
    list.createFootView();
    list.footer()->press();
    // The second press falls into the first page's loading and is swallowed.
    list.footer()->press();
    QCOMPARE(pages, 1);
    QCOMPARE(list.footer()->title(), "加载中...");
    list.finishReloadingData();
    QCOMPARE(list.footer()->title(), "加载更多");
    list.startReloading();
    list.startUpLoading(); // not while everything is being replaced
    QCOMPARE(pages, 1);
    // The title tells the last page once loading has finished. From then on neither the footer nor
    // startUpLoading asks the owner for more.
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
    // These are the two startReloading calls; loading pages adds nothing to this count.
    QCOMPARE(refreshes, 2);
}

void TestRefreshList::captionsAreTheOwners()
{
    RefreshList list({[] {}, {}, [] { return QDateTime(QDate(2026, 3, 2), QTime(12, 0)); }});
    // The owner gives the three status texts and a function that words the time. The time is
    // already shown when the header has been created, without a scroll or a call to renew it.
    list.createHeaderView({"下拉可以刷新...", "松开即可刷新...", "载入中...",
                           [](const QDateTime &time) { return "上次刷新: " + time.toString("MM/dd"); }});
    Header *header = list.header();
    QStringList said{header->lastUpdated(), header->status()};
    header->egoRefreshScrollViewDidScroll(-70, true);
    said << header->status();
    header->egoRefreshScrollViewDidEndDragging(-70);
    said << header->status();
    QCOMPARE(said, QStringList({"上次刷新: 03/02", "下拉可以刷新...", "松开即可刷新...", "载入中..."}));
}

void TestRefreshList::olderRowsComeInAboveAndNothingMoves()
{
    NumberList list(100, 130);
    list.phone.swipe({160, 100}, {160, 400});
    QCOMPARE(list.refreshes, 1);
    QVERIFY(Phone::waitFor([&] { return list.top("row 100") == 60; })); // below the open header
    // Twenty older rows, 80 to 99, come in above while the header is open. Row 100 must stay at
    // 60, and row 99, which is 40 high, now fills the space from 20 to 60.
    list.rows.replace(NumberList::numbers(80, 130));
    list.refresh.finishReloadingData();
    QCOMPARE(list.top("row 100"), 60.0);
    QVERIFY(list.phone.sees("row 99"));

    // Counting down while inserting at 0 leaves 70 to 79 in rising order. Then 70 is taken out
    // again, so 71 is the first row.
    for (int number = 79; number >= 70; --number) list.rows.insert(0, number);
    list.rows.remove(0);
    list.rows.append({130});
    QCOMPARE(list.top("row 100"), 60.0);

    list.phone.turnWheel(-40);
    QVERIFY(Phone::waitFor([&] {
        return list.view->property("atYBeginning").toBool() && !list.view->property("scrolling").toBool();
    }));
    QCOMPARE(list.top("row 71"), 0.0);
    // Even at the very top a new first row goes in above the window instead of pushing row 71
    // down.
    list.rows.insert(0, 70);
    QCOMPARE(list.top("row 71"), 0.0);
}

void TestRefreshList::wheelReachesTheEndsPastRowsNotYetMade()
{
    // Installed before the list is shown, so that the list's animations run on this clock.
    BusyPhone busy;
    NumberList list(0, 0);
    // Rows 2 and 5 leave a remainder of 2 and are 90 high; the multiples of 3 between them are 40
    // high. A guess at unseen rows from those in view is therefore wrong at both ends.
    QList<int> numbers{2}; // a high row at each end, and low ones between them
    while (numbers.size() < 60) numbers.append(int(numbers.size()) * 3);
    numbers.append(5);
    list.rows.replace(numbers);
    const auto y = [&](const char *name) { return list.view->property(name).toDouble(); };
    const auto turn = [&](int notches) {
        list.phone.turnWheel(notches);
        busy.showEnd();
    };
    turn(5);
    turn(-6);
    // Compared with originY and not with 0, because a list view estimates the height of rows it
    // has not made and may move its origin when it learns the real one.
    QCOMPARE(y("contentY"), y("originY"));
    QCOMPARE(list.top("row 2"), 0.0);
    turn(5);
    turn(100);
    QCOMPARE(y("contentY") + y("height"), y("originY") + y("contentHeight"));
    // The window is 568 high and the last row 90, so its lower edge meets the window's.
    QCOMPARE(list.top("row 5"), 568.0 - 90);
}

void TestRefreshList::emptyFaceDoesWhatItsOwnerChose()
{
    NumberList list(0, 0);
    // As long as the owner has chosen nothing, a tap on the empty face refreshes.
    QVERIFY(list.phone.tap("暂无内容"));
    QCOMPARE(list.refreshes, 1);
    list.refresh.finishReloadingData();

    int taps = 0;
    list.refresh.setEmptyText("还没有联系人哦亲");
    list.refresh.setEmptyPicture("comment");
    list.refresh.setEmptyAction([&] { ++taps; });
    QVERIFY(list.phone.sees("chat_bubble_outline") && list.phone.tap("还没有联系人哦亲"));
    // An empty function switches the tap off; it does not bring the refresh back. Both counts stay
    // at 1.
    list.refresh.setEmptyAction({});
    QVERIFY(list.phone.tap("还没有联系人哦亲"));
    QCOMPARE(taps, 1);
    QCOMPARE(list.refreshes, 1);

    // After a failure the face shows its own words in place of the owner's, and a tap refreshes
    // although the owner's action is empty.
    list.refresh.finishReloadingData(false);
    QVERIFY(list.phone.tap("数据加载失败啦！点击页面刷新"));
    QCOMPARE(list.refreshes, 2);
    // The rows replace the face at once and start at the very top, though this refresh has not
    // been reported as finished.
    list.rows.replace({1, 2});
    QCOMPARE(list.top("row 1"), 0.0);
}

NEWS_TEST(TestRefreshList)
#include "tst_refreshlist.moc"
