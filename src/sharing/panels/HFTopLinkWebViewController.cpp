/*
 * Shows the linked page, checking its host before each load. First opening and retry share
 * loadIfReachable and differ when the host is out of reach: the first fails at once with a notice,
 * while a retry fails only when m_givingUp fires.
 */
#include "HFTopLinkWebViewController.h"

#include <kit/dialogs/Hud.h>
#include <kit/network/Reachability.h>
#include <kit/network/WebAddress.h>

namespace {

constexpr int loadTimeout = 10'000, noticeTime = 3'000;

QString hostWithPort(const QUrl &address)
{
    // A port in the address wins; otherwise https gives 443 and other schemes 80, so an https
    // address without a port is asked for as host:443.
    return address.host() + u':' + QString::number(address.port(address.scheme() == u"https" ? 443 : 80));
}

} // namespace

HFTopLinkWebViewController::HFTopLinkWebViewController(const QString &title, const QString &url,
                                                       const QColor &navColor, const QColor &titleColor)
    : WebScreen(title), m_url(url)
{
    describe({.color = navColor,
              .pageName = u"top link page"_s,
              .waiting = {WebWaiting::FirstLoad, u"加载中"_s},
              .failure = {.face = WebFailure::TapToRetry,
                          .text = u"请检查您的网络，重新加载吧"_s,
                          .button = u"重新加载"_s},
              .backRules = {{AddressTest(), [this] { leftBackClick(); }}}});
    nav()->setTitleColor(titleColor);
    connect(&m_givingUp, &ClockTimer::fired, this, [this] { fail({LoadEnd::Offline, m_url}); });
}

void HFTopLinkWebViewController::viewDidLoad()
{
    waitForLoad();
    loadIfReachable([this] {
        fail({LoadEnd::Offline, m_url});
        Hud::show({.text = u"没有网络"_s, .minimumSize = {132, 108}, .lifetime = noticeTime}, this);
    });
}

void HFTopLinkWebViewController::retry()
{
    if (isWaiting()) return;
    waitForLoad(u"加载中..."_s);
    loadIfReachable([this] { m_givingUp.start(noticeTime); });
}

void HFTopLinkWebViewController::loadIfReachable(std::function<void()> otherwise)
{
    Reachability::instance().renew(hostWithPort(QUrl(m_url)), this, [this, otherwise](bool reachable) {
        if (!reachable) return otherwise();
        if (m_hasBegunLoading) return page()->loadAgain();
        // Stays false for an address that isWeb rejects, so the next try calls load again instead
        // of loadAgain.
        m_hasBegunLoading = WebAddress::isWeb(QUrl(m_url));
        load({.address = m_url, .timeout = loadTimeout});
    });
}

void HFTopLinkWebViewController::leftBackClick()
{
    // Emitted before leave, so that listeners hear of it while the page is still there.
    Q_EMIT willPop();
    leave();
}
