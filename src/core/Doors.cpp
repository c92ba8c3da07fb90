#include "Doors.h"

#include "NoticeViewController.h"

Doors &Doors::open()
{
    static Doors doors;
    return doors;
}

ViewController *Doors::notice(const QString &title) { return new NoticeViewController(title); }
