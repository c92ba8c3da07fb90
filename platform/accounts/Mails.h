#pragma once

#include "platform/server/Theme.h"

namespace platform {

// A mail with a link that does something when it is opened: "register" confirms an account, "bind" adds the
// address to one, "reset" asks for a new password.
struct Mail
{
    QString purpose;
    QString userId;
    QString address;
};

// The mail goes to the operator, who reads its link on the console.
void sendMail(World &world, const Mail &mail);

} // namespace platform
