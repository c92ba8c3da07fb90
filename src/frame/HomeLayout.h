#pragma once

#include <kit/Bundle.h>
#include <kit/Values.h>

// Which of its homes this app has.
namespace HomeLayout {

enum Type { Drawer = 0, Grid = 1, Community = 2 };

// Anything but the grid and the community home is the drawer's.
inline Type present()
{
    const qint64 type = Values::integer(Bundle::info(QStringLiteral("layoutType")));
    return type == Grid || type == Community ? Type(type) : Drawer;
}

} // namespace HomeLayout
