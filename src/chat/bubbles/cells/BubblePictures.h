#pragma once

#include <QCache>
#include <QImage>
#include <QObject>
#include <QSet>
#include <QtQmlIntegration/qqmlintegration.h>

// The picture in a bubble before it is decoded: the bytes of its file, or an address that ImageStore keeps.
struct BubblePhoto
{
    Q_GADGET
    QML_VALUE_TYPE(bubblePhoto)
public:
    // Each reads the file's head alone.
    static BubblePhoto ofBytes(const QByteArray &bytes);
    static BubblePhoto ofAddress(const QString &address);
    bool operator==(const BubblePhoto &other) const { return key == other.key && size == other.size; }

    QByteArray bytes = {};
    QString address = {};
    QSize size = {}; // empty while there is no picture
    QString key = {};
};

// The pictures of one table, decoded off the main thread at the size of their bubbles and with round corners.
// The latest are kept, and all go with the table: back to the system.
class BubblePictures : public QObject
{
    Q_OBJECT
    QML_ELEMENT
    QML_UNCREATABLE("Made in C++")
public:
    using QObject::QObject;
    ~BubblePictures() override;

    // A null picture until `decoded` has come; for one that cannot be decoded it never does.
    QImage picture(const BubblePhoto &photo, const QSizeF &frame);

Q_SIGNALS:
    void decoded(const QString &key);

private:
    struct Wish
    {
        QString name;
        BubblePhoto photo;
        QSize pixels;
    };
    void decodeNext();

    static constexpr qsizetype mostBytes = 6'000'000;

    QCache<QString, QImage> m_kept{mostBytes};
    QList<Wish> m_wishes;
    QSet<QString> m_asked; // what waits, is being decoded, or has failed
    bool m_isDecoding = false;
};
