/*
 * Runs one column page from the kept items to the newest ones and on to older pages. Refreshes and
 * older pages both go through ask() and takePage(); a refresh replaces the items, is stored and
 * clears the column's mark, while an older page is added to the list in memory. m_isFresh tells
 * whether the items still need a refresh on appearing, and m_refreshes lets a late older page be
 * recognised.
 */
#include "ColumnPage.h"

#include <QJsonArray>
#include <QJsonObject>
#include <core/database/DatabaseOperation.h>
#include <core/records/ColumnLayout.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/screens/OnDisplay.h>
#include <news/pager/ChangedItems.h>
#include <news/pager/ColumnMarks.h>

namespace {

// Needs the column with the new items already in it, since synchronise() reads their change times.
void store(const Part &column)
{
    DatabaseOperation::insertNews(column.arrDefaultNews, column.partId);
    DatabaseOperation::insertHotSpot(column.arrHotSpot, column.partId);
    ChangedItems::synchronise(column);
}

// The date from which the next page goes on. Pinned items are older than their place says.
QString cursor(const QList<News> &items)
{
    // Searches from the end for an item that is not pinned: after 10:00, 09:00 and a pinned 07:00
    // the cursor is 09:00. An empty or fully pinned list gives a null string, which ask() takes as
    // a request for the newest page.
    const auto last =
        std::find_if(items.rbegin(), items.rend(), [](const News &item) { return !item.onTop; });
    return last == items.rend() ? QString() : last->createdDate;
}

} // namespace

ColumnPage::ColumnPage(const QString &viewFile, const Part &column, QObject *parent)
    : NewsListPage(viewFile, Origin::Pushed, parent), m_column(column)
{
    setTitle(column.partName);
    tableView()->createHeaderView();
    // Advertisements arrive on their own, so each arrival builds the rows and the banner again.
    connect(&m_advertisements, &ColumnAdvertisements::changed, this, &ColumnPage::showItems);
}

void ColumnPage::setColumn(const Part &column)
{
    // The new record replaces the column's facts, but the items and headlines on show are carried
    // over, so the list does not change under the reader.
    const Part former = std::exchange(m_column, column);
    m_column.arrDefaultNews = former.arrDefaultNews;
    m_column.arrHotSpot = former.arrHotSpot;
    setTitle(column.partName);
}

void ColumnPage::setBarsHeight(double height)
{
    if (std::exchange(m_barsHeight, height) != height) Q_EMIT barsHeightChanged();
}

QString ColumnPage::navTitle() const
{
    return m_column.partName.isNull() ? NewsListPage::navTitle() : m_column.partName;
}

void ColumnPage::viewDidLoad()
{
    // Items that came with the column are newer than the database's, so they are not overwritten.
    if (items().isEmpty()) {
        m_column.arrDefaultNews = DatabaseOperation::allNewsWithPartId(m_column.partId);
        m_column.arrHotSpot = DatabaseOperation::allHotSpotWithPartId(m_column.partId);
    }
    showItems();
    m_advertisements.ask();
    // A page that only peeks in during a swipe must not say that its column is empty.
    if (items().isEmpty()) tableView()->startReloading();
}

void ColumnPage::viewWillAppear()
{
    NewsListPage::viewWillAppear();
    // Kept items are on show by now; they are refreshed each time the page appears until a refresh
    // or an older page has arrived.
    if (!m_isFresh) tableView()->startReloading();
}

void ColumnPage::loadAgainIfFailed()
{
    if (!m_isFresh && tableView()->hasFailed()) tableView()->startReloading();
}

void ColumnPage::showItems()
{
    rowsChanged();
    m_banner.show(m_advertisements.among(m_column.arrHotSpot));
    // Without items there is nothing to go on from, so the foot for older pages waits.
    if (!items().isEmpty()) tableView()->createFootView();
}

void ColumnPage::ask(const QString &before, QObject *receiver, NetEngine::Callback answer) const
{
    // A null date asks for the newest items with newOrOld 0; a date asks for those before it with
    // 1.
    const NetEngine::PageQuery query{.partId = m_column.partId,
                                     .parentId = m_column.parentId,
                                     .dateTime = before,
                                     .modifyTime = UserControl::partModifiedtime(m_column.partId),
                                     .count = News::pageSize,
                                     .newOrOld = before.isNull() ? 0 : 1};
    const auto arrived = [answer = std::move(answer)](BSAPIResponse response) {
        // An unreadable list becomes a failure here, so the callers need to look at retCode alone.
        if (News::areBlank(response.jsonResponse[u"NewsInfoDTOs"])) response.fail(BSAPIResponse::Unreadable);
        answer(response);
    };
    auto *client = NetEngine::sharedInstance();
    if (ColumnLayout::isPictorial(m_column))
        client->v3newsQueryParts(query, m_column.orderStatus, receiver, arrived);
    else
        client->v2newsQueryParts(query, receiver, arrived);
}

void ColumnPage::getNewData()
{
    // Counted when the request goes out, not when it is answered, so an older page already under
    // way is outdated at once.
    ++m_refreshes;
    // The answer is kept for its column even when its page is gone by then.
    const auto answered = [page = QPointer(this), column = m_column](const BSAPIResponse &response) mutable {
        if (page) return page->refreshArrived(response);
        if (response.retCode != BSAPIResponse::Success) return;
        column.updatePartNewsWithDictionay(response.jsonResponse.toObject(), true);
        store(column);
    };
    // The engine is the receiver in place of the page, since a receiver that is gone would take
    // the answer with it. The guarded pointer then tells whether the page still exists.
    ask({}, NetEngine::sharedInstance(), answered);
}

void ColumnPage::loadMoreData()
{
    // If this request leaves at count 3 and a refresh raises it to 4, the answer is dropped. Here
    // the page itself is the receiver, as an older page is of no use without its list.
    ask(cursor(items()), this, [this, refreshes = m_refreshes](const BSAPIResponse &response) {
        if (refreshes != m_refreshes) return; // its place in the new list is unknown
        if (response.retCode != BSAPIResponse::Success) return failed(response, true);
        m_isFresh = true; // nothing is replaced behind the reader's back any more
        takePage(response, false);
    });
}

// The order matters on success: takePage() puts the new items into m_column before store() writes
// it, and the mark goes once they are on show.
void ColumnPage::refreshArrived(const BSAPIResponse &response)
{
    // Kept items are an answer, too: nobody is bothered unless he asked, or has nothing to read.
    if (response.retCode != BSAPIResponse::Success)
        return failed(response, tableView()->isHeaderOpen() || items().isEmpty());
    m_isFresh = true;
    UserControl::updateLastUpdateTime(Clock::now());
    takePage(response, true);
    store(m_column);
    ColumnMarks::clear(m_column.partId);
    Q_EMIT refreshed();
}

void ColumnPage::takePage(const BSAPIResponse &response, bool replaceOld)
{
    const QJsonObject page = response.jsonResponse.toObject();
    // Read before the update, to compare with the cursor afterwards.
    const QString before = replaceOld ? QString() : cursor(items());
    m_column.updatePartNewsWithDictionay(page, replaceOld);
    const bool isFull = page[u"NewsInfoDTOs"].toArray().size() >= News::pageSize;
    // More is offered if the page was full and the cursor moved. A full older page that leaves it
    // at 09:00 would be asked for again and again, so paging ends there.
    tableView()->setIsHaveMoreData(isFull && cursor(items()) != before);
    showItems();
    tableView()->finishReloadingData();
    if (!page[u"Data"].toArray().isEmpty()) Q_EMIT columnsOutdated();
}

void ColumnPage::failed(const BSAPIResponse &response, bool tell)
{
    // Comes first and in any case: the list must stop waiting even when nobody is told, and
    // loadAgainIfFailed() looks for this failure.
    tableView()->finishReloadingData(false);
    if (tell && isOnDisplay(this)) Toasts::displayHudError(response.complaint());
}

void ColumnPage::openHeadline(const HotSpot &headline)
{
    if (headline.isAds) return m_advertisements.open(headline);
    // The list knows more about an item than its headline does: its kind, for one.
    const auto listed = std::find_if(items().begin(), items().end(),
                                     [&](const News &item) { return item.newsId == headline.newsId; });
    // A headline whose item is not in the list is opened with what the headline itself knows.
    open(NewsRow(listed == items().end() ? News(headline) : *listed));
}
