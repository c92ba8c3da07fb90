/*
 * Shows one of two post lists, chosen by a mode that is kept in the user defaults, and loads
 * further pages into it. A page request only reports whether it was answered; the posts themselves
 * reach the rows through the post store. The mode doubles as the index into the title menu, so the
 * values of SquareMode and the order of menuArray must agree. The refresh list exists from the
 * constructor on, but the bar is made in viewDidLoad, and showTitle and the menu need it.
 */
#include "HDMicroshareViewController.h"

#include "HDMenuView.h"
#include "HDNewMessListViewController.h"

#include <core/service/NetEngine.h>
#include <core/state/Notifications.h>
#include <core/widgets/bar/MenuPlace.h>
#include <kit/Clock.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>
#include <kit/storage/UserDefaults.h>
#include <kit/text/Values.h>
#include <square/HDSquare.h>
#include <square/SquareRouter.h>
#include <square/data/HDCommonCore.h>
#include <square/data/HDHttpRequest.h>
#include <square/data/HDUserDefault.h>
#include <square/writing/HDShareInputView.h>

namespace {

constexpr QLatin1StringView modeKey{"whichType"}, onlineCountKey{"HDContent"}, levelKey{"HDLevel"};
constexpr double navHeight = 64;

void keepAtOnce(const QString &key, const QVariant &value)
{
    UserDefaults::standard().set(key, value);
    UserDefaults::standard().synchronize();
}

// A blank entry is first written as "1", so a first start shows the forum. After that "0" gives
// the public square and any other text the forum.
SquareMode lastMode()
{
    if (HDCommonCore::isBlankString(UserDefaults::standard().text(modeKey))) keepAtOnce(modeKey, u"1"_s);
    return UserDefaults::standard().text(modeKey) == u"0" ? SquareMode::PublicSquare : SquareMode::Forum;
}

// PostActions is given this as its way to look up a post by its id. An id that the store does not
// have gives nullopt.
std::optional<HDNoticeMain> storedPost(const QString &postId)
{
    const auto stored = postStore().fetchedResultsControllerSquareMainWithNoticId(postId);
    return stored ? std::optional(HDNoticeMain::HDNoticeMainWithHDCSquareMain(*stored)) : std::nullopt;
}

QString networkError() { return u"网络错误"_s; }

} // namespace

HDMicroshareViewController::HDMicroshareViewController()
    : ViewController(u"News/Square/FeedView.qml"_s),
      m_actions(new PostActions(this, PostManner::feed(), storedPost))
{
    NotificationCenter::instance().observe(Notifications::squareMessage, this,
                                           [this](const Notification &) { Q_EMIT messagesChanged(); });
    setupRefresh();
}

// Nothing else in this class saves the post store, so this must stay when the destructor is
// changed.
HDMicroshareViewController::~HDMicroshareViewController() { postStore().saveContext(); }

// makeBar reads the level and showTitle the title, first of all from viewDidLoad. A later call
// therefore no longer gives or takes the back arrow.
void HDMicroshareViewController::setLevel(int level, const QString &title)
{
    m_level = level;
    m_strTitle = HDCommonCore::shown(title);
    keepAtOnce(levelKey, QString::number(level));
}

void HDMicroshareViewController::setHeight(double height)
{
    m_barHeight = height;
    m_actions->setBarHeight(height);
    Q_EMIT barHeightChanged();
}

void HDMicroshareViewController::viewDidLoad()
{
    // The mode comes first, because the bar's title and the fetch both depend on it.
    m_mode = lastMode();
    makeBar();
    makeInputBar();
    m_posts->performFetch(m_mode);
    // It empties the store.
    NotificationCenter::instance().observe(Notifications::loginOut, this,
                                           [this](const Notification &) { m_refresh->startReloading(); });
    // The stored posts are already fetched here, so without a network they can still be read, and
    // only the loading is ended.
    if (!testNetwork()) return m_refresh->finishReloadingData(false);
    getOnLineNum();
    m_refresh->showRefreshHeader(false);
}

void HDMicroshareViewController::viewWillAppear()
{
    m_nav->setColor(HDSquare::sharedHDSquare().getNavColor());
    Q_EMIT messagesChanged(); // another feed may have taken them
}

void HDMicroshareViewController::viewWillDisappear()
{
    // A refresh that still runs when the screen goes is ended as unsuccessful, so that the list is
    // not left busy behind another screen.
    m_actions->changePopView();
    if (m_refresh->isBusy()) m_refresh->finishReloadingData(false);
}

void HDMicroshareViewController::makeBar()
{
    // Only level 1 gives the back button an action; at other levels an empty button is passed.
    // showTitle comes last because it writes to the bar that is made here.
    CustomNav::Button back, publish{.text = u"publish"_s, .picture = u"ic_menu_input"_s};
    if (m_level == 1) back.action = [this] { clcikBack(); };
    publish.action = [this] { SquareRouter::push(this, SquareRouter::publishScreen([] {})); };
    m_nav = CustomNav::commonCustomNav({}, this, back, publish);
    m_nav->makeTitleTappable([this] { showHDMenu(); });
    showTitle();
}

void HDMicroshareViewController::setupRefresh()
{
    // The third function tells when the list was last refreshed. loadPage sets that time only
    // after an answered load of the newest page, so older pages and failures leave it alone.
    m_refresh = new RefreshList({[this] { loadPage(FeedPages::Newest); },
                                 [this] { loadPage(FeedPages::Older); }, [this] { return m_lastRefresh; }},
                                this);
    m_refresh->createHeaderView();
    m_refresh->createFootView();
    m_refresh->setEmptyText(u"还没有任何内容,赶快去发布吧!"_s);
    m_refresh->setEmptyPicture(u"HDfail"_s);
    m_refresh->setEmptyAction({});
}

// It stays hidden: comments are typed into the emoticon keyboard.
void HDMicroshareViewController::makeInputBar()
{
    m_iniputTool = new HDShareInputView({}, this);
    m_iniputTool->setHidden(true);
    m_iniputTool->setTitle1(u"评论"_s);
    connect(m_iniputTool, &HDShareInputView::clickSendButton, m_actions, &PostActions::clickSendButton);
    connect(m_iniputTool, &HDShareInputView::changeBiaoQingPanelHeight, this, [this](double height) {
        if (height < 0) m_iniputTool->setFrame(m_iniputTool->frame().translated(0, navHeight));
    });
}

QStringList HDMicroshareViewController::menuArray() const
{
    // An empty title from setLevel falls back to 广场. The forum is named after the app: one called
    // X gives X论坛.
    return {m_strTitle.isEmpty() ? u"广场"_s : m_strTitle, Bundle::infoText(Bundle::displayName) + u"论坛"_s};
}

void HDMicroshareViewController::showTitle()
{
    // The count stands beside the title only on the public square: a kept 12 reads (12人在线). The
    // empty text that getOnLineNum keeps for 0 shows nothing.
    const QString online = UserDefaults::standard().text(onlineCountKey);
    setTitle(menuArray().at(int(m_mode)));
    m_nav->setTitle(title());
    m_nav->part(CustomNav::Title)
        ->setDetail(isPublicSquare() && !online.isEmpty() ? u"(%1人在线)"_s.arg(online) : QString());
}

void HDMicroshareViewController::showHDMenu()
{
    // The same tap on the title opens and closes. The menu is made at the first opening, with the
    // titles as they are then, and is used again afterwards.
    if (m_hdMenu && m_hdMenu->isOpen()) return m_hdMenu->close();
    NavPart *title = m_nav->part(CustomNav::Title);
    if (!m_hdMenu) {
        // The menu begins below the bar, 64 from the top, so the title stays free for the tap that
        // closes it. Two titles of 50 each make a table height of 100.
        const QRectF belowBar = QRectF({}, HDCommonCore::screenSize()).adjusted(0, navHeight, 0, 0);
        m_hdMenu = new HDMenuView(
            belowBar, {menuArray(), double(menuArray().size()) * HDMenuView::rowHeight},
            {[this](int index) { chooseAtIndex(index); }, [title] { title->setSelected(false); }}, this);
        addChild(m_hdMenu);
    }
    // Popup and keyboard are put away before the menu comes up. The title stays selected until the
    // menu begins to close and calls closeView.
    m_actions->changePopView();
    m_actions->closeKeyboard();
    title->setSelected(true);
    raiseChild(m_hdMenu);
    m_hdMenu->initView();
}

void HDMicroshareViewController::clcikBack()
{
    // Without the check for being on top, a late tap could pop a screen that has since been opened
    // above this one.
    if (m_isBackView)
        MenuPlace::leave(MenuLevel::List);
    else if (isOnTop())
        navigationController()->pop();
}

void HDMicroshareViewController::chooseAtIndex(int index)
{
    // Choosing the list that is already shown changes nothing and starts no refresh. Otherwise the
    // mode is set before the switch, since the fetch, the title and the replies still due are all
    // judged by it.
    if (int(m_mode) == index) return;
    m_mode = SquareMode(index);
    keepAtOnce(modeKey, index);
    switchInSquareAndPrivate();
    showTitle();
}

// What the other list still waits for does not hold up this one's refresh.
void HDMicroshareViewController::switchInSquareAndPrivate()
{
    // The old rows are dropped before the fetch, so that none of them stands under the new mode.
    // If the store has no posts for that mode, the refresh header is called for at once; otherwise
    // the stored posts are shown as they are.
    m_refresh->finishReloadingData();
    m_posts->replace({});
    m_posts->performFetch(m_mode);
    m_actions->cells()->layOutAnew();
    Q_EMIT m_refresh->topWanted(false);
    if (m_posts->count() == 0) m_refresh->showRefreshHeader(true);
}

// Tells the reader about the missing network itself, so a caller has only to end its refresh.
bool HDMicroshareViewController::testNetwork()
{
    const bool isReachable = APIRequest::isReachable();
    if (!isReachable) m_actions->showMessage(u"当前网络未连接，您只能使用部分功能"_s);
    return isReachable;
}

void HDMicroshareViewController::loadPage(FeedPages::Page page)
{
    // Both early ways out end the refresh themselves, since no callback will come to do it. Older
    // posts need rows to go on from; with none, the request counts as done.
    if (!testNetwork()) return m_refresh->finishReloadingData(false);
    if (page == FeedPages::Older && m_posts->count() == 0) return m_refresh->finishReloadingData();
    FeedPages::load(m_mode, page, this, [this, page, mode = m_mode](bool answered) {
        if (!answered) m_actions->showMessage(networkError());
        if (answered && page == FeedPages::Newest) {
            m_lastRefresh = Clock::now();
            m_actions->cells()->layOutAnew(); // also the posts that came back unchanged are older now
        }
        // The mode is captured when the request starts. If the reader goes from the forum to the
        // public square meanwhile, the forum's late reply must not end the refresh of the list
        // that is now shown.
        if (mode == m_mode) m_refresh->finishReloadingData(answered);
    });
}

void HDMicroshareViewController::getOnLineNum()
{
    // A count of 0 or less is kept as empty text, which takes an old number away from the title.
    // The title is written again because it was first shown with the count of an earlier visit.
    const auto complete = [this](const QJsonValue &reply) {
        const qint64 count = Values::integer(reply[u"Content"]);
        keepAtOnce(onlineCountKey, count > 0 ? QVariant(count) : u""_s);
        showTitle();
    };
    // A failure only shows a message; the count that was kept before stays beside the title.
    HDHttpRequest::requestWithURL(SquareAddress::onlineUsers(u"GetOnlineUserCount"_s), {}, this, complete,
                                  [this] { m_actions->showMessage(networkError()); });
}

QString HDMicroshareViewController::newMessages() const
{
    const qsizetype count = HDUserDefault::messageCount();
    return count == 0 ? QString() : u"%1条新消息"_s.arg(count);
}

QString HDMicroshareViewController::newMessageIcon() const { return HDUserDefault::latestMessage().icon(); }

void HDMicroshareViewController::pushtoNewShare()
{
    // Checked before the messages are taken, because taking them also clears them: a tap that
    // opened nothing would lose them. The signal after it lets the banner go. A single message
    // with a blank post id opens no page.
    if (!isOnTop()) return;
    QList<SquareMessage> messages = HDUserDefault::clearMessageCenterNews();
    Q_EMIT messagesChanged();
    if (messages.size() > 1) {
        // Latest SubTime first, compared as text. The sort is stable, so messages with equal times
        // keep the order in which they were stored.
        std::ranges::stable_sort(messages, std::greater(),
                                 [](const SquareMessage &message) { return message.text(u"SubTime"); });
        auto *list = new HDNewMessListViewController;
        list->setObjects(messages);
        SquareRouter::push(this, list);
    } else if (const QString postId = messages.value(0).postId(); !HDCommonCore::isBlankString(postId)) {
        SquareRouter::push(this, SquareRouter::detailPage(postId));
    }
}
