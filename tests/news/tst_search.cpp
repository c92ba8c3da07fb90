/*
 * Checks the news search by the rows and texts on screen and by the SearchNewsInfos requests
 * behind them. pushSearch() lays a search screen over the pager, then the tests type, tap, load
 * further pages or start searches directly. Since answers come through the event loop, results are
 * polled or isQuiet() is awaited before they are compared.
 */
#include "NewsStand.h"
#include "TestMain.h"

#include <news/search/SearchViewController.h>

// Looking for news by words and by tags.
class TestSearch : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void tagIsLookedForAtOnce();
    void pagesFollowEachOtherWithoutRepeats();
    void onlyTheLastSearchCounts();
    void blankWordsAndFailuresAreTold();
};

namespace {

SearchViewController *pushSearch(NewsStand &stand, const QString &tag = {})
{
    auto *search = new SearchViewController;
    search->setLevel(SearchViewController::Pushed);
    // Given before the screen is pushed; an empty tag leaves the field for the test to fill.
    search->autoSearchWithContent(tag);
    stand.navigation->push(search, false);
    return search;
}

} // namespace

void TestSearch::tagIsLookedForAtOnce()
{
    NewsStand stand;
    Phone phone(&stand.window);
    pushSearch(stand, "教育");
    QVERIFY(phone.tap("中小学早到校时间下周起推迟"));
    const QJsonObject body = stand.lastBody("SearchNewsInfos");
    QCOMPARE(body["keyWord"], "教育");
    QCOMPARE(body["pageIndex"], 1);
    QCOMPARE(stand.opened.value(0).origin, Origin::Search);
    QCOMPARE(stand.opened.value(0).navTitle, "");
    stand.navigation->pop(false);
    QVERIFY(phone.sees("search field"));
    QCOMPARE(phone.item("search field")->property("text"), "教育");
    QVERIFY(phone.tap("back"));
    QCOMPARE(stand.navigation->top(), stand.pager);
}

void TestSearch::pagesFollowEachOtherWithoutRepeats()
{
    NewsStand stand;
    SearchViewController *search = pushSearch(stand, "的");
    QTRY_COMPARE(search->rows()->count(), 20);
    // The new title contains the searched word, so hit 20 becomes hit 21 and opens page 2 again:
    // 20 + 20 - 1 gives the 39 below.
    stand->console("publish 新来的消息"); // every hit moves one place back
    search->tableView()->startUpLoading();
    QVERIFY(stand.isQuiet());
    QCOMPARE(stand.lastBody("SearchNewsInfos")["pageIndex"], 2);
    QStringList found = titles(search);
    QCOMPARE(found.size(), 39);
    QCOMPARE(found.removeDuplicates(), 0);
}

void TestSearch::onlyTheLastSearchCounts()
{
    NewsStand stand;
    SearchViewController *search = pushSearch(stand, "的");
    QTRY_COMPARE(search->rows()->count(), 20);
    search->tableView()->startUpLoading();
    // The next page of the first search is still on its way when two more searches start. Only the
    // last may fill the list, and the blanks around its word do not count.
    search->search("澜江");
    search->search("  海棠 ");
    QVERIFY(stand.isQuiet());
    QCOMPARE(titles(search), {"台风“海棠”转向东北 我市解除二级响应"});
    QCOMPARE(search->tableView()->footer()->title(), "已是最后一页");
}

void TestSearch::blankWordsAndFailuresAreTold()
{
    NewsStand stand;
    Phone phone(&stand.window);
    pushSearch(stand);
    QVERIFY(phone.type("search field", " "));
    QVERIFY(phone.tap("搜索"));
    QCOMPARE(Hud::texts(), {"请输入搜索内容"});
    // A single blank is no search word: the reader is told, and nothing is sent.
    QVERIFY(stand->requests("SearchNewsInfos").isEmpty());

    stand->fail("SearchNewsInfos", {platform::Failure::NoAnswer});
    QVERIFY(phone.type("search field", "海棠"));
    phone.press(Qt::Key_Return);
    QVERIFY(phone.sees("数据加载失败啦！请检查您的网络"));
    // A failed search must not look like one without hits.
    QVERIFY(!phone.item("没有找到相关新闻"));
    stand->heal();
    QVERIFY(phone.tap("数据加载失败啦！点击页面刷新"));
    QVERIFY(phone.sees("台风“海棠”转向东北 我市解除二级响应"));
}

NEWS_TEST(TestSearch)
#include "tst_search.moc"
