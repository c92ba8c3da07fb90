#include "FavouriteDays.h"

#include <core/formats/DotNetDateFormat.h>

namespace {

// 0 is today, 1 yesterday; -1 for a date that cannot be read.
qint64 dayDistance(const MyFavorite &favourite, const QDateTime &now)
{
    const auto then = DotNetDateFormat::instant(favourite.favoriteDate);
    return then ? then->date().daysTo(now.toLocalTime().date()) : -1;
}

QString dayTitle(const MyFavorite &first, const QDateTime &now)
{
    switch (dayDistance(first, now)) {
    case 0:
        return u"今天"_s;
    case 1:
        return u"昨天"_s;
    default:
        return DotNetDateFormat::dateIsInThisMonthsFromDotNetDateFormatString(first.favoriteDate, now);
    }
}

} // namespace

FavouriteDays FavouriteDays::putInOrder(const QList<MyFavorite> &favourites, const QDateTime &now)
{
    FavouriteDays days;
    QList<qint64> distances; // of the days so far
    for (const MyFavorite &favourite : favourites) {
        const qint64 distance = dayDistance(favourite, now);
        if (const qsizetype day = distances.indexOf(distance); day >= 0) {
            days.m_days[day].append(favourite);
        } else {
            distances.append(distance);
            days.add({favourite});
        }
    }
    return days;
}

FavouriteDays FavouriteDays::fromArchive(const QVariant &archive)
{
    FavouriteDays days;
    for (const QVariant &kept : archive.toList()) {
        QList<MyFavorite> day;
        for (const QVariant &favourite : kept.toList())
            if (const QVariantMap values = favourite.toMap(); !values.isEmpty())
                day.append(MyFavorite::fromArchive(values));
        days.add(day);
    }
    return days;
}

QVariant FavouriteDays::archived() const
{
    QVariantList archive;
    for (const QList<MyFavorite> &day : m_days) {
        QVariantList kept;
        for (const MyFavorite &favourite : day) kept.append(favourite.archived());
        archive.append(QVariant(kept));
    }
    return archive;
}

void FavouriteDays::add(const QList<MyFavorite> &day)
{
    if (!day.isEmpty()) m_days.append(day);
}

FavouriteDays FavouriteDays::without(const QString &newsId) const
{
    FavouriteDays rest;
    for (QList<MyFavorite> day : m_days) {
        day.removeIf([&](const MyFavorite &favourite) { return favourite.newsId == newsId; });
        rest.add(day);
    }
    return rest;
}

QList<FavouriteRow> FavouriteDays::rows(const QDateTime &now) const
{
    QList<FavouriteRow> rows;
    for (const QList<MyFavorite> &day : m_days) {
        rows.append({day.first(), true, dayTitle(day.first(), now)});
        for (const MyFavorite &favourite : day.mid(1)) rows.append({favourite});
    }
    return rows;
}
