/*
 * Drives a WebPage against a local Peer and checks who is named as the asker of a navigation,
 * which headers and cookies go along, when downloads are granted and how loads end. Sites is the
 * common setting: its rule notes navigations in seen, its connection notes load ends in ends, and
 * the peer keeps the requests. outcome() and asker() clear their notes, run an action and wait, so
 * a test sees what that action has caused. Some tests call ended(), stopped(), said() or
 * navigates() themselves to play the web view's reports at a chosen moment. The clock and the
 * credential source of HttpClient outlive a test, so they have to be put back.
 */
#include "PagePlaces.h"
#include "Peer.h"
#include "TestMain.h"

#include <QNetworkCookie>
#include <kit/device/OutsideApps.h>
#include <kit/storage/Files.h>
#include <kit/web/PageCookies.h>
#include <kit/web/WebProfile.h>

namespace {

// One server for two sites, "home" and "abroad", and a page that is shown.
struct Sites
{
    Sites()
    {
        // Refusing by the path lets a test see a wish for an address while the page stays where it
        // is; a query behind /refused changes nothing. For /relay the rule starts another load
        // from within its own decision, and the row "a rule's load" expects that one to count as
        // the page's wish.
        page.addRule(&page, [this](const WebPage::Navigation &navigation) {
            seen += navigation;
            if (navigation.address.endsWith("/relay")) page.load(home("refused"));
            return QUrl(navigation.address).path().endsWith("/refused") ? WebPage::Verdict::Refuse
                                                                        : WebPage::Verdict::Undecided;
        });
        QObject::connect(&page, &WebPage::loadEnded, [this](const LoadEnd &end) { ends += end; });
        places.first()->setController(&page);
    }
    QString home(const QString &path = {}) const { return peer.address(path, "home.localhost"); }
    QString abroad(const QString &path = {}) const { return peer.address(path, "abroad.localhost"); }

    static QByteArray answer(const QByteArray &request)
    {
        const QByteArray path = request.split(' ').value(1);
        // All that follows the question mark is the next address, taken as it stands.
        // "/to?/to?app:y" therefore leads to "/to?app:y" and that to "app:y", which makes two
        // redirections out of one address.
        if (path.startsWith("/to?")) return Peer::redirection(path.mid(4));
        if (path.startsWith("/on?"))
            return Peer::page("<script>location = '" + path.mid(4) + "'</script><p>");
        // Keeps a load under way for as long as a test needs it.
        if (path == "/slow") return Peer::silence();
        if (path == "/file") return Peer::page("abc", "Content-Disposition: attachment\r\n");
        if (path == "/cached")
            return Peer::page("<p>", "Content-Type: text/html\r\nCache-Control: max-age=999\r\n");
        // Only a header that begins with "new" gets in; "old" is refused just like no header at
        // all. The request is lowered first because the case of header names does not count.
        if (path == "/members" && !request.toLower().contains("applicationcontext: new"))
            return Peer::page("strangers stay out", "Content-Type: text/html\r\n", "401 Unauthorized");
        // no-store makes a step back ask the peer again, and stepBackToARefusalIsOneStep() counts
        // those requests. The form is there for press(), which taps the element f.
        if (path == "/members")
            return Peer::page("<form id=f>welcome", "Content-Type: text/html\r\nCache-Control: no-store\r\n");
        if (path == "/ill") return Peer::page("", "Content-Type: text/html\r\n", "500 Internal Server Error");
        if (path.startsWith("/buy?"))
            return request.toLower().contains("applicationcontext: new")
                       ? Peer::redirection(path.mid(5))
                       : Peer::page("strangers stay out", "Content-Type: text/html\r\n", "401 Unauthorized");
        if (path == "/renamed") return Peer::page("<script>history.replaceState(0, '', '/other')</script>");
        // The text arrives at once while the picture hangs on /slow, so the document can be read
        // long before the load is complete.
        if (path == "/unfinished") return Peer::page("<p>text<img src=/slow>");
        // The answer to every other path. Scripts in the tests reach the links and the form by
        // their ids as the global names a, b and f, and the height leaves room for
        // scrollingIsFollowed().
        return Peer::page(
            "<body style='height: 3000px'><a id=a href=/refused>link</a> <a id=b href=app:tapped>app</a>"
            "<form id=f method=post action=/form><input name=n value=7></form>");
    }
    // The end of the load that the action begins.
    LoadEnd outcome(const std::function<void()> &action)
    {
        ends.clear();
        action();
        // A load that gives way to another one ends as Replaced, which is not the outcome yet, so
        // the wait goes on for the end of its successor. If none comes, the made-up Failed end
        // lets the caller's comparison fail instead of reading from an empty list.
        const auto isThere = [&] { return !ends.isEmpty() && ends.last().reason != LoadEnd::Replaced; };
        return Phone::waitFor(isThere) ? ends.last() : LoadEnd{LoadEnd::Failed, "no end"};
    }
    bool open(const QString &address)
    {
        return outcome([&] { page.load(address); }).succeeded();
    }
    bool follow(const QString &script)
    {
        return outcome([&] { page.runScript(script); }).succeeded();
    }
    // Whoever has not pressed a page does not come back to it.
    bool press()
    {
        // The handler leaves a mark in the document, so the tap's condition holds only once the
        // press has reached the page. The page needs an element f for this.
        ask(page, "onclick = () => window.pressed = true");
        return places.tap(page, "f", [&] { return ask(page, "window.pressed").toBool(); });
    }
    // Who wants an address with this ending after the action: "page home via abroad".
    QString asker(const QString &ending, const std::function<void()> &action)
    {
        seen.clear();
        action();
        if (!Phone::waitFor([&] { return saw(ending); })) return "nobody";
        // saw() has just matched this same last entry, so what is described here is the navigation
        // that was waited for.
        const WebPage::Navigation &last = seen.last();
        const auto site = [](const QString &address) { return QUrl(address).host().section('.', 0, 0); };
        // The words stand in the order of the asker's enumerators, since the value serves as
        // index; a new enumerator needs its word at the same place. An empty origin leaves a gap
        // that simplified() removes, which is how a load by the app becomes plain "app".
        QStringList words{QStringList{"app", "page", "frame", "window", "unknown"}[int(last.asker)],
                          site(last.origin)};
        for (const QString &address : last.redirectedBy) words += "via " + site(address);
        if (last.tapped) words += "tapped";
        if (!last.isNew()) words += "again";
        return words.join(' ').simplified();
    }
    bool saw(const QString &ending) const
    {
        return !seen.isEmpty() && seen.last().address.section('?', 0, 0).endsWith(ending);
    }
    // The path has to match with its query, while the host is not looked at. The request comes
    // back in lower case, its body included, so expected texts must be written that way. If there
    // was no such request the result is empty, which also satisfies a check that a header is
    // missing; such checks therefore go with one of the page's address or of the number of
    // requests.
    QByteArray lastRequest(const QByteArray &path) const
    {
        QByteArray last;
        for (const QByteArray &request : peer.requests())
            if (request.split(' ').value(1) == path) last = request.toLower();
        return last;
    }

    // The order matters: page comes last and is thus destroyed first, while the lists, the peer
    // and the places that its rule and its connection refer to still exist.
    Places places;
    Peer peer{answer};
    QList<WebPage::Navigation> seen;
    QList<LoadEnd> ends;
    WebPage page;
};

// Gives a script that adds a sandboxed frame with the passed script inside. The inner script
// stands in a template literal, so it may hold quotes but no backtick. Without allow-same-origin
// in the sandbox the frame has an origin of its own that belongs to no site. The variable f then
// means the frame and hides the form of that id.
QString framed(const QString &script, const QString &sandbox)
{
    return "var f = document.createElement('iframe'); f.sandbox = '" + sandbox +
           "';"
           "f.srcdoc = `<script>" +
           script + "</script>`; document.body.appendChild(f)";
}

} // namespace

// Who asks for an address, what goes along, and why a load ends.
class TestPageNavigations : public NewsTest
{
    Q_OBJECT
    void beforeEach() override
    {
        // Qt forgets such patterns when a test function ends, so they are set before each one.
        QTest::failOnWarning(QRegularExpression(u"neither a QObject"_s));
        // Addresses for other programs are noted in OutsideApps::opened() from here on, where the
        // download test counts them.
        OutsideApps::recordOnly();
    }

private Q_SLOTS:
    // Qt calls this also after a failed check, so a clock that a test has stopped does not stand
    // still for the tests that follow.
    void cleanup() { Clock::stopAt({}); }
    void askerIsKnown_data();
    void askerIsKnown();
    void appAndReaderAreToldFromScripts();
    void loadsTellWhyTheyEnd();
    void clickMeanwhileEndsNoLoad();
    void wayBackToATextEndsOnce();
    void eachFurtherDownloadTakesAPress();
    void downloadMayOutliveItsFrame();
    void oneOriginGetsItsHeaderAlways();
    void noReportLetsAHeaderStray_data();
    void noReportLetsAHeaderStray();
    void pagesGetNoHeadersOfOneAnother();
    void stepsOfAPageWithHeadersArriveOnce_data();
    void stepsOfAPageWithHeadersArriveOnce();
    void pageThatLeadsOnAtOnceIsNoStop();
    void wayBackFromAPageWithHeadersIsAStep_data();
    void wayBackFromAPageWithHeadersIsAStep();
    void refusedCredentialIsRenewedForThePage();
    void stepBackToARefusalIsOneStep();
    void refusedPageIsRenewedAlsoAfterItWasSentOnToHttps();
    void whatWaitsForTheSessionGivesWayToTheReader();
    void cookiesAndCacheCanBeDropped();
    void cookiesToDropAreRememberedForTheNextRun();
    void scrollingIsFollowed();
};

// HOME and ABROAD in a script are put in by the test, as the peer's addresses are known only when
// it runs. The ending is what saw() waits for, and the asker is the wording of asker(). In none of
// these rows has a reader touched the page, so "tapped" must not turn up, whatever the script
// pretends.
void TestPageNavigations::askerIsKnown_data()
{
    QTest::addColumn<QString>("script");
    QTest::addColumn<QString>("ending");
    QTest::addColumn<QString>("asker");
    const auto row = [](const char *name, const QString &script, const QString &ending,
                        const QString &asker) { QTest::newRow(name) << script << ending << asker; };
    const QString steering = "allow-scripts allow-top-navigation";
    row("script", "location = '/好/refused'", "refused", "page home");
    row("scripted click", "a.click()", "refused", "page home");
    row("form", "f.action = '/refused'; f.submit()", "refused", "page home");
    row("other scheme", "location = 'app:x'", "app:x", "page home");
    row("through a frame", "document.createElement('iframe').src = 'app:x'", "app:x", "frame home");
    // The frame's origin belongs to no site, hence "frame" without a name behind it.
    row("sandboxed frame", framed("location = 'app:x'", "allow-scripts allow-popups"), "app:x", "frame");
    // The navigation is one of the whole page, but the page has not asked for it. Naming the home
    // site would credit it with the wish of a frame, so the asker has to be unknown.
    row("frame steers the page", framed("top.location = 'HOMErefused'", steering), "refused", "unknown");
    // Here the page has a wish of its own under way, the load of /slow, when the frame steers it
    // elsewhere 100 ms later. The page's earlier wish must not be taken for the reason of the
    // later navigation.
    row("frame cuts in",
        framed("onmessage = () => top.location = 'HOMErefused'", steering) +
            "; f.onload = () => { location = '/slow'; setTimeout(() => f.contentWindow.postMessage(1, '*'), 100) }",
        "refused", "unknown");
    row("window", "open('/refused')", "refused", "window");
    row("redirection", "location = 'ABROADto?HOMErefused'", "/refused", "page home via abroad");
    // The second address is relative and is thus resolved against the abroad site, which therefore
    // appears twice.
    row("redirection to the app", "location = 'ABROADto?/to?app:y'", "app:y",
        "page home via abroad via abroad");
    row("a rule's load", "location = '/relay'", "refused", "page home");
    row("reload", "location.reload()", "start", "page home again");
    // The page makes every navigation event claim a user's hand. The click still comes from a
    // script, so the answer must lack "tapped".
    row("forged tap",
        "Object.defineProperty(NavigateEvent.prototype, 'userInitiated', {value: true}); b.click()",
        "app:tapped", "page home");
    // The page feigns another destination for its navigations. The one to app:x must still be
    // recognised as its own.
    row("forged address",
        "Object.defineProperty(NavigationDestination.prototype, 'url', {value: 'app:other'});"
        "location = 'app:x'",
        "app:x", "page home");
    // A frame keeps its first window for a document of the same origin, with all that was done to it.
    row("prepared frame",
        "var f = document.createElement('iframe'); f.src = '/inner'; document.body.appendChild(f);"
        "var w = f.contentWindow, heard; delete w.screen.width; w.console.info = word => heard = word;"
        "f.onload = () => { w.document.createElement('iframe').src = 'app:overheard';"
        "console.info(heard, 'page', 'ABROAD', true, 'app:x'); if (!heard) location = 'app:x' }",
        "app:x", "page home");
}

void TestPageNavigations::askerIsKnown()
{
    QFETCH(QString, script);
    QFETCH(QString, ending);
    QFETCH(QString, asker);
    Sites sites;
    QVERIFY(sites.open(sites.home("start")));
    script.replace("HOME", sites.home()).replace("ABROAD", sites.abroad());
    QCOMPARE(sites.asker(ending, [&] { sites.page.runScript(script); }), asker);
}

void TestPageNavigations::appAndReaderAreToldFromScripts()
{
    Sites sites;
    WebPage &page = sites.page;
    QCOMPARE(sites.asker("first", [&] { sites.open(sites.home("first")); }), "app");
    QCOMPARE(sites.asker("/second", [&] { sites.open(sites.abroad("to?/second")); }), "app via abroad");
    // The inner outcome() waits until the reload is over. Without it the step back would begin in
    // the middle of a running load.
    QCOMPARE(sites.asker("second", [&] { sites.outcome([&] { page.reload(); }); }), "app again");
    QCOMPARE(sites.asker("first", [&] { sites.outcome([&] { page.goBack(); }); }), "app again");
    // After the step back the home page is shown again, so both links are tapped there and the
    // asker is "page home". One address is refused by the rule, the other has a scheme of the app.
    for (const auto &[id, ending] : {std::pair{"a", "refused"}, {"b", "app:tapped"}}) {
        const auto tap = [&] { sites.places.tap(page, id, [&] { return sites.saw(ending); }); };
        QCOMPARE(sites.asker(ending, tap), "page home tapped");
    }
    // A text is shown under an address that was never requested. Its scripts must count as that
    // site's, and the relative address must resolve against it.
    QVERIFY(sites.outcome([&] { page.loadText("<p>", sites.abroad()); }).succeeded());
    QCOMPARE(sites.asker("refused", [&] { page.runScript("location = 'refused'"); }), "page abroad");
}

void TestPageNavigations::loadsTellWhyTheyEnd()
{
    // With the clock standing still a time limit can only run out where a test advances the clock,
    // however slow the machine is.
    Clock::stopAt(QDateTime::currentDateTime());
    Sites sites;
    WebPage &page = sites.page;
    const auto told = [&](const std::function<void()> &action) {
        const LoadEnd end = sites.outcome(action);
        // An end that comes while the page still counts as loading is put in place of the address,
        // so a premature end fails the comparison even when its reason is right.
        return std::pair{end.reason, page.isLoading() ? "still loading" : end.address};
    };
    const auto loading = [&](const QString &address) { return told([&] { page.load(address); }); };
    // Runs the action only when the peer has got a new request for /slow, so the load is truly
    // under way by then. The count is taken before the load because earlier cases have asked for
    // the same path. It works for /unfinished too, whose picture is that request.
    const auto whileSlow = [&](const PageRequest &request, const std::function<void()> &action) {
        return told([&] {
            const int before = sites.peer.requestsFor("/slow");
            page.load(request);
            if (Phone::waitFor([&] { return sites.peer.requestsFor("/slow") > before; })) action();
        });
    };
    const QString slow = sites.home("slow"), refused = sites.home("refused"), next = sites.home("next");
    QCOMPARE(loading(next), std::pair(LoadEnd::Finished, next));
    QCOMPARE(loading(refused), std::pair(LoadEnd::Refused, refused));
    // The end names the address that was refused, not the one that led there.
    QCOMPARE(loading(sites.home("to?/refused")), std::pair(LoadEnd::Refused, refused));
    // An attachment brings no page to show, so its load counts as refused although the server has
    // answered.
    QCOMPARE(loading(sites.home("file")), std::pair(LoadEnd::Refused, sites.home("file")));
    QCOMPARE(whileSlow({slow}, [&] { page.stop(); }), std::pair(LoadEnd::Cancelled, slow));
    QCOMPARE(whileSlow({slow}, [&] { page.load(next); }), std::pair(LoadEnd::Finished, next));
    const auto wait = [] { Clock::advance(5'000); };
    QCOMPARE(whileSlow({.address = slow, .timeout = 5'000}, wait), std::pair(LoadEnd::TimedOut, slow));
    QCOMPARE(whileSlow({.address = slow, .body = "", .timeout = 5'000}, wait),
             std::pair(LoadEnd::TimedOut, slow));
    // A local peer cannot bring about these two failures, so the web view's report is played: -106
    // has to come out as Offline and -105 as UnknownHost.
    QCOMPARE(told([&] { page.ended(false, next, -106); }), std::pair(LoadEnd::Offline, next));
    QCOMPARE(told([&] { page.ended(false, next, -105); }), std::pair(LoadEnd::UnknownHost, next));
    // The status alone does not decide. A 500 without any content ends as Blank, whereas the 401
    // of /members has a text to show and ends as Finished.
    QCOMPARE(loading(sites.home("ill")), std::pair(LoadEnd::Blank, sites.home("ill")));
    QCOMPARE(loading(sites.home("members")), std::pair(LoadEnd::Finished, sites.home("members")));

    // A page that has come is in time, whatever its pictures do.
    const QString unfinished = sites.home("unfinished");
    // The answer to the first script proves that the document has come. Then the limit of 5'000
    // passes and the page asks for a refused address, neither of which may end the load. The last
    // line gives the picture a source that needs no server, so the load can complete.
    const auto waitAndAsk = [&] {
        ask(page, "1");
        wait();
        sites.asker("refused", [&] { page.runScript("location = '/refused'"); });
        page.runScript("document.images[0].src = 'data:,'");
    };
    QCOMPARE(whileSlow({.address = unfinished, .timeout = 5'000}, waitAndAsk),
             std::pair(LoadEnd::Finished, unfinished));
}

void TestPageNavigations::clickMeanwhileEndsNoLoad()
{
    Sites sites;
    WebPage &page = sites.page;
    QVERIFY(sites.open(sites.home("start")));
    const QString next = sites.home("next");
    // The report of failure carries the very address that is being loaded, so the address cannot
    // show that it is meant for the old page. The load has to go on and end well.
    const LoadEnd end = sites.outcome([&] {
        page.load(next);
        // What the web view says when the old page has run "a.click()" as the next one was arriving.
        if (Phone::waitFor([&] { return sites.saw("next"); })) page.ended(false, next);
    });
    QVERIFY(end.succeeded() && end.address == next);
    QCOMPARE(ask(page, "location.pathname"), "/next");

    // The count is taken when the lambda is made, before the load. From 0, the load itself makes
    // 1, and only a second request makes the condition true. So it waits until the page has asked
    // for /slow again after the refused tap had broken in.
    const auto isAskedForAgain = [&, before = sites.peer.requestsFor("/slow")] {
        return sites.peer.requestsFor("/slow") > before + 1;
    };
    sites.ends.clear();
    page.load(sites.home("slow"));
    QVERIFY(sites.places.tap(page, "a", isAskedForAgain)); // it leads to a refused address
    QVERIFY(sites.ends.isEmpty() && page.isLoading());

    // What it says when the old page has just come itself: then it never tells of the next one's end.
    const QString unfinished = sites.home("unfinished");
    page.load(unfinished);
    QVERIFY(Phone::waitFor([&] { return sites.saw("unfinished"); }));
    page.ended(true, next, 200);
    // The success reported for the other address must not pass for this load's end. The right one
    // has to come although the picture is still outstanding.
    QVERIFY(Phone::waitFor([&] { return !sites.ends.isEmpty() && sites.ends.last().address == unfinished; }));
    QVERIFY(sites.ends.last().succeeded() && !page.isLoading());
}

// Also from a page that has given itself another address than the one it was asked for.
void TestPageNavigations::wayBackToATextEndsOnce()
{
    Sites sites;
    const QString text = sites.home("text");
    QVERIFY(sites.outcome([&] { sites.page.loadText("<a id=a href=/renamed>link</a>", text); }).succeeded());
    sites.ends.clear();
    QVERIFY(sites.places.tap(sites.page, "a", [&] { return !sites.ends.isEmpty(); }));
    QVERIFY(sites.outcome([&] { sites.page.goBack(); }).succeeded());
    // outcome() returns at the first end, so a second one could slip by unseen. The pause gives it
    // time to arrive before the ends are counted.
    QTest::qWait(200);
    QCOMPARE(sites.ends.size(), 1);
    QCOMPARE(sites.ends.first().address, text);
}

void TestPageNavigations::eachFurtherDownloadTakesAPress()
{
    Sites sites;
    QVERIFY(sites.open(sites.home("start")));
    QVERIFY(!sites.page.takesDownload(sites.abroad("file"))); // some other page's
    // Only the first of the five tries may reach another program, as nobody presses the page in
    // between.
    for (int time = 0; time < 5; ++time) sites.page.takesDownload(sites.home("file"));
    QCOMPARE(OutsideApps::opened().size(), 1);
    // The link asks for the file instead of its own address, which returning false suppresses. The
    // final 1 gives ask() a plain value to bring back.
    ask(sites.page, "a.onclick = () => { location = '/file'; return false }; 1");
    QVERIFY(sites.places.tap(sites.page, "a", [] { return OutsideApps::opened().size() > 1; }));

    // Nor is there one for a page that is being left, even when the next one is under way.
    const qsizetype before = OutsideApps::opened().size();
    // From makeRoom() on the page is granted neither a download nor a call, and the load that
    // follows does not lift this.
    sites.page.makeRoom();
    sites.page.load(sites.home("start"));
    QVERIFY(!sites.page.takesDownload(sites.home("file")) && !sites.page.allows({"tel:10086"}));
    QCOMPARE(OutsideApps::opened().size(), before);
}

// Each frame is gone before its file arrives.
void TestPageNavigations::downloadMayOutliveItsFrame()
{
    Sites sites;
    QVERIFY(sites.open(sites.home("start")));
    // Every 20 ms a new frame clicks a download link and is removed right afterwards. One round
    // may miss the awkward moment, so the test goes on until more than 50 files were asked for.
    // Getting that far is all it checks.
    sites.page.runScript(
        "setInterval(() => { const frame = document.createElement('iframe');"
        "document.body.append(frame); const inner = frame.contentDocument;"
        "inner.body.innerHTML = '<a download href=/saved>'; inner.querySelector('a').click();"
        "setTimeout(() => frame.remove()) }, 20)");
    QVERIFY(Phone::waitFor([&] { return sites.peer.requestsFor("/saved") > 50; }));
}

void TestPageNavigations::oneOriginGetsItsHeaderAlways()
{
    Sites sites;
    sites.page.setHeadersFor(sites.home(), [] { return HttpHeaders{{"X-Key", "secret"}}; });
    const auto carried = [&](const QByteArray &path) {
        return sites.lastRequest(path).contains("x-key: secret");
    };
    QVERIFY(sites.open(sites.home("start")) && carried("/start") && sites.seen.last().carriesHeader);
    // The header must not cost the form its content, so the request's body is checked as well.
    QVERIFY(sites.follow("f.submit()") && carried("/form") && sites.lastRequest("/form").endsWith("n=7"));
    QVERIFY(sites.follow("location = '/to?/inner'") && carried("/inner"));
    // The first request goes to the home site and only its answer leads abroad, so the header has
    // to be dropped on the way.
    QVERIFY(sites.follow("location = '/to?" + sites.abroad("away") + "'"));
    QVERIFY(!carried("/away") && !sites.seen.last().carriesHeader);
    QCOMPARE(sites.page.address(), sites.abroad("away"));
    // The opposite way: the request starts at the abroad site and is sent on to home, where the
    // header is due again. The count shows that the server is not asked once without the header
    // and once more with it.
    QVERIFY(sites.follow("location = '/to?" + sites.home("back") + "'") && carried("/back"));
    QCOMPARE(sites.peer.requestsFor("/back"), 1);
}

void TestPageNavigations::noReportLetsAHeaderStray_data()
{
    QTest::addColumn<QString>("report");
    for (const char *report : {"none", "arrived", "leaving", "stopped", "ended", "goes"})
        QTest::newRow(report) << report;
}

// Another document tells late how far it has come, or feigns a wish, while the request is under way that a
// server then sends on to a stranger.
void TestPageNavigations::noReportLetsAHeaderStray()
{
    QFETCH(QString, report);
    Sites sites;
    WebPage &page = sites.page;
    const QString stranger = sites.abroad("target"), before = sites.abroad("before");
    QString tells = sites.home();
    const auto tell = [&] {
        // said() gets the signature of 32 hexadecimal digits that the page's own witness script
        // holds, so the report is not turned down merely for lacking it.
        const QString witness =
            page.property("scripts").value<PageScripts *>()->property("witness").toString();
        const QString signature = QRegularExpression("[0-9a-f]{32}").match(witness).captured();
        if (report == "stopped") return page.stopped(before);
        if (report == "ended") return page.ended(true, before, 200);
        page.said(signature + ' ' + report + ' ' + sites.abroad() + " false " + stranger);
    };
    page.setHeadersFor(sites.home(), [] { return HttpHeaders{{"ApplicationContext", "secret"}}; });
    page.addRule(&page, [&](const WebPage::Navigation &navigation) {
        // The call is queued, so the report arrives after the rule has given its verdict and the
        // request is on its way. tells is captured by reference and changed further down, which
        // moves the report to the other site's redirection.
        if (navigation.address.startsWith(tells + "to?"))
            QMetaObject::invokeMethod(&page, tell, Qt::QueuedConnection);
        return WebPage::Verdict::Undecided;
    });
    QVERIFY(sites.open(before));
    page.load(sites.home("to?" + stranger));
    // The reports may cause ends of their own, so the test waits for the address and the state of
    // the page instead of using outcome().
    QVERIFY(Phone::waitFor([&] { return page.address() == stranger && !page.isLoading(); }));
    QVERIFY(sites.lastRequest("/to?" + stranger.toUtf8()).contains("applicationcontext: secret"));
    QVERIFY(!sites.lastRequest("/target").contains("applicationcontext"));
    QCOMPARE(sites.peer.requestsFor("/target"), 1);

    // Nor does one get lost that a stranger's server sends on to its home.
    tells = sites.abroad();
    QVERIFY(sites.open(before));
    page.load(sites.abroad("to?" + sites.home("inner")));
    QVERIFY(Phone::waitFor([&] { return page.address() == sites.home("inner") && !page.isLoading(); }));
    QVERIFY(sites.lastRequest("/inner").contains("applicationcontext: secret"));
    QCOMPARE(sites.peer.requestsFor("/inner"), 1);
}

void TestPageNavigations::pagesGetNoHeadersOfOneAnother()
{
    const QString address = "http://home.localhost/page";
    const QObject page, stranger;
    const HttpHeaders secret{{"ApplicationContext", "secret"}};
    WebProfile::giveHeaders(&page, address, secret);
    // Headers given for an address also fit a request for it that has a query.
    QCOMPARE(WebProfile::takeHeaders(address + "?query"), secret);
    WebProfile::giveHeaders(&page, address, secret);
    // Two pages now announce a request for the same address, and a request does not show whose it
    // is. Neither may get the secret then, although the second page has given no headers at all.
    WebProfile::giveHeaders(&stranger, address, {});
    for (int request = 0; request < 2; ++request) QCOMPARE(WebProfile::takeHeaders(address), HttpHeaders());
}

void TestPageNavigations::stepsOfAPageWithHeadersArriveOnce_data()
{
    QTest::addColumn<QString>("script");
    QTest::newRow("replacement") << "location.replace('ABROADtarget')";
    QTest::newRow("refresh")
        << "document.head.innerHTML = `<meta http-equiv=refresh content='0;url=ABROADtarget'>`";
    QTest::newRow("link") << "location = 'ABROADtarget'";
    QTest::newRow("form") << "f.action = 'ABROADtarget'; f.submit()";
    QTest::newRow("form sent on") << "f.action = '/to?ABROADtarget'; f.submit()";
}

// The web view calls some of them redirections too.
void TestPageNavigations::stepsOfAPageWithHeadersArriveOnce()
{
    QFETCH(QString, script);
    Sites sites;
    WebPage &page = sites.page;
    page.setHeadersFor(sites.home(), [] { return HttpHeaders{{"ApplicationContext", "secret"}}; });
    QVERIFY(sites.open(sites.home("start")));
    QVERIFY(sites.follow(script.replace("ABROAD", sites.abroad())));
    QCOMPARE(page.address(), sites.abroad("target"));
    QCOMPARE(sites.peer.requestsFor("/target"), 1);
    QVERIFY(!sites.lastRequest("/target").contains("applicationcontext"));
    // Only the plain form reaches the target as a POST. The one that the server sends on arrives
    // there with another method, as browsers turn a redirected POST into a GET.
    QCOMPARE(sites.lastRequest("/target").startsWith("post"), QTest::currentDataTag() == QString("form"));
}

// Such as a shop's page that only leads to the cashier. A step back does not lead there again.
void TestPageNavigations::pageThatLeadsOnAtOnceIsNoStop()
{
    Sites sites;
    WebPage &page = sites.page;
    // Unlike /to?, this address answers with a real page, and it is the page's script that leads
    // on. The document exists for a moment and could become a step in the history.
    const QString on = sites.home("on?" + sites.abroad("target"));
    const auto isThere = [&] { return page.address() == sites.abroad("target") && !page.isLoading(); };
    // These headers belong to this one request and must not follow the page to the other site.
    page.load({.address = on, .headers = {{"ApplicationContext", "secret"}}});
    QVERIFY(Phone::waitFor(isThere) && !page.canGoBack());
    QVERIFY(sites.open(sites.home("start")));
    page.load({.address = on, .headers = {{"ApplicationContext", "secret"}}});
    QVERIFY(Phone::waitFor(isThere));
    QCOMPARE(sites.ends.size(), 2); // that of the page before, and of this one
    QCOMPARE(sites.peer.requestsFor("/target"), 2);
    QVERIFY(!sites.lastRequest("/target").contains("applicationcontext"));
    QVERIFY(sites.outcome([&] { page.goBack(); }).succeeded());
    QCOMPARE(page.address(), sites.home("start"));
}

void TestPageNavigations::wayBackFromAPageWithHeadersIsAStep_data()
{
    QTest::addColumn<bool>("byScript");
    QTest::newRow("app") << false;
    QTest::newRow("script") << true;
}

// The web view calls a step to a page that has replaced another one a redirection.
void TestPageNavigations::wayBackFromAPageWithHeadersIsAStep()
{
    QFETCH(bool, byScript);
    Sites sites;
    WebPage &page = sites.page;
    page.setHeadersFor(sites.home(), [] { return HttpHeaders{{"ApplicationContext", "secret"}}; });
    QVERIFY(sites.open(sites.home("start")));
    QVERIFY(sites.open(sites.abroad("start")));
    // The history is now home start, abroad first. With the next step it becomes home start,
    // abroad first, home next, and a step back from there has to reach a page that came by
    // replacement.
    QVERIFY(sites.follow("location.replace('/first')"));
    QVERIFY(sites.press());
    QVERIFY(sites.follow("location = '" + sites.home("next") + "'"));
    QVERIFY(sites.press());
    QVERIFY(sites.outcome([&] { byScript ? page.runScript("history.back()") : page.goBack(); }).succeeded());
    QCOMPARE(page.address(), sites.abroad("first"));
    // Going back by the app moves within the history, so home next is still ahead. Going back by
    // script puts abroad first in the place of home next: the history is home start, abroad first,
    // abroad first with nothing ahead, and it takes one more step to get to the start.
    QCOMPARE(page.canGoForward(), !byScript);
    if (byScript) QVERIFY(sites.outcome([&] { page.goBack(); }).succeeded()); // it has taken the page's place
    QVERIFY(sites.outcome([&] { page.goBack(); }).succeeded());
    QCOMPARE(page.address(), sites.home("start"));
    QVERIFY(!sites.lastRequest("/first").contains("applicationcontext"));
}

void TestPageNavigations::refusedCredentialIsRenewedForThePage()
{
    Sites sites;
    QByteArray credential = "old";
    // The function is called for the headers when they are needed, so a renewed credential takes
    // effect without setting them again.
    sites.page.setHeadersFor(sites.home(), [&] { return HttpHeaders{{"ApplicationContext", credential}}; });
    HttpClient::instance().setCredentialSource(
        {}, [&](const QByteArray &, const HttpClient::Credential &give) { give(credential = "new"); });
    QVERIFY(sites.open(sites.home("members")));
    QCOMPARE(ask(sites.page, "document.body.innerText"), "welcome");
    // One request with "old", which is refused, and one with "new" after the renewal.
    QCOMPARE(sites.peer.requestsFor("/members"), 2);

    // A form is not sent again by itself, but its reader's next try succeeds.
    credential = "old";
    // The first form goes out with "old" and its refusal stays on the screen, but the credential
    // is renewed meanwhile, so the second one gets in. That makes two requests, four with those
    // above.
    for (const char *answer : {"strangers stay out", "welcome"}) {
        QVERIFY(sites.open(sites.home("start")) && sites.follow("f.action = '/members'; f.submit()"));
        QCOMPARE(ask(sites.page, "document.body.innerText"), answer);
    }
    QCOMPARE(sites.peer.requestsFor("/members"), 4);
    credential = "old";
    HttpClient::instance().setCredentialSource({});
    // With no source there is nothing to renew with: a single request, and the refusal is what the
    // reader sees.
    QVERIFY(sites.open(sites.home("members")) && sites.peer.requestsFor("/members") == 5);
    QCOMPARE(ask(sites.page, "document.body.innerText"), "strangers stay out");

    // The refusal leaves no step in the history, which would lead on again and again.
    credential = "old";
    HttpClient::instance().setCredentialSource(
        {}, [&](const QByteArray &, const HttpClient::Credential &give) { give(credential = "new"); });
    QVERIFY(sites.open(sites.home("start")));
    ask(sites.page, "a.href = '/buy?" + sites.abroad("cached") + "'; 1");
    const auto isAtTheCashier = [&] {
        return sites.page.address() == sites.abroad("cached") && !sites.page.isLoading();
    };
    // The tap leads to /buy with "old", is refused, goes again with "new" and is sent on to the
    // other site. One step back must then reach the start and not the refused address, which would
    // lead to the cashier once more.
    QVERIFY(sites.places.tap(sites.page, "a", isAtTheCashier));
    QVERIFY(sites.outcome([&] { sites.page.goBack(); }).succeeded());
    QCOMPARE(sites.page.address(), sites.home("start"));
    credential = "old";

    // Nobody waits any more when the renewal ends.
    HttpClient::Credential give;
    // This source keeps the answer back, so the page can be destroyed between the question and the
    // answer.
    HttpClient::instance().setCredentialSource(
        {}, [&](const QByteArray &, const HttpClient::Credential &later) { give = later; });
    auto gone = std::make_unique<WebPage>();
    gone->setHeadersFor(sites.home(), [&] { return HttpHeaders{{"ApplicationContext", credential}}; });
    sites.places.second()->setController(gone.get());
    gone->load(sites.home("members"));
    QVERIFY(Phone::waitFor([&] { return bool(give); }));
    gone.reset();
    // The answer now finds its page gone and must not touch it.
    give("new");
    HttpClient::instance().setCredentialSource({});
}

void TestPageNavigations::stepBackToARefusalIsOneStep()
{
    Sites sites;
    WebPage &page = sites.page;
    QByteArray credential = "new";
    page.setHeadersFor(sites.home(), [&] { return HttpHeaders{{"ApplicationContext", credential}}; });
    HttpClient::instance().setCredentialSource(
        {}, [&](const QByteArray &, const HttpClient::Credential &give) { give(credential = "new"); });
    QVERIFY(sites.open(sites.home("start")) && sites.press());
    // /members takes the place of /second, so the history is home start, members and then abroad
    // next.
    QVERIFY(sites.follow("location = '/second'") && sites.follow("location.replace('/members')"));
    QVERIFY(sites.press());
    QVERIFY(sites.follow("location = '" + sites.abroad("next") + "'"));
    credential = "old"; // the session has expired meanwhile
    const int before = sites.peer.requestsFor("/members");
    QVERIFY(sites.outcome([&] { page.goBack(); }).succeeded());
    QCOMPARE(page.address(), sites.home("members"));
    QCOMPARE(ask(page, "document.body.innerText"), "welcome");
    // The step back asks once with "old" and once with "new". The further step back then shows
    // that the renewal has added no entry, as it leads straight to the start.
    QCOMPARE(sites.peer.requestsFor("/members"), before + 2);
    QVERIFY(sites.outcome([&] { page.goBack(); }).succeeded());
    QCOMPARE(page.address(), sites.home("start"));
    HttpClient::instance().setCredentialSource({});
}

void TestPageNavigations::refusedPageIsRenewedAlsoAfterItWasSentOnToHttps()
{
    HttpClient::instance().setCredentialSource(
        {}, [](const QByteArray &, const HttpClient::Credential &give) { give("new"); });
    const QString plain = "http://home.example/a", encrypted = "https://home.example/a";
    // Whether a page goes again that has been led to the encrypted address and was refused there.
    const auto goesAgain = [&](const QString &first, WebPage::Kind kind) {
        // The peer offers no encrypted address, so there is no web view here: the test plays its
        // reports and collects the scripts that the page wants to run.
        QStringList scripts;
        WebPage page;
        page.answerScriptsWith([&](const QString &script) { return scripts += script, QVariant(); });
        for (const QString &origin : {plain, encrypted})
            page.setHeadersFor(origin, [] { return HttpHeaders{{"ApplicationContext", "old"}}; });
        page.ready();
        const bool isLoad = kind == WebPage::Kind::Other;
        if (isLoad) page.load(first);
        page.navigates(first, kind, true, isLoad, false);
        page.navigates(encrypted, kind, true, false, true);
        page.ended(true, encrypted, 401);
        // Lets queued calls run before the scripts are looked at.
        QCoreApplication::processEvents();
        // Going again has to replace the refused entry, so that none is added to the history.
        return scripts.contains(u"location.replace(\"%1\")"_s.arg(encrypted));
    };
    QVERIFY(goesAgain(plain, WebPage::Kind::Other));
    QVERIFY(!goesAgain("http://home.example/buy", WebPage::Kind::Other)); // that may have done something
    // The address would do, but a form is not sent a second time by itself.
    QVERIFY(!goesAgain(plain, WebPage::Kind::Form));
    HttpClient::instance().setCredentialSource({});
}

void TestPageNavigations::whatWaitsForTheSessionGivesWayToTheReader()
{
    Sites sites;
    WebPage &page = sites.page;
    HttpClient::Credential give;
    // Keeps the answer back, so a load that needs the credential waits until the test calls
    // give().
    HttpClient::instance().setCredentialSource(
        [&](const QUrl &, QObject *, const HttpClient::Credential &later) { give = later; });
    // Shows the start page and leaves a load of /next waiting for its credential. The result tells
    // only whether the start page has come.
    const auto begin = [&] {
        const bool stands = sites.open(sites.home("start"));
        page.load({.address = sites.home("next"), .withCredential = true});
        return stands;
    };
    QVERIFY(begin());
    // A wish of the page's script does not displace the waiting load: once the key is there, /next
    // is still loaded, and as the app's wish.
    QCOMPARE(sites.asker("scripted", [&] { page.runScript("location = '/scripted'"); }), "page home");
    QCOMPARE(sites.asker("next", [&] { sites.outcome([&] { give("key"); }); }), "app");
    QVERIFY(sites.lastRequest("/next").contains("applicationcontext: key"));
    QCOMPARE(ask(page, "location.pathname"), "/next");

    QVERIFY(begin());
    ask(page, "a.href = '/tapped'; 1");
    QVERIFY(
        sites.outcome([&] { sites.places.tap(page, "a", [&] { return sites.saw("tapped"); }); }).succeeded());
    sites.seen.clear();
    // The reader has tapped a link in the meantime, so the key comes too late and the page must
    // stay at /tapped.
    give("key");
    QCOMPARE(ask(page, "location.pathname"), "/tapped");
    QVERIFY(sites.follow("location = '/last'") && !sites.saw("next"));

    QVERIFY(begin());
    // A step back by the reader displaces the waiting load just as a tap does.
    QVERIFY(sites.outcome([&] { page.goBack(); }).succeeded());
    give("key");
    QVERIFY(sites.follow("location = '/last'") && page.address() == sites.home("last"));
    HttpClient::instance().setCredentialSource({});
}

void TestPageNavigations::cookiesAndCacheCanBeDropped()
{
    Sites sites;
    const auto cookiesBecome = [&](const QString &address, const QString &names) {
        // Deleting takes effect some time after the call, so the page is asked again and again
        // until the cookies are as expected.
        return sites.open(address) &&
               Phone::waitFor([&] { return ask(sites.page, "document.cookie") == names; });
    };
    for (const QString &address : {sites.home(), sites.abroad()}) {
        QVERIFY(sites.open(address));
        // The first cookie lasts for the session, the second for 99 seconds, so both kinds are
        // there to be deleted.
        ask(sites.page, "document.cookie = 'a=1'; document.cookie = 'b=2; max-age=99'");
    }
    const QString names = WebProfile::storageFolder() + "/CookieNames.json";
    QVERIFY(Phone::waitFor([&] { return Files::read(names).contains("abroad"); }));
    WebProfile::deleteCookie("a");
    QVERIFY(cookiesBecome(sites.home(), "b=2"));
    WebProfile::deleteCookiesOf({"home.localhost"});
    // Besides keeping its cookies when those of home go, the other site must have lost "a" to the
    // deletion by name.
    QVERIFY(cookiesBecome(sites.home(), "") && cookiesBecome(sites.abroad(), "b=2"));

    const auto isFetched = [&](bool ignoresCache) {
        const int before = sites.peer.requestsFor("/cached");
        // Going elsewhere first makes the next load a new visit and not a reload of the page on
        // show.
        sites.open(sites.abroad());
        sites.outcome(
            [&] { sites.page.load({.address = sites.home("cached"), .ignoresCache = ignoresCache}); });
        return sites.peer.requestsFor("/cached") > before;
    };
    // The first visit fills the cache, the second is served from it, and the third asks the peer
    // because it is told to ignore the cache.
    QVERIFY(isFetched(false) && !isFetched(false) && isFetched(true));
    ask(sites.page, "document.cookie = 'session=1'");
    WebProfile::switchCacheOff();
    QVERIFY(isFetched(false) && isFetched(false));
    // Switching the cache off must not cost the reader the session.
    QCOMPARE(ask(sites.page, "document.cookie"), "session=1");
}

void TestPageNavigations::cookiesToDropAreRememberedForTheNextRun()
{
    const QString file = Files::home() + "/names.json";
    PageCookies first(file);
    const auto add = [&](const char *line) { first.added(QNetworkCookie::parseCookies(line).first()); };
    Clock::stopAt(Clock::now());
    add("a=secret; domain=.site.cn; path=/x; max-age=99");
    Clock::advance(999);
    QVERIFY(!QFile::exists(file)); // a page may set thousands in a second
    // This cookie comes at 999 ms and the file is there at 1'000, so the delay counts from the
    // first cookie and is not started anew by later ones. Otherwise a page that keeps setting
    // cookies could put off the writing for good.
    add("b=2; domain=.other.cn; max-age=99");
    Clock::advance(1);
    QVERIFY(Files::read(file).contains("other"));
    add("c=3; domain=.last.cn; max-age=99");
    // The clock has not moved since the last cookie, so only the end of the program can have it
    // written.
    QMetaObject::invokeMethod(qApp, "aboutToQuit");
    QVERIFY(Files::read(file).contains("last"));
    Clock::stopAt({});
    // Names, domains and paths go to the disk, but not the values.
    QVERIFY(!Files::read(file).contains("secret"));
    // Each PageCookies here is a new object on the same file, as in another run, so what is doomed
    // has to pass through the disk. Of the three cookies only that of .site.cn also goes to
    // shop.site.cn.
    PageCookies(file).doom([](const PageCookie &cookie) { return cookie.goesTo("shop.site.cn"); });
    const QList<PageCookie> doomed = PageCookies(file).takeDoomed();
    QCOMPARE(doomed.size(), 1);
    QCOMPARE(doomed.first().address(), QUrl("https://site.cn/x"));
}

void TestPageNavigations::scrollingIsFollowed()
{
    Sites sites;
    QVERIFY(sites.open(sites.home()));
    sites.page.runScript("scrollTo(0, 120)");
    // The offset becomes known to the app only after a while. The result of the wait is not
    // checked, as the comparison below then shows the value that was reached.
    Phone::waitFor([&] { return sites.page.scrollOffset() > 0; });
    QCOMPARE(sites.page.scrollOffset(), 120);
}

NEWS_TEST(TestPageNavigations)
#include "tst_pagenavigations.moc"
