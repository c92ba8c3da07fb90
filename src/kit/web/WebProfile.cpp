#include "WebProfile.h"

#include "PageCookies.h"

#include <QNetworkCookie>
#include <QUrl>
#include <kit/network/WebAddress.h>
#include <kit/plugins/WebEngine.h>
#include <kit/storage/Files.h>
#include <kit/storage/UserDefaults.h>
#include <kit/storage/Wastebasket.h>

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

const QString staleCache = u"pagesCacheIsStale"_s;

bool engineRuns = false;
bool cacheIsOff = false;

void discardStaleCache()
{
    if (engineRuns || !UserDefaults::standard().has(staleCache)) return;
    Wastebasket::discard(WebProfile::cacheFolder());
    UserDefaults::standard().remove(staleCache);
}

// What had to wait for the engine is done before its first page.
WebEngine &engine()
{
    discardStaleCache();
    WebEngine &engine = WebEngine::instance();
    if (!std::exchange(engineRuns, true) && cacheIsOff) engine.switchCacheOff();
    for (const PageCookie &cookie : PageCookies::instance().takeDoomed())
        engine.deleteCookie(QNetworkCookie(cookie.name.toUtf8()), cookie.address());
    return engine;
}

void deleteCookies(const std::function<bool(const PageCookie &)> &isMeant)
{
    PageCookies::instance().doom(isMeant);
    if (engineRuns) engine();
}

} // namespace

namespace WebProfile {

void preload()
{
    discardStaleCache();
    WebEngine::preload();
}

void prepare() { engine(); }

QString storageFolder() { return Files::home() + u"/Pages"_s; }

QString cacheFolder() { return Files::caches() + u"/Pages"_s; }

void giveHeaders(const QObject *page, const QString &address, const HttpHeaders &headers)
{
    auto &requests = expected();
    requests.remove(page);
    if (address.isEmpty()) return;
    Expected request{QUrl(address), headers};
    for (Expected &other : requests)
        if (other.headers != headers && WebAddress::isSamePage(other.address, request.address)) {
            other.headers.clear();
            request.headers.clear();
        }
    requests.insert(page, request);
}

HttpHeaders takeHeaders(const QUrl &page)
{
    for (auto entry = expected().begin(); entry != expected().end(); ++entry)
        if (WebAddress::isSamePage(entry->address, page)) return expected().take(entry.key()).headers;
    return {};
}

void takeCookies(const HttpReply &reply)
{
    for (const auto &[name, value] : reply.headers) {
        if (name.toLower() != "set-cookie") continue;
        for (const QNetworkCookie &cookie : QNetworkCookie::parseCookies(value))
            engine().setCookie(cookie, QUrl(reply.address));
    }
}

void deleteCookie(const QString &name)
{
    deleteCookies([&](const PageCookie &cookie) { return cookie.name == name; });
}

void deleteCookiesOf(const QStringList &hosts)
{
    UserDefaults::standard().set(staleCache, true);
    deleteCookies([&](const PageCookie &cookie) {
        return std::ranges::any_of(hosts, [&](const QString &host) { return cookie.goesTo(host); });
    });
}

void switchCacheOff()
{
    if (!std::exchange(cacheIsOff, true) && engineRuns) engine().switchCacheOff();
}

} // namespace WebProfile
