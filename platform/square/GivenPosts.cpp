// Reads the content file's short way of telling a post.
#include "platform/accounts/People.h"
#include "platform/news/Content.h"
#include "platform/square/PostReplies.h"
#include "platform/square/Posts.h"

#include <QJsonDocument>
#include <QRegularExpression>
#include <QSize>

namespace platform {

namespace {

// In milliseconds, as Post::time is.
constexpr qint64 minute = 60'000;
constexpr int thumbnailSide = 200;
constexpr QSize lonePhotoBox(400, 300);

// "partner:/" is the page "/" of the host "partner".
QString pageCalled(const World &world, const QString &name)
{
    // Only the first colon divides, so later ones stay in the path: "partner:/offers" gives the
    // host "partner" and the path "/offers". An empty name stays empty and does not become the
    // front page of some host.
    return name.isEmpty() ? QString() : world.address(name.section(':', 0, 0), name.section(':', 1));
}

QString withPages(const World &world, QString text)
{
    static const QRegularExpression place(R"(\{page:([^}]+)\})");
    const auto match = place.match(text);
    // A text has room for one page: the first place found is looked up, and exact repeats of it
    // are replaced with it, while a place with another name stays as written.
    return match.hasMatch() ? text.replace(match.captured(), pageCalled(world, match.captured(1))) : text;
}

// A photo is a scene, and behind a blank its size if that is not the usual one. Thumbnails for a grid are
// square; that of a photo which stands alone is shown larger, and keeps its shape.
void addPhotos(const World &world, QJsonObject &facts, const QJsonArray &photos)
{
    QStringList whole, small;
    for (const QJsonValue photo : photos) {
        const QString scene = photo.toString().section(' ', 0, 0);
        // The usual size is put behind and the second word taken, so it counts only where none is
        // told: "beach" gives 1080x720, but "beach 600x800 1080x720" gives 600x800.
        const QStringList sides = (photo.toString() + " 1080x720").section(' ', 1, 1).split('x');
        const QSize size(sides[0].toInt(), sides[1].toInt());
        // Expanding means that the photo covers the box and may stick out on one side: 1080x720
        // becomes 450x300, and 600x800 becomes 400x533.
        const QSize thumbnail = photos.size() == 1 ? size.scaled(lonePhotoBox, Qt::KeepAspectRatioByExpanding)
                                                   : QSize(thumbnailSide, thumbnailSide);
        whole << world.picture(scene, size.width(), size.height());
        small << world.picture(scene, thumbnail.width(), thumbnail.height());
    }
    // Both lists have the same order, so the thumbnail at a place belongs to the photo at that
    // place. Without photos both are empty texts.
    facts["PhotoUrl"] = whole.join(',');
    facts["SmPhotoUrl"] = small.join(',');
}

QString linkText(World &world, const QJsonValue &link)
{
    QString title = link["title"].toString(), scene = link["picture"].toString();
    QString page = pageCalled(world, link["page"].toString());
    // A number under "news" is the place of an item in Content, whose title and address then
    // replace those told. "picture" has two meanings: a text is a scene of its own, while true,
    // which toString turns into an empty text, asks for the scene of the news item.
    if (link["news"].isDouble()) {
        const Item &item = world.the<Content>().at(link["news"].toInt());
        title = item.title();
        page = world.address("news", "/view/Index?id=" + item.id);
        if (link["picture"].toBool()) scene = item.scene();
    }
    const QString picture = scene.isEmpty() ? QString() : world.picture(scene, thumbnailSide, thumbnailSide);
    const QJsonObject data{{"Title", title},
                           {"Content", link["text"]},
                           {"ShareUrl", page},
                           {"PhotoUrl", picture},
                           {"SmPhotoUrl", picture}};
    // The link is sent as JSON inside a text, not as an object, in the same form as linkPostOf
    // makes it.
    return QString::fromUtf8(QJsonDocument(data).toJson(QJsonDocument::Compact));
}

QJsonArray hotEntries(const World &world, const QJsonValue &told)
{
    QJsonArray entries;
    for (const QJsonValue entry : told["hot"].toArray()) {
        const QString picture = world.picture(entry["picture"].toString(), thumbnailSide, thumbnailSide);
        // The id comes from the title alone, so two entries need different titles.
        entries << QJsonObject{{"Id", idOf("hot " + entry["title"].toString())},
                               {"Title", entry["title"]},
                               {"Content", entry["text"]},
                               {"Label", "热门应用"},
                               {"LinkUrl", pageCalled(world, entry["page"].toString("wrc:/SetMobile/Index"))},
                               {"PhotoUrl", picture},
                               {"SmPhotoUrl", picture},
                               {"Source", entry["source"].toInt(told["source"].toInt())}};
    }
    return entries;
}

QJsonObject factsOf(World &world, const QJsonValue &told)
{
    // The app's members come first and the post's are added to them. An unknown app key adds none,
    // and the post is still made.
    QJsonObject facts = squareAppFacts(world, told["app"].toString("own"));
    facts["Source"] = told["source"].toInt(pictureTextSource);
    facts["Content"] = withPages(world, told["text"].toString());
    facts["Label"] = told["label"].toString();
    addPhotos(world, facts, told["photos"].toArray());
    if (told["link"].isObject()) facts["Data"] = linkText(world, told["link"]);
    if (told["hot"].isArray()) facts["HotData"] = hotEntries(world, told);
    return facts;
}

// Comments and praises follow their post evenly, until the beginning.
Post givenPost(World &world, const QJsonValue &told, int number, qint64 beginning)
{
    // The number is the post's place in the file, and its id is made from it. New posts therefore
    // belong at the end: one put in between would shift the ids after it, and kept responses and
    // removals would no longer meet their posts.
    const QString name = u"square post %1"_s.arg(number);
    Post post{idOf(name), personIdOf(told["by"].toString()), beginning - told["minutes"].toInt() * minute,
              factsOf(world, told)};
    const auto response = [&](const QString &kind, const QJsonValue &by, qsizetype place) {
        constexpr int mostResponses = 20;
        // Twenty responses have to fit between the post and the beginning. For a post 10 minutes
        // old the step is 600000 / 20 = 30000 ms, so its third response comes 90 seconds after it;
        // from 20 minutes on the step is a full minute. A post told without minutes has step 0,
        // and its responses share its time.
        const qint64 step = std::min(minute, (beginning - post.time) / mostResponses);
        return Response{idOf(u"%1 %2 %3"_s.arg(name, kind).arg(place)),
                        personIdOf(by.toString()),
                        post.time + (place + 1) * step,
                        {},
                        post.userId};
    };
    // The size before appending is the place, so praises and comments are each counted from 0, and
    // the kind in the name keeps their ids apart.
    for (const QJsonValue by : told["praises"].toArray())
        post.praises << response("praise", by, post.praises.size());
    for (const QJsonValue comment : told["comments"].toArray()) {
        // A comment is a pair of who and what. The text is set afterwards, since a response is
        // made without one.
        post.comments << response("comment", comment[0], post.comments.size());
        post.comments.last().text = comment[1].toString();
    }
    return post;
}

} // namespace

QJsonObject squareAppFacts(const World &world, const QString &key)
{
    // Read once and kept while the program runs, so a change to the apps in the file shows only
    // after a restart.
    static const QJsonValue apps = contentFile("square/square")["apps"];
    const QJsonValue app = apps[key];
    if (!app.isObject()) return {};
    return {{"AppId", app["id"]},
            {"AppName", app["name"]},
            {"AppType", 1},
            {"AppDownloadUrl", pageCalled(world, app["page"].toString())}};
}

QJsonObject squareAppFactsOfId(const World &world, const QString &id, const QString &name)
{
    if (id.isEmpty()) return squareAppFacts(world, "own");
    // Compares JSON values, so an app's id must be a text in the content file; a number would not
    // match.
    for (const QString &key : contentFile("square/square")["apps"].toObject().keys())
        if (const QJsonObject known = squareAppFacts(world, key); known["AppId"] == id) return known;
    return {{"AppId", id}, {"AppName", name}};
}

QList<Post> givenPosts(World &world)
{
    const qint64 beginning = world.the<Content>().beginning().toMSecsSinceEpoch();
    QList<Post> posts;
    for (const QJsonValue told : contentFile("square/posts").toArray())
        posts << givenPost(world, told, int(posts.size()), beginning);
    return posts;
}

} // namespace platform
