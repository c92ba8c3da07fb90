#pragma once

#include <QString>

// Another app of the phone, named by the scheme under which it can be opened.
namespace OtherApp {

// Whether there is such an app; never for a scheme that the phone itself serves (http, file, tel …).
bool isInstalled(const QString &scheme);
// Opens its page for people who come from here.
bool open(const QString &scheme);

} // namespace OtherApp
