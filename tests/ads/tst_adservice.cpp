/*
 * Checks what the advertising facade sends to the platform and what it makes of the answers:
 * fetches, impressions, clicks, coins and the wallet page, along with the picture cache on disk.
 * Two helpers turn the callbacks into plain numbers that a test can compare. Fetches travel
 * without a credential, while activations carry the reader's, and the coins depend on it. The
 * facade is shared, so the flag set in initTestCase and the presenter set by a stand reach the
 * tests through it.
 */
#include "AdsStand.h"

#include <QDir>
#include <ads/service/ZVADGloble.h>
#include <ads/service/ZVADVFileUtil.h>
#include <kit/device/Device.h>
#include <kit/device/LocalNotifications.h>
#include <kit/look/Photos.h>
#include <kit/storage/Bundle.h>
#include <platform/server/Values.h>
#include <session/ServiceLibrary.h>
#include <session/SilentLogin.h>

using platform::Failure;

namespace {

const QString tea = platform::idOf("advertisement tea"), trees = platform::idOf("advertisement trees");

// How many came; -1 for no answer.
qsizetype fetched(AdsStand &stand, const AdQuery &query)
{
    // Empty until the callback comes. If none comes within 15 seconds the result is -2, so a
    // facade that stays silent is not mistaken for one that reports a failure.
    std::optional<qsizetype> count;
    stand.facade->getZVAD(query, &stand, [&](const auto &offers) { count = offers ? offers->size() : -1; });
    return QTest::qWaitFor([&] { return count.has_value(); }, 15'000) ? *count : -2;
}

// The coins of the batch; -1 for no answer.
int earned(AdsStand &stand, const QList<AdActivation> &items, const QString &credential)
{
    // A receipt without GoldNum counts as 0, because toInt gives 0 for a missing value. So 0 means
    // answered without coins, -1 no receipt and -2 no callback in time.
    std::optional<int> gold;
    stand.facade->activateZVAD(items, credential, &stand, [&](const auto &receipt) {
        gold = receipt ? receipt->value("GoldNum").toInt() : -1;
    });
    return QTest::qWaitFor([&] { return gold.has_value(); }, 15'000) ? *gold : -2;
}

} // namespace

class TestAdService : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void initTestCase();
    void addressesGetTheEnvironment();
    void fetchTravelsWithoutCredential();
    void fetchTellsNoAnswerFromNoOffers();
    void impressionIsReportedForTheSessionAndPaid();
    void batchIsOneCallAndEachCoinIsPaidOnce();
    void anExpiredSessionCostsNoCoins();
    void firstPictureOfAnIdStaysInTheCache();
    void pagesThatNeedAPresenterOpenOnlyWithOne();
    void clickIsReportedByItsPage();
    void messageIdAddsNothingToTheWalletsAddress();
    void walletPageNeedsTheSession();
    void loginCancelsLocalNotifications();
};

void TestAdService::initTestCase()
{
    // Set before this class first asks for the shared facade. The landing checked in
    // clickIsReportedByItsPage relies on isWrc being on.
    UserDefaults::standard().set("ISBTB", "1");
    QVERIFY(ZVAdvertisement::sharedZVAdvertisement()->isWrc());
}

void TestAdService::addressesGetTheEnvironment()
{
    Endpoints::replaceList(ServiceLibraries::advertising.list,
                           {{"plain", "HTTP://ads.example/a"}, {"secure", "https://ads.example/a"}});
    Endpoints::replaceList("ipFile.plist", {{"api_environment", "test."}});
    QCOMPARE(ZVADVFileUtil::getURLAddressByKey("plain"), "HTTP://test.ads.example/a");
    QCOMPARE(ZVADVFileUtil::getURLAddressByKey("secure"), "");
    QCOMPARE(ZVADVFileUtil::getURLAddressByKey("absent"), "");
    // Without an environment even the plain address is withheld rather than returned without its
    // prefix.
    Endpoints::replaceList("ipFile.plist", {});
    QCOMPARE(ZVADVFileUtil::getURLAddressByKey("plain"), "");
}

void TestAdService::fetchTravelsWithoutCredential()
{
    AdsStand stand;
    // The quote in the user id must arrive escaped, and the texts "2" and "true" as a number and a
    // boolean. The body is compared as bytes, so the order of its members is fixed too.
    QCOMPARE(fetched(stand, {"re3\"", "2", "true", 3, "re2"}), 3);
    const platform::Request sent = stand.platform.requests("GetBiddingAD").first();
    QCOMPARE(sent.body,
             R"({"dto":{"AppId":"re2","UserId":"re3\"","ProductType":2,"IsAnon":true,"ADNum":3}})");
    QVERIFY(sent.header("ApplicationContext").isEmpty() && sent.header("User-Agent") != "zenvo");
}

void TestAdService::fetchTellsNoAnswerFromNoOffers()
{
    AdsStand stand;
    const QString flood = R"([{"ADId":"a"},{"ADId":"b"},{"ADId":""},{}])"; // where one was asked for
    // A bad status, a page or a broken connection gives -1. A 200 whose body is no array counts as
    // an empty offer, 0, and four records for a query that wants one are cut to 1.
    const std::pair<Failure, qsizetype> cases[]{{{Failure::Body, 500, "[{}]"}, -1},
                                                {{Failure::Html}, -1},
                                                {{Failure::NoAnswer}, -1},
                                                {{Failure::Body, 200, "{}"}, 0},
                                                {{Failure::Body, 200, flood}, 1}};
    for (const auto &[failure, count] : cases) {
        stand.platform.fail("GetBiddingAD", failure, 1);
        QCOMPARE(fetched(stand, {{}, "1", "true"}), count);
    }
    // Five cases and five requests: a failed fetch is neither repeated nor shown to the reader.
    QCOMPARE(stand.platform.requests("GetBiddingAD").size(), 5);
    QVERIFY(stand.toasts().isEmpty());
}

void TestAdService::impressionIsReportedForTheSessionAndPaid()
{
    AdsStand stand;
    stand.facade->browseADClickWithADId(tea);
    QTRY_COMPARE(stand.toasts(), QStringList{"+ 1"});
    const platform::Request sent = stand.platform.requests("ActivateAD").first();
    // The whole body is compared, so a new, missing or reordered member fails here. AuthorId is
    // null because this call is given no author.
    QCOMPARE(QString(sent.body),
             uR"({"dtos":[{"ADId":"%1","ActivateType":0,"AppId":"%2","AuthorId":null,"IsAnon":true,)"
             R"("ProductType":1,"UserId":"%3","IsRealTimePay":false,"DeviceId":"%4"}]})"_s.arg(
                 tea, Bundle::infoText(Bundle::appId), session()->getUserID(), Device::advertisingId()));
    QCOMPARE(sent.header("User-Agent"), "zenvo");
    QCOMPARE(QString(sent.header("ApplicationContext")), ZVADGloble::base64CodedHttpAuthenticationHeader());
    QVERIFY(stand.platform.console("ads").contains("saw 云岭茶庄"));
    // The toast is still up at 3,400 ms and goes at 3,500.
    Clock::advance(3'400);
    QCOMPARE(stand.toasts().size(), 1);
    Clock::advance(100);
    QTRY_VERIFY(stand.toasts().isEmpty());
}

void TestAdService::batchIsOneCallAndEachCoinIsPaidOnce()
{
    AdsStand stand;
    const AdReader reader = AdReader::ofSession();
    // The same advertisement may be seen and clicked in one batch. The last author is made to look
    // like a further JSON member.
    const QList batch{AdActivation::impression(tea, "1", reader), AdActivation::click(tea, "1", reader, "7"),
                      AdActivation::click(trees, "2", reader, R"(1,"x":2)")};
    // An empty batch is refused, and so is one in which a single item lacks its details. The good
    // items are not sent on their own, as the empty reports show.
    QCOMPARE(earned(stand, {}, reader.authContent), -1);
    QCOMPARE(earned(stand, batch + QList{AdActivation{.ADId = tea}}, reader.authContent), -1);
    QVERIFY(stand.reports().isEmpty());

    // Without a credential the batch is still sent and answered but pays nothing. It does not use
    // up the coins either, since the same batch earns 11 below.
    QCOMPARE(earned(stand, batch, {}), 0);
    QCOMPARE(stand.reports(), QStringList({"0 1 " + tea, "1 1 " + tea, "1 2 " + trees}));
    const QJsonValue dtos = QJsonDocument::fromJson(stand.platform.requests("ActivateAD")[0].body)["dtos"];
    // Digits become a JSON number. Other text stays one quoted string, so the comma and the quotes
    // in it add no member to the record.
    QCOMPARE(dtos[1]["AuthorId"], QJsonValue(7));
    QCOMPARE(dtos[2]["AuthorId"], QJsonValue(R"(1,"x":2)"));
    // 11 matches the 1 for an impression and the 10 for a click on tea that other tests see. A
    // repeat is answered too, but with 0 coins.
    QCOMPARE(earned(stand, batch, reader.authContent), 11);
    QCOMPARE(earned(stand, batch, reader.authContent), 0);
}

// Between the tap on an advertisement and its report, the session may expire and the reader change.
void TestAdService::anExpiredSessionCostsNoCoins()
{
    AdsStand stand;
    const AdReader visitor = AdReader::ofSession();
    // The visitor's session is gone before the report leaves, yet the click still earns its 10
    // coins.
    stand.platform.expireSessions();
    stand.facade->report(AdActivation::click(tea, "22", visitor));
    QTRY_COMPARE(stand.toasts(), QStringList{"+ 10"});

    // Reader and credential are taken before the login, because afterwards both would be those of
    // the new user.
    const QByteArray formerCredential = ZVADGloble::base64CodedHttpAuthenticationHeader().toLatin1();
    AdReader former = AdReader::ofSession();
    SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ashu", "lanwan3");
    QTRY_VERIFY(session()->isUserOfficialLogin());
    stand.platform.expireSessions();
    stand.forget();
    // The refused report ends in -1 after one request with the former credential. It is not tried
    // again for the user who has logged in since, whose coins they would become.
    QCOMPARE(earned(stand, {AdActivation::click(trees, "2", former)}, former.authContent), -1);
    QCOMPARE(stand.platform.requests("ActivateAD").size(), 1);
    QCOMPARE(stand.platform.requests("ActivateAD")[0].header("ApplicationContext"), formerCredential);
}

void TestAdService::firstPictureOfAnIdStaysInTheCache()
{
    using namespace ZVADVFileUtil;
    AdsStand stand;
    // An id with path steps in it must still be kept inside the images folder. The one file
    // counted there below, hidden ones included, shows this.
    const QString id = "../../outside", folder = Files::documents() + "/ZVAdvertisement";
    QImage picture(4, 2, QImage::Format_RGB32);
    picture.fill(Qt::red);
    saveZVADInfo(id, "first", Photos::png(picture));
    // The second picture is 8 by 8. The size read back is still 4 by 2, so a later save under the
    // same id does not replace the first.
    saveZVADInfo(id, "second", picture.scaled(8, 8));
    QCOMPARE(getCacheZVADImage(id, true).size(), picture.size());
    QCOMPARE(QDir(folder + "/images").entryList(QDir::Files | QDir::Hidden).size(), 1);

    // With the index unreadable the id no longer counts as cached. The second argument decides
    // whether the index is asked: with false the picture itself is still found.
    Files::replace(folder + "/zvad.txt", "no archive");
    QVERIFY(!isHasCacheZVAD(id) && getCacheZVADImage(id, true).isNull());
    QVERIFY(!getCacheZVADImage(id, false).isNull());

    // Clearing removes the whole folder, and the next save has to create it again. The id is then
    // free, so the third picture is taken.
    QVERIFY(ZVAdvertisement::clearLocalADCache() && !QDir(folder).exists());
    saveZVADInfo(id, "third", picture.scaled(8, 8));
    QCOMPARE(getCacheZVADImage(id, true).width(), 8);
}

void TestAdService::pagesThatNeedAPresenterOpenOnlyWithOne()
{
    AdsStand stand;
    const QString address = "http://partner.localhost/";
    // Opens the five pages in turn, then closes them from the top. Prepending restores the order
    // of opening, and the window is left without landing pages for the next round.
    const auto opened = [&] {
        stand.facade->ZVCommunicate(Qt::red, address);
        stand.facade->ZVCommunication(Qt::red, address);
        stand.facade->ZVCommunicate(Qt::red, address, "厂家直营");
        stand.facade->ZVCommodityAPP(Qt::red, address);
        stand.facade->ZVCommunicateRedBonusForTW(Qt::red, "7");
        QStringList titles;
        for (; stand.landingPage(); stand.window.remove(stand.window.overlays().last()))
            titles.prepend(stand.landingPage()->title());
        return titles.join(' ');
    };
    stand.facade->setZvAsvertiseViewController(nullptr);
    stand.facade->setIsTUWEN(false);
    // Without a presenter three of the five open. With isTUWEN on, the page titled 厂家直营 needs one
    // as well, which leaves two.
    QCOMPARE(opened(), "推广 厂家直营 红包");
    stand.facade->setIsTUWEN(true);
    QCOMPARE(opened(), "推广 红包");
    {
        // This presenter is destroyed at the end of the block. The facade must then answer with
        // the stand's root and not with a dangling pointer, although null had been set before.
        ViewController closedSoon;
        ZVAdvertisement::sharedZVAdvertisement(&closedSoon);
        QCOMPARE(ZVAdvertisement::sharedZVAdvertisement()->zvAsvertiseViewController(), &closedSoon);
    }
    QCOMPARE(stand.facade->zvAsvertiseViewController(), stand.root);
    QCOMPARE(opened(), "推广 推广 厂家直营 红包 红包");
}

void TestAdService::clickIsReportedByItsPage()
{
    AdsStand stand;
    stand.facade->adOnClickWithADId(tea, "22", "http://partner.localhost/", Qt::green);
    QVERIFY(stand.landingPage());
    const Landing landing = stand.landingPage()->landing();
    QVERIFY(landing.isWrc && landing.themeColor == Qt::green);
    // Opening the page reports nothing by itself; the one click in the reports comes from this
    // call. The page passed in also becomes the facade's presenter.
    landing.reportClick(stand.landingPage());
    QCOMPARE(stand.facade->zvAsvertiseViewController(), stand.landingPage());
    QTRY_COMPARE(stand.toasts(), QStringList{"+ 10"});
    QCOMPARE(stand.reports(), QStringList{"1 22 " + tea});
}

void TestAdService::messageIdAddsNothingToTheWalletsAddress()
{
    AdsStand stand;
    // The & and # would start a new parameter and cut the address short. Encoded as %26 and %23
    // they stay within msgId, and the userId further on remains the session's own.
    stand.facade->ZVCommunicateRedBonus(Qt::red, "7&userId=other#");
    QVERIFY(stand.landingPage() && !stand.landingPage()->landing().reportClick);
    QCOMPARE(stand.landingPage()->landing().url,
             Endpoints::base("api_host_wqv") +
                 "/Wallet/RemindWallet?msgId=7%26userId%3Dother%23&appId=" + Bundle::infoText(Bundle::appId) +
                 "&userId=" + session()->getUserID() + "&deviceId=" + Device::identifierForVendor() +
                 "&appname=" + QUrl::toPercentEncoding(Bundle::infoText(Bundle::displayName)) +
                 "&isannon=true&os=ios&curChangeOrg=00000000-0000-0000-0000-000000000000&sessionId=" +
                 session()->getSessionId());
}

void TestAdService::walletPageNeedsTheSession()
{
    AdsStand stand;
    stand.platform.console("gold guest-" + session()->getUserID().left(8) + " 77");
    // The same address is asked for twice. It does not open the wallet by itself: without the
    // credential the answer is 401, and the 77 coins appear only with it.
    for (const bool withCredential : {false, true}) {
        HttpReply page;
        HttpClient::instance().send({.method = "GET",
                                     .address = ZVAdvertisement::walletAddress("7"),
                                     .withCredential = withCredential},
                                    &stand, [&](const HttpReply &reply) { page = reply; });
        QTRY_COMPARE(page.status, withCredential ? 200 : 401);
        QCOMPARE(page.body.contains("<b>77</b>"), withCredential);
    }
}

void TestAdService::loginCancelsLocalNotifications()
{
    AdsStand stand;
    LocalNotifications::instance().schedule("红包");
    // Checked first, so that the empty list below means cancelled and not never scheduled.
    QCOMPARE(LocalNotifications::instance().pending().size(), 1);
    NotificationCenter::instance().post(Notifications::loginIn);
    QVERIFY(LocalNotifications::instance().pending().isEmpty());
}

NEWS_TEST(TestAdService)
#include "tst_adservice.moc"
