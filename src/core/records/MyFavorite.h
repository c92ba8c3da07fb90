/*
 * Describes one favourite article as a plain value that QML can read and that survives between
 * visits as a map. It is filled from the service through from(), or from storage through
 * fromArchive(). A new field needs its member and property here, a line in the JSON constructor,
 * and one in eachField to be kept.
 */
#pragma once

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// One article among the reader's favourites.
struct MyFavorite
{
    Q_GADGET
    QML_VALUE_TYPE(myFavoriteRecord)
    Q_PROPERTY(QString content MEMBER content)
    Q_PROPERTY(QString errorMsg MEMBER errorMsg)
    Q_PROPERTY(QString newsId MEMBER newsId)
    Q_PROPERTY(int commentCount MEMBER commentCount)
    Q_PROPERTY(int praisesCount MEMBER praisesCount)
    Q_PROPERTY(int viewCount MEMBER viewCount)
    Q_PROPERTY(QString favoriteDate MEMBER favoriteDate)
    Q_PROPERTY(QString createdDate MEMBER createdDate)
    Q_PROPERTY(int favoriteCount MEMBER favoriteCount)
    Q_PROPERTY(bool isSuccess MEMBER isSuccess)
    Q_PROPERTY(int forwardsCount MEMBER forwardsCount)
    Q_PROPERTY(QString paperName MEMBER paperName)
    Q_PROPERTY(QString partName MEMBER partName)
    Q_PROPERTY(int status MEMBER status)
    Q_PROPERTY(bool onTop MEMBER onTop)
    Q_PROPERTY(QString favTitle MEMBER favTitle)
    Q_PROPERTY(QString newsPhoto MEMBER newsPhoto)
    Q_PROPERTY(QString newsUrl MEMBER newsUrl)
    Q_PROPERTY(QString modifiedOn MEMBER modifiedOn)

public:
    MyFavorite() = default;
    explicit MyFavorite(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static MyFavorite from(const QJsonValue &value)
    {
        // A caller that must tell a blank record from a real one has to look at the fields, for
        // instance at newsId.
        return value.isObject() ? MyFavorite(value.toObject()) : MyFavorite();
    }
    // The form in which favourites are kept between visits; what is missing there stays unset.
    QVariantMap archived() const;
    // Undoes archived(): the fields written there come back under the same keys.
    static MyFavorite fromArchive(const QVariantMap &values);
    // Compares all fields, counts and dates included, so one article fetched twice can differ;
    // newsId is what tells whether it is the same article.
    bool operator==(const MyFavorite &) const = default;

    QString content;
    // Like isSuccess, part of the reply that is archived along with the article.
    QString errorMsg;
    QString newsId;
    int commentCount = 0;
    int praisesCount = 0;
    int viewCount = 0;
    QString favoriteDate;
    QString createdDate;
    int favoriteCount = 0;
    bool isSuccess = false;
    int forwardsCount = 0;
    QString paperName;
    QString partName;
    int status = 0;
    // A flag here, whereas News keeps its onTop as a number.
    bool onTop = false;
    // Filled from the service's "Title", but archived as "favTitle".
    QString favTitle;
    QString newsPhoto;
    QString newsUrl;
    QString modifiedOn;
};
