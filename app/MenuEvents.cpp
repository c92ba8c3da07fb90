/*
 * Carries out what the main menu's entries mean for the window and records in AppContext where the
 * reader is. As the menu's delegate it gets selections from the bar and from the list;
 * notifications and the login signals of AppDelegate bring the ways back. Home is reached by
 * putting the menu into the home screen and making the drawer the window's root. The last bar
 * entry is remembered, because a login may have to lead on to the lottery.
 */
#include "MenuEvents.h"

#include "AppDelegate.h"

#include <core/doors/ProfileDoors.h>
#include <core/state/AppContext.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <core/widgets/outside/OtherApp.h>
#include <frame/homes/HomeLayout.h>
#include <frame/menu/ZVMenuCommonViewController.h>
#include <frame/menu/ZVMenuCustormViewController.h>
#include <kit/NotificationCenter.h>

namespace {

ZVMenuConfiguration *configuration() { return ZVMenuConfiguration::sharedZVMenuConfiguration(); }

// The argument works as a flag for hiding: 1 hides the menu and 0 shows it, here and in the calls
// further down.
void hiddenZVMC() { configuration()->showOrHiddenMenuView(1); }

void showZVMC() { configuration()->showOrHiddenMenuView(0); }

// Without the other app its web page opens.
void openWebPageInstead(const ZVMenu &menu)
{
    if (menu.type == ZVMenu::OtherApp && !OtherApp::isInstalled(menu.appid))
        ZVMenuCustormViewController::showCustomWebView(menu);
}

AppContext::Page pageOf(const ZVMenu &barEntry)
{
    // Chat counts as Elsewhere, since whereChat keeps track of it separately.
    if (barEntry.type == ZVMenu::MorePage) return AppContext::OnMorePage;
    return barEntry.type == ZVMenu::Square ? AppContext::SquareFromBar : AppContext::Elsewhere;
}

} // namespace

MenuEvents::MenuEvents(AppDelegate &app) : QObject(&app), m_app(app)
{
    NotificationCenter &center = NotificationCenter::instance();
    // Fits actions without parameters to the observer's signature; the content of the notification
    // is dropped.
    const auto observe = [&](NotificationName name, auto action) {
        center.observe(name, this, [action](const Notification &) { action(); });
    };
    observe(Notifications::hideMenu, hiddenZVMC);
    observe(Notifications::showMenu, showZVMC);
    observe(Notifications::backView, [this] { backToDiscover(); });
    observe(Notifications::viewControllerChange, [this] { showHome(); });
    connect(&app, &AppDelegate::loginViewClosed, this, &MenuEvents::ZVLoginViewBackToSuperView);
    connect(&app, &AppDelegate::loggedIn, this, &MenuEvents::ZVLoginCallBack);
}

void MenuEvents::showMenu()
{
    configuration()->setDiscoverNavColor(UserControl::themeColor());
    configuration()->customFaceStyle(UserControl::themeType());
    // Set before the menu is placed, so that selections find their receiver from the start.
    configuration()->setDelegate(this);
    placeMenu();
}

void MenuEvents::placeMenu()
{
    // layMenuOverWindow may have laid the menu view over the window, so any overlay is closed
    // before the view goes into the home screen.
    ZVMenuCommonViewController::closeOverlay();
    if (configuration()->hasMainMenu())
        m_app.leftDrawer()->rootViewController()->menuHost()->addChild(configuration()->getMainMenuView());
}

void MenuEvents::backToHome()
{
    if (!m_app.window()) return; // the app is starting, and will show its home anyway
    // With a main menu the choice is left to its home entry; without one the tab is chosen here
    // and home() does the rest.
    if (configuration()->hasMainMenu()) return configuration()->selectedHome();
    m_app.leftDrawer()->rootViewController()->chooseHomeTab();
    home();
}

void MenuEvents::home()
{
    placeMenu();
    // Whether the menu shows depends on the part that is open in the drawer, so it is worked out
    // anew on each way home.
    configuration()->showOrHiddenMenuView(HomeLayout::hidesMenu(m_app.leftDrawer()->partCurIndex()) ? 1 : 0);
    m_app.window()->setRoot(m_app.drawerWerController());
}

// The entry's point is gone by now: the menu itself sees to that.
void MenuEvents::menuTabBarDidSelected(const ZVMenu &menu)
{
    AppContext &context = AppContext::shared();
    const bool isChat = menu.type == ZVMenu::Chat;
    // Each bar selection replaces the former one, so a login started from the lottery entry no
    // longer leads there once another entry is chosen. Entries of the list do not touch it.
    m_selectedMenu = menu;
    context.whereChat = isChat ? AppContext::ChatFromBar : AppContext::NoChat;
    context.currentPageLocation = pageOf(menu);
    // For a chat entry the position stays as it is; PushEvents reads it to decide on the yellow
    // point.
    if (!isChat) context.position = AppContext::OtherRoot;
    if (menu.type == ZVMenu::Home) home();
    if (menu.type == ZVMenu::MoreList) layMenuOverWindow();
    openWebPageInstead(menu);
}

void MenuEvents::menuCellDidSelected(const ZVMenu &menu)
{
    openWebPageInstead(menu);
    AppContext &context = AppContext::shared();
    // Chat from the list is told apart from chat from the bar, because showHome acts on the former
    // alone.
    context.whereChat = menu.type == ZVMenu::Chat ? AppContext::ChatFromList : AppContext::NoChat;
    context.currentPageLocation =
        menu.type == ZVMenu::Square ? AppContext::SquareFromList : AppContext::Elsewhere;
}

void MenuEvents::layMenuOverWindow()
{
    m_app.window()->lay(configuration()->getMainMenuView());
    // home() may have hidden the menu for the current part, so it is shown expressly here.
    configuration()->showOrHiddenMenuView(0);
}

void MenuEvents::backToDiscover()
{
    AppContext::shared().currentPageLocation = AppContext::Elsewhere;
    ZVMenuCommonViewController::closeOverlay(ScreenList::Slide::FromRight);
    configuration()->showOrHiddenMenuView(0);
}

void MenuEvents::showHome()
{
    // Other ways into a chat, and screens that are no chat, leave the window untouched.
    if (AppContext::shared().whereChat != AppContext::ChatFromList) return;
    layMenuOverWindow();
    ZVMenuCommonViewController::closeOverlay();
}

void MenuEvents::ZVLoginViewBackToSuperView()
{
    // Matters only if the lottery was the last bar entry: the login was closed, so the reader goes
    // home. The reset comes after selectedHome, so no selection made on the way is left behind.
    if (!waitsForLottery()) return;
    configuration()->selectedHome();
    m_selectedMenu.reset();
}

void MenuEvents::ZVLoginCallBack()
{
    if (!waitsForLottery()) return;
    // The test above guarantees a value to take out. Emptying the member at once makes the lottery
    // open one time per selection, and a later login does not bring it back.
    const ZVMenu lottery = *std::exchange(m_selectedMenu, std::nullopt);
    // After the login has gone its way.
    QMetaObject::invokeMethod(
        this, [lottery] { ZVMenuCommonViewController::toGoodLuck(lottery); }, Qt::QueuedConnection);
}
