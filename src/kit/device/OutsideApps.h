#pragma once

#include <QString>
#include <QStringList>

// Other programs of the phone: web browser, mail, telephone. Tests see what would have been opened.
namespace OutsideApps {

bool canOpen(const QString &address);
// Only http, https, mailto and tel reach the system, and schemes that were allowed by name, for all or for
// this call.
bool open(const QString &address, const QString &furtherScheme = {});
void allowScheme(const QString &scheme);

void copyText(const QString &text);

// From now on nothing leaves the app: `opened` keeps the addresses.
void recordOnly();
QStringList opened();

} // namespace OutsideApps
