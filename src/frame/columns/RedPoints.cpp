/*
 * Keeps two maps in step: the number of unseen news by column, and the columns that have some by
 * first-level column. A change reads both from the user's file, alters the copy and writes both
 * back, so nothing lasts without store().
 */
#include "RedPoints.h"

#include <core/state/UserControl.h>
#include <kit/text/Values.h>

namespace {

const QString columnKey = u"PartId"_s, firstKey = u"FirstPartId"_s;

struct Points
{
    QVariantMap news;    // how many, by column
    QVariantMap columns; // lists of columns, by first-level column
};

Points stored()
{
    const QVariantMap file = UserControl::getAddRedNoti().value_or(QVariantMap());
    return {file.value(columnKey).toMap(), file.value(firstKey).toMap()};
}

void store(const Points &points)
{
    UserControl::saveUserInfoToFile({{columnKey, points.news}, {firstKey, points.columns}});
}

} // namespace

namespace RedPoints {

void count(const QString &partId, const QString &firstPartId)
{
    Points points = stored();
    points.news[partId] = QString::number(Values::integer(points.news.value(partId)) + 1);
    QStringList columns = points.columns.value(firstPartId).toStringList();
    // A column is entered once, however many news it has. Two news for column 12 below column 3
    // leave the count "2" for 12 and the list [12] for 3.
    if (!columns.contains(partId)) columns.append(partId);
    points.columns[firstPartId] = columns;
    store(points);
}

QStringList pointedColumns()
{
    QStringList pointed;
    const QVariantMap columns = stored().columns;
    for (auto first = columns.begin(); first != columns.end(); ++first)
        if (!first->toStringList().isEmpty()) pointed.append(first.key());
    return pointed;
}

void forget(const QString &partId)
{
    Points points = stored();
    // A column without counted news changes nothing, and the file is not written.
    if (!points.news.remove(partId)) return;
    // The caller does not say which first-level column it belongs to, so the lists are all
    // searched.
    for (QVariant &below : points.columns) {
        QStringList columns = below.toStringList();
        columns.removeAll(partId);
        below = columns;
    }
    points.columns.removeIf([](const auto &first) { return first.value().toStringList().isEmpty(); });
    store(points);
}

void forgetAllBelow(const QString &firstPartId)
{
    Points points = stored();
    // Takes the list out of the copy; the file keeps it until store().
    const QStringList columns = points.columns.take(firstPartId).toStringList();
    if (columns.isEmpty()) return;
    for (const QString &column : columns) points.news.remove(column);
    store(points);
}

} // namespace RedPoints
