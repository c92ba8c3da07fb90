#pragma once

#include "platform/server/Theme.h"
#include "platform/shop/Goods.h"

// What the pages of the shop host are made of.
namespace platform {

// The path with the shop's "?appId=".
QString inShop(const QString &path);
QString detailAddress(const Goods &goods);
QString shopDownloadAddress(const Call &call);
// The session by which the call's customer is known; "" for a visitor.
QString customerSession(const Call &call);
// Leads to the shop's address, by way of the app's login.
QString loginCheck(const Call &call, const QString &address);
// Leads back to the page that the call asks for, whatever its host.
QString loginCheck(const Call &call);
// For a cookie whose session has expired: the app has a valid one, and comes back with that in the address.
// The cookie goes, so that this happens only once when the app has none either.
Reply renewal(const Call &call, const QByteArray &cookie = "sessionId");
QString cookieOf(const Call &call, const QByteArray &name);

Reply shopPage(const QString &title, const QString &body);
QString contactLink();
// Picture and name, and HTML below the name.
QString goodsRow(const Call &call, const Goods &goods, const QString &address, const QString &below);
// The same as one of two in a row.
QString goodsTile(const Call &call, const Goods &goods);
QString priceTag(int fen);
QString pictureOf(const Call &call, const Goods &goods);
// What the app asks a page when the reader shares it.
QString shareScript(const QJsonObject &facts);

// A page for accounts only, who are known by the credential, a session id or the cookie that either has set:
// never by a user id alone. A visitor gets a link to the login.
using CustomerPage = std::function<QString(const Call &, const QString &customer)>;
void onCustomerPage(Theme &theme, const QString &path, const QString &title, const CustomerPage &body);

} // namespace platform
