#pragma once

#include "PaidContent.h"

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

struct AdNews;

// One headline of a column's banner: a news item, or an advertisement shown as one.
struct HotSpot : PaidContent
{
    Q_GADGET
    QML_VALUE_TYPE(hotSpotRecord)
    Q_PROPERTY(QString imageUrl MEMBER imageUrl)
    Q_PROPERTY(QString newsId MEMBER newsId)
    Q_PROPERTY(QString newsUrl MEMBER newsUrl)
    Q_PROPERTY(QString aDId MEMBER aDId)
    Q_PROPERTY(QString content MEMBER content)
    Q_PROPERTY(QString newsTitle MEMBER newsTitle)
    Q_PROPERTY(QString hotSpotPhoto MEMBER hotSpotPhoto)
    Q_PROPERTY(QString URL MEMBER URL)
    Q_PROPERTY(bool isAds MEMBER isAds)
    Q_PROPERTY(QString IsPublicAd MEMBER IsPublicAd)
    Q_PROPERTY(QString picMinMore MEMBER picMinMore)

public:
    HotSpot() = default;
    explicit HotSpot(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static HotSpot from(const QJsonValue &value)
    {
        return value.isObject() ? HotSpot(value.toObject()) : HotSpot();
    }
    explicit HotSpot(const AdNews &advertisement);
    bool operator==(const HotSpot &) const = default;

    QString imageUrl;
    QString newsId;
    QString newsUrl;
    QString aDId;
    QString content;
    QString newsTitle;
    QString hotSpotPhoto; // the banner picture
    QString URL;
    bool isAds = false;
    QString IsPublicAd;
    QString picMinMore;
};
