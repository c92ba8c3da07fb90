#include "Doors.h"

#include <core/widgets/NoticeViewController.h>
#include <core/widgets/Toasts.h>

namespace {

QList<std::function<void()>> &emptiers()
{
    static QList<std::function<void()>> ofEachTheme;
    return ofEachTheme;
}

} // namespace

void Doors::whenClosed(std::function<void()> empty) { emptiers().append(std::move(empty)); }

void Doors::closeAll()
{
    for (const auto &empty : std::as_const(emptiers())) empty();
}

ViewController *Doors::notice(const QString &title) { return new NoticeViewController(title); }

void Doors::sayNotThere() { Toasts::displayHudError(u"该功能暂未开放"_s); }
