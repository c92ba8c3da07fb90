#pragma once

#include <QByteArray>
#include <QString>
#include <QVariant>

// The app's own folders and the files in them.
namespace Files {

// Everything the app keeps lies below one home folder: ZENVORNEWS_HOME, or the user's data folder.
QString home();
// What that folder is called, and the app's key in the system's key store: each brand keeps its own.
QString homeName();
// Nobody else on this machine may enter it, whoever has made it: that covers all that lies below.
void closeHome();
QString documents();
QString caches();
QString preferences();
// The picture album of the phone: a folder that people can open.
QString album();
// The files that came with the app.
QString bundle();

// The file's bytes; a missing or unreadable file gives nothing.
QByteArray read(const QString &path);
// Replaces the file in one step, or leaves the old one as it was.
bool replace(const QString &path, const QByteArray &bytes, bool onlyForUser = false);

// Archives keep lists and maps of plain values for the app's own later use.
bool archive(const QString &path, const QVariant &value);
QVariant unarchive(const QString &path);

// A file name for any text: letters, digits and few others stay, the rest is percent-encoded.
QString safeName(const QString &text);

} // namespace Files
