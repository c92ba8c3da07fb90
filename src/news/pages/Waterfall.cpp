/*
 * Lays tiles out in two columns and gives each a step to the next, so that a plain list can scroll
 * them. Heights come from the picture's address and the measured title, without loading the
 * picture.
 */
#include "Waterfall.h"

#include <QUrl>
#include <QUrlQuery>
#include <kit/text/TextMeasurer.h>

namespace {

constexpr double margin = 8, tileWidth = 148;
constexpr double titleSize = 13, titleLine = 18, aroundTitle = 36;
constexpr double usualShape = 0.75, flattestShape = 0.5, tallestShape = 1.8; // height by width

// The picture's address may tell its size, in the file service's own spelling.
double pictureHeight(const News &item)
{
    const QUrlQuery query(QUrl(item.photos[u"PhotoAdress"].toString()));
    const double width = query.queryItemValue(u"widht"_s).toDouble();
    const double height = query.queryItemValue(u"height"_s).toDouble();
    // Without a usable size, 148 wide gives 111 high; the bounds keep heights between 74 and 266.
    const double shape = width > 0 && height > 0 ? height / width : usualShape;
    return qRound(tileWidth * qBound(flattestShape, shape, tallestShape));
}

double captionHeight(const QString &title)
{
    const double height = TextMeasurer::size(title, {titleSize}, tileWidth - 2 * margin).height();
    return aroundTitle + (height > titleLine ? 2 : 1) * titleLine;
}

} // namespace

QList<WaterfallTile> Waterfall::hang(const QList<NewsRow> &rows)
{
    // With two tiles 165 high, the first ends at 173 and its step is 0, since the other column
    // still begins at 0; the second starts there and, being the last, steps 173 + 8 = 181.
    double ends[] = {0, 0};
    QList<WaterfallTile> tiles;
    for (const NewsRow &row : rows) {
        const int column = ends[1] < ends[0] ? 1 : 0;
        const double beginning = ends[column], picture = pictureHeight(row.news);
        const QRectF place(margin + column * (tileWidth + margin), margin, tileWidth,
                           picture + captionHeight(row.title));
        ends[column] += place.bottom();
        const bool isLast = tiles.size() == rows.size() - 1;
        const double next = isLast ? qMax(ends[0], ends[1]) + margin : qMin(ends[0], ends[1]);
        tiles.append({row, place, picture, next - beginning});
    }
    return tiles;
}
