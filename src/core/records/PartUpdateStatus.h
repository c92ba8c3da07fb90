#pragma once

#include "Part.h"

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// A change to a column's place or state.
struct PartUpdateStatus
{
    Q_GADGET
    QML_VALUE_TYPE(partUpdateStatusRecord)
    Q_PROPERTY(QString partId MEMBER partId)
    Q_PROPERTY(QString partName MEMBER partName)
    Q_PROPERTY(int orderStatus MEMBER orderStatus)
    Q_PROPERTY(int status MEMBER status)
    Q_PROPERTY(int order MEMBER order)

public:
    PartUpdateStatus() = default;
    explicit PartUpdateStatus(const QJsonObject &reply);
    // Anything but an object gives a record with nothing set.
    static PartUpdateStatus from(const QJsonValue &value)
    {
        return value.isObject() ? PartUpdateStatus(value.toObject()) : PartUpdateStatus();
    }
    Part newPartFromUpdate() const;
    bool operator==(const PartUpdateStatus &) const = default;

    QString partId;
    QString partName;
    int orderStatus = 0;
    int status = 0;
    int order = 0;
};
