#include "Doors.h"

#include <core/widgets/NoticeViewController.h>
#include <core/widgets/Toasts.h>

Doors &Doors::open()
{
    static Doors doors;
    return doors;
}

ViewController *Doors::notice(const QString &title) { return new NoticeViewController(title); }

void Doors::sayNotThere() { Toasts::displayHudError(QStringLiteral("该功能暂未开放")); }
