/*
 * Turns the column's items into hung tiles for the view, and clears photo viewers off the
 * navigation on the way back.
 */
#include "AtlasCenterNewsViewController.h"

#include <kit/NavigationController.h>

AtlasCenterNewsViewController::AtlasCenterNewsViewController(const Part &column, QObject *parent)
    : ColumnPage(QStringLiteral("News/News/AtlasCenterNewsView.qml"), column, parent)
{
}

void AtlasCenterNewsViewController::rowsChanged()
{
    const QList<WaterfallTile> tiles = Waterfall::hang(items());
    m_tiles.replace(tiles);
    const double height = Waterfall::height(tiles);
    // The signal comes after the tiles are in place, and only when the height differs.
    if (std::exchange(m_tilesHeight, height) != height) Q_EMIT tilesHeightChanged();
}

void AtlasCenterNewsViewController::delay(int)
{
    NavigationController *navigation = navigationController();
    // Stops at the first screen of another kind; the root stays even if it is a viewer.
    while (navigation->top()->inherits("GalleryDetailViewController") &&
           navigation->top() != navigation->root())
        navigation->pop(false);
}
