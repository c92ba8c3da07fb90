/*
 * Carries a reader's comment from the service's JSON to QML, where every data member can be read
 * as a property. The record is a plain value that contains further records of its own type for the
 * replies. Most members mirror the reply, while status belongs to the screen and is not read from
 * it.
 */
#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// One reader's comment with the replies to it.
struct Comment
{
    Q_GADGET
    QML_VALUE_TYPE(commentRecord)
    Q_PROPERTY(int replyCount MEMBER replyCount)
    Q_PROPERTY(int praisesCount MEMBER praisesCount)
    Q_PROPERTY(QString newsId MEMBER newsId)
    Q_PROPERTY(QString content MEMBER content)
    Q_PROPERTY(QString userPhoto MEMBER userPhoto)
    Q_PROPERTY(QString userId MEMBER userId)
    Q_PROPERTY(QString userName MEMBER userName)
    Q_PROPERTY(QString commentId MEMBER commentId)
    Q_PROPERTY(QString location MEMBER location)
    Q_PROPERTY(QString cmtError MEMBER cmtError)
    Q_PROPERTY(QString newsTitle MEMBER newsTitle)
    Q_PROPERTY(QString commentTime MEMBER commentTime)
    Q_PROPERTY(QString parentId MEMBER parentId)
    Q_PROPERTY(QString geographicInformation MEMBER geographicInformation)
    Q_PROPERTY(int commentCount MEMBER commentCount)
    Q_PROPERTY(QString grandpaId MEMBER grandpaId)
    Q_PROPERTY(QString parentContent MEMBER parentContent)
    Q_PROPERTY(QString replyLocation MEMBER replyLocation)
    Q_PROPERTY(QString replyUserId MEMBER replyUserId)
    Q_PROPERTY(QString replyUserName MEMBER replyUserName)
    Q_PROPERTY(QJsonArray replayDicArr MEMBER replayDicArr)
    Q_PROPERTY(bool status MEMBER status)
    Q_PROPERTY(QList<Comment> arrReplyComments MEMBER arrReplyComments)

public:
    Comment() = default;
    // Explicit, so a JSON object never turns into a Comment unnoticed; from() is the way in for a
    // value of unknown type.
    explicit Comment(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static Comment from(const QJsonValue &value)
    {
        // There is no error result: a null or a text gives a record whose commentId is empty and
        // whose counts are 0.
        return value.isObject() ? Comment(value.toObject()) : Comment();
    }
    // Takes in status and the nested replies, so the same comment folded and unfolded compares
    // unequal.
    bool operator==(const Comment &) const;

    // The service's own number, not counted from arrReplyComments, so the two can differ.
    int replyCount = 0;
    int praisesCount = 0;
    QString newsId;
    QString content;
    QString userPhoto;
    QString userId;
    QString userName;
    QString commentId;
    QString location;
    // Comes from the key "Error".
    QString cmtError;
    QString newsTitle;
    QString commentTime;
    QString parentId;
    QString geographicInformation;
    int commentCount = 0;
    QString grandpaId;
    QString parentContent;
    QString replyLocation;
    QString replyUserId;
    QString replyUserName;
    QJsonArray replayDicArr; // the replies as received
    // Starts as false for every record built from a reply, so a reload loses what was unfolded
    // unless the caller carries it over.
    bool status = false;     // whether its replies are shown unfolded
    // A list of the type within itself is possible because QList keeps its elements outside the
    // object.
    QList<Comment> arrReplyComments;
};

// The comment of the all-comments screen, which does not fold replies.
using NewComment = Comment;
