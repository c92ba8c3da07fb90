#include "ItemOpener.h"

#include "PersonalFaces.h"

#include <core/doors/ReadingDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/DefaultsKeys.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <kit/web/WebPage.h>

namespace {

constexpr int photoSetStatus = 2;

ViewController *photoSetScreen(const News &known)
{
    News news;
    news.newsId = known.newsId;
    news.newsTitle = known.newsTitle;
    news.commentCount = known.commentCount;
    return ReadingDoors::open().photoSet(Reading{news, {}});
}

} // namespace

ItemOpener::ItemOpener(ViewController *screen, const QString &waitingText)
    : m_screen(screen), m_waitingText(waitingText)
{
}

void ItemOpener::open(const News &news)
{
    if (m_waiting) return;
    if (!APIRequest::isReachable()) return PersonalFaces::tellNoNetwork();
    setWaiting(true);
    NetEngine::sharedInstance()->v3newsStatus(
        news.newsId, this, std::bind_front(&ItemOpener::newsStatusWithNewsIdCallback, this, news));
}

void ItemOpener::cancel()
{
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    setWaiting(false);
}

void ItemOpener::setWaiting(bool waiting)
{
    if (std::exchange(m_waiting, waiting) == waiting) return;
    m_sign = waiting && !m_waitingText.isEmpty() ? loadingSign(m_screen, m_waitingText, false) : nullptr;
    Q_EMIT waitingChanged();
}

void ItemOpener::newsStatusWithNewsIdCallback(const News &news, const BSAPIResponse &response)
{
    setWaiting(false);
    if (!isAwaited(m_screen)) return;
    if (response.retCode != BSAPIResponse::Success) return Q_EMIT failed(response.complaint());
    const bool isPhotoSet = Values::integer(response.jsonResponse[u"Message"]) == photoSetStatus;
    Q_EMIT aboutToOpen();
    m_screen->navigationController()->push(isPhotoSet ? photoSetScreen(news) : article(news));
}

ViewController *ItemOpener::article(const News &news)
{
    auto *page = m_screen->findChild<WebPage *>({}, Qt::FindDirectChildrenOnly);
    if (!page) page = new WebPage(m_screen);
    UserDefaults::standard().set(DefaultsKeys::articleRead + news.newsId, u"1"_s);
    UserDefaults::standard().synchronize();
    return ReadingDoors::open().article({news, news.newsTitle, Origin::Pushed, page});
}
