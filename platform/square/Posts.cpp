/*
 * Puts the square together from three sources: the content file's posts, read once by the
 * constructor, the shared ones and the published ones. Removals and kept responses are then laid
 * over them by post id. all() builds the list anew at each call and gives out copies, so a change
 * to a Post lasts only when it is handed back through add or keepResponses.
 */
#include "platform/square/Posts.h"

#include "platform/square/SharedPosts.h"

#include <QJsonDocument>

#include <algorithm>

namespace platform {

namespace {

const char publishedTable[] = "squarePosts";
const char responsesTable[] = "squareResponses";
const char removedTable[] = "squareRemoved";

// The counterpart of responsesIn. Both have to use the same short names, under which responses
// already lie in the store.
QJsonArray kept(const QList<Response> &responses)
{
    QJsonArray list;
    for (const Response &one : responses)
        list << QJsonObject{{"id", one.id},     {"by", one.userId},   {"time", one.time},
                            {"text", one.text}, {"to", one.toUserId}, {"app", one.appId}};
    return list;
}

QList<Response> responsesIn(const QJsonValue &list)
{
    QList<Response> responses;
    for (const QJsonValue one : list.toArray())
        responses << Response{one["id"].toString(),   one["by"].toString(), one["time"].toInteger(),
                              one["text"].toString(), one["to"].toString(), one["app"].toString()};
    return responses;
}

Post linkPostOf(const World &world, const QJsonObject &shared)
{
    constexpr int newsSource = 3;
    QJsonObject link{{"Id", shared["KQSInfoId"]}};
    for (const char *name : {"Title", "Content", "PhotoUrl", "SmPhotoUrl", "ShareUrl", "AppId", "AppName"})
        link[QLatin1String(name)] = shared[QLatin1String(name)];
    QJsonObject facts = squareAppFactsOfId(world, shared["AppId"].toString(), shared["AppName"].toString());
    // The source is kept as a text when shared. One that is no number becomes 0, and the post is
    // labelled as a link.
    const int source = shared["Source"].toString().toInt();
    facts["Source"] = source;
    facts["Label"] = source == newsSource ? "分享了一条新闻" : "分享了一个链接";
    facts["Data"] = QString::fromUtf8(QJsonDocument(link).toJson(QJsonDocument::Compact));
    // signedBy falls back on this name when the user has none.
    facts["UserName"] = shared["UserName"];
    return {shared["KQSInfoId"].toString(), shared["UserId"].toString(), shared["Time"].toInteger(), facts};
}

} // namespace

Posts::Posts(World &world) : m_world(world), m_given(givenPosts(world)) {}

QList<Post> Posts::all() const
{
    const Store &store = m_world.store;
    QList<Post> posts = m_given;
    for (const QJsonObject &shared : m_world.the<SharedPosts>().all()) posts << linkPostOf(m_world, shared);
    for (const QJsonValue post : store.all(publishedTable))
        posts << Post{post["id"].toString(), post["by"].toString(), post["time"].toInteger(),
                      post["facts"].toObject()};

    const QJsonObject removed = store.all(removedTable), responses = store.all(responsesTable);
    posts.removeIf([&](const Post &post) { return removed.contains(post.id); });
    for (Post &post : posts) {
        // Kept responses replace both lists, even with empty ones, so that a praise taken back
        // does not return from the content file. Without an entry the post keeps what it was
        // given.
        if (!responses.contains(post.id)) continue;
        post.comments = responsesIn(responses[post.id]["comments"]);
        post.praises = responsesIn(responses[post.id]["praises"]);
    }
    // Compares time first and then id, so posts of the same moment have a fixed order: (100, "b")
    // stands before (100, "a"). Paging relies on it.
    std::ranges::sort(posts, std::greater(), &Post::place);
    return posts;
}

std::optional<Post> Posts::withId(const QString &id) const
{
    for (const Post &post : all())
        if (post.id.compare(id, Qt::CaseInsensitive) == 0) return post;
    return {};
}

void Posts::add(const Post &post)
{
    // Comments and praises are not written here; they need keepResponses.
    m_world.store.put(
        publishedTable, post.id,
        QJsonObject{{"id", post.id}, {"by", post.userId}, {"time", post.time}, {"facts", post.facts}});
}

void Posts::keepResponses(const Post &post)
{
    // Writes both lists whole, so the copy must be a fresh one, or responses added since are lost.
    m_world.store.put(responsesTable, post.id,
                      QJsonObject{{"comments", kept(post.comments)}, {"praises", kept(post.praises)}});
}

// Only a mark, since a post of the content file would be read again at the next start.
void Posts::remove(const QString &id) { m_world.store.put(removedTable, id, true); }

} // namespace platform
