#include "ListAndCardNewDetailViewController.h"

#include <core/NetEngine.h>
#include <core/Toasts.h>
#include <kit/NavigationController.h>
#include <session/Endpoints.h>

ListAndCardNewDetailViewController::ListAndCardNewDetailViewController(const Reading &reading)
    : ViewController(QStringLiteral("News/Article/ListAndCardNewDetailView.qml")), m_reading(reading),
      m_nav(CustomNav::newsDetailCustomNav(reading.navTitle, this, [this] { back(); }, {}))
{
    setTitle(reading.news.newsTitle);
    if (!m_reading.contentWebView) m_reading.contentWebView = new WebPage(this);
}

void ListAndCardNewDetailViewController::viewDidLoad()
{
    NetEngine::sharedInstance()->getNewsDetail(m_reading.news.newsId, true, this,
                                               [this](const BSAPIResponse &response) { arrived(response); });
}

void ListAndCardNewDetailViewController::arrived(const BSAPIResponse &response)
{
    if (response.resStatusCode != 200) return Toasts::displayHudError(response.errMsg);
    page()->loadText(QString::fromUtf8(response.dataResponse),
                     Endpoints::base(QStringLiteral("news")) + u'/');
}

void ListAndCardNewDetailViewController::back()
{
    if (m_reading.origin == Origin::WindowRoot) return Doors::open().backToHome();
    if (m_reading.origin == Origin::OverWindow) return navigationController()->leaveCarrier();
    navigationController()->pop();
}
