#pragma once

#include <QRectF>
#include <core/lists/NewsRow.h>

// One photo set on the wall. Tiles follow each other by their upper edges, like the rows of a list, and hang
// down beside those that come next.
struct WaterfallTile
{
    Q_GADGET
    QML_VALUE_TYPE(waterfallTile)
    Q_PROPERTY(NewsRow row MEMBER row)
    Q_PROPERTY(QRectF place MEMBER place)
    Q_PROPERTY(double pictureHeight MEMBER pictureHeight)
    Q_PROPERTY(double step MEMBER step)
public:
    bool operator==(const WaterfallTile &) const = default;

    NewsRow row;
    QRectF place; // below its own beginning
    double pictureHeight = 0;
    double step = 0; // to the beginning of the next tile; from the last one to the end of the wall
};

namespace Waterfall {

// Hangs each row below the shorter of two columns.
QList<WaterfallTile> hang(const QList<NewsRow> &rows);

} // namespace Waterfall
