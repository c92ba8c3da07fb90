#pragma once

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// One attachment of an article.
struct Attachment
{
    Q_GADGET
    QML_VALUE_TYPE(attachmentRecord)
    Q_PROPERTY(QString linkAddress MEMBER linkAddress)
    Q_PROPERTY(int status MEMBER status)
    Q_PROPERTY(QString newsId MEMBER newsId)
    Q_PROPERTY(QString fileName MEMBER fileName)

public:
    Attachment() = default;
    explicit Attachment(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static Attachment from(const QJsonValue &value)
    {
        return value.isObject() ? Attachment(value.toObject()) : Attachment();
    }
    bool operator==(const Attachment &) const = default;

    QString linkAddress;
    int status = 0;
    QString newsId;
    QString fileName;
};
