#pragma once

#include <QJsonObject>
#include <QtQmlIntegration/qqmlintegration.h>

// One row of the ranking, ready to show.
struct RankingRow
{
    Q_GADGET
    QML_VALUE_TYPE(rankingRow)
    Q_PROPERTY(QString totals MEMBER totals)
    Q_PROPERTY(QString rank MEMBER rank)
    Q_PROPERTY(QString user MEMBER user)
    Q_PROPERTY(QString coin MEMBER coin)
    Q_PROPERTY(QString trend MEMBER trend)
    Q_PROPERTY(bool isHead MEMBER isHead)
    Q_PROPERTY(bool isOwn MEMBER isOwn)
public:
    // The platform's totals, from the summary's whole reply.
    static RankingRow head(const QJsonObject &dicOfUser);
    // The reader's own place, from the same.
    static RankingRow own(const QJsonObject &dicOfUser, const QString &nameString);
    // Anybody else's, under a masked name.
    static RankingRow from(const QJsonValue &entry);
    bool operator==(const RankingRow &) const = default;

    QString totals; // of the head only, which has nothing else
    QString rank;
    QString user;
    QString coin;
    QString trend; // the picture for it
    bool isHead = false;
    bool isOwn = false;
};
