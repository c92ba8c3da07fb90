#pragma once

#include <QJsonArray>
#include <QObject>
#include <functional>
#include <optional>

// What one of the chat's services answered.
struct ChatReply
{
    // Undefined when the reply is no object, has none or is a refusal, which is not the same as null.
    QJsonValue content() const { return isRefusal() ? QJsonValue::Undefined : json[u"Content"]; }
    // "IsSuccess" is there, and says no.
    bool isRefusal() const;
    // So many of the content's records as were asked for, or as anybody looks through, without those that
    // lack their id. None when it is no list, or one of nothing but blanks: that is no answer, and what is
    // known stays. Null is an empty list.
    std::optional<QJsonArray> records(QStringView idName, qsizetype most = 2'000) const;

    bool succeeded = false;                  // the service answered, whatever it said
    QJsonValue json = QJsonValue::Undefined; // also for a reply that is no JSON
};

// The calls of the chat, each for the present reader. One answers once and later, unless its context is gone.
namespace ChatServices {

using Answer = std::function<void(const ChatReply &)>;

// Content: the scenes of an app's service desk, for `SceneListModel::from`.
void scenes(const QString &appId, const QString &subId, QObject *context, Answer answer);
// Content: the agents, for `ServiceUser::from`. Of a scene; of an app's first scene; the reader as an agent.
void sceneUsers(const QString &appId, const QString &sceneId, QObject *context, Answer answer);
void sceneUsersByIndex(const QString &appId, QObject *context, Answer answer);
void ownAgentState(QObject *context, Answer answer);
// Content: the one agent who is to serve the reader, if possible the former one.
void assignServiceUser(const QString &appId, const QString &sceneId, const QString &formerAgent,
                       QObject *context, Answer answer);
// Content: the agent of an advertisement, likewise.
void assignAdvertisementAgent(const QString &advertisementId, const QString &formerAgent, QObject *context,
                              Answer answer);

// Content: this app's topic groups; the groups among the reader's contacts.
void topicGroups(QObject *context, Answer answer);
void contactGroups(QObject *context, Answer answer);
// "IsSuccess". A group of another app has no app id.
void addGroupToContacts(const QString &groupId, const QString &name, const QString &groupAppId,
                        QObject *context, Answer answer);
void removeGroupFromContacts(const QString &groupId, QObject *context, Answer answer);
// Content: so many messages before that one, the newest first; null when there are none.
void groupHistory(const QString &groupId, const QString &before, int count, QObject *context, Answer answer);
// Content: its hosts.
void groupHosts(const QString &groupId, QObject *context, Answer answer);
// Content: who is online near the phone's last known position. It also asks for the position anew.
void nearbyPeople(QObject *context, Answer answer);

// A bare list with the reader's name and photo.
void ownProfile(QObject *context, Answer answer);
// "GoldNum": the coins for having read an advertisement's message.
void coinsForAdvertisement(const QString &messageId, QObject *context, Answer answer);

} // namespace ChatServices
