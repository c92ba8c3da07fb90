#include "BubblePictures.h"

#include <QPainter>
#include <kit/Background.h>
#include <kit/device/Device.h>
#include <kit/device/Memory.h>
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

BubblePictures::~BubblePictures()
{
    if (!m_kept.isEmpty()) Memory::giveBackSoon();
}

QImage BubblePictures::picture(const BubblePhoto &photo, const QSizeF &frame)
{
    constexpr qsizetype mostWishes = 16; // more than a screen holds: older ones have been scrolled past
    const QSize pixels = (frame * Device::values().scale).toSize();
    const QString name = u"%1x%2 "_s.arg(pixels.width()).arg(pixels.height()) + photo.key;
    if (const QImage *kept = m_kept[name]) return *kept;
    if (photo.size.isEmpty() || pixels.isEmpty()) return {};
    const bool wasWaiting = m_wishes.removeIf([&](const Wish &wish) { return wish.name == name; }) > 0;
    if (m_asked.contains(name) && !wasWaiting) return {};
    m_asked.insert(name);
    m_wishes.append({name, photo, pixels});
    if (m_wishes.size() > mostWishes) m_asked.remove(m_wishes.takeFirst().name);
    decodeNext();
    return {};
}

// One at a time, and the latest wish first: that is where the reader looks.
void BubblePictures::decodeNext()
{
    constexpr double cornerRadius = 4;
    if (m_wishes.isEmpty() || std::exchange(m_isDecoding, true)) return;
    const Wish wish = m_wishes.takeLast();
    const auto decode = [photo = wish.photo, pixels = wish.pixels,
                         radius = cornerRadius * Device::values().scale,
                         path = ImageStore::instance().path(wish.photo.address)] {
        const QSize covering = photo.size.scaled(pixels, Qt::KeepAspectRatioByExpanding);
        const QImage whole =
            photo.bytes.isEmpty() ? Photos::read(path, covering) : Photos::decoded(photo.bytes, covering);
        return cutForBubble(whole, pixels, radius);
    };
    inBackground(decode, this, [this, wish](const QImage &picture) {
        m_isDecoding = false;
        decodeNext();
        if (picture.isNull()) return;
        m_asked.remove(wish.name);
        m_kept.insert(wish.name, new QImage(picture), picture.sizeInBytes());
        Q_EMIT decoded(wish.photo.key);
    });
}
