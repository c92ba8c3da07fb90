/*
 * Shows the shop page behind an article's link. The link as given decides which ways back are
 * watched, while each start loads what linkUrlString() returns at that time. A login between two
 * starts can therefore change the address, but not the rules.
 */
#include "ZVTWLinkContentViewController.h"

#include <session/LoginAndRegister.h>

ZVTWLinkContentViewController::ZVTWLinkContentViewController(const QString &linkUrlString)
    : m_linkUrlString(linkUrlString), m_bridge(this, manner()),
      m_sharing(this,
                {m_bridge.addresses(), {ShopPage::OrderDetail, ShopPage::CommodityDetail}, CustomNav::Third})
{
    describe({.nav = makeBar(),
              .pageName = u"shop page"_s,
              .start = [this] { return PageRequest{this->linkUrlString()}; },
              .waiting = {WebWaiting::FirstLoad},
              .backRules = backRules()});
}

ShopBridge::Manner ZVTWLinkContentViewController::manner()
{
    return {.rows = ShopWish::wholeShop(),
            .addresses = ShopAddresses::withPrefix({}),
            .checksBinding = true,
            .afterPayment = {.waits = true},
            .afterGivingUp = {.withCredential = true},
            .start = [this] { return PageRequest{linkUrlString()}; }};
}

CustomNav *ZVTWLinkContentViewController::makeBar()
{
    CustomNav *bar = CustomNav::commonCustomNavWithClose({}, this, {[this] { back(); }},
                                                         {[this] { close(); }}, true, false);
    // The constructor names the same part to m_sharing, so both places have to change together.
    bar->part(CustomNav::Third)->setText(u"分享有分成"_s);
    bar->part(CustomNav::Third)->action = [this] { m_sharing.commodityShare(); };
    makeMoreButton(bar->part(CustomNav::Fourth));
    return bar;
}

// Only where the article has led to goods does the way back watch over orders.
QList<BackRule> ZVTWLinkContentViewController::backRules()
{
    const AddressTest isCommodityDetail =
        Address::beginsWith(m_bridge.addresses().shop, u"/mobile/commodityview?commodityids="_s);
    // The link is tested as it came: one with "/mobile/commodityview?commodityids=12" on the
    // shop's address gets all three rules, another only the return from the cashier.
    if (!isCommodityDetail(m_linkUrlString)) return {m_bridge.returnFromCashier()};
    return {{m_bridge.isOrderList(), [this] { close(); }},
            m_bridge.leavingPayment(),
            m_bridge.returnFromCashier()};
}

QString ZVTWLinkContentViewController::linkUrlString() const
{
    const QString named = SessionHandOver::withUser(m_linkUrlString);
    // A null text from withUser means that there is no form with a user, and the plain link
    // serves, as it does without an official login.
    return session()->isUserOfficialLogin() && !named.isNull() ? named : m_linkUrlString;
}
