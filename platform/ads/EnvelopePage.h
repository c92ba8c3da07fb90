#pragma once

#include "platform/server/Services.h"

namespace platform {

// One red envelope, with the buttons `coins`, `share` and perhaps `login`, which are commands to the app.
struct EnvelopeFace
{
    QString title;
    QString body; // HTML
    bool offersLogin = false;
    QString sharedWords, sharedScene, sharedAddress;
    QString scheme = u"http"_s; // of the commands
};

Reply envelopePage(const Call &call, const EnvelopeFace &face);
// For a request without the credential: status 401.
Reply onlyInTheApp(const QString &title);

} // namespace platform
