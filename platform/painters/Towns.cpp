/*
 * Paints a skyline by day or evening, a street of small houses and a town at night. City and night
 * lay rows of houses over each other, each nearer row lower and darker, while the lane sets house
 * fronts side by side and covers their feet with the street. Sky, sun, moon and stars must come
 * first, because the buildings hide parts of them.
 */
#include "platform/painters/Scenes.h"

namespace platform {

namespace {

void houses(QPainter &painter, Chance &chance, const QRectF &page, qreal tallest, const QColor &wall,
            const QColor &window)
{
    painter.setPen(Qt::NoPen);
    // Starts left of the page, so the first house may be cut off. Each house moves x on by at
    // least 27, so the loop ends.
    for (qreal x = between(chance, -30, 0); x < page.width();) {
        const qreal width = between(chance, 26, 54), height = between(chance, tallest * 0.45, tallest);
        painter.setBrush(wall);
        painter.drawRect(QRectF(x, 300 - height, width, height));
        painter.setBrush(window);
        // Windows keep inside the wall: with a width of 30 they start at 6 and 16 from its left
        // side, and 26 would be too near the right.
        for (qreal y = 308 - height; y < 290; y += 13)
            for (qreal at = x + 6; at < x + width - 7; at += 10)
                if (chance.bounded(3)) painter.drawRect(QRectF(at, y, 4.5, 6.5));
        x += width + between(chance, 1, 9);
    }
}

} // namespace

void city(QPainter &painter, Chance &chance, const QRectF &page)
{
    // One city in three is an evening one, with a violet hue and an orange horizon.
    const bool isEvening = chance.bounded(3) == 0;
    const qreal hue = isEvening ? between(chance, 250, 290) : between(chance, 185, 235);
    sky(painter, page, tone(hue, 0.32, 0.9), isEvening ? QColor("#ffc9a0") : QColor("#fdeedd"));
    disc(painter, {page.width() * between(chance, 0.2, 0.8), between(chance, 50, 95)}, 17, QColor("#fff8e6"));
    houses(painter, chance, page, 190, tone(hue, 0.16, 0.86), tone(hue, 0.08, 0.94));
    houses(painter, chance, page, 140, tone(hue, 0.28, 0.68), tone(45, 0.25, 0.98));
    houses(painter, chance, page, 85, tone(hue, 0.42, 0.45), tone(45, 0.45, 1));
}

namespace {

// The front of a small house with its door, an awning and two windows.
void front(QPainter &painter, Chance &chance, const QRectF &wall)
{
    const qreal hue = between(chance, 0, 360), middle = wall.center().x();
    painter.fillRect(wall, tone(between(chance, 15, 55), between(chance, 0.08, 0.35), 0.94));
    painter.fillRect(QRectF(wall.left(), wall.top() - 12, wall.width(), 14),
                     tone(between(chance, 5, 25), 0.5, 0.55));
    // Windows hang from the top of the wall, which varies, and sit 14 units from either side. Door
    // and awning have fixed heights, because all houses stand on the same street.
    for (const qreal x : {wall.left() + 14, wall.right() - 42}) {
        painter.fillRect(QRectF(x, wall.top() + 24, 28, 36), tone(205, 0.25, 0.55));
        painter.fillRect(QRectF(x - 3, wall.top() + 60, 34, 7), tone(between(chance, 90, 140), 0.5, 0.6));
    }
    painter.fillRect(QRectF(middle - 16, 196, 32, 64), tone(hue, 0.45, 0.45));
    // Eight strips of 12 make an awning 96 wide, centred over the door.
    for (int strip = 0; strip < 8; ++strip)
        painter.fillRect(QRectF(middle - 48 + strip * 12, 168, 12, 18),
                         strip % 2 ? QColor("#fffaf0") : tone(hue, 0.55, 0.8));
}

} // namespace

void lane(QPainter &painter, Chance &chance, const QRectF &page)
{
    sky(painter, page, tone(between(chance, 190, 215), 0.3, 0.94), QColor("#fdf3e2"));
    // Fronts are 122 wide and 124 apart, so a narrow gap shows the sky.
    for (qreal x = between(chance, -60, 0); x < page.width(); x += 124)
        front(painter, chance, QRectF(x, between(chance, 62, 104), 122, 200));
    // Walls end between 262 and 304 and doors at 260, so a street from 258 hides every lower edge.
    painter.fillRect(QRectF(0, 258, page.width(), 42), QColor("#b9b1a4"));
    painter.fillRect(QRectF(0, 258, page.width(), 4), QColor("#958c7d"));
    const qreal lamp = page.width() * between(chance, 0.15, 0.85);
    painter.fillRect(QRectF(lamp, 120, 4, 146), QColor("#3d4148"));
    disc(painter, {lamp + 2, 116}, 8, QColor("#ffe9ad"));
}

void night(QPainter &painter, Chance &chance, const QRectF &page)
{
    sky(painter, page, QColor("#141d3c"), QColor("#55508a"));
    painter.setPen(Qt::NoPen);
    for (int star = 0; star < 90; ++star) {
        painter.setBrush(QColor(255, 255, 255, 60 + chance.bounded(180)));
        painter.drawEllipse(QPointF(between(chance, 0, page.width()), between(chance, 0, 170)), 0.9, 0.9);
    }
    disc(painter, {page.width() * between(chance, 0.15, 0.85), 65}, 20, QColor("#fdf3d4"));
    // The far row reaches up to 150 at most, which leaves the moon at 65 clear of the roofs.
    houses(painter, chance, page, 150, QColor("#2a2f58"), QColor("#8d84b8"));
    houses(painter, chance, page, 95, QColor("#171b38"), QColor("#ffd98a"));
}

} // namespace platform
