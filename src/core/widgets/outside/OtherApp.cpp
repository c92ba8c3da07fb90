/*
 * Looks for another app by its scheme and opens it. The scheme has to pass isValid before the
 * system is asked, and open goes through isInstalled, so a malformed or standard scheme starts
 * nothing.
 */
#include "OtherApp.h"

#include <QRegularExpression>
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
    // The form and the standard list are both in lower case, so callers lower the name first. \z
    // also refuses a trailing line break, which $ would let through.
    static const QRegularExpression form(u"\\A[a-z][a-z0-9+.-]*\\z"_s);
    return form.match(scheme).hasMatch() && !isStandard(scheme);
}

} // namespace

namespace OtherApp {

bool isInstalled(const QString &scheme)
{
    const QString name = scheme.toLower();
    return isValid(name) && OutsideApps::hasProgram(name);
}

bool open(const QString &scheme)
{
    return isInstalled(scheme) && OutsideApps::open(scheme + u"://ZenvorContact"_s, scheme.toLower());
}

} // namespace OtherApp
