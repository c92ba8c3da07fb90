#pragma once

#include <QString>

// The hosts that the landing page knows, and the shop's addresses that it builds.
namespace LandingAddresses {

// With the environment's prefix and the port.
QString advertisingHost();
QString shopHost();
// A host and a path as they stand in an address of any environment.
QString inShop(const QString &path);
QString inDownloads(const QString &path);

QString orderList(const QString &userId);

} // namespace LandingAddresses
