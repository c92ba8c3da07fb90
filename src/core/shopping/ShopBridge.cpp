/*
 * Watches the navigations of a shop's page and turns those that are commands into actions of the
 * app. decide() asks ShopWish which row an address matches, and act() passes a refused one to the
 * session hand-over, the payments, the owner's chat or the screen. Signals of the payments come
 * back here and load the list of orders again. When the customer changes, the old pages are
 * usually dropped and the screen begins anew. The last payment page that loaded is remembered, so
 * that the cashier's result can lead back to it.
 */
#include "ShopBridge.h"

#include <core/state/PresentUser.h>
#include <core/state/UserControl.h>
#include <core/web/rules/OwnPages.h>
#include <core/widgets/notices/Toasts.h>
#include <kit/network/WebAddress.h>
#include <session/LoginAndRegister.h>
#include <session/SessionNames.h>

namespace {

ShopBridge::Manner withColor(ShopBridge::Manner manner)
{
    if (!manner.color.isValid()) manner.color = UserControl::themeColor();
    return manner;
}

} // namespace

// m_handOver and m_payments are built from m_manner, which must therefore stay declared before
// them.
ShopBridge::ShopBridge(WebScreen *screen, Manner manner)
    : m_screen(screen), m_manner(withColor(std::move(manner))), m_handOver(screen, m_manner.addresses.prefix),
      m_payments(screen, {m_manner.addresses, m_manner.color, m_manner.checksBinding}),
      m_ownerChat(screen, [](const QString &text) { Toasts::displayHudError(text); }),
      m_customer(UserControl::officialUserId())
{
    PresentUser::follow(this, [this] { followUser(); });
    screen->page()->addRule(this, [this](const PageNavigation &navigation) { return decide(navigation); });
    connect(screen->page(), &WebPage::loadEnded, this, [this](const LoadEnd &end) {
        if (end.succeeded() && isPaymentPage()(end.address)) m_payURL = end.address;
    });
    connect(&m_payments, &ShopPayments::orderedOnDelivery, this,
            [this] { loadList(&ShopAddresses::renewedOrderList, {.withCredential = true}); });
    connect(&m_payments, &ShopPayments::ended, this, [this](const QVariantMap &, bool paid) {
        // After an unpaid end nothing is loaded from here.
        if (paid) loadList(&ShopAddresses::renewedOrderList, m_manner.afterPayment);
    });
}

WebPage::Verdict ShopBridge::decide(const PageNavigation &navigation)
{
    const ShopWish wish = ShopWish::of(navigation, m_manner.rows, addresses());
    // A refusal without a row comes from a page that may not ask: it is blocked, and nothing is
    // done for it.
    if (wish.row && wish.verdict == WebPage::Verdict::Refuse) act(*wish.row, navigation);
    return wish.verdict;
}

// Runs the same table as decide() but does not act, so it can be asked freely. A command from a
// page that has no right to it counts too.
bool ShopBridge::isCommand(const PageNavigation &navigation) const
{
    return ShopWish::of(navigation, m_manner.rows, addresses()).verdict == WebPage::Verdict::Refuse;
}

void ShopBridge::act(ShopRow row, const PageNavigation &navigation)
{
    switch (row) {
    // The table allows this row, so decide() does not pass it on; the case only completes the
    // switch.
    case ShopRow::CommodityList:
        return;
    case ShopRow::LoginCheck:
        return m_handOver.checkLogin(navigation.address);
    case ShopRow::OrdersAndCart:
        // OrdersAndCart does not match an address with this mark, so the marked list can load
        // instead of being taken for a command again.
        return m_handOver.open(navigation.address, u"&zvtw=tuwen"_s);
    case ShopRow::WallLists:
        return m_handOver.open(navigation.address);
    case ShopRow::Purchase:
        return m_handOver.buy(navigation, SessionHandOver::AfterLogin::Stays,
                              SessionHandOver::Gives::UserAndSession);
    case ShopRow::OrderPagePurchase:
        return m_handOver.buy(navigation, SessionHandOver::AfterLogin::Stays,
                              SessionHandOver::Gives::UserAlone);
    case ShopRow::CashOnDelivery:
        return m_payments.payOnDelivery(navigation.address);
    case ShopRow::Coins:
        return m_payments.payWithCoins(navigation.address);
    case ShopRow::Recharge:
        if (session()->isRefused()) return Toasts::displayHudError(session()->expiredWords());
        // The screen gets a function, not a finished request, so the user is read when the
        // function runs.
        return m_screen->load([this] {
            return PageRequest{.address = addresses().recharge(UserControl::userId()),
                               .withCredential = true};
        });
    case ShopRow::Download:
        return download(navigation.address);
    case ShopRow::DirectOnline:
        m_screen->page()->stop();
        [[fallthrough]];
    case ShopRow::Online:
        return m_payments.payOnline(navigation.address);
    case ShopRow::ContactOwner:
        return contactOwner(navigation.address);
    }
}

void ShopBridge::download(const QString &address)
{
    // What follows the "@" is the address to load. One that fails either test is dropped without a
    // word.
    const QString carried = Address::after(u"@"_s, address);
    if (WebAddress::isWeb(QUrl(carried)) && !SessionHandOver::wouldTellAStranger(carried))
        m_screen->load({carried});
}

void ShopBridge::contactOwner(const QString &address)
{
    // With -1, section() takes what stands behind the last mark: "?type=goutong$appId=42" gives
    // "42".
    m_ownerChat.open(address.section(u"type=goutong$appId="_s, -1), m_manner.color);
}

void ShopBridge::giveUser()
{
    if (session()->isUserOfficialLogin()) m_handOver.call({{u"setUserId"_s, session()->getUserID()}});
}

// Where a visitor can buy, he goes on from the page on which he has logged in.
void ShopBridge::followUser()
{
    // Stored before any return, so that the next change is compared with this user even if nothing
    // is loaded now.
    const QString former = std::exchange(m_customer, UserControl::officialUserId());
    const bool goesOnAfterLogin = m_manner.rows.contains(ShopRow::Purchase);
    // With Purchase among the rows, a visitor who logs in as "7" stays on his page, while a change
    // from "7" to "8", or a logout, begins anew.
    if (former == m_customer || !m_manner.start || (former.isEmpty() && goesOnAfterLogin)) return;
    // What belongs to the former user must go before start(). A payment address left here would
    // let returnFromCashier() lead the next user to it.
    m_payURL.clear();
    m_screen->nav()->setTitle(m_screen->title());
    OwnPages::forgetCookies();
    m_screen->page()->forgetPages();
    m_screen->waitForLoad();
    start();
}

AddressTest ShopBridge::isCommodityList() const
{
    return Address::beginsWith(addresses().shop, u"/mobile/commoditylist?appid="_s);
}

AddressTest ShopBridge::isOrderList() const
{
    return Address::beginsWith(addresses().shop, u"/mobile/myorderlist?user="_s);
}

AddressTest ShopBridge::isPaymentPage() const
{
    return Address::beginsWith(addresses().shop, u"/mobile/payment?appid="_s);
}

BackRule ShopBridge::leavingPayment()
{
    return {isPaymentPage(), [this] { askBeforeLeavingPayment(); }};
}

BackRule ShopBridge::returnFromCashier()
{
    // Read when the rule is tested, not when it is made, because m_payURL is filled and emptied
    // later.
    const AddressTest knowsPaymentPage{[this](const PageNavigation &) { return !m_payURL.isEmpty(); }};
    const AddressTest isResult =
        Address::contains(addresses().barePay + u"/Zenvor.BZQ.Pay.UI/Alipay/Callback"_s) ||
        Address::contains(addresses().cashier + u"/cashier/asyn_payment_result"_s);
    return {knowsPaymentPage && isResult, [this] { m_screen->load({m_payURL}); }};
}

void ShopBridge::askBeforeLeavingPayment()
{
    // The list is loaded only after a yes, and without the renewal mark that a paid order brings.
    m_payments.askBeforeLeaving(u"温馨提示"_s, u"是否确认放弃支付？"_s,
                                [this] { loadList(&ShopAddresses::orderList, m_manner.afterGivingUp); });
}

void ShopBridge::loadList(OrderList list, const ListLoad &how)
{
    if (!how.title.isEmpty()) m_screen->nav()->setTitle(how.title);
    if (how.waits) m_screen->waitForLoad();
    // `list` and `how` are copied, because the function may run after the caller's ListLoad,
    // sometimes a temporary, has gone. `list` points to the ShopAddresses method that builds the
    // address.
    m_screen->load([this, list, how] {
        return PageRequest{.address = (addresses().*list)(UserControl::userId()),
                           .withCredential = how.withCredential,
                           .ignoresCache = how.ignoresCache};
    });
}
