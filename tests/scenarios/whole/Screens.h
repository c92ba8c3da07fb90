/*
 * Lists the app's screens with the reader and the steps that lead to each, so that a story can
 * visit them by walking through a table. A row gives its steps as one string, which is split when
 * asked for; where a step says "door", the row's function is called with the running phone. The
 * helpers above the table build such functions for pushed screens, payments, the newest post and
 * clicks in a web form. The table is made once, but its doors run at each visit and take
 * addresses, orders and screens afresh then.
 */
#pragma once

#include "../HomeStory.h"

#include <ads/places/ZVAdvRedBonusAlert.h>
#include <coins/games/JoinLotteryViewController.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/PaymentDoors.h>
#include <core/doors/ShopDoors.h>
#include <core/pictures/pager/PictureViewer.h>
#include <core/state/UserControl.h>
#include <core/web/InAppBrowser.h>
#include <kit/screens/NavigationController.h>
#include <kit/web/WebPage.h>
#include <platform/server/World.h>
#include <platform/shop/Orders.h>
#include <session/Endpoints.h>
#include <square/SquareRouter.h>
#include <square/data/HDCoreDataHelper.h>

// All screens of the app and the ways to them, for stories that visit each.
namespace Screens {

enum class Reader { Guest, Member }; // a member is 13800000001, with the trade password 123456

// A plain aggregate, filled by position in the table below. A row that ends after its way has an
// empty door, which steps() takes as the sign that taps alone are enough.
struct Screen
{
    const char *name; // its class
    Reader reader;
    // What is tapped from the home on: "menu:我的 > 设置". "field=words" types, "push …" has the platform
    // send a message, "no back" waits until that has gone, and "door" stands for the function below.
    QString way;
    // Opens what no tap opens; at the end of the way, unless that says otherwise.
    std::function<void(Story &)> door = {};

    // Needs no phone: it only cuts up the string, and the story has to carry the steps out in this
    // order, starting from the home.
    QStringList steps() const
    {
        // The separator includes its blanks, so the label "分享有分成规则说明>>" stays in one piece. An
        // empty way gives no steps at all; without SkipEmptyParts it would give one empty step,
        // which nothing could tap.
        const QStringList steps = way.split(u" > "_s, Qt::SkipEmptyParts);
        // "menu:广场 > menu:首页" with a door becomes three steps, the door last, and an empty way
        // becomes the door alone. A way that names the door itself keeps it where it stands and
        // does not get a second one.
        return door && !steps.contains(u"door") ? steps + QStringList{u"door"_s} : steps;
    }
};

// Asked for anew at each use, and only valid once the app of this phone has started, as it goes
// through the app's drawer.
inline NavigationController *homeNavigation(Story &phone)
{
    return phone.app()->leftDrawer()->navRootController();
}

// Takes a function that makes the screen and not the screen itself: the table is built once, while
// each visit needs a new one. The function is copied into the door, since the argument is gone by
// the time it runs.
inline std::function<void(Story &)> pushes(const std::function<ViewController *()> &make)
{
    return [make](Story &phone) { homeNavigation(phone)->push(make()); };
}

// The pointer to a member picks the payment, such as payWithCoins or payOnline. The doors
// themselves are looked up when the visit takes place, not when the table is built.
inline std::function<void(Story &)> pays(PaymentDoors::Payment PaymentDoors::*door)
{
    return [door](Story &phone) {
        auto &orders = phone.platform.world().the<platform::Orders>();
        // The newest state of the order is taken from the platform's world, for whoever is logged
        // in at that moment. A user without orders gets a default one here, so this never stops
        // for lack of an entry.
        platform::ShopOrder order = orders.of(UserControl::userId()).value(0);
        order.state = platform::ShopOrder::Unpaid; // an earlier visit may have paid that one
        // The order as stored is taken back, because the payment below has to name the id under
        // which the platform knows it. The payment gets each value as text, and some of them under
        // two keys, such as AppId and appId; the amounts are fixed and do not follow the order.
        order = orders.add(order);
        (PaymentDoors::open().*door)({{"UserID", UserControl::userId()},
                                      {"HttpAuthHeader", UserControl::applicationContext()},
                                      {"amountMoney", "2600"},
                                      {"money", "2.60"},
                                      {"payId", order.payeeId},
                                      {"payeeId", order.payeeId},
                                      {"outTradeId", order.id},
                                      {"AppId", order.appId},
                                      {"appId", order.appId}},
                                     homeNavigation(phone)->top(), UserControl::themeColor(), {});
    };
}

inline void openNewestPost(Story &phone)
{
    // Reads only what the store already holds. The table therefore visits 广场 first and goes back
    // to the home before it calls this; with an empty store nothing opens.
    const QList<PostPlace> posts = postStore().places(SquareMode::Forum);
    if (!posts.isEmpty())
        homeNavigation(phone)->push(SquareRouter::detailPage(postStore().post(posts.first().key)->mainId));
}

// Clicks on what has this id in the form for contributions.
inline void clickOnForm(Story &phone, const QString &id)
{
    QQuickItem *form = phone->item("contribution page");
    // Returns without a word when the form is not on the screen, so the step before has to see to
    // it that it is. The row that uses this waits with "no back" for that reason.
    if (!form) return;
    // Runs later, when the page has answered, and refers to the phone, which must still be there
    // then. The place counts from the corner of the form and is moved to the window's coordinates
    // before the mouse is pressed. An answer that is no list gives 0, 0, and the click lands on
    // the form's top left corner.
    const auto click = [&phone, form](const QVariant &place) {
        const QPointF inForm(place.toList().value(0).toDouble(), place.toList().value(1).toDouble());
        QTest::mouseClick(phone->view(), Qt::LeftButton, {}, form->mapToScene(inForm).toPoint());
    };
    // An element at 20, 40 that is 100 wide and 30 high gives 70, 55. The rectangle is measured
    // once and passed in as r. The id goes between single quotes, so it must not contain one
    // itself.
    const QString middle =
        u"(r => [r.x + r.width / 2, r.y + r.height / 2])(document.getElementById('%1').getBoundingClientRect())"_s;
    // The form is handed over as the context of the answer, and the click is a mouse event sent to
    // the window, not a call inside the page.
    form->property("controller").value<WebPage *>()->runScript(middle.arg(id), form, click);
}

inline const QList<Screen> &all()
{
    using enum Reader;
    // Kept as a function, so the base address is looked up when a door opens and not when the
    // table is built. The doors that need it copy it, as they outlive this call.
    const auto guide = [] { return Endpoints::base("portal") + "/guide"; };
    static const QString article = u"news:"_s + HomeStory::homeHeadline;
    // Fills in the whole form for taking coins out. The rows for the password and for the result
    // go on from here, so a change of this form is made in one place.
    static const QString cashOut = "menu:更多 > menu:我的金币 > 提现 > next button > 提现金币数=120 > "
                                   "提款方名称=江予安 > 联系电话=13800000001 > next button";
    // Names the door at the front, because the desk has to be open before a password can be typed.
    // Without that word the door would come last, after steps that have nothing to work on.
    static const QString atTheDesk = "door > password=123456 > ";
    // The reader belongs to the way: "menu:我的 > user row" leads a guest to LoginViewController and
    // a member to MyCommentViewController, so the login has to be settled before the first step.
    // Some labels depend on the steps before them. "2条新消息" appears because exactly two messages
    // were pushed, a comment and a praise, and "(完成1/9)" because one photo was chosen. The strings
    // above are static, so they are made once together with the table.
    static const QList<Screen> screens{
        {"LeftRootViewController", Guest, "menu"},
        {"CenterNewsViewController", Guest, "segment:本地"},
        {"CardCenterNewsViewController", Guest, "menu > column:生活"},
        {"AtlasCenterNewsViewController", Guest, "menu > column:影像"},
        {"WebColumnViewController", Guest, "menu > column:便民"},
        {"SearchViewController", Guest, "search"},

        {"ListAndCardNewDetailViewController", Guest, article},
        {"SettingView", Guest, article + " > more"},
        {"CheckAuthorViewController", Guest, article + " > more > 查看作者"},
        {"ReportNewsViewController", Member, article + " > more > 举报"},
        {"SShareAppView", Guest, article + " > share"},
        {"CheckAllCommentViewController", Guest, article + " > comments"},
        {"GalleryDetailViewController", Guest, "menu > column:影像 > news:一条巷子的二十四小时"},
        {"PictureViewer", Guest, "",
         [=](Story &phone) { phone.app()->window()->lay(new PictureViewer({guide()}, 0)); }},
        {"ZVCommonLinkViewController", Guest, "",
         [=](Story &) { ZVCommonLinkViewController::present(guide()); }},
        {"ZVAdvRedBonusAlert", Guest, "",
         [](Story &) { ZVAdvRedBonusAlert::showWithSkinColor(UserControl::themeColor()); }},
        {"ZVAdvertisementDetailsViewController", Guest, "",
         [=](Story &) { AdvertisingDoors::open().landingPage(guide(), {}, {}); }},

        {"MenuViewController", Guest, "menu:更多"},
        {"ZVMenuCustormViewController", Guest, "menu:更多 > menu:天气"},
        {"CreatAppViewController", Guest, "menu:更多 > menu:创建APP"},
        {"ContentManagerViewController", Member, "menu:更多 > menu:我要投稿"},
        {"HFMutableSelectPhotoViewController", Member, "menu:更多 > menu:我要投稿 > no back",
         [](Story &phone) { clickOnForm(phone, "album"); }},
        {"CustomViewController", Guest, "menu:更多 > menu:商城"},
        {"ZVADWallViewController", Guest, "menu:更多 > menu:厂家直营"},
        {"HFTopLinkWebViewController", Guest,
         "menu:更多 > menu:厂家直营 > 分享有分成 > 分享有分成规则说明>>"},
        {"ZVTWLinkContentViewController", Guest, "",
         pushes([=] { return ShopDoors::open().shopPage(guide()); })},

        {"NewMoreViewController", Guest, "menu:我的"},
        {"LoginViewController", Guest, "menu:我的 > user row"},
        {"NewRegisterViewController", Guest, "menu:我的 > user row > 注册"},
        {"ZVMAPPProtocolViewController", Guest, "menu:我的 > user row > 注册 > 《使用协议》"},
        {"EmailRegisterViewController", Guest, "menu:我的 > user row > 注册 > 使用邮箱注册"},
        {"ForgetPasswordViewController", Guest, "menu:我的 > user row > 忘记密码？"},
        {"NewPhoneFindPWDViewController", Guest, "menu:我的 > user row > 忘记密码？ > 通过手机找回"},
        {"EmailFindPasswordViewController", Guest, "menu:我的 > user row > 忘记密码？ > 通过邮箱找回"},
        {"ThirdPartyViewController", Guest, "menu:我的 > user row > 使用腾讯QQ登陆"},
        {"SAppShareViewController", Guest, "menu:我的 > 分享给好友"},
        {"aboutViewController", Guest, "menu:我的 > 关于"},
        {"ZVPublisherInformationViewController", Guest, "menu:我的 > 关于 > 发布者信息"},
        {"ZVPContentIWebViewController", Guest, "menu:我的 > 关于 > 发布者信息 > introduction"},
        {"ZVFeedbackViewController", Member, "menu:我的 > 关于 > 意见反馈"},
        {"MyOrderViewController", Member, "menu:我的 > 我的订单"},
        {"MyCommentViewController", Member, "menu:我的 > user row"},
        {"MyCollectionViewController", Member, "menu:我的 > user row > favourites tab"},
        {"UserInfomationViewController", Member, "menu:我的 > user row > edit profile"},
        {"EditUserInfoViewController", Member, "menu:我的 > user row > edit profile > 昵称"},
        {"AlbumPicker", Member, "menu:我的 > user row > edit profile > 头像 > 从相册选取"},
        {"SquareCutScreen", Member, "menu:我的 > user row > edit profile > 头像 > 从相册选取 > 照片2"},
        {"HPPersonalInfoViewController", Member, "menu:我的 > user row > own photo"},
        {"HPSquareBrowserViewController", Member, "menu:我的 > user row > own photo > 我的推广红包"},
        {"HPMyOrderViewController", Member, "menu:我的 > user row > own photo > 我的订单"},

        {"settingViewController", Guest, "menu:我的 > 设置"},
        {"SysConfigurationViewController", Guest, "menu:我的 > 设置 > 图片加载模式"},
        {"MessageSettingViewController", Guest, "menu:我的 > 设置 > 新消息通知"},
        {"ZVIHViewController", Member, "menu:我的 > 设置 > 兴趣设置"},
        {"AccountSecurityViewController", Member, "menu:我的 > 设置 > 账号管理"},
        {"PhoneAccountBindViewController", Member, "",
         [](Story &) { AccountDoors::open().bindPhone(nullptr); }},
        {"EmailAccountBindViewController", Member, "menu:我的 > 设置 > 账号管理 > 邮箱帐号"},
        {"ChangeLoginPWDViewController", Member, "menu:我的 > 设置 > 账号管理 > 修改登录密码"},
        {"ChangeTradePWDViewController", Member, "menu:我的 > 设置 > 账号管理 > 修改交易密码"},
        {"LoginGetBackPassword", Member, "menu:我的 > 设置 > 账号管理 > 找回交易密码"},
        {"ZVRealNameAuthViewController", Member, "menu:我的 > 设置 > 账号管理 > 实名认证"},

        {"MainCoinController", Guest, "menu:更多 > menu:我的金币"},
        {"TitleMenu", Member, "menu:更多 > menu:我的金币 > 我的金币"},
        {"EarnAndExpensesViewController", Member, "menu:更多 > menu:我的金币 > 我的金币 > go to 收支记录"},
        {"EarnGoldScrollView", Member, "menu:更多 > menu:我的金币 > 赚金币"},
        {"ECWebViewController", Member, "menu:更多 > menu:我的金币 > 赚金币 > task:刮刮乐"},
        {"CashViewController", Member, "menu:更多 > menu:我的金币 > 充值"},
        {"CashMViewController", Member, "", pushes([] { return CoinDoors::open().recharge(); })},
        {"SelectBankViewController", Member, "menu:更多 > menu:我的金币 > 提现"},
        {"AddCarNumberController", Member, "menu:更多 > menu:我的金币 > 提现 > 添加银行卡"},
        {"WDInformationController", Member, "menu:更多 > menu:我的金币 > 提现 > next button"},
        {"CashOutViewController", Member, cashOut},
        {"EntePasswordViewController", Member, cashOut + " > next button"},
        {"WDResultViewController", Member, cashOut + " > next button > 请输入交易密码=123456 > next button"},
        {"LotteryViewController", Member, "menu:更多 > menu:幸运抽奖"},
        {"ActivityView", Guest, "",
         [](Story &phone) {
             // Counts the requests so far. Earlier visits may have left some, which is why the
             // wait below compares with the count from before and not with zero.
             const auto asked = [&] { return phone.platform.requests("GetCatechismAd").size(); };
             const qsizetype before = asked();
             // The platform has to be set before the view is opened, since the view sends its
             // question right away.
             phone.platform.console("lucky all");
             CoinDoors::open().luckyView();
             // The result of the wait is not looked at: if no request comes, the door simply
             // returns after the time is up.
             Phone::waitFor([&] { return asked() > before; }); // else it can come over a later screen
         }},
        {"JoinLotteryViewController", Guest, "",
         [=](Story &) { JoinLotteryViewController::present(guide()); }},

        {"GoldDeskViewController", Member, "", pays(&PaymentDoors::payWithCoins)},
        {"DeterminingPaymentController", Member, atTheDesk + "pay button", pays(&PaymentDoors::payWithCoins)},
        {"PayRequestViewController", Member, atTheDesk + "pay button > confirm button",
         pays(&PaymentDoors::payWithCoins)},
        {"GetBackPasswordWithUsViewController", Member, "door > 忘记密码", pays(&PaymentDoors::payWithCoins)},
        {"GoldAlipayViewController", Member, "", pays(&PaymentDoors::payOnline)},
        {"SetPasswordController", Member, "",
         pushes([] { return PaymentDoors::open().firstTradePassword(UserControl::themeColor(), Qt::red); })},

        {"NobChatHostViewController", Guest, "menu:聊天"},
        {"ChatViewController", Guest, "menu:聊天 > tab:消息 > row:江边夜话"},
        {"ZVPresenterListViewController", Member, "menu:聊天 > tab:消息 > row:江边夜话 > message field=@"},
        {"ZVGroupChatSetViewController", Member,
         "menu:聊天 > tab:消息 > row:江边夜话 > group menu > item:提醒设置"},
        {"ZVCommunicationNews", Guest, "menu:聊天 > tab:通讯录 > row:客服"},
        {"ZVGroupChatListViewController", Guest, "menu:聊天 > tab:通讯录 > row:群组"},
        {"AdlistViewController", Guest, "push packet 开业大吉 > menu:聊天 > tab:消息 > row:红包"},
        {"TadeLastContectViewController", Member,
         "push customer 到了吗 > menu:聊天 > tab:消息 > row:客服助手"},
        {"SeePhotosViewController", Member, "push picture > menu:聊天 > tab:消息 > row:林晚舟 > 图片"},
        {"CaptureViewController2", Member, "menu:聊天 > tab:消息 > row:江边夜话 > expand > 照片 > 照片1"},

        {"HDMicroshareViewController", Guest, "menu:广场"},
        {"HDMenuView", Guest, "menu:广场 > ZenvorNews论坛"},
        {"HDSquareDetailController", Guest, "menu:广场 > menu:首页", openNewestPost},
        {"HDNewMessListViewController", Member,
         "push square comment 好看 > push square praise > menu:广场 > 2条新消息"},
        {"HDParticularsViewController", Guest, "menu:广场 > icon:叶清欢"},
        {"HDMicroPhotoViewController", Guest, "menu:广场 > photo:0"},
        {"HDSquareBrowserViewController", Guest, "",
         pushes([=] { return SquareRouter::browser(guide(), "指南"); })},
        {"HDPublishViewController", Guest, "menu:广场 > publish"},
        {"HDSelectedPhotoViewController", Guest, "menu:广场 > publish > 添加照片 > 从相册选择"},
        {"HDSeeUserPhotosViewController", Guest,
         "menu:广场 > publish > 添加照片 > 从相册选择 > 照片1 > (完成1/9) > 已选照片1"},
        {"CameraScreen", Guest, "menu:广场 > publish > 添加照片 > 拍照"},
    };
    // Refers to the one table, which lasts until the program ends, so a story may keep references
    // to its rows.
    return screens;
}

} // namespace Screens
