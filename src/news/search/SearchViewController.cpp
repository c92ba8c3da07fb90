/*
 * Looks for news by words and gathers the hits page by page. search() sends no request itself: it
 * empties the list and shows the refresh header, while getNewData() and loadMoreData() call ask(),
 * whose reply arrived() adds to the rows.
 */
#include "SearchViewController.h"

#include <core/doors/FrameDoors.h>
#include <core/records/Records.h>
#include <core/service/NetEngine.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>

SearchViewController::SearchViewController(QObject *parent)
    : NewsListPage(u"News/News/SearchView.qml"_s, Origin::Search, parent)
{
    setTitle(u"搜索"_s);
    // Stays empty until the first search, so that nobody reads "nothing found" before anything was
    // looked for.
    tableView()->setEmptyText({});
    tableView()->setEmptyPicture(u"search-empty"_s);
}

void SearchViewController::viewWillAppear()
{
    NewsListPage::viewWillAppear();
    FrameDoors::open().hideMainMenu(true);
}

void SearchViewController::autoSearchWithContent(const QString &tag)
{
    // Checked here because search() would answer blank words with an error notice.
    if (!tag.trimmed().isEmpty()) search(tag);
}

void SearchViewController::search(const QString &words)
{
    const QString content = words.trimmed();
    if (content.isEmpty()) return Toasts::displayHudErrorWithYHeighten(u"请输入搜索内容"_s);
    if (std::exchange(m_content, content) != content) Q_EMIT contentChanged();
    // A late reply to the old words would otherwise add its hits to the new list.
    NetEngine::sharedInstance()->cancelRequestInDelegate(this); // what was looked for before
    m_found.clear();
    rowsChanged();
    tableView()->finishReloadingData();
    tableView()->setEmptyText(u"没有找到相关新闻"_s);
    tableView()->showRefreshHeader(false);
}

void SearchViewController::ask(int page)
{
    NetEngine::sharedInstance()->searchNewsInfos(
        m_content, page, this, [this, page](const BSAPIResponse &response) { arrived(response, page); });
}

void SearchViewController::arrived(const BSAPIResponse &response, int page)
{
    // m_page stays as it is on failure, so after a failed page 3 loadMoreData() asks for page 3
    // again.
    if (response.retCode != BSAPIResponse::Success) {
        tableView()->finishReloadingData(false);
        if (isOnDisplay(this)) Toasts::displayHudErrorWithYHeighten(response.complaint());
        return;
    }
    m_page = page;
    const QList<News> hits = recordList<News>(response.jsonResponse[u"NewsInfoDTOs"], News::pageSize);
    // An item that is published meanwhile pushes the end of one page into the next.
    for (const News &hit : hits) {
        const auto isSame = [&hit](const News &item) { return item.newsId == hit.newsId; };
        if (std::none_of(m_found.cbegin(), m_found.cend(), isSame)) m_found.append(hit);
    }
    rowsChanged();
    // Counted before duplicates are dropped: a full page of items already known still means that
    // more may follow.
    tableView()->setIsHaveMoreData(hits.size() >= News::pageSize);
    tableView()->createFootView();
    tableView()->finishReloadingData();
}

void SearchViewController::back()
{
    if (m_level == Pushed)
        navigationController()->pop();
    else
        FrameDoors::open().backToHome();
}
