#include "CashViewController.h"

#include "../GMFileUtil.h"
#include "../GoldModuleCommHelp.h"

#include <core/shopping/ShopAddresses.h>
#include <core/state/Notifications.h>

namespace {

constexpr int answerTime = 5'000; // milliseconds
const QString rechargeTitle = u"充值"_s;

// None without a user: then there is nothing to load.
std::optional<PageRequest> optionsFor(const PresentUser &user, const QString &address)
{
    if (user.id().isEmpty()) return std::nullopt;
    return PageRequest{
        .address = address, .withCredential = true, .ignoresCache = true, .timeout = answerTime};
}

AddressTest isOptionsPage()
{
    return Address::contains(ShopAddresses::inEnvironment().barePay + u"/alipay/chargingoptions"_s);
}

// The recharge is over.
AddressTest isResultPage()
{
    const ShopAddresses hosts = ShopAddresses::inEnvironment();
    return Address::contains(hosts.barePay + u"/Zenvor.BZQ.Pay.UI/Alipay/Callback"_s) ||
           Address::contains(hosts.cashier + u"/cashier/asyn_payment_result"_s);
}

} // namespace

CashViewController::CashViewController(const GMInitParameters &parameters) : m_user([this] { leave(false); })
{
    CustomNav *bar = CustomNav::commonCustomNav(rechargeTitle, this, {[this] { back(); }}, {});
    bar->setColor(GoldModuleCommHelp::shareInstance().getGMNavColor());
    const QString address = GMFileUtil::getURLAddressByKey(u"CashURL"_s) + m_user.id();
    describe({.nav = bar,
              .color = bar->color(),
              .pageName = u"recharge page"_s,
              .start = optionsFor(m_user, address),
              .waiting = {WebWaiting::FirstLoad},
              .backRules = {{isOptionsPage() || isResultPage(), [this] { close(); }}},
              .close = [this, animated = parameters.animated] {
                  NotificationCenter::instance().post(Notifications::showMenu);
                  leave(animated);
              }});
}

CashMViewController::CashMViewController() : WebScreen(rechargeTitle), m_user([this] { leave(false); })
{
    describe({.pageName = u"recharge page"_s,
              .start = optionsFor(m_user, ShopAddresses::withPrefix({}).recharge(m_user.id())),
              .waiting = {WebWaiting::EachLoad, u"Loading..."_s},
              .backRules = {{isOptionsPage(), [this] { close(); }}}});
}
