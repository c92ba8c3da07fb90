#pragma once

#include <QVariant>
#include <core/doors/Doors.h>

// The screen behind a tapped remote notification, in a navigation of its own: the reader's comments, an
// article or a photo set, which counts as read from now on. None when the notification opens nothing.
ViewController *notifiedScreen(const QVariantMap &notification, Origin origin);
// The same for the item that a business message announces, to be laid over the window.
ViewController *pushedScreen(const QJsonObject &body);
