/*
 * Loads the lotteries' list with the player's session and steers the rest by the addresses that
 * the page asks for. The rules turn such addresses into sharing, payments, recharging or the
 * binding of a phone, and the back rules choose between the list, a question and leaving. After a
 * paid order the page is walked back past the payment before the result is loaded. Members such as
 * m_returnsToList, m_lotteryId and m_stepsBack carry what one address or payment has settled to
 * the later steps. A login or a return to the app loads the page anew.
 */
#include "GameScreen.h"

#include "../GMFileUtil.h"
#include "../GoldModule.h"
#include "../recharge/CashViewController.h"
#include "GameAddress.h"
#include "JoinLotteryViewController.h"

#include <core/doors/AccountDoors.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <core/web/rules/OwnPages.h>
#include <kit/device/AppState.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>
#include <kit/storage/Bundle.h>
#include <kit/text/Values.h>
#include <kit/web/WebProfile.h>
#include <session/Endpoints.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr int resultTimeout = 5'000, stepTime = 5'000; // milliseconds

} // namespace

GameScreen::GameScreen(const Manner &manner)
    : WebScreen(u"dud"_s), m_manner(manner),
      m_payments(this, {.color = manner.color,
                        .waitsForCoins = true,
                        .payeeLookup = GMFileUtil::getURLAddressByKey(u"GetAppByIdURL"_s),
                        .paymentNotice = GMFileUtil::getURLAddressByKey(u"PaymentNotifyURL"_s),
                        .balance = [] { return GoldModule::_userBalance(); }}),
      m_handOver(this, Endpoints::environment()),
      m_share(
          this, [this] { return shareOffer(); }, manner.bottomRoom),
      m_ShareURL(Endpoints::base(u"api_host_pay"_s) +
                 Address::filled(u"/LottInfo/MobileShare?appId=%@"_s, {Bundle::infoText(Bundle::appId)})),
      m_player(UserControl::userId())
{
    GameAddress::renewDeviceId();
    observe();
}

void GameScreen::observe()
{
    NotificationCenter &center = NotificationCenter::instance();
    center.observe(Notifications::bindPhoneSuccess, this,
                   [this](const Notification &) { NotificationZVBindPhone(); });
    for (const NotificationName change : {Notifications::loginIn, Notifications::loginOut})
        center.observe(change, this, [this](const Notification &) { NotificationZVLoginFunction(); });
    AppState::whenBecameActive(this, [this] { becomeActive(); });
    connect(&m_payments, &ShopPayments::ended, this, &GameScreen::NotificationZVGoldPay);
    connect(&m_patience, &ClockTimer::fired, this, &GameScreen::stepBackFromPayment);
    connect(page(), &WebPage::loadEnded, this, [this](const LoadEnd &end) {
        // While the walk back from a payment is under way, the end of a load sets off the next
        // step. A load that was replaced does not count, because another has taken its place;
        // should no end be told at all, the timer takes the step instead.
        if (m_patience.isActive() && end.reason != LoadEnd::Replaced) stepBackFromPayment();
    });
}

WebDescription GameScreen::gameDescription()
{
    const AddressTest isDownload =
        Address::contains(Endpoints::bareHost(u"download"_s) + u"/phone/app-finish.html?appid="_s);
    // Limits the retries to a load of the download page that was cancelled.
    const auto wasCalledOff = [isDownload](const LoadEnd &end) {
        return end.reason == LoadEnd::Cancelled && isDownload(end.address);
    };
    return {.color = m_manner.color,
            .bottomRoom = m_manner.bottomRoom,
            .pageName = u"game page"_s,
            .start = [this] { return listPage(); },
            .waiting = {WebWaiting::FirstLoad},
            .failure = {.retries = 3, .isRetried = wasCalledOff},
            .rules = QList{loginCheck()} + steps() + paymentSteps(),
            .backRules = backRules()};
}

PageRequest GameScreen::listPage() const
{
    return GameAddress::fresh(GMFileUtil::getURLAddressByKey(u"LotteryListURL"_s) +
                              GameAddress::getUrlParameter(session()->getSessionId()));
}

void GameScreen::createTheWebView()
{
    // The list is asked for in this user's session, so the user is noted here for
    // NotificationZVLoginFunction to compare with.
    m_player = UserControl::userId();
    waitForLoad();
    load([this] { return listPage(); });
}

void GameScreen::createGoldPayWebView(const QString &word)
{
    // The address is put together inside the function, so it names the session and the device id
    // of the moment in which the load asks for it.
    load([this, word] {
        const QString result = GMFileUtil::getURLAddressByKey(u"GodPayResultURL"_s);
        return GameAddress::fresh(
            Address::filled(result, {session()->getSessionId(), GameAddress::deviceId(),
                                     Bundle::infoText(Bundle::appId), m_lotteryId, word}),
            resultTimeout);
    });
}

QList<AddressRule> GameScreen::steps()
{
    using namespace GameSteps;
    const AddressTest isPersonInfo = GameAddress::onGameHost(u"/LottInfo/PersonInfo"_s);
    const AddressTest hasNoError = Address::contains(u"ErrorCount=0&IsError=false"_s);
    // PersonInfo without errors makes back lead to the list, and any other page that is not blank
    // takes that away again. PersonInfo with errors matches neither rule and leaves the mark as it
    // was.
    const auto backLeadsToList = [this](bool leads) {
        return [this, leads](const PageNavigation &) { m_returnsToList = leads; };
    };
    return {groupChat(this),
            listStep(u"share"_s, 4, [this](const QStringList &values) { takeShareWish(values); }),
            step(isPersonInfo && hasNoError, backLeadsToList(true)),
            step(!GameAddress::isBlank() && !isPersonInfo, backLeadsToList(false))};
}

// The payment's address loads as well, and the reader may come back to it: that is no further order.
QList<AddressRule> GameScreen::paymentSteps()
{
    using namespace GameSteps;
    const QString shop = Endpoints::host(u"api_host_wrc"_s);
    const auto payment = [&](const QString &place, auto pay) {
        AddressRule rule = step(Address::isNew() && Address::beginsWith(shop, place, Qt::CaseSensitive),
                                [this, pay](const PageNavigation &wish) { (this->*pay)(wish.address); });
        rule.who = AddressRule::Who::OwnPage;
        return rule;
    };
    const QString download = u"type=downloadAPP"_s;
    return {payment(u"/?type=jinbi"_s, &GameScreen::showGodPayViewcotroller),
            payment(u"/?type=zenvorzfb"_s, &GameScreen::showGoldAliPayViewCotrollerWithUrl),
            step(Address::isNew() && Address::contains(u"type=chongzhi"_s),
                 [this](const PageNavigation &) { openRecharge(); }),
            step(Address::isNew() && Address::contains(download),
                 [this, download](const PageNavigation &wish) {
                     // Hands on what follows the word, without the one character that parts them:
                     // "type=downloadAPP&id=7" gives "id=7". A screen that is not on display
                     // presents nothing.
                     if (isOnDisplay(this))
                         JoinLotteryViewController::present(wish.address.section(download, 1).mid(1));
                 }),
            step(Address::contains(u"bindphone"_s), [this](const PageNavigation &) { bindPhone(); })};
}

// The payment's page asks for it when its session has expired. A step back from a payment that is done only
// passes by.
AddressRule GameScreen::loginCheck()
{
    AddressRule check = m_handOver.loginCheck();
    check.test = check.test && AddressTest{[this](const PageNavigation &) { return !m_patience.isActive(); }};
    return check;
}

QList<BackRule> GameScreen::backRules()
{
    const auto is = [](const bool &state) {
        // Keeps a reference, so that the rule sees the state at the time of going back and not
        // that of the day the rules were built. It may therefore be given only what lives as long
        // as the rules, such as members of this screen.
        return AddressTest{[&state](const PageNavigation &) { return state; }};
    };
    const auto toList = [this] { createTheWebView(); };
    return {{is(m_returnsToList), toList},
            {is(m_marks.notifyError), [this] { leaveAfterError(); }},
            {GameAddress::onGameHost(u"/lottInfo/list"_s), [this] { leaveFromList(); }},
            {GameAddress::onGameHost(u"/LottInfo/Details"_s) ||
                 GameAddress::onGameHost(u"/LottInfo/joinLottery"_s) || GameAddress::isBlank(),
             toList},
            {Address::contains(Endpoints::bareHost(u"api_host_wrc"_s) + u"/Mobile/Payment"_s),
             [this] { askBeforeLeavingPayment(); }}};
}

void GameScreen::popToSupperViewControll()
{
    m_share.shareAppCancelClick();
    back();
}

void GameScreen::askBeforeLeavingPayment()
{
    m_payments.askBeforeLeaving(u"提示"_s, m_manner.abandonQuestion, [this] { createTheWebView(); });
}

void GameScreen::takeShareWish(const QStringList &values)
{
    const QString won =
        u"#dud#我抽中了1元换购“%1”的机会，你还等什么？#0元参与dud#天天有惊喜，周周有疯狂！%2"_s;
    const QString played =
        u"#dud#参与就有机会1元换购“%1”，你还等什么？#0元参与dud#天天有惊喜，周周有疯狂！%2"_s;
    // Reads up to values[3], so the list needs four values at least, the number given with the
    // rule in steps(). Both texts go in by a single call of arg, so a "%2" within the first is not
    // taken for a place to fill.
    m_shareContent = (values[2] == u"true" ? won : played).arg(values[3], m_ShareURL);
    m_imageUrlString = values.last();
    m_share.clickToShare();
}

AppShareObject GameScreen::shareOffer() const
{
    return {.shareContent = m_shareContent,
            .shareTopic = u"dud"_s,
            .shareGotoUrl = m_ShareURL,
            .shareIcon = m_manner.sharesPagePicture ? m_imageUrlString
                                                    : GMFileUtil::getURLAddressByKey(u"LotteryLogoURL"_s)};
}

void GameScreen::openRecharge()
{
    if (!isOnTop()) return; // a page may ask as often as it likes
    GMInitParameters parameters;
    parameters.userID = UserControl::userId();
    parameters.httpAuthHeader = UserControl::applicationContext();
    navigationController()->push(new CashViewController(parameters));
}

void GameScreen::bindPhone()
{
    AccountDoors::open().bindPhone(nullptr);
    // Back leads to the list from now on, until a step to a page other than PersonInfo clears the
    // mark.
    m_returnsToList = true;
}

void GameScreen::NotificationZVGoldPay(const QVariantMap &order, bool paid)
{
    if (!paid) return;
    // Kept before the steps back begin, since the first of them may load the result at once, and
    // its address names the lottery.
    m_lotteryId = Values::text(order.value(u"lotteryId"_s));
    m_stepsBack = 2;
    stepBackFromPayment();
}

// So that back leads from the result to the ticket, and not to a payment that is done.
void GameScreen::stepBackFromPayment()
{
    // Stopped first, because the result's own load must find the timer at rest: otherwise its end
    // would set off another step, and the login check would pass it by.
    m_patience.stop();
    // After a payment the count is 2: the first call lowers it to 1 and goes back, the second
    // lowers it to 0 and goes back again, and the third loads the result. Where the history ends
    // sooner, the result is loaded sooner.
    if (m_stepsBack == 0 || !page()->canGoBack()) return createGoldPayWebView(u"success"_s);
    --m_stepsBack;
    // Started before the page goes back, so that the end of that load finds the timer active,
    // however soon it comes.
    m_patience.start(stepTime);
    page()->goBack();
}

void GameScreen::NotificationZVBindPhone()
{
    // The function is called by name within the page, so only the platform's own pages are told.
    if (OwnPages::isOwn(QUrl(page()->address()))) page()->runScript(u"BindPhoneCompleted()"_s);
}

// The page's address and its cookies still name the session of a player who has left.
void GameScreen::NotificationZVLoginFunction()
{
    if (m_player == UserControl::userId()) return reloadWebView();
    // Cookies and history go before the list is loaded: the new request must not carry the former
    // session, and back must not reach the former player's pages.
    OwnPages::forgetCookies();
    page()->forgetPages();
    createTheWebView();
}

// The session that the list's address names may have expired meanwhile.
void GameScreen::reloadWebView()
{
    const bool isList = GameAddress::onGameHost(u"/lottInfo/list"_s)(page()->address());
    isList ? createTheWebView() : page()->reload();
}

void GameScreen::becomeActive()
{
    // Before the first address there is nothing to refresh, and a load that is under way is not
    // begun again.
    if (!page()->address().isEmpty() && !page()->isLoading()) reloadWebView();
}

void GameScreen::viewDidDisappear() { WebProfile::switchCacheOff(); }
