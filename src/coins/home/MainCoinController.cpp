/*
 * Runs the home screen of the coins: a header with the user's name and figures, and below it the
 * explanation of coins, the ranking or the ways to earn. The first load, a new login and a return
 * to the screen ask `m_coins` for figures, and the answer ends in summaryArrived, reloaded or
 * requestDataFailure. placePages decides from `m_failed` and `m_segment` which page is seen, and
 * `changed` makes QML read the properties again. `m_isStale` keeps a return from asking when the
 * reader was not away.
 */
#include "MainCoinController.h"

#include "../GoldModule.h"
#include "../earning/EarnGoldScrollView.h"
#include "../earning/ZvRankingTableView.h"
#include "../games/ECWebViewController.h"

#include <QJsonArray>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <core/widgets/bar/MenuPlace.h>
#include <kit/device/AppState.h>
#include <kit/network/Reachability.h>
#include <kit/screens/OnDisplay.h>
#include <kit/storage/PropertyList.h>
#include <kit/text/Values.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr double barHeight = 64, pageTop = 200, windowHeight = 568, menuRowHeight = 53;
const QString invitation = u"注册账号并登录,立即领取您积累的金币,还有更多金币玩法等您来!"_s;

CustomNav *barOf(MainCoinController *home, const std::function<void()> &back)
{
    CustomNav *nav = CustomNav::commonCustomNav(u"我的金币"_s, home, {back}, {});
    nav->setColor(GoldModuleCommHelp::shareInstance().getGMNavColor());
    return nav;
}

} // namespace

// `m_nav` must stay declared before `m_titleMenu`, which takes it, because members are built in
// the order of their declaration.
MainCoinController::MainCoinController(const GMInitParameters &parameters, const QColor &styleColer,
                                       std::function<void()> returnBtn)
    : PullRefreshTableViewController(u"News/Coins/MainCoinView.qml"_s), m_parameters(parameters),
      m_styleColer(styleColer), m_nav(barOf(this, returnBtn)), m_isMenuEntry(!returnBtn),
      m_titleMenu(TitleMenu::Coins, menuRowHeight, m_nav, this,
                  [this](TitleMenu::Place place) {
                      m_titleMenu.close();
                      if (place == TitleMenu::Records) openRecords();
                  }),
      m_cell({[this] { clickToRecharge(); }, [this] { clickToWithdrawals(); }, [this] { ClickTolanding(); }},
             this)
{
    setTitle(u"我的金币"_s);
    m_nav->makeTitleTappable([this] { m_titleMenu.toggle(); });
}

// The main menu, where it lies on the screen, covers nothing.
double MainCoinController::pageHeight() const
{
    // Without the menu 568 - 280 = 288 remain for the page; an entry of the main menu gives up
    // menuHeight as well.
    constexpr double ownRoom = 280;
    return windowHeight - (m_isMenuEntry ? MenuPlace::menuHeight : 0) - ownRoom;
}

// `m_rankView` is null until reloaded() has run, so the explanation is what this segment shows
// until the first recovery from a failure.
bool MainCoinController::explainsCoins() const { return m_segment == WhatCoinsAre && !m_rankView; }

void MainCoinController::viewDidLoad()
{
    if (m_parameters.ZVLoginFaceStyle == u"YES") session()->isUseCustomFaceStyle(true);
    observe();
    // A host that names new tasks at the start is taken to know them; for others UpdateGoldNoti
    // sets this later. theNewiconCount reports finished tasks only when it is set.
    m_knowsNewTasks = !m_parameters.ZVGoldNewItems.isEmpty();
    beginHeader(m_parameters.userName, m_parameters.headImageURL);
    if (ViewController *view = GoldModule::_menuView()) addChild(view);
    m_page.load(Endpoints::base(u"wyr"_s) + u"/Pay/About"_s);
    makeEarnView();
    loadData();
}

void MainCoinController::observe()
{
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::refreshUserInformation, this, [this](const Notification &profile) {
        if (UserControl::hasCerUserLogin())
            nameUser(Values::text(profile.userInfo.value(u"Name"_s)),
                     Values::text(profile.userInfo.value(u"HeadIcon"_s)));
    });
    center.observe(Notifications::updateGold, this,
                   [this](const Notification &news) { UpdateGoldNoti(news.object.toStringList()); });
    center.observe(Notifications::earnFinished, this, [this](const Notification &) { earnFinished(); });
    // Pages laid over the window are rows of its overlay list and not screens pushed over this
    // one, so both the list and the screen's own appearing are watched.
    if (PhoneWindow *window = PhoneWindow::key())
        for (const auto change : {&ScreenList::rowsInserted, &ScreenList::rowsRemoved})
            connect(window->overlayList(), change, this, &MainCoinController::noteWhetherShown);
    connect(this, &ViewController::appearedChanged, this, &MainCoinController::noteWhetherShown);
    // UserCoins emits userChanged before begun, so the former user's new tasks are gone by the
    // time beginAnew has the properties read again.
    connect(&m_coins, &UserCoins::userChanged, this, [this] { m_parameters.ZVGoldNewItems.clear(); });
    connect(&m_coins, &UserCoins::begun, this, &MainCoinController::beginAnew);
    connect(&m_page, &WebPage::loadEnded, this, [this](const LoadEnd &end) {
        m_pageFailed = end.failed();
        Q_EMIT changed();
    });
    AppState::whenResignsActive(this, [this] { m_isStale = true; });
    AppState::whenBecameActive(this, [this] {
        if (m_isShown) countAgain();
    });
}

void MainCoinController::noteWhetherShown()
{
    // Only a change between shown and hidden counts; an overlay row that leaves this as it was
    // ends here.
    const bool wasShown = std::exchange(m_isShown, isOnDisplay(this));
    if (m_isShown == wasShown) return;
    Q_EMIT onDisplayChanged();
    if (!m_isShown)
        m_isStale = true;
    else if (isInFront()) // not while another screen slides over this one
        countAgain();
}

void MainCoinController::viewWillAppear()
{
    NotificationCenter::instance().post(Notifications::showMenu);
    // A return may reach countAgain both here and through noteWhetherShown. requestData clears the
    // mark, so the second call asks nothing.
    countAgain();
}

// Whoever comes back, be it from another screen, a page over the window or another program, may have moved
// coins there.
void MainCoinController::countAgain()
{
    // While offline the mark stays for the next return. loadData would instead switch the screen
    // to its failure state, although earlier figures are still there.
    if (m_isStale && LibraryHuds::isReachable()) loadData();
}

void MainCoinController::beginAnew()
{
    Q_EMIT changed();
    beginHeader({}, {});
    // The mark is set after this call because requestData clears it; the other way round it would
    // be lost.
    loadData();
    m_isStale = true; // a guest's coins follow the login, and may come after this answer
}

// What is not given the profile tells, if it is there already.
void MainCoinController::beginHeader(const QString &name, const QString &headImageURL)
{
    const bool isOfficial = UserControl::hasCerUserLogin();
    m_cell.begin(!isOfficial, isOfficial ? u""_s : invitation);
    const UserMessage profile = isOfficial ? UserControl::profileOfCurrentUser() : UserMessage();
    nameUser(name.isEmpty() ? profile.userName : name,
             headImageURL.isEmpty() ? profile.userHeadUrl : headImageURL);
}

void MainCoinController::nameUser(const QString &name, const QString &headImageURL)
{
    m_nameURL = name;
    m_cell.setUser(name, headImageURL);
    if (m_rankView) m_rankView->setSummary(m_coins.summary(), m_nameURL);
}

void MainCoinController::loadData()
{
    if (!LibraryHuds::isConnectionAvailable(this)) return requestDataFailure();
    if (!UserControl::hasCerUserLogin()) anonymizerUserLogin();
    requestData();
}

void MainCoinController::requestData()
{
    // Cleared before the question goes out, so that leaving the screen while the answer is under
    // way marks the figures as stale again.
    m_isStale = false;
    m_coins.askForSummary([this](bool hasCredential) {
        if (!hasCredential) return;
        // An answer without figures leaves an earlier summary in place, so this fails only while
        // none is stored for the present user. Without a credential the pages stay as they are.
        if (m_coins.summary().isEmpty()) return requestDataFailure();
        m_failed ? reloaded() : summaryArrived();
    });
}

void MainCoinController::summaryArrived()
{
    const QJsonObject &dic = m_coins.summary();
    if (UserControl::hasCerUserLogin()) m_cell.showSummary(dic);
    if (m_rankView) m_rankView->setSummary(dic, m_nameURL);
    const QJsonArray extBag = dic.value(u"ExtBag").toArray();
    // A first entry "a;b" is written as the two strings "a" and "b". An empty bag leaves the file
    // as an earlier answer wrote it.
    if (!extBag.isEmpty())
        PropertyList::write(MainCell::winnersFile(), Values::text(extBag.first()[u"Value"]).split(u';'));
}

// The coins that a device has earned before anybody logs in. Only what is no list of coins is told.
void MainCoinController::anonymizerUserLogin()
{
    m_coins.askForGuestCoins([this] {
        // A reply without Data is passed over in silence, null or another value that is no list
        // brings the notice, and a list is shown even when it is empty.
        const QJsonValue told = m_coins.guestCoins().value(u"Data");
        if (told.isUndefined()) return;
        if (!told.isArray()) return LibraryHuds::say(u"匿名用户登录失败"_s, this, 1'000);
        QStringList noNameArray;
        for (const QJsonValue coins : told.toArray()) noNameArray << Values::text(coins);
        m_cell.showGuestCoins(noNameArray);
    });
}

void MainCoinController::requestDataFailure()
{
    // Set before placePages, which takes both pages away while it holds and emits `changed`.
    m_failed = true;
    placePages();
}

// Whoever taps here may just have come back to a network that was last tried seconds ago.
void MainCoinController::reloadSelfView()
{
    if (session()->isRefused()) return ClickTolanding(); // another try would change nothing
    // The outcome of the renewal is ignored. The connection is tested afresh, and so is
    // `m_failed`, as another request may have brought the figures meanwhile.
    Reachability::instance().renew(Endpoints::host(u"wyr"_s), m_coins.receiver(), [this](bool) {
        if (m_failed && LibraryHuds::isConnectionAvailable(this)) loadAgain();
    });
}

void MainCoinController::loadAgain()
{
    // A tap asked for this, so unlike in requestData a missing credential is told too. The sign is
    // captured only to live as long as the callback.
    m_coins.askForSummary([this, sign = loadingSign(this)](bool hasCredential) {
        if (!hasCredential) return LibraryHuds::sayFailed(this);
        m_coins.summary().isEmpty() ? LibraryHuds::sayFailed(this, u"加载失败"_s) : reloaded();
    });
}

// From now on the ranking covers what coins are.
void MainCoinController::reloaded()
{
    // The order matters: `m_failed` and `m_segment` must be set before placePages reads them, and
    // the new ranking must exist before summaryArrived fills it.
    m_failed = false;
    m_segment = WhatCoinsAre;
    makeEarnView();
    delete m_rankView;
    adopt(m_rankView = new ZvRankingTableView);
    placePages();
    if (!UserControl::hasCerUserLogin()) anonymizerUserLogin();
    summaryArrived();
}

void MainCoinController::makeEarnView()
{
    // The old view goes with the items it held, so the new one is given the known new tasks again.
    delete m_earnView;
    m_earnView = new EarnGoldScrollView({[this] { ClickTolanding(); }, [this] { earnViewClickToBindPhone(); },
                                         [this](const EarnTask &task) { earnViewClickToEarnTheGold(task); },
                                         [this](qint64 count) { theNewiconCount(count); }});
    adopt(m_earnView);
    m_earnView->setZVGoldNewItems(m_parameters.ZVGoldNewItems);
}

// A page below the header belongs to this screen, whether it is seen or not.
void MainCoinController::adopt(ViewController *page)
{
    // The parent owns the page, so one that placePages has not put on the screen is still
    // destroyed with it. The frame begins at 64 + 200 = 264.
    page->setParent(this);
    page->setFrame({0, barHeight + pageTop, 320, pageHeight()});
}

void MainCoinController::placePages()
{
    const auto place = [this](ViewController *page, bool isSeen) {
        // A page that does not exist, or is already where it should be, is left alone, so
        // placePages can be called after any change of state.
        if (!page || isSeen == (page->parentController() == this)) return;
        isSeen ? addChild(page) : removeChild(page);
    };
    place(m_rankView, !m_failed && m_segment == WhatCoinsAre);
    place(m_earnView, !m_failed && m_segment == EarnCoins);
    Q_EMIT changed();
}

void MainCoinController::segmentClick(Segment item)
{
    m_segment = item;
    placePages();
}

void MainCoinController::UpdateGoldNoti(const QStringList &identifiers)
{
    m_parameters.ZVGoldNewItems = identifiers;
    m_knowsNewTasks = true;
    reloadNewImage();
}

void MainCoinController::reloadNewImage()
{
    // An empty list is not handed to the view, which keeps its items; only the mark in the header
    // goes out, through `changed`.
    if (!m_parameters.ZVGoldNewItems.isEmpty()) m_earnView->setZVGoldNewItems(m_parameters.ZVGoldNewItems);
    Q_EMIT changed();
}

void MainCoinController::theNewiconCount(qint64 count)
{
    m_parameters.ZVGoldNewItems = m_earnView->ZVGoldNewItems();
    // A count of 0 with known tasks clears the list and posts the news. A count of 2, or a host
    // that never named new tasks, only takes over the view's list.
    if (count > 0 || !m_knowsNewTasks) return;
    m_parameters.ZVGoldNewItems.clear();
    Q_EMIT changed();
    NotificationCenter::instance().post(Notifications::earnGoldFinished);
}

// A task was left from its start page: there may be more coins. The mark does not come back on this screen.
void MainCoinController::earnFinished()
{
    m_redImage = false;
    m_parameters.ZVGoldNewItems.clear();
    Q_EMIT changed();
    // earnGoldFinish is not the earnGoldFinished that theNewiconCount posts, nor the earnFinished
    // that led here; the three must not be mixed up.
    NotificationCenter::instance().post(Notifications::earnGoldFinish);
    requestData();
}
