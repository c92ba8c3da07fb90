/*
 * Answers what the app asks about a single news item: its page, its sound, its views, its kind and
 * its neighbours. Apart from the sound, which is found by the name in the path, the item is looked
 * up by id in Content, and an id unknown there, as after a withdrawal, is refused as deleted.
 */
#include "platform/news/Pages.h"
#include "platform/news/Records.h"
#include "platform/painters/Sounds.h"

#include <QRegularExpression>

namespace platform {

namespace {

Reply article(const Call &call, bool withPictures)
{
    const Item *item = call.the<Content>().item(call.text("Id"));
    if (!item) return refused("文章已删除");
    if (item->facts["plain"].toBool()) return {200, plainText(*item).toUtf8(), "text/plain; charset=utf-8"};
    return Reply::page(articlePage(call.world, *item, withPictures));
}

// A part of the bytes where the listener asks for one, so that players can jump.
Reply sound(const Call &call)
{
    // The name is the last part of the path up to its first dot: "sound/abc.wav" asks for "abc".
    const QByteArray all = soundFile(call.request.path.section('/', -1).section('.', 0, 0));
    if (all.isEmpty()) return {404, {}, "text/plain"};
    // Takes one range with a given start. "bytes=-500" or a list of ranges does not match and gets
    // the whole sound, as does a start behind the end.
    static const QRegularExpression pattern("^bytes=(\\d+)-(\\d*)$");
    const auto asked = pattern.match(QString::fromLatin1(call.request.header("Range")));
    const qsizetype first = asked.captured(1).toLongLong();
    if (!asked.hasMatch() || first >= all.size()) {
        Reply whole(200, all, "audio/wav");
        whole.headers = {{"Accept-Ranges", "bytes"}};
        return whole;
    }
    // Both ends count as included. Of 1000 bytes, "bytes=100-" gives 100 to 999, which is 900
    // bytes, and "bytes=900-5000" is cut to 900 to 999.
    const qsizetype last = asked.captured(2).isEmpty()
                               ? all.size() - 1
                               : qMin<qsizetype>(asked.captured(2).toLongLong(), all.size() - 1);
    Reply part(206, all.mid(first, last - first + 1), "audio/wav");
    part.headers = {{"Accept-Ranges", "bytes"},
                    {"Content-Range", u"bytes %1-%2/%3"_s.arg(first).arg(last).arg(all.size()).toLatin1()}};
    return part;
}

Reply views(const Call &call)
{
    const Item *item = call.the<Content>().item(call.text("newsId"));
    return item ? data(newsRecord(call.world, *item)["ViewCount"]) : refused("文章已删除");
}

// The message tells the kind: 2 for a photo set.
Reply kind(const Call &call)
{
    const Item *item = call.the<Content>().item(call.text("newsid"));
    return item ? done({{"Message", item->isPhotoSet() ? "2" : "0"}}) : refused("文章已删除");
}

// Other items of the same column, the ones that come next in it.
Reply related(const Call &call)
{
    const Item *item = call.the<Content>().item(call.text("newsId"));
    return item ? data(neighbours(call.world, *item, 5)) : refused("文章已删除");
}

const Registration articleServices("news", [](Theme &theme) {
    // Only "0" leaves the pictures out; a missing needImage keeps them.
    theme.on("GetNews", [](const Call &call) { return article(call, call.text("needImage") != "0"); });
    theme.onOpen("news:view/Index", [](const Call &call) { return article(call, true); });
    theme.onOpen("news:AtlasBrowse", [](const Call &call) { return article(call, true); });
    theme.onOpen("sound/*", sound);
    theme.on("QueryViewCount", views);
    theme.on("QueryPartStatus", kind);
    theme.on("QueryRecommendByNewsId", related);
});

} // namespace

} // namespace platform
