/*
 * Builds an item's comments anew on request from three sources: threads invented from the item's
 * number, ready ones from a content file and those in the store. commentsOn() merges them and
 * leaves out what was deleted; the lookups by id or user work on its result. Invented comments are
 * not stored, so their ids have to come out the same each time, or stored replies and deletions
 * would lose their target. The store keeps just what was written, and record() adds the remaining
 * members on reading.
 */
#include "platform/comments/Comments.h"

#include "platform/accounts/People.h"
#include "platform/news/Records.h"

#include <algorithm>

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
    // Asks whether the fact exists and not for its value, so an item can prescribe 0 and stay
    // without invented comments.
    return item.facts.contains("comments") ? item.facts["comments"].toInt() : spread(item.number * 7 + 3, 27);
}

// Most comments stand alone, some are answered; an item can prescribe its first threads.
int replyCount(const Item &item, int thread)
{
    // Has to keep as many entries as the limit passed to spread() below.
    static const int usual[] = {0, 0, 1, 0, 0, 3, 0, 0, 5, 0};
    // With "threads" as [2, 0] the first thread gets 2 replies, the second none, and from the
    // third on the usual numbers apply.
    const QJsonArray prescribed = item.facts["threads"].toArray();
    return thread < prescribed.size() ? prescribed[thread].toInt()
                                      : usual[spread(item.number * 31 + thread, 10)];
}

// The moment of entry number `place` of `count` between two moments.
QDateTime between(const QDateTime &from, const QDateTime &to, int place, int count)
{
    // Dividing by count + 1 keeps the moments off both ends: 3 entries fall on a quarter, a half
    // and three quarters of the way. The product comes first because the division drops fractions.
    return from.addMSecs(from.msecsTo(to) * (place + 1) / (count + 1));
}

// Gives an entry the full set of members that a reply carries. The photo is the person's own, else
// a picture made from the name; without a name it stays empty.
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
    // Comes after the defaults so that the entry's own values win: a stored reply keeps its
    // GrandpaId, while a comment without one stays at Content::root.
    for (auto member = entry.begin(); member != entry.end(); ++member) record[member.key()] = member.value();
    return record;
}

QJsonObject invented(const World &world, const Item &item, const QString &kind, int number,
                     const QDateTime &moment)
{
    // The user id below is made from the name in the same way as for the players who win coins, so
    // the same name means the same person in both places.
    const QString name = picked("names", number * 3 + 1);
    // The id follows from kind, item and number instead of newId(), so the next call finds this
    // comment under the same id.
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
    // toArray() gives a copy, so the longer array has to be put back. ReplyCount is kept in step
    // here, and commentCount() relies on it.
    QJsonArray replies = comment["ReplyComments"].toArray();
    replies << reply;
    comment["ReplyComments"] = replies;
    comment["ReplyCount"] = replies.size();
}

// Every third invented reply answers the one before it, the others answer the comment.
void answer(QJsonObject &comment, QJsonObject reply)
{
    const QJsonArray replies = comment["ReplyComments"].toArray();
    // With 2 replies present the third answers the second, with 5 the sixth answers the fifth;
    // otherwise the comment itself is meant.
    const QJsonObject to = replies.size() % 3 == 2 ? replies.last().toObject() : comment;
    reply["ParentId"] = to["CommentId"];
    // The comment in either case, even when a reply is answered: this keeps threads one level
    // deep.
    reply["GrandpaId"] = comment["CommentId"];
    reply["GeographicInformation"] = "";
    reply["ReplyUserId"] = to["UserId"];
    reply["ReplyUserName"] = to["UserName"];
    addReply(comment, reply);
}

// Spreads the replies evenly between the comment's own time and beginning(), which leaves them
// oldest first. The comment must therefore have its CommentTime already.
void inventReplies(const World &world, const Item &item, QJsonObject &comment, int place, int replies)
{
    const QDateTime moment = QDateTime::fromMSecsSinceEpoch(timeOf(comment)),
                    now = world.the<Content>().beginning();
    // The factor 41 keeps the numbers of neighbouring threads apart, and with them the reply ids,
    // as long as a comment has no more than 41 replies.
    for (int reply = 0; reply < replies; ++reply)
        answer(comment, invented(world, item, "replies", item.number * 970 + place * 41 + reply,
                                 between(moment, now, reply, replies)));
}

QJsonObject thread(const World &world, const Item &item, int place, int count)
{
    // Place 0 is the newest: of 4 threads it lies at four fifths of the way from the item's
    // creation to beginning(), place 3 at one fifth.
    const QDateTime now = world.the<Content>().beginning(),
                    moment = between(item.created, now, count - 1 - place, count);
    QJsonObject comment = invented(world, item, "comments", item.number * 17 + place, moment);
    inventReplies(world, item, comment, place, replyCount(item, place));
    return comment;
}

// What one ready account has written from the start.
const QJsonObject &readyComments()
{
    static const QJsonObject ready = contentFile("comments/own").toObject();
    return ready;
}

QJsonArray readyOn(const Item &item)
{
    // Found by title, so a renamed item loses its ready comments. When a title stands twice in the
    // file, the later one counts.
    static const auto byTitle = [] {
        QHash<QString, QJsonArray> all;
        for (const QJsonValue each : readyComments()["items"].toArray())
            all[each["title"].toString()] = each["comments"].toArray();
        return all;
    }();
    return byTitle.value(item.title());
}

QJsonObject readyThread(const World &world, const Item &item, const QJsonValue &ready, int place)
{
    const QString userId = world.the<Accounts>().userOf(readyComments()["login"].toString());
    // The age counts minutes back from beginning(). For a young item that could lie before its
    // creation, so the later of the two moments is taken below.
    const QDateTime moment = world.the<Content>().beginning().addSecs(-60 * ready["age"].toInteger());
    QJsonObject comment = record(world, item,
                                 {{"CommentId", idOf(u"own %1 %2"_s.arg(item.id).arg(place))},
                                  {"Content", ready["text"]},
                                  {"UserId", userId},
                                  {"UserName", personOf(world, userId).name()},
                                  {"CommentTime", dateText(std::max(moment, item.created))}});
    inventReplies(world, item, comment, place, ready["replies"].toInt());
    return comment;
}

// Those of the content files, newest first.
QList<QJsonObject> firstThreads(const World &world, const Item &item)
{
    QList<QJsonObject> comments;
    const int count = threadCount(item);
    for (int place = 0; place < count; ++place) comments << thread(world, item, place, count);
    // The places go on where the invented threads end, 12 after threads 0 to 11, so the replies
    // invented here get numbers of their own.
    for (const QJsonValue ready : readyOn(item))
        comments << readyThread(world, item, ready, int(comments.size()));
    // The ready ones were appended without regard to their time, so sorting is needed; being
    // stable, it leaves entries of the same moment in their order.
    std::ranges::stable_sort(comments, std::greater(), timeOf);
    return comments;
}

// The first comment or reply with this value; empty when there is none.
QJsonObject entryWith(const World &world, const Item &item, const QString &member, const QString &value)
{
    // Works on the merged list, so deleted entries are not found. A comment is looked at before
    // its replies, and newer comments before older ones.
    for (const QJsonValue comment : commentsOn(world, item)) {
        if (comment[member].toString() == value) return comment.toObject();
        for (const QJsonValue reply : comment["ReplyComments"].toArray())
            if (reply[member].toString() == value) return reply.toObject();
    }
    return {};
}

// A user's comment with all its replies; else each of their replies in it, with the answers to that.
QList<QJsonObject> ownIn(const QJsonObject &comment, const QString &userId)
{
    // The user's own comment is returned whole, so their replies below it do not appear a second
    // time as separate entries.
    if (comment["UserId"] == userId) return {comment};
    QList<QJsonObject> own;
    QHash<QString, qsizetype> below; // under which of them an entry stands
    for (const QJsonValue reply : comment["ReplyComments"].toArray()) {
        // An unknown parent gives own.size(), which means that the entry stands below none of the
        // user's replies. If the user's R1 is at 0, an answer R2 to it goes into own[0], and R3
        // answering R2 follows it there. This needs parents to come before their answers, as they
        // do with the oldest first.
        const qsizetype place = below.value(reply["ParentId"].toString(), own.size());
        if (place < own.size())
            addReply(own[place], reply.toObject());
        else if (reply["UserId"] == userId)
            own << reply.toObject();
        else
            continue;
        // Answers are noted as well as the user's own replies, or a chain would break after its
        // first answer.
        below[reply["CommentId"].toString()] = place;
    }
    return own;
}

} // namespace

QJsonArray commentsOn(const World &world, const Item &item)
{
    QList<QJsonObject> comments = firstThreads(world, item);
    const QJsonArray deleted = world.store.list("deletedComments", item.id);
    for (const QJsonValue written : world.store.list("comments", item.id)) {
        // Testing GrandpaId too drops the written replies of a deleted comment. Otherwise they
        // would find no parent once it is gone.
        if (deleted.contains(written["CommentId"]) || deleted.contains(written["GrandpaId"])) continue;
        const QJsonObject entry = record(world, item, written.toObject());
        // An entry whose GrandpaId matches no comment goes to the front as a comment of its own.
        // Stored entries are in the order of writing, so the newest ends up first.
        const auto parent = std::find_if(comments.begin(), comments.end(), [&](const QJsonObject &comment) {
            return comment["CommentId"] == entry["GrandpaId"];
        });
        if (parent == comments.end())
            comments.prepend(entry);
        else
            addReply(*parent, entry);
    }
    QJsonArray all;
    // Invented and ready comments are left out here, together with the replies inside them.
    for (const QJsonObject &comment : comments)
        if (!deleted.contains(comment["CommentId"])) all << comment;
    return all;
}

// Every row of every list asks this: the comments are made only where some were deleted.
int commentCount(const World &world, const Item &item)
{
    int count = 0;
    if (!world.store.list("deletedComments", item.id).isEmpty()) {
        for (const QJsonValue comment : commentsOn(world, item)) count += 1 + comment["ReplyCount"].toInt();
        return count;
    }
    // Adds up the numbers from which firstThreads() builds, so a change there needs the same one
    // here. Two threads with 1 and 0 replies and one stored entry make 2 + 1 + 1 = 4; a stored
    // entry counts as one, be it comment or reply.
    for (int thread = 0; thread < threadCount(item); ++thread) count += 1 + replyCount(item, thread);
    for (const QJsonValue ready : readyOn(item)) count += 1 + ready["replies"].toInt();
    return count + int(world.store.list("comments", item.id).size());
}

qint64 timeOf(const QJsonObject &entry) { return dateNumber(entry["CommentTime"].toString()); }

QString threadOf(const World &world, const Item &item, const QString &commentId)
{
    const QJsonObject entry = entryWith(world, item, "CommentId", commentId);
    // An entry at Content::root is itself the top comment. For an unknown id the object is empty,
    // and so is the result.
    return entry["GrandpaId"] == Content::root ? commentId : entry["GrandpaId"].toString();
}

QString commenterName(const World &world, const Item &item, const QString &userId)
{
    return entryWith(world, item, "UserId", userId).value("UserName").toString();
}

QList<QJsonObject> commentsBy(const World &world, const Item &item, const QString &userId)
{
    // Spares building the comments of items where there are just invented ones. commentedBy() asks
    // this for every item.
    if (readyOn(item).isEmpty() && world.store.list("comments", item.id).isEmpty()) return {};
    QList<QJsonObject> own;
    for (const QJsonValue comment : commentsOn(world, item)) own << ownIn(comment.toObject(), userId);
    // A reply can be newer than the comment above it, so the order of the threads does not
    // suffice.
    std::ranges::stable_sort(own, std::greater(), timeOf);
    return own;
}

void deleteComment(World &world, const Item &item, const QString &commentId)
{
    // Just the id is noted and the stored text stays, which also lets comments from the content
    // files be deleted.
    world.store.put("deletedComments", item.id, world.store.list("deletedComments", item.id) << commentId);
}

QJsonObject addComment(World &world, const Item &item, const QJsonObject &written)
{
    QJsonObject entry = written;
    // Id and time are set after copying, so values that the caller passed for them do not count.
    entry["CommentId"] = newId();
    entry["CommentTime"] = dateText(QDateTime::currentDateTime());
    QJsonArray all = world.store.list("comments", item.id);
    // Appending keeps the order of writing, on which commentsOn() relies.
    all << entry;
    world.store.put("comments", item.id, all);
    QJsonObject added = record(world, item, entry);
    // Counted after the entry was put into the store, so that the new one is included.
    added["CommentCount"] = commentCount(world, item);
    return added;
}

} // namespace platform
