/*
 * Saves pictures into the album folder and lists those in it, both only while access is given. The
 * format is recognised from the picture's bytes and also becomes the file's ending.
 */
#include "PhotoAlbum.h"

#include <QBuffer>
#include <QDir>
#include <QImageReader>
#include <kit/Background.h>
#include <kit/Clock.h>
#include <kit/look/Photos.h>
#include <kit/storage/Files.h>

namespace {

Access albumAccess = Access::Authorized;

QString freePath(const QString &ending)
{
    const QString name = Files::album() + u"/IMG_"_s + Clock::now().toString(u"yyyyMMdd_HHmmss"_s);
    QString path = name + u'.' + ending;
    // A second picture of the same second and format ends in _2, the next in _3, until a name is
    // free.
    for (int number = 2; QFile::exists(path); ++number)
        path = u"%1_%2.%3"_s.arg(name).arg(number).arg(ending);
    return path;
}

QStringList picturesIn(const QString &folder, Access access)
{
    if (!letsIn(access)) return {};
    QStringList paths;
    // Sorted by time, newest first; files in which no picture size is found are left out.
    for (const QFileInfo &file : QDir(folder).entryInfoList(QDir::Files | QDir::Readable, QDir::Time))
        if (!Photos::sizeOf(file.filePath()).isEmpty()) paths += file.filePath();
    return paths;
}

} // namespace

namespace PhotoAlbum {

Access access() { return albumAccess; }

void setAccess(Access access) { albumAccess = access; }

bool save(const QByteArray &picture)
{
    QBuffer buffer;
    buffer.setData(picture);
    const QByteArray format = QImageReader(&buffer).format();
    return letsIn(albumAccess) && !format.isEmpty() &&
           Files::replace(freePath(QString::fromLatin1(format)), picture);
}

bool save(const QImage &picture) { return save(Photos::png(picture)); }

QStringList pictures() { return picturesIn(Files::album(), albumAccess); }

void list(QObject *context, std::function<void(const QStringList &)> done)
{
    // Folder and access are copied here, so that the work in the background does not read
    // albumAccess while setAccess() may change it.
    const auto find = [folder = Files::album(), access = albumAccess] { return picturesIn(folder, access); };
    inBackground(find, context, std::move(done));
}

} // namespace PhotoAlbum
