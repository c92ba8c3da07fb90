// The groups' history and hosts, and those that a reader keeps among his contacts.
#include "platform/accounts/People.h"
#include "platform/chat/ChatReplies.h"
#include "platform/chat/Directory.h"
#include "platform/chat/GroupTalk.h"
#include "platform/push/PushService.h"

namespace platform {

namespace {

// The key is the user's id, the value an array of {cId, cName}.
const char contactGroupsTable[] = "contactGroups";

// An id that the group never had is read as none.
Reply olderTalk(const Call &call)
{
    const QJsonArray talk = call.the<GroupTalk>().history(call.text("squareId"));
    // The page ends just before the message that the app names, and is filled backwards from
    // there. With five messages and the id of the fourth, end stops at 3, and a pageCount of 2
    // gives the messages at 2 and 1, the newer first. If no id matches, end is 5 and the page
    // starts with the newest.
    qsizetype end = 0;
    while (end < talk.size() && talk[end]["MsgId"].toString() != call.text("msgId")) ++end;
    QJsonArray page;
    while (end > 0 && page.size() < call.number("pageCount")) page << talk[--end];
    // When nothing older is left, the reply holds null instead of an empty array.
    return chatContent(page.isEmpty() ? QJsonValue() : page);
}

Reply hostsOfGroup(const Call &call)
{
    // An unknown id gives a group without hosts, so the reply is an empty list.
    const QStringList names = topicGroup(call.text("id")).hosts;
    QJsonArray list;
    for (const QString &name : names) {
        const Person host = personOf(call.world, personIdOf(name));
        QJsonObject entry{{"UserId", host.id}, {"UserName", name}};
        if (name != names.last()) entry["Icon"] = photoOf(call.world, host);
        list << entry;
    }
    return chatContent(list);
}

QJsonArray contactGroupsOf(const Call &call)
{
    const QJsonValue kept = call.world.store.value(contactGroupsTable, call.userId);
    const TopicGroup &first = topicGroups().first();
    // The first topic group stands in while no array is stored for the user. Whoever has removed
    // every group has an empty array stored and gets that, so the default does not come back. The
    // content must hold at least one topic group.
    return kept.toArray({QJsonObject{{"cId", first.id}, {"cName", first.name}}});
}

Reply changeContacts(const Call &call, bool keepsGroup)
{
    // Checked before the store is touched, since the user's id is the key there.
    if (call.userId.isEmpty() || call.text("cId").isEmpty()) return refused("无法修改通讯录");
    QJsonArray groups;
    // The group is taken out in both cases. Adding then puts it at the end with the name from the
    // call, so a group added twice stands there once. As the list starts from contactGroupsOf, a
    // first change also stores the default group, unless that is the one removed.
    for (const QJsonValue group : contactGroupsOf(call))
        if (group["cId"].toString() != call.text("cId")) groups << group;
    if (keepsGroup) groups << QJsonObject{{"cId", call.text("cId")}, {"cName", call.text("cName")}};
    call.world.store.put(contactGroupsTable, call.userId, groups);
    return done();
}

const Registration groupServices("chat", [](Theme &theme) {
    theme.on("GetSquareHistoryChat", olderTalk);
    theme.on("GetTopicUsers", hostsOfGroup);
    theme.on("GetAllFromContact", [](const Call &call) { return chatContent(contactGroupsOf(call)); });
    theme.on("AddToContact", [](const Call &call) { return changeContacts(call, true); });
    theme.on("RemoveFromContact", [](const Call &call) { return changeContacts(call, false); });
    PushService *push = &theme.world.push;
    // Packets announced by this signal enter the history here, whereas GroupTalk::say calls keep
    // itself.
    QObject::connect(push, &PushService::saidInGroup, push, [&world = theme.world](const Packet &message) {
        world.the<GroupTalk>().keep(message["squareid"], message);
    });
});

} // namespace

} // namespace platform
