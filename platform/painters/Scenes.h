#pragma once

#include <QPainter>
#include <QRandomGenerator>

namespace platform {

// Paints the scene that the id names ("hills", "sea", "city", "lane", "night", "forest", "plate", "field",
// "pattern", "face", "man", "woman", "icon", "lottery", "scratch", "wheel", "gift", each with a number that
// varies it); any other id chooses one by itself.
void paintScene(QPainter &painter, const QString &id, const QRectF &page);

// What all scenes are painted with.
using Chance = QRandomGenerator;
qreal between(Chance &chance, qreal low, qreal high);
QColor tone(qreal hue, qreal saturation, qreal value);
void sky(QPainter &painter, const QRectF &page, const QColor &top, const QColor &bottom);
void disc(QPainter &painter, QPointF centre, qreal radius, const QColor &colour);

void hills(QPainter &painter, Chance &chance, const QRectF &page);
void sea(QPainter &painter, Chance &chance, const QRectF &page);
void forest(QPainter &painter, Chance &chance, const QRectF &page);
void field(QPainter &painter, Chance &chance, const QRectF &page);

void city(QPainter &painter, Chance &chance, const QRectF &page);
void lane(QPainter &painter, Chance &chance, const QRectF &page);
void night(QPainter &painter, Chance &chance, const QRectF &page);

void plate(QPainter &painter, Chance &chance, const QRectF &page);
void pattern(QPainter &painter, Chance &chance, const QRectF &page);
void face(QPainter &painter, Chance &chance, const QRectF &page);
void man(QPainter &painter, Chance &chance, const QRectF &page);
void woman(QPainter &painter, Chance &chance, const QRectF &page);
void icon(QPainter &painter, Chance &chance, const QRectF &page);

void lottery(QPainter &painter, Chance &chance, const QRectF &page);
void scratch(QPainter &painter, Chance &chance, const QRectF &page);
void wheel(QPainter &painter, Chance &chance, const QRectF &page);
void gift(QPainter &painter, Chance &chance, const QRectF &page);

} // namespace platform
