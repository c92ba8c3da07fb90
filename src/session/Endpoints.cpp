#include "Endpoints.h"

#include <QSet>
#include <QVariant>
#include <kit/Bundle.h>

namespace {

quint16 servicePort = 8088;
quint16 pushPort = 8089;

QSet<QString> authoritiesIn(const QVariantMap &list)
{
    QSet<QString> authorities;
    for (const QVariant &value : list) {
        const QString text = value.toString();
        authorities.insert(
            QUrl(text.contains(QStringLiteral("://")) ? text : QStringLiteral("http://") + text).authority());
    }
    authorities.remove({});
    return authorities;
}

QSet<QString> platformAuthorities()
{
    const QVariantMap endpoints = Endpoints::propertyList(QStringLiteral("ipFile.plist"));
    const QString prefix = endpoints.value(QStringLiteral("api_environment")).toString();
    QSet<QString> authorities;
    for (const char *name :
         {"ipFile.plist", "hostFile.plist", "LoginAndRegisterResources.bundle/config-zvqtn.plist"})
        for (const QString &authority : authoritiesIn(Endpoints::propertyList(QString::fromLatin1(name))))
            authorities.insert((prefix + authority).toLower());
    return authorities;
}

} // namespace

namespace Endpoints {

void setLocalPorts(quint16 services, quint16 push)
{
    servicePort = services;
    pushPort = push;
}

QVariantMap propertyList(const QString &name)
{
    QVariantMap list = Bundle::propertyList(name);
    for (QVariant &value : list) {
        QString text = value.toString();
        text.replace(QStringLiteral("{port}"), QString::number(servicePort));
        value = text.replace(QStringLiteral("{push-port}"), QString::number(pushPort));
    }
    return list;
}

QString host(const QString &service)
{
    const QString environment =
        propertyList(QStringLiteral("ipFile.plist")).value(QStringLiteral("api_environment")).toString();
    return environment + propertyList(QStringLiteral("hostFile.plist")).value(service).toString();
}

QString base(const QString &service) { return QStringLiteral("http://") + host(service); }

bool isPlatform(const QUrl &address)
{
    const bool web = address.scheme() == u"http" || address.scheme() == u"https";
    return web && platformAuthorities().contains(address.authority().toLower());
}

} // namespace Endpoints
