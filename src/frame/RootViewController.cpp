/*
 * Shows one screen at a time above a tab bar: the app's home or the reader's own page. A tap goes
 * from the bar to chooseTab(), which gets the screen from screenOf() and swaps it with the one in
 * m_shown. Screens are made on first use and kept for later taps. The layout decides which home it
 * is, and showColumn() passes a column on to the pager and settles whether the main menu is
 * hidden.
 */
#include "RootViewController.h"

#include "HomeLayout.h"
#include "MoreNoticeViewController.h"
#include "ZVMenuConfiguration.h"

#include <core/Toasts.h>
#include <kit/NotificationCenter.h>

namespace {

// The two areas meet at 519 and together are 519 + 49 = 568 high, so a change to one needs a
// change to the other.
constexpr QRectF aboveBar(0, 0, 320, 519), barFrame(0, 519, 320, 49);
constexpr int linkColumn = 4;

QList<ZVMenu> configuredTabs()
{
    QList<ZVMenu> tabs;
    for (const QVariant &entry : Bundle::info(QStringLiteral("TABBAR")).toList()) {
        const auto text = [map = entry.toMap()](const char *key) {
            return Values::text(map[QLatin1String(key)]);
        };
        const bool isMore = text("type") == u"more";
        // Other types have no screen here and are left out: "home", "chat" and "more" give two
        // tabs.
        if (!isMore && text("type") != u"home") continue;
        tabs.append(
            {.type = isMore ? ZVMenu::MorePage : ZVMenu::Home, .title = text("title"), .icon = text("icon")});
    }
    // With nothing usable configured there is still a home tab, so the bar has a row to choose.
    return tabs.isEmpty() ? QList<ZVMenu>{ZVMenu::home()} : tabs;
}

} // namespace

RootViewController::RootViewController(FirstLevelColumns &columns)
    : ViewController(QStringLiteral("News/Frame/RootView.qml")), m_columns(columns),
      m_tabBar(QStringLiteral("News/Frame/MainMenuView.qml"), configuredTabs(), this)
{
    m_tabBar.setFrame(barFrame);
    addChild(&m_tabBar);
    connect(&m_tabBar, &MenuViewController::chosen, this, &RootViewController::chooseTab);
    connect(&m_columns, &FirstLevelColumns::changed, this, &RootViewController::failedChanged);
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(QStringLiteral("UpdateGoldNoti"), this,
                   [this](const Notification &) { showCoinMark(true); });
    center.observe(QStringLiteral("EarnGoldFinishFinal"), this,
                   [this](const Notification &) { showCoinMark(false); });
    // Puts up the first screen without waiting for a tap. It stands last because it uses the bar
    // and its tabs.
    chooseTab(m_tabBar.current());
}

ColumnHomeViewController *RootViewController::nineGrid()
{
    if (!m_nineGrid)
        m_nineGrid = new ColumnHomeViewController(QStringLiteral("NineGridView.qml"), m_columns, this);
    return m_nineGrid;
}

ColumnHomeViewController *RootViewController::community()
{
    if (!m_community)
        m_community = new ColumnHomeViewController(QStringLiteral("CommunityView.qml"), m_columns, this);
    return m_community;
}

ViewController *RootViewController::homeScreen()
{
    if (HomeLayout::present() == HomeLayout::Grid) return nineGrid();
    if (HomeLayout::present() == HomeLayout::Community) return community();
    // Without a registered pager the result is null, which chooseTab() takes as an empty place
    // above the bar.
    if (!m_pager && Doors::open().columnPager) {
        m_pager = Doors::open().columnPager();
        m_pager->setParent(this);
        m_pager->setFrame(aboveBar);
    }
    return m_pager;
}

ViewController *RootViewController::screenOf(const ZVMenu &tab)
{
    if (tab.type == ZVMenu::Home) return homeScreen();
    if (!m_morePage) {
        m_morePage = MoreNoticeViewController::morePage(tab.title);
        m_morePage->setParent(this);
        m_morePage->setFrame(aboveBar);
    }
    // Runs at each choice of this tab, not just when the page is made.
    m_morePage->CombinedData(0);
    return m_morePage;
}

void RootViewController::chooseTab(int row)
{
    const ZVMenu tab = m_tabBar.menu(row);
    ViewController *screen = screenOf(tab);
    Toasts::showGold(tab.type == ZVMenu::Home);
    m_tabBar.setCurrent(row);
    // A tap on the tab in sight ends here, after the bar and the gold have been set. Adding the
    // same screen again would be needless.
    if (screen == m_shown) return;
    // The old screen leaves before the new one is added, so that two never share the place. One
    // destroyed meanwhile reads as null and is skipped.
    if (m_shown) m_shown->leaveCarrier();
    m_shown = screen;
    if (screen) addChild(screen);
}

void RootViewController::showColumn(const Part &firstLevel)
{
    m_isLink = firstLevel.orderStatus == linkColumn;
    // There is no pager in the grid and community layouts, nor before the home has been made. The
    // link state is kept even so.
    if (m_pager) m_pager->showColumn(firstLevel);
    // The menu depends on m_isLink, which may just have changed while the screen is in sight.
    // Before it has appeared, the later call of viewWillAppear() takes care of it.
    if (hasAppeared()) viewWillAppear();
}

void RootViewController::viewWillAppear()
{
    // What is pushed on this screen hides the menu.
    ZVMenuConfiguration::sharedZVMenuConfiguration()->showOrHiddenMenuView(m_isLink ? 1 : 0);
}

void RootViewController::showCoinMark(bool shown)
{
    m_tabBar.point(ZVMenu::MorePage, shown);
    // The menu takes the opposite flag: for a shown mark the bar gets true and the menu false.
    ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenGoldPoint(!shown);
}
