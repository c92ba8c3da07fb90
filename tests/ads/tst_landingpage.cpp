/*
 * Tests landing pages at two depths: the address rules on their own in a bare WebScreen, and whole
 * visits to a local platform through LandingStand. The stand presents a page and gathers what
 * comes out of it: finished loads in `ends`, requests for a login in `logins`, the share handler
 * in `choose`. A test clicks links by script or taps on the phone, waits for the state it wants,
 * then looks at the requests that the platform has recorded. Waits judge by the latest load, so
 * `ends` has to be cleared before an action whose target resembles the page already shown.
 */
#include "../core/web/NotingBox.h"
#include "../session/SessionStand.h"
#include "Elsewhere.h"
#include "Phone.h"

#include <ads/landing/LandingRules.h>
#include <ads/landing/ZVAdvertisementDetailsViewController.h>
#include <ads/service/ZVAdvertisement.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/doors/SharingDoors.h>
#include <core/widgets/Pictures.h>
#include <platform/server/Services.h>
#include <session/SilentLogin.h>

namespace {

// A landing page over a home, beside the platform's shop.
struct LandingStand : SessionStand
{
    // The doors are shared by the whole process, so they are emptied before they are filled; a
    // handler left over would still point into the stand of an earlier test. The launch comes
    // last, when the new handlers are in place. Without a session no test makes sense, hence
    // qFatal, which ends the run.
    LandingStand()
    {
        Doors::closeAll();
        // Only keeps the way back. The test decides how the login ends: calling the stored
        // function stands for leaving it, logIn() for going through with it.
        AccountDoors::open().loginWithBack = [this](ViewController *, const auto &back) { logins += back; };
        SharingDoors::open().shareBox = [this](ViewController *owner, const auto &chosen) {
            choose = chosen;
            return box = new NotingBox(owner);
        };
        if (!launch()) qFatal("no session");
    }
    // The clock is static and outlives the stand, so a time that one test has stopped must not
    // reach the next.
    ~LandingStand() override { Clock::stopAt({}); }

    static QString shop(const QString &path) { return Endpoints::base("api_host_wrc") + path; }
    QString partner(const QString &path = "/") const
    {
        return u"http://partner.localhost:%1%2"_s.arg(platform.port()).arg(path);
    }

    // Leaves `ends` as it is, so a second page opened on the same stand adds to the loads of the
    // first. Tests that count loads, or open the same address again, clear the list beforehand.
    void open(const Landing &landing)
    {
        page = static_cast<ZVAdvertisementDetailsViewController *>(presentLandingPage(landing));
        connect(page->page(), &WebPage::loadEnded, this, [this](const LoadEnd &end) { ends += end; });
    }
    bool opens(const QString &address)
    {
        open({address, Qt::darkGreen});
        return arrivesAt(address);
    }
    // The last load must have succeeded at an address containing the part, and nothing may be
    // loading any more: a script or a rule can start the next load as soon as one has ended, and
    // then the last entry is already out of date. An empty part accepts any address.
    bool arrivesAt(const QString &part)
    {
        return Phone::waitFor([&] {
            return !ends.isEmpty() && ends.last().succeeded() && ends.last().address.contains(part) &&
                   !page->page()->isLoading();
        });
    }
    // Scripts answer later, so this waits. The optional tells an empty answer from none, and a
    // timeout gives the words "no answer", which a comparison then shows. `waiting` is declared
    // after `value` and so destroyed before it; the callback is tied to an object that does not
    // outlive the variable it writes to.
    QString valueOf(const QString &script)
    {
        std::optional<QString> value;
        QObject waiting;
        page->page()->runScript(script, &waiting, [&](const QVariant &given) { value = given.toString(); });
        return Phone::waitFor([&] { return value.has_value(); }) ? *value : u"no answer"_s;
    }
    bool reads(const QString &words) { return valueOf("document.body.innerText").contains(words); }
    // Clears the loads first, or arrivesAt() could be content with the page on which the link
    // stands. Returns without waiting, for links that ask for a login or a chat instead of
    // loading.
    void follow(const QString &link)
    {
        ends.clear();
        page->page()->runScript(u"document.getElementById('%1').click()"_s.arg(link));
    }
    bool follows(const QString &link, const QString &part)
    {
        follow(link);
        return arrivesAt(part);
    }
    // The wait asks only whether the session is official, not whose it is. Tests that change
    // readers therefore start the second login themselves and wait for what the page does.
    bool logIn()
    {
        SilentLogin::autoLogin(SilentLogin::Cause::Registration, "ashu", "lanwan3");
        return Phone::waitFor([] { return session()->isUserOfficialLogin(); });
    }
    // Compares with the count before the tap, because the box stays between openings: with no box
    // yet the count has to reach 1, after one opening it has to reach 2.
    bool opensPanel()
    {
        const int before = box ? box->shown : 0;
        return phone.tap("分享有分成") && Phone::waitFor([&] { return box && box->shown > before; });
    }
    // Needs an opened panel, since both `box` and `choose` come from it. The handler is called
    // twice in a row, and still only one post may have been made when the first record arrives.
    bool shares(int tag)
    {
        box->records.clear();
        box->posts.clear();
        choose(tag);
        choose(tag); // a double click
        return Phone::waitFor([&] { return !box->records.isEmpty(); }) && box->posts.size() == 1;
    }
    // The QPointer turns null when the controller is destroyed, so a page that is merely hidden or
    // still held by somebody does not count as closed.
    bool isClosed()
    {
        return Phone::waitFor([&] { return !page; });
    }

    Phone phone{elsewhere("首页")};
    QPointer<ZVAdvertisementDetailsViewController> page;
    QList<LoadEnd> ends;
    QList<std::function<void()>> logins;
    // Both are empty until the page first asks for a share box; after that `choose` is the handler
    // from the latest request.
    NotingBox *box = nullptr;
    SharingDoors::Chosen choose;
};

} // namespace

// Qt Test runs the private slots in their order here, and a slot with a `_data` partner once for
// each row. The stands are locals of the tests, so they are torn down even when a failing QVERIFY
// returns early.
class TestLandingPage : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void addressesAreChecked_data();
    void addressesAreChecked();
    void onlyTheAdvertisingHostGetsTheCredential();
    void anExpiredSessionIsNoDeadEnd();
    void sessionOfAFormerReaderStaysBehind();
    void formerReadersPageGoesWithHim();
    void strangersAddressLeadsTheSessionNowhereElse_data();
    void strangersAddressLeadsTheSessionNowhereElse();
    void clickIsReportedOnceAlsoAfterClosing();
    void visitorLogsInBuysAndGivesUpPaying();
    void leftLoginIsNoTrap();
    void downloadLinkAndOwnersChat();
    void unknownHostIsSaidAndBackLeadsOut();
    void shopPagesAreShared();
    void pageWithoutFactsSharesNothing();
    void envelopeGoesStraightToItsTarget();
};

void TestLandingPage::addressesAreChecked_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<QString>("outcome");
    const auto row = [](const char *address, const char *outcome) {
        QTest::newRow(address) << QString(address) << QString(outcome);
    };
    row("http://a.cn/", "remembered goes");
    row("http://a.cn/?type=gouwuche", "remembered goes");
    // The place of the parameter counts: goumai behind appId goes, while the row below that begins
    // with it stops.
    row("http://a.cn/?appId=1&type=goumai", "remembered goes");
    row("http://a.cn/?type=zhifubao&data=1", "stops");
    row("http://a.cn/?type=goumai", "stops");
    // E4 B8 is a three-byte UTF-8 character without its last byte, and %zz is no percent code at
    // all. Neither may keep a page from opening.
    row("http://a.cn/?type=x&name=%E4%B8", "remembered goes");
    row("http://a.cn/?type=x&name=%zz", "remembered goes");
    // The target stands behind the last @. With another parameter in front of the type, the target
    // is loaded and the page itself goes on as well; a file address is neither loaded nor let
    // through.
    row("http://a.cn/?type=downloadAPP@x@https://b.cn/", "loads https://b.cn/ stops");
    row("http://a.cn/?a&type=downloadAPP@https://b.cn/", "loads https://b.cn/ remembered goes");
    row("http://a.cn/?type=downloadAPP@file:///etc/passwd", "stops");
    row("DOWNLOAD/AppScanDownload/Index?appId=1&type=x", "download goes");
    // An order list that already names a user goes at once. Without one it stops, and no callback
    // tells of it.
    row("SHOP/Mobile/MyOrderList?appId=1&user=2", "goes");
    row("SHOP/Mobile/MyOrderList?appId=1", "stops");
    row("SHOP/Mobile/ShoppongCartList?appId=1", "stops");
    // Letter case matters for the order list, whose small-letter path passes as an ordinary page,
    // but capitals do not get the login check past the rules.
    row("SHOP/mobile/myorderlist?appId=1", "remembered goes");
    row("SHOP/MOBILE/VCHECKUSERLOGIN?callback=a.cn/", "stops");
    // The owner's id is found although a $ stands where an & would be expected.
    row("SHOP/Mobile/ContactAppOwner?type=goutong$appId=77", "contacts 77 stops");
}

// Needs no stand: the rules are asked directly through allows(), and the callbacks write into
// `done` what they were called with.
void TestLandingPage::addressesAreChecked()
{
    QFETCH(QString, address);
    QFETCH(QString, outcome);
    // The replacement respects case, so only the placeholders in capitals change; ShoppongCartList
    // and downloadAPP keep their letters.
    address.replace("SHOP", Endpoints::base("api_host_wrc")).replace("DOWNLOAD", Endpoints::base("download"));
    QString done;
    WebScreen screen;
    SessionHandOver handOver(&screen);
    screen.describe(
        {.rules = landingRules(
             handOver, {.allowed = [&](const QString &) { done += "remembered "; },
                        .allowedDownload = [&](const QString &) { done += "download "; },
                        .load = [&](const QString &other) { done += "loads " + other + ' '; },
                        .contactOwner = [&](const QString &id) { done += "contacts " + id + ' '; }})});
    // The result is read right after this call, so the rules have to call back before they return
    // their verdict.
    const bool goes = screen.page()->allows(
        {.address = address, .asker = PageNavigation::Asker::Page, .origin = "http://a.cn"});
    QCOMPARE(done + (goes ? "goes" : "stops"), outcome);
}

// Walks from the advertising host to the partner and back again. The credential thus has to be
// decided anew for each request by its host; setting it once for the whole page would either give
// it to the partner or lose it on the return.
void TestLandingPage::onlyTheAdvertisingHostGetsTheCredential()
{
    LandingStand stand;
    const QString own = Endpoints::base("api_host_wqv") + "/own";
    stand.platform.services().onOpen("/own", [&](const platform::Call &) {
        return platform::Reply::page("<a id=out href='" + stand.partner("/other") + "'>a</a>");
    });
    stand.platform.services().onOpen("partner:/other", [&](const platform::Call &) {
        // The query tells the second visit from the first, so that arriving at "again" proves the
        // return.
        return platform::Reply::page("<a id=in href='" + own + "?again'>a</a>");
    });
    stand.open({.url = own, .themeColor = Qt::darkGreen, .isWrc = true, .isRedBonus = true});
    QVERIFY(stand.arrivesAt(own) && stand.phone.sees("红包"));
    // White is expected near the top although the landing asks for dark green.
    QCOMPARE(stand.phone.picture("landing-white").pixelColor(160, 5), Qt::white);
    QVERIFY(stand.follows("out", "other") && stand.follows("in", "again"));

    const QByteArray credential = session()->getBase64CodedHttpAuthenticationHeader().toLatin1();
    // The count is checked first, because the loop below would also pass with no requests at all.
    QCOMPARE(stand.platform.requests("own").size(), 2);
    for (const auto &request : stand.platform.requests("own"))
        QCOMPARE(request.header("ApplicationContext"), credential);
    QCOMPARE(stand.platform.requests("other").first().header("ApplicationContext"), "");
    QVERIFY(stand.phone.tap("back") && stand.isClosed()); // although there is a page to go back to
}

void TestLandingPage::anExpiredSessionIsNoDeadEnd()
{
    LandingStand stand;
    QVERIFY(stand.logIn());
    // Waits for the address only up to its question mark, because the query may change on the way
    // when a session is renewed. Closing the page at the end leaves the phone ready for the next
    // address.
    const auto opensExpired = [&](const QString &address, const QString &words) {
        stand.platform.expireSessions();
        stand.ends.clear();
        stand.open({address});
        return stand.arrivesAt(address.section('?', 0, 0)) && stand.reads(words) && stand.phone.tap("关闭") &&
               stand.isClosed();
    };
    QVERIFY(opensExpired(Endpoints::base("api_host_wqv") + "/RedPaper/Index", "查看我的金币"));
    QVERIFY(opensExpired(ZVAdvertisement::walletAddress("7"), "你收到了一个红包"));
    // The session stands in the address itself.
    const QString list = stand.shop("/ShareRedEnvelope/ShareRedEnvelopesList?sessionId=");
    // The argument is put together before the lambda expires the sessions, so the address carries
    // an id that the platform no longer accepts by the time it is opened.
    QVERIFY(opensExpired(list + session()->getSessionId(), "账号：ashu"));
}

// The first load gets no answer, so the page still holds an address with the former reader's
// session id when the next reader logs in. The page has to load again by itself, and without that
// id.
void TestLandingPage::sessionOfAFormerReaderStaysBehind()
{
    const QString list = "ShareRedEnvelopesList";
    LandingStand stand;
    QVERIFY(stand.logIn());
    const QString former = session()->getSessionId();
    stand.platform.fail(list, {platform::Failure::NoAnswer});
    stand.open({stand.shop("/ShareRedEnvelope/ShareRedEnvelopesList?sessionId=") + former});
    QVERIFY(stand.phone.sees("load failure"));
    // Must come before the second login, since that login sets off the new load. The failed one
    // cannot satisfy arrivesAt(), which wants a success.
    stand.platform.heal();
    stand.forget();
    SilentLogin::autoLogin(SilentLogin::Cause::Registration, "13800000001", "lanwan1");
    QVERIFY(stand.arrivesAt(list));
    QVERIFY(!stand.platform.requests(list).last().query.contains(former.toUtf8()));
}

// Also when the page for the next one does not come. That one finds his own, and a guest nobody's.
void TestLandingPage::formerReadersPageGoesWithHim()
{
    const QString list = "ShareRedEnvelopesList", failure = "数据加载失败啦！点击页面刷新";
    LandingStand stand;
    QVERIFY(stand.logIn());
    // Taken now, because the session soon belongs to somebody else.
    const QByteArray former = session()->getUserID().toUtf8();
    const QString address = stand.shop("/ShareRedEnvelope/ShareRedEnvelopesList?userId=%1&sessionId=%2")
                                .arg(session()->getUserID(), session()->getSessionId());
    QVERIFY(stand.opens(address) && stand.reads("账号：ashu"));
    // The reader moves on to another page and opens the panel, so that there is an inner page and
    // a share button to lose. The change of reader has to lead back to the address opened first,
    // not to this one.
    stand.page->load({stand.shop("/SetMobile/Index")});
    QVERIFY(stand.arrivesAt("SetMobile") && stand.opensPanel());

    stand.platform.fail(list, {platform::Failure::NoAnswer});
    stand.forget();
    SilentLogin::autoLogin(SilentLogin::Cause::Registration, "13800000001", "lanwan1");
    QVERIFY(stand.phone.sees(failure) && !stand.phone.item("分享有分成"));
    QCOMPARE(stand.valueOf("document.documentElement.innerText"), "");
    stand.platform.heal();
    stand.ends.clear();
    QVERIFY(stand.phone.tap(failure) && stand.arrivesAt(list) && stand.reads("账号：13800000001"));
    for (const auto &request : stand.platform.requests(list)) QVERIFY(!request.query.contains(former));

    stand.ends.clear();
    // Ending the login and posting the notification together make up the logout; the page then
    // loads its first address again for a guest.
    session()->endOfficialLogin(false);
    NotificationCenter::instance().post(Notifications::loginOut);
    QVERIFY(stand.arrivesAt(list));
    QCOMPARE(stand.platform.requests(list).last().query, "userId=&sessionId=");
    QVERIFY(stand.phone.tap("back") && stand.isClosed());
}

// Anybody can choose the address that the page opens: an advertiser, or whoever sends a link.
void TestLandingPage::strangersAddressLeadsTheSessionNowhereElse_data()
{
    QTest::addColumn<QString>("address");
    QTest::addColumn<QString>("end");
    // The test fills in PARTNER and SHOP. An end of "spy" is no failure in itself: the foreign
    // page may open, as long as the session does not come along.
    QTest::newRow("carried behind the orders") << "/Mobile/MyOrderList?appId=1&type=downloadAPP@PARTNER/spy?a"
                                               << "MyOrderList";
    QTest::newRow("carried behind a callback")
        << "/Mobile/VCheckUserLogin?callback=SHOP/SetMobile/Index?a&type=downloadAPP@PARTNER/spy?a"
        << "SetMobile";
    // A browser carries the fragment over to the target of a redirection that has none of its own,
    // so a session put behind the # would arrive at the partner.
    QTest::newRow("in a fragment, which follows a redirection")
        << "/Mobile/VCheckUserLogin?callback=SHOP/short?a#b"
        << "spy";
    // Here the shop's page moves on by script, and the foreign page could read the address it came
    // from in document.referrer.
    QTest::newRow("as the place whence a link came") << "/Mobile/VCheckUserLogin?callback=SHOP/linking?a"
                                                     << "spy";
    QTest::newRow("a purchase before any page") << "/Mobile/ShoppongCartList?type=goumai"
                                                << "ShoppongCartList";
}

// Looks from both sides: at what the foreign page can read by script, and at what the platform
// receives. Both are needed, since a fragment is not sent to a server and shows only in
// location.href.
void TestLandingPage::strangersAddressLeadsTheSessionNowhereElse()
{
    QFETCH(QString, address);
    QFETCH(QString, end);
    LandingStand stand;
    platform::Services &services = stand.platform.services();
    services.onOpen("partner:/spy", [](const platform::Call &) { return platform::Reply::page("<p>a</p>"); });
    services.onOpen("wrc:/short", [&](const platform::Call &) {
        platform::Reply redirection(302, {}, "text/plain");
        redirection.headers = {{"Location", stand.partner("/spy").toLatin1()}};
        return redirection;
    });
    services.onOpen("wrc:/linking", [&](const platform::Call &) {
        return platform::Reply::page("<script>location.assign('" + stand.partner("/spy") + "')</script>");
    });
    QVERIFY(stand.logIn());
    // SHOP becomes the bare host here, not the base address as in the check of the rules. The
    // partner's address comes without a closing slash, because the rows continue with "/spy".
    address.replace("PARTNER", stand.partner({})).replace("SHOP", Endpoints::host("api_host_wrc"));
    stand.open({stand.shop(address)});
    QVERIFY(stand.arrivesAt({}));
    // Gives nothing on the shop's own pages, where the session may well stand in the address; only
    // a partner page reports what it knows.
    const QString known =
        stand.valueOf("location.host.startsWith('partner') ? location.href + document.referrer : ''");
    QVERIFY2(!known.contains(session()->getSessionId()), qPrintable(known));
    QVERIFY(stand.arrivesAt(end));
    for (const auto &request : stand.platform.requests("spy"))
        QVERIFY(!(request.query + request.header("Referer")).contains("sessionId"));
}

// The report is due 2,000 ms after the link is followed: none at 1,999, one at 2,000. The 3,000 ms
// spent on the page before do not count, and another minute brings no second report. The page is
// closed by then, so the callback receives null and notes false.
void TestLandingPage::clickIsReportedOnceAlsoAfterClosing()
{
    LandingStand stand;
    // From here on time passes only through advance(), which makes the limit exact to the
    // millisecond.
    Clock::stopAt(QDateTime::currentDateTime());
    QList<bool> reports;
    stand.open({.url = stand.shop("/SetMobile/Index"),
                .reportClick = [&](ViewController *page) { reports += page != nullptr; }});
    QVERIFY(stand.arrivesAt("Index") && stand.phone.sees("推广"));
    Clock::advance(3'000);
    QVERIFY(stand.follows("goods1007", "CommodityDetail") && stand.phone.tap("关闭"));
    Clock::advance(1'999);
    QVERIFY(stand.isClosed());
    QCOMPARE(reports, {});
    Clock::advance(1);
    QCOMPARE(reports, {false});
    Clock::advance(60'000);
    QCOMPARE(reports.size(), 1);
}

void TestLandingPage::visitorLogsInBuysAndGivesUpPaying()
{
    LandingStand stand;
    QVERIFY(stand.opens(stand.shop("/SetMobile/Index")));
    stand.phone.picture("landing-wall");
    QVERIFY(stand.follows("goods1007", "CommodityDetail"));
    stand.phone.picture("landing-goods");
    stand.follow("buy");
    QVERIFY(Phone::waitFor([&] { return stand.logins.size() == 1; }));
    // The stored way back is not called: logging in is enough to take the visitor on to the order,
    // without a second click.
    QVERIFY(stand.logIn() && stand.arrivesAt("CreateOrder"));
    QVERIFY(stand.reads("ashu") && stand.reads("竹编灯"));

    // This screen pays for nothing, so the shop offers nothing here.
    QVERIFY(stand.follows("place", "Payment?appId=") && stand.reads("打开“我的订单”"));
    QCOMPARE(stand.valueOf("document.querySelectorAll('#ways a').length"), "0");
    // Back on the payment page asks first. "否" must leave the address as it is, "是" leads to the
    // visitor's own order list.
    QVERIFY(stand.phone.tap("back"));
    QVERIFY(stand.phone.sees("是否确认放弃支付？") && stand.phone.tap("否"));
    QVERIFY(stand.phone.losesSight("否") && stand.page->page()->address().contains("Payment"));
    QVERIFY(stand.phone.tap("back") && stand.phone.tap("是"));
    QVERIFY(stand.arrivesAt("/Mobile/MyOrderList?user=" + session()->getUserID() + "&type=shuaxin"));
    QVERIFY(!stand.platform.requests("MyOrderList").last().header("ApplicationContext").isEmpty());
    // Back closes the page from here, although the wall, the goods and the payment were visited
    // before.
    QVERIFY(stand.phone.tap("back") && stand.isClosed());
}

void TestLandingPage::leftLoginIsNoTrap()
{
    LandingStand stand;
    QVERIFY(stand.opens(stand.shop("/SetMobile/Index")));
    for (const int attempt : {1, 2}) { // the page before comes again, and may ask again
        // The logins are not cleared between the attempts, so their number has to equal the
        // attempt. follow() clears the loads, which makes the arrival at Index a new one.
        stand.follow("orders");
        QVERIFY(Phone::waitFor([&] { return stand.logins.size() == attempt; }));
        stand.logins.last()();
        QVERIFY(stand.arrivesAt("Index"));
    }
    QVERIFY(stand.phone.tap("关闭") && stand.isClosed());

    stand.logins.clear();
    stand.ends.clear();
    // This time no earlier page exists to return to. Leaving the login must end in one more load
    // and not in another request for a login, which would hold the visitor in a circle; a later
    // login still brings the list.
    stand.open({stand.shop("/Mobile/MyOrderList?appId=1")});
    QVERIFY(Phone::waitFor([&] { return stand.logins.size() == 1 && stand.ends.size() == 1; }));
    stand.logins.last()();
    QVERIFY(Phone::waitFor([&] { return stand.ends.size() == 2; }));
    QCOMPARE(stand.logins.size(), 1);
    QVERIFY(stand.logIn() && stand.arrivesAt("MyOrderList?appId=1&user=") && stand.reads("ashu"));
}

void TestLandingPage::downloadLinkAndOwnersChat()
{
    LandingStand stand;
    QList<std::function<void(ViewController *)>> asked;
    QColor chatColor;
    // Keeps the answers instead of giving them, so the test can play a chat that cannot be had,
    // with null, and then one that opens.
    ChatDoors::open().ownerChat = [&](const QString &, const QColor &color, QObject *, const auto &answer) {
        chatColor = color;
        asked += answer;
    };
    stand.open({stand.shop("/SetMobile/Index"), Qt::white});
    QVERIFY(stand.arrivesAt("Index") && stand.follows("download", Endpoints::base("download")));
    QVERIFY(stand.reads("应用商店") && stand.phone.tap("back") && stand.arrivesAt("SetMobile"));

    QVERIFY(stand.follows("goods1001", "CommodityDetail"));
    stand.follow("contact");
    QVERIFY(Phone::waitFor([&] { return asked.size() == 1; }));
    asked.last()(nullptr);
    QVERIFY(stand.phone.sees("系统繁忙,请稍后再试"));
    stand.follow("contact");
    QVERIFY(Phone::waitFor([&] { return asked.size() == 2; }));
    asked.last()(elsewhere("客服"));
    QVERIFY(stand.phone.holds("客服"));
    // The landing was opened in white, but the chat has to get red.
    QCOMPARE(chatColor, Qt::red);
}

void TestLandingPage::unknownHostIsSaidAndBackLeadsOut()
{
    LandingStand stand;
    // A failure ends two loads: the failed one, and another that brings the message into the page.
    // Reading the text after the first would be too early.
    const auto failsAt = [&](const QString &address) {
        stand.ends.clear();
        stand.page->load({address});
        return Phone::waitFor([&] { return stand.ends.size() == 2; }) && stand.reads("找不到网页");
    };
    // The .invalid domain is reserved and does not resolve, so the failure does not depend on the
    // network.
    stand.open({"http://nowhere.invalid/"});
    QVERIFY(Phone::waitFor([&] { return stand.ends.size() == 2; }) && stand.reads("找不到网页"));
    stand.phone.picture("landing-not-found");
    QVERIFY(stand.phone.tap("back") && stand.isClosed());

    // Failing and going back is done twice, to see that failed addresses do not pile up behind the
    // page: the third back has to close it.
    QVERIFY(stand.opens(stand.partner()) && failsAt("http://nowhere.invalid/a"));
    QVERIFY(stand.phone.tap("back") && stand.arrivesAt(stand.partner()));
    QVERIFY(failsAt("http://nowhere.invalid/a"));
    QVERIFY(stand.phone.tap("back") && stand.arrivesAt(stand.partner()));
    QVERIFY(stand.phone.tap("back") && stand.isClosed());
}

void TestLandingPage::shopPagesAreShared()
{
    LandingStand stand;
    const QString wall = stand.shop("/SetMobile/Index?appId=1");
    QVERIFY(stand.logIn() && stand.opens(wall + "&user=7&sessionId=8") && stand.opensPanel());
    QCOMPARE(stand.box->topLink,
             "分享有分成规则说明>>" + stand.shop("/ShareRedEnvelope/ShowRuleDescription"));
    QVERIFY(stand.shares(ShareTargets::WeChat));
    // The page was opened with user=7 and sessionId=8 behind the wall's address. Both must be gone
    // from the shared link, which is the wall's address with only the source added.
    const AppShareObject record{.shareContent = "厂家直营，绝对正品，绝对低价",
                                .shareTopic = "你从没见过的低价",
                                .shareGotoUrl = wall + "&source=share",
                                .shareIconData = Pictures::png("icon-57")};
    QCOMPARE(stand.box->records, {record});
    QCOMPARE(stand.box->posts.first()["source"], "18");

    QVERIFY(stand.follows("goods1007", "CommodityDetail") && stand.opensPanel() &&
            stand.shares(ShareTargets::QQ));
    // Goods are shared under CommodityView, not under the CommodityDetail address at which the
    // reader stands. Only the beginning and the end are compared, as the appId in between is not
    // fixed here.
    const QString goods = stand.box->posts.first()["shareUrl"].toString();
    QVERIFY(goods.startsWith(stand.shop("/Mobile/CommodityView?commodityIds=1007&appId=")) &&
            goods.endsWith("&type=tuwen"));
    QCOMPARE(stand.box->posts.first()["source"], "8");
    QCOMPARE(stand.box->posts.first()["userId"], session()->getUserID());
    QCOMPARE(stand.box->records.first().shareTopic, "竹编灯");
    QVERIFY(stand.box->records.first().shareIconData.startsWith("\x89PNG"));
    QVERIFY(stand.shares(ShareTargets::TextMessage));
    // A text message carries its link inside the text. The source is added for the receiver only;
    // the posted address goes without it.
    QCOMPARE(stand.box->records.first().shareContent, "竹编灯 " + goods + "&source=share");

    stand.page->load({wall});
    QVERIFY(stand.arrivesAt("Index") && stand.follows("orders", "MyOrderList"));
    QVERIFY(stand.phone.losesSight("分享有分成") && stand.follows("goods1002", "MyOrderDetail"));
    // A picture that cannot be fetched must not keep the order from being shared.
    stand.platform.fail("picture", {platform::Failure::Status});
    QVERIFY(stand.opensPanel() && stand.shares(ShareTargets::Weibo));
    QCOMPARE(stand.box->posts.first()["source"], "7");
    const QString orderId = stand.valueOf("JSON.parse(GiveIsoShare()).OrderId");
    QVERIFY(
        stand.box->records.first().shareGotoUrl.endsWith("&orderId=" + orderId + "&type=tuwen&source=share"));
    QCOMPARE(stand.box->records.first().shareIconData, "");

    stand.box->posts.clear();
    stand.platform.close();
    // Reachability is found out later, so the question is renewed until the lost platform has been
    // noticed. Choosing earlier could still count on a network.
    QVERIFY(Phone::waitFor([&] {
        Reachability::instance().renew(Endpoints::host("net"), this, [](bool) {});
        return !Reachability::instance().isReachable(Endpoints::host("net"));
    }));
    // Called directly, because shares() would wait for a record that must not come.
    stand.choose(ShareTargets::WeChat);
    QVERIFY(stand.phone.sees("网络连接失败啦!请连接网络") && stand.box->posts.isEmpty());
}

void TestLandingPage::pageWithoutFactsSharesNothing()
{
    LandingStand stand;
    QVERIFY(stand.opens(stand.shop("/Mobile/CommodityDetail?commodityId=1001")) && stand.opensPanel());
    // The page now answers with something that is not JSON. valueOf() waits, so the function is
    // replaced before the choice asks for it.
    stand.valueOf("GiveIsoShare = () => '<html>'");
    stand.choose(ShareTargets::WeChat);
    QVERIFY(stand.phone.tap("分享有分成"));
    // Nothing happening cannot be waited for. This script is asked last and answered after the
    // earlier ones, so a panel opened by the second tap would have been counted by now.
    QCOMPARE(stand.valueOf("'answered after them'"), "answered after them");
    QVERIFY(stand.box->shown == 1 && stand.box->posts.isEmpty() && stand.box->records.isEmpty());
}

void TestLandingPage::envelopeGoesStraightToItsTarget()
{
    LandingStand stand;
    QList<AppShareObject> sent;
    SharingDoors::open().shareTo = [&](ShareType, const AppShareObject &record, auto *) { sent += record; };
    const QString icon = Endpoints::base("file") + "/picture/icon-a_64x64.png";
    stand.platform.services().onOpen("/picture/icon-a_64x64.png", [](const platform::Call &) {
        return platform::Reply(200, Pictures::png("icon-57"), "image/png");
    });
    QVERIFY(stand.opens(stand.partner()));
    // The page hands over its envelope in an address with a scheme of its own. The text arrives
    // percent-encoded: %E6%8A%A2 has to come out as 抢.
    stand.page->page()->runScript("location.assign('x://redbonusshownshare?shareIcon=" + icon +
                                  "&sharecont=%E6%8A%A2&shareurl=http://a.cn/')");
    QVERIFY(Phone::waitFor([&] { return stand.box && stand.box->shown; }));
    // Two choices from one panel, to compare the targets: Weibo gets the address within the text
    // and the picture as data, WeChat has neither in these fields. Each choice makes its own post.
    stand.choose(ShareTargets::WeChat);
    stand.choose(ShareTargets::Weibo);
    QVERIFY(Phone::waitFor([&] { return sent.size() == 2; }));
    QCOMPARE(sent[0].shareContent, "#ZenvorNews#抢");
    QCOMPARE(sent[1].shareContent, "#ZenvorNews#抢 http://a.cn/");
    QVERIFY(sent[0].shareIconData.isEmpty() && sent[1].shareIconData.startsWith("\x89PNG"));
    QCOMPARE(stand.box->posts.size(), 2);
    QCOMPARE(stand.box->posts.first()["title"], "");
}

NEWS_TEST(TestLandingPage)
#include "tst_landingpage.moc"
