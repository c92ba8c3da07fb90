#include "platform/shop/Orders.h"
#include "platform/shop/ShopLook.h"

namespace platform {

namespace {

// A site to which the shop links, and which is not to be trusted.
Reply partner(const Call &call)
{
    QString body = pageTemplate("shop/partner");
    body.replace("{shop}", call.world.address("wrc", {})).replace("{appId}", shopId());
    return plainPage("顺风商旅", body);
}

Reply leadOn(const Call &call)
{
    Reply on(302, {}, "text/plain");
    on.headers = {{"Location", call.request.query}};
    return on;
}

const Registration partnerPage("shop", [](Theme &theme) {
    theme.onOpen("partner:/offers", partner);
    theme.onOpen("partner:/offers/on", leadOn);
});

} // namespace

} // namespace platform
