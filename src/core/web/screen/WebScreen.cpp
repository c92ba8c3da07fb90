/*
 * Takes one web page through its loads and turns their ends into what the view shows: a waiting
 * sign, a failure or the page. describe() must come before the view loads, as viewDidLoad() starts
 * the first load from it. Each end passes through loadEnded() to arrived() or fail(), which set
 * the flags that isWaiting(), hasFailed(), back() and retry() read; stateChanged makes the view
 * read them again. What the page wants to open goes through decide().
 */
#include "WebScreen.h"

#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <core/widgets/outside/PhoneCall.h>
#include <kit/device/OutsideApps.h>
#include <kit/network/WebAddress.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

HttpHeaders presentCredential()
{
    // Without a credential there is no header at all, rather than one with an empty value.
    const QByteArray credential = session()->getBase64CodedHttpAuthenticationHeader().toLatin1();
    return credential.isEmpty() ? HttpHeaders() : HttpHeaders{{"ApplicationContext", credential}};
}

} // namespace

WebScreen::WebScreen(const QString &title, QObject *parent)
    : ViewController(u"News/Core/WebScreenView.qml"_s, parent), m_page(new WebPage(this))
{
    setTitle(title);
    m_page->addRule(this, [this](const PageNavigation &navigation) { return decide(navigation); });
    m_page->addRule(this, PhoneCall::rule());
    // Must be reset for each load, or a page parsed earlier would hide the sign of the next one
    // under EachLoad.
    connect(m_page, &WebPage::loadingChanged, this, [this] {
        m_isParsed = false;
        Q_EMIT stateChanged();
    });
    connect(m_page, &WebPage::parsed, this, &WebScreen::uncover);
    connect(m_page, &WebPage::loadEnded, this, &WebScreen::loadEnded);
}

void WebScreen::describe(WebDescription description)
{
    m_description = std::move(description);
    if (m_description.bar == WebBar::Top && !m_description.nav)
        m_description.nav = CustomNav::commonCustomNav(title(), this, {[this] { back(); }}, {});
    // A bar handed in keeps its own colour unless the description names one.
    if (!m_description.color.isValid())
        m_description.color = UserControl::themeColor();
    else if (m_description.nav)
        m_description.nav->setColor(m_description.color);
    // An origin includes its scheme, so each host is entered twice. A host outside the platform is
    // passed over and gets no credential.
    for (const QString &host : std::as_const(m_description.hostsWithCredential))
        for (const QString &origin : {QString(u"http://"_s + host), QString(u"https://"_s + host)})
            if (Endpoints::isPlatform(QUrl(origin))) m_page->setHeadersFor(origin, presentCredential);
}

void WebScreen::viewDidLoad()
{
    if (const auto *request = std::get_if<PageRequest>(&m_description.start)) load(*request);
    if (const auto *make = std::get_if<PageRequestMaker>(&m_description.start)) load(*make);
}

void WebScreen::load(const PageRequest &request)
{
    m_wasNoAddress = !WebAddress::isWeb(QUrl(request.address));
    // Returns before m_hasLoaded is set, so the next proper address still counts as the first load
    // and shows its sign.
    if (m_wasNoAddress) return showFailure();
    // The exchange stands first so that it runs even under Never; otherwise retry() would take the
    // screen for one that has loaded nothing. Later loads under EachLoad get their sign from
    // isWaiting().
    if (!std::exchange(m_hasLoaded, true) && m_description.waiting.sign != WebWaiting::Never) waitForLoad();
    m_page->load(request);
}

void WebScreen::load(const PageRequestMaker &make)
{
    PageRequest request = make();
    // Only the address is made anew later; the rest of the request stays as the first call gave
    // it.
    request.renewedAddress = [make] { return make().address; };
    load(request);
}

void WebScreen::waitForLoad(const QString &text)
{
    // The text stays in the description, so later waits show it too.
    if (!text.isEmpty()) m_description.waiting.text = text;
    m_waits = true;
    Q_EMIT stateChanged();
}

void WebScreen::setBottomRoom(double room)
{
    if (std::exchange(m_description.bottomRoom, room) != room) Q_EMIT stateChanged();
}

bool WebScreen::isWaiting() const
{
    return m_waits ||
           (m_description.waiting.sign == WebWaiting::EachLoad && m_page->isLoading() && !m_isParsed);
}

// The load ends only with the page's last picture, and that may never come.
void WebScreen::uncover()
{
    m_isParsed = m_hasPage = true;
    m_waits = m_hasTriedBack = false;
    // m_hasPage is already true here, so this clears a failure only under TapToRetry; under the
    // other faces m_failed lasts until arrived().
    if (hasFailed()) m_failed = false;
    Q_EMIT stateChanged();
}

// A new way makes an earlier way back forgotten. What a page asks of the app is none, and what nobody claims
// may be the app's own step back. After a failure only a press counts, or a page that goes on and on by
// itself would hold its reader.
WebPage::Verdict WebScreen::decide(const PageNavigation &navigation)
{
    const bool isWayOfPage =
        navigation.asker == PageNavigation::Asker::Page && WebAddress::isWeb(QUrl(navigation.address));
    const bool isNewWay = isWayOfPage || navigation.kind == PageNavigation::Kind::Reload;
    if (navigation.tapped || (isNewWay && !m_failed)) m_hasTriedBack = false;
    const AddressDecision decision = AddressDecision::of(m_description.rules, navigation);
    // The places refer to the list just judged, so an action must not replace it through
    // describe().
    for (const qsizetype place : decision.acting) m_description.rules[place].action(navigation);
    return decision.verdict;
}

void WebScreen::loadEnded(const LoadEnd &end)
{
    if (end.reason == LoadEnd::Replaced) return; // the newer load will end too
    end.succeeded() ? arrived(end.address) : fail(end);
}

void WebScreen::arrived(const QString &address)
{
    m_retries = 0;
    m_waits = m_failed = m_wasNoAddress = m_hasTriedBack = false;
    m_hasPage = true;
    // Before afterLoad, which may start another load or wait: its flags would otherwise be
    // overwritten.
    Q_EMIT stateChanged();
    if (m_description.afterLoad) m_description.afterLoad(address);
}

void WebScreen::fail(const LoadEnd &end)
{
    const WebFailure &failure = m_description.failure;
    if (end.reason == LoadEnd::Blank) m_hasPage = false;
    // With retries = 2 the first two failures load again and the third shows the face. The waiting
    // sign is left alone meanwhile, and afterNoLoad hears of each of the three.
    if (m_retries < failure.retries && failure.isRetried(end)) {
        ++m_retries;
        m_page->loadAgain();
    } else if (end.failed()) {
        showFailure();
    } else {
        m_waits = false;
        Q_EMIT stateChanged();
    }
    if (m_description.afterNoLoad) m_description.afterNoLoad(end);
}

WebFailure::Face WebScreen::failureFace() const
{
    const WebFailure::Face face = m_description.failure.face;
    // Worked out at each call, so the face follows m_hasPage when that changes after the failure.
    return face == WebFailure::Nothing && !m_hasPage ? WebFailure::TapToRetry : face;
}

void WebScreen::showFailure()
{
    const WebFailure &failure = m_description.failure;
    m_waits = false;
    m_failed = true;
    Q_EMIT stateChanged();
    // The web view may have let go of the page that stood before.
    if (failure.face == WebFailure::Nothing && m_hasPage)
        m_page->findOutWhetherBlank(this, [this](bool isBlank) {
            // The answer comes later. If a page has arrived meanwhile, m_failed is false and a
            // blank no longer counts; if not, losing m_hasPage turns the face into TapToRetry.
            m_hasPage = m_hasPage && !(isBlank && m_failed);
            Q_EMIT stateChanged();
        });
    // One alert at a time, however many loads fail while it is up. Whichever button is pressed,
    // the screen closes.
    if (failure.face == WebFailure::AlertAndClose && !m_alert)
        m_alert = Alert::show(failure.title, failure.text, {failure.button}, this, [this](int) { close(); });
}

void WebScreen::retry()
{
    if (!APIRequest::isReachable()) return Toasts::displayHudError(u"网络连接失败啦!请连接网络"_s);
    if (!m_failed) return m_page->reload();
    if (m_wasNoAddress) return;
    waitForLoad();
    // fail() can be called from outside before any load has begun; then there is nothing to
    // repeat, and the description's start is loaded.
    m_hasLoaded ? m_page->loadAgain() : viewDidLoad();
}

void WebScreen::showMoreOPActionSheetView()
{
    const QStringList buttons{u"刷新"_s, u"safari中打开"_s, u"取消"_s};
    Alert::showSheet({}, buttons, this, [this](int button) {
        // The numbers follow the order of the list above; cancelling matches neither.
        if (button == 0) retry();
        if (button == 1) OutsideApps::open(page()->address());
    });
}

void WebScreen::makeMoreButton(NavPart *button)
{
    button->setPicture(u"ZVTW_more_operation-ico"_s);
    button->action = [this] { showMoreOPActionSheetView(); };
}

void WebScreen::back()
{
    // After a failure the first press still tries the way back below. If that fails as well, the
    // flag is still set and the second press closes the screen.
    if (m_failed && std::exchange(m_hasTriedBack, false)) return close(); // it would only fail again
    m_hasTriedBack = true;
    for (const BackRule &rule : std::as_const(m_description.backRules))
        if (rule.test(m_page->address())) return rule.action();
    m_page->canGoBack() ? m_page->goBack() : close();
}

void WebScreen::stepBack()
{
    // Unlike back(), this asks no back rule and does not close the screen at the end of the
    // history.
    if (m_page->canGoBack()) m_page->goBack();
}

void WebScreen::stepForward()
{
    if (m_page->canGoForward()) m_page->goForward();
}

// A close handler that wants the usual way out has to call leave(), since close() would call it
// again.
void WebScreen::close() { m_description.close ? m_description.close() : leave(); }

void WebScreen::leave(bool animated)
{
    const auto slide = animated ? ScreenList::Slide::FromRight : ScreenList::Slide::None;
    NavigationController *navigation = navigationController();
    // A root cannot be popped from its own navigation, so the whole navigation is taken off
    // whatever carries it.
    const bool isRoot = navigation && navigation->root() == this;
    if (isOnTop() && !isRoot) return navigation->pop(animated);
    ViewController *whole = isRoot ? static_cast<ViewController *>(navigation) : this;
    PhoneWindow *window = PhoneWindow::key();
    ViewController *below = whole->parentController();
    // An overlay of the window is looked for first, then a child of the parent screen;
    // leaveCarrier() takes what is left, also when there is no key window.
    if (window && window->overlays().contains(whole))
        window->remove(whole, slide);
    else if (below && below->childControllers().contains(whole))
        below->removeChild(whole, slide);
    else
        whole->leaveCarrier();
}
