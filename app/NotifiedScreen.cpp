#include "NotifiedScreen.h"

#include <core/UserControl.h>
#include <kit/NavigationController.h>
#include <kit/UserDefaults.h>
#include <kit/Values.h>

namespace {

enum NewsType { Article = 0, PhotoSet = 1 };

QString textOnly(const QVariant &value)
{
    return value.typeId() == QMetaType::QString ? value.toString() : QStringLiteral("");
}

// The mark also means "paid for", so it is set only when the item really opens.
template <typename Door>
ViewController *openAndMark(const Door &door, const Reading &reading, const char *mark, const QVariant &value)
{
    if (door) {
        UserDefaults::standard().set(QLatin1String(mark) + reading.news.newsId, value);
        UserDefaults::standard().synchronize();
    }
    return Doors::screen(door, reading.news.newsTitle, reading);
}

// Notifications and pushes name an item with the same keys; a push knows more of it.
ViewController *newsScreen(const QVariantMap &item, const News &known, Origin origin)
{
    Reading reading{known, textOnly(item.value(QStringLiteral("PartName"))), origin};
    reading.news.newsId = Values::text(item.value(QStringLiteral("BizId")));
    reading.news.newsTitle = textOnly(item.value(QStringLiteral("Title")));
    switch (Values::integer(item.value(QStringLiteral("NewsType")))) {
    case Article:
        return openAndMark(Doors::open().article, reading, "KeyDetail", QStringLiteral("1"));
    case PhotoSet:
        return openAndMark(Doors::open().photoSet, reading, "KeyGallDetail", true);
    default:
        return nullptr;
    }
}

} // namespace

ViewController *notifiedScreen(const QVariantMap &notification, Origin origin)
{
    const QString type = textOnly(notification.value(QStringLiteral("type")));
    const QVariantMap aps = notification.value(QStringLiteral("aps")).toMap();
    ViewController *screen = nullptr;
    if (type == u"New" && Values::integer(aps.value(QStringLiteral("Free"))) == 0)
        screen = newsScreen(aps, {}, origin);
    else if (type == u"Reply_Comments" && UserControl::hasCerUserLogin())
        screen = Doors::screen(Doors::open().myComments, QStringLiteral("我的评论"), origin);
    return screen ? new NavigationController(screen) : nullptr;
}

ViewController *pushedScreen(const QJsonObject &body)
{
    ViewController *screen = newsScreen(body.toVariantMap(), News(body), Origin::OverWindow);
    return screen ? new NavigationController(screen) : nullptr;
}
