#pragma once

class QObject;

// Offers the reader a newer version of the app when there is one.
namespace VersionCheck {

void ask(QObject *context);

} // namespace VersionCheck
