/*
 * Shows a column from the database first and from the network after that. viewDidLoad() reads the
 * kept items and starts a reload; refreshArrived() and nextPageArrived() both pass a good answer
 * through takePage(), which changes m_column and redraws. The rows are built from m_column, so
 * rowsChanged() has to follow a change of its items. m_refreshes ties a request for older items to
 * the list it was made for.
 */
#include "ColumnPage.h"

#include "ChangedItems.h"
#include "ColumnMarks.h"
#include "ItemOpening.h"

#include <QJsonArray>
#include <QJsonObject>
#include <core/DatabaseOperation.h>
#include <core/InAppBrowser.h>
#include <core/NetEngine.h>
#include <core/Toasts.h>
#include <core/UserControl.h>
#include <kit/NotificationCenter.h>

namespace {

constexpr int pageSize = 20, columnBanner = 1;

void store(const Part &column)
{
    DatabaseOperation::insertNews(column.arrDefaultNews, column.partId);
    DatabaseOperation::insertHotSpot(column.arrHotSpot, column.partId);
}

} // namespace

ColumnPage::ColumnPage(const QString &viewFile, const Part &column, QObject *parent)
    : BaseTableViewController(viewFile, parent), m_column(column)
{
    setTitle(column.partName);
    tableView()->createHeaderView();
    NotificationCenter::instance().observe(QStringLiteral("UpdataTableList"), this,
                                           [this](const Notification &) { rowsChanged(); });
}

void ColumnPage::setColumn(const Part &column)
{
    // The items of the new record are dropped for those already held; the other fields change.
    const Part former = std::exchange(m_column, column);
    m_column.arrDefaultNews = former.arrDefaultNews;
    m_column.arrHotSpot = former.arrHotSpot;
}

void ColumnPage::viewDidLoad()
{
    m_column.arrDefaultNews = DatabaseOperation::allNewsWithPartId(m_column.partId);
    m_column.arrHotSpot = DatabaseOperation::allHotSpotWithPartId(m_column.partId);
    showItems();
    tableView()->startReloading();
    askForAdvertisements();
}

void ColumnPage::viewWillAppear()
{
    rowsChanged(); // times go on
    // The mark stays until a refresh succeeds, so a failed one is tried again at the next
    // appearance.
    if (ColumnMarks::has(m_column.partId)) tableView()->startReloading();
}

void ColumnPage::rowsChanged() { m_rows.replace(NewsRow::of(items())); }

void ColumnPage::showItems()
{
    rowsChanged();
    showHeadlines();
    // loadMoreData() takes the last item, so an empty column gets no foot view.
    if (!items().isEmpty()) tableView()->createFootView();
}

void ColumnPage::ask(const QString &before, QObject *receiver,
                     std::function<void(const BSAPIResponse &)> answer)
{
    // A null date asks for the newest items with newOrOld 0; the date of the last item asks for
    // older ones with 1. An empty string that is not null would count as a date.
    const NetEngine::PageQuery query{.partId = m_column.partId,
                                     .dateTime = before,
                                     .count = pageSize,
                                     .newOrOld = before.isNull() ? 0 : 1};
    auto *client = NetEngine::sharedInstance();
    const int layout = m_column.orderStatus;
    if (layout == 2 || layout == 3)
        client->v3newsQueryParts(query, layout, receiver, std::move(answer));
    else
        client->v2newsQueryParts(query, receiver, std::move(answer));
}

void ColumnPage::getNewData()
{
    ++m_refreshes;
    // The answer is kept for its column even when its page is gone by then.
    const auto answered = [page = QPointer(this), column = m_column](const BSAPIResponse &response) mutable {
        // QPointer turns null when the page is deleted. A living page takes the answer itself,
        // into m_column as it is now and not into the copy made at the request.
        if (page) return page->refreshArrived(response);
        if (response.retCode != BSAPIResponse::Success) return;
        column.updatePartNewsWithDictionay(response.jsonResponse.toObject(), true);
        store(column);
    };
    // The engine is the receiver because the answer has to outlive the page.
    ask({}, NetEngine::sharedInstance(), answered);
}

void ColumnPage::loadMoreData()
{
    // A refresh that began in the meantime makes this page's place in the list unknown.
    ask(items().last().createdDate, this, [this, refreshes = m_refreshes](const BSAPIResponse &response) {
        // Asked with m_refreshes at 3 and answered at 4, the page is dropped; it would be appended
        // to a list that it does not continue.
        if (refreshes == m_refreshes) nextPageArrived(response);
    });
}

void ColumnPage::refreshArrived(const BSAPIResponse &response)
{
    // Read before finishReloadingData() ends the loading. A failure is told only when the header
    // shows that a refresh is running.
    const bool pulled = tableView()->header()->state() == EGORefreshTableHeaderView::Loading;
    if (response.retCode != BSAPIResponse::Success) return failed(response, pulled);
    takePage(response, true);
    UserControl::updateLastUpdateTime(Clock::now());
    tableView()->finishReloadingData();
    store(m_column);
    ColumnMarks::clear(m_column.partId, m_column.parentId);
    ChangedItems::synchronise(m_column);
    Q_EMIT refreshed();
}

void ColumnPage::nextPageArrived(const BSAPIResponse &response)
{
    if (response.retCode != BSAPIResponse::Success) return failed(response, true);
    takePage(response, false);
    tableView()->finishReloadingData();
}

void ColumnPage::takePage(const BSAPIResponse &response, bool replaceOld)
{
    const QJsonObject page = response.jsonResponse.toObject();
    m_column.updatePartNewsWithDictionay(page, replaceOld);
    // A full page suggests that more follow: 20 items leave the list open, 19 end it.
    tableView()->setIsHaveMoreData(page[QStringLiteral("NewsInfoDTOs")].toArray().size() >= pageSize);
    showItems();
    if (!page[QStringLiteral("Data")].toArray().isEmpty()) Q_EMIT columnsOutdated();
}

void ColumnPage::failed(const BSAPIResponse &response, bool tell)
{
    tableView()->finishReloadingData(false);
    if (tell) Toasts::displayHudError(response.errMsg);
}

void ColumnPage::showHeadlines()
{
    // This is a copy, so the advertisements do not get into m_column and from there into the hot
    // spots that store() writes.
    QList<HotSpot> headlines = m_column.arrHotSpot;
    if (Doors::open().advertisements)
        for (const AdNews &advertisement : DatabaseOperation::adNewsWithType(columnBanner))
            headlines.append(HotSpot(advertisement));
    m_banner.show(headlines);
}

void ColumnPage::askForAdvertisements()
{
    const auto arrived = [this](const QList<AdNews> &advertisements) {
        // Stored first, since showHeadlines() reads the advertisements from the database and not
        // from this answer.
        DatabaseOperation::insertAdNews(advertisements, columnBanner);
        showHeadlines();
    };
    Doors::pass(Doors::open().advertisements, QString::number(columnBanner), this, arrived);
}

void ColumnPage::open(int row) { openNews(items().at(row)); }

void ColumnPage::openHeadline(int index)
{
    const HotSpot &headline = m_banner.at(index);
    if (headline.isAds)
        ZVCommonLinkViewController::present(headline.URL, headline.newsTitle);
    else
        openNews(News(headline));
}

void ColumnPage::openNews(const News &news)
{
    // Made at the first opening and used again for later ones; as a child of this page it is
    // deleted with it.
    if (!m_contentWebView) m_contentWebView = new WebPage(this);
    ItemOpening::open(
        {.news = news, .navTitle = m_column.partName, .contentWebView = m_contentWebView, .opener = this},
        this);
    // The opening may have marked the item as read, which its row has to show.
    rowsChanged();
}

void ColumnPage::play(int row) { ItemOpening::play(items().at(row)); }
