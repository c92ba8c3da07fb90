/*
 * Answers the app's questions about itself: its colours and pictures, its name and owner, the
 * user's groups and whether a newer version exists. The console commands write the version and
 * theme to the "app" table of the store, and update and face read them from there at the next
 * request. Several service names share one function, so a change to it affects old and new callers
 * alike.
 */
#include "platform/accounts/People.h"
#include "platform/app/Apps.h"
#include "platform/games/Lotteries.h"
#include "platform/painters/Pictures.h"

#include <QImage>
#include <QPainter>

namespace platform {

namespace {

constexpr int lastTheme = 4;

// An app keeps its own colour until "theme 2" on the console chooses one.
Reply face(const Call &call)
{
    QJsonObject face{{"StartImg", call.world.picture("sea-start", 640, 1136)}};
    if (const QJsonValue theme = call.world.store.value("app", "theme"); theme.isDouble())
        face["FaceStyle"] = theme;
    return data(face);
}

// "/icon/restaurant.png": that glyph of the icon font, white on nothing.
Reply columnIcon(const Call &call)
{
    constexpr int side = 120;
    QImage image(side, side, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QFont font("Material Icons");
    font.setPixelSize(side);
    QPainter painter(&image);
    painter.setFont(font);
    painter.setPen(Qt::white);
    // The name is drawn as ordinary text: the icon font joins the letters of "restaurant" into a
    // single glyph. An image is square with 120 pixels a side, and the font size equals that side.
    painter.drawText(image.rect(), Qt::AlignCenter, call.request.path.section('/', -1).section('.', 0, 0));
    return {200, Pictures::encoded(image, "png"), "image/png"};
}

Reply background(const Call &call)
{
    return data(QJsonObject{{"BackgroundImage", call.world.picture("hills-b", 1280, 910)}});
}

// An unknown id is not an error here, since App::withId falls back to the news app.
Reply application(const Call &call)
{
    const App app = App::withId(call.text("appId"));
    return done({{"Name", app.name}, {"OwnerId", app.ownerId}});
}

// Where shared games lead.
Reply appDownload(const Call &call)
{
    // downloadPage reads this id again under the name "appid", in small letters.
    return done({{"ShareGotoUrl",
                  call.world.address("download", "/phone/app-finish.html?appid=") + call.text("appId")}});
}

Reply downloadPage(const Call &call)
{
    // Any id but that of the lotteries leads to the name of the news app.
    const bool isLottery = call.text("appid") == lotteriesId();
    return plainPage(isLottery ? lotteriesName() : "澜湾新闻",
                     "<p>在手机的应用商店里搜索这个名字，就能找到它。</p>");
}

Reply groups(const Call &call)
{
    QJsonArray groups;
    // The id goes out as it is stored. Every group except "member" is shown under the name for
    // readers.
    for (const QJsonValue group : call.the<Accounts>().account(call.user())["Groups"].toArray())
        groups << QJsonObject{{"Id", group}, {"Name", group.toString() == "member" ? "会员" : "读者"}};
    return done({{"Content", groups}});
}

// The answer is the bare word, not JSON, and is "true" for the publisher alone.
Reply hasFeature(const Call &call) { return Reply::plain(call.user() == publisherId() ? "true" : "false"); }

// "version 3.3" on the console offers a newer one; else the app is up to date. It names its whole version, or
// only the last part of it.
Reply update(const Call &call)
{
    const QString current = call.text("currentVersion");
    // With nothing on offer the app's own version stands in, which makes the comparison below come
    // out as up to date.
    const QString offered = call.world.store.value("app", "version").toString(current);
    // With "3.3" on offer, an app that reports "3.3" or just "3" is up to date, and "3.2" is not.
    // Versions are compared as texts for equality only, so an older one on offer also counts as
    // new.
    const bool isNew = current != offered && current != offered.section('.', -1);
    return done({{"NewVersion", isNew ? offered : QString()},
                 {"Message", isNew ? "修复了一些小问题，阅读更流畅。" : "已是最新版本"},
                 {"DownLoadUrl", isNew ? call.world.address("portal", "/guide") : QString()}});
}

Console::Answer offerVersion(const Order &order)
{
    // Text that is not a version leaves the store untouched, so an earlier offer stays in force.
    if (!isVersion(order.text())) return std::nullopt;
    order.world.store.put("app", "version", order.text());
    return "version " + order.text() + " is on offer";
}

Console::Answer chooseTheme(const Order &order)
{
    // The limits 1 and 4 are the colours listed in the help of the command; without a valid number
    // the stored theme stays.
    const auto theme = order.number(0, 1, lastTheme);
    if (!theme) return std::nullopt;
    order.world.store.put("app", "theme", *theme);
    return u"theme %1 is sent"_s.arg(*theme);
}

const Registration appServices("app", [](Theme &theme) {
    theme.on("GetOldAppFaceAndStartImg", face);
    theme.on("GetNewAppFaceAndStartImg", face);
    theme.on("GetAppBackgroundImage", background);
    theme.on("GetNewAppBackgroundImage", background);
    theme.onOpen("icon/*", columnIcon);
    theme.on("GetAppById", application);
    theme.on("GetAppDownLond", appDownload);
    theme.onOpen("download:/phone/app-finish.html", downloadPage);
    theme.on("HasFeatureNew", hasFeature);
    theme.on("GetGroupsOfUser", groups);
    theme.on("GetExistTypesOfUser", groups);
    theme.on("CheckIsUpdate", update);
    theme.on("AppCheckUpdate", update);
    theme.command("version NUMBER", "offers the app this version, such as 3.3", offerVersion);
    theme.command("theme NUMBER",
                  "the colour of the app: 1 red, 2 green, 3 blue, 4 grey. It is fetched at the\n"
                  "next start, and worn from the one after",
                  chooseTheme);
});

} // namespace

} // namespace platform
