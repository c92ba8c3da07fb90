// What the square tells: its feeds, one post, one user's posts, the topics, and who people are.
#include "platform/accounts/People.h"
#include "platform/news/Content.h"
#include "platform/square/PostReplies.h"

#include <algorithm>

namespace platform {

namespace {

constexpr qint64 postsOfAPage = 20;
// A fixed answer; nobody is counted.
constexpr int readersOnline = 37;

// Anything but 1 asks for the newest.
bool asksForOlder(const Call &call) { return call.number("KQSInfoPager") == 1; }

// A packet is the place of the last post that was sent: its time, a slash and its id.
Reply feedPage(const Call &call, QList<Post> posts)
{
    QString packet = call.text("packet");
    // "5000/ab" is the place (5000, "ab"). Only the first slash divides, so an id may contain one.
    const Post::Place last{packet.section('/', 0, 0).toLongLong(), packet.section('/', 1)};
    const bool continues = asksForOlder(call) && !packet.isEmpty();
    // The last post sent is dropped too, so no post comes twice. The rest is newest first, as
    // all() sorts it, and cutting off the first twenty therefore continues without a gap.
    if (continues) posts.removeIf([&](const Post &post) { return post.place() >= last; });
    posts = posts.mid(0, postsOfAPage);
    // With nothing left the packet goes back unchanged, and the app can ask again from the same
    // place.
    if (!posts.isEmpty()) packet = u"%1/%2"_s.arg(posts.last().time).arg(posts.last().id);
    return QJsonObject{
        {"Clear", !asksForOlder(call)}, {"Packet", packet}, {"Data", listedPosts(call.world, posts)}};
}

Reply postsOfAllApps(const Call &call) { return feedPage(call, call.the<Posts>().all()); }

Reply postsOfOneApp(const Call &call)
{
    QList<Post> posts = call.the<Posts>().all();
    // Filters before the page is cut, so a page is filled with this app's posts alone.
    posts.removeIf([&](const Post &post) { return post.facts["AppId"].toString() != call.text("appId"); });
    return feedPage(call, posts);
}

Reply postById(const Call &call)
{
    const auto post = call.the<Posts>().withId(call.text("KQSInfoId"));
    return post ? Reply(wholePost(call.world, *post)) : Reply::plain("null");
}

Reply postsOfUser(const Call &call)
{
    const Post::Place cursor{dateNumber(call.text("KQSInfoTime")), call.text("LastId")};
    QList<Post> posts = call.the<Posts>().all();
    // Older keeps what lies below the cursor, newer what does not. With the cursor (500, "b"),
    // older keeps (500, "a") and (400, "z"), newer keeps (500, "c"). The cursor's own post is not
    // below itself and would count as newer, so its id is checked separately.
    posts.removeIf([&](const Post &post) {
        return post.userId != call.text("UserId") || post.id == cursor.second ||
               (post.place() < cursor) != asksForOlder(call);
    });
    // mid takes a negative length as "up to the end", so a negative count is raised to 0 and gives
    // an empty list.
    return listedPosts(call.world, posts.mid(0, std::max<qint64>(0, call.number("PageCount", postsOfAPage))));
}

Reply hotTopics(const Call &call)
{
    const QJsonObject given = contentFile("square/square")["topics"].toObject();
    QMap<QString, int> counts;
    for (const QString &topic : given.keys()) counts[topic] = given[topic].toInt();
    for (const Post &post : call.the<Posts>().all())
        if (post.time > call.the<Content>().beginning().toMSecsSinceEpoch())
            for (const QString &topic : topicsIn(post.facts["Content"].toString())) ++counts[topic];

    QStringList topics = counts.keys();
    // The keys come sorted by name, and a stable sort keeps that order among equal counts: with a
    // 3, b 5 and c 3 the list is b, a, c.
    std::ranges::stable_sort(topics, std::greater(), [&](const QString &topic) { return counts[topic]; });
    QJsonArray list;
    for (const QString &topic : topics.mid(0, call.number("PageCount", postsOfAPage)))
        list << QJsonObject{{"Topic", topic}, {"TopicId", idOf("topic " + topic)}, {"Count", counts[topic]}};
    return list;
}

Reply basicInformation(const Call &call)
{
    call.the<Accounts>(); // settles the ready accounts with their profiles
    const Person person = personOf(call.world, call.user());
    return QJsonObject{{"Name", person.name()},
                       {"HeadIcon", photoOf(call.world, person)},
                       {"Description", person.facts["signature"].toString()}};
}

Reply levelOfUser(const Call &call)
{
    const QJsonObject levels = contentFile("square/square")["levels"].toObject();
    // The file tells levels by name, so each name is turned into an id to compare. Whoever is not
    // listed has level 1.
    for (const QString &name : levels.keys())
        if (personIdOf(name) == call.user()) return QJsonObject{{"Level", levels[name]}};
    return QJsonObject{{"Level", 1}};
}

Reply pageOfApp(const Call &call)
{
    // The last part of the path is the app's key: "apps/own" asks for "own". An unknown key has no
    // facts, thus no name, and ends in the 404 below.
    const QString name = squareAppFacts(call.world, call.request.path.section('/', -1))["AppName"].toString();
    if (name.isEmpty()) return Reply::error(404, "没有这个应用");
    return plainPage("下载" + name, u"<p>在手机的应用商店里搜索“%1”，就能找到它。</p>"_s.arg(name));
}

const Registration squareReadingServices("square", [](Theme &theme) {
    theme.on("GetAllKQSInfo", postsOfAllApps);
    theme.on("GetAppKQSInfo", postsOfOneApp);
    theme.on("GetKQSInfoById", postById);
    theme.on("GetKQSInfoByUser", postsOfUser);
    theme.on("GetHotTopic", hotTopics);
    theme.on("GetOnlineUserCount", [](const Call &) { return QJsonObject{{"Content", readersOnline}}; });
    theme.on("GetUserBasicInfoNew", basicInformation);
    theme.on("GetUserKQLevelByUserID", levelOfUser);
    theme.onOpen("download:apps/*", pageOfApp);
});

} // namespace

} // namespace platform
