/*
 * Lists the articles on which the user has commented and pages through them by time. The first
 * page replaces the rows, goes into the user's cache and sets two cursors, the newest and the
 * oldest time; older pages are asked for from the oldest one and appended. Page requests wait
 * under the list itself, so that a new first page can cancel them, while deletions wait apart.
 * Which articles are expanded is remembered by id, so rows built from a later answer open again.
 */
#include "MyCommentList.h"

#include "PersonalFaces.h"
#include "PersonalServices.h"

#include <QJsonDocument>
#include <core/state/DefaultsKeys.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/Clock.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>

namespace {

constexpr int fewestRowsBeforeMore = 5;
constexpr int offlineWait = 1'500; // milliseconds

QString commentsFile() { return u"MyComment_count_5.dat"_s; }

QString timeOf(const MyCommentRow &row) { return Values::text(row.article[u"CommentTime"]); }

// The cursors lie in the shared defaults and not in the user's cache, so they are emptied when the
// list goes. An empty cursor makes loadMoreData() fall back on the last row's time.
void storeCursors(const QString &newest, const QString &oldest)
{
    UserDefaults &defaults = UserDefaults::standard();
    defaults.set(DefaultsKeys::maxCreatedTime, newest);
    defaults.set(DefaultsKeys::minCreatedTime, oldest);
    defaults.synchronize();
}

} // namespace

MyCommentList::MyCommentList(PersonalHeader *header, ViewController *page)
    : BaseTableViewController(u"News/Profile/MyCommentListView.qml"_s, page), m_header(header),
      m_opener(page, u"加载中..."_s)
{
    tableView()->createHeaderView();
    PersonalFaces::showEmpty(tableView());
    // Set before the item covers the list, so that viewWillDisappear() leaves the cursors in place
    // and paging can go on afterwards.
    connect(&m_opener, &ItemOpener::aboutToOpen, this, [this] { m_isNews = true; });
    connect(&m_opener, &ItemOpener::failed, this, qOverload<const QString &>(&Toasts::displayHudError));
}

MyCommentList::~MyCommentList()
{
    storeCursors(u""_s, u""_s); // also when its user has left meanwhile
    delete existingItem();      // before the parts that it shows
}

void MyCommentList::viewDidLoad()
{
    // With nothing kept, or nothing that parses, the document yields an empty array and the list
    // starts without rows.
    replaceRows(rowsOf(QJsonDocument::fromJson(m_cache.read(commentsFile()).toByteArray()).array()));
    if (!APIRequest::isReachable()) PersonalFaces::showOffline(tableView(), [this] { reloadCommentData(); });
}

void MyCommentList::viewWillDisappear()
{
    m_opener.cancel();
    if (!m_isNews) storeCursors(u""_s, u""_s);
}

// Signals only a real change, so the several places that end the loading may each call it.
void MyCommentList::setLoading(bool loading)
{
    if (std::exchange(m_loading, loading) != loading) Q_EMIT loadingChanged();
}

void MyCommentList::reloadCommentData()
{
    if (APIRequest::isReachable()) sendRequestNewest();
}

void MyCommentList::sendRequestNewest()
{
    PersonalFaces::showEmpty(tableView());
    setLoading(true);
    askFirstPage();
}

// Offline, the refresh that the reader began still has to be ended, which happens after the wait
// of 1.5 seconds.
void MyCommentList::getNewData() { APIRequest::isReachable() ? askFirstPage() : endUpdateLoadLater(); }

// A next page that is under way would go on from the end of the former list.
void MyCommentList::askFirstPage()
{
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    PersonalServices::queryNewestComments(this,
                                          std::bind_front(&MyCommentList::resultWithMyCommentData, this));
}

void MyCommentList::loadMoreData()
{
    if (!APIRequest::isReachable()) return endUpdateLoadLater();
    // The stored cursor is empty while only cached rows are on display, since viewDidLoad() sets
    // none; the last row's time then marks where to go on.
    QString cursor = UserDefaults::standard().text(DefaultsKeys::minCreatedTime);
    if (cursor.isEmpty() && m_rows.count() > 0) cursor = timeOf(m_rows.records().last());
    PersonalServices::queryOlderComments(cursor, this,
                                         std::bind_front(&MyCommentList::callBackMyOldCommentData, this));
}

void MyCommentList::endUpdateLoadLater()
{
    Clock::after(offlineWait, this, [this] { endUpdateLoad(); });
}

void MyCommentList::endUpdateLoad()
{
    tableView()->finishReloadingData();
    Toasts::displayHudError(u"网络中断"_s);
}

void MyCommentList::resultWithMyCommentData(const BSAPIResponse &response)
{
    // A request for older rows may have started after this one. Its answer would continue the list
    // that is being replaced here.
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    setLoading(false);
    PersonalFaces::showEmpty(tableView(), u"您还没有发表评论"_s, u"comment"_s);
    if (response.retCode != BSAPIResponse::Success) {
        tableView()->finishReloadingData(false);
        return Toasts::displayHudError(response.complaint());
    }
    UserControl::updateLastUpdateTime(Clock::now());
    // keepCursors() reads the first and the last row, so it may run only when there is at least
    // one.
    if (const auto page = pageIn(response); !page.isEmpty()) {
        replaceRows(page);
        keepRows();
        keepCursors();
        // A page with fewer rows than were asked for is the last, and gets no foot view.
        if (page.size() >= PersonalServices::rowsOfAPage) tableView()->createFootView();
    }
    tableView()->finishReloadingData();
}

void MyCommentList::callBackMyOldCommentData(const BSAPIResponse &response)
{
    tableView()->finishReloadingData();
    if (response.retCode != BSAPIResponse::Success) return Toasts::displayHudError(response.complaint());
    const auto page = pageIn(response);
    // Four rows or fewer count as the end of the list and take the foot view away; five keep it.
    page.size() < fewestRowsBeforeMore ? tableView()->removeFootView() : tableView()->createFootView();
    if (page.isEmpty()) return Toasts::displayHudError(u"无数据"_s);
    m_rows.append(page);
    keepCursors();
}

// A negative number leaves both the header and the kept count untouched.
void MyCommentList::showCount(const QJsonValue &count)
{
    const int number = Values::int32(count);
    if (number < 0) return;
    m_header->setCommentCount(number);
    m_cache.keepCount(DefaultsKeys::myCommentCount, number);
}

// No more rows than were asked for.
QList<MyCommentRow> MyCommentList::pageIn(const BSAPIResponse &response)
{
    // Reading a page also renews the comment count, in the header and in the cache, even when the
    // page has no rows.
    const QJsonValue data = response.jsonResponse[u"Data"];
    showCount(data[u"CommentCount"]);
    QJsonArray articles = data[u"NewsList"].toArray();
    while (articles.size() > PersonalServices::rowsOfAPage) articles.removeLast();
    return rowsOf(articles);
}

// Each row takes its state from m_expanded, so an article that was open before a refresh is built
// open again. Elements that are not objects are skipped.
QList<MyCommentRow> MyCommentList::rowsOf(const QJsonArray &articles) const
{
    QList<MyCommentRow> rows;
    for (const QJsonValue article : articles)
        if (article.isObject())
            rows.append(
                MyCommentRow::of(article.toObject(), m_expanded.contains(Values::text(article[u"NewsId"]))));
    return rows;
}

void MyCommentList::replaceRows(const QList<MyCommentRow> &rows)
{
    // The distances belong to the former arrangement of rows. The expanded ids stay, as they hold
    // for any arrangement.
    m_distances.clear();
    m_rows.replace(rows);
}

// Keeps the articles as the platform told them; heights and places are worked out anew by rowsOf()
// when they are read back.
void MyCommentList::keepRows() const
{
    QJsonArray articles;
    for (const MyCommentRow &row : m_rows.records()) articles.append(row.article);
    m_cache.write(commentsFile(), QJsonDocument(articles).toJson(QJsonDocument::Compact));
}

// A row without a time leaves the cursor where it was.
void MyCommentList::keepCursors() const
{
    // After older rows are appended the first row is the same, so the newest time stays and only
    // the oldest moves on.
    const auto timeOr = [](const MyCommentRow &row, const QString &key) {
        return timeOf(row).isEmpty() ? Values::text(UserDefaults::standard().value(key)) : timeOf(row);
    };
    storeCursors(timeOr(m_rows.records().first(), DefaultsKeys::maxCreatedTime),
                 timeOr(m_rows.records().last(), DefaultsKeys::minCreatedTime));
}

// A refresh that is under way was asked for before the answer.
void MyCommentList::showAnswered(const QString &newsId)
{
    // Must precede the reload, because rowsOf() looks here when it builds the rows of the answer.
    m_expanded.insert(newsId);
    if (tableView()->isReloadData()) askFirstPage();
    tableView()->showRefreshHeader(true);
}

void MyCommentList::handleDeleteMyCommentWithOne(const QString &commentId)
{
    // Waits under m_deletions, since askFirstPage() cancels everything that waits under the list.
    PersonalServices::deleteComment(
        commentId, &m_deletions, std::bind_front(&MyCommentList::resultWithDeleteComment, this, commentId));
}

void MyCommentList::resultWithDeleteComment(const QString &commentId, const BSAPIResponse &response)
{
    const QJsonValue reply = response.jsonResponse;
    // The call may succeed while the platform refuses the deletion, so both marks of success are
    // needed.
    if (response.retCode != BSAPIResponse::Success || Values::integer(reply[u"IsSuccess"]) != 1)
        return Toasts::displayHudError(u"评论删除失败"_s);
    Toasts::displayHudError(u"评论删除成功"_s);
    showCount(reply[u"Data"]);
    QList<MyCommentRow> rows = m_rows.records();
    // Only a row whose first comment was deleted is taken out. If none matches, the same rows are
    // put back.
    const auto deleted = std::ranges::find_if(rows, [&](const MyCommentRow &row) {
        return !row.comments.isEmpty() && row.comments.first().words.commentId == commentId;
    });
    if (deleted != rows.end()) rows.erase(deleted);
    replaceRows(rows);
    keepRows();
    // Articles beyond the loaded pages may remain, so an emptied list is refreshed.
    if (rows.isEmpty()) tableView()->showRefreshHeader(true);
}

void MyCommentList::readMyCommentedNews(const MyCommentRow &row)
{
    // The article is read twice, and the id, title and comment count that Comment finds replace
    // those in the News.
    const Comment commented(row.article);
    News news(row.article);
    news.newsId = commented.newsId;
    news.newsTitle = commented.newsTitle;
    news.commentCount = commented.commentCount;
    m_opener.open(news);
}

// A row that does not know where it stood stays in sight when it collapses.
void MyCommentList::readMoreSubComments(const QString &newsId, double distance)
{
    const auto found = std::ranges::find(m_rows.records(), newsId, &MyCommentRow::newsId);
    if (found == m_rows.records().end()) return;
    const int row = int(found - m_rows.records().begin());
    // Worked out before set(), which replaces the row that found points to.
    const bool expands = !found->expanded;
    m_rows.set(row, MyCommentRow::of(found->article, expands));
    if (expands) {
        m_expanded.insert(newsId);
        m_distances.insert(newsId, distance);
    } else {
        m_expanded.remove(newsId);
        // Goes back to where the row stood when it was expanded. After a refresh that is
        // forgotten, and the present distance serves, raised to 0 if the row begins above the
        // edge: -40 becomes 0, while 120 stays.
        Q_EMIT placeWanted(row, m_distances.value(newsId, std::max(distance, 0.0)));
    }
}
