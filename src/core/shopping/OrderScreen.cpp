/*
 * Builds the order screen from a shop bridge, the sharing and the rules for addresses. The share
 * button follows either the pages that GoodsSharing watches or the main frame's navigations, by a
 * rule made here. m_showsOrder keeps the button's state from the last load that succeeded, so that
 * a failed one can restore it.
 */
#include "OrderScreen.h"

#include <kit/network/WebAddress.h>
#include <session/Endpoints.h>

namespace {

ShopBridge::Manner orderBridge(const OrderScreen::Manner &manner)
{
    using enum ShopRow;
    return {.rows = {CommodityList, LoginCheck, OrderPagePurchase, CashOnDelivery, Coins, Recharge, Download,
                     Online, DirectOnline, ContactOwner},
            .addresses = manner.addresses,
            .color = manner.color,
            .checksBinding = true,
            .afterPayment = {.withCredential = true, .waits = true},
            .afterGivingUp = {.ignoresCache = true},
            .start = [address = manner.startAddress] {
                // Called at each start and not once at construction, so the address fits the
                // present user. The function is copied because manner is only a reference.
                return PageRequest{.address = address(), .withCredential = true};
            }};
}

QList<ShopPage::Kind> pagesToFollow(OrderScreen::ShareButton button)
{
    using enum OrderScreen::ShareButton;
    // The empty list keeps GoodsSharing from watching pages, which leaves the button to
    // shareButtonRule.
    return button == FollowsPages ? QList{ShopPage::OrderDetail} : QList<ShopPage::Kind>();
}

} // namespace

OrderScreen::OrderScreen(const Manner &manner)
    : WebScreen(u"我的订单"_s), m_bridge(this, orderBridge(manner)),
      m_sharing(this, {manner.addresses, pagesToFollow(manner.shareButton)})
{
    const CustomNav::Button share{[this] { commodityShare(); }, u"分享有分成"_s, true};
    describe({.nav = CustomNav::commonCustomNav(title(), this, {[this] { back(); }}, share),
              .color = manner.color,
              .pageName = u"order page"_s,
              .waiting = {.sign = WebWaiting::FirstLoad, .progressLine = manner.progressLine},
              .rules = manner.shareButton == ShareButton::FollowsPages ? QList<AddressRule>()
                                                                       : QList{shareButtonRule()},
              .backRules = {{m_bridge.isOrderList(), [this] { close(); }},
                            m_bridge.leavingPayment(),
                            m_bridge.returnFromCashier()},
              .afterLoad = [this](const QString &) { m_showsOrder = !shareBtn()->isHidden(); },
              .afterNoLoad = [this](const LoadEnd &) { shareBtn()->setHidden(!m_showsOrder); }});
    // GoodsSharing hides the button on the same signal; were the flag left true, a later failed
    // load would show it again.
    connect(page(), &WebPage::pagesForgotten, this, [this] { m_showsOrder = false; });
}

QString OrderScreen::getThumbnailImageWithImageURL(const QString &imageURL)
{
    // arg() is applied to the path alone, before the joining, so a percent sign in the base
    // address cannot be taken for the place of the picture.
    return Endpoints::base(u"file"_s) +
           u"/Zenvor.VDQ.BaseApp.FileServer.UI/FileManage/GetImageThumbnail?imgURL=%1&width=250&height=250"_s
               .arg(imageURL);
}

AddressRule OrderScreen::shareButtonRule()
{
    const AddressTest isOrder = Address::beginsWith(m_bridge.addresses().shop, u"/mobile/myorderdetail"_s);
    const auto follow = [this, isOrder](const PageNavigation &navigation) {
        // Bridge commands and addresses outside the web are no pages, and a frame within the page
        // is not the page itself; none of them may move the button.
        const bool isPage = WebAddress::isWeb(QUrl(navigation.address)) && !m_bridge.isCommand(navigation);
        if (navigation.mainFrame && isPage) shareBtn()->setHidden(!isOrder(navigation));
    };
    // The rule only moves the button and leaves the navigation itself undecided.
    return {.action = follow, .verdict = AddressRule::Verdict::Undecided};
}
