/*
 * Answers the app's questions about its service scenes: which there are, who works in them and who
 * will serve a customer. askedScene finds the scene of a call, and personOnDuty chooses between
 * the agent and the writers who stand in for him, by who is connected at that moment. No
 * assignment is stored: a customer comes back to the same writer because the call itself names
 * that writer.
 */
#include "platform/accounts/People.h"
#include "platform/chat/ChatReplies.h"
#include "platform/chat/Directory.h"
#include "platform/push/PushService.h"

#include <algorithm>

namespace platform {

namespace {

// standIns passes over the first writer and takes the next two, those at 1 and 2, or fewer if the
// list is shorter.
constexpr int writersOnDuty = 2;

// The scene of the call; the app's first one when it names none that the app has.
ServiceScene askedScene(const Call &call)
{
    // Held in a variable because found points into it; the scene is copied out on return. The
    // fallback needs a list with at least one scene.
    const QList<ServiceScene> scenes = serviceScenes(call.text("appId"));
    const auto found = std::ranges::find(scenes, call.text("sceneId"), &ServiceScene::id);
    return found == scenes.end() ? scenes.first() : *found;
}

QJsonObject sceneUser(const World &world, const ServiceScene &scene, const Person &person)
{
    // Stays null for anybody but the agent; reading a member of it then gives an empty text, so
    // the same lines below serve for both.
    const QJsonValue title =
        person.id == serviceAgentId(world) ? contentFile("chat/directory")["agent"] : QJsonValue();
    return {{"SceneId", scene.id},
            {"UserId", person.id},
            {"UserName", person.name()},
            {"UserIcon", textOrNull(photoOf(world, person))},
            {"Position", textOrNull(title["position"].toString())},
            {"DisplayName", textOrNull(title["displayName"].toString())}};
}

// The writers who stand in for the agent.
QList<Person> standIns() { return writers().mid(1, writersOnDuty); }

Reply scenesOfApp(const Call &call)
{
    QJsonArray list;
    for (const ServiceScene &scene : serviceScenes(call.text("appId")))
        list << QJsonObject{{"Id", scene.id}, {"Name", scene.name}};
    return chatContent(list);
}

// All of them fit on the first page.
Reply usersOfScene(const Call &call)
{
    QJsonArray list;
    if (call.number("index") > 0) return chatContent(list);
    const ServiceScene scene = askedScene(call);
    list << sceneUser(call.world, scene, personOf(call.world, serviceAgentId(call.world)));
    for (const Person &writer : standIns()) list << sceneUser(call.world, scene, writer);
    return chatContent(list);
}

Reply agentState(const Call &call)
{
    // Anyone but the agent gets an empty array; the agent gets an array with himself as its one
    // entry.
    if (call.user() != serviceAgentId(call.world)) return chatContent(QJsonArray());
    return chatContent(
        QJsonArray{sceneUser(call.world, askedScene(call), personOf(call.world, call.user()))});
}

// The agent while his phone is there; else the writer who served the customer before, or the first one.
Person personOnDuty(const Call &call)
{
    const QString agent = serviceAgentId(call.world);
    if (call.userId != agent && call.world.push.users().contains(agent.toUtf8()))
        return personOf(call.world, agent);
    const QList<Person> others = standIns();
    const auto former = std::ranges::find(others, call.text("EmployeeId"), &Person::id);
    return former == others.end() ? others.first() : *former;
}

Reply assignAgent(const Call &call)
{
    const ServiceScene scene = askedScene(call);
    const Person person = personOnDuty(call);
    return chatContent(QJsonObject{{"SceneId", scene.id},
                                   {"SceneName", scene.name},
                                   {"UserId", person.id},
                                   {"UserName", person.name()},
                                   {"UserIcon", textOrNull(photoOf(call.world, person))},
                                   {"WelcomeString", scene.welcome}});
}

Reply assignAdvertiser(const Call &call)
{
    // The same choice as for a scene, but the reply has nothing except the person's id.
    return chatContent(QJsonObject{{"UserId", personOnDuty(call).id}});
}

const Registration sceneServices("chat", [](Theme &theme) {
    theme.onOpen("GetScenes", scenesOfApp);
    theme.on("GetSceneUser", usersOfScene);
    theme.on("GetSceneUsersByIndex", usersOfScene);
    theme.on("GetSceneUserInfo", agentState);
    theme.on("AssignAppServiceUser", assignAgent);
    theme.on("AssignServiceUser", assignAdvertiser);
});

} // namespace

} // namespace platform
