/*
 * Drives the screen of coin records as a reader would and checks what it shows, asks of the
 * service and keeps on disk. Three tests call the month and trade helpers directly; the rest build
 * a RecordsStand, which logs in, lets the test prepare the service and then pushes the screen.
 * Answers come later, so a test acts, waits for the months, trades or words it expects, and only
 * then goes on. Taps find a month by its name, but expandButtonClicked and TradeFiles go by its
 * place in the list, which shifts when a newer month gets its first trade.
 */
#include "CoinStand.h"
#include "TestMain.h"

#include <QAbstractItemModelTester>
#include <QJsonArray>
#include <QJsonDocument>
#include <coins/records/EarnAndExpensesViewController.h>
#include <coins/records/TradeFiles.h>
#include <kit/storage/Files.h>

namespace {

using CoinMonths::ForOneDay, CoinMonths::dateText, CoinMonths::judegmentNextDataSource,
    CoinMonths::judgementDataSource;

// The two other fields get "1" so that the month counts as one with trades and carries no star in
// namesOf. SkipEmptyParts makes the empty string an empty list instead of one month without a
// name.
QList<CoinMonth> monthsNamed(const QString &names)
{
    QList<CoinMonth> months;
    for (const QString &name : names.split(' ', Qt::SkipEmptyParts)) months.append({name, "1", "1"});
    return months;
}

// With a star behind those without trades.
QString namesOf(const QList<CoinMonth> &months)
{
    QStringList names;
    for (const CoinMonth &month : months) names << month.m_Item1 + (month.hasTrades() ? "" : "*");
    return names.join(' ');
}

// The envelope of a successful answer: Code 0 with the records under Data. With an empty array it
// tells of a service that works but has no records, which the screen words differently from a
// failure.
QString reply(const QJsonArray &records)
{
    return QJsonDocument(QJsonObject{{"Code", 0}, {"Data", records}}).toJson(QJsonDocument::Compact);
}

// The records of ye@example.com, opened from an empty home.
struct RecordsStand : CoinStand
{
    // The function passed in runs after the login, when the user is known, and before the first
    // request, so that its trades and prepared answers already count for the opening load.
    explicit RecordsStand(const std::function<void(RecordsStand &)> &before = {})
    {
        if (!logIn()) qFatal("nobody is logged in");
        if (before) before(*this);
        open();
    }
    // Also called again after a pop. From then on the pointer means the new screen, and rows read
    // earlier belong to the former one.
    void open()
    {
        records = new EarnAndExpensesViewController(GMInitParameters());
        navigation->push(records, false);
    }
    // The month so many before this one, as its head is named.
    static QString month(int ago)
    {
        // Steps to the first of the month before going back: on the 17th that is addDays(-16). The
        // prefix is six characters long, which monthsAndTheirTrades counts on when it cuts the
        // name with mid(6).
        return "month " + QDate::currentDate()
                              .addDays(1 - QDate::currentDate().day())
                              .addMonths(-ago)
                              .toString("yyyy-MM");
    }
    QString months() const
    {
        QStringList names;
        for (const RecordsRow &row : records->rows()->records())
            if (row.isMonth()) names << row.month.m_Item1;
        return names.join(' ');
    }
    qsizetype trades() const
    {
        return std::ranges::count_if(records->rows()->records(), &RecordsRow::isTrade);
    }
    // True at once while the loading words are not up, even if they are still to appear. So wait
    // for a month or a number of trades first, as hasTrades does, and for rest after that.
    bool rests() const
    {
        return Phone::waitFor([] { return !Hud::texts().contains("请稍候，数据加载中....."); });
    }
    // Asks for exactly this one text: another one still on show keeps it waiting and finally fails
    // it.
    bool says(const QString &text) const
    {
        return Phone::waitFor([&] { return Hud::texts() == QStringList{text}; });
    }
    bool hasTrades(qsizetype count) const
    {
        return Phone::waitFor([&] { return trades() == count; }) && rests();
    }
    void pullUp()
    {
        (*this)->drag({160, 400}, {160, 250});
        QTest::qWait(100); // a finger that rests does not flick
        (*this)->release({160, 250});
    }

    EarnAndExpensesViewController *records;
};

} // namespace

// Qt Test runs the private slots in turn; the one ending in _data fills the table for its
// namesake, which then runs once for each row.
class TestCoinRecords : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void monthsAreAnUnbrokenRun_data();
    void monthsAreAnUnbrokenRun();
    void monthEndsWithItsLastSecond();
    void tradeIsToldInTheReadersZone();
    void monthsAndTheirTrades();
    void earlierMonthsComeByPullingUp();
    void failedLoadsLeaveAWayOn();
    void tradesAreThereWithoutANetwork();
    void failedOpeningIsTriedAgainByTheNextTap();
    void titleLeadsBack();
    void recordsBelongToTheirUser();
};

// Months run from the newest to the oldest, and a star marks one that was put in. Gaps are filled
// with two-digit months (2015-09*), while months added at the end have no leading zero (2014-8*).
// Filling stops at six months; extending to five lengthens a shorter list but does not cut a
// longer one.
void TestCoinRecords::monthsAreAnUnbrokenRun_data()
{
    QTest::addColumn<QString>("given");
    QTest::addColumn<QString>("filled");
    QTest::addColumn<QString>("extended"); // to five
    const auto row = [](const char *given, const char *filled, const char *extended) {
        QTest::newRow(given) << given << filled << extended;
    };
    row("", "", "");
    // Two months are missing between December and September. Filled in, they make four, so the
    // extension to five adds just 2014-8.
    row("2014-12 2014-09", "2014-12 2014-11* 2014-10* 2014-09", "2014-12 2014-11* 2014-10* 2014-09 2014-8*");
    row("2015-02 2014-11", "2015-02 2015-01* 2014-12* 2014-11", "2015-02 2015-01* 2014-12* 2014-11 2014-10*");
    row("2015-01 2014-12", "2015-01 2014-12", "2015-01 2014-12 2014-11* 2014-10* 2014-9*");
    row("2015-01 2013-12", "2015-01 2013-12", "2015-01 2013-12 2013-11* 2013-10* 2013-9*");
    row("2014-2", "2014-2", "2014-2 2014-1* 2013-12* 2013-11* 2013-10*");
    row("2014-8 2014-7 2014-6 2014-5 2014-4 2014-3 2014-2 2014-1",
        "2014-8 2014-7 2014-6 2014-5 2014-4 2014-3", "2014-8 2014-7 2014-6 2014-5 2014-4 2014-3");
    row("2015-12 2014-01", "2015-12 2015-11* 2015-10* 2015-09* 2015-08* 2015-07*",
        "2015-12 2015-11* 2015-10* 2015-09* 2015-08* 2015-07*");
    // A list with names that are no months passes through both steps unchanged.
    row("2014-99999999 2014-1 x", "2014-99999999 2014-1 x", "2014-99999999 2014-1 x");
}

void TestCoinRecords::monthsAreAnUnbrokenRun()
{
    QFETCH(QString, given);
    const QList<CoinMonth> filled = judgementDataSource(monthsNamed(given));
    QTEST(namesOf(filled), "filled");
    // The extension starts from the filled list, as the months filled in count towards the five.
    QTEST(namesOf(judegmentNextDataSource(filled, 5)), "extended");
}

void TestCoinRecords::monthEndsWithItsLastSecond()
{
    // 2016 and 2000 are leap years and 2100 is not, so dividing by four alone would miss the last
    // day of a February. left(7) cuts 2016-02-29 down to the month's name, 2016-02.
    for (const char *last : {"2016-02-29", "2100-02-28", "2000-02-29", "2014-01-31", "2014-04-30"}) {
        const CoinMonth month{QString(last).left(7)};
        const auto span = ForOneDay(*month.firstDay());
        QCOMPARE(span.begin.toString("yyyy-MM-dd HH:mm:ss"), month.m_Item1 + "-01 00:00:00");
        QCOMPARE(span.end.toString("yyyy-MM-dd HH:mm:ss"), QString(last) + " 23:59:59");
        // The end prints as 23:59:59 but stands for that whole second: 999 ms later is still
        // inside, a full second later is not.
        QVERIFY(span.contains(span.end.addMSecs(999)) && !span.contains(span.end.addSecs(1)));
    }
    QCOMPARE(dateText(QDateTime::fromSecsSinceEpoch(1413463878)), "/Date(1413463878000+0800)/");
}

void TestCoinRecords::tradeIsToldInTheReadersZone()
{
    // The digits are milliseconds since the epoch, so the offset behind them must not move the
    // time. 1413435905 is 05:05:05 UTC on 16 October, told as 13:05 eight hours ahead, whether
    // +0800, -0500 or nothing follows.
    for (const char *time :
         {"/Date(1413435905123+0800)/", "/Date(1413435905123-0500)/", "/Date(1413435905123)/"}) {
        const CoinTrade trade =
            CoinTrade::from(QJsonObject{{"Time", time}, {"Gold", 15}, {"Description", {}}});
        QCOMPARE(trade.date + ' ' + trade.time, "10-16 13:05");
        QCOMPARE(trade.gold + trade.description, "+15");
    }
    // Gold may come as text as well as a number. What is spent keeps its minus, a zero counts as
    // spent too, and line breaks must not get into the other side's name.
    const CoinTrade spent =
        CoinTrade::from(QJsonObject{{"Gold", "-30"}, {"OtherSide", QString(500, '\n') + "<b>x"}});
    QVERIFY(spent.spent && spent.gold == "-30" && !spent.otherSide.contains('\n'));
    QVERIFY(CoinTrade::from(QJsonObject{{"Gold", 0}}).spent);
}

void TestCoinRecords::monthsAndTheirTrades()
{
    // A trade of today puts this month at the head of the list. So month(2) has place 2 here, but
    // place 1 in the tests without such a trade.
    RecordsStand phone([](RecordsStand &stand) {
        stand.ledger().transfer({"today", platform::Ledger::house, stand.user(), 1'234, "分享奖励"});
    });
    // Checks the model's signals against its rows through all the changes that follow.
    const QAbstractItemModelTester tester(phone.records->rows());
    QVERIFY(phone->sees(phone.month(0)) && phone.rests());
    QCOMPARE(phone.sent("GetMonthTrades"),
             QStringList{u"{'ownerId':'USER','endMonth':'%1','months':3}"_s.arg(dateText(Clock::now()))});
    phone->picture("records");

    // The month with 45 trades, page by page, also when the service sends more than a page.
    phone.answer("GetTradeDetail", endlessReply(R"({"Gold":1})"));
    QVERIFY(phone->tap(phone.month(2)) && phone.hasTrades(20));
    QVERIFY(!phone.records->rows()->records().last().complete && TradeFiles::read(2).size() == 20);
    // Place 0 is this month; touching it while another is open only closes the open one. Requests
    // are forgotten in between, so the comparison below sees only the second opening.
    phone.records->expandButtonClicked(0);
    phone.platform.forgetRequests();
    QVERIFY(phone->tap(phone.month(2)));
    QVERIFY(phone.hasTrades(20));
    // The text names no day, for which QDate takes the first of the month.
    const auto span = ForOneDay(QDate::fromString(phone.month(2).mid(6), "yyyy-MM"));
    QCOMPARE(phone.sent("GetTradeDetail"),
             QStringList{u"{'ownerId':'USER','fromTime':'%1','toTime':'%2','count':20}"_s.arg(
                 dateText(span.begin), dateText(span.end))});
    phone->picture("records open");
    // The 45 trades come as 20, 20 and 5, and only after the last page is the month complete.
    for (const int count : {40, 45}) {
        phone.records->LoadedMore();
        QVERIFY(phone.hasTrades(count));
    }
    QVERIFY(phone.records->rows()->records().last().complete);
    phone->swipe(0, -500);
    phone->swipe(0, -500);
    phone->picture("records end");

    // A tap on another month only closes this one, whatever was still asked for; the next opens it from its
    // first page.
    phone.records->LoadedMore();
    phone.records->expandButtonClicked(0);
    QVERIFY(phone.rests());
    QCOMPARE(phone.trades(), 0);
    QVERIFY(phone->tap(phone.month(0)));
    QVERIFY(phone.hasTrades(1));
    QVERIFY(phone->sees("+1234") && phone->sees("没有更多记录"));

    phone.records->reloadData();
    QVERIFY(phone.rests());
    // One GetTrades in all since the requests were forgotten, so opening months and paging through
    // them send none.
    QCOMPARE(phone.sent("GetTrades"), QStringList{"{'ownerId':'USER','type':1,'from':0,'count':3}"});
}

void TestCoinRecords::earlierMonthsComeByPullingUp()
{
    RecordsStand phone;
    QVERIFY(phone->sees(phone.month(2)) && phone.rests());
    // Only the next request fails; the pull after it is answered properly.
    phone.platform.fail("GetMonthTrades", {platform::Failure::Html}, 1);
    phone.pullUp();
    QVERIFY(phone->sees("加载中..."));
    QVERIFY(Phone::waitFor([&] { return phone.platform.requests("GetMonthTrades").size() == 2; }));
    QTest::qWait(500); // the list has come to rest
    Clock::advance(500);
    QVERIFY(phone->sees("数据加载失败"));
    // The next pull asks for the month that did not come, and for another. The third of these is empty.
    for (const int count : {5, 6}) {
        phone.pullUp();
        // Names are joined by blanks, so five months hold four of them.
        QVERIFY(Phone::waitFor([&] { return phone.months().count(' ') == count - 1; }));
        QVERIFY(Phone::waitFor([&] { return !phone.records->isLoading(); }));
    }
    QVERIFY(phone.sent("GetMonthTrades").last().contains("'months':6"));
    // Six months are the limit: one more pull only shows where older records are found and sends
    // no request.
    const qsizetype asked = phone.sent("GetMonthTrades").size();
    phone.pullUp();
    QVERIFY(phone->sees("更多记录请登录www.zenvor.example查看"));
    phone->picture("records six");
    QCOMPARE(phone.sent("GetMonthTrades").size(), asked);
    // A month without trades has its place in the run but cannot be opened.
    QVERIFY(!phone->item(phone.month(3))->property("enabled").toBool());
}

void TestCoinRecords::failedLoadsLeaveAWayOn()
{
    // An answer without Code and Data is a failure, while Code 0 with empty Data means there are
    // no records. Both leave the button for loading again. A prepared answer serves one request,
    // so the third load brings the real months.
    RecordsStand phone([](RecordsStand &stand) { stand.answer("GetMonthTrades", "{}"); });
    QVERIFY(phone->sees("数据加载失败"));
    phone->picture("records failed");
    phone.answer("GetMonthTrades", reply({}));
    QVERIFY(phone->tap("重新加载"));
    QVERIFY(phone->sees("暂无收支记录"));
    QVERIFY(phone->tap("重新加载"));
    QVERIFY(phone->sees(phone.month(1)) && phone.rests());

    // A refresh that fails leaves the months where they are.
    const QString months = phone.months();
    phone.answer("GetMonthTrades", "<html></html>");
    phone->swipe({160, 150}, {160, 400});
    // Makes sure that the pull did start a refresh; otherwise the months could be unchanged
    // because nothing was asked.
    QVERIFY(Phone::waitFor([&] { return phone.records->tableView()->isBusy(); }));
    Clock::advance(2'000);
    QVERIFY(phone.says("数据加载失败"));
    QCOMPARE(phone.months(), months);
}

void TestCoinRecords::tradesAreThereWithoutANetwork()
{
    RecordsStand phone;
    QVERIFY(phone->tap(phone.month(2)));
    QVERIFY(phone.hasTrades(20));
    // The first page is kept by now. A failed second one must neither drop those 20 trades nor
    // pass the month off as complete.
    phone.answer("GetTradeDetail", "<html></html>");
    phone.records->LoadedMore();
    QVERIFY(phone.says("数据加载失败"));
    QVERIFY(phone.trades() == 20 && !phone.records->rows()->records().last().complete);
    QVERIFY(phone->tap(phone.month(2)));
    QVERIFY(phone.hasTrades(0));

    phone.setOnline(false);
    QVERIFY(phone->tap(phone.month(2)));
    QVERIFY(phone.hasTrades(20));
    phone.records->expandButtonClicked(1);
    phone.setOnline(true);

    // Another month has taken its place in the list: the kept trades are not that month's.
    phone.ledger().transfer({"now", platform::Ledger::house, phone.user(), 7, "奖励"});
    phone.navigation->pop(false);
    phone.open();
    QVERIFY(phone->sees(phone.month(0)) && phone.rests());
    phone.platform.fail("GetTradeDetail", {platform::Failure::NoAnswer}, 1);
    QVERIFY(phone->tap(phone.month(1)));
    QVERIFY(phone.says("数据加载失败"));
    QCOMPARE(phone.trades(), 0);
}

void TestCoinRecords::failedOpeningIsTriedAgainByTheNextTap()
{
    RecordsStand phone;
    QVERIFY(phone->sees(phone.month(1)) && phone.rests());
    // With a Code other than 0 the service's own message is shown; an empty page has fixed words.
    // Neither may leave the month open, or the next tap would close it instead of asking again.
    const std::pair<QString, QString> answers[] = {{R"({"Code": 3, "Message": "系统维护中"})", "系统维护中"},
                                                   {reply({}), "暂无收支记录"}};
    for (const auto &[answer, words] : answers) {
        phone.answer("GetTradeDetail", answer);
        QVERIFY(phone->tap(phone.month(1)));
        QVERIFY(phone.says(words));
        QCOMPARE(phone.trades(), 0);
        Clock::advance(2'000); // the words go
    }
    QVERIFY(phone->tap(phone.month(1)));
    QVERIFY(phone.hasTrades(8));
}

void TestCoinRecords::titleLeadsBack()
{
    RecordsStand phone;
    // A reference, so that it follows the count; a copy would stay at the value it has here.
    const int &menus = phone.countOf(Notifications::showMenu);
    QVERIFY(phone->sees(phone.month(1)) && phone.rests());
    // Choosing the page one is already on leads nowhere: the menu stays down and back stays
    // disabled until the title is tapped again.
    QVERIFY(phone->tap("title") && phone->tap("go to 收支记录"));
    QVERIFY(!phone->item("back")->property("enabled").toBool());
    phone->picture("records menu");
    QVERIFY(phone->tap("title") && phone->losesSight("go to 收支记录"));
    QVERIFY(phone->item("back")->property("enabled").toBool());
    QVERIFY(phone->tap("title") && phone->tap("go to 我的金币"));
    QVERIFY(phone->losesSight("title"));
    QVERIFY(!phone->item("go to 我的金币"));
    QCOMPARE(menus, 1);
    QVERIFY(phone.navigation->top() == phone.root);
}

void TestCoinRecords::recordsBelongToTheirUser()
{
    TradeFiles::followUser();
    RecordsStand phone;
    QVERIFY(phone->tap(phone.month(1)));
    QVERIFY(phone.hasTrades(8));
    // Without a trade this month the list begins with month(1), so its trades are kept under 0.
    QCOMPARE(TradeFiles::read(0).size(), 8);
    const QString file = Files::documents() + "/DataRecord0.plist";
    QVERIFY(QFile::exists(file));
    // Opens the menu first, so that the logout has to take it away together with the screen and
    // the kept file.
    phone->tap("title");
    phone.logOut();
    QVERIFY(!QFile::exists(file));
    QVERIFY(phone->losesSight("title") && !phone->item("go to 我的金币"));
    QVERIFY(phone.navigation->top() == phone.root);
}

// The class with its Q_OBJECT is declared in a .cpp, which is why the moc file has to be included
// behind it.
NEWS_TEST(TestCoinRecords)
#include "tst_coinrecords.moc"
