#include <QNetworkCookie>
#include <QQuickWebEngineProfile>
#include <QWebEngineCookieStore>
#include <QWebEngineUrlRequestInterceptor>
#include <kit/network/WebAddress.h>
#include <kit/plugins/WebEngine.h>
#include <kit/web/PageCookies.h>
#include <kit/web/WebProfile.h>

namespace {

class PageRequests : public QWebEngineUrlRequestInterceptor
{
public:
    void interceptRequest(QWebEngineUrlRequestInfo &request) override
    {
        const QUrl address = request.requestUrl();
        const bool isPage = request.resourceType() == QWebEngineUrlRequestInfo::ResourceTypeMainFrame;
        for (const auto &[name, value] : isPage ? WebProfile::takeHeaders(address) : HttpHeaders())
            request.setHttpHeader(name, value);
        // With a further header, what a script asks of another host would need that host's consent.
        const bool isOwnFile = WebAddress::origin(address) == WebAddress::origin(request.firstPartyUrl());
        if (pastCache && (isPage || isOwnFile)) request.setHttpHeader("Cache-Control", "no-cache");
    }

    bool pastCache = false;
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

    // The profile's own way to empty its cache, or to do without one, ends the loads under way and forgets
    // the cookies that have no expiry date.
    void switchCacheOff() override { m_requests.pastCache = true; }

private:
    QQuickWebEngineProfile *m_profile = QQuickWebEngineProfile::defaultProfile();
    PageRequests m_requests;
};

} // namespace

NEWS_PLUGIN(WebEngine, WebEnginePlugin)
