#include "ShareWait.h"

#include <core/widgets/Toasts.h>
#include <kit/dialogs/Hud.h>
#include <kit/screens/ViewController.h>

void ShareWait::begin()
{
    m_context = std::make_unique<QObject>();
    m_wasCarried = m_screen->carrier() != nullptr;
    QObject::connect(context(), &QObject::destroyed, Toasts::showHUDText(u"请稍候..."_s, m_screen),
                     &Hud::hide);
    QObject::connect(m_screen, &ViewController::appearedChanged, context(), [this] {
        if (!m_screen->hasAppeared()) m_context.reset();
    });
}

// A screen that is sliding out has lost its carrier already, but is still seen.
bool ShareWait::end()
{
    m_context.reset();
    return !m_wasCarried || m_screen->carrier();
}
