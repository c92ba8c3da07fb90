/*
 * Holds what the web pages of the app share: headers waiting for a request, a mark for stores to
 * be thrown away, and two flags for the engine's state. Work that needs the engine goes through
 * engine(), which first clears stale stores, then starts the engine and catches up on cookies
 * doomed in the meantime. Stores can be moved only while engineRuns is false, so a later wish to
 * discard them just leaves the mark.
 */
#include "WebProfile.h"

#include "PageCookies.h"

#include <QDirIterator>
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

// One entry for a page at most. The pointer serves as a key and is not followed here.
QHash<const QObject *, Expected> &expected()
{
    static QHash<const QObject *, Expected> requests;
    return requests;
}

const QString staleStores = u"pagesCacheIsStale"_s;

bool engineRuns = false;
bool cacheIsOff = false;

// Its files are the cookies and the engine's own.
QStringList storedByPages()
{
    QStringList folders;
    const QDir storage(WebProfile::storageFolder());
    for (const QString &name : storage.entryList(QDir::Dirs | QDir::NoDotAndDotDot))
        folders += storage.filePath(name);
    return folders;
}

// The engine lets a page fill most of the disk.
bool isTooMuchStored()
{
    // Small files count as 4096 bytes, so 48,829 empty ones already pass the limit (200,003,584).
    constexpr qint64 most = 200'000'000, smallest = 4096; // what a file takes at least
    qint64 sum = 0;
    for (const QString &folder : storedByPages())
        for (QDirIterator files(folder, QDir::Files, QDirIterator::Subdirectories);
             files.hasNext() && sum <= most;)
            sum += qMax(files.nextFileInfo().size(), smallest);
    return sum > most;
}

void discardStaleStores()
{
    // The cheap tests come first: the folders are measured only when the engine is not running and
    // no mark is set.
    if (engineRuns || !(UserDefaults::standard().has(staleStores) || isTooMuchStored())) return;
    QDir cache(WebProfile::cacheFolder());
    cache.mkpath(u"."_s);
    // Moved below the cache folder, the stores go in one sweep with it. What cannot be moved is
    // deleted where it lies.
    for (const QString &folder : storedByPages())
        if (!cache.rename(folder, u"stored "_s + QFileInfo(folder).fileName()))
            QDir(folder).removeRecursively();
    Wastebasket::discard(cache.path());
    // The mark goes last, so that work cut short before this is done again.
    UserDefaults::standard().remove(staleStores);
}

// What had to wait for the engine is done before its first page.
WebEngine &engine()
{
    // This must come before instance(): once the engine runs, the stores are no longer touched.
    discardStaleStores();
    WebEngine &engine = WebEngine::instance();
    if (!std::exchange(engineRuns, true) && cacheIsOff) engine.switchCacheOff();
    for (const PageCookie &cookie : PageCookies::instance().takeDoomed())
        engine.deleteCookie(QNetworkCookie(cookie.name.toUtf8()), cookie.address());
    return engine;
}

// Dooming comes first; a running engine then deletes at once through engine(), otherwise the
// cookies wait for its start.
void deleteCookies(const std::function<bool(const PageCookie &)> &isMeant)
{
    PageCookies::instance().doom(isMeant);
    if (engineRuns) engine();
}

} // namespace

namespace WebProfile {

void preload()
{
    discardStaleStores();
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
    // If A waits with one set of headers and B brings another for the same page, both end up
    // empty. The emptied entries stay, so a third page with headers of its own gets none either.
    for (Expected &other : requests)
        if (other.headers != headers && WebAddress::isSamePage(other.address, request.address)) {
            other.headers.clear();
            request.headers.clear();
        }
    requests.insert(page, request);
}

HttpHeaders takeHeaders(const QUrl &page)
{
    // A search in place of a lookup, as the request names an address and the keys are pages. The
    // entry is used up by the first match.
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
    discardStores();
    deleteCookies([&](const PageCookie &cookie) {
        return std::ranges::any_of(hosts, [&](const QString &host) { return cookie.goesTo(host); });
    });
}

QStringList stores()
{
    // Marked stores still lie on the disk but count as gone.
    if (UserDefaults::standard().has(staleStores)) return {};
    return storedByPages() + QStringList(cacheFolder());
}

void discardStores()
{
    // The mark is set first: it makes the next line act, and it stays behind if the engine is
    // running.
    UserDefaults::standard().set(staleStores, true);
    discardStaleStores();
}

void switchCacheOff()
{
    // Before the start the flag alone is kept, and engine() applies it.
    if (!std::exchange(cacheIsOff, true) && engineRuns) engine().switchCacheOff();
}

} // namespace WebProfile
