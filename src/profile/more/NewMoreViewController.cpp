#include "NewMoreViewController.h"

#include "MoreTableStyle.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/doors/SharingDoors.h>
#include <core/doors/ShopDoors.h>
#include <core/service/NetEngine.h>
#include <core/state/UserControl.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/screens/NavigationController.h>
#include <kit/text/Values.h>
#include <profile/settings/CacheClearing.h>
#include <profile/settings/settingViewController.h>
#include <session/Endpoints.h>

NewMoreViewController::NewMoreViewController()
    : MorePage(u"News/Profile/NewMoreView.qml"_s), m_nav(CustomNav::customNav(u"更多"_s, this)),
      m_userCell(this), m_table(moreTableStyle(), this)
{
    const auto share = [this] { push(SharingDoors::open().shareAppPage()); };
    const auto search = [this] { push(ReadingDoors::open().search()); };
    const auto about = [this] { push(ProfileDoors::open().about()); };
    for (const TableRow &row : {TableRow::link(
                                    u"我的订单"_s, [this] { openOrders(); }, u"xq_ico_47"_s),
                                TableRow::link(u"分享给好友"_s, share, u"fenxiang_ico"_s),
                                TableRow{.title = u"搜索"_s, .action = search, .icon = u"shousuo_ico"_s},
                                TableRow::link(
                                    u"设置"_s, [this] { openSettings(); }, u"shezhi_ico"_s),
                                TableRow::link(u"关于"_s, about, u"guanyu_ico"_s)})
        m_table.addSection({row});
}

void NewMoreViewController::CombinedData(int master)
{
    m_nMaster = Master(master);
    m_userCell.configerCell();
}

void NewMoreViewController::viewWillAppear()
{
    FrameDoors::open().hideMainMenu(false);
    m_userCell.configerCell();
    ProfileDoors::open().askForMissingProfile();
}

void NewMoreViewController::viewWillDisappear()
{
    m_versionCheck.cancel();
    NetEngine::sharedInstance()->cancelRequestInDelegate(this);
    if (m_waitingSign) m_waitingSign->hide();
}

void NewMoreViewController::push(ViewController *screen) { navigationController()->push(screen); }

void NewMoreViewController::chooseUser()
{
    if (UserControl::needsLogin()) return AccountDoors::open().login(nullptr);
    m_userCell.removeAlertPoint();
    FrameDoors::open().hideMorePoint();
    push(ProfileDoors::open().myComments(Origin::Pushed));
}

void NewMoreViewController::openOrders()
{
    if (UserControl::needsLogin()) return AccountDoors::open().login(nullptr);
    push(ShopDoors::open().myOrders());
}

void NewMoreViewController::openSettings()
{
    auto *settings = new settingViewController;
    settings->delegate(this);
    push(settings);
}

void NewMoreViewController::clearCacheBtnClicked()
{
    CacheClearing::ask(this, [] { NotificationCenter::instance().post(Notifications::clearCacheSuccess); });
}

void NewMoreViewController::resultWithGetAppOwnerType(const BSAPIResponse &response)
{
    Toasts::hideHUD();
    if (Values::integer(response.jsonResponse[u"OwnerType"]) == 0)
        return CombinedData(NetEngine::subId() == UserControl::userId() ? MayPublish : MayNotPublish);
    const JsonText question = JsonText()
                                  .add("AppId", NetEngine::appId())
                                  .add("UserId", UserControl::userId())
                                  .add("OrgId", Values::text(response.jsonResponse[u"OwnerId"]))
                                  .add("FeatureCode", "PublishContent");
    NetEngine::sharedInstance()->sendFormRequestWithDictionary(
        question, Endpoints::base(u"wkn"_s) + u"/Zenvor.BZQ.WKN.BP.RoleFeatureBP.svc/HasFeatureNew"_s, this,
        [this](const BSAPIResponse &answer) { resultWithHasFeatureNew(answer); });
    m_waitingSign = Toasts::showHUDText(u"加载中..."_s);
}

void NewMoreViewController::resultWithHasFeatureNew(const BSAPIResponse &response)
{
    Toasts::hideHUD();
    CombinedData(response.dataResponse == "true" ? MayPublish : MayNotPublish);
}
