/*
 * Shows a titled notice with a way back. Back pops the screen when others lie below it, otherwise
 * goes home through the door, and only when that door is unfilled leaves its carrier.
 */
#include "NoticeViewController.h"

#include "AppContext.h"
#include "Doors.h"

#include <kit/NavigationController.h>
#include <kit/NotificationCenter.h>

NoticeViewController::NoticeViewController(const QString &title)
    : ViewController(QStringLiteral("News/Core/NoticeView.qml")),
      m_nav(CustomNav::commonCustomNav(title, this, {[this] { back(); }}, {}))
{
    setTitle(title);
}

void NoticeViewController::back()
{
    NavigationController *navigation = navigationController();
    if (navigation && navigation->screens().size() > 1) return navigation->pop();
    if (Doors::open().backToHome)
        Doors::open().backToHome();
    else
        leaveCarrier();
}
