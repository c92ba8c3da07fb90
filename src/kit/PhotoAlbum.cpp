/*
 * Writes pictures into the album folder and lists them again, both only while the allowed flag is
 * set. An image is first encoded as PNG and then saved the same way as raw bytes.
 */
#include "PhotoAlbum.h"

#include "Clock.h"
#include "Files.h"

#include <QBuffer>
#include <QDir>
#include <QImageReader>

namespace {

bool allowed = true;

QString freePath(const QString &ending)
{
    const QString name =
        Files::album() + QStringLiteral("/IMG_") + Clock::now().toString(QStringLiteral("yyyyMMdd_HHmmss"));
    QString path = name + u'.' + ending;
    // Names are only exact to the second: if IMG_x.png exists, IMG_x_2.png is tried, then
    // IMG_x_3.png.
    for (int number = 2; QFile::exists(path); ++number)
        path = QStringLiteral("%1_%2.%3").arg(name).arg(number).arg(ending);
    return path;
}

} // namespace

namespace PhotoAlbum {

bool isAllowed() { return allowed; }

void setAllowed(bool now) { allowed = now; }

bool save(const QByteArray &picture)
{
    QBuffer buffer;
    buffer.setData(picture);
    // The format is read from the content and becomes the file ending. Bytes that are not
    // recognised give an empty format and are not saved.
    const QByteArray format = QImageReader(&buffer).format();
    return allowed && !format.isEmpty() && Files::replace(freePath(QString::fromLatin1(format)), picture);
}

bool save(const QImage &picture)
{
    QBuffer buffer;
    return picture.save(&buffer, "PNG") && save(buffer.data());
}

QStringList pictures()
{
    if (!allowed) return {};
    QStringList paths;
    const auto files = QDir(Files::album()).entryInfoList(QDir::Files | QDir::Readable, QDir::Time);
    for (const QFileInfo &file : files)
        if (!QImageReader::imageFormat(file.filePath()).isEmpty()) paths += file.filePath();
    return paths;
}

} // namespace PhotoAlbum
