/*
 * Tells whether the desktop has a program for a URL scheme, and opens it. Both calls go through
 * one check: the scheme must be well formed, not a standard one, and listed in the desktop's
 * files.
 */
#include "OtherApp.h"

#include <QFile>
#include <QRegularExpression>
#include <QStandardPaths>
#include <kit/device/OutsideApps.h>

namespace {

bool isStandard(const QString &scheme)
{
    static const QStringList standard =
        u"http https ws wss ftp ftps sftp file smb nfs dav davs ssh telnet vnc rdp ldap "
        "tel telprompt callto sip sms smsto mms mailto facetime geo itms-apps "
        "data about javascript blob view-source qrc"_s.split(u' ');
    return standard.contains(scheme);
}

bool isValid(const QString &scheme)
{
    // Takes lower case only, so the callers lower the name first. \z also refuses a trailing line
    // break, which $ would let pass.
    static const QRegularExpression form(u"\\A[a-z][a-z0-9+.-]*\\z"_s);
    return form.match(scheme).hasMatch() && !isStandard(scheme);
}

// The desktop lists the programs for each scheme in these files.
bool hasProgram(const QString &scheme)
{
    const QByteArray entry = "x-scheme-handler/" + scheme.toLatin1() + '=';
    const QStringList lists =
        QStandardPaths::locateAll(QStandardPaths::ApplicationsLocation, u"mimeinfo.cache"_s) +
        QStandardPaths::locateAll(QStandardPaths::ConfigLocation, u"mimeapps.list"_s);
    for (const QString &path : lists) {
        QFile list(path);
        // The line break put before the list lets an entry on its very first line match; the
        // closing '=' keeps "foo" from matching "foobar".
        if (list.open(QIODevice::ReadOnly) && ('\n' + list.readAll()).contains('\n' + entry)) return true;
    }
    return false;
}

} // namespace

namespace OtherApp {

bool isInstalled(const QString &scheme)
{
    const QString name = scheme.toLower();
    return isValid(name) && hasProgram(name);
}

bool open(const QString &scheme)
{
    return isInstalled(scheme) && OutsideApps::open(scheme + u"://ZenvorContact"_s, scheme.toLower());
}

} // namespace OtherApp
