/*
 * Builds an author's page in a chain of requests: the kind of the app's owner unless it is stored,
 * then the profile, then the praise count and the articles. The owner's kind picks both the
 * service asked and the way its reply is read, so it is held in a member between the two. A tap on
 * a row passes the access check before the article is marked as read and pushed. Rows are appended
 * page by page and rebuilt by reloadTable(), which also announces the counts.
 */
#include "CheckAuthorViewController.h"

#include <core/access/payAndAuthority.h>
#include <core/doors/ReadingDoors.h>
#include <core/records/Records.h>
#include <core/service/NetEngine.h>
#include <core/state/DefaultsKeys.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <kit/web/WebPage.h>

namespace {

enum OwnerType { Person = 0, Organisation = 1 };
constexpr QLatin1StringView photoSetState{"2"};

bool isKnown(qint64 owner) { return owner == Person || owner == Organisation; }

// These services answer with the record itself. A refusal and a gateway's page are none, whatever the status.
bool isRecord(const BSAPIResponse &response)
{
    return response.resStatusCode == 200 && response.retCode != BSAPIResponse::Refused &&
           response.jsonResponse.isObject();
}

void store(const QString &key, const QString &text)
{
    UserDefaults::standard().set(key, text);
    UserDefaults::standard().synchronize();
}

} // namespace

CheckAuthorViewController::CheckAuthorViewController(const QString &authorId)
    : BaseTableViewController(u"News/Author/CheckAuthorView.qml"_s), m_authorId(authorId),
      m_nav(CustomNav::moreDetailCustomNav(u"查看作者"_s, this, u"top-fanhuinew"_s, [this] { goBack(); }))
{
    setTitle(u"查看作者"_s);
}

// The view goes before the members that it shows.
CheckAuthorViewController::~CheckAuthorViewController() { delete existingItem(); }

void CheckAuthorViewController::refreshLoading()
{
    // A call during a running load is ignored. Only endLoading() clears the flag, so each way out
    // of the chain has to pass through it, or the page could never be loaded again.
    if (std::exchange(m_loading, true)) return;
    Q_EMIT stateChanged();
    m_owner = UserDefaults::standard().integer(DefaultsKeys::appOwnerType);
    // A stored kind saves the first request.
    if (isKnown(m_owner)) return askForProfile();
    NetEngine::sharedInstance()->getAppOwnerType(
        this, std::bind_front(&CheckAuthorViewController::getAppOwnerTypeCallBack, this));
}

void CheckAuthorViewController::getAppOwnerTypeCallBack(const BSAPIResponse &response)
{
    // Without an answer about the owner there is no telling which service to ask, so the load ends
    // here.
    if (!isRecord(response)) return endLoading(Profile::Failed);
    const QString told = Values::text(response.jsonResponse[u"OwnerType"]);
    m_owner = Values::integer(told);
    // An odd answer counts this time only.
    if (isKnown(m_owner) && told == QString::number(m_owner)) store(DefaultsKeys::appOwnerType, told);
    askForProfile();
}

void CheckAuthorViewController::askForProfile()
{
    const auto answered = std::bind_front(&CheckAuthorViewController::newsUserInfo, this);
    if (m_owner == Person)
        NetEngine::sharedInstance()->getUserInfo(m_authorId, this, answered);
    else
        NetEngine::sharedInstance()->newsGetUserInfo(m_authorId, this, answered);
}

void CheckAuthorViewController::newsUserInfo(const BSAPIResponse &response)
{
    // The owner's kind can still be unknown here, since askForProfile() sends everything but a
    // person to the second service. Such a load ends as failed, whatever the reply holds.
    if (!isRecord(response) || !isKnown(m_owner)) return endLoading(Profile::Failed);
    m_header = AuthorHeader(m_owner == Person ? AuthorProfile::fromUserQuery(response.jsonResponse)
                                              : AuthorProfile::fromUserService(response.jsonResponse));
    // The header has to be set before this, as stateChanged() makes the view read it again.
    endLoading(Profile::Loaded);
    NetEngine::sharedInstance()->newsQueryPraisesAndFavorites(
        m_authorId, this, std::bind_front(&CheckAuthorViewController::praiseAndFavoritesCallback, this));
    tableView()->startReloading();
}

void CheckAuthorViewController::endLoading(Profile profile)
{
    m_loading = false;
    m_profile = profile;
    Q_EMIT stateChanged();
}

void CheckAuthorViewController::praiseAndFavoritesCallback(const BSAPIResponse &response)
{
    // A failed reply keeps the count from before.
    if (response.retCode == BSAPIResponse::Success)
        m_praiseAndcollectCount = Values::int32(response.jsonResponse[u"Data"]);
    reloadTable();
}

// The first page, or what is older than the last row.
void CheckAuthorViewController::askForItems()
{
    // The rows already held decide what is asked for, whether new data or more data was wanted.
    // Without rows it is a null time and 0; with rows, the creation time of the last one and 1.
    // The rows must therefore stay in the order in which they arrived.
    const bool further = m_rows.count() > 0;
    const QString getMoreTime = further ? m_rows.records().last().news.createdDate : QString();
    NetEngine::sharedInstance()->newsQueryNewsByAuthorId(
        m_authorId, News::pageSize, getMoreTime, further ? 1 : 0, this,
        std::bind_front(&CheckAuthorViewController::newsQueryNewsByAuthorIdCallback, this));
}

void CheckAuthorViewController::newsQueryNewsByAuthorIdCallback(const BSAPIResponse &response)
{
    const bool succeeded = response.retCode == BSAPIResponse::Success;
    if (succeeded) {
        const QJsonValue data = response.jsonResponse[u"Data"];
        const QList<News> page = recordList<News>(data[u"NewsInfoDTOs"], News::pageSize);
        QList<NewsRow> rows;
        for (const News &item : page) rows.emplaceBack(item);
        m_rows.append(rows);
        m_newsCount = Values::int32(data[u"NewsCount"]);
        tableView()->createFootView();
        // A full page is taken as a sign that more will follow. If the last page happens to be
        // exactly full, one more request is needed to find the end.
        tableView()->setIsHaveMoreData(page.size() >= News::pageSize);
    }
    // Reached after a failure too, so that the table does not go on waiting; the rows and the
    // count then stay as they were.
    tableView()->finishReloadingData(succeeded);
    reloadTable();
}

void CheckAuthorViewController::reloadTable()
{
    // This also withdraws a tap whose access check is still open: its answer will open nothing
    // unless the reader has just paid.
    m_rowSelected = false;
    QList<NewsRow> rows;
    // A row keeps the title state it was made with, so each is made anew from its news to show
    // what has been read since.
    for (const NewsRow &row : m_rows.records()) rows.emplaceBack(row.news);
    m_rows.replace(rows);
    Q_EMIT countsChanged();
}

// What was paid for always opens; anything else only while its row is still selected.
void CheckAuthorViewController::open(const NewsRow &row)
{
    // A further tap does nothing once another screen lies on top.
    if (!isOnTop()) return;
    m_rowSelected = true;
    const auto mayRead = [this](const News &item, bool justPaid) {
        // The answer may come after the table was reloaded, so the selection is looked at now and
        // not when the check began. Opening clears it, and a repeated unpaid answer to the same
        // tap is dropped.
        if (justPaid || m_rowSelected) expush_mothed(item);
    };
    payAndAuthority::check(row.news, ReadingCallers::authorPage, this, mayRead, row.title);
}

void CheckAuthorViewController::expush_mothed(const News &item)
{
    // The news state alone decides between the photo set and the article screen.
    const bool isSet = item.NewsState == photoSetState;
    const auto &door = isSet ? ReadingDoors::open().photoSet : ReadingDoors::open().article;
    // The mark has to be stored before reloadTable() runs, or the rebuilt row would still look
    // unread.
    store(DefaultsKeys::articleRead + item.newsId, u"1"_s); // of a photo set too
    reloadTable();
    // Made for the first article and used again for later ones; this controller is its parent and
    // so deletes it. A photo set opened before any article gets a null pointer.
    if (!isSet && !m_wb) m_wb = new WebPage(this);
    const Reading reading{.news = item, .navTitle = item.newsTitle, .contentWebView = m_wb};
    navigationController()->push(door(reading));
}

void CheckAuthorViewController::goBack()
{
    if (isOnTop()) navigationController()->pop();
}
