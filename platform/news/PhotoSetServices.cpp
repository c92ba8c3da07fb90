/*
 * Answers requests for the photos of an item, together with the news that follows it in its
 * column, and for its praise and step counts. Both handlers look the item up by "newsId" and
 * refuse when it is gone.
 */
#include "platform/news/Records.h"

namespace platform {

namespace {

// The address of a picture with its size behind it, parted by "&".
QString pictureAndSize(const World &world, const Item &item, int picture)
{
    // Every third picture, from index 2 on, is upright; the others are wide.
    const QString size = picture % 3 == 2 ? "600&800" : "800&560";
    // The replacement works on a copy, since size is still needed with its "&": picture 2 ends in
    // "/600x800.jpg&600&800".
    const QString file = u"/picture/%1/%2.jpg"_s.arg(item.scene(picture), QString(size).replace('&', 'x'));
    return world.address("file", file) + '&' + size;
}

Reply photoSet(const Call &call)
{
    const Item *item = call.the<Content>().item(call.text("newsId"));
    if (!item) return refused("文章已删除");
    const QJsonArray captions = item->facts["captions"].toArray();
    QJsonArray photos;
    // Captions repeat when there are fewer than pictures: with three, picture 4 gets caption 1.
    // With none, the summary stands under each photo.
    for (int picture = 0; picture < pictureCount(*item); ++picture)
        photos << QJsonObject{{"PhotoName", item->title()},
                              {"Desc", captions.isEmpty() ? item->facts["summary"].toString()
                                                          : captions[picture % captions.size()].toString()},
                              {"PhotoAdress", pictureAndSize(call.world, *item, picture)}};
    return data(
        QJsonArray{QJsonObject{{"PhotosList", photos}, {"NewsList", neighbours(call.world, *item, 4)}}});
}

Reply praisesAndSteps(const Call &call)
{
    const Item *item = call.the<Content>().item(call.text("newsId"));
    if (!item) return refused("文章已删除");
    return done(
        {{"PraisesCount", praiseCount(call.world, *item)}, {"StepCount", stepCount(call.world, *item)}});
}

const Registration photoSetServices("news", [](Theme &theme) {
    theme.on("QueryRecommends", photoSet);
    theme.on("LoadNewsPraiseAndStepCount", praisesAndSteps);
});

} // namespace

} // namespace platform
