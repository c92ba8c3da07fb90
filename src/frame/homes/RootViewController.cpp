/*
 * Holds the screens of the tabs and puts the chosen one under the tab bar. The bar is shown here
 * only if the configuration has no main menu, but its current row decides which screen is open in
 * either case. Home is the pager, the grid or the community home, as the layout says. Columns
 * reach the pager through showCurrentColumn(), which also hides or shows the main menu; that
 * menu's hiddenChanged() in turn fits the pager's frame. The columns are held by reference and
 * must outlive this screen.
 */
#include "RootViewController.h"

#include "HomeLayout.h"

#include <core/doors/ShopDoors.h>
#include <core/state/AppContext.h>
#include <core/state/Notifications.h>
#include <core/widgets/notices/Toasts.h>
#include <frame/menu/ZVMenuCommonViewController.h>
#include <frame/menu/ZVMenuConfiguration.h>
#include <kit/NotificationCenter.h>
#include <kit/screens/OnDisplay.h>

namespace {

ZVMenuConfiguration *configuration() { return ZVMenuConfiguration::sharedZVMenuConfiguration(); }

// Entries of any other type are left out, and there is always a home.
QList<ZVMenu> configuredTabs()
{
    static const QHash<QString, qint64> types{{u"home"_s, ZVMenu::Home},
                                              {u"more"_s, ZVMenu::MorePage},
                                              {u"coins"_s, ZVMenu::Coins},
                                              {u"shop"_s, ZVMenu::Shop}};
    QVariantList entries;
    for (const QVariant &tab : Bundle::info(u"TABBAR"_s).toList()) {
        QVariantMap entry = tab.toMap();
        // A reference into the entry, so the assignment below changes the entry itself, from a
        // word such as "shop" to the number that ZVMenu::listFrom() is given. An entry without a
        // type gets an empty one here and is skipped.
        QVariant &type = entry[u"type"_s];
        if (!types.contains(type.toString())) continue;
        type = types[type.toString()];
        entries.append(entry);
    }
    return ZVMenu::withHome(ZVMenu::listFrom(entries));
}

} // namespace

RootViewController::RootViewController(FirstLevelColumns &columns)
    : ViewController(u"News/Frame/RootView.qml"_s), m_columns(columns),
      m_tabBar(u"News/Frame/MainMenuView.qml"_s, configuredTabs(), this)
{
    m_tabBar.setFrame(HomeLayout::barFrame);
    if (!configuration()->hasMainMenu()) addChild(&m_tabBar);
    connect(&m_tabBar, &MenuViewController::chosen, this, &RootViewController::chooseTab);
    connect(&m_tabBar, &MenuViewController::currentChanged, this, &RootViewController::faceChanged);
    connect(&m_columns, &FirstLevelColumns::changed, this, &RootViewController::faceChanged);
    connect(&m_columns, &FirstLevelColumns::stateChanged, this, &RootViewController::faceChanged);
    connect(&m_columns, &FirstLevelColumns::complained, this, [this](const QString &words) {
        // The columns can be asked for while another screen is in front, and the reader is not
        // troubled with it there.
        if (isOnDisplay(this)) Toasts::displayHudError(words);
    });
    connect(configuration()->getMainMenuView(), &ViewController::hiddenChanged, this,
            &RootViewController::fitPagesToMenu);
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::updateGold, this, [this](const Notification &) { showCoinMark(true); });
    center.observe(Notifications::earnGoldFinished, this,
                   [this](const Notification &) { showCoinMark(false); });
    // Comes last, when the tab bar and its connections are ready.
    chooseHomeTab();
}

ColumnHomeViewController *RootViewController::nineGrid()
{
    if (!m_nineGrid) m_nineGrid = new ColumnHomeViewController(u"NineGridView.qml"_s, m_columns, this);
    return m_nineGrid;
}

ColumnHomeViewController *RootViewController::community()
{
    if (!m_community) m_community = new ColumnHomeViewController(u"CommunityView.qml"_s, m_columns, this);
    return m_community;
}

ViewController *RootViewController::menuHost()
{
    // With a drawer the menu stands on this screen, above whatever the pager shows; the other
    // homes carry it themselves.
    return HomeLayout::present() == HomeLayout::Drawer ? this : homeScreen();
}

ViewController *RootViewController::homeScreen()
{
    if (HomeLayout::present() == HomeLayout::Grid) return nineGrid();
    if (HomeLayout::present() == HomeLayout::Community) return community();
    if (!m_pager) {
        m_pager = ReadingDoors::open().columnPager();
        m_pager->setParent(this);
        // Has to follow the assignment of m_pager, since fitPagesToMenu() passes over a pager that
        // is not there. Without it the pager would have no frame until the menu is next hidden or
        // shown.
        fitPagesToMenu();
    }
    return m_pager;
}

ViewController *RootViewController::screenOf(const ZVMenu &tab)
{
    if (tab.type == ZVMenu::Home) return homeScreen();
    if (tab.type == ZVMenu::Coins) return coinHome();
    if (tab.type == ZVMenu::Shop) return shop(tab);
    // configuredTabs() lets in four types, and three are dealt with above, so what is left is the
    // more page.
    if (!m_morePage) {
        m_morePage = ProfileDoors::open().morePage();
        m_morePage->setParent(this);
        m_morePage->setFrame(HomeLayout::aboveBar);
    }
    // Called at each choice of the tab, for a page kept from an earlier visit too.
    m_morePage->CombinedData(0);
    return m_morePage;
}

// A new one at each visit, with the figures of the day.
ViewController *RootViewController::coinHome()
{
    // A second tap on the open tab gets the same screen back, and chooseTab() then has nothing to
    // exchange.
    if (m_coinHome) return m_coinHome;
    m_coinHome = ZVMenuCommonViewController::coinHome();
    m_coinHome->setFrame(HomeLayout::aboveBar);
    return m_coinHome;
}

// New at each visit too, so that one without a network leaves nothing blank.
ViewController *RootViewController::shop(const ZVMenu &tab)
{
    if (m_shop) return m_shop;
    m_shop = ShopDoors::open().shopTab(tab.value, tab.title);
    m_shop->setFrame(HomeLayout::aboveBar);
    return m_shop;
}

void RootViewController::chooseTab(int row)
{
    const ZVMenu tab = m_tabBar.menu(row);
    // Fetched first, because this may make the screen; the comparison with m_shown below needs the
    // finished one.
    ViewController *screen = screenOf(tab);
    Toasts::showGold(tab.type == ZVMenu::Home);
    AppContext::shared().currentPageLocation =
        tab.type == ZVMenu::MorePage ? AppContext::OnMorePage : AppContext::Elsewhere;
    m_tabBar.setCurrent(row);
    // The same screen stays where it is; taking it out and adding it again would interrupt what
    // the reader does there.
    if (screen == m_shown) return;
    // The former screen leaves before the new one is added, so one tab's screen at a time is a
    // child here.
    if (m_shown) m_shown->leaveCarrier();
    m_shown = screen;
    if (screen) addChild(screen);
    // The screen was added after the bar and would lie over it.
    raiseChild(&m_tabBar);
}

void RootViewController::showCurrentColumn()
{
    // The grid and the community home have no pager here, and with no current column there is
    // nothing to put on it.
    if (m_pager && m_columns.current() >= 0) m_pager->showColumn(m_columns.currentPart());
    fitMenuToColumn();
}

// A menu that stands elsewhere is none of the home's business.
void RootViewController::fitMenuToColumn()
{
    MenuViewController *menu = configuration()->getMainMenuView();
    // The pager is fitted by the signal that a change of hidden sends, not from here.
    if (menu->parentController() == this) menu->setHidden(HomeLayout::hidesMenu(m_columns.currentPart()));
}

void RootViewController::fitPagesToMenu()
{
    // Without a main menu the tab bar stands at the bottom, and nothing here hides it.
    const bool hasBar = !configuration()->hasMainMenu() || !configuration()->getMainMenuView()->isHidden();
    // Beside a bar the pages end at 519, where it begins; with the menu hidden they get a null
    // frame instead.
    if (m_pager) m_pager->setFrame(hasBar ? HomeLayout::aboveBar : QRectF());
}

bool RootViewController::lacksColumns() const
{
    // The other tabs do not depend on the columns, so an empty list is no trouble there.
    return m_columns.count() == 0 && m_tabBar.menu(m_tabBar.current()).type == ZVMenu::Home;
}

QString RootViewController::trouble() const
{
    using State = FirstLevelColumns::State;
    // Asking has no entry and gives an empty text, so nothing is said while the question still
    // runs.
    static const QMap<State, QString> words{{State::Answered, u"暂无栏目，点击页面刷新"_s},
                                            {State::Failed, u"数据加载失败啦！点击页面刷新"_s},
                                            {State::Offline, u"网络连接失败啦！请连接网络"_s}};
    return lacksColumns() ? words.value(m_columns.state()) : QString();
}

void RootViewController::showCoinMark(bool shown)
{
    // The mark goes on the coins tab if there is one, otherwise on the more page. Taking it away
    // follows the same choice, so it is cleared where it was set.
    const bool hasCoins = m_tabBar.rowOf(ZVMenu::Coins) >= 0;
    m_tabBar.point(hasCoins ? ZVMenu::Coins : ZVMenu::MorePage, shown);
    configuration()->showorHiddenGoldPoint(!shown);
}
