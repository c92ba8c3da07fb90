/*
 * Turns ids into finished images and image files. A request for a file looks in the cache first;
 * on a miss the scene is painted, encoded and kept under its id, size and format. Code images go
 * another way: they draw on the global generator, so the same digits look different each time.
 */
#include "platform/painters/Pictures.h"

#include "platform/painters/Scenes.h"

#include <QBuffer>
#include <QLineF>
#include <QPainter>
#include <QRandomGenerator>

namespace platform {

namespace {

// The strokes of a digit in a box two wide and four high: a seven-part display, drawn by hand.
QList<QLineF> strokes(int digit)
{
    // The texts below list indexes into these parts: 4 is "5612", upper left, middle, upper right
    // and lower right. The digit must be 0 to 9.
    static const QLineF parts[] = {{0, 0, 2, 0}, {2, 0, 2, 2}, {2, 2, 2, 4}, {0, 4, 2, 4},
                                   {0, 2, 0, 4}, {0, 0, 0, 2}, {0, 2, 2, 2}};
    static const char *const shown[] = {"012345", "12",     "01643", "01623",   "5612",
                                        "05623",  "056234", "012",   "0123456", "651023"};
    QList<QLineF> lines;
    for (const char *part = shown[digit]; *part; ++part) lines << parts[*part - '0'];
    return lines;
}

} // namespace

QImage Pictures::paint(const QString &id, const QSize &size)
{
    QImage image(size, QImage::Format_RGB32);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    // Scenes are composed on a page of one height, whatever the size of the picture.
    const qreal scale = size.height() / 300.0;
    painter.scale(scale, scale);
    // A picture of 400 by 600 has scale 2 and so a page of 200 by 300. The scene must cover the
    // whole page, as a new QImage starts with undefined pixels.
    paintScene(painter, id, {0, 0, size.width() / scale, 300});
    return image;
}

QImage Pictures::code(const QString &digits)
{
    QImage image(160, 60, QImage::Format_RGB32);
    image.fill(QColor("#f3f1ea"));
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    auto *chance = QRandomGenerator::global();
    for (int line = 0; line < 7; ++line) {
        painter.setPen(QPen(QColor::fromHsv(chance->bounded(360), 60, 190), 1.5));
        painter.drawLine(0, chance->bounded(60), 160, chance->bounded(60));
    }
    for (int place = 0; place < digits.size(); ++place) {
        painter.save();
        painter.translate(22 + place * 34, 14 + chance->bounded(6));
        painter.rotate(chance->bounded(21) - 10);
        // The pen is scaled along with the strokes, so 0.55 becomes 4.4 pixels and a digit 16 by
        // 32.
        painter.setPen(
            QPen(QColor::fromHsv(chance->bounded(360), 170, 120), 0.55, Qt::SolidLine, Qt::RoundCap));
        painter.scale(8, 8);
        painter.drawLines(strokes(digits[place].digitValue()));
        painter.restore();
    }
    return image;
}

QByteArray Pictures::encoded(const QImage &image, const QByteArray &format)
{
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    image.save(&buffer, format.constData(), format == "png" ? -1 : 88);
    return bytes;
}

QByteArray Pictures::file(const QString &id, const QSize &size, const QByteArray &format)
{
    const QString key =
        u"%1/%2x%3.%4"_s.arg(id).arg(size.width()).arg(size.height()).arg(QString::fromLatin1(format));
    if (const auto *known = m_files.object(key)) return *known;
    const QByteArray bytes = encoded(paint(id, size), format);
    // The cache owns the new copy and may drop it at once if it costs more than the limit, so the
    // local bytes are returned, not the cached object.
    m_files.insert(key, new QByteArray(bytes), bytes.size());
    return bytes;
}

} // namespace platform
