/*
 * Leads from the coins' home to the login, recharge, withdrawal, records, task and shop screens.
 * Recharge, records and withdrawal first send a reader who needs a login there, and hand freshly
 * filled parameters to the screen they open. Withdrawal is a chain of two requests: the
 * certification state decides whether the accounts are asked for, and their answer decides which
 * screen follows. Both requests hang on the receiver of `m_coins`, which is replaced at a login.
 */
#include "MainCoinController.h"

#include "../GMFileUtil.h"
#include "../GoldModuleCommHelp.h"
#include "../cashout/AddCarNumberController.h"
#include "../cashout/AuthenticationViewController.h"
#include "../cashout/SelectBankViewController.h"
#include "../games/ECWebViewController.h"
#include "../games/LotteryViewController.h"
#include "../recharge/CashViewController.h"
#include "../records/EarnAndExpensesViewController.h"

#include <core/doors/AccountDoors.h>
#include <core/doors/AdvertisingDoors.h>
#include <core/shopping/ShopAddresses.h>
#include <core/state/Notifications.h>
#include <core/state/UserControl.h>
#include <kit/screens/NavigationController.h>
#include <kit/screens/OnDisplay.h>
#include <kit/screens/PhoneWindow.h>
#include <kit/text/JsonText.h>
#include <kit/web/WebProfile.h>
#include <session/LoginAndRegister.h>

// Credential and user id are read anew at every call, since the login may have changed after this
// screen was made. The result refers to the member itself, so a later call alters what an earlier
// reference shows.
const GMInitParameters &MainCoinController::presentParameters()
{
    m_parameters.httpAuthHeader = UserControl::applicationContext();
    m_parameters.userID = UserControl::userId();
    return m_parameters;
}

bool MainCoinController::hasCredential()
{
    if (!UserControl::applicationContext().isEmpty()) return true;
    LibraryHuds::sayFailed(this);
    return false;
}

// The menu hidden here is asked back by viewWillAppear, which posts showMenu.
void MainCoinController::open(ViewController *screen, bool animated)
{
    NotificationCenter::instance().post(Notifications::hideMenu);
    navigationController()->push(screen, animated);
}

void MainCoinController::ClickTolanding()
{
    session()->customFaceStyle(GoldModuleCommHelp::shareInstance().faceStyle());
    AccountDoors::open().login(nullptr);
}

void MainCoinController::earnViewClickToBindPhone()
{
    AccountDoors::open().bindPhone(navigationController());
}

void MainCoinController::clickToRecharge()
{
    // The login test comes first, so that a reader without one gets the login and not the failure
    // notice of hasCredential. isInFront then drops a tap that arrives while another screen is in
    // front.
    if (UserControl::needsLogin()) return ClickTolanding();
    if (!isInFront() || !hasCredential()) return;
    open(new CashViewController(presentParameters()), m_parameters.animated);
}

void MainCoinController::openRecords()
{
    if (UserControl::needsLogin()) return ClickTolanding();
    if (!isInFront() || !LibraryHuds::isConnectionAvailable(this) || !hasCredential()) return;
    open(new EarnAndExpensesViewController(presentParameters()), m_parameters.animated);
}

void MainCoinController::clickToWithdrawals()
{
    if (UserControl::needsLogin()) return ClickTolanding();
    // The loading sign is captured here and handed on to askForAccounts, whose callback keeps a
    // copy, so it spans both requests.
    const auto goOn = [this, sign = loadingSign(this, u"加载中..."_s, false)](std::optional<qint64> state) {
        constexpr int certified = 4;
        if (!isAwaited(this) || !LibraryHuds::isConnectionAvailable(this)) return;
        if (!state) return LibraryHuds::sayFailed(this);
        // 4 goes on to the accounts; another number, such as 2, asks for certification; an answer
        // that is no number has already ended in the failure notice.
        state == certified ? askForAccounts(sign) : askForCertification();
    };
    jugementUserInderfication(goOn);
}

// How far the user's certification has come, if that can be learned.
void MainCoinController::jugementUserInderfication(std::function<void(std::optional<qint64>)> answered)
{
    // The whole reply text must be one number: "4" gives 4, an empty text or words give nullopt.
    const auto take = [answered = std::move(answered)](const LibraryReply &reply) {
        bool isNumber = false;
        const qint64 state = reply.text().toLongLong(&isNumber);
        answered(isNumber ? std::optional(state) : std::nullopt);
    };
    LibraryCall{GMFileUtil::getURLAddressByKey(u"IsOrNoPersonalCertURL"_s),
                JsonText::filled(uR"({"UserId":"%@"})"_s, {UserControl::userId()})}
        .send(m_coins.receiver(), take);
}

void MainCoinController::askForCertification()
{
    const auto certify = [](int button) {
        // Button 1 is the second title, the confirming one. The login is tested again because it
        // may have ended while the alert stood open.
        if (button != 1 || !UserControl::hasCerUserLogin()) return;
        PhoneWindow::key()->lay(new AuthenticationViewController, ScreenList::Slide::FromRight);
    };
    Alert::show(u"提示"_s, u"您当前的操作需要先进行实名认证!"_s, {u"取消"_s, u"确定"_s}, this, certify);
}

void MainCoinController::askForAccounts(const HeldSign &sign)
{
    if (!hasCredential()) return;
    const auto take = [this, sign](const LibraryReply &reply) {
        const QJsonValue bankArr = reply.object().value(u"Data");
        if (!isAwaited(this)) return;
        // A missing or null Data is no array and counts as a failure, while an empty array is a
        // proper answer: there is no account yet, and one is to be added.
        if (!bankArr.isArray()) return LibraryHuds::sayFailed(this);
        const bool hasAccount = !bankArr.toArray().isEmpty();
        open(hasAccount ? static_cast<ViewController *>(new SelectBankViewController(presentParameters()))
                        : new AddCarNumberController(presentParameters()),
             m_parameters.animated);
    };
    LibraryCall{GMFileUtil::getURLAddressByKey(u"GetWithdrawAccountsURL"_s),
                JsonText::filled(uR"({"ownerId":"%@","type":"0"})"_s, {UserControl::userId()})}
        .send(m_coins.receiver(), take);
}

void MainCoinController::earnViewClickToEarnTheGold(const EarnTask &task)
{
    if (!isInFront()) return;
    WebProfile::deleteCookie(u"ASP.NET_SessionId"_s); // the game begins with a session of its own
    task.isLottery() ? open(new LotteryViewController(LotteryHost::CoinHome, m_styleColer), true)
                     : open(new ECWebViewController(task), true);
}

// The page lies over the window and hides the main menu with everything else: a menu that was hidden by name
// would not come back with this screen.
void MainCoinController::toShopping()
{
    AdvertisingDoors::open().advertisementPresenter(this);
    AdvertisingDoors::open().landingPage(showGoldZVADWallWebView(), u"厂家直营"_s, m_styleColer);
}

QString MainCoinController::showGoldZVADWallWebView()
{
    return ShopAddresses::inEnvironment().promotionWall();
}
