/*
 * Shows a whole shop in a web screen and sets up its bar, retries, ways back and closing in one
 * describe call. Both forms of loadWebViewWithUrl keep the address they load, because the order
 * list's way back and the bridge's start return to it. Each time the commodity list has loaded,
 * the bridge gives the page its user.
 */
#include "CustomViewController.h"

#include <core/service/NetEngine.h>
#include <core/widgets/bar/MenuPlace.h>
#include <core/widgets/notices/Toasts.h>

// manner() runs before m_originUrlString is constructed, so it may only capture this and leave the
// reading of the address to its lambda.
CustomViewController::CustomViewController(const QString &titleName)
    : WebScreen(titleName), m_bridge(this, manner()),
      m_sharing(this, {m_bridge.addresses(), {ShopPage::OrderDetail, ShopPage::CommodityDetail}})
{
    const CustomNav::Button share{[this] { m_sharing.commodityShare(); }, u"分享有分成"_s, true};
    // No address is known yet at this point, so the lambda reads it when the reader goes back.
    const auto toStart = [this] { load({m_originUrlString}); };
    describe({.nav = CustomNav::commonCustomNav(title(), this, {[this] { back(); }}, share),
              .pageName = u"shop page"_s,
              .waiting = {WebWaiting::FirstLoad},
              .failure = {.retries = 3, .isRetried = [this](const auto &end) { return isLoadedAgain(end); }},
              .backRules = {{m_bridge.isOrderList(), toStart},
                            m_bridge.leavingPayment(),
                            {m_bridge.isCommodityList(), [this] { close(); }},
                            m_bridge.returnFromCashier()},
              .afterLoad = [this](const QString &address) { pageCame(address); },
              .afterNoLoad =
                  [](const LoadEnd &end) {
                      if (end.reason == LoadEnd::TimedOut) Toasts::displayHudError(u"请求超时,请稍后重试!"_s);
                  },
              .close = [this] { MenuPlace::leave(m_level); }});
}

ShopBridge::Manner CustomViewController::manner()
{
    return {.rows = ShopWish::wholeShop(),
            .addresses = ShopAddresses::withPrefix({}),
            .afterPayment = {},
            .afterGivingUp = {.withCredential = true},
            .start = [this] { return PageRequest{m_originUrlString}; }};
}

void CustomViewController::loadWebViewWithUrl(const QString &url)
{
    m_originUrlString = url;
    load({url});
}

void CustomViewController::loadWebViewWithUrl(const QString &url, MenuLevel level)
{
    m_level = level;
    setBottomRoom(MenuPlace::roomForMenu(level));
    if (!APIRequest::isReachable()) Toasts::displayHudError(u"网络连接失败啦!请连接网络"_s);
    // The addition begins with "&", so url must already carry a query. It is stored along with the
    // rest, and a return to the start therefore asks for the same page.
    loadWebViewWithUrl(url + u"&type=tuwen"_s);
}

void CustomViewController::pageCame(const QString &address)
{
    if (m_bridge.isCommodityList()(address)) m_bridge.giveUser();
}

// A load that was called off, and the shop's own list, unless there is no network or no answer.
bool CustomViewController::isLoadedAgain(const LoadEnd &end) const
{
    // A timeout belongs to neither group: it is not loaded again, and the reader gets the toast
    // set up in the constructor.
    const bool wentWrong = end.reason == LoadEnd::Failed || end.reason == LoadEnd::UnknownHost;
    return end.reason == LoadEnd::Cancelled || (wentWrong && m_bridge.isCommodityList()(end.address));
}
