/*
 * Fills the doors, shared objects whose members are callables, so that a module can open another's
 * screens knowing only the doors. wireModules runs the wire functions one after the other, and
 * main calls it before it makes the AppDelegate. A screen is built when its door is called, not
 * here, and a door that returns a new object makes a fresh one for each call. Some functions also
 * start work at once, such as wirePush, wireSquare, wireCoinHome and wirePayDesk.
 */
#include "Wiring.h"

#include "UrlReturns.h"

#include <about/aboutViewController.h>
#include <about/publisher/PublisherInformationViewController.h>
#include <account/AccountScreens.h>
#include <account/security/PhoneAccountBindViewController.h>
#include <ads/places/AppAdvertising.h>
#include <ads/service/ZVAdvertisement.h>
#include <article/ListAndCardNewDetailViewController.h>
#include <author/CheckAuthorViewController.h>
#include <behaviour/SMDataCollectionApi.h>
#include <chat/services/ZVCommunicationApi.h>
#include <coins/GoldModule.h>
#include <coins/games/LotteryViewController.h>
#include <coins/home/MainCoinController.h>
#include <coins/recharge/CashViewController.h>
#include <coins/records/TradeFiles.h>
#include <comments/ArticleCommentsController.h>
#include <comments/CheckAllCommentViewController.h>
#include <contribute/ContentManagerViewController.h>
#include <core/doors/AccountDoors.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/doors/BehaviourDoors.h>
#include <core/doors/ChatDoors.h>
#include <core/doors/CoinDoors.h>
#include <core/doors/FrameDoors.h>
#include <core/doors/PaymentDoors.h>
#include <core/doors/ProfileDoors.h>
#include <core/doors/ReadingDoors.h>
#include <core/doors/SharingDoors.h>
#include <core/doors/ShopDoors.h>
#include <core/doors/SquareDoors.h>
#include <core/state/UserControl.h>
#include <frame/launch/CGlodalManager.h>
#include <frame/menu/ZVMenuCommonViewController.h>
#include <frame/menu/ZVMenuConfiguration.h>
#include <news/pager/CenterViewController.h>
#include <news/search/SearchViewController.h>
#include <pay/GoldPay.h>
#include <pay/password/AccountTradePassword.h>
#include <pay/password/GPSetPassWordViewController.h>
#include <photos/GalleryDetailViewController.h>
#include <profile/editing/UserInfomationViewController.h>
#include <profile/more/NewMoreViewController.h>
#include <profile/page/MyCommentViewController.h>
#include <push/ZVMessageCenterApi.h>
#include <session/LoginAndRegister.h>
#include <session/MessageCenterStart.h>
#include <sharing/invite/SAppShareViewController.h>
#include <sharing/invite/ShareAppViewController.h>
#include <sharing/panels/NewsShareBox.h>
#include <sharing/panels/ShareAppView.h>
#include <sharing/sending/ShareSDK.h>
#include <shop/CustomViewController.h>
#include <shop/MyOrderViewController.h>
#include <shop/ZVADWallViewController.h>
#include <shop/ZVTWLinkContentViewController.h>
#include <square/HDSquare.h>
#include <square/data/HDCoreDataHelper.h>
#include <square/data/HDUserDefault.h>
#include <square/pages/HPPersonalInfoViewController.h>

namespace {

// One function a module: the doors that it fills.

void wireNews()
{
    // ReadingDoors is filled by several functions: this one and those for articles, comments,
    // photos and authors. Each sets members of its own, so none overwrites another's.
    ReadingDoors::open().columnPager = [] { return new CenterViewController; };
    ReadingDoors::open().search = [] {
        auto *search = new SearchViewController;
        search->setLevel(SearchViewController::Pushed);
        return search;
    };
    ReadingDoors::open().tagSearch = [](const QString &tag) {
        auto *search = new SearchViewController;
        search->setLevel(SearchViewController::Pushed);
        // The level is set first, so the search for the tag starts on a screen that already knows
        // it was pushed.
        search->autoSearchWithContent(tag);
        return search;
    };
}

void wireArticle()
{
    ReadingDoors::open().article = [](const Reading &reading) {
        return new ListAndCardNewDetailViewController(reading);
    };
}

void wireComments()
{
    ReadingDoors::open().articleComments = [](const News &news, InputBoxView *bar) {
        return new ArticleCommentsController(news, bar);
    };
    ReadingDoors::open().allComments = [](const News &news) {
        return new CheckAllCommentViewController(news);
    };
}

void wireAccount()
{
    AccountDoors::open().accountManage = [](ViewController *over) {
        // This door takes no back action, so an empty one is handed over before the view is shown.
        // The login door does the same, while loginWithBack passes its caller's action along with
        // the call that shows the form.
        AccountScreens::instance().customReturnBtn({});
        AccountScreens::instance().showAccountManageView(over);
    };
    AccountDoors::open().login = [](ViewController *over) {
        AccountScreens::instance().customReturnBtn({});
        AccountScreens::instance().showLoginView(over);
    };
    AccountDoors::open().loginWithBack = [](ViewController *over, std::function<void()> back) {
        AccountScreens::instance().showLoginView(over, std::move(back));
    };
    AccountDoors::open().bindPhone = [](ViewController *over) {
        AccountScreens::instance().showPhoneAccountBindView(over, PhoneAccountBindViewController::ForModule);
    };
}

void wirePush()
{
    session()->setPushChannel(&ZVMessageCenterApi::shareInstance());
    // Made when this line first runs, after the session has its push channel, and kept until the
    // program ends. As a plain local it would be gone when wirePush returns.
    static const MessageCenterStart start;
}

void wireSharing()
{
    SharingDoors &doors = SharingDoors::open();
    doors.registerShareKeys = [](const QString &weixinKey, const QString &weiboKey) {
        ShareSDK::RegisterWeixinSDK(weixinKey);
        ShareSDK::RegisterWeiboSDK(weiboKey);
    };
    doors.share = [](const News &news, SharedKind kind, ViewController *over) {
        NewsShareBox::showOver(over, {news, kind});
    };
    doors.shareBox = [](ViewController *owner, SharingDoors::Chosen chosen) {
        // The callback arrives by value and is moved on, so the box holds its own and does not
        // depend on the caller's variable.
        return new PopShareBox(owner, std::move(chosen));
    };
    doors.shareSheet = [](SharingDoors::Chosen chosen, std::function<void()> cancelled) {
        return new ShareAppView(std::move(chosen), std::move(cancelled));
    };
    doors.shareTo = ShareSDK::shareInSDKType;
    // The theme colour is read whenever the page is opened. Read outside the lambda, it would stay
    // what it was at the start.
    doors.shareAppPage = [] { return new SAppShareViewController(UserControl::themeColor()); };
    doors.compactShareAppPage = [] { return new ShareAppViewController; };
    // Closes the circle for returns: the share clients hand an address to openURL, which finds the
    // app by the first letters and gives the address back to ShareClients::handleOpenURL with that
    // app named.
    ShareClients::setUrlOpener(UrlReturns::openURL);
}

void wirePhotos()
{
    ReadingDoors::open().photoSet = [](const Reading &reading) {
        return new GalleryDetailViewController(reading);
    };
}

void wireAuthor()
{
    ReadingDoors::open().author = [](const QString &authorId) {
        return new CheckAuthorViewController(authorId);
    };
}

void wireAds()
{
    AdvertisingDoors &doors = AdvertisingDoors::open();
    doors.layStartCover = AppAdvertising::layStartCover;
    doors.showRedEnvelopeOrLuckyView = AppAdvertising::showRedEnvelopeOrLuckyView;
    doors.showStartAdvertisement = AppAdvertising::showStartAdvertisement;
    doors.advertisements = AppAdvertising::advertisements;
    doors.articleAdvertisement = AppAdvertising::articleAdvertisement;
    doors.advertisementShown = AppAdvertising::advertisementShown;
    doors.openAdvertisement = AppAdvertising::openAdvertisement;
    // The function itself is stored, without a call, so wiring does not ask for the shared
    // presenter. That happens when the door is used.
    doors.advertisementPresenter = ZVAdvertisement::sharedZVAdvertisement;
    doors.landingPage = AppAdvertising::landingPage;
    doors.wallet = AppAdvertising::wallet;
}

void wireChat()
{
    ChatDoors::open().makeChatStore = ZVCommunicationApi::makeChatStore;
    ChatDoors::open().chat = ZVCommunicationApi::ZVCommunicationWithChatTitle;
    ChatDoors::open().chatWith = ZVCommunicationApi::ZVCommunicationWithUerId;
    ChatDoors::open().groupChat = ZVCommunicationApi::ZVSquareInitWithSquareId;
    // The chat module reports through two callbacks, the door through one. The second callback
    // takes no arguments and becomes answer(nullptr), so whoever uses this door must expect a null
    // controller. It holds its own copy of answer, because the reference need not live as long as
    // the request.
    ChatDoors::open().ownerChat = [](const QString &appId, const QColor &color, QObject *context,
                                     const std::function<void(ViewController *)> &answer) {
        ZVCommunicationApi::getCustomControllerBlockWithAppID(appId, color, context, answer,
                                                              [answer] { answer(nullptr); });
    };
    ChatDoors::open().redEnvelope = ZVCommunicationApi::openRedEnvelope;
}

void wireBehaviour()
{
    BehaviourDoors::open().initDataCollectionCenter = SMDataCollectionApi::InitDataCollectionCenter;
}

void wireProfile()
{
    ProfileDoors::open().morePage = [] { return new NewMoreViewController; };
    ProfileDoors::open().userProfile = [] { return new UserInfomationViewController; };
    ProfileDoors::open().myComments = [](Origin origin) { return new MyCommentViewController(origin); };
}

void wireSquare()
{
    // Profiles, messages and logouts arrive also while the square has never been opened.
    HDUserDefault::shareInstance();
    HDCoreDataHelper::shareInstance();
    SquareDoors::open().square = [](const QString &title, MenuLevel level) {
        // Unlike the doors that make a new screen, this one asks the shared square for the feed
        // that belongs to the title and level.
        return HDSquare::sharedHDSquare().feedForMenu(title, level);
    };
}

void wirePersonalHome()
{
    SquareDoors::open().personalHome = [](const QColor &color, int integrationType, ViewController *profile) {
        auto *page = new HPPersonalInfoViewController(color, integrationType);
        // The profile is handed over before the page is told to show it.
        page->setMyInformationController(profile);
        page->setIsShowMyInformation(true);
        return page;
    };
}

void wireAbout()
{
    ProfileDoors::open().about = [] { return new aboutViewController; };
    ProfileDoors::open().publisherPage = [] { return new PublisherInformationViewController; };
}

void wireContribute()
{
    ProfileDoors::open().contribute = [](ContributionLevel level, const QString &title, const QString &fid) {
        return new ContentManagerViewController(level, title, fid);
    };
}

void wireCoinHome()
{
    CoinDoors::open().coinHome = [](const QVariantMap &parameters, const QColor &color,
                                    std::function<void()> back) {
        // This object lives only for the call, so the back action has to be set before the screen
        // is made; afterwards there is nothing left to set it on.
        GoldModule coins;
        coins.customReturnBtn(std::move(back));
        return coins.appearPresentGoldMouleWithParams(GMInitParameters(parameters), color);
    };
    CoinDoors::open().coinBalance = GoldModule::getBalanceOfUser;
    // Not a door: this runs during the wiring itself, whether or not the coin screens are ever
    // opened.
    TradeFiles::followUser();
}

void wireRecharge()
{
    CoinDoors::open().recharge = [] { return new CashMViewController; };
}

void wireGames()
{
    CoinDoors::open().lottery = [](LotteryLevel level, std::function<void()> leave) {
        // The door speaks of a LotteryLevel and the coin module of a LotteryHost, so the level is
        // converted here, and neither side needs the other's type.
        return GoldModule::appearPresentLotteryViewWithLogin(LotteryHost(level), UserControl::themeColor(),
                                                             std::move(leave));
    };
    CoinDoors::open().luckyView = [] {
        GoldModule::getLuckyViewWithNavigationController(UserControl::themeColor());
    };
}

void wirePayDesk()
{
    GoldPay &desk = GoldPay::ShareGoldPayInstance(); // watches the pushes about orders from now on
    // Turns a member function of GoldPay into a door. Given showGoldPayWithNavigationController,
    // it returns a callable that prepares the desk and then calls that function on it. Both doors
    // refer to the one shared desk, which must therefore outlive them.
    const auto opens = [&desk](auto pay) {
        return [&desk, pay](const QVariantMap &dictionary, ViewController *screen, const QColor &color,
                            std::function<void(bool)> paid) {
            // Colour and delegate belong to the shared desk, so each payment sets them anew before
            // its screen opens. Otherwise the desk would still hold the screen and the callback of
            // the payment before. The screen must not be null, as its navigation controller is
            // asked for next.
            desk.setNaviGationBarColor(color);
            desk.setGoldPayDelegete({screen, std::move(paid)});
            (desk.*pay)(screen->navigationController(), dictionary, nullptr);
        };
    };
    PaymentDoors::open().payWithCoins = opens(&GoldPay::showGoldPayWithNavigationController);
    PaymentDoors::open().payOnline = opens(&GoldPay::pushGoldAlipayViewCotrollerWithNavigationController);
    // The screen goes along so that the desk can tell whose payment is given up.
    PaymentDoors::open().giveUp = [&desk](const ViewController *screen) { desk.giveUp(screen); };
}

void wireTradePassword()
{
    PaymentDoors::open().tradePassword = [](TradePassword purpose, ViewController *account) {
        // The door takes the purpose first and showOver the screen first, so the function cannot
        // be stored directly as some others are.
        AccountTradePassword::showOver(account, purpose);
    };
    PaymentDoors::open().firstTradePassword = [](const QColor &bar, const QColor &button) {
        return new SetPasswordController(bar, button);
    };
}

void wireShop()
{
    ShopDoors::open().shopPage = [](const QString &address) {
        return new ZVTWLinkContentViewController(address);
    };
    ShopDoors::open().shop = [](const QString &address, const QString &title, MenuLevel level) {
        auto *shop = new CustomViewController(title);
        // A page opened from a menu passes its level on; shopTab below loads its address without
        // one.
        shop->loadWebViewWithUrl(address, level);
        return shop;
    };
    ShopDoors::open().shopTab = [](const QString &address, const QString &title) {
        auto *shop = new CustomViewController(title);
        shop->loadWebViewWithUrl(address);
        return shop;
    };
    ShopDoors::open().promotionWall = [](const QString &title, MenuLevel level) {
        return new ZVADWallViewController(title, level);
    };
    ShopDoors::open().myOrders = [] { return new MyOrderViewController; };
}

void wireFrame()
{
    FrameDoors::open().hideMainMenu = [](bool hidden) {
        // The menu takes a number: 1 hides it and 0 shows it.
        ZVMenuConfiguration::sharedZVMenuConfiguration()->showOrHiddenMenuView(hidden ? 1 : 0);
    };
    FrameDoors::open().hideMorePoint = [] {
        // True hides the point, the same call that a logout makes.
        ZVMenuConfiguration::sharedZVMenuConfiguration()->showorHiddenMoreAlertPoint(true);
    };
    FrameDoors::open().restoreMainMenu = ZVMenuCommonViewController::restoreMainMenu;
    FrameDoors::open().audioBar = [] { return CGlodalManager::SharedObj()->createAudioPlayerView(); };
}

} // namespace

void wireModules()
{
    // The list holds plain function pointers and runs from left to right. A new wire function must
    // be added here, or its doors stay unfilled although everything compiles.
    for (const auto wire :
         {wireNews,     wireArticle,      wireComments, wireAccount,       wirePush,      wireSharing,
          wirePhotos,   wireAuthor,       wireAds,      wireChat,          wireBehaviour, wireProfile,
          wireSquare,   wirePersonalHome, wireAbout,    wireContribute,    wireFrame,     wireCoinHome,
          wireRecharge, wireGames,        wirePayDesk,  wireTradePassword, wireShop})
        wire();
}
