/*
 * Turns an id into a picture: the text before its first dash picks the painting function, and a
 * hash of the whole id seeds the generator, so an id is painted alike on every run. The remaining
 * functions are the colour, gradient and disc tools that scenes share.
 */
#include "platform/painters/Scenes.h"

#include <QLinearGradient>
#include <QMap>

#include <cmath>

namespace platform {

namespace {

// qHash may differ from one run to the next; pictures must not.
quint32 seed(const QString &text)
{
    quint32 sum = 2166136261u;
    // Unsigned sums wrap at 32 bits, which is intended; another formula would change every
    // picture.
    for (const QChar letter : text) sum = (sum ^ letter.unicode()) * 16777619u;
    return sum;
}

using Scene = void (*)(QPainter &, Chance &, const QRectF &);

const QMap<QString, Scene> &scenes()
{
    static const QMap<QString, Scene> all{
        {"hills", hills}, {"sea", sea},     {"city", city},       {"night", night},     {"forest", forest},
        {"plate", plate}, {"field", field}, {"pattern", pattern}, {"face", face},       {"man", man},
        {"woman", woman}, {"icon", icon},   {"lane", lane},       {"lottery", lottery}, {"scratch", scratch},
        {"wheel", wheel}, {"gift", gift}};
    return all;
}

} // namespace

qreal between(Chance &chance, qreal low, qreal high) { return low + chance.generateDouble() * (high - low); }

QColor tone(qreal hue, qreal saturation, qreal value)
{
    // Callers may pass hues from -360 up: -20 becomes 340 and 380 becomes 20.
    return QColor::fromHsvF(std::fmod(hue + 360, 360) / 360, saturation, value);
}

void sky(QPainter &painter, const QRectF &page, const QColor &top, const QColor &bottom)
{
    QLinearGradient light(page.topLeft(), page.bottomLeft());
    light.setColorAt(0, top);
    light.setColorAt(1, bottom);
    painter.fillRect(page, light);
}

void disc(QPainter &painter, QPointF centre, qreal radius, const QColor &colour)
{
    painter.setPen(Qt::NoPen);
    // The widest ring, 2.4 times the radius, comes first and the opaque disc last. The faint rings
    // add up to about 28 percent cover next to the disc.
    for (int ring = 4; ring >= 0; --ring) {
        QColor glow = colour;
        glow.setAlphaF(ring ? 0.08 : 1);
        painter.setBrush(glow);
        painter.drawEllipse(centre, radius * (1 + ring * 0.35), radius * (1 + ring * 0.35));
    }
}

void paintScene(QPainter &painter, const QString &id, const QRectF &page)
{
    static const Scene views[] = {hills, sea, city, forest, night, lane};
    Chance chance(seed(id));
    chance.discard(3);
    // An unknown name yields a null pointer, and the hash then picks one of the views.
    const Scene named = scenes().value(id.section('-', 0, 0));
    (named ? named : views[seed(id) % std::size(views)])(painter, chance, page);
}

} // namespace platform
