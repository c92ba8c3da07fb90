/*
 * Fetches advertisements for the news columns and hands them out. ask() sends three requests
 * through Doors: the headline offers go into the database, where headlines() reads them back,
 * while the two row offers stay in m_rows until between() puts them among the news rows.
 */
#include "ColumnAdvertisements.h"

#include <core/Doors.h>
#include <core/database/DatabaseOperation.h>

namespace {

constexpr int headlinePlace = 1, streamRow = 5, wholeColumnRow = 12;

} // namespace

void ColumnAdvertisements::ask()
{
    const auto keep = [this](const QList<AdNews> &offers) {
        DatabaseOperation::insertAdNews(offers, headlinePlace);
        Q_EMIT changed();
    };
    Doors::pass(Doors::open().advertisements, QString::number(headlinePlace), this, keep);
    askForRow(QStringLiteral("22"), streamRow, false);
    askForRow(QStringLiteral("23"), wholeColumnRow, true);
}

void ColumnAdvertisements::askForRow(const QString &place, int row, bool wide)
{
    Doors::pass(Doors::open().advertisements, place, this, [this, row, wide](const QList<AdNews> &offers) {
        // An empty answer keeps the row that an earlier one brought.
        if (offers.isEmpty()) return;
        m_rows[row] = NewsRow(offers.first(), wide);
        Q_EMIT changed();
    });
}

QList<HotSpot> ColumnAdvertisements::headlines() const
{
    QList<HotSpot> headlines;
    if (!Doors::open().advertisements) return headlines;
    for (const AdNews &offer : DatabaseOperation::adNewsWithType(headlinePlace)) headlines.emplaceBack(offer);
    return headlines;
}

QList<NewsRow> ColumnAdvertisements::between(QList<NewsRow> rows) const
{
    // A place counts the advertisements already inserted: with 11 news rows, 12 is too far until
    // the row at 5 makes them 12.
    for (const auto &[place, row] : m_rows.asKeyValueRange())
        if (place <= rows.size()) rows.insert(place, row);
    return rows;
}
