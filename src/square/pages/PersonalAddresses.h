#pragma once

#include <QString>

// The platform's pages to which the personal page leads. Where no user is given, it is the session's.
namespace PersonalAddresses {

QString orders();
// The red envelopes: from advertisers, for shared goods, and from crowd funding.
QString wallet(const QString &userId, const QString &appId);
QString saleEnvelopes(const QString &userId, const QString &appId);
QString crowdEnvelopes(const QString &appId);

} // namespace PersonalAddresses
