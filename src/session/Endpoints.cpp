/*
 * Builds the addresses of services from property lists and tells which hosts belong to the
 * platform. A list is loaded on first use, gets the local ports put in, and stays in memory under
 * a lock; the lookups of hosts, prefix and environment go through propertyList. The hosts gathered
 * by platformHosts decide in isPlatform whether an address is one of the platform's, and
 * withoutSession strips the session from those alone.
 */
#include "Endpoints.h"

#include "ServiceLibrary.h"

#include <QHash>
#include <QMutex>
#include <kit/network/WebAddress.h>
#include <kit/storage/Bundle.h>

namespace {

quint16 servicePort = 8088;
quint16 pushPort = 8089;

// The lists come with the app and never change; every request asks for several of them.
QMutex listsLock;
QHash<QString, QVariantMap> lists;

QVariantMap withLocalPorts(QVariantMap list)
{
    for (QVariant &value : list) {
        QString text = value.toString();
        // With the port 8088, "host:{port}/a" becomes "host:8088/a". Every value leaves as a text,
        // whatever it was before.
        text.replace(u"{port}"_s, QString::number(servicePort));
        value = text.replace(u"{push-port}"_s, QString::number(pushPort));
    }
    return list;
}

QString general(const QString &key)
{
    return Endpoints::propertyList(u"ipFile.plist"_s).value(key).toString();
}

bool namesWebHost(const QString &key)
{
    return key != u"api_header" && key != u"api_environment" && key != u"CONADDRESS" && key != u"CONPORT";
}

// Values begin with a host, and a path may follow.
QStringList hostsIn(const ServiceLibrary &library)
{
    QStringList hosts;
    const QVariantMap list = library.getConfigInfo();
    for (auto key = list.keyBegin(); key != list.keyEnd(); ++key)
        if (namesWebHost(*key))
            hosts += library.getURLAddressByKey(*key).section(u"://"_s, 1).section(u'/', 0, 0);
    return hosts;
}

} // namespace

namespace Endpoints {

void setLocalPorts(quint16 services, quint16 push)
{
    const QMutexLocker lock(&listsLock);
    servicePort = services;
    pushPort = push;
    // Lists in memory already carry the old ports; without this they would keep them.
    lists.clear();
}

QVariantMap propertyList(const QString &name)
{
    // The mutex is not recursive, so nothing that runs under it may ask for a list again.
    const QMutexLocker lock(&listsLock);
    if (!lists.contains(name)) lists.insert(name, withLocalPorts(Bundle::propertyList(name)));
    return lists.value(name);
}

void replaceList(const QString &name, const QVariantMap &values)
{
    const QMutexLocker lock(&listsLock);
    lists.insert(name, withLocalPorts(values));
}

QString environment() { return general(u"api_environment"_s); }

QString address(const QString &hostAndPath) { return general(u"api_header"_s) + environment() + hostAndPath; }

QString bareHost(const QString &service)
{
    // The prefix of the name chooses the list: "api_host_pay" is looked up in ipFile.plist, "news"
    // in hostFile.plist.
    const bool isGeneral = service.startsWith(u"api_host_");
    return isGeneral ? general(service) : propertyList(u"hostFile.plist"_s).value(service).toString();
}

QString host(const QString &service) { return environment() + bareHost(service); }

QString base(const QString &service) { return u"http://"_s + host(service); }

QStringList platformHosts()
{
    QStringList hosts = hostsIn({"hostFile.plist"_L1}) + hostsIn({"ipFile.plist"_L1});
    for (const ServiceLibrary &library : ServiceLibraries::all) hosts += hostsIn(library);
    for (const QString &ofShops : {u"api_host_wrc"_s, u"api_host_pay"_s, u"app"_s, u"wux"_s})
        hosts += bareHost(ofShops);
    // Services without an entry gave empty texts. Null and empty texts compare equal, so both
    // kinds go.
    hosts.removeAll(QString());
    hosts.removeDuplicates();
    return hosts;
}

bool isPlatform(const QUrl &address)
{
    // The authority includes the port and any user name, so neither "host:8088" nor "me@host"
    // matches a listed "host".
    return WebAddress::isWeb(address) && platformHosts().contains(address.authority(), Qt::CaseInsensitive);
}

QString withoutSession(const QString &address)
{
    QUrl place(address);
    QStringList parameters = place.query(QUrl::FullyEncoded).split(u'&');
    const auto isSession = [](const QString &one) {
        return one.startsWith(u"sessionid=", Qt::CaseInsensitive);
    };
    // The parameters are touched only for a platform address. If none was removed, the text goes
    // back exactly as it came, not rewritten by QUrl.
    if (!isPlatform(place) || !parameters.removeIf(isSession)) return address;
    // "a=1&SessionID=x&b=2" becomes "a=1&b=2"; if nothing is left, the null text takes the
    // question mark away too.
    place.setQuery(parameters.isEmpty() ? QString() : parameters.join(u'&'));
    return place.toString(QUrl::FullyEncoded);
}

} // namespace Endpoints
