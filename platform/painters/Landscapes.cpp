/*
 * Paints four outdoor scenes on a page 300 units high, each from back to front, so that later
 * shapes cover earlier ones. Every number drawn from chance moves the generator on, so adding,
 * dropping or reordering a draw changes what is painted after it. Pen and brush also carry over
 * from one step to the next.
 */
#include "platform/painters/Scenes.h"

#include <QPainterPath>

#include <cmath>

namespace platform {

namespace {

// A soft line of hills from one side to the other, filled down to the lower edge.
void ridge(QPainter &painter, Chance &chance, const QRectF &page, qreal height, qreal swing,
           const QColor &colour)
{
    // Two random phases shift the waves; the faster one, at 0.4 strength, makes the crest uneven.
    // Together they stray at most 1.4 times swing from height.
    const qreal first = between(chance, 0, 6), second = between(chance, 0, 6),
                width = between(chance, 90, 190);
    QPainterPath path(page.bottomLeft());
    // Goes one step past the right edge, so that the slope covers it even when the width is no
    // multiple of four.
    for (qreal x = page.left(); x <= page.right() + 4; x += 4)
        path.lineTo(x, height -
                           swing * (std::sin(x / width + first) + 0.4 * std::sin(x / width * 2.7 + second)));
    path.lineTo(page.bottomRight());
    painter.fillPath(path, colour);
}

} // namespace

void hills(QPainter &painter, Chance &chance, const QRectF &page)
{
    const qreal hue = between(chance, 85, 215);
    sky(painter, page, tone(between(chance, 190, 225), 0.36, 0.93), tone(between(chance, 18, 50), 0.13, 1));
    disc(painter, {page.width() * between(chance, 0.2, 0.8), between(chance, 60, 110)}, 19,
         QColor("#fff6df"));
    // Far ridges are high and pale, near ones low, dark and flatter. Layer 0 lies around 150 and
    // peaks at 116.4 at most; layer 4 lies around 282 and dips to 298.8 at most, still on the
    // page.
    for (int layer = 0; layer < 5; ++layer)
        ridge(painter, chance, page, 150 + layer * 33, 24 - layer * 3,
              tone(hue, 0.20 + layer * 0.11, 0.82 - layer * 0.11));
}

void sea(QPainter &painter, Chance &chance, const QRectF &page)
{
    const bool evening = chance.bounded(2);
    const QColor light = evening ? QColor("#ffd9a8") : QColor("#fdfdf5");
    sky(painter, page, evening ? QColor("#6f7fb5") : QColor("#7dbbe0"), light);
    const qreal sun = page.width() * between(chance, 0.25, 0.75);
    disc(painter, {sun, 118}, 22, evening ? QColor("#ff9d6b") : QColor("#fff3c9"));
    // The water has to follow the sun, whose glow reaches down to about 171, so that the horizon
    // at 160 cuts it off.
    const QRectF water(0, 160, page.width(), 140);
    sky(painter, water, evening ? QColor("#b98a8f") : QColor("#5fa8c8"),
        evening ? QColor("#2f3f63") : QColor("#1e5f85"));
    for (int wave = 0; wave < 70; ++wave) {
        // The power crowds waves towards the horizon: a draw of 0.5 gives y 214 instead of 230.
        // Waves near the viewer are also longer.
        const qreal y = 163 + 134 * std::pow(chance.generateDouble(), 1.4), width = 8 + (y - 160) * 0.45;
        // Odd waves are the brighter reflection under the sun, spreading from 12 units either side
        // at the horizon to 58 in front.
        const qreal x =
            wave % 2 ? sun + between(chance, -1, 1) * (y - 130) * 0.35 : between(chance, 0, page.width());
        painter.setPen(QPen(QColor(255, 255, 255, wave % 2 ? 110 : 45), 1.6, Qt::SolidLine, Qt::RoundCap));
        painter.drawLine(QPointF(x - width / 2, y), QPointF(x + width / 2, y));
    }
    const qreal boat = page.width() * between(chance, 0.15, 0.85);
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor("#fbfaf6"));
    painter.drawPolygon(QPolygonF{{boat, 150}, {boat, 186}, {boat + 21, 186}});
    painter.setBrush(QColor("#34415a"));
    painter.drawPolygon(QPolygonF{{boat - 16, 189}, {boat + 25, 189}, {boat + 17, 197}, {boat - 9, 197}});
}

void forest(QPainter &painter, Chance &chance, const QRectF &page)
{
    const qreal hue = between(chance, 0, 3) < 1 ? between(chance, 18, 42) : between(chance, 95, 160);
    sky(painter, page, tone(hue + 60, 0.18, 0.93), tone(hue, 0.06, 0.99));
    for (int row = 0; row < 4; ++row) {
        const qreal foot = 195 + row * 36;
        painter.fillRect(QRectF(0, foot - 6, page.width(), 320 - foot),
                         tone(hue, 0.25 + row * 0.12, 0.82 - row * 0.13));
        painter.setPen(Qt::NoPen);
        for (qreal x = between(chance, -20, 10); x < page.width() + 20; x += between(chance, 18, 34)) {
            const qreal height = between(chance, 50, 84) + row * 9, half = height * 0.24;
            painter.setBrush(tone(hue + between(chance, -9, 9), 0.3 + row * 0.12, 0.78 - row * 0.13));
            for (int part = 0; part < 3; ++part) {
                // Each tier is 0.42 of the height tall but starts only 0.22 below the last, so the
                // three overlap.
                const qreal top = foot - height + part * height * 0.22, wide = half * (0.55 + part * 0.22);
                painter.drawPolygon(
                    QPolygonF{{x, top}, {x + wide, top + height * 0.42}, {x - wide, top + height * 0.42}});
            }
        }
    }
}

void field(QPainter &painter, Chance &chance, const QRectF &page)
{
    sky(painter, page, QColor("#8ec5e8"), QColor("#f4f8ee"));
    const QPointF far(page.width() * between(chance, 0.35, 0.65), 140);
    // Strips are 18 units wide at the horizon and 70 at the lower edge, so they seem to run into
    // the distance. Odd negative strips leave -1, which is also true, so the greens alternate
    // across zero.
    for (int strip = -14; strip < 14; ++strip) {
        const qreal left = far.x() + strip * 70, right = left + 70;
        painter.setPen(Qt::NoPen);
        painter.setBrush(tone(strip % 2 ? 105 : 95, strip % 2 ? 0.46 : 0.52, strip % 2 ? 0.70 : 0.62));
        painter.drawPolygon(QPolygonF{
            {far.x() + strip * 18.0, 140}, {far.x() + strip * 18.0 + 18, 140}, {right, 300}, {left, 300}});
    }
    painter.setPen(QPen(QColor(255, 255, 255, 210), 3));
    painter.setBrush(Qt::NoBrush);
    painter.drawEllipse(QPointF(page.width() / 2, 226), 80, 24);
    painter.drawLine(QPointF(0, 226), QPointF(page.width(), 226));
    disc(painter, {page.width() * between(chance, 0.3, 0.7), between(chance, 60, 200)}, 11,
         QColor("#ffffff"));
}

} // namespace platform
