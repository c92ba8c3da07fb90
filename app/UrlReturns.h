#pragma once

#include <QString>

// The addresses by which other apps return to this one, after a share or a payment. Both entries answer
// whether the address was accepted; one that nobody knows is, and changes nothing.
namespace UrlReturns {

// The older entry, which knows WeChat and QQ only.
bool handleOpenURL(const QString &address);
bool openURL(const QString &address);

} // namespace UrlReturns
