#pragma once

#include <functional>
#include <kit/web/PageNavigation.h>

// A question about an address that a page wants. Tests are joined with &&, || and !. The empty one says yes.
struct AddressTest
{
    bool operator()(const PageNavigation &navigation) const { return !passes || passes(navigation); }
    bool operator()(const QString &address) const { return (*this)(PageNavigation{address}); }

    std::function<bool(const PageNavigation &)> passes;
};

AddressTest operator&&(AddressTest first, AddressTest second);
AddressTest operator||(AddressTest first, AddressTest second);
AddressTest operator!(AddressTest test);

namespace Address {

// A web address on this host ("name" or "name:port", as Endpoints::host gives it) whose path and query begin
// so.
AddressTest beginsWith(const QString &host, const QString &prefix = {},
                       Qt::CaseSensitivity = Qt::CaseInsensitive);
// Anywhere in its text.
AddressTest contains(const QString &text, Qt::CaseSensitivity = Qt::CaseSensitive);
AddressTest pathEndsWith(const QString &ending, Qt::CaseSensitivity = Qt::CaseSensitive);
AddressTest hasScheme(const QString &scheme);
// Whatever the scheme and the port: commands often stand in the place of a host.
AddressTest hasHost(const QString &name);
// Neither a reload nor a step through the history.
AddressTest isNew();

// Between the first "?" and the fragment, as it was written.
QString query(const QString &address);
// What follows the last place where the mark stands; a null text without it.
QString after(const QString &mark, const QString &address);
// With further parameters at the end of its query, and never behind it: a fragment follows every redirection.
QString extended(const QString &address, const QString &parameters);
// Puts the values in the places "%@" of a fixed text, each escaped as a value of a query.
QString filled(const QString &pattern, const QStringList &values);

} // namespace Address
