#include <QNetworkCookie>
#include <QQuickWebEngineProfile>
#include <QWebEngineCookieStore>
#include <QWebEngineUrlRequestInterceptor>
#include <kit/plugins/WebEngine.h>
#include <kit/web/PageCookies.h>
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
        Plugin::mute(u"^QWebEngine.* is neither a QObject"_s); // three of its own types, when QML imports it
        m_profile->setStorageName(u"Pages"_s);
        m_profile->setPersistentStoragePath(WebProfile::storageFolder());
        m_profile->setCachePath(WebProfile::cacheFolder());
        m_profile->setOffTheRecord(false);
        m_profile->setUrlRequestInterceptor(&m_requests);
        QObject::connect(m_profile->cookieStore(), &QWebEngineCookieStore::cookieAdded,
                         [](const QNetworkCookie &cookie) { PageCookies::instance().added(cookie); });
        QObject::connect(m_profile->cookieStore(), &QWebEngineCookieStore::cookieRemoved,
                         [](const QNetworkCookie &cookie) { PageCookies::instance().removed(cookie); });
    }

    void setCookie(const QNetworkCookie &cookie, const QUrl &origin) override
    {
        m_profile->cookieStore()->setCookie(cookie, origin);
    }

    void deleteCookie(const QNetworkCookie &cookie, const QUrl &origin) override
    {
        m_profile->cookieStore()->deleteCookie(cookie, origin);
    }

    void emptyCache() override { m_profile->clearHttpCache(); }
    void switchCacheOff() override { m_profile->setHttpCacheType(QQuickWebEngineProfile::NoCache); }

private:
    QQuickWebEngineProfile *m_profile = QQuickWebEngineProfile::defaultProfile();
    PageRequests m_requests;
};

} // namespace

NEWS_PLUGIN(WebEngine, WebEnginePlugin)
