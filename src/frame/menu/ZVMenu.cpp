/*
 * Turns raw menu entries into records. listFrom sends each entry through menuFrom, which settles
 * its type, address, level and icon, and then through makesSense, which decides whether it stays.
 * MenuKind supplies the glyph, the permitted place and the fallback to a web page.
 */
#include "ZVMenu.h"

#include "MenuKinds.h"

#include <QRegularExpression>
#include <algorithm>
#include <kit/Log.h>
#include <kit/network/WebAddress.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>

namespace {

QString glyphOf(qint64 type) { return QString::fromLatin1(MenuKind::of(type).glyph); }

qint64 typeOf(const QVariantMap &entry)
{
    bool isNumber = false;
    // Empty text, other words and a number too large for 64 bits all fail here and become Unknown.
    const qint64 type = Values::text(entry.value(u"type"_s)).toLongLong(&isNumber);
    return isNumber ? type : qint64(ZVMenu::Unknown);
}

bool makesSense(const ZVMenu &menu)
{
    const bool hasPlace = menu.level == u"0" || menu.isOverWindow();
    // A type without a kind of its own, such as 99, falls back to the web page and so needs an
    // address. Shop and CreateApp have their own kinds and are named for that reason.
    const bool isPage = MenuKind::of(menu.type).type == ZVMenu::WebPage || menu.type == ZVMenu::Shop ||
                        menu.type == ZVMenu::CreateApp;
    return !menu.title.isEmpty() && hasPlace && (!isPage || menu.hasWebPage());
}

// "{portal}/guide" stands below one of the platform's hosts. Shops stand outside the environments.
QString addressFrom(const QString &value, qint64 type)
{
    static const QRegularExpression form(u"\\A\\{(\\w+)\\}"_s);
    const QRegularExpressionMatch host = form.match(value);
    if (!host.hasMatch()) return value;
    const QString service = host.captured(1);
    // For "{portal}/guide" the match is 8 characters long, so "/guide" is put behind the host of
    // "portal".
    return u"http://"_s + (type == ZVMenu::Shop ? Endpoints::bareHost(service) : Endpoints::host(service)) +
           value.mid(host.capturedLength());
}

ZVMenu menuFrom(const QVariantMap &entry)
{
    const auto text = [&](const char *key) { return Values::text(entry.value(QLatin1String(key))); };
    const qint64 type = typeOf(entry);
    ZVMenu menu{.type = type,
                .title = text("title"),
                .value = addressFrom(text("value"), type),
                .appid = text("appid")};
    // A kind that is BarOnly keeps the default level "0": an entry of type 3 with level "1" still
    // belongs to the bar.
    if (!text("level").isEmpty() && MenuKind::of(menu.type).place == MenuKind::Anywhere)
        menu.level = text("level");
    menu.icon = text("icon").isEmpty() ? glyphOf(menu.type) : text("icon");
    return menu;
}

} // namespace

bool ZVMenu::hasWebPage() const { return WebAddress::isWeb(value); }

QList<ZVMenu> ZVMenu::listFrom(const QVariant &entries)
{
    QList<ZVMenu> menus;
    for (const QVariant &entry : entries.toList()) {
        const ZVMenu menu = menuFrom(entry.toMap());
        if (makesSense(menu))
            menus.append(menu);
        else
            qCInfo(moduleLog, "a menu entry without title, page or level is left out: \"%s\"",
                   qPrintable(menu.title));
    }
    return menus;
}

QList<ZVMenu> ZVMenu::withHome(QList<ZVMenu> menus)
{
    // A new home entry takes row 0 and moves the others down by one, so rows counted before this
    // call no longer fit.
    if (std::none_of(menus.begin(), menus.end(), [](const ZVMenu &menu) { return menu.type == Home; }))
        menus.prepend({.type = Home, .title = u"首页"_s, .icon = glyphOf(Home)});
    return menus;
}
