/*
 * Shows the reader's favourites grouped by day, first from the archive kept for the present user
 * and then from the service. Each list request starts from the beginning and differs only in its
 * count, so an answer replaces the rows as a whole. Loads, removals and user changes all end in
 * show(), which holds the days, fills the rows from them and chooses what an empty list displays.
 * The days go back to the archive when the screen disappears or the application quits.
 */
#include "MyCollectionViewController.h"

#include "PersonalFaces.h"

#include <QGuiApplication>
#include <QStyleHints>
#include <core/database/DatabaseOperation.h>
#include <core/records/Records.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/Values.h>

namespace {

QString favouritesFile() { return u"MyCollcetion_count.dat"_s; }

} // namespace

MyCollectionViewController::MyCollectionViewController() : MyCollectionViewController(nullptr, nullptr) {}

// As a tab, items open through the page, because the opener uses the navigation of the screen it
// is given.
MyCollectionViewController::MyCollectionViewController(PersonalHeader *header, ViewController *page)
    : BaseTableViewController(u"News/Profile/MyCollectionView.qml"_s, page), m_header(header),
      m_nav(CustomNav::commonCustomNav(u"我的收藏"_s, this, {[this] { navigationController()->pop(); }}, {})),
      m_opener(page ? page : this)
{
    setTitle(u"我的收藏"_s);
    tableView()->createHeaderView();
    connect(&m_opener, &ItemOpener::waitingChanged, this, &MyCollectionViewController::openingChanged);
    // With favourites on display a notice is enough. An empty list gets the offline face instead,
    // whose action loads again.
    connect(&m_opener, &ItemOpener::failed, this, [this] {
        if (!m_days.isEmpty()) return PersonalFaces::tellNoNetwork();
        PersonalFaces::showOffline(tableView(), [this] { loadCollectionData(); });
    });
    // A page makes a new list for its new user.
    if (!page) connect(&m_cache, &PersonalCache::userChanged, this, &MyCollectionViewController::changeUser);
    // The check for hasAppeared() keeps a list that was never shown, and may hold no days yet,
    // from overwriting the archive.
    connect(qApp, &QCoreApplication::aboutToQuit, this, [this] {
        if (hasAppeared()) keep();
    });
}

MyCollectionViewController::~MyCollectionViewController()
{
    delete existingItem(); // before the parts that it shows
}

void MyCollectionViewController::viewDidLoad() { showUser(); }

// The page size returns to 20 because loadMoreData() may have raised it for the former user. The
// archived days go up before the request, so there is something to read while it runs.
void MyCollectionViewController::showUser()
{
    m_pageSize = onePage;
    show(FavouriteDays::fromArchive(m_cache.read(favouritesFile())));
    loadCollectionData();
}

// Lists wait under this object and removals under m_removals, so both are cancelled lest an answer
// for the former user change the new list. Cancelled answers no longer clear up after themselves,
// which is why the count, the signs and the reloading state are reset here.
void MyCollectionViewController::changeUser()
{
    for (QObject *waiting : {static_cast<QObject *>(this), &m_removals})
        NetEngine::sharedInstance()->cancelRequestInDelegate(waiting);
    m_awaitedCount = 0;
    m_opener.cancel();
    m_loading.reset();
    m_removing.reset();
    tableView()->removeFootView();
    tableView()->finishReloadingData();
    UserControl::hasCerUserLogin() ? showUser() : show({});
}

void MyCollectionViewController::viewWillDisappear()
{
    m_opener.cancel();
    keep();
}

void MyCollectionViewController::keep() { m_cache.write(favouritesFile(), m_days.archived()); }

// After a failed load this is called with m_days itself: the rows stay as they were, and only the
// face is chosen anew by whether the network can be reached.
void MyCollectionViewController::show(const FavouriteDays &days)
{
    m_days = days;
    m_rows.replace(m_days.rows());
    if (APIRequest::isReachable())
        PersonalFaces::showEmpty(tableView(), u"还无收藏文章，赶快去收藏吧"_s);
    else
        PersonalFaces::showOffline(tableView(), [this] { loadCollectionData(); });
}

void MyCollectionViewController::loadCollectionData()
{
    if (!APIRequest::isReachable()) return;
    m_loading = loadingSign(this, u"载入中..."_s, false);
    PersonalFaces::showEmpty(tableView());
    ask(m_pageSize);
}

void MyCollectionViewController::getNewData() { ask(onePage); }

// The count grows before the request: 20, then 40, then 60, each time from the first favourite on.
void MyCollectionViewController::loadMoreData() { ask(m_pageSize += onePage); }

// Every answer is the whole list from its beginning, so only the last one counts.
void MyCollectionViewController::ask(int fetchCount)
{
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    // Stays above zero until the answer comes, which tells a removal that a list is under way and
    // how many it asked for.
    m_awaitedCount = fetchCount;
    NetEngine::sharedInstance()->fqGetAppFavorites(
        fetchCount, {}, 1, this, std::bind_front(&MyCollectionViewController::getFavCallback, this));
}

void MyCollectionViewController::getFavCallback(const BSAPIResponse &response)
{
    const int asked = std::exchange(m_awaitedCount, 0);
    const bool succeeded = response.retCode == BSAPIResponse::Success;
    m_loading.reset();
    Q_EMIT countWanted();
    if (succeeded) {
        const auto favourites = recordList<MyFavorite>(response.jsonResponse[u"NewsInfoDTOs"], asked);
        // A list that fills whole pages up to the wanted size may go on. With m_pageSize at 40, 40
        // favourites keep the foot view and 37 remove it. An empty list passes the first test, as
        // 0 % 20 is 0, but fails the second.
        const bool mayBeMore = favourites.size() % onePage == 0 && favourites.size() >= m_pageSize;
        show(FavouriteDays::putInOrder(favourites));
        mayBeMore ? tableView()->createFootView() : tableView()->removeFootView();
    } else {
        Toasts::displayHudError(response.complaint());
        show(m_days);
    }
    tableView()->finishReloadingData(succeeded);
}

void MyCollectionViewController::deleteMyCollection(const MyFavorite &favourite)
{
    if (!APIRequest::isReachable()) return PersonalFaces::tellNoNetwork();
    if (favourite.newsId.isEmpty() || m_doubleClick.isActive()) return;
    m_doubleClick.start(QGuiApplication::styleHints()->mouseDoubleClickInterval());
    m_removing = waitingSign(this, u"删除中..."_s);
    // Waits under m_removals because ask() cancels whatever waits under this object, and a refresh
    // would otherwise lose the answer.
    NetEngine::sharedInstance()->fqRemoveAppFavorite(
        favourite.newsId, &m_removals,
        std::bind_front(&MyCollectionViewController::isSucessRemoveFavouriteNews, this, favourite.newsId));
}

void MyCollectionViewController::isSucessRemoveFavouriteNews(const QString &newsId,
                                                             const BSAPIResponse &response)
{
    m_removing.reset();
    // A favourite that the service reports as already deleted counts as removed, so its row goes
    // too.
    const bool isGone = response.retCode == BSAPIResponse::Success ||
                        Values::text(response.jsonResponse[u"Message"]) == u"文章已删除";
    if (!isGone) return Toasts::displayHudError(u"收藏删除失败"_s);
    Toasts::displayHudError(u"收藏删除成功"_s);
    DatabaseOperation::updateNewsDetailFavoritesStatus(false, newsId);
    DatabaseOperation::updateNewsAdditionalInfoFavoritesStatus(false, newsId, UserControl::userId());
    show(m_days.without(newsId));
    // The last loaded favourite is gone, but the service may hold more beyond those loaded, so the
    // first page is asked for.
    if (m_days.isEmpty())
        getNewData();
    else if (m_awaitedCount > 0) // that list may still hold it
        ask(m_awaitedCount);
    Q_EMIT countWanted();
}

// Only the id, title and comment count are known here; the opener finds out what kind of item it
// is.
void MyCollectionViewController::pushNewsDetailViewController(const MyFavorite &favourite)
{
    News news;
    news.newsId = favourite.newsId;
    news.newsTitle = favourite.favTitle;
    news.commentCount = favourite.commentCount;
    m_opener.open(news);
}
