/*
 * Shapes the coin services' replies and wraps their functions in a check of whose coins are asked
 * for.
 */
#include "platform/coins/CoinReply.h"

namespace platform {

QJsonObject coinReply(const QJsonValue &data) { return {{"Code", 0}, {"Message", ""}, {"Data", data}}; }

QJsonObject coinRefusal(int code, const QString &message) { return {{"Code", code}, {"Message", message}}; }

Services::Function forOwnCoins(const char *member, Services::Function function)
{
    return [member, function = std::move(function)](const Call &call) -> Reply {
        constexpr int notYours = 403;
        // Without the first test a call with neither session user nor member would pass, as two
        // empty texts are equal.
        const bool isOwn = !call.userId.isEmpty() && call.text(member) == call.userId;
        return isOwn ? function(call) : Reply(coinRefusal(notYours, "只能查看自己的金币"));
    };
}

} // namespace platform
