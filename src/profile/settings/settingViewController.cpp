/*
 * Builds the settings table and leads from its rows to other screens. Clearing the caches takes a
 * longer way: the row passes the wish to the opener, and the clearCacheSuccess notification later
 * sets the row to "0M" and shows a toast. The interests and the certification page give way to the
 * login when one is needed.
 */
#include "settingViewController.h"

#include "CacheClearing.h"
#include "MessageSettingViewController.h"
#include "RealNameAuthViewController.h"
#include "SysConfigurationViewController.h"

#include <core/doors/AccountDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/DefaultsKeys.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/PhoneWindow.h>
#include <profile/interests/ZVInterests.h>
#include <profile/more/NewMoreViewController.h>

settingViewController::settingViewController()
    : TableScreen(u"设置"_s, {.rowHeight = 45, .detailSize = 13, .detailColor = Qt::black, .bounces = false})
{
    // The navigation controller is fetched at the tap, since a screen still being constructed has
    // not been pushed yet.
    const auto account = [this] { AccountDoors::open().accountManage(navigationController()); };
    const auto pictures = [this] { navigationController()->push(new SysConfigurationViewController); };
    const auto messages = [this] { navigationController()->push(new MessageSettingViewController); };
    tableView()->addSection({TableRow::link(u"账号管理"_s, account),
                             TableRow::link(u"兴趣设置"_s, [this] { openInterests(); }),
                             TableRow::link(u"图片加载模式"_s, pictures),
                             CacheClearing::rowOf(tableView(), [this] { clearCaches(); }),
                             TableRow::link(u"新消息通知"_s, messages),
                             {.title = u"自动全屏"_s, .setting = DefaultsKeys::contentFullScreen}});
    // A tap only passes the wish on, so the row and the toast wait for this word that the caches
    // are really cleared.
    NotificationCenter::instance().observe(
        Notifications::clearCacheSuccess, this,
        [this](const Notification &) { handleClearCacheAfterLabelUpdate(); });
}

void settingViewController::openInterests()
{
    if (UserControl::needsLogin()) return AccountDoors::open().login(nullptr);
    ZVInterests *interests = ZVInterests::sharedZVInterests();
    // The interests object is shared, so the colour is set anew before it is shown.
    interests->setCustomColor(UserControl::themeColor());
    interests->showZVIHManageViewOnParentView(this, UserControl::userId(), NetEngine::appId(),
                                              UserControl::applicationContext());
}

void settingViewController::tapRealNameAuthLabelGesR()
{
    if (UserControl::needsLogin()) return AccountDoors::open().login(nullptr);
    auto *page = new RealNameAuthViewController(CertificationPage::addressFor(UserControl::userId()));
    // Laid over the window instead of pushed, so this works without a navigation controller.
    PhoneWindow::key()->lay(page, ScreenList::Slide::FromRight);
}

void settingViewController::clearCaches()
{
    // The QPointer is null once the opener is destroyed, and the cast gives null for an opener of
    // another type. In both cases the tap does nothing.
    if (auto *more = qobject_cast<NewMoreViewController *>(m_delegate)) more->clearCacheBtnClicked();
}

void settingViewController::handleClearCacheAfterLabelUpdate()
{
    CacheClearing::showCleared(tableView());
    Toasts::displayHudError(u"清除缓存成功"_s);
}
