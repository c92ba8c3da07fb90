#include "Viewfinder.h"

#include <QPainter>

void Viewfinder::setScreen(CameraScreen *screen)
{
    m_screen = screen;
    if (screen) connect(screen, &CameraScreen::pictureChanged, this, &QQuickItem::polish);
    polish();
}

// Once a frame of the window, however many the camera sends. Its last picture stays while the screen slides
// out.
void Viewfinder::updatePolish()
{
    const QImage seen = m_screen ? m_screen->picture() : QImage();
    if (seen.isNull()) return;
    m_picture = seen;
    update();
}

void Viewfinder::paint(QPainter *painter)
{
    QRectF place({}, QSizeF(m_picture.size()).scaled(size(), Qt::KeepAspectRatio));
    place.moveCenter(boundingRect().center());
    painter->setRenderHint(QPainter::SmoothPixmapTransform);
    painter->drawImage(place, m_picture);
}
