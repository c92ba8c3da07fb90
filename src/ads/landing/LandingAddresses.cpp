#include "LandingAddresses.h"

#include <QUrl>
#include <session/Endpoints.h>

namespace {

QString asValue(const QString &text) { return QString::fromLatin1(QUrl::toPercentEncoding(text)); }

} // namespace

namespace LandingAddresses {

QString advertisingHost() { return Endpoints::host(u"api_host_wqv"_s); }

QString shopHost() { return Endpoints::host(u"api_host_wrc"_s); }

QString inShop(const QString &path) { return Endpoints::bareHost(u"api_host_wrc"_s) + path; }

QString inDownloads(const QString &path) { return Endpoints::bareHost(u"download"_s) + path; }

QString orderList(const QString &userId)
{
    const QString user = asValue(QString(userId).remove(u'\n'));
    return Endpoints::address(inShop(u"/Mobile/MyOrderList?user=%1&type=shuaxin"_s.arg(user)));
}

} // namespace LandingAddresses
