/*
 * Puts a live web screen before a local site and checks what the reader then sees: waiting sign,
 * failure notice, way back, alerts and sharing. Each test builds its own WebStand, describes the
 * screen through show(), and steers it with loads, taps and scripts. The flags isBroken and
 * isSilent change how the site answers from that moment on, while ends gathers how loads ended, so
 * tests clear it before the step whose failure they await. Loads run on their own time, which is
 * why checks follow a wait. A closed screen shows itself by web.screen turning null.
 */
#include "WebStand.h"

#include <core/web/bridges/PageShare.h>
#include <core/web/bridges/ShopPage.h>
#include <kit/web/WebProfile.h>

// What a description makes of a web screen.
class TestWebScreen : public NewsTest
{
    Q_OBJECT
private Q_SLOTS:
    void waitingSignShowsAsDescribed_data();
    void waitingSignShowsAsDescribed();
    void pictureThatNeverComesHidesNoPage_data();
    void pictureThatNeverComesHidesNoPage();
    void colourAndRoomAreTheScreens();
    void refusedAddressIsNoFailure();
    void failedLoadIsRepeatedAndThenOffered();
    void failureAlertClosesTheScreen();
    void backRulesGoBeforeTheHistory();
    void wayBackThatFailsIsNoTrap_data();
    void wayBackThatFailsIsNoTrap();
    void silentPageHoldsNobody();
    void newWayThatFailsClosesNothing_data();
    void newWayThatFailsClosesNothing();
    void restlessPageHoldsNobody();
    void credentialStaysWithItsHost();
    void expiredSessionIsRenewedBeforeAPageIsTold();
    void noScriptAsksAgainAndAgainToDial();
    void shopPageIsKnownBeforeTheScreenWorksOnIt();
};

void TestWebScreen::waitingSignShowsAsDescribed_data()
{
    QTest::addColumn<WebWaiting::Sign>("sign");
    QTest::newRow("never") << WebWaiting::Never;
    QTest::newRow("first load") << WebWaiting::FirstLoad;
    QTest::newRow("each load") << WebWaiting::EachLoad;
}

void TestWebScreen::waitingSignShowsAsDescribed()
{
    QFETCH(WebWaiting::Sign, sign);
    WebStand web;
    web.show({.start = PageRequest{web.own("slow")}, .waiting = {sign}});
    // The sign can be judged only while a load is under way, so the test first waits for one.
    QVERIFY(Phone::waitFor([&] { return web.screen->page()->isLoading(); }));
    // On the first load FirstLoad and EachLoad look alike; only Never differs.
    QCOMPARE(web.screen->isWaiting(), sign != WebWaiting::Never);
    QVERIFY(web.opens(web.own("a")) && !web.screen->isWaiting());

    web.screen->load({web.own("slow2")});
    QVERIFY(Phone::waitFor([&] { return web.screen->page()->isLoading(); }));
    // The second load tells the other two apart: FirstLoad gave true above and must give false
    // here, while EachLoad gives true both times.
    QCOMPARE(web.screen->isWaiting(), sign == WebWaiting::EachLoad);
    if (sign == WebWaiting::EachLoad) QVERIFY(web.phone.sees("加载中..."));
    // Back may end the load or close the whole screen, so the null check must stand before
    // isWaiting() is called.
    QVERIFY(web.phone.tap("back") && Phone::waitFor([&] { return !web.screen || !web.screen->isWaiting(); }));
}

// Never has no row here, because the test demands a waiting sign right after the retry.
void TestWebScreen::pictureThatNeverComesHidesNoPage_data()
{
    QTest::addColumn<WebWaiting::Sign>("sign");
    QTest::newRow("first load") << WebWaiting::FirstLoad;
    QTest::newRow("each load") << WebWaiting::EachLoad;
}

void TestWebScreen::pictureThatNeverComesHidesNoPage()
{
    QFETCH(WebWaiting::Sign, sign);
    WebStand web;
    // The first try must fail so that the failure notice covers the page; the site is healed only
    // just before the tap that tries again.
    web.isBroken = true;
    web.show({.start = PageRequest{web.own("unfinished")},
              .waiting = {sign},
              .failure = {WebFailure::TapToRetry}});
    QVERIFY(web.phone.sees("load failure"));
    web.isBroken = false;
    QVERIFY(web.phone.tap("load failure") && web.screen->isWaiting());
    QVERIFY(web.phone.losesSight("加载中...") && web.phone.losesSight("load failure"));
    // The load is still running, yet neither sign nor notice may lie over the page. Hiding the
    // sign only at the end of a load would therefore fail here.
    QVERIFY(web.screen->page()->isLoading() && !web.screen->isWaiting() && !web.screen->hasFailed());
}

void TestWebScreen::colourAndRoomAreTheScreens()
{
    WebStand web;
    web.show({.color = Qt::white, .bottomRoom = 49});
    QVERIFY(web.phone.holds("web page") && web.screen->nav()->isWhite());
    // Measured while a room of 49 is kept free below the page. With the room set to 0 the page
    // must grow by exactly those 49, neither more nor less.
    const double height = web.phone.item("web page")->height();
    web.screen->setBottomRoom(0);
    QCOMPARE(web.phone.item("web page")->height(), height + 49);
}

void TestWebScreen::refusedAddressIsNoFailure()
{
    WebStand web;
    web.show({.start = PageRequest{web.own("command")},
              .waiting = {WebWaiting::FirstLoad},
              .failure = {WebFailure::TapToRetry},
              .rules = {web.witness(), {Address::pathEndsWith("/command")}}});
    // A refused address still brings an entry in ends. Without this wait the checks below could
    // pass merely because nothing had happened yet.
    QVERIFY(Phone::waitFor([&] { return !web.ends.isEmpty(); }));
    QVERIFY(!web.screen->isWaiting() && !web.screen->hasFailed());
    QVERIFY(web.opens(web.own("a")) && web.asksFor(web.own("command")));
    QCOMPARE(web.valueOf("location.pathname"), "/a");
    // No request for the address was recorded, so the rule has to act before anything is sent,
    // both for the start address and when a page asks for it.
    QVERIFY(!web.screen->hasFailed() && web.requestsWith("/command").isEmpty());
}

void TestWebScreen::failedLoadIsRepeatedAndThenOffered()
{
    WebStand web;
    int unloaded = 0;
    web.isBroken = true;
    web.show({.start = PageRequest{web.own("a")},
              .failure = {.face = WebFailure::TapToRetry,
                          .text = "请检查您的网络，重新加载吧",
                          .button = "重新加载",
                          .retries = 2},
              .afterNoLoad = [&](const LoadEnd &) { ++unloaded; }});
    QVERIFY(web.phone.sees("重新加载"));
    web.phone.picture("web-screen-failed");
    // One first try and two repeats make 3 failed loads, and afterNoLoad hears of each one, not
    // just of the last.
    QCOMPARE(unloaded, 3);

    web.isBroken = false;
    QVERIFY(web.phone.tap("重新加载") && web.arrivesAt(web.own("a")) && web.phone.losesSight("重新加载"));
    web.isBroken = true;
    web.screen->load({web.own("b")});
    QVERIFY(web.phone.sees("重新加载"));
    // A new load starts with a fresh count of repeats: 3 from before plus 1 + 2 for this address
    // make 6. The successful retry in between adds nothing.
    QCOMPARE(unloaded, 6);
}

void TestWebScreen::failureAlertClosesTheScreen()
{
    WebStand web;
    // The timeout is shorter than the slow page needs, so the load ends as TimedOut without the
    // site being broken.
    web.show({.bar = WebBar::DoneFirst,
              .start = PageRequest{.address = web.own("slow"), .timeout = 50},
              .failure = {.face = WebFailure::AlertAndClose, .text = "网页加载失败", .button = "确定"}});
    QVERIFY(web.phone.sees("网页加载失败"));
    QCOMPARE(web.ends.last().reason, LoadEnd::TimedOut);
    web.screen->load({"file:///etc/hosts"}); // no second alert
    QVERIFY(web.phone.tap("确定") && Phone::waitFor([&] { return !web.screen; }));
    // One tap has to be enough. If the load of the file address had brought an alert of its own,
    // it would still be current here.
    QVERIFY(!Alert::current() && web.phone.sees("首页"));
}

void TestWebScreen::backRulesGoBeforeTheHistory()
{
    WebStand web;
    int questions = 0;
    web.show({.backRules = {{Address::pathEndsWith("/payment"), [&] { ++questions; }}}});
    QVERIFY(web.opens(web.own("list")) && web.opens(web.own("goods")) && web.opens(web.own("payment")));
    QVERIFY(web.phone.tap("back"));
    // The rule ran instead of a step through the history, and as it only counts, the screen still
    // stands on the payment page.
    QCOMPARE(questions, 1);
    // stepBack() has to pass the rules by. Were they asked again, the counter would rise and the
    // goods page would never come.
    web.screen->stepBack();
    QVERIFY(web.arrivesAt(web.own("goods")));
    QVERIFY(web.phone.tap("back") && web.arrivesAt(web.own("list")));
    // The list is the first page of the history, so back has nowhere to go within the screen and
    // closes it.
    QVERIFY(web.phone.tap("back") && Phone::waitFor([&] { return !web.screen; }));
}

// The orders page matches the back rule, which loads the list anew; the detail page matches none
// and goes back through the history. Both ways must cope with a failure.
void TestWebScreen::wayBackThatFailsIsNoTrap_data()
{
    QTest::addColumn<QString>("page");
    QTest::newRow("through the history") << "detail";
    QTest::newRow("to where a rule leads") << "orders";
}

void TestWebScreen::wayBackThatFailsIsNoTrap()
{
    QFETCH(QString, page);
    WebStand web;
    const auto fails = [&] {
        return Phone::waitFor([&] { return !web.ends.isEmpty() && web.ends.last().failed(); });
    };
    // web.screen is still null at this point. The lambda reads it only when the rule runs, which
    // is after show().
    const auto toList = [&] { web.screen->load({web.own("list")}); };
    web.show({.backRules = {{Address::pathEndsWith("/orders"), toList}}});
    // With a cache, a step back could be served without asking the site, and then it would not
    // fail although the site is broken.
    WebProfile::switchCacheOff();
    // Round one fails a step back and heals the site, so that the pages of round two can open.
    // Round two leaves the site broken, and the tap after the loop must then close the screen
    // instead of trying the same failing step for ever.
    for (const bool isLeft : {false, true}) {
        QVERIFY(web.opens(web.own("list")) && web.opens(web.own(page)));
        web.isBroken = true;
        // Cleared before the tap, so that fails() judges only the load which the tap sets off.
        web.ends.clear();
        QVERIFY(web.phone.tap("back") && fails() && web.screen);
        web.isBroken = isLeft; // once a page has come, back leads through the history again
    }
    QVERIFY(web.phone.tap("back") && Phone::waitFor([&] { return !web.screen; }));
}

void TestWebScreen::silentPageHoldsNobody()
{
    WebStand web;
    web.show({});
    const auto follows = [&](const QString &path) {
        web.ends.clear();
        // The trailing ", 0" lets the script yield a plain number instead of the function just
        // assigned.
        web.valueOf("document.onclick = () => location.href = '/" + path + "', 0");
        return Phone::waitFor([&] {
            // The click is repeated with each check until the request is seen, since a single one
            // might come before the page listens.
            QTest::mouseClick(web.phone.view(), Qt::LeftButton, {}, {160, 300});
            return !web.requestsWith("/" + path.toUtf8()).isEmpty();
        });
    };
    QVERIFY(web.opens(web.own("list")));
    for (const char *page : {"goods", "detail"}) QVERIFY(follows(page) && web.arrivesAt(web.own(page)));
    WebProfile::switchCacheOff();
    web.isSilent = true;
    // Only the request is awaited here, not an arrival, because the silent site will not answer
    // it.
    QVERIFY(follows("payment"));
    // Its progress is the last thing that the web view reports when a step sets out.
    const auto hasSetOut = [&] { return !web.screen || web.screen->page()->progress() > 0; };
    // The history holds list, goods and detail, with payment still under way. Three taps must lead
    // out although no step back is ever answered. A tap waits only until the step has set out or
    // the screen is gone.
    for (int pages = 3; pages > 0; --pages) QVERIFY(web.phone.tap("back") && Phone::waitFor(hasSetOut));
    QVERIFY(Phone::waitFor([&] { return !web.screen; }));
}

// An empty script stands for the reader's own retry(), which the test calls on the screen instead
// of running a script.
void TestWebScreen::newWayThatFailsClosesNothing_data()
{
    QTest::addColumn<QString>("script");
    QTest::newRow("to another page") << "location.href = '/goods'";
    QTest::newRow("to the same page") << "location.reload()";
    QTest::newRow("the reader's") << "";
}

// A step within a page ends no load, so the screen never hears that it is over.
void TestWebScreen::newWayThatFailsClosesNothing()
{
    QFETCH(QString, script);
    WebStand web;
    web.show({});
    QVERIFY(web.opens(web.own("list")) && web.opens(web.own("detail")));
    const auto part = [&] { return web.valueOf("location.hash").toString(); };
    web.valueOf("document.onclick = () => location.hash = '#part', 0");
    QVERIFY(Phone::waitFor([&] {
        QTest::mouseClick(web.phone.view(), Qt::LeftButton, {}, {160, 300});
        return part() == "#part";
    }));
    QVERIFY(web.phone.tap("back") && Phone::waitFor([&] { return part().isEmpty(); }));

    web.isBroken = true;
    web.ends.clear();
    script.isEmpty() ? web.screen->retry() : web.screen->page()->runScript(script);
    QVERIFY(Phone::waitFor([&] { return !web.ends.isEmpty() && web.ends.last().failed(); }));
    web.isBroken = false;
    // What failed was a way forward, not the step back taken within the page before it. Back must
    // therefore reach the list, whereas after a failed step back it closes the screen.
    QVERIFY(web.phone.tap("back") && web.arrivesAt(web.own("list")));
}

void TestWebScreen::restlessPageHoldsNobody()
{
    WebStand web;
    web.show({});
    QVERIFY(web.opens(web.own("list")) && web.opens(web.own("detail")));
    WebProfile::switchCacheOff();
    web.isBroken = true;
    web.ends.clear();
    // The random number gives each address a new path, and the page sets off again every 300 ms,
    // so a new load may begin at any time around a tap.
    web.valueOf("setInterval(() => location.href = '/goods' + Math.random(), 300), 0");
    for (int tap = 0; tap < 2; ++tap) {
        // At least two failures must have come before each tap, so that the page's own restarts
        // are surely in play.
        QVERIFY(Phone::waitFor([&] { return std::ranges::count_if(web.ends, &LoadEnd::failed) > 1; }));
        web.ends.clear();
        QVERIFY(web.phone.tap("back"));
    }
    QVERIFY(Phone::waitFor([&] { return !web.screen; }));
}

void TestWebScreen::credentialStaysWithItsHost()
{
    WebStand web;
    QVERIFY(web.launch());
    // Both hosts are named as entitled to the credential, yet it must not travel along when the
    // way leads from one to the other.
    web.show({.start = PageRequest{web.own("a")},
              .hostsWithCredential = {QUrl(web.own()).authority(), QUrl(web.foreign()).authority()},
              .rules = {web.witness()}});
    QVERIFY(web.arrivesAt(web.own("a")));
    QVERIFY(web.asksFor(web.own("go?" + web.foreign("b"))) && web.arrivesAt(web.foreign("b")));
    // Requests are picked by the text of the header itself, so the count shows who was really
    // told: /a and /go?, but not the foreign page reached through the latter.
    const QList<QByteArray> told =
        web.requestsWith(session()->getBase64CodedHttpAuthenticationHeader().toLatin1());
    QCOMPARE(told.size(), 2);
    QVERIFY(told[0].startsWith("GET /a ") && told[1].startsWith("GET /go?"));
}

void TestWebScreen::expiredSessionIsRenewedBeforeAPageIsTold()
{
    WebStand web;
    QVERIFY(web.launch());
    // The id is read at each call, so the same lambda gives another address once the session has
    // been renewed.
    const auto identified = [&] { return web.own("a?sessionId=" + session()->getSessionId()); };
    const auto sessionsSeen = [&] {
        QSet<QByteArray> seen;
        // Takes the second word of the request line: "GET /a?sessionId=X HTTP/1.1" gives
        // "/a?sessionId=X". In a set, repeated tries with one id count once.
        for (const QByteArray &request : web.site.requests())
            if (request.contains("GET /a?")) seen += request.split(' ')[1];
        return seen.size();
    };
    web.platform.expireSessions();
    web.isBroken = true;
    // The start is a function, so that its address can be made after the renewal. A ready
    // PageRequest would hold the expired id.
    web.show({.start = [&] { return PageRequest{identified()}; }});
    QVERIFY(web.phone.sees("load failure")); // with another try, though the description asks for none
    QCOMPARE(web.platform.requests("login").size(), 1);
    // One id seen means that the expired one never reached the page, not even in a try that
    // failed.
    QCOMPARE(sessionsSeen(), 1);

    web.platform.expireSessions();
    web.isBroken = false;
    QVERIFY(web.phone.tap("load failure") && web.phone.losesSight("load failure"));
    QVERIFY(web.arrivesAt(identified()));
    // The session ran out again while the notice stood, so the tap must renew it before it loads:
    // a second login and a second id.
    QCOMPARE(web.platform.requests("login").size(), 2);
    QCOMPARE(sessionsSeen(), 2);

    // What stands is not covered when a later page fails.
    web.isBroken = true;
    web.ends.clear();
    web.screen->load({web.own("b")});
    QVERIFY(Phone::waitFor([&] { return !web.ends.isEmpty() && !web.screen->isWaiting(); }));
    QVERIFY(!web.screen->hasFailed());

    // But nothing stands when a server hangs up, or is ill without a word.
    web.isBroken = false;
    web.platform.fail("gone", {platform::Failure::NoAnswer});
    web.screen->load({Endpoints::base("news") + "/gone"});
    QVERIFY(web.phone.sees("load failure") && web.opens(web.own("a")));
    web.screen->load({web.own("ill")});
    QVERIFY(web.phone.sees("load failure") && web.phone.tap("back") && web.phone.losesSight("load failure"));
    QVERIFY(web.phone.holds("web page"));
}

// It would lie over the screen's own buttons for ever.
void TestWebScreen::noScriptAsksAgainAndAgainToDial()
{
    WebStand web;
    web.show({});
    QVERIFY(web.opens(web.foreign("a")));
    web.valueOf("let asked = 0; setInterval(() => { ++asked; location = 'tel:110' }, 10); 0");
    QVERIFY(web.phone.sees("呼叫") && web.phone.tap("取消"));
    // The count is taken after the refusal. Only when it has risen by more than 5 is it certain
    // that the page went on asking, and only then does the missing alert prove anything.
    const int asked = web.valueOf("asked").toInt();
    QVERIFY(Phone::waitFor([&] { return web.valueOf("asked").toInt() > asked + 5; }));
    QVERIFY(!Alert::current() && web.phone.tap("back"));
}

void TestWebScreen::shopPageIsKnownBeforeTheScreenWorksOnIt()
{
    struct Shop : ZVGCallBackDelegate
    {
        void showShareWithWebView(WebPage *, const ShopPage &page) override { told += page.shareURL; }
        void hiddenShareWithWebView(WebPage *) override { told += "hide"; }
        QStringList told;
    } shop;
    WebStand web;
    web.show({.afterLoad = [&](const QString &) { shop.told += "loaded"; }});
    const ZVGWebViewDelegate proxy(web.screen->page(), &shop);
    QVERIFY(web.opens(web.own("a")) && web.opens(web.own("Mobile/CommodityDetail?id=1&user=2")));
    // For each page the delegate hears first whether it can be shared, and afterLoad follows. The
    // first is no shop page and gives "hide"; the second gives its address without the user
    // parameter.
    QCOMPARE(shop.told, QStringList({"hide", "loaded", web.own("Mobile/CommodityDetail?id=1"), "loaded"}));

    const auto shared = [&](const QString &answer) {
        if (!answer.isEmpty()) web.valueOf("window.GiveIsoShare = () => " + answer + ", 0");
        // The outer optional tells whether read() has answered at all, the inner one whether the
        // answer held any facts.
        std::optional<std::optional<QJsonObject>> given;
        PageShare::read(web.screen->page(), &web, [&](const auto &facts) { given.emplace(facts); });
        return Phone::waitFor([&] { return given.has_value(); }) && *given ? (*given)->keys().join(u' ')
                                                                           : u"nothing"_s;
    };
    QCOMPARE(shared({}), "nothing");
    // Valid JSON is not enough: a list has no named facts and counts as no answer.
    QCOMPARE(shared("'[1]'"), "nothing");
    QCOMPARE(shared("JSON.stringify({OrderId: 7, Pic: 'http://a/b.png'})"), "OrderId Pic");
    // Only the picture with a file address is dropped; the order number beside it stays.
    QCOMPARE(shared("JSON.stringify({OrderId: 7, Pic: 'file:///etc/hosts'})"), "OrderId");

    // A stranger's page answers while it is still loading, and the address is still the shop's.
    web.screen->page()->runScript("location.assign('" + web.foreign("talks") + "')");
    QVERIFY(Phone::waitFor([&] { return web.valueOf("location.pathname") == "/talks"; }));
    QCOMPARE(web.screen->page()->address(), web.own("Mobile/CommodityDetail?id=1&user=2"));
    QCOMPARE(shared({}), "nothing");
    QVERIFY(web.opens(web.foreign("a")));
    // An answer of the same kind gave facts on the shop's page. Here the host alone makes the
    // difference.
    QCOMPARE(shared("JSON.stringify({OrderId: 7})"), "nothing");
}

NEWS_TEST(TestWebScreen)
#include "tst_webscreen.moc"
