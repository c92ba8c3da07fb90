#pragma once

#include <QString>

// Other people's names, as rankings and tickers may show them.
namespace MaskedName {

// The beginning of the name and two stars; more of it for an e-mail address or a mobile number.
QString cleck(const QString &userName);
// Stricter about the number's beginning than the forms in which people type one.
bool validateMobile(const QString &text);

} // namespace MaskedName
