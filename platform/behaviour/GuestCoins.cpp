#include "platform/behaviour/GuestCoins.h"

#include "platform/accounts/Accounts.h"
#include "platform/coins/Ledger.h"
#include "platform/server/Values.h"
#include "platform/server/World.h"

namespace platform {

namespace {

// A guest logs in with the name of the phone, which only that phone knows: whoever merely knows the guest's
// id gets nothing.
bool isGuestOf(const World &world, const QJsonValue &user, const QString &phone)
{
    const QString name = world.the<Accounts>().account(user["UserId"].toString())["Device"].toString();
    return user["SessionId"] == phone && !name.isEmpty() && user["KQAccount"] == name;
}

} // namespace

void bringGuestCoins(World &world, const QJsonValue &login, const QJsonArray &kept)
{
    const QString userId = login["UserInfo"]["UserId"].toString(),
                  phone = login["UserInfo"]["SessionId"].toString();
    if (phone.isEmpty() || !world.the<Accounts>().isOfficial(userId)) return;
    Ledger &ledger = world.the<Ledger>();
    for (const QJsonValue entry : kept) {
        const QJsonValue user = entry["record"]["UserInfo"];
        const QString guest = user["UserId"].toString();
        if (isGuestOf(world, user, phone) && ledger.balance(guest) > 0)
            ledger.transfer({newId(), guest, userId, ledger.balance(guest), "登录前积累的金币"});
    }
}

} // namespace platform
