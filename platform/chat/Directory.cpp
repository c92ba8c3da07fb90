/*
 * Turns the chat's content file into scenes, topic groups and the agent's account id for the rest
 * of the chat code. Ids are not written in the content but made by idOf from names, so lookups by
 * id depend on the same text giving the same id at every call. Scenes are made anew at each call,
 * while the topic groups are built once and shared.
 */
#include "platform/chat/Directory.h"

#include "platform/accounts/Accounts.h"
#include "platform/server/Resources.h"
#include "platform/server/Values.h"
#include "platform/server/World.h"

#include <QJsonArray>

namespace platform {

namespace {

QJsonValue directory() { return contentFile("chat/directory"); }

ServiceScene sceneOf(const QString &appId, const QJsonValue &written)
{
    // The app id is part of the text for the id, so scenes of the same name in two apps are told
    // apart.
    const QString name = written["name"].toString();
    return {idOf("scene " + appId + name), name, written["welcome"].toString()};
}

} // namespace

QString ownAppId() { return directory()["appId"].toString(); }

QList<ServiceScene> serviceScenes(const QString &appId)
{
    // The one scene for a foreign app is made under the id that the caller gave, so such a list
    // has exactly one entry.
    if (appId != ownAppId()) return {sceneOf(appId, directory()["otherScene"])};
    QList<ServiceScene> scenes;
    for (const QJsonValue written : directory()["scenes"].toArray()) scenes << sceneOf(appId, written);
    return scenes;
}

QString serviceAgentId(const World &world)
{
    return world.the<Accounts>().userOf(directory()["agent"]["login"].toString());
}

const QList<TopicGroup> &topicGroups()
{
    // Built at the first call and kept until the program ends, so the returned reference stays
    // valid, and content that changes later does not show here.
    static const QList<TopicGroup> all = [] {
        QList<TopicGroup> groups;
        for (const QJsonValue written : directory()["topics"].toArray()) {
            const QString name = written["name"].toString();
            groups << TopicGroup{idOf("topic " + name), name, written["picture"].toString(),
                                 written["welcome"].toString(), written["hosts"].toVariant().toStringList()};
        }
        return groups;
    }();
    return all;
}

TopicGroup topicGroup(const QString &id)
{
    for (const TopicGroup &group : topicGroups())
        if (group.id == id) return group;
    // The empty name is what GroupTalk::history goes by to tell an unknown group.
    return {};
}

QString withPortalPages(const World &world, QString text)
{
    // The text is the function's own copy. "{guide}" becomes the portal's address for "/guide";
    // other words in braces stay as they are.
    for (const QString page : {"guide", "weather"})
        text.replace('{' + page + '}', world.address("portal", '/' + page));
    return text;
}

} // namespace platform
