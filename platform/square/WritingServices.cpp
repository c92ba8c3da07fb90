// What people do on the square, and what the console lets the writers do.
#include "platform/accounts/People.h"
#include "platform/push/PushMessages.h"
#include "platform/push/PushService.h"
#include "platform/square/PostReplies.h"

#include <algorithm>

namespace platform {

namespace {

enum MessageType { Commented = 1, Praised = 2 };

qint64 now() { return QDateTime::currentMSecsSinceEpoch(); }

// Writers have no phone, and nobody is told of what he did himself.
void tellAuthor(World &world, const Post &post, QJsonObject content, MessageType type)
{
    // The author is compared with the "UserId" in the content, so whoever builds the content must
    // have put the acting user there.
    if (content["UserId"].toString() == post.userId || world.the<Accounts>().account(post.userId).isEmpty())
        return;
    content["MessageType"] = type;
    const QJsonObject message{{"Id", content["Id"]}, {"Content", content}};
    world.push.send(platformMessage("SQUARE_MSG", wrappedObject(message)), post.userId.toUtf8());
}

void comment(World &world, Post post, const Response &comment)
{
    // An id that is already among the comments means the same comment came again: nothing is
    // stored and the author is not told twice.
    if (std::ranges::count(post.comments, comment.id, &Response::id) > 0) return;
    post.comments << comment;
    world.the<Posts>().keepResponses(post);
    tellAuthor(world, post, commentReply(world, post, comment), Commented);
}

// A user's second praise takes the place of the first, and is no news to the author.
void praise(World &world, Post post, const Response &praise)
{
    // removeIf() returns how many praises it took out, so 0 means that this user had none. It has
    // to run before the new praise is appended, or it would take that one out as well.
    const bool isFirst =
        post.praises.removeIf([&](const Response &other) { return other.userId == praise.userId; }) == 0;
    post.praises << praise;
    world.the<Posts>().keepResponses(post);
    if (isFirst) tellAuthor(world, post, praiseReply(world, post, praise), Praised);
}

Post publish(World &world, const QString &userId, const QString &text, const QString &appId = {},
             const QString &photos = {}, const QString &thumbnails = {})
{
    // The app's facts come first, so that the four members set below win over any of the same
    // name.
    QJsonObject facts = squareAppFactsOfId(world, appId);
    facts["Source"] = pictureTextSource;
    facts["Content"] = text;
    facts["PhotoUrl"] = photos;
    facts["SmPhotoUrl"] = thumbnails;
    const Post post{newId(), userId, now(), facts};
    world.the<Posts>().add(post);
    return post;
}

QJsonObject accepted(const QString &id, qint64 time)
{
    return data(QJsonObject{{"Id", id}, {"SubTime", dateText(QDateTime::fromMSecsSinceEpoch(time))}});
}

// The credential says who acts, whatever the body says.
Services::Function onPost(Reply (*act)(const Call &, Post))
{
    // The account is checked before the post is looked up, so a caller without one does not learn
    // whether the post exists. The handler gets the post by value: what it changes there lasts
    // only once it is handed back to Posts.
    return [act](const Call &call) -> Reply {
        if (!call.the<Accounts>().isOfficial(call.userId)) return refused("请先登录");
        const auto post = call.the<Posts>().withId(call.text("KQSInfoId"));
        return post ? act(call, *post) : refused("这条分享已经不存在了");
    };
}

Response responseOf(const Call &call)
{
    // With an "Id" of its own, an app can repeat a comment without doubling it, since comment()
    // recognises the id. Without one, each call makes a new response.
    return {call.text("Id").isEmpty() ? newId() : call.text("Id"),
            call.userId,
            now(),
            call.text("CometContent"),
            call.text("CometUserId"),
            call.text("AppId")};
}

Reply addSupport(const Call &call, Post post)
{
    praise(call.world, post, responseOf(call));
    return done();
}

Reply deleteSupport(const Call &call, Post post)
{
    // Having no praise to take back is no error: the list is stored as it was and the answer is
    // the same.
    post.praises.removeIf([&](const Response &praise) { return praise.userId == call.userId; });
    call.the<Posts>().keepResponses(post);
    return done();
}

Reply addComment(const Call &call, Post post)
{
    const Response response = responseOf(call);
    if (response.text.isEmpty()) return refused("评论不能为空");
    // A repeated comment is dropped inside comment() and still answered as accepted under its id.
    comment(call.world, post, response);
    return accepted(response.id, response.time);
}

Reply deletePost(const Call &call, Post post)
{
    if (post.userId != call.userId) return refused("只能删除自己的分享");
    call.the<Posts>().remove(post.id);
    return done();
}

Reply addPictureText(const Call &call)
{
    if (!call.the<Accounts>().isOfficial(call.userId)) return refused("请先登录");
    // The text is trimmed for this check only; publish() gets it with its spaces. Blank text
    // passes when there is a photo.
    if (call.text("Content").trimmed().isEmpty() && call.text("PhotoUrl").isEmpty())
        return refused("请写点什么，或者选一张照片");
    const Post post = publish(call.world, call.userId, call.text("Content"), call.text("AppId"),
                              call.text("PhotoUrl"), call.text("SmPhotoUrl"));
    return accepted(post.id, post.time);
}

// On the newest post of everybody whose phone is there.
QString respondToAll(World &world, const std::function<void(const Post &)> &respond)
{
    // The list is fetched once, before the first response, so what respond stores does not alter
    // the list being searched.
    const QList<Post> posts = world.the<Posts>().all();
    int told = 0;
    for (const QByteArray &user : world.push.audience()) {
        // The search stops at the first match, so this is the newest post only as long as Posts
        // lists newer ones first. A user without a post is passed over and not counted.
        const auto newest = std::ranges::find(posts, QString::fromUtf8(user), &Post::userId);
        if (newest == posts.end()) continue;
        respond(*newest);
        ++told;
    }
    return told == 0 ? u"refused: nobody who is there has a post"_s : u"sent to %1 users"_s.arg(told);
}

QString pushComment(const Order &order)
{
    return respondToAll(order.world, [&](const Post &post) {
        // The writers take turns by the number of comments the post has: with 3 writers, a post
        // with 4 comments gets the writer at index 1, and the comment after that comes from index
        // 2. The list of writers must not be empty.
        const Person &writer = writers()[post.comments.size() % writers().size()];
        comment(order.world, post, {newId(), writer.id, now(), order.text(), post.userId});
    });
}

// By the first writer who has not praised it yet; when all have, the first does it anew.
QString pushPraise(const Order &order)
{
    return respondToAll(order.world, [&](Post post) {
        const auto fresh = std::ranges::find_if(writers(), [&](const Person &writer) {
            return std::ranges::count(post.praises, writer.id, &Response::userId) == 0;
        });
        const QString writer = (fresh == writers().end() ? writers().first() : *fresh).id;
        // When every writer has praised the post, the old praise must go here already. Otherwise
        // praise() would find it, take the new one for a second praise and not tell the author.
        // For a fresh writer this removes nothing.
        post.praises.removeIf([&](const Response &other) { return other.userId == writer; });
        praise(order.world, post, {newId(), writer, now(), {}, post.userId});
    });
}

QString writerPosts(const Order &order)
{
    // The number of posts by everybody picks the writer, so each further post moves the turn on: 7
    // posts and 3 writers give index 1, 8 posts give index 2.
    const Person &writer = writers()[order.the<Posts>().all().size() % writers().size()];
    publish(order.world, writer.id, order.text());
    return "posted by " + writer.name();
}

const Registration squareWritingServices("square", [](Theme &theme) {
    theme.on("AddSupport", onPost(addSupport));
    theme.on("DelSupport", onPost(deleteSupport));
    theme.on("AddComment", onPost(addComment));
    theme.on("DelKQSInfo", onPost(deletePost));
    theme.on("AddKQSPicText", addPictureText);
    theme.command("push square comment TEXT", "a writer comments on the newest post of whoever is there",
                  pushComment);
    theme.command("push square praise", "a writer praises it", pushPraise);
    theme.command("square post TEXT", "a writer publishes this", writerPosts);
});

} // namespace

} // namespace platform
