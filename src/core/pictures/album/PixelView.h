#pragma once

#include <QImage>
#include <QQuickPaintedItem>

// Shows a picture that is held in memory.
class PixelView : public QQuickPaintedItem
{
    Q_OBJECT
    QML_ELEMENT
    // A QImage.
    Q_PROPERTY(QVariant picture MEMBER m_picture NOTIFY changed)
    // Where it stands, also beyond the item's edges. Without a place it fills the item.
    Q_PROPERTY(QRectF place MEMBER m_place NOTIFY changed)
public:
    explicit PixelView(QQuickItem *parent = nullptr);

    void paint(QPainter *painter) override;

Q_SIGNALS:
    void changed();

private:
    QVariant m_picture;
    QRectF m_place;
};
