#include "ColumnAdvertisements.h"

#include <core/database/DatabaseOperation.h>
#include <core/doors/AdvertisingDoors.h>

namespace {

constexpr int headlinePlace = 1, streamRow = 5, wholeColumnRow = 12;

} // namespace

void ColumnAdvertisements::ask()
{
    const auto keep = [this](const QList<AdNews> &offers) {
        DatabaseOperation::insertAdNews(offers, headlinePlace);
        Q_EMIT changed();
    };
    Doors::pass(AdvertisingDoors::open().advertisements, QString::number(headlinePlace), this, keep);
    askForRow(u"22"_s, streamRow, false);
    askForRow(u"23"_s, wholeColumnRow, true);
}

void ColumnAdvertisements::askForRow(const QString &place, int row, bool wide)
{
    Doors::pass(AdvertisingDoors::open().advertisements, place, this,
                [this, row, wide](const QList<AdNews> &offers) {
                    if (offers.isEmpty()) return;
                    m_rows[row] = NewsRow(offers.first(), wide);
                    Q_EMIT changed();
                });
}

QList<HotSpot> ColumnAdvertisements::headlines() const
{
    QList<HotSpot> headlines;
    if (!AdvertisingDoors::open().advertisements) return headlines;
    for (const AdNews &offer : DatabaseOperation::adNewsWithType(headlinePlace)) headlines.emplaceBack(offer);
    return headlines;
}

QList<NewsRow> ColumnAdvertisements::between(QList<NewsRow> rows) const
{
    for (const auto &[place, row] : m_rows.asKeyValueRange())
        if (place <= rows.size()) rows.insert(place, row);
    return rows;
}
