/*
 * Puts advertisements into the launch cover, the red envelope, the link and detail blocks and the
 * carousel, and checks when they come, what they show and when they go. A test first fixes what
 * the platform answers, then starts a place and waits for its requests, which run in real time.
 * Time-outs and countdowns follow the stopped clock instead, so a test moves it by hand, mostly
 * after the request it depends on has been seen. Outcomes are read from the window's overlays, the
 * toasts and the ActivateAD requests.
 */
#include "AdsStand.h"
#include "Phone.h"

#include <ads/places/AdBlock.h>
#include <ads/places/AppAdvertising.h>
#include <ads/places/LaunchSplash.h>
#include <ads/service/ZVADVFileUtil.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/CoinDoors.h>
#include <kit/look/ImageStore.h>

using platform::Failure;

namespace {

// The id doubles as the name and begins the content, so a test can find a record on the screen by
// its id alone. An empty picture or address stands for an advertisement that has none.
QJsonObject record(const QString &id, const QString &picture,
                   const QString &address = "http://partner.localhost/", bool isPublic = false)
{
    return {{"ADId", id}, {"ImageUrl", picture},    {"URL", address},
            {"Name", id}, {"Content", id + "的话"}, {"IsPublicAd", isPublic}};
}

// Null once no cover lies over the window, which is how the tests see that it has gone.
LaunchSplash *splashOf(const AdsStand &stand)
{
    for (ViewController *screen : stand.window.overlays())
        if (auto *splash = qobject_cast<LaunchSplash *>(screen)) return splash;
    return nullptr;
}

void startWithCountdown(AdsStand &stand)
{
    stand.facade->showStartADVRequestTimeInterval(5.0, AdReader::ofSession(), Qt::red);
}

bool isAsked(const AdsStand &stand, const QString &function)
{
    return Phone::waitFor([&] { return !stand.platform.requests(function).isEmpty(); });
}

// Everything that was sent before has been answered.
bool hasCaughtUp(AdsStand &stand)
{
    // A further fetch serves as a marker: its answer is taken to come after those of earlier
    // requests. The callback ignores its argument, so a failed fetch counts as answered too.
    bool answered = false;
    stand.facade->getZVAD({{}, "99", "true"}, &stand, [&](const auto &) { answered = true; });
    return Phone::waitFor([&] { return answered; });
}

// Lays the block over the root, with its top there.
ZVAdvertisement::Block showAt(AdsStand &stand, double top)
{
    // The callback keeps a reference to the stand, so the stand must outlive the request it is
    // handed to.
    return [&stand, top](ViewController *block) {
        block->setFrame(block->frame().translated(0, top));
        stand.window.lay(block);
    };
}

// What the page on top reports as its click; then it is closed.
QJsonObject clickOf(AdsStand &stand)
{
    if (!stand.landingPage()) return {};
    // Impressions use ActivateAD as well, so earlier ones are forgotten first; otherwise request 0
    // could be one of them. The click is reported before the page is removed, because the landing
    // is read from that page.
    stand.platform.forgetRequests();
    stand.landingPage()->landing().reportClick(nullptr);
    stand.window.remove(stand.window.overlays().last());
    if (!isAsked(stand, "ActivateAD")) return {};
    return QJsonDocument::fromJson(stand.platform.requests("ActivateAD")[0].body)["dtos"][0].toObject();
}

} // namespace

class TestAdPlaces : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:

    void lastRecordCountsDownUnderItsPage()
    {
        AdsStand stand;
        stand.offer({record("first", stand.picture()), record("last", stand.picture())});
        startWithCountdown(stand);
        // 4,900 ms is just inside the 5.0 seconds. The second start joins the wait of the first,
        // as the single GetBiddingAD request shows.
        Clock::advance(4'900);
        startWithCountdown(stand);
        QTRY_COMPARE(stand.reports(), QStringList{"0 0 last"});
        QCOMPARE(stand.platform.requests("GetBiddingAD").size(), 1);
        QVERIFY(ZVADVFileUtil::isHasCacheZVAD("last"));
        splashOf(stand)->startADClicked();
        // The countdown goes on while the page covers it: 3, 2 and 1 stand for one second each.
        // After 3,000 ms the cover is gone, but the page stays for clickOf.
        for (const int digit : {3, 2, 1}) {
            QVERIFY(splashOf(stand) && stand.landingPage());
            QCOMPARE(splashOf(stand)->property("adMaxShowTime"), digit);
            Clock::advance(1'000);
        }
        QVERIFY(!splashOf(stand));
        QCOMPARE(clickOf(stand)["ADId"], "last");
        // Once the cover has run, a new start lays no other.
        startWithCountdown(stand);
        QVERIFY(stand.window.overlays().isEmpty());
    }

    void oneWithoutAnAddressCanOnlyBeSkipped()
    {
        AdsStand stand;
        Phone phone(&stand.window);
        stand.offer({record("river", stand.picture(), "")});
        startWithCountdown(stand);
        // The skip button is checked first: while the cover is still empty, a missing item to open
        // would prove nothing.
        QVERIFY(phone.sees("跳过广告>>") && !phone.item("open launch advertisement"));
        QVERIFY(phone.tap("跳过广告>>"));
        QVERIFY(stand.window.overlays().isEmpty());
    }

    void coverGoesAtOnceWhenNothingComes_data()
    {
        // The function names the request that gets the bad answer. In the poster rows the fetch is
        // left alone, so records do come and only the picture after them fails.
        QTest::addColumn<QString>("function");
        QTest::addColumn<int>("status");
        QTest::addColumn<QString>("reply");
        QTest::newRow("failed fetch") << "GetBiddingAD" << 500 << "";
        QTest::newRow("no record") << "GetBiddingAD" << 200 << "[]";
        QTest::newRow("no picture") << "GetBiddingAD" << 200 << R"([{"ADId":"x"}])";
        QTest::newRow("a file of the phone")
            << "GetBiddingAD" << 200 << R"([{"ImageUrl":"file:///etc/hosts"}])";
        // Both poster rows answer 200, so the status cannot tell them from a picture. The second
        // even starts with a GIF signature, so only decoding shows that there is no image.
        QTest::newRow("a page for a picture") << "poster" << 200 << "<html></html>";
        QTest::newRow("only a picture's head") << "poster" << 200 << "GIF89a broken";
    }
    void coverGoesAtOnceWhenNothingComes()
    {
        QFETCH(QString, function);
        QFETCH(int, status);
        QFETCH(QString, reply);
        AdsStand stand;
        stand.platform.fail(function, {Failure::Body, status, reply});
        startWithCountdown(stand);
        QVERIFY(splashOf(stand));
        // The clock is not moved here, so it is the bad answer and not a time-out that takes the
        // cover away.
        QTRY_VERIFY(!splashOf(stand));
        QVERIFY(!stand.platform.requests(function).isEmpty());
        QVERIFY(stand.reports().isEmpty() && stand.toasts().isEmpty());
        // The clear answers false when there was nothing to remove, so the refused answers have
        // left no cache behind.
        QVERIFY(!ZVAdvertisement::clearLocalADCache());
    }

    void answerAfterTheTimeOutChangesNothing()
    {
        AdsStand stand;
        startWithCountdown(stand);
        // This is past the 5.0 seconds of the fetch but 1 ms short of the cover's end at 6,000.
        // The answer has come by then, yet the cover stays empty and no poster is requested.
        Clock::advance(5'999);
        QVERIFY(isAsked(stand, "GetBiddingAD") && hasCaughtUp(stand));
        QVERIFY(splashOf(stand) && !splashOf(stand)->isShowing());
        Clock::advance(1);
        QVERIFY(!splashOf(stand) && stand.platform.requests("poster").isEmpty());
    }

    void slowPictureKeepsTheCoverTenSeconds()
    {
        AdsStand stand;
        stand.platform.fail("poster", {Failure::Silence});
        startWithCountdown(stand);
        // The picture must have been requested before the clock moves, or the shorter limit of the
        // fetch would end the cover. A picture that never comes is then given 10,000 ms.
        QVERIFY(isAsked(stand, "poster"));
        Clock::advance(9'999);
        QVERIFY(splashOf(stand));
        Clock::advance(1);
        QVERIFY(!splashOf(stand));
    }

    void fixedDurationHoldsWhateverComes_data()
    {
        QTest::addColumn<bool>("comes");
        QTest::newRow("an advertisement") << true;
        QTest::newRow("nothing") << false;
    }
    void fixedDurationHoldsWhateverComes()
    {
        QFETCH(bool, comes);
        AdsStand stand;
        Phone phone(&stand.window);
        stand.offer(comes ? QJsonArray{record("tea", stand.picture("hills-4"))} : QJsonArray());
        // After an empty offer the cover with a countdown goes at once; this one stays for its
        // full 8,000 ms either way. The "1" comes back as the place in the report "0 1 tea".
        stand.facade->showStartADVDuration(8, AdReader::ofSession(), Qt::red, "1");
        QVERIFY(isAsked(stand, "GetBiddingAD") && hasCaughtUp(stand));
        if (comes) {
            QTRY_COMPARE(stand.reports(), QStringList{"0 1 tea"});
            QVERIFY(!phone.item("跳过广告>>") && !phone.item("countdown"));
            phone.picture("splash-of-a-fixed-duration");
        }
        Clock::advance(7'999);
        QVERIFY(splashOf(stand));
        Clock::advance(1);
        QVERIFY(!splashOf(stand));
    }

    void envelopeIsSeenOnceAndThenTheLuckyView()
    {
        AdsStand stand;
        Phone phone(&stand.window);
        int logins = 0, luckyViews = 0;
        AccountDoors::open().accountManage = [&](ViewController *) { ++logins; };
        CoinDoors::open().luckyView = [&] { ++luckyViews; };
        // Somebody else's entry must not count as this reader's, so the envelope still comes.
        UserDefaults::standard().set("RedBounsArray", QStringList{"somebody else"});
        AppAdvertising::showRedEnvelopeOrLuckyView();
        // The clock stands still between the taps, so the second one meets an envelope that needs
        // up to 400 ms to close. It must not open the login again.
        QVERIFY(phone.tap("立即领取") && phone.tap("立即领取"));
        QVERIFY(logins == 1 && luckyViews == 0);
        Clock::advance(400);
        QVERIFY(stand.window.overlays().isEmpty());

        // Writing the defaults out and reading them back makes the second call depend on what was
        // stored. The reader's entry joins the one already there, which makes two.
        UserDefaults::standard().synchronize();
        UserDefaults::standard().reload();
        AppAdvertising::showRedEnvelopeOrLuckyView();
        QVERIFY(stand.window.overlays().isEmpty() && luckyViews == 1);
        QCOMPARE(UserDefaults::standard().value("RedBounsArray").toStringList().size(), 2);
    }

    void blockFollowsOneToastForAllItsImpressions()
    {
        AdsStand stand;
        stand.offer({record("a", ""), record("b", "")});
        stand.platform.fail("ActivateAD", {Failure::Body, 200, R"({"GoldNum":3})"});
        QPointer<AdBlock> block;
        QStringList toastsBefore;
        // The toasts are noted inside the callback, before the block is laid, to prove the order.
        // Each answer carries 3 coins, and the two impressions share one toast of 6.
        stand.facade->getZVLinkAds("reader", "true", "42", &stand, [&](ViewController *view) {
            toastsBefore = stand.toasts();
            stand.window.lay(block = qobject_cast<AdBlock *>(view));
        });
        QTRY_VERIFY(block);
        QCOMPARE(toastsBefore, QStringList{"+ 6"});
        QCOMPARE(stand.reports(), QStringList({"0 2 a", "0 2 b"}));
        QCOMPARE(block->frame().size(), QSizeF(255, 65));
        // Row 1 is record "b". The author goes in as the text "42" and arrives in the click as a
        // number.
        block->open(block->rows()->at(1));
        const QJsonObject click = clickOf(stand);
        QVERIFY(click["ADId"] == "b" && click["AuthorId"] == 42 && click["ProductType"] == 2);
    }

    void noOffersMakeNoBlock()
    {
        AdsStand stand;
        stand.offer({});
        QStringList answers;
        stand.facade->getDetailInfoAds({}, "true", "null", &stand, [&](auto) { answers << "rows"; });
        // The detail rows give no callback for an empty offer, and that silence means something
        // only after the answer has come. The other two do call back, with null and with an empty
        // list.
        QVERIFY(isAsked(stand, "GetBiddingAD") && hasCaughtUp(stand));
        stand.facade->getZVPlainLinkAds({}, "true", "null", &stand,
                                        [&](auto *block) { answers << (block ? "links" : "no links"); });
        QTRY_COMPARE(answers, QStringList{"no links"});
        stand.facade->getZVCarouselADImages({{}, "1", "true"}, 150, Qt::red, &stand, [&](const auto &pages) {
            answers << QString::number(pages.size());
        });
        QTRY_COMPARE(answers, QStringList({"no links", "0"}));
    }

    void carouselKeepsItsPicturesAndLeavesOutThoseWithout()
    {
        AdsStand stand;
        Phone phone(&stand.window);
        stand.offer({record("tea", stand.picture("hills-4")),
                     record("lost", Endpoints::base("file") + "/none"),
                     record("trees", stand.picture("forest-2"), "", true)});
        QList<ViewController *> pages;
        for (int turn = 0; turn < 2; ++turn) {
            // These pages lie in no window yet, so the test deletes them. Emptying the list also
            // keeps the comparison below from passing with the pages of the turn before.
            qDeleteAll(std::exchange(pages, {}));
            // With the image store emptied, the second turn has to find its pictures in the
            // advertisement cache: two picture requests in all, not four.
            ImageStore::instance().clear();
            stand.facade->getZVCarouselADImages({"reader", "1", "true", 3}, 150, Qt::red, &stand,
                                                [&](const auto &made) { pages = made; });
            QTRY_COMPARE(pages.size(), 2);
        }
        QCOMPARE(stand.platform.requests("picture").size(), 2);
        QVERIFY(stand.reports().isEmpty());
        showAt(stand, 0)(pages[0]);
        showAt(stand, 160)(pages[1]);
        QVERIFY(phone.sees("advertisement:tea") && phone.sees("公益") && !phone.item("advertisement:trees"));
        phone.picture("carousel-pages");
        QVERIFY(phone.tap("advertisement:tea"));
        const QJsonObject click = clickOf(stand);
        QVERIFY(click["ADId"] == "tea" && click["UserId"] == "reader" && click["ProductType"] == 1);
    }

    void strangeWordsAreShownAsTheyStandAndTapsKeepTheirRecords()
    {
        AdsStand stand;
        Phone phone(&stand.window);
        const QString id = "<b>a&&&&&b</b>", address = "http://partner.localhost/?a='>&&&&&b";
        QJsonObject cause = record("公益", "", address, true);
        // Right-to-left text, a joined emoji, 500 line breaks and 99 wide characters in one
        // record, so that shaping, breaking and length are tried together.
        cause["Content"] = "مرحبا 👨‍👩‍👧" + QString(500, u'\n') + QString(99, u'长');
        stand.offer({record(id, stand.picture(), address), cause});
        stand.facade->getDetailInfoAds({}, "true", "null", &stand, showAt(stand, 20));
        stand.facade->getZVLinkAds({}, "true", "null", &stand, showAt(stand, 170));
        stand.facade->getZVPlainLinkAds({}, "true", "null", &stand, showAt(stand, 260));
        QTRY_COMPARE(stand.window.overlays().size(), 3);
        // Three blocks were offered two records each, yet four impressions are reported, not six.
        QCOMPARE(stand.reports().size(), 4);
        QVERIFY(phone.sees(id + "的话"));
        phone.picture("blocks");
        // The public record has an address too, but a tap on it opens no page. The other record
        // opens one, and its address arrives character for character.
        QVERIFY(phone.tap("advertisement:公益") && !stand.landingPage());
        QVERIFY(phone.tap("advertisement:" + id) && stand.landingPage());
        QCOMPARE(stand.landingPage()->landing().url, address);
        QCOMPARE(clickOf(stand)["ADId"], id);
    }
};

NEWS_TEST(TestAdPlaces)
#include "tst_adplaces.moc"
