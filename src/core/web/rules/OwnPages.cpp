/*
 * Decides whether an address or a navigation belongs to the platform's own pages, and runs scripts
 * in those alone. Both questions about the asker share one helper, which demands the main frame
 * and own pages all along the redirections.
 */
#include "OwnPages.h"

#include <algorithm>
#include <kit/network/WebAddress.h>
#include <kit/text/JsonText.h>
#include <kit/web/WebProfile.h>
#include <session/Endpoints.h>

namespace {

bool isAskedBy(PageNavigation::Asker asker, const PageNavigation &navigation)
{
    const auto isOwn = [](const QString &address) { return OwnPages::isOwn(QUrl(address)); };
    // Without redirections the list is empty and passes; a single foreign step in it is enough to
    // fail.
    return navigation.asker == asker && navigation.mainFrame &&
           std::ranges::all_of(navigation.redirectedBy, isOwn);
}

} // namespace

namespace OwnPages {

bool isOwn(const QUrl &address)
{
    const QStringList others{Endpoints::host(u"news"_s), Endpoints::host(u"wkn"_s),
                             Endpoints::host(u"file"_s), Endpoints::host(u"api_host_upload"_s)};
    // The four hosts are taken out by authority, so a port counts as part of the name.
    return Endpoints::isPlatform(address) && !others.contains(address.authority(), Qt::CaseInsensitive);
}

bool asks(const PageNavigation &navigation)
{
    return isAskedBy(PageNavigation::Asker::Page, navigation) && isOwn(QUrl(navigation.origin));
}

bool appAsks(const PageNavigation &navigation) { return isAskedBy(PageNavigation::Asker::App, navigation); }

// By the time the script runs another page may be shown, so it looks where it is; no page can lie about that.
bool runScript(WebPage *page, const QString &script, QObject *context, WebPage::Answer answer)
{
    const QUrl shown(page->address());
    if (!isOwn(shown)) return false;
    const QString home = JsonText::quoted(WebAddress::origin(shown));
    // Both values go in with one arg() call, so a "%1" or "%2" inside the script is not replaced.
    // The true below means only that the script was handed over.
    page->runScript(u"if (location.origin === %1) { %2 }"_s.arg(home, script), context, std::move(answer));
    return true;
}

void forgetCookies()
{
    QStringList names;
    // Parsing the host as an address drops its port, since cookies are kept by host name alone.
    for (const QString &host : Endpoints::platformHosts()) names += QUrl(u"http://"_s + host).host();
    WebProfile::deleteCookiesOf(names);
}

} // namespace OwnPages
