#pragma once

#include <QUrl>

// What an address is to the app, whoever names it: a page, a picture, a service or somebody's text.
namespace WebAddress {

// Whether a page, a picture or a sound may be loaded from there: only http and https.
bool isWeb(const QUrl &address);
// As a page names it: scheme, host and any unusual port. Empty for what is no web address.
QString origin(const QUrl &address);
// The web engine writes addresses in its own way: what they have in common is enough for one request.
bool isSamePage(const QUrl &a, const QUrl &b);

} // namespace WebAddress
