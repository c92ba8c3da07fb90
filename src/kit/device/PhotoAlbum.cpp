#include "PhotoAlbum.h"

#include <QBuffer>
#include <QDir>
#include <QImageReader>
#include <kit/Clock.h>
#include <kit/storage/Files.h>

namespace {

bool isAlbumAllowed = true;

QString freePath(const QString &ending)
{
    const QString name = Files::album() + u"/IMG_"_s + Clock::now().toString(u"yyyyMMdd_HHmmss"_s);
    QString path = name + u'.' + ending;
    for (int number = 2; QFile::exists(path); ++number)
        path = u"%1_%2.%3"_s.arg(name).arg(number).arg(ending);
    return path;
}

} // namespace

namespace PhotoAlbum {

bool isAllowed() { return isAlbumAllowed; }

void setAllowed(bool now) { isAlbumAllowed = now; }

bool save(const QByteArray &picture)
{
    QBuffer buffer;
    buffer.setData(picture);
    const QByteArray format = QImageReader(&buffer).format();
    return isAlbumAllowed && !format.isEmpty() &&
           Files::replace(freePath(QString::fromLatin1(format)), picture);
}

bool save(const QImage &picture)
{
    QBuffer buffer;
    return picture.save(&buffer, "PNG") && save(buffer.data());
}

QStringList pictures()
{
    if (!isAlbumAllowed) return {};
    QStringList paths;
    const auto files = QDir(Files::album()).entryInfoList(QDir::Files | QDir::Readable, QDir::Time);
    for (const QFileInfo &file : files)
        if (!QImageReader::imageFormat(file.filePath()).isEmpty()) paths += file.filePath();
    return paths;
}

} // namespace PhotoAlbum
