#pragma once

#include <QString>
#include <QUrl>
#include <QVariantMap>

// Where the platform's services are. All names come from property lists, so that another platform is a matter
// of other values there.
namespace Endpoints {

// The host of a service ("news", "user", "api_host_wrc", …), with its port when it has one.
QString host(const QString &service);
// "http://" and the host.
QString base(const QString &service);
// The same host without the deployment's prefix, for shops stand outside the environments.
QString bareHost(const QString &service);
// What stands before every host's name in this deployment, and a whole address with it.
QString environment();
QString address(const QString &hostAndPath);

// Every property list that holds hosts is read here: it puts in the ports of the local platform.
QVariantMap propertyList(const QString &name);
void setLocalPorts(quint16 services, quint16 push = 0);
// Tests put other values in the place of a list, until the ports are set again.
void replaceList(const QString &name, const QVariantMap &values);

// All hosts that the configuration names, with their ports; those that serve shops also without the prefix.
QStringList platformHosts();
// Whether the session credential may travel to this address: only to hosts that the configuration names.
bool isPlatform(const QUrl &address);
// For other programs: the address without the session, with which they could act for the reader.
QString withoutSession(const QString &address);

} // namespace Endpoints
