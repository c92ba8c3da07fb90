/*
 * Paints an item into images up to 256 pixels high and shows them as textures. Before a frame,
 * followWindow compares scale and size with the last ones, drops strips out of sight and paints
 * those that came into it. It asks for an update only if the strips or their shift changed.
 * updatePaintNode then gives each picture in m_strips a node, and reuses the node of a picture
 * that was there before.
 */
#include "PaintedStrips.h"

#include <QPainter>
#include <QQuickWindow>
#include <QSGImageNode>
#include <cmath>

namespace {

constexpr int stripPixels = 256;
constexpr double overhang = 2; // points

// Keeps a strip's texture for as long as the strip keeps its picture. Below a plain node, the software
// renderer would draw a new strip in the corner of the window.
class StripsNode : public QSGTransformNode
{
public:
    void keepOnly(const std::map<int, QImage> &strips)
    {
        QHash<qint64, QSGImageNode *> kept;
        // Nodes still needed move over to kept; what remains in m_nodes belongs to pictures that
        // are gone and is deleted with its textures.
        for (const auto &[number, image] : strips)
            if (QSGImageNode *node = m_nodes.take(image.cacheKey())) kept.insert(image.cacheKey(), node);
        qDeleteAll(std::exchange(m_nodes, kept));
    }

    QSGImageNode *nodeOf(const QImage &image, QQuickWindow *window)
    {
        // A strip that is painted anew has a new cache key, and so gets a new node and texture
        // instead of an outdated one.
        QSGImageNode *&node = m_nodes[image.cacheKey()];
        if (node) return node;
        node = window->createImageNode();
        node->setTexture(window->createTextureFromImage(image));
        node->setOwnsTexture(true);
        node->setSourceRect(image.rect());
        // One pixel of the picture falls on one pixel of the screen, so nothing needs blending.
        node->setFiltering(QSGTexture::Nearest);
        appendChildNode(node);
        return node;
    }

private:
    QHash<qint64, QSGImageNode *> m_nodes;
};

} // namespace

PaintedStrips::PaintedStrips(QQuickItem *parent) : QQuickItem(parent)
{
    setFlag(ItemHasContents);
    // If the parent already stands in a window, that change is reported before this class's
    // itemChange can be reached.
    watch(window());
}

qsizetype PaintedStrips::paintedBytes() const
{
    qsizetype bytes = 0;
    for (const auto &[number, image] : m_strips) bytes += image.sizeInBytes();
    return bytes;
}

void PaintedStrips::repaint()
{
    m_strips.clear();
    update();
}

void PaintedStrips::itemChange(ItemChange change, const ItemChangeData &data)
{
    if (change == ItemSceneChange) watch(data.window);
    if (change == ItemSceneChange && !data.window) m_strips.clear();
    QQuickItem::itemChange(change, data);
}

// Nothing tells an item that something around it has scrolled, so it looks before every frame.
void PaintedStrips::watch(QQuickWindow *window)
{
    // The old connection goes first, so frames of a former window no longer arrive. Without a
    // window there is none, and followWindow can count on window().
    disconnect(m_frames);
    if (window) m_frames = connect(window, &QQuickWindow::afterAnimating, this, &PaintedStrips::followWindow);
}

void PaintedStrips::followWindow()
{
    const double scale = window()->effectiveDevicePixelRatio();
    const bool rescaled = std::exchange(m_scale, scale) != scale;
    // Strip numbers and pictures hold for one size and scale only; a change of either discards
    // them before the strips in sight are reckoned.
    if (std::exchange(m_paintedSize, size()) != size() || rescaled) repaint();

    const auto [first, end] = stripsInSight();
    bool changed =
        std::erase_if(m_strips, [&](auto &strip) { return strip.first < first || strip.first >= end; });
    for (int strip = first; strip < end; ++strip) {
        if (m_strips.contains(strip)) continue;
        m_strips[strip] = painted(strip);
        changed = true;
    }
    const QPointF corner = mapToScene({}) * scale;
    // At scale 2 an item at 10.3 points has its corner at pixel 20.6. The nearest is 21, so the
    // shift is 0.2 points.
    const QPointF shift =
        (QPointF(std::floor(corner.x() + 0.5), std::floor(corner.y() + 0.5)) - corner) / scale;
    // This is called before every frame as long as nothing is in sight, not just once.
    if (m_strips.empty()) leftSight();
    // The exchange stands before changed on purpose: behind it, a true value would skip it and
    // leave an old shift in m_shift.
    if ((!m_strips.empty() && std::exchange(m_shift, shift) != shift) || changed) update();
}

// All that can be painted, counted from the item's corner.
QRect PaintedStrips::pixels() const
{
    const int around = qCeil(overhang * m_scale);
    return QRectF({}, size() * m_scale).toAlignedRect().adjusted(-around, -around, around, around);
}

QRect PaintedStrips::pixelsOf(int strip) const
{
    const QRect all = pixels();
    // At scale 1 an item 600 high has pixels from -2 on, 604 in all: two strips of 256 and, by the
    // intersection, a last one of 92.
    return all & QRect(all.x(), all.y() + strip * stripPixels, all.width(), stripPixels);
}

// The first, and the one behind the last.
std::pair<int, int> PaintedStrips::stripsInSight() const
{
    if (!isVisible() || size().isEmpty()) return {};
    const QRectF sight = mapRectFromScene({{}, window()->size()});
    const QRect all = pixels();
    const QRect seen = all & QRectF(sight.topLeft() * m_scale, sight.size() * m_scale).toAlignedRect();
    if (seen.isEmpty()) return {};
    // bottom() is the last pixel itself, hence the 1: pixels 300 to 700 from the top give {1, 3},
    // which are strips 1 and 2.
    return {(seen.top() - all.top()) / stripPixels, (seen.bottom() - all.top()) / stripPixels + 1};
}

QImage PaintedStrips::painted(int strip)
{
    const QRect place = pixelsOf(strip);
    QImage image(place.size(), QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    // The shift is in pixels and must come before the scaling. At scale 2, strip 1 begins at pixel
    // 252, and paint() is asked for 126 to 254 points.
    painter.translate(-place.topLeft());
    painter.scale(m_scale, m_scale);
    paint(painter, place.y() / m_scale, (place.y() + place.height()) / m_scale);
    return image;
}

QSGNode *PaintedStrips::updatePaintNode(QSGNode *old, UpdatePaintNodeData *)
{
    auto *node = old ? static_cast<StripsNode *>(old) : new StripsNode;
    node->keepOnly(m_strips);
    for (const auto &[number, image] : m_strips) {
        const QRectF place = pixelsOf(number);
        // The place is set each time, since a kept node may have a new shift.
        node->nodeOf(image, window())->setRect({place.topLeft() / m_scale + m_shift, place.size() / m_scale});
    }
    return node;
}
