/*
 * Keeps what readers do with articles, their praises, steps and favourites, and answers questions
 * about authors. Verdicts are stored by item, with a value for each reader; favourites are stored
 * by reader, with a moment for each item. Changes read the whole stored object, alter one entry
 * and write it back. The lists of favourites and of an author's news are paged by a date cursor.
 */
#include "platform/accounts/People.h"
#include "platform/news/Records.h"

#include <algorithm>

namespace platform {

namespace {

const Reply yes = Reply::plain("true"), no = Reply::plain("false");

// The signed-in user goes before the id that the call names, so the parameter counts only when
// nobody is signed in.
QString reader(const Call &call) { return call.userId.isEmpty() ? call.text("userId") : call.userId; }

// 1 praise, 2 step, 0 taken back: each reader has one verdict on an item.
Reply judge(const Call &call, int verdict)
{
    const Item *item = call.the<Content>().item(call.text("newsId"));
    if (!item || verdict < 0 || verdict > 2) return no;
    // The object holds the verdicts of all readers of this item, so it is read first and only this
    // reader's entry is replaced. A praise after a step thus moves the reader from one count to
    // the other.
    QJsonObject verdicts = call.world.store.object("verdicts", item->id);
    verdicts[reader(call)] = verdict;
    call.world.store.put("verdicts", item->id, verdicts);
    return yes;
}

Reply isPraised(const Call &call)
{
    // A reader without a verdict reads as 0 and gets "false", as does one whose verdict is a step.
    return call.world.store.object("verdicts", call.text("newsId"))[reader(call)].toInt() == 1 ? yes : no;
}

// One ready account has collected from the start: so many days ago, each a little before the one above it.
QJsonObject readyFavourites(const World &world, const QString &userId)
{
    static const QJsonValue ready = contentFile("news/favourites");
    if (userId != world.the<Accounts>().userOf(ready["login"].toString())) return {};
    const QDateTime beginning = world.the<Content>().beginning();
    QJsonObject favourites;
    for (const QJsonValue favourite : ready["collected"].toArray()) {
        const QDateTime midnight = beginning.date().addDays(-favourite["days"].toInt()).startOfDay();
        // The divisor grows with each entry: if the beginning is at 12:00, the first falls at
        // 06:00, the second at 04:00 and the third at 03:00. Entries of one day thus keep their
        // order and have different moments.
        const qint64 intoTheDay = beginning.time().msecsSinceStartOfDay() / (favourites.size() + 2);
        favourites[itemIdOf(favourite["title"].toString())] =
            double(midnight.toMSecsSinceEpoch() + intoTheDay);
    }
    return favourites;
}

// The moments of collecting, by the items' ids.
QJsonObject favouritesOf(const World &world, const QString &userId)
{
    const QJsonValue kept = world.store.value("favourites", userId);
    // A stored object wins even when it is empty, so ready favourites that the reader has removed
    // do not come back.
    return kept.isObject() ? kept.toObject() : readyFavourites(world, userId);
}

Reply favouriteCount(const Call &call)
{
    // Ids whose article is gone stay in the store but are not counted, just as favourites() leaves
    // them out.
    const auto isThere = [&](const QString &newsId) { return call.the<Content>().item(newsId) != nullptr; };
    return data(int(std::ranges::count_if(favouritesOf(call.world, reader(call)).keys(), isThere)));
}

Reply collect(const Call &call, bool isCollected)
{
    const Item *item = call.the<Content>().item(call.text("newsId"));
    if (call.userId.isEmpty()) return refused("请先登录");
    if (!item) return refused("文章已删除");
    // Starting from favouritesOf() carries the ready favourites into the store with the first
    // change; otherwise that change would lose them.
    QJsonObject favourites = favouritesOf(call.world, call.userId);
    if (isCollected)
        favourites[item->id] = double(QDateTime::currentMSecsSinceEpoch());
    else
        favourites.remove(item->id);
    call.world.store.put("favourites", call.userId, favourites);
    return done({{"Message", isCollected ? "收藏成功" : "取消收藏成功"}});
}

QJsonObject favouriteRecord(const World &world, const Item &item, double moment)
{
    QJsonObject record = newsRecord(world, item);
    record["FavoriteDate"] = dateText(QDateTime::fromMSecsSinceEpoch(qint64(moment)));
    record["PartName"] = world.the<Content>().column(item.columnId)->name();
    record["PaperName"] = "澜湾日报";
    record["FavoriteCount"] = 1;
    record["ForwardsCount"] = 0;
    record["Status"] = 0;
    record["IsSuccess"] = true;
    record["ErrorMsg"] = "";
    return record;
}

// Newest first, the next page older than the cursor.
Reply favourites(const Call &call)
{
    const QJsonObject collected = favouritesOf(call.world, reader(call));
    // A negative cursor stands for none, and the list then starts with the newest.
    const qint64 before = dateNumber(call.text("datetime")), most = call.number("fetchCount", 20);
    // The map sorts upwards, so the moments are negated to put the newest first; the sign is
    // turned back when the record is made.
    QMap<double, const Item *> newest;
    // The comparison is strict, so the article at the cursor's own moment does not appear again on
    // the next page.
    for (auto favourite = collected.begin(); favourite != collected.end(); ++favourite)
        if (const Item *item = call.the<Content>().item(favourite.key());
            item && (before < 0 || favourite->toDouble() < double(before)))
            newest[-favourite->toDouble()] = item;
    QJsonArray page;
    for (auto favourite = newest.begin(); favourite != newest.end() && page.size() < most; ++favourite)
        page << favouriteRecord(call.world, **favourite, -favourite.key());
    return done({{"NewsInfoDTOs", page}});
}

Reply author(const Call &call)
{
    const Item *item = call.the<Content>().item(call.text("newsId"));
    if (!item) return refused("文章已删除");
    const Person &writer = writerOf(*item);
    return data(QJsonObject{{"OrgId", idOf("organisation")},
                            {"Name", writer.name()},
                            {"NewsId", item->id},
                            {"Status", 0},
                            {"UserId", writer.id}});
}

Reply newsOfAuthor(const Call &call)
{
    const qint64 before = dateNumber(call.text("datetime")), most = call.number("count", 20);
    // A multimap, so that articles created at the same moment are all kept.
    QMultiMap<qint64, const Item *> newest;
    for (const Item *item : call.the<Content>().items())
        if (writerOf(*item).id == call.text("authorId"))
            newest.insert(-item->created.toMSecsSinceEpoch(), item);
    QJsonArray page;
    for (const Item *item : newest)
        if ((before < 0 || item->created.toMSecsSinceEpoch() < before) && page.size() < most)
            page << newsRecord(call.world, *item);
    // NewsCount is the number of all the author's articles, whatever the cursor and the page size.
    return data(QJsonObject{{"NewsInfoDTOs", page}, {"NewsCount", newest.size()}});
}

Reply praisesOfAuthor(const Call &call)
{
    int praises = 0;
    // Here "userId" names the author whose praises are summed, not the reader who asks.
    for (const Item *item : call.the<Content>().items())
        if (writerOf(*item).id == call.text("userId")) praises += praiseCount(call.world, *item);
    return QJsonObject{{"IsSuccess", 1}, {"Message", ""}, {"Data", praises}};
}

const Registration readerServices("news", [](Theme &theme) {
    // Without a "type" the verdict is -1, which judge() answers with "false".
    theme.on("NewsPraisesAndStep",
             [](const Call &call) { return judge(call, int(call.number("type", -1))); });
    theme.on("AddPraises", [](const Call &call) { return judge(call, 1); });
    // Storing 0 clears whichever verdict the reader had, so this also takes back a step.
    theme.on("RemovePraises", [](const Call &call) { return judge(call, 0); });
    theme.on("QueryPraises", isPraised);
    // Looks only at the signed-in user, without the fallback to the "userId" parameter that
    // reader() has.
    theme.on("QueryFavorite", [](const Call &call) {
        return favouritesOf(call.world, call.userId).contains(call.text("newsId")) ? yes : no;
    });
    theme.on("QueryFavoriteCount", favouriteCount);
    theme.on("AddAppFavorite", [](const Call &call) { return collect(call, true); });
    theme.on("RemoveAppFavorite", [](const Call &call) { return collect(call, false); });
    theme.on("GetAppFavorites", favourites);
    theme.on("GetAuthorsByNewsId", author);
    theme.on("QueryNewsByAuthorId", newsOfAuthor);
    theme.on("QueryPraisesAndFavorites", praisesOfAuthor);
});

} // namespace

} // namespace platform
