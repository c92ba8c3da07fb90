#include <QNetworkCookie>
#include <QQuickWebEngineProfile>
#include <QWebEngineCookieStore>
#include <QWebEngineUrlRequestInterceptor>
#include <kit/plugins/WebEngine.h>
#include <kit/web/PageCookies.h>
#include <kit/web/WebProfile.h>

namespace {

// When QML first imports the engine, Qt warns about three of the engine's own types, in no logging category.
void muteTypeWarnings()
{
    static const QtMessageHandler next =
        qInstallMessageHandler([](QtMsgType type, const QMessageLogContext &context, const QString &line) {
            const bool isMuted = line.startsWith(u"QWebEngine") && line.contains(u" is neither a QObject");
            if (!isMuted && next) next(type, context, line);
        });
}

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
        muteTypeWarnings();
        m_profile->setStorageName(u"Pages"_s);
        m_profile->setPersistentStoragePath(WebProfile::storageFolder());
        m_profile->setCachePath(WebProfile::cacheFolder());
        m_profile->setOffTheRecord(false);
        m_profile->setUrlRequestInterceptor(new PageRequests);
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
};

} // namespace

NEWS_PLUGIN(WebEngine, WebEnginePlugin)
