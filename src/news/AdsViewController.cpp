/*
 * A screen around one web page that takes itself away when it is done, whichever way it was shown.
 */
#include "AdsViewController.h"

#include <kit/NavigationController.h>
#include <kit/PhoneWindow.h>

AdsViewController::AdsViewController(QObject *parent)
    : ViewController(QStringLiteral("News/News/AdsView.qml"), parent), m_page(new WebPage(this))
{
}

void AdsViewController::done()
{
    NavigationController *navigation = navigationController();
    // A pop takes the top screen, so it fits only while this one is on top.
    if (navigation && navigation->top() == this)
        navigation->pop();
    else if (carrier() && carrier() == PhoneWindow::key())
        PhoneWindow::key()->remove(this, ScreenList::Slide::FromRight);
    else
        leaveCarrier();
}
