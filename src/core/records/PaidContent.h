#pragma once

#include <QJsonArray>
#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// Who reads an item free and what it costs the others. Free items have neither groups nor prices.
struct PaidContent
{
    Q_GADGET
    QML_ANONYMOUS
    Q_PROPERTY(QString glods MEMBER glods)
    Q_PROPERTY(QString GroupId MEMBER GroupId)
    Q_PROPERTY(QJsonArray AuthorityGroup MEMBER AuthorityGroup)
    Q_PROPERTY(QJsonObject glodsArrDic MEMBER glodsArrDic)
    Q_PROPERTY(bool isPaid READ isPaid)

public:
    PaidContent() = default;
    explicit PaidContent(const QJsonObject &reply);
    bool isPaid() const { return !glodsArrDic.isEmpty() || !AuthorityGroup.isEmpty(); }
    bool operator==(const PaidContent &) const = default;

    QString glods; // the first price, for the group GroupId
    QString GroupId;
    QJsonArray AuthorityGroup; // the groups that read it free
    QJsonObject glodsArrDic;   // from each group's id to its price in gold coins, both texts
};
