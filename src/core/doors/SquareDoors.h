#pragma once

#include "Doors.h"

#include <QColor>

// Marks a screen that stays or closes at a logout as its own rules say: the app leaves it alone.
class MindsTheLogoutItself
{
public:
    virtual ~MindsTheLogoutItself() = default;
};

// The community square.
struct SquareDoors : DoorsOf<SquareDoors>
{
    // The feed, for an entry of the menu.
    Door<ViewController *(const QString &title, MenuLevel)> square;
    // The reader's home page in the square, whose row for the reader's information opens the given screen. Of
    // the integration types, 0 stays open at a logout and 1 has no orders.
    Door<ViewController *(const QColor &, int integrationType, ViewController *profileScreen)> personalHome;
};
