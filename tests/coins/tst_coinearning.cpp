/*
 * Checks the task tiles, the ranking and the masking of names, with replies from the platform or
 * prepared by the test. lay puts a view on a pushed host, because tiles and ranking are parts of a
 * screen and not screens themselves. TaskStand writes the callbacks of the tiles into one list, so
 * their order can be compared; shownRows turns the ranking into text. Several tests log out or
 * change the user in between, since marks and figures belong to one user.
 */
#include "CoinStand.h"
#include "Elsewhere.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QDir>
#include <coins/earning/EarnGoldScrollView.h>
#include <coins/earning/MaskedName.h>
#include <coins/earning/ZvRankingTableView.h>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>
#include <kit/storage/PropertyList.h>
#include <platform/server/World.h>

namespace {

using Stand = SessionPhone<ViewController>;

// In its place in the coins' home.
template <typename View>
View *lay(Stand &stand, View *view)
{
    ViewController *host = elsewhere(u"我的金币"_s);
    stand.navigation->push(host, false);
    view->setFrame({0, 200, 320, 288});
    host->addChild(view);
    return view;
}

// The tasks in their host, which writes down what it is told.
struct TaskStand : Stand
{
    // Apart from open, so that a test can let time pass before the tiles are shown.
    EarnGoldScrollView *make(const QStringList &newTasks = {})
    {
        // A tap on a tile leaves two entries here: the task or the call to log in, then how many
        // marks remain.
        view = new EarnGoldScrollView({[this] { told << "log in"; }, [this] { told << "bind a phone"; },
                                       [this](const EarnTask &task) { told << task.m_Item1; },
                                       [this](qint64 count) { told << QString::number(count); }});
        view->setZVGoldNewItems(newTasks);
        return view;
    }
    void open(const QStringList &newTasks = {}) { lay(*this, make(newTasks)); }
    static QString kept(const QString &name) { return Files::documents() + '/' + name; }
    // Invalid as long as the file is not there, which stands for marks that remain.
    static QVariant marksAreGone() { return PropertyList::read(kept("isRemoveRedIcoin.plist")); }

    EarnGoldScrollView *view = nullptr;
    QStringList told;
};

QStringList shownRows(ZvRankingTableView *view)
{
    QStringList rows;
    for (int place = 0; place < view->rows()->rowCount(); ++place) {
        const auto row = view->rows()->index(place, 0).data(Qt::UserRole).value<RankingRow>();
        // The head gives its totals, any other row its four columns between bars, so empty columns
        // still show.
        rows << (row.isHead ? row.totals : QStringList{row.rank, row.user, row.coin, row.trend}.join('|'));
    }
    return rows;
}

} // namespace

// How coins are earned, and who has earned most.
class TestCoinEarning : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void namesAreMasked_data();
    void namesAreMasked();
    void tileOpensItsTaskAndLosesItsMark();
    void guestIsInvitedToLogIn();
    void picturesStayAmongTheDocuments();
    void noTasksLeaveTheWaitingPicture_data();
    void noTasksLeaveTheWaitingPicture();
    void phoneBindingIsAsked();
    void rankingShowsTheUserAboveTheOthers();
    void rankingReadsWhatTheServiceSends();
    void rankingOutlivesFailures();
    void endlessAnswersAreCut();
};

void TestCoinEarning::namesAreMasked_data()
{
    QTest::addColumn<QString>("name");
    QTest::addColumn<QString>("shown");
    const auto row = [](const char *about, const char *name, const char *shown) {
        QTest::newRow(about) << name << shown;
    };
    // Two letters stay and two stars follow, however long the rest is. A single letter gets no
    // stars, and an empty name has a word of its own.
    row("none", "", "匿名");
    row("one letter", "林", "林");
    row("ordinary", "林晓雨", "林晓**");
    row("two letters", "ab", "ab**");
    // Letters are counted as a reader sees them. This one takes two UTF-16 units, and the family
    // below is several emoji joined; a cut by units would tear them.
    row("an emoji is one letter", "林😀雨", "林😀**");
    row("a composed one too", "👨‍👩‍👧晓雨", "👨‍👩‍👧晓**");
    row("alone", "👨‍👩‍👧", "👨‍👩‍👧");
    // Leading line breaks are dropped, but the blank inside counts as the second letter.
    row("behind line breaks", "\n\n晓 雨", "晓 **");
    // The marks that change the direction of writing are taken out before counting, so they cannot
    // turn the text around the name.
    row("turned round", "\u202Eab\u2069c", "ab**");
    // A number taken for a mobile keeps seven digits; other beginnings fall under the rule of two
    // letters.
    row("mobile", "13800000001", "1380000**");
    row("154 is no mobile", "15400000001", "15**");
    row("nor is 147 here", "14700000001", "14**");
    // Addresses keep seven characters as well. The short one has six, so it stays whole and still
    // gets its stars.
    row("e-mail", "ye@example.com", "ye@exam**");
    row("short e-mail", "a@b.cn", "a@b.cn**");
}

void TestCoinEarning::namesAreMasked()
{
    QFETCH(QString, name);
    QTEST(MaskedName::cleck(name), "shown");
}

void TestCoinEarning::tileOpensItsTaskAndLosesItsMark()
{
    TaskStand stand;
    QVERIFY(stand.logIn());
    // One name comes twice and one belongs to no task.
    stand.open({"ScratchCard", "Wheel", "ScratchCard", "Gone"});
    const QAbstractItemModelTester tester(stand.view->tiles());
    QVERIFY(stand->sees("new:刮刮乐") && stand->sees("new:幸运大转盘"));
    QVERIFY(!stand->item("new:幸运抽奖") && !stand->item("invitation"));
    QCOMPARE(stand.view->contentHeight(), 310); // four tasks and the tile for those to come
    QTRY_VERIFY(QFile::exists(stand.kept("DailyReward.png")) && QFile::exists(stand.kept("Wheel.png")));
    stand->picture("tasks");

    QVERIFY(stand->tap("task:刮刮乐") && stand->losesSight("new:刮刮乐"));
    // The tap removes both entries of the task. The unknown name stays and is counted, which makes
    // the 2 in the list below.
    QCOMPARE(stand.view->ZVGoldNewItems(), QStringList({"Wheel", "Gone"}));
    QVERIFY(!stand.marksAreGone().isValid());
    // A task without a mark opens just the same, and the count is told again unchanged.
    QVERIFY(stand->tap("task:幸运抽奖"));
    stand.view->setZVGoldNewItems({"Wheel"});
    QVERIFY(stand->tap("task:幸运大转盘"));
    QCOMPARE(stand.told, QStringList({"ScratchCard", "2", "LotteryInfo", "2", "Wheel", "0"}));
    // Written once the last mark has gone; with a new mark set, it is no longer there after the
    // next tap.
    QCOMPARE(stand.marksAreGone(), QVariantList{"yes"});
    stand.view->setZVGoldNewItems({"DailyReward"});
    QVERIFY(stand->tap("task:刮刮乐"));
    QVERIFY(!stand.marksAreGone().isValid());

    // What is new for one user says nothing about the next.
    stand.logOut();
    // The mark for 每日奖励 was still open at the logout and must not greet the next user.
    QVERIFY(stand->sees("invitation") && stand.logIn("ashu", "lanwan3"));
    QVERIFY(stand->losesSight("invitation") && !stand->item("new:每日奖励"));
}

void TestCoinEarning::guestIsInvitedToLogIn()
{
    TaskStand stand;
    stand.make({"Wheel"});
    QTRY_COMPARE(stand.view->tiles()->rowCount(), 5);
    Clock::advance(10'000); // the home makes the tasks long before it shows them
    lay(stand, stand.view);
    QVERIFY(stand->tap("invitation"));
    stand->picture("invitation");
    // Guests see no marks, though the new task is kept and still counted as 1 at the end.
    QVERIFY(!stand->item("new:幸运大转盘"));
    // The invitation lasts six seconds in view. The nine under this cover do not count: 5900 ms
    // later it is still there, and 101 more take it past 6000.
    const QPointer cover = new ViewController;
    stand->window()->lay(cover);
    Clock::advance(9'000);
    stand->window()->remove(cover);
    Clock::advance(5'900);
    QVERIFY(stand->sees("invitation"));
    Clock::advance(101);
    // For a guest the tile asks for a login instead of opening its task, hence the second "log
    // in".
    QVERIFY(stand->losesSight("invitation") && stand->tap("task:幸运大转盘"));
    QCOMPARE(stand.told, QStringList({"log in", "log in", "1"}));
}

void TestCoinEarning::picturesStayAmongTheDocuments()
{
    TaskStand stand;
    const QString picture = stand.platform.world().picture("sea-1", 60, 60);
    const auto task = [](const QString &identifier, const QString &address) {
        return JsonText()
            .add("m_Item1", identifier)
            .add("m_Item2", identifier)
            .add("m_Item3", address)
            .text();
    };
    // A real picture, so that reading the local address would succeed and show up as a fifth file.
    // It has no ending itself and is not counted.
    const QString secret = stand.kept("secret"), long_ = QString(300, 'a');
    QVERIFY(Files::replace(secret, Photos::png(QImage(9, 9, QImage::Format_RGB32))));
    stand.answer("GetEarners",
                 "{\"Data\":[" +
                     QStringList{task("../../out", picture), task("刮刮乐", picture), task(long_, picture),
                                 task("", picture), task("local", "file://" + secret)}
                         .join(',') +
                     "]}");
    stand.open();
    const auto pictures = [&] { return QDir(Files::documents()).entryList({"*.png"}); };
    // Five tasks give four files, as the local address is not fetched. Identifiers that would make
    // a bad file name, by their path, length or emptiness, are replaced by a hash: 32 digits and
    // ".png" make 36.
    QTRY_COMPARE(pictures().size(), 4);
    for (const QString &name : pictures())
        QVERIFY2(name.size() == 36, qPrintable(name)); // MD5 and its ending
    QVERIFY(!QFile::exists(Files::documents() + "/../../out.png"));
}

void TestCoinEarning::noTasksLeaveTheWaitingPicture_data()
{
    QTest::addColumn<QString>("reply");
    QTest::newRow("an empty list") << R"({"Data":[]})";
    QTest::newRow("null") << R"({"Data":null})";
    QTest::newRow("a page") << "<html></html>";
    // The empty reply is the sign for the test to go offline.
    QTest::newRow("no network") << QString();
}

void TestCoinEarning::noTasksLeaveTheWaitingPicture()
{
    QFETCH(QString, reply);
    TaskStand stand;
    stand.answer("GetEarners", reply);
    stand.setOnline(!reply.isEmpty());
    stand.open();
    QCOMPARE(Hud::texts(), reply.isEmpty() ? QStringList{"没有网络"} : QStringList());
    // Without a network nothing is asked, so the notice is there at once and the waiting picture
    // never starts.
    QCOMPARE(stand.view->isWaiting(), !reply.isEmpty());
    QTRY_VERIFY(!stand.view->isWaiting());
    QVERIFY(stand->sees("敬请期待") && !stand->item("invitation"));
}

void TestCoinEarning::phoneBindingIsAsked()
{
    TaskStand stand;
    stand.open();
    // A reply that cannot be read counts as not bound.
    for (const auto &[reply, isBound] : {std::pair{"true", true}, {"false", false}, {"<html>", false}}) {
        stand.answer("IsBindPhone", reply);
        // Starts empty, so that a false that was told differs from no call at all.
        std::optional<bool> told;
        stand.view->judgeMentIsOrNotBindPhone([&](bool bound) { told = bound; });
        QCOMPARE(Hud::texts(), QStringList{"加载中..."});
        QTRY_COMPARE(told, isBound);
        QCOMPARE(Hud::texts(), QStringList());
    }
    // Button 0 only closes the question; button 1 goes on to the binding, so one entry is
    // expected.
    stand.view->alertViewClickedButtonAtIndex(0);
    stand.view->alertViewClickedButtonAtIndex(1);
    QCOMPARE(stand.told, QStringList{"bind a phone"});
}

void TestCoinEarning::rankingShowsTheUserAboveTheOthers()
{
    Stand stand;
    QVERIFY(stand.logIn());
    auto *view = lay(stand, new ZvRankingTableView);
    const QAbstractItemModelTester tester(view->rows());
    const QJsonObject summary{
        {"Data", QJsonObject{{"IncomeRank", 7}}},
        {"ExtBag", QJsonArray{QJsonObject{{"Value", "a:1;"}}, QJsonObject{{"Value", 32}},
                              QJsonObject{{"Value", 25'000}},
                              QJsonObject{{"Key", "YestodayIncomeTrend"}, {"Value", -3}},
                              QJsonObject{{"Key", "YestodayIncome"}, {"Value", 40}}}}};
    view->setSummary(summary, "叶清欢和她的花");
    // The head, the user's own row and the thirty that were asked for.
    QTRY_COMPARE(view->rows()->rowCount(), 32);
    QCOMPARE(stand.sent("GetIncomeRank"), QStringList{"{'count':'30','fromIndex':'0'}"});
    // 25000 coins are rounded down to 2万+. The user's own name is cut to five letters instead of
    // masked, and a negative trend gives the arrow down.
    QCOMPARE(shownRows(view).mid(0, 2),
             QStringList({"累计32个用户 , 共获得2万+枚！", "7|叶清欢和她|40|downarrow"}));
    QVERIFY(stand->sees("叶清欢和她"));
    stand->picture("ranking");

    // Nobody sees the figures of a former user.
    stand.logOut();
    // The own row goes with the logout. For the next user it is back but blank, and the totals are
    // empty until a new summary is set.
    QCOMPARE(view->rows()->rowCount(), 31);
    QVERIFY(stand.logInOnly("ashu", "lanwan3"));
    QCOMPARE(shownRows(view).mid(0, 2), QStringList({"", " | ||"}));
}

void TestCoinEarning::rankingReadsWhatTheServiceSends()
{
    Stand stand;
    // The rows are read in spite of the code, and numbers may come as text. A rank of 9999 is
    // written out, 10000 becomes 1万+, and missing values stay empty.
    stand.answer("GetIncomeRank", R"({"Code":1,"Data":[
        {"Rank":9999,"UserName":"","TotalIncome":"12","RankTrend":0},
        {"Rank":"10000","UserName":"<b>x</b>","TotalIncome":5,"RankTrend":"-3"},
        {"UserName":"ye@example.com","RankTrend":2}]})");
    auto *view = lay(stand, new ZvRankingTableView);
    QTRY_COMPARE(shownRows(view),
                 QStringList({"", "9999|匿名|12|nochange", "1万+|<b**|5|downarrow", "|ye@exam**||uparrow"}));
    const auto totals = [&](const QJsonValue &coins) {
        // The same entry three times gives users and coins the same figure. Exactly 10000 coins
        // are still written out, unlike a rank, and 10001 are shortened; the number of users never
        // is here.
        const QJsonObject entry{{"Value", coins}};
        view->setSummary({{"Data", QJsonValue::Null}, {"ExtBag", QJsonArray{entry, entry, entry}}}, {});
        return shownRows(view).first();
    };
    QCOMPARE(totals(10'000), "累计10000个用户 , 共获得10000枚！");
    QCOMPARE(totals("10001"), "累计10001个用户 , 共获得1万+枚！");
    // Entries that are no objects, and too few of them, leave the head empty.
    view->setSummary({{"ExtBag", QJsonArray{"x", "y"}}}, {});
    QCOMPARE(shownRows(view).first(), "");
}

void TestCoinEarning::rankingOutlivesFailures()
{
    Stand stand;
    stand.answer("GetIncomeRank", "<html></html>");
    auto *view = lay(stand, new ZvRankingTableView);
    // The waiting ends with an unreadable answer as well and leaves the head alone. Offline it
    // does not begin.
    QVERIFY(view->isWaiting());
    QTRY_VERIFY(!view->isWaiting());
    QCOMPARE(shownRows(view), QStringList{""});
    stand.setOnline(false);
    QVERIFY(!lay(stand, new ZvRankingTableView)->isWaiting());
    QCOMPARE(Hud::texts(), QStringList{"没有网络"});
}

void TestCoinEarning::endlessAnswersAreCut()
{
    TaskStand stand;
    stand.answer("GetIncomeRank", endlessReply(R"({"Rank":1})"));
    auto *ranking = lay(stand, new ZvRankingTableView);
    QTRY_COMPARE(ranking->rows()->rowCount(), 31); // the head, and as many as were asked for
    // The tasks have a limit of their own: 300 of the 10000 are taken.
    stand.answer("GetEarners", endlessReply(R"({"m_Item1":"Wheel"})"));
    stand.open();
    QTRY_COMPARE(stand.view->tiles()->rowCount(), 301); // with that for the tasks to come
}

NEWS_TEST(TestCoinEarning)
#include "tst_coinearning.moc"
