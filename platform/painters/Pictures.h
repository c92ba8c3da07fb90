#pragma once

#include <QByteArray>
#include <QCache>
#include <QImage>
#include <QSize>
#include <QString>

namespace platform {

// Paints calm pictures: landscapes, sea, towns, plates, faces and patterns. The id chooses the scene
// ("sea-12" is always the same sea) and needs no display and no fonts.
class Pictures
{
public:
    static QImage paint(const QString &id, const QSize &size);
    // Four digits, a little crooked, as a code that people read and machines do not.
    static QImage code(const QString &digits);

    // The painted picture as JPEG or PNG, kept in memory.
    QByteArray file(const QString &id, const QSize &size, const QByteArray &format);
    static QByteArray encoded(const QImage &image, const QByteArray &format);

private:
    QCache<QString, QByteArray> m_files{32 * 1024 * 1024};
};

} // namespace platform
