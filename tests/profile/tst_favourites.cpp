// The reader's favourites, as a tab of the personal page and as a screen of their own.
#include "PersonalStand.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <core/reading/Favorite.h>
#include <kit/storage/Files.h>

using platform::Failure;

namespace {

const QString removing = "RemoveAppFavorite", noNetwork = "网络连接失败啦！请连接网络";

QJsonObject favourite(const QString &id, const QString &date)
{
    return {{"NewsId", id}, {"Title", "title " + id}, {"FavoriteDate", date}};
}

QJsonObject favourite(const QString &id, int daysAgo = 0)
{
    return favourite(id, dateText(Clock::now().addDays(-daysAgo)));
}

// The ids run from "0" to count - 1 and all are dated today, so they fall under one day heading.
QJsonArray favourites(int count)
{
    QJsonArray all;
    while (all.size() < count) all << favourite(QString::number(all.size()));
    return all;
}

// "[今天] a b [昨天] c"
QString told(const QList<FavouriteRow> &rows)
{
    // A day without a name shows as "[] ", which keeps undated entries visible in the comparison.
    QStringList words;
    for (const FavouriteRow &row : rows)
        words << (row.opensDay ? '[' + row.day + "] " : QString()) + row.favourite.newsId;
    return words.join(' ');
}

struct Stand : PersonalStand
{
    void offer(const QJsonArray &all) { answer(myFavourites, {{"IsSuccess", true}, {"NewsInfoDTOs", all}}); }
    // The page settles before the tab is tapped, so the calls of the page itself are over by then.
    // The model tester is a child of the screen and lives as long as it does, failing the test if
    // the rows ever report their changes inconsistently.
    bool openTab()
    {
        const MyCommentViewController *page = openPage();
        if (!settles() || !phone.tap("favourites tab")) return false;
        screen = page->favourites();
        new QAbstractItemModelTester(screen->rows(), screen);
        return settles();
    }
    bool open(const QJsonArray &all)
    {
        // Queued before the tab opens, because the answer goes to the next call of the list.
        offer(all);
        return openTab();
    }
    QString shown() const { return told(screen->rows()->records()); }

    // Turns null when the screen is deleted, instead of dangling after a test has left the page.
    QPointer<MyCollectionViewController> screen;
};

} // namespace

class TestFavourites : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void daysAreThoseOfTheCalendar()
    {
        // Ten seconds past midnight: 5 seconds earlier is still today, 30 seconds earlier is
        // already yesterday, so grouping by elapsed time would fail here.
        const QDateTime now({2024, 5, 15}, {0, 0, 10});
        QList<MyFavorite> all;
        for (const auto &[id, date] : {std::pair{"a", dateText(now)},
                                       {"b", dateText(now.addSecs(-30))},
                                       {"c", dateText(now.addSecs(-5))},
                                       {"d", "someday"},
                                       {"e", dateText(now.addDays(-14))},
                                       {"f", dateText(now.addDays(-15))},
                                       {"g", {}}})
            all << MyFavorite(favourite(id, date));
        const FavouriteDays days = FavouriteDays::putInOrder(all, now);
        // Days stand in the order in which they first turn up: c joins a under today, and g, which
        // has no date, joins the unreadable d in a nameless group. Fourteen days back, 1 May, is
        // written without the year; fifteen days back, 30 April, is written with it.
        QCOMPARE(told(days.rows(now)), "[今天] a c [昨天] b [] d g [05-01] e [2024-04-30] f");
        QCOMPARE(FavouriteDays::fromArchive(days.archived()).rows(now), days.rows(now));
        // Entries of the wrong kind in an archive are passed over, leaving an empty list.
        QVERIFY(FavouriteDays::fromArchive(QVariantList{"junk", QVariant(QVariantList{7})}).isEmpty());
    }

    void eachPageAsksForMore()
    {
        Stand stand;
        // Queues a list, pulls the table by the given method and reports the count that was asked
        // for and whether a footer is left. The call to asked waits for the answer, so the footer
        // is read after the list has changed.
        const auto asks = [&](void (RefreshList::*trigger)(), int given) {
            stand.offer(favourites(given));
            (stand.screen->tableView()->*trigger)();
            const int count = stand.asked(myFavourites).value("fetchCount").toInt();
            return u"%1, %2"_s.arg(count).arg(stand.screen->tableView()->footer() ? "more" : "end");
        };
        QVERIFY(stand.open(favourites(3000)) && stand.screen->tableView()->footer());
        QCOMPARE(stand.screen->rows()->count(), 20); // as many as were asked for
        QCOMPARE(stand.asked(myFavourites),
                 QJsonObject({{"userId", "reader"}, {"newold", 1}, {"fetchCount", 20}}));
        // The whole list is fetched anew with a count that grows by twenty: 20 at opening, then
        // 40, then 60. Forty entries for sixty asked end the list, and a reload falls back to
        // twenty.
        QCOMPARE(asks(&RefreshList::startUpLoading, 40), "40, more");
        QCOMPARE(asks(&RefreshList::startUpLoading, 40), "60, end");
        QCOMPARE(asks(&RefreshList::startReloading, 20), "20, end");

        // List and count come from separate services: the refused list keeps its twenty rows and
        // shows the message, while the heading still takes the new count of 41.
        stand.refuse(myFavourites, "稍后再试");
        stand.grant(favouriteCount, 41);
        stand.screen->tableView()->startReloading();
        QCOMPARE(stand.toasts(), QStringList("稍后再试"));
        QCOMPARE(stand.screen->rows()->count(), 20);
        QVERIFY(stand.phone.sees("收藏 41"));
    }

    // A message that the article is deleted counts as a removal, since nothing is left to remove.
    // Another refusal, or a body without IsSuccess, keeps the entry.
    void removalTakesTheOneThatWasMeant_data()
    {
        QTest::addColumn<QJsonObject>("answer");
        QTest::addColumn<bool>("gone");
        QTest::newRow("done") << QJsonObject{{"IsSuccess", true}} << true;
        QTest::newRow("no article") << QJsonObject{{"IsSuccess", false}, {"Message", "文章已删除"}} << true;
        QTest::newRow("refused") << QJsonObject{{"IsSuccess", false}, {"Message", "请先登录"}} << false;
        QTest::newRow("nothing") << QJsonObject() << false;
    }
    void removalTakesTheOneThatWasMeant()
    {
        QFETCH(QJsonObject, answer);
        QFETCH(bool, gone);
        Stand stand;
        // Sets the local mark of b, so that the end of the test can tell whether the removal
        // cleared it.
        DatabaseOperation::initNewsAdditionalInfoPraisedAndFavoritesStatus(true, "b", "reader");
        QVERIFY(stand.open({favourite("a"), favourite("b", 1)}));
        // A copy taken while b is in row 1. The reload puts "new" in front and moves a into that
        // row, so a removal by position would take the wrong entry.
        const MyFavorite meant = stand.screen->rows()->at(1).favourite;
        stand.offer({favourite("new"), favourite("a"), favourite("b", 1), favourite("c", 2)});
        stand.screen->tableView()->startReloading();
        QVERIFY(stand.settles());

        stand.answer(removing, answer);
        stand.grant(favouriteCount, 3);
        stand.screen->deleteMyCollection(meant);
        // Read before the event loop runs again: the waiting sign has to stand as soon as the call
        // is made.
        QCOMPARE(Hud::texts(), QStringList("删除中..."));
        QCOMPARE(stand.toasts(), QStringList(gone ? "收藏删除成功" : "收藏删除失败"));
        // b was the only entry of its day, so the heading for yesterday goes with it.
        QCOMPARE(stand.shown(), gone ? "[今天] new a [05-13] c" : "[今天] new a [昨天] b [05-13] c");
        // The mark kept on the phone follows the service's answer: cleared on success, untouched
        // on failure.
        QCOMPARE(Favorite("b", Favorite::Memory::Kept).isSet(), !gone);
        QVERIFY(stand.phone.sees(gone ? "收藏 3" : "收藏 0"));
    }

    // A removal overtakes a load that is still unanswered. That load may hold the removed entry,
    // so its result must not be used; the list is asked for again with the same count of 40.
    void listFromBeforeARemovalIsAskedForAgain()
    {
        Stand stand;
        QVERIFY(stand.open(favourites(20)));
        stand.platform.fail(myFavourites, {Failure::Silence}, 1);
        stand.screen->tableView()->startUpLoading();
        // Waits until the second request has arrived, so that the silence is spent on it and not
        // on the one that follows the removal.
        QVERIFY(Phone::waitFor([&] { return stand.platform.requests(myFavourites).size() == 2; }));
        stand.answer(removing, {{"IsSuccess", true}});
        stand.offer({favourite("1")});
        QVERIFY(stand.phone.tap("delete:title 0") && stand.settles());
        QCOMPARE(stand.shown(), "[今天] 1");
        QCOMPARE(stand.asked(myFavourites).value("fetchCount"), 40);
        QVERIFY(!stand.screen->tableView()->isBusy());
    }

    // Toggling an unset favourite that the service refuses leaves it unset and tells the user.
    void refusedFavouriteIsNone()
    {
        Stand stand;
        Favorite favourite("a", Favorite::Memory::Kept);
        stand.refuse("AddAppFavorite", "");
        favourite.toggle();
        QCOMPARE(stand.toasts(), QStringList("获取数据失败"));
        QVERIFY(!favourite.isSet());
    }

    void doubleClickRemovesOne()
    {
        Stand stand;
        QVERIFY(stand.open(favourites(3)));
        // No count is given here, so the reply serves repeated removals, unlike the single answers
        // elsewhere.
        stand.platform.fail(removing, {Failure::Body, 200, R"({"IsSuccess": true})"});
        // Moves the stopped clock on by the pause, then removes whatever stands first at that
        // moment. From 0 1 2 the first click leaves 1 2; 150 ms later the second is ignored,
        // though row 0 now holds another entry; after 600 ms more, 1 goes as well.
        const auto leftAfterClick = [&](int pause) {
            Clock::advance(pause);
            stand.screen->deleteMyCollection(stand.screen->rows()->at(0).favourite);
            return stand.settles() ? stand.shown() : QString();
        };
        QCOMPARE(leftAfterClick(0), "[今天] 1 2");
        QCOMPARE(leftAfterClick(150), "[今天] 1 2");
        QCOMPARE(leftAfterClick(600), "[今天] 2");
    }

    void lastRemovalLoadsAgain()
    {
        Stand stand;
        QVERIFY(stand.open({favourite("a")}));
        stand.answer(removing, {{"IsSuccess", true}});
        QVERIFY(stand.phone.tap("delete:title a") && stand.settles());
        // The first request opened the tab, the second followed the removal of the only entry,
        // before the empty page shows.
        QCOMPARE(stand.platform.requests(myFavourites).size(), 2);
        QCOMPARE(stand.toasts(), QStringList("收藏删除成功"));
        QVERIFY(stand.phone.sees("还无收藏文章，赶快去收藏吧"));
        stand.phone.picture("favourites-none");
    }

    void silentOrIllServiceLeavesTheListAlone()
    {
        Stand stand;
        stand.platform.fail(myFavourites, {Failure::Silence}, 1);
        stand.openPage();
        // The silent call is still pending when the page is left, so the loading sign has to go
        // with the screen and not wait for an answer.
        QVERIFY(stand.settles() && stand.phone.tap("favourites tab") && stand.phone.sees("载入中..."));
        QVERIFY(stand.phone.tap("back") && stand.phone.losesSight("personal page"));
        QTRY_VERIFY(Hud::texts().isEmpty());

        stand.platform.fail(myFavourites, {Failure::Refusal}, 1);
        QVERIFY(stand.openTab());
        QCOMPARE(stand.toasts(), QStringList("获取数据失败"));
        stand.offer({favourite("a")});
        // The failure text is itself the button that loads again.
        QVERIFY(stand.phone.tap("数据加载失败啦！点击页面刷新") && stand.phone.sees("title a"));
    }

    void offlineTheLastListShows()
    {
        Stand stand;
        // Nothing has been stored yet, so the tab shows its failure page. Tapping it without a
        // network starts no call and raises no sign.
        QVERIFY(stand.networkIs(false) && stand.openTab() && stand.phone.tap("获取失败啦，点击页面刷新"));
        QCOMPARE(Hud::texts(), QStringList());
        QVERIFY(stand.networkIs(true));
        stand.offer({favourite("a"), favourite("b", 1)});
        QVERIFY(stand.phone.tap("获取失败啦，点击页面刷新"));
        QCOMPARE(Hud::texts(), QStringList("载入中..."));
        QCOMPARE(stand.toasts(), QStringList());

        // A new page is opened offline, so the rows seen next come from what the previous one
        // stored, day headings included.
        stand.navigation->pop(false);
        QVERIFY(stand.networkIs(false) && stand.openTab());
        QCOMPARE(stand.shown(), "[今天] a [昨天] b");
        // Opening and deleting both need the service, so a stored list allows neither while
        // offline.
        for (const char *wish : {"title a", "delete:title a"}) {
            QVERIFY(stand.phone.tap(wish));
            QCOMPARE(stand.toasts(), QStringList(noNetwork));
        }
    }

    void overlayGoesWithEveryAnswer()
    {
        Stand stand;
        QVERIFY(stand.open({favourite("a")}));
        stand.refuse(itemStatus, "文章已删除");
        QVERIFY(stand.phone.tap("title a") && stand.screen->isOpening());
        QCOMPARE(stand.toasts(), QStringList(noNetwork));
        QVERIFY(!stand.screen->isOpening() && stand.readings.isEmpty());

        stand.platform.fail(itemStatus, {Failure::Silence});
        // The answer stays out, yet the overlay must leave the back button within reach.
        QVERIFY(stand.phone.tap("title a") && stand.phone.sees("正在加载..."));
        QVERIFY(stand.phone.tap("back") && stand.phone.losesSight("personal page") && stand.settles());
    }

    void readerWhoHasGoneOnGetsNoItem()
    {
        Stand stand;
        QVERIFY(stand.open({favourite("a")}));
        stand.platform.fail(itemStatus, {Failure::Late}, 1);
        QVERIFY(stand.phone.tap("title a") && stand.screen->isOpening());
        // Lays another screen over the favourites while the item is still being asked about.
        PhoneWindow::key()->lay(elsewhere("notified article"));
        QVERIFY(stand.phone.sees("notified article"));
        // The request has to reach the platform first, or there would be no held answer to
        // release.
        QVERIFY(Phone::waitFor([&] { return stand.platform.requests(itemStatus).size() == 1; }));
        stand.platform.sendLateAnswers();
        QCOMPARE(stand.toasts(), QStringList());
        // The late answer opens nothing over the newer screen and tells nothing, but still ends
        // the opening state.
        QVERIFY(stand.readings.isEmpty() && !stand.screen->isOpening());
    }

    void aloneItHasABarAndOpensItems()
    {
        Stand stand;
        stand.offer({favourite("a"), favourite("b", 40)});
        // Pushed directly, without the personal page around it, so it needs its own title and way
        // back.
        stand.screen = new MyCollectionViewController;
        stand.navigation->push(stand.screen, false);
        QVERIFY(stand.phone.sees("我的收藏") && stand.settles() && !stand.phone.item("personal header"));
        stand.phone.picture("favourites-alone");
        stand.answer(itemStatus, {{"IsSuccess", true}, {"Message", "0"}});
        QVERIFY(stand.phone.tap("title b") && stand.phone.holds("article"));
        QCOMPARE(stand.readings.first().navTitle, "title b");
        QVERIFY(stand.phone.tap("back") && stand.phone.losesSight("article"));

        stand.logOut();
        QCOMPARE(stand.shown(), "");
        QVERIFY(stand.phone.tap("back") && stand.phone.losesSight("我的收藏"));
        // Checked after the screen has gone, so a list written to the cache on the way out would
        // be found as well.
        QVERIFY(Files::unarchive(FileManagement::pageCacheDirectory() + "/MyCollcetion_count.dat")
                    .toList()
                    .isEmpty());
    }
};

NEWS_TEST(TestFavourites)
#include "tst_favourites.moc"
