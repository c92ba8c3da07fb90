/*
 * Keeps the posts shared to the square and takes new ones through the "AddPicFromUrl" service. The
 * handler copies the request's texts into an object and hands it to add(), which stamps it with a
 * time and a number and stores it under its "KQSInfoId". all() reads the same table back and
 * restores the order of arrival from those numbers.
 */
#include "platform/square/SharedPosts.h"

#include "platform/server/Theme.h"

#include <algorithm>

namespace platform {

namespace {

const char sharedPostsTable[] = "sharedPosts";

Reply addPicFromUrl(const Call &call)
{
    if (call.text("KQSInfoId").isEmpty()) return refused("缺少动态编号");
    // A post with neither title nor content is answered as done, but nothing is stored.
    if (call.text("Title").isEmpty() && call.text("Content").isEmpty()) return done();
    QJsonObject post;
    for (const char *name : {"KQSInfoId", "AppId", "AppName", "AppType", "Source", "Title", "Content",
                             "ShareUrl", "PhotoUrl", "SmPhotoUrl", "UserIcon", "UserName"})
        post[QLatin1String(name)] = call.text(name);
    post["UserId"] = call.userId.isEmpty() ? call.text("UserId") : call.userId;
    call.the<SharedPosts>().add(post);
    return done();
}

const Registration sharedPostServices("square",
                                      [](Theme &theme) { theme.on("AddPicFromUrl", addPicFromUrl); });

} // namespace

void SharedPosts::add(QJsonObject post)
{
    const QString id = post["KQSInfoId"].toString();
    const QJsonObject known = m_store.all(sharedPostsTable);
    if (known.contains(id)) return;
    post["Time"] = QDateTime::currentMSecsSinceEpoch();
    // The count before this post goes in, so the first post gets 0 and the third gets 2.
    post["Number"] = known.size();
    m_store.put(sharedPostsTable, id, post);
}

QList<QJsonObject> SharedPosts::all() const
{
    QList<QJsonObject> posts;
    for (const QJsonValue post : m_store.all(sharedPostsTable)) posts << post.toObject();
    std::ranges::sort(posts, {}, [](const QJsonObject &post) { return post["Number"].toInt(); });
    return posts;
}

} // namespace platform
