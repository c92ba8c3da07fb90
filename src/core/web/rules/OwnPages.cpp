#include "OwnPages.h"

#include "AddressTest.h"

#include <algorithm>
#include <kit/web/WebProfile.h>
#include <session/Endpoints.h>

namespace {

bool isAskedBy(PageNavigation::Asker asker, const PageNavigation &navigation)
{
    const auto isOwn = [](const QString &address) { return OwnPages::isOwn(QUrl(address)); };
    return navigation.asker == asker && navigation.mainFrame &&
           std::ranges::all_of(navigation.redirectedBy, isOwn);
}

} // namespace

namespace OwnPages {

bool isOwn(const QUrl &address)
{
    const QStringList fileServer{Endpoints::host(u"file"_s), Endpoints::host(u"api_host_upload"_s)};
    return Endpoints::isPlatform(address) && !fileServer.contains(address.authority(), Qt::CaseInsensitive);
}

bool asks(const PageNavigation &navigation)
{
    return isAskedBy(PageNavigation::Asker::Page, navigation) && isOwn(QUrl(navigation.origin));
}

bool appAsks(const PageNavigation &navigation) { return isAskedBy(PageNavigation::Asker::App, navigation); }

QString withoutSession(const QString &address)
{
    QUrl place(address);
    if (!isOwn(place) || !place.hasQuery()) return address;
    QStringList parameters = Address::query(address).split(u'&');
    parameters.removeIf(
        [](const QString &one) { return one.startsWith(u"sessionid=", Qt::CaseInsensitive); });
    place.setQuery(parameters.join(u'&'));
    return place.toString(QUrl::FullyEncoded);
}

void forgetCookies()
{
    QStringList names;
    for (const QString &host : Endpoints::platformHosts()) names += QUrl(u"http://"_s + host).host();
    WebProfile::deleteCookiesOf(names);
}

} // namespace OwnPages
