#include "MenuEvents.h"

#include "AppDelegate.h"

#include <core/AppContext.h>
#include <core/UserControl.h>
#include <frame/OtherApp.h>
#include <frame/ZVMenuCommonViewController.h>
#include <frame/ZVMenuCustormViewController.h>
#include <kit/NotificationCenter.h>

namespace {

constexpr int linkColumn = 4;

ZVMenuConfiguration *configuration() { return ZVMenuConfiguration::sharedZVMenuConfiguration(); }

// Without the other app its web page opens.
void openWebPageInstead(const ZVMenu &menu)
{
    if (menu.type == ZVMenu::OtherApp && !OtherApp::isInstalled(menu.appid))
        ZVMenuCustormViewController::showCustomWebView(menu);
}

} // namespace

MenuEvents::MenuEvents(AppDelegate &app) : QObject(&app), m_app(app)
{
    NotificationCenter &center = NotificationCenter::instance();
    const auto observe = [&](const char *name, auto action) {
        center.observe(QLatin1String(name), this, [action](const Notification &) { action(); });
    };
    observe("ZVHIDDENMENU", [] { configuration()->showOrHiddenMenuView(1); });
    observe("ZVSHOWMENU", [] { configuration()->showOrHiddenMenuView(0); });
    observe("ZVBackView", [this] { backToDiscover(); });
    observe("VeiwControllerChange", [this] { showHome(); });
    connect(&app, &AppDelegate::loginViewClosed, this, &MenuEvents::loginViewClosed);
    connect(&app, &AppDelegate::loggedIn, this, &MenuEvents::loggedIn);
}

void MenuEvents::showMenu()
{
    configuration()->setDiscoverNavColor(UserControl::themeColor());
    configuration()->customFaceStyle(UserControl::themeType());
    configuration()->setDelegate(this);
    placeMenu();
}

void MenuEvents::placeMenu()
{
    removeOverlay();
    m_app.leftDrawer()->menuHost()->addChild(configuration()->getMainMenuView());
}

void MenuEvents::removeOverlay(ScreenList::Slide slide)
{
    if (AppContext::shared().navCtl) m_app.window()->remove(AppContext::shared().navCtl, slide);
}

void MenuEvents::backToHome() { configuration()->selectedHome(); }

void MenuEvents::home()
{
    placeMenu();
    const bool isLink = m_app.leftDrawer()->partCurIndex().orderStatus == linkColumn;
    configuration()->showOrHiddenMenuView(isLink ? 1 : 0);
    m_app.window()->setRoot(m_app.drawerWerController());
}

void MenuEvents::menuTabBarDidSelected(const ZVMenu &menu)
{
    AppContext &context = AppContext::shared();
    context.whereChat = menu.type == ZVMenu::Chat ? 1 : 0;
    m_selectedMenu = menu;
    if (menu.type == ZVMenu::Home) home();
    openWebPageInstead(menu);
    if (menu.type == ZVMenu::Chat)
        configuration()->showorHiddenChatYellowPoint(true);
    else
        context.position = 0;
    if (menu.type == ZVMenu::MoreList) layMenuOverWindow();
    context.currentPageLocation = menu.type == ZVMenu::MorePage ? 5 : menu.type == ZVMenu::Square ? 11 : 0;
    if (menu.type == ZVMenu::MorePage) configuration()->showorHiddenMoreAlertPoint(true);
    if (menu.type == ZVMenu::Square) configuration()->showorHiddenSquareAlertPoint(true);
}

void MenuEvents::menuCellDidSelected(const ZVMenu &menu)
{
    openWebPageInstead(menu);
    AppContext::shared().whereChat = menu.type == ZVMenu::Chat ? 2 : 0;
    AppContext::shared().currentPageLocation = menu.type == ZVMenu::Square ? 12 : 0;
}

void MenuEvents::layMenuOverWindow() { m_app.window()->lay(configuration()->getMainMenuView()); }

void MenuEvents::backToDiscover()
{
    removeOverlay(ScreenList::Slide::FromRight);
    configuration()->showOrHiddenMenuView(0);
}

void MenuEvents::showHome()
{
    if (AppContext::shared().whereChat != 2) return;
    layMenuOverWindow();
    removeOverlay();
}

void MenuEvents::loginViewClosed()
{
    if (!waitsForLottery()) return;
    configuration()->selectedHome();
    m_selectedMenu.reset();
}

void MenuEvents::loggedIn()
{
    if (!waitsForLottery()) return;
    const ZVMenu lottery = *std::exchange(m_selectedMenu, std::nullopt);
    // After the login has gone its way.
    QMetaObject::invokeMethod(
        this, [lottery] { ZVMenuCommonViewController::toGoodLuck(lottery); }, Qt::QueuedConnection);
}
