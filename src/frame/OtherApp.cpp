/*
 * Finds out whether the desktop has a program for a URL scheme, and opens the scheme through it. A
 * name is first put in lower case, checked for its form and against the standard schemes, and only
 * then looked up in the desktop's lists. Opening runs the same checks again.
 */
#include "OtherApp.h"

#include <QFile>
#include <QRegularExpression>
#include <QStandardPaths>
#include <kit/OutsideApps.h>

namespace {

// Compares exactly, so the scheme has to come in lower case, as isInstalled() passes it.
bool isStandard(const QString &scheme)
{
    static const QStringList standard =
        QStringLiteral("http https ws wss ftp ftps sftp file smb nfs dav davs ssh telnet vnc rdp ldap "
                       "tel telprompt callto sip sms smsto mms mailto facetime geo itms-apps "
                       "data about javascript blob view-source qrc")
            .split(u' ');
    return standard.contains(scheme);
}

bool isValid(const QString &scheme)
{
    // The anchors take in the whole name: "my-app" fits, while "1app", an empty name or one with a
    // line break at its end does not.
    static const QRegularExpression form(QStringLiteral("\\A[a-z][a-z0-9+.-]*\\z"));
    return form.match(scheme).hasMatch() && !isStandard(scheme);
}

// The desktop lists the programs for each scheme in these files.
bool hasProgram(const QString &scheme)
{
    const QByteArray entry = "x-scheme-handler/" + scheme.toLatin1() + '=';
    const QStringList lists =
        QStandardPaths::locateAll(QStandardPaths::ApplicationsLocation, QStringLiteral("mimeinfo.cache")) +
        QStandardPaths::locateAll(QStandardPaths::ConfigLocation, QStringLiteral("mimeapps.list"));
    for (const QString &path : lists) {
        QFile list(path);
        // The line break before the entry ties it to the start of a line, so it cannot match
        // inside a longer key. The one put before the file's text lets the first line match too. A
        // list that cannot be opened is passed over.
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
    return isInstalled(scheme) &&
           OutsideApps::open(scheme + QStringLiteral("://ZenvorContact"), scheme.toLower());
}

} // namespace OtherApp
