#include "WebPage.h"

#include "WebProfile.h"

#include <QQuickWindow>
#include <QUrl>
#include <QUuid>
#include <kit/device/OutsideApps.h>
#include <kit/network/WebAddress.h>

WebPage::WebPage(QObject *parent)
    : Viewable(u"News/Kit/WebPageView.qml"_s, parent), m_scripts(new PageScripts(this)),
      m_questions(new PageQuestions(this))
{
    connect(&m_patience, &ClockTimer::fired, this, &WebPage::timedOut);
    connect(&m_leaving, &ClockTimer::fired, this, &WebPage::giveUpView);
}

WebPage::~WebPage() { leave(); }

// Ends what the present page still has under way.
void WebPage::leave()
{
    HttpClient::instance().cancel(this);
    WebProfile::giveHeaders(this, {}, {});
    ++m_loads;
    m_said = 0;
    m_trips = {};
    m_patience.stop();
    m_text.dropTicket();
    m_way.comesYet.clear();
    m_nextStop = NextStop::Load;
    m_held = false;
    if (!m_rules.asked()) m_questions->unsilence();
    m_questions->takeBack();
}

// Not while the web view waits for an answer, and not when another load has begun meanwhile.
void WebPage::soon(std::function<void()> action)
{
    const auto unlessReplaced = [this, load = m_loads, action = std::move(action)] {
        if (load == m_loads) action();
    };
    QMetaObject::invokeMethod(this, unlessReplaced, Qt::QueuedConnection);
}

void WebPage::load(const PageRequest &request)
{
    if (!m_rules.asked()) m_rules.giveWayOut();
    this->request(request, m_rules.asked().value_or(Navigation{.asker = Asker::App}));
}

void WebPage::load(const QString &address, const HttpHeaders &headers)
{
    load({.address = address, .headers = headers});
}

void WebPage::post(const QString &address, const QByteArray &body, const HttpHeaders &headers)
{
    load({.address = address, .body = body, .headers = headers});
}

void WebPage::loadAgain()
{
    if (m_tellsOfGivenUp) return soon([this] { tellOfGivenUp(); });
    const Navigation last = m_trip.navigation;
    if (!last.address.isEmpty()) request(m_trip.isRequest ? m_request : PageRequest{last.address}, last);
}

void WebPage::request(const PageRequest &request, const Navigation &cause)
{
    leave();
    m_request = request;
    m_address = request.address;
    m_text = {};
    const Navigation navigation{.address = m_address,
                                .kind = Kind::Other,
                                .asker = cause.asker,
                                .origin = cause.origin,
                                .redirectedBy = cause.redirectedBy};
    m_trip = {navigation, request.headers, true};
    m_held = request.body || request.withCredential || request.renewedAddress;
    if (request.body && !request.renewedAddress) return sendPost();
    m_held ? waitForSession() : showWhenPossible();
}

void WebPage::waitForSession()
{
    HttpClient::instance().credentialFor(
        m_address, this, [this, load = m_loads](const QByteArray &credential) {
            if (load != m_loads) return;
            if (m_request.renewedAddress)
                m_address = m_request.address = m_trip.navigation.address = m_request.renewedAddress();
            if (m_request.body) return sendPost();
            if (m_request.withCredential && !credential.isEmpty())
                m_trip.headers.append({"ApplicationContext", credential});
            m_held = false;
            showWhenPossible();
        });
}

// The web view cannot begin with one.
void WebPage::sendPost()
{
    started();
    m_patience.start(m_request.timeout);
    const HttpRequest post{"POST", m_address, m_request.headers, m_request.body, 0, m_request.withCredential};
    HttpClient::instance().send(post, this, [this](const HttpReply &reply) {
        m_held = false;
        m_patience.stop();
        const bool isPage = reply.arrived() && (reply.succeeded() || !reply.body.isEmpty());
        if (!isPage) return finishLoad({LoadEnd::Failed, m_address});
        WebProfile::takeCookies(reply);
        loadText(PageText::decoded(reply), reply.address);
    });
}

void WebPage::loadText(const QString &html, const QString &baseAddress)
{
    leave();
    m_address = baseAddress;
    m_text = {html, baseAddress};
    showWhenPossible();
}

// White is what says so itself: the document before may arrive only now, and be the busy one. What is loaded
// meanwhile waits for it.
void WebPage::makeRoom()
{
    constexpr int timeToLeave = 1'000; // milliseconds
    const bool hasView = std::exchange(m_ready, false);
    loadText({});
    if (!hasView) return;
    m_whiteTicket = QUuid::createUuid().toString(QUuid::Id128);
    // The web view may be waiting for an answer.
    const auto turnWhite = [this] {
        m_leaving.start(timeToLeave);
        Q_EMIT textWanted(PageText::placeholder(m_whiteTicket), {});
    };
    QMetaObject::invokeMethod(this, turnWhite, Qt::QueuedConnection);
}

void WebPage::turnedWhite()
{
    m_leaving.stop();
    m_whiteTicket.clear();
    m_ready = true;
    if (!m_address.isEmpty() || !m_text.html().isEmpty()) show();
}

void WebPage::giveUpView()
{
    m_whiteTicket.clear();
    m_scripts->pageIsGone();
    report(0, {}, {}, false, false);
    renewItem();
}

// With its process. It would only do the same again, so nothing but the reader's wish loads it; the app's
// next page comes all the same.
void WebPage::giveUpPage()
{
    const bool isLeft = m_held || isUnderWay();
    m_ready = false;
    if (isLeft) return giveUpView();
    leave();
    m_held = true;
    giveUpView();
    tellOfGivenUp();
}

// A screen may answer with a further try of its own: that one fails at once. The reader's comes later.
void WebPage::tellOfGivenUp()
{
    m_tellsOfGivenUp = true;
    finishLoad({LoadEnd::Failed, m_address});
    m_tellsOfGivenUp = false;
}

void WebPage::itemWanted() { WebProfile::prepare(); }

void WebPage::itemMade()
{
    QQuickItem *view = existingItem();
    connect(view, &QQuickItem::windowChanged, this, &WebPage::rest, Qt::QueuedConnection);
    // What the engine has painted is taken out when the page's process ends. An item without a parent counts
    // as shown, unless it is hidden itself, and to show what has no process any more ends the app.
    const auto follow = [view] {
        for (QQuickItem *painted : view->childItems()) painted->setVisible(view->isVisible());
    };
    connect(view, &QQuickItem::visibleChanged, view, follow);
    connect(view, &QQuickItem::childrenChanged, view, [=] {
        if (!view->isVisible()) follow();
    });
}

// The window must fetch what a web view has painted, or the engine waits for that, wide awake. So a view
// whose place has left the window stays there, unseen, until the place comes back or another one takes it.
void WebPage::rest()
{
    QQuickItem *view = existingItem();
    if (!view || view->window()) return;
    const auto *window = qobject_cast<QQuickWindow *>(qmlEngine(view)->parent());
    if (!window) return;
    if (!m_restingPlace) {
        m_restingPlace = new QQuickItem(window->contentItem());
        m_restingPlace->setParent(view);
        m_restingPlace->setVisible(false);
    }
    auto *place = qobject_cast<ViewHost *>(view->parentItem());
    m_restingPlace->setSize(place ? place->size() : view->size()); // the page is not laid out anew
    view->setFocus(false); // or the window would turn to it with the keys
    view->setParentItem(m_restingPlace);
    if (!place) return;
    const auto comeBack = [this, view, place] {
        if (place->controller() == this && view->parentItem() == m_restingPlace) place->show();
    };
    connect(place, &QQuickItem::windowChanged, view, comeBack, Qt::SingleShotConnection);
}

void WebPage::showWhenPossible()
{
    if (m_ready) m_rules.asked() ? soon([this] { show(); }) : show();
}

void WebPage::show()
{
    if (m_held) return;
    m_scripts->holdStartScripts(m_text.isLong());
    if (m_text.isGiven()) return Q_EMIT textWanted(m_text.forWebView(), m_text.base());
    if (m_address.isEmpty()) return;
    m_trips.expect(m_trip);
    Q_EMIT addressWanted(m_address);
}

void WebPage::ready()
{
    m_ready = true;
    m_scripts->installStartScripts();
    show();
}

void WebPage::reload()
{
    m_rules.giveWayOut();
    if (m_text.isGiven() && m_address == m_text.base())
        loadText(m_text.html(), m_text.base());
    else if (m_page.isEmpty())
        loadAgain();
    else
        step(u"reload"_s);
}

void WebPage::step(const QString &name)
{
    m_trips.expectStep(name);
    Q_EMIT command(name);
}

void WebPage::stop()
{
    m_nextStop = NextStop::Load;
    if (m_held) {
        leave();
        finishLoad({LoadEnd::Cancelled, m_address});
    } else {
        m_trips = {};
        m_way.isStopped = true;
        Q_EMIT command(u"stop"_s);
    }
}

void WebPage::forgetPages()
{
    leave();
    m_held = m_forgetsHistory = true; // what is on its way does not arrive any more
    Q_EMIT command(u"stop"_s);
    if (m_scripts->hasPage()) runScript(u"document.documentElement.replaceChildren()"_s);
    Q_EMIT pagesForgotten();
}

void WebPage::setHeadersFor(const QString &origin, std::function<HttpHeaders()> headers)
{
    m_originHeaders.insert(WebAddress::origin(origin), std::move(headers));
}

// The system's browser shows the reader what arrives; a file out of the page itself is refused. No script
// opens that browser again and again.
bool WebPage::takesDownload(const QUrl &address)
{
    const QStringList own{WebAddress::origin(m_page), WebAddress::origin(m_way.goal),
                          WebAddress::origin(m_frameGoal)};
    const bool leadsOut =
        WebAddress::isWeb(address) && own.contains(WebAddress::origin(address)) && m_rules.takeWayOut();
    if (leadsOut) OutsideApps::open(address.toString(QUrl::FullyEncoded));
    return leadsOut;
}

void WebPage::report(int progress, const QString &title, const QUrl &address, bool canGoBack,
                     bool canGoForward)
{
    m_page = address.toString(QUrl::FullyEncoded);
    const QString own = PageText::isAddress(title, address) ? QString() : title;
    if (std::exchange(m_title, own) != own) Q_EMIT titleChanged();
    if (std::exchange(m_progress, progress) != progress) Q_EMIT progressChanged();
    const bool back = std::exchange(m_canGoBack, canGoBack) != canGoBack;
    if (std::exchange(m_canGoForward, canGoForward) != canGoForward || back) Q_EMIT historyChanged();
}

void WebPage::scrolled(double offset)
{
    if (std::exchange(m_scrollOffset, offset) != offset) Q_EMIT scrollOffsetChanged();
}

// What the web view puts in the place of a failed page answers nothing.
void WebPage::findOutWhetherBlank(QObject *context, std::function<void(bool)> told)
{
    runScript(
        u"!document.documentElement.innerText.trim() && !document.images.length"_s, context,
        [told = std::move(told)](const QVariant &isBlank) { told(!isBlank.isValid() || isBlank.toBool()); });
}
