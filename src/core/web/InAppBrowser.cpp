#include "InAppBrowser.h"

#include <QUrl>
#include <core/service/NetEngine.h>
#include <core/widgets/PhoneCall.h>
#include <core/widgets/Toasts.h>
#include <kit/device/OutsideApps.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>

ZVCommonLinkViewController::ZVCommonLinkViewController(const QString &linkUrlString, const QString &navTitle)
    : ViewController(u"News/Core/InAppBrowserView.qml"_s), m_linkUrlString(linkUrlString),
      m_nav(CustomNav::commonCustomNavWithClose(navTitle, this, {[this] { goBack(); }}, {[this] { close(); }},
                                                true, false)),
      m_page(new WebPage(this))
{
    setTitle(navTitle);
    m_nav->part(CustomNav::Fourth)->setPicture(u"ZVTW_more_operation-ico"_s);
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

void ZVCommonLinkViewController::viewDidLoad() { load(m_linkUrlString); }

void ZVCommonLinkViewController::load(const QString &address)
{
    const QString scheme = QUrl(address).scheme();
    scheme == u"http" || scheme == u"https" ? m_page->load(address) : finished(false);
}

void ZVCommonLinkViewController::goBack() { m_page->canGoBack() ? m_page->goBack() : close(); }

void ZVCommonLinkViewController::close()
{
    NavigationController *navigation = navigationController();
    if (navigation && navigation->screens().size() > 1) return navigation->pop();
    ViewController *presented = navigation ? static_cast<ViewController *>(navigation) : this;
    PhoneWindow *window = PhoneWindow::key();
    if (window && window->overlays().contains(presented))
        window->remove(presented, ScreenList::Slide::FromRight);
    else
        presented->leaveCarrier();
}

void ZVCommonLinkViewController::finished(bool succeeded)
{
    m_retrying = false;
    m_failed = !succeeded;
    Q_EMIT stateChanged();
}

void ZVCommonLinkViewController::refreshLoading()
{
    if (!APIRequest::isReachable()) return Toasts::displayHudError(u"网络连接失败啦!请连接网络"_s);
    if (!m_failed) return m_page->reload();
    m_retrying = true;
    Q_EMIT stateChanged();
    load(m_page->address()); // a page that never arrived has nothing to reload
}

void ZVCommonLinkViewController::showMoreOPActionSheetView()
{
    const QStringList buttons{u"刷新"_s, u"safari中打开"_s, u"取消"_s};
    Alert::showSheet({}, buttons, this, [this](int button) {
        if (button == 0) refreshLoading();
        if (button == 1) OutsideApps::open(m_page->address());
    });
}
