#include "MoreViewController.h"

#include "MoreTableStyle.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/ProfileDoors.h>
#include <core/doors/SharingDoors.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/device/OutsideApps.h>
#include <kit/screens/NavigationController.h>
#include <kit/storage/Bundle.h>
#include <profile/editing/UserInfomationViewController.h>
#include <profile/page/MyCollectionViewController.h>
#include <profile/page/MyCommentViewController.h>
#include <profile/settings/CacheClearing.h>
#include <profile/settings/SysConfigurationViewController.h>
#include <session/Endpoints.h>

MoreViewController::MoreViewController()
    : ViewController(u"News/Profile/CompactMoreView.qml"_s), m_nav(CustomNav::customNav(u"更多"_s, this)),
      m_table(moreTableStyle(), this)
{
    const auto share = [] { return SharingDoors::open().compactShareAppPage(); };
    const auto publisher = [] { return ProfileDoors::open().publisherPage(); };
    const auto manageContent = [] { OutsideApps::open(Endpoints::base(u"news"_s) + u"/MApp/FromApp"_s); };
    m_table.addSection({usersRowTo(u"个人信息"_s, [] { return new UserInfomationViewController; }),
                        usersRowTo(u"我的收藏"_s, [] { return new MyCollectionViewController; }),
                        usersRowTo(u"我的评论"_s, [] { return new MyCommentViewController; })});
    m_table.addSection({TableRow::link(u"账号管理"_s, [this] { openAccount(); }),
                        rowTo(u"分享给好友"_s, share),
                        rowTo(u"图片加载模式"_s, [] { return new SysConfigurationViewController; }),
                        CacheClearing::rowOf(&m_table, [this] { clearCacheBtnClicked(); })});
    m_table.addSection({{u"检查更新"_s, [this] { m_versionCheck.checkUpdates(); }}});
    m_table.addSection({rowTo(u"发布者信息"_s, publisher), TableRow::link(u"内容管理"_s, manageContent)});
}

QString MoreViewController::version() { return u"版本号:"_s + Bundle::infoText(Bundle::version); }

void MoreViewController::viewWillAppear() { FrameDoors::open().hideMainMenu(false); }

TableRow MoreViewController::rowTo(const QString &title, const Maker &screen)
{
    return TableRow::link(title, [this, screen] { navigationController()->push(screen()); });
}

TableRow MoreViewController::usersRowTo(const QString &title, const Maker &screen)
{
    return TableRow::link(title, [this, screen] {
        if (UserControl::needsLogin()) return AccountDoors::open().login(navigationController());
        navigationController()->push(screen());
    });
}

void MoreViewController::openAccount() { AccountDoors::open().accountManage(navigationController()); }

void MoreViewController::clearCacheBtnClicked()
{
    CacheClearing::ask(this, [this] {
        CacheClearing::showCleared(&m_table);
        Toasts::displayHudError(u"缓存清理完毕"_s);
    });
}
