/*
 * Fills a list of news from the database first and from the server after that. Both refresh() and
 * loadMore() go through ask(), and arrived() merges the answer into the column, from which the
 * rows are then replaced. The loading flag lets one request run at a time.
 */
#include "CenterNewsViewController.h"

#include <QJsonObject>
#include <core/DatabaseOperation.h>
#include <core/NetEngine.h>
#include <core/Toasts.h>
#include <kit/NavigationController.h>
#include <kit/UserDefaults.h>

CenterNewsViewController::CenterNewsViewController(const Part &column, QObject *parent)
    : ViewController(QStringLiteral("News/News/CenterNewsView.qml"), parent), m_column(column)
{
    setTitle(column.partName);
}

void CenterNewsViewController::viewDidLoad()
{
    m_column.arrDefaultNews = DatabaseOperation::allNewsWithPartId(m_column.partId);
    m_news.replace(m_column.arrDefaultNews);
    refresh();
}

void CenterNewsViewController::refresh() { ask({}); }

void CenterNewsViewController::loadMore()
{
    // Without rows there is no last date to go on from, so the first page is asked for.
    if (!m_news.count()) return refresh();
    ask(m_news.records().last().createdDate);
}

void CenterNewsViewController::ask(const QString &before)
{
    if (m_loading) return;
    setLoading(true);
    // The {} from refresh() becomes a null string and means the newest page; a date means the
    // items after the last row.
    const bool fresh = before.isNull();
    const NetEngine::PageQuery query{
        .partId = m_column.partId, .dateTime = before, .newOrOld = fresh ? 0 : 1};
    NetEngine::sharedInstance()->v2newsQueryParts(
        query, this, [this, fresh](const BSAPIResponse &response) { arrived(response, fresh); });
}

void CenterNewsViewController::arrived(const BSAPIResponse &response, bool replaceOld)
{
    // Cleared before the result is looked at, so that a failure does not block the next request.
    // The rows stay as they are then.
    setLoading(false);
    if (response.retCode != BSAPIResponse::Success) return Toasts::displayHudError(response.errMsg);
    m_column.updatePartNewsWithDictionay(response.jsonResponse.toObject(), replaceOld);
    m_news.replace(m_column.arrDefaultNews);
    // Only a first page is stored; older items that were added by loadMore() are not written here.
    if (replaceOld) DatabaseOperation::insertNews(m_column.arrDefaultNews, m_column.partId);
}

void CenterNewsViewController::setLoading(bool loading)
{
    if (std::exchange(m_loading, loading) != loading) Q_EMIT loadingChanged();
}

void CenterNewsViewController::open(int row)
{
    const News news = m_news.at(row);
    UserDefaults::standard().set(QStringLiteral("KeyDetail") + news.newsId, QStringLiteral("1"));
    const Reading reading{.news = news, .navTitle = m_column.partName, .opener = this};
    navigationController()->push(Doors::screen(Doors::open().article, news.newsTitle, reading));
}
