/*
 * Derives the app's folders from one home path, and reads and writes whole files. The home is
 * worked out anew at each call, from the environment or else from the brand's Info.plist, and a
 * subfolder that is missing is made when it is asked for. Archives go through read and replace,
 * with a checksum in front of the serialised value.
 */
#include "Files.h"

#include "Bundle.h"

#include <QCryptographicHash>
#include <QDataStream>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QLoggingCategory>
#include <QSaveFile>
#include <QStandardPaths>
#include <QUrl>
#include <kit/Log.h>

namespace {

QString folder(const QString &name)
{
    const QString path = Files::home() + u'/' + name;
    if (!QFileInfo::exists(path)) QDir().mkpath(path);
    return path;
}

constexpr auto archiveCheck = QCryptographicHash::Sha1;

} // namespace

namespace Files {

QString home()
{
    const QString chosen = qEnvironmentVariable("ZENVORNEWS_HOME");
    if (!chosen.isEmpty()) return chosen;
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + u'/' + homeName();
}

QString homeName()
{
    const QString name = Bundle::infoText(Bundle::dataFolder);
    return name.isEmpty() ? u"ZenvorNews"_s : safeName(name);
}

void closeHome()
{
    // On a folder the execute right is the right to enter. Without it others reach nothing below,
    // whatever rights the inner files have.
    const auto ownerOnly = QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner;
    if (!QDir().mkpath(home()) || !QFile::setPermissions(home(), ownerOnly))
        qCWarning(moduleLog, "others may be able to read what lies in %s", qPrintable(home()));
}

QString documents() { return folder(u"Documents"_s); }
QString caches() { return folder(u"Caches"_s); }
QString preferences() { return folder(u"Preferences"_s); }
QString album() { return folder(u"Album"_s); }
QString bundle() { return u":/bundle"_s; }

QByteArray read(const QString &path)
{
    QFile file(path);
    return file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
}

bool replace(const QString &path, const QByteArray &bytes, bool onlyForUser)
{
    QSaveFile file(path);
    // Set before the first byte is written, so the content never lies in a file that others can
    // read.
    const auto ownerOnly = QFile::ReadOwner | QFile::WriteOwner;
    // Without the flush, a full disk goes unnoticed and an empty file takes the old one's place.
    const bool done = file.open(QIODevice::WriteOnly) && (!onlyForUser || file.setPermissions(ownerOnly)) &&
                      file.write(bytes) == bytes.size() && file.flush() && file.commit();
    if (!done)
        qCWarning(moduleLog, "could not write %s: %s", qPrintable(path), qPrintable(file.errorString()));
    return done;
}

bool archive(const QString &path, const QVariant &value)
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setVersion(QDataStream::Qt_6_4);
    stream << value;
    return replace(path, QCryptographicHash::hash(bytes, archiveCheck) + bytes);
}

// The stream believes every type and length that it reads, so it only gets what `archive` wrote.
QVariant unarchive(const QString &path)
{
    // The hash takes the first 20 bytes: a file of 120 splits into 20 and 100. A missing or cut
    // file fails the comparison and gives an invalid value.
    const QByteArray file = read(path), bytes = file.mid(QCryptographicHash::hashLength(archiveCheck));
    if (!file.startsWith(QCryptographicHash::hash(bytes, archiveCheck))) return {};
    QDataStream stream(bytes);
    stream.setVersion(QDataStream::Qt_6_4);
    QVariant value;
    stream >> value;
    return stream.status() == QDataStream::Ok ? value : QVariant();
}

QString safeName(const QString &text)
{
    constexpr qsizetype longest = 200; // file systems take 255 bytes, and endings follow
    QString name = QString::fromLatin1(QUrl::toPercentEncoding(text));
    if (name.size() > longest) {
        const QByteArray hash = QCryptographicHash::hash(text.toUtf8(), QCryptographicHash::Sha1).toHex();
        // At most 100 + 1 + 40 = 141 characters. The hash covers the whole text, so long texts
        // with the same beginning still get different names.
        name = name.left(longest / 2) + u'%' + QString::fromLatin1(hash);
    }
    // No other text ends up as a lone percent sign, for encoding turns that sign into %25.
    if (name.isEmpty()) return u"%"_s;
    return name.startsWith(u'.') ? u"%2E"_s + name.mid(1) : name;
}

} // namespace Files
