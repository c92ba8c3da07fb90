/*
 * Answers a phone's questions about topic groups, people nearby and the names and photos of given
 * users. The people come from the writers and from the users registered with the push service, and
 * each is turned into JSON by nearPerson. Distances are made up here and not measured. Nothing is
 * stored, so each request is answered from the present state.
 */
#include "platform/accounts/People.h"
#include "platform/chat/ChatReplies.h"
#include "platform/chat/Directory.h"
#include "platform/push/PushService.h"

#include <iterator>

namespace platform {

namespace {

// In metres, and in no order: the phone sorts them.
constexpr int writersDistances[] = {320, 1600, 45, 4800, 860, 12, 2300, 7400};
// Registered users get 1 to 900 metres: a hash with the remainder 50 gives 51, and 0 cannot occur.
constexpr int farthestPhone = 900;

Reply topics(const Call &call)
{
    QJsonArray list;
    for (const TopicGroup &group : topicGroups())
        list << QJsonObject{{"id", group.id},
                            {"name", group.name},
                            {"icon", call.world.picture(group.picture, 160, 160)},
                            {"appId", call.text("appId")},
                            {"wel", group.welcome},
                            {"host", 1}};
    return chatContent(list);
}

// Writers answer from any app.
QJsonObject nearPerson(const Call &call, const Person &person, int metres)
{
    const int sex = person.facts["sex"].toInt();
    // A person without an app at the push service is shown under the app of whoever asks.
    const QString app = call.world.push.appOf(person.id.toUtf8());
    return {{"uId", person.id},
            {"uName", textOrNull(person.name())},
            {"uIcon", textOrNull(photoOf(call.world, person))},
            {"uSex", textOrNull(sex == 1   ? "女"
                                : sex == 2 ? "男"
                                           : "")},
            {"dis", metres},
            {"appId", app.isEmpty() ? call.text("appId") : app}};
}

// Who asks is among them, as every registered phone is.
Reply peopleNearby(const Call &call)
{
    QJsonArray list;
    // The list holds only writers so far, so its size is the index of the next one. A ninth writer
    // would get the first distance, 320, again. This loop has to stay ahead of the other.
    for (const Person &writer : writers())
        list << nearPerson(call, writer, writersDistances[list.size() % std::size(writersDistances)]);
    // The distance hangs on the user's id, so somebody does not jump about between requests while
    // the platform runs.
    for (const QByteArray &user : call.world.push.users())
        list << nearPerson(call, personOf(call.world, user), 1 + int(qHash(user) % farthestPhone));
    return chatContent(list);
}

Reply namesAndPhotos(const Call &call)
{
    QJsonArray list;
    for (const QJsonValue id : call.members.value("userIds").toArray()) {
        const Person person = personOf(call.world, id.toString());
        list << QJsonObject{{"userName", person.name().isEmpty() ? "匿名用户" : person.name()},
                            {"userIconPath", textOrNull(photoOf(call.world, person))}};
    }
    // A bare list, without the "Content" around it that the other two answers have.
    return list;
}

const Registration contactServices("chat", [](Theme &theme) {
    theme.on("GetAllFromTopic", topics);
    theme.on("GetOnlineUserCrossApp", peopleNearby);
    theme.on("GetAppUserInfos", namesAndPhotos);
});

} // namespace

} // namespace platform
