#pragma once

#include <QString>
#include <QVariant>

// The four records of the chat's store. Each is a copy: keep its `id`, and change it through SMCoreDataUtile.
// A null text is an attribute that is not set. Times are seconds since 1970 as text, and compare as texts.

// One conversation of one reader: with a person, a group, a service desk or the system; or an assistant,
// which stands for many.
struct SMEncUser
{
    // One of ChatKinds. The `userId` tells nothing about it: a stranger signs with any.
    bool is(QLatin1StringView kind) const { return userType == kind; }
    bool isGroup() const;
    // Whether a person or an agent is at its other end.
    bool isWithPerson() const;
    // Each desk of an app has a scene of its own.
    bool isAtServiceDesk() const;
    // One without a time is in no list.
    bool isListed() const { return !chatTime.isEmpty(); }
    bool isPinned() const { return !positionLat.isEmpty(); }
    // The order of the lists: the latest pin on top, then the newest.
    bool ranksAbove(const SMEncUser &other) const;
    // Its key in UnreadCounters::conversations(); the second with another owner in it.
    QString unreadKey() const { return unreadKeyOf(chatUserId); }
    QString unreadKeyOf(const QString &owner) const;
    // The user default that tells whether the reader has left this group.
    QString quitKey() const { return userId + chatUserId; }
    bool operator==(const SMEncUser &) const = default;

    qint64 id = 0;
    QString userId;     // the person, the agent, the group, or one of ChatKinds
    QString chatUserId; // the reader it belongs to
    QString sceneType;
    QString userAppId;
    QString userType; // one of ChatKinds; unset for a person
    QString userName;
    QString userPhoto;
    QString chatTime;
    QString lastChatContent;
    QString positionLat;  // when it was pinned
    QString userPosition; // a person's distance in metres. For groups, this and the next three: GroupStates
    QString userSex;
    QString positonLong;
    QString tradeImage;
    qint64 host = 0; // of a topic group
};

// One message of an SMEncUser.
struct SMEncChat
{
    bool operator==(const SMEncChat &) const = default;

    qint64 id = 0;
    qint64 user = 0; // its conversation
    QString chatTime;
    QString msgType; // see MessageMarks
    QString msgContent;
    QString msgGuid;
    QString senderid;
    QString receiverid;     // on a service desk's trade card: the goods
    bool resultTag = false; // sent, or received
    QString chatIsAd;       // of a voice: whether it was heard
    QString chatSendEr;
    QString tradeImage;     // the goods' picture; in groups the sender's photo
    QString tradeUrl;       // the goods' page; in groups the sender's name
    QString content;        // the mentions, as JSON
    QString groupPhotoIcon; // the sender's photo at a service desk
    bool isText = false;    // words, even when they begin like a picture or a voice
};

// The conversation about one advertisement, or the notice of one red packet.
struct SMEncAdv
{
    bool isListed() const { return !chatTime.isEmpty(); }
    // Its key in UnreadCounters::advertisements().
    QString unreadKey() const;
    // What ChatMarkers::chatAdUserId holds while it is open.
    QString marker() const { return userId + chatSceneType; }
    bool operator==(const SMEncAdv &) const = default;

    qint64 id = 0;
    QString userId;     // the advertisement, or the red packet
    QString chatUserId; // the reader it belongs to, or ChatOwner::guest
    QString chatSceneType;
    QString userFromAppId;
    QString userName;
    QString userPhoto;
    QString chatRevId; // who wrote last
    QString chatTime;
    QString chatLastContent;
};

// One message of an SMEncAdv.
struct SMEncAdvChat
{
    bool operator==(const SMEncAdvChat &) const = default;

    qint64 id = 0;
    qint64 adv = 0; // its conversation
    QString chatTime;
    QString msgType;
    QString msgContent;
    QString msgGuid;
    QString senderid;
    QString receiverid;
    bool resultTag = false;
    QString chatImageAddress;
    QString chatImage; // Base64; unset until the picture at that address has been loaded
    QString chatUrl;
    QString chatIsAd; // the sender's photo; of a voice: whether it was heard
    QString isRead;
    bool isText = false;
};
