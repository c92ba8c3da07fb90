#include "Wiring.h"

#include <article/ListAndCardNewDetailViewController.h>
#include <core/Doors.h>
#include <news/CenterViewController.h>

namespace {

// One function a module: the doors that it fills.

void wireNews(Doors &doors)
{
    doors.columnPager = [] { return new CenterViewController; };
}

void wireArticle(Doors &doors)
{
    doors.article = [](const Reading &reading) { return new ListAndCardNewDetailViewController(reading); };
}

void wireComments(Doors &) {}

void wireAccount(Doors &) {}

void wirePush(Doors &) {}

void wireFrame(Doors &) {}

} // namespace

void wireModules()
{
    Doors &doors = Doors::open();
    for (const auto wire : {wireNews, wireArticle, wireComments, wireAccount, wirePush, wireFrame})
        wire(doors);
}
