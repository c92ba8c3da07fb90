#include "platform/comments/Comments.h"

#include "platform/accounts/People.h"
#include "platform/news/Records.h"

namespace platform {

namespace {

const QJsonObject &pool()
{
    static const QJsonObject texts = contentFile("comments/comments").toObject();
    return texts;
}

QString picked(const char *kind, int number)
{
    const QJsonArray texts = pool()[QLatin1String(kind)].toArray();
    return texts[spread(number, int(texts.size()))].toString();
}

int threadCount(const Item &item)
{
    return item.facts.contains("comments") ? item.facts["comments"].toInt() : spread(item.number * 7 + 3, 27);
}

// Most comments stand alone, some are answered; an item can prescribe its first threads.
int replyCount(const Item &item, int thread)
{
    static const int usual[] = {0, 0, 1, 0, 0, 3, 0, 0, 5, 0};
    const QJsonArray prescribed = item.facts["threads"].toArray();
    return thread < prescribed.size() ? prescribed[thread].toInt()
                                      : usual[spread(item.number * 31 + thread, 10)];
}

// The moment of entry number `place` of `count` between two moments.
QDateTime between(const QDateTime &from, const QDateTime &to, int place, int count)
{
    return from.addMSecs(from.msecsTo(to) * (place + 1) / (count + 1));
}

QJsonObject record(const World &world, const Item &item, const QJsonObject &entry)
{
    const QString userName = entry["UserName"].toString();
    const QString photo = photoOf(world, personOf(world, entry["UserId"].toString()));
    QJsonObject record{{"NewsId", item.id},
                       {"NewsTitle", item.title()},
                       {"Location", ""},
                       {"GeographicInformation", ""},
                       {"ParentId", Content::root},
                       {"GrandpaId", Content::root},
                       {"ParentContent", ""},
                       {"ReplyUserId", ""},
                       {"ReplyUserName", ""},
                       {"ReplyLocation", ""},
                       {"ReplyComments", QJsonArray()},
                       {"ReplyCount", 0},
                       {"PraisesCount", 0},
                       {"Error", ""},
                       {"UserPhoto", !photo.isEmpty() || userName.isEmpty()
                                         ? photo
                                         : world.picture("face-" + userName, 120, 120)}};
    for (auto member = entry.begin(); member != entry.end(); ++member) record[member.key()] = member.value();
    return record;
}

QJsonObject invented(const World &world, const Item &item, const QString &kind, int number,
                     const QDateTime &moment)
{
    const QString name = picked("names", number * 3 + 1);
    return record(world, item,
                  {{"CommentId", idOf(u"%1 %2 %3"_s.arg(kind, item.id).arg(number))},
                   {"Content", picked(kind.toLatin1().constData(), number)},
                   {"UserId", idOf("reader " + name)},
                   {"UserName", name},
                   {"PraisesCount", spread(number, 30)},
                   {"GeographicInformation", picked("places", number * 5 + 2)},
                   {"CommentTime", dateText(moment)}});
}

void addReply(QJsonObject &comment, const QJsonObject &reply)
{
    QJsonArray replies = comment["ReplyComments"].toArray();
    replies << reply;
    comment["ReplyComments"] = replies;
    comment["ReplyCount"] = replies.size();
}

// Every third invented reply answers the one before it, the others answer the comment.
void answer(QJsonObject &comment, QJsonObject reply)
{
    const QJsonArray replies = comment["ReplyComments"].toArray();
    const QJsonObject to = replies.size() % 3 == 2 ? replies.last().toObject() : comment;
    reply["ParentId"] = to["CommentId"];
    reply["GrandpaId"] = comment["CommentId"];
    reply["GeographicInformation"] = "";
    reply["ReplyUserId"] = to["UserId"];
    reply["ReplyUserName"] = to["UserName"];
    addReply(comment, reply);
}

QJsonObject thread(const World &world, const Item &item, int place, int count)
{
    const QDateTime now = world.the<Content>().beginning(),
                    moment = between(item.created, now, count - 1 - place, count);
    QJsonObject comment = invented(world, item, "comments", item.number * 17 + place, moment);
    const int replies = replyCount(item, place);
    for (int reply = 0; reply < replies; ++reply)
        answer(comment, invented(world, item, "replies", item.number * 970 + place * 41 + reply,
                                 between(moment, now, reply, replies)));
    return comment;
}

} // namespace

QJsonArray commentsOn(const World &world, const Item &item)
{
    QList<QJsonObject> comments;
    const int count = threadCount(item);
    for (int place = 0; place < count; ++place) comments << thread(world, item, place, count);
    for (const QJsonValue written : world.store.list("comments", item.id)) {
        const QJsonObject entry = record(world, item, written.toObject());
        const auto parent = std::find_if(comments.begin(), comments.end(), [&](const QJsonObject &comment) {
            return comment["CommentId"] == entry["GrandpaId"];
        });
        if (parent == comments.end())
            comments.prepend(entry);
        else
            addReply(*parent, entry);
    }
    QJsonArray all;
    for (const QJsonObject &comment : comments) all << comment;
    return all;
}

int commentCount(const World &world, const Item &item)
{
    const int threads = threadCount(item);
    int count = threads + int(world.store.list("comments", item.id).size());
    for (int thread = 0; thread < threads; ++thread) count += replyCount(item, thread);
    return count;
}

bool hasComment(const World &world, const Item &item, const QString &commentId)
{
    const QJsonArray comments = commentsOn(world, item);
    return std::any_of(comments.begin(), comments.end(),
                       [&](const QJsonValue &comment) { return comment["CommentId"] == commentId; });
}

QString commenterName(const World &world, const Item &item, const QString &userId)
{
    for (const QJsonValue comment : commentsOn(world, item)) {
        if (comment["UserId"].toString() == userId) return comment["UserName"].toString();
        for (const QJsonValue reply : comment["ReplyComments"].toArray())
            if (reply["UserId"].toString() == userId) return reply["UserName"].toString();
    }
    return {};
}

QJsonObject addComment(World &world, const Item &item, const QJsonObject &written)
{
    QJsonObject entry = written;
    entry["CommentId"] = newId();
    entry["CommentTime"] = dateText(QDateTime::currentDateTime());
    QJsonArray all = world.store.list("comments", item.id);
    all << entry;
    world.store.put("comments", item.id, all);
    QJsonObject added = record(world, item, entry);
    added["CommentCount"] = commentCount(world, item);
    return added;
}

} // namespace platform
