#include "ViewAnimationUtil.h"

#include <kit/Clock.h>
#include <kit/PhoneWindow.h>

namespace ViewAnimationUtil {

void superViewAddSubview(ViewController *superView, ViewController *childView)
{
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
    Clock::after(ScreenList::slideTime, childView, [childView] { childView->leaveCarrier(); });
}

} // namespace ViewAnimationUtil
