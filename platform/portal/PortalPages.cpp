#include "platform/server/Theme.h"

namespace platform {

namespace {

Reply commodity(const Call &call)
{
    const QString picture = call.world.picture("pattern-" + call.text("commodityids").left(12), 640, 420);
    return Reply::page(
        plainPage("澜湾好物", "<img width=\"100%\" src=\"" + picture.toHtmlEscaped() +
                                  "\"><p>手工制作，下单后三天内发出。</p><p><b>68 元</b></p>"));
}

Services::Function fixedPage(const QString &title, const QString &name)
{
    return [=](const Call &) { return Reply::page(plainPage(title, pageTemplate("portal/" + name))); };
}

const Registration portalPages("portal", [](Theme &theme) {
    theme.onOpen("guide", fixedPage("便民服务", "guide"));
    theme.onOpen("weather", fixedPage("澜湾天气", "weather"));
    theme.onOpen("commodityview", commodity);
    theme.onOpen("partner:/", fixedPage("望潮书店", "partner"));
});

} // namespace

} // namespace platform
