/*
 * Reads photos upright and at a limited size, and writes them as JPEG or PNG. Files and bytes in
 * memory go through the same reader helper, which scales while decoding and turns afterwards. The
 * functions with a context wrap the slow ones in inBackground and pass the result to their
 * callback.
 */
#include "Photos.h"

#include <QBuffer>
#include <QColorSpace>
#include <QImageReader>
#include <QPainter>
#include <kit/Background.h>
#include <kit/Log.h>
#include <kit/device/Device.h>
#include <kit/storage/Files.h>

namespace {

// From the size as it is stored to the size as it is seen, and back.
QSize turnedAs(const QImageReader &reader, const QSize &size)
{
    // The flag for a quarter turn is also part of the one for three quarters, so both swap the
    // sides: 4000 by 3000 is seen as 3000 by 4000.
    return reader.transformation() & QImageIOHandler::TransformationRotate90 ? size.transposed() : size;
}

QImage readUpright(QImageReader &reader, const QSize &within)
{
    reader.setAutoTransform(true);
    // Scaling comes before the turn, so the room is turned to match the stored size. For a photo
    // stored as 4000 by 3000 and seen upright, a room of 1170 by 2532 becomes 2532 by 1170; the
    // photo is read at 1560 by 1170 and seen as 1170 by 1560.
    const QSize whole = reader.size(), room = turnedAs(reader, within);
    // A smaller picture is never enlarged. A very thin one could lose a side to rounding, 10000 by
    // 2 in a room of 100 by 100 giving 100 by 0, hence the least size of 1 by 1.
    if (whole.isValid() && !room.isEmpty() && whole.boundedTo(room) != whole)
        reader.setScaledSize(whole.scaled(room, Qt::KeepAspectRatio).expandedTo({1, 1}));
    const QImage picture = reader.read();
    if (picture.isNull())
        qCWarning(moduleLog, "could not read %s: %s", qPrintable(reader.fileName()),
                  qPrintable(reader.errorString()));
    return picture;
}

QByteArray encodedAs(const char *format, const QImage &picture, int quality)
{
    QBuffer buffer;
    return !picture.isNull() && picture.save(&buffer, format, quality) ? buffer.data() : QByteArray();
}

bool storeJpeg(const QImage &picture, const QString &path, double quality)
{
    const QByteArray bytes = Photos::jpeg(picture, quality);
    // When encoding fails, the file that is already at the path is left alone.
    return !bytes.isEmpty() && Files::replace(path, bytes);
}

} // namespace

namespace Photos {

QSize sizeOf(const QString &path)
{
    const QImageReader reader(path);
    return turnedAs(reader, reader.size());
}

QSize sizeOfBytes(QByteArray bytes)
{
    // Reading it smaller is no help: a progressive JPEG of a few bytes takes memory for every pixel it
    // claims.
    constexpr qint64 mostPixels = 64 << 20;
    QBuffer buffer(&bytes);
    const QImageReader reader(&buffer);
    const QSize size = turnedAs(reader, reader.size());
    // Multiplied in 64 bits, since the claimed sides may overflow an int. 8192 by 8192 is exactly
    // the limit and still passes.
    return qint64(size.width()) * size.height() > mostPixels ? QSize() : size;
}

QSize screenSize() { return Device::values().screen * Device::values().scale; }

QImage read(const QString &path, const QSize &within)
{
    QImageReader reader(path);
    return readUpright(reader, within);
}

QImage decoded(QByteArray bytes, const QSize &within)
{
    QBuffer buffer(&bytes);
    QImageReader reader(&buffer);
    return readUpright(reader, within);
}

QByteArray jpeg(const QImage &picture, double quality)
{
    if (picture.isNull()) return {};
    QImage plain(picture.size(), QImage::Format_RGB32);
    // A new QImage holds undefined pixels, and JPEG knows no transparency: what is see-through
    // comes out white.
    plain.fill(Qt::white);
    // Without its profile a file is taken for sRGB.
    const bool hasProfile = picture.colorSpace().isValid();
    QPainter(&plain).drawImage(plain.rect(),
                               hasProfile ? picture.convertedToColorSpace(QColorSpace::SRgb) : picture);
    constexpr int lowest = 40; // below it, a sky breaks into bands
    // 0.8 gives 80, while 0.25 gives 25 and is raised to 40.
    return encodedAs("JPEG", plain, qMax(lowest, qRound(quality * 100)));
}

QByteArray png(const QImage &picture) { return encodedAs("PNG", picture, -1); }

void load(const QString &path, const QSize &within, QObject *context,
          std::function<void(const QImage &)> done)
{
    inBackground([path, within] { return read(path, within); }, context, std::move(done));
}

void copyForScreen(const QString &from, const QString &to, double quality, QObject *context,
                   std::function<void(bool)> done)
{
    // The screen's size is taken here, on the caller's thread; the reading and writing happen in
    // the background.
    const auto copy = [=, within = screenSize()] { return storeJpeg(read(from, within), to, quality); };
    inBackground(copy, context, std::move(done));
}

void writeJpeg(const QImage &picture, const QString &to, double quality, QObject *context,
               std::function<void(bool)> done)
{
    inBackground([=] { return storeJpeg(picture, to, quality); }, context, std::move(done));
}

} // namespace Photos
