#pragma once

#include <QJsonValue>
#include <QList>
#include <QStringList>
#include <core/formats/Money.h>
#include <optional>

struct News;

// What a reader's groups make of an item's terms.
struct ReadingRight
{
    enum Kind { None, Free, Priced };

    Kind kind = None;
    QString priceText = {}; // as the reader is told it
    Coins price = 0;
    QStringList groupIds = {}; // those of the reader's groups that have a price, in small letters
};

// Who reads an item free, and what it costs the others. Groups are the same whatever their letter case,
// people are not; an empty id is nobody's.
struct ReadingTerms
{
    struct Price
    {
        QString groupId;
        QString gold;
    };

    static ReadingTerms of(const News &item);
    // Nothing unless the reply to the price query says for certain what the terms are.
    static std::optional<ReadingTerms> fromPriceReply(const QJsonValue &reply);

    bool isFree() const { return freeGroups.isEmpty() && prices.isEmpty(); }
    // The app's owner and the item's contributor pay nothing.
    bool belongsTo(const QString &userId, const QString &ownerId) const;
    ReadingRight rightOf(const QStringList &userGroups, bool freeAtPriceZero) const;

    QStringList freeGroups;
    QList<Price> prices;
    QString contributorId = {};
};
