#include "Endpoints.h"

#include "ServiceLibrary.h"

#include <QHash>
#include <QMutex>
#include <algorithm>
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
bool holdsHost(const ServiceLibrary &library, const QString &authority)
{
    const QVariantMap list = library.getConfigInfo();
    return std::any_of(list.keyBegin(), list.keyEnd(), [&](const QString &key) {
        const QString place = library.getURLAddressByKey(key).section(u"://"_s, 1);
        return namesWebHost(key) && place.section(u'/', 0, 0).compare(authority, Qt::CaseInsensitive) == 0;
    });
}

} // namespace

namespace Endpoints {

void setLocalPorts(quint16 services, quint16 push)
{
    const QMutexLocker lock(&listsLock);
    servicePort = services;
    pushPort = push;
    lists.clear();
}

QVariantMap propertyList(const QString &name)
{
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

QString host(const QString &service)
{
    return environment() + propertyList(u"hostFile.plist"_s).value(service).toString();
}

QString base(const QString &service) { return u"http://"_s + host(service); }

bool isPlatform(const QUrl &address)
{
    if (address.scheme() != u"http" && address.scheme() != u"https") return false;
    const QString authority = address.authority();
    if (authority.isEmpty()) return false;
    const auto holds = [&](const ServiceLibrary &library) { return holdsHost(library, authority); };
    return holds({"hostFile.plist"_L1}) || holds({"ipFile.plist"_L1}) ||
           std::ranges::any_of(ServiceLibraries::all, holds);
}

} // namespace Endpoints
