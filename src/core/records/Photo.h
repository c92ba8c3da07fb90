#pragma once

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// One picture of a photo set.
struct Photo
{
    Q_GADGET
    QML_VALUE_TYPE(photoRecord)
    Q_PROPERTY(QString photoName MEMBER photoName)
    Q_PROPERTY(QString photpDesc MEMBER photpDesc)
    Q_PROPERTY(QString PhotoUrl MEMBER PhotoUrl)
    Q_PROPERTY(float windth MEMBER windth)
    Q_PROPERTY(float height MEMBER height)

public:
    Photo() = default;
    explicit Photo(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static Photo from(const QJsonValue &value)
    {
        return value.isObject() ? Photo(value.toObject()) : Photo();
    }
    bool operator==(const Photo &) const = default;

    QString photoName;
    QString photpDesc; // the caption
    QString PhotoUrl;
    float windth = 0;
    float height = 0;
};
