/*
 * Paints a plate of food, an abstract pattern, portraits and a simple sign, centred on the page or
 * scattered over it. Each scene draws a base hue first and derives its background from it, then
 * stacks shapes from back to front. The three portrait scenes share one routine and differ only in
 * the hair they ask for.
 */
#include "platform/painters/Scenes.h"

#include <cmath>

namespace platform {

void plate(QPainter &painter, Chance &chance, const QRectF &page)
{
    const qreal hue = between(chance, 0, 360);
    sky(painter, page, tone(hue, 0.16, 0.92), tone(hue + 25, 0.24, 0.82));
    const QPointF centre = page.center();
    painter.setPen(Qt::NoPen);
    painter.setBrush(QColor(0, 0, 0, 35));
    painter.drawEllipse(centre + QPointF(5, 10), 122, 118);
    painter.setBrush(QColor("#fffdf8"));
    painter.drawEllipse(centre, 120, 116);
    painter.setBrush(tone(hue + 180, 0.10, 0.95));
    painter.drawEllipse(centre, 92, 89);
    static const qreal food[] = {12, 28, 42, 85, 105, 350, 18};
    for (int piece = 0; piece < 34; ++piece) {
        // The square root spreads the pieces evenly over the area: a quarter of the draws lie
        // below 0.25 and land within 31 units, a circle with a quarter of the area. A piece
        // reaches 17 units from its middle, so at 62 it still ends inside the inner plate.
        const qreal turn = between(chance, 0, 6.28), away = 62 * std::sqrt(chance.generateDouble());
        painter.save();
        // Moving before turning makes each piece turn about its own middle; restore then takes
        // both back for the next one.
        painter.translate(centre + QPointF(std::cos(turn), std::sin(turn)) * away);
        painter.rotate(chance.bounded(180));
        // The bound of 7 must match the number of entries in food.
        painter.setBrush(tone(food[chance.bounded(7)] + between(chance, -6, 6), between(chance, 0.45, 0.75),
                              between(chance, 0.7, 0.96)));
        painter.drawRoundedRect(QRectF(-17, -8, 34, 16), 8, 8);
        painter.restore();
    }
}

void pattern(QPainter &painter, Chance &chance, const QRectF &page)
{
    const qreal hue = between(chance, 0, 360);
    sky(painter, page, tone(hue, 0.42, 0.86), tone(hue + 50, 0.36, 0.94));
    painter.setPen(Qt::NoPen);
    for (int shape = 0; shape < 16; ++shape) {
        QColor colour = tone(hue + between(chance, -20, 80), between(chance, 0.2, 0.6), 0.98);
        // The circles are translucent, so their colours mix where they overlap.
        colour.setAlphaF(between(chance, 0.18, 0.5));
        painter.setBrush(colour);
        const qreal radius = between(chance, 18, 95);
        painter.drawEllipse(QPointF(between(chance, 0, page.width()), between(chance, 0, 300)), radius,
                            radius);
    }
}

namespace {

enum class Hair { Short, Long, Either };

void portrait(QPainter &painter, Chance &chance, const QRectF &page, Hair length)
{
    const qreal hue = between(chance, 0, 360);
    sky(painter, page, tone(hue, 0.30, 0.92), tone(hue + 30, 0.38, 0.80));
    const qreal middle = page.center().x();
    const QColor hair = tone(between(chance, 10, 35), between(chance, 0.2, 0.6), between(chance, 0.12, 0.42));
    // Only Either draws a number here, for an even chance of long hair.
    const bool isLong = length == Hair::Either ? chance.bounded(2) : length == Hair::Long;
    painter.setPen(Qt::NoPen);
    painter.setBrush(hair);
    // The back of the hair comes first, so that shoulders, neck and face cover it. It ends at 165
    // when short, above the chin at 206, and at 245 when long, behind the shoulders.
    painter.drawRoundedRect(QRectF(middle - 70, 55, 140, isLong ? 190 : 110), 68, 62);
    painter.setBrush(tone(hue + 180, 0.45, 0.72));
    painter.drawEllipse(QPointF(middle, 318), 108, 92);
    painter.setBrush(QColor("#eec4a2"));
    painter.drawRoundedRect(QRectF(middle - 19, 190, 38, 56), 16, 16);
    painter.setBrush(QColor("#f8d7ba"));
    painter.drawEllipse(QPointF(middle, 142), 53, 64);
    painter.setBrush(hair);
    // Angles are in sixteenths of a degree. The chord runs from 12 to 168 degrees, the same on
    // both sides, and makes a fringe that ends above the eyes.
    painter.drawChord(QRectF(middle - 56, 66, 112, 92), 12 * 16, 156 * 16);
    painter.setBrush(QColor("#3c3330"));
    painter.drawEllipse(QPointF(middle - 20, 146), 4, 5);
    painter.drawEllipse(QPointF(middle + 20, 146), 4, 5);
    painter.setPen(QPen(QColor("#b5655a"), 3.4, Qt::SolidLine, Qt::RoundCap));
    // From 205 to 335 degrees the arc follows the bottom of its ellipse, which makes a smile.
    painter.drawArc(QRectF(middle - 15, 160, 30, 20), 205 * 16, 130 * 16);
}

} // namespace

void face(QPainter &painter, Chance &chance, const QRectF &page)
{
    portrait(painter, chance, page, Hair::Either);
}

void man(QPainter &painter, Chance &chance, const QRectF &page)
{
    portrait(painter, chance, page, Hair::Short);
}

void woman(QPainter &painter, Chance &chance, const QRectF &page)
{
    portrait(painter, chance, page, Hair::Long);
}

// A plain sign on one colour, for columns and apps.
void icon(QPainter &painter, Chance &chance, const QRectF &page)
{
    const qreal hue = between(chance, 0, 360);
    sky(painter, page, tone(hue, 0.5, 0.92), tone(hue + 20, 0.6, 0.78));
    const QPointF centre = page.center();
    painter.setPen(QPen(Qt::white, 15, Qt::SolidLine, Qt::RoundCap, Qt::RoundJoin));
    painter.setBrush(QColor(255, 255, 255, 60));
    const int corners = 3 + int(chance.bounded(5));
    QPolygonF sign;
    // The first corner points straight up and the rest follow clockwise, because y grows
    // downwards. Four corners give top, right, bottom and left.
    for (int corner = 0; corner < corners; ++corner)
        sign << centre +
                    QPointF(std::sin(6.2832 * corner / corners), -std::cos(6.2832 * corner / corners)) * 84;
    painter.drawPolygon(sign);
    painter.drawEllipse(centre, 20, 20);
}

} // namespace platform
