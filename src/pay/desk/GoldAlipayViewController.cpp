#include "GoldAlipayViewController.h"

#include "../GoldPay.h"
#include "../OrderUpdate.h"

#include <core/shopping/ShopAddresses.h>
#include <core/state/Notifications.h>
#include <core/web/rules/OwnPages.h>
#include <kit/NotificationCenter.h>
#include <session/Endpoints.h>

namespace {

// The platform's own page, with the environment's prefix or without.
AddressTest isCallback()
{
    return {[pay = ShopAddresses::inEnvironment().barePay](const PageNavigation &navigation) {
        const QUrl address(navigation.address);
        return OwnPages::isOwn(address) && address.authority().endsWith(pay, Qt::CaseInsensitive) &&
               address.path().startsWith(u"/Zenvor.BZQ.Pay.UI/Alipay/Callback");
    }};
}

AddressTest isCompletion()
{
    const QVariantMap outside = Endpoints::propertyList(u"cashierFile.plist"_s);
    const auto on = [&](const QString &party, const QString &page) {
        return Address::beginsWith(outside.value(party).toString(), page, Qt::CaseSensitive);
    };
    return isCallback() || on(u"cashier"_s, u"/cashier/asyn_payment_result.htm"_s) ||
           on(u"bank"_s, u"/app/B2CMainPlatVM"_s);
}

} // namespace

GoldAlipayViewController::GoldAlipayViewController(SharedPayment payment, const QString &address)
    : WebScreen(u"在线支付"_s), m_payment(std::move(payment))
{
    const auto update = [this](const PageNavigation &navigation) {
        if (navigation.mainFrame) updateAlipayCommodityOrder();
    };
    describe({.color = m_payment->color,
              .pageName = u"online cashier"_s,
              .start = PageRequest{.address = address, .withCredential = true, .ignoresCache = true},
              .waiting = {WebWaiting::FirstLoad},
              .failure = {.face = WebFailure::TapToRetry,
                          .text = u"请检查您的网络，重新加载吧"_s,
                          .button = u"重新加载"_s},
              .rules = {{.test = isCallback(), .action = update, .verdict = AddressRule::Verdict::Undecided}},
              .backRules = {{isCompletion(), [this] { leaveAs(true); }}},
              .close = [this] { leaveAs(false); }});
}

void GoldAlipayViewController::updateAlipayCommodityOrder() const
{
    const OrderUpdate update{m_payment->text(u"appId"_s), m_payment->text(u"outTradeId"_s),
                             m_payment->userId(), OrderUpdate::Payment::Cashier};
    if (!m_payment->goesOn()) return;
    // The reader may leave meanwhile.
    m_payment->call(u"UpdateCommodityOrderURL"_s, update.body())
        .send(&GoldPay::ShareGoldPayInstance(), [](const LibraryReply &) {});
}

void GoldAlipayViewController::leaveAs(bool isPaid)
{
    if (m_payment->isPop()) return;
    m_payment->outcome = isPaid;
    if (!isPaid) m_payment->lastViewController = nullptr;
    NotificationCenter::instance().post(Notifications::goldPayFinished, isPaid ? u"true"_s : u"false"_s);
    m_payment->backToHost();
}
