/*
 * Walks through the news columns as a reader would: pulling for news, swiping, scrolling to the
 * end, searching, and starting again without a network. The helpers turn a row on the screen into
 * something to compare, its position or its title colour; several tests note a position first and
 * expect it back after the gesture. The number of requests the platform has seen tells a fresh
 * load from rows that were kept. Where a late answer could move or lose rows, pending requests are
 * awaited first.
 */
#include "Story.h"
#include "TestMain.h"

#include <core/service/NetEngine.h>
#include <kit/Clock.h>
#include <kit/storage/UserDefaults.h>
#include <session/Endpoints.h>

namespace {

const QString bridge = "望潮大桥今晨通车 两岸通勤缩短二十分钟", school = "中小学早到校时间下周起推迟";
const QString offline = "网络连接失败啦！请连接网络";
constexpr QPoint high(160, 270), low(160, 490);

// The upper edge of a thing in screen coordinates; a thing that does not show gives -1000, far
// above the screen.
double top(Story &phone, const QString &name)
{
    return phone->holds(name) ? phone->item(name)->mapToScene({0, 0}).y() : -1000;
}

QString colour(Story &phone, const QString &title)
{
    // An empty string matches no expected colour, so a missing row fails the comparison instead of
    // crashing it.
    if (!phone->sees("news:" + title)) return {};
    for (const QQuickItem *part : phone->item("news:" + title)->childItems())
        if (part->property("text") == title) return part->property("color").value<QColor>().name();
    return {};
}

bool scrollsTo(Story &phone, const QString &name)
{
    return QTest::qWaitFor(
        [&] {
            // Being there is enough; the thing need not have come to rest in sight. Otherwise the
            // finger moves the list up by 200 and looks again, for about forty seconds at most.
            if (phone->item(name)) return true;
            phone->swipe({160, 450}, {160, 250});
            return false;
        },
        40'000);
}

bool opens(Story &phone, const QString &firstLevel)
{
    // The drawer has to be gone before the caller goes on, or it could still cover what is tapped
    // next.
    return phone->tap("menu") && phone->tap(firstLevel) && phone->losesSight("closeDrawer");
}

} // namespace

// A reader goes through the columns, day by day and without a network, and looks for something.
class TestColumns : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { QTest::failOnWarning(QRegularExpression(u"bound component"_s)); }

private Q_SLOTS:
    // Qt Test runs this after each test, also a failed one, so a clock stopped by one test does
    // not stand still in the next.
    void cleanup() { Clock::stopAt({}); }
    void readerPullsForNewsAndReadsToTheEnd();
    void swipesTurnHeadlinesAndColumns();
    void barsMakeRoomWhenTheReaderWantsIt();
    void everyKindOfColumnHasItsOwnFace();
    void readRowsAndColumnsOutliveARestartWithoutNetwork();
    void searchLeadsToAnArticleAndBackToTheSamePlace();
};

void TestColumns::readerPullsForNewsAndReadsToTheEnd()
{
    Story phone;
    phone.start();
    QVERIFY(phone->sees("headline:夜班公交新增三条线 末班车延到凌晨一点"));
    QTRY_COMPARE(phone.platform.requests("QueryParts").size(), 1);
    // The row is measured after the last answer has come in, or it might still move.
    QTRY_COMPARE(NetEngine::sharedInstance()->pendingRequests(), 0);
    const double resting = top(phone, "news:" + bridge);
    phone->picture("columns-home");

    phone.platform.console("publish 江心公园今天开园");
    phone->drag({160, 200}, low); // from the headlines, which only take swipes to the side
    QVERIFY(phone->sees("松开可以刷新"));
    phone->picture("columns-pull");
    phone->release(low);
    // Asked without waiting, as the header closes again soon after the answer.
    QVERIFY(phone->item("正在刷新") && phone->item("最后更新: 刚刚"));
    QVERIFY(phone->sees("江心公园今天开园"));
    QTRY_COMPARE(top(phone, "news:" + bridge), resting); // pinned, and the header has closed

    QVERIFY(scrollsTo(phone, "已是最后一页"));
    // One request came at the start; the other three are for the pull and the pages on the way to
    // the end.
    QCOMPARE(phone.platform.requests("QueryParts").size(), 4);
    phone->picture("columns-end");
    QVERIFY(!phone->item("segment:头条"));
    phone->turnWheel(-2);
    QVERIFY(phone->tap("segment:头条")); // back to the newest
    QVERIFY(phone->sees(bridge));
    QTRY_COMPARE(top(phone, "news:" + bridge), resting);
}

void TestColumns::swipesTurnHeadlinesAndColumns()
{
    Story phone;
    // With the clock stopped, headlines turn when the test advances it and not while it waits for
    // something else.
    Clock::stopAt(QDateTime::currentDateTime());
    phone.start();
    QVERIFY(phone->holds("headline:夜班公交新增三条线 末班车延到凌晨一点"));
    Clock::advance(5'000);
    QVERIFY(phone->holds("headline:社区食堂一年送出四十万份午餐"));
    phone->swipe({280, 170}, {40, 170});
    QVERIFY(phone->holds("headline:百年灯塔修缮完工 今晚重新点亮"));
    QVERIFY(phone->holds(bridge)); // the column has stayed

    // At 400 the finger is on the rows and turns the column; the swipe at 170 was on the headlines
    // and turned just those.
    phone->swipe({280, 400}, {40, 400});
    QVERIFY(phone->sees("南屿菜市场的猫有了工牌"));
    QVERIFY(phone->sees("contribute"));
    QVERIFY(phone->losesSight(bridge));
    QTRY_COMPARE(phone.platform.requests("QueryParts").size(), 2);
    QVERIFY(phone->tap("segment:体育"));
    QVERIFY(phone->holds("澜江队补时绝杀 提前一轮保级"));
    QVERIFY(phone->losesSight("contribute"));
    QTRY_COMPARE(phone.platform.requests("QueryParts").size(), 3); // none for the columns between

    QVERIFY(phone->tap("segment:头条"));
    QVERIFY(phone->holds(bridge));
    phone->swipe({40, 400}, {280, 400});
    QVERIFY(phone->sees("closeDrawer"));
}

void TestColumns::barsMakeRoomWhenTheReaderWantsIt()
{
    Story phone;
    phone.start();
    QVERIFY(phone->holds(school));
    const double before = top(phone, "news:" + school);
    phone->drag(low, high);
    QVERIFY(phone->losesSight("search"));
    // The row has gone with the finger, not with the bars.
    const double moved = before - top(phone, "news:" + school);
    // The finger travels 490 - 270 = 220. The row may lag by less than 50, but must not go further
    // than the finger, as it would if the vanishing bars had pushed it as well.
    QVERIFY2(moved > 170 && moved <= 220, qPrintable(QString::number(moved)));
    phone->release(high);
    phone->turnWheel(3);
    phone->picture("columns-full-screen");
    QVERIFY(!phone->item("search"));
    phone->turnWheel(-1);
    QVERIFY(phone->holds("search"));

    // Takes effect without a new start: the same swipe now leaves the bars where they are.
    UserDefaults::standard().set("ZV_CONTENTFULLSCREEN", "0");
    phone->swipe(low, high);
    phone->picture("columns-with-bars");
    QVERIFY(phone->item("search"));
}

void TestColumns::everyKindOfColumnHasItsOwnFace()
{
    Story phone;
    phone.start();
    QVERIFY(phone->tap("segment:财经"));
    QVERIFY(phone->holds("segment:财经") && phone->losesSight(bridge) && phone->holds("headline banner"));
    phone->turnWheel(9);
    QVERIFY(phone->holds("coin badge") && phone->holds("lock badge"));
    phone->picture("columns-priced");
    phone->turnWheel(-1);

    QVERIFY(opens(phone, "生活"));
    QTRY_VERIFY(!phone.platform.requests("QueryPartsCar").isEmpty());
    phone->picture("columns-cards");
    QVERIFY(phone->tap("segment:听闻"));
    QVERIFY(phone->sees("play:听潮：云汀岛的十五秒"));
    phone->picture("columns-sounds");
    QVERIFY(phone->tap("segment:天气"));
    QTRY_VERIFY_WITH_TIMEOUT(!phone.platform.requests("weather").isEmpty(), 20'000);
    QVERIFY(phone->holds("column page"));
    phone->picture("columns-link");

    QVERIFY(opens(phone, "影像"));
    QVERIFY(phone->sees("segment:街巷"));
    phone->picture("columns-photo-sets");
    const QString firstSet = "news:一条巷子的二十四小时";
    const double resting = top(phone, firstSet);
    QVERIFY(scrollsTo(phone, "已是最后一页"));
    phone->picture("columns-photo-sets-end");
    phone->turnWheel(-30);
    QTRY_COMPARE(top(phone, firstSet), resting);
    // Two sets at the same height: they stand side by side.
    QCOMPARE(top(phone, "news:屋顶上的城市"), resting);
}

void TestColumns::readRowsAndColumnsOutliveARestartWithoutNetwork()
{
    Story phone;
    phone.start();
    QCOMPARE(colour(phone, school), "#333333");
    QVERIFY(phone->tap(school));
    QVERIFY(phone->sees("article page"));
    QVERIFY(phone->tap("back"));
    QVERIFY(phone->losesSight("article page"));
    QCOMPARE(colour(phone, school), "#999999");
    QVERIFY(phone->tap("segment:本地"));
    QTRY_COMPARE(phone.platform.requests("QueryParts").size(), 2);
    // Stopping before the answer is in could leave nothing to show for this column after the
    // restart.
    QTRY_COMPARE(NetEngine::sharedInstance()->pendingRequests(), 0);
    QVERIFY(phone->holds("南屿菜市场的猫有了工牌"));

    phone.stop();
    phone.platform.close();
    phone.start();
    QCOMPARE(colour(phone, school), "#999999");
    QCOMPARE(colour(phone, bridge), "#333333");
    const double resting = top(phone, "news:" + bridge);
    QVERIFY(resting < top(phone, "news:" + school));
    QVERIFY(phone->losesSight(offline));
    // The start without a network stays quiet; the hint comes when the reader pulls.
    phone->swipe(high, low);
    QVERIFY(phone->sees(offline));
    QTRY_COMPARE(top(phone, "news:" + bridge), resting);

    QVERIFY(phone->tap("segment:本地"));
    QVERIFY(phone->holds("南屿菜市场的猫有了工牌"));
    QVERIFY(phone->tap("segment:科技")); // never seen before
    QVERIFY(phone->sees("数据加载失败啦！点击页面刷新"));
    phone->picture("columns-offline");
    QVERIFY(phone.platform.listen(phone.platform.port()));
    QVERIFY(phone->sees("headline banner")); // without a tap: the app has noticed that the network is back
}

void TestColumns::searchLeadsToAnArticleAndBackToTheSamePlace()
{
    Story phone;
    phone.start();
    QVERIFY(phone->tap("search"));
    QVERIFY(phone->type("search field", "火星"));
    phone->press(Qt::Key_Return);
    QVERIFY(phone->sees("没有找到相关新闻"));
    phone->picture("search-nothing");

    QVERIFY(phone->tap("clear"));
    QVERIFY(phone->type("search field", "澜江"));
    QVERIFY(phone->tap("搜索"));
    QVERIFY(phone->sees("news:" + bridge));
    phone->picture("search-results");
    // Moves off the top, so that the place found again cannot be just the start of the list.
    phone->turnWheel(1);
    const double place = top(phone, "news:" + bridge);
    QVERIFY(phone->tap("news:" + bridge));
    QVERIFY(phone->sees("article page"));
    QVERIFY(phone->tap("back"));
    QVERIFY(phone->losesSight("article page"));
    QCOMPARE(top(phone, "news:" + bridge), place);
    QCOMPARE(colour(phone, bridge), "#999999");
    // Two searches, two requests: coming back from the article has not searched again.
    QCOMPARE(phone.platform.requests("SearchNewsInfos").size(), 2);

    QVERIFY(phone->tap("back"));
    QVERIFY(phone->holds("segment:头条"));
    QCOMPARE(colour(phone, bridge), "#999999");
}

NEWS_TEST(TestColumns)
#include "tst_columns.moc"
