/*
 * Runs a text search page by page and shows the hits as rows. search() empties the old results and
 * starts a reload, getNewData() asks for page 1 under a new search number, and loadMoreData() asks
 * for the page after m_page. arrived() appends a good answer to m_found, from which the rows are
 * built.
 */
#include "SearchViewController.h"

#include "ItemOpening.h"

#include <QJsonArray>
#include <QJsonObject>
#include <core/NetEngine.h>
#include <core/Toasts.h>
#include <kit/NavigationController.h>
#include <kit/WebPage.h>

namespace {

constexpr int pageSize = 20;

} // namespace

SearchViewController::SearchViewController(QObject *parent)
    : BaseTableViewController(QStringLiteral("News/News/SearchView.qml"), parent)
{
    setTitle(QStringLiteral("搜索"));
    // Before the first answer nothing can be said to be missing; arrived() sets the text.
    tableView()->setEmptyText({});
}

void SearchViewController::autoSearchWithContent(const QString &tag)
{
    if (!tag.isEmpty()) search(tag);
}

void SearchViewController::search(const QString &words)
{
    const QString content = words.trimmed();
    // Blank input still changes the content, but returns before the old results are cleared.
    if (std::exchange(m_content, content) != content) Q_EMIT contentChanged();
    if (content.isEmpty()) return Toasts::displayHudErrorWithYHeighten(QStringLiteral("请输入搜索内容"));
    m_found.clear();
    rowsChanged();
    tableView()->removeFootView();
    tableView()->finishReloadingData(); // what was looked for before
    tableView()->startReloading();
}

void SearchViewController::getNewData()
{
    ++m_search;
    ask(1);
}

void SearchViewController::ask(int page)
{
    NetEngine::sharedInstance()->searchNewsInfos(
        m_content, page, this, [this, page, search = m_search](const BSAPIResponse &response) {
            // An answer to an earlier search is dropped, or its hits would mix with the new ones.
            if (search == m_search) arrived(response, page);
        });
}

void SearchViewController::arrived(const BSAPIResponse &response, int page)
{
    if (response.retCode != BSAPIResponse::Success) {
        tableView()->finishReloadingData(false);
        return Toasts::displayHudErrorWithYHeighten(response.errMsg);
    }
    // Set only on success: when page 2 fails, m_page stays 1 and the next request is for page 2
    // again.
    m_page = page;
    const QJsonArray items = response.jsonResponse.toObject()[QStringLiteral("NewsInfoDTOs")].toArray();
    for (const QJsonValue &item : items) m_found.append(News::from(item));
    tableView()->setIsHaveMoreData(items.size() >= pageSize);
    tableView()->setEmptyText(QStringLiteral("没有找到相关新闻"));
    if (!m_found.isEmpty()) tableView()->createFootView();
    rowsChanged();
    tableView()->finishReloadingData();
    if (page == 1) Q_EMIT found();
}

void SearchViewController::open(int row)
{
    if (!m_contentWebView) m_contentWebView = new WebPage(this);
    ItemOpening::open({.news = m_found.at(row),
                       .navTitle = QStringLiteral(""),
                       .origin = Origin::Search,
                       .contentWebView = m_contentWebView,
                       .opener = this},
                      this);
    // An item that was just read has to look read in the list.
    rowsChanged();
}

void SearchViewController::play(int row) { ItemOpening::play(m_found.at(row)); }

void SearchViewController::back() { navigationController()->pop(); }
