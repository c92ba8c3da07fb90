#pragma once

#include <QDateTime>
#include <QJsonValue>
#include <QObject>
#include <QtQmlIntegration/qqmlintegration.h>
#include <optional>

// One movement of a user's coins, in the words of its row.
struct CoinTrade
{
    Q_GADGET
    QML_VALUE_TYPE(coinTrade)
    Q_PROPERTY(QString date MEMBER date)
    Q_PROPERTY(QString time MEMBER time)
    Q_PROPERTY(QString description MEMBER description)
    Q_PROPERTY(QString gold MEMBER gold)
    Q_PROPERTY(QString otherSide MEMBER otherSide)
    Q_PROPERTY(bool spent MEMBER spent)
public:
    static CoinTrade from(const QJsonValue &record);
    bool operator==(const CoinTrade &) const = default;
    // When a record's trade took place; nothing when it does not say so.
    static std::optional<QDateTime> moment(const QJsonValue &record);

    QString date; // "02-09"
    QString time; // "08:05"
    QString description;
    QString gold; // "+15", "-30", "0"
    QString otherSide;
    bool spent = false;
};
