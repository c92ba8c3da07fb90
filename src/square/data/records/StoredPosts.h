#pragma once

#include <QJsonObject>
#include <QList>
#include <QString>
#include <QVariantMap>

// What the post store keeps, as copies. A text that came with a reply stands in its text form: "(null)" where
// the key was absent, "<null>" for a null. `from` reads the service's object; `attributes` and
// `withAttributes` lead into the store and out of it.

// A comment on a stored post.
struct HDCSquareComment
{
    QString commentId, kQSInfoId, userId, userName, userIcon, cometUserId, cometContent, cometAudio, subTime;
    QString appId, isoPackage, androidPackage, appName, appDownloadUrl, androidUrl, iosUrl, modifiedOn;
    int appType = 0, invalid = 0;

    static HDCSquareComment from(const QJsonObject &object);
    static HDCSquareComment withAttributes(const QVariantMap &attributes);
    QVariantMap attributes() const;
    bool operator==(const HDCSquareComment &) const = default;
};

// A praise of a stored post.
struct HDCSquareSupport
{
    QString supportId, kQSInfoId, userId, userName, userIcon, cometUserId, subTime;
    QString appId, appName, isoPackage, androidPackage, androidUrl, iosUrl, modifiedOn;
    int appType = 0, invalid = 0;

    static HDCSquareSupport from(const QJsonObject &object);
    static HDCSquareSupport withAttributes(const QVariantMap &attributes);
    QVariantMap attributes() const;
    bool operator==(const HDCSquareSupport &) const = default;
};

// An entry of a hot row.
struct HDCHotData
{
    static constexpr int directSale = 17; // the source of the manufacturer's own entry

    QString hotId, title, content, label, linkUrl, photoUrl, smPhotoUrl, appId, subTime;
    int source = 0, level = 0, diplayModel = 0;

    static HDCHotData from(const QJsonObject &object);
    static HDCHotData withAttributes(const QVariantMap &attributes);
    QVariantMap attributes() const;
    bool operator==(const HDCHotData &) const = default;
};

// A stored post with all that belongs to it, each in the order in which it came.
struct HDCSquareMain
{
    QString mainId, userId, userName, userIcon, content, subTime, photoUrl, smPhotoUrl, label, data;
    QString appId, appName, appDownloadUrl, isoPackage, androidPackage;
    int appType = 0, source = 0, hasMoreComment = 0;
    bool squareTag = false;  // it stands in the public square
    bool privateTag = false; // it stands in this app's forum
    QList<HDCSquareComment> comments;
    QList<HDCSquareSupport> supports;
    QList<HDCHotData> hotDatas;

    static HDCSquareMain from(const QJsonObject &object);
    // These two leave out the tags and the lists.
    static HDCSquareMain withAttributes(const QVariantMap &attributes);
    QVariantMap attributes() const;
    bool operator==(const HDCSquareMain &) const = default;
};
