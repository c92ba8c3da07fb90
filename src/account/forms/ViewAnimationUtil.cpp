#include "ViewAnimationUtil.h"

#include <kit/Clock.h>
#include <kit/screens/PhoneWindow.h>

namespace {

const QString removalTimer = u"removal"_s;

} // namespace

namespace ViewAnimationUtil {

void superViewAddSubview(ViewController *superView, ViewController *childView)
{
    qDeleteAll(childView->findChildren<ClockTimer *>(removalTimer, Qt::FindDirectChildrenOnly));
    if (superView)
        superView->addChild(childView, ScreenList::Slide::FromRight);
    else if (PhoneWindow *window = PhoneWindow::key())
        window->lay(childView, ScreenList::Slide::FromRight);
}

void childViewRemoveFormSuperView(ViewController *childView)
{
    if (ViewController *superView = childView->parentController())
        superView->removeChild(childView, ScreenList::Slide::FromRight);
    else if (auto *window = dynamic_cast<PhoneWindow *>(childView->carrier()))
        window->remove(childView, ScreenList::Slide::FromRight);
}

void removeAfterSlide(ViewController *childView)
{
    auto *timer = new ClockTimer(childView);
    timer->setObjectName(removalTimer);
    QObject::connect(timer, &ClockTimer::fired, childView, &ViewController::leaveCarrier);
    timer->start(ScreenList::slideTime);
}

} // namespace ViewAnimationUtil
