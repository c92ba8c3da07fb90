#include "Endpoints.h"

#include <QHash>
#include <QMutex>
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

QString environment()
{
    const QVariantMap endpoints = Endpoints::propertyList(u"ipFile.plist"_s);
    return endpoints.value(u"api_environment"_s).toString();
}

bool namesWebHost(const QString &key)
{
    return key != u"api_header" && key != u"api_environment" && key != u"CONADDRESS" && key != u"CONPORT";
}

// Values begin with a host; a path may follow.
bool holdsHost(const QVariantMap &list, const QString &authority)
{
    const QString prefix = environment();
    for (auto entry = list.cbegin(); entry != list.cend(); ++entry) {
        const QString host = prefix + entry->toString().section(u'/', 0, 0);
        if (namesWebHost(entry.key()) && host.compare(authority, Qt::CaseInsensitive) == 0) return true;
    }
    return false;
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
    for (const char *name :
         {"hostFile.plist", "ipFile.plist", "LoginAndRegisterResources.bundle/config-zvqtn.plist"})
        if (holdsHost(propertyList(QLatin1String(name)), authority)) return true;
    return false;
}

} // namespace Endpoints
