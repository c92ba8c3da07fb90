#include "NoticeViewController.h"

#include <core/AppContext.h>
#include <core/Doors.h>
#include <kit/NavigationController.h>
#include <kit/NotificationCenter.h>
#include <kit/PhoneWindow.h>

NoticeViewController::NoticeViewController(const QString &title)
    : ViewController(QStringLiteral("News/Core/NoticeView.qml")),
      m_nav(CustomNav::commonCustomNav(title, this, {[this] { back(); }}, {}))
{
    setTitle(title);
}

// It may be pushed, laid over the window by the menu or by a notification, or be the window's root.
void NoticeViewController::back()
{
    NavigationController *navigation = navigationController();
    if (navigation && navigation->screens().size() > 1) return navigation->pop();
    if (navigation && navigation == AppContext::shared().navCtl)
        return NotificationCenter::instance().post(QStringLiteral("ZVBackView"));
    ViewController *whole =
        navigation && navigation->root() == this ? static_cast<ViewController *>(navigation) : this;
    PhoneWindow *window = PhoneWindow::key();
    if (window && window->overlays().contains(whole))
        return window->remove(whole, ScreenList::Slide::FromRight);
    Doors::open().backToHome ? Doors::open().backToHome() : leaveCarrier();
}
