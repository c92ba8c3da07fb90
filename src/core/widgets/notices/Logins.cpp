/*
 * Passes loginIn on as the signal followed, provided that a login really stands.
 */
#include "Logins.h"

#include <core/state/UserControl.h>
#include <kit/NotificationCenter.h>
#include <session/SessionNames.h>

Logins::Logins()
{
    NotificationCenter::instance().observe(Notifications::loginIn, this, [this](const Notification &) {
        // Queued, so that followed comes from the event loop and not from the midst of the
        // notification.
        if (UserControl::hasCerUserLogin())
            QMetaObject::invokeMethod(this, &Logins::followed, Qt::QueuedConnection);
    });
}
