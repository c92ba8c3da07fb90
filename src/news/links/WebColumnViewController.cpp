/*
 * Shows the web page of a column and remembers in m_loadedAddress what was last tried, so that
 * coming back does not load the same address again. reload() tries again regardless, or emits
 * addressWanted() when there is no address.
 */
#include "WebColumnViewController.h"

#include <core/widgets/outside/PhoneCall.h>
#include <kit/network/WebAddress.h>

WebColumnViewController::WebColumnViewController(QObject *parent)
    : ViewController(u"News/News/WebColumnView.qml"_s, parent), m_page(new WebPage(this))
{
    m_page->addRule(this, PhoneCall::rule());
    connect(m_page, &WebPage::loadEnded, this, [this](const LoadEnd &end) { setFailed(end.failed()); });
}

void WebColumnViewController::setColumn(const Part &column)
{
    setTitle(column.partName);
    m_address = column.linkUrl.trimmed();
    if (hasAppeared()) loadIfNew();
}

void WebColumnViewController::setBarsHeight(double height)
{
    if (std::exchange(m_barsHeight, height) != height) Q_EMIT barsHeightChanged();
}

void WebColumnViewController::loadIfNew()
{
    // An empty address equals the initial m_loadedAddress, so it is let through by itself for
    // load() to set the failed state.
    if (m_address != m_loadedAddress || m_address.isEmpty()) load();
}

void WebColumnViewController::reload() { m_address.isEmpty() ? Q_EMIT addressWanted() : load(); }

void WebColumnViewController::load()
{
    m_loadedAddress = m_address;
    // This also clears an earlier failure before a new try.
    setFailed(!WebAddress::isWeb(m_address));
    if (!m_failed) m_page->load(m_address);
}

void WebColumnViewController::setFailed(bool failed)
{
    if (std::exchange(m_failed, failed) != failed) Q_EMIT failedChanged();
}
