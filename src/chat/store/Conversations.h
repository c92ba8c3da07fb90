#pragma once

#include "ChatNames.h"
#include "ChatRecords.h"

#include <functional>
#include <optional>

// Whose conversations are meant.
namespace ChatOwner {

inline constexpr QLatin1StringView guest{"UNLOGINCHATID"};

// The session's user, anonymous or official; empty when there is none.
QString userId();
// Advertisements belong to `guest` until an official account is logged in.
QString ofAdvertisements();
// The id of this app.
QString appId();
// Who names no app uses this one.
QString appOf(const QString &named);
// What a person without a name is called.
inline QString namelessUser() { return u"手机网友"_s; }

} // namespace ChatOwner

// What tells one conversation with a person from another, whoever makes it.
struct PeerKey
{
    QString userId;
    std::optional<QString> userAppId = ChatOwner::appId(); // nothing: of whichever app
    QString sceneType = ChatScenes::standard;
    bool writes = false; // it is this person who writes now
};

// Finds and makes the present reader's conversations. Nothing here saves: the caller does, when all its
// changes are made.
namespace Conversations {

// Sets what the caller knows of a record, which is new or was found.
using Describe = std::function<void(SMEncUser &, bool isNew)>;

// A person, a scene and an app make one conversation; at a desk the app tells nothing, for an agent may
// answer as another than the desk's. Should there be more, it is the one in which the reader has written to
// that person last, even when another agent has taken it over since.
std::optional<SMEncUser> findPeer(const PeerKey &key);
// Makes the record when there is none.
SMEncUser peer(const PeerKey &key, const Describe &describe);

std::optional<SMEncUser> findGroup(const QString &groupId);
// A stored one stays as it is. A new one is not joined, sounds, vibrates, and has this `userPosition`.
SMEncUser group(const QString &groupId, const QString &name, const QString &userPosition);
// The welcome message of a group has the group's id for its own.
std::optional<SMEncChat> welcomeOf(const SMEncUser &group);

// A message has come: the conversation gets the present time and this scene.
void stamp(qint64 id, const QString &sceneId = ChatScenes::standard);
void setPreview(qint64 id, const QString &preview);
// Takes it out of the lists: its messages, its time and its pin go. A group keeps its welcome message, and
// loses its preview.
void clear(qint64 id);

} // namespace Conversations
