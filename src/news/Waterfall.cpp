/*
 * Computes where photo tiles go in two columns. hang() keeps the next free y of both columns in
 * bottom and puts each item into the shorter one; height() finds how far down the result reaches.
 */
#include "Waterfall.h"

#include <QUrl>
#include <QUrlQuery>

namespace {

constexpr double margin = 8, tileWidth = 148, caption = 54;

// As wide as the tile, as high as the picture's address says; three to four when it says nothing.
double pictureHeight(const News &item)
{
    const QUrlQuery query(QUrl(item.photos[QStringLiteral("PhotoAdress")].toString()));
    const double width = query.queryItemValue(QStringLiteral("widht")).toDouble();
    const double height = query.queryItemValue(QStringLiteral("height")).toDouble();
    const double ratio = width > 0 && height > 0 ? height / width : 0.75;
    // A picture of 300 by 600 has ratio 2, is held at 1.8 and becomes 266 high; one without sizes
    // becomes 111.
    return qRound(tileWidth * qBound(0.5, ratio, 1.8));
}

} // namespace

namespace Waterfall {

QList<WaterfallTile> hang(const QList<News> &items)
{
    double bottom[] = {margin, margin};
    QList<WaterfallTile> tiles;
    for (const News &item : items) {
        // On a tie the left column wins, so the first item hangs there.
        const int column = bottom[1] < bottom[0] ? 1 : 0;
        const double picture = pictureHeight(item);
        const QRectF place(margin + column * (tileWidth + margin), bottom[column], tileWidth,
                           picture + caption);
        // With a picture 111 high, the first tile ends at 8 + 165 = 173 and the next one below
        // starts at 181.
        bottom[column] = place.bottom() + margin;
        tiles.append({NewsRow(item), place, picture});
    }
    return tiles;
}

double height(const QList<WaterfallTile> &tiles)
{
    double lowest = 0;
    for (const WaterfallTile &tile : tiles) lowest = qMax(lowest, tile.place.bottom() + margin);
    return lowest;
}

} // namespace Waterfall
