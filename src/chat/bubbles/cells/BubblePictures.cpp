#include "BubblePictures.h"

#include <QPainter>
#include <kit/Background.h>
#include <kit/device/Device.h>
#include <kit/look/ImageStore.h>
#include <kit/look/Photos.h>

namespace {

// The middle of the picture, as large as the frame.
QImage cutForBubble(const QImage &picture, const QSize &pixels, double radius)
{
    if (picture.isNull()) return {};
    QImage cut(pixels, QImage::Format_ARGB32_Premultiplied);
    cut.fill(Qt::transparent);
    QPainter painter(&cut);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.setPen(Qt::NoPen);
    painter.setBrush(Qt::black);
    painter.drawRoundedRect(cut.rect(), radius, radius);
    QRectF middle({}, QSizeF(pixels).scaled(picture.size(), Qt::KeepAspectRatio));
    middle.moveCenter(QRectF(picture.rect()).center());
    painter.setCompositionMode(QPainter::CompositionMode_SourceAtop);
    painter.drawImage(cut.rect(), picture, middle);
    return cut;
}

} // namespace

BubblePhoto BubblePhoto::ofBytes(const QByteArray &bytes)
{
    if (bytes.isEmpty()) return {};
    return {.bytes = bytes, .size = Photos::sizeOfBytes(bytes), .key = QString::number(qHash(bytes))};
}

BubblePhoto BubblePhoto::ofAddress(const QString &address)
{
    return {.address = address, .size = ImageStore::instance().storedSize(address), .key = address};
}

QImage BubblePictures::picture(const BubblePhoto &photo, const QSizeF &frame)
{
    constexpr double cornerRadius = 4;
    const double scale = Device::values().scale;
    const QSize pixels = (frame * scale).toSize();
    const QString name = u"%1x%2 "_s.arg(pixels.width()).arg(pixels.height()) + photo.key;
    if (const QImage *kept = m_kept[name]) return *kept;
    if (photo.size.isEmpty() || pixels.isEmpty() || m_asked.contains(name)) return {};
    m_asked.insert(name);
    const auto decode = [=, path = ImageStore::instance().path(photo.address)] {
        const QSize covering = photo.size.scaled(pixels, Qt::KeepAspectRatioByExpanding);
        const QImage whole =
            photo.bytes.isEmpty() ? Photos::read(path, covering) : Photos::decoded(photo.bytes, covering);
        return cutForBubble(whole, pixels, cornerRadius * scale);
    };
    inBackground(decode, this, [this, name, key = photo.key](const QImage &picture) {
        if (picture.isNull()) return;
        m_asked.remove(name);
        m_kept.insert(name, new QImage(picture), picture.sizeInBytes());
        Q_EMIT decoded(key);
    });
    return {};
}
