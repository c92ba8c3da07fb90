/*
 * Splits the menu's entries between a bar and the list behind 更多 and keeps the two views in step.
 * A tap comes back from a view as a row; its handler clears the entry's point, has the screen
 * opened and tells the delegate last. A point set by type goes to both views, and the one at 更多 is
 * then worked out anew from the list.
 */
#include "ZVMenuConfiguration.h"

#include "ZVMenuCommonViewController.h"

#include <frame/homes/HomeLayout.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/storage/Bundle.h>

namespace {

QPointer<ZVMenuConfiguration> shared;

QList<ZVMenu> shippedMenus()
{
    const QVariantMap list = Bundle::propertyList(u"ZVMCOne.plist"_s);
    return ZVMenu::listFrom(list.value(u"menus"_s));
}

QList<ZVMenu> ofTheList(QList<ZVMenu> menus)
{
    menus.removeIf([](const ZVMenu &menu) { return !menu.isOverWindow(); });
    return menus;
}

// Whatever the entries say, a bar has a way home.
QList<ZVMenu> ofTheBar(QList<ZVMenu> menus)
{
    menus.removeIf([](const ZVMenu &menu) { return menu.isOverWindow(); });
    // An empty bar stays empty, because hasMainMenu() goes by the count.
    return menus.isEmpty() ? menus : ZVMenu::withHome(menus);
}

// Climbs from the screen to the ancestor that the navigation controller holds directly and
// compares that one with the top. Without a navigation controller the answer is false.
bool isUnderPushedScreen(const ViewController *screen)
{
    const NavigationController *navigation = screen->navigationController();
    while (screen && screen->parentController() != navigation) screen = screen->parentController();
    return navigation && screen != navigation->top();
}

bool isUnderLaidNavigation(const ViewController *screen)
{
    const QList<ViewController *> laid =
        PhoneWindow::key() ? PhoneWindow::key()->overlays() : QList<ViewController *>();
    // A screen that is not an overlay itself has the index -1, so the search starts at 0 and takes
    // in the whole list; for one at index 1 it starts at 2.
    return std::any_of(laid.begin() + (laid.indexOf(screen) + 1), laid.end(),
                       [](ViewController *above) { return qobject_cast<NavigationController *>(above); });
}

} // namespace

ZVMenuConfiguration *ZVMenuConfiguration::sharedZVMenuConfiguration()
{
    return shared ? shared.data() : configure(shippedMenus());
}

ZVMenuConfiguration *ZVMenuConfiguration::configure(const QList<ZVMenu> &menus)
{
    // Both views go with the former menu, so pointers from getMainMenuView() and getMoreMenuView()
    // must be fetched again.
    delete shared;
    return shared = new ZVMenuConfiguration(menus);
}

ZVMenuConfiguration::ZVMenuConfiguration(const QList<ZVMenu> &menus)
    : m_bar(u"News/Frame/MainMenuView.qml"_s, ofTheBar(menus), this),
      m_more(u"News/Frame/MoreMenuView.qml"_s, ofTheList(menus), this)
{
    m_bar.setFrame(HomeLayout::barFrame);
    m_bar.setCurrent(m_bar.rowOf(ZVMenu::Home));
    m_more.setFrame(HomeLayout::aboveBar);
    m_more.setTitle(m_bar.menu(m_bar.rowOf(ZVMenu::MoreList)).title);
    connect(&m_bar, &MenuViewController::chosen, this, &ZVMenuConfiguration::choose);
    connect(&m_more, &MenuViewController::chosen, this, &ZVMenuConfiguration::chooseCell);
}

void ZVMenuConfiguration::customFaceStyle(int style)
{
    m_faceStyle = QString::number(style >= 2 && style <= 4 ? style : 1);
}

void ZVMenuConfiguration::showOrHiddenMenuView(int hidden)
{
    const bool stays = m_more.hasAppeared() || isUnderPushedScreen(&m_bar) || isUnderLaidNavigation(&m_bar);
    if (hidden == 0 || (hidden == 1 && !stays)) m_bar.setHidden(hidden == 1);
}

void ZVMenuConfiguration::choose(int row)
{
    // selectedHome() passes a negative row when the bar has no home entry.
    if (row < 0 || row >= m_bar.count()) return;
    const ZVMenu menu = m_bar.menu(row);
    point(menu.type, false);
    if (ZVMenuCommonViewController::showsAScreen(menu)) {
        m_bar.setCurrent(row);
        // The list and the overlay have to go, or they would still lie over the root that open()
        // sets.
        m_more.leaveCarrier();
        ZVMenuCommonViewController::closeOverlay();
    }
    ZVMenuCommonViewController::open(menu);
    if (m_delegate) m_delegate->menuTabBarDidSelected(menu);
}

void ZVMenuConfiguration::chooseCell(int row)
{
    const ZVMenu menu = m_more.menu(row);
    point(menu.type, false);
    ZVMenuCommonViewController::open(menu);
    if (m_delegate) m_delegate->menuCellDidSelected(menu);
}

void ZVMenuConfiguration::showorHiddenGoldPoint(bool hidden)
{
    const bool hasCoins = m_bar.rowOf(ZVMenu::Coins) >= 0 || m_more.rowOf(ZVMenu::Coins) >= 0;
    point(hasCoins ? ZVMenu::Coins : ZVMenu::Lottery, !hidden);
}

void ZVMenuConfiguration::ZVMCShowOrHiddenSubSquareAlertPoint(bool hidden)
{
    // Set past point(), so that the square in the bar keeps its state; 更多 must then be brought up
    // to date here.
    m_more.point(ZVMenu::Square, !hidden);
    followPoints();
}

// The last step matters for 更多 itself: a tap on it clears its point, and followPoints() sets it
// again while an entry of the list still has one.
void ZVMenuConfiguration::point(qint64 type, bool shown)
{
    m_bar.point(type, shown);
    m_more.point(type, shown);
    followPoints();
}

// 更多 has a point as long as an entry behind it has one.
void ZVMenuConfiguration::followPoints() { m_bar.point(ZVMenu::MoreList, m_more.isPointed()); }
