#pragma once

#include "platform/server/Services.h"

namespace platform {

// What the coin services answer: a "Code", which is always a number and 0 for a success, "Message" and
// "Data".
QJsonObject coinReply(const QJsonValue &data);
QJsonObject coinRefusal(int code, const QString &message);

// The function for calls that speak of their own session's user; any other is refused. `member` names the
// user in the call.
Services::Function forOwnCoins(const char *member, Services::Function function);

} // namespace platform
