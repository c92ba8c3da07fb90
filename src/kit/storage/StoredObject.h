#pragma once

#include <QVariant>
#include <functional>
#include <optional>

// One object of a store, as a plain value: a copy, which changes the store only through `change` or `update`.
struct StoredObject
{
    QString entity;
    QVariantMap attributes = {}; // texts, numbers and flags; one that was never set is absent
    qint64 owner = 0;            // the object that this one belongs to and is deleted with; 0: none
    qint64 id = 0;               // given by the store

    QVariant operator[](const QString &attribute) const { return attributes.value(attribute); }
    bool operator==(const StoredObject &) const = default;
};

// An attribute by which objects are found or sorted without looking at the others.
struct ObjectIndex
{
    enum Reach { WholeEntity, WithinOwner }; // the latter serves the queries that name an owner

    QString entity;
    QString attribute;
    Reach reach = WholeEntity;

    bool operator==(const ObjectIndex &) const = default;
};

// Which objects are wanted, and in which order.
struct ObjectQuery
{
    QString entity;
    std::optional<qint64> owner = {};
    // Attributes with the values they must have: "1" is not 1, and an invalid value asks for an absent one.
    QVariantMap equal = {};
    // For small entities only: every object has to be read to be asked.
    std::function<bool(const StoredObject &)> condition = {};
    // Texts compare as texts, numbers as numbers; objects without the attribute come before all others.
    // Equal ones stay in the order in which they were inserted.
    QString sortedBy = {};
    Qt::SortOrder order = Qt::AscendingOrder;
    std::optional<int> limit = {};
    // The limit keeps the last ones in place of the first: the newest of a conversation, oldest on top.
    bool fromEnd = false;
};

// What has become of one object since the store's last report.
struct ObjectChange
{
    enum Kind { Inserted, Changed, Removed };

    Kind kind;
    QString entity;
    qint64 id;
    qint64 owner;

    bool operator==(const ObjectChange &) const = default;
};
