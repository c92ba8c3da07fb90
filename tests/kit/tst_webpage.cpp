/*
 * Drives a WebPage through real loads, scripts, taps and dialogs, and checks what it reports to
 * the app. Most tests take the same path: a Peer answers the requests, the page is told what to
 * load, one of the Places takes it as controller, and outcome() waits for the end of the load.
 * After that ask() reads the state from within the document, and the requests kept by the Peer
 * show what was fetched, how often and with which headers. Two tests stop the shared Clock, and
 * cleanup() hands it an empty time after each test.
 */
#include "PagePlaces.h"
#include "Peer.h"
#include "Phone.h"
#include "SelfSigned.h"
#include "TestMain.h"

#include <QClipboard>
#include <QSignalSpy>
#include <QSslKey>
#include <QSslServer>
#include <QTimer>
#include <csignal>
#include <kit/device/Keyboard.h>
#include <kit/device/OutsideApps.h>
#include <kit/dialogs/Alert.h>
#include <kit/web/WebPage.h>

namespace {

// Body and title go in unescaped, so a test can pass markup and scripts. An empty title gives an
// empty title element, which is not the same as leaving out the argument.
QByteArray html(const QByteArray &body, const QByteArray &title = "T")
{
    return "<!DOCTYPE html><title>" + title + "</title><body>" + body;
}

// A server that people cannot trust.
std::unique_ptr<QSslServer> impostor()
{
    // The certificate and the key both come from the same PEM data: each constructor picks its own
    // block. The key must be an elliptic curve key, as the algorithm is named.
    auto server = std::make_unique<QSslServer>();
    QSslConfiguration configuration = QSslConfiguration::defaultConfiguration();
    configuration.setLocalCertificate(QSslCertificate(selfSigned));
    configuration.setPrivateKey(QSslKey(selfSigned, QSsl::Ec));
    server->setSslConfiguration(configuration);
    // Without a port the system picks a free one, so the caller has to ask serverPort() for it.
    server->listen(QHostAddress::LocalHost);
    // QSslServer queues a connection once its handshake is done, so the page is written only to a
    // client that accepted the certificate. The lambda keeps the plain pointer because the
    // unique_ptr moves to the caller; the server is also the context, so the connection goes when
    // it does.
    QObject::connect(server.get(), &QTcpServer::pendingConnectionAvailable, server.get(),
                     [server = server.get()] {
                         QTcpSocket *socket = server->nextPendingConnection();
                         QObject::connect(socket, &QTcpSocket::readyRead, socket,
                                          [socket] { socket->write(Peer::page("your password?")); });
                     });
    return server;
}

} // namespace

// Qt Test runs each private slot as a test, except cleanup() and those ending in _data, which fill
// the rows for the test of the same name. Addresses that would leave the app are recorded before
// each test on, and are read through OutsideApps::opened().
class TestWebPage : public NewsTest
{
    Q_OBJECT
    void beforeEach() override { OutsideApps::recordOnly(); }

private Q_SLOTS:
    // Runs after a failed test and after each data row too, so a time that one test has stopped
    // does not reach the next.
    void cleanup() { Clock::stopAt({}); }
    void rulesSeeLinksAsThePageWroteThem();
    void refusedLinkIsNoLoad();
    void longTextIsShownWhole();
    void longTextLearnsNothing();
    void longTextMayFollowAnotherAtOnce();
    void movesBetweenScreensWithoutLoadingAnew();
    void restsInTheWindowWhileNoPlaceShowsIt();
    void itsProcessMayEndUnseen_data();
    void itsProcessMayEndUnseen();
    void worksWithoutAnyWindow();
    void headersGoWithTheFirstRequestOnly();
    void beginsWithAPost();
    void mouseScrollsAsAFinger();
    void itsFieldsTakeAWholeBook();
    void questionsOfThePageBecomeTheAppsOwn();
    void anAlertHoldsNothingUpAndOutlastsItsPage();
    void pageThatMakesRoomIsHeardNoMore_data();
    void pageThatMakesRoomIsHeardNoMore();
    void appThatIsHeldUpGivesUpNoWebView();
    void endlessTalkEndsItsPage_data();
    void endlessTalkEndsItsPage();
    void honestTalkEndsNoPage();
    void nextPageAnswersForItself();
    void failuresEndTheLoad();
    void serversNobodyVouchesForAreRefused();
    void downloadsGoToTheSystem();

private:
    // Waits for the end of the load that the action starts: "finished", "failed" or "nothing".
    QString outcome(WebPage &page, const std::function<void()> &action)
    {
        // The spy must exist before the action, as a load may end while the action still runs.
        // Only the first end counts: a test that cares about further ends keeps a spy of its own.
        // "nothing" means that no end came while Phone::waitFor() waited.
        QSignalSpy ends(&page, &WebPage::loadFinished);
        action();
        if (!Phone::waitFor([&] { return !ends.isEmpty(); })) return u"nothing"_s;
        return ends.first().first().toBool() ? u"finished"_s : u"failed"_s;
    }
    // QCOMPARE wants the same type on both sides, and outcome() returns a QString.
    const QString finished = u"finished"_s, failed = u"failed"_s;
};

// The rule writes down each navigation it is asked about. While it also refuses them, one link
// after another can be clicked without leaving the page.
void TestWebPage::rulesSeeLinksAsThePageWroteThem()
{
    Places places;
    Peer peer([](const QByteArray &request) {
        // This document puts its own function in place of console.info and then navigates. If its
        // navigation were reported by way of that function, the line would end up in the top
        // window as "overheard". The blank after the path keeps other paths that begin alike from
        // matching.
        if (request.contains("/frame "))
            return Peer::page(html("<script>console.info = line => top.overheard = line;"
                                   "location = 'thirdlogin:posing'</script>"));
        return Peer::page(html(R"(
            <a id=a href="zvPhone://__QUEUE_Message__*_*139">a</a><a id=b href="/list/好?x=a b#c">b</a>
            <a id=c href="http://Some*Host/x">c</a><a id=d target=_blank href="/window">d</a><a id=e href="mailto:a@b.cn">e</a>
            <form action="/send"><button id=f></form>)"));
    });
    WebPage page;
    QList<WebPage::Navigation> seen;
    bool refuse = false;
    // Both variables are captured by reference, so a later change of refuse acts on the rule
    // already added.
    page.addRule(this, [&](const WebPage::Navigation &navigation) {
        seen += navigation;
        return refuse ? WebPage::Verdict::Refuse : WebPage::Verdict::Undecided;
    });
    page.load(peer.address("page"));
    QCOMPARE(outcome(page, [&] { places.first()->setController(&page); }), finished);
    // The app's own load is put to the rules too, once, and as Other.
    QCOMPARE(seen.size(), 1);
    QCOMPARE(seen.first().kind, WebPage::Kind::Other);
    QCOMPARE(ask(page, "screen.width + ' ' + innerWidth").toString(), u"320 320"_s);
    refuse = true;
    // Clicks by script and gives "address kind", with " frame" added outside the main frame.
    // Clearing the list first makes first() the answer to this very click. The rule hears of it
    // later than the script, hence the wait.
    const auto click = [&](const char *link) {
        seen.clear();
        page.runScript(u"document.getElementById('%1').click()"_s.arg(link));
        if (!Phone::waitFor([&] { return !seen.isEmpty(); })) return u"nothing"_s;
        // Each arg() fills the marker with the lowest number. An address with "%20" in it
        // therefore survives: %2 is filled next, then %3, and the 20 is never reached.
        return u"%1 %2%3"_s.arg(seen.first().address)
            .arg(int(seen.first().kind))
            .arg(seen.first().mainFrame ? "" : " frame");
    };
    // The scheme comes in small letters, while the rest keeps its capitals, underscores and
    // asterisks. A parser of ordinary web addresses would not keep such a host.
    QCOMPARE(click("a"), u"zvphone://__QUEUE_Message__*_*139 0"_s);
    // Path and query arrive percent-encoded in UTF-8: 好 becomes %E5%A5%BD and the blank becomes
    // %20.
    QCOMPARE(click("b"), peer.address("list/%E5%A5%BD?x=a%20b#c 0"));
    QCOMPARE(click("c"), u"http://some*host/x 0"_s);
    QCOMPARE(click("d"), peer.address("window 0"));
    // The form is told apart from links by its kind, 1 instead of 0. Having no fields, it still
    // adds the question mark.
    QCOMPARE(click("f"), peer.address("send? 1"));
    seen.clear();
    page.runScript(
        "var f = document.createElement('iframe'); f.src = 'zvPhone://Q_M*_*7'; document.body.appendChild(f);"
        "f = document.createElement('iframe'); f.setAttribute('src', '/inner'); "
        "document.body.appendChild(f)");
    QTRY_COMPARE(seen.size(), 2);
    // The frame's address keeps its capital P, whereas the clicked link above came as zvphone.
    // Whoever compares schemes must allow for both.
    QCOMPARE(seen.first().address, u"zvPhone://Q_M*_*7"_s);
    QCOMPARE(seen.last().address, peer.address("inner"));
    QVERIFY(!seen.first().mainFrame && !seen.last().mainFrame);

    // A frame cannot pose as the page, nor overhear how the page speaks.
    refuse = false;
    // The rule must let this one through, or the frame's script would not run at all.
    page.runScript("f = document.createElement('iframe'); f.src = '/frame'; document.body.appendChild(f)");
    QTRY_COMPARE(seen.last().address, u"thirdlogin:posing"_s);
    QVERIFY(!seen.last().mainFrame);
    QCOMPARE(ask(page, "String(window.overheard)").toString(), u"undefined"_s);

    // The rule is undecided now, and still a click made by a script opens nothing outside the app.
    // The same link does so after a real tap.
    click("a");
    QVERIFY(OutsideApps::opened().isEmpty());
    click("e");
    QVERIFY(OutsideApps::opened().isEmpty());
    QVERIFY(places.tap(page, "e", [] { return !OutsideApps::opened().isEmpty(); }));
    QCOMPARE(OutsideApps::opened(), QStringList("mailto:a@b.cn"));
    QCOMPARE(ask(page, "location.pathname").toString(), u"/page"_s);
    QCOMPARE(outcome(page, [&] { click("d"); }), finished);
    QCOMPARE(seen.size(), 1); // asked once, though the page gets no further window
    QCOMPARE(page.address(), peer.address("window"));
    // None of the refused or outside links has made the page load again.
    QCOMPARE(peer.requestsFor("/page"), 1);
}

// A refused navigation must leave no trace in the signals, or a screen would show a load that
// never ends.
void TestWebPage::refusedLinkIsNoLoad()
{
    Places places;
    Peer peer([](const QByteArray &) { return Peer::page(html("<img src=/slow>")); });
    WebPage page;
    page.addRule(this, [](const WebPage::Navigation &navigation) {
        return navigation.address.contains(u"refused"_s) ? WebPage::Verdict::Refuse
                                                         : WebPage::Verdict::Undecided;
    });
    page.load(peer.address("page"));
    QCOMPARE(outcome(page, [&] { places.first()->setController(&page); }), finished);
    QSignalSpy starts(&page, &WebPage::loadStarted), ends(&page, &WebPage::loadFinished),
        changes(&page, &WebPage::loadingChanged);
    // ask() waits for the value 1, so the assignment has run before the waiting below begins.
    ask(page, "location.href = '/refused'; 1");
    ask(page, "location.href = 'zvfoo://refused'; 1");
    // Nothing can be awaited when nothing should happen; this gives late signals time to show up.
    QTest::qWait(100);
    QVERIFY(starts.isEmpty() && ends.isEmpty() && changes.isEmpty());
    // An allowed address proves that the spies do hear: it gives exactly one start and one end.
    QCOMPARE(outcome(page, [&] { page.runScript("location.href = '/other'"); }), finished);
    QCOMPARE(starts.size(), 1);
    QCOMPARE(ends.size(), 1);
    QVERIFY(!page.isLoading());
}

void TestWebPage::longTextIsShownWhole()
{
    Places places;
    WebPage page;
    // Counts its runs within one window. The listener is heard only if the script runs before the
    // document is parsed, so both numbers must be 1.
    page.addStartScript("window.starts = (window.starts || 0) + 1; "
                        "document.addEventListener('DOMContentLoaded', () => window.heard = 1)");
    const QString chinese = QString(1'000'000, QChar(u'好'));
    // The quotes, the backslash and the line break would break a script that carried the text in a
    // plain string literal. They are four characters, which with the million makes the 1000004
    // expected below.
    const QString text = "<!DOCTYPE html><html><head><title>long</title></head><body><p id=p>\"'\\\n" +
                         chinese +
                         "</p><a id=a href='zvA://B*_*1'>a</a><a id=b href=next>b</a></body></html>";
    QStringList seen;
    page.addRule(this, [&](const WebPage::Navigation &navigation) {
        seen += navigation.address;
        return WebPage::Verdict::Undecided;
    });
    places.first()->setController(&page);
    QSignalSpy ends(&page, &WebPage::loadFinished);
    const QString state =
        "[document.title, document.getElementById('p').textContent.length, document.compatMode,"
        "window.starts, window.heard, location.href].join()";
    Peer peer;
    // Title, length of the text, standards mode thanks to the doctype, one run of the start
    // script, one DOMContentLoaded, and the base as the address.
    const QString right = "long,1000004,CSS1Compat,1,1," + peer.address("base/");
    QCOMPARE(outcome(page, [&] { page.loadText(text, peer.address("base/")); }), finished);
    QCOMPARE(ask(page, state).toString(), right);
    QCOMPARE(page.address(), peer.address("base/"));
    // Text given by the app is no navigation for the rules, however it gets into the web view.
    QVERIFY(seen.isEmpty());
    page.runScript("document.getElementById('a').click()");
    QTRY_COMPARE(seen, QStringList("zva://B*_*1"));
    QCOMPARE(outcome(page, [&] { page.reload(); }), finished);
    QCOMPARE(ask(page, state).toString(), right);
    // One end for the load and one for the reload: no step in between may be told as a load of its
    // own.
    QCOMPARE(ends.size(), 2);

    // Somewhere else the scripts run again; the way back leads to the whole text.
    QCOMPARE(outcome(page, [&] { page.runScript("document.getElementById('b').click()"); }), finished);
    // The new window starts counting afresh, hence 1, and "next" was resolved against the base
    // that was given with the text.
    QCOMPARE(ask(page, "window.starts + location.pathname").toString(), u"1/base/next"_s);
    QVERIFY(page.canGoBack());
    QCOMPARE(outcome(page, [&] { page.goBack(); }), finished);
    QVERIFY(ask(page, state).toString().startsWith(u"long,1000004,"_s));
}

// It listens to whoever listens to its document, and says each ticket that it finds.
void TestWebPage::longTextLearnsNothing()
{
    Places places;
    WebPage page;
    page.addStartScript("window.starts = (window.starts || 0) + 1");
    places.first()->setController(&page);
    // The script wraps addEventListener and console.info and looks through the window and the root
    // element's id for strings of 32 hexadecimal digits. What it finds goes into heard, which it
    // takes over from the window if an earlier run left one there.
    const QString spy = R"(<script>
        var heard = window.heard || [];
        const listen = EventTarget.prototype.addEventListener;
        for (const place of [document, window])
            place.addEventListener = (kind, action) => { heard.push(action); listen.call(place, kind, action) };
        const say = console.info;
        console.info = (...words) => { heard.push(words); say(...words) };
        for (const value of [document.documentElement.id, ...Object.values(window)])
            if (typeof value === 'string' && /^[0-9a-f]{32}$/.test(value)) say(value);
    </script>)" + QString(2'100'000, 'x');
    // The second round would find what the first has left behind. The expected "1" is one start
    // followed by an empty list; a single listener or ticket would lengthen it.
    for (int time = 1; time <= 2; ++time) {
        QCOMPARE(outcome(page, [&] { page.loadText(spy, "http://news.localhost/"); }), finished);
        QCOMPARE(ask(page, "window.starts + heard.join()").toString(), u"1"_s);
    }

    // The ticket itself: the placeholder names it, a wrong word redeems nothing, and the right one
    // works once. The order matters in the last check, as its first half uses up the ticket that
    // its second half tries again.
    GivenText text(spy, {});
    const QString placeholder = text.forWebView();
    QVERIFY(placeholder.contains(text.ticket()) && !text.redeem("awaited"));
    QVERIFY(text.redeem(text.ticket()) && !text.redeem(text.ticket()));
}

// The web view still tells about the text before.
void TestWebPage::longTextMayFollowAnotherAtOnce()
{
    Places places;
    WebPage page;
    places.first()->setController(&page);
    const QString base = u"http://news.localhost/"_s;
    // Percent-encoded, each 好 takes nine characters, so this makes 2,250,000: more than the 2 MB
    // that Qt WebEngine shows through loadHtml().
    const QString filling = "<!--" + QString(250'000, u'好') + "-->";
    QCOMPARE(outcome(page, [&] { page.loadText("<p>", base); }), finished);
    // The growing delay moves the interruption through the load that has just begun, so that it
    // strikes at different stages.
    for (int milliseconds = 0; milliseconds < 30; ++milliseconds) {
        const QString title = QString::number(milliseconds);
        page.loadText("<p>", base);
        // With 17 the empty text comes after 17 ms and the long one after 24; with 20 both are due
        // at 20 ms. The lambdas hold the title by reference, so the round may not end before they
        // have fired, and it waits for the title that the second one brings.
        QTimer::singleShot(milliseconds, Qt::PreciseTimer, &page, [&] { page.loadText({}); });
        QTimer::singleShot(milliseconds + milliseconds % 10, Qt::PreciseTimer, &page,
                           [&] { page.loadText("<title>" + title + "</title>" + filling, base); });
        QVERIFY2(Phone::waitFor([&] { return page.title() == title && !page.isLoading(); }),
                 qPrintable(title));
        QCOMPARE(ask(page, "document.title + location.href").toString(), title + base);
        QCOMPARE(page.address(), base);
    }

    // One that is replaced before it is written takes nothing with it.
    page.loadText(filling, base);
    page.loadText("<title>short</title>", base);
    QVERIFY(Phone::waitFor([&] { return page.title() == u"short"; }));
    QCOMPARE(ask(page, "screen.width").toInt(), 320);
}

void TestWebPage::movesBetweenScreensWithoutLoadingAnew()
{
    Places places;
    Peer peer([](const QByteArray &) { return Peer::page(html("<p style='height:3000px'>", "")); });
    WebPage page;
    int early = 0;
    // Asked before there is a place or a document. The answer must be 1, the one paragraph of the
    // loaded page; an empty document would give 0.
    page.runScript("document.querySelectorAll('p').length", this,
                   [&](const QVariant &value) { early = value.toInt(); });
    page.load(peer.address("page"));
    QCOMPARE(outcome(page, [&] { places.first()->setController(&page); }), finished);
    QTRY_COMPARE(early, 1);
    QCOMPARE(page.title(), QString());
    QCOMPARE(ask(page, "window.mark = 5; scrollTo(0, 500); scrollY").toInt(), 500);
    places.second()->setController(&page);
    QCOMPARE(page.existingItem()->parentItem(), places.second());
    // 5 from the mark and 500 from the scrolling. A document loaded anew would have neither.
    QCOMPARE(ask(page, "window.mark + scrollY").toInt(), 505);
    page.scrollToTop();
    QCOMPARE(ask(page, "scrollY").toInt(), 0);
    QCOMPARE(peer.requestsFor("/page"), 1);
    QCOMPARE(outcome(page, [&] { page.load(peer.address("page")); }), finished); // the same address again
    QCOMPARE(peer.requestsFor("/page"), 2);

    auto *context = new QObject;
    // The context dies before the answer can come, and the callback must die with it.
    page.runScript("1", context, [](const QVariant &) { QFAIL("nobody waits"); });
    delete context;
    // Waiting for a later answer gives the first one time to arrive, should it still be delivered.
    QCOMPARE(ask(page, "2").toInt(), 2);
}

// What it paints must be fetched by the window, or its engine waits for that, wide awake.
void TestWebPage::restsInTheWindowWhileNoPlaceShowsIt()
{
    Places places;
    WebPage page;
    // The page scrolls itself every 10 ms, so it has something new to paint all the time.
    page.loadText(html("<p style='height: 3000px'><script>setInterval(() => scrollBy(0, 1), 10)</script>"));
    QCOMPARE(outcome(page, [&] { places.first()->setController(&page); }), finished);
    const auto isSeen = [&] { return ask(page, "document.visibilityState").toString() == u"visible"; };
    // At rest the item still belongs to the window but is not visible. Both halves are needed:
    // without the window nobody fetches its frames, and if it were visible it would show.
    const auto rests = [&] {
        return page.existingItem()->window() == places.window() && !page.existingItem()->isVisible();
    };
    QVERIFY(Phone::waitFor(isSeen));

    // The place goes with what is around it, and comes back.
    page.existingItem()->forceActiveFocus();
    places.first()->setParentItem(nullptr);
    QVERIFY(Phone::waitFor(rests));
    // A hidden page that kept the focus would go on taking the keys.
    QVERIFY(!page.existingItem()->hasActiveFocus());
    QVERIFY(Phone::waitFor([&] { return !isSeen(); }));
    // The page keeps its height at rest, so its layout does not change when it comes back.
    QCOMPARE(ask(page, "innerHeight").toInt(), 400);
    places.first()->setParentItem(places.window()->contentItem());
    // The parent is right at once, without waiting; only the page's own view of its visibility
    // follows later.
    QCOMPARE(page.existingItem()->parentItem(), places.first());
    QVERIFY(Phone::waitFor(isSeen));

    // The place gives it back, and another one takes it.
    places.first()->setController(nullptr);
    QVERIFY(Phone::waitFor(rests));
    QVERIFY(Phone::waitFor([&] { return !isSeen(); }));
    places.second()->setController(&page);
    QVERIFY(Phone::waitFor(isSeen));
}

void TestWebPage::itsProcessMayEndUnseen_data()
{
    QTest::addColumn<bool>("isUnderAnotherScreen");
    QTest::newRow("under another screen") << true;
    QTest::newRow("resting") << false;
}

void TestWebPage::itsProcessMayEndUnseen()
{
    QFETCH(bool, isUnderAnotherScreen);
    Places places;
    ViewHost *place = places.first();
    WebPage page;
    page.loadText(html("text"));
    QCOMPARE(outcome(page, [&] { place->setController(&page); }), finished);
    QQuickItem *view = page.existingItem();
    // Two ways to go unseen: the place is hidden but stays in the window, or it leaves the window
    // and the page rests there without it.
    isUnderAnotherScreen ? place->setVisible(false) : place->setParentItem(nullptr);
    QVERIFY(Phone::waitFor([&] { return view->window() && !view->isVisible(); }));
    const int process = view->property("renderProcessPid").toInt();
    // kill() with 0 would signal the whole process group, the test included, so the number must be
    // a real process before it is used.
    QVERIFY(process > 0);
    // No load is running when the process dies, yet its end is told as a failed one, so a screen
    // can react as it does to any failure.
    QCOMPARE(outcome(page, [&] { kill(process, SIGKILL); }), failed);

    isUnderAnotherScreen ? place->setVisible(true) : place->setParentItem(places.window()->contentItem());
    QCOMPARE(outcome(page, [&] { page.reload(); }), finished);
    QVERIFY(Phone::waitFor([&] { return ask(page, "document.visibilityState").toString() == u"visible"; }));
}

// The page gets no place in this test. Calls that would need one must simply return, and the rules
// for addresses must work all the same.
void TestWebPage::worksWithoutAnyWindow()
{
    WebPage page;
    page.load("http://news.localhost/");
    page.loadText("<p>", "http://news.localhost/");
    page.reload();
    page.stop();
    page.goBack();
    page.scrollToTop();
    QVERIFY(page.allows({"http://news.localhost/"}));
    QVERIFY(!page.allows({"file:///etc/passwd"}) && !page.allows({""}));
    // The given function answers in place of a web view: "four" has four letters, hence 4.
    page.answerScriptsWith([](const QString &script) { return script.size(); });
    QCOMPARE(ask(page, "four").toInt(), 4);
    QSignalSpy ends(&page, &WebPage::loadFinished);
    page.ended(true, "http://news.localhost/");
    QCOMPARE(ends.size(), 1);
}

void TestWebPage::headersGoWithTheFirstRequestOnly()
{
    Places places;
    // The same machine under another host name counts as a different server, which must not get
    // the credential.
    Peer abroad;
    Peer peer([&](const QByteArray &request) {
        return request.contains("/away") ? Peer::redirection(abroad.address("target", "other.localhost"))
                                         : Peer::page(html("<img src=picture>"));
    });
    // Looks at the first request for exactly this path. The request is compared in small letters
    // because header names may arrive in any case. A path nobody asked for gives false as well, so
    // the count of requests for /target is checked beside it.
    const auto carried = [](const Peer &asked, const QByteArray &path) {
        for (const QByteArray &request : asked.requests())
            if (request.contains("GET " + path + " "))
                return request.toLower().contains("applicationcontext: secret");
        return false;
    };
    WebPage page, other;
    places.first()->setController(&page);
    places.second()->setController(&other);
    const HttpHeaders credential{{"ApplicationContext", "secret"}};
    QCOMPARE(outcome(page, [&] { page.load(peer.address("好?a=b c", "news.localhost"), credential); }),
             finished);
    QVERIFY(carried(peer, "/%E5%A5%BD?a=b%20c"));
    QVERIFY(!carried(peer, "/picture"));
    QCOMPARE(outcome(page, [&] { page.runScript("location.href = '/second'"); }), finished);
    QVERIFY(!carried(peer, "/second"));
    QSignalSpy starts(&page, &WebPage::loadStarted);
    QCOMPARE(outcome(page, [&] { page.load(peer.address("away"), credential); }), finished);
    QCOMPARE(page.address(), abroad.address("target", "other.localhost"));
    // The redirection belongs to the same load and does not start a second one.
    QCOMPARE(starts.size(), 1);
    QCOMPARE(abroad.requestsFor("/target"), 1);
    QVERIFY(carried(peer, "/away"));
    QVERIFY(!carried(abroad, "/target"));
}

void TestWebPage::beginsWithAPost()
{
    Places places;
    Peer peer([](const QByteArray &request) {
        if (request.startsWith("POST /gone")) return Peer::hangUp();
        if (request.startsWith("POST /ill")) return Peer::page({}, {}, "500 Internal Server Error");
        return request.startsWith("POST")
                   ? Peer::page("<title>\xba\xc3</title><a id=a href=next>",
                                "Content-Type: text/html; charset=GB2312\r\nSet-Cookie: a=1; "
                                "Path=/\r\nSet-Cookie: b=2; Path=/\r\n")
                   : Peer::page(html("next"));
    });
    WebPage page;
    places.first()->setController(&page);
    QSignalSpy starts(&page, &WebPage::loadStarted);
    QCOMPARE(outcome(page,
                     [&] {
                         page.post(peer.address("cashier/start"), "id=7",
                                   {{"Content-Type", "application/x-www-form-urlencoded"}});
                     }),
             finished);
    // Sending the post and showing its answer count as one load.
    QCOMPARE(starts.size(), 1);
    QVERIFY(peer.requests().first().startsWith("POST /cashier/start ") &&
            peer.requests().first().endsWith("id=7"));
    QCOMPARE(page.title(), u"好"_s);
    QCOMPARE(page.address(), peer.address("cashier/start"));
    QCOMPARE(outcome(page, [&] { page.runScript("document.getElementById('a').click()"); }), finished);
    QCOMPARE(page.address(), peer.address("cashier/next"));
    // The browser may ask for more after the page, such as an icon, so the request with both
    // cookies is the last or the second.
    QVERIFY(peer.requests().last().contains("a=1; b=2") || peer.requests().at(1).contains("a=1; b=2"));
    QCOMPARE(outcome(page, [&] { page.post(peer.address("gone"), "x"); }), failed);
    QVERIFY(!page.isLoading());
    // For a post, a 500 is a failure even though the server sent a page with it. A plain load
    // finishes with the server's own error page.
    QCOMPARE(outcome(page, [&] { page.post(peer.address("ill"), "x"); }), failed);
    // This post is overtaken at once. Its end must not be told as the end of the load that
    // follows, nor may its answer replace that page.
    page.post(peer.address("cashier/late"), "x");
    QCOMPARE(outcome(page, [&] { page.load(peer.address("instead")); }), finished);
    QCOMPARE(page.address(), peer.address("instead"));
}

void TestWebPage::mouseScrollsAsAFinger()
{
    Places places;
    Peer peer([](const QByteArray &) {
        // Without margins the blocks lie one below the other, about 100 pixels high: the link from
        // 0, the box from 100, the field from 200. The points pressed below rely on this.
        return Peer::page(html(
            R"(<style>* { margin: 0 } body { overflow-x: hidden }
            a, div, textarea { display: block; width: 300px; height: 100px }</style>
            <a id=link href="#tapped">Some words to select</a>
            <div id=box style="overflow: auto"><p style="width: 900px; height: 900px">More words</div>
            <textarea id=field>own words</textarea><p style="height: 3000px">)"));
    });
    WebPage page;
    page.load(peer.address("page"));
    QCOMPARE(outcome(page, [&] { places.first()->setController(&page); }), finished);
    QVERIFY(places.tap(page, "link", [&] { return ask(page, "location.hash").toString() == u"#tapped"; }));
    page.runScript("var releases = 0; addEventListener('mouseup', () => ++releases)");
    const QString reset = "location.hash = ''; scrollTo(0, 0); box.scrollTo(0, 0); releases = 0";
    // Names all that a drag has changed, so "page" alone also says that no words were selected,
    // the box stayed put and the link was not followed.
    const QString state =
        "[scrollY > 0 && 'page', box.scrollTop > 0 && 'down', box.scrollLeft > 0 && 'right', "
        "String(getSelection()), location.hash].filter(Boolean).join()";
    // Presses, moves in ten steps and releases. From {50, 80} by {20, -60} each step goes 2 right
    // and 6 up, ending at {70, 20}. The pauses let the moves arrive one by one instead of as a
    // single jump.
    const auto after = [&](const QPoint &from, const QPoint &way) {
        constexpr int steps = 10;
        ask(page, reset);
        QTest::mousePress(places.window(), Qt::LeftButton, {}, from);
        for (int step = 1; step <= steps; ++step) {
            QTest::mouseMove(places.window(), from + way * step / steps);
            QTest::qWait(8);
        }
        QTest::mouseRelease(places.window(), Qt::LeftButton, {}, from + way);
        // Input reaches the page later than the window, so the state is read only after the page
        // itself has heard the release.
        return Phone::waitFor([&] { return ask(page, "releases").toInt() == 1; })
                   ? ask(page, state).toString()
                   : u"no release"_s;
    };
    QCOMPARE(after({50, 80}, {20, -60}), "page");
    QCOMPARE(after({150, 180}, {0, -60}), "down");
    QCOMPARE(after({150, 180}, {-60, 0}), "right");
    const QString marked = after({10, 210}, {60, 5}); // in a field it marks words
    // How much is marked depends on the font, so any piece of the field's text will do.
    QVERIFY2(!marked.isEmpty() && QString("own words").contains(marked), qPrintable(marked));
    page.runScript("document.body.style.overflow = 'hidden'"); // this page is not to be moved
    QCOMPARE(after({50, 80}, {20, -60}), "");
    QVERIFY(places.tap(page, "link", [&] { return ask(page, "location.hash").toString() == u"#tapped"; }));
}

// What is written elsewhere for a web form is copied from another window.
void TestWebPage::itsFieldsTakeAWholeBook()
{
    Keyboard::instance();
    Places places;
    Peer peer([](const QByteArray &) { return Peer::page(html("<textarea id=field></textarea>")); });
    WebPage page;
    page.load(peer.address("page"));
    QCOMPARE(outcome(page, [&] { places.first()->setController(&page); }), finished);
    QVERIFY(places.tap(page, "field",
                       [&] { return ask(page, "document.activeElement.id").toString() == "field"; }));
    // The clipboard is filled while another window has the focus, so the page's window must take
    // up the new content when it becomes active again.
    QWindow elsewhere;
    elsewhere.show();
    elsewhere.requestActivate();
    QTRY_COMPARE(QGuiApplication::focusWindow(), &elsewhere);
    const QString book = QString("字").repeated(10'000);
    QGuiApplication::clipboard()->setText(book);
    places.window()->requestActivate();
    QTRY_COMPARE(QGuiApplication::focusWindow(), places.window());
    QTest::keySequence(places.window(), QKeySequence::Paste);
    // Waits only for some text, then compares the whole length: the paste must arrive in one
    // piece, not cut short.
    QVERIFY(Phone::waitFor([&] { return !ask(page, "field.value").toString().isEmpty(); }));
    QCOMPARE(ask(page, "field.value").toString().size(), book.size());
}

void TestWebPage::questionsOfThePageBecomeTheAppsOwn()
{
    Places places;
    auto page = std::make_unique<WebPage>();
    places.first()->setController(page.get());
    QCOMPARE(outcome(*page, [&] { page->loadText("<p>"); }), finished);
    // Returns the message, the field's first content and the page's answer. prompt('name', 'Li')
    // answered with "Wang" gives "name Li:Wang"; a confirm has no field, hence the blank before
    // its colon.
    const auto answerTo = [&](const QString &question, int button, const QString &text = {}) {
        QVariant answer;
        // String() turns a cancelled prompt's null into the word "null", which can be told from an
        // empty answer.
        page->runScript("String(" + question + ")", this, [&](const QVariant &value) { answer = value; });
        if (!Phone::waitFor([] { return Alert::current(); })) return u"no question"_s;
        const QString message = Alert::current()->message() + u' ' + Alert::current()->fieldText(0);
        // A null text means that the argument was left out, and the field keeps what the page
        // proposed.
        if (!text.isNull()) Alert::current()->setFieldText(0, text);
        Alert::current()->press(button);
        if (!Phone::waitFor([&] { return answer.isValid(); })) return u"no answer"_s;
        return message + u':' + answer.toString();
    };
    QCOMPARE(answerTo("confirm('sure?')", 1), u"sure? :true"_s);
    QCOMPARE(answerTo("confirm('sure?')", 0), u"sure? :false"_s);
    QCOMPARE(answerTo("prompt('name', 'Li')", 1, "Wang"), u"name Li:Wang"_s);
    QCOMPARE(answerTo("prompt('name', 'Li')", 0), u"name Li:null"_s);

    // A page that asks without end leaves the reader no way out but this; the app's next page may ask again.
    QCOMPARE(answerTo("[1, 2, 3, 4].map(() => confirm('again'))", 2), u"again :false,false,false,false"_s);
    QCOMPARE(outcome(*page, [&] { page->loadText("<p>"); }), finished);

    page->runScript("confirm('late')");
    QTRY_VERIFY(Alert::current());
    // An open question waits for a script of this page, so it must go with the page.
    page.reset();
    QVERIFY(!Alert::current());
}

void TestWebPage::anAlertHoldsNothingUpAndOutlastsItsPage()
{
    Places places;
    auto page = std::make_unique<WebPage>();
    places.first()->setController(page.get());
    QCOMPARE(outcome(*page, [&] { page->loadText("<p>"); }), finished);
    // alert() returns at once: the script reaches its last word after 50 of them, though nobody
    // has pressed a button.
    QCOMPARE(ask(*page, "for (let i = 0; i < 50; ++i) alert(i); 'flood'").toString(), u"flood"_s);
    QCOMPARE(Alert::current()->buttons(), QStringList({"确定", "不再提示"}));
    Alert::current()->press(1);
    QCOMPARE(ask(*page, "alert('more'); 'silenced'").toString(), u"silenced"_s);
    QVERIFY(!Alert::current());

    QCOMPARE(outcome(*page, [&] { page->loadText("<p>"); }), finished);
    // Objects left to deleteLater() are removed now, so nothing of the pressed alert is still
    // about when the next one is looked for.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    // The next page may speak again, although the reader has silenced the one before.
    QCOMPARE(ask(*page, "alert('您好'); 'went on'").toString(), u"went on"_s);
    QCOMPARE(outcome(*page, [&] { page->loadText("<p>"); }), finished);
    page.reset();
    Alert *alert = Alert::current();
    QVERIFY(alert);
    // After a single alert there is only the one button; the offer to silence the page came with
    // the flood above.
    QCOMPARE(QStringList({alert->title(), alert->message()}) + alert->buttons(),
             QStringList({"提示信息", "您好", "确定"}));
    alert->press(0);
    QVERIFY(!Alert::current());
}

// Each script first stops at a confirm. In the last two rows the navigating begins only when that
// question is over, which is while the page is making room.
void TestWebPage::pageThatMakesRoomIsHeardNoMore_data()
{
    QTest::addColumn<QString>("script");
    QTest::newRow("asks the reader") << "for (;;) confirm('again')";
    QTest::newRow("wants to go elsewhere")
        << "confirm('now'); setInterval(() => location = 'http://127.0.0.1:1/' + Math.random())";
    QTest::newRow("calls the app")
        << "confirm('now'); for (;;) location = 'zvphone://__QUEUE_Message__*_*139'";
}

void TestWebPage::pageThatMakesRoomIsHeardNoMore()
{
    QFETCH(QString, script);
    Places places;
    WebPage page;
    places.first()->setController(&page);
    QCOMPARE(outcome(page, [&] { page.loadText("<p>"); }), finished);
    page.runScript(script);
    QTRY_VERIFY(Alert::current());

    page.makeRoom();
    QStringList heard;
    // The rule and the connection come after makeRoom(), so whatever is heard comes too late and
    // belongs to the old page.
    page.addRule(this, [&](const WebPage::Navigation &navigation) {
        heard += navigation.address;
        return WebPage::Verdict::Undecided;
    });
    connect(&page, &WebPage::loadEnded, this, [&](const LoadEnd &end) {
        if (!end.succeeded()) heard += "lost " + end.address;
    });
    // The old script may loop without end, yet the next text must load, and its end must be the
    // first that is told.
    QCOMPARE(outcome(page, [&] { page.loadText("<p>next"); }), finished);
    QTRY_COMPARE(ask(page, "document.body.textContent").toString(), u"next"_s);
    QCOMPARE(heard, QStringList());
    QVERIFY(!Alert::current());
}

void TestWebPage::appThatIsHeldUpGivesUpNoWebView()
{
    Places places;
    WebPage page;
    places.first()->setController(&page);
    QCOMPARE(outcome(page, [&] { page.loadText("<p>"); }), finished);
    // Becomes null when the item is destroyed, so the last check shows that the same view is still
    // in use.
    const QPointer<QQuickItem> view = page.existingItem();
    Clock::stopAt(Clock::now());
    page.makeRoom();
    // The five seconds pass without the event loop running in between. A limit on the view's
    // answer must not run out because the app itself was busy.
    Clock::advance(5'000); // before the web view has heard of it
    QCOMPARE(outcome(page, [&] { page.loadText("<p>next"); }), finished);
    QVERIFY(view);
}

void TestWebPage::endlessTalkEndsItsPage_data()
{
    QTest::addColumn<QString>("talk");
    QTest::newRow("short lines") << "for (;;) console.info('again')";
    QTest::newRow("one long line") << "console.info('x'.repeat(10_000_000))";
    QTest::newRow("a frame") << "const frame = document.createElement('iframe'); document.body.append(frame);"
                                "frame.contentWindow.eval(`for (;;) console.info('again')`)";
}

// It would fill the memory.
void TestWebPage::endlessTalkEndsItsPage()
{
    QFETCH(QString, talk);
    Places places;
    Peer peer([&](const QByteArray &request) {
        // The talk starts from a timer after onload, so the load itself finishes first and the end
        // of the page comes as a separate failure.
        const QString script = u"<script>onload = () => setTimeout(() => { %1 })</script>"_s.arg(talk);
        return Peer::page(html(request.contains("/talks") ? script.toUtf8() : "quiet"));
    });
    WebPage page;
    page.load(peer.address("quiet"));
    QCOMPARE(outcome(page, [&] { places.first()->setController(&page); }), finished);
    QCOMPARE(outcome(page, [&] { page.load(peer.address("talks")); }), finished);
    QVERIFY(page.canGoBack());
    const QPointer<QQuickItem> view = page.existingItem();
    int tries = 0; // of a screen that loads by itself what has failed
    connect(&page, &WebPage::loadFinished, &page, [&](bool succeeded) {
        // The first two failures call loadAgain(), the third only counts, so the chain stops at 3.
        if (!succeeded && ++tries < 3) page.loadAgain();
    });
    QVERIFY(Phone::waitFor([&] { return tries == 3; }));
    // The old view is gone and a new one stands in its place, without the history that the old one
    // had.
    QVERIFY(!view && page.existingItem() && !page.canGoBack());
    QCOMPARE(ask(page, "document.documentElement.textContent").toString(), QString());
    // Loading again by itself never reached the server. Only reload() below asks it a second time;
    // otherwise such a page would fill the memory over and over.
    QCOMPARE(peer.requestsFor("/talks"), 1);
    QCOMPARE(outcome(page, [&] { page.reload(); }), finished);
    QCOMPARE(peer.requestsFor("/talks"), 2);
    QCOMPARE(outcome(page, [&] { page.load(peer.address("quiet")); }), finished);
}

// Maps and games log some lines with each frame.
void TestWebPage::honestTalkEndsNoPage()
{
    constexpr int frames = 60;
    WebPage page;
    QSignalSpy ends(&page, &WebPage::loadFinished);
    Clock::stopAt(Clock::now());
    // 480 lines of 22 characters a second for two minutes: 57,600 lines with 1,267,200 characters.
    // They are handed to said() directly, so no web view is needed.
    for (int second = 0; second < 120; ++second, Clock::advance(1'000))
        for (int line = 0; line < 8 * frames; ++line) page.said(u"tile 12/3456/789 drawn"_s);
    // Delivers an end that may have been queued instead of told at once.
    QCoreApplication::processEvents();
    QVERIFY(ends.isEmpty());
}

// Each of them says less than a page may.
void TestWebPage::nextPageAnswersForItself()
{
    Places places;
    WebPage page;
    places.first()->setController(&page);
    // Six million characters a page, twelve for both: together more than the ten million that end
    // a page above, so the count must begin anew with each page.
    const QString talk = u"<script>console.info('x'.repeat(6_000_000))</script>"_s;
    for (const QString &title : {u"one"_s, u"two"_s}) {
        QCOMPARE(outcome(page, [&] { page.loadText("<title>" + title + "</title>" + talk, {}); }), finished);
        QCOMPARE(ask(page, "document.title").toString(), title);
        // An end caused by the talk could come after the load has finished, so the title is
        // checked again after a while.
        QTest::qWait(200);
        QCOMPARE(page.title(), title);
    }
}

void TestWebPage::failuresEndTheLoad()
{
    Places places;
    Peer peer([](const QByteArray &request) {
        if (request.contains("/sound")) return Peer::page("RIFF", "Content-Type: audio/wav\r\n");
        return request.contains("/slow")
                   ? Peer::silence()
                   : Peer::page(html("not here"), "Content-Type: text/html\r\n", "404 Not Found");
    });
    WebPage page;
    places.first()->setController(&page);
    QCOMPARE(outcome(page, [&] { page.load("http://127.0.0.1:1/"); }), failed);
    QVERIFY(!page.isLoading());
    QCOMPARE(outcome(page, [&] { page.load(peer.address("missing")); }), finished); // the server's own page
    QCOMPARE(ask(page, "document.body.textContent").toString(), u"not here"_s);
    QCOMPARE(outcome(page,
                     [&] {
                         page.load(peer.address("slow"));
                         // The stop must hit a load that is under way, so it waits until the
                         // server has the request, which it never answers.
                         QTRY_VERIFY(peer.requestsFor("/slow"));
                         page.stop();
                     }),
             failed);
    QVERIFY(!page.isLoading());

    // The web view plays a sound in a page of its own making.
    QCOMPARE(outcome(page, [&] { page.load(peer.address("sound")); }), finished);
    QCOMPARE(ask(page, "document.contentType").toString(), u"audio/wav"_s);
}

void TestWebPage::serversNobodyVouchesForAreRefused()
{
    Places places;
    const auto server = impostor();
    const QString address = u"https://127.0.0.1:%1/"_s.arg(server->serverPort());
    WebPage page;
    places.first()->setController(&page);
    QCOMPARE(outcome(page, [&] { page.load(address); }), failed);
    // Nothing of the server's page may be shown, not even behind the failure.
    QCOMPARE(ask(page, "document.documentElement.textContent").toString(), QString());
    // A post must be refused as well, before its body goes out to such a server.
    QCOMPARE(outcome(page, [&] { page.post(address, "password=1"); }), failed);
}

void TestWebPage::downloadsGoToTheSystem()
{
    Places places;
    Peer peer([](const QByteArray &) {
        return Peer::page(
            "abc",
            "Content-Type: application/octet-stream\r\nContent-Disposition: attachment; filename=a\r\n");
    });
    WebPage page;
    places.first()->setController(&page);
    // What turns out to be a download shows no page, so the load ends as failed, and its address
    // goes to the system instead.
    QCOMPARE(outcome(page, [&] { page.load(peer.address("file")); }), failed);
    QTRY_COMPARE(OutsideApps::opened(), QStringList(peer.address("file")));
    QCOMPARE(
        outcome(page, [&] { page.loadText("<a id=a download=x href='data:application/octet-stream,abc'>"); }),
        finished);
    ask(page, "document.getElementById('a').click(); 1");
    QTest::qWait(100);
    // Still the one address from before: a download that the page makes up from data is not passed
    // on.
    QCOMPARE(OutsideApps::opened().size(), 1);
}

// A class with Q_OBJECT in a source file needs its moc code included after it, hence the last
// line.
NEWS_TEST(TestWebPage)
#include "tst_webpage.moc"
