/*
 * Shows a web page with its own bar for back, close and more. The constructor wires the bar and
 * the page, and viewDidLoad() starts the load. Each load ends in finished(), which hides the
 * waiting sign and records in m_failed whether the page arrived; reload() depends on that record.
 * Leaving goes through close(), whichever way the browser was opened.
 */
#include "InAppBrowser.h"

#include "NetEngine.h"
#include "PhoneCall.h"
#include "Toasts.h"

#include <kit/Clock.h>
#include <kit/NavigationController.h>
#include <kit/OutsideApps.h>
#include <kit/PhoneWindow.h>

ZVCommonLinkViewController::ZVCommonLinkViewController(const QString &linkUrlString, const QString &navTitle)
    : ViewController(QStringLiteral("News/Core/InAppBrowserView.qml")), m_linkUrlString(linkUrlString),
      m_nav(CustomNav::commonCustomNavWithClose(navTitle, this, {[this] { goBack(); }}, {[this] { close(); }},
                                                true, false)),
      m_page(new WebPage(this))
{
    setTitle(navTitle);
    m_nav->part(CustomNav::Fourth)->setPicture(QStringLiteral("ZVTW_more_operation-ico"));
    m_nav->part(CustomNav::Fourth)->action = [this] { showMoreOPActionSheetView(); };
    m_page->addRule(this, PhoneCall::rule());
    connect(m_page, &WebPage::loadFinished, this, &ZVCommonLinkViewController::finished);
}

ZVCommonLinkViewController *ZVCommonLinkViewController::present(const QString &linkUrlString,
                                                                const QString &navTitle)
{
    auto *browser = new ZVCommonLinkViewController(linkUrlString, navTitle);
    PhoneWindow::key()->lay(browser, ScreenList::Slide::FromRight);
    return browser;
}

void ZVCommonLinkViewController::viewDidLoad() { m_page->load(m_linkUrlString); }

// Back first walks through the page's own history; at its beginning it closes the browser.
void ZVCommonLinkViewController::goBack() { m_page->canGoBack() ? m_page->goBack() : close(); }

// The page is blanked only after the slide time, so it does not go empty while the screen is still
// sliding out.
void ZVCommonLinkViewController::close()
{
    NavigationController *navigation = navigationController();
    // A browser that somebody keeps must not go on playing what its page plays.
    Clock::after(ScreenList::slideTime, m_page,
                 [page = m_page] { page->load(QStringLiteral("about:blank")); });
    // Other screens lie below this one in the same navigation, so popping is enough.
    if (navigation && navigation->screens().size() > 1) return navigation->pop();
    // As the root of a navigation, the browser must take the whole navigation away with it, or an
    // empty carrier would stay over the window.
    ViewController *presented = navigation ? static_cast<ViewController *>(navigation) : this;
    PhoneWindow *window = PhoneWindow::key();
    if (window && window->overlays().contains(presented))
        window->remove(presented, ScreenList::Slide::FromRight);
    else
        presented->leaveCarrier();
}

void ZVCommonLinkViewController::finished(bool succeeded)
{
    if (m_errorWaitHUD) m_errorWaitHUD->hide();
    // m_failed is the opposite of succeeded, so an old value equal to succeeded means a change:
    // after a failure (true), a load that succeeds (true) emits the signal.
    if (std::exchange(m_failed, !succeeded) == succeeded) Q_EMIT failedChanged();
}

bool ZVCommonLinkViewController::reload()
{
    if (!APIRequest::isReachable()) {
        Toasts::displayHudError(QStringLiteral("网络连接失败啦!请连接网络"));
        return false;
    }
    // A page that never arrived has nothing to reload.
    m_failed ? m_page->load(m_linkUrlString) : m_page->reload();
    return true;
}

// The waiting sign is shown only when a load was really started, because finished() is what hides
// it again.
void ZVCommonLinkViewController::refreshLoading()
{
    if (!reload()) return;
    m_errorWaitHUD = Hud::show(
        {.text = QStringLiteral("加载中..."), .waiting = true, .minimumSize = QSize(132, 108)}, this);
}

void ZVCommonLinkViewController::showMoreOPActionSheetView()
{
    const QStringList buttons{QStringLiteral("刷新"), QStringLiteral("safari中打开"), QStringLiteral("取消")};
    // The numbers are positions in the list above; 2, cancel, needs no action. Button 1 opens the
    // address the page is at now, which may differ from the one it was opened with.
    Alert::showSheet({}, buttons, this, [this](int button) {
        if (button == 0) reload();
        if (button == 1) OutsideApps::open(m_page->address());
    });
}
