/*
 * Reduces web addresses to parts that can be compared. isSamePage() builds on origin() and leaves
 * query and fragment out of account.
 */
#include "WebAddress.h"

namespace WebAddress {

bool isWeb(const QUrl &address) { return address.scheme() == u"http" || address.scheme() == u"https"; }

QString origin(const QUrl &address)
{
    if (!isWeb(address)) return {};
    QUrl place = address.adjusted(QUrl::RemoveUserInfo);
    // An explicit port 443 under https is dropped, so the origin equals that of the same host
    // without a port.
    if (place.port() == (place.scheme() == u"http" ? 80 : 443)) place.setPort(-1);
    return place.scheme() + u"://"_s + place.authority(QUrl::FullyEncoded);
}

bool isSamePage(const QUrl &a, const QUrl &b)
{
    const auto path = [](const QUrl &url) {
        return url.path().isEmpty() ? u"/"_s : url.adjusted(QUrl::NormalizePathSegments).path();
    };
    return a.scheme() == b.scheme() && origin(a) == origin(b) && path(a) == path(b);
}

} // namespace WebAddress
