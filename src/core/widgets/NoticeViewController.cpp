/*
 * Builds a titled screen whose back arrow tries in turn the ways the screen can have been shown
 * and takes the first that fits.
 */
#include "NoticeViewController.h"

#include <core/doors/FrameDoors.h>
#include <core/state/AppContext.h>
#include <core/state/Notifications.h>
#include <kit/NotificationCenter.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>

NoticeViewController::NoticeViewController(const QString &title)
    : ViewController(u"News/Core/NoticeView.qml"_s),
      m_nav(CustomNav::commonCustomNav(title, this, {[this] { back(); }}, {}))
{
    setTitle(title);
}

// It may be pushed, laid over the window by the menu or by a notification, or be the window's root.
void NoticeViewController::back()
{
    NavigationController *navigation = navigationController();
    // With a single screen there is nothing below to return to, so the cases further down decide.
    if (navigation && navigation->screens().size() > 1) return navigation->pop();
    if (navigation && navigation == AppContext::shared().navCtl)
        return NotificationCenter::instance().post(Notifications::backView);
    // As the root of a navigation controller the screen is not itself the overlay: the controller
    // around it has to be looked up and removed.
    ViewController *whole =
        navigation && navigation->root() == this ? static_cast<ViewController *>(navigation) : this;
    PhoneWindow *window = PhoneWindow::key();
    if (window && window->overlays().contains(whole))
        return window->remove(whole, ScreenList::Slide::FromRight);
    FrameDoors::open().backToHome ? FrameDoors::open().backToHome() : leaveCarrier();
}
