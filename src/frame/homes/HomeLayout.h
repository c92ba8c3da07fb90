#pragma once

#include <QRectF>
#include <core/records/ColumnLayout.h>
#include <core/widgets/bar/MenuPlace.h>
#include <kit/storage/Bundle.h>
#include <kit/text/Values.h>

// Which of its homes this app has, and how the window is shared with the bar at its bottom.
namespace HomeLayout {

enum Type { Drawer = 0, Grid = 1, Community = 2 };

constexpr QRectF aboveBar(0, 0, 320, 519), barFrame(0, 519, 320, MenuPlace::menuHeight);

// Anything but the grid and the community home is the drawer's.
inline Type present()
{
    const qint64 type = Values::integer(Bundle::info(Bundle::layoutType));
    return type == Grid || type == Community ? Type(type) : Drawer;
}

// The web page of a link column has the whole window.
inline bool hidesMenu(const Part &firstLevel) { return ColumnLayout::isLink(firstLevel); }

} // namespace HomeLayout
