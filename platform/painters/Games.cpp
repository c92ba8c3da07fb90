/*
 * Paints four game pictures: a lottery drum, a scratch card, a wheel of fortune and a gift. Each
 * starts with a coloured background and lays shapes over it, so later shapes cover earlier ones
 * and the order of drawing matters. The drum and the wheel are placed from the page's centre,
 * while the card and the gift use fixed coordinates and do not move with the page.
 */
#include "platform/painters/Scenes.h"

namespace platform {

namespace {

const QColor gold("#ffcf4a"), deepGold("#e8a21c"), red("#e4533f");

void coin(QPainter &painter, const QPointF &centre, qreal radius)
{
    painter.setBrush(gold);
    painter.setPen(QPen(deepGold, radius / 7));
    painter.drawEllipse(centre, radius, radius);
    painter.drawEllipse(centre, radius * 0.62, radius * 0.62);
    // Takes the outline off again, so that shapes drawn after the coin have none.
    painter.setPen(Qt::NoPen);
}

} // namespace

// Balls in a glass drum.
void lottery(QPainter &painter, Chance &chance, const QRectF &page)
{
    sky(painter, page, tone(262, 0.45, 0.72), tone(285, 0.42, 0.52));
    const QPointF centre = page.center() - QPointF(0, 20);
    painter.setPen(QPen(QColor(255, 255, 255, 190), 8));
    painter.setBrush(QColor(255, 255, 255, 45));
    // The glass is nearly clear and is painted before the balls, which therefore stand out in full
    // colour.
    painter.drawEllipse(centre, 100, 100);
    painter.setPen(Qt::NoPen);
    // The places are fixed and only the hues are left to chance. The farthest ball reaches about
    // 86 from the centre, inside the rim at 100.
    for (const QPointF &place : {QPointF(-52, 30), {0, 58}, {52, 30}, {-26, -14}, {28, -18}, {0, 18}}) {
        painter.setBrush(tone(chance.bounded(360), 0.6, 0.96));
        painter.drawEllipse(centre + place, 26, 26);
        painter.setBrush(QColor(255, 255, 255, 210));
        painter.drawEllipse(centre + place, 12, 12);
    }
}

// A card on which a coin has laid open a part.
void scratch(QPainter &painter, Chance &, const QRectF &page)
{
    sky(painter, page, tone(196, 0.42, 0.88), tone(210, 0.55, 0.70));
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor("#fffaf0"));
    painter.drawRoundedRect(QRectF(45, 50, 210, 160), 16, 16);
    painter.setBrush(QColor("#b9c0c8"));
    painter.drawRoundedRect(QRectF(65, 90, 170, 90), 10, 10);
    // A broad round pen makes the zigzag look rubbed out. With 11 on either side of the line it
    // stays within the grey field.
    painter.setPen(QPen(QColor("#fff1c4"), 22, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.drawPolyline(QPolygonF{{85, 160}, {115, 108}, {130, 162}, {162, 108}, {176, 150}});
    coin(painter, {200, 158}, 38);
}

void wheel(QPainter &painter, Chance &, const QRectF &page)
{
    sky(painter, page, tone(22, 0.40, 0.98), tone(8, 0.52, 0.88));
    const QPointF centre = page.center() - QPointF(0, 18);
    const QRectF rim(centre - QPointF(104, 104), QSizeF(208, 208));
    // Qt measures pie angles in sixteenths of a degree, so a full turn is 5760 and each of the 8
    // parts 720, or 45 degrees. The number of parts should be even, or two of the same colour
    // would meet.
    constexpr int parts = 8, wholeTurn = 360 * 16;
    painter.setPen(QPen(Qt::white, 5));
    for (int part = 0; part < parts; ++part) {
        painter.setBrush(part % 2 ? gold : QColor("#fff6df"));
        painter.drawPie(rim, part * wholeTurn / parts, wholeTurn / parts);
    }
    painter.setPen(Qt::NoPen);
    painter.setBrush(red);
    painter.drawPolygon(
        QPolygonF{centre + QPointF(-16, 0), centre + QPointF(16, 0), centre - QPointF(0, 62)});
    // The hub comes after the pointer and hides its base, leaving 36 of its 62 in sight.
    painter.drawEllipse(centre, 26, 26);
}

void gift(QPainter &painter, Chance &, const QRectF &page)
{
    sky(painter, page, tone(140, 0.32, 0.86), tone(160, 0.48, 0.66));
    painter.setPen(QPen(gold, 14));
    // The loops of the bow are outlines only; a brush left from before would fill them.
    painter.setBrush(Qt::NoBrush);
    painter.drawEllipse(QPointF(122, 72), 28, 20);
    painter.drawEllipse(QPointF(178, 72), 28, 20);
    painter.setPen(Qt::NoPen);
    painter.setBrush(red);
    painter.drawRoundedRect(QRectF(72, 118, 156, 108), 8, 8);
    painter.setBrush(red.lighter(115));
    painter.drawRoundedRect(QRectF(60, 90, 180, 38), 8, 8);
    painter.setBrush(gold);
    // The ribbon comes last to cross both lid and box, from 90 down to the box's lower edge at
    // 226.
    painter.drawRect(QRectF(136, 90, 28, 136));
}

} // namespace platform
