/*
 * Asks for three kinds of advertisements, mixes the answers into the page's headlines and rows,
 * and reports each once it is seen. Every answer emits changed(), upon which the page builds its
 * lists again through among() and between(). Headlines are reported from glance(), rows when the
 * view calls rowIsSeen().
 */
#include "ColumnAdvertisements.h"

#include "HeadlineBanner.h"

#include <core/database/DatabaseOperation.h>
#include <core/doors/AdvertisingDoors.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>

namespace {

constexpr int streamRow = 5, wholeColumnRow = 12;
constexpr int keptHeadlines = 1; // their type in the database

} // namespace

ColumnAdvertisements::ColumnAdvertisements(const ViewController &page, const HeadlineBanner &banner)
    : m_page(page), m_banner(banner)
{
    connect(&page, &ViewController::appearedChanged, this, &ColumnAdvertisements::glance);
    connect(&banner, &HeadlineBanner::currentChanged, this, &ColumnAdvertisements::glance);
    connect(&banner, &HeadlineBanner::headlinesChanged, this, &ColumnAdvertisements::glance);
}

void ColumnAdvertisements::ask()
{
    const auto keep = [this](const QList<AdNews> &offers) {
        DatabaseOperation::insertAdNews(offers, keptHeadlines);
        m_headlines = offers;
        // New offers count as unseen, even those with an id that was reported before.
        m_seenHeadlines.clear();
        Q_EMIT changed();
    };
    AdvertisingDoors::open().advertisements(AdType::carousel, this, keep);
    askForRow(AdType::stream, streamRow, false);
    askForRow(AdType::wholeColumn, wholeColumnRow, true);
}

void ColumnAdvertisements::askForRow(const QString &place, int usualRow, bool wide)
{
    const auto insert = [=, this](const QList<AdNews> &offers) {
        if (offers.isEmpty()) return;
        // With 8 rows in reach the stream row goes to 8 and the wide one stays at 12; with 20 they
        // go to 20 and 27. A taken place moves the new row further down, so no earlier
        // advertisement is overwritten.
        int row = usualRow >= m_rowsInReach ? usualRow : m_rowsInReach + usualRow - streamRow;
        while (m_rows.contains(row)) ++row;
        m_rows[row] = NewsRow(offers.first(), place, wide);
        m_unseenRows.append(row);
        Q_EMIT changed();
    };
    AdvertisingDoors::open().advertisements(place, this, insert);
}

QList<HotSpot> ColumnAdvertisements::among(QList<HotSpot> headlines) const
{
    if (headlines.isEmpty() || !AdvertisingDoors::open().advertisements) return headlines;
    // An answer without offers still counts as an answer, so the kept ones do not come back after
    // it.
    const QList<AdNews> offers =
        m_headlines ? *m_headlines : DatabaseOperation::adNewsWithType(keptHeadlines);
    for (const AdNews &offer : offers) headlines.emplaceBack(offer);
    return headlines;
}

QList<NewsRow> ColumnAdvertisements::between(QList<NewsRow> rows) const
{
    // The map runs in ascending order, so each key is the row's final place, earlier
    // advertisements included. With places 5 and 12, ten items grow to eleven rows and the second
    // is left out; eleven items grow to twelve and it goes to the end.
    for (const auto &[place, row] : m_rows.asKeyValueRange())
        if (place <= rows.size()) rows.insert(place, row);
    return rows;
}

void ColumnAdvertisements::open(const HotSpot &headline) const
{
    // A headline carries the advertisement's id as its newsId, so the offer is put together again
    // from that and the URL.
    AdNews offer;
    offer.ADId = headline.newsId;
    offer.URL = headline.URL;
    open(AdType::carousel, offer, m_page);
}

void ColumnAdvertisements::open(const QString &place, const AdNews &offer, const ViewController &page)
{
    if (offer.URL.isEmpty()) return;
    AdvertisingDoors::open().advertisementPresenter(page.navigationController()->root());
    AdvertisingDoors::open().openAdvertisement(place, offer);
}

void ColumnAdvertisements::glance()
{
    // Removing an overlay may uncover the page, so that is a moment to look again. This runs many
    // times, and the unique connection keeps one removal from calling it more than once.
    if (PhoneWindow *window = PhoneWindow::key()) // a new page may have none yet
        connect(window->overlayList(), &ScreenList::rowsRemoved, this, &ColumnAdvertisements::glance,
                Qt::UniqueConnection);
    Q_EMIT glanceWanted();
    const HotSpot headline = m_banner.currentHeadline();
    if (!headline.isAds || m_seenHeadlines.contains(headline.newsId) || !isOnDisplay(&m_page)) return;
    m_seenHeadlines.insert(headline.newsId);
    AdvertisingDoors::open().advertisementShown(AdType::carousel, headline.newsId);
}

QList<int> ColumnAdvertisements::unseenRows() const
{
    // Nothing is offered for reporting while the page is covered; the rows stay in the list for a
    // later glance.
    return m_unseenRows.isEmpty() || isOnDisplay(&m_page) ? m_unseenRows : QList<int>();
}

void ColumnAdvertisements::rowIsSeen(int row)
{
    // removeOne() succeeds once for each row, which keeps a repeated call from reporting it again.
    if (m_unseenRows.removeOne(row))
        AdvertisingDoors::open().advertisementShown(m_rows[row].place, m_rows[row].offer.ADId);
}
