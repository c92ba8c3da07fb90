#pragma once

#include <QVariant>
#include <core/records/MyFavorite.h>
#include <kit/Clock.h>

// A favourite in its list; the first of a day stands below that day's name.
struct FavouriteRow
{
    Q_GADGET
    QML_VALUE_TYPE(favouriteRow)
    Q_PROPERTY(MyFavorite favourite MEMBER favourite)
    Q_PROPERTY(bool opensDay MEMBER opensDay)
    Q_PROPERTY(QString day MEMBER day)
public:
    bool operator==(const FavouriteRow &) const = default;

    MyFavorite favourite;
    bool opensDay = false;
    QString day = {}; // empty for a date that cannot be read
};

// Favourites grouped by the calendar day on which they were collected. No day is empty.
class FavouriteDays
{
public:
    // Days stand in the order of their first favourites, and favourites keep theirs within a day.
    static FavouriteDays putInOrder(const QList<MyFavorite> &favourites, const QDateTime &now = Clock::now());
    // Anything else than what `archived` gave counts as nothing.
    static FavouriteDays fromArchive(const QVariant &archive);
    QVariant archived() const;

    bool isEmpty() const { return m_days.isEmpty(); }
    FavouriteDays without(const QString &newsId) const;
    QList<FavouriteRow> rows(const QDateTime &now = Clock::now()) const;

private:
    void add(const QList<MyFavorite> &day);

    QList<QList<MyFavorite>> m_days;
};
