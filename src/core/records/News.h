#pragma once

#include "PaidContent.h"

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

struct HotSpot;

// One item of a column's list: an article or a photo set.
struct News : PaidContent
{
    Q_GADGET
    QML_VALUE_TYPE(newsRecord)
    Q_PROPERTY(QString newsId MEMBER newsId)
    Q_PROPERTY(QString modifiedOn MEMBER modifiedOn)
    Q_PROPERTY(int publishMethod MEMBER publishMethod)
    Q_PROPERTY(QString newsUrl MEMBER newsUrl)
    Q_PROPERTY(QString newsPhoto MEMBER newsPhoto)
    Q_PROPERTY(QString createdDate MEMBER createdDate)
    Q_PROPERTY(QString content MEMBER content)
    Q_PROPERTY(QString newsTitle MEMBER newsTitle)
    Q_PROPERTY(int onTop MEMBER onTop)
    Q_PROPERTY(int viewCount MEMBER viewCount)
    Q_PROPERTY(int commentCount MEMBER commentCount)
    Q_PROPERTY(QJsonObject photos MEMBER photos)
    Q_PROPERTY(int picCount MEMBER picCount)
    Q_PROPERTY(int praisesCount MEMBER praisesCount)
    Q_PROPERTY(QString picMinMore MEMBER picMinMore)
    Q_PROPERTY(QString NewsState MEMBER NewsState)
    Q_PROPERTY(QString contributorId MEMBER contributorId)

public:
    static constexpr int pageSize = 20; // so many does a list ask for at a time

    News() = default;
    explicit News(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static News from(const QJsonValue &value) { return value.isObject() ? News(value.toObject()) : News(); }
    // A list with items of which none says which it is: an answer with nothing in it.
    static bool areBlank(const QJsonValue &array);
    // The article behind a headline.
    explicit News(const HotSpot &headline);
    bool operator==(const News &) const = default;

    QString newsId;
    QString modifiedOn;    // a service date, like createdDate
    int publishMethod = 0; // 0 article, 1 photo set
    QString newsUrl;
    QString newsPhoto;
    QString createdDate;
    QString content; // the summary
    QString newsTitle;
    int onTop = 0; // other than 0: pinned to the head of its column
    int viewCount = 0;
    int commentCount = 0;
    QJsonObject photos; // "PhotoAdress" is the picture of a photo set
    int picCount = 0;
    int praisesCount = 0;
    QString picMinMore; // addresses of small pictures between "|"
    QString NewsState;
    QString contributorId;
};
