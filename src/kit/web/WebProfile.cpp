#include "WebProfile.h"

#include <QNetworkCookie>
#include <QQuickWebEngineProfile>
#include <QWebEngineCookieStore>
#include <QWebEngineUrlRequestInterceptor>
#include <kit/storage/Files.h>

namespace {

struct Expected
{
    QUrl address;
    HttpHeaders headers;
};

QHash<const QObject *, Expected> &expected()
{
    static QHash<const QObject *, Expected> requests;
    return requests;
}

// The web engine writes addresses in its own way: what they have in common is enough for one request.
bool isSamePage(const QUrl &a, const QUrl &b)
{
    const auto path = [](const QUrl &url) { return url.path().isEmpty() ? u"/"_s : url.path(); };
    return a.scheme() == b.scheme() && a.host() == b.host() && a.port() == b.port() && path(a) == path(b);
}

class PageRequests : public QWebEngineUrlRequestInterceptor
{
public:
    void interceptRequest(QWebEngineUrlRequestInfo &request) override
    {
        if (request.resourceType() != QWebEngineUrlRequestInfo::ResourceTypeMainFrame) return;
        for (auto entry = expected().begin(); entry != expected().end(); ++entry) {
            if (!isSamePage(entry->address, request.requestUrl())) continue;
            for (const auto &[name, value] : std::as_const(entry->headers))
                request.setHttpHeader(name, value);
            expected().erase(entry);
            return;
        }
    }
};

} // namespace

namespace WebProfile {

void prepare()
{
    static bool done = false;
    if (std::exchange(done, true)) return;
    QQuickWebEngineProfile *profile = QQuickWebEngineProfile::defaultProfile();
    profile->setStorageName(u"Pages"_s);
    profile->setPersistentStoragePath(Files::home() + u"/Pages"_s);
    profile->setCachePath(Files::caches() + u"/Pages"_s);
    profile->setOffTheRecord(false);
    profile->setUrlRequestInterceptor(new PageRequests);
}

void giveHeaders(const QObject *page, const QString &address, const HttpHeaders &headers)
{
    if (headers.isEmpty())
        expected().remove(page);
    else
        expected().insert(page, {QUrl(address), headers});
}

void takeCookies(const HttpReply &reply)
{
    QWebEngineCookieStore *store = QQuickWebEngineProfile::defaultProfile()->cookieStore();
    for (const auto &[name, value] : reply.headers) {
        if (name.toLower() != "set-cookie") continue;
        for (const QNetworkCookie &cookie : QNetworkCookie::parseCookies(value))
            store->setCookie(cookie, QUrl(reply.address));
    }
}

} // namespace WebProfile
