#pragma once

#include <core/web/rules/AddressTest.h>
#include <kit/web/PageNavigation.h>

// The addresses of the games' pages, and what they tell about who plays.
namespace GameAddress {

// Each screen and each invitation begins with a new one. All that are open carry the latest.
void renewDeviceId();
QString deviceId();

// "appId=…&sessionId=…&deviceId=…&rand=…"
QString getUrlParameter(const QString &sessionId);
// Never out of a cache, and with the session's credential when it leads to one of the platform's own pages.
PageRequest fresh(const QString &address, int timeout = PageRequest().timeout);

// Anywhere in an address, with whatever stands before the host's name in this deployment.
AddressTest onGameHost(const QString &path);
AddressTest isBlank();
// What follows the last "Title=" of a page's address, without any "="; a null text when none is named.
QString titleIn(const QString &address);
// A list behind "$", each of its values decoded.
QStringList values(const QString &address);

} // namespace GameAddress
