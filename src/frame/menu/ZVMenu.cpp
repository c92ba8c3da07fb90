#include "ZVMenu.h"

#include <QRegularExpression>
#include <algorithm>
#include <kit/Log.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>

namespace {

const char *glyphOf(qint64 type)
{
    switch (type) {
    case ZVMenu::Home:
        return "home";
    case ZVMenu::Chat:
        return "forum";
    case ZVMenu::MorePage:
        return "person";
    case ZVMenu::MoreList:
        return "apps";
    case ZVMenu::Contribution:
        return "create";
    case ZVMenu::Lottery:
        return "casino";
    case ZVMenu::Square:
        return "people";
    case ZVMenu::OtherApp:
        return "open_in_new";
    default:
        return "language";
    }
}

qint64 typeOf(const QVariantMap &entry)
{
    bool isNumber = false;
    const qint64 type = Values::text(entry.value(u"type"_s)).toLongLong(&isNumber);
    return isNumber ? type : qint64(ZVMenu::Unknown);
}

bool isKnown(qint64 type)
{
    static const QList<qint64> known{ZVMenu::Home,     ZVMenu::Chat,         ZVMenu::MorePage,
                                     ZVMenu::MoreList, ZVMenu::Contribution, ZVMenu::Lottery,
                                     ZVMenu::Square,   ZVMenu::OtherApp};
    return known.contains(type);
}

// Their screens have no way back but the bar.
bool needsTheBar(qint64 type)
{
    return type == ZVMenu::Home || type == ZVMenu::MorePage || type == ZVMenu::MoreList;
}

bool makesSense(const ZVMenu &menu)
{
    const bool hasPlace = menu.level == u"0" || menu.isOverWindow();
    return !menu.title.isEmpty() && hasPlace && (isKnown(menu.type) || menu.hasWebPage());
}

// "{portal}/guide" stands below one of the platform's hosts.
QString addressFrom(const QString &value)
{
    static const QRegularExpression form(u"\\A\\{(\\w+)\\}"_s);
    const QRegularExpressionMatch host = form.match(value);
    return host.hasMatch() ? Endpoints::base(host.captured(1)) + value.mid(host.capturedLength()) : value;
}

ZVMenu menuFrom(const QVariantMap &entry)
{
    const auto text = [&](const char *key) { return Values::text(entry.value(QLatin1String(key))); };
    ZVMenu menu{.type = typeOf(entry),
                .title = text("title"),
                .value = addressFrom(text("value")),
                .appid = text("appid")};
    if (!text("level").isEmpty() && !needsTheBar(menu.type)) menu.level = text("level");
    menu.icon = text("icon").isEmpty() ? QString::fromLatin1(glyphOf(menu.type)) : text("icon");
    return menu;
}

} // namespace

bool ZVMenu::hasWebPage() const
{
    return value.startsWith(u"http://", Qt::CaseInsensitive) ||
           value.startsWith(u"https://", Qt::CaseInsensitive);
}

QList<ZVMenu> ZVMenu::listFrom(const QVariant &entries)
{
    QList<ZVMenu> menus;
    for (const QVariant &entry : entries.toList()) {
        const ZVMenu menu = menuFrom(entry.toMap());
        if (makesSense(menu))
            menus.append(menu);
        else
            qCInfo(moduleLog, "a menu entry without title, known type or level is left out: \"%s\"",
                   qPrintable(menu.title));
    }
    return menus;
}

QList<ZVMenu> ZVMenu::withHome(QList<ZVMenu> menus)
{
    if (std::none_of(menus.begin(), menus.end(), [](const ZVMenu &menu) { return menu.type == Home; }))
        menus.prepend({.type = Home, .title = u"首页"_s, .icon = QString::fromLatin1(glyphOf(Home))});
    return menus;
}
