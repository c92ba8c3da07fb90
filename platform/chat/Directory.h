#pragma once

#include <QList>
#include <QStringList>

// What the chat host knows from its content file: the service scenes, their agent and the topic groups.
namespace platform {

class World;

// A desk at which an app serves its customers.
struct ServiceScene
{
    QString id, name, welcome;
};

// A group that every reader of the app is in.
struct TopicGroup
{
    QString id, name, picture, welcome;
    QStringList hosts; // names of writers
};

// The id of the app that this platform serves; its own group has the same id.
QString ownAppId();
// Two for our app, one for any other.
QList<ServiceScene> serviceScenes(const QString &appId = ownAppId());
// The account that answers in every scene.
QString serviceAgentId(const World &world);
// The app lists the last one uppermost.
const QList<TopicGroup> &topicGroups();
// One without a name for any other id.
TopicGroup topicGroup(const QString &id);
// With the addresses of the platform's pages for "{guide}" and "{weather}".
QString withPortalPages(const World &world, QString text);

} // namespace platform
