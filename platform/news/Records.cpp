/*
 * Builds the JSON records for articles, headlines and columns, and the pages of a column.
 * newsRecord() is the base: headlines copy fields from it, and column pages and neighbours are
 * lists of it. Counts combine a figure derived from the item's number with the verdicts in the
 * store. Picture counts are worked out in one place, so that lists, article pages and photo sets
 * agree.
 */
#include "platform/news/Records.h"

#include "platform/comments/Comments.h"

#include <QJsonArray>
#include <QJsonDocument>
#include <QSize>

#include <algorithm>

namespace platform {

namespace {

constexpr int headlineCount = 3;
constexpr int firstRows = 5; // they are seen beside the headlines, which do not repeat them

// Prices and reader groups travel as JSON texts inside the record.
QString jsonText(const QJsonValue &list)
{
    // A missing or empty list becomes an empty text, not "[]".
    return list.toArray().isEmpty()
               ? QString()
               : QString::fromUtf8(QJsonDocument(list.toArray()).toJson(QJsonDocument::Compact));
}

QString smallPictures(const World &world, const Item &item)
{
    QStringList addresses;
    // Asks for three scenes whatever the item has; newsRecord() calls this only for items with at
    // least three pictures.
    for (int picture = 0; picture < 3; ++picture) addresses << world.picture(item.scene(picture), 240, 180);
    return addresses.join('|');
}

QString pageAddress(const World &world, const Item &item)
{
    // An item with a sound leads straight to the sound file instead of an article page.
    const QString sound = item.facts["sound"].toString();
    return sound.isEmpty() ? world.address("news", "/view/Index?id=" + item.id)
                           : world.address("file", "/sound/" + sound + ".wav");
}

int verdictCount(const World &world, const Item &item, int verdict)
{
    const QJsonObject verdicts = world.store.object("verdicts", item.id);
    // Counts the readers whose stored value equals the verdict; a verdict taken back is 0 and so
    // matches neither 1 nor 2.
    return int(std::count(verdicts.begin(), verdicts.end(), QJsonValue(verdict)));
}

} // namespace

// The writer follows from the item's number alone, so adding or removing a writer hands many
// articles to others. The list must not be empty.
const Person &writerOf(const Item &item) { return writers()[item.number % writers().size()]; }

int pictureCount(const Item &item)
{
    // A count given in the facts goes before all rules below, even when it is 0.
    if (item.facts.contains("pictures")) return item.facts["pictures"].toInt();
    // Ordinary items take their count from their number: item 10 has place 2 and three pictures,
    // item 12 has place 4 and none.
    static const int byPlace[] = {1, 1, 3, 1, 0, 1, 3, 1};
    return item.isPhotoSet()                   ? 4 + spread(item.number, 5)
           : item.facts["layout"].toInt() == 3 ? 1
                                               : byPlace[item.number % 8];
}

int praiseCount(const World &world, const Item &item)
{
    // Readers' praises come on top of the derived figure: with 120 and two praises stored, the
    // result is 122.
    return spread(item.number, 400) + verdictCount(world, item, 1);
}

int stepCount(const World &world, const Item &item)
{
    return spread(item.number, 17) + verdictCount(world, item, 2);
}

QJsonArray neighbours(const World &world, const Item &item, int count)
{
    const QList<int> items = world.the<Content>().column(item.columnId)->items;
    const qsizetype place = items.indexOf(item.number);
    QJsonArray next;
    // The limit of one less than the column's size keeps the item itself out. In a column of five,
    // the item at place 3 gets 4, 0, 1, 2.
    for (int step = 1; step <= qMin<int>(count, int(items.size()) - 1); ++step)
        next << newsRecord(world, world.the<Content>().at(items[(place + step) % items.size()]));
    return next;
}

QJsonObject newsRecord(const World &world, const Item &item)
{
    const int pictures = pictureCount(item);
    const bool isSet = item.isPhotoSet();
    // Photo sets vary in height by steps of 80, so a spread of 2 gives 480 by 480; all other items
    // are 480 by 360.
    const QSize size = isSet ? QSize(480, 320 + spread(item.number, 5) * 80) : QSize(480, 360);
    QJsonObject photos;
    // Without pictures "Photos" stays an empty object and "NewsPhoto" an empty text.
    if (pictures)
        photos["PhotoAdress"] =
            world.address("file", u"/GetFile?fileURL=%1_%2x%3.jpg&widht=%2&height=%3"_s.arg(item.scene())
                                      .arg(size.width())
                                      .arg(size.height()));
    // The view count must use the same formula as the article page, or list and page would show
    // different figures. Sets get no "PicMinMore", however many pictures they have.
    return {{"NewsId", item.id},
            {"Title", item.title()},
            {"Content", item.facts["summary"].toString()},
            {"CreatedDate", dateText(item.created)},
            {"ModifiedOn", dateText(item.modified)},
            {"PublishMethod", isSet ? 1 : 0},
            {"NewsUrl", pageAddress(world, item)},
            {"NewsPhoto", pictures ? world.picture(item.scene(), size.width(), size.height()) : QString()},
            {"PicMinMore", pictures >= 3 && !isSet ? smallPictures(world, item) : QString()},
            {"Photos", photos},
            {"PicCount", pictures},
            {"OnTop", item.isTop() ? 1 : 0},
            {"ViewCount", 120 + spread(item.number, 9000)},
            {"CommentCount", commentCount(world, item)},
            {"PraisesCount", praiseCount(world, item)},
            {"Gold", jsonText(item.facts["gold"])},
            {"AuthorityGroup", jsonText(item.facts["groups"])},
            {"NewsState", isSet ? "2" : "0"},
            {"ContributorId", writerOf(item).id}};
}

QJsonObject headlineRecord(const World &world, const Item &item)
{
    const QJsonObject news = newsRecord(world, item);
    // Headlines need a wider cut than the list, so the picture is addressed anew and the same one
    // fills both photo fields.
    const QString photo = world.picture(item.scene(), 640, 320);
    return {{"NewsId", news["NewsId"]},
            {"NewsTitle", news["Title"]},
            {"Content", news["Content"]},
            {"NewsUrl", news["NewsUrl"]},
            {"ImageUrl", photo},
            {"HotSpotPhoto", photo},
            {"URL", ""},
            {"ADId", ""},
            {"PicMinMore", news["PicMinMore"]},
            {"Gold", news["Gold"]},
            {"AuthorityGroup", news["AuthorityGroup"]}};
}

QJsonObject columnRecord(const World &world, const Column &column)
{
    const QJsonObject &facts = column.facts;
    // Missing facts fall back to the "article" icon and the "hills" scene. Only the first word of
    // the scene is used, with the column's key behind it: "sea lane" and "port" make "sea-port".
    QJsonObject record{
        {"PartId", column.id},
        {"ParentId", column.parentId},
        {"PartName", column.name()},
        {"Order", column.order},
        {"OrderStatus", column.layout()},
        {"Icon", world.address("file", "/icon/" + facts["icon"].toString("article") + ".png")},
        {"Image",
         world.picture(facts["scene"].toString("hills").section(' ', 0, 0) + '-' + facts["key"].toString(),
                       320, 200)},
        {"BgColor", facts["colour"].toString()},
        {"WordColor", "FFFFFF"},
        {"PartStyle", facts["style"].toInt()},
        {"IsContributor", facts["contributions"].toBool() ? 1 : 0},
        {"LinkUrl",
         facts["link"].isString() ? world.address("portal", facts["link"].toString()) : QString()}};
    // The articles come from the column that shown() returns for this id, while the fields above
    // come from the column passed in. It must return one, as the result is used without a test.
    const QJsonObject page = columnPage(world, *world.the<Content>().shown(column.id), 20, {});
    record["HotSpot"] = page["HotSpot"];
    record["DefaultNews"] = page["NewsInfoDTOs"];
    return record;
}

QJsonObject columnPage(const World &world, const Column &column, int count, const QString &cursor)
{
    const qint64 before = dateNumber(cursor);
    QJsonArray headlines, news;
    // Pinned items count, but there is always room for at least one other.
    const auto pinned = std::count_if(column.items.begin(), column.items.end(),
                                      [&](int place) { return world.the<Content>().at(place).isTop(); });
    // With a count of 20 and 3 pinned items, 17 others fit; with 25 pinned, one still does.
    qint64 rest = qMax<qint64>(count - pinned, 1);
    // One pass fills both lists, and an item may enter both. The cursor works only if the unpinned
    // items stand newest first, because the pass takes the first ones that are old enough.
    for (const int place : column.items) {
        const Item &item = world.the<Content>().at(place);
        // Places 0 to 4 are the first rows. The cursor plays no part here, so each page carries
        // the same headlines.
        const bool isFurtherDown = column.items.indexOf(place) >= firstRows;
        if (headlines.size() < headlineCount && isFurtherDown && column.layout() == 0 && pictureCount(item))
            headlines << headlineRecord(world, item);
        const bool isNext = before < 0 || item.created.toMSecsSinceEpoch() < before;
        // The order of the tests matters: rest goes down only for an unpinned item past the
        // cursor, so pinned and skipped items use up none of it.
        if (item.isTop() || (isNext && rest-- > 0)) news << newsRecord(world, item);
    }
    return done({{"HotSpot", headlines}, {"NewsInfoDTOs", news}});
}

} // namespace platform
