/*
 * Gives the logged-in user's identity to own pages, in the address or by script calls, and sends
 * the reader to the login form when there is no valid login. The rules made here lead to
 * checkLogin, open or buy. An address that must wait for a login is kept in m_pending without
 * identity, and resume opens it after the login notice, so that it gets the new session. Addresses
 * are extended through extended, which yields a null string for a page that is not an own one.
 */
#include "SessionHandOver.h"

#include <core/doors/AccountDoors.h>
#include <core/web/rules/OwnPages.h>
#include <core/web/screen/WebScreen.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/JsonText.h>
#include <kit/web/WebProfile.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>
#include <session/SessionNames.h>

namespace {

// Encoded, so that a & or = within a value cannot be read as the start of another parameter.
QString asQueryValue(const QString &text) { return QString::fromLatin1(QUrl::toPercentEncoding(text)); }

QString userParameter() { return u"&user="_s + asQueryValue(session()->getUserID()); }

} // namespace

SessionHandOver::SessionHandOver(WebScreen *screen, const QString &hostPrefix)
    : m_screen(screen), m_hostPrefix(hostPrefix)
{
    NotificationCenter::instance().observe(Notifications::loginIn, this,
                                           [this](const Notification &) { resume(); });
}

QString SessionHandOver::extended(const QString &address, const QString &parameters)
{
    // The test is made on the finished address, the one that would really be loaded.
    const QString whole = Address::extended(address, parameters);
    return OwnPages::isOwn(QUrl(whole)) ? whole : QString();
}

QString SessionHandOver::withIdentity(const QString &address, const QString &mark)
{
    return extended(address,
                    userParameter() + u"&sessionId="_s + asQueryValue(session()->getSessionId()) + mark);
}

QString SessionHandOver::withUser(const QString &address) { return extended(address, userParameter()); }

bool SessionHandOver::wouldTellAStranger(const QString &address)
{
    const QString sessionId = asQueryValue(session()->getSessionId());
    // The session id is sought in its encoded form, as withIdentity writes it. An empty one is
    // ruled out first, since every string contains the empty string.
    return !sessionId.isEmpty() && address.contains(sessionId) && !OwnPages::isOwn(QUrl(address));
}

AddressRule SessionHandOver::loginCheck()
{
    return {Address::contains(u"mobile/vcheckuserlogin"_s, Qt::CaseInsensitive),
            AddressRule::Who::OwnPageOrApp,
            [this](const PageNavigation &navigation) { checkLogin(navigation.address); }};
}

// What has led here is a redirection. Out of the cache it would lead here again at each step back, also when
// the session is valid: the reader would go round in circles.
void SessionHandOver::checkLogin(const QString &address)
{
    WebProfile::switchCacheOff();
    const QString callback = Address::after(u"callback="_s, address);
    // The callback lacks the front of its host: prefix "m." and callback "shop/list" give
    // "m.shop/list" behind the scheme.
    if (!callback.isEmpty()) return open(u"http://"_s + m_hostPrefix + callback);
    // With no callback there is nowhere to return to, and an address left from earlier must not
    // open after this login.
    m_pending.clear();
    if (session()->needsLogin()) showLogin();
}

AddressRule SessionHandOver::reloadWithIdentity(const AddressTest &test, const QString &mark)
{
    return {test, AddressRule::Who::OwnPageOrApp,
            [this, mark](const PageNavigation &navigation) { open(navigation.address, mark); }};
}

AddressRule SessionHandOver::purchase(const AddressTest &test, AfterLogin afterLogin, Gives gives)
{
    return {
        test, AddressRule::Who::OwnPageOrApp,
        [this, afterLogin, gives](const PageNavigation &navigation) { buy(navigation, afterLogin, gives); }};
}

void SessionHandOver::open(const QString &address, const QString &mark)
{
    // Asked before anything else, so that no login form appears for an address that could not be
    // given the identity anyway.
    if (withIdentity(address, mark).isNull()) return;
    // load gets a function instead of a finished address, so the identity is read from the session
    // when that function runs.
    if (!session()->needsLogin())
        return m_screen->load([=] { return PageRequest{withIdentity(address, mark)}; });
    m_pending = address;
    m_pendingMark = mark;
    showLogin();
}

void SessionHandOver::buy(const PageNavigation &navigation, AfterLogin afterLogin, Gives gives)
{
    const AddressTest isInShop = Address::beginsWith(m_hostPrefix + Endpoints::bareHost(u"api_host_wrc"_s));
    const bool shopAsks = OwnPages::appAsks(navigation) || isInShop(navigation.origin);
    // The last part of the first parameter: "type=goumai&id=5" gives "type=goumai" and then
    // "goumai". The same word in a later place does not count.
    const QString firstValue = Address::query(navigation.address).section(u'&', 0, 0).section(u'=', -1);
    // The word, a target in the shop and a request from the shop or the app itself must come
    // together; otherwise nothing happens.
    if (firstValue != u"goumai" || !isInShop(navigation.address) || !shopAsks) return;
    if (session()->needsLogin()) {
        // After the login, resume loads this address with the identity added; it does not come
        // through buy again.
        if (afterLogin == AfterLogin::GoesOn) m_pending = navigation.address, m_pendingMark = QString();
        return showLogin();
    }
    auto *purchase = new QObject(this); // ends when the reader goes elsewhere
    // A new load destroys the context, so a renewal that answers late no longer moves the reader.
    connect(m_screen->page(), &WebPage::loadStarted, purchase, &QObject::deleteLater);
    // The query is cut off, because here the identity goes to the page by script:
    // "shop/pay?type=goumai" becomes "shop/pay".
    const QString next = navigation.address.section(u'?', 0, 0);
    session()->renewIfExpired(purchase, [this, purchase, gives, next] {
        purchase->deleteLater();
        // Read inside the callback, after the renewal, so that the page gets the session now
        // valid.
        QList<std::pair<QString, QString>> calls{{u"setUserId"_s, session()->getUserID()}};
        if (gives == Gives::UserAndSession) calls.emplaceBack(u"setSessionId"_s, session()->getSessionId());
        // The next page loads only once the script has answered, as loading at once could replace
        // the page before its functions ran.
        call(calls, [this, next] { m_screen->load({next}); });
    });
}

void SessionHandOver::call(const QList<std::pair<QString, QString>> &calls, std::function<void()> done)
{
    QString script;
    // Quoting makes each value a string literal, so user 42 gives setUserId("42"); and quotes in a
    // value cannot end it early.
    for (const auto &[function, value] : calls) script += u"%1(%2);"_s.arg(function, JsonText::quoted(value));
    OwnPages::runScript(m_screen->page(), script, this, [done = std::move(done)](const QVariant &) {
        if (done) done();
    });
}

void SessionHandOver::showLogin()
{
    ViewController *navigation = m_screen->navigationController();
    // The form may outlive this object, hence the weak pointer in its back callback.
    AccountDoors::open().loginWithBack(navigation ? navigation : m_screen, [handOver = QPointer(this)] {
        if (handOver) Q_EMIT handOver->loginLeft();
    });
}

// Anonymous logins are announced too.
void SessionHandOver::resume()
{
    if (m_ignoresLogins || m_pending.isEmpty()) return;
    // After an anonymous login a real one is still needed, so the address stays pending for the
    // next notice.
    if (!session()->needsLogin()) open(m_pending, m_pendingMark);
}
