/*
 * Builds the tests by which rules pick addresses, as closures that own copies of their arguments
 * and so may outlive the code that made them. The text functions beside them cut and join an
 * address as it was written, so its escapes stay untouched.
 */
#include "AddressTest.h"

#include <QUrl>
#include <kit/network/WebAddress.h>

AddressTest operator&&(AddressTest first, AddressTest second)
{
    return {[=](const PageNavigation &navigation) { return first(navigation) && second(navigation); }};
}

AddressTest operator||(AddressTest first, AddressTest second)
{
    // An empty test says yes, so joined here it makes the whole pass, while with && it changes
    // nothing.
    return {[=](const PageNavigation &navigation) { return first(navigation) || second(navigation); }};
}

AddressTest operator!(AddressTest test)
{
    return {[=](const PageNavigation &navigation) { return !test(navigation); }};
}

namespace Address {

AddressTest beginsWith(const QString &host, const QString &prefix, Qt::CaseSensitivity letters)
{
    return {[=](const PageNavigation &navigation) {
        const QUrl address(navigation.address);
        if (!WebAddress::isWeb(address) || address.authority().compare(host, Qt::CaseInsensitive) != 0)
            return false;
        const QString rest = navigation.address.section(u"://"_s, 1).mid(host.size());
        return (rest.startsWith(u'/') ? rest : u'/' + rest).startsWith(prefix, letters);
    }};
}

AddressTest contains(const QString &text, Qt::CaseSensitivity letters)
{
    return {[=](const PageNavigation &navigation) { return navigation.address.contains(text, letters); }};
}

AddressTest pathEndsWith(const QString &ending, Qt::CaseSensitivity letters)
{
    return {[=](const PageNavigation &navigation) {
        return QUrl(navigation.address).path().endsWith(ending, letters);
    }};
}

AddressTest hasScheme(const QString &scheme)
{
    return {[=](const PageNavigation &navigation) {
        return navigation.address.startsWith(scheme + u':', Qt::CaseInsensitive);
    }};
}

AddressTest hasHost(const QString &name)
{
    return {[=](const PageNavigation &navigation) {
        return QUrl(navigation.address).host().compare(name, Qt::CaseInsensitive) == 0;
    }};
}

AddressTest isNew() { return {&PageNavigation::isNew}; }

// "a?b?c#d" gives "b?c": only the first "?" divides.
QString query(const QString &address) { return address.section(u'#', 0, 0).section(u'?', 1); }

QString after(const QString &mark, const QString &address)
{
    const qsizetype place = address.lastIndexOf(mark);
    return place < 0 ? QString() : address.mid(place + mark.size());
}

QString extended(const QString &address, const QString &parameters)
{
    const QString place = address.section(u'#', 0, 0), fragment = address.mid(place.size());
    const bool isJoined = parameters.startsWith(u'&');
    // "a#f" with "x=1" becomes "a?x=1#f"; "a?b" becomes "a?b&x=1" whether "x=1" or "&x=1" is
    // given.
    return place + (!place.contains(u'?') ? u"?"_s : isJoined ? u""_s : u"&"_s) + parameters + fragment;
}

QString filled(const QString &pattern, const QStringList &values)
{
    // The pattern is split before anything is filled in, so a "%@" inside a value stays text. A
    // missing value leaves its place empty, and surplus ones are ignored.
    QStringList pieces = pattern.split(u"%@"_s);
    for (qsizetype place = 0; place + 1 < pieces.size(); ++place)
        pieces[place] += QString::fromLatin1(QUrl::toPercentEncoding(values.value(place)));
    return pieces.join(QString());
}

} // namespace Address
