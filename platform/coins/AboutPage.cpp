/*
 * Registers the page that explains the coins; it is made from a template and takes nothing from
 * the call.
 */
#include "platform/server/Theme.h"

namespace platform {

namespace {

const Registration aboutCoins("coins", [](Theme &theme) {
    theme.onOpen("wyr:/Pay/About",
                 [](const Call &) { return plainPage("金币是什么", pageTemplate("coins/about")); });
});

} // namespace

} // namespace platform
