#pragma once

#include <QRectF>
#include <core/NewsRow.h>

// One photo set at its place on the wall.
struct WaterfallTile
{
    Q_GADGET
    QML_VALUE_TYPE(waterfallTile)
    Q_PROPERTY(NewsRow row MEMBER row)
    Q_PROPERTY(QRectF place MEMBER place)
    Q_PROPERTY(double pictureHeight MEMBER pictureHeight)
public:
    bool operator==(const WaterfallTile &) const = default;

    NewsRow row;
    QRectF place;
    double pictureHeight = 0;
};

// Hangs each item below the shorter of two columns.
namespace Waterfall {

QList<WaterfallTile> hang(const QList<News> &items);
double height(const QList<WaterfallTile> &tiles);

} // namespace Waterfall
