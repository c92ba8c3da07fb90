/*
 * Loads a web address into its page when the view first appears. Before that, setAddress() only
 * notes the address; afterwards it loads a new one at once. The end of a load sets the failed
 * state that QML sees.
 */
#include "WebColumnViewController.h"

#include <core/NetEngine.h>
#include <core/Toasts.h>

WebColumnViewController::WebColumnViewController(const QString &title, const QString &address,
                                                 QObject *parent)
    : ViewController(QStringLiteral("News/News/WebColumnView.qml"), parent), m_address(address),
      m_page(new WebPage(this))
{
    setTitle(title);
    connect(m_page, &WebPage::loadFinished, this, [this](bool succeeded) { setFailed(!succeeded); });
}

void WebColumnViewController::setAddress(const QString &address)
{
    // An empty address is ignored and the old one stays; an equal one causes no second load.
    if (address.isEmpty() || std::exchange(m_address, address) == address) return;
    if (hasAppeared()) m_page->load(m_address);
}

void WebColumnViewController::viewDidAppear()
{
    // A page that has an address is left alone, so coming back does not load it again.
    if (m_page->address().isEmpty() && !m_address.isEmpty()) m_page->load(m_address);
}

void WebColumnViewController::reload()
{
    if (!APIRequest::isReachable())
        return Toasts::displayHudError(QStringLiteral("网络连接失败啦!请连接网络"));
    m_page->load(m_address);
}

void WebColumnViewController::setFailed(bool failed)
{
    if (std::exchange(m_failed, failed) != failed) Q_EMIT failedChanged();
}
