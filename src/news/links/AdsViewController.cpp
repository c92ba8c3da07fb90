/*
 * Shows a web page and finds the way to close itself, depending on whether a navigation, the key
 * window or another carrier holds it.
 */
#include "AdsViewController.h"

#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>

AdsViewController::AdsViewController(QObject *parent)
    : ViewController(u"News/News/AdsView.qml"_s, parent), m_page(new WebPage(this))
{
}

void AdsViewController::done()
{
    NavigationController *navigation = navigationController();
    // pop() takes the top screen, so this one has to be on top.
    if (navigation && navigation->top() == this)
        navigation->pop();
    else if (carrier() && carrier() == PhoneWindow::key())
        PhoneWindow::key()->remove(this, ScreenList::Slide::FromRight);
    else
        leaveCarrier();
}
