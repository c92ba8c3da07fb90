#pragma once

#include <QRandomGenerator>
#include <kit/look/Photos.h>
#include <platform/painters/Pictures.h>

// A photo of 12 megapixels.
namespace LargePhoto {

inline constexpr QSize size{4000, 3000};

// With a camera's grain, so that the file is as large as a camera's.
inline QByteArray jpeg()
{
    QImage photo =
        platform::Pictures::paint(u"sea-1"_s, size / 4).scaled(size).convertToFormat(QImage::Format_RGB32);
    QRandomGenerator grain(1);
    auto *pixel = reinterpret_cast<QRgb *>(photo.bits());
    for (const QRgb *end = pixel + photo.sizeInBytes() / 4; pixel < end; ++pixel)
        *pixel ^= grain.generate() & 0x0f0f0f;
    return Photos::jpeg(photo, 0.9);
}

} // namespace LargePhoto
