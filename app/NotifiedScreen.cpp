/*
 * Makes the screen for a tapped notification or a pushed item, wrapped in its own navigation. Both
 * entrances share newsScreen, which chooses an article or a photo set by NewsType, stores its mark
 * and opens the matching door. Null means that there is nothing to open, and callers have to test
 * for it.
 */
#include "NotifiedScreen.h"

#include <core/doors/ProfileDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/state/DefaultsKeys.h>
#include <core/state/UserControl.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>

namespace {

enum NewsType { Article = 0, PhotoSet = 1 };

QString textOnly(const QVariant &value)
{
    // A value of another type gives an empty text and is not converted: the number 5 does not
    // become "5".
    return value.typeId() == QMetaType::QString ? value.toString() : u""_s;
}

// The mark also means "paid for".
ViewController *openAndMark(const Door<ViewController *(const Reading &)> &door, const Reading &reading,
                            const QString &mark, const QVariant &value)
{
    // Stored before the door opens, so the new screen already finds its item marked.
    UserDefaults::standard().set(mark + reading.news.newsId, value);
    UserDefaults::standard().synchronize();
    return door(reading);
}

// Notifications and pushes name an item with the same keys; a push knows more of it.
ViewController *newsScreen(const QVariantMap &item, const News &known, Origin origin)
{
    // Starts from what is known, then the id and title of the item overwrite theirs; a
    // notification brings an empty News, a push its whole body.
    Reading reading{known, textOnly(item.value(u"PartName"_s)), origin};
    reading.news.newsId = Values::text(item.value(u"BizId"_s));
    reading.news.newsTitle = textOnly(item.value(u"Title"_s));
    switch (Values::integer(item.value(u"NewsType"_s))) {
    case Article:
        return openAndMark(ReadingDoors::open().article, reading, DefaultsKeys::articleRead, u"1"_s);
    case PhotoSet:
        // Follows the lines that set the id and title, so the gallery's source has both.
        reading.gallery.sourceNews = reading.news;
        return openAndMark(ReadingDoors::open().photoSet, reading, DefaultsKeys::photoSetRead, true);
    // Other types get neither a screen nor a mark.
    default:
        return nullptr;
    }
}

} // namespace

ViewController *notifiedScreen(const QVariantMap &notification, Origin origin)
{
    const QString type = textOnly(notification.value(u"type"_s));
    const QVariantMap aps = notification.value(u"aps"_s).toMap();
    ViewController *screen = nullptr;
    // News opens only when Free is 0, and comments only with a login. A notification that fails
    // its test gives null.
    if (type == u"New" && Values::integer(aps.value(u"Free"_s)) == 0)
        screen = newsScreen(aps, {}, origin);
    else if (type == u"Reply_Comments" && UserControl::hasCerUserLogin())
        screen = ProfileDoors::open().myComments(origin);
    // Null is not wrapped: a navigation without a screen would look like a success to the caller,
    // and at launch the drawer would not take its place.
    return screen ? new NavigationController(screen) : nullptr;
}

ViewController *pushedScreen(const QJsonObject &body)
{
    ViewController *screen = newsScreen(body.toVariantMap(), News(body), Origin::OverWindow);
    return screen ? new NavigationController(screen) : nullptr;
}
