#pragma once

#include <QImage>
#include <QQuickItem>
#include <map>

class QPainter;

// An item that is painted in strips, and only in those that lie within the window: it may be as high as it
// likes. The strips lie exactly on the screen's pixels, so that what is painted is sharp at every scale.
class PaintedStrips : public QQuickItem
{
    Q_OBJECT
    QML_ANONYMOUS
public:
    explicit PaintedStrips(QQuickItem *parent = nullptr);

    // What its pictures hold now.
    qsizetype paintedBytes() const;

protected:
    // What lies between these heights, in the item's own points. It may reach a little beyond the item's
    // edges.
    virtual void paint(QPainter &painter, double top, double bottom) = 0;
    virtual void leftSight() {}
    void repaint();

    void itemChange(ItemChange change, const ItemChangeData &data) override;
    QSGNode *updatePaintNode(QSGNode *old, UpdatePaintNodeData *) override;

private:
    void watch(QQuickWindow *window);
    void followWindow();
    QRect pixels() const;
    QRect pixelsOf(int strip) const;
    std::pair<int, int> stripsInSight() const;
    QImage painted(int strip);

    std::map<int, QImage> m_strips; // by their numbers, from the top
    double m_scale = 1;
    QSizeF m_paintedSize;
    QPointF m_shift; // from the item's corner to the nearest pixel
    QMetaObject::Connection m_frames;
};
