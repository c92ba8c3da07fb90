/*
 * Turns a list of maps into menu entries. menuFrom() reads the type, completes the address with a
 * platform host, and picks an icon by type if none is given. listFrom() then keeps the entries
 * that have a title and either a known type or a web page, in their given order, and logs the
 * rest.
 */
#include "ZVMenu.h"

#include <QRegularExpression>
#include <kit/Values.h>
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
    // Reached by types without a case of their own, which stay in the menu only with a web page.
    default:
        return "language";
    }
}

qint64 typeOf(const QVariantMap &entry)
{
    bool isNumber = false;
    // A text such as "12" becomes the number 12. A missing type, or a word such as "home", is no
    // number and becomes Unknown.
    const qint64 type = Values::text(entry.value(QStringLiteral("type"))).toLongLong(&isNumber);
    return isNumber ? type : qint64(ZVMenu::Unknown);
}

bool isKnown(qint64 type)
{
    static const QList<qint64> known{ZVMenu::Home,     ZVMenu::Chat,         ZVMenu::MorePage,
                                     ZVMenu::MoreList, ZVMenu::Contribution, ZVMenu::Lottery,
                                     ZVMenu::Square,   ZVMenu::OtherApp};
    return known.contains(type);
}

// "{portal}/guide" stands below one of the platform's hosts.
QString addressFrom(const QString &value)
{
    static const QRegularExpression form(QStringLiteral("\\A\\{(\\w+)\\}"));
    const QRegularExpressionMatch host = form.match(value);
    // For "{portal}/guide" the name is "portal" and the match is 8 characters long, so "/guide" is
    // appended to that host's base. Braces further on in the text are not replaced, and a value
    // without them at its start stays as it is.
    return host.hasMatch() ? Endpoints::base(host.captured(1)) + value.mid(host.capturedLength()) : value;
}

ZVMenu menuFrom(const QVariantMap &entry)
{
    const auto text = [&](const char *key) { return Values::text(entry.value(QLatin1String(key))); };
    ZVMenu menu{.type = typeOf(entry),
                .title = text("title"),
                .value = addressFrom(text("value")),
                .appid = text("appid")};
    // These two types keep their default level even if the entry says "1". For the others, a level
    // but "1" leaves the default too.
    const bool isOfTheBar = menu.type == ZVMenu::Home || menu.type == ZVMenu::MoreList;
    if (text("level") == u"1" && !isOfTheBar) menu.level = QStringLiteral("1");
    menu.icon = text("icon").isEmpty() ? QString::fromLatin1(glyphOf(menu.type)) : text("icon");
    return menu;
}

} // namespace

bool ZVMenu::hasWebPage() const
{
    // Tests the completed address, so an entry written with a host in braces counts if that base
    // begins with http or https.
    return value.startsWith(u"http://", Qt::CaseInsensitive) ||
           value.startsWith(u"https://", Qt::CaseInsensitive);
}

QList<ZVMenu> ZVMenu::listFrom(const QVariant &entries)
{
    QList<ZVMenu> menus;
    for (const QVariant &entry : entries.toList()) {
        const ZVMenu menu = menuFrom(entry.toMap());
        // An unknown type with an https address stays, while a known type without a title is
        // dropped.
        if (!menu.title.isEmpty() && (isKnown(menu.type) || menu.hasWebPage()))
            menus.append(menu);
        else
            qWarning("a menu entry without a title or with an unknown type is left out: \"%s\"",
                     qPrintable(menu.title));
    }
    return menus;
}
