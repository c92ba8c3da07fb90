/*
 * Runs the page of one user: it has the header filled, loads the timeline from both ends and
 * applies changes made to its posts. The first load and both pulls meet in `load`, which notes the
 * request in `m_underWay`; `receive` then merges the reply and settles whether the page counts as
 * empty. The header sends its own requests and has its failures shown by the same `PostActions`
 * that shows the page's. Since a pull ends before its reply, `m_underWay` also decides whether an
 * earlier failure stays visible.
 */
#include "HDParticularsViewController.h"

#include "UserPageTexts.h"

#include <core/service/NetEngine.h>
#include <kit/Clock.h>
#include <kit/dialogs/Alert.h>
#include <kit/screens/NavigationController.h>
#include <square/HDSquare.h>
#include <square/data/HDHttpRequest.h>
#include <square/data/HDUserDefault.h>

namespace {

// The first load and older posts get 10 seconds, a pull at the top gets 8.
constexpr double secondsForAPage = 10, secondsForARefresh = 8;

} // namespace

HDParticularsViewController::HDParticularsViewController(const UserVisit &visit)
    : ViewController(u"News/Square/UserPageView.qml"_s), HDSquareDetailControllerActionDelegate(this),
      m_userId(visit.userId), m_nav(CustomNav::commonCustomNav({}, this, {[this] { clcikBack(); }}, {})),
      m_header(new UserPageHeader(this, visit)),
      m_actions(new PostActions(this, PostManner::userPage(visit.userId),
                                [this](const QString &postId) { return m_timeline->postWithId(postId); }))
{
    // This changes the colour shared by the whole square, not just this page's; `viewDidLoad`
    // reads it back from there. An invalid colour leaves the shared one as it is.
    if (visit.navigationColor.isValid()) HDSquare::sharedHDSquare().setNavColor(visit.navigationColor);
    m_nav->putTitleBesideBack();
    setupRefresh();
    followReader();
    connect(m_header, &UserPageHeader::failed, m_actions, &PostActions::showMessage);
    // The cells say so once a login, a logout or a new profile has gone round.
    connect(m_actions->cells(), &PostCells::outdated, this, &HDParticularsViewController::followReader);
}

// The pull controls end at once: they do not wait for the reply. That the last one failed is said until
// another is on its way.
void HDParticularsViewController::setupRefresh()
{
    const auto pull = [this](void (HDParticularsViewController::*ask)()) {
        return [this, ask] {
            (this->*ask)();
            // Queued, so the pull ends only once the event loop runs again, after `ask` has
            // returned. Example: the last load failed and the reader pulls while offline. No
            // request starts, `m_underWay` is empty and `hasFailed()` is true, so false is passed
            // and the failure stays. Had a request started, true would be passed.
            QMetaObject::invokeMethod(
                m_refresh,
                [this] { m_refresh->finishReloadingData(!m_underWay.isEmpty() || !m_refresh->hasFailed()); },
                Qt::QueuedConnection);
        };
    };
    m_refresh = new RefreshList({pull(&HDParticularsViewController::headerRereshing),
                                 pull(&HDParticularsViewController::footerRereshing),
                                 [this] { return m_lastRefresh; }},
                                this);
    m_refresh->createHeaderView();
    m_refresh->createFootView();
    m_refresh->setEmptyText({}); // the page has words of its own
}

bool HDParticularsViewController::isMaster() const
{
    // Without the first test, a page with no user id would pass for the reader's own whenever the
    // reader's id is empty too.
    return !m_userId.isEmpty() && m_userId == HDUserDefault::userId();
}

void HDParticularsViewController::followReader()
{
    // The same page can become the reader's own or cease to be, so the title is worked out again
    // on each call and QML is told to read `master` anew.
    setTitle(isMaster() ? u"我的广场"_s : u"Ta的个人主页"_s);
    m_nav->setTitle(title());
    Q_EMIT readerChanged();
}

void HDParticularsViewController::viewDidLoad()
{
    m_nav->setColor(HDSquare::sharedHDSquare().getNavColor());
    m_header->getUserInfoAndMood();
    getDataFromServer();
}

void HDParticularsViewController::viewWillAppear() { m_header->reloadIfNeeded(); }

void HDParticularsViewController::viewWillDisappear() { m_actions->changePopView(); }

void HDParticularsViewController::clcikBack()
{
    // With another screen on top, `pop` would take that one away instead.
    if (isOnTop()) navigationController()->pop();
}

bool HDParticularsViewController::requireUserId() const
{
    // The alert is part of the check, so ask only when a load is about to start.
    if (m_userId.isEmpty()) Alert::show(u"提示"_s, u"userId为空"_s, {u"确定"_s});
    return !m_userId.isEmpty();
}

void HDParticularsViewController::getDataFromServer()
{
    if (requireUserId()) load(UserTimeline::Newer, secondsForAPage);
}

void HDParticularsViewController::headerRereshing()
{
    if (!APIRequest::isReachable()) return m_actions->showMessage(UserPageTexts::offline());
    m_header->reloadIfNeeded();
    load(UserTimeline::Newer, secondsForARefresh);
}

void HDParticularsViewController::footerRereshing()
{
    // An empty list has no last post to go back from; `request` would fall back to its starting
    // cursor.
    if (requireUserId() && m_timeline->count() > 0) load(UserTimeline::Older, secondsForAPage);
}

// One request at a time for each end of the list: the same cursor would bring the same posts twice.
void HDParticularsViewController::load(UserTimeline::Pager pager, double timeOutSeconds)
{
    if (m_underWay.contains(pager)) return;
    const auto complete = [this, pager](const QJsonValue &reply) { receive(reply, pager); };
    const auto failed = [this, pager] {
        m_underWay.remove(pager);
        m_refresh->finishReloadingData(false);
        m_actions->showMessage(UserPageTexts::unanswered());
    };
    // Kept under its end of the list until it is answered, fails or is cancelled. An entry left
    // behind would block that end for good, as `load` returns at once when it finds one.
    m_underWay[pager] = HDHttpRequest::requestWithURL(SquareAddress::query(u"GetKQSInfoByUser"_s),
                                                      m_timeline->request(m_userId, pager), this, complete,
                                                      failed, HDHttpRequest::List);
    m_underWay[pager]->setTimeOutSeconds(timeOutSeconds);
}

void HDParticularsViewController::receive(const QJsonValue &reply, UserTimeline::Pager pager)
{
    m_underWay.remove(pager);
    m_refresh->finishReloadingData();
    // `m_lastRefresh` is invalid until the first reply, so the level is asked for once. The test
    // must stay before the next line, which makes the time valid.
    if (!m_lastRefresh.isValid()) m_header->getUserLebel();
    if (pager == UserTimeline::Newer) m_lastRefresh = Clock::now();
    const bool hasBegunAnew = m_timeline->add(reply, pager);
    // The list has just been replaced, but a request for older posts was counted from the end of
    // the former list. Its reply would be joined on in the wrong place, so it is withdrawn. `take`
    // gives null when there is none.
    HDHttpRequest *older = hasBegunAnew ? m_underWay.take(UserTimeline::Older) : nullptr;
    if (older) older->cancel();
    nodataPhoto();
}

void HDParticularsViewController::hdSquareDetailMethod4ActionShareMessageWithDic(const PostChange &change)
{
    // False means that the list does not hold the post, so its count is unchanged. Deleting the
    // last post is what turns the page empty here.
    if (m_timeline->apply(change)) nodataPhoto();
}

void HDParticularsViewController::nodataPhoto()
{
    // Reached only after a reply or a change to a held post, so a list that is still loading does
    // not pass for one without posts.
    m_showsNodata = m_timeline->count() == 0;
    Q_EMIT nodataChanged();
}
