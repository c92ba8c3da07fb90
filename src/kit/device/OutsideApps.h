#pragma once

#include <QString>
#include <QStringList>
#include <functional>

// Other programs of the phone: web browser, mail, telephone. Tests see what would have been opened.
namespace OutsideApps {

bool canOpen(const QString &address);
// Only http, https, mailto and tel reach the system, and schemes that were allowed by name, for all or for
// this call. When nothing is opened, a toast says so, with the number or address.
bool open(const QString &address, const QString &furtherScheme = {});
// The same for a new version of the app: a web address or an install link, nothing else.
bool install(const QString &address);
// From now on other programs get what this makes of an address. The session leaves itself out so.
void prepareAddressesBy(std::function<QString(const QString &)> prepare);
void allowScheme(const QString &scheme);
// Whether the desktop knows a program for this scheme, given in lower case.
bool hasProgram(const QString &scheme);

void copyText(const QString &text);

// From now on nothing leaves the app: `opened` keeps the addresses.
void recordOnly(bool recording = true);
QStringList opened();

} // namespace OutsideApps
