// A WebPage's navigations from the wish to the end of the load.

#include "WebPage.h"
#include "WebProfile.h"

#include <kit/network/WebAddress.h>
#include <kit/text/JsonText.h>

namespace {

constexpr int mostRedirections = 20;

// These numbers are the web engine's.
constexpr int noError = 0, firstErrorStatus = 400, unauthorized = 401;

LoadEnd::Reason reasonOf(int error)
{
    static const QHash<int, LoadEnd::Reason> reasons{{-7, LoadEnd::TimedOut},
                                                     {-118, LoadEnd::TimedOut},
                                                     {-106, LoadEnd::Offline},
                                                     {-105, LoadEnd::UnknownHost},
                                                     {-137, LoadEnd::UnknownHost}};
    return reasons.value(error, LoadEnd::Failed);
}

} // namespace

PageTrip WebPage::withHeaders(PageTrip trip) const
{
    const auto standing = m_originHeaders.value(WebAddress::origin(trip.navigation.address));
    for (const auto &header : standing &&trip.navigation.mainFrame ? standing() : HttpHeaders()) {
        const auto isSame = [&](const auto &other) { return other.first == header.first; };
        if (std::ranges::none_of(trip.headers, isSame)) trip.headers += header;
    }
    trip.navigation.carriesHeader = !trip.headers.isEmpty();
    return trip;
}

bool WebPage::navigates(const QUrl &address, Kind kind, bool mainFrame, bool typed, bool redirected)
{
    const bool isText = mainFrame && address.scheme() == u"data"; // one of the app's
    if (isText || (mainFrame && !redirected && WebAddress::isWeb(address))) m_headersFor.clear();
    if (isText) {
        m_nextStop = NextStop::Load;
        m_way = {.isStopped = m_way.isStopped, .goal = u"data:"_s};
        return true;
    }
    if (isLeaving()) return false;
    const Navigation reported{address.toString(QUrl::FullyEncoded), kind, mainFrame, m_page};
    const PageTrip trip = withHeaders(m_trips.identify(reported, typed, redirected));
    const int load = m_loads;
    const bool allowed = trip.granted || allows(trip.navigation);
    if (!mainFrame && allowed) m_frameGoal = address;
    if (!mainFrame) return allowed;
    // A load that a rule has begun goes first.
    const bool refused =
        !allowed || load != m_loads || !mayReplaceWaiting(trip.navigation) || !setOut(trip, redirected);
    if (refused) answerBegan();
    const bool wasLoad = trip.isRequest || trip.isRedirection;
    if (!allowed && wasLoad && load == m_loads)
        soon([this, place = reported.address] { finishLoad({LoadEnd::Refused, place}); });
    const bool losesLoad = !allowed && !wasLoad && load == m_loads && isUnderWay();
    m_nextStop = losesLoad ? NextStop::LostLoad : refused ? NextStop::Refusal : NextStop::Load;
    return !refused;
}

// What waits for the session comes first, like every load of the app's, until the reader himself goes on.
bool WebPage::mayReplaceWaiting(const Navigation &navigation)
{
    const bool isStepOfTheApp = navigation.asker == Asker::App && navigation.kind == Kind::BackForward;
    if (m_held && (navigation.tapped || isStepOfTheApp)) leave();
    return !m_held;
}

// A load that the app has begun, and whose document has not come yet.
bool WebPage::isUnderWay() const
{
    const bool isLoading = m_loading && !m_way.hasArrived && !m_way.isStopped;
    return m_trip.isRequest && !m_text.isGiven() && !m_held && (m_trips.expectsOne() || isLoading);
}

// False when the request cannot go as the web view would send it: along a redirection it sends the headers of
// the first address, wherever that leads, and takes no others.
bool WebPage::setOut(const PageTrip &trip, bool redirected)
{
    const Navigation &navigation = trip.navigation;
    const QUrl address(navigation.address);
    const bool hasNone = m_headersFor.isEmpty();
    const bool lacksHeaders = redirected && hasNone && !trip.granted && !trip.headers.isEmpty();
    const bool hasOthers = !hasNone && !HttpClient::mayFollow(m_headersFor, address);
    const bool isStepOfPage = !trip.isRedirection && m_way.hasArrived;
    m_trip = trip;
    m_way = {.goal = navigation.address};
    if (lacksHeaders || hasOthers) {
        m_headersFor.clear(); // refused, it goes nowhere
        m_trip.replacesPage |= isStepOfPage;
        if (isStepOfPage) m_scripts->pageIsThere(); // it asks, though it may not have been read yet
        goAfresh(m_trip);
        return false;
    }
    if (!trip.headers.isEmpty()) m_headersFor = address;
    m_trips.begin(trip);
    if (trip.isRedirection) return true;
    HttpHeaders headers = trip.headers;
    if (trip.isRequest && m_request.ignoresCache) headers.emplaceBack("Cache-Control", "no-cache");
    WebProfile::giveHeaders(this, navigation.address, headers);
    m_patience.start(trip.isRequest ? m_request.timeout : PageRequest().timeout);
    return true;
}

// As a request of its own.
void WebPage::goAfresh(PageTrip trip)
{
    const QString address = trip.navigation.address;
    if (trip.navigation.redirectedBy.size() > mostRedirections)
        return soon([this, address] { finishLoad({LoadEnd::Failed, address}); });
    trip.granted = true;
    trip.isRedirection = false;
    m_trips.expect(trip);
    const QString replacement = u"location.replace(%1)"_s.arg(JsonText::quoted(address));
    soon([=, this] {
        if (trip.step.isEmpty())
            return trip.replacesPage ? runScript(replacement) : Q_EMIT addressWanted(address);
        Q_EMIT command(u"stop"_s); // or it would step on from where the refused step led
        Q_EMIT command(trip.step);
    });
}

// There are no further windows: what a page wants to open in one replaces it. The web view does not tell
// which frame asks, so a message to the app by another scheme never counts as the main frame's.
void WebPage::opensWindow(const QUrl &address, bool tapped)
{
    const PageTrip trip = withHeaders({{.address = address.toString(QUrl::FullyEncoded),
                                        .mainFrame = WebAddress::isWeb(address),
                                        .page = m_page,
                                        .asker = Asker::Window,
                                        .tapped = tapped}});
    const int load = m_loads;
    if (allows(trip.navigation) && load == m_loads && trip.navigation.mainFrame) goAfresh(trip);
}

void WebPage::said(const QString &consoleLine)
{
    if (isLeaving()) {
        if (consoleLine == m_whiteTicket) turnedWhite();
        return;
    }
    if (saysTooMuch(consoleLine.size())) return soon([this] { giveUpPage(); });
    if (m_text.redeem(consoleLine)) return m_scripts->writeText(m_text);
    if (const auto word = m_scripts->word(consoleLine)) heard(*word);
}

// A page speaks faster than it is heard, and its lines wait in memory, each with a cost of its own. What was
// said in quiet is forgotten.
bool WebPage::saysTooMuch(qsizetype length)
{
    constexpr qint64 most = 10'000'000, costOfALine = 500;
    constexpr int remembered = 10'000; // milliseconds
    const qint64 now = Clock::milliseconds();
    if (now - m_saidSince > remembered) {
        m_saidSince = now;
        m_said = 0;
    }
    m_said += length + costOfALine;
    if (m_said <= most) return false;
    m_said = 0;
    return true;
}

void WebPage::heard(const PageText::Word &word)
{
    const auto wish = [&](Kind kind, Asker asker) {
        return Navigation{word.address, kind, asker == Asker::Page, m_page, asker, word.origin, word.tapped};
    };
    if (word.tapped) m_rules.giveWayOut();
    if (word.what == u"page") allows(wish(Kind::Link, Asker::Page));
    if (word.what == u"frame") allows(wish(Kind::Other, Asker::Frame));
    if (word.what == u"goes") m_trips.announce(wish(Kind::Other, Asker::Page));
    if (word.what == u"reloads") m_trips.announce(wish(Kind::Reload, Asker::Page));
    if (word.what == u"steps") m_trips.announce(wish(Kind::BackForward, Asker::Page));
    if (word.what == u"leaving") m_trips.end();
    if (word.what == u"arrived") {
        m_way.hasArrived = true;
        answerBegan();
    }
    if (word.what == u"parsed" && !m_scripts->holdsStartScripts()) { // a placeholder is no page yet
        if (!m_text.isGiven() && !m_held && WebAddress::isWeb(word.address)) m_address = word.address;
        m_scripts->pageIsThere();
        if (!hasNext() && std::exchange(m_forgetsHistory, false)) Q_EMIT command(u"forgetHistory"_s);
        m_scripts->runEarly();
        Q_EMIT parsed();
        if (!m_way.comesYet.isEmpty()) ended(true, std::exchange(m_way.comesYet, {}));
    }
    if (word.what == u"written" && word.address == m_text.ticket()) { // this long text, not an earlier one
        m_text.dropTicket();
        finishLoad({LoadEnd::Finished, m_address});
    }
}

// Or none will come.
void WebPage::answerBegan()
{
    m_trips.end();
    if (!m_held) m_patience.stop();
}

// What has come only refuses the credential that went along: nothing was done, and the page loads once more
// with a renewed one. What a form has sent waits for its reader's next try.
bool WebPage::renewsSession(int status)
{
    const auto credential =
        std::ranges::find(m_trip.headers, QByteArray("ApplicationContext"), &HttpHeaders::value_type::first);
    const bool isRefused = status == unauthorized && credential != m_trip.headers.end();
    if (!isRefused || std::exchange(m_trip.isRenewed, true)) return false;
    const QList<Kind> repeatable{Kind::Link, Kind::Reload, Kind::Other};
    const QStringList &before = m_trip.navigation.redirectedBy;
    const bool isSentOnToHttps = m_trip.isRequest && before.size() == 1 &&
                                 HttpClient::onlyEncrypts(before.first(), m_trip.navigation.address);
    const bool goesAgain =
        (!m_trip.isRedirection || isSentOnToHttps) && repeatable.contains(m_trip.navigation.kind);
    const auto goOn = [=, this, load = m_loads, place = m_address](const QByteArray &renewed) {
        if (!goesAgain || load != m_loads || !m_trip.isRenewed) return; // or somebody has gone on
        if (renewed.isEmpty() || m_way.isStopped) return finishWithError(place);
        for (auto &[name, value] : m_trip.headers)
            if (name == "ApplicationContext") value = renewed;
        m_trip.replacesPage = true; // a step back to the refusal would only lead on again
        m_trip.step.clear();        // it has been taken
        goAfresh(m_trip);
    };
    HttpClient::instance().renewCredential(credential->second, this, goOn);
    return goesAgain;
}

// A server's own page about an error is a page, unless it is white.
void WebPage::finishWithError(const QString &place)
{
    findOutWhetherBlank(this, [this, load = m_loads, place](bool isBlank) {
        if (load == m_loads) finishLoad({isBlank ? LoadEnd::Blank : LoadEnd::Finished, place});
    });
}

void WebPage::timedOut()
{
    m_address = m_trip.navigation.address;
    leave();
    m_nextStop = NextStop::Refusal;
    Q_EMIT command(u"stop"_s);
    finishLoad({LoadEnd::TimedOut, m_address});
}

void WebPage::started()
{
    if (isLeaving() || m_nextStop != NextStop::Load || std::exchange(m_loading, true)) return;
    Q_EMIT loadingChanged();
    Q_EMIT loadStarted();
}

// Loading also stops when the web view has made a player for a sound or a film: that is a page. So is one
// that asked for something that was refused while its pictures were still coming.
void WebPage::stopped(const QUrl &address, bool busy)
{
    if (isLeaving()) return;
    const bool goesOn = busy || hasNext();
    if (!busy) answerBegan();
    const NextStop about = std::exchange(m_nextStop, NextStop::Load);
    if (about != NextStop::Load) {
        // The web view drops a load when the reader presses a link meanwhile, even one that is refused.
        if (about == NextStop::LostLoad && !m_way.hasArrived) return soon([this] { loadAgain(); });
        if (m_loading && !goesOn)
            finishLoad({m_way.hasArrived ? LoadEnd::Finished : LoadEnd::Cancelled, m_address});
        return;
    }
    const QString place = address.toString(QUrl::FullyEncoded);
    const LoadEnd::Reason reason =
        m_way.isStopped || m_way.hasArrived ? LoadEnd::Cancelled : LoadEnd::Refused;
    const LoadEnd end{goesOn ? LoadEnd::Replaced : reason, place};
    if (place != m_page || !WebAddress::isWeb(address)) return finishLoad(end);
    m_scripts->pageIsThere();
    runScript(u"/^(audio|video)/.test(document.contentType)"_s, this, [this, end](const QVariant &plays) {
        plays.toBool() ? ended(true, end.address, 0, true) : finishLoad(end);
    });
}

// The end may still be that of the load before, so a long text never waits for it.
void WebPage::ended(bool succeeded, const QString &address, int error, bool busy)
{
    if (isLeaving()) return;
    // The old page wants something just as the new one arrives: the web view gives up without an error, and
    // the document comes all the same.
    const bool comes = !succeeded && error == noError;
    m_way.comesYet = comes && !m_way.hasArrived ? address : QString();
    if (!m_way.comesYet.isEmpty()) return;
    const bool isText = m_text.isMeant(address);
    // The old page came just as the next one set out: then the web view never tells of that one's end.
    if (!isText && QUrl(address) != QUrl(m_way.goal)) m_way.comesYet = m_way.goal;
    const QString place = isText ? m_text.base() : QUrl(address).toString(QUrl::FullyEncoded);
    if (!m_held) m_address = place;
    m_scripts->pageIsThere();
    if (!busy) answerBegan();
    if (!succeeded && !comes) return finishLoad({reasonOf(error), place});
    if (!isText && !busy && renewsSession(error)) return;
    if (!isText && error >= firstErrorStatus) return finishWithError(place);
    if (!isText || !m_text.isLong()) return finishLoad({LoadEnd::Finished, place});
    if (m_text.ticket().isEmpty() && m_loading)
        m_scripts->writeText(m_text); // the way back has led to it again
}

void WebPage::finishLoad(const LoadEnd &end)
{
    if (std::exchange(m_loading, false)) Q_EMIT loadingChanged();
    if (m_ready)
        m_scripts->pageIsThere(); // if only the blank one: no script waits for a page that nobody loads
    m_scripts->runEarly();
    Q_EMIT loadFinished(end.succeeded());
    Q_EMIT loadEnded(end);
}
