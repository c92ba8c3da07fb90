/*
 * Registers four fixed pages under "business:" paths. The page handlers copy their title and name
 * because they outlive the registration; serve itself may hold the theme by reference, as it runs
 * only during it.
 */
#include "platform/server/Theme.h"

namespace platform {

namespace {

const Registration createAppPages("publisher", [](Theme &theme) {
    const auto serve = [&](const QString &path, const QString &title, const QString &name) {
        theme.onOpen("business:" + path,
                     [=](const Call &) { return plainPage(title, pageTemplate("publisher/" + name)); });
    };
    serve("/phone/app-business.html", "创建你的APP", "create");
    serve("/phone/templates.html", "选择模板", "templates");
    serve("/phone/steps.html", "三步上线", "steps");
    serve("/spreadmanage/index", "推广管理", "spread");
});

} // namespace

} // namespace platform
