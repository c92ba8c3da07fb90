#include <QNetworkCookie>
#include <QQuickWebEngineProfile>
#include <QWebEngineCookieStore>
#include <QWebEngineUrlRequestInterceptor>
#include <kit/plugins/WebEngine.h>
#include <kit/storage/Files.h>
#include <kit/web/WebProfile.h>

namespace {

class PageRequests : public QWebEngineUrlRequestInterceptor
{
public:
    void interceptRequest(QWebEngineUrlRequestInfo &request) override
    {
        if (request.resourceType() != QWebEngineUrlRequestInfo::ResourceTypeMainFrame) return;
        for (const auto &[name, value] : WebProfile::takeHeaders(request.requestUrl()))
            request.setHttpHeader(name, value);
    }
};

class WebEnginePlugin final : public WebEngine
{
public:
    WebEnginePlugin()
    {
        m_profile->setStorageName(u"Pages"_s);
        m_profile->setPersistentStoragePath(Files::home() + u"/Pages"_s);
        m_profile->setCachePath(Files::caches() + u"/Pages"_s);
        m_profile->setOffTheRecord(false);
        m_profile->setUrlRequestInterceptor(new PageRequests);
    }

    void setCookie(const QNetworkCookie &cookie, const QUrl &origin) override
    {
        m_profile->cookieStore()->setCookie(cookie, origin);
    }

private:
    QQuickWebEngineProfile *m_profile = QQuickWebEngineProfile::defaultProfile();
};

} // namespace

NEWS_PLUGIN(WebEngine, WebEnginePlugin)
