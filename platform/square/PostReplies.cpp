/*
 * Turns posts, comments and praises into the JSON that the services send. signedBy adds the person
 * and the time to an object; postReply uses it on the post's facts, and praiseReply on the facts
 * of the app from which the response came. A comment is answered as a praise with a text added, so
 * a change to praiseReply reaches both.
 */
#include "platform/square/PostReplies.h"

#include "platform/accounts/People.h"

#include <QRegularExpression>

namespace platform {

namespace {

// Who wrote and when. Somebody without a name keeps the one that the object has, if any.
QJsonObject signedBy(World &world, QJsonObject object, const QString &userId, qint64 time)
{
    world.the<Accounts>(); // settles the ready accounts with their profiles
    const Person person = personOf(world, userId);
    object["UserId"] = userId;
    // A shared post has a "UserName" among its facts, which is shown here if its user is nobody
    // known by name.
    object["UserName"] = person.name().isEmpty() ? object.value("UserName").toString() : person.name();
    object["UserIcon"] = photoOf(world, person);
    object["SubTime"] = dateText(QDateTime::fromMSecsSinceEpoch(time));
    return object;
}

QJsonObject postReply(World &world, const Post &post, qsizetype mostComments)
{
    QJsonArray comments, praises, topics;
    // The comments are oldest first, so the newest are at the end and keep their order: of seven,
    // a list has the third to the seventh. last must not be asked for more than there are, hence
    // the min.
    for (const Response &comment : post.comments.last(std::min(mostComments, post.comments.size())))
        comments << commentReply(world, post, comment);
    for (const Response &praise : post.praises) praises << praiseReply(world, post, praise);
    for (const QString &topic : topicsIn(post.facts["Content"].toString()))
        topics << QJsonObject{{"id", idOf("topic " + topic)}, {"Topic", topic}};

    // Starts from a copy of the facts, so the members set afterwards win over facts of the same
    // name.
    QJsonObject reply = signedBy(world, post.facts, post.userId, post.time);
    reply["Id"] = post.id;
    reply["Comment"] = comments;
    reply["hasMoreComment"] = comments.size() < post.comments.size();
    reply["Support"] = praises;
    reply["Topic"] = topics;
    return reply;
}

} // namespace

QJsonArray listedPosts(World &world, const QList<Post> &posts)
{
    constexpr qsizetype listedComments = 5;
    QJsonArray list;
    for (const Post &post : posts) list << postReply(world, post, listedComments);
    return list;
}

QJsonObject wholePost(World &world, const Post &post) { return postReply(world, post, post.comments.size()); }

QJsonObject praiseReply(World &world, const Post &post, const Response &praise)
{
    QJsonObject reply = signedBy(world, squareAppFactsOfId(world, praise.appId), praise.userId, praise.time);
    reply["Id"] = praise.id;
    reply["KQSInfoId"] = post.id;
    reply["CometUserId"] = praise.toUserId;
    return reply;
}

QJsonObject commentReply(World &world, const Post &post, const Response &comment)
{
    QJsonObject reply = praiseReply(world, post, comment);
    reply["CometContent"] = comment.text;
    reply["CometAudio"] = "";
    return reply;
}

QStringList topicsIn(const QString &text)
{
    // The closing sign is used up by its match: "#a#b#c#" gives "#a#" and "#c#", but not "#b#". An
    // empty "##" is no topic, and a repeated one is listed again.
    static const QRegularExpression tag("#[^#]+#");
    QStringList topics;
    for (auto matches = tag.globalMatch(text); matches.hasNext();) topics << matches.next().captured();
    return topics;
}

} // namespace platform
