#include "Wiring.h"

#include <article/ListAndCardNewDetailViewController.h>
#include <core/Doors.h>
#include <news/CenterViewController.h>

void wireModules()
{
    Doors &doors = Doors::open();
    doors.columnPager = [] { return new CenterViewController; };
    doors.article = [](const Reading &reading) { return new ListAndCardNewDetailViewController(reading); };
}
