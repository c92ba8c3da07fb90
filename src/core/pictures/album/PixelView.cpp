/*
 * Paints a QImage held in a variant, smoothly scaled into its place; the changed signal schedules
 * the repaint.
 */
#include "PixelView.h"

#include <QPainter>

PixelView::PixelView(QQuickItem *parent) : QQuickPaintedItem(parent)
{
    connect(this, &PixelView::changed, this, [this] { update(); });
}

void PixelView::paint(QPainter *painter)
{
    painter->setRenderHint(QPainter::SmoothPixmapTransform);
    painter->drawImage(m_place.isEmpty() ? boundingRect() : m_place, m_picture.value<QImage>());
}
