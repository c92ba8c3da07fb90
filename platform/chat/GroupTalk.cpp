/*
 * Makes a group's history out of two parts: the lines of the content file, dated backwards from a
 * stored moment, and the messages kept in the store since. history joins them in that order, and
 * keep appends to the second part. say puts a writer's document into a packet, keeps it and then
 * sends it. The stored moment has to be fixed before the first message is kept, which is why keep
 * asks for it first.
 */
#include "platform/chat/GroupTalk.h"

#include "platform/chat/ChatDocuments.h"
#include "platform/chat/Directory.h"
#include "platform/push/PushMessages.h"
#include "platform/push/PushService.h"

namespace platform {

namespace {

// Holds the moment under "end" and each group's messages under "of " and its id; the prefix keeps
// a group's id from meeting "end".
const char groupTalkTable[] = "groupTalk";

QJsonObject historyEntry(const QString &document, const QDateTime &moment, const QString &id)
{
    return {{"Msg", document}, {"MsgDate", dateText(moment)}, {"MsgId", id}};
}

QJsonObject membersOfLine(const World &world, const QJsonValue &line)
{
    // A picture goes before a voice, and a voice before a text. "to" counts for texts alone.
    if (line["picture"].isString()) return pictureMembers(world, line["picture"].toString());
    if (line["voice"].isString()) return voiceMembers(world, line["voice"].toString());
    const QString text = withPortalPages(world, line["text"].toString()), to = line["to"].toString();
    return to.isEmpty() ? QJsonObject{{"message", text}} : mentionMembers(personIdOf(to), to, text);
}

// An hour before anybody first read or wrote in a group, and the same for ever.
qint64 endOfGivenTalk(Store &store)
{
    constexpr int hour = 3600;
    // Written once, when no number is there yet; later calls read the same number, so the given
    // lines keep their dates.
    if (!store.value(groupTalkTable, "end").isDouble())
        store.put(groupTalkTable, "end", QDateTime::currentSecsSinceEpoch() - hour);
    return store.value(groupTalkTable, "end").toInteger();
}

QJsonArray givenTalk(World &world, const QString &groupId)
{
    constexpr int secondsApart = 170;
    const QJsonArray lines = contentFile("chat/talk").toArray();
    // Starts one step before the first line, because the loop adds the step before it uses the
    // time. With three lines the start is end - 510, and the lines get end - 340, end - 170 and
    // end.
    qint64 time = endOfGivenTalk(world.store) - lines.size() * secondsApart;
    QJsonArray talk;
    for (const QJsonValue line : lines) {
        // talk.size() is the line's index here, as the line is not yet appended. Group and index
        // make the id, so it stays the same from call to call; paging through older talk finds its
        // place by it.
        const QString id = idOf(u"talk %1 %2"_s.arg(groupId).arg(talk.size())).toUpper();
        QJsonObject document = textDocument(world, personOf(world, personIdOf(line["by"].toString())), {},
                                            membersOfLine(world, line));
        document["msgId"] = id;
        // Moves the time on and stores it in one go; the history entry below must come after this
        // to carry the same moment.
        document["date"] = time += secondsApart;
        talk << historyEntry(jsonText(document), QDateTime::fromSecsSinceEpoch(time), id);
    }
    return talk;
}

} // namespace

QJsonArray GroupTalk::history(const QString &groupId) const
{
    // An id that is neither the app's own nor a topic group's gets just what was kept for it.
    const bool hasPast = groupId == ownAppId() || !topicGroup(groupId).name.isEmpty();
    QJsonArray talk = hasPast ? givenTalk(m_world, groupId) : QJsonArray();
    for (const QJsonValue entry : m_world.store.list(groupTalkTable, "of " + groupId)) talk << entry;
    return talk;
}

void GroupTalk::keep(const QString &groupId, const Packet &message)
{
    // Called for what it stores, not for its result. If the first reading fixed the moment
    // instead, two hours after this message, the given talk would end an hour after it and no
    // longer come before it in time.
    endOfGivenTalk(m_world.store);
    QJsonArray talk = m_world.store.list(groupTalkTable, "of " + groupId);
    talk << historyEntry(textOfBody(message["msg"]), QDateTime::currentDateTime(), message["msgid"]);
    m_world.store.put(groupTalkTable, "of " + groupId, talk);
}

int GroupTalk::say(const QString &groupId, QJsonObject document)
{
    // Set before the packet is made, so that the packet carries it. For an id that is no topic
    // group the document stays as it came.
    if (const QString name = topicGroup(groupId).name; !name.isEmpty()) document["squareName"] = name;
    const Packet message = groupMessage(document);
    // Kept before it is sent, so the history has the message even if no member is reached.
    keep(groupId, message);
    return m_world.push.sendToGroup(groupId.toUtf8(), message);
}

} // namespace platform
