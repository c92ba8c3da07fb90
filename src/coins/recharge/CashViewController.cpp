/*
 * Shows the web pages on which coins are bought, in two dresses over one base. RechargeScreen
 * watches the user and the session: a change of user leaves the screen, and a refused session
 * leads to the login. The two derived classes only describe their page to WebScreen: where it
 * starts, which hosts get the credential, and on which pages going back closes the screen.
 */
#include "CashViewController.h"

#include "../GMFileUtil.h"
#include "../GoldModuleCommHelp.h"

#include <core/doors/AccountDoors.h>
#include <core/shopping/ShopAddresses.h>
#include <core/state/Notifications.h>
#include <core/widgets/notices/Toasts.h>
#include <session/LoginAndRegister.h>

namespace {

constexpr int answerTime = 5'000; // milliseconds
const QString rechargeTitle = u"充值"_s;

PageRequest optionsAt(const QString &address)
{
    return {.address = address, .withCredential = true, .ignoresCache = true, .timeout = answerTime};
}

AddressTest isOptionsPage()
{
    return Address::contains(ShopAddresses::inEnvironment().barePay + u"/alipay/chargingoptions"_s);
}

// The recharge is over.
AddressTest isResultPage()
{
    // Either address marks the end: the callback on the pay host or the result page of the
    // cashier.
    const ShopAddresses hosts = ShopAddresses::inEnvironment();
    return Address::contains(hosts.barePay + u"/Zenvor.BZQ.Pay.UI/Alipay/Callback"_s) ||
           Address::contains(hosts.cashier + u"/cashier/asyn_payment_result"_s);
}

} // namespace

RechargeScreen::RechargeScreen(const QString &title) : WebScreen(title), m_user([this] { leave(false); })
{
    connect(page(), &WebPage::loadEnded, this, [this](const LoadEnd &end) {
        // A refused session matters only once the options page has loaded; failed loads and the
        // cashier's pages do not lead to the login.
        if (end.succeeded() && isOptionsPage()(end.address) && session()->isRefused()) askToLogIn();
    });
}

// The platform sells nothing to a refused reader, and its page does not say why.
void RechargeScreen::askToLogIn()
{
    // The screen closes first, so that the notice and the login do not appear on a page about to
    // go.
    close();
    Toasts::displayHudError(session()->expiredWords());
    AccountDoors::open().login(nullptr);
}

void RechargeScreen::viewDidLoad()
{
    // The start address ends with the user id, so without one no page is loaded and the screen
    // shows a failed load.
    userId().isEmpty() ? fail({LoadEnd::Failed}) : WebScreen::viewDidLoad();
}

CashViewController::CashViewController(const GMInitParameters &parameters)
{
    CustomNav *bar = CustomNav::commonCustomNav(rechargeTitle, this, {[this] { back(); }}, {});
    bar->setColor(GoldModuleCommHelp::shareInstance().getGMNavColor());
    describe({.nav = bar,
              .color = bar->color(),
              .pageName = u"recharge page"_s,
              .start = optionsAt(GMFileUtil::getURLAddressByKey(u"CashURL"_s) + userId()),
              .hostsWithCredential = {ShopAddresses::inEnvironment().pay},
              .waiting = {WebWaiting::FirstLoad},
              .backRules = {{isOptionsPage() || isResultPage(), [this] { close(); }}},
              .close = [this, animated = parameters.animated] {
                  // Brings back the menu that MainCoinController::open hid. `animated` is copied,
                  // as the parameters need not outlive the constructor.
                  NotificationCenter::instance().post(Notifications::showMenu);
                  leave(animated);
              }});
}

CashMViewController::CashMViewController() : RechargeScreen(rechargeTitle)
{
    // Here the waiting sign comes with each load instead of the first, and only the options page
    // has a rule for going back.
    describe({.pageName = u"recharge page"_s,
              .start = optionsAt(ShopAddresses::withPrefix({}).recharge(userId())),
              .hostsWithCredential = {ShopAddresses::withPrefix({}).pay},
              .waiting = {WebWaiting::EachLoad, u"Loading..."_s},
              .backRules = {{isOptionsPage(), [this] { close(); }}}});
}
