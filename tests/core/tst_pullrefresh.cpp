/*
 * Checks the strip below a list's end, first on the bare controller and then in a real Flickable.
 * The first two tests pass drag starts and scroll values in by hand and read caption and arrow
 * back as one string. The clock is stopped before a test and moved by Clock::advance, so loading
 * ends when the test says so, not when the machine gets round to it. The last test drags a list in
 * a Phone and waits for it to come to rest.
 */
#include "Sample.h"
#include "TestMain.h"

#include <core/lists/PullRefreshTableViewController.h>
#include <kit/Clock.h>

namespace {

// What the strip says, and whether its arrow is turned over.
QString strip(const PullRefreshTableViewController &screen)
{
    // One string carries both facts, so a right caption with a wrong arrow still fails the
    // comparison.
    return screen.refreshLabel() + (screen.isArrowTurned() ? " turned" : "");
}

} // namespace

// The strip that answers a pull beyond the end of a list.
class TestPullRefresh : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { Clock::stopAt(QDateTime::currentDateTime()); }

private Q_SLOTS:
    void cleanup() { Clock::stopAt({}); }
    void wordsFollowThePull();
    void loadingTakesItsTime();
    void stripTucksItselfAway();
};

void TestPullRefresh::wordsFollowThePull()
{
    PullRefreshTableViewController screen;
    screen.scrollViewDidScroll(100, 5);
    QCOMPARE(strip(screen), "上拉刷新..."); // nobody drags
    screen.scrollViewWillBeginDragging();
    screen.scrollViewDidScroll(100, 5);
    QCOMPARE(strip(screen), "释放开始刷新... turned");
    // At -41 the strip keeps the words of the last scroll; at -40, one point further, it follows
    // the pull again and goes back to its first caption.
    screen.scrollViewDidScroll(50, -41);
    QCOMPARE(strip(screen), "释放开始刷新... turned"); // out of sight
    screen.scrollViewDidScroll(51, -40);
    QCOMPARE(strip(screen), "上拉刷新...");
}

void TestPullRefresh::loadingTakesItsTime()
{
    PullRefreshTableViewController screen;
    screen.startLoading();
    QVERIFY(screen.isSpinning());
    // The same drag turned the arrow in wordsFollowThePull; while loading it must change neither
    // words nor arrow.
    screen.scrollViewWillBeginDragging();
    screen.scrollViewDidScroll(100, 5);
    QCOMPARE(strip(screen), "正在加载...");
    Clock::advance(2'000);
    // Loading ends after 2000 ms but the spinner goes on until 2300, so the two are asked
    // separately.
    QVERIFY(!screen.isLoading() && screen.isSpinning());
    Clock::advance(300);
    QVERIFY(!screen.isSpinning());
    QCOMPARE(strip(screen), "上拉刷新...");
}

void TestPullRefresh::stripTucksItselfAway()
{
    PullRefreshTableViewController screen;
    Phone phone;
    QQuickItem *list = showSample(phone, R"(Flickable {
            id: list
            required property PullRefreshTableViewController controller
            width: 320; height: 500; contentHeight: 1000; bottomMargin: 40
            PullUpFooter { y: 1000; controller: list.controller; list: list }
        })",
                                  {{"controller", QVariant::fromValue(&screen)}});
    // The list must also have stopped, or merely passing the place would count as resting there.
    const auto rests = [&](double place) {
        return Phone::waitFor([&] {
            return list->property("contentY").toDouble() == place && !list->property("moving").toBool();
        });
    };
    // The content ends at 1000 - 500 = 500, but the bottom margin of 40 would let a Flickable rest
    // anywhere up to 540. Coming back to 500 therefore has to be the strip's doing.
    for (const double start : {500, 520}) { // the strip is half in view, then the list goes beyond its end
        list->setProperty("contentY", start);
        phone.drag({160, 300}, {160, 260});
        QTest::qWait(100); // a finger that rests does not flick
        phone.release({160, 260});
        QVERIFY2(rests(500), qPrintable(QString::number(list->property("contentY").toDouble())));
    }
    QVERIFY(!screen.isLoading());
}

NEWS_TEST(TestPullRefresh)
#include "tst_pullrefresh.moc"
