#pragma once

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// One advertisement.
struct AdNews
{
    Q_GADGET
    QML_VALUE_TYPE(adNewsRecord)
    Q_PROPERTY(QString imageUrl MEMBER imageUrl)
    Q_PROPERTY(QString URL MEMBER URL)
    Q_PROPERTY(QString ADId MEMBER ADId)
    Q_PROPERTY(QString content MEMBER content)
    Q_PROPERTY(QString IsPublicAd MEMBER IsPublicAd)
    Q_PROPERTY(QString Name MEMBER Name)

public:
    AdNews() = default;
    explicit AdNews(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static AdNews from(const QJsonValue &value)
    {
        return value.isObject() ? AdNews(value.toObject()) : AdNews();
    }
    bool operator==(const AdNews &) const = default;

    QString imageUrl;
    QString URL; // where a tap leads
    QString ADId;
    QString content;
    QString IsPublicAd;
    QString Name;
};
