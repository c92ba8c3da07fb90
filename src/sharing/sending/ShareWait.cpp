#include "ShareWait.h"

#include <core/state/PresentUser.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/OnDisplay.h>

void ShareWait::begin()
{
    m_context = std::make_unique<PresentUser>([this] { m_context.reset(); });
    m_wasCarried = m_screen->carrier() != nullptr;
    Hud *sign = Hud::show({.text = u"请稍候..."_s, .waiting = true, .canBeLeft = true}, m_screen);
    QObject::connect(context(), &QObject::destroyed, sign, &Hud::hide);
    // A web page's way back can lead to its former page, and the screen stays.
    QObject::connect(
        sign, &Hud::left, context(), [this] { m_context.reset(); }, Qt::QueuedConnection);
    QObject::connect(m_screen, &ViewController::appearedChanged, context(), [this] {
        if (!m_screen->hasAppeared()) m_context.reset();
    });
    if (PhoneWindow *window = PhoneWindow::key())
        QObject::connect(window->overlayList(), &ScreenList::rowsInserted, context(), [this] {
            if (!isOnDisplay(m_screen)) m_context.reset();
        });
}

// A screen that is sliding out has lost its carrier already, but is still seen.
bool ShareWait::end()
{
    m_context.reset();
    return !m_wasCarried || m_screen->carrier();
}
