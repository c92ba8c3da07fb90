/*
 * Shows advertisements at the start, among the headlines and under an article, and counts the
 * coins they earn. The app's Clock is stopped for each test and moved on by hand, so countdowns
 * and notices go exactly as far as a test wants. The tests use the notices of earned coins as
 * signals and let them vanish with toastsGo() before expecting the next. The sums come from the
 * platform, not from the screen.
 */
#include "../article/PageReader.h"
#include "AdvertisingStory.h"
#include "HomeStory.h"
#include "TestMain.h"

#include <core/state/UserControl.h>
#include <kit/Clock.h>
#include <kit/web/WebPage.h>

using HomeStory::homeHeadline;
using platform::Failure;

namespace {

// Time passes in small steps until this can be seen.
bool comesInTime(Story &phone, const QString &name)
{
    // Looks first and moves the clock by 100 ms only if the name is missing, so it does not run
    // far beyond the moment of appearing.
    return Phone::waitFor([&] {
        if (phone->item(name)) return true;
        Clock::advance(100);
        return false;
    });
}

bool toastsGo(Story &phone)
{
    // Moves the clock on far enough for the notices to close. One left standing would be taken for
    // the next coin.
    Clock::advance(3'500);
    return phone->losesSight("+ 1") && phone->losesSight("+ 10");
}

// Leaves the reader at the headlines with one coin earned and the envelope closed. Tests that
// count coins afterwards have to include this one.
bool getsPastTheStart(Story &phone)
{
    offerAdvertisements(phone);
    phone.start();
    if (!phone->tap("跳过广告>>") || !phone->tap("close envelope") || !phone->sees("+ 1")) return false;
    return toastsGo(phone) && phone->losesSight("red envelope") && phone->sees(homeHeadline);
}

// A list or an article still follows the wheel.
bool rolls(const QQuickItem *item)
{
    // A list may also glide through an animation of its contentY, so a running one counts as
    // movement.
    const auto glides = [](const QObject *part) {
        return part->property("property") == "contentY" && part->property("running").toBool();
    };
    // Goes down through the child items, so asking the root of the window covers the lists inside
    // it.
    return item->property("rolling").toBool() || std::ranges::any_of(item->children(), glides) ||
           std::ranges::any_of(item->childItems(), rolls);
}

// The offers of a place take turns among the columns, so it is one of these.
QString scrollsToOneOf(Story &phone, const QStringList &names)
{
    const auto isHighEnough = [&](const QString &name) {
        return phone->item(name) && phone->item(name)->mapToScene({0, 0}).y() < 380;
    };
    // Measured in real time, since the app's clock stands still and would never end the search.
    for (const QDeadlineTimer patience(60'000); !patience.hasExpired(); QTest::qWait(1)) {
        if (const auto found = std::ranges::find_if(names, isHighEnough); found != names.end()) return *found;
        phone->turnWheel(1);
        // Heights are compared again only when everything has come to rest. Otherwise a row could
        // glide away between the look and the tap.
        Phone::waitFor([&] { return !rolls(phone->view()->contentItem()); });
    }
    return {};
}

// Takes the first line of the answer and drops its first two words, so "gold someone 11 coins"
// gives "11 coins". The visitor goes by the first eight characters of the user id.
QString coinsOfTheVisitor(Story &phone)
{
    return phone.platform.console("gold guest-" + UserControl::userId().left(8))
        .section('\n', 0, 0)
        .section(' ', 2);
}

} // namespace

// Advertisements at the start, in the columns and under an article, and the coins for them.
class TestAdvertisements : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { Clock::stopAt(QDateTime::currentDateTime()); }

private Q_SLOTS:
    // Qt Test calls this after each test function, also after a failed one, so the stopped clock
    // does not reach beyond it.
    void cleanup() { Clock::stopAt({}); }

    void newReaderSeesTheAdvertisementAndThenOnceTheEnvelope()
    {
        Story phone;
        offerAdvertisements(phone);
        phone.start();
        // Waits for either of the two, so the next line can tell at once if the headlines came
        // without an advertisement.
        QVERIFY(Phone::waitFor([&] { return phone->item("跳过广告>>") || phone->item(homeHeadline); }));
        QVERIFY(phone->sees("+ 1") && !phone->item(homeHeadline) && !phone->item("立即领取"));
        for (const char *digit : {"3", "2", "1"}) {
            QVERIFY(phone->sees(digit));
            if (*digit == '3') phone->picture("advertisement-at-the-start");
            // Each second moves the countdown by one, and after the third the cover must go by
            // itself.
            Clock::advance(1'000);
        }
        QVERIFY(phone->losesSight("start cover") && toastsGo(phone) && phone->holds("立即领取"));
        phone->picture("red-envelope");
        QVERIFY(phone->tap("立即领取") && phone->sees("login button"));

        // On the second start the advertisement comes again, but the envelope does not.
        phone.start();
        QVERIFY(phone->tap("跳过广告>>") && phone->sees(homeHeadline) && !phone->item("red envelope"));
    }

    void clickIsPaidThoughItsPageWasClosed()
    {
        Story phone;
        offerAdvertisements(phone);
        phone.start();
        QVERIFY(phone->tap("open launch advertisement") && phone->sees("关闭") && phone->sees("推广"));
        // The page must have loaded and the platform must have received its request before the
        // page is closed, so that the click is worth its coins.
        QVERIFY(Phone::waitFor([&] {
            const auto *page = phone.app()->window()->findChild<WebPage *>();
            return page && !page->isLoading() && !phone.platform.requests("offer").isEmpty();
        }));
        QVERIFY(toastsGo(phone));
        phone->picture("advertisement-page");
        QVERIFY(phone->tap("关闭") && phone->sees("立即领取"));
        QVERIFY(comesInTime(phone, "+ 10"));
        // One coin for the advertisement at the start and ten for the click.
        QCOMPARE(coinsOfTheVisitor(phone), "11 coins");
    }

    void columnHasThreeAndEachEarnsACoin()
    {
        Story phone;
        QVERIFY(getsPastTheStart(phone));
        QVERIFY(comesInTime(phone, "+ 1") && phone->sees("推广"));
        phone->picture("advertisement-among-the-headlines");
        QVERIFY(toastsGo(phone));
        QVERIFY(!scrollsToOneOf(
                     phone, {"news:澜湾好物开张：本地手作，厂家直营", "news:麦田烘焙：晚上八点后面包半价"})
                     .isEmpty());
        QVERIFY(phone->sees("+ 1") && toastsGo(phone));
        phone->picture("advertisement-as-a-row");
        const QString wide =
            scrollsToOneOf(phone, {"news:江畔商场十周年，红包天天领", "news:松林温泉：半小时车程，泡进山里"});
        QVERIFY(phone->sees("+ 1") && toastsGo(phone));
        phone->picture("advertisement-of-the-whole-width");
        // One from the start and one for each of the three places in the column: among the
        // headlines, as a row and across the whole width.
        QCOMPARE(coinsOfTheVisitor(phone), "4 coins");
        QVERIFY(phone->tap(wide) && phone->tap("关闭") && phone->holds(wide));
    }

    void twoRowsStandUnderAnArticle()
    {
        Story phone;
        QVERIFY(getsPastTheStart(phone));
        QVERIFY(phone->tap("news:" + homeHeadline) && PageReader(phone.operator->()).stands());
        QVERIFY(!scrollsToOneOf(phone, {"推荐阅读", "最新评论"}).isEmpty());
        QVERIFY(phone->sees("advertisement:认养一棵树"));
        QVERIFY(phone->sees("+ 1") && toastsGo(phone));
        phone->picture("advertisements-under-an-article");
        // The first row opens no page with a close button, while the second one does and must
        // still be there after closing it.
        QVERIFY(phone->tap("advertisement:认养一棵树") && !phone->item("关闭"));
        QVERIFY(phone->tap("advertisement:阿婆面馆") && phone->tap("关闭") &&
                phone->holds("advertisement:阿婆面馆"));
    }

    void stoppedPlatformLeavesTheStoredNews()
    {
        Story phone;
        QVERIFY(getsPastTheStart(phone));
        phone.platform.close();
        phone.start();
        // The clock is not moved here, so the cover must go without waiting for a time limit, and
        // the headline must come from what was stored.
        QVERIFY(phone->losesSight("start cover") && phone->sees(homeHeadline));
    }

    void slowLoginKeepsTheCoverSixSeconds()
    {
        Story phone;
        offerAdvertisements(phone);
        // The platform does not answer this request, so nothing but the time limit can end the
        // cover.
        phone.platform.fail("anonymous-register", {Failure::Silence});
        phone.start();
        // Tests the limit from both sides: after 5,999 ms the cover still stands, and one more
        // makes the six seconds full.
        Clock::advance(5'999);
        QVERIFY(phone->holds("start cover"));
        Clock::advance(1);
        QVERIFY(phone->losesSight("start cover") && phone->sees("menu:首页"));
    }
};

NEWS_TEST(TestAdvertisements)
#include "tst_advertisements.moc"
