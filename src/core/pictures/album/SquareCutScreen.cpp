/*
 * Loads a photo in the background, lets it be moved and enlarged behind a fixed opening, and cuts
 * out the square seen there. Moves and zooms end in setPlace, which keeps the opening covered.
 * Cutting and cancelling share one flag, so only the first answers.
 */
#include "SquareCutScreen.h"

#include <kit/Background.h>

SquareCutScreen::SquareCutScreen(const std::function<QImage()> &read)
    : ViewController(u"News/Core/SquareCutView.qml"_s)
{
    inBackground(read, this, [this](const QImage &picture) { show(picture); });
}

void SquareCutScreen::show(const QImage &picture)
{
    if (picture.isNull()) {
        if (!std::exchange(m_answered, true)) Q_EMIT cut({});
        return;
    }
    m_picture = picture;
    // A 3000 x 2000 photo becomes 480 x 320 points, and centring puts its left edge at -80.
    QRectF place({}, QSizeF(picture.size()).scaled(opening().size(), Qt::KeepAspectRatioByExpanding));
    place.moveCenter(opening().center());
    setPlace(place);
    Q_EMIT pictureChanged();
}

void SquareCutScreen::setPlace(QRectF place)
{
    const QRectF hole = opening();
    // At 480 points wide the left edge may run from -160 to 0.
    place.moveLeft(qMin(hole.left(), qMax(place.left(), hole.right() - place.width())));
    place.moveTop(qMin(hole.top(), qMax(place.top(), hole.bottom() - place.height())));
    m_place = place;
    Q_EMIT placeChanged();
}

void SquareCutScreen::moveBy(double x, double y)
{
    if (isReady()) setPlace(m_place.translated(x, y));
}

void SquareCutScreen::zoomBy(double factor, const QPointF &at)
{
    constexpr double mostZoom = 5;
    if (!isReady()) return;
    const double zoom = qMin(m_place.width(), m_place.height()) / opening().width();
    // The limits apply to the resulting zoom: at 4, a factor of 2 stops at 5, a step of 1.25.
    const double step = qBound(1.0, zoom * factor, mostZoom) / zoom;
    setPlace({at + (m_place.topLeft() - at) * step, m_place.size() * step});
}

void SquareCutScreen::choose()
{
    if (!isReady() || std::exchange(m_answered, true)) return;
    // In that 480-point example a point is 6.25 pixels, so the square has 2000 a side and starts
    // at x = 500.
    const double pixelsAPoint = m_picture.width() / m_place.width();
    const int side = qMax(1, qRound(opening().width() * pixelsAPoint));
    const QPoint corner = ((opening().topLeft() - m_place.topLeft()) * pixelsAPoint).toPoint();
    // Rounding must not take the square over the photo's edge.
    Q_EMIT cut(m_picture.copy(qMin(corner.x(), m_picture.width() - side),
                              qMin(corner.y(), m_picture.height() - side), side, side));
}

void SquareCutScreen::cancel()
{
    if (!std::exchange(m_answered, true)) Q_EMIT cancelled();
}
