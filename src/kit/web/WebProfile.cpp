#include "WebProfile.h"

#include <QNetworkCookie>
#include <QUrl>
#include <kit/plugins/WebEngine.h>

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

} // namespace

namespace WebProfile {

void prepare() { WebEngine::instance(); }

void giveHeaders(const QObject *page, const QString &address, const HttpHeaders &headers)
{
    if (headers.isEmpty())
        expected().remove(page);
    else
        expected().insert(page, {QUrl(address), headers});
}

HttpHeaders takeHeaders(const QUrl &page)
{
    for (auto entry = expected().begin(); entry != expected().end(); ++entry)
        if (isSamePage(entry->address, page)) return expected().take(entry.key()).headers;
    return {};
}

void takeCookies(const HttpReply &reply)
{
    for (const auto &[name, value] : reply.headers) {
        if (name.toLower() != "set-cookie") continue;
        for (const QNetworkCookie &cookie : QNetworkCookie::parseCookies(value))
            WebEngine::instance().setCookie(cookie, QUrl(reply.address));
    }
}

} // namespace WebProfile
