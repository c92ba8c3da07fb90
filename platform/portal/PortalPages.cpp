/*
 * Registers four fixed pages of the portal, each a title around a template that is fetched anew at
 * every opening, as the handler keeps only the title and the name.
 */
#include "platform/server/Theme.h"

namespace platform {

namespace {

Services::Function fixedPage(const QString &title, const QString &name)
{
    return [=](const Call &) { return plainPage(title, pageTemplate("portal/" + name)); };
}

const Registration portalPages("portal", [](Theme &theme) {
    theme.onOpen("guide", fixedPage("便民服务", "guide"));
    theme.onOpen("contacts", fixedPage("通讯录", "contacts"));
    theme.onOpen("weather", fixedPage("澜湾天气", "weather"));
    theme.onOpen("partner:/", fixedPage("望潮书店", "partner"));
});

} // namespace

} // namespace platform
