#pragma once

#include "HDOrgUserInfoShortDTO.h"
#include "StoredPosts.h"

#include <QStringList>

// The posts as screens work with them. What is missing, null or of another type reads as empty. Records that
// come out of the store may hold "(null)" and "<null>": show their texts through HDCommonCore::shown.

// A comment on a post.
struct HDNoticeComment
{
    QString noticeid;        // its own id when it came from the service, the post's when it was made here
    QString noticecommentid; // of a comment that was made here
    QString userid;
    HDOrgUserInfoShortDTO userinfo;
    QString replyuid;
    HDOrgUserInfoShortDTO replyuserinfo;
    QString content, cometAudio, time, appId, isdelete, sendstate;

    static HDNoticeComment hdNoticeCommentWithDict(const QJsonObject &object);
    static HDNoticeComment hdNoticeCommentWithHDCSquareComment(const HDCSquareComment &stored);
    bool operator==(const HDNoticeComment &) const = default;
};

// A praise of a post, or the wish to give or withdraw one.
struct HDNoticePraise
{
    QString praiseid;
    QString noticeid; // the post's
    QString userid;
    HDOrgUserInfoShortDTO userinfo;
    QString cometUserId; // the post's author
    QString time, appId, appName;
    int appType = 0;
    QString issupport; // of a wish: "1" when the reader has praised the post already, else "0"
    QString issuccess;

    static HDNoticePraise hdNoticePraiseWithDict(const QJsonObject &object);
    static HDNoticePraise hdNoticePraiseWithHDCSquareSupport(const HDCSquareSupport &stored);
    bool operator==(const HDNoticePraise &) const = default;
};

// What a link post shares.
struct HDNoticeData
{
    QString appId, appName, appType, content, Id, photoURL, shareURL, smPhotoURL, title;
    QString userIcon, userId, userName;

    bool operator==(const HDNoticeData &) const = default;
};

// A topic. Posts fill `topicContent`, the list of hot topics `topic` and `count`.
struct HDHotTopic
{
    QString topicContent, topic, topicId;
    int count = 0;

    bool operator==(const HDHotTopic &) const = default;
};

// A post.
struct HDNoticeMain
{
    enum class Kind { PictureText, Link, HotEntries, HotTopic };

    QString noticeid;
    QString userid, Id; // both are the author's
    HDOrgUserInfoShortDTO userinfo;
    QString userName, userIcon, content;
    QString sendtime;              // local time in HDCommonCore::postTimeFormat; empty when it has no reading
    QString photourl, smphoto_url; // addresses with commas between them: see `addressesIn`
    QString source;                // a number: see `kind`
    QString label, appId, appName, appDownloadUrl, iosPackage;
    QString hasMoreComment; // "1" or "0"
    HDNoticeData data;
    // In the order of the service's object; out of the store, the newest first.
    QList<HDNoticeComment> comments;
    QList<HDNoticePraise> supports;
    QList<HDHotTopic> topic;
    QList<HDCHotData> hotDatas; // of a stored hot row
    double height = 0;
    QString appType, ispublic, sendstate;

    static HDNoticeMain HDNoticeMainWithDict(const QJsonObject &object);
    static HDNoticeMain HDNoticeMainWithHDCSquareMain(const HDCSquareMain &stored);
    // The addresses of such a list. A post has nine photos at most: a list without an end would bury all
    // posts below it.
    static QStringList addressesIn(const QString &photoList);
    // An address of the shared link, with plain slashes; empty for a placeholder.
    static QString strURLJSON(const QString &address);

    Kind kind() const;
    // Ids are compared whole and without regard to case; a blank one names no post.
    bool hasId(const QString &id) const;
    // The first praise by this user, if any.
    const HDNoticePraise *praiseBy(const QString &userId) const;

    bool operator==(const HDNoticeMain &) const = default;
};
