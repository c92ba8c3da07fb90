/*
 * Matches the id against the shop and the lotteries, and gives the news app and its publisher for
 * everything else.
 */
#include "platform/app/Apps.h"

#include "platform/accounts/People.h"
#include "platform/games/Lotteries.h"
#include "platform/shop/Orders.h"

namespace platform {

App App::withId(const QString &id)
{
    if (id == shopId()) return {shopName(), shopOwnerId()};
    if (id == lotteriesId()) return {lotteriesName(), lotteriesOwnerId()};
    return {"澜湾新闻", publisherId()};
}

} // namespace platform
